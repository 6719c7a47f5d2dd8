#include "Blending.h"
#include "Compare.h"
#include "Desktop.h"
#include "EditorsExtendedUnits.h"
#include "OffscreenDisplay.h"
#include "RibbonUnits.h"
#include "TcxBitmap.h"
#include "TdxBarSkinManager.h"
#include "TdxCustomRibbonSkin.h"

// A part of a skin at sizes that change with every drawing, beside one blend of its area.

namespace {

template <class Test>
void WithRibbon(Test test) {
  OpenDisplay(std::make_unique<OffscreenDisplay>());
  {
    const UnitRun units(RibbonUnits());
    test();
  }
  CloseDisplay();
}

using Element = void (*)(TdxCustomRibbonSkin* skin, HDC dc, const TRect& rect);

void DrawPart(benchmark::State& state, Element draw, TSize size) {
  WithRibbon([&] {
    auto* skin = Cast<TdxCustomRibbonSkin>(BarSkinManager()->Skin(0));
    constexpr int kSteps = 50;
    const auto screen = MakeOwned<TcxBitmap>(size.cx + kSteps, size.cy);
    const Owned<TBitmap> picture = CreateBitmapOfSize(size.cx + kSteps, size.cy);
    draw(skin, picture->Canvas()->Handle(), Bounds(0, 0, size.cx + kSteps, size.cy));
    const HDC dc = screen->Canvas()->Handle(), source = picture->Canvas()->Handle();
    int step = 0;
    const auto rect = [&] { return Bounds(0, 0, size.cx + step % kSteps, size.cy); };
    Compare(
        state, [&] { draw(skin, dc, rect()); }, [&] { AlphaBlendDC(dc, source, rect(), rect()); },
        [&] { ++step; });
  });
}

constexpr Element kGroups = [](auto* skin, HDC dc, const TRect& r) {
  skin->DrawTabGroupsArea(dc, r);
};
constexpr Element kTab = [](auto* skin, HDC dc, const TRect& r) { skin->DrawTab(dc, r, tsActive); };
constexpr Element kButton = [](auto* skin, HDC dc, const TRect& r) {
  skin->DrawSmallButton(dc, r, ssHot);
};
BENCHMARK_CAPTURE(DrawPart, groups, kGroups, TSize{1000, 100})->UseManualTime();
BENCHMARK_CAPTURE(DrawPart, tab, kTab, TSize{70, 24})->UseManualTime();
BENCHMARK_CAPTURE(DrawPart, button, kButton, TSize{60, 22})->UseManualTime();

// What the skins add to the start of a program.
void StartUnits(benchmark::State& state) {
  OpenDisplay(std::make_unique<OffscreenDisplay>());
  {
    const UnitRun needed(EditorsExtendedUnits());
    for (auto _ : state) const UnitRun units(RibbonUnits());
  }
  CloseDisplay();
}
BENCHMARK(StartUnits);

}  // namespace
