#pragma once

#include "FontFace.h"
#include "Fonts.h"
#include "GdiObject.h"

// Inside of the drawing layer.
struct GdiFont final : GdiObject {
  // Looked for by the first text: many a font never has one.
  FontFace& Face() {
    if (!face_) face_ = &FontFace::Find(record);
    return *face_;
  }
  LOGFONT record;

 private:
  FontFace* face_ = nullptr;  // shared
};
