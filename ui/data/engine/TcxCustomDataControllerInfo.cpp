#include "TcxCustomDataControllerInfo.h"

#include <algorithm>
#include <numeric>

#include "Guards.h"
#include "IndexIn.h"
#include "TcxCustomDataController.h"
#include "TcxCustomDataProvider.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"
#include "TcxRecordOrder.h"

namespace {
constexpr int kMostRounds = 10;
constexpr std::size_t kMostDisplaced = 16;
}  // namespace

TcxCustomDataControllerInfo::TcxCustomDataControllerInfo(TcxCustomDataController& controller)
    : controller_(controller),
      sorting_([this] { Mark({chSorting}); }),
      grouping_([this] {
        Mark({chGrouping, chSorting, chSummary});
      }),
      selection_([this] {
        Mark({chSelection});
        if (controller_.Summary().FollowsSelection()) Mark({chSummary});
      }) {}

TcxCustomDataControllerInfo::~TcxCustomDataControllerInfo() = default;

// --- What has changed

void TcxCustomDataControllerInfo::Mark(Changes changes) {
  if (!(changes * kRebuilding).IsEmpty()) areAllDisplaced_ = true;
  // A handler that changes the records while their list is being built gets its turn afterwards.
  if (recalculating_) {
    changesMeanwhile_ = changesMeanwhile_ + changes * kRebuilding;
    changes = changes - kRebuilding;
  }
  changes_ = changes_ + changes;
}

void TcxCustomDataControllerInfo::ApplyPendingChanges() {
  if (updateCount_ == 0) BringUpToDate();
}

void TcxCustomDataControllerInfo::BringUpToDate() {
  if (!changes_.IsEmpty() && !recalculating_) Recalculate();
}

