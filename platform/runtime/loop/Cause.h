#pragma once

#include <cstdint>

#include "Guards.h"

// Why a handler runs. Files, timers, idle time and painting are the program's own; what is posted
// has the cause of who posts it.
enum class Cause : std::uint8_t {
  Program,
  Letter,  // that somebody types into a text or a list
  Press    // of a button, or of any other key
};

Cause PresentCause();
// As long as the guard stands.
[[nodiscard]] ScopedValue<Cause> CausedBy(Cause cause);
