#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "FindAgain.h"

// What a list box holds.
class ListItems {
 public:
  struct Item {
    std::string text;
    std::intptr_t data = 0;
    int height = 0;  // where each has its own
    bool selected = false;
    std::uint64_t id = ++lastId_;  // stays when it is moved or has another text
  };

  int Count() const { return static_cast<int>(items_.size()); }
  bool Has(int index) const { return index >= 0 && index < Count(); }
  Item& operator[](int index) { return *items_[static_cast<std::size_t>(index)]; }
  const Item& operator[](int index) const { return *items_[static_cast<std::size_t>(index)]; }

  void Insert(int index, Item item) {
    ++changes_;
    items_.insert(items_.begin() + index, std::make_unique<Item>(std::move(item)));
  }
  void Delete(int index) {
    ++changes_;
    items_.erase(items_.begin() + index);
  }
  void SetText(int index, std::string_view text) {
    ++changes_;
    (*this)[index].text = text;
  }
  void SetData(int index, std::intptr_t data) {
    ++changes_;
    (*this)[index].data = data;
  }
  void Resize(int count);
  void Sort();
  void Move(int from, int to);
  // Where a text belongs in a sorted list, behind its equals.
  int PlaceOf(std::string_view text) const;
  // The next one after `start` that begins with the text, or is it; the search goes around once.
  int Find(int start, std::string_view text, bool whole) const;
  // After the list was filled anew.
  int FindAgain(const Item& item, int index) const {
    return ::FindAgain(Count(), index, [&](int i, bool withData) {
      return (!withData || (*this)[i].data == item.data) && (*this)[i].text == item.text;
    });
  }

  // Grows with each change of what they say, or where.
  std::uint64_t Changes() const { return changes_; }

  int SelectedCount() const;
  // True when any of them changes.
  bool SelectRange(int first, int last, bool selected);
  bool SelectOnly(int first, int last);

 private:
  static inline std::uint64_t lastId_ = 0;

  std::uint64_t changes_ = 0;
  // Pointers move quickly when a long list is filled in the order of its texts.
  std::vector<std::unique_ptr<Item>> items_;
};
