#pragma once

#include <cairo.h>

#include <functional>

#include "Ink.h"
#include "Shapes.h"

// Inside of the drawing layer: one drawing call on a context. It keeps to what is visible, and
// reports what it touched when it ends. Coordinates are the target's pixels.
class DrawScope {
 public:
  explicit DrawScope(DeviceContext& dc);
  ~DrawScope();
  DrawScope(const DrawScope&) = delete;
  DrawScope& operator=(const DrawScope&) = delete;

  // False where nothing can be seen.
  explicit operator bool() const { return !limits_.IsEmpty(); }
  const TRect& Limits() const { return limits_; }
  const PixelBuffer& Buffer() const { return buffer_; }

  void Span(const PixelSpan& span, const Ink& ink, const TruthTable& operation);
  void Rect(const TRect& rect, const Ink& ink, const TruthTable& operation);
  void Plot(int x, int y, std::uint32_t pixel, const TruthTable& operation);
  // Lays ink wherever Cairo's strokes or fills go; they are not smoothed. A whole coordinate is the
  // middle of its pixel.
  void Stencil(const std::function<void(cairo_t*)>& draw, const Ink& ink,
               const TruthTable& operation);
  // The same in a colour and smooth; a whole coordinate is a pixel's corner.
  void Shade(const TRect& area, std::uint32_t pixel, const std::function<void(cairo_t*)>& draw);

 private:
  void Touch(const TRect& area);

  DeviceContext& dc_;
  DrawTarget* target_;
  PixelBuffer buffer_;
  TRect limits_;
  TRect touched_;
};
