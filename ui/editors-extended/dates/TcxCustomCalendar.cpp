#include "TcxCustomCalendar.h"

#include <algorithm>

#include "ExtendedEditorStrings.h"
#include "Numbers.h"
#include "Store.h"
#include "TcxButton.h"
#include "TcxMonthListBox.h"
#include "TcxOffice11LookAndFeelPainter.h"
#include "TcxTimer.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "TextMeasuring.h"
#include "cxDateUtils.h"

// What the calendar is made of, its date and its layout.

void TcxCustomCalendar::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetParentColor(false);
  SetColor(clWindow);
  SetTabStop(true);
  SetKeys({wkAllKeys, wkArrows, wkChars, wkTab});
  SetControlStyle(ControlStyle() - TControlStyle{csClickEvents, csDoubleClicks});
  selectedDate_ = ::Date();

  timeEdit_ = New<TcxTimeEdit>(this);
  timeEdit_->Properties()->Circular = true;
  // Enter is the OK button's.
  timeEdit_->Properties()->ValidateOnEnter = false;
  timeEdit_->Properties()->OnChange = TNotifyEvent::Of<&TcxCustomCalendar::TimeEdited>(this);
  timeEdit_->Style()->LookAndFeel()->SetMasterLookAndFeel(LookAndFeel());
  timeEdit_->SetVisible(false);
  timeEdit_->SetParent(this);
  todayButton_ = AddButton(1);
  nowButton_ = AddButton(2);
  clearButton_ = AddButton(3);
  okButton_ = AddButton(4);
  todayButton_->OnClick = TNotifyEvent::Of<&TcxCustomCalendar::TodayClick>(this);
  nowButton_->OnClick = TNotifyEvent::Of<&TcxCustomCalendar::NowClick>(this);
  clearButton_->OnClick = TNotifyEvent::Of<&TcxCustomCalendar::ClearClick>(this);
  okButton_->OnClick = TNotifyEvent::Of<&TcxCustomCalendar::OkClick>(this);
  clock_ = New<TcxClock>(this);
  clock_->LookAndFeel()->SetMasterLookAndFeel(LookAndFeel());
  clock_->SetVisible(false);
  clock_->SetParent(this);

  arrowTimer_ = New<TcxTimer>(this);
  arrowTimer_->SetEnabled(false);
  arrowTimer_->SetInterval(200);
  arrowTimer_->SetOnTimer(TNotifyEvent::Of<&TcxCustomCalendar::RepeatArrow>(this));
  monthList_ = New<TcxMonthListBox>(&TcxMonthListBox::CreateForOwner, this);
  ShowMonthOf(selectedDate_);
  TranslationChanged();
}

TcxButton* TcxCustomCalendar::AddButton(int tabOrder) {
  TcxButton* button = CreateButton();
  button->LookAndFeel()->SetMasterLookAndFeel(LookAndFeel());
  button->SetVisible(false);
  button->SetParent(this);
  button->SetTabOrder(tabOrder);
  return button;
}

TcxButton* TcxCustomCalendar::CreateButton() {
  return New<TcxButton>(this);
}

std::string TcxCustomCalendar::ButtonText(TDateButton button) const {
  return ResourceStringText(button == btnToday ? cxSDatePopupToday
                            : button == btnNow ? cxSDatePopupNow
                                               : cxSDatePopupClear);
}

void TcxCustomCalendar::Destroy() {
  Free(monthList_);
}

void TcxCustomCalendar::TranslationChanged() {
  todayButton_->SetCaption(ButtonText(btnToday));
  nowButton_->SetCaption(ButtonText(btnNow));
  clearButton_->SetCaption(ButtonText(btnClear));
  okButton_->SetCaption(ResourceStringText(cxSDatePopupOK));
  RecalculateLayout();
}

// --- Settings ---

