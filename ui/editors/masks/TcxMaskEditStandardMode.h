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

  bool PressSymbol(char key) override;
  bool PressBackspace() override;
  bool PressDelete() override;
  bool PressLeft() override;
  bool PressRight() override;
  bool PressHome() override;
  bool PressEnd() override;
  bool IsCaretAtStart() override;

  void SyncCaret() override;
  void PrepareForPaste(int length) override;
  void HandleAfterPaste(int length) override;

 private:
  bool IsLiteral(int index) const { return mask_.Items()[index].IsLiteral(); }
  // The first position from here on that can be typed into, or the end.
  int NextPlace(int index) const;
  void MoveTo(int index);
  void ClearSelection();

  TcxStandardMask mask_;
  int pasteStart_ = 0;
};
