#include "TcxCheckBoxProperties.h"

#include <algorithm>

#include "CopyListed.h"
#include "ExtendedEditorStrings.h"
#include "Published.h"
#include "Store.h"
#include "TBitmap.h"
#include "TcxCheckBox.h"
#include "TcxCheckBoxView.h"
#include "cxVariants.h"

namespace {

std::string DefaultTextOf(TcxCheckBoxState state) {
  const ResString* const texts[] = {&cxSEditCheckBoxUnchecked, &cxSEditCheckBoxChecked,
                                    &cxSEditCheckBoxGrayed};
  return ResourceStringText(*texts[state]);
}

Variant DefaultValueOf(TcxCheckBoxState state) {
  return state == cbsGrayed ? Variant::Null() : Variant(state == cbsChecked);
}

// A column of numbers keeps True and False as 1 and 0.
bool IsKeptAs(const Variant& value, const Variant& number) {
  return value.Code() == varBoolean && number.IsNumeric() &&
         number == Variant(int{value.ToBoolean()});
}

}  // namespace

std::span<const Published> TcxCustomCheckBoxProperties::PublishedItems() {
  static constexpr Published items[] = {
      Property<&ThisClass::HorzAlignment, &ThisClass::SetHorzAlignment>("Alignment")
          .NoDefault()
          .Stored<&ThisClass::IsAlignmentStored>(),
      PROPERTY(AllowGrayed).Default(false),
      PROPERTY(AssignedValues),
      PROPERTY(Caption).NotStored(),
      MEMBER(ClearKey).Default(0),
      PROPERTY(DisplayChecked).NoDefault().Stored<&ThisClass::IsTextStored<cbsChecked>>(),
      PROPERTY(DisplayGrayed).NoDefault().Stored<&ThisClass::IsTextStored<cbsGrayed>>(),
      PROPERTY(DisplayUnchecked).NoDefault().Stored<&ThisClass::IsTextStored<cbsUnchecked>>(),
      PROPERTY(FullFocusRect).Default(false),
      PROPERTY(Glyph),
      PROPERTY(GlyphCount).Default(6),
      MEMBER(ImmediatePost).Default(false),
      PROPERTY(MultiLine).Default(false),
      PROPERTY(NullStyle).Default(nssGrayedChecked),
      PROPERTY(ReadOnly).NoDefault().Stored<&ThisClass::IsReadOnlyStored>(),
      PROPERTY(UseAlignmentWhenInplace).Default(false),
      PROPERTY(ValueChecked).NoDefault().Stored<&ThisClass::IsValueStored<cbsChecked>>(),
      PROPERTY(ValueGrayed).NoDefault().Stored<&ThisClass::IsValueStored<cbsGrayed>>(),
      PROPERTY(ValueUnchecked).NoDefault().Stored<&ThisClass::IsValueStored<cbsUnchecked>>(),
      MEMBER(OnChange),
      MEMBER(OnEditValueChanged),
      MEMBER(OnValidate),
  };
  return items;
}

void TcxCustomCheckBoxProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  for (TcxCheckBoxState state : {cbsUnchecked, cbsChecked, cbsGrayed}) {
    values_[state] = DefaultValueOf(state);
    texts_[state] = DefaultTextOf(state);
  }
}

void TcxCustomCheckBoxProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = CopyListed<TcxCheckBoxProperties>(this, source);
  if (!other) return;
  for (TcxCheckBoxState state : {cbsUnchecked, cbsChecked, cbsGrayed}) {
    Put(texts_[state], other->texts_[state]);
    Put(values_[state], other->values_[state]);
  }
}

USES_CLASS(TcxCustomCheckBoxProperties, GetContainerClass, TcxCheckBox)
USES_CLASS(TcxCustomCheckBoxProperties, GetStyleClass, TcxCheckBoxStyle)
USES_CLASS(TcxCustomCheckBoxProperties, GetViewDataClass, TcxCustomCheckBoxViewData)
USES_CLASS(TcxCustomCheckBoxProperties, GetViewInfoClass, TcxCustomCheckBoxViewInfo)

// --- Settings ---

void TcxCustomCheckBoxProperties::SetGlyphCount(int value) {
  if (Store(glyphCount_, value) && glyph_.IfMade()) Changed();
}

void TcxCustomCheckBoxProperties::SetCaption(const std::string& value) {
  newCaption_ = value;
  Changed();
}

TcxEditCapabilities TcxCustomCheckBoxProperties::GetCapabilities() {
  return TcxEditCapabilities{ecEditable, ecButtons} + OtherCapabilities(0x589);
}

// --- Values ---

void TcxCustomCheckBoxProperties::SetValueOf(TcxCheckBoxState state, const Variant& value) {
  // Stored values come one by one: two may be the same for a moment.
  if (!IsLoading()) {
    const bool isTaken =
        std::ranges::any_of(values_, [&](const Variant& v) { return Variant::Same(v, value); });
    if (isTaken || (value.IsNull() && state != cbsGrayed)) return;
  }
  Put(values_[state], value);
}

TcxCheckBoxState TcxCustomCheckBoxProperties::StateOf(const Variant& value) const {
  for (const TcxCheckBoxState state : {cbsChecked, cbsUnchecked})
    if (VarEqualsSafe(value, values_[state]) || IsKeptAs(values_[state], value)) return state;
  return cbsGrayed;
}

Variant TcxCustomCheckBoxProperties::EditValueToDisplayValue(const Variant& editValue, bool) {
  return int{StateOf(editValue)};
}

bool TcxCustomCheckBoxProperties::CompareDisplayValues(const Variant& a, const Variant& b) {
  return StateOf(a) == StateOf(b);
}

std::string TcxCustomCheckBoxProperties::GetDisplayText(const Variant& editValue, bool, bool) {
  return texts_[StateOf(editValue)];
}

bool TcxCustomCheckBoxProperties::IsEditValueValid(Variant& editValue, bool editFocused) {
  const auto isMeant = [&](const Variant& value) {
    return Variant::Same(value, editValue) || IsKeptAs(value, editValue);
  };
  return Inherited::IsEditValueValid(editValue, editFocused) &&
         std::ranges::any_of(values_, isMeant);
}

template <TcxCheckBoxState State>
bool TcxCustomCheckBoxProperties::IsTextStored() {
  return texts_[State] != DefaultTextOf(State);
}

template <TcxCheckBoxState State>
bool TcxCustomCheckBoxProperties::IsValueStored() {
  return !Variant::Same(values_[State], DefaultValueOf(State));
}
