#include "TcxButtonGroupProperties.h"

#include <algorithm>

#include "CopyPublished.h"
#include "TcxButtonGroup.h"

void TcxButtonGroupItem::Assign(TPersistent* source) {
  if (const auto* item = Cast<TcxButtonGroupItem>(source)) SetEnabled(item->enabled_);
  Inherited::Assign(source);
}

void TcxCustomButtonGroupProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  items_ = CreateItems();
  items_->OnChange =
      TcxCollectionChangeEvent::Of<&TcxCustomButtonGroupProperties::ItemsChanged>(this);
}

void TcxCustomButtonGroupProperties::Destroy() {
  Free(items_);
}

USES_CLASS(TcxCustomButtonGroupProperties, GetContainerClass, TcxCustomButtonGroup)
USES_CLASS(TcxCustomButtonGroupProperties, GetViewDataClass, TcxButtonGroupViewData)
USES_CLASS(TcxCustomButtonGroupProperties, GetViewInfoClass, TcxButtonGroupViewInfo)

TcxButtonGroupItems* TcxCustomButtonGroupProperties::CreateItems() {
  return New<TcxButtonGroupItems>(this, TcxButtonGroupItem::Class());
}

void TcxCustomButtonGroupProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = CopyPublished(this, source);
  if (!other) return;
  items_->Assign(other->items_);
}

TcxCustomEditProperties* TcxCustomButtonGroupProperties::CreatePreviewProperties() {
  auto* preview =
      static_cast<TcxCustomButtonGroupProperties*>(Inherited::CreatePreviewProperties());
  for (const char* caption : {"A", "B", "C"})
    static_cast<TcxCaptionItem*>(preview->items_->Add())->SetCaption(caption);
  preview->SetColumns(3);
  return preview;
}

TcxEditCapabilities TcxCustomButtonGroupProperties::GetCapabilities() {
  return TcxEditCapabilities::FromBits(items_->Count() > 0 ? 0x5AF : 0x58F);
}

namespace {

int DivideUp(int a, int b) {
  return (a + b - 1) / b;
}

}  // namespace

int TcxCustomButtonGroupProperties::GetColumnCount() const {
  const int count = items_->Count();
  return count == 0 ? 0 : DivideUp(count, DivideUp(count, std::min(columns_, count)));
}

int TcxCustomButtonGroupProperties::GetRowCount() const {
  return DivideUp(items_->Count(), std::max(GetColumnCount(), 1));
}
