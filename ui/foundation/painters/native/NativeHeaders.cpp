#include "Office11Colors.h"
#include "PainterDrawing.h"
#include "TcxUltraFlatLookAndFeelPainter.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

namespace {

// The blue and the olive theme draw the last header of a row without a line at its end.
bool HasEndHeaders() {
  return CurrentOffice11Scheme() == 1 || CurrentOffice11Scheme() == 2;
}

ThemedPart FooterCell() {
  return {tcTrackBar, TKP_TRACK};
}

ThemedPart CloseButton(TcxButtonState state = cxbsNormal) {
  return {tcWindow, WP_SMALLCLOSEBUTTON, OfPart(state)};
}

}  // namespace

void TcxWinXPLookAndFeelPainter::PaintHeader(TcxCanvas* canvas, const CellArgs& header) {
  const bool isEnd = header.isRightmost && header.state == cxbsNormal && HasEndHeaders();
  const ThemedPart part(tcHeader, isEnd ? HP_HEADERITEMRIGHT : HP_HEADERITEM,
                        OfHeader(header.state));
  if (!part.Draw(canvas, header.bounds)) return Inherited::PaintHeader(canvas, header);
  CellArgs text = header;
  text.textBounds = HeaderSectionTextBounds(header.textBounds, header.state);
  DrawCellText(canvas, text);
}

int TcxWinXPLookAndFeelPainter::HeaderBorderWidth() {
  const TRect insets = ThemedPart(tcHeader, HP_HEADERITEM).InsetsOr({1, 1, 1, 1});
  return std::max(1, (insets.Left + insets.Top) / 2);
}

void TcxWinXPLookAndFeelPainter::PaintSortArrow(TcxCanvas* canvas, const TRect& bounds,
                                                bool ascending) {
  if (!ThemedPart(tcHeader, HP_HEADERSORTARROW, ascending ? 1 : 2).Draw(canvas, bounds))
    TcxUltraFlatLookAndFeelPainter::Class()->PaintSortArrow(canvas, bounds, ascending);
}

void TcxWinXPLookAndFeelPainter::PaintHeaderSection(TcxCanvas* canvas, const CellArgs& section) {
  canvas->FillRectWithColor(section.bounds, clBtnFace);
  CellArgs alone = section;
  alone.neighbors = {};
  PaintHeader(canvas, alone);
}

TRect TcxWinXPLookAndFeelPainter::HeaderSectionContentBounds(const TRect& bounds,
                                                             TcxButtonState state) {
  return RectInflatedBy(bounds, -HeaderBorderWidth(), -HeaderBorderWidth());
}

void TcxWinXPLookAndFeelPainter::PaintGroupItemHeader(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxButtonState state, bool vertical) {
  if (!ThemedPart(tcButton, BP_PUSHBUTTON, OfPart(state)).Draw(canvas, bounds))
    Inherited::PaintGroupItemHeader(canvas, bounds, state, vertical);
}

void TcxWinXPLookAndFeelPainter::PaintIndicatorCell(TcxCanvas* canvas, const TRect& bounds,
                                                    TcxIndicatorKind kind, TColor color,
                                                    const TcxDrawBackgroundEvent& drawBackground) {
  bool isDrawn = false;
  drawBackground(canvas, bounds, isDrawn);
  if (!isDrawn && !ThemedPart(tcHeader, HP_ROWHEADER).Draw(canvas, bounds))
    return Inherited::PaintIndicatorCell(canvas, bounds, kind, color);
  PaintIndicatorGlyph(canvas, bounds, kind);
}

// --- Footers ---

void TcxWinXPLookAndFeelPainter::PaintFooterFrame(TcxCanvas* canvas, const TRect& bounds) {
  if (!DrawThemeEdge(CachedThemeHandle(tcEdit), canvas->CanvasHandle(), EP_FOOTER, 0, bounds))
    Inherited::PaintFooterFrame(canvas, bounds);
}

void TcxWinXPLookAndFeelPainter::PaintFooterCell(TcxCanvas* canvas, const CellArgs& cell) {
  if (!FooterCell().Draw(canvas, cell.bounds)) return Inherited::PaintFooterCell(canvas, cell);
  CellArgs text = cell;
  text.textBounds = FooterCellTextBounds(cell.bounds);
  DrawCellText(canvas, text);
}

int TcxWinXPLookAndFeelPainter::FooterCellBorderWidth() {
  return FooterCell().InsetsOr({1, 1, 1, 1}).Left;
}

// --- Filter ---

void TcxWinXPLookAndFeelPainter::PaintFilterCloseButton(TcxCanvas* canvas, TRect bounds,
                                                        TcxButtonState state) {
  if (!CloseButton(state).Draw(canvas, bounds))
    Inherited::PaintFilterCloseButton(canvas, bounds, state);
}

TSize TcxWinXPLookAndFeelPainter::FilterCloseButtonExtent() {
  if (!ThemeAvailable(tcWindow)) return Inherited::FilterCloseButtonExtent();
  const TSize size = SmallCloseButtonSize();
  return {size.cx + 4, size.cy + 4};
}

TSize TcxWinXPLookAndFeelPainter::SmallCloseButtonSize() {
  return CloseButton().SizeOr(Inherited::SmallCloseButtonSize());
}

void TcxWinXPLookAndFeelPainter::PaintFilterDropDownButton(TcxCanvas* canvas, const TRect& bounds,
                                                           TcxButtonState state, bool active) {
  // The theme's own arrow has one colour.
  if (active && ThemedPart(tcButton, BP_PUSHBUTTON, OfPart(state)).Draw(canvas, bounds))
    return PaintDropDownArrow(canvas, bounds, clHighlight);
  if (!ThemedPart(tcComboBox, CP_DROPDOWNBUTTON, OfPart(state)).Draw(canvas, bounds))
    Inherited::PaintFilterDropDownButton(canvas, bounds, state, active);
}
