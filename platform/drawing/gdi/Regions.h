#pragma once

#include <span>

#include "GdiObjects.h"

class PixelRegion;

enum RegionKind : int { REGION_ERROR = 0, NULLREGION = 1, SIMPLEREGION = 2, COMPLEXREGION = 3 };
enum RegionCombination : int { RGN_AND = 1, RGN_OR = 2, RGN_XOR = 3, RGN_DIFF = 4, RGN_COPY = 5 };
enum PolygonFill : int { ALTERNATE = 1, WINDING = 2 };

HRGN CreateRectRgn(int left, int top, int right, int bottom);
HRGN CreateRectRgnIndirect(const TRect& rect);
HRGN CreateRoundRectRgn(int left, int top, int right, int bottom, int ellipseWidth,
                        int ellipseHeight);
HRGN CreateEllipticRgn(int left, int top, int right, int bottom);
HRGN CreatePolygonRgn(std::span<const TPoint> points, PolygonFill mode);
HRGN CreateRegion(PixelRegion pixels);

// The result may be one of the sources.
RegionKind CombineRgn(HRGN result, HRGN a, HRGN b, RegionCombination how);
RegionKind OffsetRgn(HRGN region, int dx, int dy);
bool EqualRgn(HRGN a, HRGN b);
RegionKind GetRgnBox(HRGN region, TRect& box);
bool PtInRegion(HRGN region, int x, int y);

// The pixels themselves; nil for a handle that is gone.
PixelRegion* RegionPixels(HRGN region);
// RGN_COPY answers b.
PixelRegion CombineRegions(PixelRegion a, const PixelRegion& b, RegionCombination how);
RegionKind KindOfRegion(const PixelRegion& pixels);
