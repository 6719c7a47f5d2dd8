#include <algorithm>
#include <cmath>
#include <numbers>

#include "GpBrush.h"
#include "Ink.h"
#include "Premultiply.h"

namespace {

constexpr std::size_t kMostStops = 1 << 16;

void AddStop(cairo_pattern_t* pattern, double position, ARGB color) {
  cairo_pattern_add_color_stop_rgba(pattern, position, (color >> 16 & 255) / 255.0,
                                    (color >> 8 & 255) / 255.0, (color & 255) / 255.0,
                                    (color >> 24) / 255.0);
}

struct LineGradient final : GpBrush {
  GpBrush* Clone() const override { return new LineGradient(*this); }
  bool SetStops(std::vector<GradientStop> stops) override {
    cairo_pattern_t* pattern = cairo_pattern_create_linear(from.X, from.Y, to.X, to.Y);
    cairo_pattern_set_extend(pattern, CAIRO_EXTEND_REPEAT);
    for (const GradientStop& stop : stops) AddStop(pattern, stop.position, stop.color);
    Take(pattern);
    return true;
  }
  GpPointF from, to;
};

// Across the rectangle in a direction; the first corner that the direction meets has colour 1, the
// last one colour 2.
GpStatus MakeLineGradient(const GpRectF& rect, ARGB color1, ARGB color2, double dx, double dy,
                          GpBrush** brush) {
  if (!brush || !(rect.Width > 0) || !(rect.Height > 0)) return gpInvalidParameter;
  const double length = std::hypot(dx, dy);
  dx /= length;
  dy /= length;
  const double half = (std::abs(dx) * rect.Width + std::abs(dy) * rect.Height) / 2;
  const double x = rect.X + rect.Width / 2, y = rect.Y + rect.Height / 2;
  auto* gradient = new LineGradient;
  gradient->from = {float(x - dx * half), float(y - dy * half)};
  gradient->to = {float(x + dx * half), float(y + dy * half)};
  gradient->SetStops({{0, color1}, {1, color2}});
  *brush = gradient;
  return gpOk;
}

GpRectF ToFloats(const GpRect& rect) {
  return {float(rect.X), float(rect.Y), float(rect.Width), float(rect.Height)};
}

GpStatus SetBlend(GpBrush* brush, const ARGB* colors, const float* positions, int count) {
  if (!brush || !colors || !positions || count < 1 || std::size_t(count) > kMostStops)
    return gpInvalidParameter;
  std::vector<GradientStop> stops;
  for (int i = 0; i < count; ++i)
    stops.push_back({std::clamp<double>(positions[i], 0, 1), colors[i]});
  return brush->SetStops(std::move(stops)) ? gpOk : gpInvalidParameter;
}

}  // namespace

GpStatus GdipCreateSolidFill(ARGB color, GpBrush** brush) {
  if (!brush) return gpInvalidParameter;
  *brush = new GpBrush;
  (*brush)->Take(cairo_pattern_create_rgba((color >> 16 & 255) / 255.0, (color >> 8 & 255) / 255.0,
                                           (color & 255) / 255.0, (color >> 24) / 255.0));
  return gpOk;
}

GpStatus GdipCloneBrush(const GpBrush* brush, GpBrush** clone) {
  if (!brush || !clone) return gpInvalidParameter;
  *clone = brush->Clone();
  return gpOk;
}

GpStatus GdipDeleteBrush(GpBrush* brush) {
  return Delete(brush);
}

GpStatus GdipCreateHatchBrush(int style, ARGB fore, ARGB back, GpBrush** brush) {
  if (!brush || style < HS_HORIZONTAL || style > HS_DIAGCROSS) return gpInvalidParameter;
  // The lines are those of a device context's hatch.
  const HBRUSH hatch = CreateHatchBrush(static_cast<HatchStyle>(style), RGB(255, 255, 255));
  const GdiBrush& lines = *FindObject(hatch);
  GpImage tile;
  for (const std::uint32_t isLine : lines.tile)
    tile.owned.push_back(Premultiply(isLine ? fore : back));
  tile.buffer = {tile.owned.data(), lines.tileSize.cx, lines.tileSize.cy, lines.tileSize.cx};
  DeleteObject(hatch);
  return GdipCreateTexture(&tile, gpWrapTile, brush);
}

