#include "BarLayout.h"

#include <algorithm>

#include "Numbers.h"
#include "SystemMetrics.h"

namespace {

constexpr int kLeastThumb = 20;

// Part of a bar from one place to another along it.
TRect Slice(const TRect& bar, bool upright, int from, int to) {
  return upright ? TRect{bar.Left, bar.Top + from, bar.Right, bar.Top + to}
                 : TRect{bar.Left + from, bar.Top, bar.Left + to, bar.Bottom};
}

TRect BarRect(const GuiWindow& window, bool upright) {
  const TRect& client = window.client;
  if (upright)
    return {client.Right, client.Top, client.Right + GetSystemMetrics(SM_CXVSCROLL), client.Bottom};
  return {client.Left, client.Bottom, client.Right, client.Bottom + GetSystemMetrics(SM_CYHSCROLL)};
}

}  // namespace

int LastPosition(const TScrollInfo& bar) {
  return std::max(0, bar.Max - std::max(bar.Page - 1, 0));
}

BarLayout::BarLayout(const GuiWindow& window, ScrollBarId id)
    : info(window.Bar(id).info), upright(id == SB_VERT), bar(BarRect(window, upright)) {
  const int last = LastPosition(info);
  const int length = upright ? bar.Height() : bar.Width();
  const int arrow = std::min(GetSystemMetrics(SM_CYVSCROLL), length / 2);
  upArrow = Slice(bar, upright, 0, arrow);
  downArrow = Slice(bar, upright, length - arrow, length);
  const int track = length - 2 * arrow;
  if (last == 0 || track < kLeastThumb) return;
  const int size = info.Page > 0 ? MulDiv(track, info.Page, info.Max + 1) : arrow;
  const int thumbSize = std::clamp(size, kLeastThumb, track);
  const int start = arrow + MulDiv(track - thumbSize, info.Pos, last);
  thumb = Slice(bar, upright, start, start + thumbSize);
}

BarLayout::Part BarLayout::PartAt(TPoint point) const {
  if (!PtInRect(bar, point)) return Nothing;
  if (PtInRect(upArrow, point)) return LineUp;
  if (PtInRect(downArrow, point)) return LineDown;
  if (thumb.IsEmpty()) return Nothing;
  if (PtInRect(thumb, point)) return Thumb;
  const bool before = upright ? point.Y < thumb.Top : point.X < thumb.Left;
  return before ? PageUp : PageDown;
}

int BarLayout::PositionAfter(int pixels) const {
  const int room = upright ? downArrow.Top - upArrow.Bottom - thumb.Height()
                           : downArrow.Left - upArrow.Right - thumb.Width();
  const int last = LastPosition(info);
  if (room <= 0) return info.Pos;
  return std::clamp(info.Pos + MulDiv(pixels, last, room), 0, last);
}

TRect BarCorner(const GuiWindow& window) {
  if (!window.Has(WS_HSCROLL | WS_VSCROLL)) return {};
  const TRect& client = window.client;
  return Bounds(client.Right, client.Bottom, GetSystemMetrics(SM_CXVSCROLL),
                GetSystemMetrics(SM_CYHSCROLL));
}
