#include "ThemeClass.h"
#include "ThemeLook.h"

// Small buttons of windows and trees: close, minimise, restore, expand.

namespace {

constexpr TSize kCaptionButtonSize{15, 15};

void DrawGlyph(ThemePainter& painter, const TRect& rect, int state, const ThemeShape& shape) {
  if (state == TS_HOT) painter.Fill(rect, Tones::kTrackHot, 3);
  if (state == TS_PRESSED) painter.Fill(rect, Tones::kDisabledMarkBorder, 3);
  painter.ShapeCentred(shape, rect, MarkColor(state));
}

void DrawClose(ThemePainter& painter, const TRect& rect, int state) {
  DrawGlyph(painter, rect, state, CrossShape());
}

void DrawMinimise(ThemePainter& painter, const TRect& rect, int state) {
  DrawGlyph(painter, rect, state, DashShape());
}

void DrawRestore(ThemePainter& painter, const TRect& rect, int state) {
  DrawGlyph(painter, rect, state, WindowsShape());
}

void DrawExpander(ThemePainter& painter, const TRect& rect, int state) {
  constexpr int kExpanded = 2;
  painter.ShapeCentred(ArrowShape(state == kExpanded ? Direction::Down : Direction::Right), rect,
                       Tones::kMark);
}

void DrawGroupExpander(ThemePainter& painter, const TRect& rect, int state, Direction direction) {
  DrawFlatLook(painter, rect, state, 7);
  painter.ShapeCentred(ArrowShape(direction), rect, MarkColor(state));
}

void DrawCollapse(ThemePainter& painter, const TRect& rect, int state) {
  DrawGroupExpander(painter, rect, state, Direction::Up);
}

void DrawExpand(ThemePainter& painter, const TRect& rect, int state) {
  DrawGroupExpander(painter, rect, state, Direction::Down);
}

constexpr ThemePart kWindowParts[] = {
    {WP_SMALLCLOSEBUTTON, DrawClose, 2, kCaptionButtonSize, true},
    {WP_MDICLOSEBUTTON, DrawClose, 2, kCaptionButtonSize, true},
    {WP_MDIMINBUTTON, DrawMinimise, 2, kCaptionButtonSize, true},
    {WP_MDIRESTOREBUTTON, DrawRestore, 2, kCaptionButtonSize, true},
};
constexpr ThemePart kTreeViewParts[] = {{TVP_GLYPH, DrawExpander, 0, {11, 11}, true}};
constexpr ThemePart kExplorerBarParts[] = {
    {EBP_GROUPCOLLAPSE, DrawCollapse, 0, kCaptionButtonSize, true},
    {EBP_GROUPEXPAND, DrawExpand, 0, kCaptionButtonSize, true},
};

}  // namespace

const ThemeClass kWindowTheme = {"Window", kWindowParts, {}};
const ThemeClass kTreeViewTheme = {"TreeView", kTreeViewParts, {}};
const ThemeClass kExplorerBarTheme = {"ExplorerBar", kExplorerBarParts, {}};
