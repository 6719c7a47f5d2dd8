#pragma once

#include "CalendarLayout.h"
#include "EnumNames.h"
#include "TcxClock.h"
#include "TcxTimeEdit.h"

class TcxButton;
class TcxMonthListBox;
class TcxTimer;

NAMED_ENUM(TDateButton, btnClear, btnNow, btnToday)
using TDateButtons = Set<TDateButton>;
// The second kind has a clock and a field for the time, too.
NAMED_ENUM(TcxCalendarKind, ckDate, ckDateTime)

using TcxCalendarHidePopupEvent = Event<void(TObject* Sender, TcxEditCloseUpReason Reason)>;

// A month, in which a day is picked by mouse or keys. It counts as the user's calendar does. Its
// size is its own matter; it tells when a date was picked, and when it may close.
//
// Code is in files by topic: TcxCustomCalendar.cpp, CalendarPainting.cpp and CalendarInput.cpp.
class TcxCustomCalendar : public TcxControl {
  CLASS(TcxCustomCalendar, TcxControl)
 public:
  void Create(TComponent* owner) override;

  // --- Settings ---
  TcxCalendarKind Kind() const { return kind_; }
  void SetKind(TcxCalendarKind value);
  TDateButtons DateButtons() const { return dateButtons_; }
  void SetDateButtons(TDateButtons value) { Put(dateButtons_, value); }
  bool ArrowsForYear() const { return arrowsForYear_; }
  void SetArrowsForYear(bool value) { Put(arrowsForYear_, value); }
  bool YearsInMonthList = true;
  bool Flat() const { return flat_; }
  void SetFlat(bool value) { Put(flat_, value); }
  bool WeekNumbers() const { return weekNumbers_; }
  void SetWeekNumbers(bool value) { Put(weekNumbers_, value); }
  void SetTimeFormat(TcxTimeEditTimeFormat format, bool is24Hour);

  // --- Date ---
  TDateTime SelectedDate() const { return selectedDate_; }  // without a time; may be NullDate
  TDateTime FirstDate() const { return firstDate_; }        // of the month that is shown
  virtual void SelectDate(TDateTime date) { SelectDateEx(date, true); }
  void SelectDateEx(TDateTime date, bool showMonth);
  virtual void ShowMonthOf(TDateTime date);
  TTime Time() const { return timeEdit_->Time(); }
  void SetTime(TTime value);
  // With the time where there is one; no date has none.
  TDateTime PickedDateTime() const;
  TNotifyEvent OnDateTimeChanged;

  // --- Layout ---
  virtual void RecalculateLayout();
  const CalendarLayout& Layout() const { return layout_; }
  virtual TSize GetCalendarSize() const { return layout_.size; }
  virtual TDateTime DateAtPoint(TPoint point);
  virtual int GetFirstDayOffset() const;
  TDateTime FirstVisibleDate() const;
  virtual TDateTime GetLastVisibleDate() const { return FirstVisibleDate() + 41; }
  virtual TDateTime GetLastDayOfMonth() const;
  virtual void UpdateHotHeaderPart();

  // The user is done: the month list closes, and what the calendar stands in may.
  virtual void HidePopup(TObject* sender, TcxEditCloseUpReason reason);
  bool IsMonthListShown() const;
  TColor FaceColor() { return CalendarFaceColor(Color(), GetPainter()); }

  void TranslationChanged() override;

 protected:
  void Destroy() override;
  void CreateWnd() override;
  bool CanResize(int& width, int& height) override;
  void FontChanged() override;
  void LookAndFeelChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed) override;
  void HandleColorChange() override;
  bool NeedsScrollBars() override { return false; }
  bool HandlesEraseBackground() override { return true; }
  void EraseBackground(HDC dc) override;
  void Paint() override;

  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseEnter(TControl* control) override;
  void MouseLeave(TControl* control) override;
  void DblClick() override;
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;
  // Whether the header follows the mouse now.
  virtual bool CanTrackHeader() { return true; }
  void DateTimeChanged() { OnDateTimeChanged(this); }
  virtual TcxButton* CreateButton();
  virtual std::string ButtonText(TDateButton button) const;
  // clDefault: the look's.
  virtual TColor HeaderColor() { return clDefault; }
  TcxTimeEdit* TimeEdit() const { return timeEdit_; }
  TcxMonthListBox* MonthList() const { return monthList_; }

 private:
  friend TcxMonthListBox;
  enum class HeaderPart : std::uint8_t { None, Month, Year };

  template <class T>
  void Put(T& field, T value) {
    if (field == value) return;
    field = value;
    RecalculateLayout();
  }
  bool HasTime() const { return kind_ == ckDateTime; }
  bool IsShownAsNative();
  bool IsHeaderInset();

  TcxButton* AddButton(int tabOrder);
  CalendarContent MeasureContent();
  TSize MeasureTimeField();
  void ArrangeChildren();

  void PaintTimeLine();
  void PaintHeader();
  void PaintHeaderFrame();
  void PaintDayNames();
  void PaintDays();
  void PaintDay(TDateTime date, TRect cell);
  void PaintWeekNumbers();
  void PaintLines();

  HeaderPart HeaderPartAt(TPoint point) const;
  int ArrowAt(TPoint point) const;  // -1: none
  void ScrollBy(int arrow);
  void RepeatArrow(TObject* sender);
  // Shows it in all parts, tells of it and closes.
  void Pick(TDateTime date, TTime time);
  void ClearClick(TObject* sender);
  void NowClick(TObject* sender);
  void TodayClick(TObject* sender);
  void OkClick(TObject* sender);
  void TimeEdited(TObject* sender);

  CalendarLayout layout_;
  TcxButton* todayButton_ = nullptr;
  TcxButton* nowButton_ = nullptr;
  TcxButton* clearButton_ = nullptr;
  TcxButton* okButton_ = nullptr;
  TcxTimeEdit* timeEdit_ = nullptr;
  TcxClock* clock_ = nullptr;
  TcxTimer* arrowTimer_ = nullptr;
  TcxMonthListBox* monthList_ = nullptr;
  TDateTime selectedDate_ = NullDate;
  TDateTime firstDate_ = 0;
  TDateButtons dateButtons_{btnClear, btnToday};
  TcxCalendarKind kind_ = ckDate;
  HeaderPart hotPart_ = HeaderPart::None;
  bool arrowsForYear_ = true;
  bool flat_ = true;
  bool weekNumbers_ = false;
};
