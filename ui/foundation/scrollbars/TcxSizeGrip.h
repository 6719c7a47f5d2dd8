#pragma once

#include "TCustomControl.h"
#include "TcxLookAndFeel.h"

// Fills the corner between a control's two scroll bars.
class TcxSizeGrip : public TCustomControl {
  CLASS(TcxSizeGrip, TCustomControl)
 public:
  void Create(TComponent* owner) override;
  TcxLookAndFeel* LookAndFeel() const { return lookAndFeel_; }

 protected:
  void FreeParts() override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
  void SetZOrder(bool topmost) override { Inherited::SetZOrder(true); }

 private:
  void LookAndFeelHasChanged(TcxLookAndFeel* sender, TcxLookAndFeelValues changed);

  TcxLookAndFeel* lookAndFeel_ = nullptr;
};
