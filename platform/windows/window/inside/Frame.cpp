#include "Frame.h"

#include "BarLayout.h"
#include "Brushes.h"
#include "Clipping.h"
#include "Desktop.h"
#include "Fills.h"
#include "FrameControls.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Placement.h"
#include "SolidBrush.h"
#include "SystemColors.h"
#include "SystemMetrics.h"
#include "Theme.h"
#include "Tones.h"

namespace {

int EdgeWidth(std::uint32_t style, std::uint32_t exStyle) {
  int width = 0;
  if (style & WS_THICKFRAME)
    width = GetSystemMetrics(SM_CXFRAME);
  else if (style & (WS_BORDER | WS_DLGFRAME))
    width = GetSystemMetrics(SM_CXBORDER);
  return exStyle & WS_EX_CLIENTEDGE ? width + GetSystemMetrics(SM_CXEDGE) : width;
}

// The desktop draws the edge of a window that has its frame.
int EdgeWidth(const GuiWindow& window) {
  return EdgeWidth(HasDesktopFrame(window) ? 0 : window.style, window.exStyle);
}

void FillRing(HDC dc, const TRect& outer, int width, HBRUSH brush) {
  const auto& [left, top, right, bottom] = outer;
  FillRect(dc, {left, top, right, top + width}, brush);
  FillRect(dc, {left, bottom - width, right, bottom}, brush);
  FillRect(dc, {left, top + width, left + width, bottom - width}, brush);
  FillRect(dc, {right - width, top + width, right, bottom - width}, brush);
}

// One quiet line, whatever the width; inside it the colour of what the edge surrounds.
void DrawEdges(const GuiWindow& window, HDC dc) {
  const int width = EdgeWidth(window);
  if (width == 0) return;
  TRect rect{0, 0, window.rect.Width(), window.rect.Height()};
  FillRing(dc, rect, 1, SolidBrush(RGB(Tones::kBorder >> 16, Tones::kBorder >> 8, Tones::kBorder)));
  if (width == 1) return;
  InflateRect(rect, -1, -1);
  const bool field = window.exStyle & WS_EX_CLIENTEDGE;
  FillRing(dc, rect, width - 1, GetSysColorBrush(field ? COLOR_WINDOW : COLOR_BTNFACE));
}

void DrawBarPart(HDC dc, int part, int state, const TRect& rect) {
  if (rect.IsEmpty()) return;
  if (DrawThemeBackground(OpenThemeData("ScrollBar"), dc, part, state, rect)) return;
  if (part == SBP_ARROWBTN) {
    constexpr unsigned kArrows[] = {DFCS_SCROLLUP, DFCS_SCROLLDOWN, DFCS_SCROLLLEFT,
                                    DFCS_SCROLLRIGHT};
    const bool disabled = (state - 1) % 4 + 1 == TS_DISABLED;
    DrawFrameControl(dc, rect, DFC_SCROLL,
                     kArrows[(state - 1) / 4] | (disabled ? DFCS_INACTIVE : 0u));
  } else if (part == SBP_THUMBHORZ || part == SBP_THUMBVERT) {
    DrawFrameControl(dc, rect, DFC_BUTTON, DFCS_BUTTONPUSH);
  } else {
    FillRect(dc, rect, GetSysColorBrush(COLOR_SCROLLBAR));
  }
}

void DrawBar(const GuiWindow& window, ScrollBarId id, HDC dc) {
  const BarLayout layout(window, id);
  const auto& bar = window.Bar(id);
  const auto state = [&](BarLayout::Part part) -> int {
    if (bar.pressedPart == part) return TS_PRESSED;
    return bar.hotPart == part ? TS_HOT : TS_NORMAL;
  };
  const bool up = layout.upright;
  TRect track = layout.bar;
  (up ? track.Top : track.Left) = up ? layout.upArrow.Bottom : layout.upArrow.Right;
  (up ? track.Bottom : track.Right) = up ? layout.downArrow.Top : layout.downArrow.Left;
  DrawBarPart(dc, up ? SBP_TRACKVERTBEFORE : SBP_TRACKHORZBEFORE, TS_NORMAL, track);
  const int first = up ? 0 : 8;
  DrawBarPart(dc, SBP_ARROWBTN, first + state(BarLayout::LineUp), layout.upArrow);
  DrawBarPart(dc, SBP_ARROWBTN, first + 4 + state(BarLayout::LineDown), layout.downArrow);
  DrawBarPart(dc, up ? SBP_THUMBVERT : SBP_THUMBHORZ, state(BarLayout::Thumb), layout.thumb);
}

TRect DesktopFrame(const GuiWindow& window) {
  return HasDesktopFrame(window) && window.surface
             ? GetDisplay()->FrameWidths(window.surface->Id())
             : TRect();
}

}  // namespace

