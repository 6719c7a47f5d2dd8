#include "TdxCachedImageOptions.h"

void TdxCachedImageOptions::Destroy() {
  Inherited::Destroy();
  Free(bitmap_);
}

bool TdxCachedImageOptions::IsFor(int state, const TBitmap* glyph,
                                  const TCustomImageList* images) const {
  return isCached_ && state == state_ && glyph == glyph_ && (glyph || images == images_) &&
         !bitmap_->IsEmpty();
}

void TdxCachedImageOptions::Keep(int state, const TBitmap* glyph, const TCustomImageList* images) {
  state_ = state;
  glyph_ = glyph;
  images_ = images;
  isCached_ = true;
}
