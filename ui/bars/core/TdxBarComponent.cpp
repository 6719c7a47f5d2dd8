#include "TdxBarComponent.h"

#include <algorithm>

#include "CustomizationForm.h"
#include "Living.h"
#include "TdxBarComponentList.h"
#include "TdxBarDesignController.h"
#include "TdxBarManager.h"
#include "TdxBarPersistent.h"

TPersistent* TdxBarPersistent::GetOwner() {
  return manager_;
}

void TdxBarComponent::NotifyListsChanged(bool allChanged) {
  if (IsIn(csDestroying)) return;
  for (TdxBarComponentList* list : Living(lists_)) list->MemberChanged(allChanged ? nullptr : this);
  if (manager_) CustomizedBarsChanged(manager_);
}

void TdxBarComponent::DeleteObject(bool force) {
  if (CanDeleteObject(force)) ObjectLife::End(this);
}
void TdxBarComponent::AddDesignOwners(std::vector<TObject*>& list) {
  if (std::ranges::find(list, Owner()) == list.end()) list.push_back(Owner());
}

void TdxBarComponentList::HandleNotify(TComponent* item, ListAction action) {
  auto* member = static_cast<TdxBarComponent*>(item);
  action == ListAction::Added ? member->AddChangeNotify(this) : member->RemoveChangeNotify(this);
  Inherited::HandleNotify(item, action);
}
