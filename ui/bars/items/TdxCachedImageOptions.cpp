#include "TdxCachedImageOptions.h"

#include <tuple>

namespace {

auto AllOf(const TdxCachedImageOptions::Key& key, const TcxImageOptions& options) {
  return std::tuple(key.image.glyph, key.image.images, key.image.index, key.state, key.size.cx,
                    key.size.cy, options.smooth, options.transparentColor,
                    options.useGlyphTransparentColor);
}

}  // namespace

void TdxCachedImageOptions::FreeParts() {
  Free(bitmap_);
}

TcxAlphaBitmap* TdxCachedImageOptions::Get(const Key& key, const TcxImageOptions& options) {
  if (seenChanges_ == changes_ && AllOf(key, options) == AllOf(key_, options_)) return bitmap_;
  bitmap_->Resize(key.size.cx, key.size.cy);
  bitmap_->Clear();
  const TRect all = bitmap_->FullRect();
  DrawImageOrGlyph(bitmap_->Canvas()->Handle(), all, all, key.image, key.state, options);
  key_ = key;
  options_ = options;
  seenChanges_ = changes_;
  return bitmap_;
}
