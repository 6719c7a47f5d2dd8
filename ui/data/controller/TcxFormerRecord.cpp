#include "TcxFormerRecord.h"

#include <algorithm>

#include "Numbers.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

TcxFormerRecord::Match TcxFormerRecord::Find(TcxCustomDataController& data) const {
  const int items = data.GetItemCount();
  const int now = data.GetRecordCount();
  if (std::ssize(values) != items) return {};
  const auto has = [&](TcxRecordIndex other, int item) {
    const Variant value = data.GetValue(other, item);
    return VarEqualsSafe(value, values[item]) || VarEqualsSafe(value, before[item]);
  };
  const auto likeness = [&](TcxRecordIndex other) {
    int alike = 0;
    for (int item = 0; item < items; ++item) alike += has(other, item);
    return alike;
  };
  const auto hasAllOthers = [&](TcxRecordIndex other) {
    int item = 1;
    while (item < items && has(other, item)) ++item;
    return item == items;
  };
  if (record >= 0 && record < now && likeness(record) == items) return {record, true};
  // A new record gets its number when it is stored.
  const auto hasWhatWasThere = [&](TcxRecordIndex other) {
    int item = 1;
    while (item < items && (has(other, item) ||
                            (values[item].IsNull() && data.GetDisplayText(other, item).empty())))
      ++item;
    return item == items;
  };
  const bool isEmpty = std::ranges::all_of(values, &Variant::IsNull);
  if (now >= count && !isEmpty && values[0].IsNull()) {
    std::vector<TcxRecordIndex> filled;
    for (TcxRecordIndex other = 0; other < now; ++other)
      if (hasWhatWasThere(other)) filled.push_back(other);
    if (filled.size() == 1) return {filled[0], true};
  }
  // A number may be the row's: then another record has it now.
  int number;
  const bool isNumber =
      items > 1 && !values[0].IsArray() && TryStrToInt(values[0].ToText(), number);

  TcxRecordIndex named = -1;
  int most = 0;
  std::vector<TcxRecordIndex> moved;
  for (TcxRecordIndex other = 0; other < now; ++other) {
    if (!has(other, 0)) {
      if (isNumber && hasAllOthers(other)) moved.push_back(other);
      continue;
    }
    const int alike = likeness(other);
    if (alike > most)
      named = other;
    else if (alike == most)
      named = -1;  // nobody knows which
    most = std::max(most, alike);
  }
  if (most == items) return {named, named >= 0};
  if (moved.size() == 1) {
    // Or it has kept its number, and the rest has changed.
    const bool isPushed = now != count && moved[0] - record == now - count;
    return most == 0 || isPushed ? Match{moved[0], true} : Match{};
  }
  if (isNumber && most == 1 && now != count) return {};
  return {named, false, most > 1};
}
