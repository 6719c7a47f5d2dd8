#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

// Lays a colour, premultiplied by its alpha, over a pixel; `constantAlpha` makes it fainter.
inline std::uint32_t BlendPixel(std::uint32_t source, std::uint32_t pixel,
                                std::uint8_t constantAlpha) {
  const float part = constantAlpha / 255.0f;
  const float rest = 1 - part * static_cast<float>(source >> 24) / 255.0f;
  std::uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const auto from = static_cast<float>(source >> shift & 255);
    const auto to = static_cast<float>(pixel >> shift & 255);
    const long sum = std::lrint(part * from + rest * to);
    result |= static_cast<std::uint32_t>(std::clamp(sum, 0l, 255l)) << shift;
  }
  return result;
}

// The same for one colour over many pixels.
class PixelTint {
 public:
  PixelTint(std::uint32_t source, std::uint8_t constantAlpha) {
    for (std::uint32_t value = 0; value < 256; ++value)
      blended_[value] = BlendPixel(source, value * 0x01010101, constantAlpha);
  }
  std::uint32_t operator()(std::uint32_t pixel) const {
    return (blended_[pixel >> 24] & 0xFF000000) | (blended_[pixel >> 16 & 255] & 0xFF0000) |
           (blended_[pixel >> 8 & 255] & 0xFF00) | (blended_[pixel & 255] & 0xFF);
  }

 private:
  std::array<std::uint32_t, 256> blended_;
};
