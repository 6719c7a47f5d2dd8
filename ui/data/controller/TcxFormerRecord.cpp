#include "TcxFormerRecord.h"

#include <algorithm>
#include <ranges>
#include <string>
#include <unordered_set>

#include "IndexIn.h"
#include "Numbers.h"
#include "TcxCustomDataController.h"
#include "Text.h"
#include "cxVariants.h"

namespace {

// A program may write a name with a capital, or without the blanks around it.
bool IsWrittenAs(const Variant& name, const Variant& entered) {
  return name.IsText() && entered.IsText() && !VarEqualsOrBlank(name, entered) &&
         AnsiSameText(Trim(name.ToText()), Trim(entered.ToText()));
}

}  // namespace

bool TcxFormerRecord::Has(TcxCustomDataController& data, TcxRecordIndex other, int item) const {
  const Variant value = data.GetValue(other, item);
  return VarEqualsOrBlank(value, values[item]) || VarEqualsOrBlank(value, before[item]);
}

bool TcxFormerRecord::HasKept(TcxCustomDataController& data) const {
  return std::ranges::equal(ValuesOf(data, record), values, VarEqualsOrBlank);
}

int TcxFormerRecord::Likeness(TcxCustomDataController& data, TcxRecordIndex other) const {
  int alike = 0;
  for (int item = 0; item < std::ssize(values); ++item) alike += Has(data, other, item);
  return alike;
}

bool TcxFormerRecord::HasAllButOne(TcxCustomDataController& data, TcxRecordIndex other) const {
  // Two folders without a size have nothing in common.
  bool isAlike = false;
  for (int item = 0; item < std::ssize(values); ++item)
    isAlike |= !VarEqualsOrBlank(values[item], Variant()) && Has(data, other, item);
  return isAlike && Likeness(data, other) + 1 >= std::ssize(values);
}

std::vector<Variant> TcxFormerRecord::ValuesOf(TcxCustomDataController& data,
                                               TcxRecordIndex record) {
  std::vector<Variant> values;
  values.reserve(data.GetItemCount());
  for (int item = 0; item < data.GetItemCount(); ++item)
    values.push_back(data.GetValue(record, item));
  return values;
}

void TcxFormerRecord::RememberOthers(TcxCustomDataController& data, TcxRecordIndex self) {
  others.reserve(data.GetRecordCount());
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    if (other != self) others.push_back(ValuesOf(data, other));
}

std::vector<TcxRecordIndex> TcxFormerRecord::FindAllButOthers(TcxCustomDataController& data) const {
  const auto textOf = [](const std::vector<Variant>& values) {
    std::string text;
    for (const Variant& value : values) {
      if (!value.IsArray()) text += value.ToText();
      text += '\0';
    }
    return text;
  };
  std::unordered_set<std::string> texts;
  for (const auto& values : others) texts.insert(textOf(values));
  std::vector<TcxRecordIndex> left;
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    if (!texts.contains(textOf(ValuesOf(data, other)))) left.push_back(other);
  if (left.empty() && record >= 0 && data.GetRecordCount() == count)
    left.push_back(FindAmongTwins(data));
  return left;
}

// It is like another one. Sorting leaves them in their order; else it is in its place.
TcxRecordIndex TcxFormerRecord::FindAmongTwins(TcxCustomDataController& data) const {
  const auto isTwin = [&](const std::vector<Variant>& other) {
    return std::ranges::equal(other, values, VarEqualsOrBlank);
  };
  auto before = std::ranges::count_if(others | std::views::take(int{record}), isTwin);
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    if (isTwin(ValuesOf(data, other)) && before-- == 0) return other;
  return record;
}

bool TcxFormerRecord::AreOthersThere(TcxCustomDataController& data) const {
  const int left = std::ssize(FindAllButOthers(data));
  return !others.empty() && data.GetRecordCount() - left >= std::ssize(others);
}

TcxFormerRecord::Match TcxFormerRecord::Find(TcxCustomDataController& data) const {
  if (data.GetItemCount() == 0 || std::ssize(values) != data.GetItemCount()) return {};
  if (record >= 0 && record < data.GetRecordCount() && HasKept(data)) return {record, true};
  const std::vector<TcxRecordIndex> left = FindAllButOthers(data);
  // A handler may make another one of the record that it hears of, and sort it in.
  if (left.size() == 1 && data.GetRecordCount() == count &&
      (isTold || (isJustChosen && HasAllButOne(data, left[0])) ||
       IsWrittenAs(data.GetValue(left[0], 0), values[0])))
    return {left[0], true};
  return FindMostAlike(data, left);
}

TcxFormerRecord::Match TcxFormerRecord::FindMostAlike(
    TcxCustomDataController& data, const std::vector<TcxRecordIndex>& left) const {
  const int items = data.GetItemCount();
  const int now = data.GetRecordCount();
  const auto likeness = [&](TcxRecordIndex other) { return Likeness(data, other); };
  if (Contains(left, record) && likeness(record) == items) return {record, true};
  // A number may be the row's, then another record has it now. A new one gets its own when it is
  // stored.
  int number;
  const bool isNew = values[0].IsNull();
  const bool isNumbered =
      items > 1 && (isNew ? now >= count && !std::ranges::all_of(values, &Variant::IsNull)
                          : !values[0].IsArray() && TryStrToInt(values[0].ToText(), number));

  // Where all others are still there the rest is new, but for the one that has just been chosen.
  const bool areOthersThere = !others.empty() && std::ssize(left) == now - count + 1;
  Match named;
  int most = 0;
  std::vector<TcxRecordIndex> moved;  // those that are alike but for the number
  for (const TcxRecordIndex other : left) {
    const bool isNamed =
        Has(data, other, 0) || (isJustChosen && areOthersThere && HasAllButOne(data, other));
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
  if (most < items && moved.size() == 1) {
    // Or it has kept its number, and the rest has changed.
    const bool isPushed = now != count && moved[0] - record == now - count;
    return most == 0 || isNew || isPushed ? Match{moved[0], true} : Match();
  }
  // A number alone says nothing where rows have come or gone.
  return isNumbered && most == 1 && now != count ? Match() : named;
}
