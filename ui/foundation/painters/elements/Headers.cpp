#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintHeader(TcxCanvas* canvas, const CellArgs& header) {
  PaintHeaderFrame(canvas, header.bounds, header.neighbors, header.sides);
  CellArgs content = header;
  content.bounds = HeaderContentBounds(header.bounds, header.sides);
  PaintContent(canvas, content);
}

void TcxCustomLookAndFeelPainter::PaintHeaderSimple(TcxCanvas* canvas, const CellArgs& header) {
  CellArgs plain = header;
  plain.isRightmost = false;
  PaintHeader(canvas, plain);
}

void TcxCustomLookAndFeelPainter::InvertPressedHeader(TcxCanvas* canvas, const TRect& bounds) {
  canvas->InvertArea(bounds);
}

TRect TcxCustomLookAndFeelPainter::HeaderBoundsForHiddenSides(const TRect& bounds,
                                                              TcxBorders neighbors,
                                                              TcxBorders sides) {
  const TcxBorders hidden = sides - HeaderBorderSides(neighbors);
  return RectInsideMargins(bounds, MarginsOf(hidden, -HeaderBorderWidth()));
}

TRect TcxCustomLookAndFeelPainter::HeaderContentBounds(const TRect& bounds, TcxBorders sides) {
  return RectInsideMargins(bounds, MarginsOf(sides, HeaderBorderWidth()));
}

int TcxCustomLookAndFeelPainter::HeaderHeightForText(int textHeight) {
  return textHeight + 2 * HeaderBorderWidth() + 4;
}

int TcxCustomLookAndFeelPainter::HeaderWidthForText(TcxCanvas* canvas, TcxBorders sides,
                                                    TFont* font, std::string_view text) {
  canvas->SetCanvasFont(font);
  const int left = sides.Has(bLeft) ? HeaderBorderWidth() : 0;
  const int right = sides.Has(bRight) ? HeaderBorderWidth() : 0;
  return canvas->WidthOfText(text) + 4 + left - right;
}

void TcxCustomLookAndFeelPainter::PaintHeaderSection(TcxCanvas* canvas, const CellArgs& section) {
  PaintHeaderSectionFrame(canvas, section.bounds, section.sides, section.state);
  CellArgs content = section;
  content.bounds = HeaderSectionContentBounds(section.bounds, section.state);
  PaintHeaderSectionContent(canvas, content);
}

void TcxCustomLookAndFeelPainter::PaintHeaderSectionContent(TcxCanvas* canvas,
                                                            const CellArgs& section) {
  canvas->FillRectWithColor(section.bounds, section.color);
  CellArgs text = section;
  text.textBounds = HeaderSectionTextBounds(section.textBounds, section.state);
  PaintHeaderSectionText(canvas, text);
}

void TcxCustomLookAndFeelPainter::PaintHeaderSectionText(TcxCanvas* canvas,
                                                         const CellArgs& section) {
  if (section.state != cxbsDisabled) return DrawCellText(canvas, section);
  CellArgs engraved = section;
  engraved.textBounds = RectOffsetBy(section.textBounds, 1, 1);
  engraved.textColor = clBtnHighlight;
  DrawCellText(canvas, engraved);
  engraved.textBounds = section.textBounds;
  engraved.textColor = clBtnShadow;
  DrawCellText(canvas, engraved);
}

TRect TcxCustomLookAndFeelPainter::HeaderSectionContentBounds(const TRect& bounds,
                                                              TcxButtonState state) {
  const int width = HeaderSectionBorderWidth(state);
  return RectInflatedBy(bounds, -width, -width);
}

TRect TcxCustomLookAndFeelPainter::HeaderSectionTextBounds(const TRect& bounds,
                                                           TcxButtonState state) {
  return state == cxbsPressed ? RectOffsetBy(bounds, 1, 1) : bounds;
}

void TcxCustomLookAndFeelPainter::PaintHeaderSeparatorLine(TcxCanvas* canvas, const TRect& bounds,
                                                           const TcxViewParameters& params,
                                                           TColor color, int indent) {
  FillWithParams(canvas, RectWithWidth(bounds, indent), params);
  FillWithParams(canvas, RectWithRightAndWidth(bounds, bounds.Right, indent), params);
  canvas->FillRectWithColor(RectInflatedBy(bounds, -indent, 0), color);
}
