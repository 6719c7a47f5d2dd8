#include "PopupMenuField.h"

#include "PopupMenus.h"
#include "TControl.h"
#include "TPopupMenu.h"

void AssignPopupMenuField(TComponent* value, TComponent*& field, TComponent* owner) {
  if (!Is<TPopupMenu>(value) && !Supports<IcxPopupMenuComponent>(value)) value = nullptr;
  if (field == value) return;
  if (field) field->RemoveFreeNotification(owner);
  field = value;
  if (field) field->FreeNotification(owner);
}

TPoint PopupMenuPlace(TControl* control, TPoint mousePos) {
  return control->ClientToScreen(mousePos == TPoint{-1, -1} ? TPoint{} : mousePos);
}
