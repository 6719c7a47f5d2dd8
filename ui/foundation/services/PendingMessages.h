#pragma once

#include "WindowTypes.h"

// Messages that wait in the queue for a window.

bool HasPendingMessage(HWND window, std::uint32_t message);
// The first one of the range, or all of them; a `last` of 0 means `first` alone. Answers whether
// there was any.
bool RemovePendingMessages(HWND window, std::uint32_t first, std::uint32_t last, bool all);
