#pragma once

#include "TCustomForm.h"

// Also what stands in a disabled group looks so. A form that waits for a dialog looks as before.
inline bool LooksEnabled(const TControl* control) {
  while (control && control->Enabled() && !Is<TCustomForm>(control)) control = control->Parent();
  return !control || control->Enabled() || Is<TCustomForm>(control);
}
