#include "TdxBarComboControl.h"

#include "EditMessages.h"
#include "FinishTyping.h"
#include "Input.h"
#include "MessageLoop.h"
#include "ScrollBars.h"
#include "Store.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItemLink.h"
#include "TdxBarPainter.h"
#include "WindowRoutines.h"

namespace {

bool IsDropDownKey(std::uint16_t key, TShiftState shift) {
  return shift.Has(ssAlt) && (key == VK_UP || key == VK_DOWN);
}

}  // namespace

TCustomdxBarCombo* TCustomdxBarComboControl::Combo() const {
  return static_cast<TCustomdxBarCombo*>(Item());
}

void TCustomdxBarComboControl::Destroy() {
  SetDroppedDown(false);
}

// --- Opening and closing ---

// The bar has something open meanwhile: a press beside it finds that.
void TCustomdxBarComboControl::SetDroppedDown(bool value) {
  if (value == isDroppedDown_ || (value && Combo()->ReadOnly())) return;
  const Alive alive(this);
  if (value && !Parent()->IsActive()) Parent()->SelectItemControl(this);
  if (alive) ShowList(value);
  if (alive && !value && Focused() && !IsInMenu()) Parent()->DeselectAll();
}

void TCustomdxBarComboControl::ShowList(bool value) {
  if (!Store(isDroppedDown_, value)) return;
  TakeLit();
  if (!IsDying()) Repaint();
  value ? Combo()->DropDown(GetDropDownPos()) : Combo()->CloseUp();
}

TPoint TCustomdxBarComboControl::GetDropDownPos() {
  const TRect bounds = Bounds();
  const bool isBeside = Parent()->GetKind() == bkSubMenu || Parent()->IsRealVertical();
  return Parent()->ClientToScreen(isBeside ? TPoint{bounds.Right, bounds.Top}
                                           : TPoint{GetEditRectInBar().Left, bounds.Bottom});
}

// Another item of the bar takes over.
void TCustomdxBarComboControl::ControlInactivate(bool immediately) {
  const Alive alive(this);
  ForgetLit();
  if (alive) ShowList(false);
  if (alive) Inherited::ControlInactivate(immediately);
}

// The list goes with the keyboard.
void TCustomdxBarComboControl::Close() {
  const Alive alive(this);
  Combo()->Choosing([&] {
    ForgetLit();
    if (alive) SetDroppedDown(false);
    if (alive) Inherited::Close();
  });
}

void TCustomdxBarComboControl::EnabledChanged() {
  const Alive alive(this);
  if (!IsEnabled()) SetDroppedDown(false);
  if (alive) Inherited::EnabledChanged();
}

// What is open shows where the old text was; before it opens, its handler may choose.
void TCustomdxBarComboControl::ItemTextChanged() {
  const std::string before = GetWindowText();
  Inherited::ItemTextChanged();
  if (Combo()->OpenWindow() && GetWindowText() != before) SetDroppedDown(false);
}

bool TCustomdxBarComboControl::IsChildWindow(HWND window) {
  return Inherited::IsChildWindow(window) ||
         (isDroppedDown_ && IsSameOrChildWindow(Combo()->OpenWindow(), window));
}

// --- What is only lit ---

// The list may have been filled anew since, and the entry renamed or gone.
bool TCustomdxBarComboControl::ShowsLit() {
  return textBeforeLit_ && isDroppedDown_ && (ShowsChosen() || GetWindowText() == litText_);
}

// Who has followed what was lit sees the old text again, or what had been typed.
void TCustomdxBarComboControl::ForgetLit() {
  const bool isLit = ShowsLit();
  const auto before = std::exchange(textBeforeLit_, {});
  if (!isLit) return;
  TakeItemText();
  if (wasTypedBeforeLit_ && GetWindowText() != *before) return SetFieldText(*before);
  Combo()->CurChange();
}

void TCustomdxBarComboControl::ForgetChosen() {
  const bool isOther = HasTyped();
  TakeLit();
  TakeItemText();
  if (isOther) Combo()->CurChange();
}

// --- Look ---

void TCustomdxBarComboControl::CalcDrawParams(bool full) {
  Inherited::CalcDrawParams(full);
  if (full) EditParams().DroppedDown = isDroppedDown_;
}

void TCustomdxBarComboControl::CalcParts() {
  Inherited::CalcParts();
  GetPainter()->CalcComboControlLayout(EditParams());
}

void TCustomdxBarComboControl::DrawEdit() {
  GetPainter()->DrawComboButton(EditParams(), Part(epButton));
  Inherited::DrawEdit();
}

