#pragma once

#include "TcxBitmap32.h"

class TCustomImageList;

// The picture of an item as it was last drawn. It serves until state, list or glyph are others.
class TdxCachedImageOptions : public TObject {
  CLASS(TdxCachedImageOptions, TObject)
 public:
  void Create() override { bitmap_ = New<TcxBitmap32>(); }
  TcxBitmap32* Bitmap() const { return bitmap_; }
  void Reset() { isCached_ = false; }
  bool IsFor(int state, const TBitmap* glyph, const TCustomImageList* images) const;
  void Keep(int state, const TBitmap* glyph, const TCustomImageList* images);

 protected:
  void Destroy() override;

 private:
  TcxBitmap32* bitmap_ = nullptr;
  const TBitmap* glyph_ = nullptr;  // compared, never used
  const TCustomImageList* images_ = nullptr;
  int state_ = 0;
  bool isCached_ = false;
};
