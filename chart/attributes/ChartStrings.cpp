#include "ChartStrings.h"

#include <algorithm>
#include <cmath>

#include "Numbers.h"

std::string ChartValueText(const std::string& format, double value, double range) {
  constexpr int kLeast = 3;  // those of the default format
  constexpr int kMost = 15;
  const double size = range > 0 ? range : std::abs(value);
  const bool isSmall = size > 0 && size < 0.1 && format == kDefaultValueFormat;
  if (!isSmall) return FormatFloat(format, value);
  const int decimals = std::min(2 - Floor(std::log10(size)), kMost);
  return FormatFloat(format + std::string(static_cast<std::size_t>(decimals - kLeast), '#'), value);
}

std::vector<std::string_view> LinesOf(std::string_view text) {
  std::vector<std::string_view> lines;
  while (!text.empty()) {
    lines.push_back(text.substr(0, text.find_first_of("\r\n")));
    text.remove_prefix(lines.back().size());
    text.remove_prefix(text.starts_with("\r\n") ? 2 : std::min<std::size_t>(text.size(), 1));
  }
  return lines;
}
