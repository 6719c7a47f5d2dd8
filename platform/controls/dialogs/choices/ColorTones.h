#pragma once

#include "TColor.h"

// A colour by hue, saturation and lightness, each from 0 to 1.
struct ColorTone {
  double hue = 0;
  double saturation = 0;
  double lightness = 0;
};
ColorTone ToneOf(COLORREF color);
COLORREF ColorOf(const ColorTone& tone);
