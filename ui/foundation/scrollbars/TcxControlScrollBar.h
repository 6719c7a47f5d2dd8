#pragma once

#include "TcxScrollBar.h"

// A scroll bar of a TcxControl. What the control plans for it is shown by ApplyPlannedParams.
class TcxControlScrollBar : public TcxScrollBar {
  CLASS(TcxControlScrollBar, TcxScrollBar)
 public:
  struct Params {
    int Min = 0;
    int Max = 0;
    int Position = 0;
    int PageSize = 0;
    TScrollBarInc SmallChange = 1;
    TScrollBarInc LargeChange = 1;
    bool Enabled = false;
    bool Visible = false;
    bool HideAllowed = false;
  };

  void Create(TComponent* owner) override;
  Params PlannedParams;
  void ApplyPlannedParams();

 protected:
  void Dispatch(TMessage& message) override;
  // The bar is always above the control's other children.
  void SetZOrder(bool topmost) override { Inherited::SetZOrder(true); }
  // A press on the bar is one on the control.
  virtual void FocusParent();
};
