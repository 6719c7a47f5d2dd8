#include "TdxBarSubItem.h"

#include "BarStrings.h"
#include "Published.h"
#include "TBitmap.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubMenuControl.h"

std::span<const Published> TCustomdxBarSubItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(BarSize).Default(0),
      PROPERTY(Detachable).Default(false),
      PROPERTY(DetachingBar).Default(-1),
      PROPERTY(Glyph),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(LargeGlyph),
      PROPERTY(LargeImageIndex).Default(-1),
      PROPERTY(ShowCaption).Default(true),
      MEMBER(OnClick),
      MEMBER(OnDetaching),
      MEMBER(OnPaintBar),
  };
  return items;
}

std::span<const Published> TdxBarSubItem::PublishedItems() {
  static constexpr Published items[] = {MEMBER(AllowCustomizing).Default(true), PROPERTY(ItemLinks),
                                        PROPERTY(ItemOptions), MEMBER(OnCloseUp), MEMBER(OnPopup)};
  return items;
}

void TCustomdxBarSubItem::Create(TComponent* owner) {
  Inherited::Create(owner);
  itemLinks_ =
      New<TdxBarSubMenuControlItemLinks>(BarManager(), static_cast<IdxBarLinksOwner*>(this));
  SetShowCaption(true);
}

void TCustomdxBarSubItem::Destroy() {
  Free(itemLinks_);
}

void TCustomdxBarSubItem::Loaded() {
  Inherited::Loaded();
  itemLinks_->ResolveLoadedItems();
}

int TCustomdxBarSubItem::DetachingBar() const {
  const auto* bar = Cast<TdxBar>(detachingBar_.Get());
  return bar ? bar->PositionInCollection() : -1;
}
void TCustomdxBarSubItem::SetDetachingBar(int value) {
  const TdxBars* bars = BarManager() ? BarManager()->Bars() : nullptr;
  const bool isBar = bars && value >= 0 && value < bars->ItemCount();
  detachingBar_ = isBar ? bars->Item(value) : nullptr;
}

void TCustomdxBarSubItem::SetItemLinks(TdxBarItemLinks* value) {
  itemLinks_->Assign(value);
}
TdxBarItemOptions* TCustomdxBarSubItem::ItemOptions() const {
  return itemLinks_->ItemOptions();
}
void TCustomdxBarSubItem::SetItemOptions(TdxBarItemOptions* value) {
  itemLinks_->SetItemOptions(value);
}
void TCustomdxBarSubItem::BarManagerChanged() {
  itemLinks_->SetBarManager(BarManager());
}

TdxBarDesignActions TCustomdxBarSubItem::GetAllowedActions() {
  const TdxBarDesignActions actions = Inherited::GetAllowedActions();
  return BarManager() && BarManager()->IsDesigning() ? actions + TdxBarDesignActions{daButtonGroup}
                                                     : actions;
}

void TCustomdxBarSubItem::DropDown(bool byKey) {
  OpenMenuOf(this, byKey);
}
TCustomdxBarControl* TCustomdxBarSubItem::CreateSubMenuControl() {
  return New<TdxBarSubMenuControl>(static_cast<TComponent*>(BarManager()));
}

bool TCustomdxBarSubItem::CanContainItem(TdxBarItem* item, std::string& errorText) {
  return CanMenuContainItem(this, item, errorText);
}

bool CanMenuContainItem(TObject* owner, TdxBarItem* item, std::string& errorText) {
  if (!item->CanBePlacedOn(bkSubMenu, errorText)) return false;
  const TdxBarItemLinks* links = item->GetItemLinks();
  if (item != owner && (!links || !links->ContainsOwner(owner))) return true;
  errorText = ResourceStringText(dxSBAR_RECURSIVEMENUS);
  return false;
}

std::string TdxBarSubItem::GetNewItemCaption() {
  return ResourceStringText(dxSBAR_NEWSUBITEMCAPTION);
}
