#include "Theme.h"

#include "Clipping.h"
#include "DeviceContext.h"
#include "DrawText.h"
#include "GuiWindow.h"
#include "Guards.h"
#include "Identifier.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Regions.h"
#include "SystemInfo.h"
#include "Text.h"
#include "ThemeClass.h"
#include "ThemeLook.h"
#include "ThemePainter.h"
#include "WindowApi.h"

namespace {

constexpr const ThemeClass* kClasses[] = {
    &kButtonTheme,  &kComboBoxTheme,  &kEditTheme,     &kExplorerBarTheme, &kHeaderTheme,
    &kListBoxTheme, &kListViewTheme,  &kMenuTheme,     &kPanelTheme,       &kProgressTheme,
    &kRebarTheme,   &kScrollBarTheme, &kSpinTheme,     &kStatusTheme,      &kTabTheme,
    &kToolBarTheme, &kToolTipTheme,   &kTrackBarTheme, &kTreeViewTheme,    &kWindowTheme,
};

const ThemePart* FindPart(HTHEME theme, int part) {
  if (!theme) return nullptr;
  for (const ThemePart& entry : theme->parts)
    if (entry.part == part) return &entry;
  return nullptr;
}

template <class Paint>
bool PaintOn(HDC handle, TRect area, Paint paint) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  const TPoint shift = dc->Shift();
  OffsetRect(area, shift);
  PaintArea(*dc, area, [&](const PixelBuffer& buffer, const TRect& visible) {
    ThemePainter painter(buffer, visible, shift);
    paint(painter);
  });
  return true;
}

}  // namespace

bool IsThemeActive() {
  return System().hasThemes;
}

HTHEME OpenThemeData(std::string_view className) {
  if (!IsThemeActive()) return nullptr;
  for (const ThemeClass* theme : kClasses)
    if (SameIdentifier(theme->name, className)) return theme;
  return nullptr;
}

bool DrawThemeBackground(HTHEME theme, HDC dc, int part, int state, const TRect& rect,
                         const TRect* clip) {
  const ThemePart* entry = FindPart(theme, part);
  if (!entry || !entry->draw) return false;
  TRect area = rect;
  if (clip && !IntersectRect(area, area, *clip)) return true;
  return PaintOn(dc, area, [&](ThemePainter& painter) { entry->draw(painter, rect, state); });
}

bool DrawThemeField(HDC dc, int state, const TRect& rect, COLORREF inside) {
  if (!IsThemeActive()) return false;
  return PaintOn(dc, rect, [&](ThemePainter& painter) {
    DrawField(painter, rect, state, ToPixel(inside) & 0xFFFFFF);
  });
}

bool DrawThemeFocus(HDC dc, const TRect& rect) {
  if (!IsThemeActive()) return false;
  constexpr int kRadius = 4;
  TRect inner = rect;
  InflateRect(inner, -1, -1);
  return PaintOn(dc, rect, [&](ThemePainter& painter) {
    painter.Frame(rect, Tones::kAccent, kRadius);
    painter.Frame(inner, Tones::kAccent, kRadius - 1);
  });
}

bool DrawThemeEdge(HTHEME theme, HDC dc, int part, int state, const TRect& rect) {
  if (!FindPart(theme, part)) return false;
  return PaintOn(dc, rect,
                 [&](ThemePainter& painter) { painter.Frame(rect, Tones::kPanelBorder); });
}

bool DrawThemeText(HTHEME theme, HDC dc, int part, int state, std::u16string_view text,
                   unsigned format, const TRect& rect) {
  if (!FindPart(theme, part)) return false;
  const BackgroundMode mode = SetBkMode(dc, TRANSPARENT);
  TRect area = rect;
  DrawText(dc, text, area, format);
  SetBkMode(dc, mode);
  return true;
}

void FollowParentBackground(HWND window) {
  if (GuiWindow* shown = WindowOf(window)) shown->showsGround = true;
}

bool DrawThemeParentBackground(HWND window, HDC dc, const TRect& rect) {
  const HWND parent = GetParent(window);
  const int saved = parent ? SaveDC(dc) : 0;
  if (!saved) return false;
  FollowParentBackground(window);
  const ScopeExit restore([&] { RestoreDC(dc, saved); });
  IntersectClipRect(dc, rect);
  TPoint corner;
  MapWindowPoints(parent, window, corner);
  const TPoint origin = GetWindowOrgEx(dc);
  SetWindowOrgEx(dc, origin - corner);
  SendMessage(parent, WM_ERASEBKGND, HandleToParam(dc));
  SendMessage(parent, WM_PRINTCLIENT, HandleToParam(dc), PRF_CLIENT);
  return true;
}

bool IsThemeBackgroundPartiallyTransparent(HTHEME theme, int part, int state) {
  const ThemePart* entry = FindPart(theme, part);
  return entry && entry->seeThrough;
}

bool GetThemeBackgroundContentRect(HTHEME theme, int part, int state, const TRect& bounds,
                                   TRect& content) {
  const ThemePart* entry = FindPart(theme, part);
  if (!entry) return false;
  content = bounds;
  InflateRect(content, -entry->inset, -entry->inset);
  return true;
}

HRGN GetThemeBackgroundRegion(HTHEME theme, int part, int state, const TRect& rect) {
  return FindPart(theme, part) ? CreateRectRgnIndirect(rect) : nullptr;
}

bool GetThemePartSize(HTHEME theme, int part, int state, TSize& size) {
  const ThemePart* entry = FindPart(theme, part);
  if (!entry || entry->size == TSize{}) return false;
  size = entry->size;
  return true;
}

bool GetThemeColor(HTHEME theme, int part, int state, ThemeColorProperty property,
                   COLORREF& color) {
  if (!theme) return false;
  for (const ThemeColor& entry : theme->colors)
    if (entry.part == part && entry.property == property &&
        (entry.state == 0 || entry.state == state)) {
      color = FromPixel(entry.color);
      return true;
    }
  return false;
}

bool GetCurrentThemeName(ThemeName& name) {
  if (!IsThemeActive()) return false;
  name = {Utf8ToWide(System().themeFile), Utf8ToWide(System().themeColor), u"Normal"};
  return true;
}
