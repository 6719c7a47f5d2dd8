#include "FormerRecords.h"

#include <algorithm>
#include <string>
#include <unordered_map>

#include "TableComparison.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

FormerRecords::FormerRecords(TcxCustomDataController& data, std::vector<int> records)
    : rows_(TcxFormerRecord::TableOf(data)), places_(std::move(records)) {}

std::vector<int> FormerRecords::Find(TcxCustomDataController& data) const {
  std::vector<int> found(places_.size(), -1);
  const Rows now = TcxFormerRecord::TableOf(data);
  if (rows_.empty() || now.empty() || rows_[0].empty() || rows_[0].size() != now[0].size())
    return found;
  if (FindBesideChange(now, found)) return found;
  found = FindByNames(now);
  return found.empty() ? Compare(now) : found;
}

// Mostly all is as it was, or some have come or gone in one place.
bool FormerRecords::FindBesideChange(const Rows& now, std::vector<int>& found) const {
  const auto isSame = [](const std::vector<Variant>& a, const std::vector<Variant>& b) {
    return std::ranges::equal(a, b, VarEqualsOrBlank);
  };
  const auto count = std::ssize(rows_);
  const auto added = std::ssize(now) - count;
  const auto above = std::ranges::mismatch(rows_, now, isSame).in1 - rows_.begin();
  const auto below =
      std::mismatch(rows_.rbegin(), rows_.rend(), now.rbegin(), now.rend(), isSame).first -
      rows_.rbegin();
  const auto others = std::min(count, count + added) - above - below;
  // Of some that are alike nobody knows which has gone.
  const auto unsure = added >= 0 ? 0 : std::max<std::ptrdiff_t>(-others, 0);
  bool isKnown = true;
  std::ranges::transform(places_, found.begin(), [&](int place) {
    if (place < above - unsure) return place;
    if (place >= count - below + unsure) return place + static_cast<int>(added);
    isKnown &= others <= 0;
    return -1;
  });
  return isKnown;
}

namespace {

// Where each value of a column stands. None where two are alike, or the column only counts the
// rows.
std::unordered_map<std::string, int> NamesIn(const std::vector<std::vector<Variant>>& rows,
                                             std::size_t item) {
  std::unordered_map<std::string, int> names;
  bool isCounter = true;
  for (int row = 0; row < std::ssize(rows); ++row) {
    const Variant& value = rows[row][item];
    if (value.IsArray() || VarEqualsOrBlank(value, {})) return {};
    if (!names.emplace(value.ToText(), row).second) return {};
    isCounter &= value.ToText() == std::to_string(row + 1);
  }
  return isCounter ? decltype(names)() : names;
}

}  // namespace

// A number or a name tells who is who, whatever else is new. Prices and ranks change hands: where
// columns disagree, none is believed.
std::vector<int> FormerRecords::FindByNames(const Rows& now) const {
  std::vector<int> found;
  const auto half = std::min(std::ssize(rows_), std::ssize(now)) / 2;
  for (std::size_t item = 0; item < rows_[0].size(); ++item) {
    const auto names = NamesIn(now, item);
    const auto placeOf = [&](const std::string& name) {
      const auto place = names.find(name);
      return place == names.end() ? -1 : place->second;
    };
    const auto former = NamesIn(rows_, item);
    const auto same =
        std::ranges::count_if(former, [&](const auto& name) { return placeOf(name.first) >= 0; });
    if (same <= half) continue;  // of measured values some are alike
    std::vector<int> named;
    for (const int place : places_)
      named.push_back(place < 0 ? -1 : placeOf(rows_[place][item].ToText()));
    if (!found.empty() && found != named) return {};
    found = std::move(named);
  }
  return found;
}

std::vector<int> FormerRecords::Compare(const Rows& now) const {
  const int one = std::ranges::max(places_);
  TcxFormerRecord former{.record = one,
                         .count = static_cast<int>(rows_.size()),
                         .values = rows_[one],
                         .before = rows_[one],
                         .others = rows_};
  former.others.erase(former.others.begin() + one);
  const std::vector<int> all = TableComparison(former, now).FindAll();
  std::vector<int> found;
  for (const int place : places_) found.push_back(place < 0 ? -1 : all[place]);
  return found;
}
