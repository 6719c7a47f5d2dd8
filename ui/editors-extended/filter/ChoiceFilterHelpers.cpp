#include "ChoiceFilterHelpers.h"

#include "TStrings.h"
#include "TcxCheckBoxProperties.h"
#include "TcxComboBox.h"
#include "TcxRadioGroupProperties.h"

TcxFilterOperatorKinds TcxFilterChoiceHelper::GetOperatorSet(TcxCustomEditProperties*,
                                                             TcxValueTypeClass, bool) {
  return {fokEqual, fokNotEqual, fokIsNull, fokIsNotNull};
}

void TcxFilterChoiceHelper::SetupProperties(TcxCustomEditProperties* properties,
                                            TcxCustomEditProperties* source, bool) {
  auto* combo = static_cast<TcxCustomComboBoxProperties*>(properties);
  combo->Updating([&] {
    combo->Items()->Clear();
    for (const std::string& caption : GetCaptions(source)) combo->Items()->Add(caption);
    combo->SetDropDownListStyle(lsFixedList);
    combo->SetDefaultValuesProvider(nullptr);
    ClearPropertiesEvents(combo);
  });
}

void TcxFilterChoiceHelper::ApplyFilterValue(TcxCustomEdit* edit,
                                             TcxCustomEditProperties* properties,
                                             const Variant& value) {
  static_cast<TcxCustomComboBox*>(edit)->SetItemIndex(IndexOfValue(properties, value));
}

TcxCustomFilterEditHelper::ValueAndText TcxFilterChoiceHelper::GetValueAndText(
    TcxCustomEdit* edit, TcxCustomEditProperties* properties) {
  return GetChoice(properties, static_cast<TcxCustomComboBox*>(edit)->ItemIndex());
}

// --- Check boxes: checked, unchecked ---

namespace {

TcxCustomCheckBoxProperties* CheckBoxOf(TcxCustomEditProperties* properties) {
  return static_cast<TcxCustomCheckBoxProperties*>(properties);
}

}  // namespace

std::vector<std::string> TcxFilterCheckBoxHelper::GetCaptions(TcxCustomEditProperties* properties) {
  return {CheckBoxOf(properties)->DisplayChecked(), CheckBoxOf(properties)->DisplayUnchecked()};
}

int TcxFilterCheckBoxHelper::IndexOfValue(TcxCustomEditProperties* properties,
                                          const Variant& value) {
  constexpr int indices[] = {1, 0, -1};
  return indices[CheckBoxOf(properties)->StateOf(value)];
}

TcxCustomFilterEditHelper::ValueAndText TcxFilterCheckBoxHelper::GetChoice(
    TcxCustomEditProperties* properties, int index) {
  if (index < 0) return {Variant::Null(), {}};
  const Variant& value = CheckBoxOf(properties)->ValueOf(index == 0 ? cbsChecked : cbsUnchecked);
  return {value, properties->GetDisplayText(value)};
}

// --- Radio groups: their items ---

namespace {

TcxCustomRadioGroupProperties* RadioGroupOf(TcxCustomEditProperties* properties) {
  return static_cast<TcxCustomRadioGroupProperties*>(properties);
}

}  // namespace

TcxFilterOperatorKinds TcxFilterRadioGroupHelper::GetOperatorSet(
    TcxCustomEditProperties* properties, TcxValueTypeClass valueType, bool extended) {
  const TcxFilterOperatorKinds kinds = Inherited::GetOperatorSet(properties, valueType, extended);
  return extended ? kinds + TcxFilterOperatorKinds{fokInList, fokNotInList} : kinds;
}

std::vector<std::string> TcxFilterRadioGroupHelper::GetCaptions(
    TcxCustomEditProperties* properties) {
  std::vector<std::string> captions;
  const TcxRadioGroupItems* items = RadioGroupOf(properties)->Items();
  for (int i = 0; i < items->Count(); ++i) captions.push_back(items->Items(i)->Caption());
  return captions;
}

int TcxFilterRadioGroupHelper::IndexOfValue(TcxCustomEditProperties* properties,
                                            const Variant& value) {
  return RadioGroupOf(properties)->ItemIndexOf(value);
}

TcxCustomFilterEditHelper::ValueAndText TcxFilterRadioGroupHelper::GetChoice(
    TcxCustomEditProperties* properties, int index) {
  const auto* group = RadioGroupOf(properties);
  return {group->ValueOf(index),
          index < 0 ? group->DefaultCaption() : group->Items()->Items(index)->Caption()};
}