void TcxCustomDataControllerInfo::EndUpdate() {
  --updateCount_;
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::MarkRecords() {
  Changes changes{chRecords, chSummary};
  if (sorting_.Count() > 0) changes.Include(chSorting);
  if (grouping_.Count() > 0) changes.Include(chGrouping);
  Mark(changes);
}

void TcxCustomDataControllerInfo::RecordsChanged() {
  MarkRecords();
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::RecordsDeleted() {
  const bool wereAll = areAllDisplaced_ || recalculating_;
  MarkRecords();
  areAllDisplaced_ = wereAll;
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::RecordChanged(TcxRecordIndex record,
                                                const TcxCustomDataField* field) {
  if (areAllDisplaced_ && changes_.Has(chRecords)) return ApplyPendingChanges();
  if (field && !IsOrderedBy(field)) {
    Mark({chValues, chSummary});
    if (recalculating_) changesMeanwhile_.Include(chSummary);  // the sums on their way are old
    return ApplyPendingChanges();
  }
  if (!areAllDisplaced_ && !Contains(displaced_, record)) displaced_.push_back(record);
  const bool areMany = areAllDisplaced_ || recalculating_ || displaced_.size() > kMostDisplaced;
  MarkRecords();
  areAllDisplaced_ = areMany;
  ApplyPendingChanges();
}

// Whether its values may have a say in which rows there are and where they stand. Handlers may look
// at any.
bool TcxCustomDataControllerInfo::IsOrderedBy(const TcxCustomDataField* field) const {
  if (IsFiltered() || controller_.IsProviderMode() || controller_.Summary().SortsGroups())
    return true;
  const auto entries = TotalSorting();
  if (controller_.OnCompare && !entries.empty()) return true;
  return std::ranges::any_of(entries, [&](const auto& entry) {
    return entry.field == field || !controller_.UsesStoredValues(entry.field);
  });
}

void TcxCustomDataControllerInfo::SummaryChanged(bool redrawOnly) {
  const bool sorts = controller_.Summary().SortsGroups();
  Mark({redrawOnly && !sorts ? chLayout : chSummary});
  if (sorts) Mark({chGrouping});
  if (recalculating_) changesMeanwhile_.Include(chSummary);  // the sums on their way are old
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::LayoutChanged() {
  Mark({chLayout});
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::ExpandingChanged() {
  expandingChanged_ = selectionRowsMoved_ = true;
  Mark({chExpanding});
}

void TcxCustomDataControllerInfo::GroupsExpanded() {
  ExpandingChanged();
  if (focus_.RowIndex < 0 || ShowsFocusedRecord(focus_.RowIndex)) return;
  if (const TcxRowIndex row = FindShownRow(); row >= 0) focus_.RowIndex = row;
}

void TcxCustomDataControllerInfo::FocusingChanged(bool markPrevious) {
  previousFocus_.Changed |= markPrevious;
  Mark({chFocusReport});
}

void TcxCustomDataControllerInfo::FieldChanged(TcxCustomDataField* field) {
  sorting_.NotifyIfListed(field);
  if (grouping_.IndexOfField(field) >= 0) {
    selection_.Clear();
    grouping_.NotifyIfListed(field);
  }
  LayoutChanged();
}

void TcxCustomDataControllerInfo::RemoveField(TcxCustomDataField* field) {
  sorting_.RemoveField(field);
  if (grouping_.IndexOfField(field) >= 0) selection_.Clear();
  grouping_.RemoveField(field);
  // The rows that are shown until the next recalculation know the field too.
  const auto& levels = groups_.LevelFields();
  const bool isLevel = Contains(levels, field);
  if (isLevel && !recalculating_) groups_.Clear({});
  ApplyPendingChanges();
}

// --- Sorting and grouping fields

void TcxCustomDataControllerInfo::ChangeSortOrder(TcxCustomDataField* field,
                                                  TcxDataSortOrder order) {
  sorting_.SetFieldSortOrder(field, order);
  grouping_.CopySortOrders(sorting_);
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::ChangeSortIndex(TcxCustomDataField* field, int index) {
  index = std::clamp(index, 0, std::max(sorting_.Count() - 1, 0));
  if (sorting_.IndexOfField(field) == index) return;
  const MessageScope scope;
  if (!controller_.SortingChanging(field)) return;
  sorting_.PlaceField(field, index);
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::ClearSortingFields(bool keepGrouped) {
  std::vector<TcxCustomDataField*> removed;
  for (const auto& [field, order] : sorting_.Entries())
    if (!keepGrouped || grouping_.IndexOfField(field) < 0) removed.push_back(field);
  if (removed.empty()) return;
  const MessageScope scope;
  if (!controller_.SortingChanging()) return;
  for (const TcxCustomDataField* field : removed) sorting_.RemoveField(field);
  grouping_.CopySortOrders(sorting_);
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::ChangeGroupIndex(TcxCustomDataField* field, int index) {
  grouping_.PlaceField(field, index);
  grouping_.CopySortOrders(sorting_);
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::ClearGroupingFields() {
  grouping_.RemoveAll();
  ApplyPendingChanges();
}

std::vector<TcxSortingFieldList::Entry> TcxCustomDataControllerInfo::TotalSorting() const {
  std::vector<TcxSortingFieldList::Entry> total = grouping_.Entries();
  for (const auto& entry : sorting_.Entries())
    if (grouping_.IndexOfField(entry.field) < 0) total.push_back(entry);
  return total;
}

// --- Recalculation

void TcxCustomDataControllerInfo::Recalculate() {
  const Alive alive(&controller_);  // handlers may free the controller, and this with it
  {
    const ScopedCount locked(updateCount_);
    controller_.SourceRecords().LoadIfGroupingNeedsIt();
  }
  FollowRecords();
  recalculating_ = true;
  Finally(
      [&] {
        bool isBuilt = RunPasses();
        // Handlers that change the records under way get their turn, but not for ever.
        for (int i = 0; i < (isBuilt && !IsOvertaken() ? 1 : kMostRounds); ++i) {
          if (changesMeanwhile_.IsEmpty() || !alive) break;
          changes_ = changes_ + std::exchange(changesMeanwhile_, {});
          isBuilt = RunPasses();
        }
        if (!isBuilt && alive) ShowAsStored();
      },
      [&] {
        recalculating_ = false;
        if (alive) ReportChanges();
      });
}

// False when handlers have kept it from building the rows.
bool TcxCustomDataControllerInfo::RunPasses() {
  TcxDataSummary& summary = controller_.Summary();
  if (controller_.TakeSortingBySummaryChanged()) {
    changes_.Include(chSorting);
    if (!summary.SortsGroups()) changes_ = changes_ + Changes{chSummary, chGrouping};
  }
  const bool rebuilds = !(changes_ * kRebuilding).IsEmpty();
  const bool summarizes = changes_.Has(chSummary) && !controller_.IsOwnerDestroying();
  const bool regroups = changes_.Has(chGrouping) || (changes_.Has(chRecords) && IsGrouped());
  const bool sortsGroups = IsGrouped() && summary.SortsGroups() && (summarizes || rebuilds);
  // Who hears of them may look at the chosen row, but groups may be sorted by them.
  const bool sumsFirst = summarizes && sortsGroups && !summary.FollowsSelection();
  expandingChanged_ = false;
  if (groups_.LevelCount() > 0) {
    const int place = GetRecordListIndex(focus_.RecordIndex);
    const int group = groups_.FindGroupOfListIndex(place, focus_.Level);
    if (group >= 0) focusedGroup_ = groups_.Group(group).Value;
  }
  if (regroups || sortsGroups) SaveGroupStates(regroups);
  if (rebuilds && !BuildRows(regroups)) return false;

  // Whatever a summary raises, focus and selection are to be found again.
  Finally(
      [&] {
        if (sumsFirst) summary.CalculateAll();
      },
      [&] {
        if (controller_.IsDying() || IsOvertaken()) return;
        if (sortsGroups) SortBySummary();
        RestoreGroupStates();
        if (std::exchange(expandsAll_, false)) groups_.SetAllExpanded(true);
        PlaceFocusAndSelection(rebuilds);
      });
  if (controller_.IsDying() || IsOvertaken()) return true;
  controller_.CheckBookmark();
  if (rebuilds || changes_.Has(chExpanding)) controller_.UpdatePrevSelectionInfo();
  if (summarizes && !sumsFirst) summary.CalculateAll();
  return true;
}

bool TcxCustomDataControllerInfo::BuildRows(bool regroups) {
  const auto isOver = [this] { return controller_.IsDying() || IsOvertaken(); };
  try {
    if (CanPlaceOneByOne()) {
      PlaceChangedRecords();
      return !isOver();
    }
    displaced_.clear();
    areAllDisplaced_ = false;
    if (changes_.Has(chRecords)) {
      CreateRecordList();
      FilterRecords(records_);
      if (isOver()) return false;
      NoteFilter();
    }
    if (!changes_.Has(chGrouping) && !changes_.Has(chSorting)) return true;
    const TcxRecordOrder order(controller_, TotalSorting());
    if (isOver()) return false;
    isAsStored_ = false;
    if (!controller_.SourceRecords().Sort(records_)) order.Sort(records_);
    if (isOver()) return false;
    if (!regroups) return true;
    controller_.SendControlInfo(TcxGroupingChangingInfo());
    if (isOver() || changesMeanwhile_.Has(chGrouping)) return false;
    BuildGroups(order);
    return !isOver();
  } catch (...) {
    if (!controller_.IsDying()) ShowAsStored();
    throw;
  }
}

// Those that need no handler, and no group.
bool TcxCustomDataControllerInfo::CanPlaceOneByOne() const {
  if (areAllDisplaced_ || IsGrouped() || groups_.LevelCount() > 0) return false;
  if (controller_.OnFilterRecord() || controller_.OnCompare) return false;
  std::vector<int> none;
  if (controller_.SourceRecords().Sort(none)) return false;  // it has an order of its own
  // A record that is edited stands before the next one, wherever that goes.
  const TcxCustomDataProvider& provider = controller_.Provider();
  const TcxRecordIndex edited = provider.EditingRecordIndex();
  if (provider.HasEditingRecord() &&
      (!provider.HasPlaceMarker() ||
       std::ranges::any_of(displaced_, [&](TcxRecordIndex record) { return record != edited; })))
    return false;
  return controller_.IsProviderMode() ||
         std::ranges::all_of(sorting_.Entries(), [&](const auto& entry) {
           return controller_.UsesStoredValues(entry.field);
         });
}

void TcxCustomDataControllerInfo::PlaceChangedRecords() {
  std::vector<int> changed = std::exchange(displaced_, {});
  if (sorting_.Count() == 0 && !IsFiltered()) return CreateRecordList();
  ApplyRecordMoves();
  isAsStored_ = false;
  for (std::vector<int>* records : {&records_, &changed}) std::erase(*records, -1);
  for (const int record : changed)
    if (const auto found = std::ranges::find(records_, record); found != records_.end())
      records_.erase(found);
  FilterRecords(changed);
  const TcxRecordOrder order(controller_, TotalSorting(), TcxRecordOrder::Few);
  for (const int record : changed)
    records_.insert(std::ranges::lower_bound(records_, record,
                                             [&](int a, int b) { return order.Compare(a, b) < 0; }),
                    record);
  NoteFilter();
}

// Without filter and order.
void TcxCustomDataControllerInfo::ShowAsStored() {
  areAllDisplaced_ = true;
  groups_.Clear({});
  CreateRecordList();
  RecalculateSelectionRows();
  CheckFocusedRow();
}

void TcxCustomDataControllerInfo::PlaceFocusAndSelection(bool rebuilds) {
  Finally(
      [&] {
        if (rebuilds) FocusTopRowAfterSorting();
        CheckFocusedRow();
      },
      [&] {
        if (rebuilds || expandingChanged_ || changes_.Has(chExpanding)) RecalculateSelectionRows();
      });
}

void TcxCustomDataControllerInfo::CreateRecordList() {
  ApplyRecordMoves();
  const auto count = static_cast<std::size_t>(controller_.GetRecordCount());
  // A changed value leaves all where it is, and so does a record behind them.
  const std::size_t kept = std::exchange(isAsStored_, true) ? std::min(records_.size(), count) : 0;
  records_.resize(count);
  std::iota(records_.begin() + static_cast<std::ptrdiff_t>(kept), records_.end(),
            static_cast<int>(kept));
}

bool TcxCustomDataControllerInfo::IsFiltered() const {
  return (controller_.OnFilterRecord() && !controller_.IsProviderNavigationMode()) ||
         controller_.IsIncrementalFilterActive() || controller_.Filter().IsFiltering();
}

void TcxCustomDataControllerInfo::NoteFilter() {
  const bool hidesSome = static_cast<int>(records_.size()) != controller_.GetRecordCount();
  filterChanged_ = std::exchange(refocusAfterFilter_, false) && hidesSome;
}

void TcxCustomDataControllerInfo::FilterRecords(std::vector<int>& records) {
  if (!IsFiltered()) return;
  const bool asksHandler = controller_.OnFilterRecord() && !controller_.IsProviderNavigationMode();
  const bool asksText = controller_.IsIncrementalFilterActive();
  TcxDataFilterCriteria& filter = controller_.Filter();
  isAsStored_ = false;

  const TcxCustomDataProvider& provider = controller_.Provider();
  if (asksHandler || asksText) {
    std::vector<int> kept;
    for (auto i = records.rbegin(); i != records.rend() && !controller_.IsDying(); ++i) {
      if (*i >= controller_.GetRecordCount()) continue;  // a handler has deleted some
      const bool accepted =
          provider.StaysInSight(*i) || ((!asksHandler || controller_.DoFilterRecord(*i)) &&
                                        (!asksText || controller_.IsIncrementalFilterMatch(*i)));
      if (accepted) kept.push_back(*i);
    }
    records.assign(kept.rbegin(), kept.rend());
  }
  if (!controller_.IsDying() && !IsOvertaken() && filter.IsFiltering()) {
    const std::vector<std::uint8_t> matches = filter.EvaluateRecords(records);
    std::size_t kept = 0;
    for (std::size_t i = 0; i < records.size(); ++i)
      if (matches[i] || provider.StaysInSight(records[i])) records[kept++] = records[i];
    records.resize(kept);
  }
}

void TcxCustomDataControllerInfo::BuildGroups(const TcxRecordOrder& order) {
  std::vector<TcxCustomDataField*> fields;
  for (const auto& [field, sortOrder] : grouping_.Entries()) fields.push_back(field);
  const int levels = grouping_.Count();
  if (focus_.Level == groups_.LevelCount()) focus_.Level = levels;  // a record stays one
  groups_.Clear(fields);
  const int count = static_cast<int>(records_.size());
  if (levels == 0 || count == 0) return;

  std::vector<int> open(fields.size(), -1);  // the group of each level that still grows
  const auto close = [&](int level, int lastRecord) {
    for (int k = level; k < levels; ++k)
      if (open[k] >= 0)
        groups_.Group(open[k]).LastIndex = k == levels - 1 ? lastRecord : groups_.Count() - 1;
  };
  for (int i = 0; i < count && !controller_.IsDying(); ++i) {
    int level = 0;
    if (i > 0)
      while (level < levels && order.IsSameGroup(records_[groups_.GetFirstListIndex(open[level])],
                                                 records_[i], level))
        ++level;
    if (level == levels) continue;
    close(level, i - 1);
    for (int k = level; k < levels; ++k) {
      open[k] = groups_.Count();
      groups_.Add(
          {.Level = k,
           .FirstIndex = k == levels - 1 ? i : groups_.Count() + 1,
           .Parent = k == 0 ? -1 : open[k - 1],
           .Value = controller_.GetComparedValue(order.GroupingRecord(records_[i]), fields[k])});
    }
  }
  close(0, count - 1);
  groups_.RenumberRows();
}

// They may have been saved by passes that a handler has overtaken.
void TcxCustomDataControllerInfo::SaveGroupStates(bool regroups) {
  if (std::exchange(groupStatesSaved_, true)) return;
  groupStates_.Save(groups_, selection_, !regroups || controller_.Options().Has(dcoSaveExpanding));
}

void TcxCustomDataControllerInfo::RestoreGroupStates() {
  if (!std::exchange(groupStatesSaved_, false)) return;
  groupStates_.Restore(controller_, groups_, selection_);
  if (controller_.Options().Has(dcoGroupsAlwaysExpanded)) groups_.SetAllExpanded(true);
}

void TcxCustomDataControllerInfo::SortBySummary() {
  groups_.SortSiblings([&](const TcxDataGroupInfo& a, const TcxDataGroupInfo& b) {
    return controller_.Summary().CompareGroups(a, b);
  });
}

void TcxCustomDataControllerInfo::ReportChanges() {
  const Changes changes = std::exchange(changes_, std::exchange(changesMeanwhile_, {}));
  TcxControllerChanges report;
  if (changes.Has(chSorting) || changes.Has(chLayout)) report.Include(ccLayout);
  if (!(changes * Changes{chValues, chRecords, chGrouping, chExpanding}).IsEmpty())
    report.Include(ccData);
  if (changes.Has(chFocus) || changes.Has(chFocusReport)) report.Include(ccFocus);
  if (changes.Has(chSelection)) report.Include(ccSelection);
  if (changes.Has(chSummary)) report.Include(ccSummary);
  controller_.Recalculated(report);
}

// --- Rows

int TcxCustomDataControllerInfo::GetRowCount() const {
  return groups_.LevelCount() > 0 ? groups_.GetRowCount() : static_cast<int>(records_.size());
}

void TcxCustomDataControllerInfo::FollowRecords() const {
  // Passes go on with the indexes that they have begun with.
  if (recalculating_) return;
  auto* self = const_cast<TcxCustomDataControllerInfo*>(this);
  self->ApplyRecordMoves();
  if (selectionRowsMoved_) self->RecalculateSelectionRows();
}

void TcxCustomDataControllerInfo::ApplyRecordMoves() {
  if (moves_.IsEmpty()) return;
  isAsStored_ = false;
  const std::vector<int> places = moves_.Take();
  const auto follow = [&](int& record) {
    if (record >= 0) record = places[record];
  };
  for (int& record : records_) follow(record);
  auto& entries = selection_.Entries();
  for (auto& entry : entries)
    if (!entry.IsGroup()) follow(entry.RecordIndex);
  const auto gone = std::erase_if(
      entries, [](const auto& entry) { return !entry.IsGroup() && entry.RecordIndex < 0; });
  if (gone > 0) selection_.Changed();
}

void TcxCustomDataControllerInfo::CheckRowIndex(TcxRowIndex row) const {
  if (row < 0 || row >= GetRowCount()) RaiseDataControllerError(cxSDataRowIndexError);
}

TcxRowInfo TcxCustomDataControllerInfo::GetRowInfo(TcxRowIndex row) const {
  CheckRowIndex(row);
  FollowRecords();
  TcxRowInfo info{.RecordListIndex = row};
  if (groups_.LevelCount() > 0) info = groups_.GetRowInfo(row);
  info.RecordIndex = records_[info.RecordListIndex];
  return info;
}

TcxRowIndex TcxCustomDataControllerInfo::GetNeighbourRowIndex(TcxRowIndex row) const {
  CheckRowIndex(row);
  const int last = GetRowCount() - 1;
  if (groups_.LevelCount() == 0) return row < last ? row + 1 : row - 1;
  const int level = GetRowInfo(row).Level;
  if (row < last && GetRowInfo(row + 1).Level == level) return row + 1;
  if (row > 0 && GetRowInfo(row - 1).Level == level) return row - 1;
  if (row < last) return row + 1;
  return std::max(row - 1, 0);
}

int TcxCustomDataControllerInfo::GetRecordListIndex(TcxRecordIndex record) const {
  if (record < 0) return -1;
  FollowRecords();
  // Without filter and order a record stands at its own index.
  if (record < std::ssize(records_) && records_[record] == record) return record;
  return IndexIn(records_, record);
}

TcxRowIndex TcxCustomDataControllerInfo::GetRowIndexByRecord(TcxRecordIndex record, bool expand) {
  const int listIndex = GetRecordListIndex(record);
  if (listIndex < 0 || groups_.LevelCount() == 0) return listIndex;
  const int group = groups_.FindGroupOfListIndex(listIndex, groups_.LevelCount() - 1);
  if (group < 0) return -1;  // a handler asks before the groups are built anew
  const bool isShown = groups_.IsVisibleGroup(group) && groups_.Group(group).Expanded;
  if (isShown) return groups_.RowOfRecord(group, listIndex);
  TcxRowIndex row = -1;
  if (!expand) return row;
  controller_.Updating([&] {
    if (groups_.ExpandParents(group, true)) GroupsExpanded();
    row = groups_.RowOfRecord(group, listIndex);
  });
  return row;
}

void TcxCustomDataControllerInfo::Expanded(bool expand) {
  if (expand) return GroupsExpanded();
  ExpandingChanged();
  SyncFocusedRow();
}

void TcxCustomDataControllerInfo::ChangeRowExpanding(TcxRowIndex row, bool expand, bool recursive) {
  CheckRowIndex(row);
  if (groups_.LevelCount() == 0 || controller_.Options().Has(dcoGroupsAlwaysExpanded)) return;
  controller_.Updating([&] {
    if (!expand &&
        groups_.IsInside(groups_.FindGroupOfRow(focus_.RowIndex, -1), groups_.FindByRow(row)))
      controller_.PrepareFocusChange();
    if (controller_.IsDying()) return;
    groups_.SetRowExpanded(row, expand, recursive);
    Expanded(expand);
  });
}

void TcxCustomDataControllerInfo::ChangeAllExpanding(bool expand) {
  if (controller_.Options().Has(dcoGroupsAlwaysExpanded)) return;
  // In an update the groups may still have to be built; they are closed at first.
  if (!recalculating_) expandsAll_ = expand && IsGrouped() && !AreRowsUpToDate();
  if (groups_.LevelCount() == 0) return;
  controller_.Updating([&] {
    if (!expand) controller_.PrepareFocusChange();
    if (controller_.IsDying()) return;
    groups_.SetAllExpanded(expand);
    Expanded(expand);
    // A search opens its groups when it has found something.
    if (expand && !expandsAll_ && focus_.WantsRecord && focus_.RowIndex >= 0)
      controller_.SetFocusedRecordIndex(focus_.RecordIndex);
  });
}
