#include "TcxControlChildComponent.h"

#include "TcxControl.h"

void TcxControlChildComponent::Create(TComponent* owner) {
  Inherited::Create(owner);
  Initialize();
}

void TcxControlChildComponent::CreateForControl(TcxControl* control, bool assignOwner) {
  Create(assignOwner ? control->Owner() : nullptr);
  SetControl(control);
}

void TcxControlChildComponent::Destroy() {
  if (control_) control_->RemoveChildComponent(this);
}

void TcxControlChildComponent::SetControl(TcxControl* value) {
  if (control_ == value) return;
  const Alive alive(this);
  if (TcxControl* former = std::exchange(control_, nullptr)) {
    former->RemoveFreeNotification(this);
    former->RemoveChildComponent(this);
  }
  if (!alive || !value) return;
  control_ = value;
  value->FreeNotification(this);
  value->AddChildComponent(this);
}

TComponent* TcxControlChildComponent::GetParentComponent() {
  return control_;
}

void TcxControlChildComponent::SetParentComponent(TComponent* value) {
  Inherited::SetParentComponent(value);
  if (auto* control = Cast<TcxControl>(value)) control->AddChildComponent(this);
}

void TcxControlChildComponent::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == control_) SetControl(nullptr);
}
