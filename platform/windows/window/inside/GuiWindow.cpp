#include "GuiWindow.h"

#include <algorithm>
#include <ranges>

#include "Surface.h"
#include "VisibleArea.h"

namespace {

HandleTable<GuiWindow>* windows = nullptr;  // since the first one, and for ever

}  // namespace

void GuiWindow::Create() {
  if (!windows) windows = new HandleTable<GuiWindow>;
  handle = HWND(windows->Add(this));
}

void GuiWindow::Destroy() {
  windows->Remove(handle.Value());
  surface.reset();
  object.reset();
}

void GuiWindow::Attach(GuiWindow& newParent) {
  parent = &newParent;
  std::vector<GuiWindow*>& siblings = parent->children;
  place_ = siblings.empty() ? 0 : siblings.back()->place_ + 1;
  siblings.push_back(this);
  if (parent->map_) parent->map_->Add(this, rect);
  ArrangementChanged();
}

void GuiWindow::Detach() {
  std::vector<GuiWindow*>& siblings = parent->children;
  const auto at = std::ranges::lower_bound(siblings, place_, {}, &GuiWindow::place_);
  parent->paintedChildren =
      std::min(parent->paintedChildren, static_cast<int>(at - siblings.begin()));
  siblings.erase(at);
  if (parent->map_) parent->map_->Remove(this, rect);
  ArrangementChanged();
}

void GuiWindow::MoveTo(const TRect& newRect) {
  ChildMap* const map = parent ? parent->map_.get() : nullptr;
  if (map) map->Remove(this, rect);
  rect = newRect;
  if (map) map->Add(this, rect);
  ArrangementChanged();
}

void GuiWindow::Reorder(std::vector<GuiWindow*> order) {
  children = std::move(order);
  for (std::size_t i = 0; i < children.size(); ++i) children[i]->place_ = static_cast<int>(i);
  paintedChildren = 0;
  ArrangementChanged();
}

std::vector<GuiWindow*> GuiWindow::ChildrenIn(const TRect& area) const {
  constexpr std::size_t kFew = 16;
  if (children.size() <= kFew) {
    std::vector<GuiWindow*> found;
    TRect common;
    for (GuiWindow* child : std::views::reverse(children))
      if (IntersectRect(common, child->rect, area)) found.push_back(child);
    return found;
  }
  if (!map_) {
    map_ = std::make_unique<ChildMap>();
    for (GuiWindow* child : children) map_->Add(child, child->rect);
  }
  std::vector<GuiWindow*> found = map_->In(area);
  std::ranges::sort(found, std::greater(), &GuiWindow::place_);
  return found;
}

std::vector<GuiWindow*> GuiWindow::SiblingsAbove(const TRect& area) const {
  if (parent->children.empty() || parent->children.back() == this) return {};
  std::vector<GuiWindow*> found = parent->ChildrenIn(area);
  std::erase_if(found, [this](const GuiWindow* one) { return one->place_ <= place_; });
  return found;
}

GuiWindow* WindowOf(HWND window) {
  return windows ? windows->Find(window.Value()) : nullptr;
}

GuiWindow& DesktopWindow() {
  static GuiWindow* const desktop = [] {
    GuiWindow* window = New<GuiWindow>();
    window->style = WS_VISIBLE | WS_CLIPCHILDREN;
    return window;
  }();
  return *desktop;
}

GuiWindow::ScrollBar& GuiWindow::Bar(ScrollBarId id) {
  if (!bars_) bars_ = std::make_unique<std::array<ScrollBar, 2>>();
  return (*bars_)[id];
}

const GuiWindow::ScrollBar& GuiWindow::Bar(ScrollBarId id) const {
  static constexpr ScrollBar kUnused;
  return bars_ ? (*bars_)[id] : kUnused;
}

bool GuiWindow::IsShown() const {
  for (const GuiWindow* window = this; !window->IsDesktop(); window = window->parent)
    if (!window->Has(WS_VISIBLE) || window->redrawOff) return false;
  return true;
}

bool GuiWindow::IsInside(const GuiWindow* ancestor) const {
  const GuiWindow* window = this;
  while (window && window != ancestor) window = window->parent;
  return window != nullptr;
}

GuiWindow* GuiWindow::TopLevel() {
  GuiWindow* window = this;
  while (!window->IsDesktop() && !window->IsTopLevel()) window = window->parent;
  return window;
}

TPoint GuiWindow::ScreenOrigin() const {
  if (IsDesktop()) return {};
  return parent->ClientScreenOrigin() + TPoint{rect.Left, rect.Top};
}

TPoint GuiWindow::ClientScreenOrigin() const {
  return ScreenOrigin() + TPoint{client.Left, client.Top};
}

TRect GuiWindow::ScreenRect() const {
  const TPoint origin = ScreenOrigin();
  return Bounds(origin.X, origin.Y, rect.Width(), rect.Height());
}

TRect GuiWindow::ClientScreenRect() const {
  TRect area = client;
  OffsetRect(area, ScreenOrigin());
  return area;
}
