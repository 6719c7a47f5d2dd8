#include "TcxImageView.h"

#include <algorithm>

#include "Numbers.h"
#include "PaintUnderControl.h"
#include "PictureValues.h"
#include "TcxImage.h"
#include "TextMeasuring.h"

TSize FitPicture(TSize picture, TSize room) {
  if (picture.cx <= 0 || picture.cy <= 0) return {};
  const int height = room.cx < 0 ? room.cy : MulDiv(picture.cy, room.cx, picture.cx);
  if (room.cx >= 0 && (room.cy < 0 || height <= room.cy)) return {room.cx, std::max(height, 1)};
  if (room.cy < 0) return picture;
  return {std::max(MulDiv(picture.cx, room.cy, picture.cy), 1), room.cy};
}

// --- Working it out ---

void TcxImageViewData::CalculateContent(TcxCanvas* canvas, TcxCustomEditViewInfo* viewInfo) {
  auto& info = *static_cast<TcxImageViewInfo*>(viewInfo);
  const TcxCustomImageProperties* properties = Properties();
  info.Caption = properties->Caption();
  info.Center = properties->Center();
  info.Stretch = properties->Stretch();
  info.Proportional = properties->Proportional();
  // The native border tells it by itself.
  info.ShowsFocus =
      properties->ShowFocusRect() && Focused && !IsInplace() && !info.HasNativeBorder();
  info.Scrolled = {};
  // The lines of the grid stay free.
  if (IsInplace()) InflateRect(info.ClientRect, -1, -1);
  if (!Edit || IsInplace() || info.Edit != Edit) return;
  auto* image = static_cast<TcxCustomImage*>(Edit);
  info.ClientRect = image->GetClientBounds();
  if (!info.Center && !info.Stretch) info.Scrolled = image->ScrollPosition();
}

void TcxImageViewData::EditValueToDrawValue(TcxCanvas*, const Variant& value,
                                            TcxCustomEditViewInfo* viewInfo) {
  if (!PreviewMode) static_cast<TcxImageViewInfo*>(viewInfo)->LoadValue(value, Cell);
}

TSize TcxImageViewData::MeasureContentSize(TcxCanvas*, const Variant& value,
                                           const TcxEditSizeProperties& room) {
  if (Edit && !IsInplace()) {
    const TPicture* picture = static_cast<TcxCustomImage*>(Edit)->Picture();
    return {picture->Width(), picture->Height()};
  }
  if (Edit) return {Edit->Width(), Edit->Height()};
  TcxCustomImageProperties* properties = Properties();
  const Owned<TGraphic> graphic =
      GraphicFromValue(value, properties->GetGraphicClassFor(Cell.Item, Cell.RecordIndex, false));
  if (!graphic) {
    if (value.IsText() || properties->Caption().empty()) return {0, properties->DefaultHeight};
    return TextSizeWithFont(Style()->GetPaintFont(), properties->Caption());
  }
  const TSize size{graphic->Width(), graphic->Height()};
  const bool isLarger =
      (room.Width >= 0 && size.cx > room.Width) || (room.Height >= 0 && size.cy > room.Height);
  const bool fits = properties->Stretch() || (properties->Proportional() && isLarger);
  return fits ? FitPicture(size, {room.Width, room.Height}) : size;
}

// --- Showing it ---

void TcxImageViewInfo::Destroy() {
  Free(loaded_);
}

TGraphic* TcxImageViewInfo::Graphic() const {
  TGraphic* graphic = Edit ? static_cast<TcxCustomImage*>(Edit)->Picture()->Graphic() : loaded_;
  return graphic && !graphic->IsEmpty() ? graphic : nullptr;
}

void TcxImageViewInfo::LoadValue(const Variant& value, const TcxEditCell& cell) {
  if (Edit || Variant::Same(value, loadedValue_)) return;
  const auto* properties = static_cast<TcxCustomImageProperties*>(EditProperties);
  Free(loaded_);
  loadedValue_ = value;
  loaded_ =
      GraphicFromValue(value, properties->GetGraphicClassFor(cell.Item, cell.RecordIndex, false))
          .release();
  ApplyTransparency(loaded_, properties->GraphicTransparency());
}

void TcxImageViewInfo::AssignFrom(const TcxContainerViewInfo* source) {
  Inherited::AssignFrom(source);
  const auto* other = static_cast<const TcxImageViewInfo*>(source);
  Caption = other->Caption;
  Center = other->Center;
  Stretch = other->Stretch;
  Proportional = other->Proportional;
  ShowsFocus = other->ShowsFocus;
  Scrolled = other->Scrolled;
}

TcxRegion TcxImageViewInfo::UpdateRegionFor(const TcxContainerViewInfo* source) {
  const auto* other = static_cast<const TcxImageViewInfo*>(source);
  const bool isSame = Caption == other->Caption && Center == other->Center &&
                      Stretch == other->Stretch && Proportional == other->Proportional &&
                      ShowsFocus == other->ShowsFocus && Scrolled == other->Scrolled;
  return isSame ? Inherited::UpdateRegionFor(source) : TcxRegion(Bounds);
}

TRect TcxImageViewInfo::PictureRect() const {
  TGraphic* graphic = Graphic();
  if (!graphic) return {};
  const TSize room{ClientRect.Width(), ClientRect.Height()};
  TSize size{graphic->Width(), graphic->Height()};
  const bool isLarger = size.cx > room.cx || size.cy > room.cy;
  if (Stretch || (Proportional && isLarger)) size = Proportional ? FitPicture(size, room) : room;
  if (!Center)
    return ::Bounds(ClientRect.Left - Scrolled.X, ClientRect.Top - Scrolled.Y, size.cx, size.cy);
  return ::Bounds(ClientRect.Left + (room.cx - size.cx) / 2,
                  ClientRect.Top + (room.cy - size.cy) / 2, size.cx, size.cy);
}

void TcxImageViewInfo::PaintBackground(TcxCanvas* canvas) {
  Inherited::PaintBackground(canvas);
  if (IsDying()) return;
  if (Transparent && Edit && !IsInplace) cxDrawThemeParentBackground(Edit, canvas, ClientRect);
  if (TGraphic* graphic = Graphic()) {
    const ScopedClip clip(canvas);
    canvas->IntersectClipWithRect(ClientRect);
    const HDC dc = canvas->CanvasHandle();
    const StretchMode mode = SetStretchBltMode(dc, HALFTONE);
    const ScopeExit back([&] { SetStretchBltMode(dc, mode); });
    canvas->Canvas()->StretchDraw(PictureRect(), graphic);
  } else {
    DrawCaption(canvas);
  }
  if (ShowsFocus) canvas->DrawFocusFrame(ClientRect);
}

void TcxImageViewInfo::DrawCaption(TcxCanvas* canvas) {
  if (Caption.empty()) return;
  const ScopedState state(canvas);
  canvas->SetCanvasFont(Font);
  canvas->CanvasFont()->SetColor(TextColor);
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(Caption, ClientRect, ctCenter | ctVCenter | ctSingleLine);
}
