#include "BarSelection.h"
#include "FollowMouse.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarDragInfo.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"
#include "WindowRoutines.h"

// What the mouse does in a bar window while it is customized.

// Menus of no bar are as the program made them.
bool TCustomdxBarControl::IsCustomizing() {
  return BarManager()->IsCustomizingOrDesigning() && !IsInPopupChain();
}

bool TCustomdxBarControl::IsCustomizingFor(TdxBarManager* manager, HWND window) {
  if (manager && manager->IsCustomizing() && window != WindowHandle()) return true;
  TdxBarItemControl* selected = GetSelectedControl();
  return !selected || selected->AcceptsManager(manager);
}

bool TCustomdxBarControl::AllowsCustomizing() {
  const auto* opener = Cast<TdxBarSubItem>(GetLinksOwnerObject());
  return BarManager()->IsDesigning() || (opener && opener->AllowCustomizing);
}

// Only a ribbon places its items in rows and gives them sizes.
TdxBarDesignActions TCustomdxBarControl::ForbiddenDesignActions() {
  const TdxBarDesignActions ofRibbons{daPosition, daViewLevels, daButtonGroup, daDistributed};
  return ofRibbons +
         TdxBarDesignActions{GetKind() == bkSubMenu ? daPaintStyle : daMostRecentlyUsed};
}

bool TCustomdxBarControl::CanShowCustomizingPopup(bool rightButton) {
  if (!rightButton) return HasOption(boPopupOnAnyClick) && !IsCustomizing();
  return IsCustomizing() || (!HasOption(boPopupOnAnyClick) && !IsInPopupChain());
}

void TCustomdxBarControl::ShowCustomizingPopupFor(TdxBarItemControl* control) {
  if (!IsCustomizing()) {
    if (GetKind() == bkToolbar)
      GetBarDesignController()->ShowToolbarsPopup(BarManager(), GetPainter());
  } else if (control) {
    GetBarDesignController()->ShowLinkPopup(this, control->ItemLink());
  }
}

void TCustomdxBarControl::DesignSelectControl(TdxBarItemControl* control, TMouseButton button,
                                              TShiftState shift) {
  TdxBarDesignController* designer = GetBarDesignController();
  const ObjectLink pressed(control);
  if (!control) SetActive(false);
  if (IsDying()) return;
  designer->SelectByMouse(control ? control->ItemLink() : GetLinksOwnerObject(), button, shift);
  if (!pressed) return;
  selection_->closesMenu = control->IsDroppedDown();
  SelectItemControl(control);
  // Its menu is customized in its place.
  if (!pressed || button != mbLeft || !pressed->HasSubMenu()) return;
  pressed->SetSelectedByMouse(true);
  if (!selection_->closesMenu) pressed->ControlActivate(true, true);
}

namespace {

void SizeField(TdxBarItemControl* control, TPoint point) {
  const ObjectLink field(control);
  const ObjectLink bar(control->Parent());
  control->BeginSizing(point);
  const bool isReleased = FollowMouseUntilReleased(bar->WindowHandle(), [&](TPoint mouse) {
    if (field) field->Sizing(bar->ScreenToClient(mouse));
    return static_cast<bool>(field);
  });
  if (field) field->EndSizing(isReleased);
}

}  // namespace

void TCustomdxBarControl::BeginDragItem(TPoint point, bool sameSelection) {
  const ObjectLink manager(BarManager());
  const ObjectLink link(GetBarDesignController()->SelectedItemLink(BarManager()));
  if (!link || link->BarControl() != this || !link->Control()) return;
  if (sameSelection && link->Control()->IsSizingPoint(point))
    return SizeField(link->Control(), point);
  const TPoint press = ClientToScreen(point);
  const bool isDrag = DragDetectAt(WindowHandle(), press) == ddDrag;
  if (IsDying() || !manager || !link) return;
  if (isDrag) return manager->DragInfo().DragAndDrop(link->Item(), link.Get(), press);
  if (std::exchange(selection_->closesMenu, false) && link->Control())
    link->Control()->ControlInactivate(true);
}
