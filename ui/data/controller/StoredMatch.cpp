#include "StoredMatch.h"

#include <cmath>
#include <cstring>
#include <limits>

#include "DataRoutines.h"
#include "StoredText.h"

namespace {

template <class Matches>
void ForEachRecord(const TcxValueDef& definition, const TcxDataStorage& storage, bool nullMatches,
                   std::span<const int> records, std::span<std::uint8_t> result, Matches matches) {
  const auto slots = storage.Slots();
  const TcxValueDef::Column column = definition.Values();
  for (std::size_t i = 0; i < records.size(); ++i) {
    const TcxDataStorage::Slot slot = slots[static_cast<std::size_t>(records[i])];
    const bool isNull = slot == TcxDataStorage::kNoSlot || column.IsNull(slot);
    result[i] = isNull ? nullMatches : matches(column.Place(slot));
  }
}

// Both bounds as numbers that are part of the range; false when one is no number of this kind.
template <class T>
bool NumberBounds(const FilterRange& range, T& low, T& high) {
  low = std::numeric_limits<T>::lowest();
  high = std::numeric_limits<T>::max();
  if constexpr (std::is_floating_point_v<T>) {
    low = -std::numeric_limits<T>::infinity();
    high = std::numeric_limits<T>::infinity();
  }
  const auto convert = [](const std::optional<Variant>& bound, bool included, bool isLow,
                          T& value) {
    if (!bound) return true;
    if constexpr (std::is_floating_point_v<T>) {
      if (!bound->IsNumeric() && bound->Code() != varDate) return false;
      value = bound->ToDouble();
      const T outward =
          isLow ? std::numeric_limits<T>::infinity() : -std::numeric_limits<T>::infinity();
      if (!included) value = std::nextafter(value, outward);
      return true;
    } else {
      // Only whole numbers: others would have to be rounded to the right side.
      if (!bound->IsNumeric() || bound->ToDouble() != std::trunc(bound->ToDouble())) return false;
      if (std::abs(bound->ToDouble()) > 0x1p52) return false;
      value = static_cast<T>(bound->ToInt64()) + (included ? 0 : isLow ? 1 : -1);
      return true;
    }
  };
  return convert(range.low, range.lowIncluded, true, low) &&
         convert(range.high, range.highIncluded, false, high);
}

template <class Stored>
bool MatchNumbers(const TcxValueDef& definition, const TcxDataStorage& storage,
                  const FilterRange& range, bool nullMatches, std::span<const int> records,
                  std::span<std::uint8_t> result) {
  using Number = std::conditional_t<std::is_floating_point_v<Stored>, double, std::int64_t>;
  Number low;
  Number high;
  if (!NumberBounds(range, low, high)) return false;
  ForEachRecord(definition, storage, nullMatches, records, result, [&](const void* place) {
    Stored value;
    std::memcpy(&value, place, sizeof value);
    return (value >= low && value <= high) != range.inverted;
  });
  return true;
}

bool MatchTexts(const TcxValueDef& definition, const TcxDataStorage& storage,
                const FilterRange& range, bool nullMatches, bool ignoresCase,
                std::span<const int> records, std::span<std::uint8_t> result) {
  const auto isText = [](const auto& bound) { return !bound || bound->Code() == varString; };
  if (!isText(range.low) || !isText(range.high)) return false;
  const std::string_view low = range.low ? range.low->RawText() : std::string_view();
  const std::string_view high = range.high ? range.high->RawText() : std::string_view();
  std::string upper;
  ForEachRecord(definition, storage, nullMatches, records, result, [&](const void* place) {
    std::string_view text = static_cast<const StoredText*>(place)->View();
    if (ignoresCase) {
      upper.assign(text);
      for (char& c : upper) c = FilterLetter(c);
      text = upper;
    }
    const bool inside = (!range.low || (range.lowIncluded ? text >= low : text > low)) &&
                        (!range.high || (range.highIncluded ? text <= high : text < high));
    return inside != range.inverted;
  });
  return true;
}

}  // namespace

bool MatchStoredValues(const TcxValueDef& definition, const TcxDataStorage& storage,
                       const std::optional<FilterRange>& range, TcxFilterCriteriaOptions options,
                       std::span<const int> records, std::span<std::uint8_t> matches) {
  if (!range) return false;
  const bool hasBound = range->low || range->high;
  // A test for Null is the only one without bounds, and the only one that looks at Null then.
  const bool nullMatches = range->nullMatches && !(hasBound && options.Has(fcoIgnoreNull));
  const auto numbers = [&]<class Stored>(Stored) {
    return MatchNumbers<Stored>(definition, storage, *range, nullMatches, records, matches);
  };
  switch (definition.Operations()->Kind()) {
    case StoredKind::Int16:
      return numbers(std::int16_t{});
    case StoredKind::Int32:
      return numbers(std::int32_t{});
    case StoredKind::Word:
      return numbers(std::uint16_t{});
    case StoredKind::Int64:
      return numbers(std::int64_t{});
    case StoredKind::Real:
      return numbers(double{});
    case StoredKind::Text:
      // An empty text may count as Null.
      if (options.Has(fcoSoftNull)) return false;
      return MatchTexts(definition, storage, *range, nullMatches, options.Has(fcoCaseInsensitive),
                        records, matches);
    default:
      return false;
  }
}
