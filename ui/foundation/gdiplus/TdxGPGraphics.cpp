#include "TdxGPGraphics.h"

#include "Guards.h"
#include "TdxGPImage.h"

void TdxGPGraphics::DrawBitmap(TBitmap* bitmap, const TRect& to, std::uint8_t alpha) {
  if (bitmap->IsEmpty()) return;
  const TdxGPImage image = TdxGPImage::CreateFromBitmap(bitmap);
  DrawGdipImage(graphics_, to, image.ImageBounds(), alpha, image);
}

void DrawGdipImage(GpGraphics* graphics, const TRect& to, const TRect& from, std::uint8_t alpha,
                   GpImage* image) {
  if (to.IsEmpty() || from.IsEmpty()) return;
  bool visible = false;
  CheckGdipStatus(GdipIsVisibleRectI(graphics, to.Left, to.Top, to.Width(), to.Height(), &visible));
  if (!visible) return;

  GpImageAttributes* attributes = nullptr;
  const ScopeExit dispose([&] { GdipDisposeImageAttributes(attributes); });
  if (alpha != 255) {
    GpColorMatrix matrix{};
    for (int i = 0; i < 5; ++i) matrix.m[i][i] = 1;
    matrix.m[3][3] = alpha / 255.0f;
    CheckGdipStatus(GdipCreateImageAttributes(&attributes));
    CheckGdipStatus(GdipSetImageAttributesColorMatrix(attributes, 1, true, &matrix));
  }
  CheckGdipStatus(GdipDrawImageRectRectI(graphics, image, to.Left, to.Top, to.Width(), to.Height(),
                                         from.Left, from.Top, from.Width(), from.Height(),
                                         gpUnitPixel, attributes));
}

void FillGradientRectGdip(HDC dc, const TRect& rect, TColor color1, TColor color2, int mode,
                          std::uint8_t alpha1, std::uint8_t alpha2) {
  if (rect.IsEmpty()) return;
  const TdxGPGraphics graphics(dc);
  // A pixel more on every side keeps the gradient from starting again at the edges.
  const GpRect area{rect.Left - 1, rect.Top - 1, rect.Width() + 2, rect.Height() + 2};
  GpBrush* brush = nullptr;
  CheckGdipStatus(GdipCreateLineBrushFromRectI(&area, ColorToGdipColor(color1, alpha1),
                                               ColorToGdipColor(color2, alpha2), mode, gpWrapTile,
                                               &brush));
  const ScopeExit dispose([&] { GdipDeleteBrush(brush); });
  CheckGdipStatus(
      GdipFillRectangleI(graphics, brush, rect.Left, rect.Top, rect.Width(), rect.Height()));
}
