#pragma once

#include "TdxGPImage.h"

// A picture that the parts of skins are cut from. One of the program's own is decoded when a part
// of it is first drawn.
class SkinSheet {
 public:
  explicit SkinSheet(std::string resource) : resource_(std::move(resource)) {}
  explicit SkinSheet(TdxGPImage image);

  // Raises when the program has no such picture.
  const PixelBuffer& Pixels();

 private:
  std::string resource_;
  Owned<TBitmap> bitmap_;
  PixelBuffer pixels_;
};

// None without GDI+.
TdxGPImage LoadSkinBitmap(TStream* stream);
