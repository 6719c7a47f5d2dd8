#pragma once

#include "TdxBarAccessibilityHelper.h"

class TCustomdxBarControlAccessibilityHelper;
class TdxBarItemControl;

// The keyboard's view of the items on a bar or in a menu.

class TdxBarItemControlAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxBarItemControlAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  TdxBarItemControl* ItemControl() const;
  TCustomdxBarControlAccessibilityHelper* BarHelper() const;
  TcxAccessibilityHelper* GetParentHelper() override;
  TRect GetScreenRect() override;
  bool IsVisible() override;
  bool IsSelectableNow() override;

  TdxBarAccessibilityHelper* FindNeighbourObject(TdxBarDirection direction) override;
  bool ProcessNavigationKey(int key) override;
  void SelectObject(bool byTab) override;
  void UnselectObject(TdxBarAccessibilityHelper* next) override;

  std::string GetUserKeyTip() override;
  // The letter of Ctrl and a letter, or that of the caption.
  std::string GetAutoKeyTip() override;
  void GetKeyTipInfo(TdxBarKeyTipInfo& info) override;
  // What it does needs its item to be seen.
  virtual bool CanShowKeyTip() { return false; }
  TdxBarAccessibilityHelper* KeyTipTarget() override;
  // The key tips of its menu lead back to those around the item.
  bool ActsAsKeyTipContainer() override { return false; }
};

class TdxBarButtonLikeControlAccessibilityHelper : public TdxBarItemControlAccessibilityHelper {
  CLASS(TdxBarButtonLikeControlAccessibilityHelper, TdxBarItemControlAccessibilityHelper)
 public:
  bool CanShowKeyTip() override { return IsDropDownPart(); }
  // Opens its menu with key tips, or clicks.
  void ExecuteKeyTip() override;

 protected:
  virtual void DoDefaultAction();
  virtual bool IsDropDownPart() { return false; }
  // True when its menu is open.
  virtual bool ShowDropDown();
};

class TdxBarButtonControlAccessibilityHelper : public TdxBarButtonLikeControlAccessibilityHelper {
  CLASS(TdxBarButtonControlAccessibilityHelper, TdxBarButtonLikeControlAccessibilityHelper)
 protected:
  bool IsDropDownPart() override;
};

class TdxBarSubItemControlAccessibilityHelper : public TdxBarButtonLikeControlAccessibilityHelper {
  CLASS(TdxBarSubItemControlAccessibilityHelper, TdxBarButtonLikeControlAccessibilityHelper)
 protected:
  bool IsDropDownPart() override { return true; }
};

// Of a field: its key tip puts the keyboard there.
class TdxBarWinControlAccessibilityHelper : public TdxBarItemControlAccessibilityHelper {
  CLASS(TdxBarWinControlAccessibilityHelper, TdxBarItemControlAccessibilityHelper)
 public:
  bool CanShowKeyTip() override { return true; }
  void ExecuteKeyTip() override;
};
