#include "Fills.h"

#include <algorithm>

#include "DeviceContext.h"

HBRUSH CreateSolidBrush(COLORREF colour) {
  auto* brush = new GdiBrush;
  brush->pixel = ToPixel(colour);
  return AddObject(brush);
}

bool FillRect(HDC handle, const TRect& rect, HBRUSH brushHandle) {
  DeviceContext* dc = FindDC(handle);
  const GdiBrush* brush = FindObject(brushHandle);
  if (!dc || !brush) return false;
  TRect area = rect;
  const TPoint shift = dc->Shift();
  OffsetRect(area, shift.X, shift.Y);
  PaintArea(*dc, area, [&](const PixelBuffer& to, const TRect& part) {
    for (int y = part.Top; y < part.Bottom; ++y) {
      std::uint32_t* row = to.pixels + std::ptrdiff_t{y} * to.stride;
      std::fill(row + part.Left, row + part.Right, brush->pixel);
    }
  });
  return true;
}
