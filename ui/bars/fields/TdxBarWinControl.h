#pragma once

#include <optional>

#include "TdxBarItemControl.h"
#include "TdxBarWindowItem.h"

class TcxWindowProcLinkedObject;

// The control of an item with a native window in it, in which people type. The window covers its
// place while it has the keyboard; else the painter shows the item's text there. The control sees
// all of the window's messages first.
class TdxBarWinControl : public TdxBarItemControl, public virtual IdxBarFieldControl {
  CLASS(TdxBarWinControl, TdxBarItemControl)
 public:
  TdxBarWindowItem* WindowItem() const;
  // The window has the keyboard. Losing it stores the text, unless Esc did it.
  bool Focused() const { return isFocused_; }
  // Somebody types in it, and may have a question to answer before he goes on.
  bool IsTypedIn() const { return isFocused_ || isWaiting_; }
  // False: somebody is done with it, and the keyboard goes back to who had it before.
  void SetFocused(bool value);
  // In the bar window; empty while there is nothing to type into.
  virtual TRect GetWindowRect();
  virtual HWND GetWindowHandle() { return window_; }
  virtual std::string GetWindowText();
  virtual void SetWindowText(const std::string& value);
  // The text of the item into the window, and back if somebody changed it there.
  virtual void LoadWindowText();
  virtual void StoreWindowText();

  std::string GetFieldText() override;
  void SetFieldText(const std::string& value) override;
  bool HasFieldFocus() override { return isFocused_; }
  void ItemTextChanged() override;
  void FinishWaiting() override;

  bool IsWindowControl() override { return true; }
  bool CanSelect() override;
  bool IsInMenu() override;
  bool FiresItemClick() override;
  bool ClosesMenusOnClick() override { return false; }
  void ReleaseHostedWindow() override;
  void CalcParts() override;
  void SetShownInView(bool shown) override;
  bool IsSelected() override { return isFocused_ || Inherited::IsSelected(); }
  void EnabledChanged() override;
  void ControlInactivate(bool immediately) override;
  void ControlClick(bool byMouse) override;
  bool ControlUnclick(bool byMouse) override;
  void MouseDown(TMouseButton button, TShiftState shift, TPoint point) override;
  void MouseUp(TMouseButton button, TShiftState shift, TPoint point) override;
  // Those pressed in the window; one that is put to 0 does not reach it.
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;

 protected:
  void Destroy() override;
  // Makes the hidden window, a child of the bar.
  virtual HWND CreateWindowHandle() { return {}; }
  // It has the keyboard now: gives it font, place and text.
  virtual void Open();
  // It has it no longer.
  virtual void Close();
  // Every message of the window; pass on what is not yours. The control may be gone after it.
  virtual void InPlaceWindowProc(TMessage& message);
  void CallWindowProc(TMessage& message);
  virtual void FocusLost(HWND next) {}
  virtual void UpdateWindowRect();
  // The window shows the item's text again.
  virtual void TakeItemText();
  // The item has not heard of the text yet.
  bool HasTyped() { return GetWindowText() != loadedText_; }
  // A command has the text, and has left it as it is; nobody has typed since.
  bool IsTold() { return isTold_ && !HasTyped(); }
  // The item hears of the text now; another one that it gets shows again. True: it is a new one.
  bool TakeChange();
  // Another value has been chosen than the one that stands in the window. It is taken where a typed
  // one would be: OnExit finds it.
  void CloseForChoice(const std::function<void()>& take = {});
  // Texts that come from the program are no change by the user.
  bool IsLoadingText() const { return isLoadingText_; }

 private:
  void TakeWindow();
  void KeepRoom();
  void TellKeyDown(std::uint16_t& key, TShiftState shift);
  void StepByTab(TShiftState shift);
  // The keyboard goes back, and what was open closes.
  void LeaveBar();
  void ReturnToRefused();
  void ShowRefusedText();
  bool IsBehindQuestion();
  bool IsRefused();
  void StoreTyped();
  void TakeChoice();
  // False when the item refuses it, with what there is to say.
  bool StoreMeanwhile(std::string& refusal);
  void SeeWindowMessage(TMessage& message);
  void HandleKey(TMessage& message);
  void HandleMouse(TMessage& message);
  void EndSelection(HWND next);
  void HandleKillFocus(TMessage& message);
  // What the mouse does beside the window, on the item's buttons, is told to the window, too.
  void PassToWindow(std::uint32_t message, TMouseButton button, TPoint point);
  void PassToBar(const TMessage& message);
  TPoint InBar(const TMessage& mouse);
  // The bar had the first press of a double click, by which the window has come up.
  bool IsSecondPress(TPoint point);

  HWND window_;
  // As the window had it from the item; none once that has another one behind what is typed.
  std::optional<std::string> loadedText_{std::string()};
  std::string refusedText_;
  std::string writtenAs_;  // what the item has made of the text when it was stored
  std::function<void()> takeChoice_;
  TcxWindowProcLinkedObject* hook_ = nullptr;
  TPoint pressPoint_;            // in the bar
  std::uint32_t pressTime_ = 0;  // of the press that has opened the window
  bool isFocused_ = false;
  bool isLoadingText_ = false;
  bool isDiscarding_ = false;
  bool stepsBack_ = false;
  bool isTold_ = false;
  bool isChosenAnew_ = false;   // by a handler, while it has the keyboard
  bool isStoring_ = false;      // until the item has written the text in its way
  bool isInterrupted_ = false;  // another window has the keyboard
  bool isWaiting_ = false;      // until a question is answered, with a text that nobody knows
};
