#include "Frame.h"

#include "Desktop.h"
#include "Fills.h"
#include "Placement.h"
#include "Surface.h"

namespace {

// Paints nothing but the ring between two rectangles.
void FillRing(HDC dc, const TRect& outer, int width, HBRUSH brush) {
  const auto& [left, top, right, bottom] = outer;
  FillRect(dc, {left, top, right, top + width}, brush);
  FillRect(dc, {left, bottom - width, right, bottom}, brush);
  FillRect(dc, {left, top + width, left + width, bottom - width}, brush);
  FillRect(dc, {right - width, top + width, right, bottom - width}, brush);
}

int EdgeWidth(std::uint32_t style, std::uint32_t exStyle) {
  int width = 0;
  if (style & WS_THICKFRAME)
    width += GetSystemMetrics(SM_CXFRAME);
  else if (style & (WS_BORDER | WS_DLGFRAME))
    width += GetSystemMetrics(SM_CXBORDER);
  if (exStyle & WS_EX_CLIENTEDGE) width += GetSystemMetrics(SM_CXEDGE);
  return width;
}

}  // namespace

TRect DefaultFrame(std::uint32_t style, std::uint32_t exStyle, bool topLevel) {
  const bool caption = topLevel && (style & WS_CAPTION) == WS_CAPTION;
  TRect frame;
  if (caption && GetDisplay()) frame = GetDisplay()->FrameWidths(0);
  const int edge = EdgeWidth(caption ? 0 : style, exStyle);
  return {frame.Left + edge, frame.Top + edge, frame.Right + edge, frame.Bottom + edge};
}

TRect DefaultFrame(const GuiWindow& window) {
  const bool desktop = HasDesktopFrame(window) && window.surface;
  const int edge = EdgeWidth(desktop ? 0 : window.style, window.exStyle);
  TRect frame{edge, edge, edge, edge};
  if (desktop) {
    const TRect outside = GetDisplay()->FrameWidths(window.surface->Id());
    frame = {frame.Left + outside.Left, frame.Top + outside.Top, frame.Right + outside.Right,
             frame.Bottom + outside.Bottom};
  }
  if (window.Has(WS_VSCROLL)) frame.Right += GetSystemMetrics(SM_CXVSCROLL);
  if (window.Has(WS_HSCROLL)) frame.Bottom += GetSystemMetrics(SM_CYHSCROLL);
  return frame;
}

void DrawDefaultFrame(GuiWindow& window, HDC dc) {
  const int edge = EdgeWidth(HasDesktopFrame(window) ? 0 : window.style, window.exStyle);
  if (edge == 0) return;
  const HBRUSH brush = CreateSolidBrush(RGB(0xC9, 0xCE, 0xD6));
  FillRing(dc, {0, 0, window.rect.Width(), window.rect.Height()}, edge, brush);
  DeleteObject(brush);
}

int HitTestScrollBars(const GuiWindow&, TPoint) {
  return 0;
}

void FramePressed(GuiWindow&, int, TPoint) {}

void PrintWindow(GuiWindow&, HDC, int) {}
