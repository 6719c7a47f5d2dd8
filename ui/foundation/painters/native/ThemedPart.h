#pragma once

#include "PainterTypes.h"
#include "ThemeManager.h"

// A part of the theme in one of its states, for the native painter. When the theme does not have
// it, nothing is drawn and the caller's own values hold.
class ThemedPart {
 public:
  ThemedPart(TdxThemeClass themeClass, int part, int state = TS_NORMAL)
      : theme_(CachedThemeHandle(themeClass)), part_(part), state_(state) {}

  bool Draw(TcxCanvas* canvas, const TRect& bounds) const {
    return DrawThemeBackground(theme_, canvas->CanvasHandle(), part_, state_, bounds);
  }
  bool IsSeeThrough() const { return IsThemeBackgroundPartiallyTransparent(theme_, part_, state_); }
  TSize SizeOr(TSize other) const {
    GetThemePartSize(theme_, part_, state_, other);
    return other;
  }
  TColor ColorOr(ThemeColorProperty property, TColor other) const {
    COLORREF color;
    return GetThemeColor(theme_, part_, state_, property, color) ? static_cast<TColor>(color)
                                                                 : other;
  }
  // How wide its borders are.
  TRect InsetsOr(const TRect& other) const {
    constexpr TRect box{0, 0, 100, 100};
    TRect inside;
    if (!GetThemeBackgroundContentRect(theme_, part_, state_, box, inside)) return other;
    return {inside.Left, inside.Top, box.Right - inside.Right, box.Bottom - inside.Bottom};
  }

 private:
  HTHEME theme_;
  int part_;
  int state_;
};

// The theme's states, by TcxButtonState.
constexpr int OfPushButton(TcxButtonState state) {
  constexpr int states[] = {PBS_DEFAULTED, TS_NORMAL, TS_HOT, TS_PRESSED, TS_DISABLED};
  return states[state];
}
constexpr int OfPart(TcxButtonState state) {
  return state == cxbsDefault ? int{TS_NORMAL} : int{state};
}
// Of parts that are never disabled.
constexpr int OfHeader(TcxButtonState state) {
  return state == cxbsDisabled ? TS_NORMAL : OfPart(state);
}
