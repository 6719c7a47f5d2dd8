#pragma once

#include <vector>

#include "DropDownFilterHelpers.h"

// For editors that offer a few values: in a filter they are chosen from a list of their captions.
class TcxFilterChoiceHelper : public TcxFilterComboBoxHelper {
  CLASS(TcxFilterChoiceHelper, TcxFilterComboBoxHelper)
 public:
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
  void ApplyFilterValue(TcxCustomEdit* edit, TcxCustomEditProperties* properties,
                        const Variant& value) override;
  ValueAndText GetValueAndText(TcxCustomEdit* edit, TcxCustomEditProperties* properties) override;
  bool UsesDisplayText() override { return true; }

 protected:
  virtual std::vector<std::string> GetCaptions(TcxCustomEditProperties* properties) { return {}; }
  // -1: none of them.
  virtual int IndexOfValue(TcxCustomEditProperties* properties, const Variant& value) { return -1; }
  virtual ValueAndText GetChoice(TcxCustomEditProperties* properties, int index) {
    return {Variant::Null(), {}};
  }
};

class TcxFilterCheckBoxHelper : public TcxFilterChoiceHelper {
  CLASS(TcxFilterCheckBoxHelper, TcxFilterChoiceHelper)
 protected:
  std::vector<std::string> GetCaptions(TcxCustomEditProperties* properties) override;
  int IndexOfValue(TcxCustomEditProperties* properties, const Variant& value) override;
  ValueAndText GetChoice(TcxCustomEditProperties* properties, int index) override;
};

class TcxFilterRadioGroupHelper : public TcxFilterChoiceHelper {
  CLASS(TcxFilterRadioGroupHelper, TcxFilterChoiceHelper)
 public:
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override;

 protected:
  std::vector<std::string> GetCaptions(TcxCustomEditProperties* properties) override;
  int IndexOfValue(TcxCustomEditProperties* properties, const Variant& value) override;
  ValueAndText GetChoice(TcxCustomEditProperties* properties, int index) override;
};
