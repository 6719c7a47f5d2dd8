#include "Bitmaps.h"

#include "DeviceContext.h"

namespace {

constexpr std::int64_t kMostPixels = std::int64_t{1} << 28;

// A bitmap of depth 1 turns what is brighter than the middle white.
std::uint32_t ToBlackOrWhite(std::uint32_t pixel) {
  const std::uint32_t sum = (pixel >> 16 & 0xFF) + (pixel >> 8 & 0xFF) + (pixel & 0xFF);
  return sum >= 3 * 128 ? 0x00FFFFFF : 0;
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

PixelBuffer GetBitmapPixels(HBITMAP handle) {
  GdiBitmap* bitmap = FindObject(handle);
  return bitmap ? bitmap->Pixels() : PixelBuffer();
}

int GetBitmapDepth(HBITMAP handle) {
  const GdiBitmap* bitmap = FindObject(handle);
  return bitmap ? bitmap->depth : 0;
}
