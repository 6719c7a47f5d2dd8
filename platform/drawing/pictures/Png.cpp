#include <png.h>
#include <zlib.h>

#include <memory>

#include "PictureBytes.h"
#include "PictureFiles.h"

namespace {

// No guard of the library's: threads convert pictures, too.
using PngEnd = std::unique_ptr<png_image, decltype(&png_image_free)>;

constexpr std::string_view kSignature = "\x89PNG\r\n\x1A\n";
constexpr std::size_t kFrame = 12;            // of a chunk: its length, name and checksum
constexpr std::size_t kHeader = kFrame + 13;  // the first chunk

void AppendNumber(std::string& out, std::uint32_t value) {
  for (int shift = 24; shift >= 0; shift -= 8) out += static_cast<char>(value >> shift);
}
std::uint32_t NumberAt(std::string_view bytes, std::size_t place) {
  return __builtin_bswap32(FieldAt<std::uint32_t>(bytes, place));
}

// The library's short way through a file passes over how large the picture is on paper.
std::string SizeOnPaper(int pixelsPerMeter) {
  std::string data = "pHYs";
  for (int side = 0; side < 2; ++side)
    AppendNumber(data, static_cast<std::uint32_t>(pixelsPerMeter));
  data += '\1';  // in metres
  std::string chunk;
  AppendNumber(chunk, static_cast<std::uint32_t>(data.size() - 4));
  chunk += data;
  AppendNumber(chunk, static_cast<std::uint32_t>(
                          crc32_z(0, reinterpret_cast<const Bytef*>(data.data()), data.size())));
  return chunk;
}

int ReadSizeOnPaper(std::string_view bytes) {
  std::size_t place = kSignature.size();
  while (bytes.size() >= place + kFrame) {
    const std::string_view name = bytes.substr(place + 4, 4);
    if (name == "IDAT") return 0;
    if (name == "pHYs" && FieldAt<char>(bytes, place + 16) == 1)
      return static_cast<int>(std::min(NumberAt(bytes, place + 8), 0x7FFFFFFFu));
    place += kFrame + NumberAt(bytes, place);
  }
  return 0;
}

}  // namespace

PixelImage DecodePng(std::string_view bytes) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  const PngEnd end(&png, &png_image_free);
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()))
    throw EInvalidGraphic(std::string("PNG: ") + png.message);
  CheckPictureSize(png.width, png.height, bytes.size());
  png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;  // else they count as linear light, and are too bright
  PixelImage image(static_cast<int>(png.width), static_cast<int>(png.height));
  png.format = PNG_FORMAT_BGRA;
  if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr))
    throw EInvalidGraphic(std::string("PNG: ") + png.message);
  image.pixelsPerMeter = ReadSizeOnPaper(bytes);
  return image;
}

std::string EncodePng(const PixelImage& image) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(image.width);
  png.height = static_cast<png_uint_32>(image.height);
  const PngEnd end(&png, &png_image_free);
  std::vector<std::uint32_t> opaque;
  const std::uint32_t* pixels = image.pixels.data();
  if (image.bitsPerPixel < 32) {
    opaque = image.pixels;
    for (std::uint32_t& pixel : opaque) pixel |= 0xFF000000;
    pixels = opaque.data();
  }
  png.format = PNG_FORMAT_BGRA;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
  std::string out(size, '\0');
  if (!png_image_write_to_memory(&png, out.data(), &size, 0, pixels, 0, nullptr))
    throw EInvalidGraphic(std::string("PNG: ") + png.message);
  out.resize(size);
  if (image.pixelsPerMeter > 0)
    out.insert(kSignature.size() + kHeader, SizeOnPaper(image.pixelsPerMeter));
  return out;
}
