#pragma once

#include "TWinControl.h"

// Whether a control has a place on the screen. One that a handler has just taken out of its parent
// has none, and asking for it would be an error.
inline bool HasScreenPlace(TControl* control) {
  auto* window = Cast<TWinControl>(control);
  if (!window && control) window = control->Parent();
  return window && window->HandleAllocated();
}
