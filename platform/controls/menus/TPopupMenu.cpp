#include "TPopupMenu.h"

#include "ObjectLink.h"
#include "Published.h"
#include "RunMenu.h"

std::span<const Published> TPopupMenu::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Alignment).Default(paLeft),
      PROPERTY(AutoPopup).Default(true),
      MEMBER(OnPopup),
  };
  return items;
}

void TPopupMenu::Popup(int x, int y) {
  const Alive alive(this);
  Prepare();
  if (!alive || Items()->Count() == 0) return;
  TMenuItem* chosen = RunMenu(Items(), {.beside = {x, y, x, y}, .alignment = alignment_});
  if (chosen) chosen->Choose();
}
