#pragma once

#include <string_view>

class TBitmap;

// A picture that comes with the combos. It is loaded when it is first shown, and nobody changes it.
TBitmap* ComboGlyph(std::string_view resource);
void FreeComboGlyphs();
