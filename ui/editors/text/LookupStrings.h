#pragma once

#include <map>

#include "Guards.h"
#include "TStrings.h"

// The items of a list. The chosen one stays so in another place, though others may have its text;
// where nothing else can be chosen, under another name, too.
class TLookupStrings : public TStringList {
  CLASS(TLookupStrings, TStringList)
 public:
  void Put(int index, const std::string& text) override {
    const ScopedValue now(change_, Change{.items = this, .renamed = {{index, Get(index)}}});
    if (UpdateCount() > 0) renamed_.emplace(index, Get(index));
    Inherited::Put(index, text);
  }
  void Clear() override {
    renamed_.clear();
    Inherited::Clear();
  }
  void CustomSort(Compare compare) override {
    renamed_.clear();
    Inherited::CustomSort(compare);
  }
  void Insert(int index, const std::string& text) override {
    const ScopedValue now(change_, Change{.items = this, .from = index, .by = 1});
    Placing([&] { Inherited::Insert(index, text); }, [=](int i) { return i < index ? i : i + 1; });
  }
  int AddObject(const std::string& text, TObject* object) override {
    int index = Count();
    if (Sorted()) Find(text, index);
    const ScopedValue now(change_, Change{.items = this, .from = index, .by = 1});
    return Inherited::AddObject(text, object);
  }
  void Delete(int index) override {
    const ScopedValue now(change_, Change{.items = this, .from = index + 1, .by = -1});
    Placing([&] { Inherited::Delete(index); },
            [=](int i) { return i == index  ? -1
                                : i < index ? i
                                            : i - 1; });
  }
  void Exchange(int a, int b) override {
    Placing([&] { Inherited::Exchange(a, b); }, [=](int i) { return i == a ? b : i == b ? a : i; });
  }
  void Move(int from, int to) override {
    auto name = renamed_.extract(from);
    Inherited::Move(from, to);
    if (name.empty()) return;
    name.key() = to;
    renamed_.insert(std::move(name));
  }
  // Where an item is after the change that is being told.
  static int PlaceNow(const TStrings* items, int index) {
    return change_.items == items && index >= change_.from ? index + change_.by : index;
  }
  // What a text that has just gone from the items is called now; else nothing.
  static std::string NewName(const TStrings* items, const std::string& text) {
    if (change_.items != items) return {};
    for (const auto& [index, former] : change_.renamed)
      if (former == text) return items->Get(index);
    return {};
  }

 protected:
  void SetUpdateState(bool updating) override {
    const ScopedValue now(change_, Change{.items = this, .renamed = std::exchange(renamed_, {})});
    Inherited::SetUpdateState(updating);
  }

 private:
  using Renamed = std::map<int, std::string>;  // with their former texts
  struct Change {
    const TStrings* items;
    int from;
    int by;
    Renamed renamed;
  };
  static inline Change change_{};  // no list's own: handlers may free that

  // In an update a former name goes with its item; place -1: gone.
  template <class Action, class PlaceOf>
  void Placing(Action&& action, PlaceOf&& placeOf) {
    const bool isPart = UpdateCount() > 0;  // otherwise handlers hear of it, and may free the list
    action();
    if (!isPart) return;
    for (auto& [index, former] : std::exchange(renamed_, {}))
      if (const int place = placeOf(index); place >= 0) renamed_.emplace(place, former);
  }

  Renamed renamed_;  // in this update
};
