#include "BarBrushes.h"
#include "BarDrawing.h"
#include "DrawImageOrGlyph.h"
#include "DrawText.h"
#include "Fills.h"
#include "Gradients.h"
#include "Office11Colors.h"
#include "Office11Drawing.h"
#include "TcxCanvas.h"
#include "TdxBarButton.h"
#include "TdxBarCombo.h"
#include "TdxBarContainerItem.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"

// How commands look in the list of the "Customize" window: by what they will be on a bar.

namespace {

constexpr int kArrowRoom = 16;

// The ground of a row, with the band for pictures, as menus have it; answers the text's colour.
TColor DrawGround(TcxCanvas* canvas, TdxBarManager* manager, const TRect& row, bool selected) {
  const HDC dc = canvas->CanvasHandle();
  const TRect band = RectWithWidth(row, row.Height());
  const auto office = [](int entry) { return Office11Colors()[static_cast<std::size_t>(entry)]; };
  switch (manager->PainterKind()) {
    case 2:
      FillRectInColor(dc, row, clWindow);
      selected ? void(FillRect(dc, row, manager->Brushes().Get(bbrFlatHot)))
               : FillRectInColor(dc, band, clBtnFace);
      if (selected) manager->DefaultPainter()->FrameSelectedRect(dc, row);
      return clBtnText;
    case 4:
    case 5:
      FillRectInColor(dc, row, office(selected ? ocSelected : ocMenu));
      if (selected)
        FrameOffice11SelectedRect(dc, row);
      else
        FillBandedGradientRect(dc, band, office(ocMenuBand1), office(ocMenuBand2), true);
      return office(ocText);
    default:
      canvas->Canvas()->FillRect(row);
      return canvas->CanvasFont()->Color();
  }
}

// On a bar its links stand in its place.
bool IsReplaced(TdxBarItem* item) {
  auto* container = Cast<TCustomdxBarContainerItem>(item);
  return container && container->CanPopulate();
}

bool OpensMenu(TdxBarItem* item) {
  const auto* button = Cast<TdxBarButton>(item);
  return button ? button->IsDropDown() : Is<TCustomdxBarSubItem>(item) && !IsReplaced(item);
}

void DrawArrow(TdxBarItem* item, HDC dc, const TRect& rect, bool pointsDown, TColor color) {
  item->BarManager()->DefaultPainter()->DrawArrow({.dc = dc,
                                                   .rect = rect,
                                                   .pointsDown = pointsDown,
                                                   .color = color,
                                                   .size = pointsDown ? 3 : 4,
                                                   .flat = true});
}

// The item's field behind its caption, if there is room; answers what it leaves.
TRect DrawField(TcxCanvas* canvas, TdxBarItem* item, const TRect& row) {
  constexpr int kGap = 8, kMargin = 3, kLeast = 30;
  const HDC dc = canvas->CanvasHandle();
  const TRect field{row.Left + canvas->MeasureTextSize(item->GetPlainCaption()).cx + kGap,
                    row.Top + kMargin, row.Right - kMargin, row.Bottom - kMargin};
  if (field.Width() < kLeast) return row;
  FillRectInColor(dc, field, clWindow);
  FrameRectInColor(dc, field, clBtnShadow);
  TRect entry = Inside(field);
  if (Is<TCustomdxBarCombo>(item)) {
    entry.Right = field.Right - kArrowRoom;
    DrawArrow(item, dc, {entry.Right, field.Top, field.Right, field.Bottom}, true, clWindowText);
  }
  item->BarManager()->DefaultPainter()->DrawCustomizingItemEntry(item, canvas, entry);
  return {row.Left, row.Top, field.Left, row.Bottom};
}

}  // namespace

void TdxBarItem::DrawCustomizingItem(TcxCanvas* canvas, const TRect& rect, bool selected) {
  constexpr int kMargin = 4, kGap = 5;
  const HDC dc = canvas->CanvasHandle();
  const TColor color = DrawGround(canvas, BarManager(), rect, selected);
  canvas->CanvasFont()->SetColor(color);
  const TRect picture = Inside(RectWithWidth(rect, rect.Height()), kMargin);
  DrawCustomizingImage(canvas, picture, selected);

  TRect text{picture.Right + kMargin + kGap, rect.Top, rect.Right, rect.Bottom};
  if (Is<TdxBarWindowItem>(this)) {
    text = DrawField(canvas, this, text);
  } else if (OpensMenu(this)) {
    text.Right -= kArrowRoom;
    DrawArrow(this, dc, {text.Right, rect.Top, rect.Right, rect.Bottom}, false, color);
  }
  canvas->CanvasBrush()->SetStyle(bsClear);
  const std::string caption = GetPlainCaption();
  DrawText(canvas->CanvasHandle(), IsReplaced(this) ? "(" + caption + ")" : caption, text,
           DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_END_ELLIPSIS);
}

void TdxBarItem::DrawCustomizingImage(TcxCanvas* canvas, const TRect& rect, bool) {
  const TcxImageSource image{Glyph(), BarManager()->ImageOptions()->Images(), ImageIndex()};
  if (!image.IsEmpty()) DrawImageOrGlyph(canvas->CanvasHandle(), rect, rect, image, imsNormal);
}
