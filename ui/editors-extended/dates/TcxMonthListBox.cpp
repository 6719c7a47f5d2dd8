#include "TcxMonthListBox.h"

#include <algorithm>

#include "Store.h"
#include "TcxCustomCalendar.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"
#include "cxDateUtils.h"
#include "cxGeometry.h"

void TcxMonthListBox::CreateForOwner(TControl* owner) {
  Inherited::CreateForOwner(owner);
  AnchorControl = owner;
  timer_ = New<TcxTimer>(this);
  timer_->SetEnabled(false);
  timer_->SetOnTimer(TNotifyEvent::Of<&TcxMonthListBox::Scroll>(this));
  SetCaptureFocus(false);
}

void TcxMonthListBox::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.WindowClass.Style |= CS_SAVEBITS;
}

TcxCustomCalendar* TcxMonthListBox::Calendar() const {
  return static_cast<TcxCustomCalendar*>(OwnerControl());
}

bool TcxMonthListBox::IsClicked() const {
  return Calendar()->ArrowsForYear() && !Calendar()->YearsInMonthList;
}

// --- Layout ---

int TcxMonthListBox::RowHeight() const {
  return Calendar()->Layout().header.Height() - 2;
}

void TcxMonthListBox::CalculateSize() {
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  const TcxCalendarDate shown = table.DecodeToCalendar(Calendar()->FirstDate());
  rowCount_ = IsClicked() ? table.MonthCount(shown.Year, shown.Era) : 7;
  topMonth_ = IsClicked() ? 1 - shown.Month : -3;
  hotRow_ = -1;
  AnchorBounds = Calendar()->Layout().monthText;
  SetFont(Calendar()->Font());
  SetBounds(Left(), Top(), 6 * Calendar()->Layout().cell.cx + 2, rowCount_ * RowHeight() + 2);
}

// Over the text, so that a press alone changes nothing.
TPoint TcxMonthListBox::CalculatePosition() {
  const TRect text = GetOwnerScreenBounds();
  TRect place = RectCenteredBox(text, Width(), Height());
  MakeRectVisibleOnDesktop(place, {text.Left, text.Top});
  return {place.Left, place.Top};
}

TDateTime TcxMonthListBox::MonthOfRow(int row) const {
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  const TDateTime shown = Calendar()->FirstDate();
  const int months = topMonth_ + row;
  const TDateTime month = table.ShiftMonthsOfDate(months, shown);
  return table.ShiftMonthsOfDate(-months, month) == shown ? month : NullDate;
}

// --- Opening and closing ---

void TcxMonthListBox::DoShowed() {
  Inherited::DoShowed();
  if (IsClicked()) return;
  SetCaptureControl(this);
  SetHotRow(-topMonth_);
}

void TcxMonthListBox::CloseUp() {
  timer_->SetEnabled(false);
  Inherited::CloseUp();
}

// A press on the text closes it and opens none.
bool TcxMonthListBox::ProcessMouseHookMessage(HWND, std::uint32_t, TPoint point, TShiftState) {
  return PtInRect(GetOwnerScreenBounds(), point);
}

// --- Painting ---

void TcxMonthListBox::Paint() {
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  const TColor face = Calendar()->FaceColor();
  TcxCanvas* const canvas = PaintCanvas();
  canvas->FillRectWithColor({0, 0, Width(), Height()}, face);
  canvas->FillBorderStrips({0, 0, Width(), Height()}, clBtnShadow);
  canvas->SetCanvasFont(Font());
  TRect row{1, 1, Width() - 1, 1 + RowHeight()};
  for (int i = 0; i < rowCount_; ++i, OffsetRect(row, 0, RowHeight())) {
    const TDateTime month = MonthOfRow(i);
    if (month == NullDate) continue;
    const bool isHot = i == hotRow_;
    if (isHot) canvas->FillRectWithColor(row, clWindowText);
    canvas->CanvasFont()->SetColor(isHot ? face : TColor{clWindowText});
    canvas->CanvasBrush()->SetStyle(bsClear);
    canvas->DrawTextInRect(
        IsClicked() ? GetCalendarMonthName(table, month) : GetCalendarMonthYearText(table, month),
        row, ctCenter | ctVCenter | ctSingleLine);
  }
}

// --- Mouse ---

int TcxMonthListBox::RowAt(int y) const {
  const int row = (y - 1) / RowHeight();
  return y > 0 && row < rowCount_ && MonthOfRow(row) != NullDate ? row : -1;
}

void TcxMonthListBox::SetHotRow(int value) {
  if (Store(hotRow_, value)) Invalidate();
}

// Outside it scrolls, the faster the farther the mouse is.
void TcxMonthListBox::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  const bool isBeside = x < 0 || x >= Width();
  SetHotRow(isBeside ? -1 : RowAt(y));
  direction_ = y < 0 ? -1 : y >= Height();
  if (IsClicked() || direction_ == 0) return timer_->SetEnabled(false);
  constexpr int intervals[] = {500, 250, 100, 50};
  const int distance = (y < 0 ? -y : y - Height()) / RowHeight();
  timer_->SetInterval(intervals[std::min(distance, 3)]);
  timer_->SetEnabled(true);
}

void TcxMonthListBox::Scroll(TObject*) {
  const int next = direction_ < 0 ? -1 : rowCount_;
  if (MonthOfRow(next) == NullDate) return;
  topMonth_ += direction_;
  Invalidate();
}

void TcxMonthListBox::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (button != mbLeft) return;
  const TDateTime month = hotRow_ >= 0 ? MonthOfRow(hotRow_) : NullDate;
  CloseUp();
  if (IsDying() || month == NullDate) return;
  Calendar()->ShowMonthOf(month);
  Calendar()->UpdateHotHeaderPart();
}
