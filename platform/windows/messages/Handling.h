#pragma once

#include "Guards.h"
#include "WindowTypes.h"

// What a handler does and leaves behind.

// Around a loop within it: what follows still comes from the same key, press or timer.
[[nodiscard]] ScopedValue<std::uint32_t> KeepHandled();
// The window that is active when it has ended.
HWND GetNextActiveWindow();
