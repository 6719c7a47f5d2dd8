#pragma once

#include "TMarkButton.h"

// One of several in the same parent: checking it unchecks the others.
class TRadioButton : public TMarkButton {
  PUBLISHED_CLASS(TRadioButton, TMarkButton)
 public:
  void Create(TComponent* owner) override;
  bool Checked() override { return checked_; }
  void SetChecked(bool value) override;
  bool TakesTab() override;

 protected:
  // By a key that is for it. Who merely passes it changes nothing.
  void Choose();
  void CreateParams(TCreateParams& params) override;
  void Dispatch(TMessage& message) override;
  int MarkPart() override;
  int MarkState(int look) override { return look + (checked_ ? 4 : 0); }

 private:
  void UncheckSiblings();
  bool MoveByArrow(int key);
  bool checked_ = false;
};
