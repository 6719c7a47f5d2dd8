#include "ThemeShapes.h"

#include <cairo.h>

#include <cmath>

namespace {

void Stroke(cairo_t* cairo, double width) {
  cairo_set_line_width(cairo, width);
  cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
  cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
  cairo_stroke(cairo);
}

// Turned to the four sides; drawn pointing up.
using Arrows = ThemeShape[4];
constexpr int kTurns[] = {0, 2, 3, 1};

void PaintArrow(cairo_t* cairo) {
  cairo_move_to(cairo, 1, 6.2);
  cairo_line_to(cairo, 4.5, 2.7);
  cairo_line_to(cairo, 8, 6.2);
  Stroke(cairo, 1.4);
}

void PaintSmallArrow(cairo_t* cairo) {
  cairo_move_to(cairo, 1, 4.8);
  cairo_line_to(cairo, 3.5, 2.3);
  cairo_line_to(cairo, 6, 4.8);
  Stroke(cairo, 1.3);
}

void PaintCheck(cairo_t* cairo) {
  cairo_move_to(cairo, 3.8, 7.8);
  cairo_line_to(cairo, 6.4, 10.4);
  cairo_line_to(cairo, 11.2, 4.8);
  Stroke(cairo, 1.9);
}

void PaintDash(cairo_t* cairo) {
  cairo_rectangle(cairo, 4, 6.5, 7, 2);
  cairo_fill(cairo);
}

void PaintDot(cairo_t* cairo) {
  cairo_arc(cairo, 7.5, 7.5, 2.8, 0, 2 * M_PI);
  cairo_fill(cairo);
}

void PaintCross(cairo_t* cairo) {
  cairo_move_to(cairo, 1.2, 1.2);
  cairo_line_to(cairo, 7.8, 7.8);
  cairo_move_to(cairo, 7.8, 1.2);
  cairo_line_to(cairo, 1.2, 7.8);
  Stroke(cairo, 1.4);
}

void PaintWindows(cairo_t* cairo) {
  cairo_rectangle(cairo, 0.5, 2.5, 6, 6);
  cairo_move_to(cairo, 2.5, 0.5);
  cairo_line_to(cairo, 8.5, 0.5);
  cairo_line_to(cairo, 8.5, 6.5);
  Stroke(cairo, 1);
}

}  // namespace

const std::uint8_t* ThemeShape::Row(int y) const {
  if (coverage_.empty()) Paint();
  return coverage_.data() + y * width_;
}

void ThemeShape::Paint() const {
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_A8, width_, height_);
  cairo_t* cairo = cairo_create(surface);
  cairo_translate(cairo, width_ / 2.0, height_ / 2.0);
  cairo_rotate(cairo, turns_ * M_PI / 2);
  cairo_translate(cairo, -width_ / 2.0, -height_ / 2.0);
  paint_(cairo);
  cairo_destroy(cairo);
  cairo_surface_flush(surface);
  const unsigned char* row = cairo_image_surface_get_data(surface);
  for (int y = 0; y < height_; ++y, row += cairo_image_surface_get_stride(surface))
    coverage_.insert(coverage_.end(), row, row + width_);
  cairo_surface_destroy(surface);
}

const ThemeShape& ArrowShape(Direction direction) {
  static const Arrows arrows = {{9, 9, PaintArrow, kTurns[0]},
                                {9, 9, PaintArrow, kTurns[1]},
                                {9, 9, PaintArrow, kTurns[2]},
                                {9, 9, PaintArrow, kTurns[3]}};
  return arrows[static_cast<int>(direction)];
}

const ThemeShape& SmallArrowShape(Direction direction) {
  static const Arrows arrows = {{7, 7, PaintSmallArrow, kTurns[0]},
                                {7, 7, PaintSmallArrow, kTurns[1]},
                                {7, 7, PaintSmallArrow, kTurns[2]},
                                {7, 7, PaintSmallArrow, kTurns[3]}};
  return arrows[static_cast<int>(direction)];
}

const ThemeShape& CheckShape() {
  static const ThemeShape shape(15, 15, PaintCheck);
  return shape;
}

const ThemeShape& DashShape() {
  static const ThemeShape shape(15, 15, PaintDash);
  return shape;
}

const ThemeShape& DotShape() {
  static const ThemeShape shape(15, 15, PaintDot);
  return shape;
}

const ThemeShape& CrossShape() {
  static const ThemeShape shape(9, 9, PaintCross);
  return shape;
}

const ThemeShape& WindowsShape() {
  static const ThemeShape shape(9, 9, PaintWindows);
  return shape;
}
