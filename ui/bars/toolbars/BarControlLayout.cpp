#include "BarItemsLayout.h"
#include "Guards.h"
#include "TCustomdxBarControl.h"
#include "TFont.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxDockControl.h"

// When and how a bar window lays its items out.

const BarMetrics& TCustomdxBarControl::Metrics() const {
  return layout_->metrics;
}
const TRect& TCustomdxBarControl::ItemsRect() const {
  return layout_->itemsRect;
}
const TRect& TCustomdxBarControl::VisibleItemsRect() const {
  return layout_->visibleItemsRect;
}

bool TCustomdxBarControl::IsUpdateLocked() {
  return BarManager()->IsUpdateLocked();
}

void TCustomdxBarControl::Recalculate(bool recreateControls) {
  if (IsDying() || !HandleAllocated() || isChangingControls_ || isRecalculating_ ||
      (dockControl_ && dockControl_->IsDying()) || IsUpdateLocked())
    return;
  const ScopedValue recalculating(isRecalculating_, true);
  ActiveChanged(recreateControls);
}

void TCustomdxBarControl::ActiveChanged(bool recreateControls) {
  if (recreateControls) RecreateControls();
}

void TCustomdxBarControl::CalcFontMetrics() {
  // It also measures while nothing is painted.
  BarCanvas()->CanvasFont()->Assign(Font());
  layout_->CalcMetrics();
}

int TCustomdxBarControl::CalcTextSize() {
  return GetPainter()->GetTextItemHeight(BarCanvas());
}

void TCustomdxBarControl::InitItemsRect() {
  layout_->itemsRect = ClientRect();
}

void TCustomdxBarControl::CalcItemsRect() {
  InitItemsRect();
  layout_->visibleItemsRect = layout_->itemsRect;
  AdjustItemsTop();
  layout_->ClearItemRects();
  PlaceItems();
  AdjustItemsBottom();
  layout_->TellItems();
}

void TCustomdxBarControl::RecalcViewInfo() {
  viewInfo_->Calculate();
}

int TCustomdxBarControl::GetGroupGap(TdxBarItemLink* link) {
  return link->BeginGroup() && link->VisibleIndex() > 0 ? GetBorderWidth() : 0;
}

int TCustomdxBarControl::GetItemHeight(TdxBarItemControl* control) {
  return control->EffectiveTextSize();
}

TRect TCustomdxBarControl::GetItemRect(TdxBarItemControl* control) {
  return control ? control->Bounds() : TRect();
}

TcxRegion TCustomdxBarControl::GetControlRegion(TdxBarItemControl* control) {
  TcxRegion region(GetControlRect(control));
  if (const auto* separator = viewInfo_->FindSeparator(control))
    region.CombineWith(TcxRegion(separator->rect), roAdd);
  return region;
}

int TCustomdxBarControl::GetMarkSize() {
  return HasMark() ? Metrics().markSize : 0;
}

TFont* TCustomdxBarControl::GetEditFont() {
  return BarManager()->EditFont();
}
