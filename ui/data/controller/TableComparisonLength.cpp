// How much must have happened where the rows are who a story says, in bits: an event tells the more
// the rarer it is. The weights are those that found most rows in many kinds of tables.

#include <algorithm>
#include <cmath>

#include "TableComparison.h"

namespace {

// Of what has happened to some rows, how much it tells that it has happened to one more.
double Bits(double happened, double of, double first) {
  return -std::log2((happened + .25) / (of + .25 + first));
}

double Otherwise(double bits) {
  return -std::log2(1 - std::exp2(-bits));
}

}  // namespace

bool TableComparison::Tell(Story story) {
  PartStrangers(story);
  const double replaced = TellComing(story);
  FindOwn(story, replaced, TellChanges(story));
  if (story.length >= story_.length) return false;
  story_ = std::move(story);
  return true;
}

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

// Answers what it takes that one more row has gone as another one came.
double TableComparison::TellComing(Story& story) const {
  constexpr double kStays = 7.5;
  const double pairs = static_cast<double>(story.pairs.size());
  const double gone = static_cast<double>(story.gone.size());
  const double come = std::max(static_cast<double>(story.left.size()) - 1, 0.0);
  const double goes = Bits(gone, gone + pairs, kStays);
  const double comes = Bits(come, come + pairs, kStays);
  story.length += gone * goes + come * comes +
                  pairs * (Bits(pairs, gone + pairs, kStays) + Bits(pairs, come + pairs, kStays));
  for (const int record : story.left)
    for (const int item : items_) story.length += now_[record][item]->news;
  return .56 * (goes + comes);
}

// A column is measured anew in all rows or keeps what it has in most. Answers for each what it
// takes that one more row has another value.
std::vector<double> TableComparison::TellChanges(Story& story) const {
  constexpr double kKept = 2;
  const double pairs = static_cast<double>(story.pairs.size());
  std::vector<double> changed(former_.values.size());
  for (const int item : items_) {
    double changes = 0;
    for (const auto& [other, record] : story.pairs) {
      const ComparedValue* const was = others_[other][item];
      const ComparedValue* const is = now_[record][item];
      if (was == is) continue;
      ++changes;
      story.length += Change(item, *was, *is);
    }
    changed[item] = Bits(changes, pairs, kKept);
    story.length += changes * changed[item] + (pairs - changes) * Otherwise(changed[item]);
  }
  return changed;
}

// The former record is one of those that are left, or has been replaced.
void TableComparison::FindOwn(Story& story, double replaced,
                              const std::vector<double>& changed) const {
  const double left = static_cast<double>(story.left.size());
  const double gone = static_cast<double>(story.gone.size());
  const double choice =
      2 * std::log2(std::max(left, 1.0) * (gone + 1));  // one may be alike by chance
  const int place = PlaceIn(story);
  story.own = -1;
  for (const int record : story.left) {
    const bool isInPlace = record == place;
    const double doubt = choice - replaced + OwnChange(record, isInPlace, changed) +
                         (isInPlace ? -PlaceTells(record) : 2);
    if (doubt >= story.doubt) continue;
    story.doubt = doubt;
    story.own = record;
  }
  story.length += replaced + story.doubt;
}

// Against a new row.
double TableComparison::OwnChange(int record, bool isInPlace,
                                  const std::vector<double>& changed) const {
  double change = 0;
  for (const int item : items_) {
    const ComparedValue* const value = now_[record][item];
    change -= value->news;
    if (IsOwn(value, item)) {
      change += Otherwise(changed[item]);
      continue;
    }
    change += changed[item] +
              std::min(Change(item, *entered_[item], *value), Change(item, *before_[item], *value));
    if (item == front_ && IsOthersNumber(*value, isInPlace) && changed[item] > 3.5) change += 18;
  }
  return change;
}

// An order keeps its number: the next one has the next number, or stands elsewhere.
bool TableComparison::IsOthersNumber(const ComparedValue& value, bool isInPlace) const {
  if (items_.size() < 2 || !value.isNumber || !before_[front_]->isNumber) return false;
  return !isInPlace || value.number > columns_[front_].Highest();
}

// What stands in front says who it is, if anything does.
double TableComparison::Change(int item, const ComparedValue& was, const ComparedValue& is) const {
  constexpr double kInFront = 4;
  const bool isOthersName = item == items_[0] && was.isName && was.were == 1 && is.were > 0;
  return is.ChangeFrom(was) + (isOthersName && &was != &is ? kInFront : 0);
}

// Where all else has changed the row's number may say who it is.
double TableComparison::PlaceTells(int record) const {
  constexpr double kNumbered = 8;
  const bool isNumbered = areNumbered_ && record == former_.record &&
                          std::ssize(now_) == former_.count && former_.count > 1;
  return .5 + .7 * std::log2(now_.size() + 1) + (isNumbered ? kNumbered : 0);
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
