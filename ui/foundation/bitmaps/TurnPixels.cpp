#include "TurnPixels.h"

#include <cstddef>

void TurnPixels(const std::uint32_t* from, int width, int height, TcxRotation rotation, bool mirror,
                std::uint32_t* to) {
  const std::ptrdiff_t w = width, h = height;
  // Where the first pixel lands, and how far one pixel to the right and one row down are from it.
  std::ptrdiff_t first = 0, right = 1, down = w;
  if (rotation == raCounterclockwise) first = (w - 1) * h, right = -h, down = 1;
  if (rotation == raClockwise) first = h - 1, right = h, down = -1;
  if (rotation == raHalfTurn) first = w * h - 1, right = -1, down = -w;
  if (mirror) {
    const bool isQuarter = rotation == raCounterclockwise || rotation == raClockwise;
    const std::ptrdiff_t row = isQuarter ? h : w;
    (isQuarter ? right : down) *= -1;
    first += (w * h / row - 1 - 2 * (first / row)) * row;
  }
  for (int y = 0; y < height; ++y, first += down)
    for (int x = 0; x < width; ++x) to[first + x * right] = *from++;
}
