#include "TcxFormerRecord.h"

#include <algorithm>

#include "Numbers.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

TcxFormerRecord::Match TcxFormerRecord::Find(TcxCustomDataController& data,
                                             TcxRecordIndex place) const {
  const int items = data.GetItemCount();
  const int now = data.GetRecordCount();
  const bool wasEmpty = std::ranges::all_of(values, &Variant::IsNull);
  if (std::ssize(values) != items || (place >= 0 && wasEmpty && !editState.Has(desInserting)))
    return {place};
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
  // A number may be the row's: then another record has it now.
  int number;
  const bool isNumber =
      items > 1 && !values[0].IsArray() && TryStrToInt(values[0].ToText(), number);
  if (place >= 0 && has(place, 0) && (!isNumber || now == count)) return {place};

  TcxRecordIndex named = place;
  int most = place < 0 ? 0 : likeness(place);
  std::vector<TcxRecordIndex> moved;
  for (TcxRecordIndex other = 0; other < now; ++other) {
    if (!has(other, 0)) {
      if (isNumber && other != place && hasAllOthers(other)) moved.push_back(other);
      continue;
    }
    const int alike = likeness(other);
    if (alike > most)
      named = other;
    else if (alike == most && named != place)
      named = -1;  // nobody knows which
    most = std::max(most, alike);
  }
  if (most == items) return {named, named >= 0};
  if (moved.size() == 1) return most > 0 ? Match{} : Match{moved[0], true};
  if (isNumber && most == 1 && now != count) return {};
  if (values[0].IsNull()) named = place;
  // Of the only one somebody may have changed the name.
  if (named == place && most == 0 && now > 1) return {};
  return {named, false, most > 1};
}
