#pragma once

#include "TdxBarAccessibilityHelper.h"

class TdxBarCaptionButton;
class TdxBarCaptionButtons;
class TdxBarControlAccessibilityHelper;

// The keyboard's view of the small buttons in a bar's caption.

class TdxBarCaptionButtonsAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxBarCaptionButtonsAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  TdxBarCaptionButtons* Buttons() const;
  TdxBarControlAccessibilityHelper* BarHelper() const;  // nil while the bar has no window
  TdxBarManager* OwnerBarManager() override;
  // From left to right: the last one comes first.
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  TcxAccessibilityHelper* GetParentHelper() override;
  TRect GetScreenRect() override;
  bool IsVisible() override;
  TRect OnScreen(TRect rect) const;
  // One that is selected looks as if the mouse were there.
  void UpdateStates() const;
};

class TdxBarCaptionButtonAccessibilityHelper : public TdxBarPlainButtonAccessibilityHelper {
  CLASS(TdxBarCaptionButtonAccessibilityHelper, TdxBarPlainButtonAccessibilityHelper)
 public:
  TdxBarCaptionButton* Button() const;
  TdxBarCaptionButtonsAccessibilityHelper* AllHelper() const;
  TcxAccessibilityHelper* GetParentHelper() override;
  TRect GetScreenRect() override;
  bool IsVisible() override;
  bool ProcessNavigationKey(int key) override;
  std::string GetUserKeyTip() override;
  std::string GetAutoKeyTip() override { return "Y"; }
  void GetKeyTipInfo(TdxBarKeyTipInfo& info) override;
  void ExecuteKeyTip() override;

 protected:
  void SelectionChanged() override;
};
