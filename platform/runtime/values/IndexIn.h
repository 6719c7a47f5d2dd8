#pragma once

#include <algorithm>
#include <iterator>

// Where the first element stands for which a test holds, or that equals a value; -1: nowhere.
template <class List, class Test>
int IndexWhere(const List& list, Test test) {
  const auto found = std::find_if(std::begin(list), std::end(list), test);
  return found == std::end(list) ? -1 : static_cast<int>(found - std::begin(list));
}
template <class List, class Value>
int IndexIn(const List& list, const Value& value) {
  return IndexWhere(list, [&](const auto& element) { return element == value; });
}
