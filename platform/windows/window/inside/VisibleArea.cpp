#include "VisibleArea.h"

#include <algorithm>
#include <array>

#include "Surface.h"

namespace {

bool Covers(const GuiWindow& window) {
  return window.Has(WS_VISIBLE) && !(window.exStyle & WS_EX_TRANSPARENT);
}

// In the client area of a window.
TRect BoundsIn(const GuiWindow& window, const PixelRegion& area) {
  TRect bounds = area.Bounds();
  OffsetRect(bounds, -window.ClientScreenOrigin());
  return bounds;
}

// Takes away what some children of one parent cover.
void Subtract(PixelRegion& area, const std::vector<GuiWindow*>& children) {
  if (children.empty()) return;
  const TPoint origin = children.front()->parent->ClientScreenOrigin();
  std::vector<TRect> covered;
  for (const GuiWindow* child : children) {
    if (!Covers(*child)) continue;
    if (child->shape) {
      area.Subtract(Outline(*child));
    } else {
      covered.push_back(child->rect);
      OffsetRect(covered.back(), origin);
    }
  }
  if (!covered.empty()) area.Subtract(PixelRegion(covered));
}

// Found for the windows that were painted last.
struct {
  struct Found {
    const GuiWindow* window = nullptr;
    PixelRegion area;
  };
  std::array<Found, 4> found;
  std::size_t next = 0;
} latest;

std::uint64_t arrangementNumber = 0;

PixelRegion FindPaintableArea(const GuiWindow& window) {
  PixelRegion area = VisibleArea(window);
  if (!window.Has(WS_CLIPCHILDREN)) return area;
  PixelRegion frame = area;
  frame.Subtract(window.ClientScreenRect());
  area.Intersect(window.ClientScreenRect());
  Subtract(area, window.ChildrenIn(BoundsIn(window, area)));
  area.Unite(frame);
  return area;
}

}  // namespace

PixelRegion Outline(const GuiWindow& window) {
  PixelRegion area(window.ScreenRect());
  if (window.shape) area.Intersect(Moved(*window.shape, window.ScreenOrigin()));
  return area;
}

PixelRegion FrameArea(const GuiWindow& window) {
  PixelRegion frame(window.ScreenRect());
  frame.Subtract(window.ClientScreenRect());
  return frame;
}

PixelRegion VisibleArea(const GuiWindow& window) {
  if (!window.IsShown()) return {};
  PixelRegion area = Outline(window);
  const GuiWindow* child = &window;
  for (; !child->IsTopLevel(); child = child->parent) {
    const GuiWindow& parent = *child->parent;
    area.Intersect(parent.ClientScreenRect());
    if (area.IsEmpty()) return area;
    Subtract(area, child->SiblingsAbove(BoundsIn(parent, area)));
    if (parent.shape) area.Intersect(Outline(parent));
  }
  if (!child->surface) return {};
  area.Intersect(child->surface->Area());
  return area;
}

void ArrangementChanged() {
  ++arrangementNumber;
  for (auto& found : latest.found) found.window = nullptr;
}

std::uint64_t ArrangementNumber() {
  return arrangementNumber;
}

PixelRegion PaintableArea(const GuiWindow& window, bool clientOnly) {
  auto found = std::ranges::find(latest.found, &window, &decltype(latest)::Found::window);
  if (found == latest.found.end()) {
    found = latest.found.begin() + latest.next;
    latest.next = (latest.next + 1) % latest.found.size();
    *found = {&window, FindPaintableArea(window)};
  }
  PixelRegion area = found->area;
  if (clientOnly) area.Intersect(window.ClientScreenRect());
  return area;
}

bool SharesPixels(const GuiWindow& window) {
  const auto seeThrough = [](const GuiWindow* one) {
    return one->exStyle & WS_EX_TRANSPARENT && one->Has(WS_VISIBLE);
  };
  for (const GuiWindow* child = &window; !child->IsTopLevel(); child = child->parent) {
    if (seeThrough(child)) return true;
    const TRect& client = child->parent->client;
    TRect seen;
    IntersectRect(seen, child->rect, {0, 0, client.Width(), client.Height()});
    if (std::ranges::any_of(child->SiblingsAbove(seen), seeThrough)) return true;
  }
  return false;
}

PixelRegion OwnPixels(const GuiWindow& window) {
  if (SharesPixels(window)) return {};
  PixelRegion area = PaintableArea(window, true);
  std::vector<TRect> others;
  for (const GuiWindow* child : window.children)
    if (child->Has(WS_VISIBLE)) others.push_back(child->ScreenRect());
  area.Subtract(PixelRegion(others));
  return area;
}
