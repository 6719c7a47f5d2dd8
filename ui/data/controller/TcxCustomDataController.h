#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "AbstractOperation.h"
#include "At.h"
#include "DataStrings.h"
#include "DeletedRecords.h"
#include "Event.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "Set.h"
#include "TComponent.h"
#include "TcxCustomDataControllerInfo.h"
#include "TcxCustomDataField.h"
#include "TcxCustomDataProvider.h"
#include "TcxDataControllerDetails.h"
#include "TcxDataControllerGroups.h"
#include "TcxDataControllerSearch.h"
#include "TcxFormerRecord.h"
#include "TcxSourceRecords.h"
#include "TcxUpdateControlInfo.h"
#include "TdxStream.h"

class TcxCustomDataController;
class TcxCustomDataRelation;
class TcxDataFilterCriteria;
class TcxDataSummary;
class TcxDataSummaryGroupItemLink;
class TcxDataSummaryItem;

NAMED_ENUM(TcxDataControllerOption,
           dcoAnsiSort,              // texts compare by the locale
           dcoCaseInsensitive,       // texts compare without case
           dcoAssignGroupingValues,  // a new record goes into the group in which it is inserted
           dcoAssignMasterDetailKeys,
           dcoSaveExpanding,  // groups stay expanded when rows are built anew
           dcoSortByDisplayText, dcoFocusTopRowAfterSorting, dcoGroupsAlwaysExpanded,
           dcoImmediatePost,  // each changed value is posted at once
           dcoInsertOnNewItemRowFocusing)
using TcxDataControllerOptions = Set<TcxDataControllerOption>;

// What has changed for the owner since it was last told.
enum TcxControllerChange : std::uint8_t {
  ccLayout,
  ccData,
  ccFocus,
  ccSelection,
  ccDetailLayout,
  ccSummary,
  ccSearch,
  ccSorting,
  ccGrouping,
  ccBookmark,
  ccUpdateRecord,
};
using TcxControllerChanges = Set<TcxControllerChange>;

enum TcxDataEditState : std::uint8_t { desInserting, desEditing, desChanging, desModified };
enum TcxDataEditOperation : std::uint8_t { deoAppend, deoDelete, deoEdit, deoInsert, deoChange };

EXCEPTION(EcxInvalidDataControllerOperation, EdxException);
[[noreturn]] void RaiseDataControllerError(const ResString& text);

using TcxDataControllerNotifyEvent = Event<void(TcxCustomDataController* ADataController)>;
using TcxDataRecordEvent = Event<void(TcxCustomDataController* ADataController, int ARecordIndex)>;
using TcxDataFilterRecordEvent =
    Event<void(TcxCustomDataController* ADataController, int ARecordIndex, bool& Accept)>;
using TcxDataDetailExpandingEvent =
    Event<void(TcxCustomDataController* ADataController, int ARecordIndex, bool& AAllow)>;
using TcxDataControllerCompareEvent =
    Event<void(TcxCustomDataController* ADataController, int ARecordIndex1, int ARecordIndex2,
               int AItemIndex, const Variant& V1, const Variant& V2, int& Compare)>;
using TcxDataRecordChangedEvent =
    Event<void(TcxCustomDataController* ADataController, int ARecordIndex, int AItemIndex)>;
using TcxControlNotifyEvent =
    Event<void(TcxCustomDataController* ADataController, const TcxUpdateControlInfo& Info)>;

// The records behind a table: it stores them, sorts, groups, filters and sums them, edits one at a
// time, and knows which row has the focus and which are selected.
//
// Three numbers name a record: its record index (its place in the storage; internal ones are
// negative), its record list index (after filtering and sorting) and its row index (among visible
// rows, group rows included). -1 is none. Programs have them as plain numbers; what takes a record
// refuses a row that is known as one (RecordsAndRows.h).
//
// Its owner, a view, has an item (a column) for each field, and hears of changes through
// ControlNotifyHandler. Between BeginUpdate and EndUpdate nothing is recalculated or reported.
// Handlers may do anything with the controller, also free it.
class TcxCustomDataController : public TPersistent {
  CLASS(TcxCustomDataController, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TComponent* owner);
  void BeforeDestruction() override;
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override { return owner_; }
  bool IsOwnerLoading() const { return owner_ && owner_->IsIn(csLoading); }
  bool IsOwnerDestroying() const { return IsDying() || (owner_ && owner_->IsIn(csDestroying)); }
  // What waited for the owner to be read.
  virtual void Loaded();

