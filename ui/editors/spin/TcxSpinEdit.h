#pragma once

#include "TcxCustomMaskEdit.h"
#include "TcxCustomSpinEditProperties.h"

// An editor of numbers. Buttons, arrow keys and the wheel step the value; a button that is held
// goes on by itself.
class TcxCustomSpinEdit : public TcxCustomMaskEdit {
  CLASS(TcxCustomSpinEdit, TcxCustomMaskEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomSpinEditProperties)

  Variant Value() { return GetValue(); }
  virtual Variant GetValue();
  virtual void SetValue(const Variant& value);
  // Answers whether the text has changed.
  virtual bool SpinBy(int buttonKind);
  int KeyboardArrow() const { return keyboardArrow_; }  // the kind of the button + 1, 0 for none
  // What was typed or, when nothing was, the value as it is. Errors are as the settings have them.
  Variant GetEnteredValue(const std::string& text, std::string& errorText, bool& error);

  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  void RefreshDisplayValue() override;
  void CutToClipboard() override;
  void PasteFromClipboard() override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;
  bool DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) override;

 protected:
  void Initialize() override;
  void Destroy() override;
  virtual double GetIncrementFor(int buttonKind);
  virtual std::string FormatValue(const Variant& value);

  Variant ValueAsShown() override;
  Variant GetValueFromDisplayText() override { return GetValue(); }
  void TakeValueOf(const Variant& displayValue) override;
  void CorrectEditValueToBounds() override;
  void ContentChanged() override;
  bool HasText(const std::string& value) override;
  bool HandleSetText(const std::string& text) override;
  void DeleteSelectedText() override;

  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;
  void HandleEditKeyPress(char& key) override;
  void EditFocusChanged() override;
  void DoButtonDown(int buttonIndex) override;
  void DoButtonUp(int buttonIndex) override;
  bool RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                        bool isMouseEvent) override;
  void InitializeViewData(TcxCustomEditViewData* viewData) override;
  TcxContainerStyleValues GetUnpublishedStyleValues() const override;

 private:
  bool IsEmptyField();
  std::optional<Variant> NextValue(int buttonKind);
  bool IsNoNumberTyped();
  bool AskOnGetValue(const std::string& text, Variant& value, std::string& errorText);
  void ShowStep(const Variant& value);
  void SetKeyboardArrow(int value);
  void StartRepeat();
  void RepeatStep(TObject* sender);
  void StopSpinning();

  Variant internalValue_{std::int64_t{0}};  // the last good one
  TcxTimer* repeatTimer_ = nullptr;
  int keyboardArrow_ = 0;
  bool showsValue_ = false;  // the text that comes now is that of a value
  bool typedText_ = false;   // the last one was not
};

class TcxSpinEditProperties : public TcxCustomSpinEditProperties {
  PUBLISHED_CLASS(TcxSpinEditProperties, TcxCustomSpinEditProperties)
  bool IsIncrementStored() const { return Increment != 1; }
  bool IsLargeIncrementStored() const { return LargeIncrement != 10; }
};

class TcxSpinEdit : public TcxCustomSpinEdit {
  PUBLISHED_CLASS(TcxSpinEdit, TcxCustomSpinEdit)
 public:
  OWN_PROPERTIES(TcxSpinEditProperties)
  void SetValue(const Variant& value) override;

 protected:
  void Loaded() override;

 private:
  bool IsValueStored() { return Value() != Variant(0); }

  std::optional<Variant> loadedValue_;
};
