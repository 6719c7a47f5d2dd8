#include "TdxBarApplicationMenuButtonItem.h"

#include "TdxBarButton.h"

void TdxBarApplicationMenuButtonItem::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetVisible(ivNever);
}

void TdxBarApplicationMenuButtonItem::SetExternalItem(TdxBarButton* value) {
  externalItem_ = value;
}

std::string TdxBarApplicationMenuButtonItem::GetCaption() {
  return externalItem_ ? externalItem_->Caption() : Inherited::GetCaption();
}
std::string TdxBarApplicationMenuButtonItem::GetHint() {
  return externalItem_ ? externalItem_->Hint() : Inherited::GetHint();
}
bool TdxBarApplicationMenuButtonItem::GetEnabled() {
  return externalItem_ ? externalItem_->Enabled() : Inherited::GetEnabled();
}
TBitmap* TdxBarApplicationMenuButtonItem::GetGlyph() {
  return externalItem_ ? externalItem_->Glyph() : Inherited::GetGlyph();
}
int TdxBarApplicationMenuButtonItem::GetImageIndex() {
  return externalItem_ ? externalItem_->ImageIndex() : Inherited::GetImageIndex();
}
TdxBarScreenTip* TdxBarApplicationMenuButtonItem::GetScreenTip() {
  return externalItem_ ? externalItem_->ScreenTip() : Inherited::GetScreenTip();
}
TdxBarItemVisible TdxBarApplicationMenuButtonItem::GetVisible() const {
  return externalItem_ ? externalItem_->Visible() : Inherited::GetVisible();
}
void TdxBarApplicationMenuButtonItem::Click() {
  externalItem_ ? externalItem_->Click() : Inherited::Click();
}
