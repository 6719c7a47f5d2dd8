#include "PopupMenuField.h"

#include "PopupMenus.h"
#include "TControl.h"
#include "TPopupMenu.h"

void PopupMenuField::Set(TControl* control, TComponent* value) {
  control->SetPopupMenu(Cast<TPopupMenu>(value));
  other_ = Supports<IcxPopupMenuComponent>(value) ? value : nullptr;
}

TComponent* PopupMenuField::Get(const TControl* control) const {
  TPopupMenu* plain = control->PopupMenu();
  return plain ? plain : other_.Get();
}

TPoint PopupMenuPlace(TControl* control, TPoint mousePos) {
  return control->ClientToScreen(mousePos == TPoint{-1, -1} ? TPoint{} : mousePos);
}
