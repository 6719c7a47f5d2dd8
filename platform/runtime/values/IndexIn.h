#pragma once

#include <algorithm>
#include <functional>
#include <iterator>

// Where the first element stands for which a test holds; -1: nowhere.
template <class List, class Test>
int IndexWhere(const List& list, Test test) {
  const auto found = std::find_if(std::begin(list), std::end(list), test);
  return found == std::end(list) ? -1 : static_cast<int>(found - std::begin(list));
}
// Or that equals a value, or whose `part` does.
template <class List, class Value, class Part = std::identity>
int IndexIn(const List& list, const Value& value, Part part = {}) {
  return IndexWhere(list, [&](const auto& one) { return std::invoke(part, one) == value; });
}
template <class List, class Value>
bool Contains(const List& list, const Value& value) {
  return IndexIn(list, value) >= 0;
}
