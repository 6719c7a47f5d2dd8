#pragma once

#include "TCustomControl.h"

// A frame with a caption around its controls.
class TCustomGroupBox : public TCustomControl {
  CLASS(TCustomGroupBox, TCustomControl)
 public:
  void Create(TComponent* owner) override;

 protected:
  void AdjustClientRect(TRect& rect) override;
  void Dispatch(TMessage& message) override;
  void Paint() override;
};

class TGroupBox : public TCustomGroupBox {
  PUBLISHED_CLASS(TGroupBox, TCustomGroupBox)
};
