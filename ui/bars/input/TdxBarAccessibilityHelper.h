#pragma once

#include <string>
#include <vector>

#include "BarTypes.h"
#include "ControlTypes.h"
#include "TObject.h"
#include "WindowTypes.h"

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
  // -1 for none of them.
  virtual int IndexOfChild(TcxAccessibilityHelper* child);
  virtual TcxAccessibilityHelper* GetParentHelper() { return nullptr; }
  TcxAccessibilityHelper* GetRootHelper();
  virtual HWND GetOwnerWindowHandle() { return {}; }
  virtual TRect GetScreenRect() { return {}; }
  virtual bool IsVisible() { return false; }
  // By the keyboard, now.
  virtual bool IsSelectableNow() { return false; }

 private:
  TObject* owner_ = nullptr;
};

// Derived ones are in BarControlAccessibility.h and ItemControlAccessibility.h.
class TdxBarAccessibilityHelper : public TcxAccessibilityHelper {
  CLASS(TdxBarAccessibilityHelper, TcxAccessibilityHelper)
 public:
  // --- Tree ---
  // Those of what it lies in.
  virtual TdxBarManager* OwnerBarManager();
  HWND GetOwnerWindowHandle() override {
    return Parent() ? Parent()->GetOwnerWindowHandle() : HWND();
  }
  TdxBarAccessibilityHelper* Parent() {
    return static_cast<TdxBarAccessibilityHelper*>(GetParentHelper());
  }
  virtual int NavigationChildCount() { return CountChildren(); }
  virtual TdxBarAccessibilityHelper* NavigationChild(int index) {
    return static_cast<TdxBarAccessibilityHelper*>(GetChildHelper(index));
  }
  virtual int NavigationChildIndex(TdxBarAccessibilityHelper* child) { return IndexOfChild(child); }
  // Itself or the first one below it.
  TdxBarAccessibilityHelper* FindFirstSelectable() { return FindSelectable(true); }
  // Behind the child, or before it, and on in the parents; round and round.
  TdxBarAccessibilityHelper* FindSelectableSibling(int child, bool forward);
  // All that can be selected, itself included.
  void CollectSelectable(std::vector<TdxBarAccessibilityHelper*>& list);

  // --- Keyboard ---
  virtual bool AllowsChildNavigation(int key) { return true; }
  // Where Alt begins.
  virtual TdxBarAccessibilityHelper* DefaultNavigationObject() { return nullptr; }
  virtual TdxBarAccessibilityHelper* FindNeighbourObject(TdxBarDirection direction);
  // The next one by Tab.
  virtual TdxBarAccessibilityHelper* FindSiblingInDirection(TShiftState shift);
  virtual TdxBarAccessibilityHelper* NextSelectableFrom(int index, TShiftState shift);
  // It does something with the key; else only arrows and Tab are for it.
  virtual bool IsKeyForNavigation(int key) { return false; }
  // True when the key is done with.
  virtual bool ProcessNavigationKey(int key) { return false; }
  bool IsSelected();
  virtual void SelectObject(bool byTab);
  virtual void UnselectObject(TdxBarAccessibilityHelper* next);
  // After Escape in what it has opened.
  void SelectIfNavigating();

  // --- Key tips ---
  // Nil: there are none here.
  virtual IdxBarKeyTipWindowsManager* QueryKeyTipWindowsManager();
  virtual std::string GetUserKeyTip() { return {}; }
  virtual std::string GetAutoKeyTip() { return {}; }
  std::string GetKeyTipText();
  virtual void GetKeyTipInfo(TdxBarKeyTipInfo& info);
  virtual void AddKeyTipData(std::vector<Owned<TdxBarKeyTipData>>& list);
  // Of what can be selected below it.
  virtual void CollectKeyTipsData(std::vector<Owned<TdxBarKeyTipData>>& list);
  virtual TdxBarAccessibilityHelper* KeyTipParent() { return Parent(); }
  // A level of its own, to which Escape returns.
  virtual bool ActsAsKeyTipContainer() { return IsSelectableNow(); }
  TdxBarAccessibilityHelper* FindKeyTipContainerAbove();
  // Who does what its key tip says: one that is hidden may first have to be shown elsewhere. Nil
  // when it has gone meanwhile.
  virtual TdxBarAccessibilityHelper* KeyTipTarget() { return this; }
  virtual void ExecuteKeyTip() {}
  virtual void EscapeToParentKeyTips();

 protected:
  // The navigation forgets it.
  void Destroy() override;
  virtual TdxBarAccessibilityHelper* FindSelectable(bool forward);

 private:
  TdxBarAccessibilityHelper* FindSelectableChild(int after, bool forward);
};

// Of a control with a window.
class TdxBarWindowAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxBarWindowAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  HWND GetOwnerWindowHandle() override;
  TRect GetScreenRect() override;
  bool IsVisible() override;
};

// Of a button that is no item.
class TdxBarPlainButtonAccessibilityHelper : public TdxBarAccessibilityHelper {
  CLASS(TdxBarPlainButtonAccessibilityHelper, TdxBarAccessibilityHelper)
 public:
  bool IsSelectableNow() override { return IsVisible(); }
  bool IsKeyForNavigation(int key) override;
  void SelectObject(bool byTab) override;
  void UnselectObject(TdxBarAccessibilityHelper* next) override;

 protected:
  virtual void SelectionChanged() = 0;
};
