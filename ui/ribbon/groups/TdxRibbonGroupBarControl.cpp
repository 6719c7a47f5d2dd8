#include "TdxRibbonGroupBarControl.h"

#include "CoordinatesOf.h"
#include "Store.h"
#include "TdxBar.h"
#include "TdxBarItemControl.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupBarControlViewInfo.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonTab.h"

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

void TdxRibbonGroupBarControl::DrawBarParentBackground(HDC dc) {
  TdxRibbonGroupsDockControlSite* site = ribbon_->GroupsSite();
  const CoordinatesOf ofSite(dc, this, site);
  ribbon_->Painter().DrawGroupsArea(dc, site->ClientRect());
}
