#include "ThemeClass.h"
#include "ThemeLook.h"

// Tool bars, their docks, status bars.

namespace {

// Normal and disabled buttons show the bar below them.
void DrawButton(ThemePainter& painter, const TRect& rect, int state) {
  constexpr int kChecked = 5;
  if (state == TS_HOT || state == TS_PRESSED)
    DrawLook(painter, rect, OfState(kButtonLooks, state), kButtonRadius);
  if (state == kChecked)
    painter.Box(rect, Tones::kHotBorder, {Tones::kPressedFillLow, Tones::kHotFill}, kButtonRadius);
}

void DrawDropDown(ThemePainter& painter, const TRect& rect, int state) {
  DrawButton(painter, rect, state);
  painter.ShapeCentred(SmallArrowShape(Direction::Down), rect, MarkColor(state));
}

void DrawUprightLine(ThemePainter& painter, const TRect& rect, int state) {
  const int x = rect.Left + (rect.Width() - 1) / 2;
  painter.Fill({x, rect.Top, x + 1, rect.Bottom}, Tones::kPanelBorder);
}

void DrawLyingLine(ThemePainter& painter, const TRect& rect, int state) {
  const int y = rect.Top + (rect.Height() - 1) / 2;
  painter.Fill({rect.Left, y, rect.Right, y + 1}, Tones::kPanelBorder);
}

void DrawGround(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill(rect, Tones::kWindow);
}

void DrawGripper(ThemePainter& painter, const TRect& rect, int state) {
  const int x = rect.Left + (rect.Width() - 2) / 2;
  for (int y = rect.Top + 3; y + 2 <= rect.Bottom - 3; y += 4)
    painter.Fill(Bounds(x, y, 2, 2), Tones::kThumb);
}

void DrawGripperVert(ThemePainter& painter, const TRect& rect, int state) {
  const int y = rect.Top + (rect.Height() - 2) / 2;
  for (int x = rect.Left + 3; x + 2 <= rect.Right - 3; x += 4)
    painter.Fill(Bounds(x, y, 2, 2), Tones::kThumb);
}

void DrawStatusGround(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill(rect, Tones::kWindow);
  painter.Fill({rect.Left, rect.Top, rect.Right, rect.Top + 1}, Tones::kPanelBorder);
}

void DrawPane(ThemePainter& painter, const TRect& rect, int state) {
  painter.Fill({rect.Right - 1, rect.Top + 3, rect.Right, rect.Bottom - 3}, Tones::kPanelBorder);
}

void DrawStatusGripper(ThemePainter& painter, const TRect& rect, int state) {
  kScrollBarTheme.parts.back().draw(painter, rect, state);
}

constexpr ThemePart kToolBarParts[] = {
    {TP_BUTTON, DrawButton, 3, {}, true},
    {TP_SPLITBUTTON, DrawButton, 3, {}, true},
    {TP_SPLITBUTTONDROPDOWN, DrawDropDown, 3, {13, 22}, true},
    {TP_SEPARATOR, DrawUprightLine, 0, {6, 6}, true},
    {TP_SEPARATORVERT, DrawLyingLine, 0, {6, 6}, true},
};
constexpr ThemeColor kToolBarColors[] = {
    {TP_BUTTON, 0, TMT_FILLCOLOR, Tones::kWindow},
    {TP_BUTTON, TS_DISABLED, TMT_TEXTCOLOR, Tones::kDisabledText},
    {TP_BUTTON, 0, TMT_TEXTCOLOR, Tones::kText},
};

constexpr ThemePart kRebarParts[] = {
    {RP_BACKGROUND, DrawGround},
    {RP_GRIPPER, DrawGripper, 0, {8, 8}, true},
    {RP_GRIPPERVERT, DrawGripperVert, 0, {8, 8}, true},
};

constexpr ThemePart kStatusParts[] = {
    {SP_BACKGROUND, DrawStatusGround},
    {SP_PANE, DrawPane, 1, {2, 2}, true},
    {SP_GRIPPER, DrawStatusGripper, 0, {16, 16}, true},
};

}  // namespace

const ThemeClass kToolBarTheme = {"ToolBar", kToolBarParts, kToolBarColors};
const ThemeClass kRebarTheme = {"Rebar", kRebarParts, {}};
const ThemeClass kStatusTheme = {"Status", kStatusParts, {}};
