#include "Hatches.h"

#include "Blending.h"
#include "ColorArithmetic.h"
#include "cxGeometry.h"

void HatchDCArea(HDC dc, const TRect& area, const TcxHatch& hatch) {
  if (area.IsEmpty()) return;
  const auto bitmap = MakeOwned<TcxAlphaBitmap>(area.Width(), area.Height());
  BlitRect(bitmap->Canvas()->Handle(), dc, bitmap->FullRect(), {area.Left, area.Top});
  bitmap->SetHatch(hatch);
  DrawBitmapToDC(dc, bitmap.get(), area);
}

void DrawStripedBox(TcxCanvas* canvas, const TRect& rect, TcxStripedBoxKind kind) {
  if (rect.IsEmpty()) return;
  constexpr int kStep = 3;
  const TColor color = kind == sbGreen ? 0xA0FFA0 : 0x9090FF;
  {
    const ScopedState state(canvas);
    canvas->SetClipRegion(TcxRegion(rect), roSet);
    canvas->FillRectWithColor(rect, color);
    canvas->CanvasPen()->SetColor(DarkenColorByPercent(color, 75));
    for (int i = kStep; i < rect.Width() + rect.Height(); i += kStep) {
      canvas->MovePenTo(rect.Right - i, rect.Top);
      canvas->DrawLineTo(rect.Right, rect.Top + i);
    }
    canvas->FillBorderStrips(rect, DarkenColorByPercent(color, 50));
  }
  canvas->ExcludeRectFromClip(rect);
  const TRect shadow = RectOffsetBy(rect, 1, 1);
  canvas->FillRectWithColor(shadow, clBtnShadow);
  canvas->ExcludeRectFromClip(shadow);
}
