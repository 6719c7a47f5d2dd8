#pragma once

#include "TdxBarKeyTipWindows.h"

class TdxCustomRibbon;

// Key tips that look as the ribbon's skin has them.
class TdxRibbonKeyTipWindows : public TdxBarKeyTipWindows {
  CLASS(TdxRibbonKeyTipWindows, TdxBarKeyTipWindows)
 public:
  using TdxBarKeyTipWindows::Create;
  virtual void Create(TdxCustomRibbon* ribbon) { ribbon_ = ribbon; }

 protected:
  TdxBarKeyTipWindow* CreateWindow(const TdxBarKeyTipInfo& info) override;

 private:
  TdxCustomRibbon* ribbon_ = nullptr;
};
