#pragma once

#include <string>
#include <vector>

#include "DeviceContexts.h"

// The library's own layout of texts in rows. A text is laid out once; its rows can then be moved
// and drawn as often as needed (TextDrawing.h).

enum TextLayoutFlag : unsigned {
  txLeft = 0,
  txCenter = 1,
  txRight = 2,
  txJustify = 3,     // but not the last row of a paragraph
  txJustifyAll = 4,  // every row
  txHorzMask = 0x7,
  txTop = 0,
  txVCenter = 0x10,
  txBottom = 0x20,
  txDistribute = 0x30,
  txVertMask = 0x30,
  txWordBreak = 0x100,
  txSingleLine = 0x200,
  txExpandTabs = 0x400,
  txEndEllipsis = 0x800,
  txPattern = 0x1000,  // a grey bar when the letters are too small to be read
  txExternalLeading = 0x2000,
  txBreakWords = 0x4000,  // when they do not fit a row
  txNoClip = 0x8000,
  txInset = 0x10000,      // by two pixels on every side
  txCharBreak = 0x20000,  // anywhere
  txKeepLeft = 0x40000,   // no row starts left of the rectangle
  txKeepTop = 0x80000,    // nor the first one above it
  txCalcRect = 0x100000,
  txCalcRowCount = 0x200000,
  txRemovePrefix = 0x1000000,
  txSkipSpaces = 0x2000000,  // at the start of a wrapped row
};

struct TcxTextLayoutSettings {
  unsigned Flags = 0;
  int FontHeight = 0;
  int ExternalLeading = 0;  // 0 unless asked for
  int LineHeight = 0;
  int EllipsisWidth = 0;
  std::uint8_t FontCharset = 0;
  bool Bold = false;

  bool Has(unsigned flag) const { return Flags & flag; }
  unsigned HorzAlign() const { return Flags & txHorzMask; }
  unsigned VertAlign() const { return Flags & txVertMask; }
  bool IsJustified() const { return HorzAlign() >= txJustify; }
};

struct TcxTextRowInfo {
  int StartIndex = 0;  // in the text
  int Length = 0;
  int Width = 0;
  int BlankCount = 0;  // that justification makes wider
  int Left = 0;
  int Top = 0;
};

struct TcxTextRows {
  std::u16string Text;
  std::vector<TcxTextRowInfo> Rows;

  std::u16string_view TextOf(const TcxTextRowInfo& row) const {
    return std::u16string_view(Text).substr(static_cast<std::size_t>(row.StartIndex),
                                            static_cast<std::size_t>(row.Length));
  }
};

// For the font that is selected into the context.
TcxTextLayoutSettings MakeTextLayoutSettings(HDC dc, unsigned flags, double lineSpacing = 1);

// Breaks the text into rows for the rectangle, at most `rowLimit` unless that is 0. False when not
// all of it has a place. 8-bit texts are read in the character set of the font.
bool LayoutTextRows(HDC dc, std::u16string text, int rowLimit, TcxTextRows& rows,
                    const TcxTextLayoutSettings& settings, const TRect& rect);
bool LayoutTextRows(HDC dc, std::string_view text, int rowLimit, TcxTextRows& rows,
                    const TcxTextLayoutSettings& settings, const TRect& rect);

// Gives each row its place in the rectangle.
void PositionTextRows(const TRect& rect, TcxTextLayoutSettings& settings, TcxTextRows& rows);

TSize MeasureTextExtents(HDC dc, std::u16string_view text, bool expandTabs);
int WidestTextRow(const TcxTextRows& rows);

// The rectangle less the inset and the indents, and back.
TRect InsetTextRect(const TRect& rect, const TcxTextLayoutSettings& settings, int leftIndent = 0,
                    int rightIndent = 0);
TRect OutsetTextRect(const TRect& rect, const TcxTextLayoutSettings& settings, int leftIndent = 0,
                     int rightIndent = 0);
