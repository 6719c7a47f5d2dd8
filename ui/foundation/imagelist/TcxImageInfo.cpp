#include "TcxImageInfo.h"

#include "Published.h"

std::span<const Published> TcxImageInfoItem::PublishedItems() {
  static constexpr Published items[] = {
      Property<&TcxImageInfoItem::Image>("Image"),
      Property<&TcxImageInfoItem::Mask>("Mask"),
      Property<&TcxImageInfoItem::MaskColor, &TcxImageInfoItem::SetMaskColor>("MaskColor")
          .Names(kColorNames)
          .Default(clNone),
  };
  return items;
}

void TcxImageInfoItem::Create(TCollection* collection) {
  image_ = New<TcxBitmap>();
  mask_ = New<TcxBitmap>();
  Inherited::Create(collection);
}

void TcxImageInfoItem::Destroy() {
  Inherited::Destroy();
  Free(image_);
  Free(mask_);
}
