#include "TcxRecordOrder.h"

#include <algorithm>
#include <bit>

#include "StoredText.h"
#include "TList.h"
#include "TcxCustomDataController.h"
#include "TcxCustomDataProvider.h"
#include "Text.h"

namespace {

constexpr std::uint64_t kSignBit = std::uint64_t{1} << 63;

// The first seven characters, then how many there are, up to "more".
constexpr std::size_t kCharactersInKey = 7;
constexpr std::uint64_t kMoreText = 9;
std::uint64_t TextKey(std::string_view text) {
  std::uint64_t key = 0;
  for (std::size_t i = 0; i < kCharactersInKey; ++i)
    key = key << 8 | (i < text.size() ? static_cast<unsigned char>(text[i]) : 0);
  return key << 8 | std::min<std::uint64_t>(text.size() + 1, kMoreText);
}

std::uint64_t RealKey(double value) {
  if (value != value) return 1;
  const auto bits = std::bit_cast<std::uint64_t>(value + 0.0);  // one zero, not two
  return bits & kSignBit ? ~bits : bits | kSignBit;
}

// Numbers in the order of the values. Null is 0, so no value may be.
std::uint64_t KeyOf(StoredKind kind, const void* place) {
  switch (kind) {
    case StoredKind::Int16:
      return static_cast<std::uint64_t>(ValueAt<std::int16_t>(place) + 32769);
    case StoredKind::Int32:
      return static_cast<std::uint64_t>(ValueAt<std::int32_t>(place) + (std::int64_t{1} << 31) + 1);
    case StoredKind::Word:
      return ValueAt<std::uint16_t>(place) + std::uint64_t{1};
    case StoredKind::Boolean:
      return ValueAt<bool>(place) + std::uint64_t{1};
    case StoredKind::Real:
      return RealKey(ValueAt<double>(place));
    case StoredKind::Int64:
    case StoredKind::Currency:
      return std::max<std::uint64_t>(ValueAt<std::uint64_t>(place) ^ kSignBit, 1);
    default:
      return TextKey(static_cast<const StoredText*>(place)->View());
  }
}

// Whether equal keys mean equal values.
bool IsExact(StoredKind kind, std::uint64_t key) {
  if (kind == StoredKind::Text) return (key & 0xFF) != kMoreText;
  return key != 1 || (kind != StoredKind::Int64 && kind != StoredKind::Currency);
}

int Order(bool less, bool descending) {
  return less != descending ? -1 : 1;
}

}  // namespace

TcxRecordOrder::TcxRecordOrder(TcxCustomDataController& controller,
                               const std::vector<TcxSortingFieldList::Entry>& fields, Amount amount)
    : controller_(controller) {
  for (const auto& [field, order] : fields) {
    field->SetConversionMode(controller.ChooseConversionMode(field));
    levels_.push_back({field, order == soDescending});
    if (amount == All) MakeKeys(levels_.back());
  }
}

TcxRecordOrder::~TcxRecordOrder() {
  // A handler may have removed a field, or everything.
  if (controller_.IsDying()) return;
  for (const Level& level : levels_)
    if (controller_.Fields().IndexOf(level.field) >= 0)
      level.field->SetConversionMode(TcxConversionMode::Undecided);
}

void TcxRecordOrder::MakeKeys(Level& level) const {
  if (controller_.SourceRecords().Provides(level.field))
    return level.field->KeepComparedValues(controller_.GetRecordCount());
  const TcxValueDef* def = level.field->ValueDef();
  if (!def || !controller_.UsesStoredValues(level.field)) return;
  if (level.field->ConversionMode() != TcxConversionMode::Stored) return MakeTexts(level);
  level.kind = def->Operations()->Kind();
  if (level.kind == StoredKind::Other) return;
  const TcxDataStorage& storage = controller_.Storage();
  const TcxValueDef::Column column = storage.ColumnOf(*def);
  level.keys.reserve(storage.RecordCount());
  for (int record = 0; record < storage.RecordCount(); ++record) {
    const void* place = column.Place(record);
    level.keys.push_back(place ? KeyOf(level.kind, place) : 0);
  }
}

void TcxRecordOrder::MakeTexts(Level& level) const {
  const bool byDisplayText = level.field->ConversionMode() == TcxConversionMode::DisplayText;
  if (controller_.OnCompare || !(byDisplayText || level.field->ValueDef()->IsStringDefinition()))
    return;
  const bool ignoresCase = controller_.Options().Has(dcoCaseInsensitive);
  const bool byLocale = controller_.Options().Has(dcoAnsiSort);
  level.kind = StoredKind::Text;
  for (int record = 0; record < controller_.GetRecordCount(); ++record) {
    const Variant value = controller_.GetComparedValue(record, level.field);
    std::string text = value.ToText();
    if (byLocale)
      text = AnsiSortKey(text, ignoresCase);
    else if (ignoresCase)
      text = AnsiUpperCase(text);
    level.keys.push_back(value.IsNull() ? 0 : TextKey(text));
    level.texts.push_back(std::move(text));
  }
}

int TcxRecordOrder::CompareLevel(const Level& level, int record1, int record2) const {
  // Internal records have no keys.
  if (!level.keys.empty() && record1 >= 0 && record2 >= 0) {
    const std::uint64_t key1 = level.keys[record1];
    const std::uint64_t key2 = level.keys[record2];
    if (key1 != key2) return Order(key1 < key2, level.descending);
    if (IsExact(level.kind, key1)) return 0;
    if (!level.texts.empty()) {
      const int result = level.texts[record1].compare(level.texts[record2]);
      return result == 0 ? 0 : Order(result < 0, level.descending);
    }
  }
  const bool isStored = !level.keys.empty() && level.texts.empty();
  const TcxValueDef* stored = isStored ? level.field->ValueDef() : nullptr;
  const int result = stored ? controller_.Storage().CompareRecords(record1, record2, stored)
                            : controller_.CompareByField(record1, record2, level.field);
  return result == 0 ? 0 : Order(result < 0, level.descending);
}

