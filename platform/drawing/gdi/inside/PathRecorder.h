#pragma once

#include <cairo.h>

#include <functional>
#include <span>

#include "Shapes.h"

// Inside of the drawing layer: collects a path. A whole coordinate is the middle of a pixel of the
// target.
class PathRecorder {
 public:
  PathRecorder();
  ~PathRecorder();
  PathRecorder(const PathRecorder&) = delete;
  PathRecorder& operator=(const PathRecorder&) = delete;

  void AddLines(std::span<const TPoint> points, bool closed);
  void Add(const std::function<void(cairo_t*)>& draw);

  std::vector<Contour> Contours() const;
  void CopyTo(cairo_t* cairo) const;

 private:
  cairo_t* cairo_;
};
