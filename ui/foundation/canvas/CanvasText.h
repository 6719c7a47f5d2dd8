#pragma once

#include <string_view>

#include "DeviceContexts.h"
#include "TColor.h"

// How TcxCanvas lays out a text.
enum CanvasTextFlag : unsigned {
  ctLeft = 0x0001,
  ctRight = 0x0002,
  ctCenter = 0x0004,
  ctTop = 0x0008,
  ctBottom = 0x0010,
  ctVCenter = 0x0020,
  ctSingleLine = 0x0040,
  ctNoClip = 0x0080,
  ctExpandTabs = 0x0100,
  ctShowPrefix = 0x0200,  // "&" underlines the next character
  ctWordBreak = 0x0400,
  ctEndEllipsis = 0x0800,
  ctCalcRect = 0x1000,
  ctPathEllipsis = 0x2000,
  ctNoEditBreak = 0x4000,  // words that are too long stay whole
  ctNoFullWidthCharBreak = 0x8000,
};

// The platform's format (DrawText.h) for those flags.
unsigned ToDrawTextFormat(unsigned flags);

// DrawText in a colour and background mode of its own; clDefault keeps the context's text colour.
int DrawTextColored(HDC dc, std::string_view text, TRect& rect, unsigned format,
                    TColor color = clDefault, BackgroundMode mode = TRANSPARENT);
