#pragma once

#include "TCustomControl.h"

NAMED_ENUM(TBevelShape, bsBox, bsFrame, bsTopLine, bsBottomLine, bsLeftLine, bsRightLine, bsSpacer)

// A quiet line or box between controls.
class TBevel : public TGraphicControl {
  PUBLISHED_CLASS(TBevel, TGraphicControl)
 public:
  void Create(TComponent* owner) override;
  TBevelShape Shape() const { return shape_; }
  void SetShape(TBevelShape value);

 protected:
  void Paint() override;

 private:
  TBevelShape shape_ = bsBox;
};
