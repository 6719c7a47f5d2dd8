#include "Fills.h"

#include <algorithm>

#include "DrawScope.h"

namespace {

bool FillPixels(HDC handle, PixelRegion region, HBRUSH brushHandle) {
  DeviceContext* dc = FindDC(handle);
  const GdiBrush* brush = FindObject(brushHandle);
  if (!dc || !brush) return false;
  const Ink ink(*dc, brush);
  DrawScope scope(*dc);
  if (!scope || ink.IsClear()) return true;
  region.Offset(dc->Shift());
  for (int i = 0; i < region.Count(); ++i) scope.Rect(region.Rect(i), ink, kCopyPen);
  return true;
}

// The colours of a row or column between two corners.
std::vector<std::uint32_t> Ramp(const TRIVERTEX& from, const TRIVERTEX& to, int length,
                                std::uint32_t alpha) {
  std::vector<std::uint32_t> ramp(static_cast<std::size_t>(length));
  const auto channel = [&](int a, int b, int i) {
    return static_cast<std::uint32_t>((a + (std::int64_t{b} - a) * i / length) >> 8);
  };
  for (int i = 0; i < length; ++i)
    ramp[static_cast<std::size_t>(i)] = alpha | channel(from.Red, to.Red, i) << 16 |
                                        channel(from.Green, to.Green, i) << 8 |
                                        channel(from.Blue, to.Blue, i);
  return ramp;
}

}  // namespace

bool FillRect(HDC handle, const TRect& rect, HBRUSH brushHandle) {
  DeviceContext* dc = FindDC(handle);
  const GdiBrush* brush = FindObject(brushHandle);
  if (!dc || !brush) return false;
  const Ink ink(*dc, brush);
  DrawScope scope(*dc);
  if (scope && !ink.IsClear()) scope.Rect(dc->ToTarget(rect), ink, kCopyPen);
  return true;
}

bool FrameRect(HDC dc, const TRect& r, HBRUSH brush) {
  if (r.IsEmpty()) return false;
  PixelRegion frame(r);
  frame.Subtract(TRect{r.Left + 1, r.Top + 1, r.Right - 1, r.Bottom - 1});
  return FillPixels(dc, std::move(frame), brush);
}

bool FillRgn(HDC dc, HRGN region, HBRUSH brush) {
  const PixelRegion* pixels = RegionPixels(region);
  return pixels && FillPixels(dc, *pixels, brush);
}

bool FrameRgn(HDC dc, HRGN region, HBRUSH brush, int width, int height) {
  const PixelRegion* pixels = RegionPixels(region);
  if (!pixels) return false;
  PixelRegion inside = *pixels;
  for (const TPoint by : {TPoint{width, 0}, {-width, 0}, {0, height}, {0, -height}})
    inside.Intersect(Moved(*pixels, by));
  PixelRegion frame = *pixels;
  frame.Subtract(inside);
  return FillPixels(dc, std::move(frame), brush);
}

bool GradientFill(HDC handle, std::span<const TRIVERTEX> vertices,
                  std::span<const GRADIENT_RECT> rects, GradientMode mode) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  for (const GRADIENT_RECT& rect : rects) {
    if (std::max(rect.UpperLeft, rect.LowerRight) >= vertices.size()) return false;
    TRIVERTEX a = vertices[rect.UpperLeft];
    TRIVERTEX b = vertices[rect.LowerRight];
    const bool across = mode == GRADIENT_FILL_RECT_H;
    if (across ? a.x > b.x : a.y > b.y) std::swap(a, b);
    const TRect area = dc->ToTarget(
        {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)});
    if (area.IsEmpty()) continue;
    const int start = across ? area.Left : area.Top;
    const std::vector<std::uint32_t> ramp =
        Ramp(a, b, across ? area.Width() : area.Height(), dc->InkAlpha());
    PaintArea(*dc, area, [&](const PixelBuffer& to, const TRect& part) {
      for (int y = part.Top; y < part.Bottom; ++y) {
        std::uint32_t* row = to.pixels + std::ptrdiff_t{y} * to.stride;
        if (across)
          std::copy(ramp.begin() + (part.Left - start), ramp.begin() + (part.Right - start),
                    row + part.Left);
        else
          FillRun(row + part.Left, row + part.Right, ramp[static_cast<std::size_t>(y - start)]);
      }
    });
  }
  return true;
}
