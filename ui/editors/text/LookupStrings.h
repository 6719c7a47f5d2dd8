#pragma once

#include "Guards.h"
#include "TStrings.h"

// The items of a list. The chosen one stays so in another place, though others may have its text;
// where nothing else can be chosen, under another name, too.
class TLookupStrings : public TStringList {
  CLASS(TLookupStrings, TStringList)
 public:
  void Put(int index, const std::string& text) override {
    const ScopedValue now(change_, Change{.items = this, .former = Get(index), .name = text});
    Inherited::Put(index, text);
  }
  void Insert(int index, const std::string& text) override {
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
    const ScopedValue now(change_, Change{.items = this, .from = index + 1, .by = -1});
    Inherited::Delete(index);
  }
  // Where an item is after the change that is being told.
  static int PlaceNow(const TStrings* items, int index) {
    return change_.items == items && index >= change_.from ? index + change_.by : index;
  }
  // What a text that has just gone from the items is called now; else nothing.
  static std::string NewName(const TStrings* items, const std::string& text) {
    return change_.items == items && change_.former == text ? change_.name : std::string();
  }

 private:
  struct Change {
    const TStrings* items;
    int from;
    int by;
    std::string former;
    std::string name;
  };
  static inline Change change_{};  // no list's own: handlers may free that
};
