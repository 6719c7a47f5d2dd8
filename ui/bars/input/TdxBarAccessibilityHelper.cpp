#include "TdxBarAccessibilityHelper.h"

#include "BarKeyTips.h"
#include "BarNeighbours.h"
#include "Input.h"
#include "TdxBarNavigationController.h"
#include "TdxStream.h"
#include "WindowRoutines.h"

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
}

TdxBarManager* TdxBarAccessibilityHelper::OwnerBarManager() {
  if (!Parent()) throw EdxException();
  return Parent()->OwnerBarManager();
}

// --- Tree ---

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindSelectable(bool forward) {
  if (!IsVisible()) return nullptr;
  if (IsSelectableNow()) return this;
  return FindSelectableChild(forward ? -1 : NavigationChildCount(), forward);
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindSelectableChild(int after, bool forward) {
  const int step = forward ? 1 : -1;
  for (int i = after + step; i >= 0 && i < NavigationChildCount(); i += step)
    if (TdxBarAccessibilityHelper* found = NavigationChild(i)->FindSelectable(forward))
      return found;
  return nullptr;
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindSelectableSibling(int child,
                                                                            bool forward) {
  if (TdxBarAccessibilityHelper* found = FindSelectableChild(child, forward)) return found;
  // It lies before what it contains.
  if (!forward && IsSelectableNow()) return this;
  if (Parent())
    return Parent()->FindSelectableSibling(Parent()->NavigationChildIndex(this), forward);
  return FindSelectableChild(forward ? -1 : NavigationChildCount(), forward);
}

void TdxBarAccessibilityHelper::CollectSelectable(std::vector<TdxBarAccessibilityHelper*>& list) {
  if (!IsVisible()) return;
  if (IsSelectableNow()) list.push_back(this);
  for (int i = 0; i < CountChildren(); ++i)
    static_cast<TdxBarAccessibilityHelper*>(GetChildHelper(i))->CollectSelectable(list);
}

// --- Keyboard ---

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindNeighbourObject(
    TdxBarDirection direction) {
  return FindNeighbour(this, static_cast<TdxBarAccessibilityHelper*>(GetRootHelper()), direction,
                       true);
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindSiblingInDirection(TShiftState shift) {
  return Parent() ? Parent()->NextSelectableFrom(Parent()->NavigationChildIndex(this), shift)
                  : nullptr;
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::NextSelectableFrom(int index,
                                                                         TShiftState shift) {
  return FindSelectableSibling(index, !shift.Has(ssShift));
}

bool TdxBarAccessibilityHelper::IsSelected() {
  return GetBarNavigationController()->SelectedObject() == this;
}
void TdxBarAccessibilityHelper::SelectObject(bool) {
  GetBarNavigationController()->PutSelectedObject(this);
}
void TdxBarAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper*) {
  GetBarNavigationController()->PutSelectedObject(nullptr);
}
void TdxBarAccessibilityHelper::SelectIfNavigating() {
  if (GetBarNavigationController()->IsNavigating()) SelectObject(false);
}

// --- Key tips ---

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

void TdxBarAccessibilityHelper::AddKeyTipData(std::vector<Owned<TdxBarKeyTipData>>& list) {
  auto data = MakeOwned<TdxBarKeyTipData>();
  GetKeyTipInfo(data->info);
  data->element = this;
  list.push_back(std::move(data));
}

void TdxBarAccessibilityHelper::CollectKeyTipsData(std::vector<Owned<TdxBarKeyTipData>>& list) {
  if (!IsVisible()) return;
  for (int i = 0; i < CountChildren(); ++i) {
    auto* child = static_cast<TdxBarAccessibilityHelper*>(GetChildHelper(i));
    child->IsSelectableNow() ? child->AddKeyTipData(list) : child->CollectKeyTipsData(list);
  }
}

TdxBarAccessibilityHelper* TdxBarAccessibilityHelper::FindKeyTipContainerAbove() {
  TdxBarAccessibilityHelper* above = KeyTipParent();
  while (above && !above->ActsAsKeyTipContainer()) above = above->KeyTipParent();
  return above;
}

void TdxBarAccessibilityHelper::EscapeToParentKeyTips() {
  TdxBarNavigationController* navigation = GetBarNavigationController();
  TdxBarAccessibilityHelper* container = FindKeyTipContainerAbove();
  if (!container) return navigation->StopNavigation();
  const ObjectLink element(this);
  navigation->SetKeyTipsContainer(container);
  navigation->ChangeSelectedObject(true, element.Get());
}

// --- Windows and buttons ---

HWND TdxBarWindowAccessibilityHelper::GetOwnerWindowHandle() {
  return static_cast<TWinControl*>(OwnerObject())->WindowHandle();
}
TRect TdxBarWindowAccessibilityHelper::GetScreenRect() {
  return IsVisible() ? GetControlWindowRect(static_cast<TWinControl*>(OwnerObject())) : TRect();
}
bool TdxBarWindowAccessibilityHelper::IsVisible() {
  return IsControlWindowVisible(static_cast<TWinControl*>(OwnerObject()));
}

bool TdxBarPlainButtonAccessibilityHelper::IsKeyForNavigation(int key) {
  return key == VK_RETURN || key == VK_ESCAPE || key == VK_SPACE;
}
void TdxBarPlainButtonAccessibilityHelper::SelectObject(bool byTab) {
  Inherited::SelectObject(byTab);
  SelectionChanged();
}
void TdxBarPlainButtonAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper* next) {
  Inherited::UnselectObject(next);
  SelectionChanged();
}
