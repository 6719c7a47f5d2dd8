#include "TcxAlphaBitmap.h"

#include "BlendPixel.h"
#include "ColorArithmetic.h"
#include "Numbers.h"

namespace {

constexpr std::uint32_t kWhite = 0xFFFFFFFF;
constexpr std::uint32_t kAlpha = 0xFF000000;

constexpr std::uint32_t WithGray(std::uint32_t pixel, std::uint32_t gray) {
  return (pixel & kAlpha) | gray * 0x010101;
}

// How bright each channel counts in a grey picture.
struct GrayWeights {
  float red;
  float green;
  float blue;
  std::uint32_t operator()(std::uint32_t pixel) const {
    const float sum = red * static_cast<float>(pixel >> 16 & 255) +
                      green * static_cast<float>(pixel >> 8 & 255) +
                      blue * static_cast<float>(pixel & 255);
    return WithGray(pixel, static_cast<std::uint32_t>(std::lrint(sum)));
  }
};
constexpr GrayWeights kGray{0.299f, 0.587f, 0.114f};
constexpr GrayWeights kDimGray{0.0729f, 0.7146f, 0.2125f};

}  // namespace

void TcxAlphaBitmap::AddTransparentColor(TColor color) {
  colors_.push_back(ColorToRGBQuad(color, 0));
}

void TcxAlphaBitmap::SetTransparentColor(TColor color) {
  ClearTransparentColors();
  AddTransparentColor(color);
  background_ = ColorToRGBQuad(color, 0);
  ApplyPixelOperation(poSolidify);
}

void TcxAlphaBitmap::Clear() {
  if (background_ & kAlpha)
    ApplyPixelOperation(poFill);
  else
    Inherited::Clear();
}

void TcxAlphaBitmap::SetHatch(const TcxHatch& hatch) {
  hatch_ = hatch;
  ApplyPixelOperation(poHatch);
}

template <class Change>
void TcxAlphaBitmap::ForShownPixels(Change change) {
  ForPixels([&](std::uint32_t& pixel) {
    if (!IsTransparentPixel(pixel)) pixel = change(pixel);
  });
}

void TcxAlphaBitmap::Lighten() {
  std::array<std::uint32_t, 256> opaque, other;
  for (int value = 0; value < 256; ++value) {
    opaque[value] = static_cast<std::uint32_t>(value + MulDiv(255 - value, 3, 10));
    other[value] = static_cast<std::uint32_t>(MulDiv(value, 200, 255));
  }
  ForShownPixels([&](std::uint32_t pixel) {
    const auto& table = pixel >= kAlpha ? opaque : other;
    return table[pixel >> 24] << 24 | table[pixel >> 16 & 255] << 16 |
           table[pixel >> 8 & 255] << 8 | table[pixel & 255];
  });
}

void TcxAlphaBitmap::DrawHatch() {
  const PixelTint tints[] = {{ColorToRGBQuad(hatch_.color1, 255), hatch_.alpha1},
                             {ColorToRGBQuad(hatch_.color2, 255), hatch_.alpha2}};
  const int step = std::max(hatch_.step, 1);
  const PixelBuffer buffer = PixelsOf(this);
  for (int y = 0; y < buffer.height; ++y) {
    std::uint32_t* row = buffer.pixels + std::ptrdiff_t{buffer.height - 1 - y} * buffer.stride;
    for (int x = 0; x < buffer.width; ++x) row[x] = tints[(x / step + y / step) % 2](row[x]);
  }
  Changed(this);
}

void TcxAlphaBitmap::ApplyPixelOperation(TcxPixelOperation operation) {
  switch (operation) {
    case poLight:
      return Lighten();
    case poDisabled: {
      const PixelTint tint(ColorToRGBQuad(clBtnShadow, 0xC0), 238);
      return ForShownPixels([&](std::uint32_t pixel) { return tint(kGray(pixel)); });
    }
    case poAverage:
      return ForShownPixels([](std::uint32_t pixel) {
        return WithGray(pixel, ((pixel >> 16 & 255) + (pixel >> 8 & 255) + (pixel & 255)) / 3);
      });
    case poOpaque:
      return SetAlphaChannel(255);
    case poMask:
      return ForPixels(
          [&](std::uint32_t& pixel) { pixel = IsTransparentPixel(pixel) ? kWhite : 0; });
    case poGray:
      return ForShownPixels(kGray);
    case poDimGray:
      return ForShownPixels(kDimGray);
    case poSolidify:
      return ForShownPixels(
          [](std::uint32_t pixel) { return pixel & kAlpha ? pixel : pixel | kAlpha; });
    case poHatch:
      return DrawHatch();
    case poFill:
      return ForPixels([&](std::uint32_t& pixel) { pixel = background_; });
    case poClearAlpha:
      return SetAlphaChannel(0);
  }
}

Owned<TcxAlphaBitmap> CloneAsAlphaBitmap(TBitmap* bitmap) {
  auto clone = MakeOwned<TcxAlphaBitmap>(bitmap->Width(), bitmap->Height());
  clone->CopyBitmap(bitmap);
  return clone;
}

void CopyAlphaBitmapTo(TcxBitmap32* source, TBitmap* mask) {
  const auto shape = CloneAsAlphaBitmap(source);
  if (!shape->HasAlpha()) shape->SetTransparentColor(source->TransparentColor());
  shape->ApplyPixelOperation(poMask);
  BitBlt(mask->Canvas()->Handle(), 0, 0, shape->Width(), shape->Height(), shape->Canvas()->Handle(),
         0, 0, SRCCOPY);
}

void AssignTransparentAsAlpha(TBitmap* bitmap, TBitmap* destination) {
  const auto picture = CloneAsAlphaBitmap(bitmap);
  // Opaque, so that black pixels are not taken for transparent ones.
  picture->MakeOpaque();
  const auto mask = CloneAsAlphaBitmap(picture.get());
  mask->AddTransparentColor(bitmap->TransparentColor());
  mask->ApplyPixelOperation(poMask);
  picture->ApplyMask(mask.get());
  destination->Assign(picture.get());
}

void AddDropShadow(TcxAlphaBitmap* image, TcxAlphaBitmap* mask, int offset, TColor color,
                   bool grow) {
  const PixelBuffer shape = PixelsOf(mask);
  // Outside of the mask there is no picture.
  const auto isOpaque = [&](int x, int y) {
    return x >= 0 && y >= 0 && x < shape.width && y < shape.height &&
           shape.pixels[std::ptrdiff_t{y} * shape.stride + x] == 0;
  };
  if (grow) image->Resize(shape.width + offset, shape.height + offset);
  const PixelBuffer to = PixelsOf(image);
  const std::uint32_t shadow = ColorToRGBQuad(color, 255);
  for (int y = 0; y < to.height; ++y)
    for (int x = 0; x < to.width; ++x)
      if (!isOpaque(x, y) && isOpaque(x - offset, y - offset))
        to.pixels[std::ptrdiff_t{y} * to.stride + x] = shadow;
}
