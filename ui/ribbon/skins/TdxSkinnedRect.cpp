#include "TdxSkinnedRect.h"

#include "Clipping.h"
#include "NineCells.h"
#include "TdxGPGraphics.h"

void TdxSkinnedRect::LoadFromBitmap(const std::shared_ptr<SkinSheet>& sheet, const TRect& source,
                                    const TRect& margins) {
  sheet_ = sheet;
  source_ = source;
  margins_ = contentOffsets_ = margins;
}

TRect TdxSkinnedRect::GetContentRect(const TRect& rect) const {
  return {rect.Left + contentOffsets_.Left, rect.Top + contentOffsets_.Top,
          rect.Right - contentOffsets_.Right, rect.Bottom - contentOffsets_.Bottom};
}

bool TdxSkinnedRect::LiesIn(const PixelBuffer& sheet) const {
  TRect inside;
  return IntersectRect(inside, source_, {0, 0, sheet.width, sheet.height}) && inside == source_ &&
         MinSize().cx <= source_.Width() && MinSize().cy <= source_.Height();
}

void TdxSkinnedRect::Draw(HDC dc, const TRect& rect, std::uint8_t alpha) {
  if (!sheet_ || rect.IsEmpty() || !RectVisible(dc, rect)) return;
  const PixelBuffer& sheet = sheet_->Pixels();
  if (!LiesIn(sheet)) return;
  const TSize size{rect.Width(), rect.Height()};
  // Quicker than to keep them: sizes change with every window that is dragged.
  const auto pixels = StretchNineCells(sheet, source_, margins_, size,
                                       interpolation_ != gpInterpolationNearestNeighbor);
  GpImage* image = nullptr;
  CheckGdipStatus(GdipCreateBitmapFromScan0(size.cx, size.cy, size.cx * 4, gpPremultipliedARGB,
                                            reinterpret_cast<std::uint8_t*>(pixels.get()), &image));
  const TdxGPImage owner(image);
  DrawGdipImage(TdxGPGraphics(dc), rect, owner.ImageBounds(), alpha, image);
}
