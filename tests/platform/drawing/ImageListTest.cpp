#include <gtest/gtest.h>

#include "BitmapDC.h"
#include "Bitmaps.h"
#include "Exception.h"
#include "Fills.h"
#include "ImageLists.h"
#include "TStream.h"

namespace {

constexpr std::uint32_t kKey = 0xFF00FF;

// A strip of tiles; tile n is filled with the colour n + 1, its first pixel is the key colour.
HBITMAP Strip(int width, int height, int tile, int depth = 24) {
  const HBITMAP bitmap = CreateBitmap(width, height, depth);
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  const int columns = std::max(width / tile, 1);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      pixels.pixels[y * width + x] =
          x % tile + y % tile ? std::uint32_t(y / tile * columns + x / tile + 1) : kKey;
  return bitmap;
}

class ImageListTest : public testing::Test {
 protected:
  void SetUp() override { list_ = ImageList_Create(4, 4, ILC_COLOR32 | ILC_MASK, 0, 4); }
  void TearDown() override { ImageList_Destroy(list_); }

  int Add(HBITMAP bitmap, HBITMAP mask = nullptr) {
    const int index = ImageList_Add(list_, bitmap, mask);
    DeleteObject(bitmap);
    if (mask) DeleteObject(mask);
    return index;
  }
  std::uint32_t At(int index, int x, int y, bool mask = false) {
    IMAGEINFO info;
    if (!ImageList_GetImageInfo(list_, index, info)) return 0xDEAD;
    const PixelBuffer pixels = GetBitmapPixels(mask ? info.hbmMask : info.hbmImage);
    return pixels.pixels[(info.rcImage.Top + y) * pixels.stride + info.rcImage.Left + x];
  }
  std::string Order() {
    std::string order;
    for (int i = 0; i < ImageList_GetImageCount(list_); ++i)
      order += std::to_string(At(i, 1, 1)) + " ";
    return order;
  }

  HIMAGELIST list_;
};

TEST_F(ImageListTest, ABitmapIsCutOnlyWhenBothSidesFit) {
  const struct {
    TSize bitmap;
    int images;
  } cases[] = {{{12, 4}, 3}, {{8, 8}, 4}, {{4, 8}, 2}, {{10, 4}, 1}, {{4, 6}, 1}, {{2, 2}, 1}};
  int count = 0;
  for (const auto& c : cases) {
    EXPECT_EQ(ImageCountInBitmap(c.bitmap, {4, 4}), c.images);
    EXPECT_EQ(Add(Strip(c.bitmap.cx, c.bitmap.cy, 4)), count);
    count += c.images;
    EXPECT_EQ(ImageList_GetImageCount(list_), count);
  }
  EXPECT_EQ(Order(), "1 2 3 1 2 3 4 1 2 1 1 1 ");
  // What a smaller picture leaves free is transparent.
  EXPECT_EQ(At(count - 1, 1, 1, true), 0u);
  EXPECT_EQ(At(count - 1, 3, 1, true), 0xFFFFFFu);
  EXPECT_EQ(Add(CreateBitmap(0, 0)), -1);
}

TEST_F(ImageListTest, ImagesMoveAndGoWithTheirMasks) {
  const HBITMAP strip = Strip(80, 4, 4);
  EXPECT_EQ(ImageList_AddMasked(list_, strip, RGB(255, 0, 255)), 0);
  DeleteObject(strip);
  for (int i = 0; i < 3; ++i) ImageList_Copy(list_, i + 1, list_, i, ILCF_SWAP);
  for (int i = 0; i < 15; ++i) ImageList_Remove(list_, 4);
  EXPECT_EQ(Order(), "2 3 4 1 20 ");
  EXPECT_EQ(At(4, 0, 0, true), 0xFFFFFFu);
  EXPECT_EQ(At(4, 1, 0, true), 0u);
  EXPECT_FALSE(ImageList_Remove(list_, 5));
  EXPECT_TRUE(ImageList_Remove(list_, -1));
  EXPECT_EQ(ImageList_GetImageCount(list_), 0);
}

TEST_F(ImageListTest, EqualListsGiveEqualBytesAndComeBack) {
  Add(Strip(12, 4, 4, 32), Strip(12, 4, 4, 1));
  ImageList_Remove(list_, 1);
  const auto stream = MakeOwned<TMemoryStream>();
  ImageList_Write(list_, stream.get());
  stream->SetPosition(0);
  const HIMAGELIST again = ImageList_Read(stream.get());
  EXPECT_EQ(ImageList_GetImageCount(again), 2);
  const auto second = MakeOwned<TMemoryStream>();
  ImageList_Write(again, second.get());
  EXPECT_EQ(stream->Bytes(), second->Bytes());
  ImageList_Destroy(again);
  // Damaged bytes leave nothing behind.
  for (std::size_t i = 0; i < stream->Bytes().size(); i += 3) {
    std::string bytes = stream->Bytes();
    bytes[i] = static_cast<char>(bytes[i] ^ 0x41);
    const auto damaged = MakeOwned<TStringStream>(std::string_view(bytes));
    try {
      ImageList_Destroy(ImageList_Read(damaged.get()));
    } catch (const Exception&) {
    }
  }
}

TEST_F(ImageListTest, DrawsThroughTheMaskAndWithAlpha) {
  const HBITMAP strip = Strip(4, 4, 4);
  ImageList_AddMasked(list_, strip, RGB(255, 0, 255));
  DeleteObject(strip);
  const HBITMAP half = CreateBitmap(4, 4);
  std::fill_n(GetBitmapPixels(half).pixels, 16, 0x80800000);  // red, half covering
  Add(half);
  const HBITMAP bitmap = CreateBitmap(10, 4);
  {
    const BitmapDC dc(bitmap);
    const HBRUSH white = CreateSolidBrush(RGB(255, 255, 255));
    FillRect(dc, {0, 0, 10, 4}, white);
    DeleteObject(white);
    EXPECT_TRUE(ImageList_Draw(list_, 0, dc, 1, 0, ImageLook::Normal));
    EXPECT_TRUE(ImageList_Draw(list_, 1, dc, 5, 0, ImageLook::Normal));
    EXPECT_FALSE(ImageList_Draw(list_, 2, dc, 0, 0, ImageLook::Normal));
  }
  const std::uint32_t* row = GetBitmapPixels(bitmap).pixels;
  EXPECT_EQ(row[1] & 0xFFFFFF, 0xFFFFFFu);
  EXPECT_EQ(row[2] & 0xFFFFFF, 1u);
  EXPECT_NEAR(row[5] & 0xFF, 127, 1);
  EXPECT_EQ(row[5] >> 16 & 0xFF, 255u);
  DeleteObject(bitmap);
}

}  // namespace
