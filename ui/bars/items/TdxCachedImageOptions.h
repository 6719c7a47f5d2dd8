#pragma once

#include "DrawImageOrGlyph.h"
#include "TcxAlphaBitmap.h"

// The picture of an item as it was last drawn, which costs more than all else on a toolbar.
class TdxCachedImageOptions : public TObject {
  CLASS(TdxCachedImageOptions, TObject)
 public:
  struct Key {
    TcxImageSource image;
    TcxImageState state = imsNormal;
    TSize size;
  };

  void Create() override { bitmap_ = New<TcxAlphaBitmap>(); }
  // With its alpha; drawn when it is another one than last time.
  TcxAlphaBitmap* Get(const Key& key, const TcxImageOptions& options);
  // Some item, link or list of pictures has another one, or the colours changed.
  static void ForgetAll() { ++changes_; }

 protected:
  void FreeParts() override;

 private:
  static inline int changes_ = 0;
  TcxAlphaBitmap* bitmap_ = nullptr;
  Key key_;
  TcxImageOptions options_;
  int seenChanges_ = -1;
};
