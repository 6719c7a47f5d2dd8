#include "TcxCaptionItems.h"

#include <algorithm>

#include "Text.h"

void TcxCaptionItem::Assign(TPersistent* source) {
  const auto* item = Cast<TcxCaptionItem>(source);
  if (!item) return Inherited::Assign(source);
  SetCaption(item->Caption());
  Tag = item->Tag;
}

void TcxCaptionItem::SetCaption(const std::string& value) {
  if (!Store(caption_, value)) return;
  Touch();
  auto* items = Cast<TcxOwnedInterfacedCollection>(Collection());
  if (items && items->Sorted())
    items->SortItems();
  else
    Changed(false);
}

void TcxCaptionItem::SetIndex(int value) {
  if (auto* items = Cast<TcxCaptionItems>(Collection())) items->SetSeen(0);
  Inherited::SetIndex(value);
}

void TcxCaptionItem::Touch() {
  if (auto* items = Cast<TcxCaptionItems>(Collection())) items->Touch(this);
}

void TcxCaptionItems::SetSeen(int value) {
  seen_ = value;
  isOneGone_ = false;
}

void TcxCaptionItems::Touch(const TCollectionItem* item) {
  const int last = Count() - 1;
  SetSeen(last >= 0 && Item(last) == item ? std::min(seen_, last) : 0);
}

void TcxCaptionItems::Notify(TCollectionItem* item, CollectionNotification action) {
  const bool wereAllSeen = seen_ == Count();
  Touch(item);
  if (!wereAllSeen || action == CollectionNotification::Added) return;
  seen_ = item->Index();
  isOneGone_ = true;
}

int TcxCaptionItems::CompareItemOrder(TCollectionItem* item1, TCollectionItem* item2) {
  return AnsiCompareText(static_cast<TcxCaptionItem*>(item1)->Caption(),
                         static_cast<TcxCaptionItem*>(item2)->Caption());
}
