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
    return VarEqualsSafe(value, values[item]) || VarEqualsSafe(value, before[item]) ||
           (values[item].IsNull() && data.GetDisplayText(other, item).empty());
  };
  const auto likeness = [&](TcxRecordIndex other) {
    int alike = 0;
    for (int item = 0; item < items; ++item) alike += has(other, item);
    return alike;
  };
  if (record >= 0 && record < now && likeness(record) == items) return {record, true};
  // A number may be the row's, then another record has it now. A new one gets its own when it is
  // stored.
  int number;
  const bool isNumbered =
      items > 1 &&
      (values[0].IsNull() ? now >= count && !std::ranges::all_of(values, &Variant::IsNull)
                          : !values[0].IsArray() && TryStrToInt(values[0].ToText(), number));

  Match found;
  int most = 0;
  for (TcxRecordIndex other = 0; other < now; ++other) {
    const bool isNamed = has(other, 0);
    if (!isNamed && !isNumbered) continue;
    const int alike = likeness(other);
    if (!isNamed && alike < items - 1) continue;
    const bool isSame = !isNamed || alike == items;
    // Where none has come or gone, the one with its number may be it as well.
    const int weight = isNamed ? 2 * alike : now == count ? 2 : 2 * alike + 1;
    if (weight > most)
      found = {other, isSame, isSame || alike > 1};
    else if (weight == most)
      found = {};  // nobody knows which
    most = std::max(most, weight);
  }
  // A number alone says nothing where rows have come or gone.
  return isNumbered && most == 2 && now != count ? Match() : found;
}
