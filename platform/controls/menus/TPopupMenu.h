#pragma once

#include "ObjectLink.h"
#include "TMenuItem.h"

NAMED_ENUM(TPopupAlignment, paLeft, paRight, paCenter)

// A menu that opens where it is asked to.
class TPopupMenu : public TMenu {
  PUBLISHED_CLASS(TPopupMenu, TMenu)
 public:
  TPopupAlignment Alignment() const { return alignment_; }
  void SetAlignment(TPopupAlignment value) { alignment_ = value; }
  bool AutoPopup() const { return autoPopup_; }
  void SetAutoPopup(bool value) { autoPopup_ = value; }
  // For whom it opens.
  TComponent* PopupComponent() const { return popupComponent_.Get(); }
  void SetPopupComponent(TComponent* value) { popupComponent_ = value; }
  // At a screen point; returns when the menu has closed. The chosen item's OnClick runs afterwards,
  // from the message loop.
  virtual void Popup(int x, int y);
  TNotifyEvent OnPopup;

 protected:
  void Prepare() override { OnPopup(this); }

 private:
  ObjectLink<TComponent> popupComponent_;
  TPopupAlignment alignment_ = paLeft;
  bool autoPopup_ = true;
};
