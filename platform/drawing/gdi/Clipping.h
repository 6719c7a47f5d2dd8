#pragma once

#include "DeviceContexts.h"
#include "Regions.h"

// The clip region that calls set. It is kept in device coordinates and does not move with the
// origins; rectangles are logical. What a context may paint at all lies outside of this.

// Copies the clip into the region: 1, or 0 when none is set, or -1 for a handle that is gone.
int GetClipRgn(HDC dc, HRGN region);
// Nil removes the clip. The caller keeps its region.
RegionKind SelectClipRgn(HDC dc, HRGN region);
RegionKind ExtSelectClipRgn(HDC dc, HRGN region, RegionCombination how);
RegionKind ExcludeClipRect(HDC dc, const TRect& rect);
RegionKind IntersectClipRect(HDC dc, const TRect& rect);
// The rectangle around all that can be painted.
RegionKind GetClipBox(HDC dc, TRect& box);
bool RectVisible(HDC dc, const TRect& rect);
