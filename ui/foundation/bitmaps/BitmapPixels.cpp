#include "BitmapPixels.h"

#include <algorithm>

#include "Bitmaps.h"
#include "PictureFiles.h"

PixelBuffer PixelsOf(TBitmap* bitmap) {
  return GetBitmapPixels(bitmap->Handle());
}

int BitmapBitsPerPixel(const TBitmap* bitmap) {
  static constexpr int bits[] = {32, 1, 4, 8, 16, 16, 24, 32, 32};
  return bits[bitmap->PixelFormat()];
}

bool BitmapUsesAlpha(TBitmap* bitmap) {
  if (BitmapBitsPerPixel(bitmap) < 32) return false;
  const PixelBuffer buffer = PixelsOf(bitmap);
  return std::any_of(buffer.pixels, buffer.pixels + std::ptrdiff_t{buffer.width} * buffer.height,
                     [](std::uint32_t pixel) { return pixel >> 24 != 0; });
}

void RotateBitmap(TBitmap* bitmap, TcxRotation rotation, bool mirror) {
  if (rotation == raNone && !mirror) return;
  const PixelImage image = bitmap->Image();
  PixelImage turned = image;
  if (rotation == raCounterclockwise || rotation == raClockwise)
    std::swap(turned.width, turned.height);
  TurnPixels(image.pixels.data(), image.width, image.height, rotation, mirror,
             turned.pixels.data());
  bitmap->SetImage(turned);
}
