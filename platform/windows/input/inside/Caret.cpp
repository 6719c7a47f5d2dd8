#include "Caret.h"

#include "Desktop.h"
#include "EventLoop.h"
#include "Input.h"
#include "VisibleArea.h"

namespace {

constexpr int kBlinkTime = 530;
// A caret that nobody moves stops blinking, so that an idle program sleeps.
constexpr int kLastBlink = 20;

struct Caret {
  HWND window;
  TSize size;
  TPoint place;  // in the client area
  int hidden = 1;
  bool lit = true;
  int blinks = 0;
  EventLoop::TimerId timer = 0;

  // While it stands in the pixels.
  const Surface* drawnOn = nullptr;
  TRect drawn;  // in the surface
} caret;

// Inverting twice changes nothing.
void Invert(const PixelBuffer& buffer, TRect rect) {
  if (!IntersectRect(rect, rect, {0, 0, buffer.width, buffer.height})) return;
  for (int y = rect.Top; y < rect.Bottom; ++y) {
    std::uint32_t* row = buffer.pixels + std::ptrdiff_t{y} * buffer.stride;
    for (int x = rect.Left; x < rect.Right; ++x) row[x] ^= 0xFFFFFF;
  }
}

Surface* SurfaceOf(const GuiWindow* window) {
  return window ? const_cast<GuiWindow*>(window)->TopLevel()->surface.get() : nullptr;
}

void TakeAway() {
  const Surface* const surface = std::exchange(caret.drawnOn, nullptr);
  for (GuiWindow* window : DesktopWindow().children) {
    if (!surface || window->surface.get() != surface) continue;
    Invert(window->surface->Pixels(), caret.drawn);
    window->surface->Changed(caret.drawn);
  }
}

void Blink(TObject*) {
  caret.lit = !caret.lit;
  if (++caret.blinks >= kLastBlink && caret.lit) {
    EventLoop::Instance().StopTimer(std::exchange(caret.timer, 0));
  }
  TakeAway();
}

// After every change it is lit for a full time.
void Restart() {
  TakeAway();
  EventLoop& loop = EventLoop::Instance();
  loop.StopTimer(std::exchange(caret.timer, 0));
  caret.lit = true;
  caret.blinks = 0;
  if (caret.hidden == 0 && caret.window)
    caret.timer = loop.StartTimer(kBlinkTime, {nullptr, &Blink});
}

}  // namespace

void TakeCaretAway(const Surface& surface, const PixelRegion& screenArea) {
  if (caret.drawnOn != &surface) return;
  TRect rect = caret.drawn;
  OffsetRect(rect, surface.Corner());
  if (screenArea.Meets(rect)) TakeAway();
}

void PutCaretBack() {
  const GuiWindow* const window = WindowOf(caret.window);
  Surface* const surface = SurfaceOf(window);
  if (caret.drawnOn || caret.hidden > 0 || !caret.lit || !surface) return;
  TRect rect = GetCaretRect(caret.window);
  OffsetRect(rect, window->ClientScreenOrigin());
  PixelRegion visible = PaintableArea(*window, true);
  visible.Intersect(rect);
  if (visible.IsEmpty()) return;
  caret.drawn = visible.Bounds();
  OffsetRect(caret.drawn, -surface->Corner());
  caret.drawnOn = surface;
  Invert(surface->Pixels(), caret.drawn);
  surface->Changed(caret.drawn);
}

bool CreateCaret(HWND window, int width, int height) {
  if (!IsWindow(window)) return false;
  DestroyCaret();
  caret.window = window;
  caret.size = {width > 0 ? width : 1, height > 0 ? height : 1};
  caret.place = {};
  caret.hidden = 1;
  return true;
}

bool DestroyCaret() {
  if (!caret.window) return false;
  caret.window = {};
  caret.hidden = 1;
  Restart();
  return true;
}

bool SetCaretPos(TPoint point) {
  if (!caret.window) return false;
  if (point == caret.place) return true;
  caret.place = point;
  Restart();
  GuiWindow* const window = WindowOf(caret.window);
  if (const Surface* surface = SurfaceOf(window))
    GetDisplay()->SetCaret(surface->Id(), window->ClientScreenOrigin() + point - surface->Corner());
  return true;
}

TPoint GetCaretPos() {
  return caret.place;
}

TRect GetCaretRect(HWND window) {
  if (!window || window != caret.window) return {};
  return Bounds(caret.place.X, caret.place.Y, caret.size.cx, caret.size.cy);
}

bool ShowCaret(HWND window) {
  if (!caret.window || (window && window != caret.window)) return false;
  if (caret.hidden > 0 && --caret.hidden == 0) Restart();
  return true;
}

int GetCaretBlinkTime() {
  return kBlinkTime;
}
