#include "ThemeClass.h"
#include "ThemeLook.h"

// Up and down beside a number; also the arrows that scroll a row of tabs.

namespace {

template <Direction direction>
void DrawSpin(ThemePainter& painter, const TRect& rect, int state) {
  DrawFlatLook(painter, rect, state, 2);
  painter.ShapeCentred(SmallArrowShape(direction), rect, MarkColor(state));
}

constexpr TSize kSpinSize{17, 17};
constexpr ThemePart kSpinParts[] = {
    {SPNP_UP, DrawSpin<Direction::Up>, 1, kSpinSize, true},
    {SPNP_DOWN, DrawSpin<Direction::Down>, 1, kSpinSize, true},
    {SPNP_UPHORZ, DrawSpin<Direction::Right>, 1, kSpinSize, true},
    {SPNP_DOWNHORZ, DrawSpin<Direction::Left>, 1, kSpinSize, true},
};

}  // namespace

const ThemeClass kSpinTheme = {"Spin", kSpinParts, {}};
