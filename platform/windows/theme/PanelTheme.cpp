#include "ThemeClass.h"
#include "ThemeLook.h"

// Surfaces for other controls. What is sunk into one is a little brighter.

namespace {

constexpr int kPanelRadius = 4;

void DrawLowered(ThemePainter& painter, const TRect& rect, int state) {
  painter.Box(rect, Tones::kPanelBorder, Tones::kPanel, kPanelRadius);
}

void DrawRaised(ThemePainter& painter, const TRect& rect, int state) {
  painter.Frame(rect, Tones::kPanelBorder, kPanelRadius);
}

constexpr ThemePart kPanelParts[] = {
    {PNP_LOWERED, DrawLowered, 1, {}, true},
    {PNP_RAISED, DrawRaised, 1, {}, true},
};

}  // namespace

const ThemeClass kPanelTheme = {"Panel", kPanelParts, {}};
