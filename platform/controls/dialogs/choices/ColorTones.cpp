#include "ColorTones.h"

#include <algorithm>
#include <cmath>

ColorTone ToneOf(COLORREF color) {
  const double r = (color & 255) / 255.0;
  const double g = (color >> 8 & 255) / 255.0;
  const double b = (color >> 16 & 255) / 255.0;
  const double most = std::max({r, g, b});
  const double least = std::min({r, g, b});
  const double span = most - least;
  ColorTone tone{0, 0, (most + least) / 2};
  if (span == 0) return tone;
  tone.saturation = span / (1 - std::abs(2 * tone.lightness - 1));
  const double sixth = most == r   ? (g - b) / span + (g < b ? 6 : 0)
                       : most == g ? (b - r) / span + 2
                                   : (r - g) / span + 4;
  tone.hue = sixth / 6;
  return tone;
}

COLORREF ColorOf(const ColorTone& tone) {
  const double reach = tone.saturation * std::min(tone.lightness, 1 - tone.lightness);
  const auto channel = [&](int offset) {
    const double at = std::fmod(offset + tone.hue * 12, 12);
    const double value = tone.lightness - reach * std::clamp(std::min(at - 3, 9 - at), -1.0, 1.0);
    return static_cast<COLORREF>(std::clamp(std::lround(value * 255), 0L, 255L));
  };
  return channel(0) | channel(8) << 8 | channel(4) << 16;
}
