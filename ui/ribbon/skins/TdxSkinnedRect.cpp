#include "TdxSkinnedRect.h"

#include "Blits.h"
#include "NineCells.h"
#include "cxGeometry.h"

void TdxSkinnedRect::LoadFromBitmap(const std::shared_ptr<SkinSheet>& sheet, const TRect& source,
                                    const TRect& margins) {
  sheet_ = sheet;
  source_ = source;
  margins_ = contentOffsets_ = margins;
}

TRect TdxSkinnedRect::GetContentRect(const TRect& rect) const {
  return RectInsideMargins(rect, contentOffsets_);
}

bool TdxSkinnedRect::LiesIn(const PixelBuffer& sheet) const {
  TRect inside;
  return IntersectRect(inside, source_, {0, 0, sheet.width, sheet.height}) && inside == source_ &&
         MinSize().cx <= source_.Width() && MinSize().cy <= source_.Height();
}

void TdxSkinnedRect::Draw(HDC dc, const TRect& rect, std::uint8_t alpha) {
  if (!sheet_ || rect.IsEmpty()) return;
  const PixelBuffer& sheet = sheet_->Pixels();
  if (!LiesIn(sheet)) return;
  // Nothing is kept: sizes change with every window that is dragged.
  NineCells cells(sheet, source_, margins_, {rect.Width(), rect.Height()},
                  interpolation_ != gpInterpolationNearestNeighbor);
  BlendRows(dc, rect, alpha, [&](int y) { return cells.Row(y); });
}
