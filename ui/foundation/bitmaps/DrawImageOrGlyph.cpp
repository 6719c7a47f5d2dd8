#include "DrawImageOrGlyph.h"

#include "BitmapDC.h"
#include "Blending.h"
#include "Fills.h"
#include "TImageList.h"
#include "TcxAlphaBitmap.h"
#include "cxGeometry.h"

namespace {

// Kept from one picture to the next.
struct WorkBitmaps {
  Owned<TcxAlphaBitmap> area;
  Owned<TcxAlphaBitmap> image;
  Owned<TcxAlphaBitmap> mask;
};

WorkBitmaps& Work() {
  static auto* const work = new WorkBitmaps;
  return *work;
}

TcxAlphaBitmap* Prepare(Owned<TcxAlphaBitmap>& bitmap, TSize size) {
  if (!bitmap) bitmap = MakeOwned<TcxAlphaBitmap>();
  bitmap->ClearTransparentColors();
  bitmap->Resize(size.cx, size.cy);
  return bitmap.get();
}

// Copies the picture and answers whether it has alpha; if not, it becomes opaque.
bool ReadImage(const TcxImageSource& source, TcxAlphaBitmap* image) {
  bool hasAlpha = true;
  if (source.glyph) {
    image->CopyBitmap(source.glyph);
    hasAlpha = BitmapBitsPerPixel(source.glyph) >= 32;
  } else {
    IMAGEINFO info;
    ImageList_GetImageInfo(source.images->Handle(), source.index, info);
    BlitRect(image->Canvas()->Handle(), BitmapDC(info.hbmImage), image->FullRect(),
             {info.rcImage.Left, info.rcImage.Top});
  }
  hasAlpha = hasAlpha && image->HasAlpha();
  if (!hasAlpha) image->MakeOpaque();
  return hasAlpha;
}

void ApplyListMask(const TcxImageSource& source, TcxAlphaBitmap* image) {
  IMAGEINFO info;
  ImageList_GetImageInfo(source.images->Handle(), source.index, info);
  const auto mask = MakeOwned<TcxAlphaBitmap>(image->Width(), image->Height());
  BlitRect(mask->Canvas()->Handle(), BitmapDC(info.hbmMask), mask->FullRect(),
           {info.rcImage.Left, info.rcImage.Top});
  mask->ApplyPixelOperation(poSolidify);
  image->ApplyMask(mask.get());
}

// White where the picture is transparent.
void ReadMask(const TcxImageSource& source, TcxAlphaBitmap* image, bool hasAlpha,
              const TcxImageOptions& options, TcxAlphaBitmap* mask) {
  mask->CopyBitmap(image);
  if (!hasAlpha) {
    if (!source.glyph) ApplyListMask(source, mask);
    if (options.transparentColor != clNone) mask->AddTransparentColor(options.transparentColor);
    if (options.useGlyphTransparentColor && source.glyph)
      mask->AddTransparentColor(mask->TransparentColor());
  }
  mask->ApplyPixelOperation(poMask);
}

// Changes the picture and its place, and answers how strongly it is to be drawn.
std::uint8_t ShowState(TcxImageState state, bool hasAlpha, TcxAlphaBitmap* image,
                       TcxAlphaBitmap* mask, TRect& rect) {
  constexpr std::uint8_t kDisabled = 151, kFaded = 64, kFull = 255;
  switch (state) {
    case imsNormal:
      return kFull;
    case imsDisabled:
      image->ApplyPixelOperation(hasAlpha ? poDimGray : poDisabled);
      if (hasAlpha) return kDisabled;
      AddDropShadow(image, mask, 1, clBtnHighlight, false);
      return kFull;
    case imsFaded:
      image->ApplyPixelOperation(poGray);
      return kFaded;
    case imsGray:
      image->ApplyPixelOperation(poAverage);
      return kFull;
    case imsLight:
      image->ApplyPixelOperation(poLight);
      return kFull;
    case imsShadowed:
      AddDropShadow(image, mask, 2, clBtnShadow, true);
      rect = {rect.Left - 1, rect.Top - 1, rect.Right + 1, rect.Bottom + 1};
      return kFull;
  }
  return kFull;
}

}  // namespace

bool HasNonEmptyGlyph(TBitmap* glyph) {
  return glyph && !glyph->IsEmpty();
}

bool HasImageAt(TCustomImageList* images, int index) {
  return images && index >= 0 && index < images->Count();
}

TSize TcxImageSource::Size() const {
  if (HasNonEmptyGlyph(glyph)) return {glyph->Width(), glyph->Height()};
  return images ? TSize{images->Width(), images->Height()} : TSize();
}

void DrawImageOrGlyph(HDC dc, const TRect& imageRect, const TRect& drawRect,
                      const TcxImageSource& image, TcxImageState state,
                      const TcxImageOptions& options) {
  if (image.IsEmpty() || drawRect.IsEmpty()) return;
  TcxImageSource source = image;
  if (!HasNonEmptyGlyph(source.glyph)) source.glyph = nullptr;

  TcxAlphaBitmap* area = Prepare(Work().area, {drawRect.Width(), drawRect.Height()});
  const HDC areaDC = area->Canvas()->Handle();
  if (options.background)
    FillRect(areaDC, area->FullRect(), options.background);
  else
    BlitRect(areaDC, dc, area->FullRect(), {drawRect.Left, drawRect.Top});

  TcxAlphaBitmap* picture = Prepare(Work().image, source.Size());
  TcxAlphaBitmap* mask = Prepare(Work().mask, source.Size());
  const bool hasAlpha = ReadImage(source, picture);
  ReadMask(source, picture, hasAlpha, options, mask);
  picture->ApplyMask(mask);

  TRect rect = RectOffsetBy(imageRect, -drawRect.Left, -drawRect.Top);
  const std::uint8_t alpha = ShowState(state, hasAlpha, picture, mask, rect);
  AlphaBlendBitmapToDC(areaDC, picture, rect, picture->FullRect(), options.smooth, alpha);
  DrawBitmapToDC(dc, area, drawRect);
}

void FreeWorkBitmaps() {
  Work() = {};
}
