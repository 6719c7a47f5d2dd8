#include "TcxCustomMaskEditProperties.h"

#include "EditorStrings.h"
#include "Published.h"
#include "TcxMaskEdit.h"
#include "TcxMaskEditRegExprMode.h"
#include "TcxMaskEditStandardMode.h"
#include "VariantTexts.h"

std::span<const Published> TcxCustomMaskEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AlwaysShowBlanksAndLiterals).Default(false),
      PROPERTY(CaseInsensitive).Default(true),
      MEMBER(IgnoreMaskBlank).Default(false),
      PROPERTY(MaskKind).Default(emkStandard),  // before the mask, which it gives a meaning
      PROPERTY(EditMask),
      MEMBER(ValidateOnEnter).Default(true),
  };
  return items;
}

void TcxCustomMaskEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  ValidateOnEnter = true;
}

void TcxCustomMaskEditProperties::Destroy() {
  Free(conversionMode_);
}

void TcxCustomMaskEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  auto* other = Cast<TcxCustomMaskEditProperties>(source);
  if (!other) return Inherited::CopyFrom(source);
  editMask_.clear();  // it would forbid a length
  Inherited::CopyFrom(source);
  SetMaskKind(other->maskKind_);
  SetEditMask(other->EditMask());
  SetCaseInsensitive(other->caseInsensitive_);
  IgnoreMaskBlank = other->IgnoreMaskBlank;
  SetAlwaysShowBlanksAndLiterals(other->alwaysShowBlanksAndLiterals_);
}

void TcxCustomMaskEditProperties::FormatChanged() {
  const ScopedValue changing(formatChanging_, true);
  Inherited::FormatChanged();
}

USES_CLASS(TcxCustomMaskEditProperties, GetContainerClass, TcxMaskEdit)

ClassRef<TcxMaskEditCustomMode> TcxCustomMaskEditProperties::GetMaskModeClass(
    TcxEditMaskKind kind) {
  if (kind == emkRegExpr) return TcxMaskEditRegExprMode::Class();
  if (kind == emkRegExprEx) return TcxMaskEditRegExprExMode::Class();
  return TcxMaskEditStandardMode::Class();
}

// --- Settings ---

TcxEditMask TcxCustomMaskEditProperties::EditMask() const {
  if (maskKind_ == emkStandard && IsBlankMask(editMask_) && DefaultValuesProvider())
    return DefaultValuesProvider()->DefaultEditMask();
  return editMask_;
}

void TcxCustomMaskEditProperties::SetEditMask(const TcxEditMask& value) {
  const bool isOther = value != EditMask();
  if (isOther) {
    const Owned<TcxMaskEditCustomMode> trial(
        GetMaskModeClass(maskKind_).New(&TcxMaskEditCustomMode::CreateForMaskEdit, nullptr, this));
    trial->CompileMask(value);
  }
  editMask_ = value;
  if (isOther) Changed();
}

void TcxCustomMaskEditProperties::SetCharCase(TEditCharCase value) {
  if (value != ecNormal) caseInsensitive_ = true;
  Inherited::SetCharCase(value);
}

void TcxCustomMaskEditProperties::SetCaseInsensitive(bool value) {
  caseInsensitive_ = value || IsTextOfOneCase();
  Changed();
}

void TcxCustomMaskEditProperties::DoChanged() {
  Free(conversionMode_);
  Inherited::DoChanged();
}

// The mask says how long a text is.
void TcxCustomMaskEditProperties::MaxLengthChanged() {
  if (HasEditMask() && MaxLength() != 0)
    SetMaxLength(0);
  else
    Inherited::MaxLengthChanged();
}

TcxCustomEditProperties::DisplayFormatOptions
TcxCustomMaskEditProperties::GetDisplayFormatOptions() {
  return {.fromData = !HasEditMask()};
}

TcxEditCapabilities TcxCustomMaskEditProperties::GetCapabilities() {
  TcxEditCapabilities capabilities = Inherited::GetCapabilities();
  if (!EditMask().empty()) capabilities.Exclude(ecAutoHeight);
  return capabilities;
}

// --- Values and their texts ---

bool TcxCustomMaskEditProperties::IsEditValueValid(Variant& editValue, bool editFocused) {
  return HasEditMask() || Inherited::IsEditValueValid(editValue, editFocused);
}

TcxMaskEditCustomMode* TcxCustomMaskEditProperties::ConversionMode() {
  const TcxEditMask mask = EditMask();
  if (conversionMode_ && conversionMode_->GetModeMaskKind() == maskKind_ &&
      conversionMode_->CompiledMask() == mask)
    return conversionMode_;
  Free(conversionMode_);
  Owned<TcxMaskEditCustomMode> mode(
      GetMaskModeClass(maskKind_).New(&TcxMaskEditCustomMode::CreateForMaskEdit, nullptr, this));
  mode->CompileMask(mask);
  return conversionMode_ = mode.release();
}

std::string TcxCustomMaskEditProperties::GetEmptyMaskText() {
  return HasEditMask() ? ConversionMode()->GetEmptyMaskText() : std::string();
}

bool TcxCustomMaskEditProperties::IsMaskShown(bool editFocused) {
  return HasEditMask() && (editFocused || !DefaultValuesProvider() ||
                           !DefaultValuesProvider()->HasDisplayFormat(true));
}

std::string TcxCustomMaskEditProperties::MaskText(TcxMaskEditCustomMode* mode,
                                                  const std::string& text, bool editFocused,
                                                  bool withLiterals) const {
  if (editFocused || maskKind_ != emkStandard || alwaysShowBlanksAndLiterals_)
    return mode->FormatTextForEditing(text, withLiterals);
  const std::string shown = mode->FormatTextForDisplay(text, withLiterals);
  // The signs of a mask alone say nothing.
  return shown == mode->GetEmptyMaskText() ? std::string() : shown;
}

Variant TcxCustomMaskEditProperties::EditValueToDisplayValue(const Variant& editValue,
                                                             bool editFocused) {
  if (!IsMaskShown(editFocused)) return Inherited::EditValueToDisplayValue(editValue, editFocused);
  return MaskText(ConversionMode(), VariantToAnsiString(editValue), editFocused, false);
}

void TcxCustomMaskEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                       std::string& errorText, bool& error,
                                                       TcxCustomEdit* edit) {
  if (!error && HasEditMask() &&
      !static_cast<TcxCustomMaskEdit*>(edit)->Mode()->IsTextValid(
          VariantToAnsiString(displayValue))) {
    error = true;
    errorText = ResourceStringText(scxMaskEditInvalidEditValue);
  }
  Inherited::ValidateDisplayValue(displayValue, errorText, error, edit);
}
