#pragma once

#include "DrawTarget.h"
#include "TBitmap.h"
#include "TurnPixels.h"

// The bitmap's own pixels, to read and to change. They lie without gaps between the rows; alpha
// means nothing below 32 bits a pixel.
PixelBuffer PixelsOf(TBitmap* bitmap);

int BitmapBitsPerPixel(const TBitmap* bitmap);
// Whether a 32-bit bitmap has a pixel whose alpha is not 0.
bool BitmapUsesAlpha(TBitmap* bitmap);

// Turns the picture, then, on request, mirrors it top to bottom. Reports one change.
void RotateBitmap(TBitmap* bitmap, TcxRotation rotation, bool mirror = false);
