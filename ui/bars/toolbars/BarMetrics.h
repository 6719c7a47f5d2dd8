#pragma once

// What follows from a bar window's font, in pixels.
struct BarMetrics {
  int textSize = 0;  // of a row with text
  int editTextSize = 0;
  int markSize = 0;
  int menuArrowWidth = 0;
  int menuArrowHeight = 0;
  int comboArrowWidth = 0;
  int iconAreaSize = 0;  // the column of pictures in a menu
  double ratio = 1;      // to the size that the painter's fixed measures are for

  int Scaled(int value) const;
};
