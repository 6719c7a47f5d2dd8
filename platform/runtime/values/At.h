#pragma once

#include <algorithm>
#include <cstddef>
#include <string>

#include "Exception.h"

template <class Error = EListError>
[[noreturn]] void FailIndex(int index) {
  throw Error("List index out of bounds (" + std::to_string(index) + ")");
}

// The element at an index that a caller has chosen; where there is none it raises EListError. Loops
// over a list take plain [].
template <class Error = EListError, class List>
decltype(auto) At(List& list, int index) {
  if (index < 0 || static_cast<std::size_t>(index) >= list.size()) FailIndex<Error>(index);
  return list[static_cast<std::size_t>(index)];
}

// Takes an element to another place; those between move up.
template <class List>
void MoveIn(List& list, int from, int to) {
  const auto begin = list.begin();
  if (from < to)
    std::rotate(begin + from, begin + from + 1, begin + to + 1);
  else
    std::rotate(begin + to, begin + from, begin + from + 1);
}
