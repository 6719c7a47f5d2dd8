#pragma once

#include "TcxFilterEditHelper.h"

class TcxFilterTextEditHelper : public TcxCustomFilterEditHelper {
  CLASS(TcxFilterTextEditHelper, TcxCustomFilterEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
  void ApplyFilterValue(TcxCustomEdit* edit, TcxCustomEditProperties* properties,
                        const Variant& value) override;
};

class TcxFilterMaskEditHelper : public TcxFilterTextEditHelper {
  CLASS(TcxFilterMaskEditHelper, TcxFilterTextEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override;
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};

class TcxFilterSpinEditHelper : public TcxFilterMaskEditHelper {
  CLASS(TcxFilterSpinEditHelper, TcxFilterMaskEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override;
  bool KeepsButtons() override { return true; }
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};
