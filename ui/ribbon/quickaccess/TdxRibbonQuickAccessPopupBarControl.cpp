#include "TdxRibbonQuickAccessPopupBarControl.h"

#include "RibbonMenu.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxRibbonQuickAccessBarControl.h"
#include "TdxRibbonQuickAccessPainter.h"
#include "WindowRoutines.h"

// --- The menu ---

void TdxRibbonQuickAccessMenuControl::OpenBelow(const TRect& mark) {
  SetOwnerExtent({0, mark.Height()});
  SetOwnerBounds(mark);
  SetBounds(mark.Left, mark.Bottom, Width(), Height());
  Show();
}

// The toolbar was not active: nothing is to be closed there.
void TdxRibbonQuickAccessMenuControl::CloseUp() {
  const Alive alive(this);
  SetActive(false);
  if (alive) HideControl();
}

// The mark takes it away.
void TdxRibbonQuickAccessMenuControl::HideControl() {
  const ObjectLink toolbar(static_cast<TdxBarControl*>(ParentBar()));
  if (!toolbar) return;
  const bool isEscape = IsClosedByEscape();
  toolbar->SetMarkState(msNormal);
  if (isEscape && toolbar) toolbar->MarkAccessibilityHelper()->SelectIfNavigating();
}

// --- The button in the popup ---

void TdxRibbonQuickAccessPopupSubItem::SetToolbar(TdxRibbonQuickAccessBarControl* value) {
  toolbar_ = value;
}

void TdxRibbonQuickAccessPopupSubItem::DoPopup() {
  ItemLinks()->Clear();
  if (toolbar_)
    static_cast<TdxRibbonQuickAccessBarControl*>(toolbar_.Get())
        ->FillQuickCustomizeLinks(ItemLinks());
  Inherited::DoPopup();
}

TdxBarItemControlClass TdxRibbonQuickAccessPopupSubItem::GetItemControlClass(bool) {
  return TdxRibbonQuickAccessPopupSubItemControl::Class();
}

int TdxRibbonQuickAccessPopupSubItemControl::GetWidth() {
  return static_cast<TdxRibbonQuickAccessPopupPainter*>(GetPainter())->GetMarkWidth();
}

void TdxRibbonQuickAccessPopupSubItemControl::DrawInterior(const TRect& rect, TdxBarPaintType) {
  auto* painter = static_cast<TdxRibbonQuickAccessPopupPainter*>(GetPainter());
  painter->FillBarBackground(ButtonParams(), rect);
  painter->DrawPopupItem(ButtonParams().Dc(), rect,
                         IsDroppedDown() ? ssPressed
                         : IsSelected()  ? ssHighlighted
                                         : ssNormal);
}

// --- The popup ---

TdxRibbonQuickAccessBarControl* TdxRibbonQuickAccessPopupBarControl::Toolbar() const {
  return static_cast<TdxRibbonQuickAccessBarControl*>(ParentBar());
}

void TdxRibbonQuickAccessPopupBarControl::CreateForPopup(TCustomdxBarControl* opener, TdxBar* bar) {
  Inherited::CreateForPopup(opener, bar);
  SetPainter(New<TdxRibbonQuickAccessPopupPainter>(static_cast<TObject*>(Toolbar()->GetRibbon())));
}

void TdxRibbonQuickAccessPopupBarControl::FreeParts() {
  if (customizeItem_) ObjectLife::End(customizeItem_.Get());
}

void TdxRibbonQuickAccessPopupBarControl::AddCustomizeItem() {
  auto* item = New<TdxRibbonQuickAccessPopupSubItem>(static_cast<TComponent*>(BarManager()));
  BarManager()->UnregisterItem(item);
  customizeItem_ = item;
  item->SetToolbar(Toolbar());
  ItemLinks()->AddItem(item);
}

TSize TdxRibbonQuickAccessPopupBarControl::GetPopupSize() {
  const TSize size = CalcLayout(dsNone, GetDesktopWorkArea(Toolbar()->ClientToScreen({})).Width());
  const TRect frame = NonClientOffsets(dsNone);
  return {size.cx + frame.Left + frame.Right, size.cy + frame.Top + frame.Bottom};
}

// Its corners are round.
void TdxRibbonQuickAccessPopupBarControl::PlaceAsPopup(const TRect& opener) {
  const Alive alive(this);
  Inherited::PlaceAsPopup(opener);
  if (alive) GetPainter()->SetBarWindowRegion(this);
}

TdxBarItemViewLevel TdxRibbonQuickAccessPopupBarControl::GetItemControlViewLevel(
    TdxBarItemControl* control) {
  return Toolbar()->GetItemControlViewLevel(control);
}
TBitmap* TdxRibbonQuickAccessPopupBarControl::GetDefaultGlyph() {
  return Toolbar()->GetDefaultGlyph();
}
void TdxRibbonQuickAccessPopupBarControl::UpdateFont() {
  SetFont(Toolbar()->Font());
}
TFont* TdxRibbonQuickAccessPopupBarControl::GetEditFont() {
  return Toolbar()->GetEditFont();
}

void TdxRibbonQuickAccessPopupBarControl::ShowCustomizingPopupFor(TdxBarItemControl* control) {
  if (!control || customizeItem_.Get() == control->Item()) return;
  ShowRibbonMenu(Toolbar()->GetRibbon(), Toolbar()->GetPopupMenuItems(control->ItemLink()),
                 {.bar = this, .link = control->ItemLink()});
}
