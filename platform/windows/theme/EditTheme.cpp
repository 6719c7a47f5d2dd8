#include "ThemeClass.h"
#include "ThemeLook.h"

// Text fields, combo boxes, lists.

namespace {

constexpr int kFieldRadius = 5;

// Normal, hot, not in use, disabled, focused, read-only.
constexpr ThemeLook kFields[] = {
    {Tones::kBorder, Tones::kSurface},    {Tones::kHotBorder, Tones::kSurface},
    {Tones::kBorder, Tones::kSurface},    {Tones::kDisabledBorder, Tones::kDisabledFill},
    {Tones::kAccent, Tones::kSurface, 2}, {Tones::kBorder, Tones::kSurface},
};
// Normal, hot, its list open, disabled, focused.
constexpr ThemeLook kFixedLists[] = {
    kFields[0], kFields[1], kFields[4], kFields[3], kFields[4],
};

void DrawField(ThemePainter& painter, const TRect& rect, int state) {
  DrawLook(painter, rect, OfState(kFields, state), kFieldRadius);
}

void DrawFixedList(ThemePainter& painter, const TRect& rect, int state) {
  DrawLook(painter, rect, OfState(kFixedLists, state), kFieldRadius);
}

// In cells, headers and bars.
void DrawEditDropDown(ThemePainter& painter, const TRect& rect, int state) {
  DrawLook(painter, rect, OfState(kButtonLooks, state), 3);
  painter.ShapeCentred(ArrowShape(Direction::Down), rect, MarkColor(state));
}

// Inside a field's border: the arrow alone.
void DrawFieldDropDown(ThemePainter& painter, const TRect& rect, int state) {
  DrawFlatLook(painter, rect, state, 2);
  painter.ShapeCentred(ArrowShape(Direction::Down), rect, MarkColor(state));
}

void DrawFooter(ThemePainter& painter, const TRect& rect, int state) {
  painter.Frame(rect, Tones::kPanelBorder);
}

void DrawPopupBorder(ThemePainter& painter, const TRect& rect, int state) {
  painter.Box(rect, Tones::kBorder, Tones::kSurface, {});
}

void DrawListFrame(ThemePainter& painter, const TRect& rect, int state) {
  painter.Box(rect, Tones::kPanelBorder, Tones::kSurface, {});
}

constexpr ThemePart kComboParts[] = {
    {CP_DROPDOWNBUTTON, DrawEditDropDown, 2, {17, 17}, true},
    {CP_DROPDOWNBUTTONRIGHT, DrawFieldDropDown, 2, {}, true},
    {CP_DROPDOWNBUTTONLEFT, DrawFieldDropDown, 2, {}, true},
    {CP_FIXEDLIST, DrawFixedList, 2, {}, true},
    {CP_TYPEDTEXT, DrawField, 2, {}, true},
};
constexpr ThemeColor kComboColors[] = {
    {CP_DROPDOWNBUTTON, 0, TMT_BORDERCOLOR, Tones::kBorder},
};

// Whoever fills what lies outside the content gets a border of one pixel.
constexpr ThemePart kEditParts[] = {
    {EP_FOOTER, DrawFooter, 1},
    {EP_EDITTEXT, DrawField, 1, {}, true},
    {EP_BORDERNOSCROLL, DrawField, 1, {}, true},
};
constexpr ThemeColor kEditColors[] = {
    {EP_EDITTEXT, ETS_DISABLED, TMT_FILLCOLOR, Tones::kDisabledFill},
    {EP_EDITTEXT, 0, TMT_FILLCOLOR, Tones::kSurface},
    {EP_EDITTEXT, ETS_DISABLED, TMT_TEXTCOLOR, Tones::kDisabledText},
    {EP_EDITTEXT, 0, TMT_TEXTCOLOR, Tones::kText},
    {EP_BACKGROUND, ETS_DISABLED, TMT_FILLCOLOR, Tones::kDisabledFill},
    {EP_BACKGROUND, 0, TMT_FILLCOLOR, Tones::kSurface},
    {EP_BORDERNOSCROLL, ETS_DISABLED, TMT_FILLCOLOR, Tones::kDisabledFill},
    {EP_BORDERNOSCROLL, 0, TMT_FILLCOLOR, Tones::kSurface},
};

constexpr ThemePart kListBoxParts[] = {{LBP_BORDER, DrawPopupBorder, 1}};
constexpr ThemeColor kListBoxColors[] = {{LBP_BORDER, 0, TMT_BORDERCOLOR, Tones::kBorder}};

constexpr ThemePart kListViewParts[] = {{LVP_FRAME, DrawListFrame, 1}};

}  // namespace

void DrawField(ThemePainter& painter, const TRect& rect, int state, const Tint& inside) {
  const ThemeLook& look = OfState(kFields, state);
  DrawLook(painter, rect, {look.border, inside, look.borderWidth}, kFieldRadius);
}

const ThemeClass kComboBoxTheme = {"ComboBox", kComboParts, kComboColors};
const ThemeClass kEditTheme = {"Edit", kEditParts, kEditColors};
const ThemeClass kListBoxTheme = {"ListBox", kListBoxParts, kListBoxColors};
const ThemeClass kListViewTheme = {"ListView", kListViewParts, {}};
