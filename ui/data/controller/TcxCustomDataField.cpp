#include "TcxCustomDataField.h"

#include <algorithm>

#include "IndexIn.h"
#include "TcxCustomDataController.h"

void TcxCustomDataField::CreateField(TcxCustomDataFieldList* list, bool isInternal) {
  list_ = list;
  isInternal_ = isInternal;
  list_->Add(this);
}

void TcxCustomDataField::Destroy() {
  list_->Remove(this);
  if (valueDef_) Storage().RemoveDefinition(std::exchange(valueDef_, nullptr));
}

TcxDataStorage& TcxCustomDataField::Storage() const {
  return list_->DataController()->Storage();
}

int TcxCustomDataField::Index() const {
  return list_->IndexOf(this);
}

void TcxCustomDataField::SetIndex(int value) {
  list_->Move(Index(), value);
}

TcxCustomDataField* TcxCustomDataField::Last() const {
  auto* field = const_cast<TcxCustomDataField*>(this);
  while (field->referenceField_) field = field->referenceField_;
  return field;
}

void TcxCustomDataField::SetValueTypeClass(TcxValueTypeClass value) {
  if (referenceField_ || valueTypeClass_ == value) return;
  valueTypeClass_ = value;
  if (valueDef_) Storage().RemoveDefinition(std::exchange(valueDef_, nullptr));
  if (value) valueDef_ = Storage().AddDefinition(value, textStored_);
}

void TcxCustomDataField::SetTextStored(bool value) {
  if (referenceField_ || textStored_ == value) return;
  textStored_ = value;
  if (valueDef_) valueDef_->SetKeepsText(value);
}

void TcxCustomDataField::SetReferenceField(TcxCustomDataField* value) {
  if (value) value = value->Last();
  if (value == referenceField_ || value == this) return;
  SetValueTypeClass(nullptr);
  referenceField_ = value;
}

void TcxCustomDataField::SetConversionMode(TcxConversionMode value) {
  conversionMode_ = value;
  keptValues_ = {};
}

void TcxCustomDataField::KeepComparedValues(int recordCount) {
  keptValues_.resize(static_cast<std::size_t>(recordCount));
}

Variant* TcxCustomDataField::KeptValue(int record) {
  return record >= 0 && record < std::ssize(keptValues_) ? &keptValues_[record] : nullptr;
}

void TcxCustomDataField::TakeOverDefinition(TcxCustomDataField& field) {
  referenceField_ = nullptr;
  valueDef_ = std::exchange(field.valueDef_, nullptr);
  valueTypeClass_ = std::exchange(field.valueTypeClass_, nullptr);
  textStored_ = field.textStored_;
}

void TcxCustomDataFieldList::Destroy() {
  while (!fields_.empty()) ObjectLife::End(fields_.back());
}

TcxCustomDataField* TcxCustomDataFieldList::FieldByItem(const TObject* item) const {
  for (TcxCustomDataField* field : fields_)
    if (item && field->item_ == item) return field;
  return nullptr;
}

int TcxCustomDataFieldList::IndexOf(const TcxCustomDataField* field) const {
  return IndexIn(fields_, field);
}

void TcxCustomDataFieldList::Add(TcxCustomDataField* field) {
  fields_.insert(field->isInternal_ ? fields_.end() : fields_.begin() + itemCount_, field);
  if (!field->isInternal_) ++itemCount_;
}

void TcxCustomDataFieldList::Move(int from, int to) {
  const auto begin = fields_.begin();
  if (from < to)
    std::rotate(begin + from, begin + from + 1, begin + to + 1);
  else
    std::rotate(begin + to, begin + from, begin + from + 1);
}

void TcxCustomDataFieldList::Remove(TcxCustomDataField* field) {
  // The first field that used this one's column keeps it, for itself and the others.
  TcxCustomDataField* heir = nullptr;
  for (TcxCustomDataField* other : fields_) {
    if (other->referenceField_ != field) continue;
    if (heir)
      other->referenceField_ = heir;
    else
      (heir = other)->TakeOverDefinition(*field);
  }
  if (std::erase(fields_, field) == 0) return;
  if (!field->isInternal_) --itemCount_;
  controller_->RemoveFieldReferences(field);
}
