#include "Blending.h"

#include "BitmapPixels.h"
#include "Bitmaps.h"
#include "BlendPixel.h"
#include "ResampleBitmap.h"
#include "SystemVersion.h"
#include "TCanvas.h"

namespace {

bool SameSize(const TRect& a, const TRect& b) {
  return a.Width() == b.Width() && a.Height() == b.Height();
}

// What the system does where it can.
void BlendPixels(HDC destination, const TRect& to, TBitmap* source, std::uint8_t constantAlpha) {
  const Owned<TBitmap> result = CopyDCAreaToBitmap(destination, to);
  const PixelBuffer below = PixelsOf(result.get()), above = PixelsOf(source);
  const std::ptrdiff_t count = std::ptrdiff_t{below.width} * below.height;
  for (std::ptrdiff_t i = 0; i < count; ++i)
    below.pixels[i] = BlendPixel(above.pixels[i], below.pixels[i], constantAlpha);
  DrawBitmapToDC(destination, result.get(), to);
}

// A part of a context's picture, scaled.
Owned<TBitmap> ScaledArea(HDC dc, const TRect& from, const TRect& to, bool smooth) {
  Owned<TBitmap> area = CopyDCAreaToBitmap(dc, from);
  if (GetBitmapDepth(CurrentBitmap(dc)) != 32) {
    // It has no alpha, so it is opaque.
    const PixelBuffer pixels = PixelsOf(area.get());
    for (std::ptrdiff_t i = 0; i < std::ptrdiff_t{pixels.width} * pixels.height; ++i)
      pixels.pixels[i] |= 0xFF000000;
  }
  if (SameSize(from, to)) return area;
  Owned<TBitmap> scaled = CreateBitmapOfSize(to.Width(), to.Height());
  if (smooth)
    ResampleBitmap(area.get(), scaled.get());
  else
    StretchBlt(scaled->Canvas()->Handle(), 0, 0, to.Width(), to.Height(), area->Canvas()->Handle(),
               0, 0, from.Width(), from.Height(), SRCCOPY);
  return scaled;
}

}  // namespace

bool BlitRect(HDC to, HDC from, const TRect& rect, TPoint source, std::uint32_t operation) {
  const COLORREF text = SetTextColor(to, 0), back = SetBkColor(to, 0xFFFFFF);
  const bool done = BitBlt(to, rect.Left, rect.Top, rect.Width(), rect.Height(), from, source.X,
                           source.Y, operation);
  SetTextColor(to, text);
  SetBkColor(to, back);
  return done;
}

void DrawBitmapToDC(HDC dc, TBitmap* bitmap, const TRect& rect, TPoint source,
                    std::uint32_t operation) {
  BlitRect(dc, bitmap->Canvas()->Handle(), rect, source, operation);
}

Owned<TBitmap> CreateBitmapOfSize(int width, int height, TPixelFormat format) {
  auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetPixelFormat(format);
  bitmap->SetSize(width, height);
  return bitmap;
}

Owned<TBitmap> CopyDCAreaToBitmap(HDC dc, const TRect& area) {
  Owned<TBitmap> bitmap = CreateBitmapOfSize(area.Width(), area.Height());
  BlitRect(bitmap->Canvas()->Handle(), dc, Bounds(0, 0, area.Width(), area.Height()),
           {area.Left, area.Top});
  return bitmap;
}

bool AlphaBlendAvailable() {
  return IsWinNT() && System().hasImageBlending;
}

void AlphaBlendDC(HDC destination, HDC source, const TRect& to, const TRect& from, bool smooth,
                  std::uint8_t constantAlpha) {
  if (to.IsEmpty() || from.IsEmpty()) return;
  const bool resample = smooth && !SameSize(to, from);
  if (AlphaBlendAvailable() && !resample) {
    AlphaBlend(destination, to, source, from, constantAlpha);
    return;
  }
  const Owned<TBitmap> scaled = ScaledArea(source, from, to, resample);
  if (AlphaBlendAvailable())
    AlphaBlend(destination, to, scaled->Canvas()->Handle(), Bounds(0, 0, to.Width(), to.Height()),
               constantAlpha);
  else
    BlendPixels(destination, to, scaled.get(), constantAlpha);
}

void AlphaBlendBitmapToDC(HDC destination, TBitmap* source, const TRect& to, const TRect& from,
                          bool smooth, std::uint8_t constantAlpha) {
  AlphaBlendDC(destination, source->Canvas()->Handle(), to, from, smooth, constantAlpha);
}
