#pragma once

#include <string>
#include <string_view>

// A caption without the marks of its accelerator; "&&" is one ampersand. A single one at the very
// end is left out or, on request, becomes an underscore.
template <class Char>
std::basic_string<Char> RemoveAccelChars(std::basic_string_view<Char> text,
                                         bool replaceLast = false) {
  std::basic_string<Char> result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '&')
      result += text[i];
    else if (++i < text.size())
      result += text[i];
    else if (replaceLast)
      result += Char('_');
  }
  return result;
}
inline std::string RemoveAccelChars(const std::string& text, bool replaceLast = false) {
  return RemoveAccelChars(std::string_view(text), replaceLast);
}
inline std::u16string RemoveAccelChars(const std::u16string& text, bool replaceLast = false) {
  return RemoveAccelChars(std::u16string_view(text), replaceLast);
}

// A text that shows as it is in a caption.
inline std::string DoubleAmpersands(std::string_view text) {
  std::string result;
  for (const char c : text) result.append(c == '&' ? 2 : 1, c);
  return result;
}
