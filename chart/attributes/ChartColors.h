#pragma once

#include <span>

#include "TColor.h"

class TReader;

// The colours that series take one after the other.
std::span<const TColor> LibraryDefaultColors();
// None restores the library's own.
void SetLibraryDefaultColors(std::span<const TColor> colors);
// They repeat.
TColor PaletteColor(int index);

// Older forms have names or numbers.
TColor ReadColor(TReader& reader);

constexpr int kDarkerBy = 64;  // the sides of what has depth
// Each part lowered, not below 0.
TColor DarkenColor(TColor color, int quantity = kDarkerBy);
// Halfway between the two.
TColor MiddleColor(TColor a, TColor b);
