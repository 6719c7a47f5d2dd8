#pragma once

#include <optional>

#include "BitmapField.h"
#include "CheckGlyph.h"
#include "TcxCustomEditProperties.h"

// Settings of a check box: which value each state stands for, and how the box looks.
class TcxCustomCheckBoxProperties : public TcxCustomEditProperties {
  PUBLISHED_CLASS(TcxCustomCheckBoxProperties, TcxCustomEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditStyle> GetStyleClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;

  // --- Look ---
  // Left: the caption follows the box. Right: the box follows the caption. Centred: the box alone.
  TAlignment HorzAlignment() { return Alignment()->Horz(); }
  void SetHorzAlignment(TAlignment value) { Alignment()->SetHorz(value); }
  bool UseAlignmentWhenInplace() const { return useAlignmentWhenInplace_; }
  void SetUseAlignmentWhenInplace(bool value) { Put(useAlignmentWhenInplace_, value); }
  bool MultiLine() const { return multiLine_; }
  void SetMultiLine(bool value) { Put(multiLine_, value); }
  // Around all the room for the caption, not the caption alone.
  bool FullFocusRect() const { return fullFocusRect_; }
  void SetFullFocusRect(bool value) { Put(fullFocusRect_, value); }
  TcxCheckBoxNullValueShowingStyle NullStyle() const { return nullStyle_; }
  void SetNullStyle(TcxCheckBoxNullValueShowingStyle value) { Put(nullStyle_, value); }
  TBitmap* Glyph() { return glyph_.Get(); }
  void SetGlyph(TBitmap* value) { glyph_.Set(value); }
  int GlyphCount() const { return glyphCount_; }
  void SetGlyphCount(int value);
  CheckGlyphStrip Strip() const { return {glyph_.IfMade(), glyphCount_}; }

  // Goes to the next editor that takes these settings over.
  std::string Caption() const { return newCaption_.value_or(std::string()); }
  void SetCaption(const std::string& value);
  std::optional<std::string> TakeCaption() { return std::exchange(newCaption_, std::nullopt); }

  // --- Values ---
  bool AllowGrayed() const { return allowGrayed_; }
  void SetAllowGrayed(bool value) { Put(allowGrayed_, value); }
  // One that would not tell the states apart is ignored.
  const Variant& ValueChecked() const { return values_[cbsChecked]; }
  void SetValueChecked(const Variant& value) { SetValueOf(cbsChecked, value); }
  const Variant& ValueGrayed() const { return values_[cbsGrayed]; }
  void SetValueGrayed(const Variant& value) { SetValueOf(cbsGrayed, value); }
  const Variant& ValueUnchecked() const { return values_[cbsUnchecked]; }
  void SetValueUnchecked(const Variant& value) { SetValueOf(cbsUnchecked, value); }
  const Variant& ValueOf(TcxCheckBoxState state) const { return values_[state]; }
  // What is none of the three values is grayed.
  TcxCheckBoxState StateOf(const Variant& value) const;

  // The texts of cells and filters.
  const std::string& DisplayChecked() const { return texts_[cbsChecked]; }
  void SetDisplayChecked(const std::string& value) { Put(texts_[cbsChecked], value); }
  const std::string& DisplayGrayed() const { return texts_[cbsGrayed]; }
  void SetDisplayGrayed(const std::string& value) { Put(texts_[cbsGrayed], value); }
  const std::string& DisplayUnchecked() const { return texts_[cbsUnchecked]; }
  void SetDisplayUnchecked(const std::string& value) { Put(texts_[cbsUnchecked], value); }

  TcxEditCapabilities GetCapabilities() override;
  bool CanValidate() override { return true; }
  bool CanRestorePreviousValue() override { return true; }
  bool CanCompareEditValues() override { return true; }
  bool UsesContentChangeEvents() override { return true; }
  bool IsActivationKey(char key) override { return key == ' '; }
  bool CompareDisplayValues(const Variant& a, const Variant& b) override;
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;

 private:
  void SetValueOf(TcxCheckBoxState state, const Variant& value);
  void GlyphChanged(TObject* sender) { Changed(); }
  template <TcxCheckBoxState State>
  bool IsTextStored();
  template <TcxCheckBoxState State>
  bool IsValueStored();

  Variant values_[3];
  std::string texts_[3];
  std::optional<std::string> newCaption_;
  BitmapField glyph_{TNotifyEvent::Of<&ThisClass::GlyphChanged>(this)};
  int glyphCount_ = 6;
  TcxCheckBoxNullValueShowingStyle nullStyle_ = nssGrayedChecked;
  bool allowGrayed_ = false;
  bool fullFocusRect_ = false;
  bool multiLine_ = false;
  bool useAlignmentWhenInplace_ = false;
};

class TcxCheckBoxProperties : public TcxCustomCheckBoxProperties {
  CLASS(TcxCheckBoxProperties, TcxCustomCheckBoxProperties)
};
