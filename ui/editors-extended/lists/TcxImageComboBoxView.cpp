#include "TcxImageComboBoxView.h"

#include <algorithm>

#include "DrawImageOrGlyph.h"
#include "TImageList.h"
#include "TcxImageComboBox.h"

namespace {
constexpr int kGap = 4;
}  // namespace

void TcxImageComboBoxViewData::CalculateContent(TcxCanvas* canvas,
                                                TcxCustomEditViewInfo* viewInfo) {
  Inherited::CalculateContent(canvas, viewInfo);
  PlaceImage(*static_cast<TcxImageComboBoxViewInfo*>(viewInfo));
}

void TcxImageComboBoxViewData::PlaceImage(TcxImageComboBoxViewInfo& info) {
  info.Images = Settings()->Images();
  if (!info.Images) return;
  TRect room = info.ClientRect;
  // Above the pictures of the list.
  InflateRect(room, IsInplace() ? -2 : -GetEditContentOffsets().Left, 0);
  const int width = info.Images->Width();
  const int height = info.Images->Height();
  const int spare = std::max(room.Width() - width, 0);
  const bool isRight = Settings()->ImageAlign() == iaRight;
  const int left = room.Left + (!Settings()->ShowDescriptions() ? spare / 2 : isRight ? spare : 0);
  const int top = room.Top + std::max(room.Height() - height, 0) / 2;
  info.ImageRect = {left, top, left + width, top + height};
  TRect& text = info.TextRect;
  if (spare == 0)
    text.Right = text.Left;
  else if (isRight)
    text.Right = std::max(left - kGap, text.Left);
  else
    text.Left = std::min(info.ImageRect.Right + kGap, text.Right);
}

void TcxImageComboBoxViewData::EditValueToDrawValue(TcxCanvas* canvas, const Variant& value,
                                                    TcxCustomEditViewInfo* viewInfo) {
  Inherited::EditValueToDrawValue(canvas, value, viewInfo);
  auto& info = *static_cast<TcxImageComboBoxViewInfo*>(viewInfo);
  if (!Settings()->ShowDescriptions()) info.Text.clear();
  info.ImageIndex =
      Settings()->GetItemDisplayInfo(Settings()->IndexOfValue(value), false).imageIndex;
}

void TcxImageComboBoxViewData::SetDrawText(const std::string& text,
                                           TcxCustomTextEditViewInfo* viewInfo) {
  Inherited::SetDrawText(Settings()->ShowDescriptions() ? text : std::string(), viewInfo);
  const int index = static_cast<TcxCustomImageComboBox*>(Edit)->ItemIndex();
  static_cast<TcxImageComboBoxViewInfo*>(viewInfo)->ImageIndex =
      Settings()->GetItemDisplayInfo(index, false).imageIndex;
}

TSize TcxImageComboBoxViewData::MeasureContentSize(TcxCanvas* canvas, const Variant& value,
                                                   const TcxEditSizeProperties& sizeProperties) {
  const TSize text = Inherited::MeasureContentSize(canvas, value, sizeProperties);
  const TCustomImageList* images = Settings()->Images();
  if (!images) return {text.cx + 1, text.cy};
  // A row of cells leaves a pixel above and below.
  return {text.cx + images->Width() + 5, std::max(text.cy, images->Height() + 2)};
}

void TcxImageComboBoxViewInfo::ShiftBy(int dx, int dy) {
  Inherited::ShiftBy(dx, dy);
  OffsetRect(ImageRect, dx, dy);
}

void TcxImageComboBoxViewInfo::DrawText(TcxCanvas* canvas) {
  Inherited::DrawText(canvas);
  const TcxImageSource image{.images = Images, .index = ImageIndex};
  if (!image.IsEmpty())
    DrawImageOrGlyph(canvas->CanvasHandle(), ImageRect, ClientRect, image,
                     Enabled ? imsNormal : imsDisabled);
}
