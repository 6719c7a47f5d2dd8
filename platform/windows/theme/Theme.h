#pragma once

#include <string>
#include <string_view>

#include "GdiObjects.h"
#include "ThemeParts.h"
#include "WindowTypes.h"

// The product's own drawing of control parts. Without a theme (styles are off, the class is not
// there) every call does nothing and answers False or nil.

struct ThemeClass;
using HTHEME = const ThemeClass*;

bool IsThemeActive();
HTHEME OpenThemeData(std::string_view className);  // compared without case

// Where the part is see-through, what lies below must have been drawn. Nothing outside `clip` is
// touched.
bool DrawThemeBackground(HTHEME theme, HDC dc, int part, int state, const TRect& rect,
                         const TRect* clip = nullptr);
// An edit's border (EditState), around an inside in the control's own colour.
bool DrawThemeField(HDC dc, int state, const TRect& rect, COLORREF inside);
// What shows the focus where the control itself has no border for it.
bool DrawThemeFocus(HDC dc, const TRect& rect);
// Only the part's edge.
bool DrawThemeEdge(HTHEME theme, HDC dc, int part, int state, const TRect& rect);
// In the context's font and colour; `format` as DrawText's.
bool DrawThemeText(HTHEME theme, HDC dc, int part, int state, std::u16string_view text,
                   unsigned format, const TRect& rect);
// The window's parent erases and paints itself below it: on the window's dc, or on another one in
// its client coordinates. The context comes back as it was.
bool DrawThemeParentBackground(HWND window, HDC dc, const TRect& rect);
// For who draws it in another way: what changes there paints the window anew from now on.
void FollowParentBackground(HWND window);
bool IsThemeBackgroundPartiallyTransparent(HTHEME theme, int part, int state);

// What lies inside the part's border.
bool GetThemeBackgroundContentRect(HTHEME theme, int part, int state, const TRect& bounds,
                                   TRect& content);
// The pixels that belong to the part; the caller deletes the region. Nil without a theme.
HRGN GetThemeBackgroundRegion(HTHEME theme, int part, int state, const TRect& rect);
// The part's own size, its least and its true one; False for a part that fills any room.
bool GetThemePartSize(HTHEME theme, int part, int state, TSize& size);

bool GetThemeColor(HTHEME theme, int part, int state, ThemeColorProperty property, COLORREF& color);

struct ThemeName {
  std::u16string file;
  std::u16string color;
  std::u16string size;
};
bool GetCurrentThemeName(ThemeName& name);
