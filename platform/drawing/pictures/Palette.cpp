#include "Palette.h"

#include <algorithm>
#include <limits>

namespace {

constexpr std::uint32_t kColor = 0x00FFFFFF;

int Distance(std::uint32_t a, std::uint32_t b) {
  int sum = 0;
  for (int shift = 0; shift < 24; shift += 8) {
    const int difference = int(a >> shift & 255) - int(b >> shift & 255);
    sum += difference * difference;
  }
  return sum;
}

}  // namespace

Palette::Palette(const PixelImage& image, int bitsPerPixel) {
  std::unordered_map<std::uint32_t, int> counts;
  for (const std::uint32_t pixel : image.pixels) ++counts[pixel & kColor];
  const std::size_t room = std::size_t{1} << bitsPerPixel;
  if (bitsPerPixel == 1) {
    // A picture of one colour needs a second entry; black and white stay 0 and 1.
    if (counts.size() < room) counts.insert({{0, 0}, {kColor, 0}});
    if (counts.size() > room) counts = {{0, 0}, {kColor, 0}};
  }
  std::vector<std::pair<int, std::uint32_t>> ranked;
  for (const auto& [color, count] : counts) ranked.push_back({-count, color});
  if (ranked.size() > room) {
    std::sort(ranked.begin(), ranked.end());
    ranked.resize(room);
  }
  for (const auto& [count, color] : ranked) colors_.push_back(color);
  std::sort(colors_.begin(), colors_.end());
}

int Palette::IndexOf(std::uint32_t pixel) {
  const auto [found, isNew] = indexes_.try_emplace(pixel & kColor, 0);
  if (!isNew) return found->second;
  int nearest = std::numeric_limits<int>::max();
  for (std::size_t i = 0; i < colors_.size(); ++i) {
    const int distance = Distance(pixel, colors_[i]);
    if (distance >= nearest) continue;
    nearest = distance;
    found->second = static_cast<int>(i);
  }
  return found->second;
}

void ReduceColors(PixelImage& image, int bitsPerPixel) {
  Palette palette(image, bitsPerPixel);
  for (std::uint32_t& pixel : image.pixels) pixel = palette.Colors()[palette.IndexOf(pixel)];
  image.bitsPerPixel = bitsPerPixel;
}
