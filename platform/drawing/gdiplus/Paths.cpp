#include <cmath>

#include "Drawing.h"
#include "GpPen.h"

GpStatus GdipCreatePath(int fillMode, GpPath** path) {
  if (!path || fillMode < gpFillAlternate || fillMode > gpFillWinding) return gpInvalidParameter;
  *path = new GpPath;
  (*path)->fillMode = fillMode;
  return gpOk;
}

GpStatus GdipDeletePath(GpPath* path) {
  return Delete(path);
}

GpStatus GdipResetPath(GpPath* path) {
  if (!path) return gpInvalidParameter;
  path->figure.Clear();
  path->hasLetters = false;
  return gpOk;
}

GpStatus GdipClosePathFigure(GpPath* path) {
  if (!path) return gpInvalidParameter;
  path->figure.Close();
  return gpOk;
}

GpStatus GdipAddPathLineI(GpPath* path, int x1, int y1, int x2, int y2) {
  if (!path) return gpInvalidParameter;
  path->figure.Line(x1, y1, x2, y2);
  return gpOk;
}

GpStatus GdipAddPathArc(GpPath* path, float x, float y, float width, float height, float start,
                        float sweep) {
  if (!path) return gpInvalidParameter;
  path->figure.Arc({x, y, width, height}, start, sweep);
  return gpOk;
}

GpStatus GdipAddPathArcI(GpPath* path, int x, int y, int width, int height, float start,
                         float sweep) {
  return GdipAddPathArc(path, float(x), float(y), float(width), float(height), start, sweep);
}

GpStatus GdipAddPathRectangle(GpPath* path, float x, float y, float width, float height) {
  if (!path) return gpInvalidParameter;
  path->figure.Rectangle({x, y, width, height});
  return gpOk;
}

GpStatus GdipAddPathRectangleI(GpPath* path, int x, int y, int width, int height) {
  return GdipAddPathRectangle(path, float(x), float(y), float(width), float(height));
}

GpStatus GdipAddPathEllipse(GpPath* path, float x, float y, float width, float height) {
  if (!path) return gpInvalidParameter;
  path->figure.Ellipse({x, y, width, height});
  return gpOk;
}

GpStatus GdipAddPathEllipseI(GpPath* path, int x, int y, int width, int height) {
  return GdipAddPathEllipse(path, float(x), float(y), float(width), float(height));
}

GpStatus GdipAddPathPolygon(GpPath* path, const GpPointF* points, int count) {
  if (!path || !points || count < 3) return gpInvalidParameter;
  path->figure.Lines(std::span(points, std::size_t(count)));
  path->figure.Close();
  return gpOk;
}

GpStatus GdipGetPathWorldBoundsI(GpPath* path, GpRect* bounds, const GpMatrix* matrix,
                                 const GpPen* pen) {
  if (!path || !bounds) return gpInvalidParameter;
  Extent box = path->figure.Bounds();
  if (matrix) box = Transformed(matrix->value, box);
  const double reach = pen ? pen->width / 2 : 0;
  const int left = int(std::lround(box.left - reach)), top = int(std::lround(box.top - reach));
  *bounds = {left, top, int(std::lround(box.right + reach)) - left,
             int(std::lround(box.bottom + reach)) - top};
  return gpOk;
}
