#include "Gradients.h"

#include "ColorArithmetic.h"
#include "Fills.h"
#include "Numbers.h"
#include "Office11Colors.h"
#include "SolidBrush.h"
#include "SystemInfo.h"

namespace {

constexpr int kMostBands = 256;

int ExtentOf(const TRect& rect, bool horizontal) {
  return horizontal ? rect.Width() : rect.Height();
}

// Step `step` of `count` from one colour to the other, both included.
TColor StepColor(TColor color1, TColor color2, int step, int count) {
  if (count <= 1) return color1;
  return CombineColors([&](int c1, int c2) { return c1 + MulDiv(step, c2 - c1, count - 1); },
                       color1, color2);
}

// The part [from, to) of the rectangle's extent.
void FillBand(HDC dc, TRect rect, int from, int to, bool horizontal, TColor color) {
  const int start = horizontal ? rect.Left : rect.Top;
  (horizontal ? rect.Left : rect.Top) = start + from;
  (horizontal ? rect.Right : rect.Bottom) = start + to;
  FillRectWithSolidColor(dc, rect, color);
}

TRIVERTEX VertexOf(int x, int y, TColor color) {
  const COLORREF rgb = ColorToRGB(color);
  const auto channel = [](int value) { return static_cast<std::uint16_t>(value << 8); };
  return {x, y, channel(GetRValue(rgb)), channel(GetGValue(rgb)), channel(GetBValue(rgb))};
}

}  // namespace

void FillRectWithSolidColor(HDC dc, const TRect& rect, TColor color) {
  FillRect(dc, rect, SolidBrush(ColorToRGB(color)));
}

void FrameRectWithSolidColor(HDC dc, const TRect& rect, TColor color) {
  FrameRect(dc, rect, SolidBrush(ColorToRGB(color)));
}

void FillRectWithGradient(HDC dc, const TRect& rect, TColor color1, TColor color2,
                          bool horizontal) {
  if (ColorToRGB(color1) == ColorToRGB(color2)) return FillRectWithSolidColor(dc, rect, color1);
  if (System().hasImageBlending) {
    const TRIVERTEX corners[] = {VertexOf(rect.Left, rect.Top, color1),
                                 VertexOf(rect.Right, rect.Bottom, color2)};
    GradientFill(dc, corners, {{GRADIENT_RECT{0, 1}}},
                 horizontal ? GRADIENT_FILL_RECT_H : GRADIENT_FILL_RECT_V);
    return;
  }
  const int extent = ExtentOf(rect, horizontal);
  const int bands = std::min(extent, kMostBands);
  for (int i = 0; i < bands; ++i)
    FillBand(dc, rect, MulDiv(i, extent, bands), MulDiv(i + 1, extent, bands), horizontal,
             StepColor(color1, color2, i, bands));
}

TColor GradientColorAt(const TRect& rect, int position, TColor color1, TColor color2,
                       bool horizontal) {
  const int extent = ExtentOf(rect, horizontal);
  const int bands = std::min(extent, kMostBands);
  const int distance = position - (horizontal ? rect.Left : rect.Top);
  return StepColor(color1, color2, std::max(0, MulDiv(distance + 1, bands, extent) - 1), bands);
}

void FillBandedGradientRect(HDC dc, const TRect& rect, TColor color1, TColor color2,
                            bool horizontal) {
  if (ColorToRGB(color1) == ColorToRGB(color2)) return FillRectWithSolidColor(dc, rect, color1);
  const int extent = ExtentOf(rect, horizontal);
  const int half = extent / 2;
  const auto colorAt = [&](int i, int c1, int c2) {
    const int middle = c1 - MulDiv(c1 - c2, Office11BandPercent(), 200);
    if (i == half) return middle;
    // Each half runs on a line through its end and the middle.
    if (i < half) return c1 - MulDiv(i, MulDiv(c1 - middle, extent, half), extent - 1);
    const int start = c2 + MulDiv(middle - c2, extent, half);
    return start + MulDiv(i, c2 - start, extent - 1);
  };
  for (int i = 0; i < extent; ++i)
    FillBand(dc, rect, i, i + 1, horizontal,
             CombineColors([&](int c1, int c2) { return colorAt(i, c1, c2); }, color1, color2));
}
