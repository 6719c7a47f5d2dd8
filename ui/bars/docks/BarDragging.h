#pragma once

#include "ObjectLink.h"
#include "Rect.h"
#include "TObject.h"
#include "TdxBar.h"
#include "WindowTypes.h"

class TcxTimer;
class TdxBarControl;
class TdxBars;
class TdxDockControl;

// A toolbar that the user drags by its grip, its caption or the ground between its items: along its
// row, to other rows and docks, and out of them. With Ctrl held no dock takes it.
class BarDragging : public TObject {
  CLASS(BarDragging, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBars* bars);
  // Runs until the mouse is released.
  void Drag(TdxBarControl* control, TPoint mouse);

 protected:
  void Destroy() override;

 private:
  // A handler may end or hide it, and all of this with it.
  bool IsBarThere() const;
  void Follow(TPoint mouse);
  void RestedOverDock(TObject* sender);
  void MoveInDock(TdxDockControl* dock, TPoint mouse);
  void Float(TPoint mouse);
  // Somebody has thought better of it.
  void TakeBack(const TdxBar::Home& home, TdxDockControl* dock, TPoint corner);
  // The one below the mouse, else the present one while the mouse is near, else the next one near.
  TdxDockControl* FindDock(TdxBar* bar, TPoint mouse) const;

  TdxBars* bars_ = nullptr;
  // A floating bar docks where the mouse rests, and not where it only passes.
  TcxTimer* restTimer_ = nullptr;
  ObjectLink<TdxBar> bar_;
  TPoint grip_;  // from the window's corner to the mouse
};
