#pragma once

#include <string>
#include <vector>

#include "AbstractOperation.h"
#include "Event.h"
#include "TComponent.h"

class TcxComponentCollection;

enum class TcxComponentCollectionNotification : std::uint8_t {
  Added,
  Changed,  // with nil: every item
  Removing,
  Removed,
  Deleted,
};

// A component that is an item of a collection: its parent in stored forms is the collection's.
class TcxComponentCollectionItem : public TComponent {
  CLASS(TcxComponentCollectionItem, TComponent)
 public:
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;

  TcxComponentCollection* Collection() const { return collection_; }
  int ID() const { return id_; }
  int PositionInCollection() const;

  // The collection that items of this class join in a parent.
  virtual TcxComponentCollection* CollectionOfParent(TComponent* parent) { AbstractOperation(); }
  virtual std::string DisplayText() { return Name(); }
  virtual void MoveToCollection(TcxComponentCollection* value);
  virtual void MoveToIndex(int value);

 protected:
  void Destroy() override;
  void NotifyChanged(bool allItems);

 private:
  friend class TcxComponentCollection;
  TcxComponentCollection* collection_ = nullptr;
  int id_ = 0;
};

// A collection whose items are components of the parent's owner, so that a form's fields and other
// forms can refer to them.
class TcxComponentCollection : public TPersistent {
  CLASS(TcxComponentCollection, TPersistent)
 public:
  Event<void(TcxComponentCollection* Sender, TcxComponentCollectionItem* Item,
             TcxComponentCollectionNotification Action)>
      OnChange;

  void Create() override { CreateForParent(nullptr, TcxComponentCollectionItem::Class()); }
  virtual void CreateForParent(TComponent* parent, ClassRef<TcxComponentCollectionItem> itemClass);
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override { return parent_; }

  TcxComponentCollectionItem* AddItem();
  void InsertItem(TcxComponentCollectionItem* item);
  void DetachItem(TcxComponentCollectionItem* item);
  void ClearItems();
  int ItemCount() const { return static_cast<int>(items_.size()); }
  TcxComponentCollectionItem* ItemAt(int index) const { return items_.at(index); }

  virtual void BeginUpdate() { ++updateCount_; }
  // Forced, it reports that everything may have changed.
  virtual void EndUpdate(bool force);
  void ReportChange(TcxComponentCollectionItem* item, TcxComponentCollectionNotification action);

 protected:
  void Destroy() override;
  virtual void NotifyItem(TcxComponentCollectionItem* item,
                          TcxComponentCollectionNotification action) {}
  virtual void AssignItemName(TcxComponentCollectionItem* item) {}
  virtual void FireChange(TcxComponentCollectionItem* item,
                          TcxComponentCollectionNotification action) {
    OnChange(this, item, action);
  }

 private:
  friend class TcxComponentCollectionItem;
  void FreeItems();

  TComponent* parent_ = nullptr;
  ClassRef<TcxComponentCollectionItem> itemClass_;
  std::vector<TcxComponentCollectionItem*> items_;
  int updateCount_ = 0;
  int nextId_ = 0;
};
