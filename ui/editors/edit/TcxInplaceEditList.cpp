#include "TcxInplaceEditList.h"

#include <algorithm>

namespace {

std::vector<TcxInplaceEditList*>& LiveLists() {
  static std::vector<TcxInplaceEditList*> lists;
  return lists;
}

// Handlers that hear of the lost focus may have freed it.
void EndEdit(const ObjectLink<TcxCustomEdit>& edit) {
  if (edit) edit->SetParent(nullptr);
  TcxCustomEdit* const rest = edit.Get();
  Free(rest);
}

}  // namespace

void TcxInplaceEditList::Create(TComponent* editorOwner) {
  editorOwner_ = editorOwner;
  LiveLists().push_back(this);
}

void TcxInplaceEditList::Destroy() {
  std::erase(LiveLists(), this);
  while (!items_.empty()) {
    const ObjectLink<TcxCustomEdit> edit = items_.back().edit;
    items_.pop_back();
    EndEdit(edit);
  }
}

TcxCustomEdit* TcxInplaceEditList::FindWaiting(ClassRef<TcxCustomEdit> editClass,
                                               TcxCustomEditProperties* takenBy) {
  for (Item& item : items_) {
    if (item.properties || !item.edit || item.edit->ClassType() != editClass) continue;
    item.properties = takenBy;
    return item.edit.Get();
  }
  return nullptr;
}

TcxCustomEdit* TcxInplaceEditList::FindEditFor(TcxCustomEditProperties* properties) {
  std::erase_if(items_, [](const Item& item) { return !item.edit; });
  const auto found = std::ranges::find(items_, properties, &Item::properties);
  if (found != items_.end()) return found->edit.Get();
  return FindWaiting(properties->GetContainerClass(), properties);
}

TcxCustomEdit* TcxInplaceEditList::Make(ClassRef<TcxCustomEdit> editClass,
                                        TcxCustomEditProperties* properties) {
  TcxCustomEdit* edit = editClass.New(&TcxCustomEdit::CreateWithInplace, editorOwner_, true);
  edit->SetVisible(false);
  items_.push_back({ObjectLink<TcxCustomEdit>(edit), properties});
  return edit;
}

TcxCustomEdit* TcxInplaceEditList::GetEditFor(TcxCustomEditProperties* properties) {
  TcxCustomEdit* edit = FindEditFor(properties);
  if (!edit) edit = Make(properties->GetContainerClass(), properties);
  edit->LockingChangeEvents(
      [&] {
        // The one of the column that had it before.
        edit->SetRepositoryItem(nullptr);
        edit->OwnProperties()->Assign(properties);
      },
      false);
  return edit;
}

TcxCustomEdit* TcxInplaceEditList::GetEditForClass(
    ClassRef<TcxCustomEditProperties> propertiesClass) {
  const ClassRef<TcxCustomEdit> editClass = propertiesClass->GetContainerClass();
  TcxCustomEdit* const waiting = FindWaiting(editClass, nullptr);
  return waiting ? waiting : Make(editClass, nullptr);
}

void TcxInplaceEditList::RemoveEditFor(TcxCustomEditProperties* properties) {
  const auto found = std::ranges::find(items_, properties, &Item::properties);
  if (found == items_.end()) return;
  const ObjectLink<TcxCustomEdit> edit = found->edit;
  items_.erase(found);
  EndEdit(edit);
}

void TcxInplaceEditList::DetachProperties(TcxCustomEditProperties* properties) {
  for (Item& item : items_)
    if (item.properties == properties) item.properties = nullptr;
}

void TcxInplaceEditList::DetachFromAll(TcxCustomEditProperties* properties) {
  for (TcxInplaceEditList* list : LiveLists()) list->DetachProperties(properties);
}

bool CanFollowRepositoryItem(TcxCustomEditProperties* properties, TcxEditRepositoryItem* item) {
  return properties && item &&
         item->Properties()->ClassType().InheritsFrom(properties->ClassType());
}
