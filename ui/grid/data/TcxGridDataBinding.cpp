#include "TcxGridDataBinding.h"

#include "Published.h"
#include "Store.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"

// --- What editors ask ---

TcxNumbers TcxGridValuesProvider::GetNumbers() {
  const TcxValueTypeClass type = static_cast<TcxGridDataBinding*>(GetOwner())->ValueTypeClass();
  return type ? type->Numbers() : TcxNumbers::None;
}

TAlignment TcxGridValuesProvider::DefaultAlignment() {
  return GetNumbers() == TcxNumbers::None ? taLeftJustify : taRightJustify;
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

TcxValueTypeClass TcxGridDataBinding::ValueTypeClass() const {
  return ValueTypeClassList().ItemByCaption(valueType_);
}

void TcxGridDataBinding::SetValueType(const std::string& value) {
  if (!value.empty() && !ValueTypeClassList().ItemByCaption(value))
    throw EReadError("There are no values of type " + value);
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
