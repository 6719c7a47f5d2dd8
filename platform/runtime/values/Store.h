#pragma once

// The first two steps of a setter: False when nothing changes, else the value is stored.
template <class T, class V>
bool Store(T& field, const V& value) {
  if (field == value) return false;
  field = value;
  return true;
}
