#pragma once

#include "TcxMaskEditCustomMode.h"
#include "TcxRegExprMask.h"

// A regular expression: the text may end anywhere, but begins as the expression says.
class TcxMaskEditRegExprMode : public TcxMaskEditCustomMode {
  CLASS(TcxMaskEditRegExprMode, TcxMaskEditCustomMode)
 public:
  void CreateForMaskEdit(TcxCustomMaskEdit* edit, TcxCustomMaskEditProperties* properties) override;
  TcxEditMaskKind GetModeMaskKind() override { return emkRegExpr; }

  void CompileMask(const TcxEditMask& mask) override;
  std::string GetEmptyMaskText() override;
  std::string FormatTextForEditing(const std::string& text, bool withLiterals) override;
  bool IsTextValid(const std::string& text) override;

  std::optional<TcxMaskText> Type(const TcxMaskText& before, char key) override;
  bool PressSymbol(char key) override;
  bool PressBackspace() override;
  bool PressDelete() override;
  bool PressLeft() override;
  bool PressRight() override;
  void RefreshDisplayText() override;

 protected:
  void Destroy() override;

 private:
  TcxRegExprMask* Mask();
  TcxRegExprMask::Range Selection() const;
  bool Apply(const std::optional<TcxRegExprMask::Change>& change);
  bool MoveFurther(std::uint16_t key, int steps);

  TcxRegExprMask* mask_ = nullptr;
};

// One that writes by itself what can only follow.
class TcxMaskEditRegExprExMode : public TcxMaskEditRegExprMode {
  CLASS(TcxMaskEditRegExprExMode, TcxMaskEditRegExprMode)
 public:
  TcxEditMaskKind GetModeMaskKind() override { return emkRegExprEx; }
};
