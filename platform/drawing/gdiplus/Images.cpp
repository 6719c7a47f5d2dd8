#include <algorithm>
#include <iterator>

#include "Bitmaps.h"
#include "Drawing.h"
#include "PictureFiles.h"
#include "Premultiply.h"
#include "TStream.h"

namespace {

constexpr GpImageEncoder kEncoders[] = {
    {{{0x50, 0x4E, 0x47, 0x65, 0x6E, 0x63, 0x6F, 0x64, 0x65, 0x72, 1, 0, 0, 0, 0, 0}},
     u"image/png"},
};

GpImage* MakeImage(int width, int height) {
  auto* image = new GpImage;
  image->owned.resize(std::size_t(width) * std::size_t(height));
  image->buffer = {image->owned.data(), width, height, width};
  return image;
}

// Calls change(pixel) for each pixel of a copy.
template <class Change>
GpImage* ChangedCopy(const PixelBuffer& source, Change change) {
  GpImage* image = MakeImage(source.width, source.height);
  for (int y = 0; y < source.height; ++y) {
    const std::uint32_t* from = source.pixels + std::ptrdiff_t{y} * source.stride;
    std::transform(from, from + source.width,
                   image->owned.data() + std::ptrdiff_t{y} * source.width, change);
  }
  return image;
}

// Made smaller, a pixel is the mean of all that it stands for: lines of one pixel are still seen.
cairo_filter_t FilterOf(int interpolation, bool shrinks) {
  switch (interpolation) {
    case gpInterpolationNearestNeighbor:
      return CAIRO_FILTER_NEAREST;
    case gpInterpolationHighQuality:
    case gpInterpolationHighQualityBicubic:
      return CAIRO_FILTER_BEST;
    default:
      return shrinks ? CAIRO_FILTER_GOOD : CAIRO_FILTER_BILINEAR;
  }
}

GpStatus DrawPart(GpGraphics& graphics, const PixelBuffer& image, const GpRectF& target,
                  const TRect& source, double alpha) {
  const Drawing drawing(graphics,
                        {target.X, target.Y, target.X + target.Width, target.Y + target.Height});
  if (!drawing.IsVisible()) return gpOk;
  // A surface of the part alone: its neighbours cannot shine through when it is stretched.
  const PixelBuffer part{image.pixels + std::ptrdiff_t{source.Top} * image.stride + source.Left,
                         source.Width(), source.Height(), image.stride};
  cairo_surface_t* surface = SurfaceOf(part);
  cairo_rectangle(drawing, target.X, target.Y, target.Width, target.Height);
  cairo_clip(drawing);
  cairo_translate(drawing, target.X, target.Y);
  const double scaleX = target.Width / source.Width(), scaleY = target.Height / source.Height();
  cairo_scale(drawing, scaleX, scaleY);
  cairo_set_source_surface(drawing, surface, 0, 0);
  cairo_pattern_t* pattern = cairo_get_source(drawing);
  cairo_pattern_set_extend(pattern, CAIRO_EXTEND_PAD);
  const bool sameSize = scaleX == 1 && scaleY == 1;
  const bool shrinks = scaleX < 1 || scaleY < 1;
  cairo_pattern_set_filter(
      pattern, sameSize ? CAIRO_FILTER_NEAREST : FilterOf(graphics.interpolation, shrinks));
  if (alpha == 1)
    cairo_paint(drawing);
  else
    cairo_paint_with_alpha(drawing, alpha);
  cairo_surface_destroy(surface);
  return gpOk;
}

}  // namespace

cairo_surface_t* SurfaceOf(const PixelBuffer& buffer) {
  return cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(buffer.pixels),
                                             CAIRO_FORMAT_ARGB32, buffer.width, buffer.height,
                                             buffer.stride * 4);
}

cairo_surface_t* CopyOf(const PixelBuffer& buffer) {
  cairo_surface_t* copy =
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, buffer.width, buffer.height);
  cairo_surface_t* source = SurfaceOf(buffer);
  cairo_t* cairo = cairo_create(copy);
  cairo_set_source_surface(cairo, source, 0, 0);
  cairo_paint(cairo);
  cairo_destroy(cairo);
  cairo_surface_destroy(source);
  return copy;
}

GpStatus GdipCreateBitmapFromScan0(int width, int height, int stride, int format,
                                   std::uint8_t* pixels, GpImage** image) {
  if (!image || width <= 0 || height <= 0 || format != gpPremultipliedARGB)
    return gpInvalidParameter;
  if (std::int64_t{width} * height > 1 << 28) return gpOutOfMemory;
  if (!pixels) {
    *image = MakeImage(width, height);
    return gpOk;
  }
  if (stride < width * 4 || stride % 4 != 0) return gpInvalidParameter;
  *image = new GpImage;
  (*image)->buffer = {reinterpret_cast<std::uint32_t*>(pixels), width, height, stride / 4};
  return gpOk;
}

GpStatus GdipCreateBitmapFromStream(TStream* stream, GpImage** image) {
  if (!stream || !image) return gpInvalidParameter;
  try {
    PixelImage picture = DecodePicture(stream->ReadBytes(stream->BytesLeft()));
    const std::uint32_t opaque = picture.bitsPerPixel == 32 ? 0 : 0xFF000000;
    for (std::uint32_t& pixel : picture.pixels) pixel = Premultiply(pixel | opaque);
    auto* made = new GpImage;
    made->owned = std::move(picture.pixels);
    made->buffer = {made->owned.data(), picture.width, picture.height, picture.width};
    *image = made;
    return gpOk;
  } catch (const Exception&) {
    return gpGenericError;
  }
}

