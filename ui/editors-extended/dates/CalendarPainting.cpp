#include "DateText.h"
#include "FormatSettings.h"
#include "LocaleFacts.h"
#include "LocaleInfo.h"
#include "Numbers.h"
#include "SharedCanvases.h"
#include "TcxCustomCalendar.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxFormatController.h"
#include "ThemedPart.h"
#include "cxDateUtils.h"

// How a calendar looks.

namespace {

constexpr unsigned kCentred = ctCenter | ctVCenter | ctSingleLine;
constexpr unsigned kNumber = ctRight | ctVCenter | ctSingleLine;
constexpr int kNumberMargin = 3;

// Whatever was filled before, it has no ground of its own.
void WriteOn(TcxCanvas* canvas, std::string_view text, const TRect& rect, unsigned flags) {
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(text, rect, flags);
}

std::string LongDateTimeText(TDateTime value) {
  const std::string date =
      FormatLocaleDate(DatesFollowFormatSettings() ? FormatSettings().LongDateFormat
                                                   : UserLocaleFacts().longDate,
                       value)
          .value_or(DateToStr(value));
  return date + " " + TimeToStr(value);
}

}  // namespace

void TcxCustomCalendar::EraseBackground(HDC dc) {
  // Buttons with round corners ask for what is behind them.
  DrawOn(dc, [&](TcxCanvas* canvas) { canvas->FillRectWithColor(ClientRect(), FaceColor()); });
}

void TcxCustomCalendar::Paint() {
  Inherited::Paint();
  const ScopedState state(Canvas());
  Canvas()->SetCanvasFont(Font());
  if (HasTime()) PaintTimeLine();
  PaintHeader();
  PaintDayNames();
  PaintDays();
  PaintWeekNumbers();
  PaintLines();
}

void TcxCustomCalendar::PaintTimeLine() {
  TRect line = layout_.timeLine;
  GetPainter()->PaintCalendarPanel(Canvas(), line);
  if (selectedDate_ == NullDate) return;
  Canvas()->CanvasFont()->SetColor(GetPainter()->DefaultCalendarHeaderTextColor(false));
  WriteOn(Canvas(), LongDateTimeText(PickedDateTime()), line, kCentred | ctEndEllipsis);
}

// --- Header ---

void TcxCustomCalendar::PaintHeader() {
  const TcxPainterClass painter = GetPainter();
  const TColor own = HeaderColor();
  const bool isThemed = own == clDefault && IsShownAsNative() &&
                        ThemedPart(tcHeader, HP_HEADERITEM).Draw(Canvas(), layout_.header);
  if (!isThemed)
    Canvas()->FillRectWithColor(layout_.header,
                                own == clDefault ? painter->DefaultCalendarHeaderColor() : own);

  for (int i = 0; i < std::ssize(layout_.arrows); ++i) {
    const bool isBack = i == CalendarLayout::PriorMonth || i == CalendarLayout::PriorYear;
    const TRect& arrow = layout_.arrows[static_cast<std::size_t>(i)];
    if (arrow.IsEmpty()) continue;
    const TcxArrowDirection direction = isBack ? adLeft : adRight;
    if (isThemed)
      painter->PaintStateArrowGlyph(Canvas(), arrow, direction, cxbsNormal);
    else
      painter->FillArrow(Canvas(), arrow, painter->DefaultCalendarHeaderTextColor(false),
                         direction);
  }
  const auto write = [&](const std::string& text, const TRect& place, HeaderPart part) {
    Canvas()->CanvasFont()->SetColor(painter->DefaultCalendarHeaderTextColor(hotPart_ == part));
    WriteOn(Canvas(), text, place, kCentred);
  };
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  if (layout_.yearText.IsEmpty()) {
    write(GetCalendarMonthYearText(table, firstDate_), layout_.monthText, HeaderPart::Month);
  } else {
    write(GetCalendarMonthName(table, firstDate_), layout_.monthText, HeaderPart::Month);
    write(GetCalendarYearText(table, firstDate_), layout_.yearText, HeaderPart::Year);
  }
  if (!isThemed) PaintHeaderFrame();
}

void TcxCustomCalendar::PaintHeaderFrame() {
  const TRect& header = layout_.header;
  if (!flat_) return Canvas()->Draw3DEdge(header, false, false);
  if (HasTime()) return Canvas()->FillBorderStrips(header, clBtnShadow);
  if (!IsHeaderInset()) Canvas()->FillBorderStrips(header, clBtnShadow, 1, {bBottom});
}

