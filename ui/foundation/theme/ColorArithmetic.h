#pragma once

#include <algorithm>

#include "TColor.h"

// What the library's looks derive their colours with. System colours are resolved first.

// `percent` of the first colour, the rest of the second.
TColor BlendColors(TColor color1, TColor color2, int percent);
// Towards black and towards white: 100 leaves the colour as it is.
TColor DarkenColorByPercent(TColor color, int percent);
TColor LightenColorByPercent(TColor color, int percent);

// A mix of the system's button face, highlight and window colours in percent, which may be
// negative. With a black or white face it is the highlight colour.
TColor SystemLightColor(int face, int highlight, int window);
// Of flat buttons.
inline TColor SystemPressedColor() {
  return SystemLightColor(14, 44, 40);
}
inline TColor SystemHotColor() {
  return SystemLightColor(-2, 30, 72);
}

// The colour that the screen shows for this one.
TColor NearestScreenColor(TColor color);

// The colour as a pixel of a 32-bit bitmap.
std::uint32_t ColorToRGBQuad(TColor color, std::uint8_t alpha);

// Text on it has to be light.
inline bool IsDarkColor(TColor color) {
  const COLORREF rgb = ColorToRGB(color);
  return 299 * (rgb & 255) + 587 * (rgb >> 8 & 255) + 114 * (rgb >> 16 & 255) < 128000;
}

// Calls `channel` with red, green and blue of every colour in turn; what it answers is clamped.
template <class Channel, class... Colors>
TColor CombineColors(Channel channel, Colors... colors) {
  const auto at = [&](int shift) {
    const int value = channel(static_cast<int>(ColorToRGB(colors) >> shift & 255)...);
    return std::clamp(value, 0, 255) << shift;
  };
  return at(0) | at(8) | at(16);
}
