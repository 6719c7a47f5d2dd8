#include "ThemeClass.h"
#include "ThemeLook.h"

// Push buttons, check boxes, radio buttons, group boxes.

namespace {

constexpr TSize kMarkSize{15, 15};

constexpr ThemeLook kEmptyMarks[] = {
    {Tones::kMarkBorder, Tones::kSurface},
    {Tones::kPressedBorder, Tones::kHotFill},
    {Tones::kPressedBorder, Tones::kPressedFill},
    {Tones::kDisabledMarkBorder, Tones::kDisabledFill},
};
constexpr ThemeLook kFilledMarks[] = {
    {Tones::kMark, Tones::kMark},
    {Tones::kMarkHot, Tones::kMarkHot},
    {Tones::kMarkPressed, Tones::kMarkPressed},
    {Tones::kDisabledMark, Tones::kDisabledMark},
};

// Four states, then the same four with each mark.
void DrawMark(ThemePainter& painter, const TRect& rect, int state,
              std::initializer_list<const ThemeShape*> marks, int radius) {
  const int kinds = static_cast<int>(marks.size()) + 1;
  const int index = state >= 1 && state <= 4 * kinds ? state - 1 : 0;
  const ThemeShape* const mark = index < 4 ? nullptr : marks.begin()[index / 4 - 1];
  const int look = index % 4 + 1;
  const TRect box =
      Bounds(rect.Left + (rect.Width() - kMarkSize.cx) / 2 + 1,
             rect.Top + (rect.Height() - kMarkSize.cy) / 2 + 1, kMarkSize.cx - 2, kMarkSize.cy - 2);
  DrawLook(painter, box, OfState(mark ? kFilledMarks : kEmptyMarks, look), radius);
  if (mark) painter.ShapeCentred(*mark, box, Tones::kSurface);
}

void DrawPushButton(ThemePainter& painter, const TRect& rect, int state) {
  DrawLook(painter, rect, OfState(kButtonLooks, state), kButtonRadius);
}

void DrawRadioButton(ThemePainter& painter, const TRect& rect, int state) {
  DrawMark(painter, rect, state, {&DotShape()}, 7);
}

void DrawCheckBox(ThemePainter& painter, const TRect& rect, int state) {
  DrawMark(painter, rect, state, {&CheckShape(), &DashShape()}, 3);
}

void DrawGroupBox(ThemePainter& painter, const TRect& rect, int state) {
  painter.Frame(rect, state == 2 ? Tones::kDisabledBorder : Tones::kPanelBorder, 5);
}

void DrawFocusRing(ThemePainter& painter, const TRect& rect, int state) {
  const Corners corners = Corners(kButtonRadius).Within(rect);
  TRect inner = rect;
  InflateRect(inner, -1, -1);
  painter.Frame(rect, Tones::kAccent, corners);
  painter.Frame(inner, Tones::kAccent, corners.Inside(1));
}

void DrawArrow(ThemePainter& painter, const TRect& rect, int state) {
  const int index = state >= 1 && state <= 16 ? state - 1 : 0;
  const auto direction = static_cast<Direction>(index / 4);
  const bool isSmall = std::min(rect.Width(), rect.Height()) < 12;
  painter.ShapeCentred(isSmall ? SmallArrowShape(direction) : ArrowShape(direction), rect,
                       MarkColor(index % 4 + 1));
}

constexpr ThemePart kButtonParts[] = {
    {BP_PUSHBUTTON, DrawPushButton, 3, {}, true},
    {BP_RADIOBUTTON, DrawRadioButton, 0, kMarkSize, true},
    {BP_CHECKBOX, DrawCheckBox, 0, kMarkSize, true},
    {BP_GROUPBOX, DrawGroupBox, 2, {}, true},
    {BP_FOCUSRING, DrawFocusRing, 2, {}, true},
    {BP_ARROW, DrawArrow, 0, {}, true},
};

constexpr ThemeColor kButtonColors[] = {
    {BP_PUSHBUTTON, TS_HOT, TMT_COLOR, Tones::kHotFill},
    {BP_PUSHBUTTON, TS_PRESSED, TMT_COLOR, Tones::kPressedFill},
    {BP_PUSHBUTTON, TS_DISABLED, TMT_COLOR, Tones::kDisabledFill},
    {BP_PUSHBUTTON, 0, TMT_COLOR, Tones::kSurface},
    {BP_PUSHBUTTON, TS_DISABLED, TMT_TEXTCOLOR, Tones::kDisabledText},
    {BP_PUSHBUTTON, 0, TMT_TEXTCOLOR, Tones::kText},
    {BP_GROUPBOX, 2, TMT_TEXTCOLOR, Tones::kDisabledText},
    {BP_GROUPBOX, 0, TMT_TEXTCOLOR, Tones::kText},
};

}  // namespace

const ThemeClass kButtonTheme = {"Button", kButtonParts, kButtonColors};
