#pragma once

#include "TPersistent.h"

class TcxCustomEditProperties;

// Which settings of an editor's properties were set: those go before what the data says.
class TcxCustomEditPropertiesValues : public TPersistent {
  PUBLISHED_CLASS(TcxCustomEditPropertiesValues, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TcxCustomEditProperties* properties) { properties_ = properties; }
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override;
  TcxCustomEditProperties* Properties() const { return properties_; }

  // All at once, told as one change.
  virtual void ClearAssigned();

  bool MaxValue() const { return maxValue_; }
  void SetMaxValue(bool value) { Put(maxValue_, value); }
  bool MinValue() const { return minValue_; }
  void SetMinValue(bool value) { Put(minValue_, value); }
  bool ReadOnly() const { return readOnly_; }
  void SetReadOnly(bool value) { Put(readOnly_, value); }

 protected:
  void Put(bool& flag, bool value);
  // A flag is written only where the value alone, being 0, would not tell.
  bool IsMaxValueStored() const;
  bool IsMinValueStored() const;

 private:
  TcxCustomEditProperties* properties_ = nullptr;
  bool maxValue_ = false;
  bool minValue_ = false;
  bool readOnly_ = false;
};
