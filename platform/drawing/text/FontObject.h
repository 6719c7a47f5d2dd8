#pragma once

#include "FontFace.h"
#include "Fonts.h"
#include "GdiObject.h"

// Inside of the drawing layer.
struct GdiFont final : GdiObject {
  LOGFONT record;
  FontFace* face = nullptr;  // shared, never nil
};
