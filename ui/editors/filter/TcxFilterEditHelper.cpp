#include "TcxFilterEditHelper.h"

#include "FilterBuilderStrings.h"
#include "TcxEditButtons.h"
#include "TcxInplaceEditList.h"
#include "cxVariants.h"

// --- A kind of editor ---

TcxFilterOperatorKinds TcxCustomFilterEditHelper::GetOperatorSet(TcxCustomEditProperties*,
                                                                 TcxValueTypeClass valueType,
                                                                 bool extended) {
  TcxFilterOperatorKinds kinds = kComparingOperators;
  if (valueType && valueType->IsStringType()) kinds = kinds + kLikeOperators;
  return extended ? kinds + kRangeOperators : kinds;
}

void TcxCustomFilterEditHelper::SetupEdit(TcxCustomEdit* edit, TcxCustomEditProperties* source) {
  SetupProperties(edit->ActiveProperties(), source, KeepsButtons());
}

void TcxCustomFilterEditHelper::SetupProperties(TcxCustomEditProperties* properties,
                                                TcxCustomEditProperties* source, bool keepButtons) {
  properties->Updating([&] {
    properties->Assign(source);
    properties->Alignment()->SetHorz(taLeftJustify);
    properties->Alignment()->SetVert(taTopJustify);
    properties->BeepOnError = false;
    if (!keepButtons) properties->Buttons()->Clear();
    properties->SetReadOnly(false);
    properties->ValidateOnEnter = true;
    if (!KeepsDefaultValuesProvider(source)) properties->SetDefaultValuesProvider(nullptr);
    ClearPropertiesEvents(properties);
  });
}

void TcxCustomFilterEditHelper::ClearPropertiesEvents(TcxCustomEditProperties* properties) {
  properties->OnButtonClick = {};
  properties->OnChange = {};
  properties->OnEditValueChanged = {};
  properties->OnValidate = {};
}

TcxCustomFilterEditHelper::ValueAndText TcxCustomFilterEditHelper::GetValueAndText(
    TcxCustomEdit* edit, TcxCustomEditProperties* properties) {
  const Variant value = edit->EditValue();
  return {value, properties->GetDisplayText(value)};
}

// --- All kinds ---

namespace {

TcxFilterEditsController* controller = nullptr;

}  // namespace

TcxFilterEditsController* FilterEditsController() {
  return controller;
}
void StartFilterEdits() {
  controller = New<TcxFilterEditsController>();
}
void StopFilterEdits() {
  Free(controller);
}

void TcxFilterEditsController::Register(ClassRef<TcxCustomEditProperties> properties,
                                        TcxFilterEditHelperClass helper) {
  AddPair(TClass(properties).Parent(), helper);
}
void TcxFilterEditsController::Unregister(ClassRef<TcxCustomEditProperties> properties,
                                          TcxFilterEditHelperClass helper) {
  RemovePair(TClass(properties).Parent(), helper);
}
TcxFilterEditHelperClass TcxFilterEditsController::GetHelperClass(
    ClassRef<TcxCustomEditProperties> properties) {
  return ClassFor(TClass(properties).Parent()).As<TcxCustomFilterEditHelper>();
}

// --- For the builder ---

void CheckFilterValue(Variant& value, TcxFilterOperatorKind kind, TcxFilterEditHelperClass helper,
                      TcxValueTypeClass valueType) {
  if (!valueType) return;
  if (VarIsNullOrEmptyString(value) && !valueType->IsStringType()) value = Variant::Null();
  if (value.IsNull() || kLikeOperators.Has(kind)) return;
  const auto fits = [&] {
    try {
      return helper->CheckValue(valueType, value);
    } catch (const Exception&) {
      return false;
    }
  };
  if (!fits()) throw EcxFilterControlError(ResourceStringText(cxSFilterDialogInvalidValue));
}

TcxCustomEdit* CreateFilterValueEdit(TcxFilterEditHelperClass helper,
                                     TcxCustomEditProperties* properties,
                                     TcxInplaceEditList* editList) {
  const ClassRef<TcxCustomEdit> editClass = helper->GetValueEditClass();
  TcxCustomEdit* edit = editList ? editList->GetEditForClass(editClass->GetPropertiesClass())
                                 : editClass.New(nullptr);
  helper->SetupEdit(edit, properties);
  return edit;
}