  TcxDataControllerOptions Options() const { return options_; }
  void SetOptions(TcxDataControllerOptions value);

  TcxControlNotifyEvent ControlNotifyHandler;
  TcxDataControllerNotifyEvent OnAfterCancel;
  TcxDataControllerNotifyEvent OnAfterDelete;
  TcxDataControllerNotifyEvent OnAfterInsert;
  TcxDataControllerNotifyEvent OnAfterPost;
  TcxDataControllerNotifyEvent OnBeforeCancel;
  TcxDataRecordEvent OnBeforeDelete;
  TcxDataControllerNotifyEvent OnBeforeInsert;
  TcxDataControllerNotifyEvent OnBeforePost;  // an exception leaves the record in editing
  TcxDataRecordEvent OnNewRecord;
  TcxDataControllerCompareEvent OnCompare;
  TNotifyEvent OnDataChanged;
  TcxDataDetailExpandingEvent OnDetailCollapsing;
  TcxDataRecordEvent OnDetailCollapsed;
  TcxDataDetailExpandingEvent OnDetailExpanding;
  TcxDataRecordEvent OnDetailExpanded;
  TNotifyEvent OnGroupingChanged;
  TcxDataRecordChangedEvent OnRecordChanged;
  TNotifyEvent OnSortingChanged;
  const TcxDataFilterRecordEvent& OnFilterRecord() const { return onFilterRecord_; }
  void SetOnFilterRecord(const TcxDataFilterRecordEvent& value);

  // --- Updates
  void BeginUpdate() { info_.BeginUpdate(); }
  void EndUpdate();
  // The same, and the owner's own lock.
  virtual void BeginFullUpdate() { BeginUpdate(); }
  virtual void EndFullUpdate() { EndUpdate(); }
  int UpdateCount() const { return info_.UpdateCount(); }
  // Runs the body between the two. The object outlives the call even when a handler frees it.
  template <class Body>
  void Updating(Body&& body);
  template <class Body>
  void FullUpdating(Body&& body);
  void Refresh() { RefreshData(); }
  virtual void RefreshData();

  // --- Items
  TcxCustomDataField* AddItem(TObject* item);  // an item is listed once
  TcxCustomDataField* AddInternalField();
  void RemoveItem(TObject* item);
  void RemoveItemAt(int index);  // also of one that is being freed
  void UpdateItemIndexes();
  int GetItemCount() const { return fields_->ItemCount(); }
  virtual TObject* GetItem(int index) { AbstractOperation(); }
  virtual int GetItemID(TObject* item) { return -1; }
  virtual std::string GetItemName(TObject* item);
  TObject* FindItemByID(int id);
  TObject* FindItemByName(const std::string& name);
  TcxValueTypeClass GetItemValueTypeClass(int item) const;
  void ChangeValueTypeClass(int item, TcxValueTypeClass value);
  void ChangeItemTextStored(int item, bool value);
  void ChangeItemNeedConversion(int item, bool value);
  virtual void UpdateItemValueType(TObject* item) {}
  // From the field list, when a field is freed.
  void RemoveFieldReferences(TcxCustomDataField* field);

  // --- Records and values. A wrong index raises EcxInvalidDataControllerOperation.
  int GetRecordCount() const { return storage_->RecordCount(); }
  void SetRecordCount(int count);
  int AppendRecord();
  int InsertRecord(TcxRecordIndex record);
  void DeleteRecord(TcxRecordIndex record);
  Variant GetValue(TcxRecordIndex record, int item);
  void SetValue(TcxRecordIndex record, int item, const Variant& value);
  virtual std::string GetDisplayText(int record, int item);
  void SetDisplayText(TcxRecordIndex record, int item, const std::string& text);
  Variant GetRecordId(TcxRecordIndex record) const;
  Variant GetInternalValue(TcxRecordIndex record, const TcxCustomDataField* field) const;
  std::string GetInternalDisplayText(TcxRecordIndex record, const TcxCustomDataField* field) const;
  std::vector<Variant> GetGroupingValues(TcxRecordIndex record) const;

