#pragma once

#include "MaskTypes.h"
#include "TcxTextEditProperties.h"

class TcxMaskEditCustomMode;

// Settings of a text editor whose text can follow a mask. Without one it is a plain text editor.
class TcxCustomMaskEditProperties : public TcxCustomTextEditProperties {
  PUBLISHED_CLASS(TcxCustomMaskEditProperties, TcxCustomTextEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  // The masks have the separators in them.
  void FormatChanged() override;
  bool IsFormatChanging() const { return formatChanging_; }
  virtual ClassRef<TcxMaskEditCustomMode> GetMaskModeClass(TcxEditMaskKind kind);

  TcxEditMaskKind MaskKind() const { return maskKind_; }
  void SetMaskKind(TcxEditMaskKind value) { Put(maskKind_, value); }
  // The data's own mask, unless one is set. One that does not compile raises EcxMaskEditError and
  // changes nothing.
  TcxEditMask EditMask() const;
  void SetEditMask(const TcxEditMask& value);
  bool HasEditMask() const { return !IsBlankMask(EditMask()); }
  void SetCharCase(TEditCharCase value) override;
  // For regular expressions; always so while the text has one case.
  bool CaseInsensitive() const { return caseInsensitive_; }
  void SetCaseInsensitive(bool value);
  // Cells show the text as it is edited.
  bool AlwaysShowBlanksAndLiterals() const { return alwaysShowBlanksAndLiterals_; }
  void SetAlwaysShowBlanksAndLiterals(bool value) { Put(alwaysShowBlanksAndLiterals_, value); }
  bool IgnoreMaskBlank = false;  // an empty text is valid, and an unfinished one of an expression

  // What the mask makes of a value, by the given mode.
  std::string MaskText(TcxMaskEditCustomMode* mode, const std::string& text, bool editFocused,
                       bool withLiterals) const;
  // What the mask shows while nothing is typed.
  std::string GetEmptyMaskText();
  // Whether texts are the mask's: unfocused, the data's own display format goes before it.
  bool IsMaskShown(bool editFocused);

  ClassRef<TcxCustomEdit> GetContainerClass() override;
  TcxEditCapabilities GetCapabilities() override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override;
  bool IsLookupDataUsed() override { return !HasEditMask() && Inherited::IsLookupDataUsed(); }
  bool EditsNumbers() override { return !HasEditMask() && Inherited::EditsNumbers(); }
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  friend class TcxCustomMaskEdit;
  void Destroy() override;
  void DoChanged() override;
  void MaxLengthChanged() override;
  DisplayFormatOptions GetDisplayFormatOptions() override;

 private:
  TcxMaskEditCustomMode* ConversionMode();
  bool IsTextOfOneCase() const { return CharCase() != ecNormal; }

  TcxEditMask editMask_;
  TcxMaskEditCustomMode* conversionMode_ = nullptr;  // made when first needed
  TcxEditMaskKind maskKind_ = emkStandard;
  bool caseInsensitive_ = true;
  bool alwaysShowBlanksAndLiterals_ = false;
  bool formatChanging_ = false;
};
