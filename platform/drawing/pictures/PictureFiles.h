#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "DrawTarget.h"

// A picture in memory: top row first, colours not premultiplied. Decoders make it, encoders take
// it.
struct PixelImage {
  int width = 0;
  int height = 0;
  int bitsPerPixel = 32;    // of the file: 1, 4, 8, 15, 16, 24, 32; alpha is 0 below 32
  int pixelsPerMeter = 0;   // 0: not told
  bool namesAlpha = false;  // a BMP file that says where it is; in others colours may be scaled
  std::vector<std::uint32_t> pixels;

  PixelImage() = default;
  // Every byte 0.
  PixelImage(int w, int h, int bits = 32)
      : width(w), height(h), bitsPerPixel(bits), pixels(std::size_t(w) * std::size_t(h)) {}

  std::uint32_t* Row(int y) { return pixels.data() + std::size_t(y) * std::size_t(width); }
  const std::uint32_t* Row(int y) const {
    return pixels.data() + std::size_t(y) * std::size_t(width);
  }
  // Whether any pixel has one; a picture that only device contexts drew has none.
  bool HasAlpha() const;
  PixelBuffer Buffer() { return {pixels.data(), width, height, width}; }
};

// The files that pictures are kept in. Decoders take any bytes: damaged, truncated or absurdly
// large pictures raise EInvalidGraphic before memory is spent on them.

PixelImage DecodeBmp(std::string_view bytes);
// A bitmap without its file header, as icons and the clipboard hold it.
PixelImage DecodeDib(std::string_view bytes);
// In the picture's own bits per pixel; a palette is made of its colours.
std::string EncodeBmp(const PixelImage& image);
std::string EncodeDib(const PixelImage& image);

PixelImage DecodePng(std::string_view bytes);
std::string EncodePng(const PixelImage& image);

PixelImage DecodeJpeg(std::string_view bytes);
std::string EncodeJpeg(const PixelImage& image, int quality);

// The first frame.
PixelImage DecodeGif(std::string_view bytes);

// By content: any of the above, and the first picture of an icon.
PixelImage DecodePicture(std::string_view bytes);

// Icons and cursors hold one picture in several sizes; a cursor's have hot spots.
struct IconImage {
  PixelImage image;
  TPoint hotSpot;
};
std::vector<IconImage> DecodeIcon(std::string_view bytes);
std::string EncodeIcon(const std::vector<IconImage>& images, bool cursor);

// Brings the picture down to the colours that so many bits can tell (1 to 8 bits: the most
// frequent one of each shade, 1 bit without a palette: black and white).
void ReduceColors(PixelImage& image, int bitsPerPixel);
