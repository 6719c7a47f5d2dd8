#include "TcxFormerRecord.h"

#include "Numbers.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

// Of those that are alike nobody knows which.
template <class F>
static TcxRecordIndex OnlyRecord(int count, F isIt) {
  TcxRecordIndex found = -1;
  for (TcxRecordIndex record = 0; record < count; ++record) {
    if (!isIt(record)) continue;
    if (found >= 0) return -1;
    found = record;
  }
  return found;
}

// The first column has the rows' numbers, which say nothing of a record that has moved.
bool TcxFormerRecord::AreNumbered(TcxCustomDataController& data) const {
  int number;
  if (values.size() < 2 || values[0].IsArray() || !TryStrToInt(values[0].ToText(), number))
    return false;
  const auto isNumbered = [&](TcxRecordIndex other) {
    return data.GetValue(other, 0).ToText() == std::to_string(number + other - record);
  };
  return isNumbered(0) && isNumbered(data.GetRecordCount() - 1);
}

TcxRecordIndex TcxFormerRecord::FindSame(TcxCustomDataController& data) const {
  if (values.empty() || std::ssize(values) != data.GetItemCount()) return -1;
  const int first = AreNumbered(data) ? 1 : 0;
  const auto isSame = [&](TcxRecordIndex other) {
    for (int i = first; i < std::ssize(values); ++i) {
      const Variant value = data.GetValue(other, i);
      if (!VarEqualsSafe(value, values[i]) && !VarEqualsSafe(value, before[i])) return false;
    }
    return true;
  };
  const int now = data.GetRecordCount();
  if (record >= 0 && record < now && isSame(record)) return record;
  return OnlyRecord(now, isSame);
}

TcxRecordIndex TcxFormerRecord::FindByName(TcxCustomDataController& data) const {
  if (values.empty() || std::ssize(values) != data.GetItemCount()) return -1;
  const int now = data.GetRecordCount();
  if (now != count && AreNumbered(data)) return -1;
  return OnlyRecord(
      now, [&](TcxRecordIndex other) { return VarEqualsSafe(data.GetValue(other, 0), values[0]); });
}
