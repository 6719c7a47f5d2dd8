#pragma once

#include "Guards.h"
#include "TStrings.h"

// The items of a list. Where nothing else can be chosen, the chosen one stays so under another
// name.
class TLookupStrings : public TStringList {
  CLASS(TLookupStrings, TStringList)
 public:
  void Put(int index, const std::string& text) override {
    const ScopedValue now(renaming_, Renaming{this, Get(index), text});
    Inherited::Put(index, text);
  }
  // What a text that has just gone from the items is called now; else nothing.
  static std::string NewName(const TStrings* items, const std::string& text) {
    return renaming_.items == items && renaming_.former == text ? renaming_.name : std::string();
  }

 private:
  struct Renaming {
    const TStrings* items;
    std::string former;
    std::string name;
  };
  static inline Renaming renaming_{};  // no list's own: handlers may free that
};
