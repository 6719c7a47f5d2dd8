#include "DesktopTest.h"
#include "TestWindow.h"
#include "WindowPainting.h"

namespace {

class PaintTest : public DesktopTest {};

// Colours as the screen tells them.
constexpr std::uint32_t kBack = 0x0A0000, kLow = 0x140000, kHigh = 0x1E0000;

TEST_F(PaintTest, ChildrenPaintInsideTheirParentAndAboveEachOther) {
  const auto form = MakeOwned<TestWindow>(TRect{100, 100, 300, 200}, RGB(10, 0, 0));
  const auto low = MakeOwned<TestWindow>(TRect{10, 10, 60, 60}, RGB(20, 0, 0), form.get());
  const auto high = MakeOwned<TestWindow>(TRect{40, 40, 500, 500}, RGB(30, 0, 0), form.get());
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({105, 105}), kBack);
  EXPECT_EQ(display().PixelAt({115, 115}), kLow);
  EXPECT_EQ(display().PixelAt({145, 145}), kHigh);
  EXPECT_EQ(display().PixelAt({299, 199}), kHigh);

  SetWindowPos(*high, {}, 60, 60, 10, 10, SWP_NOZORDER | SWP_NOACTIVATE);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({145, 145}), kLow);
  EXPECT_EQ(display().PixelAt({299, 199}), kBack);
  EXPECT_EQ(display().PixelAt({165, 165}), kHigh);
}

}  // namespace
