#include "Office11Sheet.h"

#include "Gradients.h"
#include "Office11Colors.h"
#include "Office11Drawing.h"
#include "TBitmap.h"
#include "TCanvas.h"

namespace {

constexpr int kMargin = 12;
constexpr int kWidth = kOffice11ColumnWidth - 2 * kMargin;
constexpr int kSwatch = 14;
constexpr int kSwatchesInRow = 11;

// A toolbar's gradient with a grip and items: plain, hot, pressed, disabled.
void DrawToolbar(HDC dc, const TRect& bar) {
  const auto& colors = Office11Colors();
  FillBandedGradientRect(dc, bar, colors[ocToolbar1], colors[ocToolbar2], false);
  DrawOffice11GripDots(dc, {bar.Left + 3, bar.Top + 4, bar.Left + 7, bar.Bottom - 4}, true);
  TRect item = Bounds(bar.Left + 12, bar.Top + 2, 22, bar.Height() - 4);
  for (int state = 0; state < 4; ++state, OffsetRect(item, 26, 0)) {
    if (state == 1) FillRectWithGradient(dc, item, colors[ocHot1], colors[ocHot2], false);
    if (state == 2) FillRectWithGradient(dc, item, colors[ocDown1], colors[ocDown2], false);
    if (state == 1 || state == 2) FrameOffice11SelectedRect(dc, item);
    DrawOffice11Arrow(dc, item, state % 2 == 0, state != 3, state == 2);
  }
  FillRectWithSolidColor(dc, Bounds(item.Left + 2, bar.Top + 5, 1, bar.Height() - 10),
                         colors[ocSeparatorDark]);
  FillRectWithSolidColor(dc, Bounds(item.Left + 3, bar.Top + 6, 1, bar.Height() - 10),
                         colors[ocSeparatorLight]);
  DrawOffice11SizeGrip(dc, bar);
}

}  // namespace

void DrawOffice11Column(TCanvas* canvas, int left, const char* title) {
  const auto& colors = Office11Colors();
  const int x = left + kMargin;
  canvas->Brush()->SetStyle(bsClear);
  canvas->TextOut(x, kMargin, title);
  const HDC dc = canvas->Handle();

  int y = 34;
  for (int i = 0; i < kOffice11ColorCount; ++i)
    FillRectWithSolidColor(dc,
                           Bounds(x + i % kSwatchesInRow * (kSwatch + 1),
                                  y + i / kSwatchesInRow * (kSwatch + 1), kSwatch, kSwatch),
                           colors[i]);
  y += 8 * (kSwatch + 1) + 8;
  DrawToolbar(dc, Bounds(x, y, kWidth, 26));
  y += 34;
  FillRectWithGradient(dc, Bounds(x, y, kWidth, 24), colors[ocDock1], colors[ocDock2], true);
  y += 32;
  FillRectWithGradient(dc, Bounds(x, y, 50, 60), colors[ocMark1], colors[ocMark2], false);
  FillBandedGradientRect(dc, Bounds(x + 58, y, 50, 60), colors[ocMark1], colors[ocMark2], false);
  FillRectWithSolidColor(dc, Bounds(x + 116, y, 50, 60), colors[ocMenu]);
  FrameRectWithSolidColor(dc, Bounds(x + 116, y, 50, 60), colors[ocMenuBorder]);
  TBitmap* glyph = Office11SubMenuExpandBitmap();
  glyph->SetTransparent(true);
  canvas->Draw(x + 133, y + 8, glyph);
  canvas->Draw(x + 126, y + 36, Office11ExpandMinusBitmap());
  canvas->Draw(x + 145, y + 36, Office11ExpandPlusBitmap());
}
