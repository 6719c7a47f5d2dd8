#pragma once

#include "DrawScope.h"

// Inside of the drawing layer: one figure being drawn with the pen and brush of its context.
class Artist {
 public:
  explicit Artist(DeviceContext& dc);

  explicit operator bool() const { return static_cast<bool>(scope_); }
  bool HasPen() const { return pen_.record.lopnStyle != PS_NULL; }
  bool HasBrush() const { return !brush_.IsClear(); }
  const TRect& Limits() const { return scope_.Limits(); }

  void Fill(const PixelSpan& span) { scope_.Span(span, brush_, mode_); }
  void Outline(const PixelSpan& span) { scope_.Span(span, penInk_, mode_); }

  // Through points in the target's pixels, without the last one.
  void Lines(std::span<const TPoint> points);

  // With a wide pen; `path` draws in the target's pixels.
  void Stroke(const std::function<void(cairo_t*)>& path);
  // Whether outlines can be drawn pixel by pixel, in any order.
  bool IsPlain() const { return pen_.IsThin() && dashes_.empty(); }

 private:
  void SetPen(cairo_t* cairo) const;
  void Line(TPoint a, TPoint b);
  void Dot(int x, int y, int step);
  bool IsDash(std::int64_t step) const;

  DeviceContext& dc_;
  DrawScope scope_;
  const GdiPen& pen_;
  Ink penInk_;
  Ink brush_;
  TruthTable mode_;
  std::span<const int> dashes_;
  std::int64_t phase_ = 0;
};
