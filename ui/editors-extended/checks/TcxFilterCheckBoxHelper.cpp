#include "TcxFilterCheckBoxHelper.h"

#include "TStrings.h"
#include "TcxCheckBoxProperties.h"
#include "TcxComboBox.h"

namespace {

TcxCustomCheckBoxProperties* CheckBoxOf(TcxCustomEditProperties* properties) {
  return static_cast<TcxCustomCheckBoxProperties*>(properties);
}

}  // namespace

TcxFilterOperatorKinds TcxFilterCheckBoxHelper::GetOperatorSet(TcxCustomEditProperties*,
                                                               TcxValueTypeClass, bool) {
  return {fokEqual, fokNotEqual, fokIsNull, fokIsNotNull};
}

void TcxFilterCheckBoxHelper::SetupProperties(TcxCustomEditProperties* properties,
                                              TcxCustomEditProperties* source, bool) {
  auto* combo = static_cast<TcxCustomComboBoxProperties*>(properties);
  const auto* box = CheckBoxOf(source);
  combo->Updating([&] {
    combo->Items()->Clear();
    combo->Items()->Add(box->DisplayChecked());
    combo->Items()->Add(box->DisplayUnchecked());
    combo->SetDropDownListStyle(lsFixedList);
    combo->SetDefaultValuesProvider(nullptr);
    ClearPropertiesEvents(combo);
  });
}

void TcxFilterCheckBoxHelper::ApplyFilterValue(TcxCustomEdit* edit,
                                               TcxCustomEditProperties* properties,
                                               const Variant& value) {
  constexpr int items[] = {1, 0, -1};
  static_cast<TcxCustomComboBox*>(edit)->SetItemIndex(
      items[CheckBoxOf(properties)->StateOf(value)]);
}

TcxCustomFilterEditHelper::ValueAndText TcxFilterCheckBoxHelper::GetValueAndText(
    TcxCustomEdit* edit, TcxCustomEditProperties* properties) {
  const int index = static_cast<TcxCustomComboBox*>(edit)->ItemIndex();
  if (index < 0) return {Variant::Null(), {}};
  const TcxCheckBoxState state = index == 0 ? cbsChecked : cbsUnchecked;
  const Variant value = CheckBoxOf(properties)->ValueOf(state);
  return {value, properties->GetDisplayText(value)};
}