  // --- An external source takes the place of the storage (TcxCustomDataSource)
  TcxCustomDataSource* CustomDataSource() const { return sourceRecords_.Source(); }
  void SetCustomDataSource(TcxCustomDataSource* value) { sourceRecords_.SetSource(value); }
  bool IsProviderMode() const { return CustomDataSource() != nullptr; }
  // It has more records than it shows here: going to the first, the last or by a distance is up to
  // the source, as are filter and order.
  bool IsProviderNavigationMode() const { return sourceRecords_.IsWindow(); }
  void ScrollRecordsBy(int distance);

  // --- Rows
  int GetRowCount() const { return SeenInfo().GetRowCount(); }
  TcxRowInfo GetRowInfo(TcxRowIndex row) const { return SeenInfo().GetRowInfo(row); }
  std::string GetRowDisplayText(const TcxRowInfo& row, int& item);
  Variant GetRowValue(const TcxRowInfo& row, int item);
  int GetRowIndexByRecordIndex(TcxRecordIndex record, bool expandGroups);
  int GetNearestRowIndex(TcxRowIndex row) const { return info_.GetNeighbourRowIndex(row); }
  int GetDataRowCount() const { return static_cast<int>(SeenInfo().RecordList().size()); }
  int GetDataRecordIndex(int recordListIndex) const {
    return At(SeenInfo().RecordList(), recordListIndex);
  }
  int GetRecordListIndex(TcxRecordIndex record) const { return info_.GetRecordListIndex(record); }
  // Until the function answers false.
  using RowFunction = std::function<bool(int row, const TcxRowInfo& info)>;
  void ForEachRow(bool selectedOnly, const RowFunction& function);

  // --- Focus
  int GetFocusedRowIndex() const { return SeenInfo().FocusedRowIndex(); }
  int GetFocusedRecordIndex() const { return SeenInfo().FocusedRecordIndex(); }
  int GetFocusedRecordListIndex() const { return SeenInfo().FocusedRecordListIndex(); }
  bool ChangeFocusedRowIndex(TcxRowIndex row);
  bool SetFocusedRowIndex(TcxRowIndex row) { return ChangeFocusedRowIndex(row); }
  bool SetFocusedRecordIndex(TcxRecordIndex record);
  void GotoFirst();
  void GotoLast();
  bool IsBOF() const;
  bool IsEOF() const;
  void FocusRowIfNone(TcxRowIndex row);
  // Comes before the focus moves, groups collapse or details switch: time to end an open editor.
  virtual void PrepareFocusChange() {}
  virtual void FocusedRowIndexChanging(int row) {}
  virtual void FocusedRecordChanged() {}

