#pragma once

#include <algorithm>
#include <vector>

#include "TObject.h"

// Tells everyone once who listens now and still does when it is his turn. Listeners may come and
// go meanwhile, and free the list's owner.
template <class T, class F>
void TellListeners(const std::vector<T>& listeners, F tell, bool lastFirst = false) {
  const MessageScope scope;
  std::vector<T> present = listeners;
  if (lastFirst) std::ranges::reverse(present);
  for (const T& listener : present)
    if (std::ranges::find(listeners, listener) != listeners.end()) tell(listener);
}
