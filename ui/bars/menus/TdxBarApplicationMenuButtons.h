#pragma once

#include "TCollection.h"
#include "TdxBarApplicationMenuButtonItem.h"

class TdxBarCustomApplicationMenu;

// A command at the foot of an application menu; it is as its button is.
class TdxBarApplicationMenuButton : public TCollectionItem {
  PUBLISHED_CLASS(TdxBarApplicationMenuButton, TCollectionItem)
 public:
  void Create(TCollection* collection) override;
  void Assign(TPersistent* source) override;

  TdxBarButton* Item() const;
  void SetItem(TdxBarButton* value);
  int Width() const;  // 0: as it needs
  void SetWidth(int value);
  // What the menu shows.
  TdxBarApplicationMenuButtonItem* InternalItem() const { return internalItem_.Get(); }

 protected:
  void Destroy() override;

 private:
  ObjectLink<TdxBarApplicationMenuButtonItem> internalItem_;
};

class TdxBarApplicationMenuButtons : public TCollection {
  CLASS(TdxBarApplicationMenuButtons, TCollection)
 public:
  using TCollection::Create;
  virtual void Create(TdxBarCustomApplicationMenu* menu);
  TPersistent* GetOwner() override;
  TdxBarApplicationMenuButton* Item(int index) const {
    return static_cast<TdxBarApplicationMenuButton*>(TCollection::Item(index));
  }
  TdxBarApplicationMenuButton* Add() {
    return static_cast<TdxBarApplicationMenuButton*>(TCollection::Add());
  }
  TdxBarCustomApplicationMenu* Menu() const { return menu_; }

 private:
  TdxBarCustomApplicationMenu* menu_ = nullptr;
};
