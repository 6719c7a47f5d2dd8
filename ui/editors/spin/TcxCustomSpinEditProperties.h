#pragma once

#include "SpinStep.h"
#include "TcxCustomMaskEditProperties.h"

class TcxCustomSpinEditProperties;

NAMED_ENUM(TcxSpinEditValueType, vtInt, vtFloat)
NAMED_ENUM(TcxSpinEditButtonsPosition,
           sbpHorzLeftRight,  // down to the left of the text, up to the right
           sbpHorzRight,      // side by side
           sbpVert)           // up over down

// The buttons by what they do; each is the index of the embedded button, too.
enum TcxSpinButtonKind : int { sbkDown, sbkUp, sbkFastDown, sbkFastUp };
constexpr bool IsUpKind(int kind) {
  return kind == sbkUp || kind == sbkFastUp;
}

// Turns a text that is no number into a value.
using TcxSpinEditGetValueEvent = Event<void(TObject* sender, const std::string& text,
                                            Variant& value, std::string& errorText, bool& error)>;

class TcxSpinEditButtons : public TPersistent {
  PUBLISHED_CLASS(TcxSpinEditButtons, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TcxCustomSpinEditProperties* properties) { properties_ = properties; }
  TPersistent* GetOwner() override;
  void Assign(TPersistent* source) override;

  TcxSpinEditButtonsPosition Position() const { return position_; }
  void SetPosition(TcxSpinEditButtonsPosition value) { Put(position_, value); }
  bool ShowFastButtons() const { return showFastButtons_; }
  void SetShowFastButtons(bool value) { Put(showFastButtons_, value); }
  bool Visible() const { return visible_; }
  void SetVisible(bool value) { Put(visible_, value); }

 private:
  template <class T>
  void Put(T& field, T value) {
    if (Store(field, value)) Changed();
  }
  void Changed();

  TcxCustomSpinEditProperties* properties_ = nullptr;
  TcxSpinEditButtonsPosition position_ = sbpVert;
  bool showFastButtons_ = false;
  bool visible_ = true;
};

class TcxSpinEditPropertiesValues : public TcxTextEditPropertiesValues {
  PUBLISHED_CLASS(TcxSpinEditPropertiesValues, TcxTextEditPropertiesValues)
 public:
  bool ValueType() const { return Has(eavValueType); }
  void SetValueType(bool value) { Put(eavValueType, value); }
};

// Settings of an editor of numbers that buttons and keys step.
class TcxCustomSpinEditProperties : public TcxCustomMaskEditProperties {
  CLASS(TcxCustomSpinEditProperties, TcxCustomMaskEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void DefineProperties(TFiler* filer) override;

  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  ASSIGNED_VALUES(TcxSpinEditPropertiesValues)

  // --- Settings ---
  TcxSpinEditButtons* SpinButtons() const { return spinButtons_; }
  void SetSpinButtons(TcxSpinEditButtons* value) { spinButtons_->Assign(value); }
  TcxSpinEditValueType ValueType() const;
  void SetValueType(TcxSpinEditValueType value) { PutAssigned(valueType_, value, eavValueType); }
  bool IsValueTypeStored() { return AssignedValues()->ValueType(); }
  bool CanEdit = true;  // by typing
  bool Circular = false;
  bool ExceptionOnInvalidInput = false;  // else the nearest value inside the bounds is taken
  double Increment = 1;
  double LargeIncrement = 10;
  bool UseCtrlIncrement = false;  // without Ctrl the arrows are the text's
  TcxSpinEditGetValueEvent OnGetValue;

  // --- Numbers ---
  double GetIncrement(int buttonKind) const;
  virtual bool HasValueLimits() { return true; }
  virtual TcxSpinLimitBehaviour GetLimitBehaviour();
  virtual Variant GetMinValueVariant() { return GetBound(false); }
  virtual Variant GetMaxValueVariant() { return GetBound(true); }
  virtual bool ChecksRangeOnInput() { return true; }
  virtual Variant NormalizeValue(const Variant& value);
  virtual bool KeepsSelectionOnSpin() { return false; }
  Variant ToValueType(const Variant& value) const;
  Variant NumberToValue(long double number) const;
  // Null when it is no number.
  Variant TextToValue(const std::string& text);
  Variant ClampToDefinedBounds(const Variant& value);
  Variant ClampToBounds(const Variant& value);

  bool SupportsValueBounds() override { return true; }
  bool EditsNumbers() override { return true; }
  bool UsesDataDisplayText(bool editing) override;
  Variant GetEmptyDisplayValue() override;
  bool IsDisplayValueValid(Variant& displayValue, bool editFocused) override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override;
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void FreeParts() override;
  void DoChanged() override;

 private:
  Variant GetBound(bool isMax);

  TcxSpinEditButtons* spinButtons_ = nullptr;
  TcxSpinEditValueType valueType_ = vtInt;
};

// The value as a number; both kinds fit exactly.
long double NumberOf(const Variant& value);