// --- Days ---

void TcxCustomCalendar::PaintDayNames() {
  Canvas()->CanvasFont()->SetColor(GetPainter()->DefaultCalendarDayTextColor());
  const int firstDay = EffectiveStartOfWeek();
  TRect cell = layout_.dayNames;
  for (int i = 0; i < 7; ++i) {
    cell.Left = layout_.days.Left + i * layout_.cell.cx;
    cell.Right = cell.Left + layout_.cell.cx;
    const int day = (firstDay + i + 6) % 7 + 1;  // 1 is Monday
    WriteOn(Canvas(), GetWeekDayName(day, Font()->Charset()), cell, kCentred);
  }
}

void TcxCustomCalendar::PaintDays() {
  const TDateTime first = FirstVisibleDate();
  for (int i = 0; i < 42; ++i)
    PaintDay(first + i,
             Bounds(layout_.days.Left + i % 7 * layout_.cell.cx,
                    layout_.days.Top + i / 7 * layout_.cell.cy, layout_.cell.cx, layout_.cell.cy));
}

void TcxCustomCalendar::PaintDay(TDateTime date, TRect cell) {
  if (!GetLocaleCalendarTable().IsDateValid(date)) return;
  const TcxPainterClass painter = GetPainter();
  const TDateTime today = ::Date();
  const bool isSelected = date == (selectedDate_ == NullDate ? today : selectedDate_);
  const bool isOutside = date < firstDate_ || date > GetLastDayOfMonth();
  TRect face = cell;
  if (date == today) {
    Canvas()->FillBorderStrips(face, painter->DefaultCalendarTodayFrameColor());
    InflateRect(face, -1, -1);
  }
  if (isSelected) Canvas()->FillRectWithColor(face, painter->DefaultCalendarSelectedDayColor());
  Canvas()->CanvasFont()->SetColor(isSelected      ? painter->DefaultCalendarSelectedDayTextColor()
                                   : isOutside     ? painter->DefaultCalendarInactiveDayTextColor()
                                   : date == today ? painter->DefaultCalendarTodayTextColor()
                                                   : painter->DefaultCalendarDayTextColor());
  WriteOn(Canvas(), GetLocaleDayText(date), cell, kCentred);
}

void TcxCustomCalendar::PaintWeekNumbers() {
  if (!weekNumbers_) return;
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  const ScopedState state(Canvas());
  TFont* const font = Canvas()->CanvasFont();
  font->SetSize(MulDiv(Font()->Size(), 2, 3));
  font->SetColor(GetPainter()->DefaultCalendarDayTextColor());
  TRect cell = layout_.weekNumbers;
  for (int row = 0; row < 6; ++row) {
    const TDateTime date = FirstVisibleDate() + 7 * row;
    cell.Top = layout_.weekNumbers.Top + row * layout_.cell.cy;
    cell.Bottom = cell.Top + layout_.cell.cy;
    if (!table.IsDateValid(date)) continue;
    const int week = table.WeekNumberOf(date, EffectiveStartOfWeek(),
                                        GetFormatController()->FirstWeekOfYearMode);
    WriteOn(Canvas(), IntToStr(week),
            {cell.Left, cell.Top, cell.Right - kNumberMargin, cell.Bottom}, kNumber);
  }
}

void TcxCustomCalendar::PaintLines() {
  const TcxPainterClass painter = GetPainter();
  const auto line = [&](const TRect& rect, TColor color) {
    Canvas()->FillRectWithColor(rect, color);
  };
  const TRect& days = layout_.days;
  line({days.Left, days.Top - 2, days.Right, days.Top - 1},
       painter->DefaultCalendarDarkLineColor());
  line({days.Left, days.Top - 1, days.Right, days.Top}, painter->DefaultCalendarLightLineColor());
  if (weekNumbers_) {
    const int x = layout_.weekNumbers.Right;
    line({x, days.Top, x + 1, days.Bottom}, painter->DefaultCalendarDarkLineColor());
    line({x + 1, days.Top, x + 2, days.Bottom}, painter->DefaultCalendarLightLineColor());
  }
  if (layout_.bottomLine > 0 && !HasTime())
    line({days.Left, layout_.bottomLine, days.Right, layout_.bottomLine + 1},
         painter->DefaultCalendarDarkLineColor());
  if (HasTime())
    line({layout_.timeAreaLeft, layout_.header.Top, layout_.timeAreaLeft + 1, layout_.body.Bottom},
         painter->DefaultCalendarDarkLineColor());
}
