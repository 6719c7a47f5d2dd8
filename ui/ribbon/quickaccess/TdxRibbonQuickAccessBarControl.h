#pragma once

#include "TdxRibbonCustomBarControl.h"

class TcxBitmap32;

// The quick-access toolbar: one row of icons, and the mark that opens what did not fit and the menu
// by which people choose what is there.
class TdxRibbonQuickAccessBarControl : public TdxRibbonCustomBarControl {
  CLASS(TdxRibbonQuickAccessBarControl, TdxRibbonCustomBarControl)
 public:
  TdxCustomRibbon* GetRibbon() override;
  void DrawBarParentBackground(HDC dc) override;
  TRect NonClientOffsets(TdxBarDockingStyle style) override { return {}; }
  TdxRibbonPopupMenuItems GetPopupMenuItems(TdxBarItemLink* link) override;
  bool IsMouseOverCaptionArea() override { return true; }
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;

  // --- Layout ---
  // Of as many items as fit.
  virtual TSize ComputeSize(int availableWidth);
  TSize CalcLayout(TdxBarDockingStyle, int length) override { return ComputeSize(length); }
  void PlaceItems() override;
  int GetBorderWidth() override { return 0; }
  TdxBarItemViewLevel GetItemControlViewLevel(TdxBarItemControl* control) override;
  TdxBarDesignActions ForbiddenDesignActions() override {
    return Inherited::ForbiddenDesignActions() + TdxBarDesignActions{daPaintStyle, daBeginGroup};
  }
  void AddOwnNewItems(TdxBarItemLinks* entries, TdxBarItemLink* link) override;
  // For commands without a picture.
  TBitmap* GetDefaultGlyph() override;
  void PainterChanged() override;

  // --- Mark ---
  bool HasMark() override;
  int GetMarkSize() override;
  std::string GetMarkHint() override;
  void SetMarkState(TdxBarMarkState value) override;
  ClassRef<TdxBarControl> QuickControlClass() override;
  ClassRef<TdxBarAccessibilityHelper> MarkAccessibilityHelperClass() override;
  void FillMarkLinks(TdxBarItemLinks* links) override;
  // Which commands show, and the ribbon's own entries.
  void FillQuickCustomizeLinks(TdxBarItemLinks* links) override;

 protected:
  void FreeParts() override;

 private:
  TcxBitmap32* defaultGlyph_ = nullptr;
};
