#include "DesktopTest.h"
#include "FoundationTest.h"
#include "Messages.h"
#include "PainterSheet.h"
#include "ReferencePicture.h"
#include "SharedCanvases.h"
#include "SystemColors.h"
#include "TcxBitmap.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "TcxOffice11LookAndFeelPainter.h"
#include "TcxStandardLookAndFeelPainter.h"
#include "TcxUltraFlatLookAndFeelPainter.h"
#include "TcxWinXPLookAndFeelPainter.h"

namespace {

using PaintersTest = FoundationTest<DesktopTest>;

struct Look {
  const char* name;
  PainterClass painter;
  const char* scheme = nullptr;  // of the theme's colours
  bool hasThemes = true;
};
const Look kLooks[] = {{"standard", TcxStandardLookAndFeelPainter::Class()},
                       {"flat", TcxFlatLookAndFeelPainter::Class()},
                       {"ultraflat", TcxUltraFlatLookAndFeelPainter::Class()},
                       {"office11", TcxOffice11LookAndFeelPainter::Class()},
                       {"office11blue", TcxOffice11LookAndFeelPainter::Class(), "NormalColor"},
                       {"native", TcxWinXPLookAndFeelPainter::Class()},
                       {"nativeplain", TcxWinXPLookAndFeelPainter::Class(), nullptr, false}};

class PainterSheetTest : public PaintersTest, public testing::WithParamInterface<Look> {};

TEST_P(PainterSheetTest, EveryElementLooksAsItDid) {
  SystemInfo system = System();
  system.hasThemes = GetParam().hasThemes;
  if (GetParam().scheme) system.themeColor = GetParam().scheme;
  const ScopedSystem scope(system);
  BroadcastMessage(WM_THEMECHANGED);
  EXPECT_TRUE(MatchesPicture(DrawPainterSheet(GetParam().painter),
                             "ui/foundation/painters/" + std::string(GetParam().name) + ".png"));
}
INSTANTIATE_TEST_SUITE_P(Looks, PainterSheetTest, testing::ValuesIn(kLooks),
                         [](const auto& info) { return std::string(info.param.name); });

// A picture in which every pixel differs, so that nothing drawn on it goes unnoticed.
class PainterDrawingTest : public PaintersTest {
 protected:
  static constexpr int kSize = 40;

  void SetUp() override {
    PaintersTest::SetUp();
    picture_ = MakeOwned<TcxBitmap>(kSize, kSize);
    for (int y = 0; y < kSize; ++y)
      for (int x = 0; x < kSize; ++x) canvas()->SetPixelColor(x, y, Untouched(x, y));
  }
  void TearDown() override {
    picture_.reset();
    PaintersTest::TearDown();
  }

  TcxCanvas* canvas() { return picture_->CxCanvas(); }
  TColor At(int x, int y) { return picture_->Canvas()->Pixels(x, y); }
  static TColor Untouched(int x, int y) { return x << 16 | y << 8 | 0x77; }
  TRect Touched() {
    TRect result;
    for (int y = 0; y < kSize; ++y)
      for (int x = 0; x < kSize; ++x)
        if (At(x, y) != Untouched(x, y)) UnionRect(result, result, Bounds(x, y, 1, 1));
    return result;
  }

