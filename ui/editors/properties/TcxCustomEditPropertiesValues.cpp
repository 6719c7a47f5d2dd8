#include "TcxCustomEditPropertiesValues.h"

#include "Published.h"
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
  other ? Take(other->assigned_) : Inherited::Assign(source);
}

void TcxCustomEditPropertiesValues::Take(Set<TcxAssignedEditValue> assigned) {
  properties_->Updating([&] {
    for (int i = 0; i <= eavValueType; ++i) {
      const auto value = static_cast<TcxAssignedEditValue>(i);
      Put(value, assigned.Has(value));
    }
  });
}

void TcxCustomEditPropertiesValues::Put(TcxAssignedEditValue value, bool isAssigned,
                                        bool isChanged) {
  if (Has(value) == isAssigned && !isChanged) return;
  assigned_.Put(value, isAssigned);
  TellChange(value);
}

void TcxCustomEditPropertiesValues::TellChange(TcxAssignedEditValue) {
  properties_->Changed();
}

bool TcxCustomEditPropertiesValues::IsMaxSetToZero() const {
  return MaxValue() && properties_->MaxValue() == 0;
}

bool TcxCustomEditPropertiesValues::IsMinSetToZero() const {
  return MinValue() && properties_->MinValue() == 0;
}
