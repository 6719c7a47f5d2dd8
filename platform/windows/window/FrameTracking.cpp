#include <algorithm>

#include "BarLayout.h"
#include "Desktop.h"
#include "Frame.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Mouse.h"
#include "MousePress.h"
#include "Numbers.h"
#include "Store.h"
#include "Updates.h"
#include "VisibleArea.h"

// What a held mouse button does on a window's frame: it scrolls, moves or sizes until the release.

namespace {

constexpr std::uintptr_t kRepeatTimer = 0xFFF0;
constexpr int kFirstRepeat = 400;
constexpr int kNextRepeats = 50;

// Runs the program while the button is held; false once it is not, or the window has lost the
// capture. Mouse moves and repeats come back, everything else is handled. A handler that lets
// messages through may have taken the release.
bool NextWhileHeld(GuiWindow& window, TMsg& message) {
  while (GetCapture() == window.handle && GetKeyState(VK_LBUTTON) < 0) {
    if (GetMessage(message) <= 0) {
      PostQuitMessage(static_cast<int>(message.WParam));
      return false;
    }
    if (message.Window == window.handle) {
      if (message.Message == WM_MOUSEMOVE) return true;
      if (message.Message == WM_TIMER && message.WParam == kRepeatTimer) return true;
      if (message.Message == WM_LBUTTONUP) return false;
    }
    TranslateMessage(message);
    DispatchMessage(message);
  }
  return false;
}

void EndTracking(GuiWindow& window) {
  KillTimer(window.handle, kRepeatTimer);
  if (GetCapture() == window.handle) ReleaseCapture();
}

// --- Scroll bars ---

void Scroll(GuiWindow& window, ScrollBarId id, ScrollCode code, int position = 0) {
  SendMessage(window.handle, id == SB_VERT ? WM_VSCROLL : WM_HSCROLL, ScrollParam(code, position));
}

void RepaintFrame(GuiWindow& window) {
  Invalidate(window, FrameArea(window), false, Children::None);
}

ScrollCode CodeOf(BarLayout::Part part) {
  constexpr ScrollCode kCodes[] = {SB_ENDSCROLL, SB_LINEUP, SB_LINEDOWN, SB_PAGEUP, SB_PAGEDOWN};
  return kCodes[part];
}

TPoint InWindow(const GuiWindow& window, TPoint screen) {
  return screen - window.ScreenOrigin();
}

void DragThumb(GuiWindow& window, ScrollBarId id, TPoint from) {
  // The thumb follows the mouse from where it stood, whatever the window makes of it meanwhile.
  const BarLayout start(window, id);
  const int& now = window.Bar(id).info.Pos;
  int tracked = now;
  int shown = now;
  TMsg message;
  while (NextWhileHeld(window, message)) {
    const int pixels = id == SB_VERT ? message.Point.Y - from.Y : message.Point.X - from.X;
    if (!Store(tracked, start.PositionAfter(pixels))) continue;
    Scroll(window, id, SB_THUMBTRACK, tracked);
    shown = now;
  }
  // One that has scrolled by itself since the last move stays there.
  Scroll(window, id, SB_THUMBPOSITION, now == shown ? tracked : now);
}

void RepeatScrolling(GuiWindow& window, ScrollBarId id, BarLayout::Part part) {
  TPoint place = InWindow(window, GetMessagePos());
  Scroll(window, id, CodeOf(part));
  SetTimer(window.handle, kRepeatTimer, kFirstRepeat);
  TMsg message;
  while (NextWhileHeld(window, message)) {
    if (message.Message == WM_MOUSEMOVE) {
      place = InWindow(window, message.Point);
      continue;
    }
    SetTimer(window.handle, kRepeatTimer, kNextRepeats);
    if (BarLayout(window, id).PartAt(place) == part) Scroll(window, id, CodeOf(part));
  }
}

void TrackScrollBar(GuiWindow& window, ScrollBarId id, TPoint screen) {
  const BarLayout::Part part = BarLayout(window, id).PartAt(InWindow(window, screen));
  if (part == BarLayout::Nothing) return;
  window.Bar(id).pressedPart = part;
  RepaintFrame(window);
  SetCapture(window.handle);
  if (part == BarLayout::Thumb)
    DragThumb(window, id, screen);
  else
    RepeatScrolling(window, id, part);
  EndTracking(window);
  if (window.IsDying()) return;
  window.Bar(id).pressedPart = BarLayout::Nothing;
  RepaintFrame(window);
  Scroll(window, id, SB_ENDSCROLL);
}

// --- Moving and sizing ---

struct Edges {
  int left = 0, top = 0, right = 0, bottom = 0;  // 1: follows the mouse
  int code = 0;                                  // WMSZ_…
};

Edges EdgesOf(int part) {
  switch (part) {
    case HTLEFT:
      return {1, 0, 0, 0, WMSZ_LEFT};
    case HTRIGHT:
      return {0, 0, 1, 0, WMSZ_RIGHT};
    case HTTOP:
      return {0, 1, 0, 0, WMSZ_TOP};
    case HTTOPLEFT:
      return {1, 1, 0, 0, WMSZ_TOPLEFT};
    case HTTOPRIGHT:
      return {0, 1, 1, 0, WMSZ_TOPRIGHT};
    case HTBOTTOM:
      return {0, 0, 0, 1, WMSZ_BOTTOM};
    case HTBOTTOMLEFT:
      return {1, 0, 0, 1, WMSZ_BOTTOMLEFT};
    case HTBOTTOMRIGHT:
      return {0, 0, 1, 1, WMSZ_BOTTOMRIGHT};
    default:
      return {1, 1, 1, 1, 0};
  }
}

// The side that moves gives way to the limits.
TRect Limited(TRect rect, const Edges& edges, const TMinMaxInfo& limits) {
  const int width = std::clamp(rect.Width(), limits.MinTrackSize.X, limits.MaxTrackSize.X);
  const int height = std::clamp(rect.Height(), limits.MinTrackSize.Y, limits.MaxTrackSize.Y);
  if (edges.left)
    rect.Left = rect.Right - width;
  else
    rect.Right = rect.Left + width;
  if (edges.top)
    rect.Top = rect.Bottom - height;
  else
    rect.Bottom = rect.Top + height;
  return rect;
}

bool DesktopMovesOrSizes(GuiWindow& window, const Edges& edges, TPoint from) {
  if (!window.surface || window.surface->Kind().popup) return false;
  // A click alone must not look like the begin of a move.
  if (!edges.code && !DragDetect(window.handle, from)) return true;
  return window.IsDying() ||
         GetDisplay()->DragFrame(window.surface->Id(),
                                 {edges.right - edges.left, edges.bottom - edges.top}, from);
}

void MoveOrSize(GuiWindow& window, int part, TPoint from) {
  const Edges edges = EdgesOf(part);
  if (DesktopMovesOrSizes(window, edges, from) || window.Has(WS_MAXIMIZE)) return;
  const TRect start = window.rect;
  const TMinMaxInfo limits = AskSizeLimits(window);
  SetCapture(window.handle);
  SendMessage(window.handle, WM_ENTERSIZEMOVE);
  TMsg message;
  while (NextWhileHeld(window, message)) {
    const int dx = message.Point.X - from.X;
    const int dy = message.Point.Y - from.Y;
    TRect rect{start.Left + dx * edges.left, start.Top + dy * edges.top,
               start.Right + dx * edges.right, start.Bottom + dy * edges.bottom};
    if (edges.code) rect = Limited(rect, edges, limits);
    SendMessage(window.handle, edges.code ? WM_SIZING : WM_MOVING, static_cast<WPARAM>(edges.code),
                reinterpret_cast<LPARAM>(&rect));
    MoveWindow(window.handle, rect.Left, rect.Top, rect.Width(), rect.Height());
  }
  EndTracking(window);
  SendMessage(window.handle, WM_EXITSIZEMOVE);
}

}  // namespace

