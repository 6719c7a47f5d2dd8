#include "TcxOwnedInterfacedCollection.h"

#include "Guards.h"
#include "InOneUpdate.h"
#include "IndexIn.h"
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
    for (int i = 0; i + 1 < static_cast<int>(order.size()); ++i) {
      TCollectionItem* const here = Item(i);
      if (here == order[i].item) continue;
      // Mostly a single one has to go elsewhere: down, too, it goes in one step.
      const int place = Item(i + 1) == order[i].item ? IndexIn(order, here, &Entry::item) : -1;
      place < 0 ? order[i].item->SetIndex(i) : here->SetIndex(place);
    }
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
