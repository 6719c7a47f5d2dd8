#include <cmath>

#include "Drawing.h"
#include "GpBrush.h"
#include "GpPen.h"

namespace {

constexpr double kMiterLimit = 10;
constexpr double kAlmostOne = 0.99;  // Cairo leaves out some dots without a length

cairo_line_cap_t CairoCap(int cap) {
  return cap == gpCapSquare  ? CAIRO_LINE_CAP_SQUARE
         : cap == gpCapRound ? CAIRO_LINE_CAP_ROUND
                             : CAIRO_LINE_CAP_BUTT;
}

void SetDashes(cairo_t* cairo, const GpPen& pen, double width) {
  static constexpr double kLengths[] = {3, 1, 1, 1, 1, 1};  // dash, gap, dot, gap, dot, gap
  const bool dot = pen.dashStyle == gpDashDot;
  const int count = dot ? 2 : 2 * (pen.dashStyle == gpDashDash ? 1 : pen.dashStyle - 1);
  const bool round = pen.dashCap == gpCapRound && !pen.IsHairline();
  double lengths[6];
  for (int i = 0; i < count; ++i) {
    lengths[i] = kLengths[dot ? i + 2 : i] * width;
    // Round ends lie inside the dash, so that dots stay apart.
    if (round) lengths[i] += (i % 2 == 0 ? -kAlmostOne : kAlmostOne) * width;
  }
  cairo_set_line_cap(cairo, round ? CAIRO_LINE_CAP_ROUND : CAIRO_LINE_CAP_BUTT);
  cairo_set_dash(cairo, lengths, count, 0);
}

void SetPen(cairo_t* cairo, const GpPen& pen) {
  const double width = pen.IsHairline() ? 1 : pen.width;
  SetColor(cairo, pen.color);
  cairo_set_line_width(cairo, width);
  if (pen.IsHairline()) {
    // Both end pixels and the corners of rectangles are whole.
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_SQUARE);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_MITER);
    cairo_set_miter_limit(cairo, 1.5);
  } else {
    cairo_set_line_cap(cairo, CairoCap(pen.cap));
    cairo_set_line_join(cairo, pen.join == gpJoinRound   ? CAIRO_LINE_JOIN_ROUND
                               : pen.join == gpJoinBevel ? CAIRO_LINE_JOIN_BEVEL
                                                         : CAIRO_LINE_JOIN_MITER);
    cairo_set_miter_limit(cairo, kMiterLimit);
  }
  if (pen.dashStyle != gpDashSolid) SetDashes(cairo, pen, width);
}

// By how many half pixels a line moves to fill whole pixels: an odd width does when the line runs
// through their centres. Flat ends and dashes of upright and level lines stay where they are.
TPoint PixelCenters(const GpPen& pen, const Extent& box) {
  if (!pen.IsHairline() && std::lround(pen.width) % 2 == 0) return {0, 0};
  const bool dashed = pen.dashStyle != gpDashSolid;
  if (!dashed && (pen.IsHairline() || pen.cap != gpCapFlat)) return {1, 1};
  return {box.top != box.bottom, box.left != box.right};
}

}  // namespace

double GpPen::Reach() const {
  if (IsHairline()) return 2;
  return width / 2 * (join == gpJoinMiter ? kMiterLimit : 1.5) + 1;
}

GpStatus Stroke(GpGraphics& graphics, const GpPen& pen, const Figure& figure, bool wholePixels) {
  const double reach = pen.Reach();
  const Extent box = figure.Bounds();
  const Drawing drawing(graphics,
                        {box.left - reach, box.top - reach, box.right + reach, box.bottom + reach});
  if (!drawing.IsVisible()) return gpOk;
  SetPen(drawing, pen);
  const TPoint shift = wholePixels ? PixelCenters(pen, box) : TPoint();
  cairo_translate(drawing, shift.X / 2.0, shift.Y / 2.0);
  figure.AddTo(drawing);
  cairo_stroke(drawing);
  return gpOk;
}

GpStatus GdipCreatePen1(ARGB color, float width, int unit, GpPen** pen) {
  if (!pen || (unit != gpUnitWorld && unit != gpUnitPixel)) return gpInvalidParameter;
  *pen = new GpPen;
  (*pen)->color = color;
  (*pen)->width = width;
  return gpOk;
}

GpStatus GdipDeletePen(GpPen* pen) {
  return Delete(pen);
}

GpStatus GdipSetPenWidth(GpPen* pen, float width) {
  if (!pen) return gpInvalidParameter;
  pen->width = width;
  return gpOk;
}

GpStatus GdipSetPenColor(GpPen* pen, ARGB color) {
  if (!pen) return gpInvalidParameter;
  pen->color = color;
  return gpOk;
}

GpStatus GdipSetPenDashStyle(GpPen* pen, int style) {
  if (!pen || style < gpDashSolid || style > gpDashDashDotDot) return gpInvalidParameter;
  pen->dashStyle = style;
  return gpOk;
}

GpStatus GdipSetPenLineCap197819(GpPen* pen, int startCap, int, int dashCap) {
  if (!pen) return gpInvalidParameter;
  pen->cap = startCap;
  pen->dashCap = dashCap;
  return gpOk;
}

GpStatus GdipSetPenLineJoin(GpPen* pen, int join) {
  if (!pen) return gpInvalidParameter;
  pen->join = join;
  return gpOk;
}
