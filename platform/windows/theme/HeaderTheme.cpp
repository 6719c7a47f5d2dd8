#include "ThemeClass.h"
#include "ThemeLook.h"

// Column headers touch: each brings the line to its right and the one below.

namespace {

constexpr Tint kInsides[] = {
    {Tones::kSurface, Tones::kWindow},
    {Tones::kHotFillHigh, Tones::kHotFill},
    {Tones::kPressedFill, Tones::kPressedFillLow},
};

template <bool lineAtRight>
void DrawHeader(ThemePainter& painter, const TRect& rect, int state) {
  const Tint& inside = OfState(kInsides, state);
  const int right = rect.Right - (lineAtRight ? 1 : 0);
  painter.Fill({rect.Left, rect.Top, right, rect.Bottom - 1}, inside);
  painter.Fill({right, rect.Top, rect.Right, rect.Bottom - 1}, Tones::kPanelBorder);
  painter.Fill({rect.Left, rect.Bottom - 1, rect.Right, rect.Bottom}, Tones::kBorder);
}

// They touch, too, and are plainer: there are many.
void DrawRowHeader(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill(rect, Tones::kPanelBorder);
  painter.Fill({rect.Left, rect.Top, rect.Right - 1, rect.Bottom - 1}, Tones::kSurfaceLow);
}

void DrawSortArrow(ThemePainter& painter, const TRect& rect, int state) {
  constexpr int kAscending = 1;
  painter.ShapeCentred(SmallArrowShape(state == kAscending ? Direction::Up : Direction::Down), rect,
                       Tones::kMarkBorder);
}

constexpr ThemePart kHeaderParts[] = {
    {HP_HEADERITEM, DrawHeader<true>, 1},
    {HP_HEADERITEMLEFT, DrawHeader<false>, 1},
    {HP_HEADERITEMRIGHT, DrawHeader<false>, 1},
    {HP_ROWHEADER, DrawRowHeader, 1},
    {HP_HEADERSORTARROW, DrawSortArrow, 0, {7, 7}, true},
};

}  // namespace

const ThemeClass kHeaderTheme = {"Header", kHeaderParts, {}};
