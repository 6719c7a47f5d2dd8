#include "Blits.h"
#include "Desktop.h"
#include "DeviceContexts.h"
#include "Placement.h"
#include "SystemInfo.h"

bool SetLayeredWindowAttributes(HWND handle, std::uint32_t colorKey, std::uint8_t alpha,
                                int flags) {
  GuiWindow* window = WindowOf(handle);
  if (!window || !(window->exStyle & WS_EX_LAYERED)) return false;
  if (flags & LWA_ALPHA) window->alpha = alpha;
  if (flags & LWA_COLORKEY)
    window->keyPixel = static_cast<std::uint32_t>(GetRValue(colorKey) << 16 |
                                                  GetGValue(colorKey) << 8 | GetBValue(colorKey));
  if (window->surface) GetDisplay()->SetOpacity(window->surface->Id(), window->alpha);
  return true;
}

void CutOutKeyPixels(GuiWindow& window) {
  const PixelBuffer buffer = window.surface->Pixels();
  std::vector<TRect> runs;
  for (int y = 0; y < buffer.height; ++y) {
    const std::uint32_t* row = buffer.pixels + std::ptrdiff_t{y} * buffer.stride;
    const auto isKey = [&](int x) { return (row[x] & 0xFFFFFF) == *window.keyPixel; };
    for (int x = 0; x < buffer.width; ++x) {
      if (isKey(x)) continue;
      const int start = x;
      while (x < buffer.width && !isKey(x)) ++x;
      runs.push_back({start, y, x, y + 1});
    }
  }
  GetDisplay()->SetShape(window.surface->Id(), runs, false);
}

bool UpdateLayeredWindow(HWND handle, TPoint position, TSize size, HDC source, TPoint sourceOrigin,
                         std::uint8_t alpha) {
  GuiWindow* window = WindowOf(handle);
  DisplayDevice* const display = GetDisplay();
  if (!window || !(window->exStyle & WS_EX_LAYERED) || !display || !display->BlendsWindows() ||
      !System().hasLayeredUpdate)
    return false;
  const MessageScope scope;
  window->blended = true;
  window->alpha = alpha;
  UpdateSurface(*window);
  SetWindowPos(handle, {}, position.X, position.Y, size.cx, size.cy, SWP_NOZORDER | SWP_NOACTIVATE);
  if (!window->surface) return false;
  display->SetOpacity(window->surface->Id(), alpha);
  // Its picture is there before it is shown.
  const HDC dc = CreateTargetDC(window->surface.get(), {}, nullptr);
  BitBlt(dc, 0, 0, size.cx, size.cy, source, sourceOrigin.X, sourceOrigin.Y, SRCCOPY);
  DeleteDC(dc);
  return true;
}