GpStatus GdipCreateTexture(GpImage* image, int wrap, GpBrush** brush) {
  if (!image || !brush || wrap != gpWrapTile) return gpInvalidParameter;
  const PixelBuffer buffer = image->Pixels();
  cairo_surface_t* surface = CopyOf(buffer);
  cairo_pattern_t* pattern = cairo_pattern_create_for_surface(surface);
  cairo_surface_destroy(surface);
  cairo_pattern_set_extend(pattern, CAIRO_EXTEND_REPEAT);
  cairo_pattern_set_filter(pattern, CAIRO_FILTER_NEAREST);
  *brush = new GpBrush;
  (*brush)->Take(pattern);
  return gpOk;
}

GpStatus GdipCreateLineBrushFromRect(const GpRectF* rect, ARGB color1, ARGB color2, int mode,
                                     int wrap, GpBrush** brush) {
  if (!rect || wrap != gpWrapTile) return gpInvalidParameter;
  switch (mode) {
    case gpGradientHorizontal:
      return MakeLineGradient(*rect, color1, color2, 1, 0, brush);
    case gpGradientVertical:
      return MakeLineGradient(*rect, color1, color2, 0, 1, brush);
    // The other two corners have the middle colour, whatever the rectangle's shape.
    case gpGradientForwardDiagonal:
      return MakeLineGradient(*rect, color1, color2, rect->Height, rect->Width, brush);
    case gpGradientBackwardDiagonal:
      return MakeLineGradient(*rect, color1, color2, -rect->Height, rect->Width, brush);
  }
  return gpInvalidParameter;
}

GpStatus GdipCreateLineBrushFromRectI(const GpRect* rect, ARGB color1, ARGB color2, int mode,
                                      int wrap, GpBrush** brush) {
  if (!rect) return gpInvalidParameter;
  const GpRectF box = ToFloats(*rect);
  return GdipCreateLineBrushFromRect(&box, color1, color2, mode, wrap, brush);
}

GpStatus GdipCreateLineBrushFromRectWithAngle(const GpRectF* rect, ARGB color1, ARGB color2,
                                              float angle, bool scalable, int wrap,
                                              GpBrush** brush) {
  if (!rect || wrap != gpWrapTile) return gpInvalidParameter;
  if (scalable) return gpNotImplemented;
  const double radians = angle * std::numbers::pi / 180;
  return MakeLineGradient(*rect, color1, color2, std::cos(radians), std::sin(radians), brush);
}

GpStatus GdipCreateLineBrushFromRectWithAngleI(const GpRect* rect, ARGB color1, ARGB color2,
                                               float angle, bool scalable, int wrap,
                                               GpBrush** brush) {
  if (!rect) return gpInvalidParameter;
  const GpRectF box = ToFloats(*rect);
  return GdipCreateLineBrushFromRectWithAngle(&box, color1, color2, angle, scalable, wrap, brush);
}

GpStatus GdipSetLinePresetBlend(GpBrush* brush, const ARGB* colors, const float* positions,
                                int count) {
  return SetBlend(brush, colors, positions, count);
}

GpStatus GdipCreatePathGradientFromPath(const GpPath* path, GpBrush** brush) {
  if (!path || !brush || path->figure.IsEmpty()) return gpInvalidParameter;
  *brush = new GpPathGradient(*path);
  return gpOk;
}

GpStatus GdipGetPathGradientCenterPointI(GpBrush* brush, TPoint* point) {
  const auto* gradient = dynamic_cast<GpPathGradient*>(brush);
  if (!gradient || !point) return gpInvalidParameter;
  *point = {int(std::lround(gradient->centre.X)), int(std::lround(gradient->centre.Y))};
  return gpOk;
}

GpStatus GdipSetPathGradientCenterPoint(GpBrush* brush, const GpPointF* point) {
  auto* gradient = dynamic_cast<GpPathGradient*>(brush);
  if (!gradient || !point) return gpInvalidParameter;
  gradient->centre = *point;
  return gpOk;
}

GpStatus GdipSetPathGradientCenterPointI(GpBrush* brush, const TPoint* point) {
  if (!point) return gpInvalidParameter;
  const GpPointF exact{float(point->X), float(point->Y)};
  return GdipSetPathGradientCenterPoint(brush, &exact);
}

GpStatus GdipSetPathGradientPresetBlend(GpBrush* brush, const ARGB* colors, const float* positions,
                                        int count) {
  return SetBlend(brush, colors, positions, count);
}
