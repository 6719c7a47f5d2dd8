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

  // What lies under a point: items, caption, a border, the close button.
  int HitTest(TPoint screen, int inherited) const;
  void Paint(HDC dc) const;
  void MouseMoved(TPoint screen);
  // Until the release; the bar hides when that is on the button.
  void PressCloseButton();

 private:
  int HitTestFloating(TPoint point) const;
  bool IsOnCloseButton(TPoint screen) const;
  TPoint InWindow(TPoint screen) const;
  void PaintDocked(HDC dc, const TRect& frame) const;
  void PaintFloating(HDC dc, const TRect& frame) const;

  TdxBarControl* control_ = nullptr;
};
