#pragma once

#include <span>

// How wide the headers in a row are: as they like, narrower by the same for all, then the widest
// ones first.
struct TabWidth {
  int text = 0;  // of the caption
  int optimal = 0;
  int limit = 0;  // never narrower
  int width = 0;  // the answer
};

struct TabRowFit {
  bool fits = true;        // else each has its limit, and the row scrolls
  int separatorAlpha = 0;  // the nearer the captions stand, the clearer are the lines between them
};

TabRowFit FitTabWidths(std::span<TabWidth> tabs, int room);
