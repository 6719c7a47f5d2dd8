#include "TableComparison.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <ranges>
#include <unordered_map>

#include "IndexIn.h"
#include "Numbers.h"
#include "Text.h"
#include "cxVariants.h"

namespace {

// Where all else has changed the row's number may say who it is.
constexpr double kNumbered = 8;
// Rows hardly ever change places without need.
constexpr double kMoved = 3;

// Of what has happened to some rows, how little it says that it happens to one more.
double Bits(double happened, double of, double atFirst) {
  return -std::log2((happened + .25) / (of + .25 + atFirst));
}

double Otherwise(double bits) {
  return -std::log2(1 - std::exp2(-bits));
}

}  // namespace

TableComparison::TableComparison(const TcxFormerRecord& former, const std::vector<Row>& now)
    : former_(former) {
  story_.length = std::numeric_limits<double>::max();
  Read(now);
  const Story same = PairBy(items_, Begin());
  Tell(same);
  if (same.gone.empty()) return;
  GrowKey(same);
  const int added = static_cast<int>(std::ssize(now_)) - former_.count;
  for (const int shift : {0, added, FindShift()}) Tell(PairInOrder(shift));
}

// --- What stands there

void TableComparison::Read(const std::vector<Row>& now) {
  others_.resize(former_.others.size());
  now_.resize(now.size());
  const int items = static_cast<int>(std::ssize(former_.values));
  areNumbered_ = items > 1 && AreNumbered(now);
  for (int item = areNumbered_; item < items; ++item) items_.push_back(item);
  for (int item = 0; item < items; ++item) {
    ComparedColumn& column = columns_.emplace_back();
    for (std::size_t i = 0; i < others_.size(); ++i) {
      ComparedValue* const value = column.Add(former_.others[i][item]);
      ++value->were;
      others_[i].push_back(value);
    }
    for (std::size_t i = 0; i < now.size(); ++i) {
      ComparedValue* const value = column.Add(now[i][item]);
      ++value->are;
      now_[i].push_back(value);
    }
    ComparedValue* const before = column.Add(former_.before[item]);
    ++before->were;
    before_.push_back(before);
    entered_.push_back(column.Add(former_.values[item]));
    column.Weigh();
  }
}

// The first column may count the rows, whoever stands there. A new one gets its number later.
bool TableComparison::AreNumbered(const std::vector<Row>& now) const {
  const auto counts = [](const std::vector<Row>& rows, std::ptrdiff_t count) {
    int last = 0;
    return std::ranges::all_of(rows, [&](const Row& row) {
      int number;
      if (VarEqualsOrBlank(row[0], {})) return true;
      if (row[0].IsArray() || !TryStrToInt(row[0].ToText(), number)) return false;
      return number > std::exchange(last, number) && number <= count;
    });
  };
  return counts(now, std::ssize(now)) && counts(former_.others, former_.count);
}

// A program may write what somebody enters with a capital, or without the blanks around it.
bool TableComparison::IsOwn(const ComparedValue* value, int item) const {
  return value == entered_[item] || value == before_[item] ||
         AnsiSameText(Trim(value->text), Trim(entered_[item]->text));
}

