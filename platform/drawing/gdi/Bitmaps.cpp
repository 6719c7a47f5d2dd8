#include "Bitmaps.h"

#include <algorithm>
#include <cstdlib>

#include "DeviceContext.h"

namespace {

constexpr std::int64_t kMostPixels = std::int64_t{1} << 28;

// A bitmap of depth 1 turns what is brighter than the middle white.
std::uint32_t ToBlackOrWhite(std::uint32_t pixel) {
  const std::uint32_t sum = (pixel >> 16 & 0xFF) + (pixel >> 8 & 0xFF) + (pixel & 0xFF);
  return sum >= 3 * 128 ? 0x00FFFFFF : 0;
}

// Calls copy(bitmap row, array row, count) for the rows that both have.
template <class Pixel, class Copy>
int ForRows(const GdiBitmap& bitmap, int startRow, int rows, Pixel* pixels,
            const BITMAPINFOHEADER& layout, Copy copy) {
  const bool topDown = layout.biHeight < 0;
  const int count = std::min({rows, bitmap.height - startRow, std::abs(layout.biHeight)});
  const int width = std::min(bitmap.width, layout.biWidth);
  if (startRow < 0 || count <= 0 || width <= 0) return 0;
  for (int i = 0; i < count; ++i) {
    const int y = bitmap.height - 1 - startRow - i;
    const int line = topDown ? count - 1 - i : i;
    copy(y, pixels + std::ptrdiff_t{line} * layout.biWidth, width);
  }
  return count;
}

}  // namespace

void GdiBitmap::Changed(const TRect& area) {
  if (depth != 1) return;
  for (int y = area.Top; y < area.Bottom; ++y) {
    std::uint32_t* row = memory.data() + std::ptrdiff_t{y} * width;
    for (int x = area.Left; x < area.Right; ++x) row[x] = ToBlackOrWhite(row[x]);
  }
}

HBITMAP CreateBitmap(int width, int height, int depth) {
  if (width < 0 || height < 0 || std::int64_t{width} * height > kMostPixels) return nullptr;
  auto* bitmap = new GdiBitmap;
  bitmap->width = width;
  bitmap->height = height;
  bitmap->depth = depth;
  bitmap->memory.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
  return AddObject(bitmap);
}

HBITMAP CreateCompatibleBitmap(HDC, int width, int height) {
  return CreateBitmap(width, height);
}

HBITMAP CreateBitmapFromBits(int width, int height, std::span<const std::uint8_t> bits) {
  const HBITMAP handle = CreateBitmap(width, height, 1);
  const PixelBuffer to = GetBitmapPixels(handle);
  const std::size_t rowBytes = static_cast<std::size_t>(width + 15) / 16 * 2;
  for (int y = 0; y < to.height; ++y)
    for (int x = 0; x < to.width; ++x) {
      const std::size_t byte =
          static_cast<std::size_t>(y) * rowBytes + static_cast<std::size_t>(x / 8);
      if (byte < bits.size() && bits[byte] & 0x80 >> x % 8) to.pixels[y * to.stride + x] = 0xFFFFFF;
    }
  return handle;
}

HBITMAP CopyBitmap(HBITMAP handle) {
  const GdiBitmap* from = FindObject(handle);
  if (!from) return nullptr;
  const HBITMAP copy = CreateBitmap(from->width, from->height, from->depth);
  FindObject(copy)->memory = from->memory;
  FindObject(copy)->alpha = from->alpha;
  return copy;
}

void SetBitmapAlpha(HBITMAP handle, BitmapAlpha value) {
  if (GdiBitmap* bitmap = FindObject(handle)) bitmap->alpha = value;
}

bool GetObject(HGDIOBJ handle, BITMAP& result) {
  const GdiBitmap* bitmap = FindObject(HBITMAP(handle.Value()));
  if (bitmap) result = {bitmap->width, bitmap->height, bitmap->depth};
  return bitmap != nullptr;
}

PixelBuffer GetBitmapPixels(HBITMAP handle) {
  GdiBitmap* bitmap = FindObject(handle);
  return bitmap ? bitmap->Pixels() : PixelBuffer();
}

int GetBitmapDepth(HBITMAP handle) {
  const GdiBitmap* bitmap = FindObject(handle);
  return bitmap ? bitmap->depth : 0;
}

int GetDIBits(HBITMAP handle, int startRow, int rows, std::uint32_t* pixels,
              const BITMAPINFOHEADER& layout) {
  const GdiBitmap* bitmap = FindObject(handle);
  if (!bitmap) return 0;
  const std::uint32_t mask = bitmap->KeepsAlpha() ? 0xFFFFFFFF : 0xFFFFFF;
  return ForRows(*bitmap, startRow, rows, pixels, layout, [&](int y, std::uint32_t* to, int width) {
    const std::uint32_t* from = bitmap->memory.data() + std::ptrdiff_t{y} * bitmap->width;
    for (int x = 0; x < width; ++x) to[x] = from[x] & mask;
  });
}

int SetDIBits(HBITMAP handle, int startRow, int rows, const std::uint32_t* pixels,
              const BITMAPINFOHEADER& layout) {
  GdiBitmap* bitmap = FindObject(handle);
  if (!bitmap) return 0;
  const int count = ForRows(
      *bitmap, startRow, rows, pixels, layout, [&](int y, const std::uint32_t* from, int width) {
        std::copy(from, from + width, bitmap->memory.data() + std::ptrdiff_t{y} * bitmap->width);
      });
  if (count) bitmap->Changed({0, 0, bitmap->width, bitmap->height});
  return count;
}
