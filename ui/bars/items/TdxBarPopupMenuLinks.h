#pragma once

#include "TCollection.h"

class TdxBarManager;

// Bar menus that open for controls of the form.
class TdxBarPopupMenuLinks : public TCollection {
  CLASS(TdxBarPopupMenuLinks, TCollection)
 public:
  using TCollection::Create;
  virtual void Create(TdxBarManager* manager) {
    manager_ = manager;
    Create(TCollectionItem::Class());
  }

 private:
  TdxBarManager* manager_ = nullptr;
};
