#pragma once

#include "RibbonTypes.h"
#include "TcxControl.h"

class TdxCustomRibbon;

// The window below the tabs in which the active tab's groups stand. When they don't fit, it has a
// scroll button at either end. A minimized ribbon lends it to the window that shows the groups.
class TdxRibbonGroupsDockControlSite : public TcxControl {
  CLASS(TdxRibbonGroupsDockControlSite, TcxControl)
 public:
  using TcxControl::Create;
  virtual void CreateForRibbon(TdxCustomRibbon* ribbon);

  TdxCustomRibbon* Ribbon() const { return ribbon_; }
  // Empty when it is not shown.
  TRect GetScrollButtonBounds(RibbonPart button);
  // For a point of the site.
  RibbonPart GetScrollButtonAt(TPoint point);
  // As a point of the ribbon.
  TPoint ToRibbon(TPoint point);
  bool CanFocus() override { return false; }
  bool CanFocusOnClick() override { return false; }

 protected:
  void Paint() override;
  void AlignControls(TControl* control, TRect& rect) override {}
  bool NeedsScrollBars() override { return false; }
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseMove(TShiftState shift, int x, int y) override;
  void MouseUp(TMouseButton button, TShiftState shift, int x, int y) override;
  void MouseLeave(TControl* control) override;
  void CancelMouseOperations() override;

 private:
  bool HasRibbon() const;

  TdxCustomRibbon* ribbon_ = nullptr;
};
