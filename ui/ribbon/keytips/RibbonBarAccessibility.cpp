#include "RibbonBarAccessibility.h"

#include "BarLookups.h"
#include "BarNeighbours.h"
#include "Input.h"
#include "TdxBar.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarKeyTipData.h"
#include "TdxBarNavigationController.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonCollapsedGroupPopupBarControl.h"
#include "TdxRibbonGroupBarControl.h"
#include "TdxRibbonGroupBarControlViewInfo.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonQuickAccessBarControl.h"
#include "TdxRibbonQuickAccessGroupButton.h"
#include "TdxRibbonQuickAccessPopupBarControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "TdxStream.h"
#include "WindowRoutines.h"

ClassRef<TdxBarAccessibilityHelper> TdxRibbonGroupsDockControl::AccessibilityHelperClass() {
  return TdxRibbonGroupsDockControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxRibbonGroupBarControl::AccessibilityHelperClass() {
  return TdxRibbonGroupBarControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxRibbonQuickAccessBarControl::AccessibilityHelperClass() {
  return TdxRibbonQuickAccessBarControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxRibbonQuickAccessBarControl::MarkAccessibilityHelperClass() {
  return TdxRibbonQuickAccessBarControlMarkAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper>
TdxRibbonQuickAccessPopupBarControl::AccessibilityHelperClass() {
  return TdxRibbonQuickAccessPopupAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper>
TdxRibbonQuickAccessGroupButtonControl::AccessibilityHelperClass() {
  return TdxRibbonQuickAccessGroupButtonControlAccessibilityHelper::Class();
}

// --- The groups of a tab ---

TdxRibbonGroupsDockControl* TdxRibbonGroupsDockControlAccessibilityHelper::Groups() const {
  return static_cast<TdxRibbonGroupsDockControl*>(OwnerObject());
}
int TdxRibbonGroupsDockControlAccessibilityHelper::CountChildren() {
  return static_cast<int>(Groups()->ViewInfo().Groups().size());
}
TcxAccessibilityHelper* TdxRibbonGroupsDockControlAccessibilityHelper::GetChildHelper(int index) {
  return Groups()->ViewInfo().Groups().at(static_cast<std::size_t>(index))->AccessibilityHelper();
}
TdxBarAccessibilityHelper* TdxRibbonGroupsDockControlAccessibilityHelper::KeyTipParent() {
  return Groups()->Tab()->AccessibilityHelper();
}
TcxAccessibilityHelper* TdxRibbonGroupsDockControlAccessibilityHelper::GetParentHelper() {
  const TdxCustomRibbon* ribbon = Groups()->Ribbon();
  return ribbon && ribbon->IsTabGroupsPopupShown() ? nullptr : KeyTipParent();
}
bool TdxRibbonGroupsDockControlAccessibilityHelper::IsVisible() {
  return Groups()->Ribbon() && Groups()->Ribbon()->AreTabGroupsShown() && Inherited::IsVisible();
}

// --- A bar ---

bool TdxRibbonBarControlAccessibilityHelper::IsPopup() const {
  return Toolbar()->IsPopupControl();
}

TdxBarAccessibilityHelper* TdxRibbonBarControlAccessibilityHelper::NextSelectableFrom(
    int index, TShiftState shift) {
  return shift.Has(ssCtrl) ? Inherited::NextSelectableFrom(index, shift)
                           : FindSelectableSibling(index, !shift.Has(ssShift));
}

bool TdxRibbonBarControlAccessibilityHelper::ActsAsKeyTipContainer() {
  return IsPopup();
}
TdxBarAccessibilityHelper* TdxRibbonBarControlAccessibilityHelper::KeyTipParent() {
  return IsPopup() && Toolbar()->ParentBar() ? Toolbar()->ParentBar()->AccessibilityHelper()
                                             : Inherited::KeyTipParent();
}

void TdxRibbonBarControlAccessibilityHelper::EscapeToParentKeyTips() {
  if (!IsPopup()) return Inherited::EscapeToParentKeyTips();
  TdxBarNavigationController* navigation = GetBarNavigationController();
  const ObjectLink opener(Opener());
  const ObjectLink container(FindKeyTipContainerAbove());
  Toolbar()->HideControl();
  if (container) navigation->SetKeyTipsContainer(container.Get());
  if (opener) navigation->ChangeSelectedObject(true, opener.Get());
}

// --- A group ---

TdxRibbonGroupBarControl* TdxRibbonGroupBarControlAccessibilityHelper::Group() const {
  return static_cast<TdxRibbonGroupBarControl*>(OwnerObject());
}
bool TdxRibbonGroupBarControlAccessibilityHelper::IsKeyTipsOwner() {
  return Group()->IsCollapsed();
}
bool TdxRibbonGroupBarControlAccessibilityHelper::IsSelectableNow() {
  return Group()->IsCollapsed() && IsVisible();
}

TCustomdxBarControlAccessibilityHelper* TdxRibbonGroupBarControlAccessibilityHelper::ShowItems() {
  if (!Group()->IsCollapsed()) throw EdxException();
  const Alive alive(this);
  Group()->SetMarkState(msDropped);
  TCustomdxBarControl* popup = alive ? Group()->ChildBar() : nullptr;
  return popup ? static_cast<TCustomdxBarControlAccessibilityHelper*>(popup->AccessibilityHelper())
               : nullptr;
}

// --- Arrows ---

std::vector<TdxBarAccessibilityHelper*> TdxRibbonGroupBarControlAccessibilityHelper::Candidates(
    TdxBarDirection direction) {
  std::vector<TdxBarAccessibilityHelper*> candidates;
  const bool isVertical = direction == bdUp || direction == bdDown;
  TdxBarAccessibilityHelper* from = isVertical || IsPopup() ? this : Parent();
  if (from) from->CollectSelectable(candidates);
  return candidates;
}

TdxBarAccessibilityHelper* TdxRibbonGroupBarControlAccessibilityHelper::FindFrom(
    TdxBarAccessibilityHelper* element, TdxBarDirection direction) {
  TdxBarAccessibilityHelper* next =
      FindNeighbourAmong(element, Candidates(direction), direction, false);
  return next || IsPopup() ? next : FindOutside(element, direction);
}

TdxBarAccessibilityHelper* TdxRibbonGroupBarControlAccessibilityHelper::FindOutside(
    TdxBarAccessibilityHelper* element, TdxBarDirection direction) {
  TdxCustomRibbon* ribbon = Group()->GetRibbon();
  if (direction == bdUp && !ribbon->IsTabGroupsPopupShown() && ribbon->ActiveTab())
    return ribbon->ActiveTab()->AccessibilityHelper();
  if (direction != bdDown) return nullptr;
  TdxBarAccessibilityHelper* buttons = NavigationChildCount() > 0 && Group()->HasCaptionButtons()
                                           ? NavigationChild(NavigationChildCount() - 1)
                                           : nullptr;
  if (TdxBarAccessibilityHelper* button = buttons ? buttons->FindFirstSelectable() : nullptr)
    return button;
  std::vector<TdxBarAccessibilityHelper*> items;
  if (TCustomdxBarControl* toolbar = ribbon->QuickAccessToolbar()->BarControl())
    toolbar->AccessibilityHelper()->CollectSelectable(items);
  return FindNearestInDirection(element->GetScreenRect(), items, direction, false);
}

TdxBarAccessibilityHelper* TdxRibbonGroupBarControlAccessibilityHelper::FindNeighbourObject(
    TdxBarDirection direction) {
  return FindFrom(this, direction);
}
TdxBarAccessibilityHelper* TdxRibbonGroupBarControlAccessibilityHelper::FindItemNeighbour(
    TdxBarItemControl* control, TdxBarDirection direction) {
  return FindFrom(control->AccessibilityHelper(), direction);
}

// --- The button of a collapsed group ---

bool TdxRibbonGroupBarControlAccessibilityHelper::IsKeyForNavigation(int key) {
  return IsSelectableNow() && (key == VK_RETURN || key == VK_SPACE || key == VK_ESCAPE);
}

bool TdxRibbonGroupBarControlAccessibilityHelper::ProcessNavigationKey(int key) {
  if (!IsSelectableNow()) return Inherited::ProcessNavigationKey(key);
  if (key != VK_RETURN && key != VK_SPACE) return false;
  if (TdxBarAccessibilityHelper* items = ShowItems())
    GetBarNavigationController()->ChangeSelectedObject(false, items->FindFirstSelectable());
  return true;
}

void TdxRibbonGroupBarControlAccessibilityHelper::SelectObject(bool byTab) {
  if (!IsSelectableNow()) return Inherited::SelectObject(byTab);
  TdxBarAccessibilityHelper::SelectObject(byTab);
  Group()->SetMarkState(msHot);
  if (auto* dock = Cast<TdxRibbonGroupsDockControl>(Group()->DockControl()))
    dock->MakeRectVisible(Group()->BoundsRect());
}

void TdxRibbonGroupBarControlAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper* next) {
  if (!IsSelectableNow()) return Inherited::UnselectObject(next);
  TdxBarAccessibilityHelper::UnselectObject(next);
  if (Group()->MarkState() == msHot) Group()->SetMarkState(msNormal);
}

// --- Key tips ---

std::string TdxRibbonGroupBarControlAccessibilityHelper::GetUserKeyTip() {
  return Group()->Bar()->KeyTip();
}
std::string TdxRibbonGroupBarControlAccessibilityHelper::GetAutoKeyTip() {
  return "Z" + Group()->Bar()->Caption().substr(0, 1);
}

void TdxRibbonGroupBarControlAccessibilityHelper::GetKeyTipInfo(TdxBarKeyTipInfo& info) {
  Inherited::GetKeyTipInfo(info);
  if (!info.isShown) return;
  const TRect rect = GetScreenRect();
  info.anchor.X = (rect.Left + rect.Right) / 2;
  info.horizontalAlignment = ktaCenter;
  PlaceCaptionKeyTip(info);
}

void TdxRibbonGroupBarControlAccessibilityHelper::CollectKeyTipsData(
    std::vector<Owned<TdxBarKeyTipData>>& list) {
  // Where the icons are is known once they have been painted.
  const Alive alive(this);
  if (IsVisible()) Group()->Update();
  if (alive) Inherited::CollectKeyTipsData(list);
}

void TdxRibbonGroupBarControlAccessibilityHelper::AddKeyTipData(
    std::vector<Owned<TdxBarKeyTipData>>& list) {
  Inherited::AddKeyTipData(list);
  for (TdxBarItemControl* item : Group()->ViewInfo()->ItemControls())
    if (item->CanSelect()) item->AccessibilityHelper()->AddKeyTipData(list);
}

void TdxRibbonGroupBarControlAccessibilityHelper::PlaceKeyTip(TdxBarItemControl* control,
                                                              TdxBarKeyTipInfo& info) {
  const TRect rect = ItemControlScreenRect(control);
  const TRect client = Group()->ClientRect();
  const TRect item = control->Bounds();
  // Three rows; of two, the lower one stands at the third line, and one alone at the second.
  const int middle = (item.Top + item.Bottom) * 50 / std::max(client.Height(), 1);
  const bool isLarge = control->ViewInfo()->GetViewLevel() == ivlLargeIconWithText;
  const int row = isLarge || middle > 60 ? 2 : middle < 40 ? 0 : 1;
  const TRect& image = control->ViewInfo()->ImageBounds();
  const bool hasGlyph = !image.IsEmpty();
  info.anchor = {hasGlyph ? rect.Left - item.Left + (image.Left + image.Right) / 2
                          : (rect.Left + rect.Right) / 2,
                 Group()->GroupViewInfo().GetRowKeyTipBaseLine(row)};
  info.horizontalAlignment = hasGlyph && !isLarge ? ktaBehind : ktaCenter;
  info.verticalAlignment = ktaCenter;
  HideIfScrolledAway(info);
}

void TdxRibbonGroupBarControlAccessibilityHelper::HideIfScrolledAway(TdxBarKeyTipInfo& info) const {
  if (IsPopup() || !Group()->DockControl()) return;
  const TRect dock = GetControlWindowRect(Group()->DockControl());
  info.isShown &= info.anchor.X >= dock.Left && info.anchor.X < dock.Right;
}

void TdxRibbonGroupBarControlAccessibilityHelper::PlaceCaptionKeyTip(TdxBarKeyTipInfo& info) {
  info.anchor.Y = Group()->GroupViewInfo().GetBottomKeyTipBaseLine();
  info.verticalAlignment = ktaBehind;
  HideIfScrolledAway(info);
}

TdxBarAccessibilityHelper* TdxRibbonGroupBarControlAccessibilityHelper::Opener() {
  return static_cast<TdxRibbonCollapsedGroupPopupBarControl*>(Group())->OpenerHelper();
}

void TdxRibbonGroupBarControlAccessibilityHelper::ExecuteKeyTip() {
  if (TdxBarAccessibilityHelper* items = ShowItems())
    GetBarNavigationController()->SetKeyTipsContainer(items);
}

// --- The quick-access toolbar ---

namespace {

// Links that are cut off keep their numbers.
std::string NumberedKeyTip(const TdxBarItemLinks* links, const TdxBarItemLink* link) {
  const int number = links->CanVisibleIndexOf(link) + 1;
  if (number <= 0 || number > 44) return {};
  if (number <= 9) return std::to_string(number);
  if (number <= 18) return "0" + std::to_string(19 - number);
  return {'0', static_cast<char>('A' + number - 19)};
}

void AddNumberedKeyTip(std::vector<Owned<TdxBarKeyTipData>>& list, TdxBarItemControl* item,
                       const std::string& text) {
  if (!item->CanSelect()) return;
  item->AccessibilityHelper()->AddKeyTipData(list);
  list.back()->info.text = text;
}

void PlaceBelowMiddle(TdxBarKeyTipInfo& info, const TRect& rect) {
  info.anchor = {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2};
  info.horizontalAlignment = ktaCenter;
  info.verticalAlignment = ktaBehind;
}

}  // namespace

TcxAccessibilityHelper* TdxRibbonQuickAccessBarControlAccessibilityHelper::GetParentHelper() {
  auto* bar = static_cast<TdxRibbonQuickAccessBarControl*>(OwnerObject());
  return bar->GetRibbon() ? bar->GetRibbon()->AccessibilityHelper() : nullptr;
}
int TdxRibbonQuickAccessBarControlAccessibilityHelper::CountChildren() {
  return Inherited::CountChildren() + Toolbar()->HasMark();
}
TcxAccessibilityHelper* TdxRibbonQuickAccessBarControlAccessibilityHelper::GetChildHelper(
    int index) {
  return index < Inherited::CountChildren() ? Inherited::GetChildHelper(index)
                                            : Toolbar()->MarkAccessibilityHelper();
}

TCustomdxBarControlAccessibilityHelper*
TdxRibbonQuickAccessBarControlAccessibilityHelper::ShowItems() {
  const ObjectLink toolbar(Toolbar());
  toolbar->SetMarkState(msDropped);
  return toolbar && toolbar->ChildBar() ? static_cast<TCustomdxBarControlAccessibilityHelper*>(
                                              toolbar->ChildBar()->AccessibilityHelper())
                                        : nullptr;
}

TdxBarAccessibilityHelper* TdxRibbonQuickAccessBarControlAccessibilityHelper::FindItemNeighbour(
    TdxBarItemControl* control, TdxBarDirection direction) {
  return FindNeighbour(control->AccessibilityHelper(),
                       static_cast<TdxBarAccessibilityHelper*>(GetRootHelper()), direction, false);
}

void TdxRibbonQuickAccessBarControlAccessibilityHelper::CollectKeyTipsData(
    std::vector<Owned<TdxBarKeyTipData>>& list) {
  if (!IsVisible()) return;
  for (TdxBarItemControl* item : Toolbar()->ViewInfo()->ItemControls())
    AddNumberedKeyTip(list, item, NumberedKeyTip(Toolbar()->ItemLinks(), item->ItemLink()));
  if (Toolbar()->HasMark()) Toolbar()->MarkAccessibilityHelper()->AddKeyTipData(list);
}

void TdxRibbonQuickAccessBarControlAccessibilityHelper::PlaceKeyTip(TdxBarItemControl* control,
                                                                    TdxBarKeyTipInfo& info) {
  PlaceBelowMiddle(info, ItemControlScreenRect(control));
}

// --- Behind its mark ---

TdxBarAccessibilityHelper* TdxRibbonQuickAccessPopupAccessibilityHelper::Opener() {
  return static_cast<TdxBarControl*>(Toolbar()->ParentBar())->MarkAccessibilityHelper();
}

void TdxRibbonQuickAccessPopupAccessibilityHelper::CollectKeyTipsData(
    std::vector<Owned<TdxBarKeyTipData>>& list) {
  const TdxBarItemLinks* links = Toolbar()->ParentBar()->ItemLinks();
  for (TdxBarItemControl* item : Toolbar()->ViewInfo()->ItemControls())
    if (const TdxBarItemLink* original = item->ItemLink()->OriginalLink())
      AddNumberedKeyTip(list, item, NumberedKeyTip(links, original));
}

void TdxRibbonQuickAccessPopupAccessibilityHelper::PlaceKeyTip(TdxBarItemControl* control,
                                                               TdxBarKeyTipInfo& info) {
  PlaceBelowMiddle(info, ItemControlScreenRect(control));
}

bool TdxRibbonQuickAccessBarControlMarkAccessibilityHelper::ProcessNavigationKey(int key) {
  const ObjectLink toolbar(Toolbar());
  if (!Inherited::ProcessNavigationKey(key)) return false;
  if (TCustomdxBarControl* popup = toolbar ? toolbar->ChildBar() : nullptr)
    GetBarNavigationController()->ChangeSelectedObject(
        false, popup->AccessibilityHelper()->FindFirstSelectable());
  return true;
}

std::string TdxRibbonQuickAccessBarControlMarkAccessibilityHelper::GetAutoKeyTip() {
  return Toolbar()->IsTruncated() ? "00" : "";
}

void TdxRibbonQuickAccessBarControlMarkAccessibilityHelper::GetKeyTipInfo(TdxBarKeyTipInfo& info) {
  Inherited::GetKeyTipInfo(info);
  PlaceBelowMiddle(info, GetScreenRect());
}

void TdxRibbonQuickAccessBarControlMarkAccessibilityHelper::ExecuteKeyTip() {
  TCustomdxBarControlAccessibilityHelper* items =
      static_cast<TCustomdxBarControlAccessibilityHelper*>(Parent())->ShowItems();
  if (items) GetBarNavigationController()->SetKeyTipsContainer(items);
}
