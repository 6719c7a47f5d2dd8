#include "PopupMenuField.h"

#include "PopupMenus.h"
#include "TControl.h"
#include "TPopupMenu.h"

TComponent* AsPopupMenu(TComponent* value) {
  return Is<TPopupMenu>(value) || Supports<IcxPopupMenuComponent>(value) ? value : nullptr;
}

TPoint PopupMenuPlace(TControl* control, TPoint mousePos) {
  return control->ClientToScreen(mousePos == TPoint{-1, -1} ? TPoint{} : mousePos);
}
