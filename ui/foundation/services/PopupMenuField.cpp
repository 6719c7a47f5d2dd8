#include "PopupMenuField.h"

#include "PopupMenus.h"
#include "TControl.h"
#include "TPopupMenu.h"

TComponent* SharePopupMenu(TControl* control, TComponent* value) {
  auto* plain = Cast<TPopupMenu>(value);
  control->SetPopupMenu(plain);
  return plain || Supports<IcxPopupMenuComponent>(value) ? value : nullptr;
}

TComponent* SharedPopupMenu(const TControl* control, TComponent* own) {
  TPopupMenu* plain = control->PopupMenu();
  return plain || Is<TPopupMenu>(own) ? plain : own;
}

TPoint PopupMenuPlace(TControl* control, TPoint mousePos) {
  return control->ClientToScreen(mousePos == TPoint{-1, -1} ? TPoint{} : mousePos);
}