bool TCustomdxBarComboControl::IsReadOnly() {
  return Inherited::IsReadOnly() || !Combo()->ShowEditor();
}
bool TCustomdxBarComboControl::IsEditReadOnlyLook() {
  return Inherited::IsEditReadOnlyLook() || !Combo()->ShowEditor();
}
TRect TCustomdxBarComboControl::GetWindowRect() {
  return Combo()->ShowEditor() ? Inherited::GetWindowRect() : TRect();
}

// --- Input ---

bool TCustomdxBarComboControl::SendToDropDownWindow(TMessage& message) {
  if (!isDroppedDown_ || message.Msg < WM_KEYFIRST || message.Msg > WM_CHAR) return false;
  // A character goes where its key went.
  if (message.Msg == WM_KEYDOWN) {
    const auto key = static_cast<std::uint16_t>(message.WParam);
    sentKey_ = Combo()->CheckKeyForDropDownWindow(key, KeyboardShiftState());
    if (IsDying()) return true;
  }
  if (!sentKey_) return false;
  const std::string text = GetWindowText();
  const bool wasLit = ShowsLit();
  const bool wasTyped = HasTyped();
  message.Result = SendMessage(Combo()->OpenWindow(), message.Msg, message.WParam, message.LParam);
  if (IsDying()) return true;
  // Letters choose, arrows only look.
  if (message.Msg == WM_CHAR && GetWindowText() != text) TakeLit();
  const bool isLook =
      message.Msg == WM_KEYDOWN && !IsCharacterKey(static_cast<int>(message.WParam));
  if (!isLook || !ShowsChosen()) return true;
  litText_ = GetWindowText();
  if (wasLit) return true;
  textBeforeLit_ = text;
  wasTypedBeforeLit_ = wasTyped;
  return true;
}

// Esc closes one after the other.
void TCustomdxBarComboControl::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (IsDropDownKey(key, shift)) {
    key = 0;
    return SetDroppedDown(!isDroppedDown_);
  }
  if (key == VK_RETURN || key == VK_TAB) TakeLit();
  if (key != VK_ESCAPE || !isDroppedDown_) return Inherited::KeyDown(key, shift);
  key = 0;
  UseKeyUp();
  // What was typed stays until the next one; what was only chosen goes at once.
  Combo()->ShowEditor() ? ForgetLit() : ForgetChosen();
  if (!IsDying()) SetDroppedDown(false);
}

void TCustomdxBarComboControl::InPlaceWindowProc(TMessage& message) {
  if (message.Msg == WM_KEYDOWN && message.WParam == VK_F4 && KeyboardShiftState().IsEmpty())
    return SetDroppedDown(!isDroppedDown_);
  if (message.Msg == CM_CLOSEDROPDOWN) {
    message.Result = isDroppedDown_;
    ForgetLit();
    return IsDying() ? void() : SetDroppedDown(false);
  }
  if (message.Msg == CM_FINISHTYPING) ForgetLit();
  if (IsDying() || SendToDropDownWindow(message)) return;
  Inherited::InPlaceWindowProc(message);
  if (!IsDying() && Focused()) HandleButton(message);
}

// A press opens the list; it closes by the release of one that found it open.
void TCustomdxBarComboControl::HandleButton(const TMessage& message) {
  const bool isPress = message.Msg == WM_LBUTTONDOWN || message.Msg == WM_LBUTTONDBLCLK;
  const bool isOnButton = HotPart() == epButton || (!Combo()->ShowEditor() && HotPart() == epField);
  if (isPress) closesByRelease_ = isOnButton && isDroppedDown_;
  if (isPress && isOnButton && !isDroppedDown_) SetDroppedDown(true);
  if (message.Msg == WM_LBUTTONUP && isOnButton) EndPress();
}

void TCustomdxBarComboControl::EndPress() {
  if (std::exchange(closesByRelease_, false)) SetDroppedDown(false);
}

// --- A list of texts ---

// The list may be another one by now, or the entry has been typed, maybe in other capitals.
int TdxBarComboControl::LocalItemIndex() {
  return ShowsChosen() ? localItemIndex_ : TextCombo()->Items()->IndexOf(GetFieldText());
}

void TdxBarComboControl::SetLocalItemIndex(int value) {
  const TStrings* items = TextCombo()->Items();
  localItemIndex_ = value;
  const Alive alive(this);
  SetWindowText(value >= 0 && value < items->Count() ? items->Get(value) : TextCombo()->Text());
  if (!alive) return;
  SendMessage(GetWindowHandle(), EM_SETSEL, 0, -1);  // who types writes another text
  if (!Combo()->ShowEditor()) Repaint();
}

