#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "Bitmaps.h"
#include "DeviceContexts.h"
#include "GdiObject.h"
#include "PixelRegion.h"

// Inside of the drawing layer: a device context, and how drawing reaches its pixels.

struct GdiBitmap final : GdiObject, DrawTarget {
  PixelBuffer Pixels() override { return {memory.data(), width, height, width}; }
  // Depths that hold less than the pixels do are brought back to what they can hold.
  void Changed(const TRect& area) override;
  bool KeepsAlpha() const override { return depth == 32 && alpha != BitmapAlpha::None; }

  std::vector<std::uint32_t> memory;
  int width = 0;
  int height = 0;
  int depth = 32;
  BitmapAlpha alpha = BitmapAlpha::Any;
};

constexpr std::uint32_t ToPixel(COLORREF colour) {
  return static_cast<std::uint32_t>(GetRValue(colour) << 16 | GetGValue(colour) << 8 |
                                    GetBValue(colour));
}
constexpr COLORREF FromPixel(std::uint32_t pixel) {
  return ToPixel(pixel);
}

// Callers may say "as far as it goes" with the largest number; beyond this nothing is drawn anyway.
constexpr int kFar = 1 << 28;
// What "no clip" means to calls that combine with it.
constexpr TRect kEverything{-kFar, -kFar, kFar, kFar};
constexpr TPoint Moved(TPoint p, TPoint by) {
  return {std::clamp(p.X, -kFar, kFar) + by.X, std::clamp(p.Y, -kFar, kFar) + by.Y};
}
constexpr TRect Moved(const TRect& r, TPoint by) {
  const TPoint topLeft = Moved(TPoint{r.Left, r.Top}, by);
  const TPoint bottomRight = Moved(TPoint{r.Right, r.Bottom}, by);
  return {topLeft.X, topLeft.Y, bottomRight.X, bottomRight.Y};
}

class PathRecorder;

struct DeviceContext {
  DeviceContext();
  ~DeviceContext();

  // Where drawing shows, in the target's pixels; but for what is in State::excluded.
  struct Shown {
    explicit Shown(TSize target) : region(TRect{0, 0, target.cx, target.cy}), size(target) {}
    void RegionChanged();

    PixelRegion region;
    TRect limits;
    std::vector<TRect> parts;  // its rectangles, if there are several
    TSize size;                // the target's
    int references = 0;        // of states
  };

  struct State {
    ObjectRef<GdiBitmap> bitmap;
    ObjectRef<GdiBrush> brush;
    ObjectRef<GdiPen> pen;
    ObjectRef<GdiFont> font;
    std::optional<PixelRegion> clip;  // device coordinates; ask Clip()
    std::vector<TRect> excluded;      // the latest, not taken out of the clip yet
    ObjectRef<Shown> shown;           // nil until somebody asks; saved states share it
    TPoint windowOrigin;
    TPoint viewportOrigin;
    TPoint position;  // of the next LineTo
    std::uint32_t textColor = 0;
    std::uint32_t backColor = 0xFFFFFF;
    BackgroundMode backMode = OPAQUE;
    RasterMode rasterMode = R2_COPYPEN;
    StretchMode stretchMode = COLORONCOLOR;
    int textAlign = TA_LEFT;
    int characterExtra = 0;
    int justifyExtra = 0;  // pixels to spread over the blanks
    int justifyBlanks = 0;
  };

  DrawTarget* Target() const { return state.bitmap ? state.bitmap.Get() : target; }
  TPoint ToDevice(TPoint p) const {
    return {p.X - state.windowOrigin.X + state.viewportOrigin.X,
            p.Y - state.windowOrigin.Y + state.viewportOrigin.Y};
  }
  TRect ToDevice(const TRect& r) const { return Moved(r, ToDevice(TPoint())); }
  // From logical coordinates to the target's pixels.
  TPoint Shift() const {
    const TPoint p = ToDevice(TPoint());
    return p + origin;
  }
  TRect ToTarget(const TRect& r) const { return Moved(r, Shift()); }
  // The alpha of what is drawn.
  std::uint32_t InkAlpha() const {
    return state.bitmap && state.bitmap->alpha == BitmapAlpha::Picture ? 0xFF000000 : 0;
  }
  std::uint32_t TextInk() const { return state.textColor | InkAlpha(); }
  std::uint32_t BackInk() const { return state.backColor | InkAlpha(); }
  const std::optional<PixelRegion>& Clip();
  // Who draws a thousand parts and excludes each does not pay for all of them each time.
  void Exclude(const TRect& device);
  void ClipChanged() { state.shown = {}; }

  // Where drawing shows, in the target's pixels.
  const PixelRegion& Visible(const PixelBuffer& buffer);
  // It shows nowhere outside of this.
  const TRect& Limits(const PixelBuffer& buffer) { return Know(buffer).limits; }
  // Calls paint(part) for each rectangle of an area that shows.
  template <class Paint>
  void ForVisible(const PixelBuffer& buffer, const TRect& area, Paint paint);

  DrawTarget* target = nullptr;  // nil for a memory context
  TPoint origin;                 // in the target's pixels
  std::optional<PixelRegion> area;
  State state;
  std::vector<State> saved;
  std::unique_ptr<PathRecorder> path;      // open: drawing adds to it instead of showing
  std::unique_ptr<PathRecorder> donePath;  // closed, not used yet

 private:
  const Shown& Know(const PixelBuffer& buffer);
  void TakeOutExcluded();
};

template <class Paint>
void DeviceContext::ForVisible(const PixelBuffer& buffer, const TRect& area, Paint paint) {
  TRect part;
  if (!IntersectRect(part, area, Know(buffer).limits)) return;
  if (!state.excluded.empty()) {
    const TRect device = Moved(part, {-origin.X, -origin.Y});
    const auto meets = [&](const TRect& rect) {
      TRect common;
      return IntersectRect(common, rect, device);
    };
    if (std::ranges::any_of(state.excluded, meets)) TakeOutExcluded();
  }
  // It may have become another just now.
  const Shown& shown = *state.shown.Get();
  const std::vector<TRect>& parts = shown.parts;
  if (parts.empty()) {
    if (IntersectRect(part, area, shown.limits)) paint(part);
    return;
  }
  // They come in rows.
  const auto below = [&](const TRect& rect) { return rect.Bottom <= area.Top; };
  for (auto one = std::ranges::partition_point(parts, below);
       one != parts.end() && one->Top < area.Bottom; ++one)
    if (IntersectRect(part, area, *one)) paint(part);
}

// Nil for a handle that is gone.
DeviceContext* FindDC(HDC dc);
// As with a region's handle (DrawTarget.h).
HDC CreateTargetDC(DrawTarget* target, TPoint origin, PixelRegion area);

// Calls draw(buffer, part) for each visible rectangle of an area in the target's pixels, then
// reports the area.
template <class Draw>
void PaintArea(DeviceContext& dc, TRect area, Draw draw) {
  DrawTarget* target = dc.Target();
  if (!target) return;
  const PixelBuffer buffer = target->Pixels();
  if (!IntersectRect(area, area, dc.Limits(buffer))) return;
  dc.ForVisible(buffer, area, [&](const TRect& part) { draw(buffer, part); });
  target->Changed(area);
}
