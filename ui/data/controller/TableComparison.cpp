#include "TableComparison.h"

#include <algorithm>
#include <ranges>
#include <unordered_map>
#include <unordered_set>

#include "NameOf.h"
#include "Numbers.h"
#include "TcxFormerRecord.h"
#include "Text.h"
#include "cxVariants.h"

namespace {

// A program may write a text with a capital, or without the blanks around it.
bool IsWrittenAs(const Variant& text, const Variant& entered) {
  return text.IsText() && entered.IsText() &&
         AnsiSameText(Trim(text.ToText()), Trim(entered.ToText()));
}

bool IsNothing(const Variant& value) {
  return VarEqualsOrBlank(value, Variant());
}

// That both have nothing says little.
constexpr int kValue = 8;
int Weight(const Variant& value) {
  return IsNothing(value) ? 1 : kValue;
}

std::string TextOf(const Variant& value) {
  return value.IsArray() ? std::string() : value.ToText();
}

std::string NameOf(const Variant& value) {
  const std::string text = TextOf(value);
  const std::string name = ::NameOf(text);
  return name.empty() ? text : name;
}

// "3 eggs" may be a name where there is no better one.
bool HasLetter(std::string_view text) {
  return !LettersOf(text).empty();
}

std::string TextOf(const TableComparison::Row& values, int first) {
  std::string text;
  for (const Variant& value : values | std::views::drop(first)) text += TextOf(value) + '\0';
  return text;
}

}  // namespace

TableComparison::TableComparison(const TcxFormerRecord& former, std::vector<Row> now)
    : former_(former), now_(std::move(now)) {
  isNumbered_ = AreNumbered();
  name_ = FindName();
  isNamed_ = name_ >= 0;
  if (!isNamed_) name_ = FindNumber();
  first_ = isNumbered_ && name_ > 0;
  PairOthers();
  PairNames();
}

// --- Who the others are

// The first column may count the rows, whoever stands there. A new one gets its number later.
bool TableComparison::AreNumbered() const {
  int number;
  if (former_.values[0].IsNull())
    return std::ranges::all_of(now_, [&](const Row& row) {
      return IsNothing(row[0]) || (!row[0].IsArray() && TryStrToInt(row[0].ToText(), number));
    });
  const auto counts = [](const std::vector<Row>& rows, std::ptrdiff_t count) {
    int last = 0;
    return std::ranges::all_of(rows, [&](const Row& row) {
      int number;
      if (IsNothing(row[0])) return true;
      if (row[0].IsArray() || !TryStrToInt(row[0].ToText(), number)) return false;
      return number > std::exchange(last, number) && number <= count;
    });
  };
  return counts(now_, std::ssize(now_)) && counts(former_.others, former_.count);
}

// What the others keep says who stands there: in front may be a check mark, or how long he waits.
int TableComparison::FindName() const {
  const int items = static_cast<int>(std::ssize(former_.values));
  const int others = static_cast<int>(std::min(std::ssize(former_.others), std::ssize(now_) - 1));
  for (const auto isName : {IsName, HasLetter}) {
    int name = -1;
    int most = (others - !isNumbered_) / 2;
    for (int item = isNumbered_; item < items && most < others; ++item) {
      const std::string own = TextOf(former_.values[item]);
      const auto isOwn = [&](const Row& other) { return TextOf(other[item]) == own; };
      if (!own.empty() && std::ranges::any_of(former_.others, isOwn)) continue;  // a state, say
      const int count = CountNames(item, isName);
      if (count > most) name = item;
      most = std::max(most, count);
    }
    if (name >= 0) return name;
  }
  return -1;
}

// Where all is measured anew, that is the number.
int TableComparison::FindNumber() const {
  const bool hasNumber = HasSameCount() && !former_.values[0].IsNull();
  return isNumbered_ && former_.values.size() > 1 && !hasNumber;
}

// Each stands in one row only, before and now. The former one's own may have been entered.
int TableComparison::CountNames(int item, bool (*isName)(std::string_view)) const {
  struct Name {
    int before = 0;
    int now = 0;
  };
  std::unordered_map<std::string, Name> names;
  for (const Row& other : former_.others) ++names[TextOf(other[item])].before;
  names[TextOf(former_.values[item])].before += 2;
  for (const Row& row : now_) ++names[TextOf(row[item])].now;
  return static_cast<int>(std::ranges::count_if(names, [&](const auto& name) {
    return isName(name.first) && name.second.before == 1 && name.second.now == 1;
  }));
}

void TableComparison::PairOthers() {
  for (int record = 0; record < std::ssize(now_); ++record) left_.push_back(record);
  for (int other = 0; other < std::ssize(former_.others); ++other) gone_.push_back(other);
  PairBy([&](const Row& row) { return TextOf(row, first_); });
  // With other values they keep their names. Of its own nobody knows whose it is.
  PairBy([&](const Row& row) {
    const Variant& name = row[name_];
    const bool isOwn = VarEqualsOrBlank(name, former_.values[name_]) ||
                       VarEqualsOrBlank(name, former_.before[name_]);
    return isOwn ? std::string() : TextOf(name);
  });
}

