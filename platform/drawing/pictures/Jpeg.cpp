#include <turbojpeg.h>

#include <algorithm>
#include <memory>
#include <string_view>

#include "Numbers.h"
#include "PictureBytes.h"
#include "PictureFiles.h"
#include "TurnUpright.h"

namespace {

struct Closer {
  void operator()(void* handle) const { tjDestroy(handle); }
};
using Codec = std::unique_ptr<void, Closer>;

[[noreturn]] void Fail(const Codec& codec) {
  throw EInvalidGraphic(std::string("JPEG: ") + tjGetErrorStr2(codec.get()));
}

// Some phones write a part against the rules. The library warns of it, and the picture is there. It
// calls an error behind such a warning a warning, too: only the text tells.
void CheckRead(const Codec& codec, int result) {
  if (result == 0) return;
  const std::string_view problem = tjGetErrorStr2(codec.get());
  constexpr std::string_view kWarnings[] = {"Corrupt JPEG data", "Invalid SOS parameters",
                                            "Warning"};
  const bool isWarning = std::ranges::any_of(
      kWarnings, [&](std::string_view warning) { return problem.starts_with(warning); });
  const bool isMissing = problem.find("premature end") != std::string_view::npos;
  if (!isWarning || isMissing) Fail(codec);
}

// Four inks, stored inverted as every program does.
void ReadInks(const Codec& codec, const unsigned char* data, unsigned long size,
              PixelImage& image) {
  CheckRead(codec, tjDecompress2(codec.get(), data, size,
                                 reinterpret_cast<unsigned char*>(image.pixels.data()), image.width,
                                 0, image.height, TJPF_CMYK, TJFLAG_LIMITSCANS));
  for (std::uint32_t& pixel : image.pixels) {
    const std::uint32_t black = pixel >> 24;
    const auto light = [&](int shift) { return (pixel >> shift & 255) * black / 255; };
    pixel = light(0) << 16 | light(8) << 8 | light(16);
  }
}

// The header that files begin with tells how large the picture is on paper.
constexpr double kMetersPerInch = 0.0254;
constexpr std::size_t kUnit = 13;  // 1: dots per inch, 2: per centimetre
constexpr std::size_t kDensity = 14;

int ReadPixelsPerMeter(std::string_view bytes) {
  if (bytes.size() < kDensity + 4 || bytes.substr(6, 4) != "JFIF") return 0;
  const auto byte = [&](std::size_t i) { return static_cast<std::uint8_t>(bytes[kDensity + i]); };
  const int density = byte(0) << 8 | byte(1);
  if (bytes[kUnit] == 2) return density * 100;
  return bytes[kUnit] == 1 ? Round(density / kMetersPerInch) : 0;
}

void WritePixelsPerMeter(std::string& bytes, int value) {
  const int density = std::min(Round(value * kMetersPerInch), 0xFFFF);
  if (density < 1) return;
  bytes[kUnit] = 1;
  for (const std::size_t side : {kDensity, kDensity + 2}) {
    bytes[side] = static_cast<char>(density >> 8);
    bytes[side + 1] = static_cast<char>(density);
  }
}

// As it is stored.
PixelImage ReadJpeg(std::string_view bytes) {
  const Codec codec(tjInitDecompress());
  if (!codec) throw EOutOfResources("JPEG: no memory");
  const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
  const auto size = static_cast<unsigned long>(bytes.size());
  int width = 0, height = 0, sampling = 0, space = 0;
  CheckRead(codec,
            tjDecompressHeader3(codec.get(), data, size, &width, &height, &sampling, &space));
  CheckPictureSize(width, height, bytes.size());
  PixelImage image(width, height, 24);
  image.pixelsPerMeter = ReadPixelsPerMeter(bytes);
  if (space == TJCS_CMYK || space == TJCS_YCCK) {
    ReadInks(codec, data, size, image);
    return image;
  }
  CheckRead(codec, tjDecompress2(codec.get(), data, size,
                                 reinterpret_cast<unsigned char*>(image.pixels.data()), width, 0,
                                 height, TJPF_BGRX, TJFLAG_LIMITSCANS));
  for (std::uint32_t& pixel : image.pixels) pixel &= 0x00FFFFFF;
  return image;
}

}  // namespace

PixelImage DecodeJpeg(std::string_view bytes) {
  PixelImage image = ReadJpeg(bytes);
  TurnUpright(image, bytes);
  return image;
}

std::string EncodeJpeg(const PixelImage& image, int quality) {
  const Codec codec(tjInitCompress());
  if (!codec) throw EOutOfResources("JPEG: no memory");
  unsigned char* data = nullptr;
  unsigned long size = 0;
  const int result =
      tjCompress2(codec.get(), reinterpret_cast<const unsigned char*>(image.pixels.data()),
                  image.width, 0, image.height, TJPF_BGRX, &data, &size, TJSAMP_420,
                  std::clamp(quality, 1, 100), TJFLAG_ACCURATEDCT);
  const std::unique_ptr<unsigned char, decltype(&tjFree)> end(data, &tjFree);
  if (result != 0) Fail(codec);
  std::string bytes(reinterpret_cast<const char*>(data), size);
  WritePixelsPerMeter(bytes, image.pixelsPerMeter);
  return bytes;
}
