#pragma once

#include "DropDownFilterHelpers.h"

// The values of a check box are chosen from a list: checked or unchecked.
class TcxFilterCheckBoxHelper : public TcxFilterComboBoxHelper {
  CLASS(TcxFilterCheckBoxHelper, TcxFilterComboBoxHelper)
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
