#include "TdxBarCustomizingPopup.h"

#include "Input.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

void TdxBarCustomizingPopup::ShowFor(TdxBarManager* manager,
                                     const std::function<void(TdxBarItemLinks*)>& fill) {
  const ObjectLink menu(New<TdxBarCustomizingPopup>(static_cast<TComponent*>(manager)));
  fill(menu->ItemLinks());
  if (!menu) return;
  if (menu->ItemLinks()->CanVisibleItemCount() == 0) return ObjectLife::End(menu.Get());
  // A field in it has the keyboard there.
  menu->SetOwnerWindow(GetActiveWindow());
  TPoint mouse;
  GetCursorPos(mouse);
  menu->SetBounds(mouse.X, mouse.Y, menu->Width(), menu->Height());
  menu->Show();
}
