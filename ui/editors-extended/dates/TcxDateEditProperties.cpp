#include "TcxDateEditProperties.h"

#include "DateText.h"
#include "EditorStrings.h"
#include "ExtendedEditorStrings.h"
#include "FormatSettings.h"
#include "MessageLoop.h"
#include "Published.h"
#include "TBitmap.h"
#include "TcxDateEdit.h"
#include "TcxFormatController.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxDateUtils.h"
#include "cxVariants.h"

// --- Which settings were set ---

std::span<const Published> TcxDateEditPropertiesValues::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(MaxDate).Default(false).Stored<&ThisClass::IsMaxSetToZero>(),
      PROPERTY(MinDate).Default(false).Stored<&ThisClass::IsMinSetToZero>(),
  };
  return items;
}

// --- Settings ---

std::span<const Published> TcxDateEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(ArrowsForYear).Default(true),
      PROPERTY(ButtonGlyph).Stored<&ThisClass::HasButtonGlyph>(),
      PROPERTY(DateButtons).NoDefault().Stored<&ThisClass::AreDateButtonsStored>(),
      PROPERTY(DateOnError).Default(deNoChange),
      PROPERTY(EditMask).NotStored(),  // the formats have it
      MEMBER(ImmediatePost).Default(false),
      PROPERTY(InputKind).NoDefault().Stored<&ThisClass::IsInputKindStored>(),
      PROPERTY(Kind).Default(ckDate),
      PROPERTY(MaskKind).NotStored(),
      PROPERTY(MaxDate).Default(0),
      PROPERTY(MinDate).Default(0),
      MEMBER(PostPopupValueOnTab).Default(false),
      PROPERTY(SaveTime).Default(true),
      PROPERTY(ShowTime).Default(true),
      PROPERTY(WeekNumbers).Default(false),
      PROPERTY(YearsInMonthList).Default(true),
      MEMBER(OnCloseUp),
      MEMBER(OnInitPopup),
      MEMBER(OnPopup),
  };
  return items;
}

void TcxCustomDateEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  ImmediateDropDown = false;
  SetPopupSizeable(false);
  UpdateEditMask();
}

void TcxCustomDateEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomDateEditProperties>(source);
  if (!other) return;
  SetArrowsForYear(other->arrowsForYear_);
  TakeAssigned(dateButtons_, other->dateButtons_, eavDateButtons, other);
  SetDateOnError(other->dateOnError_);
  TakeAssigned(inputKind_, other->inputKind_, eavInputKind, other);
  SetKind(other->kind_);
  SetSaveTime(other->saveTime_);
  SetShowTime(other->showTime_);
  SetWeekNumbers(other->weekNumbers_);
  SetYearsInMonthList(other->yearsInMonthList_);
}

USES_CLASS(TcxCustomDateEditProperties, GetContainerClass, TcxDateEdit)
USES_CLASS(TcxCustomDateEditProperties, GetPopupWindowClass, TcxDateEditPopupWindow)
ClassRef<TcxMaskEditCustomMode> TcxCustomDateEditProperties::GetMaskModeClass(
    TcxEditMaskKind kind) {
  return kind == emkStandard ? TcxDateEditMaskStandardMode::Class()
                             : Inherited::GetMaskModeClass(kind);
}

// The masks know numbers of the common calendar, and no names of days.
TcxInputKind TcxCustomDateEditProperties::InputKind() const {
  const TcxDateTimeFormatItem* day =
      GetFormatController()->ParsedDateFormat().Find(DateTimeFormatKind::Day);
  if (!UsesGregorianCalendar() || (day && day->text.size() > 2)) return ikStandard;
  if (AssignedValues()->InputKind()) return inputKind_;
  return kind_ == ckDate ? ikRegExpr : ikMask;
}

TDateButtons TcxCustomDateEditProperties::DateButtons() const {
  if (AssignedValues()->DateButtons()) return dateButtons_;
  return {btnClear, kind_ == ckDate ? btnToday : btnNow};
}

void TcxCustomDateEditProperties::DoChanged() {
  Updating([this] { UpdateEditMask(); }, false);
  Inherited::DoChanged();
}

const TcxFormatController::Choice* TcxCustomDateEditProperties::MaskChoice() const {
  const TcxFormatController& formats = *GetFormatController();
  const bool hasTime = kind_ == ckDateTime;
  switch (InputKind()) {
    case ikStandard:
      break;
    case ikMask:
      return hasTime ? &formats.StandardDateTimeMask : &formats.StandardDateMask;
    case ikRegExpr:
      return hasTime ? &formats.RegExprDateTimeMask : &formats.RegExprDateMask;
  }
  return nullptr;
}

