#pragma once

#include "BarTypes.h"
#include "TPersistent.h"

class TdxBarItemLinks;

// How a menu shows its entries. What is not set comes from the menu above.
class TdxBarItemOptions : public TPersistent {
  PUBLISHED_CLASS(TdxBarItemOptions, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TdxBarItemLinks* links) { links_ = links; }
  void Assign(TPersistent* source) override;

  TdxBarItemOptionValues AssignedValues() const { return assignedValues_; }
  void SetAssignedValues(TdxBarItemOptionValues value);
  bool ShowDescriptions() const { return Value(ioShowDescriptions) != 0; }
  void SetShowDescriptions(bool value) { SetValue(ioShowDescriptions, value); }
  bool ShowShortCuts() const { return Value(ioShowShortCuts) != 0; }
  void SetShowShortCuts(bool value) { SetValue(ioShowShortCuts, value); }
  TdxBarMenuItemSize Size() const { return static_cast<TdxBarMenuItemSize>(Value(ioSize)); }
  void SetSize(TdxBarMenuItemSize value) { SetValue(ioSize, value); }

 private:
  template <TdxBarItemOptionValue Option>
  bool IsStored() const {
    return assignedValues_.Has(Option);
  }
  int Value(TdxBarItemOptionValue option) const;
  void SetValue(TdxBarItemOptionValue option, int value);

  TdxBarItemLinks* links_ = nullptr;
  TdxBarItemOptionValues assignedValues_;
  int values_[3] = {};
};
