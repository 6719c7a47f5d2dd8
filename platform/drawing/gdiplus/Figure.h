#pragma once

#include <cairo.h>

#include <span>
#include <utility>

#include "GdiPlus.h"

// Where something lies, with fractions of pixels.
struct Extent {
  double left = 0;
  double top = 0;
  double right = 0;
  double bottom = 0;
};

// Lines and curves, kept by Cairo.
class Figure {
 public:
  Figure();
  Figure(Figure&& other) noexcept : path_(std::exchange(other.path_, nullptr)) {}
  ~Figure();

  void Line(double x1, double y1, double x2, double y2);
  // Part of an ellipse; joined by a line to what the figure ends with.
  void Arc(const GpRectF& box, double start, double sweep);
  void Pie(const GpRectF& box, double start, double sweep);
  void Ellipse(const GpRectF& box);
  void Rectangle(const GpRectF& box);
  template <class Point>
  void Lines(std::span<const Point> points) {
    BeginPart();
    for (const Point& point : points) LineTo(point.X, point.Y);
  }
  void Close();
  void Clear();

  bool IsEmpty() const;
  Extent Bounds() const;
  void AddTo(cairo_t* cairo) const;
  cairo_t* Path() const { return path_; }

 private:
  void BeginPart();
  void LineTo(double x, double y);

  cairo_t* path_;
};
