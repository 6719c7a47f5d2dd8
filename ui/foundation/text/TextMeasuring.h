#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "DeviceContexts.h"

class TFont;

// Measures texts, and makes them fit.

// In the font, at another size in points unless that is 0.
TSize TextSizeWithFont(TFont* font, std::string_view text, int fontSize = 0);
inline int TextWidthWithFont(TFont* font, std::string_view text, int fontSize = 0) {
  return TextSizeWithFont(font, text, fontSize).cx;
}
inline int TextHeightWithFont(TFont* font, std::string_view text, int fontSize = 0) {
  return TextSizeWithFont(font, text, fontSize).cy;
}

// The narrowest rectangle in which the wrapped text has at most so many rows; 0: as many as it
// likes. "&" is a prefix character. With `fitHeight` it is as high as all those rows.
TRect TextRectForRowCount(HDC dc, std::string_view text, int rowCount, bool fitHeight = false);

// The text with "..." at its end, or in the middle of a path, when it is wider than `width`.
// Without a font in the system's own.
enum class EllipsisPlace : std::uint8_t { End, Path };
std::string ShortenTextWithEllipsis(std::string_view text, int width,
                                    EllipsisPlace place = EllipsisPlace::End, HFONT font = {});

// Wraps a text at its blanks and line breaks. Empty lines are left out; a word that is too wide has
// a line of its own.
std::vector<std::string> SplitTextToLines(HDC dc, std::string_view text, int width);

// Whether the text is Chinese or Arabic, by its font's character set and its first character.
bool IsSpecialCharsetText(int charset, std::string_view text);
bool IsSpecialCharsetText(int charset, std::u16string_view text);
