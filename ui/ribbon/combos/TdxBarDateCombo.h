#pragma once

#include "Dates.h"
#include "TcxCustomCalendar.h"
#include "TcxFormatController.h"
#include "TdxBarComboControl.h"
#include "Text.h"

class TdxBarDateCombo;
class TdxBarDropDownWindow;

// The calendar of a date combo, with the bars' texts and look. Below the field Enter picks the day,
// too, and the keyboard stays where it is; in the dialog there is no field.
class TdxBarDateNavigator : public TcxCustomCalendar {
  CLASS(TdxBarDateNavigator, TcxCustomCalendar)
 public:
  void Create(TComponent* owner) override;
  // The combo below whose field it is.
  TdxBarDateCombo* Field = nullptr;
  bool CanFocusOnClick() override { return !Field; }
  void SetFocus() override {
    if (!Field) Inherited::SetFocus();
  }

 protected:
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  // In the dialog a day ends it.
  void DblClick() override;
  TcxButton* CreateButton() override;
  std::string ButtonText(TDateButton button) const override;
  TColor HeaderColor() override;
};

NAMED_ENUM(TdxBarDateOnStart, bdsToday, bdsNullDate, bdsCustom)

// A field for a date, which is its text, and a calendar below it.
class TdxBarDateCombo : public TCustomdxBarCombo, public virtual IcxFormatControllerListener {
  PUBLISHED_CLASS(TdxBarDateCombo, TCustomdxBarCombo)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  // NullDate for none.
  TDateTime Date() const { return date_; }
  void SetDate(TDateTime value);
  // What is no date changes nothing.
  void SetText(const std::string& value) override;
  std::string TextOf(TDateTime date) const;
  TDateTime DateOf(const std::string& text) const;
  bool Accepts(const std::string& typed) override {
    return Trim(typed).empty() || DateOf(typed) != NullDate;
  }

  TdxBarDateOnStart DateOnStart() const { return dateOnStart_; }
  void SetDateOnStart(TdxBarDateOnStart value);
  // 0: there is no bound. No date is never out of range.
  TDateTime MinDate() const { return minDate_; }
  void SetMinDate(TDateTime value);
  TDateTime MaxDate() const { return maxDate_; }
  void SetMaxDate(TDateTime value);
  bool ShowDayText() const { return showDayText_; }
  void SetShowDayText(bool value);
  bool ShowTodayButton = true;
  bool ShowClearButton = true;

  std::string RefusalText() override;

  TBitmap* GetDefaultGlyph() override;
  bool CheckKeyForDropDownWindow(std::uint16_t key, TShiftState shift) override;
  void InitDropDownWindow() override;
  // The calendar follows what is typed.
  void CurChange() override;
  void ShowDialog() override;
  void FormatChanging() override;
  void FormatChanged() override;

 protected:
  void Destroy() override;
  void FreeParts() override;
  TWinControl* GetOwnDropDown() override;

 private:
  bool IsCalendarOpen() const;
  bool IsDateOwn() { return dateOnStart_ == bdsCustom; }
  TDateTime InRange(TDateTime date) const;
  void Rewrite(TDateTime date);
  void ApplyDateOnStart();
  void ShowOn(TdxBarDateNavigator* calendar, TDateTime date);
  void DatePicked(TObject* sender);

  TdxBarDropDownWindow* window_ = nullptr;
  TdxBarDateNavigator* calendar_ = nullptr;
  TDateTime date_ = NullDate;  // its text may be read otherwise by now
  TDateTime typedDate_ = NullDate;
  TDateTime minDate_ = 0;
  TDateTime maxDate_ = 0;
  TdxBarDateOnStart dateOnStart_ = bdsToday;
  bool showDayText_ = true;
  bool isRewriting_ = false;
};

class TdxBarDateComboControl : public TCustomdxBarComboControl {
  CLASS(TdxBarDateComboControl, TCustomdxBarComboControl)
 public:
  void Choose(TDateTime date);
  void CalcFontDependentData() override;
  // Of the default width, it has room for every date.
  int GetControlAreaWidth() override;

 protected:
  void InPlaceWindowProc(TMessage& message) override;

 private:
  TdxBarDateCombo* DateCombo() const { return static_cast<TdxBarDateCombo*>(Item()); }
  bool StepBy(int days);

  int dateWidth_ = 0;
  int dayTextWidth_ = 0;
};
