#pragma once

#include "TcxComponent.h"

class TcxControl;

// A component that belongs to a control and is stored as its child, as a grid's views are.
class TcxControlChildComponent : public TcxComponent {
  CLASS(TcxControlChildComponent, TcxComponent)
 public:
  void Create(TComponent* owner) override;
  // Owned by the control's owner, or by nobody.
  virtual void CreateForControl(TcxControl* control, bool assignOwner);

  TcxControl* Control() const { return control_; }
  virtual void SetControl(TcxControl* value);
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;
  void Notification(TComponent* component, TOperation operation) override;

  virtual bool IsDestroying() const { return IsIn(csDestroying); }
  bool IsLoading() const { return IsIn(csLoading); }

 protected:
  void Destroy() override;
  virtual void Initialize() {}

 private:
  TcxControl* control_ = nullptr;
};
