#include "TcxCheckListBoxItems.h"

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
  if (const auto* item = Cast<TcxCheckListBoxItem>(source)) {
    SetEnabled(item->enabled_);
    SetImageIndex(item->imageIndex_);
    AttachedObject = item->AttachedObject;
    SetState(item->state_);
  }
  Inherited::Assign(source);
}

std::string TcxCheckListBoxItem::GetDisplayName() {
  return Text().empty() ? Inherited::GetDisplayName() : Text();
}

void TcxCheckListBoxItem::SetEnabled(bool value) {
  if (Store(enabled_, value)) Changed(false);
}

void TcxCheckListBoxItem::SetImageIndex(int value) {
  if (Store(imageIndex_, value)) Changed(false);
}

void TcxCheckListBoxItem::SetState(TcxCheckBoxState value) {
  const auto* items = Cast<TcxCheckListBoxItems>(Collection());
  TcxCustomCheckListBox* const list = items ? items->ListBox() : nullptr;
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
  for (int i = 0; i < Count(); ++i)
    if (AnsiSameText(Items(i)->Text(), text)) return i;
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
