#pragma once

#include <algorithm>
#include <cstdint>

// Blending takes colours that are scaled by their alpha; files hold them unscaled.

constexpr std::uint32_t Premultiply(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  if (alpha == 0) return 0;
  // Red and blue at once; each product is divided by 255 and rounded.
  std::uint32_t redBlue = (pixel & 0xFF00FF) * alpha + 0x800080;
  std::uint32_t green = (pixel >> 8 & 0xFF) * alpha + 0x80;
  redBlue = (redBlue + (redBlue >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
  green = (green + (green >> 8)) >> 8 & 0xFF;
  return alpha << 24 | redBlue | green << 8;
}

constexpr std::uint32_t Unpremultiply(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255 || alpha == 0) return pixel;
  const auto channel = [&](int shift) {
    return std::min(((pixel >> shift & 255) * 255 + alpha / 2) / alpha, 255u) << shift;
  };
  return alpha << 24 | channel(16) | channel(8) | channel(0);
}