// Those without a key are left. Of some that are alike the former one keeps its place.
void TableComparison::PairBy(const std::function<std::string(const Row&)>& key) {
  struct Alike {
    int others = 0;
    int before = 0;  // others that stood before it
    int now = 0;
  };
  std::unordered_map<std::string, Alike> rows;
  std::vector<Alike*> was, is;
  for (const int other : gone_) {
    Alike* const alike = was.emplace_back(&rows[key(former_.others[other])]);
    ++alike->others;
    alike->before += other < former_.record;
  }
  for (const int record : left_) ++is.emplace_back(&rows[key(now_[record])])->now;
  for (auto& [text, alike] : rows) {
    const int paired = text.empty() ? 0 : std::min(alike.others, alike.now);
    alike.others -= paired;
    alike.now -= paired;
    if (text.empty()) alike.before = 0;
  }
  const auto keep = [](std::vector<int>& places, std::vector<Alike*>& alike, auto isLeft) {
    std::vector<int> left;
    for (std::size_t i = 0; i < places.size(); ++i)
      if (isLeft(*alike[i])) left.push_back(places[i]);
    places = std::move(left);
  };
  keep(left_, is, [](Alike& alike) { return alike.before-- <= 0 && alike.now-- > 0; });
  keep(gone_, was, [](Alike& alike) { return alike.others-- > 0; });
}

// Of a table that is read again rows have come, or gone. Another one has other names.
void TableComparison::PairNames() {
  std::unordered_map<std::string, int> names;
  for (const Row& other : former_.others) ++names[NameOf(other[name_])];
  int same = 0;
  bool isNamed = false;
  for (const Row& row : now_) {
    if (names[NameOf(row[name_])]-- <= 0) continue;
    ++same;
    isNamed |= !IsNothing(row[name_]);
  }
  const int come = static_cast<int>(std::ssize(now_)) - 1 - same;
  const int gone = static_cast<int>(std::ssize(former_.others)) - same;
  isSameTable_ = isNamed && come <= same && (come <= 0 || gone <= 0);
}

// --- Which of the rest it is

int TableComparison::FindMostAlike() const {
  if (const int keyed = FindByKey(); keyed >= 0) return keyed;
  std::vector<std::pair<int, int>> alike;
  for (const int record : left_)
    if (IsKnown(record)) alike.emplace_back(Likeness(record), record);
  std::ranges::sort(alike, std::greater());
  int found = -1;
  int most = 0;
  for (const auto& [likeness, record] : alike) {
    if (found >= 0 && likeness < most) break;
    if (IsAnothers(record, likeness)) continue;  // takes long: only until one is found
    if (found >= 0) return FindInPlace();
    found = record;
    most = likeness;
  }
  return found < 0 ? FindInPlace() : found;
}

// Without names a number may say who stands there, or two values together, as a satellite and a
// frequency: each row has its own, and all are there again.
int TableComparison::FindByKey() const {
  if (!KnowsAll() || former_.values[0].IsNull()) return -1;
  if (isNamed_) {
    // The guests of rooms change.
    for (int item = isNumbered_; item < name_; ++item)
      if (const int found = FindByKey(item, item); found >= 0) return found;
    return -1;
  }
  for (int item = 0; item < std::ssize(former_.values); ++item)
    if (HasLostNames(item)) return -1;
  for (int item = isNumbered_; item < std::ssize(former_.values); ++item)
    if (IsInPlaceBy(item, true)) return former_.record;
  std::vector<int> kept;
  for (int item = isNumbered_; item < std::ssize(former_.values); ++item)
    if (IsKept(item)) kept.push_back(item);
  for (const int item : kept)
    if (const int found = FindByKey(item, item); found >= 0) return found;
  for (const int item : kept)
    for (const int next : kept)
      if (const int found = item < next ? FindByKey(item, next) : -1; found >= 0) return found;
  for (int item = isNumbered_; item < std::ssize(former_.values); ++item)
    if (IsInPlaceBy(item, false)) return former_.record;
  return -1;
}

// Each row had its own, and now most have others, or this one has.
bool TableComparison::HasLostNames(int item) const {
  std::unordered_set<std::string> names;
  for (const Row& other : former_.others) names.insert(TextOf(other[item]));
  const std::string own = TextOf(former_.values[item]);
  if (!HasLetter(own) || names.contains(own) || std::ssize(names) < std::ssize(former_.others))
    return false;
  const auto isOwn = [&](int record) { return Has(record, item); };
  if (std::ranges::none_of(std::views::iota(0, former_.count), isOwn)) return true;
  const auto kept = std::ranges::count_if(
      now_, [&](const Row& row) { return names.contains(TextOf(row[item])); });
  return 2 * kept < std::ssize(names);
}

// What people enter stands where it was; only what is computed from it changes.
bool TableComparison::IsInPlaceBy(int item, bool isUnique) const {
  const auto isOwnToo = [&](const Row& other) { return IsOwn(other[item], item); };
  if (isUnique && std::ranges::any_of(former_.others, isOwnToo)) return false;
  bool differs = false;
  for (int record = 0; record < former_.count; ++record) {
    if (!HasStayed(record, item)) return false;
    differs |= !VarEqualsOrBlank(now_[record][item], now_[0][item]);
  }
  return differs;
}

