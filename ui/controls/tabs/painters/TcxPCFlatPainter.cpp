#include "TcxPCFlatPainter.h"

#include "TabColors.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

bool TcxPCFlatPainter::IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) {
  return lookAndFeel->GetPainterForThemedObject(tcTab)->StyleIndex() == 0;
}

void TcxPCFlatPainter::DrawClassicTab(int i) {
  TcxCanvas* canvas = Info().Canvas();
  const SideView view = ViewOfTab(i);
  const int l = view.Length(), t = view.Thickness();
  const TColor color = GetTabColor(i);
  canvas->FillRectWithColor(view.Rect({1, 1, l - 1, t}), color);
  const bool isLit = view.IsOuterEdgeLit();
  const TColor inner = LightenTabColor(color, 85);
  DrawOutline(canvas, view, {{1, t - 1}, {1, 2}}, inner);
  DrawOutline(canvas, view, {{2, 1}, {l - 3, 1}}, isLit ? inner : TColor{clBtnFace});
  DrawOutline(canvas, view, {{l - 1, t - 1}, {l - 1, 2}, {l - 2, 1}}, clBtnShadow);
  DrawOutline(canvas, view, {{l - 3, 0}, {2, 0}}, isLit ? clBtnHighlight : clBtnShadow);
  DrawOutline(canvas, view, {{1, 1}, {0, 2}, {0, t - 1}}, clBtnHighlight);
}

void TcxPCFlatPainter::DrawClientFrame(TcxCanvas* canvas, const TRect& rect) {
  DrawRings(canvas, rect, {{clBtnHighlight, clBtnShadow}});
}

TRect TcxPCFlatPainter::DrawNavigatorButtonFrame(TcxPCNavigatorButton button, const TRect& rect) {
  const bool isPressed = Info().NavigatorButtonState(button) == nbsPressed;
  DrawRings(Info().Canvas(), rect,
            {isPressed ? Ring{clBtnShadow, clBtnHighlight} : Ring{clBtnHighlight, clBtnShadow}});
  return RectInflatedBy(rect, -1, -1);
}
