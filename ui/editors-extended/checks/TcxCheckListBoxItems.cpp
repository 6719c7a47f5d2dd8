#include "TcxCheckListBoxItems.h"

#include "CopyPublished.h"
#include "Published.h"
#include "Store.h"
#include "TcxCheckListBox.h"
#include "Text.h"

std::span<const Published> TcxCheckListBoxItem::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Enabled).Default(true),
      PROPERTY(ImageIndex).Default(-1),
      PROPERTY(State).Default(cbsUnchecked),
      MEMBER(Tag).Default(0),
      PROPERTY(Text),
  };
  return items;
}

void TcxCheckListBoxItem::Assign(TPersistent* source) {
  if (auto* item = CopyPublished(this, source)) AttachedObject = item->AttachedObject;
  Inherited::Assign(source);
}

// From another list it brings its tick.
void TcxCheckListBoxItem::SetCollection(TCollection* value) {
  const TcxCheckBoxState state = State();
  const Alive alive(this);
  Inherited::SetCollection(value);
  if (alive && state != cbsUnchecked) SetState(state);
}

std::string TcxCheckListBoxItem::GetDisplayName() {
  return Text().empty() ? Inherited::GetDisplayName() : Text();
}

TcxCustomCheckListBox* TcxCheckListBoxItem::ListBox() const {
  const auto* items = Cast<TcxCheckListBoxItems>(Collection());
  return items ? items->ListBox() : nullptr;
}

TcxCheckBoxState TcxCheckListBoxItem::State() const {
  if (TcxCustomCheckListBox* list = ListBox()) list->SettleStates();
  return state_;
}

void TcxCheckListBoxItem::SetState(TcxCheckBoxState value) {
  TcxCustomCheckListBox* const list = ListBox();
  if (list) list->SettleStates();
  // A form that is read may still say that there are gray ones.
  if (list && value == cbsGrayed && !list->IsIn(csLoading) && !list->HasGrayedStates())
    value = cbsUnchecked;
  if (Store(state_, value) && list) list->ItemStateChanged(Index());
}

void TcxCheckListBoxItems::Create(TcxCustomCheckListBox* list) {
  Create(list, TcxCheckListBoxItem::Class());
  list_ = list;
}

int TcxCheckListBoxItems::IndexOf(std::string_view text) const {
  for (const auto isSame : {AnsiSameStr, AnsiSameText})
    for (int i = 0; i < Count(); ++i)
      if (isSame(Items(i)->Text(), text)) return i;
  return -1;
}

int TcxCheckListBoxItems::IndexOfItemObject(const TObject* object) const {
  for (int i = 0; i < Count(); ++i)
    if (Items(i)->AttachedObject == object) return i;
  return -1;
}

void TcxCheckListBoxItems::Update(TCollectionItem* item) {
  const Alive alive(this);
  Inherited::Update(item);
  if (alive && list_) list_->ItemsChanged();
}

void TcxCheckListBoxItems::Notify(TCollectionItem* item, CollectionNotification action) {
  // Each has its state before one goes.
  if (action != CollectionNotification::Added && list_) list_->SettleStates();
  Inherited::Notify(item, action);
}
