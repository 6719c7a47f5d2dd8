#pragma once

#include <functional>
#include <optional>

#include "ListSelection.h"
#include "WindowTypes.h"

// What a list box holds, and what of it is selected. A control keeps it with and without a window.
class ListContent {
 public:
  ListItems items;
  ListSelection selection{items};

  void TakeStyle(std::uint32_t style);  // LBS_…: how it selects, and whether it is sorted
  // Nothing for messages that are about something else.
  std::optional<LRESULT> Answer(const TMessage& message);
  // The current item stays so where `change` gives the items another order.
  void Reorder(const std::function<void()>& change);

 private:
  int Insert(int index, const char* text);

  bool isSorted_ = false;
};
