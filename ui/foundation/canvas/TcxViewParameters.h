#pragma once

#include "TColor.h"

class TBitmap;
class TFont;

// How a part of a control is painted. clDefault and nil stand for a value that is not given.
struct TcxViewParameters {
  TBitmap* Bitmap = nullptr;
  TColor Color = clDefault;
  TFont* Font = nullptr;
  TColor TextColor = clDefault;
};
