#include "TcxDataSummary.h"

#include <algorithm>

#include "InOneUpdate.h"
#include "Published.h"
#include "StoredSummary.h"
#include "TcxCustomDataController.h"
#include "TcxDataControllerGroups.h"
#include "cxVariants.h"

// --- Groups of items

void TcxDataSummaryGroupItemLink::SetField(TcxCustomDataField* field) {
  if (field)
    if (TcxDataSummaryGroup* group = DataController()->Summary().FindGroup(field))
      if (TcxDataSummaryGroupItemLink* other = group->FindLink(field); other != this)
        other->SetField(nullptr);
  Inherited::SetField(field);
}

std::span<const Published> TcxDataSummaryGroup::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(Links),
      MEMBER(SummaryItems),
  };
  return items;
}

void TcxDataSummaryGroup::Create(TCollection* collection) {
  TcxDataSummary* summary = static_cast<TcxSummaryCollection*>(collection)->Summary();
  links_ = New<TcxSummaryCollection>(&TcxSummaryCollection::CreateForSummary, summary,
                                     summary->DataController()->GetSummaryLinkClass());
  items_ = New<TcxDataGroupSummaryItems>(&TcxDataGroupSummaryItems::CreateForSummary, summary,
                                         summary->DataController()->GetSummaryItemClass());
  Inherited::Create(collection);
}

void TcxDataSummaryGroup::Destroy() {
  Free(links_);
  Free(items_);
}

void TcxDataSummaryGroup::Assign(TPersistent* source) {
  auto* other = Cast<TcxDataSummaryGroup>(source);
  if (!other) return Inherited::Assign(source);
  links_->Assign(other->links_);
  items_->Assign(other->items_);
}

TcxDataSummaryGroupItemLink* TcxDataSummaryGroup::FindLink(const TcxCustomDataField* field) const {
  for (int i = 0; i < links_->Count(); ++i)
    if (auto* link = static_cast<TcxDataSummaryGroupItemLink*>(links_->Item(i));
        link->Field() == field)
      return link;
  return nullptr;
}

// --- The summary

std::span<const Published> TcxDataSummary::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(DefaultGroupSummaryItems),
      MEMBER(FooterSummaryItems),
      PROPERTY(Options).Default(TcxSummaryOptions{}),
      MEMBER(SummaryGroups),
      MEMBER(OnAfterSummary),
  };
  return items;
}

void TcxDataSummary::CreateForController(TcxCustomDataController* controller) {
  controller_ = controller;
  updateCount_ = 1;
  const ClassRef<TCollectionItem> itemClass = controller->GetSummaryItemClass();
  groupItems_ =
      New<TcxDataGroupSummaryItems>(&TcxDataGroupSummaryItems::CreateForSummary, this, itemClass);
  footerItems_ =
      New<TcxDataFooterSummaryItems>(&TcxDataFooterSummaryItems::CreateForSummary, this, itemClass);
  summaryGroups_ = New<TcxSummaryCollection>(&TcxSummaryCollection::CreateForSummary, this,
                                             TcxDataSummaryGroup::Class());
  updateCount_ = 0;
}

void TcxDataSummary::Destroy() {
  updateCount_ = 1;
  Free(summaryGroups_);
  Free(footerItems_);
  Free(groupItems_);
}

void TcxDataSummary::Assign(TPersistent* source) {
  auto* other = Cast<TcxDataSummary>(source);
  if (!other) return Inherited::Assign(source);
  InOneUpdate(this, [&] {
    groupItems_->Assign(other->groupItems_);
    footerItems_->Assign(other->footerItems_);
    summaryGroups_->Assign(other->summaryGroups_);
    SetOptions(other->options_);
    OnAfterSummary = other->OnAfterSummary;
  });
}

void TcxDataSummary::SetOptions(TcxSummaryOptions value) {
  if (options_ == value) return;
  // The two kinds of selection exclude each other: the one that was there goes.
  if (value.Has(soSelectedRecords) && value.Has(soMultipleSelectedRecords))
    value.Exclude(options_.Has(soSelectedRecords) ? soSelectedRecords : soMultipleSelectedRecords);
  options_ = value;
  NotifyChanged(false);
}

void TcxDataSummary::BeginUpdate() {
  controller_->BeginUpdate();
  ++updateCount_;
}

void TcxDataSummary::EndUpdate() {
  --updateCount_;
  NotifyChanged(false);
  controller_->EndUpdate();
}

void TcxDataSummary::NotifyChanged(bool redrawOnly) {
  if (!redrawOnly) ++changes_;
  if (updateCount_ > 0 || inAfterSummary_ || controller_->IsDying()) return;
  controller_->SummaryChanged(redrawOnly);
}

