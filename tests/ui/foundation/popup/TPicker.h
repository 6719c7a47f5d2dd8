#pragma once

#include "TListPopup.h"

// A press opens its list; another one closes it.
class TPicker : public TCustomControl {
  CLASS(TPicker, TCustomControl)
 public:
  TListPopup* popup = nullptr;
  int presses = 0;
  int opened = 0;
  int closed = 0;

  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetTabStop(true);
    SetBounds(40, 40, 160, 24);
    popup = New<TListPopup>(&TListPopup::CreateForOwner, this);
    popup->OnShowed = TNotifyEvent::Of<&TPicker::Opened>(this);
    popup->OnClosed = TNotifyEvent::Of<&TPicker::Closed>(this);
  }
  void Open() {
    popup->AnchorBounds = {0, 0, Width(), Height()};
    TWinControl* const list = popup->list;
    popup->PopupFocused(popup->CaptureFocus() ? list : this);
  }

 protected:
  void Destroy() override {
    Free(popup);
  }
  void MouseDown(TMouseButton, TShiftState, int, int) override {
    ++presses;
    SetFocus();
    if (!popup->TakeCloseFlag()) Open();
  }

 private:
  void Opened(TObject*) { ++opened; }
  void Closed(TObject*) { ++closed; }
};
