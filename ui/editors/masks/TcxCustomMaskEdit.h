#pragma once

#include "TcxCustomMaskEditProperties.h"
#include "TcxTextEdit.h"
#include "TypedText.h"

class TcxMaskEditCustomMode;

// The base of all text editors that can have a mask, drop-down editors among them. Its mode decides
// about each key; without a mask everything is the text edit's.
class TcxCustomMaskEdit : public TcxCustomTextEdit {
  CLASS(TcxCustomMaskEdit, TcxCustomTextEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomMaskEditProperties)
  TcxMaskEditCustomMode* Mode() const { return mode_; }
  void Loaded() override;

  // --- For the mode ---
  bool ShiftSelecting() const { return shiftSelecting_; }  // the last key came with Shift
  int CaretIndex() const { return InnerTextEdit()->GetCaretCharIndex(); }
  // The mode hears nothing of it.
  void SelectQuietly(int start, int length);
  // As the user does it: the text without what is common to both is replaced.
  void ChangeText(const std::string& text);
  bool ShowsBlankText() { return GetDisplayText() == BlankText(); }
  bool HasEntry();
  TcxMaskText ShownMaskText();
  void ChangeMaskText(const TcxMaskText& changed);
  // Nobody else hears of the key.
  void SendKeyDown(std::uint16_t key);
  // Asked before a character goes to a position, counted from 1; a cleared one is refused aloud.
  virtual bool IsCharValidAt(char& c, int position) { return true; }

  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  void RefreshDisplayValue() override;
  void CutToClipboard() override;
  void PasteFromClipboard() override;
  void KeyDown(std::uint16_t& key, TShiftState shift) override;
  void KeyPress(char& key) override;
  void KeyUp(std::uint16_t& key, TShiftState shift) override;
  void MouseMove(TShiftState shift, int x, int y) override;

 protected:
  void Initialize() override;
  void InitializeInnerEdit() override;
  void FreeParts() override;
  void ActivePropertiesChanged(TObject* sender) override;
  // False while the text is not the mask's.
  virtual bool IsMaskInEffect() { return true; }
  // Whether texts of other forms than the mask's are values, too. The mask then helps to type where
  // it can, and stands in nobody's way: what it can't show is in the field as it was typed.
  virtual bool ReadsOtherForms() { return false; }
  bool IsHalfTyped();  // and a handler asks for it
  // A text that is shown, in the words of who typed it.
  std::string AsTyped(const std::string& text) const { return typedText_.Of(text); }
  // The mask may have laid out otherwise what is taken now: "9:1" stood as "09:10". Who typed it
  // goes on with it.
  void ShowAsTaken(const std::string& text);
  // Over all that stood there, not changed in place.
  bool IsTypedAnew(const std::string& text) const { return typedText_.ReplacesAll(text); }
  virtual void ApplyTextAfterLoading() { SetInternalDisplayValue(GetDisplayText()); }

  void SetInternalDisplayValue(const Variant& value) override;
  void ContentChanged() override;
  std::string HandleGetText() override;
  bool HandleSetText(const std::string& text) override;
  void ReplaceSelectedText(const std::string& text) override;
  void DeleteSelectedText() override;
  void AfterUndo() override;

  void HandleEditKeyDown(std::uint16_t& key, TShiftState shift) override;
  void HandleEditKeyPress(char& key) override;
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override;

 private:
  bool HasField() const;  // with a window, and so a caret
  bool HasEditMask() { return ActiveProperties()->HasEditMask() && !IsEditedFreely(); }
  bool IsEditedFreely();
  std::string EmptyText();
  std::string BlankText();
  std::string EditedText();
  std::optional<std::string> FormedText(const std::string& text);
  std::optional<TcxMaskText> Typed(const TcxMaskText& shown, const std::string& text);
  bool TypeFreely(char& key);
  TcxMaskText TypedFreely(const TcxMaskText& shown, const std::string& text);
  void PutTyped(const TcxMaskText& typed, const Variant& former);
  void RefreshTypedText();
  void UpdateMode();
  void UpdateMaskedValueText();
  std::string EnteredText(const std::string& shown);
  bool PressKey(std::uint16_t& key, TShiftState shift);
  bool PressArrow(std::uint16_t& key, TShiftState shift);
  bool PressBackspace();
  bool ShowsLiterals(bool editFocused) const;
  void SyncCaret();
  void SyncCaretToMouse();
  void SelectionChanged(TObject* sender) { SyncCaret(); }

  TcxMaskEditCustomMode* mode_ = nullptr;
  std::string maskedValueText_;  // what is shown, as a value
  TypedText typedText_;
  TEditCharCase knownCharCase_ = ecNormal;
  bool shiftSelecting_ = false;
  bool sendingKey_ = false;
  bool movingCaret_ = false;
};