TcxDataSummaryGroup* TcxDataSummary::FindGroup(const TcxCustomDataField* field) const {
  for (int i = 0; i < summaryGroups_->Count(); ++i)
    if (auto* group = static_cast<TcxDataSummaryGroup*>(summaryGroups_->Item(i));
        group->FindLink(field))
      return group;
  return nullptr;
}

TcxDataGroupSummaryItems* TcxDataSummary::GetGroupSummaryItemsForLevel(int level) const {
  const TcxGroupingFieldList& grouping = controller_->Info().GroupingFields();
  if (level < 0 || level >= grouping.Count()) return nullptr;
  const TcxDataSummaryGroup* group = FindGroup(grouping.At(level).field);
  return group ? group->SummaryItems() : groupItems_;
}

void TcxDataSummary::UnlinkField(const TcxCustomDataField* field) {
  const auto unlink = [&](TcxSummaryCollection* items) {
    for (int i = 0; i < items->Count(); ++i)
      if (auto* item = static_cast<TcxCustomDataSummaryItem*>(items->Item(i));
          item->Field() == field)
        item->SetField(nullptr);
  };
  InOneUpdate(controller_, [&] {
    unlink(footerItems_);
    unlink(groupItems_);
    for (int i = 0; i < summaryGroups_->Count(); ++i) {
      auto* group = static_cast<TcxDataSummaryGroup*>(summaryGroups_->Item(i));
      unlink(group->Links());
      unlink(group->SummaryItems());
    }
  });
}

// --- Results

namespace {
Variant ValueAt(const std::vector<Variant>& values, int index) {
  return index >= 0 && index < std::ssize(values) ? values[index] : Variant::Null();
}
}  // namespace

Variant TcxDataSummary::GetFooterSummaryValue(int index) const {
  return ValueAt(footerValues_, index);
}

std::string TcxDataSummary::GetFooterSummaryText(int index) const {
  if (index >= footerItems_->Count()) return {};  // rows may be there before the item is
  return footerItems_->SummaryItem(index)->SummaryValueText(GetFooterSummaryValue(index), true);
}

bool TcxDataSummary::GroupSummaryOf(int group, TcxDataGroupSummaryItems*& items,
                                    std::vector<Variant>& values) const {
  if (group < 0) return false;
  const TcxDataGroupInfo& info = controller_->Info().Groups().Group(group);
  items = GetGroupSummaryItemsForLevel(info.Level);
  values = info.SummaryValues;
  return items && !values.empty();
}

bool TcxDataSummary::GetGroupSummaryInfo(int row, TcxDataGroupSummaryItems*& items,
                                         std::vector<Variant>& values) const {
  return GroupSummaryOf(controller_->Info().Groups().FindByRow(row), items, values);
}

std::string TcxDataSummary::GetGroupSummaryText(int row) const {
  TcxDataGroupSummaryItems* items;
  std::vector<Variant> values;
  return GetGroupSummaryInfo(row, items, values) ? items->GetSummaryText(values) : std::string();
}

std::string TcxDataSummary::GetGroupFooterSummaryText(int row, int level, int index) const {
  TcxDataGroupSummaryItems* items;
  std::vector<Variant> values;
  const int group = controller_->Info().Groups().FindGroupOfRow(row, level);
  if (!GroupSummaryOf(group, items, values) || index < 0 || index >= items->Count()) return {};
  return items->SummaryItem(index)->SummaryValueText(ValueAt(values, index), true);
}

// --- Groups in the order of their values

bool TcxDataSummary::SortsGroups() const {
  if (FollowsSelection()) return false;
  const int levels = controller_->Info().GroupingFields().Count();
  for (int level = 0; level < levels; ++level)
    if (GetGroupSummaryItemsForLevel(level)->GetSortedSummaryItem()) return true;
  return false;
}

int TcxDataSummary::CompareGroups(const TcxDataGroupInfo& a, const TcxDataGroupInfo& b) const {
  // A handler may have changed the grouping: then this order won't last.
  const TcxDataGroupSummaryItems* items = GetGroupSummaryItemsForLevel(a.Level);
  const TcxDataSummaryItem* item = items ? items->GetSortedSummaryItem() : nullptr;
  if (!item) return 0;
  const int index = item->Index();
  const int result =
      CompareVariants(ValueAt(a.SummaryValues, index), ValueAt(b.SummaryValues, index));
  const auto order = controller_->Info().GroupingFields().At(a.Level).order;
  return order == soDescending && result != 0 ? (result < 0 ? 1 : -1) : result;
}

// --- Calculation

void TcxDataSummary::CalculateAll() {
  if (FollowsSelection()) MarkSelectedRecords();
  footerValues_ = Calculate(*footerItems_, controller_->Info().RecordList());
  CalculateGroups();
  if (!controller_->IsDying()) DoAfterSummary();
}