  // --- Editing
  bool IsEditing() const { return provider_.HasEditingRecord(); }
  bool CanModify() const { return !IsProviderMode() || CustomDataSource()->CanModify(); }
  Set<TcxDataEditState> GetEditState() const;
  Set<TcxDataEditOperation> GetEditOperations() const;
  int GetEditingRecordIndex();  // or the one that would be edited; kNoRecord
  void Append();
  void Insert();
  void Edit();
  // A new record that is awaited stays, unless it is forced.
  void Post(bool force = false);
  void Cancel();
  // Before something else is done: a filter lets the record stay in sight until it is left.
  void PostIfEditing();
  // Who goes on elsewhere gives up a new one in which he hasn't typed.
  void LeaveRecord();
  // Before its rows are sorted or filtered: who has begun a new one goes on there.
  void PostUnlessNew();
  bool PostsInPassing() const { return postsInPassing_; }
  bool InitItemEditing(int item);
  Variant GetEditValue(int item);
  bool SetEditValue(int item, const Variant& value, TcxEditValueSource source);
  void UpdateData() { provider_.ApplyEditingData(); }
  bool IsImmediatePost() const { return options_.Has(dcoImmediatePost); }
  // For what people enter: not if it may sort their row away from under what they type next.
  bool PostsEntries();
  void DeleteFocused();
  void DeleteSelection();
  bool IsDeletingChosen() const { return !deletions_.empty(); }  // by one of these
  std::vector<int> SelectedRecords();                            // those of selected groups, too
  std::vector<int> FocusedRecords();                             // one, or all of a group
  // To be found again in a table that is filled anew.
  TcxFormerRecord Remember(TcxRecordIndex record);
  // Writes the values of open editors with SetEditValue.
  virtual void UpdateEditorValues() {}
  // These go, and others may take their places.
  virtual void RecordsLeave(int first, int count) {}
  // Records come and go: each has a new index, or -1.
  virtual void RecordsMoved(const std::function<int(int)>& newIndex) {}
  // What somebody types in is there again in a table that was filled anew; -1: nobody knows.
  virtual void RecordFound(int record) {}
  // Whether somebody goes on in his row then.
  virtual bool HasKeyboard() { return false; }
  // Whether he has made a new record and not typed yet, in it or in a field beside it: his text
  // would take the place of another record's.
  virtual bool IsNewRecordAwaited() { return false; }
  // Whether somebody types in the focused record, or goes from cell to cell there.
  virtual bool IsFilledIn() { return false; }
  // Whether a handler of an open editor runs.
  virtual bool IsEditorTelling() { return false; }
  // For programs: puts the focus on the item's column, where there are columns.
  virtual bool FocusItem(int item) { return false; }

  // The row for new records that some views have: its values belong to an internal record until
  // they are posted.
  int GetNewItemRecordIndex();
  bool IsNewItemRecord(TcxRecordIndex record) const {
    return newItemRecord_ != 0 && record == newItemRecord_ && useNewItemRow_;
  }
  bool IsNewItemRowFocused() const { return newItemRowFocused_; }
  void SetNewItemRowFocused(bool value);
  bool UsesNewItemRowForEditing() const { return useNewItemRow_; }
  void SetUseNewItemRowForEditing(bool value);
  bool IsNewItemRowEditing() const {
    return newItemRowFocused_ && useNewItemRow_ && GetFocusedRecordIndex() < 0;
  }

  // --- Sorting and grouping
  TcxDataControllerGroups& Groups() { return groups_; }
  TcxDataSortOrder GetItemSortOrder(int item) const;
  int GetItemSortingIndex(int item) const;
  int GetSortingItemCount() const { return info_.SortingFields().Count(); }
  int GetSortingItemIndex(int index) const {
    return info_.SortingFields().At(index).field->Index();
  }
  void ChangeSorting(int item, TcxDataSortOrder order);
  void ChangeItemSortingIndex(int item, int sortingIndex);
  void ClearSorting(bool keepGrouped) { info_.ClearSortingFields(keepGrouped); }
  bool RefreshIfSortedByItem(int item);
  int GetSortingBySummaryDataItemIndex() const;
  void SetSortingBySummaryDataItemIndex(int item);
  void SortingBySummaryChanged();

  // How records compare on one field. Handlers and overrides may answer what they like.
  virtual int CompareByField(int record1, int record2, TcxCustomDataField* field);
  virtual int CompareEqualRecords(int record1, int record2) { return record1 - record2; }
  // Whether sorting, grouping, filtering and summing by this field may look at the stored values
  // themselves, which is much faster. Who overrides CompareByField or GetFilterValue answers false
  // for the fields that he treats in his own way, and passes the others on.
  virtual bool UsesStoredValues(const TcxCustomDataField* field) const {
    return !sourceRecords_.Provides(field);
  }
  virtual bool IsItemSortByDisplayText(int item, bool byDefault) const { return false; }
  bool IsItemCompareAsString(int item) const;
  TcxConversionMode ChooseConversionMode(const TcxCustomDataField* field) const;
  Variant GetComparedValue(TcxRecordIndex record, TcxCustomDataField* field);
  int CompareComparedValues(const Variant& value1, const Variant& value2) const;

