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
    hasMoved_ = true;
    Inherited::Clear();
  }
  void Insert(int index, const std::string& text) override {
    hasMoved_ = true;
    const ScopedValue now(change_, Change{.items = this, .from = index, .by = 1});
    Inherited::Insert(index, text);
  }
  int AddObject(const std::string& text, TObject* object) override {
    int index = Count();
    if (Sorted()) Find(text, index);
    const ScopedValue now(change_, Change{.items = this, .from = index, .by = 1});
    return Inherited::AddObject(text, object);
  }
  void Delete(int index) override {
    hasMoved_ = true;
    const ScopedValue now(change_, Change{.items = this, .from = index + 1, .by = -1});
    Inherited::Delete(index);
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
    Renamed renamed = std::exchange(renamed_, {});
    if (std::exchange(hasMoved_, false)) renamed.clear();
    const ScopedValue now(change_, Change{.items = this, .renamed = std::move(renamed)});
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

  Renamed renamed_;  // in this update
  bool hasMoved_ = false;
};
