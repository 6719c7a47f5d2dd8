#include "TcxPCOffice11Painter.h"

#include "ColorArithmetic.h"
#include "Gradients.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

bool TcxPCOffice11Painter::IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) {
  return !lookAndFeel->SkinPainter() &&
         lookAndFeel->GetPainterForThemedObject(tcTab)->StyleIndex() == 4;
}

bool TcxPCOffice11Painter::NeedsRedrawOnResize() {
  return HasGradient() && Info().Options().Has(pcoGradientClientArea);
}

void TcxPCOffice11Painter::Fill(TcxCanvas* canvas, const TRect& rect, TColor color1, TColor color2,
                                bool gradient) {
  if (gradient)
    FillRectWithGradient(canvas->CanvasHandle(), rect, color1, color2, Info().IsVertical());
  else
    canvas->FillRectWithColor(rect, BlendColors(color1, color2, 50));
}

void TcxPCOffice11Painter::FillTowardsPage(const SideView& view, const TRect& rect,
                                           Office11Color color1, Office11Color color2) {
  TColor outer = Office11Colors()[color1], inner = Office11Colors()[color2];
  if (!view.IsOuterEdgeLit()) std::swap(outer, inner);
  Fill(Info().Canvas(), view.Rect(rect), outer, inner, HasGradient());
}

TColor TcxPCOffice11Painter::GetBandColor() {
  const int main = Info().MainTab();
  if (main >= 0 && HasOwnColor(main)) return GetTabColor(main);
  const TColor inner = Office11Colors()[ocHot2];
  return HasGradient() ? inner : BlendColors(Office11Colors()[ocHot1], inner, 50);
}

void TcxPCOffice11Painter::FillStrip(const SideView& view) {
  FillTowardsPage(view, {0, 3, view.Length(), view.Thickness() - 6}, ocToolbar1, ocToolbar2);
}

void TcxPCOffice11Painter::DrawStripLine(const SideView& view, bool) {
  const int line = view.Thickness() - 6;
  Info().Canvas()->FillRectWithColor(view.Rect({0, line, view.Length(), line + 1}), FrameColor());
}

// Tabs without a colour of their own show the strip.
void TcxPCOffice11Painter::FillTab(const SideView& view, int i) {
  if (HasOwnColor(i)) return Inherited::FillTab(view, i);
  if (i == Info().MainTab())
    FillTowardsPage(view, {0, 0, view.Length(), view.Thickness()}, ocHot1, ocHot2);
}

void TcxPCOffice11Painter::DrawMainTabOutline(const SideView& view) {
  const int l = view.Length(), t = view.Thickness();
  DrawOutline(Info().Canvas(), view, {{0, t - 1}, {0, 0}, {l - 1, 0}, {l - 1, t - 1}},
              FrameColor());
}

void TcxPCOffice11Painter::DrawSeparator(const SideView& view, int x) {
  const int t = view.Thickness();
  TcxCanvas* canvas = Info().Canvas();
  canvas->FillRectWithColor(view.Rect({x, 2, x + 1, t - 3}), Office11Colors()[ocSeparatorDark]);
  canvas->FillRectWithColor(view.Rect({x + 1, 3, x + 2, t - 2}),
                            Office11Colors()[ocSeparatorLight]);
}

void TcxPCOffice11Painter::DrawClientFrame(TcxCanvas* canvas, const TRect& rect) {
  DrawFrameSides(canvas, rect, PlainRing(FrameColor()));
}

void TcxPCOffice11Painter::FillClientArea(TcxCanvas* canvas) {
  const TColor color = Info().PageColor(clDefault);
  if (color != clDefault) {
    canvas->FillRectWithColor(GetDisplayRect(), color);
    return;
  }
  TColor outer = Office11Colors()[ocToolbar1], inner = Office11Colors()[ocToolbar2];
  if (Info().IsFar()) std::swap(outer, inner);
  Fill(canvas, GetDisplayRect(), outer, inner, NeedsRedrawOnResize());
}

void TcxPCOffice11Painter::PaintNavigatorButton(TcxPCNavigatorButton button, const TRect& rect) {
  TcxCanvas* canvas = Info().Canvas();
  const TcxPCNavigatorButtonState state = Info().NavigatorButtonState(button);
  const bool isEnabled = IsNavigatorButtonEnabled(button);
  DrawRings(canvas, rect, {PlainRing(isEnabled ? FrameColor() : Office11Colors()[ocDisabledText])});
  const TRect inside = RectInflatedBy(rect, -1, -1);
  const auto& colors = Office11Colors();
  if (state == nbsPressed)
    Fill(canvas, inside, colors[ocDown1], colors[ocDown2], HasGradient());
  else if (state == nbsHot)
    Fill(canvas, inside, colors[ocHot1], colors[ocHot2], HasGradient());
  DrawNavigatorGlyph(button, rect);
}

TcxPCOffice11Painter::Glyph TcxPCOffice11Painter::GetNavigatorGlyph(TcxPCNavigatorButton button) {
  const TColor color = Office11Colors()[IsNavigatorButtonEnabled(button) ? ocText : ocDisabledText];
  return {.fill = color, .line = color, .isSmallCross = true};
}
