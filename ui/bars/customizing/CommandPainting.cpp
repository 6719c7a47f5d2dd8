#include "BarDrawing.h"
#include "DrawImageOrGlyph.h"
#include "DrawText.h"
#include "TcxCanvas.h"
#include "TdxBarEdit.h"
#include "TdxBarItem.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"

// How commands look in the list of the "Customize" window.

void TdxBarItem::DrawCustomizingItem(TcxCanvas* canvas, const TRect& rect, bool) {
  constexpr int kArrowRoom = 13, kGap = 5, kMargin = 4;
  canvas->Canvas()->FillRect(rect);
  TRect picture = rect;
  picture.Right = picture.Left + rect.Height();
  InflateRect(picture, -kMargin, -kMargin);
  DrawCustomizingImage(canvas, picture, false);

  TRect text = rect;
  text.Left = picture.Right + kMargin + kGap;
  text.Right -= kArrowRoom;
  canvas->CanvasBrush()->SetStyle(bsClear);
  const HDC dc = canvas->CanvasHandle();
  DrawText(dc, GetPlainCaption(), text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
}

void TdxBarItem::DrawCustomizingImage(TcxCanvas* canvas, const TRect& rect, bool) {
  const TcxImageSource image{Glyph(), BarManager()->ImageOptions()->Images(), ImageIndex()};
  if (!image.IsEmpty())
    DrawImageOrGlyph(canvas->CanvasHandle(), rect, rect, image, imsNormal);
}
