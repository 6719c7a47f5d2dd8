#pragma once

#include "TcxMaskEditCustomMode.h"
#include "TcxStandardMask.h"

// A mask of fixed width. The text always fills it; the character at the caret is selected and the
// next one typed takes its place. The caret passes literals.
class TcxMaskEditStandardMode : public TcxMaskEditCustomMode {
  CLASS(TcxMaskEditStandardMode, TcxMaskEditCustomMode)
 public:
  const TcxStandardMask& StandardMask() const { return mask_; }
  // What a cleared position gets, counted from 1; 0 leaves it as it is.
  virtual char GetBlankChar(int position) { return mask_.BlankChar(); }

  void CompileMask(const TcxEditMask& mask) override;
  std::string GetEmptyMaskText() override { return mask_.EmptyValueText(); }
  std::string FormatTextForEditing(const std::string& text, bool withLiterals) override;
  std::string FormatTextForDisplay(const std::string& text, bool withLiterals) override;
  bool IsTextValid(const std::string& text) override;
  bool IsInForm(const std::string& text) override;

  std::optional<TcxMaskText> Type(const TcxMaskText& before, char key) override;
  bool PressBackspace() override;
  bool PressDelete() override;
  bool PressLeft() override;
  bool PressRight() override;
  bool PressHome() override;
  bool PressEnd() override;
  bool IsCaretAtStart() override;

  void SyncCaret() override;
  void PlaceClicked() override;

 protected:
  // Writes an accepted character to its place.
  virtual std::optional<TcxMaskText> Put(TcxMaskText text, int index, char c);
  // Whether a character that was typed into the places before a literal goes on behind it.
  virtual bool IsLiteralTyped(char literal, char c) const { return c == literal; }
  // Only the first places between two literals have been typed into, up to `typed`.
  virtual void FinishField(std::string& text, int start, int typed, int end);
  virtual std::string WithoutSelection(const TcxMaskText& shown);
  TcxMaskText At(std::string text, int index) const;  // the caret on this place
  // The first position from here on that can be typed into, or the end.
  int NextPlace(int index) const;

 private:
  bool IsLiteral(int index) const { return mask_.Items()[index].IsLiteral(); }
  std::optional<TcxMaskText> GoBehindField(const TcxMaskText& before, int index, char c);
  void MoveTo(int index);
  void ClearSelection();

  TcxStandardMask mask_;
  std::optional<TcxMaskText> typed_;  // as the last character left it
};
