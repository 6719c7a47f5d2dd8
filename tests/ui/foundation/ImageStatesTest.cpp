#include <gtest/gtest.h>

#include <cmath>

#include "DrawImageOrGlyph.h"
#include "DrawnPicture.h"
#include "Fills.h"
#include "PictureFiles.h"
#include "ReferencePicture.h"
#include "SystemColors.h"
#include "SystemInfo.h"
#include "TImageList.h"
#include "TcxAlphaBitmap.h"

namespace {

constexpr TcxImageState kStates[] = {imsNormal, imsDisabled, imsFaded,
                                     imsGray,   imsLight,    imsShadowed};

// A round button with a check mark, once with a transparent colour and once with soft edges.
Owned<TBitmap> MakeGlyph(bool hasAlpha) {
  constexpr int kSize = 24;
  auto glyph = MakeOwned<TBitmap>();
  glyph->SetPixelFormat(hasAlpha ? pf32bit : pf24bit);
  glyph->SetSize(kSize, kSize);
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x) {
      const double distance = std::hypot(x - 11.5, y - 11.5);
      const double cover = std::clamp(11.5 - distance, 0.0, 1.0);
      const bool mark = x >= 6 && x < 18 && std::abs((x < 10 ? x + 3 : 22 - x) - y) < 2;
      const std::uint32_t color = mark ? 0xFFFFFF : y < 12 ? 0x3584E4 : 0x1A5FB4;
      std::uint32_t pixel = 0;
      for (int shift = 0; shift < 24; shift += 8)
        pixel |= static_cast<std::uint32_t>((color >> shift & 255) * cover) << shift;
      glyph->ScanLine(y)[x] = hasAlpha      ? pixel | static_cast<std::uint32_t>(255 * cover) << 24
                              : cover > 0.5 ? color
                                            : 0xFF00FF;
    }
  return glyph;
}

// Each state in a column; glyphs at their own size and stretched, and pictures of a list.
PixelImage DrawStates() {
  DrawnPicture picture(6 * 60 + 12, 4 * 60 + 12);
  const HDC dc = picture.canvas->CanvasHandle();
  FillRect(dc, {0, 0, 500, 500}, GetSysColorBrush(COLOR_BTNFACE));
  const auto glyph = MakeGlyph(false), soft = MakeGlyph(true);
  const auto list = MakeOwned<TImageList>(nullptr);
  list->SetWidth(24);
  list->SetHeight(24);
  list->AddMasked(glyph.get(), clFuchsia);
  const TcxImageSource images[] = {{glyph.get()}, {soft.get()}, {nullptr, list.get(), 0}, {soft.get()}};
  for (int row = 0; row < 4; ++row)
    for (TcxImageState state : kStates) {
      const TRect cell = Bounds(12 + state * 60, 12 + row * 60, 48, 48);
      TRect rect = cell;
      if (row < 3) InflateRect(rect, -12, -12);
      DrawImageOrGlyph(dc, rect, cell, images[row], state, {.smooth = true});
    }
  return picture.bitmap->Image();
}

TEST(ImageStatesTest, LookAsTheyDid) {
  EXPECT_TRUE(MatchesPicture(DrawStates(), "ui/foundation/states.png"));
}

TEST(ImageStatesTest, LookAlikeWithoutImageBlending) {
  SystemInfo bare = System();
  bare.hasImageBlending = false;
  const ScopedSystem scope(bare);
  EXPECT_TRUE(MatchesPicture(DrawStates(), "ui/foundation/states.png"));
}

TEST(ImageStatesTest, NothingIsDrawnWithoutAPicture) {
  DrawnPicture picture(20, 20);
  const auto empty = MakeOwned<TBitmap>();
  const auto list = MakeOwned<TImageList>(nullptr);
  const TcxImageSource images[] = {
      {}, {empty.get()}, {empty.get(), list.get(), 0}, {nullptr, list.get(), -1}};
  for (const TcxImageSource& image : images)
    DrawImageOrGlyph(picture.canvas->CanvasHandle(), {0, 0, 16, 16}, {0, 0, 20, 20}, image,
                     imsNormal, {.background = BlackBrush()});
  EXPECT_TRUE(picture.Ink().IsEmpty());
}

TEST(ImageStatesTest, PicturesKeepToTheirRectangle) {
  DrawnPicture picture(40, 40);
  const auto glyph = MakeGlyph(false);
  DrawImageOrGlyph(picture.canvas->CanvasHandle(), {5, 5, 29, 29}, {10, 10, 20, 20}, {glyph.get()},
                   imsShadowed);
  EXPECT_EQ(picture.Ink(), (TRect{10, 10, 20, 20}));
}

TEST(ImageStatesTest, ShapeIsWhiteWhereTransparent) {
  const auto source = MakeOwned<TcxBitmap32>(2, 2);
  const std::uint32_t pixels[] = {0x000000FF, 0x00FF00FF, 0x00FF00FF, 0x00000000};
  std::copy(std::begin(pixels), std::end(pixels), source->Pixels().begin());
  const auto mask = MakeOwned<TcxBitmap>(2, 2);
  CopyAlphaBitmapTo(source.get(), mask.get());
  // The colour of the bottom left pixel is transparent; black is not.
  EXPECT_EQ(mask->Image().pixels, (std::vector<std::uint32_t>{0, 0xFFFFFF, 0xFFFFFF, 0}));
}

TEST(ImageStatesTest, BlackOfAListsPictureStaysBlack) {
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetPixelFormat(pf24bit);
  glyph->SetSize(16, 16);
  for (int y = 0; y < 16; ++y)
    std::fill_n(glyph->ScanLine(y), 16, y < 4 ? 0xFF00FFu : y < 8 ? 0u : 0x030201u);
  const auto list = MakeOwned<TImageList>(nullptr);
  list->AddMasked(glyph.get(), clFuchsia);
  DrawnPicture picture(16, 16);
  FillRect(picture.canvas->CanvasHandle(), {0, 0, 16, 16}, WhiteBrush());
  DrawImageOrGlyph(picture.canvas->CanvasHandle(), {0, 0, 16, 16}, {0, 0, 16, 16},
                   {nullptr, list.get(), 0}, imsNormal);
  const PixelImage image = picture.bitmap->Image();
  EXPECT_EQ(image.Row(1)[5] & 0xFFFFFF, 0xFFFFFFu);
  EXPECT_EQ(image.Row(5)[5] & 0xFFFFFF, 0u);
  EXPECT_EQ(image.Row(12)[5] & 0xFFFFFF, 0x030201u);
}

}  // namespace
