#include "TdxBarCustomApplicationMenu.h"

#include "BarLookups.h"
#include "TdxBarApplicationMenuControl.h"

int TdxBarApplicationMenuItemLinks::GetDefaultOptionValue(TdxBarItemOptionValue option) const {
  return option == ioSize ? int{misLarge} : option == ioShowDescriptions;
}

int TdxBarApplicationMenuItemLinks::GetOptionValue(TdxBarItemOptionValue option) const {
  const bool isOwn = ItemOptions()->AssignedValues().Has(option);
  return option == ioShowDescriptions && !isOwn ? 0 : Inherited::GetOptionValue(option);
}

void TdxBarCustomApplicationMenu::Create(TComponent* owner) {
  Inherited::Create(owner);
  buttons_ = New<TdxBarApplicationMenuButtons>(this);
  extraPane_ = New<TdxBarApplicationMenuExtraPane>(this);
}

void TdxBarCustomApplicationMenu::Destroy() {
  if (ItemLinks()) ItemLinks()->FreeBarControl();
  Free(extraPane_);
  Free(buttons_);
}

bool TdxBarCustomApplicationMenu::HandlesShortCut(TShortCut shortCut) {
  const Alive alive(this);
  if (ItemLinks()->HandleShortCut(shortCut)) return true;
  if (!alive) return true;
  for (int i = 0; i < buttons_->Count(); ++i) {
    const ObjectLink button(buttons_->Item(i)->Item());
    if (!button || button->ShortCut() != shortCut || !button->IsShowable()) continue;
    if (shortCut != VK_ESCAPE && !IsTypingHeard(shortCut)) return true;
    if (button && button->Action()) button->Action()->Update();
    return !button || button->HandleShortCut(shortCut);
  }
  return false;
}

ClassRef<TdxBarSubMenuControl> TdxBarCustomApplicationMenu::SubMenuControlClass() {
  return TdxBarApplicationMenuControl::Class();
}
ClassRef<TdxBarItemLinks> TdxBarCustomApplicationMenu::ItemLinksClass() {
  return TdxBarApplicationMenuItemLinks::Class();
}
