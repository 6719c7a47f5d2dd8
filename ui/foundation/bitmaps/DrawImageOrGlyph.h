#pragma once

#include "GdiObjects.h"
#include "TColor.h"

class TBitmap;
class TCustomImageList;

enum TcxImageState : std::uint8_t {
  imsNormal,
  imsDisabled,
  imsFaded,
  imsGray,
  imsLight,
  imsShadowed,
};

// Both take nil.
bool HasNonEmptyGlyph(TBitmap* glyph);
bool HasImageAt(TCustomImageList* images, int index);

// A picture of its own, or, without one, a picture of a list.
struct TcxImageSource {
  TBitmap* glyph = nullptr;
  TCustomImageList* images = nullptr;
  int index = -1;

  bool IsEmpty() const { return !HasNonEmptyGlyph(glyph) && !HasImageAt(images, index); }
  TSize Size() const;
};

struct TcxImageOptions {
  bool smooth = false;                   // when the picture is stretched
  HBRUSH background = {};                // behind it; else what is there shows
  TColor transparentColor = clNone;      // for pictures without alpha, like the next
  bool useGlyphTransparentColor = true;  // that of the bottom left pixel
};

// Draws a picture into `imageRect`, showing nothing outside of `drawRect`. This is how everything
// in the library draws its pictures.
void DrawImageOrGlyph(HDC dc, const TRect& imageRect, const TRect& drawRect, const TcxImageSource& image,
                      TcxImageState state, const TcxImageOptions& options = {});

// Frees the bitmaps that it works with.
void FreeWorkBitmaps();
