#pragma once

#include "PainterTypes.h"
#include "TcxLookAndFeel.h"

// The widths of containers' borders, and what they do to rectangles.

constexpr int kContainerShadowWidth = 3;

int GetContainerBorderWidth(TcxContainerBorderStyle style);
// A skin draws most borders one pixel wide; nil for no skin.
int GetContainerBorderWidthForPainter(TcxContainerBorderStyle style, TcxPainterClass skinPainter);
constexpr int GetSecondaryBorderWidth(TcxLookAndFeelKind kind) {
  return kind == lfFlat || kind == lfStandard ? 2 : 1;
}

// Moves the sides that are in the set outward.
void ExtendRectByEdges(TRect& rect, int width, TcxBorders edges);
// Moves the sides that are not in the set inward.
void DeflateRectByMissingEdges(TRect& rect, int width, TcxBorders edges);

// Below and to the right of the rectangle. The strips leave the clip region.
void PaintContainerShadow(TcxCanvas* canvas, const TRect& rect);
