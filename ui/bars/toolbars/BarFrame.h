#pragma once

#include "BarTypes.h"
#include "ControlTypes.h"
#include "DrawTarget.h"
#include "TObject.h"
#include "WindowTypes.h"

class TdxBarControl;

// What a toolbar's window has around its items: the frame and its caption, the buttons of a
// floating bar and of a maximized child, the grip, the mark.
class BarFrame : public TObject {
  CLASS(BarFrame, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarControl* control) { control_ = control; }

  // What lies under a point: items, caption, a border.
  int HitTest(TPoint screen, int inherited) const;
  void Paint(HDC dc) const;

  int lastHitTest = 0;

 private:
  TdxBarControl* control_ = nullptr;
};
