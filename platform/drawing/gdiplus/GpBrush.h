#pragma once

#include "GpObjects.h"

// Colours along a gradient, at ascending positions from 0 to 1.
struct GradientStop {
  double position;
  ARGB color;
};

struct GpBrush {
  GpBrush() = default;
  GpBrush(const GpBrush& other) { Take(cairo_pattern_reference(other.pattern_)); }
  GpBrush& operator=(const GpBrush&) = delete;
  virtual ~GpBrush() { Take(nullptr); }
  virtual GpBrush* Clone() const { return new GpBrush(*this); }

  // What Cairo paints with; fit for drawing inside the bounds.
  virtual cairo_pattern_t* Pattern(const Extent& bounds) { return pattern_; }
  // False when the brush is no gradient.
  virtual bool SetStops(std::vector<GradientStop> stops) { return false; }

  void Take(cairo_pattern_t* pattern) {
    if (pattern_) cairo_pattern_destroy(pattern_);
    pattern_ = pattern;
  }

 private:
  cairo_pattern_t* pattern_ = nullptr;
};

// From a path's outline to its centre. Cairo has nothing like it; the colours are worked out for
// each pixel.
struct GpPathGradient final : GpBrush {
  explicit GpPathGradient(const GpPath& path);
  GpBrush* Clone() const override { return new GpPathGradient(*this); }
  cairo_pattern_t* Pattern(const Extent& bounds) override;
  bool SetStops(std::vector<GradientStop> stops) override;

  GpPointF centre;

 private:
  std::vector<GpPointF> outline_;
  std::vector<GradientStop> stops_;
};

inline void SetColor(cairo_t* cairo, ARGB color) {
  cairo_set_source_rgba(cairo, (color >> 16 & 255) / 255.0, (color >> 8 & 255) / 255.0,
                        (color & 255) / 255.0, (color >> 24) / 255.0);
}
