#pragma once

#include "TApplication.h"

// The window of a control that was taken out of its site. It goes when the control leaves it.
class FloatingForm : public TCustomForm {
  CLASS(FloatingForm, TCustomForm)
 public:
  void Host(TControl* control, const TRect& screen) {
    SetBorderStyle(bsSizeToolWin);
    SetCaption(control->Caption());
    SetBoundsRect(screen);
    SetClientWidth(screen.Width());
    SetClientHeight(screen.Height());
    if (const TWinControl* former = control->Parent()) TakeLook(*former);
    control->SetAlign(alNone);
    control->SetParent(this);
    control->SetAlign(alClient);
    control_ = control;
    isHost_ = true;
    // The control stays where it was let go; the frame lies around it.
    const TPoint corner = ClientToScreen({0, 0});
    SetBounds(Left() + screen.Left - corner.X, Top() + screen.Top - corner.Y, Width(), Height());
    Show();
  }

 protected:
  // Hidden and shown with its control.
  void AlignControls(TControl* control, TRect& rect) override {
    Inherited::AlignControls(control, rect);
    if (IsDying() || !isHost_) return;
    if (control_ && control_->Parent() == this) return SetVisible(control_->Visible());
    isHost_ = false;
    Release();
  }
  void DoClose(TCloseAction& action) override {
    const ObjectLink control(control_);
    Inherited::DoClose(action);
    if (action != caHide || !control) return;
    action = caNone;
    control->Hide();
  }

 private:
  // What the control had from its parent stays as it was.
  void TakeLook(const TWinControl& former) {
    SetFont(former.Font());
    SetColor(former.Color());
    SetShowHint(former.ShowHint());
    SetBiDiMode(former.BiDiMode());
  }

  ObjectLink<TControl> control_;
  bool isHost_ = false;
};
