#pragma once

#include "PictureFiles.h"
#include "TcxCustomLookAndFeelPainter.h"

using PainterClass = ClassRef<TcxCustomLookAndFeelPainter>;

// Every element that the painter draws: at the left each in its states, at the right what has none.
PixelImage DrawPainterSheet(PainterClass painter);

// The two halves; each starts at the given point.
void DrawStates(TcxCanvas* canvas, PainterClass painter, TPoint from);
void DrawScenes(TcxCanvas* canvas, PainterClass painter, TPoint from);

void DrawCaption(TcxCanvas* canvas, int x, int y, std::string_view text);
