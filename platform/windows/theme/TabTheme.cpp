#include "ThemeClass.h"
#include "ThemeLook.h"

// Tabs and the page under them. Only the selected tab is a box, open towards its page.

namespace {

void DrawSelected(ThemePainter& painter, const TRect& rect) {
  const Corners corners(5, 5, 0, 0);
  painter.Fill(rect, Tones::kBorder, corners);
  painter.Fill({rect.Left + 1, rect.Top + 1, rect.Right - 1, rect.Bottom}, Tones::kPage,
               {4, 4, 0, 0});
  // The accent follows the round corners.
  const TRect bar{rect.Left, rect.Top, rect.Right, rect.Top + 2};
  painter.Clipped(bar).Fill(rect, Tones::kAccent, corners);
}

void DrawTab(ThemePainter& painter, const TRect& rect, int state) {
  if (state == TS_PRESSED) return DrawSelected(painter, rect);
  if (state != TS_HOT) return;
  painter.Fill({rect.Left + 2, rect.Top + 1, rect.Right - 2, rect.Bottom}, Tones::kHotFill,
               {4, 4, 0, 0});
}

// The first tab stands over the square corner.
void DrawPage(ThemePainter& painter, const TRect& rect, int state) {
  const auto round = [state](int corner) { return state == corner ? 0 : 4; };
  painter.Box(rect, Tones::kBorder, Tones::kPage, {round(1), round(2), round(3), round(4)});
}

constexpr ThemePart kTabParts[] = {
    {TABP_TABITEM, DrawTab, 2, {}, true},
    {TABP_TABITEMLEFTEDGE, DrawTab, 2, {}, true},
    {TABP_TABITEMRIGHTEDGE, DrawTab, 2, {}, true},
    {TABP_TOPTABITEM, DrawTab, 2, {}, true},
    {TABP_TOPTABITEMLEFTEDGE, DrawTab, 2, {}, true},
    {TABP_TOPTABITEMRIGHTEDGE, DrawTab, 2, {}, true},
    {TABP_PANE, DrawPage, 2, {}, true},
};

constexpr ThemeColor kTabColors[] = {
    {TABP_TABITEM, TS_DISABLED, TMT_TEXTCOLOR, Tones::kDisabledText},
    {TABP_TABITEM, TS_NORMAL, TMT_TEXTCOLOR, Tones::kWeakText},
    {TABP_TABITEM, 0, TMT_TEXTCOLOR, Tones::kText},
    {TABP_PANE, 0, TMT_FILLCOLOR, Tones::kPage},
};

}  // namespace

const ThemeClass kTabTheme = {"Tab", kTabParts, kTabColors};
