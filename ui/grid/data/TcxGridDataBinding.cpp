#include "TcxGridDataBinding.h"

#include "InputRoutines.h"
#include "Published.h"
#include "Store.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"

// --- What editors ask ---

TcxValueTypeClass TcxGridValuesProvider::ValueType() {
  return static_cast<TcxGridDataBinding*>(GetOwner())->ValueTypeClass();
}

namespace {

bool IsNumberType(TcxValueTypeClass type) {
  return HoldsWholeNumbers(type) ||
         (type && (type->VarTypeCode() == varDouble || type->Kind() == StoredKind::Currency));
}

}  // namespace

bool HoldsWholeNumbers(TcxValueTypeClass type) {
  if (!type) return false;
  const StoredKind kind = type->Kind();
  return kind == StoredKind::Int16 || kind == StoredKind::Int32 || kind == StoredKind::Word ||
         kind == StoredKind::Int64;
}

TAlignment TcxGridValuesProvider::DefaultAlignment() {
  return IsNumberType(ValueType()) ? taRightJustify : taLeftJustify;
}

bool TcxGridValuesProvider::IsValidChar(char value) {
  const TcxValueTypeClass type = ValueType();
  if (!IsNumberType(type)) return true;
  return IsNumberChar(value, HoldsWholeNumbers(type) ? nkInteger : nkExponent);
}

// --- What a column's values are ---

std::span<const Published> TcxGridDataBinding::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(ValueType)};
  return items;
}

void TcxGridDataBinding::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  provider_ = New<TcxGridValuesProvider>(&TcxGridValuesProvider::CreateOwned, this);
}

void TcxGridDataBinding::Destroy() {
  Free(provider_);
}

void TcxGridDataBinding::Assign(TPersistent* source) {
  const auto* other = Cast<TcxGridDataBinding>(source);
  if (!other) return Inherited::Assign(source);
  SetValueType(other->valueType_);
}

TcxValueTypeClass TcxGridDataBinding::ValueTypeClass() const {
  return ValueTypeClassList().ItemByCaption(valueType_);
}

void TcxGridDataBinding::SetValueType(const std::string& value) {
  if (Store(valueType_, value)) Apply();
}

void TcxGridDataBinding::Follow(TcxValueTypeClass type) {
  if (type && Store(valueType_, type->Caption()))
    static_cast<TcxGridColumn*>(GetOwner())->Changed();
}

void TcxGridDataBinding::Apply() {
  auto* column = static_cast<TcxGridColumn*>(GetOwner());
  if (!column->GridView()) return;
  column->GridView()->DataController()->ChangeValueTypeClass(column->Index(), ValueTypeClass());
  column->Changed();
}
