#include "TdxBarApplicationMenu.h"

#include "CoordinatesOf.h"
#include "Published.h"
#include "RibbonMenu.h"
#include "TdxBarItemLinks.h"
#include "TdxRibbonBarPainter.h"
#include "TdxRibbonPainter.h"
#include "TdxRibbonViewInfo.h"

std::span<const Published> TdxBarApplicationMenu::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BackgroundBitmap),
      PROPERTY(BarManager),
      PROPERTY(BarSize).Default(0),
      PROPERTY(Buttons),
      PROPERTY(ExtraPane),
      MEMBER(ExtraPaneEvents),
      PROPERTY(Font).Stored<&TdxBarApplicationMenu::UseOwnFont>(),
      PROPERTY(ItemLinks),
      PROPERTY(ItemOptions),
      PROPERTY(UseOwnFont).NoDefault(),
      MEMBER(OnCloseUp),
      MEMBER(OnPaintBar),
      MEMBER(OnPopup),
      // The pane stores them.
      PROPERTY(ExtraPaneWidthRatio).NotStored(),
      PROPERTY(ExtraPaneSize).NotStored(),
      PROPERTY(ExtraPaneItems).NotStored(),
      PROPERTY(ExtraPaneHeader).NotStored(),
      PROPERTY(OnExtraPaneItemClick).NotStored(),
  };
  return items;
}

ClassRef<TdxBarSubMenuControl> TdxBarApplicationMenu::SubMenuControlClass() {
  return TdxRibbonApplicationMenuControl::Class();
}

// --- Its window ---

TdxCustomRibbon* TdxRibbonApplicationMenuControl::Ribbon() {
  return Cast<TdxCustomRibbon>(GetOwnerControl());
}

TdxBarPainter* TdxRibbonApplicationMenuControl::GetPainter() {
  return Ribbon() ? Ribbon()->GroupsPainter() : Inherited::GetPainter();
}

void TdxRibbonApplicationMenuControl::PaintContent() {
  Inherited::PaintContent();
  if (!Ribbon()) return;
  const CoordinatesOf ofRibbon(BarCanvas()->CanvasHandle(), this, Ribbon());
  Ribbon()->Painter().DrawButton(BarCanvas(), Ribbon()->ViewInfo().ApplicationButtonImageBounds(),
                                 RibbonPart::ApplicationButton);
}

// On the button that has opened it, it closes.
void TdxRibbonApplicationMenuControl::MouseDown(TMouseButton button, TShiftState shift, int x,
                                                int y) {
  const bool isOnButton = button == mbLeft && PtInRect(OwnerBounds(), ClientToScreen({x, y}));
  isOnButton&& Ribbon() ? CloseAll() : Inherited::MouseDown(button, shift, x, y);
}

bool TdxRibbonApplicationMenuControl::CanShowCustomizingPopup(bool rightButton) {
  return rightButton && Ribbon() && !IsCustomizing();
}

// Documents and buttons are the menu's own, and go with it.
void TdxRibbonApplicationMenuControl::ShowCustomizingPopupFor(TdxBarItemControl* control) {
  if (!control) return;
  TdxRibbonPopupMenuItems items = Ribbon()->GetPopupMenuItems();
  if (control->ItemLink()->Owner() != ItemLinks()) items.Exclude(rpmiQATAddRemoveItem);
  ShowRibbonMenu(Ribbon(), items, {.bar = this, .link = control->ItemLink()});
}
