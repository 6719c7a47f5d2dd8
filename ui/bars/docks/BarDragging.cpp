#include "BarDragging.h"

#include <algorithm>

#include "BarLookups.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarManager.h"
#include "TdxBars.h"
#include "TdxDockControl.h"

TdxBarControl* BarDragging::MovingControl() const {
  return bar_ ? bar_->Control() : nullptr;
}

void BarDragging::Drag(TdxBarControl* control, TPoint mouse) {
  if (bar_ || !control->CanDock()) return;
  const Alive alive(this);
  const ObjectLink bar(control->Bar());
  CloseActiveBarControl();
  if (!alive || !bar || !bar->Control()) return;
  const TRect window = GetWindowRect(bar->Control()->WindowHandle());
  grip_ = {mouse.X - window.Left, mouse.Y - window.Top};
  bar_ = bar;
  const ScopeExit ended([this] { bar_ = nullptr; });
  const ScopedCount dragging(GetBarDesignController()->DragCount());
  // The bar gets a new window in each dock.
  const HWND holder = bars_->BarManager()->OwnerControl()->WindowHandle();
  SetCapture(holder);
  const ScopeExit released([holder] {
    if (GetCapture() == holder) ReleaseCapture();
  });
  while (alive && bar && GetCapture() == holder) {
    TMsg message;
    const int got = GetMessage(message);
    if (got == 0) PostQuitMessage(static_cast<int>(message.WParam));
    if (got <= 0 || message.Message == WM_LBUTTONUP) break;
    if (message.Message == WM_KEYDOWN && message.WParam == VK_ESCAPE) break;
    if (message.Message == WM_MOUSEMOVE) {
      Follow(message.Point);
    } else if (message.Message < WM_KEYFIRST || message.Message > WM_KEYLAST) {
      TranslateMessage(message);
      DispatchMessage(message);
    }
  }
}

void BarDragging::Follow(TPoint mouse) {
  const Alive alive(this);
  const ObjectLink bar(bar_);
  TdxDockControl* dock = FindDock(bar.Get(), mouse);
  if (!alive || !bar || !dock) return;
  const bool isNewDock = dock != bar->EffectiveDockControl();
  if (isNewDock) bar->ApplyDocking(dock->DockingStyle(), dock);
  if (!alive || !bar || !bar->Control() || bar->EffectiveDockControl() != dock) return;
  TdxBarControl* control = bar->Control();
  if (isNewDock)
    grip_ = {std::min(grip_.X, control->Width() - 1), std::min(grip_.Y, control->Height() - 1)};
  const bool isNewRow = dock->MoveBarControl(control, {mouse.X - grip_.X, mouse.Y - grip_.Y});
  if (!isNewDock && !isNewRow) return;
  // Rows may have closed up: the next row is as far from here as from any other.
  const TRect window = GetWindowRect(control->WindowHandle());
  dock->IsVertical() ? grip_.X = mouse.X - window.Left : grip_.Y = mouse.Y - window.Top;
}

TdxDockControl* BarDragging::FindDock(TdxBar* bar, TPoint mouse) const {
  TdxBarManager* manager = bars_->BarManager();
  const auto isNear = [mouse](TdxDockControl* dock, int distance) {
    if (!dock->HandleAllocated()) return false;
    TRect zone = GetWindowRect(dock->WindowHandle());
    InflateRect(zone, distance, distance);
    return PtInRect(zone, mouse);
  };
  TdxDockControl* present = bar->EffectiveDockControl();
  std::vector<TdxDockControl*> docks;
  for (const TdxBarDockingStyle style : {dsLeft, dsRight, dsTop, dsBottom})
    for (TdxDockControl* dock : manager->DockControls())
      if (dock->DockingStyle() == style) docks.push_back(dock);
  const auto below = std::ranges::find_if(docks, [&](auto* dock) { return isNear(dock, 0); });
  TdxDockControl* found = below == docks.end() ? nullptr : *below;
  if (!found && present && isNear(present, TdxBars::kDockingZoneSize)) found = present;
  if (!found) {
    const auto next = std::ranges::find_if(
        docks, [&](auto* dock) { return isNear(dock, TdxBars::kDockingZoneSize); });
    if (next != docks.end()) found = *next;
  }
  if (!found || found == present) return found;
  const ObjectLink wanted(found);
  const bool can =
      found->CanDockBar(bar->Control()) && manager->CanDocking(bar, found->DockingStyle(), found);
  return can ? wanted.Get() : nullptr;
}
