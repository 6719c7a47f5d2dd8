#pragma once

#include <string>
#include <string_view>

// Names of classes, components and properties compare by ASCII rules, never by the locale's: in a
// Turkish one "I" is not the capital of "i". People's texts have their own functions (Text.h).

constexpr char AsciiLower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}
constexpr char AsciiUpper(char c) {
  return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c;
}
constexpr bool IsAsciiDigit(char c) {
  return c >= '0' && c <= '9';
}

constexpr int CompareIdentifiers(std::string_view a, std::string_view b) {
  for (std::size_t i = 0; i < a.size() && i < b.size(); ++i) {
    const int difference =
        static_cast<unsigned char>(AsciiLower(a[i])) - static_cast<unsigned char>(AsciiLower(b[i]));
    if (difference != 0) return difference;
  }
  return a.size() == b.size() ? 0 : (a.size() < b.size() ? -1 : 1);
}

constexpr bool SameIdentifier(std::string_view a, std::string_view b) {
  return a.size() == b.size() && CompareIdentifiers(a, b) == 0;
}

// A letter or underscore, then letters, digits and underscores.
constexpr bool IsValidIdentifier(std::string_view text) {
  if (text.empty()) return false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char c = AsciiLower(text[i]);
    if (!(c == '_' || (c >= 'a' && c <= 'z') || (IsAsciiDigit(c) && i > 0))) return false;
  }
  return true;
}
