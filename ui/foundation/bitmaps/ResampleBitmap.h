#pragma once

#include "DrawTarget.h"

class TBitmap;

// Scales a whole bitmap to the size of another with the Lanczos filter (three lobes).
void ResampleBitmap(TBitmap* source, TBitmap* destination);
void ResamplePixels(const PixelBuffer& source, const PixelBuffer& destination);
