#pragma once

#include "NativeWindow.h"
#include "ObjectLink.h"
#include "TWinControl.h"

// Holds more than there is room for: its controls scroll below native bars, and the one that gets
// the focus comes into view. One that is pressed stays below the mouse until somebody types there.
class TScrollBox : public TWinControl {
  PUBLISHED_CLASS(TScrollBox, TWinControl)
 public:
  void Create(TComponent* owner) override;

  TBorderStyle BorderStyle() const { return borderStyle_; }
  void SetBorderStyle(TBorderStyle value);
  // How far the contents are scrolled.
  TPoint Scrolled() const { return scrolled_; }
  void ScrollTo(TPoint place);
  void ScrollInView(TControl* control);
  void DefineProperties(TFiler* filer) override;
  void DefaultHandler(TMessage& message) override;

 protected:
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void AdjustClientRect(TRect& rect) override;
  void AlignControls(TControl* control, TRect& rect) override;
  void ShowControl(TControl* control) override;
  void Dispatch(TMessage& message) override;

 private:
  TSize ContentSize();
  void UpdateBars();
  void Scroll(TMessage& message);

  TPoint scrolled_;
  WheelLines wheel_;
  TBorderStyle borderStyle_ = bsSingle;
  bool updating_ = false;
  bool isMoving_ = false;
  ObjectLink<TControl> showNext_;  // asked for while the others moved
  ObjectLink<TControl> pressed_;
};
