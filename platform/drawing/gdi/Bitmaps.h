#pragma once

#include "GdiObjects.h"

// Bitmaps are 4 bytes a pixel whatever their depth says. Depth 32 keeps alpha; below it alpha reads
// as 0, and a bitmap of depth 1 holds black and white alone. New pixels are 0 in every byte.
HBITMAP CreateBitmap(int width, int height, int depth = 32);
HBITMAP CreateCompatibleBitmap(HDC dc, int width, int height);

// The bitmap's own memory; empty for a handle that is gone.
PixelBuffer GetBitmapPixels(HBITMAP bitmap);
int GetBitmapDepth(HBITMAP bitmap);
