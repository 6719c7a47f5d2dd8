#pragma once

#include <optional>

#include "TcxCustomCalendar.h"
#include "TcxFormatController.h"
#include "TcxPopupEdit.h"

// What becomes of a text that is no date: it is refused, or becomes today or no date.
NAMED_ENUM(TDateOnError, deNoChange, deToday, deNull)
// Typed freely, by a mask of fixed width, or by a regular expression.
NAMED_ENUM(TcxInputKind, ikStandard, ikMask, ikRegExpr)

class TcxCustomDateEdit;

class TcxDateEditPropertiesValues : public TcxTextEditPropertiesValues {
  PUBLISHED_CLASS(TcxDateEditPropertiesValues, TcxTextEditPropertiesValues)
 public:
  bool DateButtons() const { return Has(eavDateButtons); }
  void SetDateButtons(bool value) { Put(eavDateButtons, value); }
  bool InputKind() const { return Has(eavInputKind); }
  void SetInputKind(bool value) { Put(eavInputKind, value); }
  bool MaxDate() const { return MaxValue(); }
  void SetMaxDate(bool value) { SetMaxValue(value); }
  bool MinDate() const { return MinValue(); }
  void SetMinDate(bool value) { SetMinValue(value); }
};

// Settings of an editor of dates. How one is typed and shown follows the user's formats.
class TcxCustomDateEditProperties : public TcxCustomPopupEditProperties {
  CLASS(TcxCustomDateEditProperties, TcxCustomPopupEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ASSIGNED_VALUES(TcxDateEditPropertiesValues)
  ClassRef<TcxCustomEditPopupWindow> GetPopupWindowClass() override;
  ClassRef<TcxMaskEditCustomMode> GetMaskModeClass(TcxEditMaskKind kind) override;

  TcxCalendarKind Kind() const { return kind_; }
  void SetKind(TcxCalendarKind value) { Put(kind_, value); }
  TcxInputKind InputKind() const;
  void SetInputKind(TcxInputKind value) { PutAssigned(inputKind_, value, eavInputKind); }
  bool IsInputKindStored() const { return AssignedValues()->InputKind(); }
  // The program has a mask of its own for dates.
  bool IsMaskAssigned() const { return MaskChoice() && MaskChoice()->IsAssigned(); }
  TDateOnError DateOnError() const { return dateOnError_; }
  void SetDateOnError(TDateOnError value) { Put(dateOnError_, value); }
  TDateTime MaxDate() const { return MaxValue(); }  // 0: none
  void SetMaxDate(TDateTime value) { SetMaxValue(value); }
  TDateTime MinDate() const { return MinValue(); }
  void SetMinDate(TDateTime value) { SetMinValue(value); }
  // An editor of dates alone keeps the time of its value, and shows it.
  bool SaveTime() const { return saveTime_; }
  void SetSaveTime(bool value) { Put(saveTime_, value); }
  bool ShowTime() const { return showTime_; }
  void SetShowTime(bool value) { Put(showTime_, value); }

  // --- The calendar's ---
  TDateButtons DateButtons() const;
  void SetDateButtons(TDateButtons value) { PutAssigned(dateButtons_, value, eavDateButtons); }
  bool AreDateButtonsStored() const { return AssignedValues()->DateButtons(); }
  bool ArrowsForYear() const { return arrowsForYear_; }
  void SetArrowsForYear(bool value) { Put(arrowsForYear_, value); }
  bool WeekNumbers() const { return weekNumbers_; }
  void SetWeekNumbers(bool value) { Put(weekNumbers_, value); }
  bool YearsInMonthList() const { return yearsInMonthList_; }
  void SetYearsInMonthList(bool value) { Put(yearsInMonthList_, value); }

  // --- Values and their texts ---
  bool IsTimeShown(bool editFocused, TDateTime date) const;
  // With blanks for the date and midnight, where the mask has a time.
  std::string GetEmptyDisplayText(bool editFocused);
  bool IsEmptyText(const std::string& text);
  // Null for what is none.
  virtual Variant TextToEditValue(const std::string& text);
  // The part of a time at a position of the mask, counted from 1.
  virtual std::optional<TimePlace> GetTimePartInfo(int position) const;
  virtual char GetBlankCharAt(int position) const;

  bool PostsAfterCloseUp() override { return true; }
  bool CanFitPopupToDesktop() override { return false; }
  bool SupportsValueBounds() override { return true; }
  bool EditsNumbers() override { return false; }
  bool IsValueBoundDefined(bool isMax) override;
  bool IsValueBoundsDefined() override;
  bool IsOutOfBounds(TDateTime date);
  bool CanShowValue(const Variant& value) override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override;
  Variant GetEmptyDisplayValue() override { return GetEmptyDisplayText(true); }
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void DoChanged() override;
  DisplayFormatOptions GetDisplayFormatOptions() override {
    return {.fromData = true, .noCurrency = true};
  }

 private:
  void UpdateEditMask();
  const TcxFormatController::Choice* MaskChoice() const;  // nil for none
  bool HasTimeInMask() const {
    return kind_ == ckDateTime && InputKind() == ikMask && !IsMaskAssigned();
  }
  std::optional<TDateTime> ReadDisplayValue(const Variant& displayValue, TcxCustomDateEdit* edit);

  TDateButtons dateButtons_;
  TcxInputKind inputKind_ = ikRegExpr;
  TcxCalendarKind kind_ = ckDate;
  TDateOnError dateOnError_ = deNoChange;
  bool saveTime_ = true;
  bool showTime_ = true;
  bool arrowsForYear_ = true;
  bool weekNumbers_ = false;
  bool yearsInMonthList_ = true;
};

class TcxDateEditProperties : public TcxCustomDateEditProperties {
  PUBLISHED_CLASS(TcxDateEditProperties, TcxCustomDateEditProperties)
};

// A deleted digit of the time is a 0, and the half of the day stays.
class TcxDateEditMaskStandardMode : public TcxTimePartsMaskMode {
  CLASS(TcxDateEditMaskStandardMode, TcxTimePartsMaskMode)
 public:
  char GetBlankChar(int position) override;

 protected:
  std::optional<TimePlace> TimePartAt(int position) override;
};
