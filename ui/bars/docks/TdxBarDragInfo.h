#pragma once

#include "ObjectLink.h"
#include "TdxBarPersistent.h"

class TdxBarItem;
class TdxBarItemLink;

// An item that the user drags to another place while bars are customized.
class TdxBarDragInfo : public TObject {
  CLASS(TdxBarDragInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  bool IsDragging() const { return item_ || link_; }
  TdxBarItem* Item() const;
  TdxBarItemLink* Link() const;
  // Runs until the mouse is released. Without a link the item comes from the list of commands.
  void DragAndDrop(TdxBarItem* item, TdxBarItemLink* link);

 private:
  TdxBarManager* manager_ = nullptr;
  ObjectLink<TdxBarItem> item_;
  ObjectLink<TdxBarItemLink> link_;
};
