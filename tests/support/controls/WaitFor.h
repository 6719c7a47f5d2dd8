#pragma once

#include <functional>

// Runs the application until it is so; False after that time.
bool WaitFor(const std::function<bool()>& done, int milliseconds = 5000);
