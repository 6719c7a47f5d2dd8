#pragma once

#include "CopyPublished.h"
#include "IcxEditDefaultValuesProvider.h"
#include "ValueTypes.h"

class TcxGridColumn;

// Tells a column's editor what kind of values it edits.
class TcxGridValuesProvider : public TcxCustomEditDefaultValuesProvider {
  CLASS(TcxGridValuesProvider, TcxCustomEditDefaultValuesProvider)
 public:
  TcxNumbers GetNumbers() override;
  TAlignment DefaultAlignment() override;
  bool DefaultValueDataType() override { return GetNumbers() != TcxNumbers::Whole; }
};

// What a column's values are.
class TcxGridDataBinding : public TcxInterfacedPersistent {
  SETTINGS_CLASS(TcxGridDataBinding, TcxInterfacedPersistent)
 public:
  void CreateOwned(TPersistent* owner) override;

  // By name: "String", "Integer", "Float"…
  const std::string& ValueType() const { return valueType_; }
  void SetValueType(const std::string& value);
  TcxValueTypeClass ValueTypeClass() const;
  // The column has joined a view.
  void Apply();
  // The records have other values than the column was told.
  void Follow(TcxValueTypeClass type);
  IcxEditDefaultValuesProvider* Provider() const { return provider_; }

 protected:
  void Destroy() override;

 private:
  TcxGridValuesProvider* provider_ = nullptr;
  std::string valueType_ = "String";
};
