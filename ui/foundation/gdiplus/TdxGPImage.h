#pragma once

#include <utility>

#include "GdiPlusAccess.h"
#include "TBitmap.h"

// An image of GDI+, or none: without GDI+ every way to make one answers none. It is moved, and
// copied only by CopyImage.
class TdxGPImage {
 public:
  TdxGPImage() = default;
  explicit TdxGPImage(GpImage* image) : image_(image) {}  // takes it over
  TdxGPImage(TdxGPImage&& other) noexcept : image_(std::exchange(other.image_, nullptr)) {}
  TdxGPImage& operator=(TdxGPImage&& other) noexcept {
    std::swap(image_, other.image_);
    return *this;
  }
  ~TdxGPImage() { GdipDisposeImage(image_); }

  // Opaque, unless the bitmap has 32 bits a pixel.
  static TdxGPImage CreateFromBitmap(TBitmap* bitmap);
  // PNG, JPEG, GIF and BMP by content.
  static TdxGPImage CreateFromStream(TStream* stream);

  TdxGPImage CopyImage() const;
  explicit operator bool() const { return image_ != nullptr; }
  operator GpImage*() const { return image_; }

  int ImageWidth() const { return ImageBounds().Right; }
  int ImageHeight() const { return ImageBounds().Bottom; }
  TRect ImageBounds() const;
  // With alpha.
  Owned<TBitmap> MakeBitmap() const;
  void SaveAsPNG(TStream* stream) const;

  void DrawToDC(HDC dc, const TRect& to) const;
  // This image with the other, scaled to it and as strong as alpha says, over it.
  TdxGPImage BlendWith(const TdxGPImage& other, std::uint8_t alpha) const;

 private:
  GpImage* image_ = nullptr;
};
