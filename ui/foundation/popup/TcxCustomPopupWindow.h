#pragma once

#include "TcxContainerStyle.h"
#include "TcxContainerViewInfo.h"
#include "TcxPopupWindow.h"

struct HookCall;

// The drop-down window of a control: the list of a combo box, a calendar, a filter. It looks as its
// container style and view info say, and closes by itself when the user turns to something else;
// PopupHooks.cpp finds out when.
//
// With CaptureFocus it takes the keyboard, and PopupFocused returns when it has closed, unless
// ModalLoop is off. Without, the keyboard stays with the owner, which hands over the keys it wants
// to.
class TcxCustomPopupWindow : public TcxPopupWindow {
  CLASS(TcxCustomPopupWindow, TcxPopupWindow)
 public:
  virtual void CreateForOwner(TControl* owner);
  void CreateNew(TComponent* owner) override;

  TControl* OwnerControl() const { return ownerControl_.Get(); }
  HWND OwnerWindow() const;
  bool CaptureFocus() const { return captureFocus_; }
  void SetCaptureFocus(bool value);
  // Above all windows when the owner's form is.
  bool TopMost() const { return topMost_; }
  void SetTopMost(bool value);
  bool ModalLoop = true;

  TcxContainerStyle* Style() const { return style_; }
  TcxContainerViewInfo* ViewInfo() const { return viewInfo_; }

  // Opens it for an owner that can be seen. The control, or the first that can, gets the focus.
  virtual void PopupFocused(TWinControl* focusControl);
  void CloseUp() override;
  bool IsOpen() const;
  virtual bool StaysWhenOwnerMoves() const { return false; }
  // Cuts it to the work area if it may be smaller than it wants to.
  virtual void CorrectBoundsToDesktop(TPoint& place);

  // While locked it stays when another popup or window is activated.
  bool IsLocked() const { return lockCount_ > 0; }
  void Lock(bool up) { lockCount_ += up ? 1 : -1; }
  // True once after a press on the owner that the popup took: it is not to open it again.
  bool TakeCloseFlag() { return std::exchange(tookOwnerPress_, false); }

  // For the hooks. A press outside closes it; False when the press goes no further.
  bool CloseByPress(const HookCall& press);
  // Keys with Alt that still arrive while it is open.
  virtual bool AcceptsSysKey(int key) const;

  // Inside the view info's border.
  TRect ClientRect() override { return viewInfo_->ClientRect; }
  TRect GetOwnerScreenBounds() override;
  bool Focused() override;
  bool CanFocus() override { return Visible(); }
  bool SetFocusedControl(TWinControl* control) override;
  bool IsShortCut(TMessage& message) override;

  TNotifyEvent OnShowing;
  TNotifyEvent OnShowed;
  TNotifyEvent OnClosing;
  TNotifyEvent OnClosed;

 protected:
  void Destroy() override;
  void FreeParts() override;
  virtual ClassRef<TcxContainerStyle> GetStyleClass() { return TcxContainerStyle::Class(); }
  virtual ClassRef<TcxContainerViewInfo> GetViewInfoClass() {
    return TcxContainerViewInfo::Class();
  }
  virtual void StyleChanged(TObject* sender) {}

  virtual void DoShowing() { OnShowing(this); }
  virtual void DoShowed() { OnShowed(this); }
  virtual void DoClosing() { OnClosing(this); }
  virtual void DoClosed() { OnClosed(this); }
  virtual void CloseUpOnModalResult() { CloseUp(); }
  // True when the popup has handled a press outside itself.
  virtual bool ProcessMouseHookMessage(HWND window, std::uint32_t message, TPoint point,
                                       TShiftState shift) {
    return false;
  }

  virtual bool CanAdjustSizeToDesktop() const { return false; }
  virtual bool NeedsEraseBackground() const { return false; }

  void InitPopup() override {}
  void Deactivate() override;
  void CreateParams(TCreateParams& params) override;
  void CreateWnd() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;

 private:
  friend void PostPopupShowMessage(TcxCustomPopupWindow* popup, TWinControl* focusControl);

  TCustomForm* OwnerForm() const { return GetParentForm(ownerControl_.Get()); }
  TWinControl* ChooseFocusControl(TWinControl* wanted);
  void ShowFocused(TPoint place, TWinControl* focusControl);
  void TellListsOfFocus();
  void PutOnTop();
  void HideAndTell();
  void RunLoop();
  void PutMode(bool& mode, bool value);

  ObjectLink<TControl> ownerControl_;
  ObjectLink<TWinControl> focusControl_;  // when it was last shown
  TcxContainerStyle* style_ = nullptr;
  TcxContainerViewInfo* viewInfo_ = nullptr;
  HWND successor_;  // whoever is active instead, while it is being deactivated
  int lockCount_ = 0;
  bool captureFocus_ = true;
  bool topMost_ = false;
  bool tookOwnerPress_ = false;
};

// Those that are open, the first one first. Closing one may close or free others.
std::vector<ObjectLink<TcxCustomPopupWindow>> OpenPopups();

// Opens or closes it when the present message has been handled.
void PostPopupShowMessage(TcxCustomPopupWindow* popup, TWinControl* focusControl);
void PostPopupCloseMessage(TcxCustomPopupWindow* popup);
