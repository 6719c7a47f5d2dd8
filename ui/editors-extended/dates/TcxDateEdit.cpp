#include "TcxDateEdit.h"

#include "ColorArithmetic.h"
#include "FormatSettings.h"
#include "Identifier.h"
#include "Keys.h"
#include "MessageLoop.h"
#include "Numbers.h"
#include "Published.h"
#include "TcxButton.h"
#include "TcxEditPopupControlLookAndFeel.h"
#include "TcxFormatController.h"
#include "TcxTextEditView.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxDateUtils.h"
#include "cxVariants.h"

std::span<const Published> TcxDateEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Date).NotStored(),
      PROPERTY(EditValue).Stored<&ThisClass::IsEditValueStored>(),
      PROPERTY(Properties),
      PROPERTY(Text).NotStored(),
  };
  return items;
}

void TcxCustomDateEdit::Initialize() {
  Inherited::Initialize();
  RemoveStyle(csSetCaption);
}

void TcxCustomDateEdit::Destroy() {
  if (TcxPopupCalendar* calendar = calendar_.Get()) Free(calendar);
}

void TcxCustomDateEdit::ActivePropertiesChanged(TObject* sender) {
  Inherited::ActivePropertiesChanged(sender);
  if (!ModifiedAfterEnter()) RefreshDisplayValue();
}

// --- Value ---

TDateTime TcxCustomDateEdit::ToDate(const Variant& value) {
  if (VarIsNullOrEmptyString(value)) return NullDate;
  const Variant date = value.IsText() ? DisplayValueToEditValue(value, Focused()) : value;
  return VarIsNumericOrBcd(date) || VarIsDateOrTimeStamp(date) ? date.ToDateTime() : NullDate;
}

TDateTime TcxCustomDateEdit::GetDate() {
  const TDateTime typed = ToDate(GetCurrentEditValue());
  // Who saves meanwhile keeps the former date, not none.
  const bool isNone = typed == NullDate && !ActiveProperties()->IsEmptyText(GetDisplayText());
  return isNone || IsHalfTyped() ? ToDate(GetEditValue()) : typed;
}

void TcxCustomDateEdit::SetDate(TDateTime value) {
  // A handler that allows no day before today, say, leaves who types alone.
  if (IsTellingEntry() && value == Date()) return;
  SetEditValueUnlocked(value == NullDate ? Variant::Null() : Variant::Date(value));
}

TDateTime TcxCustomDateEdit::WithSavedTime(TDateTime date) const {
  const bool keepsTime = ActiveProperties()->Kind() == ckDate && ActiveProperties()->SaveTime();
  return date != NullDate && keepsTime && TimePartOf(date) == 0 ? JoinDateTime(date, savedTime_)
                                                                : date;
}

void TcxCustomDateEdit::InternalSetEditValue(const Variant& value) {
  if (IsDestroying()) return;
  const bool keepsTime = ActiveProperties()->Kind() == ckDate && ActiveProperties()->SaveTime();
  const TDateTime date = keepsTime ? ToDate(value) : NullDate;
  savedTime_ = date == NullDate ? 0 : TimePartOf(date);
  picked_.reset();
  ClosingForAnother([&] { Inherited::InternalSetEditValue(value); });
}

void TcxCustomDateEdit::ApplyDisplayValue(const Variant& value) {
  if (value.IsText()) return Inherited::ApplyDisplayValue(value);
  const auto kept = KeepState();
  SetEditValueUnlocked(value);
}

std::optional<TDateTime> TcxCustomDateEdit::DateShownAs(const std::string& text) {
  if (picked_ && text == picked_->text) return picked_->date;
  TcxCustomDateEditProperties* properties = ActiveProperties();
  Variant value = GetEditValue();
  if (VarIsNullOrEmptyString(value) || value.IsText() || !properties->IsEditValueValid(value, true))
    return std::nullopt;
  for (const bool editFocused : {true, false})
    if (VariantToAnsiString(properties->EditValueToDisplayValue(value, editFocused)) == text)
      return value.ToDateTime();
  return std::nullopt;
}

