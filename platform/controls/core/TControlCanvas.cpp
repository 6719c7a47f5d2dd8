#include "TControlCanvas.h"

#include "Clipping.h"
#include "TWinControl.h"
#include "WindowPainting.h"

void TControlCanvas::Destroy() {
  FreeHandle();
  Inherited::Destroy();
}

void TControlCanvas::CreateHandle() {
  if (!control_) return;
  auto* window = Cast<TWinControl>(control_);
  TWinControl* holder = window ? window : control_->Parent();
  if (!holder || !holder->HandleAllocated()) {
    SetHandle(MeasuringDC());
    return;
  }
  window_ = holder->WindowHandle();
  own_ = GetDC(window_);
  if (!window) {
    SetViewportOrgEx(own_, {control_->Left(), control_->Top()});
    IntersectClipRect(own_, control_->ClientRect());
  }
  SetHandle(own_);
}

void TControlCanvas::FreeHandle() {
  if (!HandleAllocated()) return;
  SetHandle({});
  if (own_) ReleaseDC(window_, std::exchange(own_, {}));
}
