#include "ScrollBars.h"

#include <algorithm>

#include "BarLayout.h"
#include "MessageLoop.h"
#include "Updates.h"

namespace {

std::uint32_t StyleOf(ScrollBarId id) {
  return id == SB_VERT ? WS_VSCROLL : WS_HSCROLL;
}

void Repaint(GuiWindow& window, ScrollBarId id) {
  if (!window.Has(StyleOf(id))) return;
  const PixelRegion bar(BarLayout(window, id).bar);
  Invalidate(window, Moved(bar, window.ScreenOrigin()), false, Children::None);
}

}  // namespace

TScrollInfo GetScrollInfo(HWND handle, ScrollBarId id) {
  const GuiWindow* window = WindowOf(handle);
  return window ? window->Bar(id).info : TScrollInfo();
}

void SetScrollInfo(HWND handle, ScrollBarId id, const TScrollInfo& value) {
  GuiWindow* const window = WindowOf(handle);
  if (!window) return;
  const MessageScope scope;
  const TRect thumb = BarLayout(*window, id).thumb;
  TScrollInfo& info = window->Bar(id).info;
  info.Max = std::max(value.Max, 0);
  info.Page = std::clamp(value.Page, 0, info.Max + 1);
  info.Pos = std::clamp(value.Pos, 0, LastPosition(info));
  const bool useful = LastPosition(info) > 0;
  if (window->Has(StyleOf(id)) != useful) {
    PutStyle(*window, StyleOf(id), useful);
    RefreshFrame(handle);
  }
  // Typing tells the bar of a long text the same at every letter.
  if (!window->IsDying() && BarLayout(*window, id).thumb != thumb) Repaint(*window, id);
}

void RepaintScrollBars(HWND handle) {
  GuiWindow* const window = WindowOf(handle);
  if (!window) return;
  for (const ScrollBarId id : {SB_HORZ, SB_VERT}) Repaint(*window, id);
}

int GetScrollPos(HWND window, ScrollBarId id) {
  return GetScrollInfo(window, id).Pos;
}

void SetScrollPos(HWND window, ScrollBarId id, int position) {
  TScrollInfo info = GetScrollInfo(window, id);
  info.Pos = position;
  SetScrollInfo(window, id, info);
}

TRect GetScrollBarRect(HWND handle, ScrollBarId id) {
  const GuiWindow* window = WindowOf(handle);
  if (!window || !window->Has(StyleOf(id))) return {};
  TRect bar = BarLayout(*window, id).bar;
  OffsetRect(bar, window->ScreenOrigin());
  return bar;
}
