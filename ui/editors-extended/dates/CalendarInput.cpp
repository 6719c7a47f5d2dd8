#include "Input.h"
#include "Keys.h"
#include "MessageLoop.h"
#include "TcxCustomCalendar.h"
#include "TcxMonthListBox.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"
#include "cxDateUtils.h"

// Keys, mouse and buttons. Who hears that a date was picked may free the calendar.

// --- Keys ---

void TcxCustomCalendar::KeyDown(std::uint16_t& key, TShiftState shift) {
  // From no date there is no next one.
  if (selectedDate_ != NullDate && !shift.Has(ssAlt)) {
    const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
    const bool hasCtrl = shift.Has(ssCtrl);
    const TDateTime weekStart = selectedDate_ - WeekDayIndexOf(selectedDate_);
    switch (key) {
      case VK_LEFT:
        SelectDate(selectedDate_ - 1);
        break;
      case VK_RIGHT:
        SelectDate(selectedDate_ + 1);
        break;
      case VK_UP:
        SelectDate(selectedDate_ - 7);
        break;
      case VK_DOWN:
        SelectDate(selectedDate_ + 7);
        break;
      case VK_PRIOR:
        SelectDate(table.ShiftMonthsOfDate(-1, selectedDate_));
        break;
      case VK_NEXT:
        SelectDate(table.ShiftMonthsOfDate(1, selectedDate_));
        break;
      case VK_HOME:
        ShowMonthOf(selectedDate_);
        SelectDate(hasCtrl ? firstDate_ : weekStart);
        break;
      case VK_END:
        ShowMonthOf(selectedDate_);
        SelectDate(hasCtrl ? GetLastDayOfMonth() : weekStart + 6);
        break;
      default:
        break;
    }
  }
  if (!IsDying()) Inherited::KeyDown(key, shift);
}

// --- Header ---

TcxCustomCalendar::HeaderPart TcxCustomCalendar::HeaderPartAt(TPoint point) const {
  if (PtInRect(layout_.monthText, point)) return HeaderPart::Month;
  return PtInRect(layout_.yearText, point) ? HeaderPart::Year : HeaderPart::None;
}

int TcxCustomCalendar::ArrowAt(TPoint point) const {
  for (int i = 0; i < std::ssize(layout_.arrows); ++i)
    if (PtInRect(layout_.arrows[static_cast<std::size_t>(i)], point)) return i;
  return -1;
}

void TcxCustomCalendar::UpdateHotHeaderPart() {
  const bool canBeHot = HandleAllocated() && CanTrackHeader() && !IsMonthListShown() &&
                        !MouseCapture() &&
                        WindowFromPoint(GetMouseCursorPosition()) == WindowHandle();
  const HeaderPart part =
      canBeHot ? HeaderPartAt(ScreenToClient(GetMouseCursorPosition())) : HeaderPart::None;
  if (part == hotPart_) return;
  hotPart_ = part;
  InvalidateControlRect(layout_.header);
}

void TcxCustomCalendar::ScrollBy(int arrow) {
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  const int step =
      arrow == CalendarLayout::PriorMonth || arrow == CalendarLayout::PriorYear ? -1 : 1;
  ShowMonthOf(arrow < CalendarLayout::PriorYear ? table.ShiftMonthsOfDate(step, firstDate_)
                                                : table.ShiftYearsOfDate(step, firstDate_));
}

void TcxCustomCalendar::RepeatArrow(TObject*) {
  const int arrow = ArrowAt(ScreenToClient(GetMouseCursorPosition()));
  if (!MouseCapture())
    arrowTimer_->SetEnabled(false);
  else if (arrow >= 0)
    ScrollBy(arrow);
}

// --- Mouse ---

void TcxCustomCalendar::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  // The press may have closed the list.
  const bool closedList = monthList_->TakeCloseFlag();
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  UpdateHotHeaderPart();
  const TPoint point{x, y};
  if (const int arrow = ArrowAt(point); arrow >= 0) {
    ScrollBy(arrow);
    arrowTimer_->SetEnabled(true);
  } else if (const TDateTime date = DateAtPoint(point); date != NullDate) {
    SelectDateEx(date, false);
  } else if (HeaderPartAt(point) == HeaderPart::Month && !closedList) {
    monthList_->PopupFocused(this);
  }
}

void TcxCustomCalendar::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  UpdateHotHeaderPart();
  if (!shift.Has(ssLeft) || !MouseCapture() || arrowTimer_->Enabled()) return;
  if (const TDateTime date = DateAtPoint({x, y}); date != NullDate) SelectDateEx(date, false);
}

void TcxCustomCalendar::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  const bool wasPressed = MousePressed();
  Inherited::MouseUp(button, shift, x, y);
  if (IsDying() || button != mbLeft) return;
  UpdateHotHeaderPart();
  if (arrowTimer_->Enabled()) return arrowTimer_->SetEnabled(false);
  if (!wasPressed || DateAtPoint({x, y}) == NullDate) return;
  if (HasTime()) return ShowMonthOf(selectedDate_);
  DateTimeChanged();
  if (!IsDying()) HidePopup(this, curEnter);
}

void TcxCustomCalendar::DblClick() {
  Inherited::DblClick();
  if (IsDying() || !HasTime()) return;
  const TDateTime date = DateAtPoint(ScreenToClient(GetMouseCursorPosition()));
  if (date == NullDate) return;
  SelectDate(date);
  DateTimeChanged();
  if (!IsDying()) HidePopup(this, curEnter);
}

void TcxCustomCalendar::MouseEnter(TControl* control) {
  Inherited::MouseEnter(control);
  UpdateHotHeaderPart();
}

void TcxCustomCalendar::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  UpdateHotHeaderPart();
}

bool TcxCustomCalendar::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  const HeaderPart part = HeaderPartAt(ScreenToClient(mousePos));
  if (part == HeaderPart::None || IsMonthListShown()) return false;
  const bool isBack = wheelDelta > 0;
  if (part == HeaderPart::Month)
    ScrollBy(isBack ? CalendarLayout::PriorMonth : CalendarLayout::NextMonth);
  else
    ScrollBy(isBack ? CalendarLayout::PriorYear : CalendarLayout::NextYear);
  return true;
}

// --- Time and buttons ---

void TcxCustomCalendar::TimeEdited(TObject*) {
  clock_->SetTime(timeEdit_->Time());
  InvalidateControlRect(layout_.timeLine);
}

void TcxCustomCalendar::Pick(TDateTime date, TTime time) {
  if (HasTime() && date != NullDate) SetTime(time);
  SelectDate(date);
  DateTimeChanged();
  if (!IsDying()) HidePopup(this, curEnter);
}

void TcxCustomCalendar::ClearClick(TObject*) {
  Pick(NullDate, 0);
}
void TcxCustomCalendar::NowClick(TObject*) {
  const TDateTime now = ::Now();
  Pick(now, TimePartOf(now));
}
void TcxCustomCalendar::TodayClick(TObject*) {
  Pick(::Date(), Time());
}
void TcxCustomCalendar::OkClick(TObject*) {
  Pick(selectedDate_, Time());
}
