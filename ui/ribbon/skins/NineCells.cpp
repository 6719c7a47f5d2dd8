#include "NineCells.h"

#include <cstdint>

namespace {

// Two channels at once.
std::uint32_t Mix(std::uint32_t a, std::uint32_t b, int ofB) {
  if (ofB == 0 || a == b) return a;
  const auto amount = static_cast<std::uint32_t>(ofB);
  const auto half = [&](std::uint32_t x, std::uint32_t y) {
    return (x * (256 - amount) + y * amount + 0x800080) >> 8 & 0xFF00FF;
  };
  return half(a & 0xFF00FF, b & 0xFF00FF) | half(a >> 8 & 0xFF00FF, b >> 8 & 0xFF00FF) << 8;
}

}  // namespace

NineCells::Cell::Cell(int begin, int end, int first, int count)
    : begin(begin), end(end), first(first), count(count) {
  // An enlarged cell leaves its last pixel out, which may belong to the neighbour's edge.
  if (count > 1 && count < end - begin) --this->count;
  // Margins that take all leave no middle: their last pixel goes on.
  if (count == 0) {
    this->first = std::max(first - 1, 0);
    this->count = 1;
  }
}

NineCells::Sample NineCells::Cell::At(int place, bool smooth) const {
  const std::int64_t at = place - begin, size = end - begin;
  if (count == size) return {first + static_cast<int>(at), 0};
  if (!smooth) return {first + static_cast<int>(at * count / size), 0};
  const auto middle = static_cast<int>((2 * at + 1) * count * 128 / size) - 128;
  const int inside = std::clamp(middle, 0, (count - 1) * 256);
  return {first + inside / 256, inside % 256};
}

NineCells::Axis NineCells::Split(int source, int before, int after, int size) {
  const bool hasMiddle = before + after < size;
  const int middle = hasMiddle ? before : size / 2;
  const int end = hasMiddle ? size - after : middle;
  return {Cell(0, middle, 0, before), Cell(middle, end, before, source - before - after),
          Cell(end, size, source - after, after)};
}

NineCells::NineCells(const PixelBuffer& picture, const TRect& part, const TRect& margins,
                     TSize size, bool smooth)
    : picture_(picture),
      part_(part),
      smooth_(smooth),
      columns_(Split(part.Width(), margins.Left, margins.Right, size.cx)),
      rows_(Split(part.Height(), margins.Top, margins.Bottom, size.cy)),
      row_(static_cast<std::size_t>(size.cx)) {}

const std::uint32_t* NineCells::Row(int y) {
  const Cell& cell = y < rows_[0].end ? rows_[0] : y < rows_[1].end ? rows_[1] : rows_[2];
  const Sample sample = cell.At(y, smooth_);
  const std::uint32_t* from =
      picture_.pixels + std::ptrdiff_t{part_.Top + sample.first} * picture_.stride + part_.Left;
  // Most rows are like the one before.
  bool changed = narrow_.empty();
  narrow_.resize(static_cast<std::size_t>(part_.Width()));
  for (std::size_t x = 0; x < narrow_.size(); ++x) {
    const std::uint32_t pixel =
        sample.ofNext
            ? Mix(from[x], from[x + static_cast<std::size_t>(picture_.stride)], sample.ofNext)
            : from[x];
    changed |= pixel != narrow_[x];
    narrow_[x] = pixel;
  }
  if (changed)
    for (const Cell& column : columns_) Stretch(column);
  return row_.data();
}

void NineCells::Stretch(const Cell& cell) {
  if (cell.begin == cell.end) return;
  const std::uint32_t* from = narrow_.data();
  const std::uint32_t* source = from + cell.first;
  std::uint32_t* to = row_.data();
  if (cell.count == cell.end - cell.begin) {
    std::copy_n(source, cell.count, to + cell.begin);
    return;
  }
  // Most parts are plain between their borders.
  if (std::all_of(source, source + cell.count, [&](auto pixel) { return pixel == *source; })) {
    std::fill(to + cell.begin, to + cell.end, *source);
    return;
  }
  for (int x = cell.begin; x < cell.end; ++x) {
    const Sample s = cell.At(x, smooth_);
    to[x] = s.ofNext ? Mix(from[s.first], from[s.first + 1], s.ofNext) : from[s.first];
  }
}
