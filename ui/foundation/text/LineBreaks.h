#pragma once

#include <string_view>

// Where a text may be broken into rows. Positions count from 0.

// The end of the piece that begins at `start` and stays in one row: a word, a blank, or an East
// Asian character with the punctuation that must not begin a row. Ends before a line break.
std::size_t FindSegmentEnd(std::u16string_view text, std::size_t start);

// The next line break, or the end of the text.
std::size_t FindLineBreak(std::u16string_view text, std::size_t start);
// After the line break that begins here, if there is one: CR, LF, or both in any order.
std::size_t SkipLineBreak(std::u16string_view text, std::size_t start);

constexpr bool IsBlankChar(char16_t c) {
  return c == u' ' || c == u'\t';
}
