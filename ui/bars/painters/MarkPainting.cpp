#include <algorithm>

#include "BarDrawing.h"
#include "TdxBarControl.h"
#include "TdxBarPainter.h"
#include "ToolbarFading.h"
#include "WindowPainting.h"

// The mark at a bar's end.

TRect TdxBarPainter::GetBarMarkRect(TdxBarControl* control) {
  if (!control->IsDocked()) {
    TRect caption = GetFloatingBarCaptionRect(control);
    TRect rect = caption;
    if (control->HasCloseButton()) rect.Right -= GetCaptionButtonSize().cx + 1;
    rect.Left = std::max(rect.Right - caption.Height(), caption.Left);
    return rect;
  }
  TRect rect = control->ClientRect();
  const int size = control->Metrics().markSize;
  control->IsRealVertical() ? rect.Top = rect.Bottom - size : rect.Left = rect.Right - size;
  return rect;
}

void TdxBarPainter::InvalidateBarMark(TdxBarControl* control) {
  if (!control->HandleAllocated()) return;
  if (!control->IsDocked()) return control->RepaintNonClient();
  const TRect rect = CalcBarMarkRect(control);
  InvalidateRect(control->WindowHandle(), &rect, false);
}

void TdxBarPainter::DrawMarkWithFading(TdxBarControl* control, TcxCanvas* canvas, const TRect& rect,
                                       HBRUSH brush) {
  const HDC dc = canvas->CanvasHandle();
  if (control->MarkFading().IsFading()) {
    control->DrawBackground(dc, rect, brush);
    control->MarkFading().DrawFrame(dc, rect);
  } else {
    DrawMarkBackground(control, dc, rect, brush);
  }
  DrawMarkGlyphs(control, dc, rect);
}

void TdxBarPainter::DrawMarkGlyphs(TdxBarControl* control, HDC dc, const TRect& rect) {
  const bool isVertical = control->IsRealVertical();
  if (AllowsQuickCustomizing()) {
    const TColor color = GetMarkGlyphColor(control);
    const TPoint tip = isVertical ? TPoint{rect.Left + 5, rect.Top + 3}
                                  : TPoint{rect.Left + 3, rect.Bottom - 7 + IsMarkRectSmall(rect)};
    for (int i = 0; i < 3; ++i)
      FillRectInColor(dc,
                      isVertical ? Bounds(tip.X - i, tip.Y + i, 1, 5 - 2 * i)
                                 : Bounds(tip.X + i, tip.Y + i, 5 - 2 * i, 1),
                      color);
  }
  if (!control->IsTruncated()) return;
  for (const int position : {2, 6})
    DrawChevron(control, dc, rect, position + (isVertical ? rect.Top : rect.Left));
}

void TdxBarPainter::DrawChevron(TdxBarControl* control, HDC dc, const TRect& rect, int position) {
  const bool isVertical = control->IsRealVertical();
  const int across = IsMarkRectSmall(rect) ? 3 : 4;
  DrawChevronMark(
      dc,
      isVertical ? TPoint{rect.Right - across - 4, position} : TPoint{position, rect.Top + across},
      isVertical, GetMarkGlyphColor(control));
}
