#pragma once

#include <functional>

// What waits for the application; False when nothing does.
bool HandleWaitingMessages();

// Runs the application until it is so; False after that time.
bool WaitFor(const std::function<bool()>& done, int milliseconds = 60'000);
