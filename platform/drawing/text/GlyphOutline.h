#pragma once

#include <ft2build.h>

#include "FontFace.h"

#include FT_OUTLINE_H

// Inside of the drawing layer: from a letter's outline to its picture.

FT_Library FreeType();

// Moves the outline, which then is of no more use. The mask's width is a multiple of `columns`.
GlyphMask Rasterize(FT_Outline& outline, int ascent, int columns = 1);

// Places a letter in a width that was rounded to whole pixels, and with `sharpen` its stems too.
void FitToPixels(FT_Outline& outline, FT_Pos naturalWidth, int width, bool sharpen);
