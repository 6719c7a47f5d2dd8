#include "ControlFixture.h"
#include "SystemInfo.h"
#include "TcxDragAndDropArrow.h"
#include "TcxSizeFrame.h"

namespace {

class DragImageTest : public ControlFixture {
 protected:
  void SetUp() override {
    ControlFixture::SetUp();
    form = MakeForm(400, 300);
    form->SetColor(clWhite);
    Application()->ProcessMessages();
  }
  // The form as it is now, with what floats above it.
  void Look() { seen = Picture(form); }
  std::uint32_t Pixel(int x, int y) { return seen.Row(y)[x] & 0xFFFFFF; }
  PixelImage seen;
};

TEST_F(DragImageTest, FollowsTheMouseAndLeavesItToTheFormBelow) {
  const auto image = MakeOwned<TcxDragImage>(&TcxDragImage::CreatePopup);
  image->SetImageBounds({10, 10, 60, 30}, {15, 20});
  image->BitmapCanvas()->FillRectWithColor({0, 0, 50, 20}, clBlack);
  const TPoint mouse = form->ClientToScreen({100, 100});
  display().MoveMouse(mouse);
  image->MoveTo(mouse);
  image->SetVisible(true);
  Look();
  EXPECT_EQ(image->BoundsRect(), Bounds(mouse.X - 5, mouse.Y - 10, 50, 20));
  EXPECT_TRUE(form->Active());
  EXPECT_EQ(WindowFromPoint(mouse), form->Handle());
  EXPECT_NEAR(static_cast<int>(Pixel(100, 100) & 255), 75, 1);  // 180 of 255 black
  image->SetVisible(false);
  Look();
  EXPECT_EQ(Pixel(100, 100), 0xFFFFFFu);
}

TEST_F(DragImageTest, ASizeFrameIsHollow) {
  const auto frame = MakeOwned<TcxSizeFrame>(&TcxSizeFrame::CreateWithFrameWidth, 4);
  const TPoint origin = form->ClientToScreen({50, 50});
  frame->SetFrameRect(Bounds(origin.X, origin.Y, 100, 60));
  frame->SetVisible(true);
  Look();
  int black = 0;
  for (int x = 50; x < 54; ++x) black += Pixel(x, 80) == 0;
  EXPECT_EQ(black, 2);  // half of them: a checker
  for (int x = 54; x < 146; ++x) ASSERT_EQ(Pixel(x, 80), 0xFFFFFFu) << x;
}

TEST(DragArrowTest, PointsAtTheInsertionLineInsideTheClipRectangle) {
  const TRect line{100, 50, 102, 90};
  const TRect clip{20, 20, 80, 80};
  EXPECT_EQ(CalculateArrowRect(line, {}, dasTop), (TRect{95, 41, 106, 50}));
  EXPECT_EQ(CalculateArrowRect(line, {}, dasBottom), (TRect{95, 90, 106, 99}));
  EXPECT_EQ(CalculateArrowRect(line, {}, dasLeft), (TRect{91, 45, 100, 56}));
  EXPECT_EQ(CalculateArrowRect(line, {}, dasRight), (TRect{102, 45, 111, 56}));
  EXPECT_EQ(CalculateArrowRect(line, clip, dasTop), (TRect{74, 41, 85, 50}));
  EXPECT_EQ(CalculateArrowRect(line, clip, dasBottom), (TRect{74, 79, 85, 88}));
}

// The same picture, whether its ground is see-through or its window has the arrow's shape.
TEST_F(DragImageTest, ArrowsShowNothingOfTheirGround) {
  for (const bool transparent : {true, false}) {
    for (const TcxDragArrowSide side : {dasLeft, dasTop, dasRight, dasBottom}) {
      SCOPED_TRACE(side);
      const auto arrow =
          MakeOwned<TcxDragAndDropArrow>(&TcxDragAndDropArrow::CreateArrow, transparent);
      arrow->ShowAtRect(form, {100, 100, 100, 100}, side, {});
      arrow->SetVisible(true);
      Look();
      int green = 0;
      for (int y = 85; y < 115; ++y)
        for (int x = 85; x < 115; ++x) {
          const std::uint32_t pixel = Pixel(x, y);
          ASSERT_NE(pixel, 0xFF00FFu) << x << ", " << y;
          green += pixel == 0x00FF00;
        }
      EXPECT_GT(green, 20);
    }
  }
}

}  // namespace
