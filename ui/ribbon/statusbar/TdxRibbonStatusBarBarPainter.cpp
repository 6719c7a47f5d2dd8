#include "TdxRibbonStatusBarBarPainter.h"

#include "CoordinatesOf.h"
#include "SkinColors.h"
#include "TdxCustomRibbon.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonCustomBarControl.h"

void TdxRibbonStatusBarBarPainter::Create(TObject* ribbon) {
  ribbon_ = static_cast<TdxCustomRibbon*>(ribbon);
  Inherited::Create(ribbon);
}

void TdxRibbonStatusBarBarPainter::DrawBarNonClientArea(TdxBarControl* control, HDC dc) {
  const TRect frame = control->NonClientOffsets(control->DockingStyle());
  const MovedOrigin inClient(dc, {-frame.Left, -frame.Top});
  DrawBarControlBackground(control, dc);
}

void TdxRibbonStatusBarBarPainter::DrawBarControlBackground(TdxBarControl* control, HDC dc) {
  if (auto* bar = Cast<TdxRibbonCustomBarControl>(control)) bar->DrawBarParentBackground(dc);
}

void TdxRibbonStatusBarBarPainter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc,
                                                        const TRect& rect, bool isHorizontal,
                                                        HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  ribbon_->RibbonSkin()->DrawStatusBarToolbarSeparator(dc, rect);
}

TColor TdxRibbonStatusBarBarPainter::GetItemTextColor(Params params, bool selected, bool flat) {
  if (params.IsInMenu()) return Inherited::GetItemTextColor(params, selected, flat);
  constexpr int kNormal = 0;
  constexpr int kDisabled = 1;
  constexpr int kHot = 2;
  const bool isHot = selected || params.DrawSelected || params.HotPartIndex >= 0;
  return ribbon_->RibbonSkin()->GetPartColor(scStatusBarText, !params.Enabled ? kDisabled
                                                              : isHot         ? kHot
                                                                              : kNormal);
}
