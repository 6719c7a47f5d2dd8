#pragma once

#include "TcxCustomEdit.h"

// The base of editors that only show their value. They take the focus in a cell alone.
class TcxCustomShownEdit : public TcxCustomEdit {
  PUBLISHED_CLASS(TcxCustomShownEdit, TcxCustomEdit)
 public:
  bool CanFocus() override { return IsInplace() && Inherited::CanFocus(); }
  bool NeedsFocusOnClick() override { return IsInplace() && Inherited::NeedsFocusOnClick(); }
  bool DefaultParentColor() const override { return true; }

 protected:
  void Initialize() override;
  TcxEditState GetPainterEditState() const override { return Enabled() ? esNormal : esDisabled; }
};
