#include "TcxPopupCalendar.h"

#include "InputRoutines.h"
#include "Keys.h"
#include "MessageLoop.h"
#include "TcxDateEdit.h"
#include "TcxMonthListBox.h"

bool TcxPopupCalendar::CanTrackHeader() {
  return Edit->HasPopupWindow();
}

void TcxPopupCalendar::HidePopup(TObject* sender, TcxEditCloseUpReason reason) {
  Inherited::HidePopup(sender, reason);
  if (!IsDying()) OnHidePopup(this, reason);
}

// No command takes its keys, as in the field itself.
void TcxPopupCalendar::Dispatch(TMessage& message) {
  Inherited::Dispatch(message);
  if (message.Msg == WM_GETDLGCODE) message.Result |= DLGC_HASSETSEL;
}

void TcxPopupCalendar::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (IsDying()) return;
  if (key == VK_TAB) return PressTab(key, shift);
  if (key == VK_RETURN) return PressEnter(key, shift);
  const bool isEsc = key == VK_ESCAPE;
  if (!isEsc && !IsDropDownKey(key, shift)) return;
  key = 0;
  if (isEsc && IsMonthListShown() && MonthList()->IsClicked()) return MonthList()->CloseUp();
  HidePopup(this, isEsc ? curCancel : curClose);
}

void TcxPopupCalendar::KeyPress(char& key) {
  Inherited::KeyPress(key);
  if (!IsTextChar(key) || key == ' ' || IsMonthListShown()) return;
  const ObjectLink edit(Edit);
  Edit->CloseUp(curNone);
  if (edit && !edit->HasPopupWindow()) {
    edit->SelectAllText();
    SendMessage(edit->InnerControl()->Handle(), WM_CHAR, static_cast<unsigned char>(key), 0);
  }
  key = '\0';
}

// In a cell the editor closes the window, and the grid goes on.
void TcxPopupCalendar::PressEnter(std::uint16_t& key, TShiftState shift) {
  std::uint16_t pressed = std::exchange(key, std::uint16_t{0});
  if (IsMonthListShown()) return;
  DateTimeChanged();
  if (!IsDying()) Edit->IsInplace() ? Edit->KeyDown(pressed, shift) : HidePopup(this, curEnter);
}

// As in the editor itself.
void TcxPopupCalendar::PressTab(std::uint16_t& key, TShiftState shift) {
  if (Edit->ActiveProperties()->PostPopupValueOnTab) DateTimeChanged();
  if (!IsDying()) Edit->KeyDown(key, shift);
}

// Drawn out of it, the mouse takes the choice back.
void TcxPopupCalendar::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (shift.Has(ssLeft) && MousePressed() && !PtInRect(GetClientBounds(), {x, y}))
    SelectDateEx(Edit->Date(), false);
}
