#include <algorithm>
#include <cmath>
#include <numbers>

#include "DeviceContext.h"
#include "DeviceContexts.h"
#include "Drawing.h"
#include "Regions.h"

namespace {

GpGraphics* MakeGraphics(HDC dc) {
  auto* graphics = new GpGraphics;
  graphics->dc = dc;
  cairo_matrix_init_identity(&graphics->world);
  graphics->contextClip = FindDC(dc)->Clip();
  const DeviceContext::State& state = FindDC(dc)->state;
  graphics->windowOrigin = state.windowOrigin;
  graphics->viewportOrigin = state.viewportOrigin;
  return graphics;
}

// Prepended: what `matrix` does comes first.
void Multiply(cairo_matrix_t& value, const cairo_matrix_t& matrix, int order) {
  if (order == gpOrderAppend)
    cairo_matrix_multiply(&value, &value, &matrix);
  else
    cairo_matrix_multiply(&value, &matrix, &value);
}

GpStatus CombineClip(GpGraphics& graphics, const PixelRegion& pixels, int combine) {
  switch (combine) {
    case gpCombineReplace:
      graphics.clip = pixels;
      graphics.shapes.clear();
      return gpOk;
    case gpCombineIntersect:
      if (graphics.clip)
        graphics.clip->Intersect(pixels);
      else
        graphics.clip = pixels;
      return gpOk;
    case gpCombineExclude:
      if (!graphics.clip) graphics.clip = PixelRegion(VisibleBounds(graphics));
      graphics.clip->Subtract(pixels);
      return gpOk;
  }
  return gpNotImplemented;
}

// The pixels whose centres lie in the rectangle.
TRect NearestPixels(double x, double y, double width, double height) {
  const auto edge = [](double value) {
    return static_cast<int>(std::ceil(std::clamp(value, -1e8, 1e8) - 0.5));
  };
  return {edge(x), edge(y), edge(x + width), edge(y + height)};
}

std::shared_ptr<Figure> InPixels(const GpGraphics& graphics, const Figure& figure) {
  auto moved = std::make_shared<Figure>();
  cairo_t* path = moved->Path();
  cairo_save(path);
  cairo_transform(path, &graphics.world);
  figure.AddTo(path);
  cairo_restore(path);
  return moved;
}

bool OnlyMoves(const cairo_matrix_t& m) {
  return m.xx == 1 && m.yy == 1 && m.xy == 0 && m.yx == 0;
}

}  // namespace

GpStatus GdipCreateFromHDC(HDC dc, GpGraphics** graphics) {
  if (!graphics || !FindDC(dc)) return gpInvalidParameter;
  *graphics = MakeGraphics(dc);
  return gpOk;
}

GpStatus GdipGetImageGraphicsContext(GpImage* image, GpGraphics** graphics) {
  if (!image || !graphics) return gpInvalidParameter;
  *graphics = MakeGraphics(CreateTargetDC(image, {}, nullptr));
  (*graphics)->ownsDC = true;
  return gpOk;
}

GpStatus GdipDeleteGraphics(GpGraphics* graphics) {
  if (!graphics) return gpInvalidParameter;
  if (graphics->ownsDC) DeleteDC(graphics->dc);
  delete graphics;
  return gpOk;
}

GpStatus GdipGetDC(GpGraphics* graphics, HDC* dc) {
  if (!graphics || !dc) return gpInvalidParameter;
  *dc = graphics->dc;
  return gpOk;
}

GpStatus GdipReleaseDC(GpGraphics* graphics, HDC dc) {
  return graphics && graphics->dc == dc ? gpOk : gpInvalidParameter;
}

GpStatus GdipSetSmoothingMode(GpGraphics* graphics, int mode) {
  if (!graphics || mode < 0 || mode > 4) return gpInvalidParameter;
  graphics->smooth = mode == gpSmoothingHighQuality || mode == 4;
  return gpOk;
}

// Lines and fills keep to whole pixels in every mode.
GpStatus GdipSetPixelOffsetMode(GpGraphics* graphics, int mode) {
  return graphics && mode >= 0 && mode <= 4 ? gpOk : gpInvalidParameter;
}

GpStatus GdipSetInterpolationMode(GpGraphics* graphics, int mode) {
  if (!graphics || mode < 0 || mode > 7) return gpInvalidParameter;
  graphics->interpolation = mode;
  return gpOk;
}

GpStatus GdipSetCompositingMode(GpGraphics* graphics, int mode) {
  if (!graphics || mode < 0 || mode > 1) return gpInvalidParameter;
  graphics->sourceCopy = mode == gpCompositingSourceCopy;
  return gpOk;
}

// Text is smoothed the same way everywhere.
GpStatus GdipSetTextRenderingHint(GpGraphics* graphics, int hint) {
  return graphics && hint >= 0 && hint <= 5 ? gpOk : gpInvalidParameter;
}

