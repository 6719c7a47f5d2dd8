#include "TdxRibbonPopupMenu.h"

#include "Published.h"
#include "RibbonServices.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonBarPainter.h"

std::span<const Published> TdxRibbonPopupMenu::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Ribbon)};
  return items;
}

void TdxRibbonPopupMenu::Create(TComponent* owner) {
  Inherited::Create(owner);
  if (IsIn(csDesigning)) SetRibbon(RibbonOfForm(owner));
}

TdxCustomRibbon* TdxRibbonPopupMenu::Ribbon() const {
  return static_cast<TdxCustomRibbon*>(ribbon_.Get());
}
void TdxRibbonPopupMenu::SetRibbon(TdxCustomRibbon* value) {
  ribbon_ = value;
}

ClassRef<TdxBarSubMenuControl> TdxRibbonPopupMenu::SubMenuControlClass() {
  return TdxRibbonPopupMenuControl::Class();
}

TdxBarPainter* TdxRibbonPopupMenuControl::GetPainter() {
  const auto* menu = Cast<TdxRibbonPopupMenu>(GetLinksOwnerObject());
  return menu && menu->Ribbon() ? menu->Ribbon()->GroupsPainter() : Inherited::GetPainter();
}

TdxBarOptions TdxRibbonPopupMenuControl::GetOptions() {
  return {boSelectsOnEscape, boMenuHints, boStretches, boPlainWindow, boPopupOnAnyClick};
}
