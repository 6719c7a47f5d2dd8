#pragma once

#include "TPageControl.h"
#include "TdxCustomStatusBar.h"

// One whose look can be chosen.
class TLookedStatusBar : public TdxCustomStatusBar {
  CLASS(TLookedStatusBar, TdxCustomStatusBar)
 public:
  using Inherited::SetPainterKind;
  // Every kind of panel.
  void AddPanels();
};

// A status bar in each look.
class TStatusBarPage : public TTabSheet {
  CLASS(TStatusBarPage, TTabSheet)
 public:
  void Create(TComponent* owner) override;
  std::vector<TLookedStatusBar*> Bars;
};
