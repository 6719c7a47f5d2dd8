#pragma once

#include <map>

#include "Guards.h"
#include "TFollowedStrings.h"

// The items of a list. The chosen one stays so in another place, though others may have its text;
// where nothing else can be chosen, under another name, too.
class TLookupStrings : public TFollowedStrings {
  CLASS(TLookupStrings, TFollowedStrings)
 public:
  void Put(int index, const std::string& text) override {
    const ScopedValue now(told_, Told{.items = this, .renamed = {{index, Get(index)}}});
    if (UpdateCount() > 0) renamed_.emplace(index, Get(index));
    Inherited::Put(index, text);
  }
  // Where an item is after the change that is being told.
  static int PlaceNow(const TStrings* items, int index) {
    return told_.items == items && told_.follow ? (*told_.follow)(index) : index;
  }
  // What a text that has just gone from the items is called now; else nothing.
  static std::string NewName(const TStrings* items, const std::string& text) {
    const bool isTold = told_.items == items;
    for (const auto& [index, former] :
         isTold ? told_.renamed : static_cast<const TLookupStrings*>(items)->renamed_)
      if (former == text) return items->Get(index);
    return {};
  }

 protected:
  void Change(const std::function<void()>& run, const NewPlace& follow) override {
    const ScopedValue now(told_, Told{.items = this, .follow = &follow});
    if (renamed_.empty()) return run();
    const Renamed before = std::exchange(renamed_, {});
    run();
    for (const auto& [index, former] : before)
      if (const int place = follow(index); place >= 0) renamed_.emplace(place, former);
  }
  void SetUpdateState(bool updating) override {
    const ScopedValue now(told_, Told{.items = this, .renamed = std::exchange(renamed_, {})});
    Inherited::SetUpdateState(updating);
  }

 private:
  using Renamed = std::map<int, std::string>;  // with their former texts
  struct Told {
    const TStrings* items;
    const NewPlace* follow;
    Renamed renamed;
  };
  static inline Told told_{};  // no list's own: handlers may free that

  Renamed renamed_;  // in this update
};
