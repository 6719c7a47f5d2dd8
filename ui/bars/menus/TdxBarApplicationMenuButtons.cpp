#include "TdxBarApplicationMenuButtons.h"

#include "Published.h"
#include "TdxBarCustomApplicationMenu.h"
#include "TdxBarManager.h"

std::span<const Published> TdxBarApplicationMenuButton::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Item), PROPERTY(Width).Default(0)};
  return items;
}

void TdxBarApplicationMenuButton::Create(TCollection* collection) {
  const auto* buttons = static_cast<TdxBarApplicationMenuButtons*>(collection);
  if (!buttons || !buttons->Menu()) throw EInvalidOperation("The button belongs to no menu");
  TdxBarManager* manager = buttons->Menu()->BarManager();
  internalItem_ = New<TdxBarApplicationMenuButtonItem>(static_cast<TComponent*>(manager));
  manager->UnregisterItem(internalItem_.Get());
  Inherited::Create(collection);
}

void TdxBarApplicationMenuButton::Destroy() {
  if (internalItem_) ObjectLife::End(internalItem_.Get());
}

void TdxBarApplicationMenuButton::Assign(TPersistent* source) {
  auto* button = Cast<TdxBarApplicationMenuButton>(source);
  if (!button) return Inherited::Assign(source);
  SetWidth(button->Width());
  SetItem(button->Item());
}

TdxBarButton* TdxBarApplicationMenuButton::Item() const {
  return internalItem_ ? internalItem_->ExternalItem() : nullptr;
}
void TdxBarApplicationMenuButton::SetItem(TdxBarButton* value) {
  if (internalItem_) internalItem_->SetExternalItem(value);
}
int TdxBarApplicationMenuButton::Width() const {
  return internalItem_ ? internalItem_->Width() : 0;
}
void TdxBarApplicationMenuButton::SetWidth(int value) {
  if (internalItem_) internalItem_->SetWidth(value);
}

void TdxBarApplicationMenuButtons::Create(TdxBarCustomApplicationMenu* menu) {
  menu_ = menu;
  Create(TdxBarApplicationMenuButton::Class());
}

TPersistent* TdxBarApplicationMenuButtons::GetOwner() {
  return menu_;
}
