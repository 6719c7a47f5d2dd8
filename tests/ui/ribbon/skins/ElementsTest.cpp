#include "BitmapPixels.h"
#include "Gradients.h"
#include "Resources.h"
#include "RibbonSkinTest.h"
#include "TcxBitmap.h"

namespace {

using SkinElementsTest = FoundationTest<DesktopTest>;

// Draws on a ground of its own and answers what was painted.
template <class Draw>
TRect Touched(Draw draw) {
  constexpr int kSize = 100;
  constexpr TColor kGround = TColor(0x010203);
  const auto bitmap = MakeOwned<TcxBitmap>(kSize, kSize);
  const HDC dc = bitmap->Canvas()->Handle();
  FillRectWithSolidColor(dc, bitmap->FullRect(), kGround);
  draw(dc);
  TRect touched;
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x)
      if (bitmap->Canvas()->Pixels(x, y) != kGround)
        UnionRect(touched, touched, Bounds(x, y, 1, 1));
  return touched;
}

TEST_F(SkinElementsTest, ElementsKeepToTheirPlaces) {
  const UnitRun units(RibbonUnits());
  auto* skin = Cast<TdxCustomRibbonSkin>(BarSkinManager()->Skin(0));

  EXPECT_EQ(Touched([&](HDC dc) {
              skin->DrawSmallButton(dc, {10, 10, 40, 32}, ssNormal);
            }),
            TRect());
  EXPECT_EQ(Touched([&](HDC dc) { skin->DrawSmallButton(dc, {10, 10, 40, 32}, 99); }), TRect());
  EXPECT_EQ(Touched([&](HDC dc) {
              skin->DrawSmallButton(dc, {10, 10, 40, 32}, ssHot);
            }),
            (TRect{10, 10, 40, 32}));

  // A toolbar without room for its round end is not there.
  const auto toolbar = [&](int width) {
    return Touched([&](HDC dc) { skin->DrawQuickAccessToolbar(dc, Bounds(0, 0, width, 24), {}); });
  };
  EXPECT_EQ(toolbar(20), TRect());
  EXPECT_EQ(toolbar(30), (TRect{0, 3, 18, 20}));

  // A thin lower border lies between the sides, a thick one under them.
  TdxRibbonFormCaptionData form{
      .active = true, .bounds = {0, 0, 60, 60}, .borderStyle = bsSizeable};
  EXPECT_EQ(Touched([&](HDC dc) {
              skin->DrawFormBorders(dc, {4, 0, 4, 4}, form, 20);
            }),
            form.bounds);
  form.state = wsMinimized;
  EXPECT_EQ(Touched([&](HDC dc) {
              skin->DrawFormCaption(dc, {0, 0, 60, 20}, form);
            }),
            (TRect{0, 0, 60, 20}));
}

TEST_F(SkinElementsTest, BarsAskByNumber) {
  const UnitRun units(RibbonUnits());
  auto* skin = Cast<TdxCustomRibbonSkin>(BarSkinManager()->Skin(0));
  const TRect rect{10, 10, 60, 60};
  const auto drawn = [&](int part, int state) {
    return Touched([&](HDC dc) { EXPECT_TRUE(skin->DrawBarPart(dc, rect, part, state)) << part; });
  };
  EXPECT_EQ(drawn(0, ssNormal), (TRect{10, 34, 60, 36}));
  EXPECT_EQ(drawn(2, ssNormal), (TRect{34, 10, 36, 60}));
  EXPECT_EQ(drawn(3, ssHot), rect);
  EXPECT_EQ(drawn(55, ssHot), rect);
  EXPECT_EQ(drawn(390, ssNormal), rect);
  EXPECT_FALSE(skin->DrawBarPart({}, rect, 1, ssNormal));
}

// The smallest places and unknown states, too.
TEST_F(SkinElementsTest, NoPartLeavesItsPlace) {
  const UnitRun units(RibbonUnits());
  auto* skin = Cast<TdxCustomRibbonSkin>(BarSkinManager()->Skin(1));
  const auto bitmap = MakeOwned<TcxBitmap>(60, 60);
  const PixelBuffer pixels = PixelsOf(bitmap.get());
  const std::size_t count = 60 * 60;
  const HDC dc = bitmap->Canvas()->Handle();
  int parts = 0;
  for (int part = -1; part < 1100; ++part) {
    const bool isGrip = part >= 59 && part <= 62;  // which are as wide as their height asks for
    if (isGrip || !skin->DrawBarPart(dc, {}, part, ssNormal)) continue;
    ++parts;
    for (int state = -1; state < 10; ++state)
      for (const TSize size : {TSize{0, 9}, {1, 8}, {2, 40}, {40, 9}, {7, 7}, {40, 40}}) {
        std::fill_n(pixels.pixels, count, 0xFF010203);
        skin->DrawBarPart(dc, Bounds(10, 10, size.cx, size.cy), part, state);
        for (int y = 0; y < size.cy; ++y)
          std::fill_n(pixels.pixels + (y + 10) * pixels.stride + 10, size.cx, 0xFF010203);
        ASSERT_EQ(std::count(pixels.pixels, pixels.pixels + count, 0xFF010203), count)
            << "part " << part << " in state " << state << ", " << size.cx << "x" << size.cy;
      }
  }
  EXPECT_GT(parts, 50);
  // Its parts are there again when they are needed.
  skin->Clear();
  EXPECT_TRUE(skin->DrawBarPart(dc, {0, 0, 20, 20}, 3, ssHot));
  EXPECT_NE(pixels.pixels[10 * 60 + 10], 0xFF010203);
  EXPECT_FALSE(BarSkinManager()->RemoveSkin(BarSkinManager()->FindSkin("Green")));
}

class SkinWithoutPictures : public TdxCustomRibbonSkin {
  CLASS(SkinWithoutPictures, TdxCustomRibbonSkin)
 public:
  std::string GetSchemeName() const override { return "None"; }

 protected:
  std::string_view RibbonSheet() const override { return "RIBBONNONE"; }
};

TEST_F(SkinElementsTest, AMissingPictureIsToldWhenItIsDrawn) {
  const UnitRun units(RibbonUnits());
  const auto skin = MakeOwned<SkinWithoutPictures>();
  EXPECT_FALSE(Touched([&](HDC dc) { skin->DrawSmallButton(dc, {0, 0, 9, 9}, ssHot); }).IsEmpty());
  EXPECT_THROW(Touched([&](HDC dc) { skin->DrawStatusBar(dc, {0, 0, 9, 9}); }), EResNotFound);
}

}  // namespace
