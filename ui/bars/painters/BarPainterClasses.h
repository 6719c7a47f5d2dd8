#pragma once

#include "TObject.h"

class TdxBarPainter;

// The painter of each look: 0 standard, 1 enhanced, 2 flat, 3 native, 4 Office 11, 5 a skin.
ClassRef<TdxBarPainter> BarPainterClass(int kind);
