#include "WindowPainting.h"

#include "Caret.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Regions.h"
#include "Surface.h"
#include "Updates.h"
#include "VisibleArea.h"
#include "WindowDC.h"

namespace {

TRect ClientOnScreen(const GuiWindow& window) {
  const TPoint origin = window.ClientScreenOrigin();
  return Bounds(origin.X, origin.Y, window.client.Width(), window.client.Height());
}

// A client rectangle, a client region or the whole client area, on the screen.
PixelRegion AreaOnScreen(const GuiWindow& window, const TRect* rect, HRGN region) {
  const TRect client = ClientOnScreen(window);
  if (!rect && !region) return PixelRegion(client);
  PixelRegion area;
  if (const PixelRegion* pixels = RegionPixels(region)) area = *pixels;
  if (rect) area.Unite(*rect);
  area.Offset(client.Left, client.Top);
  area.Intersect(client);
  return area;
}

void PaintAll(GuiWindow& within) {
  const MessageScope scope;
  while (!within.IsDying()) {
    GuiWindow* const next = NextToPaint(within);
    if (!next) break;
    PaintNow(*next);
  }
  PresentAll();
}

}  // namespace

bool InvalidateRect(HWND handle, const TRect* rect, bool erase) {
  return RedrawWindow(handle, rect, {}, RDW_INVALIDATE | (erase ? RDW_ERASE : 0u));
}

bool InvalidateRgn(HWND handle, HRGN region, bool erase) {
  return RedrawWindow(handle, nullptr, region, RDW_INVALIDATE | (erase ? RDW_ERASE : 0u));
}

bool ValidateRect(HWND handle, const TRect* rect) {
  return RedrawWindow(handle, rect, {}, RDW_VALIDATE | RDW_NOFRAME);
}

bool GetUpdateRect(HWND handle, TRect& rect) {
  const GuiWindow* window = WindowOf(handle);
  rect = {};
  if (!window) return false;
  PixelRegion area = window->update;
  area.Intersect(window->client);
  rect = area.Bounds();
  OffsetRect(rect, -window->client.Left, -window->client.Top);
  return !area.IsEmpty();
}

bool UpdateWindow(HWND handle) {
  return RedrawWindow(handle, nullptr, {}, RDW_UPDATENOW);
}

bool RedrawWindow(HWND handle, const TRect* rect, HRGN region, std::uint32_t flags) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return false;
  const Children children = flags & RDW_NOCHILDREN    ? Children::None
                            : flags & RDW_ALLCHILDREN ? Children::All
                                                      : Children::AsStyled;
  if (flags & (RDW_INVALIDATE | RDW_VALIDATE)) {
    PixelRegion area = AreaOnScreen(*window, rect, region);
    if (flags & RDW_FRAME && flags & RDW_INVALIDATE) {
      PixelRegion frame(window->ScreenRect());
      frame.Subtract(ClientOnScreen(*window));
      area.Unite(frame);
    }
    if (flags & RDW_INVALIDATE)
      Invalidate(*window, area, flags & RDW_ERASE, children);
    else
      Validate(*window, area, children);
  }
  if (flags & RDW_NOERASE) window->erase = false;
  if (flags & (RDW_UPDATENOW | RDW_ERASENOW)) PaintAll(*window);
  return true;
}

HDC BeginPaint(HWND handle, TPaintStruct& paint) {
  paint = {};
  GuiWindow* window = WindowOf(handle);
  if (!window) return {};
  const MessageScope scope;
  window->paintBegun = true;
  const TPoint origin = window->ScreenOrigin();
  PixelRegion area = std::exchange(window->update, {});
  const bool erase = std::exchange(window->erase, false);
  PixelRegion frame = area;
  frame.Subtract(window->client);
  if (!frame.IsEmpty()) SendMessage(handle, WM_NCPAINT, 1);
  if (window->IsDying()) return {};

  area.Offset(origin.X, origin.Y);
  area.Intersect(PaintableArea(*window, true));
  paint.Dc = OpenWindowDC(*window, DcOrigin::Client, area);
  paint.Rect = area.Bounds();
  const TPoint client = window->ClientScreenOrigin();
  if (!paint.Rect.IsEmpty()) OffsetRect(paint.Rect, -client.X, -client.Y);
  if (Surface* surface = window->TopLevel()->surface.get()) surface->Changed(area);
  if (erase) paint.Erase = SendMessage(handle, WM_ERASEBKGND, HandleToParam(paint.Dc)) == 0;
  return paint.Dc;
}

bool EndPaint(HWND, const TPaintStruct& paint) {
  return CloseWindowDC(paint.Dc);
}

bool ScrollWindowEx(HWND handle, int dx, int dy, const TRect* scroll, const TRect* clip,
                    std::uint32_t flags) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return false;
  if (dx == 0 && dy == 0) return true;
  const PixelRegion whole = AreaOnScreen(*window, scroll, {});
  PixelRegion visible = PaintableArea(*window, true);
  if (clip) visible.Intersect(AreaOnScreen(*window, clip, {}));
  // What waits to be painted has no pixels yet; it moves along and is painted at its new place.
  PixelRegion unpainted = window->update;
  const TPoint origin = window->ScreenOrigin();
  unpainted.Offset(origin.X, origin.Y);
  unpainted.Intersect(whole);

  PixelRegion moved = visible;
  moved.Intersect(whole);
  moved.Subtract(unpainted);
  moved.Offset(dx, dy);
  moved.Intersect(visible);
  if (Surface* surface = window->TopLevel()->surface.get()) {
    TakeCaretAway(*surface, visible);
    surface->MovePixels(moved, dx, dy);
  }
  if (flags & SW_INVALIDATE) {
    PixelRegion uncovered = whole;
    uncovered.Intersect(visible);
    uncovered.Subtract(moved);
    Validate(*window, moved, Children::None);
    Invalidate(*window, uncovered, flags & SW_ERASE, Children::AsStyled);
  }
  return true;
}
