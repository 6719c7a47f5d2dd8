#include "BarControlAccessibility.h"

#include <algorithm>

#include "BarItemsLayout.h"
#include "BarLookups.h"
#include "BarNeighbours.h"
#include "IdxBarNavigationOwner.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TCustomForm.h"
#include "TdxBar.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarKeyTipData.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarPainter.h"
#include "TdxBarSubMenuControl.h"
#include "TdxDockControl.h"
#include "WindowRoutines.h"
#include "cxGeometry.h"

ClassRef<TdxBarAccessibilityHelper> TdxDockControl::AccessibilityHelperClass() {
  return TdxDockControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TCustomdxBarControl::AccessibilityHelperClass() {
  return TCustomdxBarControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxBarControl::AccessibilityHelperClass() {
  return TdxBarControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxBarControl::MarkAccessibilityHelperClass() {
  return TdxBarControlMarkAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxBarSubMenuControl::AccessibilityHelperClass() {
  return TdxBarSubMenuControlAccessibilityHelper::Class();
}

TdxBarControl* FindNextToolbar(TdxBarControl* from, bool forward) {
  std::vector<TdxBar*> bars;
  TdxBarManager* const first = from->BarManager();
  TdxBarManager* manager = first;
  do {
    std::ranges::copy(manager->Bars()->All(), std::back_inserter(bars));
    manager = NextBarManager(manager, first->GetMainForm());
  } while (manager != first);
  if (!forward) std::ranges::reverse(bars);
  const auto start = std::ranges::find(bars, from->Bar());
  if (start != bars.end()) std::ranges::rotate(bars, start);
  for (const TdxBar* bar : bars) {
    TdxBarControl* control = bar->Control();
    if (control && control != from && control->IsShowing() &&
        IsWindowChainEnabled(control->WindowHandle()) && bar->ItemLinks()->FirstSelectableLink())
      return control;
  }
  return nullptr;
}

// --- Docks ---

TdxDockControl* TdxDockControlAccessibilityHelper::DockControl() const {
  return static_cast<TdxDockControl*>(OwnerObject());
}
TdxBarManager* TdxDockControlAccessibilityHelper::OwnerBarManager() {
  return DockControl()->BarManager();
}

int TdxDockControlAccessibilityHelper::CountChildren() {
  int count = 0;
  for (int i = 0; i < DockControl()->RowCount(); ++i)
    count += DockControl()->RowAt(i)->ColumnCount();
  return count;
}

TcxAccessibilityHelper* TdxDockControlAccessibilityHelper::GetChildHelper(int index) {
  for (int i = 0; i < DockControl()->RowCount(); ++i) {
    TdxDockRow* row = DockControl()->RowAt(i);
    if (index < row->ColumnCount())
      return row->Columns()[static_cast<std::size_t>(index)].barControl->AccessibilityHelper();
    index -= row->ColumnCount();
  }
  return nullptr;
}

// --- Bar windows ---

TCustomdxBarControl* TCustomdxBarControlAccessibilityHelper::BarControl() const {
  return static_cast<TCustomdxBarControl*>(OwnerObject());
}
TdxBarManager* TCustomdxBarControlAccessibilityHelper::OwnerBarManager() {
  return BarControl()->BarManager();
}

int TCustomdxBarControlAccessibilityHelper::CountChildren() {
  return static_cast<int>(BarControl()->ViewInfo()->ItemControls().size());
}
TcxAccessibilityHelper* TCustomdxBarControlAccessibilityHelper::GetChildHelper(int index) {
  return BarControl()
      ->ViewInfo()
      ->ItemControls()
      .at(static_cast<std::size_t>(index))
      ->AccessibilityHelper();
}

bool TCustomdxBarControlAccessibilityHelper::AllowsChildNavigation(int) {
  return !IsBarFieldFocused(BarControl());
}

TdxBarAccessibilityHelper* TCustomdxBarControlAccessibilityHelper::NextSelectableFrom(
    int index, TShiftState shift) {
  const bool back = shift.Has(ssShift);
  if (shift.Has(ssCtrl)) {
    auto* toolbar = Cast<TdxBarControl>(BarControl());
    TdxBarControl* next = toolbar ? FindNextToolbar(toolbar, !back) : nullptr;
    return next ? next->AccessibilityHelper() : nullptr;
  }
  constexpr TdxBarDirection directions[2][2] = {{bdRight, bdLeft}, {bdDown, bdUp}};
  return index < 0 ? nullptr
                   : NavigationChild(index)->FindNeighbourObject(
                         directions[BarControl()->IsRealVertical()][back]);
}

TdxBarAccessibilityHelper* TCustomdxBarControlAccessibilityHelper::FindItemNeighbour(
    TdxBarItemControl* control, TdxBarDirection direction) {
  return FindNeighbour(control->AccessibilityHelper(), this, direction, false);
}

void TCustomdxBarControlAccessibilityHelper::PlaceKeyTip(TdxBarItemControl* control,
                                                         TdxBarKeyTipInfo& info) {
  info.anchor = RectCenterPoint(ItemControlScreenRect(control));
  info.horizontalAlignment = info.verticalAlignment = ktaCenter;
}

TCustomdxBarControlAccessibilityHelper* TCustomdxBarControlAccessibilityHelper::ShowItems() {
  return this;
}

void TCustomdxBarControlAccessibilityHelper::ReleaseSelection() {
  if (OwnerBarManager()->FocusedBarControl() == BarControl())
    BarControl()->DeselectAll();
  else
    BarControl()->SetSelectedControl(nullptr);
}

// --- Toolbars ---

TdxBarControl* TdxBarControlAccessibilityHelper::Toolbar() const {
  return static_cast<TdxBarControl*>(OwnerObject());
}

TcxAccessibilityHelper* TdxBarControlAccessibilityHelper::GetParentHelper() {
  TdxDockControl* dock = Toolbar()->DockControl();
  return dock ? dock->AccessibilityHelper() : nullptr;
}

int TdxBarControlAccessibilityHelper::CountChildren() {
  return Inherited::CountChildren() + (Toolbar()->Bar()->CaptionButtons()->Count() > 0);
}
TcxAccessibilityHelper* TdxBarControlAccessibilityHelper::GetChildHelper(int index) {
  if (index < Inherited::CountChildren()) return Inherited::GetChildHelper(index);
  return Toolbar()->Bar()->CaptionButtons()->AccessibilityHelper();
}

bool TdxBarControlAccessibilityHelper::ProcessNavigationKey(int key) {
  // At the side of a form the arrows that lead away from it open menus.
  constexpr int turned[] = {VK_UP, VK_LEFT, VK_DOWN, VK_RIGHT};
  if (Toolbar()->IsRealVertical() && key >= VK_LEFT && key <= VK_DOWN) key = turned[key - VK_LEFT];
  return Toolbar()->PassKeyToSelectedControl(key);
}

void TdxBarControlAccessibilityHelper::SelectObject(bool) {
  Toolbar()->SelectItemControl(nullptr);
}

void TdxBarControlAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper*) {
  Toolbar()->CloseAll();
}

TdxBarAccessibilityHelper* TdxBarControlAccessibilityHelper::FindItemNeighbour(
    TdxBarItemControl* control, TdxBarDirection direction) {
  const bool isVertical = direction == bdUp || direction == bdDown;
  if (isVertical != Toolbar()->IsRealVertical())
    return Inherited::FindItemNeighbour(control, direction);
  const TdxBarItemLinks* links = Toolbar()->ItemLinks();
  const TdxBarItemLink* next = direction == bdRight || direction == bdDown
                                   ? links->NextLink(control->ItemLink())
                                   : links->PrevLink(control->ItemLink());
  return next && next->Control() ? next->Control()->AccessibilityHelper() : nullptr;
}

// --- Menus ---

TdxBarSubMenuControl* TdxBarSubMenuControlAccessibilityHelper::Menu() const {
  return static_cast<TdxBarSubMenuControl*>(OwnerObject());
}

bool TdxBarSubMenuControlAccessibilityHelper::ProcessNavigationKey(int key) {
  const TShiftState shift = KeyboardShiftState();
  const bool byTab = key == VK_TAB;
  if (byTab) key = shift.Has(ssShift) ? VK_UP : VK_DOWN;
  if (Menu()->HasMark() && key == VK_DOWN) {
    const TdxBarItemLinks* links = Menu()->ItemLinks();
    const TdxBarItemLink* selected = Menu()->SelectedLink();
    const bool isLast = selected && selected->VisibleIndex() == links->VisibleItemCount() - 1;
    if (shift.Has(ssCtrl) || isLast) Menu()->SetMarkState(msDropped);
    if (shift.Has(ssCtrl) || IsDying()) return true;
  }
  if (Menu()->PassKeyToSelectedControl(key)) return true;
  if (key == VK_LEFT || key == VK_RIGHT) HandleHorizontalKey(key == VK_LEFT);
  if (key == VK_UP || key == VK_DOWN) HandleVerticalKey(key == VK_UP, byTab);
  return true;
}

void TdxBarSubMenuControlAccessibilityHelper::HandleHorizontalKey(bool left) {
  TdxBarNavigationController* navigation = GetBarNavigationController();
  if (TdxBarItemControl* selected = Menu()->GetSelectedControl())
    if (TdxBarAccessibilityHelper* next = FindItemNeighbour(selected, left ? bdLeft : bdRight))
      return navigation->ChangeSelectedObject(false, next, selected->AccessibilityHelper());
  TCustomdxBarControl* root = FindRootToolbar(Menu());
  const bool closesOne =
      left && (Is<TdxBarSubMenuControl>(Menu()->ParentBar()) || (root && root->IsRealVertical()));
  if (closesOne) {
    SendMessage(Menu()->WindowHandle(), WM_KEYDOWN, VK_ESCAPE);
    return;
  }
  // To the next menu of the bar.
  TdxBarItemControl* opener = root ? root->GetSelectedControl() : nullptr;
  if (opener && !root->HasOption(boSelectionReleases))
    navigation->HandleKey(left ? VK_LEFT : VK_RIGHT, {}, root->AccessibilityHelper(),
                          opener->AccessibilityHelper());
}

void TdxBarSubMenuControlAccessibilityHelper::HandleVerticalKey(bool up, bool byTab) {
  const TdxBarItemLinks* links = Menu()->ItemLinks();
  TdxBarItemLink* selected = Menu()->SelectedLink();
  const TdxBarItemLink* next = up ? links->PrevLink(selected) : links->NextLink(selected);
  if (next && next->Control())
    GetBarNavigationController()->ChangeSelectedObject(byTab,
                                                       next->Control()->AccessibilityHelper());
}

void TdxBarSubMenuControlAccessibilityHelper::PlaceKeyTip(TdxBarItemControl* control,
                                                          TdxBarKeyTipInfo& info) {
  const TRect rect = ItemControlScreenRect(control);
  info.anchor = {rect.Left + Menu()->Metrics().iconAreaSize / 2, (rect.Top + rect.Bottom) / 2};
  info.horizontalAlignment = info.verticalAlignment = ktaBehind;
}

TdxBarAccessibilityHelper* TdxBarSubMenuControlAccessibilityHelper::KeyTipParent() {
  TdxBarItemControl* opener = Menu()->OwnerItemControl();
  if (opener) return opener->AccessibilityHelper();
  auto* owner = Supports<IdxBarNavigationOwner>(Menu()->GetOwnerControl());
  return owner ? owner->MenuOpenerHelper() : nullptr;
}

void TdxBarSubMenuControlAccessibilityHelper::EscapeToParentKeyTips() {
  TdxBarAccessibilityHelper* above = FindKeyTipContainerAbove();
  const ObjectLink container(above ? above : KeyTipParent());
  SendMessage(Menu()->WindowHandle(), WM_KEYDOWN, VK_ESCAPE);
  GetBarNavigationController()->SetKeyTipsContainer(container.Get());
}

void TdxBarSubMenuControlAccessibilityHelper::ReleaseSelection() {
  Menu()->SetSelectedControl(nullptr);
}

// --- The mark ---

TdxBarControl* TdxBarControlMarkAccessibilityHelper::Toolbar() const {
  return static_cast<TdxBarControl*>(OwnerObject());
}
TcxAccessibilityHelper* TdxBarControlMarkAccessibilityHelper::GetParentHelper() {
  return Toolbar()->AccessibilityHelper();
}
TRect TdxBarControlMarkAccessibilityHelper::GetScreenRect() {
  return IsVisible() ? Toolbar()->GetMarkRectOnScreen() : TRect();
}
bool TdxBarControlMarkAccessibilityHelper::IsVisible() {
  return Parent()->IsVisible() && Toolbar()->HasMark() && !Toolbar()->GetMarkRect().IsEmpty();
}

bool TdxBarControlMarkAccessibilityHelper::ProcessNavigationKey(int key) {
  if (key != VK_RETURN && key != VK_SPACE) return false;
  const ObjectLink toolbar(Toolbar());
  UnselectObject(nullptr);
  if (toolbar) toolbar->SetMarkState(msDropped);
  return true;
}
void TdxBarControlMarkAccessibilityHelper::SelectionChanged() {
  Toolbar()->GetPainter()->InvalidateBarMark(Toolbar());
}
