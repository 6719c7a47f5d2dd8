#include "TcxImageInfo.h"

#include "Published.h"

std::span<const Published> TcxImageInfoItem::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(Image),
      MEMBER(Mask),
      PROPERTY(MaskColor).Names(kColorNames).Default(clNone),
  };
  return items;
}

void TcxImageInfoItem::Create(TCollection* collection) {
  image_ = New<TcxBitmap>();
  mask_ = New<TcxBitmap>();
  Inherited::Create(collection);
}

void TcxImageInfoItem::FreeParts() {
  Free(image_);
  Free(mask_);
}
