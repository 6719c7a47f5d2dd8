#pragma once

#include "GdiPlusAccess.h"
#include "Rect.h"

class TBitmap;

// GDI+ drawing on a device context until the scope ends.
class [[nodiscard]] TdxGPGraphics {
 public:
  explicit TdxGPGraphics(HDC dc) { CheckGdipStatus(GdipCreateFromHDC(dc, &graphics_)); }
  ~TdxGPGraphics() { GdipDeleteGraphics(graphics_); }
  TdxGPGraphics(const TdxGPGraphics&) = delete;
  TdxGPGraphics& operator=(const TdxGPGraphics&) = delete;

  operator GpGraphics*() const { return graphics_; }
  void SetInterpolation(int mode) { CheckGdipStatus(GdipSetInterpolationMode(graphics_, mode)); }
  void DrawBitmap(TBitmap* bitmap, const TRect& to, std::uint8_t alpha = 255);

 private:
  GpGraphics* graphics_ = nullptr;
};

// Draws a part of an image, fainter with a lower alpha.
void DrawGdipImage(GpGraphics* graphics, const TRect& to, const TRect& from, std::uint8_t alpha,
                   GpImage* image);

// `mode` is one of gpGradient…
void FillGradientRectGdip(HDC dc, const TRect& rect, TColor color1, TColor color2, int mode,
                          std::uint8_t alpha1 = 255, std::uint8_t alpha2 = 255);
