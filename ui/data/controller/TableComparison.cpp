#include "TableComparison.h"

#include <algorithm>
#include <limits>
#include <numeric>
#include <ranges>
#include <set>

#include "IndexIn.h"
#include "Numbers.h"
#include "Text.h"
#include "cxVariants.h"

namespace {

// Rows hardly ever change places without need.
constexpr double kMoved = 3;

}  // namespace

TableComparison::TableComparison(const TcxFormerRecord& former, const std::vector<Row>& now)
    : former_(former) {
  story_.length = std::numeric_limits<double>::max();
  Read(now);
  const Story same = PairBy(items_, Begin());
  KeepIfShorter(same);
  if (same.gone.empty()) return;
  GrowKey(same);
  const int added = static_cast<int>(std::ssize(now_)) - former_.count;
  for (const int shift : std::set{0, added, FindShift()}) KeepIfShorter(PairInOrder(shift));
}

// --- What stands there

void TableComparison::Read(const std::vector<Row>& now) {
  others_.resize(former_.others.size());
  now_.resize(now.size());
  const int items = static_cast<int>(std::ssize(former_.values));
  areNumbered_ = items > 1 && AreNumbered(now);
  for (int item = areNumbered_; item < items; ++item) items_.push_back(item);
  for (int item = 0; item < items; ++item) ReadColumn(item, now);
  const auto isFilled = [&](int item) { return !before_[item]->isBlank; };
  const auto front = std::ranges::find_if(items_, isFilled);
  front_ = front == items_.end() ? items_[0] : *front;
}

void TableComparison::ReadColumn(int item, const std::vector<Row>& now) {
  ComparedColumn& column = columns_.emplace_back();
  const auto addFormer = [&](const Row& row, Values& values) {
    ComparedValue* const value = column.Add(row[item]);
    ++value->were;
    values.push_back(value);
  };
  addFormer(former_.before, before_);
  for (std::size_t i = 0; i < others_.size(); ++i) addFormer(former_.others[i], others_[i]);
  entered_.push_back(column.Add(former_.values[item]));
  for (std::size_t i = 0; i < now.size(); ++i) {
    ComparedValue* const value = column.Add(now[i][item]);
    if (value->are++ == 0) value->isOwn = IsOwn(*value, item);
    now_[i].push_back(value);
  }
  column.Weigh();
}

// The first column may count the rows, whoever stands there. A new one gets its number later.
bool TableComparison::AreNumbered(const std::vector<Row>& now) const {
  const auto counts = [](const std::vector<Row>& rows, std::ptrdiff_t count) {
    int last = 0;
    const bool areInOrder = std::ranges::all_of(rows, [&](const Row& row) {
      int number;
      if (VarEqualsOrBlank(row[0], {})) return true;
      if (row[0].IsArray() || !TryStrToInt(row[0].ToText(), number)) return false;
      return number > std::exchange(last, number) && number <= count;
    });
    return areInOrder && last > 0;
  };
  return counts(now, std::ssize(now)) && counts(former_.others, former_.count);
}

// A program may write what somebody enters with a capital, or without the blanks around it, and 0
// where there was nothing.
bool TableComparison::IsOwn(const ComparedValue& value, int item) const {
  return &value == before_[item] || (value.isBlank && before_[item]->isBlank) ||
         AnsiSameText(Trim(value.text), Trim(entered_[item]->text));
}

bool TableComparison::IsSame(int record) const {
  return std::ranges::all_of(items_, [&](int item) { return now_[record][item]->isOwn; });
}

bool TableComparison::IsCertain(int record) const {
  constexpr double kSure = -5;  // bits: one in 32 may be another one
  return IsSame(record) || (record == story_.own && story_.doubt < kSure);
}

// What no other one had or has names a record. Of some that were alike one may have gone.
std::vector<int> TableComparison::FindAll() const {
  std::vector<std::pair<int, int>> pairs;  // of their places
  for (const auto& [other, record] : story_.pairs) pairs.emplace_back(PlaceOf(other), record);
  if (story_.own >= 0) pairs.emplace_back(former_.record, story_.own);

  std::unordered_map<std::size_t, int> more;
  for (int place = 0; place < former_.count; ++place) --more[KeyOf(FormerRow(place), items_)];
  for (const Values& row : now_) ++more[KeyOf(row, items_)];
  const bool isAsLong = former_.count == std::ssize(now_);
  // In its place a state before the name may change.
  const auto isNamed = [&](const std::pair<int, int>& pair) {
    const Values& row = FormerRow(pair.first);
    const auto isName = [&](int item) {
      return columns_[item].IsKept() && !row[item]->isBlank && row[item]->were == 1;
    };
    const auto isSame = [&](int item) {
      return now_[pair.second][item] == row[item] && row[item]->are == 1;
    };
    auto names = items_ | std::views::filter(isName);
    if (isAsLong && pair.first == pair.second)
      return names.empty() || std::ranges::any_of(names, isSame);
    return !names.empty() && isSame(names.front());
  };
  // Where none has a name, as measured values have none, each keeps its place.
  const bool haveNames = !isAsLong || std::ranges::any_of(pairs, isNamed);
  std::vector<int> places(former_.count, -1);
  for (const auto& pair : pairs) {
    const Values& row = FormerRow(pair.first);
    const bool isSame = KeyOf(row, items_) == KeyOf(now_[pair.second], items_);
    if (isSame ? more[KeyOf(row, items_)] == 0 : !haveNames || isNamed(pair))
      places[pair.first] = pair.second;
  }
  return places;
}

