#include "TcxDataControllerDetails.h"

#include <algorithm>

#include "TcxCustomDataController.h"
#include "TcxCustomDataRelation.h"

TcxDataControllerDetails::~TcxDataControllerDetails() = default;

void TcxDataControllerDetails::Release() {
  Free(relations_);
}

TcxCustomDataRelationList& TcxDataControllerDetails::Relations() {
  if (!relations_)
    relations_ = New<TcxCustomDataRelationList>(&TcxCustomDataRelationList::CreateForController,
                                                &controller_);
  return *relations_;
}

bool TcxDataControllerDetails::HasRelations() const {
  return relations_ && relations_->Count() > 0;
}

TcxDetailObject* TcxDataControllerDetails::DetailObject(int record) const {
  return relations_ ? relations_->FindDetailObject(record) : nullptr;
}

// --- Details of records

bool TcxDataControllerDetails::ArePossible() {
  TcxCustomDataController* pattern = GetPatternDataController();
  if (!pattern || !pattern->Details().HasRelations() || !HasRelations()) return false;
  const TcxCustomDataRelationList& relations = pattern->Details().Relations();
  for (int i = 0; i < relations.Count(); ++i)
    if (relations.Relation(i)->DetailDataController()) return true;
  return false;
}

bool TcxDataControllerDetails::GetExpanded(int record) const {
  const TcxDetailObject* detail = DetailObject(record);
  return detail && detail->Expanded;
}

bool TcxDataControllerDetails::ChangeExpanding(int record, bool expanded) {
  if (GetExpanded(record) == expanded) return true;
  const Alive alive(&controller_);
  controller_.PrepareFocusChange();
  if (!ArePossible() || !NeedDetailObject(record)) return false;
  bool allow = true;
  (expanded ? controller_.OnDetailExpanding : controller_.OnDetailCollapsing)(&controller_, record,
                                                                              allow);
  // The handler may have changed the records.
  if (!allow || !alive || !DetailObject(record)) return false;
  DetailObject(record)->Expanded = expanded;
  controller_.Change({ccDetailLayout});
  if (alive)
    (expanded ? controller_.OnDetailExpanded : controller_.OnDetailCollapsed)(&controller_, record);
  return true;
}

void TcxDataControllerDetails::CollapseAll() {
  const Alive alive(&controller_);
  controller_.PrepareFocusChange();
  if (!alive) return;
  controller_.Updating([&] {
    for (const int record : records_)
      if (TcxDetailObject* detail = DetailObject(record)) detail->Expanded = false;
    controller_.Change({ccDetailLayout});
  });
}

int TcxDataControllerDetails::GetActiveRelationIndex(int record) const {
  const TcxDetailObject* detail = DetailObject(record);
  if (!detail) return -1;
  // One without a detail controller gives way to the first that has one.
  const int active = std::clamp(detail->ActiveRelationIndex, 0, relations_->Count() - 1);
  if (relations_->Relation(active)->DetailDataController()) return active;
  for (int i = 0; i < relations_->Count(); ++i)
    if (relations_->Relation(i)->DetailDataController()) return i;
  return active;
}

TObject* TcxDataControllerDetails::GetLinkObject(int record, int relation, bool existingOnly) {
  TcxDetailObject* detail = DetailObject(record);
  if (detail && detail->LinkObject(relation)) return detail->LinkObject(relation);
  if (existingOnly || creatingLink_ || !ArePossible()) return nullptr;
  if (relation < 0 || relation >= relations_->Count()) return nullptr;
  const ObjectLink<TcxDetailObject> holder(NeedDetailObject(record));
  const ScopedValue creating(creatingLink_, true);
  Owned<TObject> link(controller_.CreateDetailLinkObject(relations_->Relation(relation), record));
  // Making it may have changed the records.
  if (!link || !holder) return nullptr;
  if (holder->LinkObjects.size() <= static_cast<std::size_t>(relation))
    holder->LinkObjects.resize(static_cast<std::size_t>(relation) + 1);
  return (holder->LinkObjects[relation] = std::move(link)).get();
}

TcxCustomDataController* TcxDataControllerDetails::GetDetailDataController(int record, int relation,
                                                                           bool existingOnly) {
  TObject* link = GetLinkObject(record, relation, existingOnly);
  return link ? controller_.GetDetailDataControllerByLinkObject(link) : nullptr;
}

bool TcxDataControllerDetails::HasChildren(int record, int relation) {
  const TcxCustomDataController* detail = GetDetailDataController(record, relation, true);
  return detail ? detail->GetRecordCount() > 0
                : controller_.SourceRecords().HasDetails(record, relation);
}

