#pragma once

#include "TMarkButton.h"

NAMED_ENUM(TCheckBoxState, cbUnchecked, cbChecked, cbGrayed)

class TCustomCheckBox : public TMarkButton {
  CLASS(TCustomCheckBox, TMarkButton)
 public:
  void Create(TComponent* owner) override;

  bool Checked() override { return state_ == cbChecked; }
  void SetChecked(bool value) override { SetState(value ? cbChecked : cbUnchecked); }
  // A changed one also clicks.
  TCheckBoxState State() const { return state_; }
  void SetState(TCheckBoxState value);
  bool AllowGrayed() const { return allowGrayed_; }
  void SetAllowGrayed(bool value) { allowGrayed_ = value; }

 protected:
  virtual void Toggle();
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  int MarkPart() override;
  int MarkState(int look) override { return look + 4 * state_; }

 private:
  TCheckBoxState state_ = cbUnchecked;
  bool allowGrayed_ = false;
};

class TCheckBox : public TCustomCheckBox {
  PUBLISHED_CLASS(TCheckBox, TCustomCheckBox)
};
