#include "MenuDelays.h"

#include "TcxTimer.h"
#include "TdxBarButtonLikeControl.h"

namespace {

constexpr int kDelay = 400;

void Start(TcxTimer* timer) {
  timer->SetEnabled(true);
  timer->RestartTimer();
}

}  // namespace

void MenuDelays::Create() {
  openTimer_ = NewWaitingTimer(TNotifyEvent::Of<&MenuDelays::Open>(this), kDelay);
  closeTimer_ = NewWaitingTimer(TNotifyEvent::Of<&MenuDelays::Close>(this), kDelay);
}

void MenuDelays::Destroy() {
  Free(openTimer_);
  Free(closeTimer_);
}

void MenuDelays::OpenLater(TdxBarButtonLikeControl* control) {
  if (closing_ == control) Cancel(control);
  opening_ = control;
  Start(openTimer_);
}

void MenuDelays::CloseLater(TdxBarButtonLikeControl* control) {
  Cancel(control);
  closing_ = control;
  Start(closeTimer_);
}

void MenuDelays::Cancel(const TdxBarButtonLikeControl* control) {
  if (opening_ == control) {
    opening_ = nullptr;
    openTimer_->SetEnabled(false);
  }
  if (closing_ == control) {
    closing_ = nullptr;
    closeTimer_->SetEnabled(false);
  }
}

void MenuDelays::Open(TObject*) {
  const ObjectLink control = opening_;
  Cancel(control.Get());
  if (control) control->ControlActivate(true, true);
}

void MenuDelays::CloseNow() {
  const ObjectLink control = closing_;
  Cancel(control.Get());
  if (control) control->ControlInactivate(true);
}
