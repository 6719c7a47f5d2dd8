#include <gtest/gtest.h>

#include "Bitmaps.h"
#include "Blits.h"
#include "DeviceContexts.h"
#include "Fills.h"

namespace {

TEST(DeviceContextTest, FillsAndCopies) {
  const HDC dc = CreateCompatibleDC(nullptr);
  const HBITMAP bitmap = CreateBitmap(8, 4);
  const HBITMAP old = SelectObject(dc, bitmap);
  ASSERT_TRUE(old);
  const HBRUSH red = CreateSolidBrush(RGB(255, 1, 2));
  SetWindowOrgEx(dc, {10, 10});
  FillRect(dc, {11, 11, 13, 12}, red);
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  EXPECT_EQ(pixels.pixels[9], 0x00FF0102u);
  EXPECT_EQ(pixels.pixels[10], 0x00FF0102u);
  EXPECT_EQ(pixels.pixels[11], 0u);
  EXPECT_EQ(pixels.pixels[8], 0u);
  // Down and right by one, over itself.
  BitBlt(dc, 11, 11, 7, 3, dc, 10, 10, SRCCOPY);
  EXPECT_EQ(pixels.pixels[9], 0u);
  EXPECT_EQ(pixels.pixels[18], 0x00FF0102u);
  EXPECT_EQ(pixels.pixels[19], 0x00FF0102u);
  SelectObject(dc, old);
  DeleteObject(bitmap);
  DeleteObject(red);
  DeleteDC(dc);
}

}  // namespace
