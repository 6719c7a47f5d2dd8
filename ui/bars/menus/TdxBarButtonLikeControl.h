#pragma once

#include "TdxBarItemControl.h"

class MenuDelays;

// The control of whatever looks like a button and may open a menu.
class TdxBarButtonLikeControl : public TdxBarItemControl {
  CLASS(TdxBarButtonLikeControl, TdxBarItemControl)
 public:
  void CalcDrawParams(bool full = true) override;
  bool SupportsButtonGroup() override { return true; }
  void ControlActivate(bool byKey, bool byMouse) override;
  void ControlInactivate(bool immediately) override;
  bool ControlUnclick(bool byMouse) override;
  bool IsOpenKey(int key) override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;

  bool CanFade() override;
  void GetFadingImages(FadingImages& images) override;
  virtual int GetArrowWidth();
  virtual bool CanOpenByMouse() { return IsEnabled(); }
  // From now on the bar opens menus as the mouse passes.
  virtual void SetBarDowned(bool byMouse);
  virtual TCustomdxBarControl* GetSubBarControl() { return nullptr; }
  virtual bool UsesItemColorForArrow();
  virtual bool IsSplitDropDown();
  virtual void DropDown(bool byKey) {}
  virtual void CloseDropDown(bool closesSubBar);
  // Of a menu that opens, on the screen, with the extent that it leaves free.
  virtual TPoint CalcSubMenuPos(TSize& ownerExtent);
  TCustomdxBarControl* GetDropDownControl() override { return GetSubBarControl(); }
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;

 protected:
  void Destroy() override;
  ClassRef<TdxBarItemControlDrawParams> DrawParamsClass() override {
    return TdxBarButtonLikeControlDrawParams::Class();
  }
  TdxBarButtonLikeControlDrawParams& ButtonParams() const {
    return static_cast<TdxBarButtonLikeControlDrawParams&>(DrawParams());
  }
  void DrawInterior(const TRect& rect, TdxBarPaintType type) override;
  // Of the menu that a key has opened.
  void SelectFirstEntry();

 private:
  MenuDelays* Delays() const;
};

// Where the item is seen first. By key the menu's first entry is selected.
void OpenMenuOf(TdxBarItem* item, bool byKey);

class TdxBarButton;

class TdxBarButtonControl : public TdxBarButtonLikeControl {
  CLASS(TdxBarButtonControl, TdxBarButtonLikeControl)
 public:
  TdxBarButton* Button() const;
  void CalcDrawParams(bool full = true) override;
  void CalcParts() override;
  int GetPartCount() override { return IsDropDown() ? 2 : 1; }
  TdxBarViewStructure GetFullViewStructure() override;
  void ButtonLayoutChanged() override { RecalcBarControl(); }
  bool IsDropDown() override;
  bool IsDroppedDown() override { return isDroppedDown_; }
  bool IsSplitDropDown() override;
  bool UsesItemColorForArrow() override;
  bool ClosesMenusOnClick() override;
  void ControlClick(bool byMouse) override;
  bool ControlUnclick(bool byMouse) override;
  void PerformClick(bool byMouse = false) override;
  void DropDown(bool byKey) override;
  void CloseDropDown(bool closesSubBar) override;
  TCustomdxBarControl* GetSubBarControl() override;
  int GetWidth() override;
  int GetHeight() override;
  int GetSmallHeight() override;
  // The item's, or what a toolbar makes of it.
  virtual TdxBarPaintStyle GetEffectivePaintStyle();
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;

 protected:
  bool IsDrawnPressed();
  // Around one that is lowered.
  int GetFrameSize();

 private:
  bool isDroppedDown_ = false;
  bool isArrowPressed_ = false;
};

class TCustomdxBarSubItem;

// A sub-item: opens its menu beside itself.
class TdxBarSubItemControl : public TdxBarButtonLikeControl {
  CLASS(TdxBarSubItemControl, TdxBarButtonLikeControl)
 public:
  TCustomdxBarSubItem* SubItem() const;
  void CalcDrawParams(bool full = true) override;
  TdxBarItemViewLevels GetPossibleViewLevels() override;
  TdxBarViewStructure GetFullViewStructure() override;
  bool FiresItemClick() override { return false; }
  bool ClosesMenusOnClick() override { return false; }
  bool AcceptsMouse() override { return true; }
  bool IsDropDown() override { return true; }
  bool HasSubMenu() override { return true; }
  bool IsDroppedDown() override;
  bool IsOnMainMenu() override;
  bool IsOpenKey(int key) override;
  void ControlClick(bool byMouse) override;
  void DropDown(bool byKey) override;
  void CloseDropDown(bool closesSubBar) override;
  TCustomdxBarControl* GetSubBarControl() override;
  int GetBarWidth() override;

  virtual void PrepareItemLinks();
  virtual void OpenSubMenu();
  virtual bool CanOpenSubMenu() { return true; }
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override;
};
