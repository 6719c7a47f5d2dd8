#include "ThemeClass.h"
#include "ThemeLook.h"

// Small buttons of windows and trees: close, minimise, restore, expand.

namespace {

constexpr TSize kCaptionButtonSize{15, 15};

template <const ThemeShape& (*shape)()>
void DrawGlyph(ThemePainter& painter, const TRect& rect, int state) {
  if (state == TS_HOT) painter.Fill(rect, Tones::kTrackHot, 3);
  if (state == TS_PRESSED) painter.Fill(rect, Tones::kDisabledMarkBorder, 3);
  painter.ShapeCentred(shape(), rect, MarkColor(state));
}

void DrawExpander(ThemePainter& painter, const TRect& rect, int state) {
  constexpr int kExpanded = 2;
  painter.ShapeCentred(ArrowShape(state == kExpanded ? Direction::Down : Direction::Right), rect,
                       Tones::kMark);
}

template <Direction direction>
void DrawGroupExpander(ThemePainter& painter, const TRect& rect, int state) {
  DrawFlatLook(painter, rect, state, 7);
  painter.ShapeCentred(ArrowShape(direction), rect, MarkColor(state));
}

constexpr ThemePart kWindowParts[] = {
    {WP_SMALLCLOSEBUTTON, DrawGlyph<CrossShape>, 2, kCaptionButtonSize, true},
    {WP_MDICLOSEBUTTON, DrawGlyph<CrossShape>, 2, kCaptionButtonSize, true},
    {WP_MDIMINBUTTON, DrawGlyph<DashShape>, 2, kCaptionButtonSize, true},
    {WP_MDIRESTOREBUTTON, DrawGlyph<WindowsShape>, 2, kCaptionButtonSize, true},
};
constexpr ThemePart kTreeViewParts[] = {{TVP_GLYPH, DrawExpander, 0, {11, 11}, true}};
constexpr ThemePart kExplorerBarParts[] = {
    {EBP_GROUPCOLLAPSE, DrawGroupExpander<Direction::Up>, 0, kCaptionButtonSize, true},
    {EBP_GROUPEXPAND, DrawGroupExpander<Direction::Down>, 0, kCaptionButtonSize, true},
};

}  // namespace

const ThemeClass kWindowTheme = {"Window", kWindowParts, {}};
const ThemeClass kTreeViewTheme = {"TreeView", kTreeViewParts, {}};
const ThemeClass kExplorerBarTheme = {"ExplorerBar", kExplorerBarParts, {}};
