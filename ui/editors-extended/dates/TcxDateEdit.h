#pragma once

#include "DropDownFilterHelpers.h"
#include "TcxDateEditProperties.h"
#include "TcxPopupCalendar.h"

// A date, typed or picked in a calendar, with a time or without. Its value is a date or Null; where
// a TDateTime is asked for, no date is NullDate.
class TcxCustomDateEdit : public TcxCustomPopupEdit {
  CLASS(TcxCustomDateEdit, TcxCustomPopupEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomDateEditProperties)

  TDateTime Date() { return GetDate(); }
  virtual TDateTime GetDate();
  virtual void SetDate(TDateTime value);
  void Clear() override {
    EndEditing();
    SetDate(NullDate);
  }
  // With the time that the editor keeps while dates alone are typed.
  TDateTime WithSavedTime(TDateTime date) const;

  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  // With the time that is kept, nothing for what is no date.
  std::optional<TDateTime> DateOfText(const std::string& text);

 protected:
  void Initialize() override;
  void Destroy() override;
  void InternalSetEditValue(const Variant& value) override;
  void ApplyDisplayValue(const Variant& value) override;
  void ActivePropertiesChanged(TObject* sender) override;
  void CorrectEditValueToBounds() override;
  std::string HandleGetText() override { return GetDisplayText(); }
  bool HandleSetText(const std::string& text) override;
  bool IsMaskInEffect() override { return ShowsEditingForm() || validating_; }
  bool ReadsOtherForms() override { return !ActiveProperties()->IsMaskAssigned(); }
  void ApplyTextAfterLoading() override {}

  // --- Calendar ---
  // Dates are typed into the field: it would only hand each letter back.
  bool OpensByTyping() override { return false; }
  virtual ClassRef<TcxPopupCalendar> GetCalendarClass() { return TcxPopupCalendar::Class(); }
  virtual void CreateCalendar();
  virtual void CalendarDateTimeChanged(TObject* sender);
  // The text for a date that was picked.
  virtual Variant DateToDisplayValue(TDateTime date);
  TControl* GetPopupControl() override;
  void SetupPopupWindow() override;
  void PopupShown(TObject* sender) override;
  void PopupClosed(TObject* sender) override;

 private:
  friend class TcxDateEditPopupWindow;
  void CloseByCalendar(TObject* sender, TcxEditCloseUpReason reason) { PostClosePopup(reason); }
  TDateTime ToDate(const Variant& value);
  // The date behind a text that the editor itself has shown: a text need not tell all of it.
  std::optional<TDateTime> DateShownAs(const std::string& text);

  ObjectLink<TcxPopupCalendar> calendar_;
  TDateTime popupDate_ = NullDate;  // when the window opened
  TDateTime popupPick_ = NullDate;  // what the calendar showed then
  TTime savedTime_ = 0;
  struct Picked {
    std::string text;
    TDateTime date;
  };
  std::optional<Picked> picked_;  // since the value was set
};

class TcxDateEdit : public TcxCustomDateEdit {
  PUBLISHED_CLASS(TcxDateEdit, TcxCustomDateEdit)
 public:
  OWN_PROPERTIES(TcxDateEditProperties)
};

// The keys that close it work wherever in the calendar the focus is.
class TcxDateEditPopupWindow : public TcxPopupEditPopupWindow {
  CLASS(TcxDateEditPopupWindow, TcxPopupEditPopupWindow)
 public:
  void CreateForOwner(TControl* owner) override;

 protected:
  void KeyDown(std::uint16_t& key, TShiftState shift) override;

 private:
  bool IsCalendarCloseKey(std::uint16_t key, TShiftState shift);
};

class TcxFilterDateEditHelper : public TcxFilterDropDownEditHelper {
  CLASS(TcxFilterDateEditHelper, TcxFilterDropDownEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override { return TcxDateEdit::Class(); }
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};
