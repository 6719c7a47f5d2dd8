#pragma once

#include <bitset>
#include <optional>

#include "IcxInnerEdit.h"
#include "TcxCustomEditProperties.h"
#include "TcxFormatController.h"

class TStrings;
class TStringList;
class TcxCustomTextEditLookupData;
class TcxCustomTextEditProperties;

using TcxNewLookupDisplayTextEvent = Event<void(TObject* sender, const std::string& text)>;

// Which settings of a text editor were set.
class TcxTextEditPropertiesValues : public TcxCustomEditPropertiesValues {
  PUBLISHED_CLASS(TcxTextEditPropertiesValues, TcxCustomEditPropertiesValues)
 public:
  bool DisplayFormat() const { return Has(eavDisplayFormat); }
  void SetDisplayFormat(bool value) { Put(eavDisplayFormat, value); }
  bool EditFormat() const { return Has(eavEditFormat); }
  void SetEditFormat(bool value) { Put(eavEditFormat, value); }
  bool MaxLength() const { return Has(eavMaxLength); }
  void SetMaxLength(bool value) { Put(eavMaxLength, value); }

 protected:
  void TellChange(TcxAssignedEditValue value) override;

 private:
  TcxCustomTextEditProperties* Owner() const;
  bool IsInForms(std::string_view setting) const;
  bool IsDisplayFormatStored() const;
  bool IsEditFormatStored() const;
  bool IsMaxValueStored() const { return IsMaxSetToZero() && IsInForms("MaxValue"); }
  bool IsMinValueStored() const { return IsMinSetToZero() && IsInForms("MinValue"); }
};

