#include "TdxBarAccessibilityHelper.h"

#include "TCustomdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarKeyTipData.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxStream.h"

int TcxAccessibilityHelper::IndexOfChild(TcxAccessibilityHelper* child) {
  for (int i = 0; i < CountChildren(); ++i)
    if (GetChildHelper(i) == child) return i;
  return -1;
}

TcxAccessibilityHelper* TcxAccessibilityHelper::GetRootHelper() {
  TcxAccessibilityHelper* root = this;
  while (TcxAccessibilityHelper* parent = root->GetParentHelper()) root = parent;
  return root;
}

void TdxBarAccessibilityHelper::Destroy() {
  if (GetBarNavigationController()) GetBarNavigationController()->ForgetObject(this);
  Inherited::Destroy();
}

TdxBarManager* TdxBarAccessibilityHelper::OwnerBarManager() {
  throw EdxException();
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::DefaultNavigationObject() {
  return nullptr;
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindFirstSelectable() {
  if (!IsVisible()) return nullptr;
  if (IsSelectableNow()) return this;
  for (int i = 0; i < NavigationChildCount(); ++i)
    if (TdxBarAccessibilityHelper* found = NavigationChild(i)->FindFirstSelectable()) return found;
  return nullptr;
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindNeighbourObject(TdxBarDirection) {
  return nullptr;
}
TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindSiblingInDirection(TShiftState shift) {
  return Parent() ? Parent()->NextSelectableFrom(Parent()->NavigationChildIndex(this), shift)
                  : nullptr;
}
TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::NextSelectableFrom(int index,
                                                                         TShiftState shift) {
  return nullptr;
}

bool TdxBarAccessibilityHelper::IsSelected() {
  return GetBarNavigationController()->SelectedObject() == this;
}
void TdxBarAccessibilityHelper::SelectObject(bool setFocus) {}
void TdxBarAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper* next) {}

IdxBarKeyTipWindowsManager* TdxBarAccessibilityHelper::QueryKeyTipWindowsManager() {
  return KeyTipParent() ? KeyTipParent()->QueryKeyTipWindowsManager() : nullptr;
}

std::string TdxBarAccessibilityHelper::GetKeyTipText() {
  const std::string own = GetUserKeyTip();
  return (own.empty() ? GetAutoKeyTip() : own).substr(0, 3);
}

void TdxBarAccessibilityHelper::GetKeyTipInfo(TdxBarKeyTipInfo& info) {
  info = {.text = GetKeyTipText(), .isShown = IsVisible()};
}
void TdxBarAccessibilityHelper::CollectKeyTipsData(std::vector<Owned<TdxBarKeyTipData>>&) {}
void TdxBarAccessibilityHelper::EscapeToParentKeyTips() {}

TCustomdxBarControl* TCustomdxBarControlAccessibilityHelper::BarControl() const {
  return static_cast<TCustomdxBarControl*>(OwnerObject());
}
TdxBarManager* TCustomdxBarControlAccessibilityHelper::OwnerBarManager() {
  return BarControl()->BarManager();
}

TdxBarItemControl* TdxBarItemControlAccessibilityHelper::ItemControl() const {
  return static_cast<TdxBarItemControl*>(OwnerObject());
}
TdxBarManager* TdxBarItemControlAccessibilityHelper::OwnerBarManager() {
  return ItemControl()->BarManager();
}