  // --- Filter
  TcxDataFilterCriteria& Filter() const { return *filter_; }
  // A criteria over the same items that filters nothing; the controller frees it.
  TcxDataFilterCriteria* AddFilter();
  const std::vector<TcxDataFilterCriteria*>& ExtraFilters() const { return extraFilters_; }
  void ExtraFilterRemoved(TcxDataFilterCriteria* filter) { std::erase(extraFilters_, filter); }
  virtual void FilterChanged();
  virtual Variant GetFilterValue(int record, const TcxCustomDataField* field) const {
    return GetInternalValue(record, field);
  }
  virtual std::string GetFilterDisplayText(int record, int item) {
    return GetDisplayText(record, item);
  }
  virtual std::string GetFilterItemCaption(TObject* item) { return {}; }
  virtual std::string GetFilterItemFieldName(TObject* item) { return GetFilterItemCaption(item); }
  bool DoFilterRecord(TcxRecordIndex record);
  // Only records whose text in that item begins with this one.
  int SetIncrementalFilter(int item, const std::string& text);
  void ResetIncrementalFilter();
  const std::string& GetIncrementalFilterText() const { return incrementalFilterText_; }
  bool IsIncrementalFilterActive() const {
    return incrementalFilterField_ && !incrementalFilterText_.empty();
  }
  bool IsIncrementalFilterMatch(TcxRecordIndex record) const;
  // From a record list index on. Answers a record index, -1 when there is none.
  int FindRowByText(int start, int item, const std::string& text, bool partial, bool wrap,
                    bool forward);
  TcxDataControllerSearch& Search() { return search_; }
  virtual std::string GetSearchDisplayText(int record, int item) {
    return GetDisplayText(record, item);
  }

  // --- Selection. With single selection the focused row is the selected one.
  bool IsSingleSelect() const { return !multiSelect_; }
  void SetMultiSelect(bool value);
  virtual bool CanSelectRow(int row) { return true; }
  int GetSelectedCount() const;
  int GetSelectedRowIndex(int index) const;
  bool IsRowSelected(TcxRowIndex row) const;
  void ChangeRowSelection(TcxRowIndex row, bool select);
  void SelectRows(int from, int to);
  void SelectAll();
  void ClearSelection();
  void SelectFocusedRowOnly();
  void SelectFocusedIfNone();  // once the rows are up to date
  bool FocusSelectedRow(int index);
  int GetSelectionAnchorRowIndex() const { return info_.Selection().AnchorRowIndex(); }
  bool HasSelectionAnchor() const { return GetSelectionAnchorRowIndex() != -1; }
  void SetSelectionAnchor(TcxRowIndex row);
  void ClearSelectionAnchor() { info_.Selection().SetAnchorRowIndex(-1); }
  void SelectFromAnchor(TcxRowIndex row, bool keep);
  void SyncSelectionWithFocus();
  void SetFocusedSelected(bool value);

  // --- Summary
  TcxDataSummary& Summary() const { return *summary_; }
  virtual ClassRef<TcxDataSummaryItem> GetSummaryItemClass();
  virtual ClassRef<TcxDataSummaryGroupItemLink> GetSummaryLinkClass();

  // --- Master and detail. An owner that has details overrides these.
  TcxDataControllerDetails& Details() { return details_; }
  // The detail of a record: an object that the controller frees with it.
  virtual TObject* CreateDetailLinkObject(TcxCustomDataRelation* relation, int record) {
    return nullptr;
  }
  virtual TcxCustomDataController* GetDetailDataControllerByLinkObject(TObject* linkObject) {
    return nullptr;
  }
  virtual int GetDefaultActiveRelationIndex() { return 0; }

  // --- Bookmark: one remembered record. It goes with its record, also when that is filtered out.
  bool IsBookmarkAvailable() const { return bookmark_ != -1; }
  bool IsBookmarkRow(TcxRowIndex row) const;
  bool SetBookmark();
  bool FocusBookmark();
  void ResetBookmark();
  void CheckBookmark();

