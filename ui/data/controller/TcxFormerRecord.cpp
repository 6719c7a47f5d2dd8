#include "TcxFormerRecord.h"

#include "TcxCustomDataController.h"
#include "cxVariants.h"

// Of those that are alike nobody knows which, unless one stands where it stood.
TcxRecordIndex TcxFormerRecord::FindBy(TcxCustomDataController& data, std::size_t items) const {
  const auto isSame = [&](TcxRecordIndex other) {
    for (std::size_t i = 0; i < items; ++i) {
      const Variant value = data.GetValue(other, static_cast<int>(i));
      if (!VarEqualsSafe(value, values[i]) && !VarEqualsSafe(value, before[i])) return false;
    }
    return true;
  };
  const int count = data.GetRecordCount();
  if (items == values.size() && record < count && isSame(record)) return record;
  TcxRecordIndex found = -1;
  for (TcxRecordIndex other = 0; other < count; ++other) {
    if (!isSame(other)) continue;
    if (found >= 0) return -1;
    found = other;
  }
  return found;
}

TcxRecordIndex TcxFormerRecord::Find(TcxCustomDataController& data) const {
  if (values.empty() || std::ssize(values) != data.GetItemCount()) return -1;
  const TcxRecordIndex found = FindBy(data, values.size());
  // The others may show how things are now.
  return found >= 0 || isNew ? found : FindBy(data, 1);
}
