#include "WindowDC.h"

#include <vector>

#include "Caret.h"
#include "DeviceContext.h"
#include "Regions.h"
#include "Surface.h"
#include "VisibleArea.h"
#include "WindowPainting.h"

namespace {

struct OpenDC {
  HDC dc;
  const Surface* surface;
};

std::vector<OpenDC>& OpenDCs() {
  static std::vector<OpenDC> list;
  return list;
}

// For measuring; what is drawn there is seen nowhere.
class ScreenTarget final : public DrawTarget {
 public:
  PixelBuffer Pixels() override { return {&pixel_, 1, 1, 1}; }

 private:
  std::uint32_t pixel_ = 0;
};

HDC OpenScreenDC() {
  static ScreenTarget target;
  const HDC dc = CreateTargetDC(&target, {}, nullptr);
  OpenDCs().push_back({dc, nullptr});
  return dc;
}

}  // namespace

HDC OpenWindowDC(GuiWindow& window, DcOrigin origin, const PixelRegion& area) {
  Surface* const surface = window.TopLevel()->surface.get();
  if (!surface) return OpenScreenDC();
  const TPoint at =
      origin == DcOrigin::Client ? window.ClientScreenOrigin() : window.ScreenOrigin();
  TakeCaretAway(*surface, area);
  const HDC dc = CreateTargetDC(surface, at - surface->Corner(), Moved(area, -at));
  OpenDCs().push_back({dc, surface});
  return dc;
}

bool CloseWindowDC(HDC dc) {
  return std::erase_if(OpenDCs(), [&](const OpenDC& open) { return open.dc == dc; }) > 0 &&
         DeleteDC(dc);
}

void CloseWindowDCs(const Surface& surface) {
  TakeCaretAway(surface, PixelRegion(surface.Area()));
  std::erase_if(OpenDCs(),
                [&](const OpenDC& open) { return open.surface == &surface && DeleteDC(open.dc); });
}

HDC GetDC(HWND handle) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return OpenScreenDC();
  return OpenWindowDC(*window, DcOrigin::Client, PaintableArea(*window, true));
}

HDC GetWindowDC(HWND handle) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return OpenScreenDC();
  return OpenWindowDC(*window, DcOrigin::Window, PaintableArea(*window, false));
}

HDC GetDCEx(HWND handle, HRGN region, std::uint32_t flags) {
  GuiWindow* window = WindowOf(handle);
  const PixelRegion* limit = RegionPixels(region);
  HDC dc;
  if (!window || window->IsDesktop()) {
    dc = OpenScreenDC();
  } else {
    const bool whole = flags & DCX_WINDOW;
    PixelRegion area = PaintableArea(*window, !whole);
    if (limit) {
      const PixelRegion onScreen =
          Moved(*limit, whole ? window->ScreenOrigin() : window->ClientScreenOrigin());
      if (flags & DCX_INTERSECTRGN) area.Intersect(onScreen);
      if (flags & DCX_EXCLUDERGN) area.Subtract(onScreen);
    }
    dc = OpenWindowDC(*window, whole ? DcOrigin::Window : DcOrigin::Client, area);
  }
  if (limit) DeleteObject(region);
  return dc;
}

bool ReleaseDC(HWND, HDC dc) {
  return CloseWindowDC(dc);
}
