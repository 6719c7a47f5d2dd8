#pragma once

#include "BarPaintTypes.h"
#include "Edges.h"
#include "cxGeometry.h"

class TBitmap;

// Drawing that all painters share.

inline TRect Inside(const TRect& rect, int margin = 1) {
  return RectInflatedBy(rect, -margin, -margin);
}

// Tiles that lie as if they began at the origin's corner; without a picture the brush or the
// colour.
void PaintBackgroundRect(const BarFill& fill, TBitmap* picture);
void TileBitmap(HDC dc, const TRect& dest, const TRect& source, TBitmap* bitmap);
// The frame around the content stays as it is.
void ExcludeFrameFromClip(HDC dc, const TRect& frame, const TRect& content);

// Pixels of highlight and face by turns: the ground of what is down.
HBRUSH CheckerBrush();
void BuildCheckerBrush();
void FreeCheckerBrush();

void FillRectInColor(HDC dc, const TRect& rect, TColor color);
void FrameRectInColor(HDC dc, const TRect& rect, TColor color);
void DrawEdgeOf(HDC dc, TRect rect, unsigned edge, unsigned sides = BF_RECT);
// A triangle; a disabled one that is not flat is embossed.
void DrawItemArrow(const BarArrowArgs& args);
// Five pixels high and points to the right, or wide and down.
void DrawChevronMark(HDC dc, TPoint corner, bool pointsDown, TColor color);
// Nine by seven pixels, or twice that.
void DrawCheckMark(HDC dc, TPoint corner, int scale, TColor color);
// The system's corner of a window that can be sized; what is below shows through.
void DrawClassicSizeGrip(HDC dc, const TRect& rect);
// Two pixels wide, every other one.
void DrawDottedFocusFrame(HDC dc, const TRect& rect);

// An item's picture, kept by its control once it is prepared (without one: drawn directly).
struct BarGlyphArgs {
  HDC dc{};
  TRect glyph{};
  TRect area{};
  TcxImageSource image{};
  BarGlyphState state{};
  bool isDisabledFaded = false;
  bool isSelectedFlat = false;
  bool grayScale = false;
};
void DrawBarGlyph(TdxBarItemControl* control, const BarGlyphArgs& args);
