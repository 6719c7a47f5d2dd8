#pragma once

#include "BarTypes.h"
#include "ObjectLink.h"
#include "Rect.h"
#include "TObject.h"

class TdxBarControl;
class TdxBars;

// A toolbar that the user drags by its grip or caption: from dock to dock, or out of all.
class BarDragging : public TObject {
  CLASS(BarDragging, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBars* bars) { bars_ = bars; }
  TdxBarControl* MovingControl() const;
  // Runs until the mouse is released.
  void Drag(TdxBarControl* control, TPoint mouse);

 private:
  TdxBars* bars_ = nullptr;
  ObjectLink<TObject> moving_;
};
