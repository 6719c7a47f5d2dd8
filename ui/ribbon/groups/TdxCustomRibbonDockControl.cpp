#include "TdxCustomRibbonDockControl.h"

void TdxCustomRibbonDockControl::Create(TComponent* owner) {
  Inherited::Create(owner);
  SetDockAlign(dalNone);
  SetAllowDocking(false);
  SetVisible(false);
}

void TdxCustomRibbonDockControl::Dispatch(TMessage& message) {
  if (message.Msg == WM_LBUTTONDBLCLK) return;
  Inherited::Dispatch(message);
  if (!IsDying() && message.Msg == CM_VISIBLECHANGED) VisibleChanged();
}

void TdxCustomRibbonDockControl::RepaintAll() {
  RepaintBars();
  Invalidate();
}
