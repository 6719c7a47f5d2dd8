#pragma once

#include <cstdint>
#include <cstring>
#include <cwchar>

#include "DeviceContexts.h"

// Inside of the drawing layer: how brush (or pen), source and destination bits combine. Bit
// (4 · brush + 2 · source + destination) of the truth table says what becomes of such a bit.
class TruthTable {
 public:
  // A blit's operation (Blits.h).
  static constexpr TruthTable OfBlit(std::uint32_t operation) {
    return TruthTable(operation >> 16 & 0xFF);
  }
  // A drawing mode of pens and figures (Figures.h), which know no source.
  static constexpr TruthTable OfMode(int rop2) {
    const std::uint32_t bits = static_cast<std::uint32_t>(rop2 - 1);
    const std::uint32_t clear = bits & 3;
    const std::uint32_t set = bits >> 2 & 3;
    return TruthTable(clear | clear << 2 | set << 4 | set << 6);
  }

  constexpr bool UsesBrush() const { return (table_ >> 4) != (table_ & 0x0F); }
  constexpr bool UsesSource() const { return (table_ >> 2 & 0x33) != (table_ & 0x33); }
  constexpr bool UsesOld() const { return (table_ >> 1 & 0x55) != (table_ & 0x55); }
  constexpr bool CopiesBrush() const { return table_ == 0xF0; }
  constexpr bool CopiesSource() const { return table_ == 0xCC; }

  // On a target whose pixels have this alpha where somebody draws: what only changes colours, as a
  // rubber band does, leaves it as it is.
  constexpr TruthTable On(std::uint32_t alpha) const {
    TruthTable result = *this;
    (UsesOld() ? result.kept_ : result.set_) = alpha;
    return result;
  }

  std::uint32_t operator()(std::uint32_t brush, std::uint32_t source, std::uint32_t old) const {
    const auto choose = [](std::uint32_t bits, std::uint32_t one, std::uint32_t zero) {
      return (bits & one) | (~bits & zero);
    };
    const std::uint32_t pixel = choose(
        brush, choose(source, choose(old, terms_[7], terms_[6]), choose(old, terms_[5], terms_[4])),
        choose(source, choose(old, terms_[3], terms_[2]), choose(old, terms_[1], terms_[0])));
    return choose(kept_, old, pixel) | set_;
  }

 private:
  constexpr explicit TruthTable(std::uint32_t table) : table_(table) {
    for (int i = 0; i < 8; ++i) terms_[i] = table >> i & 1 ? 0xFFFFFFFF : 0;
  }
  std::uint32_t table_;
  std::uint32_t terms_[8] = {};
  std::uint32_t kept_ = 0;
  std::uint32_t set_ = 0;
};

// A colour over a pixel, where it covers it in part (0 to 255). One without alpha leaves none.
inline std::uint32_t MixPixel(std::uint32_t old, std::uint32_t color, std::uint32_t coverage) {
  constexpr std::uint32_t kRedBlue = 0xFF00FF;
  constexpr std::uint32_t kGreen = 0x00FF00;
  const std::uint32_t part = coverage + (coverage >> 7);  // 0 to 256
  const std::uint32_t rest = 256 - part;
  const std::uint32_t alpha =
      color >> 24 ? ((old >> 24) * rest + (color >> 24) * part) << 16 & 0xFF000000 : 0;
  return alpha | (((old & kRedBlue) * rest + (color & kRedBlue) * part) >> 8 & kRedBlue) |
         (((old & kGreen) * rest + (color & kGreen) * part) >> 8 & kGreen);
}

// Quicker than std::fill, of which compilers make a plain loop where code is to stay small.
inline void FillRun(std::uint32_t* first, std::uint32_t* end, std::uint32_t pixel) {
  if (end - first <= 4) {
    while (first != end) *first++ = pixel;
    return;
  }
  // Mostly it is painted as it was; and what the X server has read is slow to write to.
  const std::size_t rest = static_cast<std::size_t>(end - first - 1) * sizeof pixel;
  if (*first == pixel && std::memcmp(first, first + 1, rest) == 0) return;
  static_assert(sizeof(wchar_t) == sizeof(std::uint32_t));
  std::wmemset(reinterpret_cast<wchar_t*>(first), static_cast<wchar_t>(pixel),
               static_cast<std::size_t>(end - first));
}

// What is drawn covers what was there.
inline constexpr TruthTable kCopyPen = TruthTable::OfMode(R2_COPYPEN);
