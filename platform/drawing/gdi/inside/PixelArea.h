#pragma once

#include <cstdint>
#include <vector>

#include "DrawTarget.h"

// Inside of the drawing layer.

// Part of a picture, read where it lies or from a copy.
class PixelArea {
 public:
  // The rectangle must lie inside the buffer.
  PixelArea(const PixelBuffer& buffer, const TRect& rect)
      : pixels_(buffer.pixels + std::ptrdiff_t{rect.Top} * buffer.stride + rect.Left),
        stride_(buffer.stride),
        width_(rect.Width()),
        height_(rect.Height()) {}
  PixelArea(int width, int height)
      : copy_(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)),
        pixels_(copy_.data()),
        stride_(width),
        width_(width),
        height_(height) {}
  PixelArea(PixelArea&&) = default;
  PixelArea& operator=(PixelArea&&) = default;

  int Width() const { return width_; }
  int Height() const { return height_; }
  int Stride() const { return stride_; }
  std::uint32_t* Row(int y) const { return pixels_ + std::ptrdiff_t{y} * stride_; }

 private:
  std::vector<std::uint32_t> copy_;
  std::uint32_t* pixels_;
  int stride_;
  int width_;
  int height_;
};

// The area at another size; `mirrorX` and `mirrorY` turn it over. Only `part` of the result is
// made.
PixelArea Stretch(const PixelArea& from, int width, int height, bool mirrorX, bool mirrorY,
                  bool smooth, const TRect& part);
