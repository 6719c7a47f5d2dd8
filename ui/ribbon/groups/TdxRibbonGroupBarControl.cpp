#include "TdxRibbonGroupBarControl.h"

#include "CoordinatesOf.h"
#include "Input.h"
#include "Store.h"
#include "TdxBar.h"
#include "TdxBarItemControl.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonCollapsedGroupPopupBarControl.h"
#include "TdxRibbonGroupBarControlViewInfo.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonTab.h"
#include "WindowRoutines.h"

void TdxRibbonGroupBarControl::CreateForBar(TComponent* manager, TdxBar* bar) {
  if (auto* dock = Cast<TdxRibbonGroupsDockControl>(bar->DockControl())) ribbon_ = dock->Ribbon();
  Inherited::CreateForBar(manager, bar);
}

ClassRef<TCustomdxBarControlViewInfo> TdxRibbonGroupBarControl::ViewInfoClass() {
  return TdxRibbonGroupBarControlViewInfo::Class();
}
TdxRibbonGroupBarControlViewInfo& TdxRibbonGroupBarControl::GroupViewInfo() const {
  return *static_cast<TdxRibbonGroupBarControlViewInfo*>(ViewInfo());
}
bool TdxRibbonGroupBarControl::IsCollapsed() const {
  return GroupViewInfo().IsCollapsed();
}

bool TdxRibbonGroupBarControl::NoteCollapsed() {
  return Store(wasCollapsed_, IsCollapsed());
}

TdxRibbonTabGroup* TdxRibbonGroupBarControl::FindTabGroup() const {
  const auto* dock = Cast<TdxRibbonGroupsDockControl>(Bar()->DockControl());
  return dock ? dock->Tab()->Groups()->FindByToolBar(Bar()) : nullptr;
}

TdxBarItemViewLevel TdxRibbonGroupBarControl::GetItemControlViewLevel(TdxBarItemControl* control) {
  return control->ViewInfo()->GetViewLevel();
}

TRect TdxRibbonGroupBarControl::NonClientOffsets(TdxBarDockingStyle style) {
  return IsCollapsed() ? TRect() : Inherited::NonClientOffsets(style);
}

bool TdxRibbonGroupBarControl::IsMouseOverCaptionArea() {
  if (!IsCollapsed()) return Inherited::IsMouseOverCaptionArea();
  return HandleAllocated() && PtInRect(GetWindowRect(WindowHandle()), GetMouseCursorPosition());
}

// --- A collapsed group ---

ClassRef<TdxBarControl> TdxRibbonGroupBarControl::QuickControlClass() {
  return TdxRibbonCollapsedGroupPopupBarControl::Class();
}

void TdxRibbonGroupBarControl::SetMarkState(TdxBarMarkState value) {
  if (value == MarkState() || IsCustomizing()) return;
  const Alive alive(this);
  const bool wasOpen = MarkState() == msDropped;
  TCustomdxBarControl::SetMarkState(value);
  Invalidate();
  if (wasOpen && Is<TdxRibbonCollapsedGroupPopupBarControl>(ChildBar())) ChildBar()->HideControl();
  if (!alive || value != msDropped) return;
  auto* popup = static_cast<TdxRibbonCollapsedGroupPopupBarControl*>(QuickControlClass().New(
      &TdxBarControl::CreateForPopup, static_cast<TCustomdxBarControl*>(this), Bar()));
  SetChildBar(popup);
  popup->Popup();
}

// A minimized ribbon shows its groups until a command is chosen.
void TdxRibbonGroupBarControl::CloseUp() {
  const ObjectLink ribbon(ribbon_);
  Inherited::CloseUp();
  if (ribbon) ribbon->CloseTabGroupsPopup();
}

// --- Painting ---

void TdxRibbonGroupBarControl::Paint() {
  IsCollapsed() ? ribbon_->GroupsPainter()->DrawCollapsedGroup(this, BarCanvas())
                : Inherited::Paint();
}

void TdxRibbonGroupBarControl::DrawBarParentBackground(HDC dc) {
  TdxRibbonGroupsDockControlSite* site = ribbon_->GroupsSite();
  const CoordinatesOf ofSite(dc, this, site);
  ribbon_->Painter().DrawGroupsArea(dc, site->ClientRect());
}