TcxDetailObject* TcxDataControllerDetails::NeedDetailObject(int record) {
  TcxDetailObject* detail = DetailObject(record);
  if (detail || !(detail = relations_->NeedDetailObject(record))) return detail;
  records_.push_back(record);
  return detail;
}

template <class F>
void TcxDataControllerDetails::ForEachClone(F function) {
  if (!HasRelations()) return;
  const Alive alive(&controller_);
  // The function may run handlers.
  for (const int record : std::vector(records_)) {
    for (int i = 0; alive && DetailObject(record) && i < relations_->Count(); ++i)
      if (TcxCustomDataController* detail = GetDetailDataController(record, i, true))
        function(*detail, record, i);
  }
}

void TcxDataControllerDetails::ClearLinkObjects() {
  controller_.Updating([&] {
    for (const int record : std::vector(records_))
      if (TcxDetailObject* detail = DetailObject(record)) detail->LinkObjects.clear();
    controller_.Change({ccDetailLayout});
  });
}

void TcxDataControllerDetails::DetachClones(int relation) {
  ForEachClone([&](TcxCustomDataController& detail, int, int index) {
    if (index == relation) detail.Details().SetMasterRelation(nullptr, -1);
  });
}

void TcxDataControllerDetails::PrepareFocusChange() {
  ForEachClone([](TcxCustomDataController& detail, int, int) { detail.PrepareFocusChange(); });
}

void TcxDataControllerDetails::MoveClones() {
  ForEachClone([](TcxCustomDataController& detail, int record, int) {
    detail.Details().masterRecord_ = record;
  });
}

// --- As a detail

TcxCustomDataRelation* TcxDataControllerDetails::MasterRelation() const {
  return masterRelation_.Get();
}

TcxCustomDataController* TcxDataControllerDetails::MasterDataController() const {
  return IsDetail() ? MasterRelation()->MasterDataController() : nullptr;
}

void TcxDataControllerDetails::SetMasterRelation(TcxCustomDataRelation* relation,
                                                 int masterRecord) {
  if (MasterRelation() == relation && masterRecord_ == masterRecord) return;
  controller_.Updating([&] {
    TcxCustomDataRelation* old = MasterRelation();
    masterRelation_ = relation;
    masterRecord_ = masterRecord;
    if (old && old->DetailDataController() == &controller_) old->SetDetailDataController(nullptr);
    if (relation && masterRecord == -1) relation->SetDetailDataController(&controller_);
    TcxCustomDataController* pattern = masterRecord == -1 ? nullptr : GetPatternDataController();
    if (pattern && pattern != &controller_ && pattern->CustomDataSource())
      controller_.SetCustomDataSource(pattern->CustomDataSource());
    controller_.RefreshData();
  });
}

TcxCustomDataController* TcxDataControllerDetails::GetRootDataController() {
  TcxCustomDataController* root = &controller_;
  while (TcxCustomDataController* master = root->Details().MasterDataController()) root = master;
  return root;
}

TcxCustomDataController* TcxDataControllerDetails::GetPatternDataController() {
  return IsDetail() ? FindDetail(*GetRootDataController(), MasterRelation()->Item()) : &controller_;
}

TcxCustomDataController* TcxDataControllerDetails::FindDetail(TcxCustomDataController& controller,
                                                              const TObject* item) {
  if (!controller.Details().HasRelations()) return nullptr;
  const TcxCustomDataRelationList& relations = controller.Details().Relations();
  if (const TcxCustomDataRelation* relation = relations.FindByItem(item))
    return relation->DetailDataController();
  for (int i = 0; i < relations.Count(); ++i)
    if (TcxCustomDataController* detail = relations.Relation(i)->DetailDataController())
      if (TcxCustomDataController* found = FindDetail(*detail, item)) return found;
  return nullptr;
}

void TcxDataControllerDetails::RelationsChanged() {
  if (!HasRelations()) records_.clear();
  // A pattern's clones are made anew after it.
  if (IsDetail() && IsPattern())
    GetRootDataController()->Details().RebuildClonesOf(MasterRelation()->Item());
  else
    controller_.Change({ccData});
}

void TcxDataControllerDetails::RebuildClonesOf(const TObject* item) {
  if (!HasRelations()) return;
  if (relations_->FindByItem(item)) return ClearLinkObjects();
  ForEachClone(
      [&](TcxCustomDataController& detail, int, int) { detail.Details().RebuildClonesOf(item); });
}
