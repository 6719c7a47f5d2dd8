#pragma once

#include <array>
#include <cstdint>

#include "Rect.h"
#include "TColor.h"

class TBitmap;

// The meter's start-up logo: 128 by 64 pixels, black or white.
inline constexpr TSize kLogoSize{128, 64};

// Eight rows of the logo as the meter keeps them: a byte for each column, bit 0 on top, 1 is black.
// Only black itself counts; what lies outside the bitmap is white.
using LogoPage = std::array<std::uint8_t, 128>;
LogoPage PackLogoPage(TBitmap* logo, int page);

void MakeWhiteLogo(TBitmap* logo);
// Both ends included; points outside the bitmap are left out.
void DrawLogoLine(TBitmap* logo, TPoint from, TPoint to, TColor color);
