#pragma once

#include "Rect.h"
#include "TObject.h"

class TCustomdxBarSubItem;
class TdxBarSubMenuControl;

// The caption band by which the user drags a menu off: a toolbar comes in its place.
class MenuDetaching : public TObject {
  CLASS(MenuDetaching, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarSubMenuControl* menu) { menu_ = menu; }

  bool IsPossible() const { return SubItem(); }
  TRect CaptionRect() const;
  bool IsCaptionSelected() const { return isSelected_; }
  // True while the mouse is on the caption.
  bool FollowMouse(TPoint client);
  // Runs until the mouse is released.
  void Detach();

 private:
  // That opened the menu and lets it go.
  TCustomdxBarSubItem* SubItem() const;

  TdxBarSubMenuControl* menu_ = nullptr;
  bool isSelected_ = false;
};
