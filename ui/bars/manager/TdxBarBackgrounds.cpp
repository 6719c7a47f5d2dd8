#include "TdxBarBackgrounds.h"

#include "Published.h"
#include "TBitmap.h"
#include "TdxBarManager.h"

std::span<const Published> TdxBarBackgrounds::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Bar), PROPERTY(SubMenu)};
  return items;
}

void TdxBarBackgrounds::Create(TdxBarManager* manager) {
  Inherited::Create(manager);
  bar_ = New<TBitmap>();
  bar_->OnChange = TNotifyEvent::Of<&TdxBarBackgrounds::BarChanged>(this);
  subMenu_ = New<TBitmap>();
}

void TdxBarBackgrounds::FreeParts() {
  Free(bar_);
  Free(subMenu_);
}

void TdxBarBackgrounds::SetBar(TBitmap* value) {
  bar_->Assign(value);
}
void TdxBarBackgrounds::SetSubMenu(TBitmap* value) {
  subMenu_->Assign(value);
}
void TdxBarBackgrounds::BarChanged(TObject*) {
  BarManager()->ChangeStyle();
}