// The others' values are all there, whoever has them now.
bool TableComparison::IsKept(int item) const {
  std::unordered_map<std::string, int> values;
  for (const Row& other : former_.others) ++values[TextOf(other[item])];
  return std::ranges::count_if(
             now_, [&](const Row& row) { return values[TextOf(row[item])]-- <= 0; }) <= 1;
}

int TableComparison::FindByKey(int a, int b) const {
  const auto keyOf = [&](const Row& row) { return TextOf(row[a]) + '\0' + TextOf(row[b]); };
  std::unordered_set<std::string> others;
  for (const Row& other : former_.others) {
    if (IsOwn(other[a], a) && IsOwn(other[b], b)) return -1;
    others.insert(keyOf(other));
  }
  if (std::ssize(others) < std::ssize(former_.others)) return -1;
  int found = -1;
  for (int record = 0; record < std::ssize(now_); ++record) {
    if (others.erase(keyOf(now_[record]))) continue;
    if (found >= 0 || !Has(record, a) || !Has(record, b)) return -1;
    found = record;
  }
  return found;
}

// Some are alike but for what is computed, as a balance. Where none has lost its name, nobody has
// moved.
int TableComparison::FindInPlace() const {
  const int own = former_.record;
  if (!KnowsAll() || !std::ranges::binary_search(left_, own)) return -1;
  for (int record = 0; record < former_.count; ++record)
    if (!IsInPlace(record)) return -1;
  return own;
}

bool TableComparison::IsInPlace(int record) const {
  const Row& was = record == former_.record ? former_.values : Other(record);
  bool isSame = false;
  for (int item = first_; item < std::ssize(was); ++item) {
    if (HasStayed(record, item))
      isSame = true;
    else if (HasLetter(TextOf(was[item])))
      return false;
  }
  return isSame;
}

bool TableComparison::HasStayed(int record, int item) const {
  return record == former_.record ? Has(record, item)
                                  : VarEqualsOrBlank(now_[record][item], Other(record)[item]);
}

bool TableComparison::IsKnown(int record) const {
  const int alike = CountAlike(record);
  if (IsSame(record) && alike > 0) return true;
  if (HasName(record)) return isSameTable_ || !IsNothing(now_[record][name_]);
  if (IsRenamed(record)) return true;
  const bool hasNumber = HasNumber(record);
  if (alike == 0) return hasNumber;
  if (former_.isPressed && HasSameCount()) return isSameTable_ || former_.others.empty();
  return alike + hasNumber > 1 && isSameTable_;
}

int TableComparison::Likeness(int record) const {
  const bool stands = record == former_.record && IsSame(record);  // of some that are equal
  int alike = 4 * HasName(record) + 2 * (IsRenamed(record) || stands);
  for (int item = first_; item < std::ssize(former_.values); ++item)
    if (Has(record, item)) alike += Weight(now_[record][item]);
  return alike;
}

bool TableComparison::IsAnothers(int record, int likeness) const {
  const Row& row = now_[record];
  return std::ranges::any_of(gone_, [&](int index) {
    const Row& other = former_.others[index];
    int alike = 4 * VarEqualsOrBlank(other[name_], row[name_]);
    for (int item = first_; item < std::ssize(row); ++item)
      if (VarEqualsOrBlank(other[item], row[item])) alike += Weight(row[item]);
    return alike >= std::max(likeness, kValue);
  });
}

bool TableComparison::IsSame(int record) const {
  for (int item = first_; item < std::ssize(former_.values); ++item)
    if (!Has(record, item)) return false;
  return true;
}

bool TableComparison::IsCertain(int record) const {
  return IsSame(record) || CountAlike(record) > 1 ||
         ((HasName(record) || HasNumber(record)) && gone_.empty());
}

bool TableComparison::HasNumber(int record) const {
  return HasSameCount() && !IsNothing(now_[record][0]) && Has(record, 0);
}

// Then each row can be compared with the one that stood there.
bool TableComparison::KnowsAll() const {
  return HasSameCount() && !former_.others.empty() &&
         std::ssize(former_.others) == former_.count - 1;
}

bool TableComparison::HasSameCount() const {
  return std::ssize(now_) == former_.count;
}

bool TableComparison::IsRenamed(int record) const {
  const std::string name = NameOf(now_[record][name_]);
  return !name.empty() && !HasName(record) && name == NameOf(former_.values[name_]);
}

int TableComparison::CountAlike(int record) const {
  int alike = 0;
  for (int item = first_; item < std::ssize(former_.values); ++item)
    alike += !IsNothing(now_[record][item]) && Has(record, item);
  return alike;
}

bool TableComparison::IsOwn(const Variant& value, int item) const {
  return VarEqualsOrBlank(value, former_.values[item]) ||
         VarEqualsOrBlank(value, former_.before[item]) || IsWrittenAs(value, former_.values[item]);
}
