#pragma once

#include "Guards.h"
#include "WindowTypes.h"

// Somebody leaves a field, or a row of a table: what he types on is for the next one. While the
// guard stands, handlers that call Application()->ProcessMessages() leave his keys waiting. Not
// Esc, F9 or Alt+S, which may end what they do, unless letters wait before them; nor where they
// have given the keyboard to another or he uses the mouse.
[[nodiscard]] ScopedValue<HWND> KeysWait(bool doWait = true);

// For PeekMessage, beside PM_REMOVE: not the keys that wait.
inline constexpr std::uint32_t PM_LEAVEKEYS = 0x100;
