#include "TcxControlChildComponent.h"

void TcxControlChildComponent::Create(TComponent* owner) {
  Inherited::Create(owner);
  Initialize();
}

void TcxControlChildComponent::CreateForControl(TWinControl* control, bool assignOwner) {
  Create(assignOwner ? control->Owner() : nullptr);
  SetControl(control);
}

void TcxControlChildComponent::Destroy() {
  SetControl(nullptr);
  Inherited::Destroy();
}

void TcxControlChildComponent::SetControl(TWinControl* value) {
  if (control_ == value) return;
  if (control_) control_->RemoveFreeNotification(this);
  control_ = value;
  if (control_) control_->FreeNotification(this);
}

void TcxControlChildComponent::SetParentComponent(TComponent* value) {
  Inherited::SetParentComponent(value);
  if (auto* control = Cast<TWinControl>(value)) SetControl(control);
}

void TcxControlChildComponent::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == control_) SetControl(nullptr);
}
