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

int LastPosition(const GuiWindow::ScrollBar& bar) {
  return std::max(bar.min, bar.max - std::max(bar.page - 1, 0));
}

BarLayout::BarLayout(const GuiWindow& window, ScrollBarId id)
    : upright(id == SB_VERT), bar(BarRect(window, upright)) {
  const GuiWindow::ScrollBar& values = window.Bar(id);
  const int last = LastPosition(values);
  works = !values.disabled && last > values.min;
  const int length = upright ? bar.Height() : bar.Width();
  const int arrow = std::min(GetSystemMetrics(SM_CYVSCROLL), length / 2);
  upArrow = Slice(bar, upright, 0, arrow);
  downArrow = Slice(bar, upright, length - arrow, length);
  const int track = length - 2 * arrow;
  if (!works || track < kLeastThumb) return;
  const int range = std::max(values.max - values.min + 1, 1);
  const int size = values.page > 0 ? MulDiv(track, values.page, range) : arrow;
  const int thumbSize = std::clamp(size, kLeastThumb, track);
  const int start = arrow + MulDiv(track - thumbSize, values.pos - values.min, last - values.min);
  thumb = Slice(bar, upright, start, start + thumbSize);
}

BarLayout::Part BarLayout::PartAt(TPoint point) const {
  if (!works || !PtInRect(bar, point)) return Nothing;
  if (PtInRect(upArrow, point)) return LineUp;
  if (PtInRect(downArrow, point)) return LineDown;
  if (thumb.IsEmpty()) return Nothing;
  if (PtInRect(thumb, point)) return Thumb;
  const bool before = upright ? point.Y < thumb.Top : point.X < thumb.Left;
  return before ? PageUp : PageDown;
}

int BarLayout::PositionAfter(const GuiWindow::ScrollBar& values, int pixels) const {
  const int room = upright ? downArrow.Top - upArrow.Bottom - thumb.Height()
                           : downArrow.Left - upArrow.Right - thumb.Width();
  const int last = LastPosition(values);
  if (room <= 0) return values.pos;
  return std::clamp(values.pos + MulDiv(pixels, last - values.min, room), values.min, last);
}

TRect BarCorner(const GuiWindow& window) {
  if (!window.Has(WS_HSCROLL | WS_VSCROLL)) return {};
  const TRect& client = window.client;
  return Bounds(client.Right, client.Bottom, GetSystemMetrics(SM_CXVSCROLL),
                GetSystemMetrics(SM_CYHSCROLL));
}
