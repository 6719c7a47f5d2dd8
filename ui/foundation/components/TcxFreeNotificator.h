#pragma once

#include "Event.h"
#include "TComponent.h"

// Tells of the death of components that it watches.
class TcxFreeNotificator : public TComponent {
  CLASS(TcxFreeNotificator, TComponent)
 public:
  Event<void(TComponent* Component)> OnComponentRemoved;

  void WatchComponent(TComponent* component) {
    if (component) component->FreeNotification(this);
  }
  void UnwatchComponent(TComponent* component) {
    if (component) component->RemoveFreeNotification(this);
  }
  void Notification(TComponent* component, TOperation operation) override {
    Inherited::Notification(component, operation);
    if (operation == opRemove) OnComponentRemoved(component);
  }
};
