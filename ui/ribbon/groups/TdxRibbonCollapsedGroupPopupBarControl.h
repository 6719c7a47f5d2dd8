#pragma once

#include "TdxRibbonGroupBarControl.h"

// Shows all of a collapsed group below it: with links of its own to the same items.
class TdxRibbonCollapsedGroupPopupBarControl : public TdxRibbonGroupBarControl {
  CLASS(TdxRibbonCollapsedGroupPopupBarControl, TdxRibbonGroupBarControl)
 public:
  void CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar) override;
  // Selected again after Escape.
  virtual TdxBarAccessibilityHelper* OpenerHelper();
  // Below what opens it, or above that; on the screen.
  void Popup(const TRect& opener);
  TSize GetPopupSize() override;

  void DrawBarParentBackground(HDC dc) override;
  void RecalcViewInfo() override;
  void HideControl() override;
  void CloseUp() override;
  bool OwnsBar() override { return true; }

 protected:
  void FreeParts() override;
  void CreateParams(TCreateParams& params) override;

 private:
  TdxBarItemLinks* links_ = nullptr;
};
