#pragma once

#include "TCustomControl.h"

NAMED_ENUM(TTextLayout, tlTop, tlCenter, tlBottom)

// A text without a window. Its accelerator gives the focus to another control.
class TCustomLabel : public TGraphicControl {
  CLASS(TCustomLabel, TGraphicControl)
 public:
  void Create(TComponent* owner) override;
  void Loaded() override;

  TAlignment Alignment() const { return alignment_; }
  void SetAlignment(TAlignment value);
  TTextLayout Layout() const { return layout_; }
  void SetLayout(TTextLayout value);
  bool Transparent() const { return !ControlStyle().Has(csOpaque); }
  void SetTransparent(bool value);
  bool WordWrap() const { return wordWrap_; }
  void SetWordWrap(bool value);
  bool ShowAccelChar() const { return showAccelChar_; }
  void SetShowAccelChar(bool value);
  TWinControl* FocusControl() const { return focusControl_.Get(); }
  void SetFocusControl(TWinControl* value) { focusControl_ = value; }

 protected:
  bool CanAutoSize(int& width, int& height) override;
  bool CanResize(int& width, int& height) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;

 private:
  unsigned TextFormat() const;
  void TextChanged();

  ObjectLink<TWinControl> focusControl_;
  TAlignment alignment_ = taLeftJustify;
  TTextLayout layout_ = tlTop;
  bool wordWrap_ = false;
  bool showAccelChar_ = true;
};

class TLabel : public TCustomLabel {
  PUBLISHED_CLASS(TLabel, TCustomLabel)
};
