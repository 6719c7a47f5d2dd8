#pragma once

#include "TcxCustomPopupWindow.h"

class TdxCustomRibbon;

// Shows the groups of the active tab below the tabs of a minimized ribbon, until a command is
// chosen or the user turns to something else. The ribbon lends it the site of the groups. The
// keyboard stays where it is.
class TdxRibbonTabGroupsPopupWindow : public TcxCustomPopupWindow {
  CLASS(TdxRibbonTabGroupsPopupWindow, TcxCustomPopupWindow)
 public:
  virtual void CreateForRibbon(TdxCustomRibbon* ribbon);
  void CalculateSize() override;
  TPoint CalculatePosition() override;

 protected:
  void DoShowing() override;
  void DoClosing() override;
  void DoClosed() override;
  void Resize() override;
  void Paint() override {}  // the site covers it
  bool ProcessMouseHookMessage(HWND window, std::uint32_t message, TPoint point,
                               TShiftState shift) override;

 private:
  // On the screen: below the tabs, or above them where there is no room.
  TRect GetPopupBounds() const;

  TdxCustomRibbon* ribbon_ = nullptr;
};
