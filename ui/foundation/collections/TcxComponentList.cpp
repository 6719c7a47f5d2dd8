#include "TcxComponentList.h"

#include "InOneUpdate.h"

using Notification = TcxComponentCollectionNotification;

void TcxComponentList::Destroy() {
  updateCount_ = 1;
}

void TcxComponentList::Clear() {
  if (Count() == 0) return Inherited::Clear();
  InOneUpdate(this, [&] {
    while (Count() > 0) Delete(0);
  });
}

void TcxComponentList::EndUpdate(bool notify) {
  --updateCount_;
  if (notify) ListChanged(nullptr, Notification::Changed);
}

void TcxComponentList::Notify(void* item, ListAction action) {
  auto* component = static_cast<TComponent*>(item);
  if (component->ClassType().InheritsFrom(ItemClassOf()))
    HandleNotify(component, action);
  else if (action == ListAction::Added)
    Extract(component);
}

void TcxComponentList::HandleNotify(TComponent* item, ListAction action) {
  Inherited::Notify(item, action);
  OnNotify(this, item, action);
  ListChanged(item, action == ListAction::Added       ? Notification::Added
                    : action == ListAction::Extracted ? Notification::Removed
                                                      : Notification::Deleted);
}

void TcxComponentList::ListChanged(TComponent* item, Notification action) {
  if (updateCount_ == 0) OnChange(this, item, action);
}
