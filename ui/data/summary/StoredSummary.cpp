#include "StoredSummary.h"

#include <cstring>

void SummaryAccumulator::Add(TcxSummaryKind kind, const Variant& recordValue) {
  ++count;
  const bool sums = kind == skSum || kind == skAverage;
  if (kind == skCount) return;
  if (sums && (recordValue.IsText() || recordValue.IsArray())) {
    hasTexts = true;
  } else if (recordValue.IsNull()) {
    if (sums && value.IsEmpty()) value = 0;
  } else if (value.IsEmpty()) {
    value = recordValue;
  } else if (sums) {
    value = value + recordValue;
  } else if (kind == skMin ? recordValue < value : recordValue > value) {
    value = recordValue;
  }
}

Variant SummaryAccumulator::Result(TcxSummaryKind kind) const {
  if (kind == skCount) return count;
  if (value.IsEmpty() || hasTexts) return Variant::Null();
  if (kind != skAverage || count == 0) return value;
  const Variant average = value / count;
  return value.IsDate() ? Variant::Date(average.ToDouble()) : average;
}

namespace {

template <class T>
std::optional<SummaryAccumulator> Summarize(const TcxValueDef& definition,
                                            const TcxDataStorage& storage, TcxSummaryKind kind,
                                            bool ignoresNull, std::span<const int> records) {
  using Slot = TcxDataStorage::Slot;
  using Sum = std::conditional_t<std::is_floating_point_v<T>, T, std::int64_t>;
  const auto slots = storage.Slots();
  const TcxValueDef::Column column = definition.Values();
  SummaryAccumulator result;
  int nulls = 0;
  Sum sum = 0;
  T best = 0;
  Slot bestSlot = TcxDataStorage::kNoSlot;
  for (const int record : records) {
    const Slot slot = slots[static_cast<std::size_t>(record)];
    if (slot == TcxDataStorage::kNoSlot || column.IsNull(slot)) {
      ++nulls;
      continue;
    }
    T value;
    std::memcpy(&value, column.Place(slot), sizeof value);
    if constexpr (std::is_floating_point_v<T>)
      sum += value;
    else if (__builtin_add_overflow(sum, value, &sum))
      return {};
    if (bestSlot == TcxDataStorage::kNoSlot || (kind == skMin ? value < best : value > best)) {
      best = value;
      bestSlot = slot;
    }
  }
  result.count = static_cast<int>(records.size()) - (ignoresNull ? nulls : 0);
  if (result.count == 0 || kind == skCount) return result;
  if (kind == skMin || kind == skMax) {
    if (bestSlot != TcxDataStorage::kNoSlot) result.value = definition.Value(bestSlot);
  } else if (bestSlot == TcxDataStorage::kNoSlot) {
    result.value = 0;
  } else if constexpr (std::is_floating_point_v<T>) {
    const bool isDate = definition.Operations()->VarTypeCode() == varDate;
    result.value = isDate ? Variant::Date(sum) : Variant(sum);
  } else {
    const bool isSmall = sizeof(T) < sizeof sum && sum == static_cast<int>(sum);
    result.value = isSmall ? Variant(static_cast<int>(sum)) : Variant(sum);
  }
  return result;
}

}  // namespace

std::optional<SummaryAccumulator> SummarizeStoredValues(const TcxValueDef& definition,
                                                        const TcxDataStorage& storage,
                                                        TcxSummaryKind kind, bool ignoresNull,
                                                        std::span<const int> records) {
  const auto summarize = [&]<class T>(T) {
    return Summarize<T>(definition, storage, kind, ignoresNull, records);
  };
  switch (definition.Operations()->Kind()) {
    case StoredKind::Int16:
      return summarize(std::int16_t{});
    case StoredKind::Int32:
      return summarize(std::int32_t{});
    case StoredKind::Word:
      return summarize(std::uint16_t{});
    case StoredKind::Int64:
      return summarize(std::int64_t{});
    case StoredKind::Real:
      return summarize(double{});
    default:
      return {};
  }
}
