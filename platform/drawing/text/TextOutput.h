#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "DeviceContexts.h"

// Single lines of text, in the context's font and colours. Texts are 8-bit in the system code page
// or wide; both measure and draw alike. Tabs are blanks except in the calls made for them.

enum TextOutputOption : unsigned {
  ETO_OPAQUE = 2,   // fills the rectangle with the background colour first
  ETO_CLIPPED = 4,  // nothing shows outside the rectangle
};

bool TextOut(HDC dc, int x, int y, std::string_view text);
bool TextOut(HDC dc, int x, int y, std::u16string_view text);
bool ExtTextOut(HDC dc, int x, int y, unsigned options, const TRect& rect, std::string_view text);
bool ExtTextOut(HDC dc, int x, int y, unsigned options, const TRect& rect,
                std::u16string_view text);
// Default tab stops, counted from `tabOrigin`. Answers the size of the text.
TSize TabbedTextOut(HDC dc, int x, int y, std::string_view text, int tabOrigin);
TSize TabbedTextOut(HDC dc, int x, int y, std::u16string_view text, int tabOrigin);

// The height is the font's, whatever the text.
TSize GetTextExtentPoint32(HDC dc, std::string_view text);
TSize GetTextExtentPoint32(HDC dc, std::u16string_view text);
// How many characters fit into a width; on request, how wide the text is after each of those.
bool GetTextExtentExPoint(HDC dc, std::string_view text, int maxWidth, int& fit,
                          std::vector<int>* widths = nullptr);
bool GetTextExtentExPoint(HDC dc, std::u16string_view text, int maxWidth, int& fit,
                          std::vector<int>* widths = nullptr);
// Of every 8-bit character in the context's font; they stay where they are.
std::span<const std::uint16_t> GetCharWidths(HDC dc);
TSize GetTabbedTextExtent(HDC dc, std::string_view text);
TSize GetTabbedTextExtent(HDC dc, std::u16string_view text);

// These change all output and measurements that follow.
int SetTextCharacterExtra(HDC dc, int extra);
bool SetTextJustification(HDC dc, int extra, int blanks);