void TcxDataSummary::CalculateGroups() {
  TcxDataGroups& groups = controller_->Info().Groups();
  const std::vector<int>& list = controller_->Info().RecordList();
  for (int i = 0; i < groups.Count() && !controller_->IsDying(); ++i) {
    TcxDataGroupInfo& group = groups.Group(i);
    TcxDataGroupSummaryItems* items = GetGroupSummaryItemsForLevel(group.Level);
    if (!items || items->Count() == 0) {
      group.SummaryValues.clear();
      continue;
    }
    // The records of a group stand side by side, whatever the order of the groups inside it.
    int first = std::numeric_limits<int>::max();
    int last = -1;
    for (int k = i; k <= (groups.IsLowest(i) ? i : group.LastIndex); ++k)
      if (groups.IsLowest(k)) {
        first = std::min(first, groups.Group(k).FirstIndex);
        last = std::max(last, groups.Group(k).LastIndex);
      }
    const auto records = std::span(list).subspan(first, static_cast<std::size_t>(last - first + 1));
    group.SummaryValues = Calculate(*items, records);
  }
}

void TcxDataSummary::MarkSelectedRecords() {
  selected_.assign(controller_->GetRecordCount(), false);
  const auto mark = [&](int record) {
    if (record >= 0 && record < std::ssize(selected_)) selected_[record] = true;
  };
  if (controller_->IsSingleSelect()) return mark(controller_->GetFocusedRecordIndex());
  const TcxDataSelection& selection = controller_->Info().Selection();
  for (int i = 0; i < selection.Count(); ++i)
    if (!selection.At(i).IsGroup()) mark(selection.At(i).RecordIndex);
}

std::vector<int> TcxDataSummary::SelectedRecords(std::span<const int> records) const {
  std::vector<int> result;
  for (const int record : records)
    if (record < std::ssize(selected_) && selected_[record]) result.push_back(record);
  return result;
}

std::vector<Variant> TcxDataSummary::Calculate(TcxDataSummaryItems& items,
                                               std::span<const int> records) {
  if (controller_->Info().IsOvertaken()) return {};
  std::vector<int> selected;
  if (options_.Has(soSelectedRecords) ||
      (options_.Has(soMultipleSelectedRecords) && controller_->GetSelectedCount() > 1)) {
    selected = SelectedRecords(records);
    records = selected;
  }
  std::vector<SummaryAccumulator> values(items.Count());
  std::vector<int> oneByOne;  // items that need to see each record
  for (int i = 0; i < items.Count(); ++i) {
    const TcxDataSummaryItem* item = items.SummaryItem(i);
    if (!item->IsCalculable() || (item->Kind() == skNone && !items.OnSummary)) continue;
    const TcxCustomDataField* field = item->Field();
    const TcxValueDef* definition = field ? field->ValueDef() : nullptr;
    std::optional<SummaryAccumulator> direct;
    if (definition && !items.OnSummary && controller_->UsesStoredValues(field))
      direct = SummarizeStoredValues(*definition, controller_->Storage(), item->Kind(),
                                     options_.Has(soNullIgnore), records);
    if (direct)
      values[i] = *direct;
    else
      oneByOne.push_back(i);
  }
  const int changes = changes_;
  if (!oneByOne.empty())
    for (const int record : records)
      for (const int i : oneByOne) {
        AddRecord(items, *items.SummaryItem(i), record, values[i]);
        if (controller_->IsDying() || controller_->Info().IsOvertaken()) return {};
        if (changes != changes_) return {};  // a handler has changed the items
      }

  std::vector<Variant> results;
  for (int i = 0; i < items.Count(); ++i) {
    const TcxDataSummaryItem* item = items.SummaryItem(i);
    results.push_back(item->IsCalculable() ? values[i].Result(item->Kind()) : Variant::Null());
  }
  return results;
}

void TcxDataSummary::AddRecord(TcxDataSummaryItems& items, TcxDataSummaryItem& item, int record,
                               SummaryAccumulator& value) {
  const TcxCustomDataField* field = item.Field();
  Variant recordValue = field ? controller_->GetInternalValue(record, field) : Variant::Null();
  if (items.OnSummary) {
    TcxSummaryEventOutArguments out{recordValue, value.value, value.count, false};
    items.OnSummary(&items, {record, &item}, out);
    value = {out.Accumulated, out.RunningCount};
    recordValue = out.RecordValue;
    if (out.Handled) return;
  }
  const bool ignored = field && options_.Has(soNullIgnore) && recordValue.IsNull();
  if (item.Kind() != skNone && !ignored) value.Add(item.Kind(), recordValue);
}

void TcxDataSummary::DoAfterSummary() {
  if (!OnAfterSummary || controller_->Details().IsPattern()) return;
  afterSummaryPending_ = controller_->IsOwnerLoading();
  if (afterSummaryPending_) return;
  const ScopedValue inside(inAfterSummary_, true);
  OnAfterSummary(this);
}

void TcxDataSummary::OwnerLoaded() {
  if (afterSummaryPending_) DoAfterSummary();
}
