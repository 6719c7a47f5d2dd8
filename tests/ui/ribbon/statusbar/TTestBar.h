#pragma once

#include "TdxCustomStatusBar.h"

class TTestBar : public TdxCustomStatusBar {
  CLASS(TTestBar, TdxCustomStatusBar)
 public:
  using Inherited::SetPainterKind;
};
