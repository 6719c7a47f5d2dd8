#include "TdxBarCustomizingPopup.h"

#include "Input.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"

void TdxBarCustomizingPopup::ShowFor(TdxBarManager* manager,
                                     const std::function<void(TdxBarItemLinks*)>& fill) {
  New<TdxBarCustomizingPopup>(static_cast<TComponent*>(manager))->Open(fill);
}

void TdxBarCustomizingPopup::Open(const std::function<void(TdxBarItemLinks*)>& fill) {
  const Alive alive(this);
  fill(ItemLinks());
  if (!alive) return;
  if (ItemLinks()->CanVisibleItemCount() == 0) return ObjectLife::End(this);
  // A field in it has the keyboard there.
  SetOwnerWindow(GetActiveWindow());
  const TPoint mouse = GetCursorPos();
  SetBounds(mouse.X, mouse.Y, Width(), Height());
  Show();
}
