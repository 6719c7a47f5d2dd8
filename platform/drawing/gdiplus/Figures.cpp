#include "Drawing.h"
#include "GpBrush.h"
#include "GpPen.h"

namespace {

GpRectF Box(int x, int y, int width, int height) {
  return {float(x), float(y), float(width), float(height)};
}

// Draws what `build` puts into a new figure.
template <class Build>
GpStatus Draw(GpGraphics* graphics, const GpPen* pen, Build build) {
  if (!graphics || !pen) return gpInvalidParameter;
  Figure figure;
  build(figure);
  return Stroke(*graphics, *pen, figure);
}

template <class Build>
GpStatus Fill(GpGraphics* graphics, GpBrush* brush, int fillMode, Build build) {
  if (!graphics || !brush) return gpInvalidParameter;
  Figure figure;
  build(figure);
  return FillFigure(*graphics, *brush, figure, fillMode);
}

template <class Point>
GpStatus DrawPoints(GpGraphics* graphics, GpPen* pen, const Point* points, int count, bool closed) {
  if (!points || count < 2) return gpInvalidParameter;
  return Draw(graphics, pen, [&](Figure& figure) {
    figure.Lines(std::span(points, std::size_t(count)));
    if (closed) figure.Close();
  });
}

template <class Point>
GpStatus FillPoints(GpGraphics* graphics, GpBrush* brush, const Point* points, int count,
                    int fillMode) {
  if (!points || count < 3) return gpInvalidParameter;
  return Fill(graphics, brush, fillMode,
              [&](Figure& figure) { figure.Lines(std::span(points, std::size_t(count))); });
}

}  // namespace

GpStatus FillFigure(GpGraphics& graphics, GpBrush& brush, const Figure& figure, int fillMode) {
  const Extent bounds = figure.Bounds();
  const Drawing drawing(graphics, bounds);
  if (!drawing.IsVisible()) return gpOk;
  cairo_set_source(drawing, brush.Pattern(bounds));
  cairo_set_fill_rule(
      drawing, fillMode == gpFillWinding ? CAIRO_FILL_RULE_WINDING : CAIRO_FILL_RULE_EVEN_ODD);
  figure.AddTo(drawing);
  cairo_fill(drawing);
  return gpOk;
}

GpStatus GdipDrawLine(GpGraphics* graphics, GpPen* pen, float x1, float y1, float x2, float y2) {
  return Draw(graphics, pen, [&](Figure& figure) { figure.Line(x1, y1, x2, y2); });
}

GpStatus GdipDrawLineI(GpGraphics* graphics, GpPen* pen, int x1, int y1, int x2, int y2) {
  return Draw(graphics, pen, [&](Figure& figure) { figure.Line(x1, y1, x2, y2); });
}

GpStatus GdipDrawLines(GpGraphics* graphics, GpPen* pen, const GpPointF* points, int count) {
  return DrawPoints(graphics, pen, points, count, false);
}

GpStatus GdipDrawLinesI(GpGraphics* graphics, GpPen* pen, const TPoint* points, int count) {
  return DrawPoints(graphics, pen, points, count, false);
}

GpStatus GdipDrawPolygon(GpGraphics* graphics, GpPen* pen, const GpPointF* points, int count) {
  return DrawPoints(graphics, pen, points, count, true);
}

GpStatus GdipDrawPolygonI(GpGraphics* graphics, GpPen* pen, const TPoint* points, int count) {
  return DrawPoints(graphics, pen, points, count, true);
}

GpStatus GdipDrawRectangleI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height) {
  return Draw(graphics, pen, [&](Figure& figure) { figure.Rectangle(Box(x, y, width, height)); });
}

GpStatus GdipDrawEllipseI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height) {
  return Draw(graphics, pen, [&](Figure& figure) { figure.Ellipse(Box(x, y, width, height)); });
}

GpStatus GdipDrawArcI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height,
                      float start, float sweep) {
  return Draw(graphics, pen,
              [&](Figure& figure) { figure.Arc(Box(x, y, width, height), start, sweep); });
}

GpStatus GdipDrawPieI(GpGraphics* graphics, GpPen* pen, int x, int y, int width, int height,
                      float start, float sweep) {
  return Draw(graphics, pen,
              [&](Figure& figure) { figure.Pie(Box(x, y, width, height), start, sweep); });
}

GpStatus GdipDrawPath(GpGraphics* graphics, GpPen* pen, GpPath* path) {
  if (!graphics || !pen || !path) return gpInvalidParameter;
  return Stroke(*graphics, *pen, path->figure, !path->hasLetters);
}

GpStatus GdipFillRectangleI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width,
                            int height) {
  return Fill(graphics, brush, gpFillAlternate,
              [&](Figure& figure) { figure.Rectangle(Box(x, y, width, height)); });
}

GpStatus GdipFillPolygon(GpGraphics* graphics, GpBrush* brush, const GpPointF* points, int count,
                         int fillMode) {
  return FillPoints(graphics, brush, points, count, fillMode);
}

GpStatus GdipFillPolygonI(GpGraphics* graphics, GpBrush* brush, const TPoint* points, int count,
                          int fillMode) {
  return FillPoints(graphics, brush, points, count, fillMode);
}

GpStatus GdipFillEllipseI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width,
                          int height) {
  return Fill(graphics, brush, gpFillAlternate,
              [&](Figure& figure) { figure.Ellipse(Box(x, y, width, height)); });
}

GpStatus GdipFillPieI(GpGraphics* graphics, GpBrush* brush, int x, int y, int width, int height,
                      float start, float sweep) {
  return Fill(graphics, brush, gpFillAlternate,
              [&](Figure& figure) { figure.Pie(Box(x, y, width, height), start, sweep); });
}

GpStatus GdipFillPath(GpGraphics* graphics, GpBrush* brush, GpPath* path) {
  if (!graphics || !brush || !path) return gpInvalidParameter;
  return FillFigure(*graphics, *brush, path->figure, path->fillMode);
}
