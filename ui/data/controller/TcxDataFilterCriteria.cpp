#include "TcxDataFilterCriteria.h"

#include <algorithm>

#include "InOneUpdate.h"
#include "IndexIn.h"
#include "Published.h"
#include "Store.h"
#include "StoredMatch.h"
#include "TFiler.h"
#include "TcxCustomDataController.h"

// --- Conditions

TcxCustomDataController* TcxDataFilterCriteriaItem::DataController() {
  return static_cast<TcxDataFilterCriteria*>(OwnerCriteria())->DataController();
}

TcxCustomDataField* TcxDataFilterCriteriaItem::Field() const {
  return static_cast<TcxCustomDataField*>(ItemLink());
}

TObject* TcxDataFilterCriteriaItem::GetItemLinkObject() {
  return Field() ? Field()->Item() : nullptr;
}

void TcxDataFilterCriteriaItem::SetItemLinkObject(TObject* value) {
  Inherited::SetItemLinkObject(
      static_cast<TcxDataFilterCriteria*>(OwnerCriteria())->FieldOf(value));
}

Variant TcxDataFilterCriteriaItem::GetDataValue(int record) {
  return Field() ? DataController()->GetFilterValue(record, Field()) : Variant::Null();
}

std::string TcxDataFilterCriteriaItem::GetFieldCaption() {
  TObject* item = GetItemLinkObject();
  return item ? DataController()->GetFilterItemCaption(item) : std::string();
}

std::string TcxDataFilterCriteriaItem::GetFieldName() {
  TObject* item = GetItemLinkObject();
  return item ? DataController()->GetFilterItemFieldName(item) : std::string();
}

void TcxDataFilterCriteriaItem::MatchRecords(std::span<const int> records,
                                             std::span<std::uint8_t> matches) {
  const TcxCustomDataField* field = Field();
  const TcxValueDef* definition = field ? field->ValueDef() : nullptr;
  const bool direct =
      definition && DataController()->UsesStoredValues(field) &&
      MatchStoredValues(*definition, DataController()->Storage(), Operator().Range(PreparedValue()),
                        OwnerCriteria()->Options(), records, matches);
  if (!direct) Inherited::MatchRecords(records, matches);
}

// --- The criteria

std::span<const Published> TcxDataFilterCriteria::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Active).Default(false),
      MEMBER(OnGetValueList),
  };
  return items;
}

void TcxDataFilterCriteria::CreateForController(TcxCustomDataController* controller) {
  Create();
  controller_ = controller;
  SetStreamVersion(3);
}

void TcxDataFilterCriteria::Destroy() {
  controller_->ExtraFilterRemoved(this);
}

void TcxDataFilterCriteria::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineBinaryProperty(
      "Criteria", [this](TStream& stream) { ReadCriteria(stream); },
      [this](TStream& stream) { WriteBinaryData(&stream); }, HasCriteriaData());
}

// They name items, which a form's text brings later.
void TcxDataFilterCriteria::ReadCriteria(TStream& stream) {
  if (!controller_->IsOwnerLoading()) return ReadBinaryData(&stream);
  waiting_ = MakeOwned<TMemoryStream>();
  waiting_->CopyFrom(&stream, 0);
}

void TcxDataFilterCriteria::OwnerLoaded() {
  const Owned<TMemoryStream> stored = std::move(waiting_);
  if (!stored) return;
  stored->SetPosition(0);
  ReadBinaryData(stored.get());
}

void TcxDataFilterCriteria::SetActive(bool value) {
  if (Store(active_, value)) MarkChanged();
}

void TcxDataFilterCriteria::ReadWithSettings(TStream* stream) {
  const bool wasActive = std::exchange(active_, false);
  try {
    Inherited::ReadWithSettings(stream);
  } catch (...) {
    active_ = wasActive;
    throw;
  }
}

bool TcxDataFilterCriteria::IsFiltering() {
  return active_ && !HasNoItems() && !controller_->IsProviderNavigationMode();
}

void TcxDataFilterCriteria::DoChanged() {
  const auto& extra = controller_->ExtraFilters();
  const bool isExtra = Contains(extra, this);
  if (isExtra || IsDying() || controller_->IsOwnerDestroying() || controller_->IsOwnerLoading())
    return;
  const Alive alive(controller_);
  controller_->FilterChanged();
  if (alive) Inherited::DoChanged();
}

void TcxDataFilterCriteria::AssignCriteria(TcxFilterCriteria* source, bool upToVersion2) {
  InOneUpdate(this, [&] {
    Inherited::AssignCriteria(source, upToVersion2);
    if (auto* other = Cast<TcxDataFilterCriteria>(source)) SetActive(other->active_);
  });
}

void TcxDataFilterCriteria::CopyEventsFrom(TcxFilterCriteria* source) {
  Inherited::CopyEventsFrom(source);
  if (auto* other = Cast<TcxDataFilterCriteria>(source)) OnGetValueList = other->OnGetValueList;
}

TcxCustomDataField* TcxDataFilterCriteria::FieldOf(TObject* itemLink) const {
  if (!itemLink || Is<TcxCustomDataField>(itemLink))
    return static_cast<TcxCustomDataField*>(itemLink);
  return controller_->Fields().FieldByItem(itemLink);
}

TcxFilterCriteriaItem* TcxDataFilterCriteria::FindItemForItemLink(TObject* itemLink) {
  TcxCustomDataField* field = FieldOf(itemLink);
  return field ? Inherited::FindItemForItemLink(field) : nullptr;
}

int TcxDataFilterCriteria::GetIDByItemLink(TObject* itemLink) {
  return controller_->GetItemID(itemLink);
}

std::string TcxDataFilterCriteria::GetNameByItemLink(TObject* itemLink) {
  return controller_->GetItemName(itemLink);
}

TObject* TcxDataFilterCriteria::GetItemLinkByID(int id) {
  return controller_->FindItemByID(id);
}

TObject* TcxDataFilterCriteria::GetItemLinkByName(const std::string& name) {
  return controller_->FindItemByName(name);
}
