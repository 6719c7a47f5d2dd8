#include "BarItemsLayout.h"

#include <algorithm>
#include <cmath>

#include "Living.h"
#include "SharedCanvases.h"
#include "TCustomdxBarControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

int BarMetrics::Scaled(int value) const {
  return static_cast<int>(std::lrint(value * ratio));
}

void BarItemsLayout::CalcMetrics() {
  TdxBarPainter* painter = control_->GetPainter();
  metrics.textSize = control_->CalcTextSize();
  metrics.ratio =
      std::max(static_cast<double>(metrics.textSize) / painter->GetReferenceTextSize(), 1.0);
  metrics.menuArrowHeight = std::max(metrics.textSize / 5, 4);
  metrics.iconAreaSize = painter->GetIconColumnWidth(control_);
  TcxCanvas* canvas = control_->BarCanvas();
  const ScopedState state(canvas);
  canvas->CanvasFont()->Assign(control_->GetEditFont());
  const TSize digit = canvas->MeasureTextSize("0");
  metrics.editTextSize = painter->CalcEditTextSize(digit.cy);
  metrics.comboArrowWidth = painter->CalcComboBoxArrowWidth(digit.cx);
}

void BarItemsLayout::ClearItemRects() {
  TdxBarItemLinks* links = control_->ItemLinks();
  for (int i = 0; links && i < links->Count(); ++i) links->Item(i)->SetItemRect({});
}

void BarItemsLayout::TellItems() {
  TdxBarItemLinks* links = control_->ItemLinks();
  for (int i = 0; links && i < links->Count(); ++i)
    if (TdxBarItemControl* control = links->Item(i)->Control())
      control->SetShownInView(!links->Item(i)->ItemRect().IsEmpty());
}

const std::vector<BarItemSize>& BarItemsLayout::ItemSizes() {
  std::vector<TdxBarItemLink*> shown;
  if (const TdxBarItemLinks* links = control_->ItemLinks()) {
    for (TdxBarItemLink* link : Living(links->CanVisibleLinks())) link->CreateControl();
    std::ranges::copy_if(links->CanVisibleLinks(), std::back_inserter(shown),
                         &TdxBarItemLink::Control);
  }
  if (std::ranges::equal(itemSizes_, shown, {}, &BarItemSize::link)) return itemSizes_;
  itemSizes_.clear();
  for (TdxBarItemLink* link : shown)
    itemSizes_.push_back(
        {link, {link->Control()->CalcLayoutWidth(), link->Control()->CalcLayoutHeight()}});
  return itemSizes_;
}

int BarItemsLayout::StackItems(int first) {
  TdxBarItemLinks* links = control_->ItemLinks();
  int lastBottom = visibleItemsRect.Top;
  TRect rect = visibleItemsRect;
  rect.Bottom = rect.Top;
  for (int i = first; links && i < links->VisibleItemCount(); ++i) {
    TdxBarItemLink* link = links->VisibleItem(i);
    if (!link->Control()) continue;
    rect.Top = rect.Bottom + control_->GetGroupGap(link);
    rect.Bottom = rect.Top + link->Control()->CalcLayoutHeight();
    const bool fits = rect.Bottom <= visibleItemsRect.Bottom;
    if (!fits && !control_->IsRectInScrollArea(rect)) break;
    link->SetItemRect(rect);
    lastBottom = std::min(rect.Bottom, visibleItemsRect.Bottom);
    if (!fits) break;
  }
  return lastBottom;
}
