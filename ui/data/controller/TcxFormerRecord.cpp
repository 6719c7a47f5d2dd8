#include "TcxFormerRecord.h"

#include <algorithm>
#include <ranges>
#include <string>
#include <unordered_map>

#include "IndexIn.h"
#include "Numbers.h"
#include "TcxCustomDataController.h"
#include "Text.h"
#include "cxVariants.h"

namespace {

// A program may write a text with a capital, or without the blanks around it.
bool IsWrittenAs(const Variant& text, const Variant& entered) {
  return text.IsText() && entered.IsText() &&
         AnsiSameText(Trim(text.ToText()), Trim(entered.ToText()));
}

std::string TextOf(const std::vector<Variant>& values, int items) {
  std::string text;
  for (const Variant& value : values | std::views::take(items)) {
    if (!value.IsArray()) text += value.ToText();
    text += '\0';
  }
  return text;
}

}  // namespace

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
  const std::vector<TcxRecordIndex> left = FindAllButOthers(data, data.GetItemCount());
  // A handler may make another one of the record that it hears of, and sort it in.
  if (isTold && left.size() == 1 && data.GetRecordCount() == count) return {left[0], true};
  return FindMostAlike(data, left);
}

// By their first `items` values. Of some that are alike it keeps its place among them.
std::vector<TcxRecordIndex> TcxFormerRecord::FindAllButOthers(TcxCustomDataController& data,
                                                              int items) const {
  struct Alike {
    int before = 0;  // others that stood before it
    int more = 0;    // than there were others
  };
  std::unordered_map<std::string, Alike> rows;
  for (int other = 0; other < std::ssize(others); ++other) {
    Alike& alike = rows[TextOf(others[other], items)];
    alike.before += other < record;
    --alike.more;
  }
  std::vector<Alike*> now;
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other) {
    now.push_back(&rows[TextOf(ValuesOf(data, other), items)]);
    ++now.back()->more;
  }
  std::vector<TcxRecordIndex> left;
  for (TcxRecordIndex other = 0; other < data.GetRecordCount(); ++other)
    if (now[other]->before-- <= 0 && now[other]->more-- > 0) left.push_back(other);
  return left;
}

TcxFormerRecord::Match TcxFormerRecord::FindMostAlike(
    TcxCustomDataController& data, const std::vector<TcxRecordIndex>& left) const {
  const int items = data.GetItemCount();
  const int now = data.GetRecordCount();
  if (Contains(left, record) && Likeness(data, record) == items) return {record, true};
  // An empty one elsewhere may be any, unless it is among the same others.
  const auto isEmpty = [](const std::vector<Variant>& row) {
    return std::ranges::all_of(row,
                               [](const Variant& v) { return VarEqualsOrBlank(v, Variant()); });
  };
  const bool hasOthers =
      now - std::ssize(left) == std::ssize(others) && !std::ranges::all_of(others, isEmpty);
  if (!hasOthers && isEmpty(values)) return {};
  // A number may be the row's, then another record has it now. A new one gets its own when it is
  // stored.
  int number;
  const bool isNew = values[0].IsNull();
  const bool isNumbered =
      items > 1 && (isNew ? now >= count && !std::ranges::all_of(values, &Variant::IsNull)
                          : !values[0].IsArray() && TryStrToInt(values[0].ToText(), number));

  // Its name may be what has changed, if the others are there. Around a press they may have other
  // values, a sum or a time, but keep their names.
  const std::vector<TcxRecordIndex> rest = isPressed ? FindAllButOthers(data, 1) : left;
  const bool areOthersThere =
      now - std::ssize(rest) == std::ssize(others) && (!others.empty() || count == 1);
  const auto isRenamed = [&](TcxRecordIndex other) {
    if (!areOthersThere || !Contains(rest, other) || !HasAllButOne(data, other)) return false;
    return (isPressed && now == count) || (isJustChosen && IsState(data.GetValue(other, 0)));
  };
  Match named;
  int most = 0;
  std::vector<TcxRecordIndex> moved;  // those that are alike but for the number
  for (const TcxRecordIndex other : left) {
    const bool isNamed = Has(data, other, 0) || isRenamed(other);
    if (!isNamed && !isNumbered) continue;
    const int alike = Likeness(data, other);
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

bool TcxFormerRecord::HasAllButOne(TcxCustomDataController& data, TcxRecordIndex other) const {
  // Two folders without a size have nothing in common.
  bool isAlike = false;
  for (int item = 0; item < std::ssize(values); ++item)
    isAlike |= !VarEqualsOrBlank(values[item], Variant()) && Has(data, other, item);
  return isAlike && Likeness(data, other) + 1 >= std::ssize(values);
}

// Others have it, too, or the former one: a mail is read. Another name is another folder's.
bool TcxFormerRecord::IsState(const Variant& first) const {
  return std::ranges::any_of(others, [&](const std::vector<Variant>& other) {
    return VarEqualsOrBlank(other[0], first) || VarEqualsOrBlank(other[0], values[0]);
  });
}

int TcxFormerRecord::Likeness(TcxCustomDataController& data, TcxRecordIndex other) const {
  int alike = 0;
  for (int item = 0; item < std::ssize(values); ++item) alike += Has(data, other, item);
  return alike;
}

bool TcxFormerRecord::Has(TcxCustomDataController& data, TcxRecordIndex other, int item) const {
  const Variant value = data.GetValue(other, item);
  return VarEqualsOrBlank(value, values[item]) || VarEqualsOrBlank(value, before[item]) ||
         IsWrittenAs(value, values[item]);
}

std::vector<Variant> TcxFormerRecord::ValuesOf(TcxCustomDataController& data,
                                               TcxRecordIndex record) {
  std::vector<Variant> values;
  values.reserve(data.GetItemCount());
  for (int item = 0; item < data.GetItemCount(); ++item)
    values.push_back(data.GetValue(record, item));
  return values;
}
