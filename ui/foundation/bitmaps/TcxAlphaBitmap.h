#pragma once

#include <vector>

#include "TcxBitmap32.h"

enum TcxPixelOperation : std::uint8_t {
  poLight,
  poDisabled,
  poAverage,
  poOpaque,
  poMask,  // transparent pixels become white with alpha 255, all others 0
  poGray,
  poDimGray,   // mostly the green channel
  poSolidify,  // pixels with alpha 0 get 255
  poHatch,
  poFill,  // with the transparent background
  poClearAlpha,
};

// Colours of a hatch and how strongly they cover. Its squares are counted from the bottom left.
struct TcxHatch {
  TColor color1 = clNone;
  std::uint8_t alpha1 = 0;
  TColor color2 = clNone;
  std::uint8_t alpha2 = 0;
  int step = 1;
};

// A 32-bit bitmap that knows which of its pixels are transparent, and can show its picture in other
// states.
class TcxAlphaBitmap : public TcxBitmap32 {
  CLASS(TcxAlphaBitmap, TcxBitmap32)
 public:
  // Pixels of exactly this value are transparent.
  std::uint32_t TransparentBkColor() const { return background_; }
  void SetTransparentBkColor(std::uint32_t value) { background_ = value; }
  // So are those of these colours, whatever their alpha.
  void AddTransparentColor(TColor color);
  void ClearTransparentColors() { colors_.clear(); }
  // Only this colour is transparent, everything else shows.
  void SetTransparentColor(TColor color);
  bool IsTransparentPixel(std::uint32_t pixel) const {
    return pixel == background_ || std::ranges::find(colors_, pixel & 0xFFFFFF) != colors_.end();
  }

  // Fills with the transparent background if that has an alpha.
  void Clear() override;
  void SetHatch(const TcxHatch& hatch);
  // Leaves transparent pixels alone, except to fill, mask or change all alphas.
  void ApplyPixelOperation(TcxPixelOperation operation);

 private:
  template <class Change>
  void ForShownPixels(Change change);
  void Lighten();
  void DrawHatch();

  std::uint32_t background_ = 0;
  std::vector<std::uint32_t> colors_;
  TcxHatch hatch_;
};

Owned<TcxAlphaBitmap> CloneAsAlphaBitmap(TBitmap* bitmap);

// Puts the shape of a picture into another bitmap: white where it is transparent, else black.
// Without alpha the bitmap's transparent colour tells.
void CopyAlphaBitmapTo(TcxBitmap32* source, TBitmap* mask);

// The picture with its transparent colour turned into transparent pixels, all others opaque.
void AssignTransparentAsAlpha(TBitmap* bitmap, TBitmap* destination);

// Shows a shadow where the picture is transparent (white in the mask) but opaque `offset` pixels up
// and to the left. The picture can grow to have room for all of it.
void AddDropShadow(TcxAlphaBitmap* image, TcxAlphaBitmap* mask, int offset, TColor color,
                   bool grow);
