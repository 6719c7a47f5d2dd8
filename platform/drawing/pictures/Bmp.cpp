#include <algorithm>
#include <array>
#include <bit>

#include "Palette.h"
#include "PictureBytes.h"
#include "PictureFiles.h"

namespace {

constexpr std::size_t kFileHeader = 14;
constexpr std::size_t kInfoHeader = 40;

enum Compression : std::uint32_t {
  kRgb = 0,
  kRle8 = 1,
  kRle4 = 2,
  kBitFields = 3,
  kAlphaBitFields = 6
};

struct DibHeader {
  int width = 0;
  int height = 0;
  bool topDown = false;
  int bits = 0;
  std::uint32_t compression = kRgb;
  int pixelsPerMeter = 0;
  std::array<std::uint32_t, 4> masks{};  // red, green, blue, alpha
  std::vector<std::uint32_t> palette;
  std::size_t end = 0;  // where the pixels begin when nobody says otherwise
};

// Pictures from before the 40-byte header.
void ReadCoreHeader(std::string_view dib, DibHeader& header) {
  header.width = FieldAt<std::uint16_t>(dib, 4);
  header.height = FieldAt<std::uint16_t>(dib, 6);
  header.bits = FieldAt<std::uint16_t>(dib, 10);
}

void ReadInfoHeader(std::string_view dib, std::uint32_t size, DibHeader& header) {
  header.width = FieldAt<std::int32_t>(dib, 4);
  const std::int64_t height = FieldAt<std::int32_t>(dib, 8);
  header.topDown = height < 0;
  if (height < -0x7FFFFFFF) throw EInvalidGraphic("Picture is too large");
  header.height = static_cast<int>(height < 0 ? -height : height);
  header.bits = FieldAt<std::uint16_t>(dib, 14);
  header.compression = FieldAt<std::uint32_t>(dib, 16);
  header.pixelsPerMeter = std::max(FieldAt<std::int32_t>(dib, 24), 0);
  const bool alphaField = size >= 56 || header.compression == kAlphaBitFields;
  if (header.compression == kBitFields || header.compression == kAlphaBitFields) {
    for (int i = 0; i < (alphaField ? 4 : 3); ++i)
      header.masks[i] = FieldAt<std::uint32_t>(dib, kInfoHeader + 4 * i);
    if (size == kInfoHeader) header.end += alphaField ? 16 : 12;
  }
}

// As a PixelImage has them.
constexpr std::array<std::uint32_t, 4> kOwnMasks{0xFF0000, 0xFF00, 0xFF, 0xFF000000};

void SetDefaultMasks(DibHeader& header) {
  if (header.masks[0] || header.masks[1] || header.masks[2]) return;
  if (header.bits == 16)
    header.masks = {0x7C00, 0x03E0, 0x001F, 0};
  else
    header.masks = kOwnMasks;
}

DibHeader ReadHeader(std::string_view dib) {
  DibHeader header;
  const auto size = FieldAt<std::uint32_t>(dib, 0);
  const bool core = size == 12;
  if (!core && (size < kInfoHeader || size > 4096)) throw EInvalidGraphic("Bitmap is not valid");
  header.end = size;
  if (core)
    ReadCoreHeader(dib, header);
  else
    ReadInfoHeader(dib, size, header);
  if (header.bits <= 8) {
    const std::uint32_t used = core ? 0 : FieldAt<std::uint32_t>(dib, 32);
    const std::uint32_t all = header.bits >= 0 ? 1u << header.bits : 0;
    const std::uint32_t count = used == 0 || used > all ? all : used;
    const std::size_t entry = core ? 3 : 4;
    for (std::uint32_t i = 0; i < count; ++i) {
      const std::size_t at = header.end + i * entry;
      header.palette.push_back(FieldAt<std::uint16_t>(dib, at) |
                               std::uint32_t{FieldAt<std::uint8_t>(dib, at + 2)} << 16);
    }
    header.palette.resize(256);  // a pixel outside the palette is black
    header.end += count * entry;
  }
  SetDefaultMasks(header);
  return header;
}

std::size_t RowBytes(int width, int bits) {
  return (std::size_t(width) * std::size_t(bits) + 31) / 32 * 4;
}

// One colour channel of a 16- or 32-bit pixel.
class Channel {
 public:
  explicit Channel(std::uint32_t mask)
      : mask_(mask), shift_(mask ? std::countr_zero(mask) : 0), most_(mask >> shift_) {}
  std::uint32_t Of(std::uint32_t pixel) const {
    if (most_ == 255) return (pixel & mask_) >> shift_;
    if (most_ == 0) return 0;
    return static_cast<std::uint32_t>((std::uint64_t{(pixel & mask_) >> shift_} * 255 + most_ / 2) /
                                      most_);
  }

