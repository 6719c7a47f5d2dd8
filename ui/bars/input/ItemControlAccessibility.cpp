#include "ItemControlAccessibility.h"

#include <algorithm>

#include "BarControlAccessibility.h"
#include "BarKeys.h"
#include "BarLookups.h"
#include "Guards.h"
#include "TCustomdxBarControl.h"
#include "TMenuItem.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLink.h"
#include "TdxBarKeyTipData.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"

ClassRef<TdxBarAccessibilityHelper> TdxBarItemControl::AccessibilityHelperClass() {
  if (IsWindowControl()) return TdxBarWinControlAccessibilityHelper::Class();
  return TdxBarItemControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxBarButtonLikeControl::AccessibilityHelperClass() {
  return TdxBarButtonLikeControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxBarButtonControl::AccessibilityHelperClass() {
  return TdxBarButtonControlAccessibilityHelper::Class();
}
ClassRef<TdxBarAccessibilityHelper> TdxBarSubItemControl::AccessibilityHelperClass() {
  return TdxBarSubItemControlAccessibilityHelper::Class();
}

// --- Tree ---

TdxBarItemControl* TdxBarItemControlAccessibilityHelper::ItemControl() const {
  return static_cast<TdxBarItemControl*>(OwnerObject());
}
TCustomdxBarControlAccessibilityHelper* TdxBarItemControlAccessibilityHelper::BarHelper() const {
  return static_cast<TCustomdxBarControlAccessibilityHelper*>(
      ItemControl()->Parent()->AccessibilityHelper());
}
TcxAccessibilityHelper* TdxBarItemControlAccessibilityHelper::GetParentHelper() {
  return BarHelper();
}
TRect TdxBarItemControlAccessibilityHelper::GetScreenRect() {
  return ItemControlScreenRect(ItemControl());
}
bool TdxBarItemControlAccessibilityHelper::IsVisible() {
  return BarHelper()->IsVisible() && !BarHelper()->IsKeyTipsOwner() &&
         !ItemControl()->Bounds().IsEmpty();
}
bool TdxBarItemControlAccessibilityHelper::IsSelectableNow() {
  return IsVisible() && ItemControl()->CanSelect();
}

// --- Keyboard ---

TdxBarAccessibilityHelper* TdxBarItemControlAccessibilityHelper::FindNeighbourObject(
    TdxBarDirection direction) {
  return BarHelper()->FindItemNeighbour(ItemControl(), direction);
}

bool TdxBarItemControlAccessibilityHelper::ProcessNavigationKey(int key) {
  return BarHelper()->ProcessNavigationKey(key);
}

void TdxBarItemControlAccessibilityHelper::SelectObject(bool byTab) {
  const ObjectLink control(ItemControl());
  const ObjectLink bar(control->Parent());
  bar->IsActive() ? bar->SetSelectedControl(control.Get()) : bar->SelectItemControl(control.Get());
  if (!bar || !control) return;
  const bool opensMenus = bar->GetKind() != bkSubMenu && bar->IsDowned();
  if (opensMenus && control->IsDropDown()) return control->ControlActivate(true);
  if (control->IsWindowControl() && (byTab || !bar->HasOption(boSelectsOnEscape)))
    control->Click(false);
}

void TdxBarItemControlAccessibilityHelper::UnselectObject(TdxBarAccessibilityHelper* next) {
  const auto* item = Cast<TdxBarItemControlAccessibilityHelper>(next);
  if (!item || item->BarHelper() != BarHelper()) BarHelper()->ReleaseSelection();
}

// --- Key tips ---

std::string TdxBarItemControlAccessibilityHelper::GetUserKeyTip() {
  return ItemControl()->Item()->KeyTip();
}

std::string TdxBarItemControlAccessibilityHelper::GetAutoKeyTip() {
  const TShortCut shortCut = ItemControl()->GetShortCut();
  if (shortCut >= ShortCut('A', {ssCtrl}) && shortCut <= ShortCut('Z', {ssCtrl}))
    return ShortCutToText(shortCut).substr(ShortCutToText(shortCut).size() - 1);
  const std::string caption = ItemControl()->GetCaption();
  const int place = FindAccelCharPos(caption);
  return place ? caption.substr(static_cast<std::size_t>(place - 1), 1) : "Y";
}

void TdxBarItemControlAccessibilityHelper::GetKeyTipInfo(TdxBarKeyTipInfo& info) {
  Inherited::GetKeyTipInfo(info);
  info.isEnabled = ItemControl()->IsEnabled();
  if (info.isShown) BarHelper()->PlaceKeyTip(ItemControl(), info);
}

TdxBarAccessibilityHelper* TdxBarItemControlAccessibilityHelper::KeyTipTarget() {
  if (IsVisible() || !CanShowKeyTip()) return this;
  const ObjectLink element(this);
  const ObjectLink link(ItemControl()->ItemLink());
  const TCustomdxBarControlAccessibilityHelper* bar = BarHelper()->ShowItems();
  if (!bar || !link) return element.Get();
  const auto& shown = bar->BarControl()->ViewInfo()->ItemControls();
  const auto copy = std::ranges::find_if(shown, [&](const TdxBarItemControl* control) {
    return control->ItemLink()->OriginalLink() == link.Get();
  });
  return copy == shown.end() ? element.Get() : (*copy)->AccessibilityHelper();
}

void TdxBarButtonLikeControlAccessibilityHelper::ExecuteKeyTip() {
  if (IsDropDownPart()) {
    TdxBarNavigationController* navigation = GetBarNavigationController();
    navigation->ChangeSelectedObject(true, this);
    if (IsDying()) return;
    if (ShowDropDown()) {
      navigation->EndKeyTips();
      if (TCustomdxBarControl* menu = GetActiveBarControl())
        navigation->SetKeyTipsContainer(menu->AccessibilityHelper());
      return;
    }
  }
  if (!IsDying()) DoDefaultAction();
}

void TdxBarButtonLikeControlAccessibilityHelper::DoDefaultAction() {
  const ObjectLink control(ItemControl());
  const ObjectLink item(control->Item());
  GetBarNavigationController()->StopNavigation();
  if (!control || !item || !control->IsEnabled()) return;
  // It shows no press: nobody has pressed it.
  const bool unclicks = item->UnclickAfterDoing();
  item->SetUnclickAfterDoing(false);
  Finally([&] { control->PerformClick(); },
          [&] {
            if (item) item->SetUnclickAfterDoing(unclicks);
          });
}

bool TdxBarButtonLikeControlAccessibilityHelper::ShowDropDown() {
  const ObjectLink control(static_cast<TdxBarButtonLikeControl*>(ItemControl()));
  control->SetBarDowned(false);
  return control && control->IsDroppedDown();
}

bool TdxBarButtonControlAccessibilityHelper::IsDropDownPart() {
  return ItemControl()->IsDropDown();
}

void TdxBarWinControlAccessibilityHelper::ExecuteKeyTip() {
  const ObjectLink element(this);
  GetBarNavigationController()->StopNavigation();
  if (element) GetBarNavigationController()->ChangeSelectedObject(true, element.Get());
}
