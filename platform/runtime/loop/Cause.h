#pragma once

#include <cstdint>

#include "Guards.h"

// Why a handler runs. Files, timers, idle time and painting are the program's own; what is posted
// has the cause of who posts it.
enum class Cause : std::uint8_t { Program, Press };

Cause PresentCause();
// As long as the guard stands.
[[nodiscard]] ScopedValue<Cause> CausedBy(Cause cause);
