#pragma once

#include "TdxBarFlatPainter.h"
#include "TdxBarSkinnedPainter.h"

class TdxCustomRibbon;

// Toolbars in the status bar of a ribbon: they lie on the panel without a frame.
class TdxRibbonStatusBarBarPainter : public TdxBarSkinnedPainter {
  CLASS(TdxRibbonStatusBarBarPainter, TdxBarSkinnedPainter)
 public:
  using TdxBarSkinnedPainter::Create;
  void Create(TObject* ribbon) override;

  void DrawBarNonClientArea(TdxBarControl* control, HDC dc) override;
  void DrawBarControlBackground(TdxBarControl* control, HDC dc) override;
  TRect CalcBarNonClientOffsets(TdxBar* bar, TdxBarDockingStyle style, bool withSizeGrip) override {
    return {2, 2, 2, 1};
  }
  int GetToolbarSeparatorSize() override { return 2; }
  void DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                            bool isHorizontal, HBRUSH brush) override;
  int GetImageMarginY() override { return 4; }
  TColor GetItemTextColor(Params params, bool selected, bool flat) override;

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
};

// The same without a ribbon.
class TdxDefaultRibbonStatusBarBarPainter : public TdxBarFlatPainter {
  CLASS(TdxDefaultRibbonStatusBarBarPainter, TdxBarFlatPainter)
 public:
  TRect CalcBarNonClientOffsets(TdxBar* bar, TdxBarDockingStyle style, bool withSizeGrip) override {
    return {1, 1, 1, 3};
  }
  int GetImageMarginY() override { return 4; }
};
