#include "Figure.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

// Cairo's own numbers end at eight million; a chart zoomed in deeply draws further out.
double Within(double coordinate) {
  constexpr double kMost = 1 << 22;
  return std::isnan(coordinate) ? 0 : std::clamp(coordinate, -kMost, kMost);
}

// From the angle of a point seen from the centre to the one that an ellipse is drawn by.
double EllipseAngle(double degrees, double width, double height) {
  const double angle = degrees * std::numbers::pi / 180;
  const double x = std::cos(angle) * height;
  const double y = std::sin(angle) * width;
  const double result = std::atan2(y, x);
  return result + std::round((angle - result) / (2 * std::numbers::pi)) * 2 * std::numbers::pi;
}

}  // namespace

Figure::Figure() {
  static cairo_surface_t* const nowhere = cairo_image_surface_create(CAIRO_FORMAT_A8, 1, 1);
  path_ = cairo_create(nowhere);
}

Figure::~Figure() {
  if (path_) cairo_destroy(path_);
}

void Figure::BeginPart() {
  cairo_new_sub_path(path_);
}

void Figure::LineTo(double x, double y) {
  cairo_line_to(path_, Within(x), Within(y));
}

void Figure::Line(double x1, double y1, double x2, double y2) {
  LineTo(x1, y1);
  LineTo(x2, y2);
}

void Figure::Arc(const GpRectF& box, double start, double sweep) {
  if (!(box.Width > 0) || !(box.Height > 0)) return;
  const double whole = std::clamp(sweep, -360.0, 360.0);
  const double from = EllipseAngle(start, box.Width, box.Height);
  const double to = std::abs(whole) == 360 ? from + std::copysign(2 * std::numbers::pi, whole)
                                           : EllipseAngle(start + whole, box.Width, box.Height);
  cairo_save(path_);
  cairo_translate(path_, Within(box.X + box.Width / 2), Within(box.Y + box.Height / 2));
  cairo_scale(path_, Within(box.Width / 2), Within(box.Height / 2));
  if (whole >= 0)
    cairo_arc(path_, 0, 0, 1, from, to);
  else
    cairo_arc_negative(path_, 0, 0, 1, from, to);
  cairo_restore(path_);
}

void Figure::Pie(const GpRectF& box, double start, double sweep) {
  BeginPart();
  LineTo(box.X + box.Width / 2, box.Y + box.Height / 2);
  Arc(box, start, sweep);
  Close();
}

void Figure::Ellipse(const GpRectF& box) {
  BeginPart();
  Arc(box, 0, 360);
  Close();
}

void Figure::Rectangle(const GpRectF& box) {
  cairo_rectangle(path_, Within(box.X), Within(box.Y), Within(box.Width), Within(box.Height));
}

void Figure::Close() {
  if (IsEmpty()) return;
  cairo_close_path(path_);
  BeginPart();
}

void Figure::Clear() {
  cairo_new_path(path_);
}

bool Figure::IsEmpty() const {
  const Extent bounds = Bounds();
  return bounds.right <= bounds.left && bounds.bottom <= bounds.top;
}

Extent Figure::Bounds() const {
  Extent bounds;
  cairo_path_extents(path_, &bounds.left, &bounds.top, &bounds.right, &bounds.bottom);
  return bounds;
}

void Figure::AddTo(cairo_t* cairo) const {
  cairo_path_t* copy = cairo_copy_path(path_);
  cairo_append_path(cairo, copy);
  cairo_path_destroy(copy);
}
