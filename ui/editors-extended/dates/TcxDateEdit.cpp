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
  if (!IsDying() && !ModifiedAfterEnter()) RefreshDisplayValue();
}

// --- Value ---

TDateTime TcxCustomDateEdit::ToDate(const Variant& value) {
  if (VarIsNullOrEmptyString(value)) return NullDate;
  const Variant date = value.IsText() ? DisplayValueToEditValue(value, Focused()) : value;
  return VarIsNumericOrBcd(date) || VarIsDateOrTimeStamp(date) ? date.ToDateTime() : NullDate;
}

TDateTime TcxCustomDateEdit::GetDate() {
  return ToDate(GetEditValue());
}

void TcxCustomDateEdit::SetDate(TDateTime value) {
  SetEditValueUnlocked(value == NullDate ? Variant::Null() : Variant::Date(WithSavedTime(value)));
}

TDateTime TcxCustomDateEdit::WithSavedTime(TDateTime date) const {
  const bool keepsTime = ActiveProperties()->Kind() == ckDate && ActiveProperties()->SaveTime();
  return date != NullDate && keepsTime && TimePartOf(date) == 0 ? JoinDateTime(date, savedTime_)
                                                                : date;
}

void TcxCustomDateEdit::InternalSetEditValue(const Variant& value, bool validateEditValue) {
  if (IsDestroying()) return;
  const bool keepsTime = ActiveProperties()->Kind() == ckDate && ActiveProperties()->SaveTime();
  const TDateTime date = keepsTime ? ToDate(value) : NullDate;
  savedTime_ = date == NullDate ? 0 : TimePartOf(date);
  picked_.reset();
  Inherited::InternalSetEditValue(value, validateEditValue);
}

void TcxCustomDateEdit::ApplyDisplayValue(const Variant& value) {
  if (value.IsText()) return Inherited::ApplyDisplayValue(value);
  const auto kept = KeepModifiedFlags();
  SetEditValueUnlocked(value);
}

