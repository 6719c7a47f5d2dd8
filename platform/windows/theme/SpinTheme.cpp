#include "ThemeClass.h"
#include "ThemeLook.h"

// Up and down beside a number; also the arrows that scroll a row of tabs.

namespace {

void DrawSpin(ThemePainter& painter, const TRect& rect, int state, Direction direction) {
  DrawFlatLook(painter, rect, state, 2);
  painter.ShapeCentred(SmallArrowShape(direction), rect, MarkColor(state));
}

template <Direction direction>
void DrawSpinTo(ThemePainter& painter, const TRect& rect, int state) {
  DrawSpin(painter, rect, state, direction);
}

constexpr TSize kSpinSize{17, 17};
constexpr ThemePart kSpinParts[] = {
    {SPNP_UP, DrawSpinTo<Direction::Up>, 1, kSpinSize, true},
    {SPNP_DOWN, DrawSpinTo<Direction::Down>, 1, kSpinSize, true},
    {SPNP_UPHORZ, DrawSpinTo<Direction::Right>, 1, kSpinSize, true},
    {SPNP_DOWNHORZ, DrawSpinTo<Direction::Left>, 1, kSpinSize, true},
};

}  // namespace

const ThemeClass kSpinTheme = {"Spin", kSpinParts, {}};
