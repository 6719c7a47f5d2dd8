// How much must have happened where the rows are who a story says, in bits: an event tells the more
// the rarer it is. The weights are those that found most rows in many kinds of tables.

#include <algorithm>
#include <cmath>

#include "TableComparison.h"

namespace {

// What it takes that something happens to one more row: the less, the more rows it has happened to.
// `rarity` says how seldom it does where no other row tells.
double Bits(double happened, double of, double rarity) {
  constexpr double kOnce = .25;  // it may happen though it hasn't yet
  return -std::log2((happened + kOnce) / (of + kOnce + rarity));
}

// That it doesn't happen.
double Otherwise(double bits) {
  return -std::log2(1 - std::exp2(-bits));
}

}  // namespace

bool TableComparison::KeepIfShorter(Story story) {
  PartStrangers(story);
  const double replaced = MeasureComing(story);
  FindOwn(story, replaced, MeasureChanges(story));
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
double TableComparison::MeasureComing(Story& story) const {
  constexpr double kStays = 7.5;     // most do
  constexpr double kTogether = .56;  // one often comes because another one has gone
  const double pairs = static_cast<double>(story.pairs.size());
  const double gone = static_cast<double>(story.gone.size());
  const double come = std::max(static_cast<double>(story.left.size()) - 1, 0.0);
  const double goes = Bits(gone, gone + pairs, kStays);
  const double comes = Bits(come, come + pairs, kStays);
  story.length += gone * goes + come * comes +
                  pairs * (Bits(pairs, gone + pairs, kStays) + Bits(pairs, come + pairs, kStays));
  for (const int record : story.left)
    for (const int item : items_) story.length += now_[record][item]->news;
  return kTogether * (goes + comes);
}

// A column is measured anew in all rows or keeps what it has in most. Answers for each what it
// takes that one more row has another value.
std::vector<double> TableComparison::MeasureChanges(Story& story) const {
  constexpr double kKept = 2;  // a value is kept less often than a row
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
  const double choice = 2 * std::log2(left * (gone + 1));  // one may be alike by chance
  constexpr double kElsewhere = 2;                         // rows seldom leave their place
  const int place = PlaceIn(story);
  story.own = -1;
  for (const int record : story.left) {
    const bool isInPlace = record == place;
    const double doubt = choice - replaced + OwnChange(record, isInPlace, changed) +
                         (isInPlace ? -PlaceTells(record) : kElsewhere);
    if (doubt >= story.doubt) continue;
    story.doubt = doubt;
    story.own = record;
  }
  story.length += replaced + story.doubt;
}

// Against a new row.
double TableComparison::OwnChange(int record, bool isInPlace,
                                  const std::vector<double>& changed) const {
  constexpr double kRare = 3.5;  // else the numbers are measured values
  constexpr double kOthersNumber = 18;
  double change = 0;
  for (const int item : items_) {
    const ComparedValue* const value = now_[record][item];
    change -= value->news;
    if (value->isOwn) {
      change += Otherwise(changed[item]);
      continue;
    }
    change += changed[item] +
              std::min(Change(item, *entered_[item], *value), Change(item, *before_[item], *value));
    if (item == front_ && changed[item] > kRare && IsOthersNumber(*value, isInPlace))
      change += kOthersNumber;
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
  constexpr double kOfRow = .8;  // of what it takes to name one
  constexpr double kNumbered = 8;
  const bool isNumbered =
      areNumbered_ && record == former_.record && std::ssize(now_) == former_.count;
  return kOfRow * std::log2(now_.size() + 2) + (isNumbered ? kNumbered : 0);
}

// Behind the last one of those that stood before it, else before the next one.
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
