#pragma once

#include "TcxCustomShownEdit.h"
#include "TcxLabelView.h"

// A text with decorations. Its caption and its value follow each other. It keeps the room of a
// border, as all editors do; without Style.TransparentBorder it stands where a TLabel does.
class TcxCustomLabel : public TcxCustomShownEdit {
  CLASS(TcxCustomLabel, TcxCustomShownEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomLabelProperties)
  TcxCustomLabelViewInfo* ViewInfo() const {
    return static_cast<TcxCustomLabelViewInfo*>(Inherited::ViewInfo());
  }

  // Gets the focus when the caption's letter is pressed.
  TWinControl* FocusControl() const { return focusControl_.Get(); }
  void SetFocusControl(TWinControl* value);

  std::string GetDisplayText() override { return ViewInfo()->Text; }
  void ShowDisplayValue(const Variant& value) override;
  void RefreshDisplayValue() override;
  // Unless it has a colour of its own.
  bool UsesParentBackground() const override;

 protected:
  void InternalSetEditValue(const Variant& value) override;
  void ActivePropertiesChanged(TObject* sender) override;
  void Dispatch(TMessage& message) override;

  // --- Size ---
  // Until its first text it keeps the size that it was given.
  bool CanAutoSizeEdit() override { return Inherited::CanAutoSizeEdit() && hadText_; }
  bool CanAutoWidth() override { return !IsWidthFixedOnAutoSize(); }
  bool IsWidthFixedOnAutoSize() override { return ActiveProperties()->WordWrap(); }
  void AutoSizeChanged() override;
  bool UseAnchorX() override { return ActiveProperties()->Alignment()->Horz() != taLeftJustify; }
  bool UseAnchorY() override { return ActiveProperties()->Alignment()->Vert() != taTopJustify; }

 private:
  ObjectLink<TWinControl> focusControl_;
  bool hadText_ = false;
  bool isCopying_ = false;  // from the value to the caption, or back
};

class TcxLabel : public TcxCustomLabel {
  PUBLISHED_CLASS(TcxLabel, TcxCustomLabel)
 public:
  OWN_PROPERTIES(TcxLabelProperties)
};
