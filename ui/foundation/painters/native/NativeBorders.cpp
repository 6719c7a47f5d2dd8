#include "PaintUnderControl.h"
#include "PainterDrawing.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

namespace {

ThemedPart GroupBox(bool enabled) {
  return {tcButton, BP_GROUPBOX, enabled ? 1 : 2};
}

}  // namespace

bool TcxWinXPLookAndFeelPainter::UsesSystemColorScheme() {
  return ThemesAvailableFor();
}

TColor TcxWinXPLookAndFeelPainter::DefaultPanelBorderColor() {
  return ThemedPart(tcComboBox, CP_DROPDOWNBUTTON)
      .ColorOr(TMT_BORDERCOLOR, Inherited::DefaultPanelBorderColor());
}

int TcxWinXPLookAndFeelPainter::ControlBorderWidth() {
  return ThemeAvailable(tcListView) ? 1 : Inherited::ControlBorderWidth();
}

void TcxWinXPLookAndFeelPainter::PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) {
  if (!ThemeAvailable(tcListView)) return Inherited::PaintControlBorder(canvas, bounds);
  const ScopedClip clip(canvas);
  canvas->ExcludeRectFromClip(RectInflatedBy(bounds, -1, -1));
  ThemedPart(tcListView, LVP_FRAME).Draw(canvas, bounds);
}

void TcxWinXPLookAndFeelPainter::PaintSeparator(TcxCanvas* canvas, const TRect& bounds,
                                                bool vertical) {
  if (!ThemedPart(tcToolBar, vertical ? TP_SEPARATOR : TP_SEPARATORVERT).Draw(canvas, bounds))
    Inherited::PaintSeparator(canvas, bounds, vertical);
}

void TcxWinXPLookAndFeelPainter::PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds,
                                                    const TcxViewParameters& params,
                                                    bool horizontal) {
  if (!ThemeAvailable(tcListView))
    return Inherited::PaintSplitterFrame(canvas, bounds, params, horizontal);
  TRect inside = bounds;
  const TColor color = DefaultPanelBorderColor();
  DrawSplitterLines(canvas, inside, horizontal, color, color);
  FillWithParams(canvas, inside, params);
}

void TcxWinXPLookAndFeelPainter::PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds,
                                                    TcxBorders sides, bool active) {
  if (!GroupBox(active).Draw(canvas, bounds))
    Inherited::PaintGroupBoxFrame(canvas, bounds, sides, active);
}

TColor TcxWinXPLookAndFeelPainter::GroupBoxCaptionTextColor(bool enabled) {
  return GroupBox(enabled).ColorOr(TMT_TEXTCOLOR, Inherited::GroupBoxCaptionTextColor(enabled));
}

void TcxWinXPLookAndFeelPainter::PaintGroupBoxContentBackground(TcxCanvas* canvas,
                                                                TWinControl* control,
                                                                const TRect& bounds, TColor color1,
                                                                TColor color2) {
  if (color1 == clDefault)
    PaintParentUnderControl(control, canvas, bounds);
  else
    canvas->FillRectWithColor(bounds, color1);
}
