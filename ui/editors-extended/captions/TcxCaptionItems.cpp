#include "TcxCaptionItems.h"

#include "Store.h"
#include "Text.h"

void TcxCaptionItem::Assign(TPersistent* source) {
  const auto* item = Cast<TcxCaptionItem>(source);
  if (!item) return Inherited::Assign(source);
  SetCaption(item->Caption());
  Tag = item->Tag;
}

void TcxCaptionItem::SetCaption(const std::string& value) {
  if (!Store(caption_, value)) return;
  auto* items = Cast<TcxOwnedInterfacedCollection>(Collection());
  if (items && items->Sorted())
    items->SortItems();
  else
    Changed(false);
}

int TcxCaptionItems::CompareItemOrder(TCollectionItem* item1, TCollectionItem* item2) {
  return AnsiCompareText(static_cast<TcxCaptionItem*>(item1)->Caption(),
                         static_cast<TcxCaptionItem*>(item2)->Caption());
}
