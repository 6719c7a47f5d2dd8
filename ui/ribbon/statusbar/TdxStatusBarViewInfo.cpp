#include "TdxStatusBarViewInfo.h"

#include "TcxAutoWidthObject.h"
#include "TdxCustomStatusBar.h"
#include "TdxStatusBarPainter.h"
#include "TdxStatusBarPanelStyle.h"

void TdxStatusBarViewInfo::CollectPanels() {
  panels_.clear();
  const TdxStatusBarPanels* panels = statusBar_->Panels();
  for (int i = 0; i < panels->Count(); ++i) {
    TdxStatusBarPanel* panel = panels->Panel(i);
    if (panel->Visible() && !panel->IsDying()) panels_.push_back({ObjectLink(panel), {}, {}});
  }
}

void TdxStatusBarViewInfo::Calculate(const TRect& bounds) {
  CollectPanels();
  if (panels_.empty()) return;

  const ClassRef<TdxStatusBarPainter> painter = statusBar_->Painter();
  const int count = static_cast<int>(panels_.size());
  const int gap = painter->GetSeparatorSize(statusBar_);
  TcxAutoWidthObject widths(2 * count - 1);
  bool someStretch = false;
  for (int i = 0; i < count; ++i) {
    TdxStatusBarPanel* panel = panels_[i].panel.Get();
    const bool fixed = panel->Fixed();
    someStretch |= !fixed;
    // When all are fixed, the last one takes what is left.
    widths.NewItem() = {.MinWidth = panel->GetLayoutMinWidth(),
                        .Width = panel->GetLayoutWidth(),
                        .Fixed = fixed && (someStretch || i < count - 1)};
    if (i < count - 1) widths.NewItem() = {.MinWidth = gap, .Width = gap, .Fixed = true};
  }
  const TRect borders = painter->GetBorderSizes(statusBar_);
  widths.AvailableWidth = bounds.Width() + borders.Left + borders.Right;
  sizeGripOverlapped_ = widths.TotalWidth() >= widths.AvailableWidth;
  widths.DistributeWidths();

  int left = bounds.Left;
  const auto next = [&](int item) {
    const int right = left + widths.ItemAt(item).ComputedWidth;
    return TRect{std::exchange(left, right), bounds.Top, right, bounds.Bottom};
  };
  for (int i = 0; i < count; ++i) {
    panels_[i].bounds = next(2 * i);
    if (i < count - 1) panels_[i].separator = next(2 * i + 1);
  }
  // Placing a panel's controls can call handlers, which may lay out anew.
  const MessageScope memory;
  for (const TdxStatusBarPanelViewInfo& each : std::vector(panels_))
    if (each.panel && each.panel->PanelStyle())
      each.panel->PanelStyle()->BoundsChanged(each.bounds);
}
