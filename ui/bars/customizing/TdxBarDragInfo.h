#pragma once

#include "ObjectLink.h"
#include "TCustomdxBarControl.h"
#include "TdxBarPersistent.h"

class BarInsertionMark;
class TdxBarItem;

// An item that the user drags to another place while bars are customized.
class TdxBarDragInfo : public TObject {
  CLASS(TdxBarDragInfo, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  bool IsDragging() const { return item_ || link_; }
  TdxBarItem* Item() const;
  TdxBarItemLink* Link() const;
  // Runs until the mouse is released; `press` is where it was pressed on the screen. Without a link
  // the item comes from the list of commands.
  void DragAndDrop(TdxBarItem* item, TdxBarItemLink* link, TPoint press);

 private:
  // What a release would do.
  enum class Effect { None, Remove, Regroup, Copy, Move, Categorize };

  void Follow(TPoint mouse);
  TCustomdxBarControl* FindTarget(TPoint mouse) const;
  void TakeTarget(TCustomdxBarControl* target, TPoint mouse);
  int MarkCategory(TPoint mouse) const;
  void OpenMenuBelow();
  Effect FindEffect() const;
  bool WouldNotMove() const;
  void ShowEffect();
  void ShowMark();
  void Drop();
  void Regroup();
  void Insert();
  int PlaceForNewLink(TdxBarItemLink* added) const;

  TdxBarManager* manager_ = nullptr;
  ObjectLink<TdxBarItem> item_;
  ObjectLink<TdxBarItemLink> link_;
  bool isFromList_ = false;
  TPoint press_;
  TPoint mouse_;
  // What is below the mouse.
  ObjectLink<TCustomdxBarControl> target_;
  ObjectLink<TdxBarItemLink> under_;
  BarHit hit_;
  Effect effect_ = Effect::None;
  int category_ = -1;
  ObjectLink<BarInsertionMark> mark_;
};