std::optional<TDateTime> TcxCustomDateEdit::DateOfText(const std::string& text) {
  TDateTime date = NullDate;
  const std::string typed = AsTyped(text);
  if (typed != text && TryTextToDate(typed, date)) return WithSavedTime(date);
  if (const auto shown = DateShownAs(text)) return WithSavedTime(*shown);
  if (!TryTextToDate(text, date)) return std::nullopt;
  // A time that was shown, and deleted, is gone.
  const bool isTimeDeleted =
      !IsTypedAnew(text) && ActiveProperties()->IsTimeShown(true, savedTime_);
  return isTimeDeleted ? date : WithSavedTime(date);
}

Variant TcxCustomDateEdit::DisplayValueToEditValue(const Variant& displayValue, bool) {
  const std::string text = VariantToAnsiString(displayValue);
  const auto date = DateOfText(text);
  return date ? Variant::Date(*date) : ActiveProperties()->TextToEditValue(text);
}

bool TcxCustomDateEdit::HandleSetText(const std::string& text) {
  TDateTime date = NullDate;
  if (const auto shown = DateShownAs(text))
    date = *shown;
  else if (!Trim(text).empty() && !TryTextToDate(text, date))
    return false;
  SetDate(date);
  return true;
}

void TcxCustomDateEdit::CorrectEditValueToBounds() {
  const TDateTime date = Date();
  if (date == NullDate) return;
  const ScopedValue byUser(userInput_, ModifiedAfterEnter());
  TcxCustomDateEditProperties* properties = ActiveProperties();
  if (properties->IsValueBoundDefined(false) && date < properties->MinDate())
    SetDate(properties->MinDate());
  else if (properties->IsValueBoundDefined(true) && DatePartOf(date) > properties->MaxDate())
    SetDate(properties->MaxDate());
}

// --- Calendar ---

TControl* TcxCustomDateEdit::GetPopupControl() {
  if (!calendar_ && !IsDestroying()) CreateCalendar();
  return calendar_.Get();
}

void TcxCustomDateEdit::CreateCalendar() {
  calendar_ = GetCalendarClass().New(this);
  calendar_->Edit = this;
  calendar_->OnHidePopup = TcxCalendarHidePopupEvent::Of<&TcxCustomDateEdit::CloseByCalendar>(this);
  calendar_->LookAndFeel()->SetMasterLookAndFeel(PopupLookAndFeel());
}

namespace {

TcxTimeEditTimeFormat TimeFormatOf(const TcxDateTimeFormatInfo& format) {
  using Kind = DateTimeFormatKind;
  if (format.Find(Kind::Second) || !format.Find(Kind::Hour)) return tfHourMinSec;
  return format.Find(Kind::Minute) ? tfHourMin : tfHour;
}

}  // namespace

void TcxCustomDateEdit::SetupPopupWindow() {
  Inherited::SetupPopupWindow();
  TcxPopupCalendar* const calendar = calendar_.Get();
  const TcxCustomDateEditProperties* properties = ActiveProperties();
  calendar->OnDateTimeChanged = {};
  calendar->SetFont(ViewInfo()->Font);
  // Its texts have the system's colours.
  calendar->Font()->SetColor(clBtnText);
  const TColor color = Style()->Color();
  calendar->SetColor(IsDarkColor(color) == IsDarkColor(clWindow) ? color : TColor{clWindow});
  calendar->SetFlat(PopupLookAndFeel()->Kind() != lfStandard);
  calendar->SetDateButtons(properties->DateButtons());
  calendar->SetArrowsForYear(properties->ArrowsForYear());
  calendar->SetKind(properties->Kind());
  const TcxDateTimeFormatInfo& format = GetFormatController()->ParsedDateTimeFormat();
  calendar->SetTimeFormat(TimeFormatOf(format), !format.Find(DateTimeFormatKind::HalfDay));
  calendar->SetWeekNumbers(properties->WeekNumbers());
  calendar->YearsInMonthList = properties->YearsInMonthList();

  popupDate_ = ToDate(GetCurrentEditValue());
  const TDateTime shown = popupDate_ == NullDate ? ::Date() : popupDate_;
  calendar->SetTime(popupDate_ == NullDate ? 0 : TimePartOf(popupDate_));
  calendar->ShowMonthOf(shown);
  calendar->SelectDate(GetLocaleCalendarTable().ClampToSupported(shown));
  popupPick_ = calendar->PickedDateTime();
  calendar->OnDateTimeChanged = TNotifyEvent::Of<&TcxCustomDateEdit::CalendarDateTimeChanged>(this);
}

