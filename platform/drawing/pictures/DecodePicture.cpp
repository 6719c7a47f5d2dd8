#include <algorithm>

#include "Exception.h"
#include "PictureFiles.h"

bool PixelImage::HasAlpha() const {
  return std::any_of(pixels.begin(), pixels.end(),
                     [](std::uint32_t pixel) { return pixel >> 24 != 0; });
}

PixelImage DecodePicture(std::string_view bytes) {
  if (bytes.starts_with("BM")) return DecodeBmp(bytes);
  if (bytes.starts_with("\x89PNG")) return DecodePng(bytes);
  if (bytes.starts_with("\xFF\xD8")) return DecodeJpeg(bytes);
  if (bytes.starts_with("GIF8")) return DecodeGif(bytes);
  if (bytes.starts_with(std::string_view("\0\0\1\0", 4))) return DecodeIcon(bytes).front().image;
  throw EInvalidGraphic("Unknown picture format");
}
