#include "NineCells.h"

#include <cmath>
#include <cstring>
#include <vector>

namespace {

// From which pixel, and how much of the next one (of 256), a stretched pixel is made.
struct Sample {
  int first;
  int ofNext;
  bool operator==(const Sample&) const = default;
};

// One direction of the picture.
struct Axis {
  std::vector<Sample> samples;
  int middle = 0;  // where the stretched cell begins, and where it ends
  int end = 0;

  Axis(int source, int before, int after, int size, bool smooth) {
    samples.reserve(static_cast<std::size_t>(size));
    const bool hasMiddle = before + after < size;
    middle = hasMiddle ? before : size / 2;
    end = hasMiddle ? size - after : middle;
    AddCell(0, before, middle, smooth);
    AddCell(before, source - before - after, end - middle, smooth);
    AddCell(source - after, after, size - end, smooth);
  }

 private:
  void AddCell(int start, int source, int size, bool smooth) {
    // An enlarged cell leaves its last pixel out, which may belong to the neighbour's edge.
    if (source > 1 && source < size) --source;
    for (int i = 0; i < size; ++i) {
      if (source <= 0) {  // the margins take all: no middle to stretch
        samples.push_back({std::max(start - 1, 0), 0});
      } else if (!smooth || source == size) {
        samples.push_back({start + i * source / size, 0});
      } else {
        const double at = std::clamp((i + 0.5) * source / size - 0.5, 0.0, source - 1.0);
        const int first = static_cast<int>(at);
        samples.push_back({start + first, static_cast<int>((at - first) * 256)});
      }
    }
  }
};

// Two channels at once.
std::uint32_t Mix(std::uint32_t a, std::uint32_t b, int ofB) {
  if (ofB == 0 || a == b) return a;
  const auto amount = static_cast<std::uint32_t>(ofB);
  const auto half = [&](std::uint32_t x, std::uint32_t y) {
    return (x * (256 - amount) + y * amount + 0x800080) >> 8 & 0xFF00FF;
  };
  return half(a & 0xFF00FF, b & 0xFF00FF) | half(a >> 8 & 0xFF00FF, b >> 8 & 0xFF00FF) << 8;
}

void StretchRow(const std::uint32_t* from, const Axis& columns, std::uint32_t* to) {
  const auto stretch = [&](int begin, int end) {
    for (int x = begin; x < end; ++x) {
      const Sample s = columns.samples[static_cast<std::size_t>(x)];
      to[x] = s.ofNext ? Mix(from[s.first], from[s.first + 1], s.ofNext) : from[s.first];
    }
  };
  stretch(0, columns.middle);
  if (columns.end > columns.middle) {
    // Most parts are plain between their borders.
    const int first = columns.samples[static_cast<std::size_t>(columns.middle)].first;
    const int last = columns.samples[static_cast<std::size_t>(columns.end - 1)].first;
    if (std::all_of(from + first, from + last + 1, [&](auto p) { return p == from[first]; }))
      std::fill(to + columns.middle, to + columns.end, from[first]);
    else
      stretch(columns.middle, columns.end);
  }
  stretch(columns.end, static_cast<int>(columns.samples.size()));
}

}  // namespace

std::unique_ptr<std::uint32_t[]> StretchNineCells(const PixelBuffer& picture, const TRect& part,
                                                  const TRect& margins, TSize size, bool smooth) {
  const Axis columns(part.Width(), margins.Left, margins.Right, size.cx, smooth);
  const Axis rows(part.Height(), margins.Top, margins.Bottom, size.cy, smooth);
  const auto width = static_cast<std::size_t>(size.cx);
  auto result =
      std::make_unique_for_overwrite<std::uint32_t[]>(width * static_cast<std::size_t>(size.cy));
  std::vector<std::uint32_t> mixed(static_cast<std::size_t>(part.Width()));
  std::uint32_t* to = result.get();
  for (std::size_t y = 0; y < rows.samples.size(); ++y, to += width) {
    const Sample s = rows.samples[y];
    if (y > 0 && s == rows.samples[y - 1]) {
      std::memcpy(to, to - width, width * 4);
      continue;
    }
    const std::uint32_t* from =
        picture.pixels + std::ptrdiff_t{part.Top + s.first} * picture.stride + part.Left;
    if (s.ofNext) {
      for (std::size_t x = 0; x < mixed.size(); ++x)
        mixed[x] = Mix(from[x], from[x + static_cast<std::size_t>(picture.stride)], s.ofNext);
      from = mixed.data();
    }
    StretchRow(from, columns, to);
  }
  return result;
}