 private:
  std::uint32_t mask_;
  int shift_;
  std::uint32_t most_;
};

void ReadMaskedRows(std::string_view data, const DibHeader& header, PixelImage& image) {
  const Channel red(header.masks[0]), green(header.masks[1]), blue(header.masks[2]),
      alpha(header.masks[3]);
  const std::size_t rowBytes = RowBytes(header.width, header.bits);
  for (int y = 0; y < image.height; ++y) {
    const char* source = data.data() + rowBytes * std::size_t(y);
    std::uint32_t* row = image.Row(y);
    if (header.bits == 32 && header.masks == kOwnMasks) {
      std::memcpy(row, source, rowBytes);
      continue;
    }
    for (int x = 0; x < image.width; ++x) {
      std::uint32_t pixel = 0;
      std::memcpy(&pixel, source, std::size_t(header.bits) / 8);
      source += header.bits / 8;
      row[x] = alpha.Of(pixel) << 24 | red.Of(pixel) << 16 | green.Of(pixel) << 8 | blue.Of(pixel);
    }
  }
}

void ReadPlainRows(std::string_view data, const DibHeader& header, PixelImage& image) {
  const std::size_t rowBytes = RowBytes(header.width, header.bits);
  const int perByte = header.bits < 8 ? 8 / header.bits : 1;
  const int indexMask = (1 << std::min(header.bits, 8)) - 1;
  for (int y = 0; y < image.height; ++y) {
    const auto* source =
        reinterpret_cast<const std::uint8_t*>(data.data()) + rowBytes * std::size_t(y);
    std::uint32_t* row = image.Row(y);
    if (header.bits == 24) {
      for (int x = 0; x < image.width; ++x, source += 3)
        row[x] = source[0] | source[1] << 8 | source[2] << 16;
      continue;
    }
    for (int x = 0; x < image.width; ++x) {
      const int shift = 8 - header.bits - x % perByte * header.bits;
      row[x] = header.palette[source[x / perByte] >> shift & indexMask];
    }
  }
}

// Runs of equal and of different pixels; what they skip stays black.
void ReadRuns(std::string_view data, const DibHeader& header, PixelImage& image) {
  std::size_t at = 0;
  int x = 0;
  int y = 0;
  const auto next = [&] { return FieldAt<std::uint8_t>(data, at++); };
  const auto put = [&](int index) {
    if (x < image.width && y < image.height) image.Row(y)[x] = header.palette[index];
    ++x;
  };
  const bool nibbles = header.bits == 4;
  while (y < image.height) {
    const int count = next();
    const int value = next();
    if (count > 0) {
      for (int i = 0; i < count; ++i) put(nibbles ? (i % 2 == 0 ? value >> 4 : value & 15) : value);
    } else if (value == 0) {
      x = 0;
      ++y;
    } else if (value == 1) {
      return;
    } else if (value == 2) {
      x += next();
      y += next();
    } else {
      const std::size_t start = at;
      for (int i = 0, byte = 0; i < value; ++i) {
        if (!nibbles || i % 2 == 0) byte = next();
        put(nibbles ? (i % 2 == 0 ? byte >> 4 : byte & 15) : byte);
      }
      at += (at - start) % 2;
    }
  }
}

void TurnOver(PixelImage& image) {
  for (int top = 0, bottom = image.height - 1; top < bottom; ++top, --bottom)
    std::swap_ranges(image.Row(top), image.Row(top) + image.width, image.Row(bottom));
}

PixelImage ReadPixels(std::string_view data, const DibHeader& header) {
  CheckPictureSize(header.width, header.height, data.size());
  const bool runs = header.compression == kRle8 || header.compression == kRle4;
  const bool fields = header.compression == kBitFields || header.compression == kAlphaBitFields;
  const int bits = header.bits;
  const bool known = runs ? bits == (header.compression == kRle8 ? 8 : 4)
                          : (fields || header.compression == kRgb) &&
                                (bits == 16 || bits == 32 ||
                                 (!fields && (bits == 1 || bits == 4 || bits == 8 || bits == 24)));
  if (!known) throw EInvalidGraphic("Bitmap has an unknown format");
  if (!runs && data.size() < RowBytes(header.width, bits) * std::size_t(header.height))
    throw EInvalidGraphic("Bitmap is truncated");
  PixelImage image(header.width, header.height,
                   bits == 16 && header.masks[0] == 0x7C00 ? 15 : bits);
  image.pixelsPerMeter = header.pixelsPerMeter;
  image.namesAlpha = fields && header.masks[3];
  if (runs)
    ReadRuns(data, header, image);
  else if (bits == 16 || bits == 32)
    ReadMaskedRows(data, header, image);
  else
    ReadPlainRows(data, header, image);
  if (!header.topDown) TurnOver(image);
  return image;
}

void AppendIndexedRows(std::string& out, const PixelImage& image, Palette& palette) {
  const int bits = image.bitsPerPixel;
  const std::size_t rowBytes = RowBytes(image.width, bits);
  for (int y = image.height - 1; y >= 0; --y) {
    const std::size_t start = out.size();
    out.resize(start + rowBytes);
    for (int x = 0; x < image.width; ++x) {
      const int bit = x * bits;
      out[start + std::size_t(bit / 8)] |=
          static_cast<char>(palette.IndexOf(image.Row(y)[x]) << (8 - bits - bit % 8));
    }
  }
}

void AppendColorRows(std::string& out, const PixelImage& image) {
  const std::size_t rowBytes =
      RowBytes(image.width, image.bitsPerPixel == 15 ? 16 : image.bitsPerPixel);
  for (int y = image.height - 1; y >= 0; --y) {
    const std::size_t start = out.size();
    for (int x = 0; x < image.width; ++x) {
      const std::uint32_t pixel = image.Row(y)[x];
      const std::uint32_t red = pixel >> 16 & 255, green = pixel >> 8 & 255, blue = pixel & 255;
      if (image.bitsPerPixel == 32)
        AppendField(out, pixel);
      else if (image.bitsPerPixel == 24)
        out.append(reinterpret_cast<const char*>(&pixel), 3);
      else if (image.bitsPerPixel == 16)
        AppendField(out, static_cast<std::uint16_t>(red >> 3 << 11 | green >> 2 << 5 | blue >> 3));
      else
        AppendField(out, static_cast<std::uint16_t>(red >> 3 << 10 | green >> 3 << 5 | blue >> 3));
    }
    out.resize(start + rowBytes);
  }
}

}  // namespace

