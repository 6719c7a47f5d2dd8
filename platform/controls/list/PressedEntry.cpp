#include "PressedEntry.h"

#include <algorithm>
#include <functional>
#include <unordered_map>

#include "NameOf.h"

namespace {

using Entry = PressedEntry::Entry;
using Entries = PressedEntry::Entries;
using Places = std::vector<int>;

Places AllPlaces(const Entries& entries) {
  Places places;
  for (int i = 0; i < std::ssize(entries.all); ++i) places.push_back(i);
  return places;
}

template <class Number>
std::string NumberKey(Number value) {
  return value ? std::to_string(value) + '\n' : std::string();
}

std::string FirstWordOf(const std::string& text) {
  return LettersOf(text.substr(0, text.find_first_of(" :,")));
}

bool BeginsWithDigit(const std::string& text) {
  return !text.empty() && text[0] >= '0' && text[0] <= '9';
}

// "8:00 Order 11", "2. Order 11".
std::string BehindNumber(const std::string& text) {
  const auto blank = text.find(' ');
  return BeginsWithDigit(text) && blank != std::string::npos ? text.substr(blank + 1) : "";
}

// "Order 11 17°".
std::string BeforeNumber(const std::string& text) {
  const auto blank = text.rfind(' ');
  return blank != std::string::npos && BeginsWithDigit(text.substr(blank + 1))
             ? text.substr(0, blank)
             : "";
}

// Pairs what stood there with what stands there now, so that the pressed one gets its place.
class Comparison {
 public:
  using Key = std::function<std::string(const Entry&)>;

  Comparison(const Entries& before, int pressed, const Entries& now)
      : before_(before), now_(now), pressed_(pressed) {}

  // Those without a key are left. Of several that are alike each keeps its place among them, or
  // they are left, too.
  bool PairBy(const Key& key, bool pairsAlike = true) {
    struct Alike {
      Places before, now;
    };
    std::unordered_map<std::string, Alike> entries;
    const auto at = [](const Entries& entries, int i) -> const Entry& {
      return entries.all[static_cast<std::size_t>(i)];
    };
    for (const int i : gone_) entries[key(at(before_, i))].before.push_back(i);
    for (const int i : come_) entries[key(at(now_, i))].now.push_back(i);
    gone_.clear();
    come_.clear();
    for (auto& [text, alike] : entries) {
      const bool isOne = alike.before.size() == 1 && alike.now.size() == 1;
      if (!text.empty() && (pairsAlike || isOne)) Pair(alike.before, alike.now);
      gone_.insert(gone_.end(), alike.before.begin(), alike.before.end());
      come_.insert(come_.end(), alike.now.begin(), alike.now.end());
    }
    std::ranges::sort(gone_);
    std::ranges::sort(come_);
    return found_ >= 0;
  }
  bool PairByNames() {
    const Key names[] = {
        // A new entry may have no name yet.
        [](const Entry& entry) { return '\n' + NumberKey(entry.data) + entry.above + entry.text; },
        [](const Entry& entry) { return entry.above + entry.text; },
        [](const Entry& entry) { return entry.text; },
        [](const Entry& entry) { return entry.above + NameOf(entry.text); }};
    // Where several have the same one, it is no name: "Order 11" is another one than "Order 12".
    std::string (*const parts[])(const std::string&) = {
        BehindNumber, BeforeNumber, [](const std::string& text) { return LettersOf(text); },
        FirstWordOf};
    for (const Key& name : names) PairBy(name);
    for (const auto part : parts)
      PairBy(
          [part](const Entry& entry) {
            const std::string text = part(entry.text);
            return text.empty() ? text : entry.above + text;
          },
          false);
    return found_ >= 0;
  }
  int Found() const { return found_; }
  // Only the chosen one has another name, or some have come, or gone.
  bool IsExplained() const {
    return come_.empty() || gone_.empty() || (gone_.size() == 1 && gone_[0] == before_.chosen);
  }
  bool HasPaired() const { return std::ssize(gone_) < std::ssize(before_.all); }
  // The others are all there: -1 if they are not.
  int Last() const { return gone_.size() == 1 && come_.size() == 1 ? come_.front() : -1; }

 private:
  void Pair(Places& before, Places& now) {
    // The chosen one has just got this name, or had it.
    const auto leave = [](Places& places, int chosen) {
      const auto place = std::ranges::find(places, chosen);
      if (place != places.end()) std::rotate(place, place + 1, places.end());
    };
    if (before.size() > now.size()) leave(before, before_.chosen);
    if (now.size() > before.size()) leave(now, now_.chosen);
    const auto paired = static_cast<std::ptrdiff_t>(std::min(before.size(), now.size()));
    const auto pressed = std::find(before.begin(), before.begin() + paired, pressed_);
    if (pressed != before.begin() + paired)
      found_ = now[static_cast<std::size_t>(pressed - before.begin())];
    before.erase(before.begin(), before.begin() + paired);
    now.erase(now.begin(), now.begin() + paired);
  }

  const Entries& before_;
  const Entries& now_;
  int pressed_;
  int found_ = -1;
  Places gone_ = AllPlaces(before_);
  Places come_ = AllPlaces(now_);
};

bool IsWrittenOver(const Entries& before, const Entries& now) {
  const auto count = static_cast<std::ptrdiff_t>(std::min(before.all.size(), now.all.size()));
  return std::equal(before.all.begin(), before.all.begin() + count, now.all.begin(),
                    [](const Entry& a, const Entry& b) { return a.id && a.id == b.id; });
}

}  // namespace

int PressedEntry::FindIn(const Entries& now) const {
  // As in a log, there may be more behind them.
  if (index_ < 0 || std::ranges::mismatch(seen_.all, now.all).in1 == seen_.all.end()) return index_;
  const auto id = [](const Entry& entry) { return NumberKey(entry.id); };
  const auto data = [](const Entry& entry) { return NumberKey(entry.data); };
  // Changed in place: it may have another number in its text.
  const auto withLetters = [](const auto& number) {
    return [&number](const Entry& entry) {
      const std::string key = number(entry);
      return key.empty() ? key : key + LettersOf(entry.text);
    };
  };
  Comparison comparison(seen_, index_, now);
  // Written over, each has kept its number, but maybe got the name of another one.
  if (IsWrittenOver(seen_, now)) {
    Comparison names(seen_, index_, now);
    names.PairByNames();
    if (!names.IsExplained() &&
        (comparison.PairBy(withLetters(data)) || comparison.PairBy(withLetters(id))))
      return comparison.Found();
  } else if (comparison.PairBy(withLetters(id))) {
    return comparison.Found();
  }
  if (comparison.PairByNames()) return comparison.Found();
  // In the same list something may be called otherwise.
  if (comparison.HasPaired() && (comparison.PairBy(data) || comparison.PairBy(id)))
    return comparison.Found();
  return seen_.chosen < 0 || index_ == seen_.chosen ? comparison.Last() : -1;
}
