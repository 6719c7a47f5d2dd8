#include "Blits.h"

#include <cstring>

#include "DeviceContext.h"

namespace {

constexpr std::uint32_t kNoAlpha = 0x00FFFFFF;

// Bit (brush, source, destination) of the truth table says what becomes of such a bit.
struct TruthTable {
  explicit TruthTable(std::uint32_t operation) {
    for (int i = 0; i < 8; ++i) terms[i] = operation >> (16 + i) & 1 ? 0xFFFFFFFF : 0;
  }
  std::uint32_t operator()(std::uint32_t brush, std::uint32_t source, std::uint32_t old) const {
    const auto choose = [](std::uint32_t bits, std::uint32_t one, std::uint32_t zero) {
      return (bits & one) | (~bits & zero);
    };
    return choose(brush,
                  choose(source, choose(old, terms[7], terms[6]), choose(old, terms[5], terms[4])),
                  choose(source, choose(old, terms[3], terms[2]), choose(old, terms[1], terms[0])));
  }
  std::uint32_t terms[8];
};

bool UsesSource(std::uint32_t operation) {
  const std::uint32_t table = operation >> 16 & 0xFF;
  return (table >> 2 & 0x33) != (table & 0x33);
}

void CopyRow(std::uint32_t* to, const std::uint32_t* from, int count, std::uint32_t mask) {
  if (mask == 0xFFFFFFFF) {
    std::memmove(to, from, static_cast<std::size_t>(count) * 4);
    return;
  }
  for (int i = 0; i < count; ++i) to[i] = from[i] & mask;
}

// An area of a context's pixels; a copy when drawing would change it while it is read.
class Source {
 public:
  Source(const PixelBuffer& buffer, bool keepsAlpha)
      : buffer_(buffer), mask_(keepsAlpha ? 0xFFFFFFFF : kNoAlpha) {}

  const std::uint32_t* At(int x, int y) const {
    return buffer_.pixels + std::ptrdiff_t{y} * buffer_.stride + x;
  }
  std::uint32_t Mask() const { return mask_; }
  const PixelBuffer& Buffer() const { return buffer_; }

  void TakeCopy() {
    copy_.resize(static_cast<std::size_t>(buffer_.stride) *
                 static_cast<std::size_t>(buffer_.height));
    std::memcpy(copy_.data(), buffer_.pixels, copy_.size() * 4);
    buffer_.pixels = copy_.data();
  }

 private:
  PixelBuffer buffer_;
  std::uint32_t mask_;
  std::vector<std::uint32_t> copy_;
};

}  // namespace

bool BitBlt(HDC destination, int x, int y, int width, int height, HDC sourceHandle, int sourceX,
            int sourceY, std::uint32_t operation) {
  DeviceContext* dc = FindDC(destination);
  DeviceContext* from = UsesSource(operation) ? FindDC(sourceHandle) : dc;
  if (!dc || !from || !dc->Target() || !from->Target()) return false;

  const TPoint shift = dc->Shift();
  TRect area = Bounds(x + shift.X, y + shift.Y, width, height);
  if (!UsesSource(operation)) {
    const TruthTable combine(operation);
    PaintArea(*dc, area, [&](const PixelBuffer& to, const TRect& part) {
      for (int row = part.Top; row < part.Bottom; ++row) {
        std::uint32_t* pixels = to.pixels + std::ptrdiff_t{row} * to.stride;
        for (int i = part.Left; i < part.Right; ++i) pixels[i] = combine(0, 0, pixels[i]);
      }
    });
    return true;
  }

  // Alpha counts only where it is kept.
  Source source(from->Target()->Pixels(),
                from->Target()->KeepsAlpha() || !dc->Target()->KeepsAlpha());
  const TPoint fromShift = from->Shift();
  // From a target's pixel to the one that it is read from.
  const int dx = sourceX + fromShift.X - area.Left;
  const int dy = sourceY + fromShift.Y - area.Top;
  const TRect readable = Bounds(-dx, -dy, source.Buffer().width, source.Buffer().height);
  if (!IntersectRect(area, area, readable)) return true;

  const PixelBuffer to = dc->Target()->Pixels();
  const bool copies = operation == SRCCOPY;
  const bool shared = to.pixels == source.Buffer().pixels;
  if (shared && !(copies && dc->Visible(to).Count() == 1)) source.TakeCopy();
  const bool upwards = shared && dy < 0;

  const TruthTable combine(operation);
  PaintArea(*dc, area, [&](const PixelBuffer& to, const TRect& part) {
    const int rows = part.Height();
    for (int i = 0; i < rows; ++i) {
      const int row = upwards ? part.Bottom - 1 - i : part.Top + i;
      std::uint32_t* pixels = to.pixels + std::ptrdiff_t{row} * to.stride + part.Left;
      const std::uint32_t* old = source.At(part.Left + dx, row + dy);
      if (copies) {
        CopyRow(pixels, old, part.Width(), source.Mask());
      } else {
        for (int k = 0; k < part.Width(); ++k)
          pixels[k] = combine(0, old[k] & source.Mask(), pixels[k]);
      }
    }
  });
  return true;
}
