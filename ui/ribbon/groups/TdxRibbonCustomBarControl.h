#pragma once

#include "TdxBarControl.h"
#include "TdxCustomRibbon.h"

class TdxRibbonQuickAccessToolbar;

// A bar in a ribbon: a group or the quick-access toolbar. It has the ribbon's fonts and menu, and
// stays where it is.
class TdxRibbonCustomBarControl : public TdxBarControl {
  CLASS(TdxRibbonCustomBarControl, TdxBarControl)
 public:
  void CreateForBar(TComponent* manager, TdxBar* bar) override;

  virtual TdxCustomRibbon* GetRibbon() = 0;
  TdxRibbonQuickAccessToolbar* GetQuickAccessToolbar();
  // What lies behind the bar.
  virtual void DrawBarParentBackground(HDC dc) {}
  // In the strip below the items.
  virtual bool IsMouseOverCaptionArea();

  // The entries that its menu has for a command, or with nil for the bar.
  virtual TdxRibbonPopupMenuItems GetPopupMenuItems(TdxBarItemLink* link);
  bool CanShowCustomizingPopup(bool rightButton) override { return rightButton; }
  void ShowCustomizingPopupFor(TdxBarItemControl* control) override;

  TdxBarOptions GetOptions() override;
  bool IsLinkStretched(TdxBarItemLink* link) override { return true; }
  TFont* GetEditFont() override;
  void UpdateFont() override;
  TRect GetItemRect(TdxBarItemControl* control) override;
  bool IsMainMenu() override { return false; }
  bool IsStatusBarStyle() override { return false; }
  bool HasMark() override { return false; }
  bool CanDock() override { return false; }
  bool IsFullSize() override { return false; }
  bool CanQuickCustomize() override { return false; }
  bool HasCloseButton() override { return false; }
  bool HasMDIButtons() override { return false; }
  bool HasGrip() override { return false; }
  bool IsFadingAllowed() override { return GetRibbon() && GetRibbon()->IsFadingActive(); }

 protected:
  void Dispatch(TMessage& message) override;
};
