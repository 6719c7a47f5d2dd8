#pragma once

#include <string>

// A box with an error that stands alone: the form that has it is still being read.
void ShowChartError(const std::string& text);
