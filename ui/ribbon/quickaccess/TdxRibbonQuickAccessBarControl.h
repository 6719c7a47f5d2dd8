#pragma once

#include "TdxRibbonCustomBarControl.h"

// The quick-access toolbar: one row of items.
class TdxRibbonQuickAccessBarControl : public TdxRibbonCustomBarControl {
  CLASS(TdxRibbonQuickAccessBarControl, TdxRibbonCustomBarControl)
 public:
  TdxCustomRibbon* GetRibbon() override;
  void DrawBarParentBackground(HDC dc) override;
  TRect NonClientOffsets(TdxBarDockingStyle style) override { return {}; }
  // Of as many items as fit.
  virtual TSize ComputeSize(int availableWidth);
};