void TcxCustomCalendar::SetKind(TcxCalendarKind value) {
  if (!Store(kind_, value)) return;
  const TControlStyle clicks{csClickEvents, csDoubleClicks};
  SetControlStyle(HasTime() ? ControlStyle() + clicks : ControlStyle() - clicks);
  // Tab goes on to the time and the buttons.
  TcxWantedKeys keys = Keys();
  keys.Put(wkTab, !HasTime());
  SetKeys(keys);
  RecalculateLayout();
}

void TcxCustomCalendar::SetTimeFormat(TcxTimeEditTimeFormat format, bool is24Hour) {
  TcxTimeEditProperties* properties = timeEdit_->Properties();
  properties->Updating([&] {
    properties->SetTimeFormat(format);
    properties->SetUse24HourFormat(is24Hour);
  });
  RecalculateLayout();
}

// --- Date ---

void TcxCustomCalendar::SelectDateEx(TDateTime date, bool showMonth) {
  if (date != NullDate && !GetLocaleCalendarTable().IsDateValid(date)) return;
  if (date != NullDate) date = DatePartOf(date);
  if (!Store(selectedDate_, date)) return;
  if (showMonth && date != NullDate) ShowMonthOf(date);
  Invalidate();
}

void TcxCustomCalendar::ShowMonthOf(TDateTime date) {
  if (date == NullDate || !IsValidDateValue(date)) return;
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  TcxCalendarDate first = table.DecodeToCalendar(date);
  first.Day = 1;
  first.Time = 0;
  // The first month may begin before the calendar does.
  if (Store(firstDate_, table.CalendarToDate(first))) Invalidate();
}

void TcxCustomCalendar::SetTime(TTime value) {
  timeEdit_->SetTime(TimePartOf(value));
  clock_->SetTime(value);
}

TDateTime TcxCustomCalendar::PickedDateTime() const {
  if (selectedDate_ == NullDate || !HasTime()) return selectedDate_;
  return JoinDateTime(selectedDate_, Time());
}

int TcxCustomCalendar::GetFirstDayOffset() const {
  return WeekDayIndexOf(firstDate_);
}

// The end of the former month can always be seen, if there was one.
TDateTime TcxCustomCalendar::FirstVisibleDate() const {
  const int offset = GetFirstDayOffset();
  const bool isFirstMonth = firstDate_ <= GetLocaleCalendarTable().FirstSupportedDate();
  return firstDate_ - (offset == 0 && !isFirstMonth ? 7 : offset);
}

TDateTime TcxCustomCalendar::GetLastDayOfMonth() const {
  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  const TcxCalendarDate first = table.DecodeToCalendar(firstDate_);
  return firstDate_ + table.MonthLength(first.Year, first.Month, first.Era) - 1;
}

TDateTime TcxCustomCalendar::DateAtPoint(TPoint point) {
  const TRect& days = layout_.days;
  if (!PtInRect(days, point)) return NullDate;
  const int column = (point.X - days.Left) / layout_.cell.cx;
  const int row = (point.Y - days.Top) / layout_.cell.cy;
  const TDateTime date = FirstVisibleDate() + 7 * row + column;
  return GetLocaleCalendarTable().IsDateValid(date) ? date : NullDate;
}

// --- Layout ---

bool TcxCustomCalendar::IsShownAsNative() {
  return GetPainter().InheritsFrom(TcxWinXPLookAndFeelPainter::Class());
}

bool TcxCustomCalendar::IsHeaderInset() {
  return !HasTime() && GetPainter().InheritsFrom(TcxOffice11LookAndFeelPainter::Class());
}

void TcxCustomCalendar::RecalculateLayout() {
  if (IsDestroying() || !monthList_) return;
  layout_ = CalendarLayout::Of(MeasureContent());
  const Alive alive(this);
  SetBounds(Left(), Top(), layout_.size.cx, layout_.size.cy);
  if (!alive) return;
  ArrangeChildren();
  Invalidate();
}

