#pragma once

#include <algorithm>
#include <cstdint>

// Blending takes colours that are scaled by their alpha; files hold them unscaled.

// A pixel times a share of 255, two channels at once; each product is divided by 255 and rounded.
constexpr std::uint32_t Faded(std::uint32_t pixel, std::uint32_t share) {
  const auto half = [share](std::uint32_t channels) {
    const std::uint32_t product = (channels & 0xFF00FF) * share + 0x800080;
    return (product + (product >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
  };
  return half(pixel) | half(pixel >> 8) << 8;
}

constexpr std::uint32_t Premultiply(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  if (alpha == 0) return 0;
  return alpha << 24 | (Faded(pixel, alpha) & 0xFFFFFF);
}

constexpr bool IsPremultiplied(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  return (pixel >> 16 & 255) <= alpha && (pixel >> 8 & 255) <= alpha && (pixel & 255) <= alpha;
}

constexpr std::uint32_t Unpremultiply(std::uint32_t pixel) {
  const std::uint32_t alpha = pixel >> 24;
  if (alpha == 255 || alpha == 0) return pixel;
  const auto channel = [&](int shift) {
    return std::min(((pixel >> shift & 255) * 255 + alpha / 2) / alpha, 255u) << shift;
  };
  return alpha << 24 | channel(16) | channel(8) | channel(0);
}
