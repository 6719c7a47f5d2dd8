#pragma once

#include <list>
#include <map>
#include <string_view>
#include <utility>

#include "Identifier.h"

// Things with a `name`, in their order. They are found fast, without regard to case; of several
// with one name, the first.
template <class Item>
class NamedList {
 public:
  NamedList() = default;
  // The places lead into the list: it moves with them, and is never copied.
  NamedList(NamedList&&) = default;
  NamedList& operator=(NamedList&&) = default;

  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }
  std::size_t size() const { return items_.size(); }
  bool empty() const { return items_.empty(); }
  Item& back() { return items_.back(); }

  const Item* Find(std::string_view name) const {
    const auto place = places_.lower_bound(name);
    return place == places_.end() || !SameIdentifier(place->first, name) ? nullptr
                                                                         : &*place->second;
  }
  Item* Find(std::string_view name) { return const_cast<Item*>(std::as_const(*this).Find(name)); }

  Item& Add(Item item) { return Insert(items_.end(), std::move(item)); }
  // Its name is no other's.
  Item& AddFirst(Item item) { return Insert(items_.begin(), std::move(item)); }

  void Erase(std::string_view name) {
    const auto [first, last] = places_.equal_range(name);
    for (auto place = first; place != last;) {
      const auto item = place->second;
      place = places_.erase(place);  // its key is the item's name
      items_.erase(item);
    }
  }

 private:
  // Any order will do: by length first, since long names often begin alike.
  struct Before {
    bool operator()(std::string_view a, std::string_view b) const {
      return a.size() != b.size() ? a.size() < b.size() : CompareIdentifiers(a, b) < 0;
    }
  };
  using Place = typename std::list<Item>::iterator;

  Item& Insert(Place before, Item item) {
    const Place place = items_.insert(before, std::move(item));
    places_.emplace(place->name, place);
    return *place;
  }

  std::list<Item> items_;
  std::multimap<std::string_view, Place, Before> places_;
};