void TcxCustomDateEditProperties::UpdateEditMask() {
  const TcxFormatController::Choice* mask = MaskChoice();
  const TcxEditMaskKind kind = InputKind() == ikRegExpr ? emkRegExprEx : emkStandard;
  if (kind != MaskKind()) SetEditMask({});  // of the other language
  SetMaskKind(kind);
  SetEditMask(mask ? mask->Text() : std::string());
}

// --- The mask's time ---

std::optional<TimePlace> TcxCustomDateEditProperties::GetTimePartInfo(int position) const {
  using Kind = DateTimeFormatKind;
  if (!HasTimeInMask()) return {};
  const TcxDateTimeFormatInfo& format = GetFormatController()->ParsedDateTimeFormat();
  const auto place = format.FindItemAtPosition(position);
  if (!place) return {};
  TimePlace part{.start = place->start,
                 .length = place->item->Length(),
                 .is24Hour = !format.Find(Kind::HalfDay)};
  switch (place->item->kind) {
    case Kind::Hour:
      part.part = TimePart::Hour;
      return part;
    case Kind::Minute:
      part.part = TimePart::Minute;
      return part;
    case Kind::Second:
      part.part = TimePart::Second;
      return part;
    case Kind::HalfDay:
      part.part = TimePart::HalfDay;
      break;
    default:
      return {};
  }
  if (place->item->Style() == HalfDayStyle::Letter) {
    part.morning = "A";
    part.afternoon = "P";
  } else if (place->item->Style() == HalfDayStyle::Locale) {
    part.morning = FormatSettings().TimeAMString;
    part.afternoon = FormatSettings().TimePMString;
  }
  return part;
}

char TcxCustomDateEditProperties::GetBlankCharAt(int position) const {
  const auto part = GetTimePartInfo(position);
  if (!part) return ' ';
  return part->part == TimePart::HalfDay ? '\0' : '0';
}

char TcxDateEditMaskStandardMode::GetBlankChar(int position) {
  return static_cast<TcxCustomDateEditProperties*>(GetMaskProperties())->GetBlankCharAt(position);
}

std::optional<TimePlace> TcxDateEditMaskStandardMode::TimePartAt(int position) {
  return static_cast<TcxCustomDateEditProperties*>(GetMaskProperties())->GetTimePartInfo(position);
}

// --- Values and their texts ---

bool TcxCustomDateEditProperties::IsTimeShown(bool editFocused, TDateTime date) const {
  const bool hasTime = TimePartOf(date) != 0;
  if (!editFocused) return kind_ == ckDateTime || showTime_;
  if (kind_ == ckDateTime) return hasTime || InputKind() == ikMask;
  return showTime_ && hasTime && InputKind() != ikMask;
}

std::string TcxCustomDateEditProperties::GetEmptyDisplayText(bool editFocused) {
  if (!editFocused || !HasEditMask()) return {};
  std::string text = VariantToAnsiString(Inherited::EditValueToDisplayValue(std::string(), true));
  if (!HasTimeInMask()) return text;
  const TcxFormatController& formats = *GetFormatController();
  const std::string midnight = FormatDateTime(formats.MaskedDateTimeDisplayFormat(), 0);
  const auto length = static_cast<std::size_t>(formats.ParsedTimeFormat().TextLength());
  if (length > midnight.size() || midnight.size() > text.size()) return text;
  return text.replace(midnight.size() - length, length, midnight, midnight.size() - length, length);
}

// Also one whose characters were deleted one by one: no date, and midnight of either half.
bool TcxCustomDateEditProperties::IsEmptyText(const std::string& text) {
  const std::string empty = GetEmptyDisplayText(true);
  const auto isDeleted = [](char c, char blank) {
    return c == blank || (blank != ' ' && (c < '1' || c > '9'));
  };
  return Trim(text).empty() || std::ranges::equal(text, empty, isDeleted);
}

Variant TcxCustomDateEditProperties::TextToEditValue(const std::string& text) {
  TDateTime date = NullDate;
  if (IsEmptyText(text)) return Variant::Null();
  if (TryTextToDateTime(text, date)) return Variant::Date(date);
  if (dateOnError_ != deToday) return Variant::Null();
  return Variant::Date(kind_ == ckDateTime ? ::Now() : ::Date());
}