// The settings of all editors in which text is typed: how a value becomes the text that is shown
// and the one that is edited, what may be typed, and the list of texts that completes it.
class TcxCustomTextEditProperties : public TcxCustomEditProperties,
                                    public virtual IcxFormatControllerListener {
  PUBLISHED_CLASS(TcxCustomTextEditProperties, TcxCustomEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void DefineProperties(TFiler* filer) override;
  void FormatChanged() override;

  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  ASSIGNED_VALUES(TcxTextEditPropertiesValues)
  // Nil: no list behind the text.
  virtual ClassRef<TcxCustomTextEditLookupData> GetLookupDataClass();

  // --- Settings ---
  TEditCharCase CharCase() const { return charCase_; }
  virtual void SetCharCase(TEditCharCase value) { Put(charCase_, value); }
  TcxEditEchoMode EchoMode() const { return echoMode_; }
  void SetEchoMode(TcxEditEchoMode value) { Put(echoMode_, value); }
  char PasswordChar() const { return passwordChar_; }
  void SetPasswordChar(char value) { Put(passwordChar_, value); }
  bool HideSelection() const { return hideSelection_; }
  void SetHideSelection(bool value) { Put(hideSelection_, value); }
  bool HideCursor() const { return hideCursor_; }  // nothing can be typed
  void SetHideCursor(bool value) { Put(hideCursor_, value); }
  // Of a fixed list: the part that was not typed shows selected.
  bool FixedListSelection() const { return fixedListSelection_; }
  void SetFixedListSelection(bool value);
  TImeMode ImeMode() const { return imeMode_; }
  void SetImeMode(TImeMode value) { Put(imeMode_, value); }
  const std::string& ImeName() const { return imeName_; }
  void SetImeName(const std::string& value) { Put(imeName_, value); }
  bool IncrementalSearch() const { return incrementalSearch_; }
  void SetIncrementalSearch(bool value) { Put(incrementalSearch_, value); }
  bool OEMConvert() const { return oemConvert_; }
  void SetOEMConvert(bool value) { Put(oemConvert_, value); }
  // A text shown by code is an item only when it equals it.
  bool RecentListMode() const { return recentListMode_; }
  void SetRecentListMode(bool value) { Put(recentListMode_, value); }
  bool UseDisplayFormatWhenEditing() const { return useDisplayFormatWhenEditing_; }
  void SetUseDisplayFormatWhenEditing(bool value) { Put(useDisplayFormatWhenEditing_, value); }
  TStrings* LookupItems() const;
  void SetLookupItems(TStrings* value);
  bool LookupItemsSorted() const;
  void SetLookupItemsSorted(bool value);
  int MaxLength() const;
  void SetMaxLength(int value) { PutAssigned(maxLength_, std::max(value, 0), eavMaxLength); }
  bool IsMaxLengthStored() const { return AssignedValues()->MaxLength(); }
  std::string DisplayFormat();
  void SetDisplayFormat(const std::string& value) {
    PutAssigned(displayFormat_, value, eavDisplayFormat);
  }
  bool IsDisplayFormatStored() const { return AssignedValues()->DisplayFormat(); }
  std::string EditFormat() { return GetEffectiveEditFormat().text; }
  void SetEditFormat(const std::string& value) { PutAssigned(editFormat_, value, eavEditFormat); }
  bool IsEditFormatStored() const { return AssignedValues()->EditFormat(); }

  bool ImmediateUpdateText = false;  // a step in an open list shows at once
  std::bitset<256> ValidChars;       // also taken where the data refuses them
  TcxNewLookupDisplayTextEvent OnNewLookupDisplayText;

  // --- What kind of text editor it is ---
  virtual TcxEditEditingStyle GetEditingStyle() { return hideCursor_ ? esNoTyping : esFreeText; }
  virtual bool IsLookupDataUsed() { return static_cast<bool>(GetLookupDataClass()); }
  // By its text in any letters; -1: none.
  virtual int FindLookupItem(const std::string& text);
  bool IsLookupItem(const std::string& text) { return FindLookupItem(text) >= 0; }
  virtual int GetDropDownRowCount() { return 8; }
  virtual bool HasPopupLookupList() { return false; }
  // Goes to the open list, past the editor.
  virtual bool IsPopupKey(std::uint16_t key, TShiftState shift) { return false; }
  virtual bool IsMultiLineText() { return false; }
  virtual bool UsesThousandSeparator() { return false; }
  // What is typed is a number, in whichever way people write it.
  virtual bool EditsNumbers();
  // As a plain number, without the words of its formats. Nothing for what is none.
  std::optional<std::string> ReadNumber(const std::string& text);
  virtual bool SupportsValueBounds() { return false; }
  virtual bool IsValueBoundDefined(bool isMax);
  virtual bool IsValueBoundsDefined() {
    return IsValueBoundDefined(false) || IsValueBoundDefined(true);
  }
  virtual void MaxLengthChanged() { Changed(); }

  TcxEditCapabilities GetCapabilities() override;
  bool CanValidate() override { return true; }
  bool CanRestorePreviousValue() override { return GetEditingStyle() != esNoTyping; }
  bool CanCompareEditValues() override { return true; }
  bool UsesContentChangeEvents() override { return true; }
  bool IsActivationKey(char key) override { return static_cast<unsigned char>(key) >= ' '; }

  // --- Values and their texts ---
  virtual Variant GetEmptyDisplayValue() { return Variant(std::string()); }
  std::string ApplyEchoModeAndCharCase(const std::string& text);
  virtual bool IsDisplayValueValid(Variant& displayValue, bool editFocused);
  // Cells may hold what the editor could not take, such as a date in a column of numbers.
  virtual bool CanShowValue(const Variant& value);
  // The text for a value whether or not the editor could take it.
  std::string PrepareDisplayValue(const Variant& editValue, bool editFocused);
  bool UsesDataDisplayText(bool editFocused) override { return HasDataDisplayFormat(editFocused); }
  bool CompareDisplayValues(const Variant& a, const Variant& b) override;
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override;
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;
  std::string GetValidationErrorMessage(int errorKind) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  void Destroy() override;
  void AlignmentChanged(TObject* sender) override;
  DisplayFormatOptions GetDisplayFormatOptions() override { return {.fromData = true}; }
  virtual std::string GetCurrencyString() { return {}; }
  virtual int GetDefaultMaxLength() const;
  virtual void LookupItemsChanged(TObject* sender) { Changed(); }
  virtual void CheckValueBounds(const Variant& displayValue, std::string& errorText, bool& error,
                                TcxCustomEdit* edit);

  struct EditFormatChoice {
    std::string text;
    bool isFixedPoint = false;  // with as many decimals as money has
    bool isCurrency = false;
  };
  virtual EditFormatChoice GetEffectiveEditFormat(TcxCustomEdit* edit = nullptr);

 private:
  std::string FormatNumber(const Variant& value, bool editFocused);

  TStringList* lookupItems_ = nullptr;
  std::string displayFormat_;
  std::string editFormat_;
  std::string imeName_;
  int maxLength_ = 0;
  TEditCharCase charCase_ = ecNormal;
  TcxEditEchoMode echoMode_ = eemNormal;
  TImeMode imeMode_ = imDontCare;
  char passwordChar_ = '\0';
  bool hideSelection_ = true;
  bool hideCursor_ = false;
  bool fixedListSelection_ = true;
  bool incrementalSearch_ = true;
  bool oemConvert_ = false;
  bool recentListMode_ = false;
  bool useDisplayFormatWhenEditing_ = false;
};

class TcxTextEditProperties : public TcxCustomTextEditProperties {
  CLASS(TcxTextEditProperties, TcxCustomTextEditProperties)
};