CalendarContent TcxCustomCalendar::MeasureContent() {
  TFont* const font = Font();
  const auto widthOf = [font](std::string_view text) { return TextWidthWithFont(font, text); };
  CalendarContent content;
  content.hasTime = HasTime();
  content.isFlat = flat_;
  content.isInset = IsHeaderInset();
  content.hasYearArrows = arrowsForYear_;
  content.hasWeekNumbers = weekNumbers_;
  content.buttons = {.today = dateButtons_.Has(btnToday),
                     .now = HasTime() && dateButtons_.Has(btnNow),
                     .clear = dateButtons_.Has(btnClear)};
  content.fontSize = font->Size();
  content.digit = TextSizeWithFont(font, "0");
  content.textHeight = TextHeightWithFont(font, "Wg");
  content.weekNumberWidth = TextWidthWithFont(font, "99", MulDiv(font->Size(), 2, 3)) + 5;
  const std::pair<bool, TcxButton*> buttons[] = {{content.buttons.today, todayButton_},
                                                 {content.buttons.now, nowButton_},
                                                 {content.buttons.clear, clearButton_},
                                                 {HasTime(), okButton_}};
  for (const auto& [isShown, button] : buttons)
    if (isShown)
      content.buttonTextWidth = std::max(content.buttonTextWidth, widthOf(button->Caption()));

  const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
  const TcxCalendarDate first = table.DecodeToCalendar(firstDate_);
  const int months = arrowsForYear_ ? table.MonthCount(first.Year, first.Era) : 0;
  for (int i = 0; i < months; ++i) {
    const TDateTime month = table.ShiftMonths(first, i);
    content.monthWidth = std::max(content.monthWidth, widthOf(GetCalendarMonthName(table, month)));
  }
  content.yearWidth = widthOf(GetCalendarYearText(table, firstDate_));
  if (HasTime()) content.timeField = MeasureTimeField();
  return content;
}

TSize TcxCustomCalendar::MeasureTimeField() {
  timeEdit_->SetFont(Font());
  TSize size = timeEdit_->Properties()->GetEditSize(GetActiveCanvas(), timeEdit_->Style(), false,
                                                    Variant::Date(0), {});
  size.cx += TextWidthWithFont(Font(), "0");
  return size;
}

void TcxCustomCalendar::ArrangeChildren() {
  const std::pair<TWinControl*, TRect> places[] = {
      {timeEdit_, layout_.timeField}, {todayButton_, layout_.today}, {nowButton_, layout_.now},
      {clearButton_, layout_.clear},  {okButton_, layout_.ok},       {clock_, layout_.clock},
  };
  for (const auto& [child, place] : places) {
    if (!place.IsEmpty()) child->SetBoundsRect(place);
    child->SetVisible(!place.IsEmpty());
    child->SetTabStop(HasTime() && child != clock_);
  }
  okButton_->SetDefault(HasTime());
}

void TcxCustomCalendar::CreateWnd() {
  Inherited::CreateWnd();
  RecalculateLayout();
}

bool TcxCustomCalendar::CanResize(int& width, int& height) {
  if (!monthList_) return true;
  width = layout_.size.cx;
  height = layout_.size.cy;
  return true;
}

void TcxCustomCalendar::FontChanged() {
  Inherited::FontChanged();
  RecalculateLayout();
}

void TcxCustomCalendar::LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) {
  Inherited::LookAndFeelChanged(sender, changed);
  RecalculateLayout();
}

void TcxCustomCalendar::HandleColorChange() {
  Inherited::HandleColorChange();
  if (clock_) clock_->SetColor(Color());
}

// --- Closing ---

bool TcxCustomCalendar::IsMonthListShown() const {
  return monthList_ && monthList_->IsOpen();
}

void TcxCustomCalendar::HidePopup(TObject*, TcxEditCloseUpReason) {
  arrowTimer_->SetEnabled(false);
  monthList_->CloseUp();
}
