#include <algorithm>
#include <array>

#include "PictureBytes.h"
#include "PictureFiles.h"

namespace {

class Reader {
 public:
  explicit Reader(std::string_view bytes) : bytes_(bytes) {}
  int Byte() { return FieldAt<std::uint8_t>(bytes_, at_++); }
  int Word() {
    const int low = Byte();
    return low | Byte() << 8;
  }
  void Skip(int count) { at_ += std::size_t(count); }
  std::vector<std::uint32_t> Palette(int flags) {
    std::vector<std::uint32_t> colors(256, 0xFF000000);
    if (!(flags & 0x80)) return colors;
    for (int i = 0; i < 2 << (flags & 7); ++i) {
      const int red = Byte(), green = Byte(), blue = Byte();
      colors[std::size_t(i)] = 0xFF000000 | std::uint32_t(red << 16 | green << 8 | blue);
    }
    return colors;
  }
  // The data of a row of blocks, each with its length before it.
  std::string Blocks() {
    std::string data;
    while (const int length = Byte()) {
      const std::size_t room = at_ < bytes_.size() ? bytes_.size() - at_ : 0;
      if (std::size_t(length) > room) throw EInvalidGraphic("Picture is truncated");
      data += bytes_.substr(at_, std::size_t(length));
      Skip(length);
    }
    return data;
  }

 private:
  std::string_view bytes_;
  std::size_t at_ = 0;
};

// Codes of growing width; each stands for an earlier text and one more colour.
std::vector<std::uint8_t> Unpack(const std::string& data, int firstBits, std::size_t count) {
  if (firstBits < 1 || firstBits > 8) throw EInvalidGraphic("GIF image is not valid");
  constexpr int kCodes = 4096;
  std::array<std::int16_t, kCodes> before;
  std::array<std::uint8_t, kCodes> last;
  std::array<std::uint8_t, kCodes> text;
  const int clear = 1 << firstBits;
  for (int i = 0; i < clear; ++i) last[std::size_t(i)] = static_cast<std::uint8_t>(i);
  std::vector<std::uint8_t> out;
  int bits = firstBits + 1, next = clear + 2, old = -1, first = 0;
  std::uint32_t buffer = 0;
  int filled = 0;
  for (const char byte : data) {
    buffer |= std::uint32_t{static_cast<std::uint8_t>(byte)} << filled;
    filled += 8;
    while (filled >= bits) {
      int code = static_cast<int>(buffer & ((1u << bits) - 1));
      buffer >>= bits;
      filled -= bits;
      if (code == clear) {
        bits = firstBits + 1;
        next = clear + 2;
        old = -1;
        continue;
      }
      if (code == clear + 1 || out.size() >= count) return out;
      if (code > next || (code == next && old < 0)) throw EInvalidGraphic("GIF image is not valid");
      const int whole = code;
      std::size_t length = 0;
      if (code == next) {
        text[length++] = static_cast<std::uint8_t>(first);
        code = old;
      }
      while (code > clear) {
        text[length++] = last[std::size_t(code)];
        code = before[std::size_t(code)];
      }
      text[length++] = last[std::size_t(code)];
      first = last[std::size_t(code)];
      out.insert(out.end(), std::reverse_iterator(text.begin() + length), text.rend());
      if (old >= 0 && next < kCodes) {
        before[std::size_t(next)] = static_cast<std::int16_t>(old);
        last[std::size_t(next)] = static_cast<std::uint8_t>(first);
        if (++next == 1 << bits && bits < 12) ++bits;
      }
      old = whole;
    }
  }
  return out;
}

// The row that comes n-th in an interlaced frame.
int InterlacedRow(int n, int height) {
  constexpr struct { int first, step; } passes[] = {{0, 8}, {4, 8}, {2, 4}, {1, 2}};
  for (const auto& pass : passes) {
    const int rows = (height - pass.first + pass.step - 1) / pass.step;
    if (n < rows) return pass.first + n * pass.step;
    n -= std::max(rows, 0);
  }
  return height - 1;
}

PixelImage ReadFrame(Reader& reader, TSize screen, std::vector<std::uint32_t> palette,
                     int transparent, std::size_t fileSize) {
  const int left = reader.Word(), top = reader.Word();
  const int width = reader.Word(), height = reader.Word();
  const int flags = reader.Byte();
  CheckPictureSize(width, height, fileSize);
  if (flags & 0x80) palette = reader.Palette(flags);
  if (transparent >= 0) palette[std::size_t(transparent)] = 0;
  const int firstBits = reader.Byte();
  const auto indexes = Unpack(reader.Blocks(), firstBits, std::size_t(width) * std::size_t(height));
  if (indexes.size() < std::size_t(width) * std::size_t(height))
    throw EInvalidGraphic("Picture is truncated");
  PixelImage image(screen.cx, screen.cy);
  for (int row = 0; row < height; ++row) {
    const int y = top + (flags & 0x40 ? InterlacedRow(row, height) : row);
    if (y >= image.height) continue;
    for (int x = 0; x < width && left + x < image.width; ++x)
      image.Row(y)[left + x] =
          palette[indexes[std::size_t(row) * std::size_t(width) + std::size_t(x)]];
  }
  return image;
}

}  // namespace

PixelImage DecodeGif(std::string_view bytes) {
  if (!bytes.starts_with("GIF8")) throw EInvalidGraphic("GIF image is not valid");
  Reader reader(bytes);
  reader.Skip(6);
  const int width = reader.Word(), height = reader.Word();
  CheckPictureSize(width, height, bytes.size());
  const int flags = reader.Byte();
  reader.Skip(2);
  const auto palette = reader.Palette(flags);
  int transparent = -1;
  for (;;) {
    const int block = reader.Byte();
    if (block == ',') return ReadFrame(reader, {width, height}, palette, transparent, bytes.size());
    if (block != '!') throw EInvalidGraphic("GIF image is not valid");
    const bool control = reader.Byte() == 0xF9;
    const std::string data = reader.Blocks();
    if (control && data.size() >= 4 && data[0] & 1)
      transparent = static_cast<std::uint8_t>(data[3]);
  }
}
