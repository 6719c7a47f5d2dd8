#pragma once

#include <string_view>

#include "DeviceContexts.h"
#include "Fonts.h"
#include "TBitmap.h"
#include "TTeeGradient.h"

// A line of text as it covers pixels, to be drawn in other ways than in one colour.
class TextMask {
 public:
  // The text as the context draws it at this point: its font, alignment and angle. OPAQUE covers
  // all of its rectangle.
  TextMask(HDC dc, TPoint at, std::string_view text, BackgroundMode mode = TRANSPARENT);

  // Grows the letters by so many pixels on all sides.
  void Widen(int pixels);
  // Makes edges soft.
  void Blur(int steps);

  void Draw(HDC dc, TColor color, int opacity) const { Draw(dc, {}, color, nullptr, opacity); }
  void DrawMoved(HDC dc, TPoint offset, TColor color, int opacity) const {
    Draw(dc, offset, color, nullptr, opacity);
  }
  void DrawGradient(HDC dc, const TCustomTeeGradient& gradient, int opacity) const {
    Draw(dc, {}, clBlack, &gradient, opacity);
  }

 private:
  void Draw(HDC dc, TPoint offset, TColor color, const TCustomTeeGradient* gradient,
            int opacity) const;
  TRect LettersBounds() const;

  static constexpr int kMargin = 24;  // for what grows
  Owned<TBitmap> letters_;            // white on black
  TRect area_;
};