  // --- All records as a stream. One that does not fit raises an error and changes nothing.
  void SaveDataToStream(TStream* stream);
  void LoadDataFromStream(TStream* stream);

  // --- Parts, for the parts themselves
  TcxCustomDataControllerInfo& Info() { return info_; }
  TcxCustomDataProvider& Provider() { return provider_; }
  TcxSourceRecords& SourceRecords() { return sourceRecords_; }
  TcxDataStorage& Storage() const { return *storage_; }
  const TcxCustomDataFieldList& Fields() const { return *fields_; }
  void CheckItemRange(int item) const;
  void CheckRecordRange(TcxRecordIndex record);
  TcxCustomDataField* ItemField(int item) const;  // checks the index

  void Change(TcxControllerChanges changes);
  void DataChanged(TcxDataChangeKind kind, int item, TcxRecordIndex record);
  // By hand, or taken back: it is told by itself, whatever else changes with it.
  void ValueEntered(TcxRecordIndex record, int item, bool isTakenBack = false) {
    enteredValues_.push_back({record, item, isTakenBack});
  }
  bool HasEnteredValues() const { return !enteredValues_.empty(); }
  void RecordAdding(TcxRecordIndex record, const std::vector<Variant>& groupingValues);
  void RecordPosting();
  void RecordPosted();
  void SendControlInfo(const TcxUpdateControlInfo& info);
  bool IsNotifying() const { return notifying_; }
  void Recalculated(TcxControllerChanges changes);
  void SummaryChanged(bool redrawOnly) { info_.SummaryChanged(redrawOnly); }
  // Posts an edit first. False when that was the end of this object: call them in a MessageScope.
  // Or of the field that it is about.
  bool SortingChanging(const TcxCustomDataField* field = nullptr);
  bool GroupingChanging(const TcxCustomDataField* field = nullptr);
  bool IsOrderChanged() const { return sortingChanged_ || groupingChanged_; }
  bool TakeSortingBySummaryChanged() { return std::exchange(sortingBySummaryChanged_, false); }
  const TcxCustomDataField* SortingBySummaryField() const { return sortingBySummaryField_; }
  void UpdatePrevSelectionInfo();
  void PostBeforeLeavingRecord(const TcxRecordIndex& record);
  void ResetNewItemRowFocused();
  void CopyRecordValues(int source, int target);
  void InsertEmptyRecord(TcxRecordIndex record);
  const TcxCustomDataControllerInfo& SeenInfo() const;
  void RemoveRecord(TcxRecordIndex record);
  void ClearRecords();  // internal ones too
  // Each old record gets a new place, or -1; places that stay free are empty records.
  void MoveRecords(std::span<const int> places, int count);
  int GetRecordIndexToEdit();
  // The program has gone on since: what it enters or posts is for the chosen record.
  void ForgetFound() { found_.reset(); }
  void RecordAdded(int record) { addedRecord_ = GetFocusedRecordIndex() < 0 ? -1 : record; }
  // Whether it is the last one that was added beside the focused one, and goes to the focus now.
  bool IsAdded(TcxRecordIndex record) {
    return record >= 0 && std::exchange(addedRecord_, -1) == record;
  }

 protected:
  void Destroy() override;

 private:
  friend class TcxDataControllerSearch;
  struct SelectionInfo {
    int count = 0;
    TcxRowIndex row = -1;
  };
  struct PendingDataChange {
    TcxDataChangeKind kind;
    int item;
    TcxRecordIndex record;
    int shift = 0;
  };

  struct EnteredValue {
    TcxRecordIndex record;
    int item;
    bool isTakenBack = false;
    bool isChoice = false;  // no value: the record has just been chosen
    bool operator==(const EnteredValue& other) const {
      return record == other.record && item == other.item;
    }
  };

