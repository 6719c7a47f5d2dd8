// TcxCustomDataController: the order of records, and all records as a stream.

#include <algorithm>

#include "TcxCustomDataController.h"
#include "TcxDataControllerGroups.h"
#include "Text.h"
#include "VariantStream.h"
#include "cxVariants.h"

// --- Comparing

namespace {
bool ComparesTexts(TcxDataControllerOptions options) {
  return options.Has(dcoAnsiSort) || options.Has(dcoCaseInsensitive);
}
}  // namespace

TcxConversionMode TcxCustomDataController::ChooseConversionMode(
    const TcxCustomDataField* field) const {
  const bool isText = field->ValueDef() && field->ValueDef()->IsStringDefinition();
  const bool byText = !field->IsInternal() &&
                      IsItemSortByDisplayText(field->Index(), options_.Has(dcoSortByDisplayText));
  if (byText) return TcxConversionMode::DisplayText;
  const bool converts = field->NeedsConversion() || sourceRecords_.Provides(field) ||
                        (OnCompare && !field->IsInternal()) || (isText && ComparesTexts(options_));
  return converts ? TcxConversionMode::Value : TcxConversionMode::Stored;
}

Variant TcxCustomDataController::GetComparedValue(TcxRecordIndex record,
                                                  TcxCustomDataField* field) {
  if (const Variant* kept = field->KeptValue(record); kept && !kept->IsEmpty()) return *kept;
  TcxConversionMode mode = field->ConversionMode();
  if (mode == TcxConversionMode::Undecided) mode = ChooseConversionMode(field);
  const Variant value = mode == TcxConversionMode::DisplayText
                            ? Variant(GetDisplayText(record, field->Index()))
                            : GetInternalValue(record, field);
  if (Variant* kept = field->KeptValue(record)) *kept = value;
  return value;
}

int TcxCustomDataController::CompareByField(int record1, int record2, TcxCustomDataField* field) {
  if (IsDying()) return 0;
  TcxConversionMode mode = field->ConversionMode();
  if (mode == TcxConversionMode::Undecided) mode = ChooseConversionMode(field);
  if (mode == TcxConversionMode::Stored) {
    const TcxValueDef* definition = field->ValueDef();
    return definition ? storage_->CompareRecords(record1, record2, definition) : 0;
  }
  if (!OnCompare)
    if (const auto result = sourceRecords_.Compare(record1, record2, field)) return *result;
  const Variant value1 = GetComparedValue(record1, field);
  const Variant value2 = GetComparedValue(record2, field);
  if (!OnCompare || field->IsInternal()) return CompareComparedValues(value1, value2);
  int result = 0;
  OnCompare(this, record1, record2, field->Index(), value1, value2, result);
  return result;
}

int TcxCustomDataController::CompareComparedValues(const Variant& value1,
                                                   const Variant& value2) const {
  if (!value1.IsText() || !value2.IsText() || !ComparesTexts(options_))
    return CompareVariants(value1, value2);
  const std::string text1 = value1.ToText();
  const std::string text2 = value2.ToText();
  if (!options_.Has(dcoAnsiSort)) return AnsiUpperCase(text1).compare(AnsiUpperCase(text2));
  return options_.Has(dcoCaseInsensitive) ? AnsiCompareText(text1, text2)
                                          : AnsiCompareStr(text1, text2);
}

bool TcxCustomDataController::IsItemCompareAsString(int item) const {
  if (IsItemSortByDisplayText(item, true)) return true;
  const TcxValueDef* definition = ItemField(item)->ValueDef();
  return options_.Has(dcoAnsiSort) && definition && definition->IsStringDefinition();
}

// --- Sorting

TcxDataSortOrder TcxCustomDataController::GetItemSortOrder(int item) const {
  const TcxCustomDataField* field = ItemField(item);
  const TcxDataSortOrder order = info_.SortingFields().GetSortOrder(field);
  return order == soNone ? info_.GroupingFields().GetSortOrder(field) : order;
}

int TcxCustomDataController::GetItemSortingIndex(int item) const {
  return info_.SortingFields().IndexOfField(ItemField(item));
}

bool TcxCustomDataController::SortingChanging(const TcxCustomDataField* field) {
  PostUnlessNew();
  sortingChanged_ = true;
  return !IsDying() && (!field || fields_->IndexOf(field) >= 0);
}

bool TcxCustomDataController::GroupingChanging(const TcxCustomDataField* field) {
  PostUnlessNew();
  groupingChanged_ = true;
  return !IsDying() && (!field || fields_->IndexOf(field) >= 0);
}

