#include "FieldFrame.h"

#include "Clipping.h"
#include "SavedDC.h"
#include "ScrollBars.h"
#include "SystemMetrics.h"
#include "Theme.h"
#include "ThemeMeasures.h"
#include "WindowPainting.h"

namespace {

// With the corner between them.
void ExcludeBars(HWND window, HDC dc, TPoint origin) {
  TRect upright = GetScrollBarRect(window, SB_VERT);
  TRect flat = GetScrollBarRect(window, SB_HORZ);
  if (!upright.IsEmpty() && !flat.IsEmpty()) upright.Bottom = flat.Bottom;
  for (TRect* bar : {&upright, &flat}) {
    OffsetRect(*bar, -origin);
    ExcludeClipRect(dc, *bar);
  }
}

// At the round corners. The parent reckons from the client area.
void PaintParentBelow(HWND window, HDC dc, TRect whole, TPoint client) {
  const SavedDC saved(dc);
  OffsetViewportOrgEx(dc, client);
  OffsetRect(whole, -client);
  DrawThemeParentBackground(window, dc, whole);
}

}  // namespace

bool HasFieldFrame(HWND window) {
  return IsThemeActive() &&
         (GetWindowStyle(window) & WS_BORDER || GetWindowExStyle(window) & WS_EX_CLIENTEDGE);
}

void CalcFieldFrame(HWND window, TNcCalcSize& size) {
  if (!HasFieldFrame(window)) return;
  const int edge = GetWindowExStyle(window) & WS_EX_CLIENTEDGE ? GetSystemMetrics(SM_CXEDGE) : 0;
  const int border = GetWindowStyle(window) & WS_BORDER ? GetSystemMetrics(SM_CXBORDER) : 0;
  const int missing = ThemeMeasures::kFieldFrame - edge - border;
  InflateRect(size.Rect, -missing, -missing);
}

void InvalidateFieldFrame(HWND window) {
  constexpr TRect kNoClient;
  if (HasFieldFrame(window)) RedrawWindow(window, &kNoClient, {}, RDW_FRAME | RDW_INVALIDATE);
}

void PaintFieldFrame(HWND window, HDC dc, int editState, COLORREF inside, bool clientIsNext) {
  if (!HasFieldFrame(window)) return;
  const TRect outer = GetWindowRect(window);
  const TPoint corner{outer.Left, outer.Top};
  TRect client = GetClientRect(window);
  MapWindowPoints(window, {}, client);
  OffsetRect(client, -corner);
  const HDC own = dc ? HDC() : GetWindowDC(window);
  if (!dc) dc = own;
  {
    const SavedDC saved(dc);
    if (!clientIsNext) ExcludeClipRect(dc, client);
    ExcludeBars(window, dc, corner);
    const TRect whole{0, 0, outer.Width(), outer.Height()};
    PaintParentBelow(window, dc, whole, {client.Left, client.Top});
    DrawThemeField(dc, editState, whole, inside);
  }
  if (own) ReleaseDC(window, own);
}
