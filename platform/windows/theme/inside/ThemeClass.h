#pragma once

#include <span>
#include <string_view>

#include "Rect.h"
#include "ThemeParts.h"
#include "Tones.h"

// Inside of the theme: what a class of control parts looks like.

class ThemePainter;

struct ThemePart {
  int part;
  void (*draw)(ThemePainter& painter, const TRect& rect, int state);
  int inset = 0;    // the content's distance from each edge
  TSize size = {};  // of parts that have one of their own
  bool seeThrough = false;
};

struct ThemeColor {
  int part;
  int state;  // 0: any that no line before has named
  int property;
  Tones::Color color;
};

struct ThemeClass {
  std::string_view name;
  std::span<const ThemePart> parts;
  std::span<const ThemeColor> colors;
};

extern const ThemeClass kButtonTheme, kComboBoxTheme, kEditTheme, kExplorerBarTheme, kHeaderTheme,
    kListBoxTheme, kListViewTheme, kMenuTheme, kPanelTheme, kProgressTheme, kRebarTheme,
    kScrollBarTheme, kSpinTheme, kStatusTheme, kTabTheme, kToolBarTheme, kToolTipTheme,
    kTrackBarTheme, kTreeViewTheme, kWindowTheme;
