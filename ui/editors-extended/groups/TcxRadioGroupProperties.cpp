#include "TcxRadioGroupProperties.h"

#include <algorithm>

#include "ExtendedEditorStrings.h"
#include "Published.h"
#include "TcxRadioGroup.h"
#include "cxVariants.h"

// --- Items ---

std::span<const Published> TcxRadioGroupItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Caption),
      PROPERTY(Enabled).Default(true),
      MEMBER(Tag).Default(0),
      PROPERTY(Value).NoDefault().Stored<&ThisClass::IsValueStored>(),
  };
  return items;
}

void TcxRadioGroupItem::Assign(TPersistent* source) {
  if (const auto* item = Cast<TcxRadioGroupItem>(source)) SetValue(item->value_);
  Inherited::Assign(source);
}

void TcxRadioGroupItem::SetValue(const Variant& value) {
  if (Variant::Same(value_, value)) return;
  value_ = value;
  Changed(false);
}

// --- Radio buttons ---

std::span<const Published> TcxCustomRadioGroupProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AssignedValues),
      MEMBER(ClearKey).Default(0),
      PROPERTY(Columns).Default(1),
      PROPERTY(DefaultCaption).NoDefault().Stored<&ThisClass::IsDefaultCaptionStored>(),
      PROPERTY(DefaultValue).NoDefault().Stored<&ThisClass::IsDefaultValueStored>(),
      MEMBER(ImmediatePost).Default(false),
      PROPERTY(Items),
      PROPERTY(ReadOnly).NoDefault().Stored<&ThisClass::IsReadOnlyStored>(),
      PROPERTY(WordWrap).Default(false),
      MEMBER(OnChange),
      MEMBER(OnEditValueChanged),
  };
  return items;
}

void TcxCustomRadioGroupProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  defaultCaption_ = ResourceStringText(cxSRadioGroupDefaultCaption);
}

TcxButtonGroupItems* TcxCustomRadioGroupProperties::CreateItems() {
  return New<TcxRadioGroupItems>(this, TcxRadioGroupItem::Class());
}

void TcxCustomRadioGroupProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomRadioGroupProperties>(source);
  if (!other) return;
  SetDefaultCaption(other->defaultCaption_);
  SetDefaultValue(other->defaultValue_);
}

USES_CLASS(TcxCustomRadioGroupProperties, GetContainerClass, TcxRadioGroup)
USES_CLASS(TcxCustomRadioGroupProperties, GetViewDataClass, TcxCustomRadioGroupViewData)
USES_CLASS(TcxCustomRadioGroupProperties, GetViewInfoClass, TcxCustomRadioGroupViewInfo)

TcxEditCapabilities TcxCustomRadioGroupProperties::GetCapabilities() {
  return Inherited::GetCapabilities() + OtherCapabilities(0x210);
}

bool TcxCustomRadioGroupProperties::IsDefaultCaptionStored() {
  return defaultCaption_ != ResourceStringText(cxSRadioGroupDefaultCaption);
}

int TcxCustomRadioGroupProperties::GetColumnCount() const {
  return std::max(std::min(Columns(), Items()->Count()), 1);
}

int TcxCustomRadioGroupProperties::ItemIndexOf(const Variant& value) const {
  for (int i = 0; i < Items()->Count(); ++i) {
    const TcxRadioGroupItem* item = Items()->Items(i);
    const bool isIt = item->Value().IsNull()
                          ? !value.IsNull() && !value.IsArray() && item->Caption() == value.ToText()
                          : VarEqualsSafe(item->Value(), value);
    if (isIt) return i;
  }
  return -1;
}

Variant TcxCustomRadioGroupProperties::ValueOf(int itemIndex) const {
  if (itemIndex < 0 || itemIndex >= Items()->Count()) return defaultValue_;
  const TcxRadioGroupItem* item = Items()->Items(itemIndex);
  return item->Value().IsNull() ? Variant(item->Caption()) : item->Value();
}

Variant TcxCustomRadioGroupProperties::EditValueToDisplayValue(const Variant& editValue, bool) {
  return ItemIndexOf(editValue);
}

bool TcxCustomRadioGroupProperties::CompareDisplayValues(const Variant& a, const Variant& b) {
  return ItemIndexOf(a) == ItemIndexOf(b);
}

std::string TcxCustomRadioGroupProperties::GetDisplayText(const Variant& editValue, bool, bool) {
  const int index = ItemIndexOf(editValue);
  return index < 0 ? defaultCaption_ : Items()->Items(index)->Caption();
}
