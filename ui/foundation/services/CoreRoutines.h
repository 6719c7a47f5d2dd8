#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Small routines that the whole library shares.

constexpr int DivRoundUp(int a, int b) {
  return a / b + (a % b != 0 ? 1 : 0);
}

// The middle of two numbers, rounded down.
constexpr int RangeCenter(int a, int b) {
  const int sum = a + b;
  return sum > 0 ? sum / 2 : (sum - 1) / 2;
}

constexpr int SignOfValue(double value) {
  return value >= 0 ? 1 : -1;
}

inline std::string TextBeforeBar(std::string_view text) {
  return std::string(text.substr(0, text.find('|')));
}

constexpr bool BitArrayTest(int index, std::span<const std::uint32_t> bits) {
  return bits[index / 32] >> (index % 32) & 1;
}

// The code page of a font's character set; 0 for the system's.
int CharsetToCodePage(int charset);
