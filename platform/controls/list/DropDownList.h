#pragma once

#include "MessageLoop.h"
#include "RestingMouse.h"
#include "TCustomControl.h"

class TListBox;
class TStrings;

// The list below a combo box: a window above all others that never takes the focus. It closes by
// a choice, by a press anywhere else, or when its owner says so.
class TDropDownList : public TCustomControl {
  CLASS(TDropDownList, TCustomControl)
 public:
  void Create(TComponent* owner) override;

  // Below the owner's window, or above it where there is more room. It shows the items as they are
  // kept there.
  void Open(TWinControl* owner, TStrings* items, int index, int rows);
  void ItemsChanged(int index);
  // Keys that move in the list.
  void KeyDown(std::uint16_t key);
  int ItemIndex();
  void SetItemIndex(int value);

  TNotifyEvent OnChoose;
  TNotifyEvent OnCancel;

 protected:
  void Destroy() override;
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;

 private:
  void DrawRow(TWinControl* control, int index, TRect rect, TOwnerDrawState state);
  void FollowMouse(TObject* sender, TShiftState shift, int x, int y);
  void ButtonUp(TObject* sender, TMouseButton button, TShiftState shift, int x, int y);
  void Choose(TObject* sender) {
    if (!moving_) OnChoose(this);
  }
  void SeeMouse(HookCall& call);
  void SeeMove(HookCall& call);

  TWinControl* opener_ = nullptr;
  TStrings* items_ = nullptr;
  TListBox* list_ = nullptr;
  HHOOK mouseHook_;
  HHOOK moveHook_;
  RestingMouse mouse_;
  bool moving_ = false;  // by a key, which chooses nothing yet
};
