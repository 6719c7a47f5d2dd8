#include "TdxRibbonGroupsDockControlSite.h"

#include "CoordinatesOf.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonController.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonTab.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

void TdxRibbonGroupsDockControlSite::CreateForRibbon(TdxCustomRibbon* ribbon) {
  ribbon_ = ribbon;
  Create(ribbon);
  SetBounds(0, 0, 0, 0);
  SetParent(ribbon);
}

TPoint TdxRibbonGroupsDockControlSite::ToRibbon(TPoint point) {
  MapWindowPoints(WindowHandle(), ribbon_->WindowHandle(), point);
  return point;
}

TRect TdxRibbonGroupsDockControlSite::GetScrollButtonBounds(RibbonPart button) {
  const TdxRibbonTab* tab = ribbon_->ActiveTab();
  if (!tab || !ribbon_->AreTabGroupsShown()) return {};
  const TdxRibbonGroupsDockControlViewInfo& groups = tab->DockControl()->ViewInfo();
  const int width = ribbon_->ViewInfo().GetScrollButtonWidth();
  const TRect client = ClientRect();
  if (button == RibbonPart::GroupsScrollLeft && groups.HasLeftScrollButton())
    return {client.Left, client.Top, client.Left + width, client.Bottom};
  if (button == RibbonPart::GroupsScrollRight && groups.HasRightScrollButton())
    return {client.Right - width, client.Top, client.Right, client.Bottom};
  return {};
}

RibbonPart TdxRibbonGroupsDockControlSite::GetScrollButtonAt(TPoint point) {
  for (const RibbonPart part : {RibbonPart::GroupsScrollLeft, RibbonPart::GroupsScrollRight})
    if (PtInRect(GetScrollButtonBounds(part), point)) return part;
  return RibbonPart::None;
}

void TdxRibbonGroupsDockControlSite::Paint() {
  if (ribbon_->IsLocked()) return;
  TcxCanvas* canvas = Canvas();
  // Shows at the round corners.
  ribbon_->RibbonSkin()->DrawRibbonBackground(canvas->CanvasHandle(), ClientRect());
  ribbon_->Painter().DrawGroupsArea(canvas->CanvasHandle(), ClientRect());
  for (const RibbonPart part : {RibbonPart::GroupsScrollLeft, RibbonPart::GroupsScrollRight})
    ribbon_->Painter().DrawButton(canvas, GetScrollButtonBounds(part), part);
  // The active tab is open below: its lower edge lies in this window.
  const TRect row = ribbon_->ViewInfo().Tabs().Bounds();
  const ScopedDC saved(canvas);
  const CoordinatesOf ofRibbon(canvas->CanvasHandle(), this, ribbon_);
  canvas->IntersectClipWithRect(row);
  ribbon_->ViewInfo().Tabs().PaintTab(canvas, ribbon_->ActiveTab());
}

// --- Input ---

// A handler may run a loop while the ribbon ends, which takes this window along last.
bool TdxRibbonGroupsDockControlSite::HasRibbon() const {
  return !IsDying() && !ribbon_->IsDying();
}

void TdxRibbonGroupsDockControlSite::MouseDown(TMouseButton button, TShiftState shift, int x,
                                               int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (HasRibbon()) ribbon_->Controller().MouseDown(button, shift, ToRibbon({x, y}));
}
void TdxRibbonGroupsDockControlSite::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (HasRibbon()) ribbon_->Controller().MouseMove(shift, ToRibbon({x, y}));
}
void TdxRibbonGroupsDockControlSite::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (HasRibbon()) ribbon_->Controller().MouseUp(button, shift, ToRibbon({x, y}));
}
void TdxRibbonGroupsDockControlSite::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  if (HasRibbon() && control == this) ribbon_->Controller().MouseLeave();
}
void TdxRibbonGroupsDockControlSite::CancelMouseOperations() {
  Inherited::CancelMouseOperations();
  if (HasRibbon()) ribbon_->Controller().CancelMode();
}
