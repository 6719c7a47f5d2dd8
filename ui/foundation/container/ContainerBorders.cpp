#include "ContainerBorders.h"

int GetContainerBorderWidth(TcxContainerBorderStyle style) {
  constexpr int widths[] = {0, 1, 2, 2, 2, 1, 1};
  return widths[style];
}

int GetContainerBorderWidthForPainter(TcxContainerBorderStyle style, TcxPainterClass skinPainter) {
  if (!skinPainter) return GetContainerBorderWidth(style);
  return style == cbsNone ? 0 : style == cbsThick ? 2 : 1;
}

void ExtendRectByEdges(TRect& rect, int width, TcxBorders edges) {
  if (edges.Has(bLeft)) rect.Left -= width;
  if (edges.Has(bTop)) rect.Top -= width;
  if (edges.Has(bRight)) rect.Right += width;
  if (edges.Has(bBottom)) rect.Bottom += width;
}

void DeflateRectByMissingEdges(TRect& rect, int width, TcxBorders edges) {
  ExtendRectByEdges(rect, -width, cxBordersAll - edges);
}

void PaintContainerShadow(TcxCanvas* canvas, const TRect& r) {
  constexpr int width = kContainerShadowWidth;
  for (const TRect& strip : {TRect{r.Left + width, r.Bottom, r.Right, r.Bottom + width},
                             TRect{r.Right, r.Top + width, r.Right + width, r.Bottom + width}}) {
    canvas->FillRectWithColor(strip, clBtnShadow);
    canvas->ExcludeRectFromClip(strip);
  }
}
