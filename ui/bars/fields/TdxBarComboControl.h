#pragma once

#include "TdxBarCombo.h"
#include "TdxBarEditControl.h"
#include "TypeAhead.h"

// A field with a button that opens a window below it. Which one, the item knows.
class TCustomdxBarComboControl : public TdxBarEditControl {
  CLASS(TCustomdxBarComboControl, TdxBarEditControl)
 public:
  TCustomdxBarCombo* Combo() const;
  bool IsDroppedDown() override { return isDroppedDown_; }
  virtual void SetDroppedDown(bool value);
  // On the screen.
  virtual TPoint GetDropDownPos();

  void CalcDrawParams(bool full = true) override;
  void CalcParts() override;
  int GetPartCount() override { return Inherited::GetPartCount() + 1; }
  bool IsChildWindow(HWND window) override;
  TRect GetWindowRect() override;
  void ControlInactivate(bool immediately) override;
  void EnabledChanged() override;
  void ItemTextChanged() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  // Also the release of one that has slipped into the list.
  void EndPress();

 protected:
  void Destroy() override;
  void DrawEdit() override;
  bool IsEditReadOnlyLook() override;
  bool IsReadOnly() override;
  void Close() override;
  void InPlaceWindowProc(TMessage& message) override;
  // The field shows an entry that has been chosen there, and no text that was typed.
  virtual bool ShowsChosen() { return false; }
  // What the arrows have come to in the open list is only lit: it is taken by Enter, Tab or who
  // closes the list.
  void TakeLit() { textBeforeLit_.reset(); }

 private:
  bool ShowsLit();
  void ForgetLit();
  void ForgetChosen();
  void ShowList(bool value);
  bool SendToDropDownWindow(TMessage& message);
  void HandleButton(const TMessage& message);

  bool isDroppedDown_ = false;
  std::optional<std::string> textBeforeLit_;  // while it is only lit
  bool wasTypedBeforeLit_ = false;
  std::string litText_;  // as the arrows have found it
  bool closesByRelease_ = false;
  bool sentKey_ = false;  // the last one went to the open window
};

// Chooses from the texts of a TdxBarCustomCombo.
class TdxBarComboControl : public TCustomdxBarComboControl {
  CLASS(TdxBarComboControl, TCustomdxBarComboControl)
 public:
  TdxBarCustomCombo* TextCombo() const { return static_cast<TdxBarCustomCombo*>(Item()); }
  // The entry that shows while it is being chosen; -1 for none.
  int LocalItemIndex();
  virtual void SetLocalItemIndex(int value);
  void SetFieldText(const std::string& value) override {
    if (value != GetWindowText()) localItemIndex_ = -1;
    Inherited::SetFieldText(value);
  }
  void StoreWindowText() override;
  // By the program: the letters typed before are for what was there.
  void ItemChosen(int index) {
    if (index != TextCombo()->ItemIndex() && index != LocalItemIndex()) typed_.End();
    typed_.Chosen(index);
  }
  // The entry that shows, unless another text does.
  int ChosenPlace() { return ShowsChosen() ? localItemIndex_ : -1; }
  void MoveChosen(int place) { localItemIndex_ = place; }
  // The one that shows. It stays the item's, unless somebody has chosen it here.
  void EntryRenamed(int index) { HasTyped() ? SetLocalItemIndex(index) : TakeItemText(); }
  // Takes an entry over and closes the menus.
  virtual void Choose(int index);

 protected:
  void TakeItemText() override;
  void InPlaceWindowProc(TMessage& message) override;
  bool ShowsChosen() override;

 private:
  bool HandleListInput(const TMessage& message);
  bool Step(int by);
  bool SelectByLetter(char letter);

  int localItemIndex_ = -1;
  TypeAhead typed_;
};