int TcxRecordOrder::CompareFrom(std::size_t level, int record1, int record2) const {
  for (; level < levels_.size(); ++level)
    if (const int result = CompareLevel(levels_[level], record1, record2)) return result;
  // The copy from before an edit stands for the record.
  const int edited = controller_.Provider().EditingRecordIndex();
  return controller_.CompareEqualRecords(record1 < 0 ? edited : record1,
                                         record2 < 0 ? edited : record2);
}

int TcxRecordOrder::Compare(int record1, int record2) const {
  if (record1 == record2) return 0;
  // As Sort has them.
  if (levels_.empty()) return record1 - record2;
  const TcxCustomDataProvider& provider = controller_.Provider();
  if (provider.HasPlaceMarker()) {
    // The edited record stands right before the one that followed it, or at the end.
    const int edited = provider.EditingRecordIndex();
    const int next = provider.BeforeRecordMarker();
    if (record1 == edited) {
      if (next == kNoRecord) return 1;
      if (record2 == next) return -1;
      record1 = next;
    } else if (record2 == edited) {
      if (next == kNoRecord) return -1;
      if (record1 == next) return 1;
      record2 = next;
    }
  }
  return CompareFrom(0, record1, record2);
}

int TcxRecordOrder::GroupingRecord(int record) const {
  const TcxCustomDataProvider& provider = controller_.Provider();
  if (record != provider.EditingRecordIndex()) return record;
  if (provider.SavedRecordIndex() != 0) return provider.SavedRecordIndex();
  // A new one goes with the record before which it stands.
  const int next = provider.BeforeRecordMarker();
  return next == kNoRecord ? record : next;
}

bool TcxRecordOrder::IsSameGroup(int record1, int record2, int level) const {
  const int grouping1 = GroupingRecord(record1);
  const int grouping2 = GroupingRecord(record2);
  if (grouping1 == grouping2) return true;
  const TcxCustomDataProvider& provider = controller_.Provider();
  const int edited = provider.EditingRecordIndex();
  const bool isNewAtTheEnd = provider.HasPlaceMarker() && provider.SavedRecordIndex() == 0 &&
                             provider.BeforeRecordMarker() == kNoRecord;
  if (isNewAtTheEnd && (record1 == edited || record2 == edited)) return true;
  return CompareLevel(levels_[level], grouping1, grouping2) == 0;
}

void TcxRecordOrder::Sort(std::vector<int>& records) const {
  const int count = static_cast<int>(records.size());
  if (levels_.empty()) {
    if (!std::ranges::is_sorted(records)) std::ranges::sort(records);
    return;
  }
  if (levels_[0].keys.empty() || controller_.Provider().HasPlaceMarker())
    return SafeSort(records.data(), 0, count, [this](int a, int b) { return Compare(a, b); });

  // In the order in which they are stored their texts are read quickly.
  std::vector<bool> isListed(levels_[0].keys.size());
  for (const int record : records) isListed[record] = true;
  std::vector<Item> items;
  items.reserve(records.size());
  for (std::size_t i = 0; i < isListed.size(); ++i)
    if (isListed[i]) items.push_back({.record = static_cast<int>(i)});
  std::vector<Run> runs{{items}};
  while (!runs.empty() && !controller_.IsDying()) {
    const Run run = runs.back();
    runs.pop_back();
    SortRun(run, runs);
  }
  for (std::size_t i = 0; i < items.size(); ++i) records[i] = items[i].record;
}

// The keys travel with the records, so that no comparison has to fetch them. Where they are equal,
// the next ones are fetched, once for each record.
void TcxRecordOrder::SortRun(const Run& run, std::vector<Run>& further) const {
  const auto compare = [&](const Item& a, const Item& b) {
    return CompareFrom(run.level, a.record, b.record);
  };
  const int count = static_cast<int>(run.items.size());
  if (run.level == levels_.size() || levels_[run.level].keys.empty())
    return SafeSort(run.items.data(), 0, count, compare);

  const Level& level = levels_[run.level];
  const std::uint64_t invert = level.descending ? ~std::uint64_t{0} : 0;
  for (Item& item : run.items) item.key = KeyFrom(level, item.record, run.textStart) ^ invert;
  SafeSort(run.items.data(), 0, count,
           [](const Item& a, const Item& b) { return a.key < b.key ? -1 : a.key > b.key; });
  for (std::size_t first = 0, next = 0; first < run.items.size(); first = next) {
    const std::uint64_t key = run.items[first].key;
    while (next < run.items.size() && run.items[next].key == key) ++next;
    const std::span<Item> equal = run.items.subspan(first, next - first);
    if (equal.size() == 1) continue;
    if (IsExact(level.kind, key ^ invert))
      further.push_back({equal, run.level + 1});
    else if (level.kind == StoredKind::Text)
      further.push_back({equal, run.level, run.textStart + kCharactersInKey});
    else
      SafeSort(equal.data(), 0, static_cast<int>(equal.size()), compare);
  }
}

std::uint64_t TcxRecordOrder::KeyFrom(const Level& level, int record, std::size_t textStart) const {
  if (textStart == 0) return level.keys[record];
  if (!level.texts.empty()) return TextKey(std::string_view(level.texts[record]).substr(textStart));
  const void* place = controller_.Storage().ColumnOf(*level.field->ValueDef()).Place(record);
  return TextKey(static_cast<const StoredText*>(place)->View().substr(textStart));
}
