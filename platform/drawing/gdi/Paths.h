#pragma once

#include "DeviceContexts.h"
#include "Regions.h"

// What is drawn between BeginPath and EndPath (lines, figures, text) does not show: it becomes a
// path, which one of the other calls then uses up.
bool BeginPath(HDC dc);
bool EndPath(HDC dc);

// The pixels that filling the path would touch, in device coordinates; nil without a path.
HRGN PathToRegion(HDC dc);
bool SelectClipPath(HDC dc, RegionCombination how);
// With the context's pen, smooth.
bool StrokePath(HDC dc);
