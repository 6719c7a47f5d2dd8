#pragma once

#include "TdxCustomRibbonDockControl.h"

class TdxCustomRibbon;
class TdxRibbonGroupsDockControlViewInfo;
class TdxRibbonTab;

// Holds the groups of one tab, side by side in the order of the tab's groups.
class TdxRibbonGroupsDockControl : public TdxCustomRibbonDockControl {
  CLASS(TdxRibbonGroupsDockControl, TdxCustomRibbonDockControl)
 public:
  using TdxCustomRibbonDockControl::Create;
  virtual void CreateForTab(TdxRibbonTab* tab);

  TdxRibbonTab* Tab() const { return tab_; }
  TdxCustomRibbon* Ribbon() const;
  TdxRibbonGroupsDockControlViewInfo& ViewInfo() const { return *viewInfo_; }
  // Gives each group the size that it has in this area of the site, and its place.
  void LayOut(const TRect& area);
  // Tells the program which groups have collapsed or come back since the last time.
  void ReportCollapsedGroups();
  // A bar is at work on its items.
  void ReportCollapsedGroupsLater();
  void ScrollBy(int delta);
  // Scrolls as far as needed.
  virtual void MakeRectVisible(const TRect& rect);

  bool IsStandardDock() override { return false; }
  ClassRef<TdxBarControl> BarControlClass() override;
  TdxBarPainter* GetPainter() override;
  void FillBackground(HDC dc, const TRect& rect, const TRect& origin, HBRUSH brush,
                      TColor color) override;
  void UpdateRowSizes() override;
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;

 protected:
  void FreeParts() override;
  void AlignControls(TControl* control, TRect& rect) override {}
  void Dispatch(TMessage& message) override;
  virtual ClassRef<TdxRibbonGroupsDockControlViewInfo> ViewInfoClass();

 private:
  void PlaceInSite(const TRect& area);

  TdxRibbonTab* tab_ = nullptr;
  TdxRibbonGroupsDockControlViewInfo* viewInfo_ = nullptr;
  bool isLayingOut_ = false;
};
