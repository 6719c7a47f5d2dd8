#include "StoredSummary.h"

#include <algorithm>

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
std::optional<SummaryAccumulator> Summarize(const TcxValueType* type,
                                            const TcxValueDef::Column& column, TcxSummaryKind kind,
                                            bool ignoresNull, std::span<const int> records) {
  using Sum = std::conditional_t<std::is_floating_point_v<T>, T, std::int64_t>;
  SummaryAccumulator result;
  int nulls = 0;
  Sum sum = 0;
  T best = 0;
  const void* bestPlace = nullptr;
  for (const int record : records) {
    const void* place = column.Place(record);
    if (!place) {
      ++nulls;
      continue;
    }
    const T value = ValueAt<T>(place);
    if constexpr (std::is_floating_point_v<T>)
      sum += value;
    else if (__builtin_add_overflow(sum, value, &sum))
      return {};
    if (!bestPlace || (kind == skMin ? value < best : value > best)) {
      best = value;
      bestPlace = place;
    }
  }
  result.count = static_cast<int>(records.size()) - (ignoresNull ? nulls : 0);
  if (result.count == 0) return result;
  if (kind == skMin || kind == skMax) {
    if (bestPlace) result.value = type->LoadValue(bestPlace);
  } else if (!bestPlace) {
    result.value = 0;
  } else if constexpr (std::is_floating_point_v<T>) {
    result.value = type->VarTypeCode() == varDate ? Variant::Date(sum) : Variant(sum);
  } else {
    const bool isSmall = sizeof(T) < sizeof sum && sum == static_cast<int>(sum);
    result.value = isSmall ? Variant(static_cast<int>(sum)) : Variant(sum);
    if (type->Kind() == StoredKind::Currency) result.value = Variant::Currency(sum);
  }
  return result;
}

// Which needs no values.
SummaryAccumulator Count(const TcxValueDef::Column& column, bool ignoresNull,
                         std::span<const int> records) {
  const auto isCounted = [&](int record) { return !ignoresNull || column.Place(record); };
  return {.count = static_cast<int>(std::ranges::count_if(records, isCounted))};
}

}  // namespace

std::optional<SummaryAccumulator> SummarizeStoredValues(const TcxValueDef& definition,
                                                        const TcxDataStorage& storage,
                                                        TcxSummaryKind kind, bool ignoresNull,
                                                        std::span<const int> records) {
  const TcxValueType* type = definition.Operations();
  const TcxValueDef::Column column = storage.ColumnOf(definition);
  if (kind == skCount) return Count(column, ignoresNull, records);
  const auto summarize = [&]<class T>(T) {
    return Summarize<T>(type, column, kind, ignoresNull, records);
  };
  if (type->Kind() == StoredKind::Currency) return summarize(std::int64_t{});
  return WithNumber(type->Kind(), summarize);
}
