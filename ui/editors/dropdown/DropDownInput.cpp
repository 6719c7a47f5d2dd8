#include "FinishTyping.h"
#include "Input.h"
#include "LibraryMessages.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxTextEditView.h"

// Keys, mouse and focus. While the window is open the editor hands over what moves in its list.

// --- Focus ---

void TcxCustomDropDownEdit::FocusChanged() {
  if (HasPopupWindow() && !ActiveProperties()->PopupTakesFocus() && InnerControl() &&
      !InnerControl()->Focused())
    CloseUp(curNone);
  Inherited::FocusChanged();
}

// A list that is yet to open would take the keyboard back from where a handler has led it.
void TcxCustomDropDownEdit::DoExit() {
  const Alive alive(this);
  CloseUp(curNone);
  if (alive) CancelWaitingPopup();
  if (alive) Inherited::DoExit();
}

void TcxCustomDropDownEdit::DoStartDock(TDragDockObject*& dragObject) {
  const Alive alive(this);
  CloseUp(curNone);
  if (alive) Inherited::DoStartDock(dragObject);
}

// --- Keys ---

bool IsDropDownKey(std::uint16_t key, TShiftState shift) {
  return shift.Has(ssAlt) ? key == VK_UP || key == VK_DOWN : key == VK_F4;
}

// In a cell Enter takes the choice and goes on, as Tab does; Insert goes on to the next record.
void TcxCustomDropDownEdit::KeyDown(std::uint16_t& key, TShiftState shift) {
  const bool wasOpen = HasPopupWindow();
  std::uint16_t pressed = key;
  Inherited::KeyDown(key, shift);
  if (IsDying() || !IsInplace() || !wasOpen) return;
  if ((pressed == VK_RETURN && !HasPopupWindow()) || pressed == VK_INSERT)
    DoAfterKeyDown(pressed, shift);
}

void TcxCustomDropDownEdit::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  if (IsDropDownKey(key, shift)) {
    key = 0;
    return HasPopupWindow() ? CloseUp(curClose) : SetDroppedDown(true);
  }
  if (!shift.Has(ssAlt) && HasPopupWindow() && (key == VK_RETURN || key == VK_ESCAPE))
    return CloseByKey(key);
  Inherited::HandleEditKeyDown(key, shift);
}

void TcxCustomDropDownEdit::CloseByKey(std::uint16_t& key) {
  const ScopedValue byUser(userInput_, true);
  const bool accepts = key == VK_RETURN && DoEditing();
  // The key's character comes next.
  popupClosedByKey_ = true;
  CloseUp(accepts ? curEnter : curCancel);
  if (HasPopupWindow()) return;
  if (key == VK_ESCAPE) SetMouseCapture(false);
  key = 0;
}

void TcxCustomDropDownEdit::HandleEditKeyPress(char& key) {
  if (IsTextChar(key) && (OpensByTyping() || HasPopupWindow())) {
    SetDroppedDown(true);
    if (!HandleAllocated()) return;
    if (ActiveProperties()->PopupTakesFocus() && PassCharToPopup(key)) key = '\0';
  }
  if (key) Inherited::HandleEditKeyPress(key);
}

// Who has the focus in the window gets it, once it is open.
bool TcxCustomDropDownEdit::PassCharToPopup(char key) {
  if (!HasPopupWindow() && !IsPopupWaiting()) return false;
  if (!CanDropDown() || !GetPopupFocusedControl()) return false;
  PostMessage(PopupWindow()->Handle(), CXM_PASSCHAR, static_cast<unsigned char>(key));
  return true;
}

void TcxCustomDropDownEdit::HandleTabKey(TShiftState shift) {
  if (ActiveProperties()->PostPopupValueOnTab) CloseUp(curTab);
}

// In a cell the grid would act on them.
bool TcxCustomDropDownEdit::IsKeyForHandlers(std::uint16_t key, TShiftState shift) {
  const bool isPopups = IsInplace() && HasPopupWindow() &&
                        (shift.Has(ssAlt) || shift.Has(ssCtrl) || IsSystemKey(key));
  return !isPopups && Inherited::IsKeyForHandlers(key, shift);
}

