#include "ThemeClass.h"
#include "ThemeLook.h"

// The layer's own menus and hints.

namespace {

void DrawBar(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill(rect, Tones::kMenu);
}

void DrawBarItem(ThemePainter& painter, const TRect& rect, int state) {
  DrawFlatLook(painter, rect, state, 4);
}

void DrawPopup(ThemePainter& painter, const TRect& rect, int state) {
  painter.Box(rect, Tones::kBorder, Tones::kSurface, {});
}

void DrawItem(ThemePainter& painter, const TRect& rect, int state) {
  if (state == TS_HOT) painter.Fill(rect, Tones::kHotFill, 3);
}

void DrawSeparator(ThemePainter& painter, const TRect& rect, int state) {
  const int y = rect.Top + (rect.Height() - 1) / 2;
  painter.Fill({rect.Left, y, rect.Right, y + 1}, Tones::kPanelBorder);
}

void DrawCheck(ThemePainter& painter, const TRect& rect, int state) {
  painter.ShapeCentred(CheckShape(), rect, MarkColor(state));
}

void DrawBullet(ThemePainter& painter, const TRect& rect, int state) {
  painter.ShapeCentred(DotShape(), rect, MarkColor(state));
}

void DrawSubMenu(ThemePainter& painter, const TRect& rect, int state) {
  painter.ShapeCentred(SmallArrowShape(Direction::Right), rect, MarkColor(state));
}

constexpr ThemePart kMenuParts[] = {
    {MP_BAR, DrawBar},
    {MP_BARITEM, DrawBarItem, 0, {}, true},
    {MP_POPUP, DrawPopup, 3},
    {MP_POPUPITEM, DrawItem, 0, {}, true},
    {MP_SEPARATOR, DrawSeparator, 0, {7, 7}, true},
    {MP_CHECK, DrawCheck, 0, {15, 15}, true},
    {MP_BULLET, DrawBullet, 0, {15, 15}, true},
    {MP_SUBMENU, DrawSubMenu, 0, {7, 7}, true},
};
constexpr ThemeColor kMenuColors[] = {
    {MP_BAR, 0, TMT_FILLCOLOR, Tones::kMenu},
    {MP_BARITEM, TS_DISABLED, TMT_TEXTCOLOR, Tones::kDisabledText},
    {MP_BARITEM, 0, TMT_TEXTCOLOR, Tones::kText},
    {MP_POPUPITEM, TS_DISABLED, TMT_TEXTCOLOR, Tones::kDisabledText},
    {MP_POPUPITEM, 0, TMT_TEXTCOLOR, Tones::kText},
};

constexpr ThemePart kToolTipParts[] = {{TTP_STANDARD, DrawPopup, 4}};
constexpr ThemeColor kToolTipColors[] = {
    {TTP_STANDARD, 0, TMT_FILLCOLOR, Tones::kSurface},
    {TTP_STANDARD, 0, TMT_TEXTCOLOR, Tones::kText},
};

}  // namespace

const ThemeClass kMenuTheme = {"Menu", kMenuParts, kMenuColors};
const ThemeClass kToolTipTheme = {"ToolTip", kToolTipParts, kToolTipColors};
