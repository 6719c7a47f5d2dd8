#include "TComponentList.h"

class TComponentList::Watcher : public TComponent {
  CLASS(Watcher, TComponent)
 public:
  void Notification(TComponent* component, TOperation operation) override {
    Inherited::Notification(component, operation);
    if (operation == opRemove) list->Extract(component);
  }
  TComponentList* list = nullptr;
};

void TComponentList::FreeParts() {
  Free(watcher_);
}

void TComponentList::Notify(void* item, ListAction action) {
  auto* component = static_cast<TComponent*>(item);
  if (action == ListAction::Added) {
    if (!watcher_) {
      watcher_ = New<Watcher>();
      watcher_->list = this;
    }
    component->FreeNotification(watcher_);
  } else if (IndexOf(component) < 0) {
    component->RemoveFreeNotification(watcher_);
  }
  Inherited::Notify(item, action);
}
