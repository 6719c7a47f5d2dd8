#include "TcxOwnedInterfacedCollection.h"

#include "Guards.h"
#include "InOneUpdate.h"
#include "Store.h"
#include "TList.h"

void TcxOwnedInterfacedCollection::SetSorted(bool value) {
  if (!Store(sorted_, value)) return;
  if (sorted_) SortItems();
}

void TcxOwnedInterfacedCollection::SortItems() {
  if (UpdateCount() > 0 || sorting_) return;
  const ScopedValue sorting(sorting_, true);

  struct Entry {
    TCollectionItem* item;
    int index;
  };
  std::vector<Entry> order;
  for (int i = 0; i < Count(); ++i) order.push_back({Item(i), i});
  SafeSort(order.data(), 0, Count(), [this](const Entry& a, const Entry& b) {
    int result = 0;
    if (OnCompare)
      OnCompare(this, a.item, b.item, result);
    else
      result = CompareItemOrder(a.item, b.item);
    return result != 0 ? result : a.index - b.index;
  });

  InOneUpdate(this, [&] {
    for (int i = 0; i < static_cast<int>(order.size()); ++i) order[i].item->SetIndex(i);
  });
}

int TcxOwnedInterfacedCollection::CompareItemOrder(TCollectionItem* item1, TCollectionItem* item2) {
  return item1->Index() - item2->Index();
}

void TcxOwnedInterfacedCollection::Update(TCollectionItem* item) {
  if (inUpdate_) return;
  const ScopedValue inUpdate(inUpdate_, true);
  if (sorted_ && !item) SortItems();
  Inherited::Update(item);
  if (!InDestruction()) OnChange(this, item);
}