GpStatus GdipSetPageUnit(GpGraphics* graphics, int unit) {
  if (!graphics) return gpInvalidParameter;
  return unit == gpUnitPixel ? gpOk : gpNotImplemented;
}

GpStatus GdipGetDpiY(GpGraphics* graphics, float* dpi) {
  if (!graphics || !dpi) return gpInvalidParameter;
  *dpi = 96;
  return gpOk;
}

GpStatus GdipResetWorldTransform(GpGraphics* graphics) {
  if (!graphics) return gpInvalidParameter;
  cairo_matrix_init_identity(&graphics->world);
  return gpOk;
}

GpStatus GdipMultiplyWorldTransform(GpGraphics* graphics, const GpMatrix* matrix, int order) {
  if (!graphics || !matrix) return gpInvalidParameter;
  Multiply(graphics->world, matrix->value, order);
  return gpOk;
}

GpStatus GdipGetWorldTransform(GpGraphics* graphics, GpMatrix* matrix) {
  if (!graphics || !matrix) return gpInvalidParameter;
  matrix->value = graphics->world;
  return gpOk;
}

GpStatus GdipCreateMatrix(GpMatrix** matrix) {
  if (!matrix) return gpInvalidParameter;
  *matrix = new GpMatrix;
  cairo_matrix_init_identity(&(*matrix)->value);
  return gpOk;
}

GpStatus GdipDeleteMatrix(GpMatrix* matrix) {
  return Delete(matrix);
}

GpStatus GdipTranslateMatrix(GpMatrix* matrix, float dx, float dy, int order) {
  if (!matrix) return gpInvalidParameter;
  cairo_matrix_t step;
  cairo_matrix_init_translate(&step, dx, dy);
  Multiply(matrix->value, step, order);
  return gpOk;
}

GpStatus GdipRotateMatrix(GpMatrix* matrix, float angle, int order) {
  if (!matrix) return gpInvalidParameter;
  cairo_matrix_t step;
  cairo_matrix_init_rotate(&step, angle * std::numbers::pi / 180);
  Multiply(matrix->value, step, order);
  return gpOk;
}

GpStatus GdipSetClipRect(GpGraphics* graphics, float x, float y, float width, float height,
                         int combine) {
  if (!graphics) return gpInvalidParameter;
  const cairo_matrix_t& world = graphics->world;
  if (OnlyMoves(world))
    return CombineClip(
        *graphics, PixelRegion(NearestPixels(x + world.x0, y + world.y0, width, height)), combine);
  GpPath path;
  path.figure.Rectangle({x, y, width, height});
  return GdipSetClipPath(graphics, &path, combine);
}

GpStatus GdipSetClipRectI(GpGraphics* graphics, int x, int y, int width, int height, int combine) {
  return GdipSetClipRect(graphics, float(x), float(y), float(width), float(height), combine);
}

GpStatus GdipSetClipPath(GpGraphics* graphics, const GpPath* path, int combine) {
  if (!graphics || !path) return gpInvalidParameter;
  if (combine == gpCombineExclude) return gpNotImplemented;
  const GpStatus status =
      CombineClip(*graphics, PixelRegion(ToPixels(*graphics, path->figure.Bounds())), combine);
  if (status == gpOk) graphics->shapes.push_back(InPixels(*graphics, path->figure));
  return status;
}

GpStatus GdipSetClipRegion(GpGraphics* graphics, const GpRegion* region, int combine) {
  if (!graphics || !region) return gpInvalidParameter;
  return CombineClip(*graphics, region->pixels, combine);
}

GpStatus GdipGetVisibleClipBounds(GpGraphics* graphics, GpRectF* bounds) {
  if (!graphics || !bounds) return gpInvalidParameter;
  const TRect pixels = VisibleBounds(*graphics);
  cairo_matrix_t back = graphics->world;
  cairo_matrix_invert(&back);
  const Extent extent = Transformed(
      back, {double(pixels.Left), double(pixels.Top), double(pixels.Right), double(pixels.Bottom)});
  *bounds = {float(extent.left), float(extent.top), float(extent.right - extent.left),
             float(extent.bottom - extent.top)};
  return gpOk;
}

GpStatus GdipIsVisibleRectI(GpGraphics* graphics, int x, int y, int width, int height,
                            bool* visible) {
  if (!graphics || !visible) return gpInvalidParameter;
  const TRect area =
      ToPixels(*graphics, {double(x), double(y), double(x) + width, double(y) + height});
  TRect seen;
  *visible = IntersectRect(seen, area, VisibleBounds(*graphics));
  return gpOk;
}

GpStatus GdipCreateRegionHrgn(HRGN pixels, GpRegion** region) {
  const PixelRegion* source = RegionPixels(pixels);
  if (!source || !region) return gpInvalidParameter;
  *region = new GpRegion{*source};
  return gpOk;
}

GpStatus GdipDeleteRegion(GpRegion* region) {
  return Delete(region);
}