 private:
  Owned<TcxBitmap> picture_;
};

const PainterClass kBase = TcxCustomLookAndFeelPainter::Class();

TEST(ArrowTriangle, StandsInTheMiddle) {
  using Points = std::array<TPoint, 3>;
  const auto points = [](const TRect& bounds, bool proportional, TcxArrowDirection direction) {
    return TcxCustomLookAndFeelPainter::ArrowTrianglePoints(bounds, 0, proportional, direction);
  };
  EXPECT_EQ(points({0, 0, 9, 9}, false, adUp), (Points{{{2, 5}, {4, 3}, {6, 5}}}));
  EXPECT_EQ(points({0, 0, 9, 9}, false, adRight), (Points{{{3, 2}, {5, 4}, {3, 6}}}));
  EXPECT_EQ(points({0, 0, 20, 10}, true, adDown), points({5, 0, 15, 10}, false, adDown));
  EXPECT_EQ(points({0, 0, 10, 20}, true, adLeft), points({0, 5, 10, 15}, false, adLeft));
}

TEST_F(PainterDrawingTest, WhoDrawsTheBackgroundStillGetsTheText) {
  struct Drawer : TObject {
    void Draw(TcxCanvas*, const TRect&, bool& done) { done = true; }
  } drawer;
  CellArgs cell{.bounds = {0, 0, 40, 40}, .textBounds = {5, 5, 35, 25}, .text = "Wg"};
  cell.drawBackground = TcxDrawBackgroundEvent::Of<&Drawer::Draw>(&drawer);
  kBase->PaintContent(canvas(), cell);
  const TRect text = Touched();
  EXPECT_FALSE(text.IsEmpty());
  EXPECT_LT(text.Width(), 30);
  cell.drawBackground = nullptr;
  kBase->PaintContent(canvas(), cell);
  EXPECT_EQ(Touched(), cell.bounds);
}

TEST_F(PainterDrawingTest, ASizeGripKeepsWhatLiesBelow) {
  for (const TcxCorner corner : {coTopLeft, coTopRight, coBottomLeft, coBottomRight})
    kBase->PaintSizeGrip(canvas(), {10, 10, 27, 27}, corner);
  const TRect dots = Touched();
  EXPECT_FALSE(dots.IsEmpty());
  EXPECT_EQ(At(18, 18), Untouched(18, 18));
  EXPECT_EQ(At(10, 18), Untouched(10, 18));
}

TEST_F(PainterDrawingTest, PartsOfScrollBarsStayInTheirBounds) {
  const TRect bounds{10, 10, 27, 27};
  for (const Look& look : kLooks) {
    look.painter->PaintScrollBarPart(canvas(), bounds, true, cxbsDisabled, spThumb);
    look.painter->PaintScrollBarPart(canvas(), {10, 10, 10, 27}, true, cxbsNormal, spThumb);
  }
  EXPECT_TRUE(Touched().IsEmpty()) << "a disabled thumb does not show";
  for (const Look& look : kLooks)
    for (int part = spArrowBefore; part <= spPageAfter; ++part)
      look.painter->PaintScrollBarPart(canvas(), bounds, false, cxbsPressed,
                                       static_cast<TcxScrollBarPart>(part));
  EXPECT_EQ(Touched(), bounds);
}

TEST_F(PainterDrawingTest, WhatIsPaintedAfterAnExpandButtonLeavesItAlone) {
  for (const Look& look : kLooks) {
    if (!look.painter->ExpandButtonPaintedFirst()) continue;
    const ScopedClip clip(canvas());
    look.painter->PaintExpandButton(canvas(), {10, 10, 21, 21}, true, clDefault);
    const TColor corner = At(10, 10), middle = At(15, 15);
    canvas()->FillRectWithColor({0, 0, 40, 40}, clRed);
    EXPECT_EQ(At(10, 10), corner) << look.name;
    EXPECT_EQ(At(15, 15), middle) << look.name;
    EXPECT_EQ(At(21, 21), clRed) << look.name;
  }
}

TEST_F(PaintersTest, SizesFollowTheLook) {
  EXPECT_EQ(kBase->ButtonFocusBounds(nullptr, {0, 0, 6, 6}), (TRect{0, 0, 6, 6}));
  const PainterClass flat = TcxUltraFlatLookAndFeelPainter::Class();
  TFont* font = ScreenCanvasInstance()->CanvasFont();
  EXPECT_EQ(flat->HeaderWidthForText(ScreenCanvasInstance(), cxBordersAll, font, "Satellite"),
            ScreenCanvasInstance()->WidthOfText("Satellite") + 4);
  EXPECT_EQ(flat->HeaderHeightForText(13), 19);
  // The left neighbour draws the line between the two.
  EXPECT_EQ(flat->HeaderBoundsForHiddenSides({10, 0, 50, 20}, {bLeft}, cxBordersAll),
            (TRect{9, 0, 50, 20}));
  EXPECT_EQ(flat->ButtonGroupBorderWidths(1, 0), (TRect{2, 2, 1, 2}));
  EXPECT_EQ(flat->ButtonGroupBorderWidths(3, 2), (TRect{1, 2, 2, 2}));
}

TEST_F(PaintersTest, APageButtonGrowsWithItsText) {
  const TRect bounds{0, 100, 17, 200};
  const NavigationLayout room = kBase->NavigationButtonsLayout(false, false, bounds, 20, 30);
  EXPECT_EQ(room.button, bounds);
  EXPECT_EQ(room.text, (TRect{0, 132, 15, 180}));
  const NavigationLayout grown = kBase->NavigationButtonsLayout(false, false, bounds, 20, 58);
  EXPECT_EQ(grown.button, (TRect{0, 90, 17, 210}));
  EXPECT_EQ(grown.arrow.Top, room.arrow.Top - 10);
  const NavigationLayout small = kBase->NavigationButtonsLayout(false, true, bounds, 20, 58);
  EXPECT_TRUE(small.text.IsEmpty());
  EXPECT_EQ(small.button.Height(), 33);
}

TEST_F(PaintersTest, HighContrastShowsWhatIsHot) {
  const COLORREF face = GetSysColor(COLOR_BTNFACE);
  SetSysColor(COLOR_BTNFACE, 0xFFFFFF);
  const TColor hot = TcxUltraFlatLookAndFeelPainter::Class()->ButtonFaceColor(cxbsHot);
  SetSysColor(COLOR_BTNFACE, face);
  EXPECT_EQ(ColorToRGB(hot), GetSysColor(COLOR_HIGHLIGHT));
}

}  // namespace
