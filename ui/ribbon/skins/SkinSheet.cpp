#include "SkinSheet.h"

#include "BitmapPixels.h"
#include "Resources.h"
#include "TStream.h"

SkinSheet::SkinSheet(TdxGPImage image) : bitmap_(image.MakeBitmap()) {}

const PixelBuffer& SkinSheet::Pixels() {
  if (!bitmap_) {
    const auto stream = MakeOwned<TStringStream>(std::string(LoadResource(resource_)));
    bitmap_ = LoadSkinBitmap(stream.get()).MakeBitmap();
  }
  if (!pixels_.pixels) pixels_ = PixelsOf(bitmap_.get());
  return pixels_;
}

TdxGPImage LoadSkinBitmap(TStream* stream) {
  return TdxGPImage::CreateFromStream(stream);
}
