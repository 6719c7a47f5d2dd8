#include "TcxFormerRecord.h"

#include <algorithm>

#include "TableComparison.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

void TcxFormerRecord::RememberOthers(TcxCustomDataController& data, TcxRecordIndex self) {
  others.reserve(data.GetRecordCount());
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    if (other != self) others.push_back(ValuesOf(data, other));
}

TcxFormerRecord::Match TcxFormerRecord::Find(TcxCustomDataController& data) const {
  if (data.GetItemCount() == 0 || std::ssize(values) != data.GetItemCount()) return {};
  // Most tables are read again as they were, also long ones.
  if (record >= 0 && record < count && data.GetRecordCount() == count &&
      std::ranges::equal(ValuesOf(data, record), values, VarEqualsOrBlank))
    return {record, true};
  std::vector<std::vector<Variant>> now;
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    now.push_back(ValuesOf(data, other));
  const TableComparison table(*this, now);
  // Whatever a handler makes of the row that it hears of.
  if (isTold && table.Left().size() == 1 && data.GetRecordCount() == count)
    return {table.Left()[0], true};

  const int found = table.FindMostAlike();
  if (found < 0) return {};
  return {found, table.IsSame(found)};
}

std::vector<Variant> TcxFormerRecord::ValuesOf(TcxCustomDataController& data,
                                               TcxRecordIndex record) {
  std::vector<Variant> values;
  values.reserve(data.GetItemCount());
  for (int item = 0; item < data.GetItemCount(); ++item)
    values.push_back(data.GetValue(record, item));
  return values;
}
