#include "TCustomdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemLink.h"
#include "TdxBarManager.h"

// What the mouse does in a bar window while it is customized.

bool TCustomdxBarControl::IsCustomizing() {
  return BarManager()->IsCustomizingOrDesigning();
}

bool TCustomdxBarControl::IsCustomizingFor(TdxBarManager* manager, HWND window) {
  return manager && manager->IsCustomizing();
}

bool TCustomdxBarControl::AllowsCustomizing() {
  return BarManager()->IsDesigning();
}

bool TCustomdxBarControl::CanShowCustomizingPopup(bool rightButton) {
  if (!rightButton) return HasOption(boPopupOnAnyClick) && !IsCustomizing();
  return IsCustomizing() || (!HasOption(boPopupOnAnyClick) && !IsInPopupChain());
}

void TCustomdxBarControl::ShowCustomizingPopupFor(TdxBarItemControl* control) {
  if (control) GetBarDesignController()->ShowLinkPopup(this, control->ItemLink());
}

void TCustomdxBarControl::DesignSelectControl(TdxBarItemControl* control, TMouseButton button,
                                              TShiftState shift) {
  SelectItemControl(control);
  GetBarDesignController()->SelectObject(control ? control->ItemLink() : GetLinksOwnerObject());
}

void TCustomdxBarControl::BeginDragItem(TPoint point, bool sameSelection) {}
