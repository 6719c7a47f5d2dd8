#pragma once

#include <string_view>

#include "DeviceContext.h"
#include "FontObject.h"

struct _cairo;

// Inside of the drawing layer: one line of text on a context. `Char` is char or char16_t.

// Steps through a text with the widths that drawing and measuring share.
class TextPen {
 public:
  explicit TextPen(const DeviceContext& dc)
      : face_(dc.state.font->Face()),
        extra_(dc.state.characterExtra),
        justify_(dc.state.justifyBlanks > 0 ? dc.state.justifyExtra : 0),
        blanks_(dc.state.justifyBlanks) {}

  template <class Char>
  int Advance(Char c) {
    int width = face_.Width(c) + extra_;
    if (justify_ && c == ' ') {
      // Rounding never loses a pixel over the whole line.
      width += justify_ * (blank_ + 1) / blanks_ - justify_ * blank_ / blanks_;
      ++blank_;
    }
    return std::max(width, 0);
  }

 private:
  FontFace& face_;
  int extra_;
  int justify_;
  int blanks_;
  int blank_ = 0;
};

template <class Char>
int LineWidth(const DeviceContext& dc, std::basic_string_view<Char> text) {
  TextPen pen(dc);
  int width = 0;
  for (Char c : text) width += pen.Advance(c);
  return width;
}

constexpr int kTabCharacters = 8;

// Calls piece(x, text) for what stands between tabs and answers the whole width. Tab stops lie
// every `tabCharacters` average characters, counted from `start` pixels before the text.
template <class Char, class Piece>
int ForTabbedPieces(const DeviceContext& dc, std::basic_string_view<Char> text, int start,
                    int tabCharacters, Piece piece) {
  const int stop = std::max(tabCharacters * dc.state.font->Face().AverageWidth(), 1);
  int x = start;
  while (true) {
    const std::size_t tab = text.find(Char('\t'));
    const auto part = text.substr(0, tab);
    piece(x - start, part);
    x += LineWidth(dc, part);
    if (tab == text.npos) return x - start;
    x = (x / stop + 1) * stop;
    text.remove_prefix(tab + 1);
  }
}

template <class Char>
int TabbedWidth(const DeviceContext& dc, std::basic_string_view<Char> text, int tabCharacters) {
  return ForTabbedPieces(dc, text, 0, tabCharacters, [](int, std::basic_string_view<Char>) {});
}

// Draws with the context's colours, background and font, turned when the font is. The text's top
// left corner lies at `reference` + `offset`; a turned text turns around the reference.
template <class Char>
void DrawLine(DeviceContext& dc, TPoint reference, TPoint offset, const TRect* clip,
              std::basic_string_view<Char> text);

// A whole line as one mask, from the top left corner of its box.
template <class Char>
GlyphMask LineMask(DeviceContext& dc, std::basic_string_view<Char> text);

// The letters' outlines, likewise.
template <class Char>
void AddOutlines(_cairo* cairo, const DeviceContext& dc, std::basic_string_view<Char> text);
