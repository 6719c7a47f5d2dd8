#include "TdxRibbonTabGroupsPopupWindow.h"

#include "Input.h"
#include "Regions.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonViewInfo.h"
#include "WindowPainting.h"
#include "WindowRoutines.h"

void TdxRibbonTabGroupsPopupWindow::CreateForRibbon(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  CreateForOwner(ribbon);
  AnchorControl = ribbon;
  AdjustToControls = false;
  SetCaptureFocus(false);
}

// --- Place ---

TRect TdxRibbonTabGroupsPopupWindow::GetPopupBounds() const {
  const TdxRibbonViewInfo& view = ribbon_->ViewInfo();
  TRect row = view.GetTabsRowBounds();
  MapWindowPoints(ribbon_->WindowHandle(), {}, row);
  row.Bottom -= view.GetTabsOverlap();
  const TRect work = GetDesktopWorkArea(GetMouseCursorPosition());
  const int left = std::max(row.Left, work.Left);
  const int width = std::min(row.Right, work.Right) - left;
  const int height = view.GetGroupsHeight(true);
  const bool fitsBelow = row.Bottom + height <= work.Bottom;
  return ::Bounds(left, fitsBelow ? row.Bottom : row.Top - 1 - height, width, height);
}

void TdxRibbonTabGroupsPopupWindow::CalculateSize() {
  const TRect bounds = GetPopupBounds();
  SetBounds(Left(), Top(), bounds.Width(), bounds.Height());
}
TPoint TdxRibbonTabGroupsPopupWindow::CalculatePosition() {
  const TRect bounds = GetPopupBounds();
  return {bounds.Left, bounds.Top};
}

void TdxRibbonTabGroupsPopupWindow::Resize() {
  constexpr int kRoundness = 4;
  Inherited::Resize();
  if (HandleAllocated())
    SetWindowRgn(WindowHandle(),
                 CreateRoundRectRgn(0, 0, Width() + 1, Height() + 1, kRoundness, kRoundness), true);
}

// --- The groups come and go ---

void TdxRibbonTabGroupsPopupWindow::DoShowing() {
  Inherited::DoShowing();
  if (IsDying() || !IsOpen()) return;
  TdxRibbonGroupsDockControlSite* site = ribbon_->GroupsSite();
  site->SetParent(this);
  site->SetBounds(0, 0, Width(), Height());
  TdxRibbonTab* tab = ribbon_->ActiveTab();
  if (!tab) return;
  tab->DockControl()->ViewInfo().ResetScrolling();
  tab->UpdateDockControlLayout();
}

// Who was typed in is left with it, unless the ribbon is minimized no longer.
void TdxRibbonTabGroupsPopupWindow::DoClosing() {
  Inherited::DoClosing();
  if (IsDying() || ribbon_->ShowTabGroups()) return;
  ReturnFocus(WindowHandle());
  // A field there is entered anew next time, and is told, unless it goes with the whole form.
  const TCustomForm* const form = GetParentForm(ribbon_);
  if (form && form->Visible() && !form->IsIn(csDestroying))
    SetFocusedControl(this);
  else
    DefocusControl(ribbon_->GroupsSite(), true);
}

void TdxRibbonTabGroupsPopupWindow::DoClosed() {
  const ObjectLink ribbon(ribbon_);
  TdxRibbonGroupsDockControlSite* site = ribbon_->GroupsSite();
  site->SetBounds(0, 0, 0, 0);
  site->SetParent(ribbon_);
  Inherited::DoClosed();
  if (ribbon) ribbon->Changed();
}

// Pressing the active tab again only closes it.
bool TdxRibbonTabGroupsPopupWindow::ProcessMouseHookMessage(HWND window, std::uint32_t message,
                                                            TPoint point, TShiftState shift) {
  if (window == ribbon_->WindowHandle()) {
    const TdxRibbonTab* tab = ribbon_->ViewInfo().GetTabAtPos(ribbon_->ScreenToClient(point));
    return message == WM_LBUTTONDOWN && tab && tab->Active() && !shift.Has(ssDouble);
  }
  const TCustomForm* form = GetParentForm(ribbon_);
  if (window == form->WindowHandle() || IsSameOrChildWindow(ribbon_->WindowHandle(), window))
    return false;
  bool isAllowed = true;
  ribbon_->OnTabGroupsPopupClickOutside(ribbon_, window, shift, point, isAllowed);
  return !isAllowed;
}
