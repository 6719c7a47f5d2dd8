#include "TcxCustomDataRelation.h"

#include "IndexIn.h"
#include "Store.h"
#include "TcxCustomDataController.h"
#include "ValueTypes.h"

// --- One relation

void TcxCustomDataRelation::CreateRelation(TcxCustomDataRelationList* list, TObject* item) {
  list_ = list;
  item_ = item;
  list_->relations_.push_back(this);
  list_->RelationsChanged();
}

void TcxCustomDataRelation::Destroy() {
  if (TcxCustomDataController* detail = DetailDataController())
    detail->Details().SetMasterRelation(nullptr, -1);
  list_->DataController()->Details().DetachClones(Index());
  std::erase(list_->relations_, this);
  list_->RelationsChanged();
}

int TcxCustomDataRelation::Index() const {
  return IndexIn(list_->relations_, this);
}

TcxCustomDataController* TcxCustomDataRelation::MasterDataController() const {
  return list_->DataController();
}

TcxCustomDataController* TcxCustomDataRelation::DetailDataController() const {
  return detail_.Get();
}

void TcxCustomDataRelation::SetDetailDataController(TcxCustomDataController* value) {
  if (Store(detail_, value)) list_->RelationsChanged();
}

// --- All relations

void TcxCustomDataRelationList::Destroy() {
  Clear();
}

TcxCustomDataRelation* TcxCustomDataRelationList::AddRelation(TObject* item) {
  return New<TcxCustomDataRelation>(&TcxCustomDataRelation::CreateRelation, this, item);
}

void TcxCustomDataRelationList::Clear() {
  if (!relations_.empty()) Replace({});
}

void TcxCustomDataRelationList::AssignRelations(const TcxCustomDataRelationList& other) {
  if (&other != this) Replace(other.relations_);
}

void TcxCustomDataRelationList::Replace(const std::vector<TcxCustomDataRelation*>& others) {
  {
    const ScopedCount locked(updateCount_);
    while (!relations_.empty()) ObjectLife::End(relations_.back());
    for (const TcxCustomDataRelation* relation : others) AddRelation(relation->Item());
  }
  RelationsChanged();
}

void TcxCustomDataRelationList::MoveRelation(int from, int to) {
  if (from == to) return;
  TcxCustomDataRelation* relation = Relation(from);
  relations_.erase(relations_.begin() + from);
  relations_.insert(relations_.begin() + to, relation);
  RelationsChanged();
}

TcxCustomDataRelation* TcxCustomDataRelationList::FindByItem(const TObject* item) const {
  for (TcxCustomDataRelation* relation : relations_)
    if (relation->Item() == item) return relation;
  return nullptr;
}

void TcxCustomDataRelationList::RelationsChanged() {
  if (updateCount_ > 0 || controller_->IsDying()) return;
  controller_->Updating([&] {
    if (relations_.empty())
      Free(field_);
    else if (field_)
      controller_->Details().ClearLinkObjects();
    else
      (field_ = controller_->AddInternalField())->SetValueTypeClass(TcxObjectValueType::Class());
    controller_->Details().RelationsChanged();
  });
}

// --- The records' details

TcxDetailObject* TcxCustomDataRelationList::FindDetailObject(int record) const {
  if (!field_ || record < 0 || record >= controller_->GetRecordCount()) return nullptr;
  const Variant address = controller_->GetInternalValue(record, field_);
  return address.IsNull() ? nullptr : reinterpret_cast<TcxDetailObject*>(address.RawInteger());
}

TcxDetailObject* TcxCustomDataRelationList::NeedDetailObject(int record) {
  if (!field_ || record < 0 || record >= controller_->GetRecordCount()) return nullptr;
  if (TcxDetailObject* detail = FindDetailObject(record)) return detail;
  auto* detail = New<TcxDetailObject>();
  detail->ActiveRelationIndex = controller_->GetDefaultActiveRelationIndex();
  controller_->Storage().StoreValue(record, field_->ValueDef(),
                                    reinterpret_cast<std::int64_t>(detail));
  return detail;
}
