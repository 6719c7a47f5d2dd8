#include "Surface.h"

#include <cstring>
#include <vector>

namespace {

std::int64_t Size(const TRect& r) {
  return std::int64_t{r.Width()} * r.Height();
}

// Copies a rectangle to itself, moved; the rows in the order in which none is lost.
void MoveRect(const PixelBuffer& buffer, const TRect& to, TPoint by) {
  const std::size_t bytes = static_cast<std::size_t>(to.Width()) * 4;
  for (int i = 0; i < to.Height(); ++i) {
    const int y = by.Y > 0 ? to.Bottom - 1 - i : to.Top + i;
    std::uint32_t* row = buffer.pixels + std::ptrdiff_t{y} * buffer.stride + to.Left;
    std::memmove(row, row - std::ptrdiff_t{by.Y} * buffer.stride - by.X, bytes);
  }
}

}  // namespace

Surface::Surface(DisplayDevice& display, const DeviceWindowKind& kind, const TRect& area)
    : display_(display), kind_(kind), area_(area), id_(display.MakeWindow(kind, area)) {}

Surface::~Surface() {
  display_.EndWindow(id_);
}

void Surface::SetKind(const DeviceWindowKind& kind) {
  kind_ = kind;
  display_.SetKind(id_, kind);
}

void Surface::SetArea(const TRect& area) {
  if (area == area_) return;
  area_ = area;
  display_.SetBounds(id_, area);
}

void Surface::Changed(const TRect& area) {
  TRect both;
  UnionRect(both, recent_, area);
  if (both == recent_) return;
  if (!recent_.IsEmpty() && Size(both) > 2 * (Size(recent_) + Size(area))) {
    changed_.Unite(recent_);
    both = area;
  }
  recent_ = both;
}

void Surface::Changed(const PixelRegion& screenArea) {
  const PixelRegion area = Moved(screenArea, -Corner());
  if (area.Count() == 1) return Changed(area.Bounds());
  changed_.Unite(area);
}

void Surface::MovePixels(const PixelRegion& destination, TPoint by) {
  if (destination.IsEmpty() || by == TPoint()) return;
  const PixelBuffer buffer = Pixels();
  // Source and destination both have to exist.
  TRect whole{0, 0, buffer.width, buffer.height};
  TRect target = whole;
  OffsetRect(target, by);
  IntersectRect(target, target, whole);
  PixelRegion area = Moved(destination, -Corner());
  area.Intersect(target);
  if (area.IsEmpty()) return;
  const TRect bounds = area.Bounds();
  if (area.Count() == 1) {
    MoveRect(buffer, bounds, by);
  } else {
    // Pieces may lie where others come from.
    const int width = bounds.Width();
    std::vector<std::uint32_t> copy(static_cast<std::size_t>(Size(bounds)));
    const auto at = [&](int x, int y) {
      return std::ptrdiff_t{y - bounds.Top} * width + x - bounds.Left;
    };
    for (const bool back : {false, true})
      for (int i = 0; i < area.Count(); ++i) {
        const TRect r = area.Rect(i);
        for (int y = r.Top; y < r.Bottom; ++y) {
          std::uint32_t* kept = copy.data() + at(r.Left, y);
          std::uint32_t* row = buffer.pixels + std::ptrdiff_t{y} * buffer.stride + r.Left;
          const std::size_t bytes = static_cast<std::size_t>(r.Width()) * 4;
          if (back)
            std::memcpy(row, kept, bytes);
          else
            std::memcpy(kept, row - std::ptrdiff_t{by.Y} * buffer.stride - by.X, bytes);
        }
      }
  }
  changed_.Unite(area);
}

void Surface::Present(const PixelRegion& unpainted) {
  if (!recent_.IsEmpty()) changed_.Unite(recent_);
  recent_ = {};
  PixelRegion ready = changed_;
  const PixelRegion waiting = Moved(unpainted, -Corner());
  ready.Subtract(waiting);
  ready.Intersect(TRect{0, 0, area_.Width(), area_.Height()});
  changed_.Intersect(waiting);
  if (ready.IsEmpty()) return;
  std::vector<TRect> areas;
  for (int i = 0; i < ready.Count(); ++i) areas.push_back(ready.Rect(i));
  display_.Present(id_, areas);
}
