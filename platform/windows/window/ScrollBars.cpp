#include "ScrollBars.h"

#include <algorithm>

#include "BarLayout.h"
#include "Updates.h"

namespace {

std::uint32_t StyleOf(ScrollBarId id) {
  return id == SB_VERT ? WS_VSCROLL : WS_HSCROLL;
}

void Repaint(GuiWindow& window, ScrollBarId id) {
  if (!window.Has(StyleOf(id))) return;
  TRect bar = BarLayout(window, id).bar;
  const TPoint origin = window.ScreenOrigin();
  OffsetRect(bar, origin.X, origin.Y);
  Invalidate(window, PixelRegion(bar), false, Children::None);
}

}  // namespace

bool GetScrollInfo(HWND handle, ScrollBarId id, TScrollInfo& info) {
  const GuiWindow* window = WindowOf(handle);
  if (!window) return false;
  const auto& bar = window->Bar(id);
  if (info.Mask & SIF_RANGE) info.Min = bar.min, info.Max = bar.max;
  if (info.Mask & SIF_PAGE) info.Page = bar.page;
  if (info.Mask & SIF_POS) info.Pos = bar.pos;
  if (info.Mask & SIF_TRACKPOS) info.TrackPos = bar.tracking ? bar.trackPos : bar.pos;
  return true;
}

int SetScrollInfo(HWND handle, ScrollBarId id, const TScrollInfo& info, bool redraw) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return 0;
  const BarLayout former(*window, id);
  auto& bar = window->Bar(id);
  if (info.Mask & SIF_RANGE) bar.min = info.Min, bar.max = std::max(info.Min, info.Max);
  if (info.Mask & SIF_PAGE) bar.page = std::clamp(info.Page, 0, bar.max - bar.min + 1);
  if (info.Mask & SIF_POS) bar.pos = info.Pos;
  bar.pos = std::clamp(bar.pos, bar.min, LastPosition(bar));
  if (info.Mask & (SIF_RANGE | SIF_PAGE)) {
    const bool useful = LastPosition(bar) > bar.min;
    bar.disabled = !useful && info.Mask & SIF_DISABLENOSCROLL;
    ShowScrollBar(handle, id, useful || bar.disabled);
    window = WindowOf(handle);
    if (!window) return 0;
  }
  // Typing tells the bar of a long text the same at every letter.
  const BarLayout now(*window, id);
  if (redraw && (now.works != former.works || now.thumb != former.thumb)) Repaint(*window, id);
  return window->Bar(id).pos;
}

int GetScrollPos(HWND handle, ScrollBarId id) {
  const GuiWindow* window = WindowOf(handle);
  return window ? window->Bar(id).pos : 0;
}

int SetScrollPos(HWND handle, ScrollBarId id, int position, bool redraw) {
  const int former = GetScrollPos(handle, id);
  TScrollInfo info;
  info.Mask = SIF_POS;
  info.Pos = position;
  SetScrollInfo(handle, id, info, redraw);
  return former;
}

bool ShowScrollBar(HWND handle, ScrollBarId id, bool show) {
  GuiWindow* window = WindowOf(handle);
  if (!window) return false;
  if (window->Has(StyleOf(id)) == show) return true;
  PutStyle(*window, StyleOf(id), show);
  return SetWindowPos(handle, {}, 0, 0, 0, 0,
                      SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
}

bool GetScrollBarInfo(HWND handle, int objectId, TScrollBarInfo& info) {
  const GuiWindow* window = WindowOf(handle);
  if (!window || (objectId != OBJID_VSCROLL && objectId != OBJID_HSCROLL)) return false;
  const ScrollBarId id = objectId == OBJID_VSCROLL ? SB_VERT : SB_HORZ;
  info = {};
  if (!window->Has(StyleOf(id))) {
    info.State = STATE_SYSTEM_INVISIBLE;
    return true;
  }
  const BarLayout layout(*window, id);
  info.ScrollBar = layout.bar;
  const TPoint origin = window->ScreenOrigin();
  OffsetRect(info.ScrollBar, origin.X, origin.Y);
  if (!layout.works) info.State |= STATE_SYSTEM_UNAVAILABLE;
  return true;
}