Variant TcxCustomDateEditProperties::EditValueToDisplayValue(const Variant& editValue,
                                                             bool editFocused) {
  Variant value = editValue;
  if (!VarIsNullOrEmptyString(value) && value.IsText()) {
    value = TextToEditValue(value.ToText());
    if (value.IsNull()) throw EConvertError(ResourceStringText(cxSEditDateConvertError));
  }
  if (VarIsNullOrEmptyString(value)) return GetEmptyDisplayText(editFocused);
  if (!VarIsNumericOrBcd(value) && !VarIsDateOrTimeStamp(value))
    throw EConvertError(ResourceStringText(cxSEditDateConvertError));
  TDateTime date = value.ToDateTime();
  if (!IsValidDateValue(date)) throw EConvertError(ResourceStringText(cxSEditDateConvertError));
  if (date == NullDate) return GetEmptyDisplayText(editFocused);
  if (!IsTimeShown(editFocused, date)) date = DatePartOf(date);
  // Where a mask is filled, the text is the same before and after.
  const bool fillsMask = InputKind() == ikMask;
  const bool withTime = editFocused ? kind_ == ckDateTime : TimePartOf(date) != 0;
  const std::string text =
      DateTimeToDisplayText(date, {.asEdited = fillsMask, .withTime = withTime});
  return editFocused && fillsMask ? Inherited::EditValueToDisplayValue(text, true) : Variant(text);
}

bool TcxCustomDateEditProperties::CanShowValue(const Variant& value) {
  return Inherited::CanShowValue(value) || VarIsDateOrTimeStamp(value);
}

bool TcxCustomDateEditProperties::IsEditValueValid(Variant& editValue, bool) {
  if (VarIsNullOrEmptyString(editValue)) return true;
  if (editValue.IsText()) return !TextToEditValue(editValue.ToText()).IsNull();
  return (VarIsNumericOrBcd(editValue) || VarIsDateOrTimeStamp(editValue)) &&
         IsValidDateValue(editValue.ToDateTime());
}

// --- Validation ---

bool TcxCustomDateEditProperties::IsValueBoundDefined(bool isMax) {
  if (MinDate() != 0 && MaxDate() != 0) return MaxDate() > MinDate();
  return (isMax ? MaxDate() : MinDate()) != 0;
}

bool TcxCustomDateEditProperties::IsValueBoundsDefined() {
  return IsValueBoundDefined(false) || IsValueBoundDefined(true);
}

// Of an editor of dates alone the time does not count.
bool TcxCustomDateEditProperties::IsOutOfBounds(TDateTime date) {
  if (kind_ == ckDate) date = DatePartOf(date);
  return (IsValueBoundDefined(false) && date < MinDate()) ||
         (IsValueBoundDefined(true) && date > MaxDate());
}

// NullDate for the empty text, nothing for what is no date.
std::optional<TDateTime> TcxCustomDateEditProperties::ReadDisplayValue(const Variant& displayValue,
                                                                       TcxCustomDateEdit* edit) {
  if (displayValue.IsNull() || displayValue.IsEmpty()) return NullDate;
  if (VarIsDateOrTimeStamp(displayValue)) return displayValue.ToDateTime();
  const std::string text = VariantToAnsiString(displayValue);
  return IsEmptyText(text) ? std::optional(NullDate) : edit->DateOfText(text);
}

void TcxCustomDateEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                       std::string& errorText, bool& error,
                                                       TcxCustomEdit* edit) {
  const ObjectLink alive(edit);
  const Alive settings(this);  // shared ones may go, too
  auto* const dateEdit = static_cast<TcxCustomDateEdit*>(edit);
  errorText = ResourceStringText(cxSDateError);
  std::optional<TDateTime> date = ReadDisplayValue(displayValue, dateEdit);
  error = !date;
  if (edit->HasHandler(&TcxCustomEditProperties::OnValidate)) {
    if (date && *date != NullDate)
      displayValue = EditValueToDisplayValue(Variant::Date(*date), true);
    try {
      TcxCustomEditProperties::ValidateDisplayValue(displayValue, errorText, error, edit);
    } catch (const Exception& reason) {
      error = true;
      if (!reason.Message().empty()) errorText = reason.Message();
    }
    if (!alive || !settings || error) return;
    date = ReadDisplayValue(displayValue, dateEdit);
  } else if (!date && dateOnError_ != deNoChange) {
    date = dateOnError_ == deNull ? NullDate : kind_ == ckDateTime ? ::Now() : ::Date();
  }
  error = !date;
  if (date && *date != NullDate && IsOutOfBounds(*date)) {
    error = true;
    errorText = GetValidationErrorMessage(1);
  }
  if (error)
    displayValue = edit->GetDisplayText();
  else if (*date == NullDate)
    displayValue = Variant::Null();
  else
    displayValue = Variant::Date(*date);
}
