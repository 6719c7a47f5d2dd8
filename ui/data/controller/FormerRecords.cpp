#include "FormerRecords.h"

#include <algorithm>

#include "TableComparison.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

FormerRecords::FormerRecords(TcxCustomDataController& data, std::vector<int> records)
    : rows_(RowsOf(data)), places_(std::move(records)) {}

FormerRecords::Rows FormerRecords::RowsOf(TcxCustomDataController& data) {
  Rows rows(data.GetRecordCount());
  for (int record = 0; record < data.GetRecordCount(); ++record)
    rows[record] = TcxFormerRecord::ValuesOf(data, record);
  return rows;
}

std::vector<int> FormerRecords::Find(TcxCustomDataController& data) const {
  std::vector<int> found(places_.size(), -1);
  const Rows now = RowsOf(data);
  if (rows_.empty() || now.empty() || rows_[0].empty() || rows_[0].size() != now[0].size())
    return found;
  return FindBesideChange(now, found) ? found : Compare(now);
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
