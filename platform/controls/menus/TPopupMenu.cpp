#include "TPopupMenu.h"

#include "EventLoop.h"
#include "MenuWindow.h"
#include "ObjectLink.h"
#include "Published.h"

std::span<const Published> TPopupMenu::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TPopupMenu::Alignment, &TPopupMenu::SetAlignment>("Alignment").Default(paLeft),
      Property<&TPopupMenu::AutoPopup, &TPopupMenu::SetAutoPopup>("AutoPopup").Default(true),
      Property<&TPopupMenu::OnPopup>("OnPopup"),
  };
  return items;
}

void TPopupMenu::Popup(int x, int y) {
  const ObjectLink alive(this);
  OnPopup(this);
  if (!alive || Items()->Count() == 0) return;
  TMenuItem* chosen = RunMenu(Items(), {.beside = {x, y, x, y}, .alignment = alignment_});
  if (chosen) EventLoop::Instance().Post(EventLoop::Callback::Of<&TMenuItem::Click>(chosen));
}
