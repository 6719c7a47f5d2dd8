#include "TdxRibbonStatusBarPainter.h"

#include "FrameControls.h"
#include "TcxBitmap.h"
#include "TdxCustomRibbonSkin.h"
#include "TdxRibbonStatusBar.h"
#include "cxGeometry.h"

namespace {

TdxRibbonStatusBar* RibbonBar(TdxCustomStatusBar* bar) {
  return static_cast<TdxRibbonStatusBar*>(bar);
}
TdxCustomRibbonSkin* SkinOf(TdxCustomStatusBar* bar) {
  return RibbonBar(bar)->RibbonSkin();
}

}  // namespace

int TdxRibbonStatusBarPainter::GetSeparatorSize(Bar* bar) {
  constexpr int kFlat = 3;
  return SkinOf(bar) ? SkinOf(bar)->GetStatusBarSeparatorSize() : kFlat;
}

TdxStatusBarPanelBevel TdxRibbonStatusBarPainter::GetPanelBevel(TdxStatusBarPanel* panel) {
  return panel ? panel->Bevel() : dxpbNone;
}

void TdxRibbonStatusBarPainter::AdjustTextColor(Bar* bar, TColor& color, bool active) {
  // The form's font knows nothing of the ribbon's ground.
  if (bar->ParentFont() && color == bar->Font()->Color()) color = clDefault;
}

void TdxRibbonStatusBarPainter::DrawBorder(Bar* bar, TcxCanvas* canvas, TRect& rect) {
  if (TdxCustomRibbonSkin* skin = SkinOf(bar))
    return skin->DrawStatusBar(canvas->CanvasHandle(), rect);
  canvas->FillBorderStrips(rect, clBtnShadow);
  rect = RectInflatedBy(rect, -1, -1);
  canvas->FillRectWithColor(rect, clBtnFace);
}

void TdxRibbonStatusBarPainter::DrawPanelBorder(Bar* bar, TdxStatusBarPanelBevel bevel, TRect& rect,
                                                TcxCanvas* canvas) {
  if (TdxCustomRibbonSkin* skin = SkinOf(bar))
    skin->DrawStatusBarPanel(canvas->CanvasHandle(), rect, bevel != dxpbRaised);
}

void TdxRibbonStatusBarPainter::DrawPanelSeparator(Bar* bar, TcxCanvas* canvas, const TRect& rect) {
  if (TdxCustomRibbonSkin* skin = SkinOf(bar))
    return skin->DrawStatusBarPanelSeparator(canvas->CanvasHandle(), rect);
  canvas->FillRectWithColor(rect, clBtnShadow);
}

void TdxRibbonStatusBarPainter::DrawSizeGrip(Bar* bar, TcxCanvas* canvas, bool overlapped,
                                             TRect rect) {
  TdxCustomRibbonSkin* skin = SkinOf(bar);
  if (!skin) return Inherited::DrawSizeGrip(bar, canvas, overlapped, rect);
  const HDC dc = canvas->CanvasHandle();
  TRect grip{rect.Right - GetSizeGripSize().cx, rect.Top, rect.Right, rect.Bottom};
  skin->DrawStatusBarGripBackground(dc, grip);
  skin->DrawStatusBarSizeGrip(dc,
                              {grip.Left, grip.Top, grip.Right - 3 + overlapped, grip.Bottom - 1});
  if (RibbonBar(bar)->IsLastPanelRaised()) grip.Left += 3;
  canvas->ExcludeRectFromClip(grip);
}
