#pragma once

#include <cstddef>
#include <string>

#include "Exception.h"

// The element at an index that a caller has chosen; where there is none it raises EListError. Loops
// over a list take plain [].
template <class Error = EListError, class List>
decltype(auto) At(List& list, int index) {
  if (index < 0 || static_cast<std::size_t>(index) >= list.size())
    throw Error("List index out of bounds (" + std::to_string(index) + ")");
  return list[static_cast<std::size_t>(index)];
}
