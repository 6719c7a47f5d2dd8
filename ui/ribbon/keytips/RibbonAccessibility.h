#pragma once

#include <array>

#include "Event.h"
#include "ObjectLink.h"
#include "RibbonTypes.h"
#include "TdxBarAccessibilityHelper.h"

class TCustomdxBarControl;
class TdxCustomRibbon;
class TdxRibbonKeyTipWindows;
class TdxRibbonTabCollection;

// The keyboard's view of a ribbon: the row of tabs, the buttons beside it and the quick-access
// toolbar. Below each tab are its groups (RibbonBarAccessibility.h).

class TdxRibbonButtonAccessibilityHelper;

class TdxRibbonAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxRibbonAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  using TdxBarAccessibilityHelper::Create;
  void Create(TObject* owner) override;
  TdxCustomRibbon* Ribbon() const;
  TdxRibbonButtonAccessibilityHelper* Button(RibbonPart part) const;
  // What lies in the row of tabs and can be selected now, from left to right; the application
  // button comes last, so that it is on the left of the first tab.
  std::vector<TdxBarAccessibilityHelper*> TopLevel();
  TdxBarAccessibilityHelper* FindInTopLevel(TdxBarAccessibilityHelper* from, bool forward);
  // Key tips follow what they belong to, once the ribbon has come to rest.
  void LayoutChanged();

  TdxBarManager* OwnerBarManager() override;
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  HWND GetOwnerWindowHandle() override;
  TRect GetScreenRect() override;
  bool IsVisible() override;
  TdxBarAccessibilityHelper* DefaultNavigationObject() override;
  IdxBarKeyTipWindowsManager* QueryKeyTipWindowsManager() override;
  bool ActsAsKeyTipContainer() override { return true; }

 protected:
  void FreeParts() override;

 private:
  void RefreshKeyTips();

  std::array<TdxRibbonButtonAccessibilityHelper*, 5> buttons_{};
  TdxRibbonKeyTipWindows* keyTips_ = nullptr;
};

class TdxRibbonTabCollectionAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxRibbonTabCollectionAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  TdxRibbonTabCollection* Tabs() const;
  TdxBarManager* OwnerBarManager() override { return Parent()->OwnerBarManager(); }
  int CountChildren() override;
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  // Tab stops at one of them, and goes on to its groups.
  int NavigationChildCount() override;
  TdxBarAccessibilityHelper* NavigationChild(int index) override;
  int NavigationChildIndex(TdxBarAccessibilityHelper* child) override { return 0; }
  TcxAccessibilityHelper* GetParentHelper() override;
  HWND GetOwnerWindowHandle() override { return Parent()->GetOwnerWindowHandle(); }
  TRect GetScreenRect() override;
  bool IsVisible() override;
  TdxBarAccessibilityHelper* DefaultNavigationObject() override;
};

class TdxRibbonTabAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxRibbonTabAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  TdxRibbonTab* Tab() const;
  TdxBarManager* OwnerBarManager() override { return Parent()->OwnerBarManager(); }
  // Its groups.
  int CountChildren() override { return 1; }
  TcxAccessibilityHelper* GetChildHelper(int index) override;
  TcxAccessibilityHelper* GetParentHelper() override;
  HWND GetOwnerWindowHandle() override { return Parent()->GetOwnerWindowHandle(); }
  TRect GetScreenRect() override;
  bool IsVisible() override;
  bool IsSelectableNow() override { return IsVisible(); }

  TdxBarAccessibilityHelper* FindNeighbourObject(TdxBarDirection direction) override;
  TdxBarAccessibilityHelper* FindSiblingInDirection(TShiftState shift) override;
  bool IsKeyForNavigation(int key) override;
  bool ProcessNavigationKey(int key) override;
  void SelectObject(bool byTab) override;
  void UnselectObject(TdxBarAccessibilityHelper* next) override;

  std::string GetUserKeyTip() override;
  std::string GetAutoKeyTip() override { return "Y"; }
  void GetKeyTipInfo(TdxBarKeyTipInfo& info) override;
  void ExecuteKeyTip() override;
  void EscapeToParentKeyTips() override;

 private:
  TdxCustomRibbon* Ribbon() const;
  // The groups can be seen then. False when the program has refused, or nothing is left.
  bool Open();
};

// The application button, the help button, or one of those for a child window.
class TdxRibbonButtonAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxRibbonButtonAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  using TdxBarAccessibilityHelper::Create;
  virtual void CreateForPart(TdxCustomRibbon* ribbon, RibbonPart part);
  TdxCustomRibbon* Ribbon() const;
  RibbonPart Part() const { return part_; }
  TdxBarManager* OwnerBarManager() override { return Parent()->OwnerBarManager(); }
  TcxAccessibilityHelper* GetParentHelper() override;
  HWND GetOwnerWindowHandle() override { return Parent()->GetOwnerWindowHandle(); }
  TRect GetScreenRect() override;
  bool IsVisible() override;
  bool IsSelectableNow() override { return IsVisible(); }
  bool ActsAsKeyTipContainer() override { return false; }

  TdxBarAccessibilityHelper* FindNeighbourObject(TdxBarDirection direction) override;
  bool IsKeyForNavigation(int key) override;
  bool ProcessNavigationKey(int key) override;
  void SelectObject(bool byTab) override;
  void UnselectObject(TdxBarAccessibilityHelper* next) override;

 private:
  RibbonPart part_ = RibbonPart::None;
};

class TdxRibbonApplicationButtonAccessibilityHelper : public TdxRibbonButtonAccessibilityHelper {
  CLASS(TdxRibbonApplicationButtonAccessibilityHelper, TdxRibbonButtonAccessibilityHelper)
 public:
  bool ProcessNavigationKey(int key) override;
  std::string GetUserKeyTip() override;
  std::string GetAutoKeyTip() override { return "F"; }
  void GetKeyTipInfo(TdxBarKeyTipInfo& info) override;
  void ExecuteKeyTip() override { OpenMenu(true); }

 protected:
  void Destroy() override;

 private:
  // Returns when the menu has closed.
  void OpenMenu(bool withKeyTips);
  void MenuOpened();
  void MenuCloses(TObject* menu);

  ObjectLink<TCustomdxBarControl> menu_;  // while it is open
  TNotifyEvent onMenuCloseUp_;            // the program's
  bool showsKeyTips_ = false;
  bool isClosedByEscape_ = false;
};

// What Alt begins with in this window: its ribbon, if it has one that can be seen.
TdxBarAccessibilityHelper* FindRibbonRootHelper(HWND window);
// By the keyboard.
bool IsRibbonButtonSelected(const TdxCustomRibbon* ribbon, RibbonPart part);
