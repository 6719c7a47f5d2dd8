#include "Regions.h"

#include "GdiObject.h"
#include "PixelRegion.h"
#include "Shapes.h"

struct GdiRegion final : GdiObject {
  PixelRegion pixels;
};

RegionKind KindOfRegion(const PixelRegion& pixels) {
  if (pixels.IsEmpty()) return NULLREGION;
  return pixels.Count() == 1 ? SIMPLEREGION : COMPLEXREGION;
}

PixelRegion CombineRegions(PixelRegion a, const PixelRegion& b, RegionCombination how) {
  switch (how) {
    case RGN_AND:
      a.Intersect(b);
      break;
    case RGN_OR:
      a.Unite(b);
      break;
    case RGN_XOR: {
      PixelRegion common = a;
      common.Intersect(b);
      a.Unite(b);
      a.Subtract(common);
      break;
    }
    case RGN_DIFF:
      a.Subtract(b);
      break;
    case RGN_COPY:
      return b;
  }
  return a;
}

PixelRegion* RegionPixels(HRGN handle) {
  GdiRegion* region = FindObject(handle);
  return region ? &region->pixels : nullptr;
}

HRGN CreateRegion(PixelRegion pixels) {
  auto* region = new GdiRegion;
  region->pixels = std::move(pixels);
  return AddObject(region);
}

HRGN CreateRectRgn(int left, int top, int right, int bottom) {
  return CreateRectRgnIndirect({left, top, right, bottom});
}

HRGN CreateRectRgnIndirect(const TRect& rect) {
  return CreateRegion(
      PixelRegion(TRect{std::min(rect.Left, rect.Right), std::min(rect.Top, rect.Bottom),
                        std::max(rect.Left, rect.Right), std::max(rect.Top, rect.Bottom)}));
}

// The curve runs along the pixels [left, right - 1], as a figure's outline does; the region is what
// lies inside of it.
HRGN CreateRoundRectRgn(int left, int top, int right, int bottom, int ellipseWidth,
                        int ellipseHeight) {
  const RoundBox box(right - left - 1, bottom - top - 1, ellipseWidth + 1, ellipseHeight + 1);
  return CreateRegion(RegionOf(box, {left, top}));
}

HRGN CreateEllipticRgn(int left, int top, int right, int bottom) {
  const RoundBox box = RoundBox::Ellipse(right - left - 1, bottom - top - 1);
  return CreateRegion(RegionOf(box, {left, top}));
}

HRGN CreatePolygonRgn(std::span<const TPoint> points, PolygonFill mode) {
  const Contour contour = ToContour(points);
  return CreateRegion(RegionOf(FillContours({&contour, 1}, mode, kLargestRegion)));
}

RegionKind CombineRgn(HRGN resultHandle, HRGN aHandle, HRGN bHandle, RegionCombination how) {
  PixelRegion* result = RegionPixels(resultHandle);
  const PixelRegion* a = RegionPixels(aHandle);
  const PixelRegion* b = RegionPixels(how == RGN_COPY ? aHandle : bHandle);
  if (!result || !a || !b) return REGION_ERROR;
  *result = CombineRegions(*a, *b, how);
  return KindOfRegion(*result);
}

RegionKind OffsetRgn(HRGN handle, int dx, int dy) {
  PixelRegion* region = RegionPixels(handle);
  if (!region) return REGION_ERROR;
  region->Offset({dx, dy});
  return KindOfRegion(*region);
}

bool EqualRgn(HRGN aHandle, HRGN bHandle) {
  const PixelRegion* a = RegionPixels(aHandle);
  const PixelRegion* b = RegionPixels(bHandle);
  return a && b && *a == *b;
}

RegionKind GetRgnBox(HRGN handle, TRect& box) {
  const PixelRegion* region = RegionPixels(handle);
  box = region ? region->Bounds() : TRect();
  return region ? KindOfRegion(*region) : REGION_ERROR;
}

bool PtInRegion(HRGN handle, int x, int y) {
  const PixelRegion* region = RegionPixels(handle);
  return region && region->Contains({x, y});
}
