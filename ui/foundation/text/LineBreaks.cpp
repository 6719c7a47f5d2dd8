#include "LineBreaks.h"

#include <algorithm>

namespace {

// Ideographs, kana and Hangul: a row may end at each of them.
constexpr bool IsBreakChar(char16_t c) {
  return (c >= 0x4E00 && c <= 0x9FFF) || (c >= 0x3040 && c <= 0x30FF) ||
         (c >= 0xAC00 && c <= 0xD7A3);
}

struct CharRange {
  char16_t first;
  char16_t last;
};

// Punctuation and signs that belong to what stands before them, in order.
constexpr CharRange kNoLineStart[] = {
    {0x0021, 0x0021}, {0x0025, 0x0025}, {0x0029, 0x0029}, {0x002C, 0x002C}, {0x002E, 0x002E},
    {0x003A, 0x003B}, {0x003E, 0x003F}, {0x005D, 0x005D}, {0x007D, 0x007D}, {0x00A8, 0x00A8},
    {0x00B0, 0x00B0}, {0x00B7, 0x00B7}, {0x02C7, 0x02C7}, {0x02C9, 0x02C9}, {0x2013, 0x2016},
    {0x2018, 0x2019}, {0x201D, 0x201D}, {0x2022, 0x2022}, {0x2025, 0x2027}, {0x2032, 0x2033},
    {0x2103, 0x2103}, {0x2236, 0x2236}, {0x2574, 0x2574}, {0x3001, 0x3003}, {0x3005, 0x3005},
    {0x3009, 0x3009}, {0x300B, 0x300B}, {0x300D, 0x300D}, {0x300F, 0x300F}, {0x3011, 0x3011},
    {0x3015, 0x3015}, {0x3017, 0x3017}, {0x301E, 0x301E}, {0x309B, 0x309C}, {0xFE30, 0xFE31},
    {0xFE33, 0xFE34}, {0xFE36, 0xFE36}, {0xFE38, 0xFE38}, {0xFE3A, 0xFE3A}, {0xFE3C, 0xFE3C},
    {0xFE3E, 0xFE3E}, {0xFE40, 0xFE40}, {0xFE42, 0xFE42}, {0xFE44, 0xFE44}, {0xFE4F, 0xFE52},
    {0xFE54, 0xFE57}, {0xFE5A, 0xFE5A}, {0xFE5C, 0xFE5C}, {0xFE5E, 0xFE5E}, {0xFF01, 0xFF02},
    {0xFF05, 0xFF05}, {0xFF07, 0xFF07}, {0xFF09, 0xFF09}, {0xFF0C, 0xFF0E}, {0xFF1A, 0xFF1B},
    {0xFF1E, 0xFF1F}, {0xFF3D, 0xFF3D}, {0xFF5C, 0xFF5E}, {0xFF61, 0xFF61}, {0xFF63, 0xFF64},
    {0xFF9E, 0xFF9F}, {0xFFE0, 0xFFFF},
};

bool IsNoLineStartChar(char16_t c) {
  const auto* range = std::lower_bound(std::begin(kNoLineStart), std::end(kNoLineStart), c,
                                       [](CharRange r, char16_t value) { return r.last < value; });
  return range != std::end(kNoLineStart) && range->first <= c;
}

constexpr bool IsLineBreak(char16_t c) {
  return c == u'\r' || c == u'\n';
}

}  // namespace

std::size_t FindSegmentEnd(std::u16string_view text, std::size_t start) {
  for (std::size_t i = start; i < text.size(); ++i) {
    const char16_t c = text[i];
    if (IsLineBreak(c)) return i;
    if (!IsBlankChar(c) && !IsBreakChar(c)) continue;
    if (i > start) return i;
    const bool takesNext = IsBreakChar(c) && i + 1 < text.size() && IsNoLineStartChar(text[i + 1]);
    return i + (takesNext ? 2 : 1);
  }
  return text.size();
}

std::size_t FindLineBreak(std::u16string_view text, std::size_t start) {
  if (start >= text.size()) return text.size();
  return static_cast<std::size_t>(
      std::find_if(text.begin() + static_cast<std::ptrdiff_t>(start), text.end(), IsLineBreak) -
      text.begin());
}

std::size_t SkipLineBreak(std::u16string_view text, std::size_t start) {
  if (start >= text.size() || !IsLineBreak(text[start])) return start;
  const std::size_t next = start + 1;
  const bool isPair = next < text.size() && IsLineBreak(text[next]) && text[next] != text[start];
  return next + (isPair ? 1 : 0);
}
