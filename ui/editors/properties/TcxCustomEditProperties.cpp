#include "TcxCustomEditProperties.h"

#include "EditorStrings.h"
#include "TcxCustomEdit.h"
#include "TcxCustomEditViewData.h"
#include "TcxInplaceEditList.h"
#include "VariantTexts.h"

void TcxCustomEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  BeginUpdate();
  alignment_ = New<TcxEditAlignment>(this);
  alignment_->OnChange = TNotifyEvent::Of<&TcxCustomEditProperties::AlignmentChanged>(this);
  innerAlignment_ = New<TcxEditAlignment>(this);
  assignedValues_ = GetAssignedValuesClass().New(this);
  buttons_ = GetButtonsClass().New(this, GetButtonsClass()->GetButtonClass());
  buttons_->OnChange = TNotifyEvent::Of<&TcxCustomEditProperties::ButtonsChanged>(this);
  useLeftAlignmentOnEditing_ = GetDefaultUseLeftAlignmentOnEditing();
}

void TcxCustomEditProperties::Destroy() {
  TcxInplaceEditList::DetachFromAll(this);
  TakeProvider(nullptr);
  Free(buttons_);
  Free(innerAlignment_);
  Free(assignedValues_);
  Free(alignment_);
}

void TcxCustomEditProperties::Assign(TPersistent* source) {
  auto* other = Cast<TcxCustomEditProperties>(source);
  if (!other) return Inherited::Assign(source);
  if (other != this) Updating([&] { CopyFrom(other); });
}

void TcxCustomEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  SetAutoSelect(source->autoSelect_);
  buttons_->Assign(source->buttons_);
  SetButtonsViewStyle(source->buttonsViewStyle_);
  BeepOnError = source->BeepOnError;
  ClearKey = source->ClearKey;
  ClickKey = source->ClickKey;
  SetUseLeftAlignmentOnEditing(source->useLeftAlignmentOnEditing_);
  TakeProvider(source->DefaultValuesProvider());
  SetAlignment(source->Alignment());
  TakeAssigned(maxValue_, source->maxValue_, eavMaxValue, source);
  TakeAssigned(minValue_, source->minValue_, eavMinValue, source);
  TakeAssigned(readOnly_, source->readOnly_, eavReadOnly, source);
  ImmediatePost = source->ImmediatePost;
  SetTransparent(source->transparent_);
  UseMouseWheel = source->UseMouseWheel;
  ValidateOnEnter = source->ValidateOnEnter;
  OnButtonClick = source->OnButtonClick;
  OnChange = source->OnChange;
  OnEditValueChanged = source->OnEditValueChanged;
  OnValidate = source->OnValidate;
}

// --- Classes that go together ---

USES_CLASS(TcxCustomEditProperties, GetContainerClass, TcxCustomEdit)
USES_CLASS(TcxCustomEditProperties, GetStyleClass, TcxEditStyle)
USES_CLASS(TcxCustomEditProperties, GetViewDataClass, TcxCustomEditViewData)
USES_CLASS(TcxCustomEditProperties, GetViewInfoClass, TcxCustomEditViewInfo)
USES_CLASS(TcxCustomEditProperties, GetButtonsClass, TcxEditButtons)
USES_CLASS(TcxCustomEditProperties, GetAssignedValuesClass, TcxCustomEditPropertiesValues)

TcxCustomEditProperties* TcxCustomEditProperties::CreatePreviewProperties() {
  return ClassType().As<TcxCustomEditProperties>().New();
}

TcxCustomEditViewData* TcxCustomEditProperties::CreateViewData(TcxCustomEditStyle* style,
                                                               bool isInplace, bool previewMode) {
  TcxCustomEditViewData* viewData = GetViewDataClass().New(this, style, isInplace);
  viewData->PreviewMode = previewMode;
  return viewData;
}

TSize TcxCustomEditProperties::GetEditSize(TcxCanvas* canvas, TcxCustomEditStyle* style,
                                           bool isInplace, const Variant& editValue,
                                           const TcxEditSizeProperties& sizeProperties) {
  const Owned<TcxCustomEditViewData> viewData(CreateViewData(style, isInplace));
  return viewData->GetEditSize(canvas, editValue, sizeProperties);
}

// --- Settings ---

TcxEditAlignment* TcxCustomEditProperties::Alignment() {
  const ScopedValue silent(alignment_->OnChange, TNotifyEvent());
  alignment_->Assign(innerAlignment_);
  if (innerAlignment_->IsHorzAssigned()) return alignment_;
  alignment_->SetHorz(GetDefaultHorzAlignment());
  alignment_->ResetHorz();
  return alignment_;
}

void TcxCustomEditProperties::SetAlignment(TcxEditAlignment* value) {
  innerAlignment_->Assign(value);
  Changed();
}

void TcxCustomEditProperties::AlignmentChanged(TObject*) {
  SetAlignment(alignment_);
}