TRect DefaultFrame(std::uint32_t style, std::uint32_t exStyle, bool topLevel) {
  const bool desktop =
      topLevel && (style & WS_CAPTION) == WS_CAPTION && !(exStyle & WS_EX_OWNFRAME);
  TRect frame;
  if (desktop && GetDisplay()) frame = GetDisplay()->UsualFrame(DesktopFrameOf(style, exStyle));
  const int edge = EdgeWidth(desktop ? 0 : style, exStyle);
  return {frame.Left + edge, frame.Top + edge, frame.Right + edge, frame.Bottom + edge};
}

TRect DefaultFrame(const GuiWindow& window) {
  const int edge = EdgeWidth(window);
  const TRect desktop = DesktopFrame(window);
  TRect frame{desktop.Left + edge, desktop.Top + edge, desktop.Right + edge, desktop.Bottom + edge};
  if (window.Has(WS_VSCROLL)) frame.Right += GetSystemMetrics(SM_CXVSCROLL);
  if (window.Has(WS_HSCROLL)) frame.Bottom += GetSystemMetrics(SM_CYHSCROLL);
  return frame;
}

void DrawDefaultFrame(GuiWindow& window, HDC dc) {
  DrawEdges(window, dc);
  if (window.Has(WS_VSCROLL)) DrawBar(window, SB_VERT, dc);
  if (window.Has(WS_HSCROLL)) DrawBar(window, SB_HORZ, dc);
  const TRect corner = BarCorner(window);
  if (!corner.IsEmpty()) FillRect(dc, corner, GetSysColorBrush(COLOR_BTNFACE));
}

int HitTestScrollBars(const GuiWindow& window, TPoint point) {
  if (window.Has(WS_VSCROLL) && PtInRect(BarLayout(window, SB_VERT).bar, point)) return HTVSCROLL;
  if (window.Has(WS_HSCROLL) && PtInRect(BarLayout(window, SB_HORZ).bar, point)) return HTHSCROLL;
  return HTNOWHERE;
}

void PrintWindow(GuiWindow& window, HDC dc, int flags) {
  const MessageScope scope;
  const HWND handle = window.handle;
  const int saved = SaveDC(dc);
  // The picture begins inside the frame that the desktop draws.
  const TRect desktop = DesktopFrame(window);
  OffsetViewportOrgEx(dc, {-desktop.Left, -desktop.Top});
  if (flags & PRF_NONCLIENT) DrawDefaultFrame(window, dc);
  OffsetViewportOrgEx(dc, {window.client.Left, window.client.Top});
  IntersectClipRect(dc, GetClientRect(handle));
  if (flags & PRF_ERASEBKGND) SendMessage(handle, WM_ERASEBKGND, HandleToParam(dc));
  if (flags & PRF_CLIENT)
    SendMessage(handle, WM_PRINTCLIENT, HandleToParam(dc), flags & ~PRF_NONCLIENT);
  if (flags & PRF_CHILDREN) {
    const std::vector<GuiWindow*> children = window.children;
    for (GuiWindow* child : children) {
      if (!child->Has(WS_VISIBLE)) continue;
      const int outer = SaveDC(dc);
      OffsetViewportOrgEx(dc, {child->rect.Left, child->rect.Top});
      IntersectClipRect(dc, {0, 0, child->rect.Width(), child->rect.Height()});
      SendMessage(child->handle, WM_PRINT, HandleToParam(dc), flags | PRF_NONCLIENT);
      RestoreDC(dc, outer);
    }
  }
  RestoreDC(dc, saved);
}
