#pragma once

#include <optional>

#include "MaskTypes.h"
#include "TObject.h"

class TcxCustomMaskEdit;
class TcxCustomMaskEditProperties;

// Carries out one kind of mask: what a key does to the text, how text and value become each other,
// and whether a text is complete. A masked edit owns one; properties have one without an edit, for
// the texts of cells.
class TcxMaskEditCustomMode : public TObject {
  CLASS(TcxMaskEditCustomMode, TObject)
 public:
  // Of the edit, if there is one, the active properties count.
  virtual void CreateForMaskEdit(TcxCustomMaskEdit* edit, TcxCustomMaskEditProperties* properties);
  virtual TcxEditMaskKind GetModeMaskKind() { return emkStandard; }
  const TcxEditMask& CompiledMask() const { return compiledMask_; }
  // Raises EcxMaskEditError.
  virtual void CompileMask(const TcxEditMask& mask) { compiledMask_ = mask; }

  // --- Texts ---
  virtual std::string GetEmptyMaskText() { return {}; }
  virtual std::string FormatTextForEditing(const std::string& text, bool withLiterals) {
    return text;
  }
  virtual std::string FormatTextForDisplay(const std::string& text, bool withLiterals) {
    return text;
  }
  virtual bool IsTextValid(const std::string& text) { return true; }
  // Has the form in which texts are edited under this mask.
  virtual bool IsInForm(const std::string& text) { return true; }

  // --- Typing ---
  // What a character makes of a text; nothing when it is refused.
  virtual std::optional<TcxMaskText> Type(const TcxMaskText& before, char key) {
    return std::nullopt;
  }
  // A whole text is typed character by character; what is refused is left out, or refuses it all.
  std::optional<TcxMaskText> TypeText(const TcxMaskText& before, std::string_view text,
                                      bool takesAll = false);

  // --- Keys: True lets the inner control do the rest ---
  virtual bool PressSymbol(char key);
  virtual bool PressBackspace() { return true; }
  virtual bool PressDelete() { return true; }
  virtual bool PressLeft() { return true; }
  virtual bool PressRight() { return true; }
  virtual bool PressHome() { return true; }
  virtual bool PressEnd() { return true; }
  virtual bool IsCaretAtStart();
  virtual bool IsCaretAtEnd();

  // --- What others do to the text ---
  // The caret or the text has changed past the mode.
  virtual void SyncCaret() {}
  virtual void PlaceClicked() {}  // by the mouse
  // Lays what is shown into a new mask.
  virtual void RefreshDisplayText();

 protected:
  TcxCustomMaskEdit* Edit() const { return edit_; }
  TcxCustomMaskEditProperties* GetMaskProperties() const;
  void BeepOnRefusal() const;
  char InCharCase(char c) const;  // as the settings want all letters

 private:
  TcxCustomMaskEdit* edit_ = nullptr;
  TcxCustomMaskEditProperties* properties_ = nullptr;
  TcxEditMask compiledMask_;
};
