#include "ChartStrings.h"

#include <algorithm>

std::vector<std::string_view> LinesOf(std::string_view text) {
  std::vector<std::string_view> lines;
  while (!text.empty()) {
    lines.push_back(text.substr(0, text.find(LegendLineSeparator)));
    text.remove_prefix(std::min(lines.back().size() + 1, text.size()));
  }
  return lines;
}
