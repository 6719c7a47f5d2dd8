#include "TcxFilterRadioGroupHelper.h"

#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxRadioGroupProperties.h"

TcxFilterOperatorKinds TcxFilterRadioGroupHelper::GetOperatorSet(TcxCustomEditProperties*,
                                                                 TcxValueTypeClass, bool extended) {
  const TcxFilterOperatorKinds kinds{fokEqual, fokNotEqual, fokIsNull, fokIsNotNull};
  return extended ? kinds + TcxFilterOperatorKinds{fokInList, fokNotInList} : kinds;
}

void TcxFilterRadioGroupHelper::SetupProperties(TcxCustomEditProperties* properties,
                                                TcxCustomEditProperties* source, bool) {
  auto* combo = static_cast<TcxCustomComboBoxProperties*>(properties);
  TcxRadioGroupItems* items = static_cast<TcxCustomRadioGroupProperties*>(source)->Items();
  combo->Updating([&] {
    combo->Items()->Clear();
    for (int i = 0; i < items->Count(); ++i) combo->Items()->Add(items->Items(i)->Caption());
    combo->SetDropDownListStyle(lsFixedList);
    combo->SetDefaultValuesProvider(nullptr);
    ClearPropertiesEvents(combo);
  });
}

void TcxFilterRadioGroupHelper::ApplyFilterValue(TcxCustomEdit* edit,
                                                 TcxCustomEditProperties* properties,
                                                 const Variant& value) {
  static_cast<TcxCustomComboBox*>(edit)->SetItemIndex(
      static_cast<TcxCustomRadioGroupProperties*>(properties)->ItemIndexOf(value));
}

TcxCustomFilterEditHelper::ValueAndText TcxFilterRadioGroupHelper::GetValueAndText(
    TcxCustomEdit* edit, TcxCustomEditProperties* properties) {
  const auto* group = static_cast<TcxCustomRadioGroupProperties*>(properties);
  const int index = static_cast<TcxCustomComboBox*>(edit)->ItemIndex();
  const std::string text =
      index < 0 ? group->DefaultCaption() : group->Items()->Items(index)->Caption();
  return {group->ValueOf(index), text};
}
