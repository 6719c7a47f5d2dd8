#include "TdxRibbonQuickAccessBarControl.h"

#include "CoordinatesOf.h"
#include "TdxBar.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonViewInfo.h"

TdxCustomRibbon* TdxRibbonQuickAccessBarControl::GetRibbon() {
  auto* dock = Cast<TdxRibbonQuickAccessDockControl>(Bar()->DockControl());
  return dock ? dock->Ribbon() : nullptr;
}

TSize TdxRibbonQuickAccessBarControl::ComputeSize(int availableWidth) {
  HandleNeeded();
  return CalcLayout(dsTop, availableWidth);
}

void TdxRibbonQuickAccessBarControl::DrawBarParentBackground(HDC dc) {
  TdxCustomRibbon* ribbon = GetRibbon();
  const CoordinatesOf ofRibbon(dc, this, ribbon);
  ribbon->Painter().DrawBackground(dc, ribbon->ViewInfo().Bounds());
  ribbon->Painter().DrawQuickAccessToolbar(dc, ribbon->ViewInfo().QuickAccessToolbarBounds(), true);
}
