#pragma once

#include "TColor.h"
#include "TextLayout.h"

class TFont;

// A part of a text in other colours, such as the selection of an editor. clNone and clDefault leave
// a colour as it is.
struct TcxTextHighlight {
  int Start = 0;
  int Length = 0;
  TColor BackgroundColor = clDefault;
  TColor TextColor = clDefault;

  // The part of it that a text of this length has.
  TcxTextHighlight Within(int textLength) const;
};

// Draws rows that have their places. When the text is truncated, the last row ends with an
// ellipsis, if the settings ask for it.
void DrawTextRows(HDC dc, const TRect& rect, const TcxTextLayoutSettings& settings,
                  const TcxTextRows& rows, bool isTruncated = false,
                  const TcxTextHighlight& highlight = {});

struct TcxTextOptions {
  TFont* Font = nullptr;  // else the context's
  TColor TextColor = clDefault;
  int RowLimit = 0;
  int LeftIndent = 0;
  int RightIndent = 0;
  double LineSpacing = 1;
  TcxTextHighlight Highlight;
};

// Lays a text out and draws it, or measures it into the rectangle with txCalcRect. Answers the
// height from the rectangle's top, or the number of rows with txCalcRowCount.
int DrawTextWithLayout(HDC dc, std::u16string text, TRect& rect, unsigned flags,
                       const TcxTextOptions& options = {});
// In the character set of the font.
int DrawTextWithLayout(HDC dc, std::string_view text, TRect& rect, unsigned flags,
                       const TcxTextOptions& options = {});
