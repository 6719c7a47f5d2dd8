#pragma once

#include <cstdint>
#include <vector>

#include "Rect.h"

typedef struct _cairo cairo_t;

// A small figure in one colour: how much of each pixel it covers, worked out at its first use.
class ThemeShape {
 public:
  // `paint` draws into a field of width by height.
  constexpr ThemeShape(int width, int height, void (*paint)(cairo_t*), int quarterTurns = 0)
      : width_(width), height_(height), turns_(quarterTurns), paint_(paint) {}

  int Width() const { return width_; }
  int Height() const { return height_; }
  const std::uint8_t* Row(int y) const;

 private:
  void Paint() const;

  int width_;
  int height_;
  int turns_;
  void (*paint_)(cairo_t*);
  mutable std::vector<std::uint8_t> coverage_;
};

enum class Direction { Up, Down, Left, Right };

const ThemeShape& ArrowShape(Direction direction);       // 9 by 9: drop-downs, scroll bars
const ThemeShape& SmallArrowShape(Direction direction);  // 7 by 7: spin buttons, menus
const ThemeShape& CheckShape();                          // 15 by 15, as are the next two
const ThemeShape& DashShape();
const ThemeShape& DotShape();
const ThemeShape& CrossShape();    // 9 by 9
const ThemeShape& WindowsShape();  // 9 by 9: two windows, one behind the other
