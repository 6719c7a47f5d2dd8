#include "BarDrawing.h"
#include "DrawImageOrGlyph.h"
#include "DrawText.h"
#include "TcxCanvas.h"
#include "TdxBarButton.h"
#include "TdxBarCombo.h"
#include "TdxBarContainerItem.h"
#include "TdxBarManager.h"

// How commands look in the list of the "Customize" window: by what they will be on a bar.

namespace {

constexpr int kArrowRoom = 16;

bool OpensMenu(TdxBarItem* item) {
  const auto* button = Cast<TdxBarButton>(item);
  return button ? button->IsDropDown()
                : Is<TCustomdxBarSubItem>(item) && !Is<TCustomdxBarContainerItem>(item);
}

void DrawArrow(HDC dc, const TRect& rect, bool pointsDown, TColor color) {
  DrawItemArrow({.dc = dc, .rect = rect, .pointsDown = pointsDown, .color = color, .flat = true});
}

// An empty field at the row's end; answers what it leaves.
TRect DrawField(HDC dc, const TRect& row, bool hasArrow) {
  constexpr int kWidth = 80, kMargin = 3;
  const TRect field{row.Right - kWidth, row.Top + kMargin, row.Right - kMargin,
                    row.Bottom - kMargin};
  FillRectInColor(dc, field, clWindow);
  FrameRectInColor(dc, field, clBtnShadow);
  if (hasArrow)
    DrawArrow(dc, {field.Right - kArrowRoom, field.Top, field.Right, field.Bottom}, true,
              clWindowText);
  return {row.Left, row.Top, field.Left, row.Bottom};
}

}  // namespace

void TdxBarItem::DrawCustomizingItem(TcxCanvas* canvas, const TRect& rect, bool selected) {
  constexpr int kMargin = 4, kGap = 5;
  const HDC dc = canvas->CanvasHandle();
  const TColor color = canvas->CanvasFont()->Color();
  canvas->Canvas()->FillRect(rect);
  TRect picture = rect;
  picture.Right = picture.Left + rect.Height();
  InflateRect(picture, -kMargin, -kMargin);
  DrawCustomizingImage(canvas, picture, selected);

  TRect text{picture.Right + kMargin + kGap, rect.Top, rect.Right, rect.Bottom};
  if (Is<TdxBarWindowItem>(this)) {
    text = DrawField(dc, text, Is<TCustomdxBarCombo>(this));
  } else if (OpensMenu(this)) {
    text.Right -= kArrowRoom;
    DrawArrow(dc, {text.Right, rect.Top, rect.Right, rect.Bottom}, false, color);
  }
  canvas->CanvasBrush()->SetStyle(bsClear);
  DrawText(dc, GetPlainCaption(), text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

void TdxBarItem::DrawCustomizingImage(TcxCanvas* canvas, const TRect& rect, bool) {
  const TcxImageSource image{Glyph(), BarManager()->ImageOptions()->Images(), ImageIndex()};
  if (!image.IsEmpty()) DrawImageOrGlyph(canvas->CanvasHandle(), rect, rect, image, imsNormal);
}