void TcxCustomDataController::ChangeSorting(int item, TcxDataSortOrder order) {
  TcxCustomDataField* field = ItemField(item);
  if (info_.SortingFields().GetSortOrder(field) == order) return;
  const MessageScope scope;
  if (SortingChanging(field)) info_.ChangeSortOrder(field, order);
}

void TcxCustomDataController::ChangeItemSortingIndex(int item, int sortingIndex) {
  TcxCustomDataField* field = ItemField(item);
  if (GetItemSortingIndex(item) == sortingIndex) return;
  Updating([&] {
    const bool isGrouped = groups_.GetItemGroupIndex(item) >= 0;
    if (isGrouped && sortingIndex < 0 && GetItemSortOrder(item) == soAscending)
      return ChangeSorting(item, soNone);
    // A grouped item that was not sorted takes its grouping order along.
    if (GetItemSortingIndex(item) < 0) ChangeSorting(item, GetItemSortOrder(item));
    if (IsDying() || info_.SortingFields().IndexOfField(field) < 0) return;
    info_.ChangeSortIndex(field, sortingIndex);
  });
}

bool TcxCustomDataController::RefreshIfSortedByItem(int item) {
  if (item != -1 && GetItemSortOrder(item) == soNone) return false;
  RefreshData();
  return true;
}

int TcxCustomDataController::GetSortingBySummaryDataItemIndex() const {
  return sortingBySummaryField_ ? sortingBySummaryField_->Index() : -1;
}

void TcxCustomDataController::SetSortingBySummaryDataItemIndex(int item) {
  if (item == GetSortingBySummaryDataItemIndex()) return;
  sortingBySummaryField_ = item == -1 ? nullptr : ItemField(item);
  SortingBySummaryChanged();
}

void TcxCustomDataController::SortingBySummaryChanged() {
  if (IsOwnerDestroying()) return;
  sortingBySummaryChanged_ = true;
  Updating([this] {
    Change({ccSorting});
    info_.SummaryChanged(false);
  });
}

// --- The stream of all records

namespace {
constexpr std::string_view kStreamHeader = "DataController1";
}

std::vector<TcxValueDef*> TcxCustomDataController::StreamedDefinitions() const {
  std::vector<TcxValueDef*> definitions;
  if (IsProviderMode()) return definitions;
  for (int i = 0; i < fields_->Count(); ++i)
    if (TcxCustomDataField* field = fields_->Field(i); !field->IsInternal())
      if (TcxValueDef* definition = field->ValueDef(); definition && !field->ReferenceField())
        definitions.push_back(definition);
  return definitions;
}

void TcxCustomDataController::SaveDataToStream(TStream* stream) {
  const std::vector<TcxValueDef*> definitions = StreamedDefinitions();
  StreamWriteAnsiString(stream, kStreamHeader);
  stream->WriteValue(static_cast<std::int32_t>(definitions.size()));
  for (const TcxValueDef* definition : definitions)
    StreamWriteAnsiString(stream, definition->ValueType().Name());
  stream->WriteValue(static_cast<std::int32_t>(GetRecordCount()));
  for (int i = 0; i < GetRecordCount(); ++i) storage_->WriteRecord(i, stream, definitions);
}

void TcxCustomDataController::LoadDataFromStream(TStream* stream) {
  if (IsProviderMode()) RaiseDataControllerError(cxSDataProviderModeError);
  const std::vector<TcxValueDef*> definitions = StreamedDefinitions();
  const auto check = [](bool valid) {
    if (!valid) RaiseDataControllerError(cxSDataInvalidStreamFormat);
  };
  check(StreamReadAnsiString(stream) == kStreamHeader);
  check(stream->ReadValue<std::int32_t>() == std::ssize(definitions));
  for (const TcxValueDef* definition : definitions)
    check(StreamReadAnsiString(stream) == definition->ValueType().Name());
  const auto count = stream->ReadValue<std::int32_t>();
  Updating([&] {
    const int before = GetRecordCount();
    RememberFocused(0, before);
    RecordsLeave(0, before);
    storage_->ReadRecords(count, stream, definitions);
    if (formerRecord_) formerRecord_->areAllGone = true;
    ClearSelection();
    provider_.ResetEditing();
    info_.RecordMoves().Move(std::vector(static_cast<std::size_t>(before), -1), count, before);
    FollowRecords([](int) { return -1; });
    DataChanged(TcxDataChangeKind::All, -1, -1);
  });
}
