#include "BarDrawing.h"
#include "Edges.h"
#include "Fills.h"
#include "Office11Drawing.h"
#include "SystemColors.h"
#include "TcxCanvas.h"
#include "TdxBarItemControl.h"
#include "TdxBarPainter.h"
#include "TdxBarSubMenuControl.h"

// What a menu has around its items: its border, the caption by which it is torn off, the arrows of
// a menu that is too high, the button that shows all of it.

// --- Border and caption ---

void TdxBarPainter::DrawSubMenuBorder(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) {
  FrameRect(dc, rect, GetSysColorBrush(COLOR_BTNFACE));
  DrawEdgeOf(dc, rect, BDR_RAISEDOUTER, BF_RIGHT | BF_BOTTOM);
  if (!menu->IsDetachable()) return;
  DrawEdgeOf(dc, Inside(rect), BDR_RAISEDINNER, BF_LEFT | BF_TOP | BF_RIGHT);
  FrameRect(dc, RectWithHeight(Inside(rect, 2), GetDetachCaptionHeight(menu) - 1),
            GetSysColorBrush(COLOR_BTNFACE));
  DrawDetachCaption(menu, dc, menu->DetachCaptionRect());
}

int TdxBarPainter::GetDetachCaptionHeight(TdxBarSubMenuControl* menu) {
  return (menu->BarCanvas()->HeightOfText("Qq") / 2 | 1) + 3;
}
void TdxBarPainter::DeflateDetachCaptionRect(TRect& rect) {
  InflateRect(rect, -3, -3);
}
void TdxBarPainter::DrawDetachCaption(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect) {
  FillRectInColor(dc, rect, menu->IsDetachCaptionSelected() ? clActiveCaption : clInactiveCaption);
}

// --- A menu that is higher than the screen ---

int TdxBarPainter::GetSubMenuScrollButtonHeight(TdxBarSubMenuControl* menu) {
  return menu->Metrics().textSize;
}

TRect TdxBarPainter::GetSubMenuScrollButtonRect(TdxBarSubMenuControl* menu, bool bottom) {
  TRect rect = menu->ItemsRect();
  const int height = GetSubMenuScrollButtonHeight(menu);
  bottom ? rect.Top = rect.Bottom - height : rect.Bottom = rect.Top + height;
  return rect;
}

void TdxBarPainter::DrawSubMenuScrollButton(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                            bool bottom) {
  const TRect rect = GetSubMenuScrollButtonRect(menu, bottom);
  FillSubMenuScrollButtonItem(menu, canvas, rect, bottom);
  DrawSubMenuScrollButtonFrame(menu, canvas, rect, bottom);
  DrawSubMenuScrollButtonEdge(menu, canvas, rect, bottom);
  DrawSubMenuScrollArrow(menu, canvas, rect, bottom, clBtnText);
  canvas->ExcludeRectFromClip(rect);
}

void TdxBarPainter::FillSubMenuScrollButtonItem(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                                const TRect& rect, bool) {
  menu->DrawMenuBackground(canvas->CanvasHandle(), rect);
}

void TdxBarPainter::DrawSubMenuScrollButtonEdge(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                                const TRect& rect, bool bottom) {
  if (!bottom) return;
  for (TdxBarItemControl* control : menu->ViewInfo()->ItemControls()) {
    const TRect item = control->Bounds();
    if (item.Bottom <= rect.Top || item.Top >= rect.Bottom || !control->BeginsRecentGroup())
      continue;
    FillRectInColor(canvas->CanvasHandle(), {item.Left - 1, rect.Top, item.Right + 1, rect.Top + 1},
                    control->IsNonRecent() ? clBtnShadow : clBtnHighlight);
  }
}

void TdxBarPainter::DrawSubMenuScrollArrow(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                           const TRect& rect, bool bottom, TColor color) {
  const int size = GetSubMenuScrollArrowSize(menu->Metrics().textSize);
  const int x = (rect.Left + rect.Right - 1) / 2;
  const int top = (rect.Top + rect.Bottom - size + 1) / 2;
  for (int row = 0; row < size; ++row) {
    const int reach = bottom ? size - 1 - row : row;
    FillRectInColor(canvas->CanvasHandle(), Bounds(x - reach, top + row, 2 * reach + 1, 1), color);
  }
}

// --- The button that shows all of a menu ---

void TdxBarPainter::DrawSubMenuMark(TdxBarSubMenuControl* menu, const TRect& rect, bool hot) {
  TcxCanvas* canvas = menu->BarCanvas();
  const HDC dc = canvas->CanvasHandle();
  menu->DrawMenuBackground(dc, rect);
  if (hot) DrawSubMenuMarkSelection(menu, dc, rect);
  DrawSubMenuMarkGlyph(menu, dc, rect, hot);
  canvas->ExcludeRectFromClip(rect);
}

void TdxBarPainter::DrawSubMenuMarkSelection(TdxBarSubMenuControl* menu, HDC dc,
                                             const TRect& rect) {
  DrawEdgeOf(dc, rect, BDR_RAISEDINNER);
  FillRect(dc, Inside(rect), menu->LightBrush());
}

void TdxBarPainter::DrawSubMenuMarkGlyph(TdxBarSubMenuControl* menu, HDC dc, const TRect& rect,
                                         bool hot) {
  const int size = menu->Metrics().markSize;
  const int lines = CalcSubMenuArrowHeight(size);
  const int half = lines / 2;
  const int left = (rect.Left + rect.Right - lines - 1) / 2;
  const int top = rect.Top + (size - 2 * lines) / 2;
  const TColor color = hot && IsFlat() && IsHighContrastWhite() ? clBtnFace : clBtnText;
  for (int line = 0; line < lines; ++line) {
    const int y = top + line + (line >= half ? half : 0);
    for (int x = 0; x <= 2 * half; ++x)
      FillRectInColor(dc, Bounds(left + x, y + (x <= half ? x : 2 * half - x), 1, 1), color);
  }
}

// --- The application menu ---

void TdxBarPainter::FillApplicationMenuRect(TdxBarSubMenuControl* menu, TcxCanvas* canvas,
                                            const TRect& excluded, const TRect& area) {
  const ScopedClip clip(canvas);
  canvas->ExcludeRectFromClip(excluded);
  FillSubMenuBackground(
      menu, {.dc = canvas->CanvasHandle(), .rect = area, .brush = menu->GetDownBrush()});
}

void TdxBarPainter::FillExtraPaneBackground(TCustomdxBarControl* control, const BarFill& fill) {
  PaintBackgroundRect(fill, control->GetBackgroundBitmap());
}