bool TcxCustomEditProperties::IsAlignmentStored() const {
  return innerAlignment_->IsHorzAssigned() || innerAlignment_->IsVertStored();
}

TAlignment TcxCustomEditProperties::GetDefaultHorzAlignment() {
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  return data ? data->DefaultAlignment() : innerAlignment_->Horz();
}

void TcxCustomEditProperties::SetButtons(TcxEditButtons* value) {
  buttons_->Assign(value);
}

bool TcxCustomEditProperties::IsUseLeftAlignmentOnEditingStored() {
  return useLeftAlignmentOnEditing_ != GetDefaultUseLeftAlignmentOnEditing();
}

bool TcxCustomEditProperties::GetReadOnly() const {
  if (assignedValues_->ReadOnly()) return readOnly_;
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  return data && data->DefaultReadOnly();
}

double TcxCustomEditProperties::GetMaxValue() const {
  if (assignedValues_->MaxValue()) return maxValue_;
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  return data ? data->DefaultMaxValue() : 0;
}

double TcxCustomEditProperties::GetMinValue() const {
  if (assignedValues_->MinValue()) return minValue_;
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  return data ? data->DefaultMinValue() : 0;
}

void TcxCustomEditProperties::RestoreDefaults() {
  innerAlignment_->ResetHorz();
  assignedValues_->ClearAssigned();
}

// --- Changes ---

void TcxCustomEditProperties::BeginUpdate() {
  ++updateCount_;
}

void TcxCustomEditProperties::EndUpdate(bool invokeChanged) {
  if (updateCount_ == 0 || --updateCount_ > 0) return;
  if (std::exchange(changePending_, false) && invokeChanged) Changed();
}

bool TcxCustomEditProperties::IsOwnerDying() {
  const auto* owner = Cast<TComponent>(GetOwner());
  return owner && owner->ComponentState().Has(csDestroying);
}

bool TcxCustomEditProperties::IsLoading() {
  const auto* owner = Cast<TComponent>(GetOwner());
  return owner && owner->ComponentState().Has(csLoading);
}

void TcxCustomEditProperties::Changed() {
  if (changeLock_ || updateCount_ > 0 || IsOwnerDying())
    changePending_ = true;
  else
    DoChanged();
}

void TcxCustomEditProperties::DoChanged() {
  const ScopedCount changing(changingDepth_);
  changePending_ = false;
  OnPropertiesChanged(this);
}

// --- The data behind the editor ---

void TcxCustomEditProperties::TakeProvider(IcxEditDefaultValuesProvider* value) {
  if (value == provider_ && providerObject_) return;
  provider_ = value;
  providerObject_ = value ? value->GetInstance() : nullptr;
}

void TcxCustomEditProperties::SetDefaultValuesProvider(IcxEditDefaultValuesProvider* value) {
  TakeProvider(value);
  if (Is<TcxCustomEdit>(GetOwner())) Changed();
}

bool TcxCustomEditProperties::CanEditInplace() const {
  if (assignedValues_->ReadOnly() && !readOnly_) return true;
  if (GetReadOnly()) return false;
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  return !data || (data->IsEditableData() && data->CanEnterEditMode());
}

bool TcxCustomEditProperties::HasDataDisplayFormat(bool editing) {
  const DisplayFormatOptions options = GetDisplayFormatOptions();
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  return !editing && options.fromData && data && data->HasDisplayFormat(!options.noCurrency);
}

TcxEditCapabilities TcxCustomEditProperties::GetCapabilities() {
  return buttons_->Count() > 0 ? TcxEditCapabilities{ecButtons} : TcxEditCapabilities();
}

// --- Values and their texts ---

bool TcxCustomEditProperties::CompareDisplayValues(const Variant& a, const Variant& b) {
  return EditValueToDisplayValue(a, false) == EditValueToDisplayValue(b, false);
}

std::string TcxCustomEditProperties::GetValidationErrorMessage(int) {
  return ResourceStringText(cxSEditValidateErrorText);
}

void TcxCustomEditProperties::ValidateDisplayValue(Variant& displayValue, std::string& errorText,
                                                   bool& error, TcxCustomEdit* edit) {
  if (!CanValidate()) return;
  if (errorText.empty()) errorText = GetValidationErrorMessage();
  if (!edit->HasHandler(&TcxCustomEditProperties::OnValidate)) return;
  const std::string before = VariantToAnsiString(displayValue);
  const ObjectLink alive(edit);
  try {
    edit->FireOfAll(&TcxCustomEditProperties::OnValidate, edit, displayValue, errorText, error);
  } catch (const std::exception& refusal) {
    if (!alive) throw;
    error = true;
    errorText = dynamic_cast<const EAbort*>(&refusal) ? std::string() : refusal.what();
  }
  // Refused as it stands: what is shown meanwhile may differ from what was asked about.
  if (alive && error && VariantToAnsiString(displayValue) == before)
    displayValue = edit->GetDisplayText();
}
