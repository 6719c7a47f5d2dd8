#pragma once

#include "IcxEditDefaultValuesProvider.h"
#include "TcxCustomDataBinding.h"

class TBasicAction;
class TcxCustomEdit;

// Where an editor's value is kept. This one keeps none: the editor has it alone.
class TcxEditDataBinding : public TPersistent {
  CLASS(TcxEditDataBinding, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TcxCustomEdit* edit);
  TPersistent* GetOwner() override;
  TcxCustomEdit* Edit() const { return edit_; }
  IcxEditDefaultValuesProvider* GetProviderInterface() const { return provider_; }
  virtual ClassRef<TcxCustomEditDefaultValuesProvider> GetDefaultValuesProviderClass() {
    return TcxCustomEditDefaultValuesProvider::Class();
  }

  // A descendant calls it when its data have other limits or formats.
  virtual void DefaultValuesChanged();
  bool IsDataAvailable() const { return provider_->IsDataAvailable(); }
  virtual bool IsDataReadOnly() { return !IsDataAvailable(); }
  virtual bool HasData() { return IsDataAvailable(); }

  // --- The value ---
  // For one that stores what is shown.
  virtual Variant GetDisplayValue();
  virtual void ShowDisplayValue(const Variant& value);
  virtual Variant GetStoredValue();
  virtual void StoreValue(const Variant& value) {}
  virtual void RefreshDisplay();
  virtual void RefreshUnboundDisplay() {}

  // --- Its editing ---
  virtual bool IsInEditMode();
  virtual bool IsEditingStarted();
  virtual bool EnterEditMode();
  virtual void UpdateModified();
  virtual bool IsValueUnmodified();
  virtual bool CanPost();
  virtual void ResetEdit();

  virtual bool HandleExecuteAction(TBasicAction* action) { return false; }
  virtual bool HandleUpdateAction(TBasicAction* action) { return false; }

 protected:
  void Destroy() override;

 private:
  TcxCustomEdit* edit_ = nullptr;
  TcxCustomEditDefaultValuesProvider* provider_ = nullptr;
};

// The one of list boxes.
class TcxDataBinding : public TcxCustomDataBinding {
  CLASS(TcxDataBinding, TcxCustomDataBinding)
};
