#pragma once

#include "TApplication.h"

// For steps that call handlers in code that must come to its end: what they raise is shown.
template <class F>
void Surely(TObject* sender, F step) {
  try {
    step();
  } catch (...) {
    Application()->HandleException(sender);
  }
}
