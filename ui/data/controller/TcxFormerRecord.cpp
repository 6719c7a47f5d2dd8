#include "TcxFormerRecord.h"

#include <algorithm>

#include "IndexIn.h"
#include "TableComparison.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

void TcxFormerRecord::RememberOthers(TcxCustomDataController& data, TcxRecordIndex self) {
  others.reserve(data.GetRecordCount());
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    if (other != self) others.push_back(ValuesOf(data, other));
}

TcxFormerRecord::Match TcxFormerRecord::Find(TcxCustomDataController& data,
                                             TcxRecordIndex chosen) const {
  if (data.GetItemCount() == 0 || std::ssize(values) != data.GetItemCount()) return {};
  if (chosen >= 0 && std::ranges::equal(ValuesOf(data, chosen), values, VarEqualsOrBlank))
    return {chosen, true};
  std::vector<std::vector<Variant>> now = TableOf(data);
  if (IsSame(now)) return {record, true};  // as most tables are, also long ones
  const TableComparison table(*this, now);
  // Whatever a handler makes of the row that it hears of.
  if (isTold && table.Left().size() == 1 && data.GetRecordCount() == count)
    return {table.Left()[0], true};

  const int found = table.FindMostAlike();
  if (found < 0) return {};
  if (chosen >= 0 && table.IsSame(chosen)) return {chosen, true};
  const bool isSame = table.IsSame(found);
  if (chosen == found) return {found, isSame, true};
  if (chosen < 0 || isSame) return {found, isSame, table.IsCertain(found)};
  now.erase(now.begin() + found);
  const int next = TableComparison(*this, now).FindMostAlike();
  if (next == chosen - (chosen > found)) return {chosen, false, true};
  return {found, false, table.IsCertain(found)};
}

bool TcxFormerRecord::IsNamed(TcxCustomDataController& data, TcxRecordIndex chosen) const {
  if (values.empty() || !VarEqualsSafe(data.GetValue(chosen, 0), values[0])) return false;
  return Contains(TableComparison(*this, TableOf(data)).Left(), int{chosen});
}

bool TcxFormerRecord::IsSame(std::span<const std::vector<Variant>> table) const {
  if (record < 0 || std::ssize(table) != count || std::ssize(others) != count - 1) return false;
  const auto isSame = [](const std::vector<Variant>& a, const std::vector<Variant>& b) {
    return std::ranges::equal(a, b, VarEqualsOrBlank);
  };
  return isSame(values, table[record]) &&
         std::ranges::equal(std::span(others).first(record), table.first(record), isSame) &&
         std::ranges::equal(std::span(others).subspan(record), table.subspan(record + 1), isSame);
}

std::vector<std::vector<Variant>> TcxFormerRecord::TableOf(TcxCustomDataController& data) {
  std::vector<std::vector<Variant>> table;
  for (TcxRecordIndex record = 0; record < data.GetRecordCount(); ++record)
    table.push_back(ValuesOf(data, record));
  return table;
}

std::vector<Variant> TcxFormerRecord::ValuesOf(TcxCustomDataController& data,
                                               TcxRecordIndex record) {
  std::vector<Variant> values;
  values.reserve(data.GetItemCount());
  for (int item = 0; item < data.GetItemCount(); ++item)
    values.push_back(data.GetValue(record, item));
  return values;
}
