#include "TcxPopupCalendar.h"

#include "Keys.h"
#include "MessageLoop.h"
#include "TcxDateEdit.h"
#include "TcxMonthListBox.h"

bool TcxPopupCalendar::CanTrackHeader() {
  return Edit->HasPopupWindow();
}

void TcxPopupCalendar::HidePopup(TObject* sender, TcxEditCloseUpReason reason) {
  const Alive alive(this);
  Inherited::HidePopup(sender, reason);
  if (alive) OnHidePopup(this, reason);
}

void TcxPopupCalendar::KeyDown(std::uint16_t& key, TShiftState shift) {
  const Alive alive(this);
  Inherited::KeyDown(key, shift);
  if (!alive) return;
  const bool hasAlt = shift.Has(ssAlt);
  switch (key) {
    case VK_TAB:
      return PressTab(key, shift);
    case VK_RETURN:
      key = 0;
      if (IsMonthListShown()) return;
      DateTimeChanged();
      if (alive) HidePopup(this, curEnter);
      return;
    case VK_ESCAPE:
      key = 0;
      if (IsMonthListShown() && MonthList()->IsClicked()) return MonthList()->CloseUp();
      return HidePopup(this, curCancel);
    case VK_UP:
    case VK_DOWN:
    case VK_F4:
      if (hasAlt == (key == VK_F4)) return;
      key = 0;
      return HidePopup(this, curClose);
    default:
      return;
  }
}

// As in the editor itself.
void TcxPopupCalendar::PressTab(std::uint16_t& key, TShiftState shift) {
  const Alive alive(this);
  if (Edit->ActiveProperties()->PostPopupValueOnTab) DateTimeChanged();
  if (alive) Edit->KeyDown(key, shift);
}

// Drawn out of it, the mouse takes the choice back.
void TcxPopupCalendar::MouseMove(TShiftState shift, int x, int y) {
  const Alive alive(this);
  Inherited::MouseMove(shift, x, y);
  if (alive && shift.Has(ssLeft) && MousePressed() && !PtInRect(GetClientBounds(), {x, y}))
    SelectDateEx(Edit->Date(), false);
}
