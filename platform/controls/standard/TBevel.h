#pragma once

#include "TCustomControl.h"

enum TBevelShape : std::uint8_t {
  bsBox,
  bsFrame,
  bsTopLine,
  bsBottomLine,
  bsLeftLine,
  bsRightLine,
  bsSpacer
};
ENUM_NAMES(TBevelShape, "bsBox", "bsFrame", "bsTopLine", "bsBottomLine", "bsLeftLine",
           "bsRightLine", "bsSpacer")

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
