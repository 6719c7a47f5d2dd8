#include "Gradients.h"
#include "RibbonDesignMenu.h"
#include "TdxBar.h"
#include "TdxBarDesignController.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupBarControl.h"
#include "TdxRibbonTab.h"

// In a form that is being designed, a group has a small square in its lower left corner, by which
// it is selected; the right button opens its menu there.

TRect TdxRibbonGroupBarControl::DesignSelectorRect() {
  constexpr int kGap = 3, kSide = 14;
  if (!ribbon_->IsDesigning() || IsPopupControl()) return {};
  return Bounds(kGap, Height() - kGap - kSide, kSide, kSide);
}

void TdxRibbonGroupBarControl::DrawDesignSelector(HDC dc) {
  TRect square = DesignSelectorRect();
  if (square.IsEmpty()) return;
  const bool isSelected = GetBarDesignController()->IsSelected(FindTabGroup());
  FillRectWithSolidColor(dc, square, isSelected ? clHighlight : clWindow);
  FrameRectWithSolidColor(dc, square, clHighlight);
  InflateRect(square, -5, -5);
  FillRectWithSolidColor(dc, square, isSelected ? clWindow : clHighlight);
  if (!isSelected) return;
  TRect edge{0, 0, Width(), Height()};
  FrameRectWithSolidColor(dc, edge, clWindowText);
  InflateRect(edge, -1, -1);
  FrameRectWithSolidColor(dc, edge, clWindowText);
}

bool TdxRibbonGroupBarControl::PressDesignSelector(TMouseButton button, TShiftState shift,
                                                   TPoint point) {
  if (!PtInRect(DesignSelectorRect(), point) || !FindTabGroup()) return false;
  GetBarDesignController()->SelectByMouse(FindTabGroup(), button, shift);
  if (button == mbRight && !IsDying() && FindTabGroup()) ShowGroupDesignMenu(FindTabGroup());
  return true;
}
