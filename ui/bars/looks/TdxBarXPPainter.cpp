#include "TdxBarXPPainter.h"

#include "TdxBarControl.h"
#include "TdxBarSubMenuControl.h"
#include "TdxDockControl.h"
#include "ThemeManager.h"

namespace {

void Draw(TdxThemeClass themeClass, HDC dc, int part, int state, const TRect& rect) {
  DrawThemeBackground(CachedThemeHandle(themeClass), dc, part, state, rect);
}

}  // namespace

// --- Bars ---

int TdxBarXPPainter::GetGripBandSize() {
  TSize size;
  GetThemePartSize(CachedThemeHandle(tcRebar), RP_GRIPPER, 1, size);
  return size.cx + 2;
}

void TdxBarXPPainter::DrawGrip(TdxBarControl* control, HDC dc, const TRect& rect, HBRUSH) {
  if (!control->HasGrip()) return;
  const int size = GetGripBandSize();
  TRect grip = rect;
  InflateRect(grip, -2, -2);
  control->IsRealVertical() ? grip.Bottom = grip.Top + size : grip.Right = grip.Left + size;
  Draw(tcRebar, dc, control->IsRealVertical() ? RP_GRIPPERVERT : RP_GRIPPER, 1, grip);
}

void TdxBarXPPainter::FillDockBackground(TdxDockControl* dock, const BarFill& fill) {
  // All of it is one surface, whatever part of it is painted.
  const HTHEME rebar = CachedThemeHandle(tcRebar);
  TRect surface = dock->ClientRect();
  OffsetRect(surface, fill.origin.Left, fill.origin.Top);
  DrawThemeBackground(rebar, fill.dc, RP_BACKGROUND, 1, surface, &fill.rect);
}

void TdxBarXPPainter::DrawToolbarSeparator(TCustomdxBarControl* control, HDC dc, const TRect& rect,
                                           bool isHorizontal, HBRUSH brush) {
  control->DrawBackground(dc, rect, brush);
  Draw(tcToolBar, dc, isHorizontal ? TP_SEPARATORVERT : TP_SEPARATOR, 1, rect);
}

// --- Items ---

int TdxBarXPPainter::GetTextItemHeight(TcxCanvas* canvas) {
  return canvas->HeightOfText("Wg") + 8;
}

void TdxBarXPPainter::DrawButtonFace(ButtonParams params, const BarGlyphState& state,
                                     const TRect& rect) {
  const bool isDown = state.down || state.droppedDown;
  const int look = !params.Enabled ? TS_DISABLED
                   : state.pressed ? TS_PRESSED
                   : isDown        ? 5
                   : state.hot     ? TS_HOT
                                   : TS_NORMAL;
  Draw(tcToolBar, params.Dc(), TP_BUTTON, look, rect);
}

// --- Menus ---

void TdxBarXPPainter::FillSubMenuBackground(TdxBarSubMenuControl* menu, const BarFill& fill) {
  DrawThemeBackground(CachedThemeHandle(tcMenu), fill.dc, MP_POPUP, 1, menu->ClientRect(),
                      &fill.rect);
}

void TdxBarXPPainter::DrawSubMenuItemBackground(Params params, const TRect& rect) {
  if (params.DrawSelected && params.Enabled) Draw(tcMenu, params.Dc(), MP_POPUPITEM, 2, rect);
}

void TdxBarXPPainter::DrawSubMenuSeparator(TdxBarSubMenuControl*, TdxBarItemControl*,
                                           TcxCanvas* canvas, const TRect& rect) {
  Draw(tcMenu, canvas->CanvasHandle(), MP_SEPARATOR, 1, rect);
}

void TdxBarXPPainter::DrawSubItemArrow(ButtonParams params, const TRect& rect) {
  if (!params.IsInMenu()) return TdxBarPainter::DrawSubItemArrow(params, rect);
  Draw(tcMenu, params.Dc(), MP_SUBMENU, params.Enabled ? TS_NORMAL : TS_DISABLED, rect);
}

void TdxBarXPPainter::DrawCornerCheck(Params params, const BarGlyphState&, const TRect& area) {
  Draw(tcMenu, params.Dc(), MP_CHECK, params.Enabled ? TS_NORMAL : TS_DISABLED, area);
}
