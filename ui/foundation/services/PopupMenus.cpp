#include "PopupMenus.h"

#include "RunMenu.h"
#include "TPopupMenu.h"

bool CheckPopupMenuShortCut(TControl* control, TComponent* menu, TMessage& message) {
  if (IsTextKey(static_cast<int>(message.WParam), KeyboardShiftState())) return false;
  if (auto* other = Supports<IcxPopupMenuComponent>(menu)) return other->IsShortCutKey(message);
  auto* popup = Cast<TPopupMenu>(menu);
  if (!popup) return false;
  popup->SetPopupComponent(control);
  return popup->IsShortCut(message);
}

bool ShowPopupMenu(TControl* control, TComponent* menu, int x, int y) {
  if (auto* other = Supports<IcxPopupMenuComponent>(menu)) {
    other->PopupAt(x, y);
    return true;
  }
  auto* popup = Cast<TPopupMenu>(menu);
  if (!popup || !popup->AutoPopup()) return false;
  popup->SetPopupComponent(control);
  popup->Popup(x, y);
  return true;
}

int GetPopupMenuHeight(TPopupMenu* menu) {
  return MenuSize(menu->Items()).cy;
}
