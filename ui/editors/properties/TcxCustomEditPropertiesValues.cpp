#include "TcxCustomEditPropertiesValues.h"

#include "Published.h"
#include "Store.h"
#include "TcxCustomEditProperties.h"

std::span<const Published> TcxCustomEditPropertiesValues::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(ReadOnly).Default(false)};
  return items;
}

TPersistent* TcxCustomEditPropertiesValues::GetOwner() {
  return properties_;
}

void TcxCustomEditPropertiesValues::Assign(TPersistent* source) {
  const auto* other = Cast<TcxCustomEditPropertiesValues>(source);
  if (!other) return Inherited::Assign(source);
  properties_->Updating([&] {
    SetMaxValue(other->maxValue_);
    SetMinValue(other->minValue_);
    SetReadOnly(other->readOnly_);
  });
}

void TcxCustomEditPropertiesValues::ClearAssigned() {
  properties_->Updating([&] {
    SetMaxValue(false);
    SetMinValue(false);
    SetReadOnly(false);
  });
}

void TcxCustomEditPropertiesValues::Put(bool& flag, bool value) {
  if (Store(flag, value)) properties_->Changed();
}

bool TcxCustomEditPropertiesValues::IsMaxValueStored() const {
  return maxValue_ && properties_->MaxValue() == 0 &&
         IsPublished(properties_->ClassType(), "MaxValue");
}

bool TcxCustomEditPropertiesValues::IsMinValueStored() const {
  return minValue_ && properties_->MinValue() == 0 &&
         IsPublished(properties_->ClassType(), "MinValue");
}
