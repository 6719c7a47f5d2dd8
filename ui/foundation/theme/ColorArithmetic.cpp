#include "ColorArithmetic.h"

#include "DeviceContexts.h"
#include "Numbers.h"

TColor BlendColors(TColor color1, TColor color2, int percent) {
  return NearestScreenColor(CombineColors(
      [percent](int c1, int c2) {
        return MulDiv(c2, 100 - percent, 100) + MulDiv(c1, percent, 100);
      },
      color1, color2));
}

TColor DarkenColorByPercent(TColor color, int percent) {
  return CombineColors([percent](int c) { return c * percent / 100; }, color);
}

TColor LightenColorByPercent(TColor color, int percent) {
  return CombineColors([percent](int c) { return (25500 - percent * (255 - c)) / 100; }, color);
}

TColor SystemLightColor(int face, int highlight, int window) {
  const COLORREF ground = ColorToRGB(clBtnFace);
  if (ground == 0 || ground == 0xFFFFFF) return static_cast<TColor>(ColorToRGB(clHighlight));
  return CombineColors(
      [&](int f, int h, int w) {
        return MulDiv(f, face, 100) + MulDiv(h, highlight, 100) + MulDiv(w, window, 100);
      },
      clBtnFace, clHighlight, clWindow);
}

TColor NearestScreenColor(TColor color) {
  return static_cast<TColor>(GetNearestColor(MeasuringDC(), ColorToRGB(color)));
}

std::uint32_t ColorToRGBQuad(TColor color, std::uint8_t alpha) {
  const COLORREF rgb = ColorToRGB(color);
  return std::uint32_t{alpha} << 24 | std::uint32_t{GetRValue(rgb)} << 16 |
         std::uint32_t{GetGValue(rgb)} << 8 | GetBValue(rgb);
}