void SetHotScrollPart(GuiWindow& window, std::optional<TPoint> screen) {
  bool changed = false;
  for (const ScrollBarId id : {SB_HORZ, SB_VERT}) {
    if (!window.Has(id == SB_VERT ? WS_VSCROLL : WS_HSCROLL)) continue;
    const int part =
        screen ? BarLayout(window, id).PartAt(InWindow(window, *screen)) : BarLayout::Nothing;
    changed |= std::exchange(window.Bar(id).hotPart, part) != part;
  }
  if (changed) RepaintFrame(window);
}

TMinMaxInfo AskSizeLimits(GuiWindow& window) {
  const TRect frame = DefaultFrame(window);
  const TRect screen = MonitorFromWindow(window.handle).WorkArea;
  TMinMaxInfo info;
  info.MaxSize = {screen.Width(), screen.Height()};
  info.MaxPosition = {screen.Left, screen.Top};
  info.MinTrackSize = {frame.Left + frame.Right, frame.Top + frame.Bottom};
  info.MaxTrackSize = {kLargestWindow, kLargestWindow};
  SendMessage(window.handle, WM_GETMINMAXINFO, 0, reinterpret_cast<LPARAM>(&info));
  info.MaxTrackSize.X = std::max(info.MaxTrackSize.X, info.MinTrackSize.X);
  info.MaxTrackSize.Y = std::max(info.MaxTrackSize.Y, info.MinTrackSize.Y);
  return info;
}

void JumpOnFrame(GuiWindow& window, int part, TPoint screen) {
  if (part != HTVSCROLL && part != HTHSCROLL) return;
  const MessageScope scope;
  const ScrollBarId id = part == HTVSCROLL ? SB_VERT : SB_HORZ;
  const BarLayout layout(window, id);
  const TPoint place = InWindow(window, screen);
  const int pixels = layout.upright ? place.Y - (layout.thumb.Top + layout.thumb.Bottom) / 2
                                    : place.X - (layout.thumb.Left + layout.thumb.Right) / 2;
  Scroll(window, id, SB_THUMBPOSITION, layout.PositionAfter(pixels));
  Scroll(window, id, SB_ENDSCROLL);
}

void FramePressed(GuiWindow& window, int part, TPoint screen) {
  const MessageScope scope;
  if (part == HTVSCROLL || part == HTHSCROLL) {
    TrackScrollBar(window, part == HTVSCROLL ? SB_VERT : SB_HORZ, screen);
    return;
  }
  const bool sizes = part >= HTLEFT && part <= HTBOTTOMRIGHT;
  if (part != HTCAPTION && !sizes) return;
  // A grip in a child window sizes the window that it stands in.
  const bool own = window.IsTopLevel() || window.Has(WS_THICKFRAME) || part == HTCAPTION;
  MoveOrSize(own ? window : *window.TopLevel(), part, screen);
}
