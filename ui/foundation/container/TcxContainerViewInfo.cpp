#include "TcxContainerViewInfo.h"

#include "ContainerBorders.h"
#include "TcxContainerStyle.h"
#include "cxGeometry.h"

bool TcxContainerViewInfo::TakeSkinPainter(const TcxContainerStyle* style) {
  SkinPainter = style->LookAndFeel()->SkinPainter();
  return static_cast<bool>(SkinPainter);
}

void TcxContainerViewInfo::ShiftBy(int dx, int dy) {
  for (TRect* rect : {&BorderRect, &Bounds, &ClientRect}) OffsetRect(*rect, dx, dy);
}

void TcxContainerViewInfo::PaintBackground(TcxCanvas* canvas) {
  if (NativeStyle) return PaintNativeBackground(canvas);
  const TRect outer = RectInflatedBy(BorderRect, BorderWidth, BorderWidth);
  if (Shadow) {
    TRect casting = outer;
    if (!Edges.Has(bRight)) casting.Right = BorderRect.Right;
    if (!Edges.Has(bBottom)) casting.Bottom = BorderRect.Bottom;
    PaintContainerShadow(canvas, casting);
  }
  DrawBorder(canvas, outer);
  canvas->FillRectWithColor(BorderRect, BackgroundColor);
}

// The theme's field shows by its border where the mouse and the focus are, the focus also when the
// text cannot be changed.
void TcxContainerViewInfo::PaintNativeBackground(TcxCanvas* canvas) {
  if (BorderStyle == cbsNone) return canvas->FillRectWithColor(Bounds, BackgroundColor);
  const int state = ContainerState.Has(cxcsActive) ? int{ETS_FOCUSED} : NativeState;
  DrawThemeField(canvas->CanvasHandle(), state, Bounds, ColorToRGB(BackgroundColor));
}

void TcxContainerViewInfo::DrawBorder(TcxCanvas* canvas, TRect rect) {
  const TcxContainerBorderStyle style = BorderStyleToDraw();
  if (SkinPainter || style == cbsSingle || style == cbsThick) {
    canvas->FillBorderStrips(rect, BorderColor, BorderWidth);
  } else if (style == cbsFlat || style == cbs3D) {
    canvas->Draw3DEdge(rect, true, true, Edges);
    InflateRect(rect, -1, -1);
    if (style == cbsFlat)
      canvas->FillBorderStrips(rect, clBtnFace);
    else
      canvas->DrawTwoColorBorders(rect, cl3DDkShadow, cl3DLight, Edges);
  }
}
