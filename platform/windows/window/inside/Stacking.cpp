#include "Stacking.h"

#include <algorithm>

#include "Activation.h"
#include "Desktop.h"
#include "Placement.h"
#include "Store.h"
#include "Surface.h"
#include "VisibleArea.h"

namespace {

bool IsTopmost(const GuiWindow& window) {
  for (const GuiWindow* one = &window; one; one = one->owner)
    if (one->exStyle & WS_EX_TOPMOST) return true;
  return false;
}

// Moves what stands in the wrong place for its owner or for being topmost; the rest keeps its
// order. What is owned follows its owner up.
void Settle(std::vector<GuiWindow*>& order) {
  std::ranges::stable_partition(order, [](const GuiWindow* window) { return !IsTopmost(*window); });
  for (auto at = order.end(); at != order.begin();) {
    const GuiWindow& window = **--at;
    auto owner = std::prev(order.end());
    while (owner != at && !IsOwnedBy(window, **owner)) --owner;
    std::rotate(at, at + 1, owner + 1);
  }
}

bool IsWaitingPopup(const GuiWindow& window) {
  return window.Has(WS_DISABLED) && window.surface && window.surface->Kind().hearsOutside;
}

PixelRegion FindCovered(const GuiWindow& popup) {
  PixelRegion covered;
  const std::vector<GuiWindow*>& order = DesktopWindow().children;
  for (auto at = std::ranges::find(order, &popup); at != order.end(); ++at) {
    const GuiWindow& above = **at;
    const bool isManaged = above.surface && !above.surface->Kind().popup;
    if (isManaged && above.Has(WS_VISIBLE) && !above.Has(WS_MINIMIZE)) covered.Unite(above.rect);
  }
  covered.Intersect(popup.surface->Area());
  return Moved(covered, -popup.surface->Corner());
}

// The display raises the lowest window that has passed another, and all above it. No more: window
// managers may activate what is raised.
void TellDisplay(const std::vector<GuiWindow*>& before, const std::vector<GuiWindow*>& after,
                 bool popupsOnly) {
  DisplayDevice* const display = GetDisplay();
  if (!display) return;
  auto at = after.begin();
  for (auto place = before.begin(); at != after.end(); ++at) {
    place = std::find(place, before.end(), *at);
    if (place == before.end()) break;
  }
  for (; at != after.end(); ++at) {
    const Surface* const surface = (*at)->surface.get();
    if (!surface || IsWaitingPopup(**at) || (!surface->Kind().popup && popupsOnly)) continue;
    ComesUp(**at);
    display->Raise(surface->Id());
  }
}

void Stack(GuiWindow& window, HWND after, bool isActivated) {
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
  // One that is new, and a popup, is on top at once: only other popups must pass it.
  const bool isOnTop = !window.surface || window.surface->Kind().popup;
  if (window.IsTopLevel()) TellDisplay(before, present, isActivated || isOnTop);
}

}  // namespace

bool IsOwnedBy(const GuiWindow& window, const GuiWindow& owner) {
  for (const GuiWindow* one = window.owner; one; one = one->owner)
    if (one == &owner) return true;
  return false;
}

void StackAfter(GuiWindow& window, HWND after) {
  if (after == HWND_TOPMOST) window.exStyle |= WS_EX_TOPMOST;
  if (after == HWND_NOTOPMOST) window.exStyle &= ~WS_EX_TOPMOST;
  if ((after == HWND_TOPMOST || after == HWND_NOTOPMOST) && window.surface) UpdateSurface(window);
  Stack(window, after, false);
}

void RaiseFamily(GuiWindow& window) {
  if (window.owner) RaiseFamily(*window.owner);
  Stack(window, HWND_TOP, true);
}

void StackByEnabled(GuiWindow& window) {
  DisplayDevice* const display = GetDisplay();
  if (!display || !window.surface || !window.surface->Kind().hearsOutside) return;
  const DeviceWindow id = window.surface->Id();
  IsWaitingPopup(window) ? display->Lower(id) : display->Raise(id);
}

void CutOutWhatIsCovered() {
  static std::uint64_t known = 0;
  if (!Store(known, ArrangementNumber())) return;
  for (GuiWindow* window : DesktopWindow().children) {
    if (!window->surface || !window->surface->Kind().popup) continue;
    PixelRegion covered = IsTopmost(*window) ? PixelRegion() : FindCovered(*window);
    if (covered == window->surface->Covered()) continue;
    window->surface->SetCovered(std::move(covered));
    TellShape(*window);
  }
}

GuiWindow* WindowOfDevice(DeviceWindow id) {
  for (GuiWindow* window : DesktopWindow().children)
    if (window->surface && window->surface->Id() == id && id != 0) return window;
  return nullptr;
}
