#include <png.h>

#include "Guards.h"
#include "PictureBytes.h"
#include "PictureFiles.h"

PixelImage DecodePng(std::string_view bytes) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  const ScopeExit end([&] { png_image_free(&png); });
  if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()))
    throw EInvalidGraphic(std::string("PNG: ") + png.message);
  CheckPictureSize(png.width, png.height, bytes.size());
  PixelImage image(static_cast<int>(png.width), static_cast<int>(png.height));
  png.format = PNG_FORMAT_BGRA;
  if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr))
    throw EInvalidGraphic(std::string("PNG: ") + png.message);
  return image;
}

std::string EncodePng(const PixelImage& image) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(image.width);
  png.height = static_cast<png_uint_32>(image.height);
  const ScopeExit end([&] { png_image_free(&png); });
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
  return out;
}
