#pragma once

#include "ObjectLink.h"
#include "Rect.h"
#include "TObject.h"

class TdxBar;
class TdxBarControl;
class TdxBars;
class TdxDockControl;

// A toolbar that the user drags by its grip: along its row, to other rows and to other docks.
class BarDragging : public TObject {
  CLASS(BarDragging, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBars* bars) { bars_ = bars; }
  TdxBarControl* MovingControl() const;
  // Runs until the mouse is released.
  void Drag(TdxBarControl* control, TPoint mouse);

 private:
  void Follow(TPoint mouse);
  // The one below the mouse, else the present one while the mouse is near, else the next one near.
  TdxDockControl* FindDock(TdxBar* bar, TPoint mouse) const;

  TdxBars* bars_ = nullptr;
  ObjectLink<TdxBar> bar_;
  TPoint grip_;  // from the window's corner to the mouse
};
