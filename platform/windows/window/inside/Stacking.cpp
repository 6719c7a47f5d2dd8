#include "Stacking.h"

#include <algorithm>

#include "Desktop.h"
#include "Placement.h"
#include "Surface.h"

namespace {

bool IsTopmost(const GuiWindow& window) {
  for (const GuiWindow* one = &window; one; one = one->owner)
    if (one->exStyle & WS_EX_TOPMOST) return true;
  return false;
}

bool IsOwnedBy(const GuiWindow& window, const GuiWindow& owner) {
  for (const GuiWindow* one = window.owner; one; one = one->owner)
    if (one == &owner) return true;
  return false;
}

void Insert(std::vector<GuiWindow*>& order, GuiWindow& window, std::size_t index) {
  std::erase(order, &window);
  order.insert(order.begin() + static_cast<std::ptrdiff_t>(std::min(index, order.size())), &window);
}

// Moves what stands in the wrong place for its owner or for being topmost; the rest keeps its
// order.
void Settle(std::vector<GuiWindow*>& order) {
  std::ranges::stable_partition(order, [](const GuiWindow* window) { return IsTopmost(*window); });
  for (std::size_t i = 0; i < order.size(); ++i) {
    std::size_t lowest = i;
    for (std::size_t below = i + 1; below < order.size(); ++below)
      if (IsOwnedBy(*order[below], *order[i])) lowest = below;
    if (lowest == i) continue;
    std::rotate(order.begin() + static_cast<std::ptrdiff_t>(i),
                order.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                order.begin() + static_cast<std::ptrdiff_t>(lowest) + 1);
    --i;
  }
}

bool IsWaitingPopup(const GuiWindow& window) {
  return window.Has(WS_DISABLED) && window.surface && window.surface->Kind().hearsOutside;
}

// The display raises from below whatever is not above the same windows as before.
void TellDisplay(const std::vector<GuiWindow*>& before, const std::vector<GuiWindow*>& after) {
  DisplayDevice* const display = GetDisplay();
  if (!display) return;
  std::size_t same = 0;
  while (same < after.size() && before[before.size() - 1 - same] == after[after.size() - 1 - same])
    ++same;
  for (std::size_t i = after.size() - same; i-- > 0;)
    if (after[i]->surface && !IsWaitingPopup(*after[i])) display->Raise(after[i]->surface->Id());
}

}  // namespace

void StackAfter(GuiWindow& window, HWND after) {
  std::vector<GuiWindow*>& order = window.parent->children;
  if (after == HWND_TOPMOST) window.exStyle |= WS_EX_TOPMOST;
  if (after == HWND_NOTOPMOST) window.exStyle &= ~WS_EX_TOPMOST;
  if ((after == HWND_TOPMOST || after == HWND_NOTOPMOST) && window.surface) UpdateSurface(window);
  std::size_t index = 0;
  if (after == HWND_BOTTOM) {
    index = order.size();
  } else if (GuiWindow* above = WindowOf(after)) {
    if (above == &window) return;
    const auto place = std::ranges::find(order, above);
    if (place == order.end()) return;
    index = static_cast<std::size_t>(place - order.begin());
    if (std::ranges::find(order, &window) > place) ++index;
  }
  if (!window.IsTopLevel()) {
    if (order[0] == &window && index == 0) return;
    Insert(order, window, index);
    window.parent->OrderChanged();
    return;
  }
  const std::vector<GuiWindow*> before = order;
  Insert(order, window, index);
  Settle(order);
  if (before != order) TellDisplay(before, order);
}

void RaiseFamily(GuiWindow& window) {
  if (window.owner) RaiseFamily(*window.owner);
  StackAfter(window, HWND_TOP);
}

void StackByEnabled(GuiWindow& window) {
  DisplayDevice* const display = GetDisplay();
  if (!display || !window.surface || !window.surface->Kind().hearsOutside) return;
  const DeviceWindow id = window.surface->Id();
  IsWaitingPopup(window) ? display->Lower(id) : display->Raise(id);
}

GuiWindow* WindowOfDevice(DeviceWindow id) {
  for (GuiWindow* window : DesktopWindow().children)
    if (window->surface && window->surface->Id() == id && id != 0) return window;
  return nullptr;
}
