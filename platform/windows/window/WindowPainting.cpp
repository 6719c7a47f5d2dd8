#include "WindowPainting.h"

#include <ranges>
#include <unordered_map>

#include "Caret.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Regions.h"
#include "Surface.h"
#include "Updates.h"
#include "VisibleArea.h"
#include "WindowDC.h"

namespace {

// A client rectangle, a client region or the whole client area, on the screen.
PixelRegion AreaOnScreen(const GuiWindow& window, const TRect* rect, HRGN region) {
  const TRect client = window.ClientScreenRect();
  if (!rect && !region) return PixelRegion(client);
  PixelRegion area;
  if (const PixelRegion* pixels = RegionPixels(region)) area = *pixels;
  if (rect) area.Unite(*rect);
  area.Offset({client.Left, client.Top});
  area.Intersect(client);
  return area;
}

void MoveChildren(const GuiWindow& window, const TRect& source, int dx, int dy) {
  const std::vector<GuiWindow*> children = window.children;
  for (const GuiWindow* child : std::views::reverse(children)) {
    TRect part;
    if (!IntersectRect(part, child->ScreenRect(), source)) continue;
    SetWindowPos(child->handle, {}, child->rect.Left + dx, child->rect.Top + dy, 0, 0,
                 SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
  }
}

void PaintAll(GuiWindow& within) {
  const MessageScope scope;
  // A window that asks for paint while it paints is left to the message loop.
  constexpr int kMostTimes = 4;
  std::unordered_map<const GuiWindow*, int> times;
  while (!within.IsDying()) {
    GuiWindow* const next = NextToPaint(within);
    if (!next || ++times[next] > kMostTimes) break;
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
    if (flags & RDW_FRAME && flags & RDW_INVALIDATE) area.Unite(FrameArea(*window));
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
  PixelRegion area = window->update.value_or(PixelRegion());
  const bool erase = window->erase;
  window->ForgetUpdate();
  PixelRegion frame = area;
  frame.Subtract(window->client);
  if (!frame.IsEmpty()) {
    PixelRegion kept(window->client);
    kept.Subtract(area);
    // The frame is painted as a whole.
    InvalidateSeeThroughAbove(*window, FrameArea(*window));
    // The last parameter tells whether all of the client area is painted afterwards.
    SendMessage(handle, WM_NCPAINT, 1, kept.IsEmpty());
  }
  if (window->IsDying()) return {};

  area.Offset(origin);
  area.Intersect(PaintableArea(*window, true));
  paint.Dc = OpenWindowDC(*window, DcOrigin::Client, area);
  paint.Rect = area.Bounds();
  if (!paint.Rect.IsEmpty()) OffsetRect(paint.Rect, -window->ClientScreenOrigin());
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
  const MessageScope scope;
  const PixelRegion source = AreaOnScreen(*window, scroll, {});
  const TPoint by{dx, dy};
  PixelRegion target = Moved(source, by);
  target.Unite(source);
  target.Intersect(AreaOnScreen(*window, clip, {}));

  // Only pixels that are the window's own and painted can be moved; the others are painted anew.
  const PixelRegion own = OwnPixels(*window);
  PixelRegion moved = own;
  moved.Intersect(source);
  if (window->update) moved.Subtract(Moved(*window->update, window->ScreenOrigin()));
  moved.Offset(by);
  moved.Intersect(own);
  moved.Intersect(target);
  if (Surface* surface = window->TopLevel()->surface.get()) {
    TakeCaretAway(*surface, target);
    surface->MovePixels(moved, by);
  }
  Validate(*window, moved, Children::None);
  target.Subtract(moved);
  if (flags & SW_INVALIDATE) Invalidate(*window, target, flags & SW_ERASE, Children::AsStyled);
  if (flags & SW_SCROLLCHILDREN) MoveChildren(*window, source.Bounds(), dx, dy);
  return true;
}
