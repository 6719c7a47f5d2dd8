#pragma once

#include <string>

// A box with an error that stands alone: the form that has it is still being read.
void ShowChartError(const std::string& text);

// The classes that stored forms can name, and what can be chosen for a chart.
void StartChartEngine();
void StopChartEngine();
