#include "TcxRadioGroupView.h"

#include "TcxCustomLookAndFeelPainter.h"
#include "TcxRadioGroup.h"
#include "ThemeMeasures.h"
#include "cxGeometry.h"

// --- Working it out ---

TcxCustomRadioGroupProperties* TcxCustomRadioGroupViewData::Properties() const {
  return static_cast<TcxCustomRadioGroupProperties*>(Inherited::Properties());
}

TcxPainterClass TcxCustomRadioGroupViewData::ButtonPainter() const {
  return Style()->LookAndFeel()->GetPainterForThemedObject(tcButton);
}

TcxButtonGroupViewData::ButtonMetrics TcxCustomRadioGroupViewData::GetButtonMetrics() {
  const bool isInplace = IsInplace();
  return {.glyph = ButtonPainter()->RadioButtonGlyphSize(),
          .leftMargin = isInplace ? 1 : 6,
          .rightMargin = isInplace ? 2 : 6,
          .captionGap = 7,
          .glyphRoom = 3,
          .extraWidth = isInplace ? 1 : 6};
}

void TcxCustomRadioGroupViewData::CalculateButtonsViewInfo(TcxCanvas* canvas, const TRect& bounds,
                                                           TPoint point,
                                                           TcxCustomEditViewInfo* viewInfo,
                                                           TcxMouseButton button, TShiftState shift,
                                                           bool isMouseEvent) {
  Inherited::CalculateButtonsViewInfo(canvas, bounds, point, viewInfo, button, shift, isMouseEvent);
  static_cast<TcxCustomRadioGroupViewInfo*>(viewInfo)->ButtonPainter = ButtonPainter();
}

void TcxCustomRadioGroupViewData::EditValueToDrawValue(TcxCanvas*, const Variant& value,
                                                       TcxCustomEditViewInfo* viewInfo) {
  static_cast<TcxCustomRadioGroupViewInfo*>(viewInfo)->ItemIndex =
      PreviewMode ? 0 : Properties()->ItemIndexOf(value);
}

// --- Showing it ---

void TcxCustomRadioGroupViewInfo::AssignFrom(const TcxContainerViewInfo* source) {
  Inherited::AssignFrom(source);
  ItemIndex = static_cast<const TcxCustomRadioGroupViewInfo*>(source)->ItemIndex;
}

TcxRegion TcxCustomRadioGroupViewInfo::UpdateRegionFor(const TcxContainerViewInfo* source) {
  return ItemIndex != static_cast<const TcxCustomRadioGroupViewInfo*>(source)->ItemIndex
             ? TcxRegion(Bounds)
             : Inherited::UpdateRegionFor(source);
}

void TcxCustomRadioGroupViewInfo::DrawButton(TcxCanvas* canvas, int index) {
  // A real one stands there.
  if (Edit) return;
  const TcxEditButtonViewInfo& button = ButtonsInfo[static_cast<std::size_t>(index)];
  if (!canvas->IsRectVisible(button.VisibleBounds)) return;
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(button.VisibleBounds);
  const ScopedState state(canvas);
  const TRect glyph = MakeRectFromBounds(
      button.Bounds.Left, button.Bounds.Top + (button.Bounds.Height() - GlyphSize.cy) / 2,
      GlyphSize.cx, GlyphSize.cy);
  ButtonPainter->PaintRadioButton(canvas, glyph.Left, glyph.Top, button.State, index == ItemIndex,
                                  false, IsDesigning,
                                  Transparent ? TColor{clDefault} : BackgroundColor);
  canvas->SetCanvasFont(Font);
  canvas->CanvasFont()->SetColor(button.State == cxbsDisabled ? TColor{clBtnShadow} : TextColor);
  canvas->CanvasBrush()->SetStyle(bsClear);
  TRect text = button.Bounds;
  text.Left = glyph.Right + ThemeMeasures::kMarkGap;
  canvas->DrawTextInRect(
      button.VisibleCaption, text,
      ctLeft | ctVCenter | ctShowPrefix |
          (HasWrappedCaptions ? ctWordBreak | ctNoClip : unsigned{ctSingleLine}));
}
