#pragma once

#include <string>
#include <string_view>

// Between wide text and the code pages of the world, by number; 0 means the system's. What a page
// lacks becomes "?", a page that nobody knows gives an empty text.

inline constexpr int SystemCodePage = 1254;
inline constexpr int Utf8CodePage = 65001;

// Character sets of fonts; the default one stands for the system's.
inline constexpr int DefaultCharSet = 1;
inline constexpr int TurkishCharSet = 162;
inline int GetDefFontCharSet() {
  return TurkishCharSet;
}

std::u16string MultiByteToWideChar(int codePage, std::string_view text);
std::string WideCharToMultiByte(int codePage, std::u16string_view text);
