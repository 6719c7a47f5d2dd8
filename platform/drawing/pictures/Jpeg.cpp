#include <turbojpeg.h>

#include <memory>

#include "Guards.h"
#include "PictureBytes.h"
#include "PictureFiles.h"

namespace {

struct Closer {
  void operator()(void* handle) const { tjDestroy(handle); }
};
using Codec = std::unique_ptr<void, Closer>;

[[noreturn]] void Fail(const Codec& codec) {
  throw EInvalidGraphic(std::string("JPEG: ") + tjGetErrorStr2(codec.get()));
}

// Four inks, stored inverted as every program does.
void ReadInks(const Codec& codec, const unsigned char* data, unsigned long size,
              PixelImage& image) {
  if (tjDecompress2(codec.get(), data, size, reinterpret_cast<unsigned char*>(image.pixels.data()),
                    image.width, 0, image.height, TJPF_CMYK, TJFLAG_LIMITSCANS) != 0)
    Fail(codec);
  for (std::uint32_t& pixel : image.pixels) {
    const std::uint32_t black = pixel >> 24;
    const auto light = [&](int shift) { return (pixel >> shift & 255) * black / 255; };
    pixel = light(0) << 16 | light(8) << 8 | light(16);
  }
}

}  // namespace

PixelImage DecodeJpeg(std::string_view bytes) {
  const Codec codec(tjInitDecompress());
  if (!codec) throw EOutOfResources("JPEG: no memory");
  const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
  const auto size = static_cast<unsigned long>(bytes.size());
  int width = 0, height = 0, sampling = 0, space = 0;
  if (tjDecompressHeader3(codec.get(), data, size, &width, &height, &sampling, &space) != 0)
    Fail(codec);
  CheckPictureSize(width, height, bytes.size());
  PixelImage image(width, height, 24);
  if (space == TJCS_CMYK || space == TJCS_YCCK) {
    ReadInks(codec, data, size, image);
    return image;
  }
  if (tjDecompress2(codec.get(), data, size, reinterpret_cast<unsigned char*>(image.pixels.data()),
                    width, 0, height, TJPF_BGRX, TJFLAG_LIMITSCANS) != 0)
    Fail(codec);
  for (std::uint32_t& pixel : image.pixels) pixel &= 0x00FFFFFF;
  return image;
}

std::string EncodeJpeg(const PixelImage& image, int quality) {
  const Codec codec(tjInitCompress());
  if (!codec) throw EOutOfResources("JPEG: no memory");
  unsigned char* data = nullptr;
  const ScopeExit end([&] { tjFree(data); });
  unsigned long size = 0;
  if (tjCompress2(codec.get(), reinterpret_cast<const unsigned char*>(image.pixels.data()),
                  image.width, 0, image.height, TJPF_BGRX, &data, &size, TJSAMP_420,
                  std::clamp(quality, 1, 100), TJFLAG_ACCURATEDCT) != 0)
    Fail(codec);
  return std::string(reinterpret_cast<const char*>(data), size);
}
