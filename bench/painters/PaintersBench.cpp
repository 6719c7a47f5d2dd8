#include "Compare.h"
#include "Desktop.h"
#include "Fills.h"
#include "FoundationUnits.h"
#include "OffscreenDisplay.h"
#include "TcxBitmap.h"
#include "TcxLookAndFeel.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "TextOutput.h"

// A screen full of cells and headers by the native painter, beside plain fills and texts; and a new
// look for many controls at once.

namespace {

constexpr TSize kCell{100, 18};
constexpr int kColumns = 10, kRows = 40;

template <class Test>
void WithFoundation(Test test) {
  OpenDisplay(std::make_unique<OffscreenDisplay>());
  {
    const UnitRun units(FoundationUnits());
    test();
  }
  CloseDisplay();
}

template <class Draw>
void EachCell(Draw draw) {
  for (int row = 0; row < kRows; ++row)
    for (int column = 0; column < kColumns; ++column)
      draw(Bounds(column * kCell.cx, row * kCell.cy, kCell.cx, kCell.cy), row % 2 != 0);
}

void PaintCells(benchmark::State& state) {
  const bool isHeader = state.range(0) != 0;
  WithFoundation([&] {
    const auto screen = MakeOwned<TcxBitmap>(kColumns * kCell.cx, kRows * kCell.cy);
    const auto font = MakeOwned<TFont>();
    TcxCanvas* canvas = screen->CxCanvas();
    const TcxPainterClass painter = TcxWinXPLookAndFeelPainter::Class();
    const HBRUSH brushes[] = {CreateSolidBrush(0xFFFFFF), CreateSolidBrush(0xF0FFF0)};
    Compare(
        state,
        [&] {
          EachCell([&](const TRect& r, bool isOdd) {
            const CellArgs cell{.bounds = r,
                                .textBounds = r,
                                .text = "Türksat 4A",
                                .font = font.get(),
                                .color = isOdd ? 0xF0FFF0 : 0xFFFFFF};
            isHeader ? painter->PaintHeader(canvas, cell) : painter->PaintContent(canvas, cell);
          });
        },
        [&] {
          const HDC dc = canvas->CanvasHandle();
          EachCell([&](const TRect& r, bool isOdd) {
            FillRect(dc, r, brushes[isOdd]);
            ExtTextOut(dc, r.Left, r.Top + 2, ETO_CLIPPED, r, "Türksat 4A");
          });
        });
    for (const HBRUSH brush : brushes) DeleteObject(brush);
  });
}
BENCHMARK(PaintCells)->UseManualTime()->ArgName("header")->Arg(0)->Arg(1);

void SwitchLooks(benchmark::State& state) {
  WithFoundation([&] {
    std::vector<Owned<TcxLookAndFeel>> looks;
    for (int i = 0; i < state.range(0); ++i) looks.push_back(MakeOwned<TcxLookAndFeel>());
    bool isNative = false;
    for (auto _ : state) RootLookAndFeelInstance()->SetNativeStyle(isNative = !isNative);
  });
}
BENCHMARK(SwitchLooks)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
