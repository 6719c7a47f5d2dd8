#include "BarDragging.h"

#include <algorithm>

#include "BarLookups.h"
#include "FollowMouse.h"
#include "Guards.h"
#include "Input.h"
#include "Numbers.h"
#include "TcxTimer.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "TdxBars.h"
#include "TdxDockControl.h"

void BarDragging::Create(TdxBars* bars) {
  bars_ = bars;
  restTimer_ = NewWaitingTimer(TNotifyEvent::Of<&BarDragging::RestedOverDock>(this));
}

void BarDragging::Destroy() {
  Free(restTimer_);
}

void BarDragging::Drag(TdxBarControl* control, TPoint mouse) {
  if (bar_ || (control->IsDocked() && !control->CanDock())) return;
  const ObjectLink bar(control->Bar());
  CloseActiveBarControl();
  if (!bar || !bar->Control()) return;
  // Else its floating bars are hidden.
  const HWND holder = bars_->BarManager()->OwnerControl()->WindowHandle();
  SetActiveWindow(GetTopLevelWindow(holder));
  if (!bar || !bar->Control()) return;
  const TRect window = GetWindowRect(bar->Control()->WindowHandle());
  grip_ = {mouse.X - window.Left, mouse.Y - window.Top};
  bar_ = bar;
  const TdxBar::Home home = bar->GetHome();
  const ObjectLink dock(bar->EffectiveDockControl());
  bool hasMoved = false;
  const ScopeExit ended([&] {
    // What it has only passed is not its home.
    if (bar && !bar->IsDocked()) bar->SetHome(home);
    if (hasMoved && bar && bar->Control()) bar->Control()->StorePlace();
    bar_ = nullptr;
    if (restTimer_) restTimer_->SetEnabled(false);
  });
  // The form holds the mouse: the bar gets another window in each dock.
  const bool isDropped = FollowMouseUntilReleased(holder, [&](TPoint point) {
    if (!hasMoved && point != mouse) {
      hasMoved = true;
      if (IsBarThere() && dock) dock->StoreColumnPositions();
    }
    if (hasMoved && IsBarThere()) Follow(point);
    return IsBarThere();
  });
  if (hasMoved && !isDropped && IsBarThere()) TakeBack(home, dock.Get(), {window.Left, window.Top});
}

void BarDragging::TakeBack(const TdxBar::Home& home, TdxDockControl* dock, TPoint corner) {
  const ObjectLink target(dock);
  if (bar_->IsDocked()) bar_->ApplyDocking(dsNone, nullptr);
  if (!IsBarThere()) return;
  bar_->SetHome(home);
  if (target) {
    bar_->ApplyDocking(target->DockingStyle(), target.Get());
    // Its neighbour had the row to itself meanwhile.
    if (bar_ && bar_->DockRow()) bar_->DockRow()->UpdateOneOnRow();
    return;
  }
  TdxBarControl* control = bar_->Control();
  control->SetBounds(corner.X, corner.Y, control->Width(), control->Height());
}

bool BarDragging::IsBarThere() const {
  return bar_ && bar_->Control();
}

void BarDragging::Follow(TPoint mouse) {
  restTimer_->SetEnabled(false);
  TdxDockControl* dock = GetKeyState(VK_CONTROL) < 0 ? nullptr : FindDock(bar_.Get(), mouse);
  if (!IsBarThere()) return;
  if (dock && bar_->IsDocked()) return MoveInDock(dock, mouse);
  if (dock) {
    restTimer_->SetInterval(std::max(bars_->BarManager()->WaitForDockingTime(), 1));
    restTimer_->SetEnabled(true);
  }
  Float(mouse);
}

void BarDragging::RestedOverDock(TObject*) {
  restTimer_->SetEnabled(false);
  const TPoint mouse = GetCursorPos();
  TdxDockControl* dock = IsBarThere() ? FindDock(bar_.Get(), mouse) : nullptr;
  if (IsBarThere() && dock) MoveInDock(dock, mouse);
}

void BarDragging::MoveInDock(TdxDockControl* dock, TPoint mouse) {
  const bool isNewDock = dock != bar_->EffectiveDockControl();
  if (isNewDock) {
    dock->StoreColumnPositions();
    bar_->ApplyDocking(dock->DockingStyle(), dock);
  }
  if (!IsBarThere() || bar_->EffectiveDockControl() != dock) return;
  TdxBarControl* control = bar_->Control();
  if (isNewDock)
    grip_ = {std::min(grip_.X, control->Width() - 1), std::min(grip_.Y, control->Height() - 1)};
  const bool isNewRow = dock->MoveBarControl(control, mouse - grip_);
  if (!isNewDock && !isNewRow) return;
  // Rows may have closed up: the next row is as far from here as from any other.
  const TRect window = GetWindowRect(control->WindowHandle());
  dock->IsVertical() ? grip_.X = mouse.X - window.Left : grip_.Y = mouse.Y - window.Top;
}

void BarDragging::Float(TPoint mouse) {
  TdxBarControl* control = bar_->Control();
  if (bar_->IsDocked()) {
    if (!bars_->BarManager()->CanDocking(bar_.Get(), dsNone, nullptr) || !bar_ ||
        bar_->Control() != control)
      return;
    // The mouse holds the caption as far along it as it held the bar.
    const TSize docked{control->Width(), control->Height()};
    const TSize size = control->CalcSizeForStyle(dsNone);
    const TRect frame = control->NonClientOffsets(dsNone);
    const int along = control->IsRealVertical() ? MulDiv(grip_.Y, size.cx, docked.cy)
                                                : MulDiv(grip_.X, size.cx, docked.cx);
    grip_ = {std::clamp(along, frame.Left, std::max(size.cx - frame.Right - 1, frame.Left)),
             frame.Top * 2 / 3};
    bar_->SetFloatLeft(mouse.X - grip_.X);
    bar_->SetFloatTop(mouse.Y - grip_.Y);
    bar_->ApplyDocking(dsNone, nullptr);
    return;
  }
  control->SetBounds(mouse.X - grip_.X, mouse.Y - grip_.Y, control->Width(), control->Height());
}

TdxDockControl* BarDragging::FindDock(TdxBar* bar, TPoint mouse) const {
  TdxBarManager* manager = bars_->BarManager();
  const auto isNear = [mouse](TdxDockControl* dock, int distance) {
    // One on a page that is not open lies behind what people see.
    if (!dock->HandleAllocated() || !IsWindowVisible(dock->WindowHandle())) return false;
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
