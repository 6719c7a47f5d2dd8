#pragma once

#include "TextFilterHelpers.h"

class TcxFilterDropDownEditHelper : public TcxFilterMaskEditHelper {
  CLASS(TcxFilterDropDownEditHelper, TcxFilterMaskEditHelper)
 public:
  // One of them opens the window.
  bool KeepsButtons() override { return true; }
};

class TcxFilterComboBoxHelper : public TcxFilterDropDownEditHelper {
  CLASS(TcxFilterComboBoxHelper, TcxFilterDropDownEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};