  std::vector<TcxValueDef*> StreamedDefinitions() const;
  void InternalRecordsCleared(TObject*);
  void FollowRecords(const std::function<int(int)>& newIndex, bool keepsOrder = true);
  void RecordsGo(int first, int count);
  void RememberFocused(int first, int count);
  void RecordNamed(TcxRecordIndex record);
  void FindFormerRecord();
  void GoBackTo(const TcxFormerRecord::Match& match, TcxFormerRecord former, bool isNew);
  // The program chooses another one, and which is in its place doesn't matter.
  void ForgetFormerRecord(bool isNone) {
    if (formerRecord_ && !formerRecord_->areAllGone) formerRecord_.reset();
    if (formerRecord_) formerRecord_->isNone = isNone;
  }
  void CorrectFound(TcxRecordIndex chosen);

  void CheckChanges();
  void DeliverChanges();
  void Deliver(TcxControllerChange change);
  void SendDataChangedInfo();
  void TellEnteredValues();
  void SendFocusChangedInfos();
  void SendSelectionChangedInfo();
  SelectionInfo CurrentSelection() const;

  void DeleteRecords(std::vector<int> records);
  TcxRowInfo RowToFocusAfterDeleting(const std::vector<int>& records) const;

  TComponent* owner_ = nullptr;
  TcxDataControllerOptions options_{dcoAssignGroupingValues, dcoAssignMasterDetailKeys,
                                    dcoSaveExpanding};
  TcxDataStorage* storage_ = nullptr;
  TcxCustomDataFieldList* fields_ = nullptr;
  TcxDataFilterCriteria* filter_ = nullptr;
  TcxDataSummary* summary_ = nullptr;
  std::vector<TcxDataFilterCriteria*> extraFilters_;
  TcxCustomDataControllerInfo info_{*this};
  TcxCustomDataProvider provider_{*this};
  TcxSourceRecords sourceRecords_{*this};
  TcxDataControllerGroups groups_{*this};
  TcxDataControllerSearch search_{*this};
  TcxDataControllerDetails details_{*this};
  TcxDataFilterRecordEvent onFilterRecord_;
  std::deque<DeletedRecords> deletions_;  // one for each call that deletes some
  std::optional<TcxFormerRecord> formerRecord_;
  std::optional<TcxFormerRecord> found_;  // just now: who has filled the table may know better

  TcxControllerChanges changes_;
  std::optional<PendingDataChange> dataChange_;
  std::vector<EnteredValue> enteredValues_;  // that nobody was told of yet
  EnteredValue told_{-1, -1};                // to a handler, just now
  int seenAt_ = -1;                          // the update count at which rows are up to date
  int tellingAt_ = -1;                       // the update count at which values are told at once
  SelectionInfo previousSelection_;
  bool notifying_ = false;
  bool owesFocus_ = false;  // it will be told when the present handler is done
  bool inSortingChanged_ = false;
  bool dataChangedPending_ = false;
  bool groupingChanged_ = false;
  bool sortingChanged_ = false;
  bool sortingBySummaryChanged_ = false;

  TcxCustomDataField* sortingBySummaryField_ = nullptr;
  TcxCustomDataField* incrementalFilterField_ = nullptr;
  std::string incrementalFilterText_;
  TcxRecordIndex bookmark_ = -1;
  TcxRecordIndex addedRecord_ = -1;
  int newItemRecord_ = 0;  // 0: not made yet
  bool newItemRowFocused_ = false;
  bool useNewItemRow_ = false;
  bool multiSelect_ = false;
  bool focusedSelected_ = true;
  bool selectsFocusedIfNone_ = false;
  bool cancelling_ = false;
  bool postsInPassing_ = false;
  bool isLeaving_ = false;
};

template <class Body>
void TcxCustomDataController::Updating(Body&& body) {
  InOneUpdate(this, body);
}

template <class Body>
void TcxCustomDataController::FullUpdating(Body&& body) {
  const Alive alive(this);
  BeginFullUpdate();
  Finally(body, [&] {
    if (alive) EndFullUpdate();
  });
}

// What views make: active from its birth.
class TcxDataController : public TcxCustomDataController {
  CLASS(TcxDataController, TcxCustomDataController)
};
