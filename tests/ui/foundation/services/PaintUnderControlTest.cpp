#include "PaintUnderControl.h"

#include "ColorArithmetic.h"
#include "ControlsTest.h"
#include "SystemInfo.h"
#include "TCustomControl.h"
#include "TcxBitmap32.h"

namespace {

constexpr std::uint32_t kBlue = 0x0000FF;

// Each of its pixels tells where it is.
class TPattern : public TCustomControl {
  CLASS(TPattern, TCustomControl)
 public:
  static constexpr TSize kSize{60, 40};
  static TColor ColorAt(int x, int y) { return x * 4 + y * 4 * 256; }

 protected:
  void Paint() override {
    for (int y = 0; y < kSize.cy; ++y)
      for (int x = 0; x < kSize.cx; ++x) Canvas()->SetPixels(x, y, ColorAt(x, y));
  }
};

class PaintUnderControlTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    auto* form = MakeForm(300, 200);
    parent = New<TPattern>(form);
    parent->SetBounds(0, 0, TPattern::kSize.cx, TPattern::kSize.cy);
    parent->SetParent(form);
    below = MakeChild({20, 10, 25, 15});
    control = MakeChild({10, 5, 40, 30});
    above = MakeChild({30, 10, 35, 15});
  }
  TWinControl* MakeChild(const TRect& bounds) {
    auto* child = New<TWinControl>(parent);
    child->SetBoundsRect(bounds);
    child->SetColor(clBlue);
    child->SetParent(parent);
    return child;
  }
  std::uint32_t At(int x, int y) {
    return picture->Pixels()[static_cast<std::size_t>(y * picture->Width() + x)] & 0xFFFFFF;
  }
  // Of the parent, under a point of the control.
  static std::uint32_t Expected(int x, int y) {
    return ColorToRGBQuad(TPattern::ColorAt(x + 10, y + 5), 0);
  }

  TPattern* parent = nullptr;
  TWinControl* below = nullptr;
  TWinControl* control = nullptr;
  TWinControl* above = nullptr;
  Owned<TcxBitmap32> picture = MakeOwned<TcxBitmap32>(30, 25);
};

TEST_F(PaintUnderControlTest, ParentShowsWhereItIs) {
  SystemInfo plain = System();
  plain.hasThemes = false;
  for (bool hasThemes : {true, false}) {
    picture->Clear();
    const ScopedSystem scope(hasThemes ? System() : plain);
    picture->CxCanvas()->CanvasFont()->SetHeight(-20);
    cxDrawThemeParentBackground(control, picture->CxCanvas(), {2, 3, 20, 20});
    EXPECT_EQ(At(2, 3), Expected(2, 3));
    EXPECT_EQ(At(19, 19), Expected(19, 19));
    EXPECT_EQ(At(1, 3), 0u);
    EXPECT_EQ(At(20, 19), 0u);
    // The canvas goes on as before.
    EXPECT_GT(picture->CxCanvas()->HeightOfText("x"), 20);
    EXPECT_EQ(picture->CxCanvas()->DCWindowOrigin(), TPoint());
  }
}

TEST_F(PaintUnderControlTest, SiblingsShowOnlyWhenTheyLieBelow) {
  PaintParentUnderControl(control, picture->CxCanvas(), {0, 0, 30, 25}, true);
  EXPECT_EQ(At(10, 5), kBlue);
  EXPECT_EQ(At(20, 5), Expected(20, 5));
  PaintParentUnderControl(control, picture->CxCanvas(), {0, 0, 30, 25}, false, {3, 0});
  EXPECT_EQ(At(10, 5), Expected(7, 5));
  EXPECT_FALSE(parent->ControlState().Has(csPaintCopy));
}

TEST_F(PaintUnderControlTest, NothingLiesUnderAControlWithoutParent) {
  const auto alone = MakeOwned<TWinControl>(nullptr);
  PaintParentUnderControl(alone.get(), picture->CxCanvas(), {0, 0, 30, 25});
  EXPECT_EQ(At(10, 5), 0u);
}

}  // namespace
