#pragma once

#include "ThemePainter.h"
#include "ThemeParts.h"

// Inside of the theme: how a box looks in a state; classes keep them in tables.
struct ThemeLook {
  Tones::Color border;
  Tint inside;
  int borderWidth = 1;
};

// The entry of a state, which count from 1; the first one for a state that there is not.
template <class T, std::size_t N>
constexpr const T& OfState(const T (&entries)[N], int state) {
  return entries[state >= 1 && state <= static_cast<int>(N) ? state - 1 : 0];
}

inline void DrawLook(ThemePainter& painter, const TRect& rect, const ThemeLook& look,
                     const Corners& corners) {
  painter.Box(rect, look.border, look.inside, corners, look.borderWidth);
}

// A text field with an inside of any colour.
void DrawField(ThemePainter& painter, const TRect& rect, int state, const Tint& inside);

constexpr int kButtonRadius = 5;

// Normal, hot, pressed, disabled, and the default one.
inline constexpr ThemeLook kButtonLooks[] = {
    {Tones::kBorder, {Tones::kSurface, Tones::kSurfaceLow}},
    {Tones::kHotBorder, {Tones::kHotFillHigh, Tones::kHotFill}},
    {Tones::kPressedBorder, {Tones::kPressedFill, Tones::kPressedFillLow}},
    {Tones::kDisabledBorder, Tones::kDisabledFill},
    {Tones::kAccent, {Tones::kSurface, Tones::kSurfaceLow}},
};

// What lies flat until the mouse comes: the ground shows in its normal state.
inline void DrawFlatLook(ThemePainter& painter, const TRect& rect, int state, int radius) {
  if (state == TS_HOT) painter.Fill(rect, Tones::kHotFill, radius);
  if (state == TS_PRESSED) painter.Fill(rect, Tones::kPressedFill, radius);
}

constexpr Tones::Color MarkColor(int state) {
  return state == TS_DISABLED ? Tones::kDisabledText : Tones::kMark;
}
