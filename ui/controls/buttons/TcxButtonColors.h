#pragma once

#include <array>

#include "PainterTypes.h"

class TcxCustomButton;

NAMED_ENUM(TcxButtonAssignedColor, cxbcDefault, cxbcDefaultText, cxbcDisabled, cxbcDisabledText,
           cxbcHot, cxbcHotText, cxbcNormal, cxbcNormalText, cxbcPressed, cxbcPressedText)
using TcxButtonAssignedColors = Set<TcxButtonAssignedColor>;

// A button's own colours: colors->SetColor(cxbcHot, clYellow). The painter chooses the others.
class TcxButtonColors : public TPersistent {
  PUBLISHED_CLASS(TcxButtonColors, TPersistent)
 public:
  void Create() override {}
  virtual void Create(TcxCustomButton* button) { button_ = button; }
  void Assign(TPersistent* source) override;

  // clDefault for one that is not assigned. Setting clDefault or clNone takes it away.
  TColor Color(TcxButtonAssignedColor which) const { return colors_[which]; }
  void SetColor(TcxButtonAssignedColor which, TColor value);
  TcxButtonAssignedColors AssignedColors() const;

  // In a state, without one of its own, the normal one holds, and for that the default one.
  TColor FaceColor(TcxButtonState state) const { return ColorOf(state, 0); }
  TColor TextColor(TcxButtonState state) const { return ColorOf(state, 1); }

 private:
  TColor ColorOf(TcxButtonState state, int isText) const;
  template <TcxButtonAssignedColor Which>
  TColor Read() const {
    return colors_[Which];
  }
  template <TcxButtonAssignedColor Which>
  void Write(TColor value) {
    SetColor(Which, value);
  }
  template <TcxButtonAssignedColor Which>
  bool IsStored() const {
    return colors_[Which] != clDefault;
  }
  // Forms name the set, but the colours tell.
  void IgnoreAssignedColors(TcxButtonAssignedColors) {}

  TcxCustomButton* button_ = nullptr;
  std::array<TColor, 10> colors_ = [] {
    std::array<TColor, 10> colors;
    colors.fill(clDefault);
    return colors;
  }();
};
