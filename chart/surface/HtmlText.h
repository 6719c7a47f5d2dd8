#pragma once

#include <string_view>

#include "Rect.h"

class TTeeCanvas;

// Texts with b, i, u, s, sub, sup, br, font (color, size, face) and the entities amp, lt, gt, quot
// and nbsp. Other tags are skipped. The surface's font and alignment hold where no tag says more.
// The angle is in degrees, counter-clockwise around the point.
void HtmlTextOut(TTeeCanvas* canvas, int x, int y, std::string_view text, double angle = 0);
TSize HtmlTextExtent(TTeeCanvas* canvas, std::string_view text);
// Either kind.
void DrawHtmlText(TTeeCanvas* canvas, int x, int y, bool html, std::string_view text);
