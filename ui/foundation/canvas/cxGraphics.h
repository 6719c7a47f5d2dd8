#pragma once

// Everything that the library draws with, for its users.
#include "Blending.h"
#include "DrawImageOrGlyph.h"
#include "Hatches.h"
#include "ImageListField.h"
#include "ResampleBitmap.h"
#include "SharedCanvases.h"
#include "TcxAlphaBitmap.h"
#include "TextDrawing.h"
#include "TextMeasuring.h"
