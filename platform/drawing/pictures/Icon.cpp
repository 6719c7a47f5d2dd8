#include <algorithm>

#include "PictureBytes.h"
#include "PictureFiles.h"

namespace {

constexpr std::size_t kDirectory = 6;
constexpr std::size_t kEntry = 16;
constexpr std::string_view kPngStart = "\x89PNG";

// A bitmap of twice the height: the colours, and below them the mask, where 1 is transparent.
PixelImage DecodeMasked(std::string_view bytes) {
  const auto bits = FieldAt<std::uint16_t>(bytes, 14);
  const auto doubled = FieldAt<std::int32_t>(bytes, 8);
  const auto width = FieldAt<std::int32_t>(bytes, 4);
  if (doubled < 2 || FieldAt<std::uint32_t>(bytes, 0) != 40)
    throw EInvalidGraphic("Icon image is not valid");
  CheckPictureSize(width, doubled / 2, bytes.size());
  std::string colors(bytes);
  const std::int32_t height = doubled / 2;
  std::memcpy(colors.data() + 8, &height, sizeof height);
  PixelImage image = DecodeDib(colors);
  if (bits == 32 && image.HasAlpha()) return image;

  const std::size_t maskRow = (std::size_t(width) + 31) / 32 * 4;
  const std::size_t maskSize = maskRow * std::size_t(height);
  const std::size_t colorRow = (std::size_t(width) * bits + 31) / 32 * 4;
  const std::size_t used = FieldAt<std::uint32_t>(bytes, 32);
  const std::size_t entries = bits > 8 ? 0 : used && used < (1u << bits) ? used : 1u << bits;
  const std::size_t mask = 40 + entries * 4 + colorRow * std::size_t(height);
  if (bytes.size() < mask + maskSize) throw EInvalidGraphic("Picture is truncated");
  for (int y = 0; y < height; ++y) {
    const char* row = bytes.data() + mask + maskRow * std::size_t(height - 1 - y);
    for (int x = 0; x < width; ++x) {
      const bool transparent = row[x / 8] >> (7 - x % 8) & 1;
      std::uint32_t& pixel = image.Row(y)[x];
      pixel = transparent ? 0 : pixel | 0xFF000000;
    }
  }
  image.bitsPerPixel = 32;
  return image;
}

std::string EncodeMasked(const PixelImage& image) {
  std::string out = EncodeDib(image);
  const std::int32_t doubled = image.height * 2;
  std::memcpy(out.data() + 8, &doubled, sizeof doubled);
  for (int y = image.height - 1; y >= 0; --y) {
    const std::size_t start = out.size();
    out.resize(start + (std::size_t(image.width) + 31) / 32 * 4);
    for (int x = 0; x < image.width; ++x)
      if (image.Row(y)[x] >> 24 == 0) out[start + std::size_t(x / 8)] |= char(0x80 >> x % 8);
  }
  return out;
}

}  // namespace

std::vector<IconImage> DecodeIcon(std::string_view bytes) {
  const auto type = FieldAt<std::uint16_t>(bytes, 2);
  const int count = FieldAt<std::uint16_t>(bytes, 4);
  if (FieldAt<std::uint16_t>(bytes, 0) != 0 || (type != 1 && type != 2) || count == 0)
    throw EInvalidGraphic("Icon image is not valid");
  std::vector<IconImage> images;
  std::size_t left = bytes.size();  // entries that share bytes could add up to any size
  for (int i = 0; i < count; ++i) {
    const std::size_t entry = kDirectory + std::size_t(i) * kEntry;
    const std::size_t size = FieldAt<std::uint32_t>(bytes, entry + 8);
    const std::size_t offset = FieldAt<std::uint32_t>(bytes, entry + 12);
    if (size > left || offset > bytes.size() || size > bytes.size() - offset)
      throw EInvalidGraphic("Picture is truncated");
    left -= size;
    const std::string_view data = bytes.substr(offset, size);
    IconImage icon;
    icon.image = data.starts_with(kPngStart) ? DecodePng(data) : DecodeMasked(data);
    if (type == 2)
      icon.hotSpot = {FieldAt<std::uint16_t>(bytes, entry + 4),
                      FieldAt<std::uint16_t>(bytes, entry + 6)};
    images.push_back(std::move(icon));
  }
  return images;
}

std::string EncodeIcon(const std::vector<IconImage>& images, bool cursor) {
  std::string out, pictures;
  AppendField<std::uint16_t>(out, 0);
  AppendField<std::uint16_t>(out, cursor ? 2 : 1);
  AppendField(out, static_cast<std::uint16_t>(images.size()));
  for (const IconImage& icon : images) {
    const PixelImage& image = icon.image;
    // Sides of 256 and more are written as 0; such pictures are kept as PNG.
    const bool large = image.width > 255 || image.height > 255;
    const std::string data = large ? EncodePng(image) : EncodeMasked(image);
    AppendField(out, static_cast<std::uint8_t>(image.width > 255 ? 0 : image.width));
    AppendField(out, static_cast<std::uint8_t>(image.height > 255 ? 0 : image.height));
    AppendField<std::uint16_t>(out, 0);
    AppendField(out, static_cast<std::uint16_t>(cursor ? icon.hotSpot.X : 1));
    AppendField(out, static_cast<std::uint16_t>(cursor ? icon.hotSpot.Y : 32));
    AppendField(out, static_cast<std::uint32_t>(data.size()));
    AppendField(out,
                static_cast<std::uint32_t>(kDirectory + images.size() * kEntry + pictures.size()));
    pictures += data;
  }
  return out + pictures;
}
