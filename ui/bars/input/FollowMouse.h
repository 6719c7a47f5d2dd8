#pragma once

#include <functional>

#include "WindowTypes.h"

// Calls `follow` with each place of the mouse on the screen until it is released there. False when
// the user cancels, the window loses the mouse or `follow` answers False. Keys do nothing else.
bool FollowMouseUntilReleased(HWND holder, const std::function<bool(TPoint)>& follow);
