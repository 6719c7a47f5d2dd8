#pragma once

#include "Event.h"
#include "Store.h"
#include "TComponent.h"
#include "Variant.h"

// Between an editor and a value that is kept elsewhere. This base has no such value.
class TcxCustomDataBinding : public TPersistent {
  CLASS(TcxCustomDataBinding, TPersistent)
 public:
  Event<void()> OnDataChange;
  Event<void()> OnStateRefresh;
  Event<void()> OnUpdateData;

  void Create() override { Create(nullptr, nullptr); }
  virtual void Create(TComponent* owner, TComponent* dataComponent) {
    owner_ = owner;
    dataComponent_ = dataComponent;
  }
  TPersistent* GetOwner() override { return owner_; }
  TComponent* DataComponent() const { return dataComponent_; }
  void AssignVisualControl(TComponent* value) {
    if (Store(visualControl_, value)) AfterVisualControlSet();
  }

  // Asked before the user's change.
  virtual bool BeginModify() { return CanModify(); }
  // For editors of records, when an edit is about to start and when they get the focus. Lists,
  // which alone have such a binding here, ask neither.
  virtual bool EditingQuery() { return false; }
  virtual bool EnterQuery() { return false; }

  virtual bool GetReadOnly() { return readOnly_; }
  virtual void ChangeReadOnly(bool value) {
    if (Store(readOnly_, value)) DoStateRefresh();
  }
  virtual bool CanModify() { return !GetReadOnly(); }
  virtual bool IsControlReadOnly() { return GetReadOnly(); }
  virtual bool IsDataAvailable() { return true; }

  virtual Variant GetStoredValue(int valueSource, bool focused) { return Variant::Null(); }
  virtual void SetStoredValue(int valueSource, const Variant& value) {}
  virtual void Reset() {}
  virtual void UpdateDataOnExit() {}
  virtual bool ExecuteAction(TBasicAction* action) { return false; }
  virtual bool UpdateAction(TBasicAction* action) { return false; }

 protected:
  // By these a descendant tells the editor of its value.
  virtual void DoDataChange() { OnDataChange(); }
  virtual void DoStateRefresh() { OnStateRefresh(); }
  virtual void DoUpdateData() { OnUpdateData(); }
  virtual void AfterVisualControlSet() {}

 private:
  TComponent* owner_ = nullptr;
  TComponent* dataComponent_ = nullptr;
  TComponent* visualControl_ = nullptr;
  bool readOnly_ = false;
};
