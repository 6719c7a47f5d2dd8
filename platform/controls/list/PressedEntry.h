#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What a list or a tree showed as one of its entries was pressed. What is told then may change it
// or fill it anew, but the press is for what one has seen: the others leave over which one that is.
class PressedEntry {
 public:
  struct Entry {
    std::string text;
    std::string above;  // the names of a node's parents
    std::intptr_t data = 0;
    std::uint64_t id = 0;  // stays until it is made anew
    bool operator==(const Entry&) const = default;
  };
  // `chosen` may be getting another name.
  struct Entries {
    std::vector<Entry> all;
    int chosen = -1;
  };

  PressedEntry() = default;
  PressedEntry(int index, Entries seen) : index_(index), seen_(std::move(seen)) {}

  int Index() const { return index_; }
  // Another one of those that are still there as they were.
  void SetIndex(int index, int chosen) {
    index_ = index;
    seen_.chosen = chosen;
  }
  int FindIn(const Entries& now) const;  // -1: it has gone

 private:
  int index_ = -1;
  Entries seen_;
};
