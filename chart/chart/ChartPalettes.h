#pragma once

#include <vector>

#include "TColor.h"

// Sets of colours that a chart can give to its series, by their ColorPaletteIndex.
int PaletteCount();
// Empty for the library's own colours and for an index that there is not.
std::vector<TColor> PaletteColors(int index);