void TcxCustomDateEdit::PopupShown(TObject* sender) {
  Inherited::PopupShown(sender);
  if (calendar_) calendar_->UpdateHotHeaderPart();
}

void TcxCustomDateEdit::PopupClosed(TObject* sender) {
  Inherited::PopupClosed(sender);
  if (calendar_) calendar_->UpdateHotHeaderPart();
}

void TcxCustomDateEdit::CalendarDateTimeChanged(TObject*) {
  RecordCloseUpReason(curEnter);
  TcxCustomDateEditProperties* properties = ActiveProperties();
  TDateTime date = calendar_->PickedDateTime();
  if (popupDate_ != NullDate && date == popupPick_)
    date = popupDate_;
  else if (date != NullDate && popupDate_ != NullDate && properties->Kind() == ckDate &&
           properties->SaveTime())
    date = JoinDateTime(date, TimePartOf(popupDate_));
  const std::string text = VariantToAnsiString(DateToDisplayValue(date));
  if (Date() == date && GetDisplayText() == text) return;
  if (!DoEditing()) return;
  LockingChangeEvents([&] {
    ChangeText(text);  // Undo takes it back
    if (IsDying()) return;
    // What will be refused is no value yet.
    if (date == NullDate || !properties->IsOutOfBounds(date)) {
      const ScopedValue byUser(userInput_, true);
      SetDate(date);
    }
    if (date != NullDate) picked_ = {text, date};
    SetModifiedAfterValidation(true);
    SelectAllText();
  });
}

// A text that would be read as another date has the whole year.
Variant TcxCustomDateEdit::DateToDisplayValue(TDateTime date) {
  TcxCustomDateEditProperties* properties = ActiveProperties();
  const Variant text = properties->EditValueToDisplayValue(
      date == NullDate ? Variant::Null() : Variant::Date(date), true);
  if (date == NullDate || properties->InputKind() != ikStandard ||
      DatePartOf(ToDate(text)) == DatePartOf(date))
    return text;
  if (!properties->IsTimeShown(true, date)) date = DatePartOf(date);
  return DateTimeToDisplayText(date, {.fourDigitYear = true});
}

// --- Window ---

void TcxDateEditPopupWindow::CreateForOwner(TControl* owner) {
  Inherited::CreateForOwner(owner);
  ModalLoop = false;
  SetKeyPreview(true);
}

void TcxDateEditPopupWindow::KeyDown(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyDown(key, shift);
  if (IsDying() || !key || !IsCalendarCloseKey(key, shift)) return;
  static_cast<TcxCustomDateEdit*>(Edit())->calendar_->KeyDown(key, shift);
}

bool TcxDateEditPopupWindow::IsCalendarCloseKey(std::uint16_t key, TShiftState shift) {
  if (IsDropDownKey(key, shift)) return true;
  if (key != VK_ESCAPE) return false;
  // In a time that was changed, Esc takes back the change.
  TWinControl* focused = ActiveControl();
  if (Is<TcxButton>(focused)) return true;
  while (focused && !Is<TcxTimeEdit>(focused)) focused = focused->Parent();
  return focused && !static_cast<TcxTimeEdit*>(focused)->ModifiedAfterEnter();
}

// --- Filters ---

TcxFilterOperatorKinds TcxFilterDateEditHelper::GetOperatorSet(TcxCustomEditProperties*,
                                                               TcxValueTypeClass, bool extended) {
  TcxFilterOperatorKinds kinds = kComparingOperators;
  for (int kind = fokBetween; extended && kind <= fokFuture; ++kind)
    kinds.Include(static_cast<TcxFilterOperatorKind>(kind));
  return kinds;
}

void TcxFilterDateEditHelper::SetupProperties(TcxCustomEditProperties* properties,
                                              TcxCustomEditProperties* source, bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  auto* dates = static_cast<TcxCustomDateEditProperties*>(properties);
  dates->Updating([dates] {
    dates->SetDateButtons({btnClear, btnToday});
    dates->SetDateOnError(deNull);
    dates->SetInputKind(ikRegExpr);
    dates->SetSaveTime(true);
  });
}
