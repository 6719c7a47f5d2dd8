#pragma once

#include "GuiWindow.h"

// Where the parts of a window's own scroll bar lie, from the window's top-left corner.
struct BarLayout {
  BarLayout(const GuiWindow& window, ScrollBarId id);

  enum Part { Nothing, LineUp, LineDown, PageUp, PageDown, Thumb };
  Part PartAt(TPoint point) const;
  // Where a thumb that was pushed so many pixels along this bar takes the position.
  int PositionAfter(int pixels) const;

  TScrollInfo info;
  bool upright;
  TRect bar;
  TRect upArrow;
  TRect downArrow;
  TRect thumb;  // empty when there is no room
};

// The last position that scrolling reaches.
int LastPosition(const TScrollInfo& bar);
// The corner between two bars; empty without.
TRect BarCorner(const GuiWindow& window);
