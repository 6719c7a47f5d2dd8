#include "TextOutput.h"

#include "Fills.h"
#include "SolidBrush.h"
#include "TextLine.h"

namespace {

// Where the text's box begins, seen from the point that the context's alignment speaks of.
TPoint OffsetOf(const DeviceContext& dc, int width) {
  const int align = dc.state.textAlign;
  TPoint offset;
  if ((align & TA_CENTER) == TA_CENTER)
    offset.X = -width / 2;
  else if (align & TA_RIGHT)
    offset.X = -width;
  if (align & TA_BOTTOM) offset.Y = -dc.state.font->Face().Height();
  return offset;
}

template <class Char>
bool OutLine(HDC handle, int x, int y, unsigned options, const TRect& rect,
             std::basic_string_view<Char> text) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  if (options & ETO_OPAQUE) FillRect(handle, rect, SolidBrush(GetBkColor(handle)));
  if (text.empty()) return true;
  const int width = dc->state.textAlign & TA_CENTER ? LineWidth(*dc, text) : 0;
  DrawLine(*dc, {x, y}, OffsetOf(*dc, width), options & ETO_CLIPPED ? &rect : nullptr, text);
  return true;
}

template <class Char>
TSize Extent(HDC handle, std::basic_string_view<Char> text) {
  const DeviceContext* dc = FindDC(handle);
  return dc ? TSize{LineWidth(*dc, text), dc->state.font->Face().Height()} : TSize();
}

template <class Char>
bool Fit(HDC handle, std::basic_string_view<Char> text, int maxWidth, int& fit,
         std::vector<int>* widths) {
  fit = 0;
  if (widths) widths->clear();
  const DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  if (widths) widths->reserve(text.size());
  TextPen pen(*dc);
  int width = 0;
  for (Char c : text) {
    width += pen.Advance(c);
    if (width > maxWidth) break;
    ++fit;
    if (widths) widths->push_back(width);
  }
  return true;
}

template <class Char>
TSize TabbedOut(HDC handle, int x, int y, std::basic_string_view<Char> text, int tabOrigin) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return {};
  const int width = ForTabbedPieces(*dc, text, x - tabOrigin, kTabCharacters,
                                    [&](int at, std::basic_string_view<Char> part) {
                                      DrawLine(*dc, {x + at, y}, {}, nullptr, part);
                                    });
  return {width, dc->state.font->Face().Height()};
}

template <class Char>
TSize TabbedExtent(HDC handle, std::basic_string_view<Char> text) {
  const DeviceContext* dc = FindDC(handle);
  if (!dc) return {};
  return {TabbedWidth(*dc, text, kTabCharacters), dc->state.font->Face().Height()};
}

}  // namespace

bool TextOut(HDC dc, int x, int y, std::string_view text) {
  return OutLine(dc, x, y, 0, {}, text);
}

bool TextOut(HDC dc, int x, int y, std::u16string_view text) {
  return OutLine(dc, x, y, 0, {}, text);
}

bool ExtTextOut(HDC dc, int x, int y, unsigned options, const TRect& rect, std::string_view text) {
  return OutLine(dc, x, y, options, rect, text);
}

bool ExtTextOut(HDC dc, int x, int y, unsigned options, const TRect& rect,
                std::u16string_view text) {
  return OutLine(dc, x, y, options, rect, text);
}

TSize TabbedTextOut(HDC dc, int x, int y, std::string_view text, int tabOrigin) {
  return TabbedOut(dc, x, y, text, tabOrigin);
}

TSize TabbedTextOut(HDC dc, int x, int y, std::u16string_view text, int tabOrigin) {
  return TabbedOut(dc, x, y, text, tabOrigin);
}

TSize GetTextExtentPoint32(HDC dc, std::string_view text) {
  return Extent(dc, text);
}

TSize GetTextExtentPoint32(HDC dc, std::u16string_view text) {
  return Extent(dc, text);
}

bool GetTextExtentExPoint(HDC dc, std::string_view text, int maxWidth, int& fit,
                          std::vector<int>* widths) {
  return Fit(dc, text, maxWidth, fit, widths);
}

bool GetTextExtentExPoint(HDC dc, std::u16string_view text, int maxWidth, int& fit,
                          std::vector<int>* widths) {
  return Fit(dc, text, maxWidth, fit, widths);
}

std::span<const std::uint16_t> GetCharWidths(HDC handle) {
  const DeviceContext* dc = FindDC(handle);
  return dc ? dc->state.font->Face().Widths() : std::span<const std::uint16_t>();
}

TSize GetTabbedTextExtent(HDC dc, std::string_view text) {
  return TabbedExtent(dc, text);
}

TSize GetTabbedTextExtent(HDC dc, std::u16string_view text) {
  return TabbedExtent(dc, text);
}

int SetTextCharacterExtra(HDC handle, int extra) {
  DeviceContext* dc = FindDC(handle);
  return dc ? std::exchange(dc->state.characterExtra, extra) : 0;
}

bool SetTextJustification(HDC handle, int extra, int blanks) {
  DeviceContext* dc = FindDC(handle);
  if (!dc) return false;
  dc->state.justifyExtra = extra;
  dc->state.justifyBlanks = blanks;
  return true;
}
