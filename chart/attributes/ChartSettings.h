#pragma once

#include <functional>
#include <string>

// What the user has set for all charts.
int ReadChartSettingInteger(const std::string& name, int fallback);
std::string ReadChartSettingString(const std::string& name, const std::string& fallback);

// Sorts positions first to last of anything: compare(a, b) answers negative, 0 or positive, and
// swap(a, b) exchanges two. Equal ones keep their order.
void SortByCallbacks(int first, int last, const std::function<int(int, int)>& compare,
                     const std::function<void(int, int)>& swap);
