#include "TcxEditDataBinding.h"

#include "TcxCustomEdit.h"

void TcxEditDataBinding::Create(TcxCustomEdit* edit) {
  edit_ = edit;
  provider_ =
      GetDefaultValuesProviderClass().New(&TcxCustomEditDefaultValuesProvider::CreateOwned, this);
}

void TcxEditDataBinding::Destroy() {
  Free(provider_);
}

TPersistent* TcxEditDataBinding::GetOwner() {
  return edit_;
}

void TcxEditDataBinding::DefaultValuesChanged() {
  TcxCustomEditProperties* properties = edit_->ActiveProperties();
  if (!edit_->RepositoryItem()) return properties->Changed();
  properties->Updating([&] { properties->Changed(); }, false);
  edit_->ApplyProperties();
}

Variant TcxEditDataBinding::GetDisplayValue() {
  return Variant(edit_->GetDisplayText());
}
void TcxEditDataBinding::ShowDisplayValue(const Variant& value) {
  edit_->ShowDisplayValue(value);
}
Variant TcxEditDataBinding::GetStoredValue() {
  return edit_->GetEditValue();
}
void TcxEditDataBinding::RefreshDisplay() {
  edit_->RefreshDisplayValue();
}
void TcxEditDataBinding::ResetEdit() {
  edit_->ResetValue();
}

bool TcxEditDataBinding::IsInEditMode() {
  return edit_->IsEditing();
}
bool TcxEditDataBinding::IsEditingStarted() {
  return edit_->IsEditing();
}
bool TcxEditDataBinding::CanPost() {
  return edit_->ModifiedAfterEnter();
}
bool TcxEditDataBinding::IsValueUnmodified() {
  return edit_->IsDesigning() || !edit_->ModifiedAfterEnter();
}
bool TcxEditDataBinding::EnterEditMode() {
  edit_->BeginEditing();
  return true;
}
void TcxEditDataBinding::UpdateModified() {
  if (edit_->Focused()) edit_->SetModifiedAfterValidation(true);
}
