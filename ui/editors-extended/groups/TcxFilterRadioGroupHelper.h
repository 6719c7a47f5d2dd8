#pragma once

#include "DropDownFilterHelpers.h"

// The values of a radio group are chosen from a list of its items.
class TcxFilterRadioGroupHelper : public TcxFilterComboBoxHelper {
  CLASS(TcxFilterRadioGroupHelper, TcxFilterComboBoxHelper)
 public:
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
  void ApplyFilterValue(TcxCustomEdit* edit, TcxCustomEditProperties* properties,
                        const Variant& value) override;
  ValueAndText GetValueAndText(TcxCustomEdit* edit, TcxCustomEditProperties* properties) override;
  bool UsesDisplayText() override { return true; }
};
