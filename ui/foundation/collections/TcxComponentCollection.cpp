#include "TcxComponentCollection.h"

#include <algorithm>

#include "InOneUpdate.h"
#include "IndexIn.h"

using Notification = TcxComponentCollectionNotification;

void TcxComponentCollectionItem::Destroy() {
  MoveToCollection(nullptr);
}

TComponent* TcxComponentCollectionItem::GetParentComponent() {
  return collection_ ? collection_->parent_ : nullptr;
}

void TcxComponentCollectionItem::SetParentComponent(TComponent* value) {
  Inherited::SetParentComponent(value);
  if (value) MoveToCollection(CollectionOfParent(value));
}

int TcxComponentCollectionItem::PositionInCollection() const {
  return collection_ ? IndexIn(collection_->items_, this) : -1;
}

void TcxComponentCollectionItem::MoveToCollection(TcxComponentCollection* value) {
  if (collection_ == value) return;
  const Alive alive(this);
  const ObjectLink next(value);
  if (collection_) collection_->DetachItem(this);
  if (alive && next) next->InsertItem(this);
}

void TcxComponentCollectionItem::MoveToIndex(int value) {
  const int index = PositionInCollection();
  if (index < 0 || index == value) return;
  collection_->ItemAt(value);  // checks the index
  auto& items = collection_->items_;
  items.erase(items.begin() + index);
  items.insert(items.begin() + value, this);
  collection_->ReportChange(nullptr, Notification::Changed);
}

void TcxComponentCollectionItem::NotifyChanged(bool allItems) {
  if (collection_ && !IsIn(csDestroying))
    collection_->ReportChange(allItems ? nullptr : this, Notification::Changed);
}

void TcxComponentCollection::CreateForParent(TComponent* parent,
                                             ClassRef<TcxComponentCollectionItem> itemClass) {
  parent_ = parent;
  itemClass_ = itemClass;
}

void TcxComponentCollection::Destroy() {
  updateCount_ = 1;
  FreeItems();
}

void TcxComponentCollection::Assign(TPersistent* source) {
  auto* other = Cast<TcxComponentCollection>(source);
  if (!other) return Inherited::Assign(source);
  if (other == this) return;
  InOneUpdate(
      this,
      [&] {
        ClearItems();
        for (int i = 0; i < other->ItemCount(); ++i) AddItem()->Assign(other->ItemAt(i));
      },
      true);
}

TcxComponentCollectionItem* TcxComponentCollection::AddItem() {
  // A handler of the change may free it.
  const ObjectLink item(itemClass_.New(parent_ ? parent_->Owner() : nullptr));
  item->SetParentComponent(parent_);
  if (item) AssignItemName(item.Get());
  return item.Get();
}

void TcxComponentCollection::InsertItem(TcxComponentCollectionItem* item) {
  if (!item->ClassType().InheritsFrom(itemClass_)) return;
  items_.push_back(item);
  item->collection_ = this;
  item->id_ = nextId_++;
  NotifyItem(item, Notification::Added);
  ReportChange(item, Notification::Added);
}

void TcxComponentCollection::DetachItem(TcxComponentCollectionItem* item) {
  NotifyItem(item, Notification::Removing);
  std::erase(items_, item);
  item->collection_ = nullptr;
  NotifyItem(item, Notification::Removed);
  ReportChange(item, Notification::Removed);
}

void TcxComponentCollection::FreeItems() {
  while (!items_.empty()) {
    TcxComponentCollectionItem* item = items_.back();
    // A handler of its end may have got here.
    item->IsDying() ? DetachItem(item) : ObjectLife::End(item);
  }
}

void TcxComponentCollection::ClearItems() {
  if (items_.empty()) return;
  InOneUpdate(
      this, [&] { FreeItems(); }, true);
}

void TcxComponentCollection::EndUpdate(bool force) {
  --updateCount_;
  if (force) ReportChange(nullptr, Notification::Changed);
}

void TcxComponentCollection::ReportChange(TcxComponentCollectionItem* item, Notification action) {
  if (updateCount_ == 0) FireChange(item, action);
}
