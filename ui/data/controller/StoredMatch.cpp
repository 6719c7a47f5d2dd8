#include "StoredMatch.h"

#include <cmath>
#include <limits>

#include "DataRoutines.h"
#include "StoredText.h"

namespace {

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

// `matchEach` tries a test of a value's place on every record.
template <class Stored, class MatchEach>
bool MatchNumbers(const FilterRange& range, MatchEach matchEach) {
  using Number = std::conditional_t<std::is_floating_point_v<Stored>, double, std::int64_t>;
  Number low;
  Number high;
  if (!NumberBounds(range, low, high)) return false;
  matchEach([&](const void* place) {
    const auto value = ValueAt<Stored>(place);
    return (value >= low && value <= high) != range.inverted;
  });
  return true;
}

template <class MatchEach>
bool MatchTexts(const FilterRange& range, bool ignoresCase, MatchEach matchEach) {
  const auto isText = [](const auto& bound) { return !bound || bound->Code() == varString; };
  if (!isText(range.low) || !isText(range.high)) return false;
  const std::string_view low = range.low ? range.low->RawText() : std::string_view();
  const std::string_view high = range.high ? range.high->RawText() : std::string_view();
  std::string upper;
  matchEach([&](const void* place) {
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
  const TcxValueDef::Column column = storage.ColumnOf(definition);
  const auto matchEach = [&](auto test) {
    for (std::size_t i = 0; i < records.size(); ++i) {
      const void* place = column.Place(records[i]);
      matches[i] = place ? test(place) : nullMatches;
    }
  };
  const StoredKind kind = definition.Operations()->Kind();
  if (kind != StoredKind::Text)
    return WithNumber(
        kind, [&]<class Stored>(Stored) { return MatchNumbers<Stored>(*range, matchEach); });
  // An empty text may count as Null.
  return !options.Has(fcoSoftNull) &&
         MatchTexts(*range, options.Has(fcoCaseInsensitive), matchEach);
}