bool TableComparison::IsSame(int record) const {
  return std::ranges::all_of(items_, [&](int item) { return IsOwn(now_[record][item], item); });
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

// Of some that are alike each keeps its place among them, the former record, too.
TableComparison::Story TableComparison::PairBy(const std::vector<int>& items,
                                               const Story& story) const {
  struct Alike {
    std::vector<int> now;
    int others = 0;
    int before = 0;  // others that stood before the former record
    int taken = 0;
  };
  std::unordered_map<std::size_t, Alike> rows;
  for (const int record : story.left)
    if (record != story.own) rows[KeyOf(now_[record], items)].now.push_back(record);
  for (const int other : story.gone) {
    Alike& alike = rows[KeyOf(others_[other], items)];
    ++alike.others;
    alike.before += other < former_.record;
  }
  for (const Values* const own : {&entered_, &before_}) {
    const auto alike = rows.find(KeyOf(*own, items));
    if (alike == rows.end() || std::ssize(alike->second.now) <= alike->second.others) continue;
    alike->second.now.erase(alike->second.now.begin() + alike->second.before);
  }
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
  std::vector<int> key;
  for (int best = 0; best >= 0;) {
    best = -1;
    for (int item = 0; item < std::ssize(former_.values); ++item) {
      if (!columns_[item].IsKept() || Contains(key, item)) continue;
      key.push_back(item);
      if (Tell(PairBy(key, start))) best = item;
      key.pop_back();
    }
    if (best >= 0) key.push_back(best);
  }
}

// All is measured anew, or new lines come above or below the others and the oldest go.
TableComparison::Story TableComparison::PairInOrder(int shift) const {
  Story story{.length = areNumbered_ && shift == 0 ? -kNumbered : -kMoved};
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
  std::unordered_map<std::size_t, std::vector<int>> places;
  for (int i = 0; i < std::ssize(now_); ++i) places[KeyOf(now_[i], items_)].push_back(i);
  std::unordered_map<int, int> same;
  int found = 0;
  for (int other = 0; other < std::ssize(others_); ++other) {
    constexpr int kFew = 20;
    for (const int place : places[KeyOf(others_[other], items_)] | std::views::take(kFew)) {
      const int shift = place - PlaceOf(other);
      if (++same[shift] > same[found]) found = shift;
    }
  }
  return found;
}

// --- How much has happened

// Where more has changed than there is in a new row, it is one.
void TableComparison::PartStrangers(Story& story) const {
  std::erase_if(story.pairs, [&](const std::pair<int, int>& pair) {
    double change = 0;
    for (const int item : items_) {
      const ComparedValue* const is = now_[pair.second][item];
      change += Change(item, *others_[pair.first][item], *is) - is->news;
    }
    if (change <= 0) return false;
    story.gone.push_back(pair.first);
    story.left.push_back(pair.second);
    return true;
  });
}

bool TableComparison::Tell(Story story) {
  PartStrangers(story);
  const double pairs = static_cast<double>(story.pairs.size());
  const double gone = static_cast<double>(story.gone.size());
  const double come = std::max(static_cast<double>(story.left.size()) - 1, 0.0);
  constexpr double kStays = 7.5;
  const double goes = Bits(gone, gone + pairs, kStays);
  const double comes = Bits(come, come + pairs, kStays);
  story.length += gone * goes + come * comes +
                  pairs * (Bits(pairs, gone + pairs, kStays) + Bits(pairs, come + pairs, kStays));

  std::vector<double> changed(former_.values.size());
  story.length += TellChanges(story, changed);

  // The former record is one of those that are left, or has gone as they came.
  const double replaced = .56 * (goes + comes);
  const double choice = 2 * std::log2(std::max<double>(story.left.size(), 1) * (gone + 1));
  const int place = PlaceIn(story);
  story.own = -1;
  for (const int record : story.left) {
    for (const int item : items_) story.length += now_[record][item]->news;
    const double atPlace =
        (areNumbered_ && record == former_.record && std::ssize(now_) == former_.count ? -kNumbered
                                                                                       : 0) -
        .5 - .7 * std::log2(now_.size() + 1);
    const double doubt = choice - replaced + (record == place ? atPlace : 2) +
                         OwnChange(record, record == place, changed);
    if (doubt >= story.doubt) continue;
    story.doubt = doubt;
    story.own = record;
  }
  story.length += replaced + story.doubt;
  if (story.length >= story_.length) return false;
  story_ = std::move(story);
  return true;
}

// A column is measured anew in all rows or keeps what it has in most.
double TableComparison::TellChanges(const Story& story, std::vector<double>& changed) const {
  double length = 0;
  const double pairs = static_cast<double>(story.pairs.size());
  for (const int item : items_) {
    double changes = 0;
    for (const auto& [other, record] : story.pairs) {
      const ComparedValue* const was = others_[other][item];
      const ComparedValue* const is = now_[record][item];
      if (was == is) continue;
      ++changes;
      length += Change(item, *was, *is);
    }
    constexpr double kKept = 2;
    changed[item] = Bits(changes, pairs, kKept);
    length += changes * changed[item] + (pairs - changes) * Otherwise(changed[item]);
  }
  return length;
}

// What stands in front says who it is, if anything does.
double TableComparison::Change(int item, const ComparedValue& was, const ComparedValue& is) const {
  constexpr double kInFront = 4;
  const bool isOthersName = item == items_[0] && was.isName && was.were == 1 && is.were > 0;
  return is.ChangeFrom(was) + (isOthersName && &was != &is ? kInFront : 0);
}

// Against a new row.
double TableComparison::OwnChange(int record, bool isInPlace,
                                  const std::vector<double>& changed) const {
  double change = 0;
  for (const int item : items_) {
    const ComparedValue* const value = now_[record][item];
    const ComparedValue* const before = before_[item];
    change -= value->news;
    if (IsOwn(value, item)) {
      change += Otherwise(changed[item]);
      continue;
    }
    change += changed[item] +
              std::min(Change(item, *entered_[item], *value), Change(item, *before, *value));
    // An order's number, say, which no other one has changed either.
    constexpr double kNever = 3.5;
    if (!isInPlace && changed[item] > kNever && value->isNumber && before->isNumber) change += 10;
  }
  return change;
}

// Between its neighbours.
int TableComparison::PlaceIn(const Story& story) const {
  int before = -1;
  int after = static_cast<int>(std::ssize(others_));
  int place = former_.record;
  for (const auto& [other, record] : story.pairs) {
    if (other < former_.record && other > before) {
      before = other;
      place = record + 1;
    } else if (before < 0 && other >= former_.record && other < after) {
      after = other;
      place = record - 1;
    }
  }
  return place;
}
