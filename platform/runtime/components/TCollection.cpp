#include "TCollection.h"

#include <algorithm>

#include "At.h"
#include "Guards.h"
#include "InOneUpdate.h"
#include "IndexIn.h"
#include "Living.h"
#include "Published.h"

void TCollectionItem::Create(TCollection* collection) {
  SetCollection(collection);
}

void TCollectionItem::Destroy() {
  SetCollection(nullptr);
}

TPersistent* TCollectionItem::GetOwner() {
  return collection_;
}

std::string TCollectionItem::GetNamePath() {
  if (!collection_) return std::string(ClassName());
  return collection_->GetNamePath() + "[" + std::to_string(Index()) + "]";
}

void TCollectionItem::SetCollection(TCollection* value) {
  if (value == collection_) return;
  if (collection_) collection_->RemoveItem(this);
  if (value) value->InsertItem(this);
}

int TCollectionItem::Index() const {
  return collection_ ? IndexIn(collection_->items_, this) : -1;
}

void TCollectionItem::SetIndex(int value) {
  const int index = Index();
  if (index < 0 || index == value) return;
  collection_->Item(value);  // checks the index
  MoveIn(collection_->items_, index, value);
  Changed(true);
}

void TCollectionItem::Changed(bool allItems) {
  if (collection_ && collection_->updateCount_ == 0) collection_->Update(allItems ? nullptr : this);
}

namespace {

void EndItems(const std::vector<TCollectionItem*>& items) {
  while (!items.empty()) {
    TCollectionItem* const last = items.back();
    // One that goes already has led here, by way of a handler.
    if (last->IsDying())
      last->SetCollection(nullptr);
    else
      ObjectLife::End(last);
  }
}

}  // namespace

void TCollection::Destroy() {
  // Items report their leaving, so they go while the collection is whole.
  updateCount_ = 1;
  EndItems(items_);
}

void TCollection::Assign(TPersistent* source) {
  auto* other = Cast<TCollection>(source);
  if (!other) return Inherited::Assign(source);
  if (other == this) return;
  InOneUpdate(this, [&] {
    Clear();
    // Whoever hears of a new item may take it, others or the lists away.
    for (TCollectionItem* item : Living(other)) {
      if (IsDying()) return;
      TCollectionItem* const copy = Add();
      if (!copy->IsDying() && !item->IsDying()) copy->Assign(item);
    }
  });
}

std::string TCollection::GetNamePath() {
  TPersistent* owner = GetOwner();
  if (!owner) return std::string(ClassName());
  const std::string path = owner->GetNamePath();
  for (const Published* item : PublishedProperties(owner->ClassType()))
    if (item->kind == PropertyKind::Object && std::get<TObject*>(item->get(*owner)) == this)
      return path + "." + std::string(item->name);
  return path;
}

TCollectionItem* TCollection::Item(int index) const {
  return At(items_, index);
}

TCollectionItem* TCollection::Add() {
  return Insert(Count());
}

TCollectionItem* TCollection::Insert(int index) {
  const bool isLast = index == Count();
  if (!isLast) Item(index);  // checks it
  const Alive alive(this);
  TCollectionItem* item = nullptr;
  {
    const ScopedCount beingMade(updateCount_);
    item = itemClass_.New(this);
    // Who heard of it may have taken it, or others, away.
    if (!isLast && item->collection_ == this) item->SetIndex(std::min(index, Count() - 1));
  }
  // Told once the item is whole: an exception of whoever hears of it leaves it in its place.
  if (alive) Changed();
  return item;
}

void TCollection::Delete(int index) {
  Free(Item(index));
}

void TCollection::Clear() {
  if (items_.empty()) return;
  InOneUpdate(this, [&] { EndItems(items_); });
}

void TCollection::EndUpdate() {
  if (updateCount_ > 0 && --updateCount_ == 0) Update(nullptr);
}

void TCollection::Changed() {
  if (updateCount_ == 0) Update(nullptr);
}

void TCollection::InsertItem(TCollectionItem* item) {
  if (!item->ClassType().InheritsFrom(itemClass_)) throw EListError("Invalid collection item");
  items_.push_back(item);
  item->collection_ = this;
  item->id_ = nextId_++;
  Notify(item, CollectionNotification::Added);
  Changed();
}

void TCollection::RemoveItem(TCollectionItem* item) {
  Notify(item,
         item->IsDying() ? CollectionNotification::Deleting : CollectionNotification::Extracting);
  std::erase(items_, item);
  item->collection_ = nullptr;
  Changed();
}
