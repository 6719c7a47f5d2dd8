#include "TdxStatusBarPainter.h"

#include "ColorArithmetic.h"
#include "Edges.h"
#include "FrameControls.h"
#include "Gradients.h"
#include "Office11Colors.h"
#include "Office11Drawing.h"
#include "TcxBitmap.h"
#include "TdxCustomStatusBar.h"
#include "TdxStatusBarContainerPanelStyle.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

// --- Sizes ---

TRect TdxStatusBarPainter::GetBorderSizes(Bar* bar) {
  const int width = bar->BorderWidth();
  return {width, width + GetTopBorderSize(), width, width};
}

TRect TdxStatusBarPainter::GetPanelContentExtents(TdxStatusBarPanel*, bool hasBorder) {
  return hasBorder ? TRect{1, 0, 1, 0} : TRect{};
}

TRect TdxStatusBarPainter::SizeGripBounds(const TRect& rect) {
  const TSize size = GetSizeGripSize();
  return {rect.Right - size.cx, rect.Bottom - size.cy, rect.Right, rect.Bottom};
}

// --- What a panel looks like ---

TdxStatusBarPanelBevel TdxStatusBarPainter::GetPanelBevel(TdxStatusBarPanel* panel) {
  if (!panel) return dxpbLowered;
  return panel->PanelStyle() && panel->PanelStyle()->DrawsOwnBorders() ? dxpbNone : panel->Bevel();
}

TColor TdxStatusBarPainter::GetPanelColor(Bar* bar, TdxStatusBarPanel* panel) {
  return panel && panel->PanelStyle() ? panel->PanelStyle()->Color() : bar->Color();
}

// --- Drawing ---

void TdxStatusBarPainter::FillBackground(Bar* bar, TcxCanvas* canvas, const TRect& rect) {
  canvas->FillRectWithColor(rect, bar->Color());
}

void TdxStatusBarPainter::DrawBorder(Bar* bar, TcxCanvas* canvas, TRect& rect) {
  FillBackground(bar, canvas, RectWithHeight(rect, GetTopBorderSize()));
  rect.Top += GetTopBorderSize();
  const int width = bar->BorderWidth();
  if (width < 1) return;
  canvas->FillBorderStrips(rect, bar->Color(), width);
  rect = RectInflatedBy(rect, -width, -width);
}

void TdxStatusBarPainter::DrawEmptyPanel(Bar* bar, TcxCanvas* canvas, TRect rect) {
  DrawPanelBorder(bar, dxpbLowered, rect, canvas);
  DrawPanelBackground(bar, nullptr, rect, canvas);
}

void TdxStatusBarPainter::DrawPanel(Bar* bar, TdxStatusBarPanel* panel, TRect rect,
                                    TcxCanvas* canvas) {
  if (!panel) return DrawEmptyPanel(bar, canvas, rect);
  if (!panel->Visible()) return DrawPanelBackground(bar, nullptr, rect, canvas);
  if (!IsSizeGripClipped(bar) && panel->PanelStyle()) panel->PanelStyle()->ExcludeSizeGrip(rect);
  DrawPanelBorder(bar, GetPanelBevel(panel), rect, canvas);
  bool done = false;
  panel->OnDrawPanel(panel, canvas, rect, done);
  if (done || panel->IsDying()) return;
  if (TdxStatusBarPanelStyle* style = panel->PanelStyle())
    style->DrawContent(canvas, rect, ClassRef<TdxStatusBarPainter>(ClassType().Info()));
  else
    DrawPanelBackground(bar, panel, rect, canvas);
}

void TdxStatusBarPainter::DrawSizeGrip(Bar* bar, TcxCanvas* canvas, bool overlapped, TRect rect) {
  rect = RectInflatedBy(rect, -1, -1);
  const TRect grip = SizeGripBounds(rect);
  const TSize edge = GetSizeGripEdgeSize();
  const TRect cleared[] = {RectInflatedBySides(grip, 0, 0, overlapped ? 1 : 0, 0),
                           {rect.Right - edge.cx, rect.Bottom, rect.Right + 1, rect.Bottom + 1},
                           {rect.Right, rect.Bottom - edge.cy, rect.Right + 1, rect.Bottom}};
  for (const TRect& part : cleared) canvas->FillRectWithColor(part, bar->Color());
  // The system's grip stands on the colour of buttons, which is taken out.
  const auto picture = MakeOwned<TcxBitmap>(grip.Width(), grip.Height());
  DrawFrameControl(picture->Canvas()->Handle(), {0, 0, grip.Width(), grip.Height()}, DFC_SCROLL,
                   DFCS_SCROLLSIZEGRIP);
  picture->SetTransparentColor(clBtnFace);
  picture->SetTransparent(true);
  canvas->DrawGraphic(grip.Left, grip.Top, picture.get());
  for (const TRect& part : cleared) canvas->ExcludeRectFromClip(part);
}