bool TcxCustomDropDownEdit::CanStepItemByKeyOrWheel(bool isWheel) {
  if (InnerEditLost()) return false;
  // The wheel turns what is under the mouse: only an editor in use may change by it.
  if (isWheel) return Focused() && !HasTurnBegunElsewhere();
  return !IsInplace() || HasPopupWindow();
}

bool TcxCustomDropDownEdit::CanForwardActivationKey(char key) {
  return !OpensByTyping() || !ActiveProperties()->PopupTakesFocus() || key == '\r';
}

// --- Mouse ---

void TcxCustomDropDownEdit::DoButtonDown(int buttonIndex) {
  if (buttonIndex == ActiveProperties()->GetDropDownButtonIndex()) SetDroppedDown(true);
}

void TcxCustomDropDownEdit::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const bool closedIt = hotAndOpen_;
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || mouseActivating_ || button != mbLeft || closedIt) return;
  if (ActiveProperties()->DropDownOnTextClick() && Focused() && ViewInfo()->GetPartAt({x, y}) == -1)
    SetDroppedDown(true);
}

bool TcxCustomDropDownEdit::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  if (!HasPopupWindow() || !HasLookupItems()) return false;
  TControl* list = LookupData()->GetActiveControl();
  if (list)
    list->Perform(WM_MOUSEWHEEL, MakeLong(ShiftStateToKeyFlags(shift), wheelDelta),
                  PointToParam(mousePos));
  return list;
}

// --- Pasting ---

void TcxCustomDropDownEdit::PasteFromClipboard() {
  if (!Focused()) return Inherited::PasteFromClipboard();
  const Alive alive(this);
  const std::string before = GetDisplayText();
  {
    const ScopedValue byUser(userInput_, true);
    Inherited::PasteFromClipboard();
  }
  if (!alive || !HandleAllocated() || GetDisplayText() == before || HasPopupWindow()) return;
  if (!OpensByTyping() || IsActivatingByKey()) return;
  SetDroppedDown(true);
  if (alive && IsLookupUsed()) PostMessage(Handle(), CXM_SYNCLOOKUP);
}

void TcxCustomDropDownEdit::SyncLookupAfterPaste() {
  if (!HasPopupWindow() || !IsLookupUsed()) return;
  const Variant before = LookupData()->GetCurrentKey();
  {
    const ScopedCount assigning(valueAssigning_);
    LookupData()->SyncWithEditText();
    if (!IsDying() && !VarEqualsSameType(before, LookupData()->GetCurrentKey())) ModifiedByUser();
  }
  if (IsDying()) return;
  const TcxEditEditingStyle style = ActiveProperties()->GetEditingStyle();
  const std::string text = GetDisplayText();
  const bool isAtEnd = SelStart() == static_cast<int>(text.size());
  if (style == esFixedList || (style == esFreeText && isAtEnd && LookupData()->ContainsText(text)))
    SetFindSelection(true);
}

void TcxCustomDropDownEdit::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CXM_SYNCLOOKUP:
      return SyncLookupAfterPaste();
    case CXM_LAYOUTPOPUP:
      layoutWaits_ = false;
      return HasPopupWindow() ? LayoutPopupWindow() : void();
    case CM_CLOSEDROPDOWN:
      if (!HasPopupWindow()) return;
      CloseUp(curNone);
      message.Result = !HasPopupWindow();
      return;
    case CM_CHILDKEY:
      // A form that scrolls to where somebody types would close the list.
      if (HasPopupWindow()) return;
      break;
    case CM_ENABLEDCHANGED:
      if (!Enabled()) CloseUp(curNone);
      if (IsDying()) return;
      break;
    case CM_HINTSHOW:
      if (!HasPopupWindow()) break;
      message.Result = 1;
      return;
    case CM_BIDIMODECHANGED:
      Inherited::Dispatch(message);
      if (popupWindow_) popupWindow_->SetBiDiMode(BiDiMode());
      return;
    default:
      break;
  }
  Inherited::Dispatch(message);
}
