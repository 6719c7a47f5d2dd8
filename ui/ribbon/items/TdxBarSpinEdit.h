#pragma once

#include "TcxFormatController.h"
#include "TdxBarEdit.h"

class TdxBarSpinEdit;

NAMED_ENUM(TdxBarSpinEditValueType, svtInteger, svtFloat)
NAMED_ENUM(TdxBarSpinEditPrefixPlace, ppStart, ppEnd)
enum TdxBarSpinEditButton : std::uint8_t { sbNone, sbUp, sbDown };
using TdxBarSpinEditButtonClickEvent =
    Event<void(TdxBarSpinEdit* Sender, TdxBarSpinEditButton Button)>;

// A field for a number, with buttons that step it. The number is the item's text, with a prefix
// that is not typed.
class TdxBarSpinEdit : public TdxBarEdit, public virtual IcxFormatControllerListener {
  PUBLISHED_CLASS(TdxBarSpinEdit, TdxBarEdit)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  TdxBarSpinEditValueType ValueType() const { return valueType_; }
  void SetValueType(TdxBarSpinEditValueType value);
  double Increment() const { return increment_; }
  void SetIncrement(double value);
  // 0 is no bound beside one that excludes it, nor when both are.
  double MinValue() const { return minValue_; }
  void SetMinValue(double value);
  double MaxValue() const { return maxValue_; }
  void SetMaxValue(double value);
  const std::string& Prefix() const { return prefix_; }
  void SetPrefix(const std::string& value);
  TdxBarSpinEditPrefixPlace PrefixPlace() const { return prefixPlace_; }
  void SetPrefixPlace(TdxBarSpinEditPrefixPlace value);

  double Value() { return IsIn(csLoading) ? ValueOf(Text()) : value_; }
  void SetValue(double value);
  // As it stands in the field that is being edited, else the same.
  double CurValue() { return CurText() == Text() ? Value() : ValueOf(CurText()); }
  void SetCurValue(double value);
  // What is no number changes nothing.
  void SetText(const std::string& value) override;
  bool Accepts(const std::string& text) override;
  std::string RefusalText() override;

  virtual void ButtonClick(TdxBarSpinEditButton button);
  void FormatChanging() override;
  void FormatChanged() override;

  TdxBarSpinEditButtonClickEvent OnButtonClick;

 protected:
  void Destroy() override;

 private:
  bool Read(const std::string& text, double& value) const;
  double ValueOf(const std::string& text) const;
  std::string TextOf(double value) const;
  double OfType(double value) const;
  double Bounded(double value) const;
  double InRange(double value) const;
  void Put(double value);
  template <class F>
  void Rewrite(F change);

  double value_ = 0;  // its text may be read otherwise by now
  double typedValue_ = 0;
  double increment_ = 1;
  double minValue_ = 0;
  double maxValue_ = 0;
  std::string prefix_;
  TdxBarSpinEditValueType valueType_ = svtInteger;
  TdxBarSpinEditPrefixPlace prefixPlace_ = ppEnd;
};
