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

// Moves what stands in the wrong place for its owner or for being topmost; the rest keeps its
// order.
void Settle(std::vector<GuiWindow*>& order) {
  std::ranges::stable_partition(order, [](const GuiWindow* window) { return !IsTopmost(*window); });
  for (auto at = order.end(); at != order.begin();) {
    const auto owner = std::prev(at);
    const auto lowest = std::find_if(
        order.begin(), owner, [&](const GuiWindow* window) { return IsOwnedBy(*window, **owner); });
    std::rotate(lowest, owner, at);
    if (lowest == owner) --at;
  }
}

bool IsWaitingPopup(const GuiWindow& window) {
  return window.Has(WS_DISABLED) && window.surface && window.surface->Kind().hearsOutside;
}

// The display raises from below whatever is not above the same windows as before.
void TellDisplay(const std::vector<GuiWindow*>& before, const std::vector<GuiWindow*>& after) {
  DisplayDevice* const display = GetDisplay();
  if (!display) return;
  for (auto at = std::ranges::mismatch(before, after).in2; at != after.end(); ++at)
    if ((*at)->surface && !IsWaitingPopup(**at)) display->Raise((*at)->surface->Id());
}

}  // namespace

void StackAfter(GuiWindow& window, HWND after) {
  if (after == HWND_TOPMOST) window.exStyle |= WS_EX_TOPMOST;
  if (after == HWND_NOTOPMOST) window.exStyle &= ~WS_EX_TOPMOST;
  if ((after == HWND_TOPMOST || after == HWND_NOTOPMOST) && window.surface) UpdateSurface(window);
  // Window managers put what is no longer topmost behind the others.
  if (after == HWND_NOTOPMOST && window.surface) GetDisplay()->Raise(window.surface->Id());
  const GuiWindow* const above = WindowOf(after);
  const bool toTop = !above && after != HWND_BOTTOM;
  const std::vector<GuiWindow*>& present = window.parent->children;
  if (above == &window || (toTop && !window.IsTopLevel() && present.back() == &window)) return;
  std::vector<GuiWindow*> order = present;
  std::erase(order, &window);
  const auto place = above ? std::ranges::find(order, above) : toTop ? order.end() : order.begin();
  if (above && place == order.end()) return;
  order.insert(place, &window);
  if (window.IsTopLevel()) Settle(order);
  if (order == present) return;
  const std::vector<GuiWindow*> before = present;
  window.parent->Reorder(std::move(order));
  if (window.IsTopLevel()) TellDisplay(before, present);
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
