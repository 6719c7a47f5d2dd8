#pragma once

#include "TdxBarAccessibilityHelper.h"

class TCustomdxBarControl;
class TdxBarControl;
class TdxBarItemControl;
class TdxBarSubMenuControl;
class TdxDockControl;

// The keyboard's view of docks, bar windows and their marks.

class TdxDockControlAccessibilityHelper : public TdxBarWindowAccessibilityHelper {
  CLASS(TdxDockControlAccessibilityHelper, TdxBarWindowAccessibilityHelper)
 public:
  TdxDockControl* DockControl() const;
  TdxBarManager* OwnerBarManager() override;
  // The bars that are docked, row by row.
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
};

class TCustomdxBarControlAccessibilityHelper : public TdxBarWindowAccessibilityHelper {
  CLASS(TCustomdxBarControlAccessibilityHelper, TdxBarWindowAccessibilityHelper)
 public:
  TCustomdxBarControl* BarControl() const;
  TdxBarManager* OwnerBarManager() override;
  // Its items.
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  // Not while a field of the bar is being edited.
  bool AllowsChildNavigation(int key) override;
  TdxBarAccessibilityHelper* NextSelectableFrom(int index, TShiftState shift) override;

  virtual TdxBarAccessibilityHelper* FindItemNeighbour(TdxBarItemControl* control,
                                                       TdxBarDirection direction);
  // Where an item's key tip goes.
  virtual void PlaceKeyTip(TdxBarItemControl* control, TdxBarKeyTipInfo& info);
  // It has the one key tip for all its items, which cannot be seen.
  virtual bool IsKeyTipsOwner() { return false; }
  // The window with the items that have no room here; nil when it could not be opened.
  virtual TCustomdxBarControlAccessibilityHelper* ShowItems();
  // No item of it is selected any more.
  virtual void ReleaseSelection();
};

class TdxBarControlAccessibilityHelper : public TCustomdxBarControlAccessibilityHelper {
  CLASS(TdxBarControlAccessibilityHelper, TCustomdxBarControlAccessibilityHelper)
 public:
  TdxBarControl* Toolbar() const;
  TcxAccessibilityHelper* GetParentHelper() override;
  // Its items, then the buttons of its caption as one.
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  // Moves the key tip of one of these from the button's middle.
  virtual void PlaceCaptionKeyTip(TdxBarKeyTipInfo& info) {}
  TdxBarAccessibilityHelper* DefaultNavigationObject() override { return this; }
  bool ProcessNavigationKey(int key) override;
  void SelectObject(bool byTab) override;
  void UnselectObject(TdxBarAccessibilityHelper* next) override;
  TdxBarAccessibilityHelper* FindItemNeighbour(TdxBarItemControl* control,
                                               TdxBarDirection direction) override;
};

class TdxBarSubMenuControlAccessibilityHelper : public TCustomdxBarControlAccessibilityHelper {
  CLASS(TdxBarSubMenuControlAccessibilityHelper, TCustomdxBarControlAccessibilityHelper)
 public:
  TdxBarSubMenuControl* Menu() const;
  bool ProcessNavigationKey(int key) override;
  void PlaceKeyTip(TdxBarItemControl* control, TdxBarKeyTipInfo& info) override;
  // The item that opened it, or the control.
  TdxBarAccessibilityHelper* KeyTipParent() override;
  bool ActsAsKeyTipContainer() override { return true; }
  void EscapeToParentKeyTips() override;
  void ReleaseSelection() override;

 protected:
  virtual void HandleHorizontalKey(bool left);
  virtual void HandleVerticalKey(bool up, bool byTab);
};

// The button at a toolbar's end.
class TdxBarControlMarkAccessibilityHelper : public TdxBarPlainButtonAccessibilityHelper {
  CLASS(TdxBarControlMarkAccessibilityHelper, TdxBarPlainButtonAccessibilityHelper)
 public:
  TdxBarControl* Toolbar() const;
  TcxAccessibilityHelper* GetParentHelper() override;
  TRect GetScreenRect() override;
  bool IsVisible() override;
  bool ProcessNavigationKey(int key) override;

 protected:
  void SelectionChanged() override;
};

// The next toolbar of the form that has something to select, round and round; nil when there is no
// other.
TdxBarControl* FindNextToolbar(TdxBarControl* from, bool forward);
