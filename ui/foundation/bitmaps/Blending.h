#pragma once

#include "Blits.h"
#include "TBitmap.h"

// Copies and blends between device contexts and bitmaps.

// Black and white stay what they are in a copy of a mask, whatever the colours of `to`.
bool BlitRect(HDC to, HDC from, const TRect& rect, TPoint source,
              std::uint32_t operation = SRCCOPY);
void DrawBitmapToDC(HDC dc, TBitmap* bitmap, const TRect& rect, TPoint source = {},
                    std::uint32_t operation = SRCCOPY);

Owned<TBitmap> CreateBitmapOfSize(int width, int height, TPixelFormat format = pf32bit);
Owned<TBitmap> CopyDCAreaToBitmap(HDC dc, const TRect& area);

// Whether the system blends; everything below works without, too.
bool AlphaBlendAvailable();

// Lays a picture, its colours premultiplied by its alpha, over another one and scales it when the
// sizes differ: to the nearest pixel, or smoothly.
void AlphaBlendDC(HDC destination, HDC source, const TRect& to, const TRect& from,
                  bool smooth = false, std::uint8_t constantAlpha = 255);
void AlphaBlendBitmapToDC(HDC destination, TBitmap* source, const TRect& to, const TRect& from,
                          bool smooth = false, std::uint8_t constantAlpha = 255);
