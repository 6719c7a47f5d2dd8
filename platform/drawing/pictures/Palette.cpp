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

using Counts = std::unordered_map<std::uint32_t, int>;

// Of colours that differ less than a step, only the most frequent one, and those that fill more
// than their share.
Counts WithoutNear(const Counts& counts, std::uint32_t step, std::size_t share) {
  const std::uint32_t shade = 256 - step;
  const std::uint32_t mask = shade << 16 | shade << 8 | shade;
  struct Group {
    std::uint32_t color;
    int most = 0;
    int all = 0;
  };
  std::unordered_map<std::uint32_t, Group> groups;
  Counts result;
  for (const auto& [color, count] : counts) {
    if (std::cmp_greater(count, share)) {
      result[color] = count;
      continue;
    }
    Group& group = groups[color & mask];
    group.all += count;
    if (count > group.most || (count == group.most && color < group.color))
      group = {color, count, group.all};
  }
  for (const auto& [place, group] : groups) result[group.color] = group.all;
  return result;
}

}  // namespace

Palette::Palette(const PixelImage& image, int bitsPerPixel) {
  Counts counts;
  for (const std::uint32_t pixel : image.pixels) ++counts[pixel & kColor];
  const std::size_t room = std::size_t{1} << bitsPerPixel;
  if (bitsPerPixel == 1) {
    // A picture of one colour needs a second entry; black and white stay 0 and 1.
    if (counts.size() < room) counts.insert({{0, 0}, {kColor, 0}});
    if (counts.size() > room) counts = {{0, 0}, {kColor, 0}};
  }
  Counts shades = counts;
  for (std::uint32_t step = 2; shades.size() > room; step *= 2)
    shades = WithoutNear(shades, step, image.pixels.size() / room);
  for (const auto& [color, count] : shades) colors_.push_back(color);
  // A drawing keeps its main colours in the room that is left, however near they are.
  std::vector<std::pair<int, std::uint32_t>> others;
  for (const auto& [color, count] : counts)
    if (!shades.contains(color)) others.push_back({-count, color});
  std::sort(others.begin(), others.end());
  others.resize(std::min(others.size(), room - colors_.size()));
  for (const auto& [count, color] : others) colors_.push_back(color);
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
