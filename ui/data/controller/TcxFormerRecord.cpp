#include "TcxFormerRecord.h"

#include <algorithm>

#include "Numbers.h"
#include "TcxCustomDataController.h"
#include "Text.h"
#include "cxVariants.h"

namespace {

// A program may write what somebody enters with a capital, or without the blanks around it.
bool IsSameEntry(const Variant& a, const Variant& b) {
  return VarEqualsOrBlank(a, b) ||
         (a.IsText() && b.IsText() && AnsiSameText(Trim(a.ToText()), Trim(b.ToText())));
}

}  // namespace

// As the program writes it, if the text itself is nowhere. Where rows have gone, it may be
// another's.
Variant TcxFormerRecord::Written(TcxCustomDataController& data, int item) const {
  Variant written = values[item];
  if (!written.IsText() || data.GetRecordCount() < count) return written;
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other) {
    const Variant value = data.GetValue(other, item);
    if (VarEqualsOrBlank(value, values[item])) return values[item];
    if (IsSameEntry(value, values[item])) written = value;
  }
  return written;
}

bool TcxFormerRecord::Has(TcxCustomDataController& data, TcxRecordIndex other, int item) const {
  const Variant value = data.GetValue(other, item);
  return VarEqualsOrBlank(value, values[item]) || VarEqualsOrBlank(value, before[item]);
}

int TcxFormerRecord::Likeness(TcxCustomDataController& data, TcxRecordIndex other) const {
  int alike = 0;
  for (int item = 0; item < std::ssize(values); ++item) alike += Has(data, other, item);
  return alike;
}

int TcxFormerRecord::CountNamesakes(TcxCustomDataController& data) const {
  // The program may already have given a new one the rest.
  const auto isOpen = [&](int item) {
    return editState.Has(desInserting) && VarEqualsOrBlank(values[item], Variant::Null());
  };
  const auto isNamesake = [&](TcxRecordIndex other) {
    for (int item = 0; item < std::ssize(values); ++item)
      if (!isOpen(item) && !Has(data, other, item) &&
          !IsSameEntry(data.GetValue(other, item), values[item]))
        return false;
    return true;
  };
  int count = 0;
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other) count += isNamesake(other);
  return count;
}

std::vector<Variant> TcxFormerRecord::Beside(TcxCustomDataController& data, TcxRecordIndex self) {
  std::vector<Variant> values;
  for (const int other : {self - 1, self + 1})
    for (int item = 0; item < data.GetItemCount(); ++item)
      if (other >= 0 && other < data.GetRecordCount()) values.push_back(data.GetValue(other, item));
  return values;
}

// Between others it may be the next one, which has moved up.
bool TcxFormerRecord::IsRewritten(TcxCustomDataController& data) const {
  return isTold && record >= 0 && data.GetRecordCount() == count &&
         CountNamesakes(data) <= namesakes && Likeness(data, record) == std::ssize(values) - 1 &&
         std::ranges::equal(Beside(data, record), beside, VarEqualsOrBlank);
}

TcxFormerRecord::Match TcxFormerRecord::Find(TcxCustomDataController& data) const {
  const int items = data.GetItemCount();
  if (items == 0 || std::ssize(values) != items) return {};
  if (IsRewritten(data)) return {record, true};
  // All of its namesakes may be there but itself.
  if (namesakes > 0 && CountNamesakes(data) <= namesakes) return {};
  TcxFormerRecord written = *this;
  for (int item = 0; item < items; ++item) written.values[item] = Written(data, item);
  return written.FindMostAlike(data);
}

TcxFormerRecord::Match TcxFormerRecord::FindMostAlike(TcxCustomDataController& data) const {
  const int items = data.GetItemCount();
  const int now = data.GetRecordCount();
  const auto likeness = [&](TcxRecordIndex other) { return Likeness(data, other); };
  if (record >= 0 && record < now && likeness(record) == items) return {record, true};
  // A number may be the row's, then another record has it now. A new one gets its own when it is
  // stored.
  int number;
  const bool isNew = values[0].IsNull();
  const bool isNumbered =
      items > 1 && (isNew ? now >= count && !std::ranges::all_of(values, &Variant::IsNull)
                          : !values[0].IsArray() && TryStrToInt(values[0].ToText(), number));

  Match named;
  int most = 0;
  std::vector<TcxRecordIndex> moved;  // those that are alike but for the number
  for (TcxRecordIndex other = 0; other < now; ++other) {
    const bool isNamed = Has(data, other, 0);
    if (!isNamed && !isNumbered) continue;
    const int alike = likeness(other);
    if (!isNamed) {
      if (alike == items - 1) moved.push_back(other);
      continue;
    }
    if (alike > most)
      named = {other, alike == items, alike > 1 || alike == items};
    else if (alike == most)
      named = {};  // nobody knows which
    most = std::max(most, alike);
  }
  const bool isTwin = hadTwin && (now == count || editState.Has(desInserting));
  if (most < items && moved.size() == 1 && !isTwin) {
    // Or it has kept its number, and the rest has changed.
    const bool isPushed = now != count && moved[0] - record == now - count;
    return most == 0 || isNew || isPushed ? Match{moved[0], true} : Match();
  }
  // A number alone says nothing where rows have come or gone.
  return isNumbered && most == 1 && now != count ? Match() : named;
}

bool TcxFormerRecord::HasTwin(TcxCustomDataController& data, TcxRecordIndex self) const {
  const auto isTwin = [&](TcxRecordIndex other) {
    for (int item = 1; item < std::ssize(values); ++item)
      if (!Has(data, other, item)) return false;
    return other != self;
  };
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    if (isTwin(other)) return true;
  return false;
}