PixelImage DecodeDib(std::string_view bytes) {
  const DibHeader header = ReadHeader(bytes);
  return ReadPixels(bytes.substr(std::min(header.end, bytes.size())), header);
}

PixelImage DecodeBmp(std::string_view bytes) {
  if (!bytes.starts_with("BM")) throw EInvalidGraphic("Bitmap image is not valid");
  const auto offset = FieldAt<std::uint32_t>(bytes, 10);
  const std::string_view dib = bytes.substr(std::min(kFileHeader, bytes.size()));
  const DibHeader header = ReadHeader(dib);
  // Some programs leave the offset at 0.
  const std::size_t start = offset ? offset : kFileHeader + header.end;
  return ReadPixels(bytes.substr(std::min(start, bytes.size())), header);
}

std::string EncodeDib(const PixelImage& image) {
  const int bits = image.bitsPerPixel == 15 ? 16 : image.bitsPerPixel;
  const bool fields = image.bitsPerPixel == 16;
  std::string out;
  AppendField<std::uint32_t>(out, kInfoHeader);
  AppendField<std::int32_t>(out, image.width);
  AppendField<std::int32_t>(out, image.height);
  AppendField<std::uint16_t>(out, 1);
  AppendField<std::uint16_t>(out, static_cast<std::uint16_t>(bits));
  AppendField<std::uint32_t>(out, fields ? kBitFields : kRgb);
  AppendField<std::uint32_t>(
      out, static_cast<std::uint32_t>(RowBytes(image.width, bits) * std::size_t(image.height)));
  AppendField<std::int32_t>(out, image.pixelsPerMeter);
  AppendField<std::int32_t>(out, image.pixelsPerMeter);
  AppendField<std::uint32_t>(out, 0);  // colours used and needed: all
  AppendField<std::uint32_t>(out, 0);
  if (fields)
    for (const std::uint32_t mask : {0xF800u, 0x07E0u, 0x001Fu}) AppendField(out, mask);
  if (bits > 8) {
    AppendColorRows(out, image);
    return out;
  }
  Palette palette(image, bits);
  std::vector<std::uint32_t> colors = palette.Colors();
  colors.resize(std::size_t{1} << bits);
  for (const std::uint32_t color : colors) AppendField(out, color);
  AppendIndexedRows(out, image, palette);
  return out;
}

std::string EncodeBmp(const PixelImage& image) {
  const std::string dib = EncodeDib(image);
  const int bits = image.bitsPerPixel;
  const std::size_t extra = bits <= 8 ? 4u << bits : bits == 16 ? 12 : 0;
  std::string out = "BM";
  AppendField(out, static_cast<std::uint32_t>(kFileHeader + dib.size()));
  AppendField<std::uint32_t>(out, 0);
  AppendField(out, static_cast<std::uint32_t>(kFileHeader + kInfoHeader + extra));
  return out + dib;
}
