#pragma once

#include "TcxEditRepositoryItem.h"

// Holds a form's shared editor definitions.
class TcxEditRepository : public TComponent {
  PUBLISHED_CLASS(TcxEditRepository, TComponent)
 public:
  virtual TcxEditRepositoryItem* CreateItem(ClassRef<TcxEditRepositoryItem> itemClass) {
    return CreateItemOwned(itemClass, this);
  }
  virtual TcxEditRepositoryItem* CreateItemOwned(ClassRef<TcxEditRepositoryItem> itemClass,
                                                 TComponent* owner);
  int Count() const { return static_cast<int>(items_.size()); }
  TcxEditRepositoryItem* Items(int index) const { return items_.at(index); }
  void GetChildren(ChildWriter& write, TComponent* root) override;

 protected:
  void BeforeDestruction() override;

 private:
  friend class TcxEditRepositoryItem;
  std::vector<TcxEditRepositoryItem*> items_;
};
