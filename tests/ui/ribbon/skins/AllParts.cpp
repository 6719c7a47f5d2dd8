#include "Gradients.h"
#include "RibbonPictures.h"
#include "TcxBitmap.h"

namespace {

constexpr int kSheetWidth = 1180;
constexpr int kGap = 6;

}  // namespace

PixelImage DrawAllParts(TdxCustomRibbonSkin* skin) {
  const auto sheet = MakeOwned<TcxBitmap>(kSheetWidth, 1060);
  const HDC dc = sheet->Canvas()->Handle();
  FillRectWithSolidColor(dc, sheet->FullRect(), skin->GetPartColor(scRibbon));
  skin->DrawSmallButton(dc, {0, 0, 1, 1}, ssHot);  // makes the parts
  int x = kGap, y = kGap, row = 0;
  for (int i = 0; i < skin->Count(); ++i) {
    TdxSkinnedRect* part = skin->Part(i);
    const int width = part->Source().Width(), height = part->Source().Height();
    const int wide = width + 14, high = height + height / 5 + 2;
    if (x + width + wide + 3 * kGap > kSheetWidth) {
      x = kGap;
      y += row + kGap;
      row = 0;
    }
    const TRect natural = Bounds(x, y, width, height);
    const TRect stretched = Bounds(natural.Right + 4, y, wide, high);
    TRect ground = stretched;
    InflateRect(ground, 2, 2);
    skin->DrawGroupBody(dc, ground, ssNormal);
    part->Draw(dc, natural);
    part->Draw(dc, stretched);
    x = ground.Right + kGap;
    row = std::max(row, high + 2);
  }
  return sheet->Image();
}
