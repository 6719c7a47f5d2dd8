#pragma once

#include <string>
#include <vector>

#include "BarTypes.h"
#include "ControlTypes.h"
#include "TObject.h"
#include "WindowTypes.h"

class TCustomdxBarControl;
class TdxBarItemControl;
class TdxBarKeyTipData;
class TdxBarManager;
class IdxBarKeyTipWindowsManager;
struct TdxBarKeyTipInfo;

// Stands for an element of the bars. The helpers form the tree that the keyboard walks, and say
// which key tips there are. Each belongs to its element, which makes it when it is asked for.
class TcxAccessibilityHelper : public TObject {
  CLASS(TcxAccessibilityHelper, TObject)
 public:
  void Create() override {}
  virtual void Create(TObject* owner) { owner_ = owner; }
  TObject* OwnerObject() const { return owner_; }

  virtual int CountChildren() { return 0; }
  virtual TcxAccessibilityHelper* GetChildHelper(int index) { return nullptr; }
  virtual int IndexOfChild(TcxAccessibilityHelper* child);
  virtual TcxAccessibilityHelper* GetParentHelper() { return nullptr; }
  TcxAccessibilityHelper* GetRootHelper();
  virtual HWND GetOwnerWindowHandle() { return {}; }
  virtual TRect GetScreenRect() { return {}; }
  virtual bool IsVisible() { return false; }
  virtual bool IsSelectableNow() { return false; }

 private:
  TObject* owner_ = nullptr;
};

class TdxBarAccessibilityHelper : public TcxAccessibilityHelper {
  CLASS(TdxBarAccessibilityHelper, TcxAccessibilityHelper)
 public:
  // --- Tree ---
  virtual TdxBarManager* OwnerBarManager();
  TdxBarAccessibilityHelper* Parent() {
    return static_cast<TdxBarAccessibilityHelper*>(GetParentHelper());
  }
  virtual int NavigationChildCount() { return CountChildren(); }
  virtual TdxBarAccessibilityHelper* NavigationChild(int index) {
    return static_cast<TdxBarAccessibilityHelper*>(GetChildHelper(index));
  }
  virtual int NavigationChildIndex(TdxBarAccessibilityHelper* child) { return IndexOfChild(child); }
  TdxBarAccessibilityHelper* FindFirstSelectable();

  // --- Keyboard ---
  virtual bool AllowsChildNavigation(int key) { return true; }
  virtual TdxBarAccessibilityHelper* DefaultNavigationObject();
  virtual TdxBarAccessibilityHelper* FindNeighbourObject(TdxBarDirection direction);
  // The next one by Tab.
  virtual TdxBarAccessibilityHelper* FindSiblingInDirection(TShiftState shift);
  virtual TdxBarAccessibilityHelper* NextSelectableFrom(int index, TShiftState shift);
  virtual bool IsKeyForNavigation(int key) { return false; }
  virtual bool ProcessNavigationKey(int& key) { return false; }
  bool IsSelected();
  virtual void SelectObject(bool setFocus);
  virtual void UnselectObject(TdxBarAccessibilityHelper* next);

  // --- Key tips ---
  virtual IdxBarKeyTipWindowsManager* QueryKeyTipWindowsManager();
  virtual std::string GetUserKeyTip() { return {}; }
  virtual std::string GetAutoKeyTip() { return {}; }
  std::string GetKeyTipText();
  virtual void GetKeyTipInfo(TdxBarKeyTipInfo& info);
  virtual void CollectKeyTipsData(std::vector<Owned<TdxBarKeyTipData>>& list);
  virtual TdxBarAccessibilityHelper* KeyTipParent() { return Parent(); }
  virtual bool ActsAsKeyTipContainer() { return IsSelectableNow(); }
  virtual void ExecuteKeyTip() {}
  virtual void EscapeToParentKeyTips();

 protected:
  // The navigation forgets it.
  void Destroy() override;
};

// Of the elements that there are.
class TCustomdxBarControlAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TCustomdxBarControlAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  TCustomdxBarControl* BarControl() const;
  TdxBarManager* OwnerBarManager() override;
};

class TdxBarItemControlAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxBarItemControlAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  TdxBarItemControl* ItemControl() const;
  TdxBarManager* OwnerBarManager() override;
};