GpStatus GdipCreateBitmapFromHBITMAP(HBITMAP bitmap, GpImage** image) {
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  if (!image || pixels.width <= 0 || pixels.height <= 0) return gpInvalidParameter;
  *image = ChangedCopy(pixels, [](std::uint32_t pixel) { return pixel | 0xFF000000; });
  return gpOk;
}

GpStatus GdipCreateMetafileFromEmf(HBITMAP metafile, GpImage** image) {
  return GdipCreateBitmapFromHBITMAP(metafile, image);
}

GpStatus GdipCloneImage(const GpImage* image, GpImage** clone) {
  if (!image || !clone) return gpInvalidParameter;
  *clone = ChangedCopy(image->buffer, [](std::uint32_t pixel) { return pixel; });
  return gpOk;
}

GpStatus GdipDisposeImage(GpImage* image) {
  return Delete(image);
}

GpStatus GdipGetImageDimension(const GpImage* image, float* width, float* height) {
  if (!image || !width || !height) return gpInvalidParameter;
  *width = float(image->buffer.width);
  *height = float(image->buffer.height);
  return gpOk;
}

GpStatus GdipCreateHBITMAPFromBitmap(const GpImage* image, HBITMAP* bitmap, ARGB background) {
  if (!image || !bitmap) return gpInvalidParameter;
  if (background != 0) return gpNotImplemented;
  const PixelBuffer& source = image->buffer;
  *bitmap = CreateBitmap(source.width, source.height);
  const PixelBuffer target = GetBitmapPixels(*bitmap);
  for (int y = 0; y < target.height; ++y)
    std::copy_n(source.pixels + std::ptrdiff_t{y} * source.stride, source.width,
                target.pixels + std::ptrdiff_t{y} * target.stride);
  return gpOk;
}

GpStatus GdipDrawImageI(GpGraphics* graphics, GpImage* image, int x, int y) {
  if (!image) return gpInvalidParameter;
  return GdipDrawImageRectI(graphics, image, x, y, image->buffer.width, image->buffer.height);
}

GpStatus GdipDrawImageRectI(GpGraphics* graphics, GpImage* image, int x, int y, int width,
                            int height) {
  if (!image) return gpInvalidParameter;
  return GdipDrawImageRectRectI(graphics, image, x, y, width, height, 0, 0, image->buffer.width,
                                image->buffer.height, gpUnitPixel, nullptr);
}

GpStatus GdipDrawImageRectRectI(GpGraphics* graphics, GpImage* image, int x, int y, int width,
                                int height, int sourceX, int sourceY, int sourceWidth,
                                int sourceHeight, int unit, const GpImageAttributes* attributes) {
  if (!graphics || !image || unit != gpUnitPixel) return gpInvalidParameter;
  if (width <= 0 || height <= 0 || sourceWidth <= 0 || sourceHeight <= 0) return gpOk;
  const TRect whole = Bounds(0, 0, image->buffer.width, image->buffer.height);
  const TRect asked = Bounds(sourceX, sourceY, sourceWidth, sourceHeight);
  TRect source;
  if (!IntersectRect(source, asked, whole)) return gpOk;
  // Where the image ends, nothing is drawn.
  const float scaleX = float(width) / float(sourceWidth);
  const float scaleY = float(height) / float(sourceHeight);
  const GpRectF target = {float(x) + float(source.Left - asked.Left) * scaleX,
                          float(y) + float(source.Top - asked.Top) * scaleY,
                          float(source.Width()) * scaleX, float(source.Height()) * scaleY};
  return DrawPart(*graphics, image->buffer, target, source, attributes ? attributes->alpha : 1);
}

GpStatus GdipCreateImageAttributes(GpImageAttributes** attributes) {
  if (!attributes) return gpInvalidParameter;
  *attributes = new GpImageAttributes;
  return gpOk;
}

GpStatus GdipDisposeImageAttributes(GpImageAttributes* attributes) {
  return Delete(attributes);
}

GpStatus GdipSetImageAttributesColorMatrix(GpImageAttributes* attributes, int, bool enable,
                                           const GpColorMatrix* matrix) {
  if (!attributes || (enable && !matrix)) return gpInvalidParameter;
  for (int row = 0; enable && row < 5; ++row)
    for (int column = 0; column < 5; ++column)
      if ((row != 3 || column != 3) && matrix->m[row][column] != (row == column ? 1 : 0))
        return gpNotImplemented;
  attributes->alpha = enable ? std::clamp<double>(matrix->m[3][3], 0, 1) : 1;
  return gpOk;
}

GpStatus GdipGetImageEncodersSize(int* count, int* size) {
  if (!count || !size) return gpInvalidParameter;
  *count = int(std::size(kEncoders));
  *size = int(sizeof kEncoders);
  return gpOk;
}

GpStatus GdipGetImageEncoders(int count, int size, GpImageEncoder* encoders) {
  if (!encoders || count != int(std::size(kEncoders)) || size != int(sizeof kEncoders))
    return gpInvalidParameter;
  std::copy(std::begin(kEncoders), std::end(kEncoders), encoders);
  return gpOk;
}

GpStatus GdipSaveImageToStream(const GpImage* image, TStream* stream, const GpClassId* encoder) {
  if (!image || !stream || !encoder || *encoder != kEncoders[0].classId) return gpInvalidParameter;
  PixelImage picture(image->buffer.width, image->buffer.height);
  for (int y = 0; y < picture.height; ++y) {
    const std::uint32_t* row = image->buffer.pixels + std::ptrdiff_t{y} * image->buffer.stride;
    std::transform(row, row + picture.width, picture.Row(y), Unpremultiply);
  }
  try {
    const std::string bytes = EncodePng(picture);
    stream->WriteBuffer(bytes.data(), std::ssize(bytes));
    return gpOk;
  } catch (const Exception&) {
    return gpGenericError;
  }
}
