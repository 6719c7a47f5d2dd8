#include "Bitmaps.h"
#include "DesktopTest.h"
#include "DeviceContexts.h"
#include "Fills.h"
#include "Messages.h"
#include "TestWindow.h"
#include "Theme.h"

namespace {

class ParentBackgroundTest : public DesktopTest {};

TEST_F(ParentBackgroundTest, ParentPaintsItselfBelowTheChild) {
  const auto form = MakeOwned<TestWindow>(TRect{100, 100, 300, 300}, RGB(1, 1, 1));
  const auto child = MakeOwned<TestWindow>(TRect{50, 40, 90, 80}, RGB(1, 1, 1), form.get());
  const HBRUSH red = CreateSolidBrush(RGB(255, 0, 0));
  const HBRUSH grey = CreateSolidBrush(RGB(9, 9, 9));
  form->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_ERASEBKGND)
      FillRect(HDC(message.WParam), {0, 0, 300, 300}, grey);
    else if (message.Msg == WM_PRINTCLIENT)
      FillRect(HDC(message.WParam), {55, 45, 300, 300}, red);
    else
      return false;
    return true;
  };
  const HDC dc = CreateCompatibleDC(nullptr);
  const HBITMAP bitmap = CreateBitmap(40, 40);
  const HBITMAP old = SelectObject(dc, bitmap);
  const TPoint origin = GetWindowOrgEx(dc);
  ASSERT_TRUE(DrawThemeParentBackground(*child, dc, {0, 0, 20, 20}));
  const auto at = [&](int x, int y) { return GetBitmapPixels(bitmap).pixels[40 * y + x]; };
  EXPECT_EQ(at(4, 4), 0x090909u);
  EXPECT_EQ(at(5, 5), 0xFF0000u);
  EXPECT_EQ(at(19, 19), 0xFF0000u);
  EXPECT_EQ(at(20, 19), 0u) << "outside the rectangle";
  EXPECT_EQ(GetWindowOrgEx(dc), origin);
  SelectObject(dc, old);
  DeleteObject(bitmap);
  DeleteObject(red);
  DeleteObject(grey);
  DeleteDC(dc);
}

}  // namespace
