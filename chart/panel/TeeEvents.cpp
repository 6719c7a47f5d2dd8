#include "TeeEvents.h"

#include <algorithm>

void TTeeEventListeners::Add(ITeeEventListener* listener) {
  if (!Contains(listener)) listeners_.push_back(listener);
}

void TTeeEventListeners::Remove(ITeeEventListener* listener) {
  std::erase(listeners_, listener);
}

bool TTeeEventListeners::Contains(const ITeeEventListener* listener) const {
  return std::find(listeners_.begin(), listeners_.end(), listener) != listeners_.end();
}
