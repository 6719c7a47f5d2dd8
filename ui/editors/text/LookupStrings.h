#pragma once

#include <map>
#include <numeric>
#include <optional>
#include <vector>

#include "Guards.h"
#include "InOneUpdate.h"
#include "TFollowedStrings.h"

// The items of a list. The chosen one stays so in another place, though others may have its text;
// where nothing else can be chosen, under another name, too.
class TLookupStrings : public TFollowedStrings {
  CLASS(TLookupStrings, TFollowedStrings)
 public:
  void Put(int index, const std::string& text) override {
    InOneUpdate(this, [&] {
      moves_.renamed.emplace(index, Get(index));
      Inherited::Put(index, text);
    });
  }
  // Where an item is after the change that is being told, or so far in an update; -1: it has gone.
  static int PlaceNow(const TStrings* items, int index) {
    const Moves& moves = MovesOf(items);
    if (moves.follow) return (*moves.follow)(index);
    if (!moves.places) return index;
    const auto place = static_cast<std::size_t>(index);
    return place < moves.places->size() ? (*moves.places)[place] : -1;
  }
  // What a text that has just gone from the items is called now; else nothing.
  static std::string NewName(const TStrings* items, const std::string& text) {
    for (const auto& [index, former] : MovesOf(items).renamed)
      if (former == text) return items->Get(index);
    return {};
  }

 protected:
  void Change(const std::function<void()>& run, const NewPlace& follow) override {
    if (isPart_) return run();
    const bool isAlone = UpdateCount() == 0;
    const int count = Count();
    InOneUpdate(this, [&] {
      {
        const ScopedValue part(isPart_, true);
        run();
      }
      // Long lists grow at their end, where none moves.
      if (Count() > count && follow(count - 1) == count - 1) return;
      if (isAlone) return void(moves_.follow = &follow);
      if (!moves_.places) std::iota(moves_.places.emplace(count).begin(), moves_.places->end(), 0);
      for (int& place : *moves_.places) place = place < 0 ? -1 : follow(place);
      if (Count() == 0) moves_.places->clear();
      for (const auto& [index, former] : std::exchange(moves_.renamed, {}))
        if (const int place = follow(index); place >= 0) moves_.renamed.emplace(place, former);
    });
  }
  void SetUpdateState(bool updating) override {
    const ScopedValue now(told_, Told{this, std::exchange(moves_, Moves{})});
    Inherited::SetUpdateState(updating);
  }

 private:
  struct Moves {
    const NewPlace* follow;                  // of a single change
    std::optional<std::vector<int>> places;  // of the former items, after several
    std::map<int, std::string> renamed;      // with their former texts
  };
  struct Told {
    const TStrings* items;
    Moves moves;
  };
  static const Moves& MovesOf(const TStrings* items) {
    static const Moves none{};
    if (items->UpdateCount() > 0) return static_cast<const TLookupStrings*>(items)->moves_;
    return told_.items == items ? told_.moves : none;
  }
  static inline Told told_{};  // no list's own: handlers may free that

  Moves moves_{};  // in this update
  bool isPart_ = false;
};