void TdxStatusBarPainter::DrawContainerControl(TdxStatusBarContainerPanelStyle* style) {
  TdxStatusBarContainerControl* control = style->Container();
  // The background of the bar goes on in the control.
  TRect rect =
      RectOffsetBy(style->StatusBar()->GetClientBounds(), -control->Left(), -control->Top());
  DrawBorder(style->StatusBar(), control->Canvas(), rect);
  DrawPanelBackground(style->StatusBar(), style->Panel(), control->ClientRect(), control->Canvas());
}

// --- Standard ---

TRect TdxStatusBarStandardPainter::GetPanelBorderSizes(TdxStatusBarPanelBevel bevel) {
  return bevel == dxpbNone ? TRect{} : TRect{2, 2, 2, 2};
}

void TdxStatusBarStandardPainter::DrawPanelBorder(Bar*, TdxStatusBarPanelBevel bevel, TRect& rect,
                                                  TcxCanvas* canvas) {
  constexpr unsigned edges[] = {0, BDR_SUNKENOUTER, BDR_RAISEDINNER};
  DrawEdge(canvas->CanvasHandle(), rect, edges[bevel], BF_RECT | BF_ADJUST);
}

void TdxStatusBarStandardPainter::DrawPanelBackground(Bar* bar, TdxStatusBarPanel* panel,
                                                      const TRect& rect, TcxCanvas* canvas) {
  canvas->FillRectWithColor(rect, GetPanelColor(bar, panel));
}

void TdxStatusBarStandardPainter::DrawPanelSeparator(Bar* bar, TcxCanvas* canvas,
                                                     const TRect& rect) {
  canvas->FillRectWithColor(rect, bar->Color());
}

// --- Flat ---

namespace {

TRect FlatBorderSizes(TdxStatusBarPanelBevel bevel) {
  return bevel == dxpbNone ? TRect{} : TRect{1, 1, 1, 1};
}

void DrawFlatPanelBorder(TdxStatusBarPanelBevel bevel, TRect& rect, TcxCanvas* canvas,
                         TColor color) {
  if (bevel != dxpbNone) canvas->FillBorderStrips(rect, color);
  rect = RectInsideMargins(rect, FlatBorderSizes(bevel));
}

}  // namespace

TRect TdxStatusBarFlatPainter::GetPanelBorderSizes(TdxStatusBarPanelBevel bevel) {
  return FlatBorderSizes(bevel);
}

void TdxStatusBarFlatPainter::DrawPanelBorder(Bar*, TdxStatusBarPanelBevel bevel, TRect& rect,
                                              TcxCanvas* canvas) {
  DrawFlatPanelBorder(bevel, rect, canvas, clBtnShadow);
}

// --- Office11 ---

TRect TdxStatusBarOffice11Painter::GetPanelBorderSizes(TdxStatusBarPanelBevel bevel) {
  return FlatBorderSizes(bevel);
}

void TdxStatusBarOffice11Painter::DrawBorder(Bar*, TcxCanvas* canvas, TRect& rect) {
  const auto& colors = Office11Colors();
  FillBandedGradientRect(canvas->CanvasHandle(), rect, colors[ocDock1], colors[ocDock2], false);
  rect = RectInflatedBy(rect, -1, -1);
}

void TdxStatusBarOffice11Painter::DrawPanelBorder(Bar*, TdxStatusBarPanelBevel bevel, TRect& rect,
                                                  TcxCanvas* canvas) {
  DrawFlatPanelBorder(bevel, rect, canvas, BlendColors(Office11Colors()[ocDock2], clBlack, 90));
}

void TdxStatusBarOffice11Painter::DrawSizeGrip(Bar*, TcxCanvas* canvas, bool overlapped,
                                               TRect rect) {
  const TRect grip = SizeGripBounds(RectInflatedBy(rect, 0, -1));
  DrawOffice11SizeGrip(canvas->CanvasHandle(), grip);
  canvas->ExcludeRectFromClip(RectInflatedBySides(grip, 0, 0, overlapped ? 0 : -1, 0));
}

// --- XP ---

int TdxStatusBarXPPainter::GetSeparatorBaseSize() {
  return ThemedPart(tcStatus, SP_PANE).SizeOr({2, 2}).cx;
}

TSize TdxStatusBarXPPainter::GetSizeGripSize() {
  return ThemedPart(tcStatus, SP_GRIPPER).SizeOr({16, 16});
}

void TdxStatusBarXPPainter::DrawBorder(Bar*, TcxCanvas* canvas, TRect& rect) {
  ThemedPart(tcStatus, SP_BACKGROUND).Draw(canvas, rect);
  rect.Top += GetTopBorderSize();
}

void TdxStatusBarXPPainter::DrawPanelSeparator(Bar*, TcxCanvas* canvas, const TRect& rect) {
  ThemedPart(tcStatus, SP_PANE).Draw(canvas, rect);
}

void TdxStatusBarXPPainter::DrawSizeGrip(Bar*, TcxCanvas* canvas, bool overlapped, TRect rect) {
  const TRect grip = SizeGripBounds(RectInflatedBy(rect, -1, 0));
  ThemedPart(tcStatus, SP_GRIPPER).Draw(canvas, grip);
  canvas->ExcludeRectFromClip(RectInflatedBySides(grip, 0, 0, overlapped ? 1 : 0, 0));
}