Variant TcxCustomDateEdit::GetValueFromDisplayText() {
  return DisplayValueToEditValue(Variant(GetDisplayText()), true);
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

Variant TcxCustomDateEdit::DisplayValueToEditValue(const Variant& displayValue, bool) {
  const std::string text = VariantToAnsiString(displayValue);
  if (const auto date = DateShownAs(text)) return Variant::Date(WithSavedTime(*date));
  const Variant value = ActiveProperties()->TextToEditValue(text);
  return value.IsNull() ? value : Variant::Date(WithSavedTime(value.ToDateTime()));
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

namespace {

bool IsDateBreak(char c) {
  return c == '-' || c == '.' || c == '/';
}

bool BeginsWithYear(std::string_view text) {
  return text.size() > 4 && std::ranges::all_of(text.substr(0, 4), IsAsciiDigit) &&
         IsDateBreak(text[4]);
}

bool IsYearFirstFormat() {
  const auto place = GetFormatController()->ParsedDateFormat().FindItemAtPosition(1);
  return place && place->item->kind == DateTimeFormatKind::Year;
}

// "31/12" where the month comes first, or the year with four digits; "12/31" elsewhere.
bool IsInOtherOrder(std::string_view text) {
  std::size_t i = 0;
  for (const TcxDateTimeFormatItem& item : GetFormatController()->ParsedDateFormat().Items()) {
    using Kind = DateTimeFormatKind;
    if (item.kind != Kind::Day && item.kind != Kind::Month && item.kind != Kind::Year) continue;
    int number = 0;
    const std::size_t start = i;
    while (i < text.size() && IsAsciiDigit(text[i])) number = number * 10 + text[i++] - '0';
    if (i == start || i - start > 2) return false;
    if (item.kind == Kind::Month && number > 12) return number <= 31;
    if (item.kind == Kind::Year && item.text.size() == 4)
      return i < text.size() && IsDateBreak(text[i]);
    if (i == text.size() || !IsDateBreak(text[i++])) return false;
  }
  return false;
}

}  // namespace

bool TcxCustomDateEdit::IsTypedFreely() {
  if (!Focused()) return false;
  const std::string text = GetDisplayText();
  return (BeginsWithYear(text) && !IsYearFirstFormat()) || IsTypedInOtherOrder(text);
}

// Other masks take any number anywhere.
bool TcxCustomDateEdit::IsTypedInOtherOrder(const std::string& text) {
  return ActiveProperties()->InputKind() == ikRegExpr && IsInOtherOrder(text);
}

// "2021-03-04" where the mask begins with a day or a month: it has taken the year for both, which
// it might have been. Another number between two breaks settles it.
bool TcxCustomDateEdit::IsYearTypedFirst(char key) {
  const std::string typed = keys_ + key;
  if (!BeginsWithYear(typed) || IsYearFirstFormat() || !IsDateBreak(key)) return false;
  if (typed.size() > 5) return typed.size() <= 8 && IsAsciiDigit(typed[5]);
  const int first = StrToInt(keys_.substr(0, 2));
  const int second = StrToInt(keys_.substr(2));
  const bool isDayAndMonth = std::min(first, second) >= 1 && std::min(first, second) <= 12 &&
                             std::max(first, second) <= 31;
  const bool isOfThisTime = first == 19 || first == 20;
  return !isDayAndMonth || (isOfThisTime && key != FormatSettings().DateSeparator);
}

void TcxCustomDateEdit::HandleEditKeyPress(char& key) {
  if (HasPopupWindow() || !ActiveProperties()->HasEditMask())
    return Inherited::HandleEditKeyPress(key);
  const TcxMaskText before = ShownMaskText();
  const bool isAnew = before.end - before.start == std::ssize(before.text) ||
                      before.text == ActiveProperties()->GetEmptyDisplayText(true);
  if (isAnew || before != behindKeys_) keys_.clear();
  const char typed = key;
  if (IsYearTypedFirst(key) || (IsDateBreak(key) && IsTypedInOtherOrder(keys_ + key))) {
    const std::string text = std::exchange(keys_, std::string()) + std::exchange(key, '\0');
    const auto end = static_cast<int>(text.size());
    if (DoEditing() && !IsDying()) ChangeMaskText({text, end, end});
    return;
  }
  Inherited::HandleEditKeyPress(key);
  if (IsDying() || InnerEditLost()) return;
  const bool goesOn =
      IsAsciiDigit(typed) ? isAnew || !keys_.empty() : IsDateBreak(typed) && !keys_.empty();
  keys_ = goesOn ? keys_ + typed : std::string();
  behindKeys_ = ShownMaskText();
}

std::string TcxCustomDateEdit::OtherWaysToWrite(char c) {
  if (!IsDateTimeBreak(c)) return {};
  return {FormatSettings().DateSeparator, FormatSettings().TimeSeparator};
}

// Behind a break that fits nowhere stands no part of this date.
bool TcxCustomDateEdit::EndsPaste(char refused) {
  return refused == ' ' || IsDateTimeBreak(refused);
}

namespace {

int CountNumbers(std::string_view text) {
  int count = 0;
  for (std::size_t i = 0; i < text.size(); ++i)
    if (IsAsciiDigit(text[i]) && (i == 0 || !IsAsciiDigit(text[i - 1]))) ++count;
  return count;
}

}  // namespace

std::optional<std::string> TcxCustomDateEdit::ReadWholeText(const std::string& text,
                                                            bool replacesAll) {
  if (DateShownAs(text)) return text;
  TDateTime date = NullDate;
  // A time alone is typed into its place.
  if (!TryTextToDateTime(text, date) || DatePartOf(date) == 0) return std::nullopt;
  // Without a year it is part of the date that stands there.
  if (!replacesAll && CountNumbers(text) < 3) return std::nullopt;
  picked_ = {VariantToAnsiString(DateToDisplayValue(date)), date};
  return picked_->text;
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
  if (!IsDying() && calendar_) calendar_->UpdateHotHeaderPart();
}

void TcxCustomDateEdit::PopupClosed(TObject* sender) {
  Inherited::PopupClosed(sender);
  if (!IsDying() && calendar_) calendar_->UpdateHotHeaderPart();
}

void TcxCustomDateEdit::CalendarDateTimeChanged(TObject*) {
  RecordCloseUpReason(curEnter);
  const TcxCustomDateEditProperties* properties = ActiveProperties();
  TDateTime date = calendar_->PickedDateTime();
  if (popupDate_ != NullDate && date == popupPick_)
    date = popupDate_;
  else if (date != NullDate && popupDate_ != NullDate && properties->Kind() == ckDate &&
           properties->SaveTime())
    date = JoinDateTime(date, TimePartOf(popupDate_));
  const std::string text = VariantToAnsiString(DateToDisplayValue(date));
  if (Date() == date && GetDisplayText() == text) return;
  if (!DoEditing() || IsDying()) return;
  LockingChangeEvents([&] {
    {
      const ScopedValue byUser(userInput_, true);
      SetDate(date);
    }
    if (IsDying()) return;
    if (date != NullDate) picked_ = {text, date};
    SetModifiedAfterValidation(true);
    ShowDisplayValue(text);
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
  const bool hasAlt = shift.Has(ssAlt);
  if (key == VK_UP || key == VK_DOWN) return hasAlt;
  if (key == VK_F4) return !hasAlt;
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