// --- Who may be who

TableComparison::Story TableComparison::Begin() const {
  Story story;
  story.gone.resize(others_.size());
  story.left.resize(now_.size());
  std::iota(story.gone.begin(), story.gone.end(), 0);
  std::iota(story.left.begin(), story.left.end(), 0);
  return story;
}

std::size_t TableComparison::KeyOf(const Values& row, const std::vector<int>& items) const {
  std::size_t key = 0;
  for (const int item : items)
    key = (key ^ reinterpret_cast<std::size_t>(row[item])) * 0x9E3779B97F4A7C15 + (key >> 29);
  return key;
}

struct TableComparison::Alike {
  std::vector<int> now;
  int others = 0;
  int before = 0;  // others that stood before the former record
  int taken = 0;
};

// The rows that may be one of the others, by what they have in these columns.
std::unordered_map<std::size_t, TableComparison::Alike> TableComparison::FindAlike(
    const std::vector<int>& items, const Story& story) const {
  std::unordered_map<std::size_t, Alike> rows;
  for (const int record : story.left)
    if (record != story.own) rows[KeyOf(now_[record], items)].now.push_back(record);
  for (const int other : story.gone) {
    Alike& alike = rows[KeyOf(others_[other], items)];
    ++alike.others;
    alike.before += other < former_.record;
  }
  // The former record keeps its place among them, too.
  const std::size_t entered = KeyOf(entered_, items);
  const std::size_t former = KeyOf(before_, items);
  for (auto& [key, alike] : rows)
    if ((key == entered || key == former) && std::ssize(alike.now) > alike.others)
      alike.now.erase(alike.now.begin() + alike.before);
  return rows;
}

// Of some that are alike each keeps its place among them.
TableComparison::Story TableComparison::PairBy(const std::vector<int>& items,
                                               const Story& story) const {
  std::unordered_map<std::size_t, Alike> rows = FindAlike(items, story);
  Story paired{.pairs = story.pairs, .length = story.length};
  std::vector<bool> isTaken(now_.size());
  int last = -1;
  for (const int other : story.gone) {
    Alike& alike = rows[KeyOf(others_[other], items)];
    if (alike.taken == std::ssize(alike.now)) {
      paired.gone.push_back(other);
      continue;
    }
    const int record = alike.now[alike.taken++];
    isTaken[record] = true;
    paired.pairs.emplace_back(other, record);
    if (record < last) paired.length += kMoved;
    last = record;
  }
  for (const int record : story.left)
    if (!isTaken[record]) paired.left.push_back(record);
  return paired;
}

// A name, a number, or some values together say who it is.
void TableComparison::GrowKey(const Story& same) {
  Story start = same;
  if (story_.own >= 0 && IsSame(story_.own)) start.own = story_.own;  // no other one's
  // In a long and wide table each one that is tried takes its time.
  constexpr int kEnough = 12;
  const auto isKept = [&](int item) { return columns_[item].IsKept(); };
  std::vector<int> key;
  for (int best = 0; best >= 0;) {
    best = -1;
    for (const int item : items_ | std::views::filter(isKept) | std::views::take(kEnough)) {
      if (Contains(key, item)) continue;
      key.push_back(item);
      if (KeepIfShorter(PairBy(key, start))) best = item;
      key.pop_back();
    }
    if (best >= 0) key.push_back(best);
  }
}

// All is measured anew, or new lines come above or below the others and the oldest go.
TableComparison::Story TableComparison::PairInOrder(int shift) const {
  Story story{.length = -kMoved};
  std::vector<bool> isTaken(now_.size());
  for (int other = 0; other < std::ssize(others_); ++other) {
    const int record = PlaceOf(other) + shift;
    if (record < 0 || record >= std::ssize(now_)) {
      story.gone.push_back(other);
      continue;
    }
    story.pairs.emplace_back(other, record);
    isTaken[record] = true;
  }
  for (int record = 0; record < std::ssize(now_); ++record)
    if (!isTaken[record]) story.left.push_back(record);
  return story;
}

// By which most rows would be as they were.
int TableComparison::FindShift() const {
  std::unordered_map<std::size_t, int> places;
  for (int i = 0; i < std::ssize(now_); ++i) places.try_emplace(KeyOf(now_[i], items_), i);
  std::unordered_map<int, int> same;
  int found = 0;
  for (int other = 0; other < std::ssize(others_); ++other) {
    const auto place = places.find(KeyOf(others_[other], items_));
    if (place == places.end()) continue;
    const int shift = place->second - PlaceOf(other);
    const int count = ++same[shift];
    if (count > same[found]) found = shift;
  }
  return found;
}
