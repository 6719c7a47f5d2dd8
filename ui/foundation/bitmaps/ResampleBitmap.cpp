#include "ResampleBitmap.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <vector>

#include "BitmapPixels.h"

namespace {

constexpr int kLobes = 3;
constexpr int kWholeBits = 8;  // a weight of 1 is 256

// Which source pixels make up a destination pixel, and with what weights.
struct Contribution {
  int index;
  std::int16_t weight;
};
using Contributions = std::vector<Contribution>;

float NormalizedSinc(float x) {
  const float angle = std::numbers::pi_v<float> * x;
  return x == 0 ? 1 : std::sin(angle) / angle;
}

float LanczosWindow(float x) {
  return std::abs(x) < kLobes ? NormalizedSinc(x) * NormalizedSinc(x / kLobes) : 0;
}

// Beyond the ends the picture is mirrored; a very small one ends at its last pixel.
int MirroredIndex(int index, int count) {
  const int mirrored = index < 0 ? -index : index < count ? index : 2 * count - 1 - index;
  return std::clamp(mirrored, 0, count - 1);
}

std::vector<Contributions> BuildContributions(int from, int to) {
  const float scale = from == 1 || to == 1
                          ? static_cast<float>(to) / static_cast<float>(from)
                          : static_cast<float>(to - 1) / static_cast<float>(from - 1);
  const float width = scale < 1 ? 1 / scale : 1;
  const float radius = kLobes * width;
  std::vector<Contributions> result(to);
  for (int i = 0; i < to; ++i) {
    const float center = static_cast<float>(i) / scale;
    const int first = static_cast<int>(std::floor(center - radius));
    const int last = static_cast<int>(std::ceil(center + radius));
    const auto part = [&](int j) {
      return LanczosWindow((center - static_cast<float>(j)) / width);
    };
    float whole = 0;
    for (int j = first; j <= last; ++j) whole += part(j);
    // What rounding leaves goes to the next one: a thousand small weights make up a whole, too.
    float rest = 0;
    for (int j = first; j <= last; ++j) {
      rest += part(j) / whole * (1 << kWholeBits);
      const auto weight = static_cast<std::int16_t>(std::lrint(rest));
      rest -= weight;
      if (weight != 0) result[i].push_back({MirroredIndex(j, from), weight});
    }
  }
  return result;
}

// Rows of pixels; the stride may be negative.
struct Rows {
  std::uint32_t* pixels;
  std::ptrdiff_t stride;
  std::uint8_t* Channels(int row) const {
    return reinterpret_cast<std::uint8_t*>(pixels + row * stride);
  }
};

// Makes one row of `to` out of rows of `from` by each contribution; they are `width` pixels wide.
void CombineRows(const Rows& from, const Rows& to, int width,
                 const std::vector<Contributions>& contributions) {
  // So many sums at a time stay close to the processor.
  constexpr int kBlock = 512;
  for (int start = 0; start < 4 * width; start += kBlock) {
    const int size = std::min(kBlock, 4 * width - start);
    for (int row = 0; row < std::ssize(contributions); ++row) {
      std::int32_t sums[kBlock];
      std::fill_n(sums, size, 0);
      for (const Contribution& part : contributions[row]) {
        const std::uint8_t* channels = from.Channels(part.index) + start;
        for (int i = 0; i < size; ++i) sums[i] += part.weight * std::int16_t{channels[i]};
      }
      std::uint8_t* result = to.Channels(row) + start;
      for (int i = 0; i < size; ++i)
        result[i] = static_cast<std::uint8_t>(std::clamp(sums[i] >> kWholeBits, 0, 255));
    }
  }
}

// Exchanges rows and columns.
void Transpose(const Rows& from, int width, int height, const Rows& to) {
  for (int x = 0; x < width; ++x)
    for (int y = 0; y < height; ++y)
      to.pixels[x * to.stride + y] = from.pixels[y * from.stride + x];
}

using Pixels = std::unique_ptr<std::uint32_t[]>;
Pixels MakePixels(int width, int height) {
  return std::make_unique_for_overwrite<std::uint32_t[]>(static_cast<std::size_t>(width) *
                                                         static_cast<std::size_t>(height));
}

}  // namespace

void ResamplePixels(const PixelBuffer& source, const PixelBuffer& destination) {
  if (source.width <= 0 || source.height <= 0 || destination.width <= 0 || destination.height <= 0)
    return;
  // The bottom row comes first.
  const auto upwards = [](const PixelBuffer& buffer) {
    return Rows{buffer.pixels + std::ptrdiff_t{buffer.height - 1} * buffer.stride, -buffer.stride};
  };
  const Rows from = upwards(source);
  const Pixels pixels = MakePixels(destination.width, source.height);
  const Rows narrowed{pixels.get(), destination.width};

  // Columns are combined like rows, of some rows at a time that lie turned.
  constexpr int kStrip = 32;
  const Pixels turned = MakePixels(kStrip, source.width);
  const Pixels combined = MakePixels(kStrip, destination.width);
  const Rows columns{turned.get(), kStrip}, newColumns{combined.get(), kStrip};
  const auto horizontal = BuildContributions(source.width, destination.width);
  for (int top = 0; top < source.height; top += kStrip) {
    const int rows = std::min(kStrip, source.height - top);
    Transpose({from.pixels + top * from.stride, from.stride}, source.width, rows, columns);
    CombineRows(columns, newColumns, rows, horizontal);
    Transpose(newColumns, rows, destination.width,
              {narrowed.pixels + top * narrowed.stride, narrowed.stride});
  }
  CombineRows(narrowed, upwards(destination), destination.width,
              BuildContributions(source.height, destination.height));
}

void ResampleBitmap(TBitmap* source, TBitmap* destination) {
  ResamplePixels(PixelsOf(source), PixelsOf(destination));
}
