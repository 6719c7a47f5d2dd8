#pragma once

#include <cmath>

#include "TBitmap.h"
#include "TImageList.h"

// Round signs for the four polarities: an image list to try editors with.
inline TImageList* MakePolarityImages(TComponent* owner, int size) {
  struct Sign {
    unsigned color;
    double x, y;  // the direction of its bar
  };
  constexpr Sign signs[] = {
      {0x2F6FDE, 0, 1}, {0x2E9E5B, 1, 0}, {0xD9822B, 0.7071, 0.7071}, {0x8E5BC0, 0.7071, -0.7071}};
  auto* images = New<TImageList>(owner);
  images->CreateSize(size, size);
  const double middle = size / 2.0;
  // How much of a pixel lies inside, by its distance from the edge.
  const auto inside = [](double depth) { return std::fmin(std::fmax(depth + 0.5, 0), 1); };
  for (const Sign& sign : signs) {
    const auto picture = MakeOwned<TBitmap>();
    picture->SetPixelFormat(pf32bit);
    picture->SetSize(size, size);
    for (int row = 0; row < size; ++row) {
      auto* pixels = picture->ScanLine(row);
      for (int column = 0; column < size; ++column) {
        const double x = column + 0.5 - middle;
        const double y = row + 0.5 - middle;
        const double disc = inside(middle - 0.5 - std::hypot(x, y));
        const double along = std::fabs(x * sign.x + y * sign.y);
        const double across = std::fabs(x * sign.y - y * sign.x);
        const double bar = inside(size * 0.28 - along) * inside(size * 0.08 - across);
        unsigned pixel = static_cast<unsigned>(std::lround(255 * disc)) << 24;
        for (int shift = 0; shift <= 16; shift += 8) {
          const double channel = (sign.color >> shift) & 0xFF;
          const double value = (channel + (255 - channel) * bar) * disc;
          pixel |= static_cast<unsigned>(std::lround(value)) << shift;
        }
        pixels[column] = pixel;
      }
    }
    images->Add(picture.get(), nullptr);
  }
  return images;
}
