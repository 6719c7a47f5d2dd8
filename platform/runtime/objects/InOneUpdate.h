#pragma once

#include "Guards.h"
#include "TObject.h"

// Changes an object between its BeginUpdate and EndUpdate, so that it tells of them once. The body
// may raise, and handlers may free the object.
template <class T, class Body, class... HowToEnd>
void InOneUpdate(T* object, Body&& body, HowToEnd... howToEnd) {
  const Alive alive(object);
  object->BeginUpdate();
  Finally(body, [&] {
    if (alive) object->EndUpdate(howToEnd...);
  });
}
