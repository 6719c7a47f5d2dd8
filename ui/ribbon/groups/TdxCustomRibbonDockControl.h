#pragma once

#include "TdxDockControl.h"

// A dock inside a ribbon: nobody drags bars into it or out of it, and what it stands on shows
// through.
class TdxCustomRibbonDockControl : public TdxBarDockControl {
  CLASS(TdxCustomRibbonDockControl, TdxBarDockControl)
 public:
  void Create(TComponent* owner) override;
  bool IsPlacedDock() override { return false; }
  bool HasBackground() override { return false; }
  void FillBackground(HDC dc, const TRect& rect, const TRect& origin, HBRUSH brush,
                      TColor color) override {}
  // Its bars are the ribbon's: people don't hide them one by one.
  void ShowToolbarsPopup() override {}
  // Bars and ground.
  void RepaintAll();

 protected:
  void AdjustSize() override {}
  void Dispatch(TMessage& message) override;
  virtual void VisibleChanged() {}
};
