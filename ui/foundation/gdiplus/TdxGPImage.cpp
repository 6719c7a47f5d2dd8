#include "TdxGPImage.h"

#include <algorithm>
#include <span>

#include "Bitmaps.h"
#include "Guards.h"
#include "Premultiply.h"
#include "TStream.h"
#include "TdxGPGraphics.h"

namespace {

constexpr int kSmallestFile = 14;

TdxGPImage MakeEmpty(int width, int height) {
  GpImage* image = nullptr;
  CheckGdipStatus(
      GdipCreateBitmapFromScan0(width, height, 0, gpPremultipliedARGB, nullptr, &image));
  return TdxGPImage(image);
}

// What device contexts have drawn has no alpha, but for a logo on it.
bool IsDrawing(const PixelBuffer& buffer) {
  const std::span pixels(buffer.pixels, std::size_t(buffer.width) * std::size_t(buffer.height));
  return !std::ranges::all_of(pixels, IsPremultiplied);
}

}  // namespace

TdxGPImage TdxGPImage::CreateFromBitmap(TBitmap* bitmap) {
  if (!GdiPlusAvailable() || bitmap->IsEmpty()) return {};
  const HBITMAP handle = bitmap->Handle();
  const PixelBuffer pixels = GetBitmapPixels(handle);
  GpImage* image = nullptr;
  if (bitmap->PixelFormat() != pf32bit || IsDrawing(pixels)) {
    CheckGdipStatus(GdipCreateBitmapFromHBITMAP(handle, &image));
    return TdxGPImage(image);
  }
  CheckGdipStatus(
      GdipCreateBitmapFromScan0(pixels.width, pixels.height, pixels.stride * 4, gpPremultipliedARGB,
                                reinterpret_cast<std::uint8_t*>(pixels.pixels), &image));
  return TdxGPImage(image).CopyImage();
}

TdxGPImage TdxGPImage::CreateFromStream(TStream* stream) {
  if (!GdiPlusAvailable() || stream->BytesLeft() < kSmallestFile) return {};
  const std::int64_t start = stream->Position();
  const std::string mark = stream->ReadBytes(2);
  stream->SetPosition(start);
  if (mark == "BM") {
    // The alpha of bitmaps belongs to colours that are scaled by it already.
    const auto bitmap = MakeOwned<TBitmap>();
    bitmap->LoadFromStream(stream);
    return CreateFromBitmap(bitmap.get());
  }
  GpImage* image = nullptr;
  CheckGdipStatus(GdipCreateBitmapFromStream(stream, &image));
  return TdxGPImage(image);
}

TdxGPImage TdxGPImage::CopyImage() const {
  if (!image_) return {};
  GpImage* copy = nullptr;
  CheckGdipStatus(GdipCloneImage(image_, &copy));
  return TdxGPImage(copy);
}

TRect TdxGPImage::ImageBounds() const {
  if (!image_) return {};
  float width = 0, height = 0;
  CheckGdipStatus(GdipGetImageDimension(image_, &width, &height));
  return {0, 0, static_cast<int>(width), static_cast<int>(height)};
}

Owned<TBitmap> TdxGPImage::MakeBitmap() const {
  auto bitmap = MakeOwned<TBitmap>();
  bitmap->SetPixelFormat(pf32bit);
  if (image_) {
    HBITMAP handle;
    CheckGdipStatus(GdipCreateHBITMAPFromBitmap(image_, &handle, 0));
    bitmap->SetHandle(handle);
  }
  return bitmap;
}

void TdxGPImage::SaveAsPNG(TStream* stream) const {
  GpClassId encoder;
  if (image_ && FindImageEncoder("image/png", encoder))
    CheckGdipStatus(GdipSaveImageToStream(image_, stream, &encoder));
}

void TdxGPImage::DrawToDC(HDC dc, const TRect& to) const {
  if (image_) DrawGdipImage(TdxGPGraphics(dc), to, ImageBounds(), 255, image_);
}

TdxGPImage TdxGPImage::BlendWith(const TdxGPImage& other, std::uint8_t alpha) const {
  if (!image_) return {};
  const TRect whole = ImageBounds();
  TdxGPImage result = MakeEmpty(whole.Right, whole.Bottom);
  GpGraphics* graphics = nullptr;
  CheckGdipStatus(GdipGetImageGraphicsContext(result, &graphics));
  const ScopeExit dispose([&] { GdipDeleteGraphics(graphics); });
  DrawGdipImage(graphics, whole, whole, 255, image_);
  if (other) DrawGdipImage(graphics, whole, other.ImageBounds(), alpha, other);
  return result;
}
