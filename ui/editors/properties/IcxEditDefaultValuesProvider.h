#pragma once

#include <string>

#include "ControlTypes.h"
#include "TcxInterfacedPersistent.h"
#include "TcxValueType.h"

// Where an editor's value comes from says what the editor's settings leave open.
class IcxEditDefaultValuesProvider {
 public:
  virtual TObject* GetInstance() = 0;
  virtual bool CanEnterEditMode() = 0;
  virtual bool IsEditableData() = 0;
  virtual bool IsDataAware() = 0;  // tied to a value that is stored elsewhere
  virtual bool IsDataAvailable() = 0;
  virtual bool IsBlob() = 0;
  virtual bool IsCurrencyValue() = 0;
  virtual bool IsEmptyValueZero() = 0;
  virtual bool AllowsAnyText() = 0;  // also characters that IsValidChar refuses
  virtual bool IsValidChar(char value) = 0;
  virtual TcxNumbers GetNumbers() = 0;  // that the data holds
  virtual bool HasDisplayFormat(bool isCurrencyValueAccepted) = 0;

  virtual TAlignment DefaultAlignment() = 0;
  virtual int DefaultBlobDataType() = 0;
  virtual std::string DefaultDisplayFormat() = 0;
  virtual std::string DefaultEditFormat() = 0;
  virtual std::string DefaultEditMask() = 0;
  virtual bool DefaultValueDataType() = 0;  // not only whole numbers
  virtual int DefaultMaxLength() = 0;
  virtual double DefaultMaxValue() = 0;
  virtual double DefaultMinValue() = 0;
  virtual int DefaultPrecision() = 0;
  virtual bool DefaultReadOnly() = 0;
  virtual bool DefaultUsesDataText() = 0;

 protected:
  ~IcxEditDefaultValuesProvider() = default;
};

// Answers for an editor without data behind it.
class TcxCustomEditDefaultValuesProvider : public TcxInterfacedPersistent,
                                           public virtual IcxEditDefaultValuesProvider {
  CLASS(TcxCustomEditDefaultValuesProvider, TcxInterfacedPersistent)
 public:
  TObject* GetInstance() override { return this; }
  bool CanEnterEditMode() override { return true; }
  bool IsEditableData() override { return true; }
  bool IsDataAware() override { return false; }
  bool IsDataAvailable() override { return true; }
  bool IsBlob() override { return false; }
  bool IsCurrencyValue() override { return false; }
  bool IsEmptyValueZero() override { return false; }
  bool AllowsAnyText() override { return false; }
  bool IsValidChar(char value) override { return true; }
  TcxNumbers GetNumbers() override { return TcxNumbers::None; }
  bool HasDisplayFormat(bool isCurrencyValueAccepted) override { return false; }

  TAlignment DefaultAlignment() override { return taLeftJustify; }
  int DefaultBlobDataType() override { return 3; }
  std::string DefaultDisplayFormat() override { return {}; }
  std::string DefaultEditFormat() override { return {}; }
  std::string DefaultEditMask() override { return {}; }
  bool DefaultValueDataType() override { return false; }
  int DefaultMaxLength() override { return 0; }
  double DefaultMaxValue() override { return 0; }
  double DefaultMinValue() override { return 0; }
  int DefaultPrecision() override { return 15; }
  bool DefaultReadOnly() override { return false; }
  bool DefaultUsesDataText() override { return false; }
};
