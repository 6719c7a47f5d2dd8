#include "TdxBarContainerItemControl.h"

#include "TCustomdxBarControl.h"
#include "TdxBarContainerItem.h"
#include "TdxBarManager.h"

std::string TdxBarContainerItemControl::GetCaption() {
  const std::string caption = Inherited::GetCaption();
  const bool isReplaced = static_cast<TCustomdxBarContainerItem*>(Item())->CanPopulate();
  return GetPaintType() == ptMenu && isReplaced ? "(" + caption + ")" : caption;
}

bool TdxBarContainerItemControl::IsSelected() {
  return Inherited::IsSelected() && !Parent()->IsCustomizing();
}
bool TdxBarContainerItemControl::CanOpenSubMenu() {
  return !BarManager()->IsCustomizingOrDesigning();
}
