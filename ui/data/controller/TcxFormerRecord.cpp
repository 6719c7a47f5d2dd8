#include "TcxFormerRecord.h"

#include <algorithm>

#include "Numbers.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

bool TcxFormerRecord::Has(TcxCustomDataController& data, TcxRecordIndex other, int item) const {
  const Variant value = data.GetValue(other, item);
  return VarEqualsOrBlank(value, values[item]) || VarEqualsOrBlank(value, before[item]);
}

int TcxFormerRecord::Likeness(TcxCustomDataController& data, TcxRecordIndex other) const {
  int alike = 0;
  for (int item = 0; item < std::ssize(values); ++item) alike += Has(data, other, item);
  return alike;
}

void TcxFormerRecord::RememberOthers(TcxCustomDataController& data, TcxRecordIndex self) {
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other) {
    if (other == self) continue;
    others.emplace_back();
    for (int item = 0; item < data.GetItemCount(); ++item)
      others.back().push_back(data.GetValue(other, item));
  }
}

bool TcxFormerRecord::WasBeside(TcxCustomDataController& data, TcxRecordIndex other,
                                const std::vector<Variant>& former) const {
  for (int item = 0; item < std::ssize(former); ++item)
    if (!VarEqualsOrBlank(data.GetValue(other, item), former[item])) return false;
  return true;
}

TcxFormerRecord::Match TcxFormerRecord::Find(TcxCustomDataController& data) const {
  if (data.GetItemCount() == 0 || std::ssize(values) != data.GetItemCount()) return {};
  const int place = FindBesideOthers(data);
  return place < 0 ? FindMostAlike(data) : Match{place, true};
}

// A handler may make another record of the one that it hears of, and sort it in.
int TcxFormerRecord::FindBesideOthers(TcxCustomDataController& data) const {
  const int most = static_cast<int>(std::ssize(others));
  if (!isTold || most != count - 1 || data.GetRecordCount() != count) return -1;
  int place = 0;
  while (place < most && WasBeside(data, place, others[place])) ++place;
  for (int i = place; i < most; ++i)
    if (!WasBeside(data, i + 1, others[i])) return -1;
  // Of equal ones it is where it was.
  while (place > record && WasBeside(data, place, others[place - 1])) --place;
  return place;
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
    if (std::ranges::any_of(others,
                            [&](const auto& former) { return WasBeside(data, other, former); }))
      continue;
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
