#pragma once

#include <functional>

#include "GdiObjects.h"

// How brush, source and destination combine; the third byte is the truth table.
enum RasterOperation : std::uint32_t {
  SRCCOPY = 0x00CC0020,
  SRCPAINT = 0x00EE0086,
  SRCAND = 0x008800C6,
  SRCINVERT = 0x00660046,
  SRCERASE = 0x00440328,
  NOTSRCCOPY = 0x00330008,
  NOTSRCERASE = 0x001100A6,
  MERGECOPY = 0x00C000CA,
  MERGEPAINT = 0x00BB0226,
  PATCOPY = 0x00F00021,
  PATPAINT = 0x00FB0A09,
  PATINVERT = 0x005A0049,
  DSTINVERT = 0x00550009,
  BLACKNESS = 0x00000042,
  WHITENESS = 0x00FF0062,
};

// The two may be one context with overlapping areas: the old pixels are read. A source of depth 1
// comes in the destination's text colour (black) and background colour (white); into a bitmap of
// depth 1, the source's background colour becomes white and all else black.
bool BitBlt(HDC destination, int x, int y, int width, int height, HDC source, int sourceX,
            int sourceY, std::uint32_t operation);
bool PatBlt(HDC dc, int x, int y, int width, int height, std::uint32_t operation);

// Negative sizes mirror. The nearest pixel is taken, or, in the stretch mode HALFTONE, a smooth
// picture; nothing outside of the source rectangle is read.
bool StretchBlt(HDC destination, int x, int y, int width, int height, HDC source, int sourceX,
                int sourceY, int sourceWidth, int sourceHeight, std::uint32_t operation);

// The source's colours are premultiplied by its alpha; a source without alpha is opaque.
bool AlphaBlend(HDC destination, const TRect& to, HDC source, const TRect& from,
                std::uint8_t constantAlpha);

// The same for a picture that is made while it is drawn: row(y) answers the pixels of a row of the
// rectangle, and is asked only for those that show.
bool BlendRows(HDC dc, const TRect& rect, std::uint8_t constantAlpha,
               const std::function<const std::uint32_t*(int y)>& row);
