#include "GpObjects.h"

GpStatus GdipCreatePath(int fillMode, GpPath** path) {
  if (!path || fillMode < gpFillAlternate || fillMode > gpFillWinding) return gpInvalidParameter;
  *path = new GpPath;
  (*path)->fillMode = fillMode;
  return gpOk;
}

GpStatus GdipDeletePath(GpPath* path) {
  return Delete(path);
}

GpStatus GdipClosePathFigure(GpPath* path) {
  if (!path) return gpInvalidParameter;
  path->figure.Close();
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

GpStatus GdipAddPathRectangleI(GpPath* path, int x, int y, int width, int height) {
  if (!path) return gpInvalidParameter;
  path->figure.Rectangle({float(x), float(y), float(width), float(height)});
  return gpOk;
}

GpStatus GdipAddPathEllipseI(GpPath* path, int x, int y, int width, int height) {
  if (!path) return gpInvalidParameter;
  path->figure.Ellipse({float(x), float(y), float(width), float(height)});
  return gpOk;
}