void TdxBarComboControl::TakeItemText() {
  typed_.End();
  localItemIndex_ = TextCombo()->ItemIndex();
  Inherited::TakeItemText();
}

void TdxBarComboControl::Choose(int index) {
  const ObjectLink item(TextCombo());
  CloseForChoice([&] {
    if (item) item->SetItemIndex(index);
  });
}

bool TdxBarComboControl::ShowsChosen() {
  const TStrings* items = TextCombo()->Items();
  return localItemIndex_ >= 0 && localItemIndex_ < items->Count() &&
         items->Get(localItemIndex_) == GetWindowText();
}

// Another text than the item's has been chosen by keys, or another entry with the same.
void TdxBarComboControl::StoreWindowText() {
  const auto leading = typed_.Leading();
  // Unless the program has put it there, it has gone from a list that has the item's text.
  const bool isGone = localItemIndex_ >= 0 && TextCombo()->FindItem(GetWindowText()) < 0 &&
                      TextCombo()->ItemIndex() >= 0;
  if (isGone && HasTyped() && !Combo()->ShowEditor()) return TakeItemText();
  if (!ShowsChosen()) return Inherited::StoreWindowText();
  TakeChange();
  if (localItemIndex_ != TextCombo()->ItemIndex() || GetWindowText() != TextCombo()->Text())
    TextCombo()->SetItemIndex(localItemIndex_);
}

bool TdxBarComboControl::Step(int by) {
  const int next = LocalItemIndex() + by;
  if (next >= 0 && next < TextCombo()->Items()->Count()) SetLocalItemIndex(next);
  return true;
}

// Leads to the entry that begins so, where nothing can be typed.
bool TdxBarComboControl::SelectByLetter(char letter) {
  if (letter == ' ' && typed_.IsOver()) return false;
  if (!typed_.Takes(letter)) return true;
  const TStrings* items = TextCombo()->Items();
  const int index =
      typed_.Take(letter, LocalItemIndex(), items->Count(), [=](int i) { return items->Get(i); });
  const auto leading = typed_.Leading();
  SetLocalItemIndex(index);
  TakeLit();
  return true;
}

bool TdxBarComboControl::HandleListInput(const TMessage& message) {
  const bool isOpen = IsDroppedDown();
  switch (message.Msg) {
    case WM_KEYDOWN: {
      typed_.KeyDown(static_cast<int>(message.WParam));
      if (isOpen || !KeyboardShiftState().IsEmpty()) return false;
      if (message.WParam == VK_UP || message.WParam == VK_DOWN)
        return Step(message.WParam == VK_UP ? -1 : 1);
      const bool isEnd = message.WParam == VK_HOME || message.WParam == VK_END;
      if (!isEnd || Combo()->ShowEditor()) return false;
      const int last = TextCombo()->Items()->Count() - 1;
      return Step((message.WParam == VK_HOME ? 0 : last) - LocalItemIndex());
    }
    case WM_CHAR:
      if (message.WParam < VK_SPACE && message.WParam != VK_BACK) return false;
      if (!Combo()->ShowEditor()) return SelectByLetter(static_cast<char>(message.WParam));
      TakeLit();  // it is typed now
      return false;
    case WM_LBUTTONDOWN:
      TextCombo()->FieldPressed();
      typed_.End();
      return false;
    case WM_MOUSEWHEEL: {
      const bool isDown = static_cast<std::int16_t>(HiWord(message.WParam)) < 1;
      if (!isOpen) return Step(isDown ? 1 : -1);
      SendMessage(Combo()->OpenWindow(), WM_VSCROLL,
                  static_cast<WPARAM>(isDown ? SB_LINEDOWN : SB_LINEUP));
      return true;
    }
    default:
      return false;
  }
}

void TdxBarComboControl::InPlaceWindowProc(TMessage& message) {
  if (Combo()->ReadOnly() || !HandleListInput(message)) Inherited::InPlaceWindowProc(message);
  // Where nothing can be typed, a letter leads to an entry, as in any list.
  if (message.Msg == WM_GETDLGCODE && !Combo()->ReadOnly() && !Combo()->ShowEditor() &&
      IsCharacterKey(static_cast<int>(message.WParam)))
    message.Result &= ~LRESULT{DLGC_HASSETSEL};
}
