#pragma once

#include "Set.h"
#include "TPersistent.h"

class TcxCustomEditProperties;

// The settings that the data behind an editor says until they are set; those of descendants, too.
enum TcxAssignedEditValue : std::uint8_t {
  eavMaxValue,
  eavMinValue,
  eavReadOnly,
  eavDisplayFormat,
  eavEditFormat,
  eavMaxLength,
  eavDateButtons,
  eavDecimalPlaces,
  eavInputKind,
  eavPrecision,
  eavValueType
};

// Which of them were set. Each kind of editor names its own.
class TcxCustomEditPropertiesValues : public TPersistent {
  PUBLISHED_CLASS(TcxCustomEditPropertiesValues, TPersistent)
 public:
  void Create() override { Create(nullptr); }
  virtual void Create(TcxCustomEditProperties* properties) { properties_ = properties; }
  void Assign(TPersistent* source) override;
  TPersistent* GetOwner() override;
  TcxCustomEditProperties* Properties() const { return properties_; }

  // All at once, told as one change.
  void ClearAssigned() { Take({}); }

  bool Has(TcxAssignedEditValue value) const { return assigned_.Has(value); }
  // Also tells of a setting that has only become another one.
  void Put(TcxAssignedEditValue value, bool isAssigned, bool isChanged = false);

  bool MaxValue() const { return Has(eavMaxValue); }
  void SetMaxValue(bool value) { Put(eavMaxValue, value); }
  bool MinValue() const { return Has(eavMinValue); }
  void SetMinValue(bool value) { Put(eavMinValue, value); }
  bool ReadOnly() const { return Has(eavReadOnly); }
  void SetReadOnly(bool value) { Put(eavReadOnly, value); }

 protected:
  virtual void TellChange(TcxAssignedEditValue value);
  // A flag is written only where the value alone, being 0, would not tell.
  bool IsMaxSetToZero() const;
  bool IsMinSetToZero() const;

 private:
  void Take(Set<TcxAssignedEditValue> assigned);

  TcxCustomEditProperties* properties_ = nullptr;
  Set<TcxAssignedEditValue> assigned_;
};
