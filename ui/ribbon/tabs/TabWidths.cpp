#include "TabWidths.h"

#include <algorithm>

namespace {

// Beside a caption of which nothing is cut.
constexpr int kTextMargins = 10;

int Comfortable(const TabWidth& tab) {
  return std::max(tab.text + kTextMargins, tab.limit);
}

// A pixel from each, from the last one to the first, until the excess is gone or nobody has more to
// give than its comfort.
void ReduceEvenly(std::span<TabWidth> tabs, int& excess) {
  for (bool goesOn = true; goesOn && excess > 0;) {
    goesOn = false;
    for (std::size_t i = tabs.size(); i-- > 0 && excess > 0;) {
      if (tabs[i].width <= Comfortable(tabs[i])) continue;
      --tabs[i].width;
      --excess;
      goesOn = true;
    }
  }
}

// Only those wider than a threshold, which sinks.
void LevelDown(std::span<TabWidth> tabs, int& excess) {
  int threshold = std::ranges::max_element(tabs, {}, &TabWidth::width)->width - 1;
  for (; excess > 0 && threshold >= 0; --threshold)
    for (TabWidth& tab : tabs) {
      if (excess == 0 || tab.width <= std::max(threshold, tab.limit)) continue;
      --tab.width;
      --excess;
    }
}

}  // namespace

TabRowFit FitTabWidths(std::span<TabWidth> tabs, int room) {
  if (tabs.empty()) return {};
  int wanted = 0, comfort = 0, least = 0;
  for (TabWidth& tab : tabs) {
    tab.optimal = std::max(tab.optimal, tab.limit);
    tab.width = tab.optimal;
    wanted += tab.optimal;
    comfort += std::min(Comfortable(tab), tab.optimal);
    least += tab.limit;
  }
  if (wanted <= room) return {};
  if (least > room) {
    for (TabWidth& tab : tabs) tab.width = tab.limit;
    return {.fits = false, .separatorAlpha = 255};
  }
  int excess = wanted - room;
  const int slack = wanted - comfort;
  const int alpha = excess >= slack ? 255 : (excess * 255 + slack / 2) / slack;
  ReduceEvenly(tabs, excess);
  if (excess > 0) LevelDown(tabs, excess);
  return {.separatorAlpha = alpha};
}
