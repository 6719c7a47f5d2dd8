#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Blending.h"
#include "DrawImageOrGlyph.h"
#include "DrawnPicture.h"
#include "PackedBlocks.h"
#include "PictureFiles.h"
#include "ResampleBitmap.h"
#include "SystemInfo.h"
#include "TStream.h"
#include "TcxAlphaBitmap.h"
#include "TdxStream.h"

namespace {

using testing::Each;
using testing::ElementsAre;

class TCounter : public TObject {
  CLASS(TCounter, TObject)
 public:
  int changes = 0;
  void Count(TObject*) { ++changes; }
};

// With the stored form open to tests.
class TStoredBitmap : public TcxBitmap {
  CLASS(TStoredBitmap, TcxBitmap)
 public:
  using TcxBitmap::ReadData;
  using TcxBitmap::WriteData;
};

Owned<TcxBitmap32> NumberedBitmap(int width, int height) {
  auto bitmap = MakeOwned<TcxBitmap32>(width, height);
  std::uint32_t number = 0;
  for (std::uint32_t& pixel : bitmap->Pixels()) pixel = ++number;
  return bitmap;
}

TEST(BitmapTest, ReportsLockedChangesOnce) {
  const auto counter = MakeOwned<TCounter>();
  const auto bitmap = MakeOwned<TcxBitmap>(5, 5);
  bitmap->OnChange = TNotifyEvent::Of<&TCounter::Count>(counter.get());
  bitmap->BeginUpdate();
  bitmap->Resize(7, 5);
  bitmap->Resize(-5, 10);
  bitmap->EndUpdate();
  EXPECT_EQ(counter->changes, 1);
  EXPECT_EQ(bitmap->FullRect(), (TRect{0, 0, 0, 10}));
  bitmap->Resize(0, 10);
  bitmap->EndUpdate(true);
  EXPECT_EQ(counter->changes, 1);
}

TEST(BitmapTest, TurnsAndMirrors) {
  // 1 2 3
  // 4 5 6
  const struct {
    TcxRotation rotation;
    bool mirror;
    std::vector<std::uint32_t> pixels;
  } cases[] = {
      {raNone, true, {4, 5, 6, 1, 2, 3}},
      {raCounterclockwise, false, {3, 6, 2, 5, 1, 4}},
      {raCounterclockwise, true, {1, 4, 2, 5, 3, 6}},
      {raClockwise, false, {4, 1, 5, 2, 6, 3}},
      {raClockwise, true, {6, 3, 5, 2, 4, 1}},
      {raHalfTurn, false, {6, 5, 4, 3, 2, 1}},
      {raHalfTurn, true, {3, 2, 1, 6, 5, 4}},
  };
  for (const auto& c : cases) {
    const auto bitmap = NumberedBitmap(3, 2);
    bitmap->Rotate(c.rotation, c.mirror);
    EXPECT_THAT(bitmap->Pixels(), testing::ElementsAreArray(c.pixels)) << c.rotation << c.mirror;
    const bool isQuarter = c.rotation == raCounterclockwise || c.rotation == raClockwise;
    EXPECT_EQ(bitmap->Width(), isQuarter ? 2 : 3);
  }
}

TEST(BitmapTest, PacksRunsOfBlocks) {
  const auto run = [](int count) { return std::string(static_cast<std::size_t>(count) * 4, 'x'); };
  EXPECT_EQ(PackBlocks(run(10), 4), "\x0Axxxx");
  EXPECT_EQ(PackBlocks(run(130), 4), "\x7Dxxxx\x05xxxx");
  EXPECT_EQ(PackBlocks("abccc", 1),
            "\x82"
            "ab\x03"
            "c");
  EXPECT_EQ(PackBlocks("a", 1),
            "\x81"
            "a");

  // Long literal runs, and runs that meet at every place.
  std::string bytes;
  for (int i = 0; i < 2000; ++i) bytes.push_back(static_cast<char>(i % 7 < i % 5 ? i : i / 9));
  for (std::size_t blockSize : {1, 3, 4})
    EXPECT_EQ(UnpackBlocks(PackBlocks(bytes, blockSize), blockSize),
              bytes.substr(0, bytes.size() / blockSize * blockSize));
  EXPECT_EQ(UnpackBlocks("\x05"
                         "ab\x83"
                         "cd",
                         2),
            "ababababab"
            "cd");
}

TEST(BitmapTest, StoredFormKeepsThePicturePackedOrNot) {
  const auto source = MakeOwned<TStoredBitmap>(41, 13, pf24bit);
  source->CxCanvas()->FillRectWithColor({0, 0, 41, 13}, clRed);
  source->CxCanvas()->FillRectWithColor({5, 5, 9, 9}, clBlue);
  std::int64_t plainSize = 0;
  for (bool compress : {false, true}) {
    const auto stream = MakeOwned<TMemoryStream>();
    source->SetCompressData(compress);
    source->WriteData(stream.get());
    stream->SetPosition(0);
    const auto copy = MakeOwned<TStoredBitmap>();
    copy->ReadData(stream.get());
    ASSERT_EQ(copy->FullRect(), source->FullRect());
    EXPECT_EQ(copy->Image().pixels, source->Image().pixels);
    if (!compress)
      plainSize = stream->Size();
    else
      EXPECT_LT(stream->Size(), plainSize / 4);
  }

  // Of a later version, or damaged.
  for (std::string_view bytes : {std::string_view("\x02\0\0\0XDBM\x09\0\x04\0", 12),
                                 std::string_view("\xFF\xFF\xFF\xFFXDBM\x02\0\0\0", 12)})
    EXPECT_THROW(source->ReadData(MakeOwned<TStringStream>(bytes).get()), EInvalidGraphic);
  EXPECT_EQ(source->Width(), 41);
}

TEST(BitmapTest, StaysAt32Bits) {
  const auto bitmap = MakeOwned<TcxBitmap32>(4, 4);
  EXPECT_THROW(bitmap->SetPixelFormat(pf24bit), EdxException);

  const auto stream = MakeOwned<TMemoryStream>();
  MakeOwned<TcxBitmap>(3, 3, pf24bit)->SaveToStream(stream.get());
  stream->SetPosition(0);
  const auto loaded = MakeOwned<TcxBitmap32>();
  loaded->LoadFromStream(stream.get());
  EXPECT_EQ(loaded->PixelFormat(), pf32bit);
  EXPECT_EQ(loaded->Width(), 3);
}

// How far two pictures differ at most, over all channels.
int Difference(TcxBitmap32* a, TcxBitmap32* b) {
  int most = 0;
  for (std::size_t i = 0; i < a->Pixels().size(); ++i)
    for (int shift = 0; shift < 32; shift += 8)
      most = std::max(most, std::abs(static_cast<int>(a->Pixels()[i] >> shift & 255) -
                                     static_cast<int>(b->Pixels()[i] >> shift & 255)));
  return most;
}

TEST(BitmapTest, BlendsAlikeWithAndWithoutTheSystem) {
  const auto source = MakeOwned<TcxBitmap32>(16, 16);
  for (std::uint32_t i = 0; i < 256; ++i) {
    const std::uint32_t alpha = i;
    source->Pixels()[i] = alpha << 24 | (alpha / 2) << 16 | (alpha / 3) << 8 | alpha;
  }
  SystemInfo bare = System();
  bare.hasImageBlending = false;
  for (const TRect& to : {TRect{2, 2, 18, 18}, TRect{1, 3, 30, 20}})
    for (bool smooth : {false, true}) {
      const auto draw = [&] {
        auto target = MakeOwned<TcxBitmap32>(32, 32);
        target->CxCanvas()->FillRectWithColor({0, 0, 32, 32}, clSkyBlue);
        AlphaBlendBitmapToDC(target->Canvas()->Handle(), source.get(), to, source->FullRect(),
                             smooth, 180);
        return target;
      };
      const auto direct = draw();
      const ScopedSystem scope(bare);
      EXPECT_FALSE(AlphaBlendAvailable());
      EXPECT_LE(Difference(direct.get(), draw().get()), 2) << to.Width() << smooth;
    }
}

TEST(BitmapTest, ResamplingKeepsPicturesInShape) {
  const auto plain = MakeOwned<TcxBitmap32>(100, 100);
  plain->ForPixels([](std::uint32_t& pixel) { pixel = 0xFF8040C0; });
  for (const TSize size : {TSize{10, 10}, TSize{250, 30}}) {
    const auto scaled = MakeOwned<TcxBitmap32>(size.cx, size.cy);
    ResampleBitmap(plain.get(), scaled.get());
    const auto expected = MakeOwned<TcxBitmap32>(size.cx, size.cy);
    expected->ForPixels([](std::uint32_t& pixel) { pixel = 0xFF8040C0; });
    EXPECT_LE(Difference(scaled.get(), expected.get()), 16) << size.cx << ' ' << size.cy;
  }
  // Sizes that the filter's reach exceeds.
  for (const TSize size : {TSize{1, 1}, TSize{2, 3}, TSize{3, 1}}) {
    const auto tiny = MakeOwned<TcxBitmap32>(size.cx, size.cy);
    ResampleBitmap(plain.get(), tiny.get());
    ResampleBitmap(tiny.get(), plain.get());
    EXPECT_NE(plain->Pixels()[0], 0u);
  }

  // A thousand small weights make up a whole.
  const auto large = MakeOwned<TcxBitmap32>(2000, 2000), icon = MakeOwned<TcxBitmap32>(16, 16);
  large->ForPixels([](std::uint32_t& pixel) { pixel = 0xFF808080; });
  ResampleBitmap(large.get(), icon.get());
  EXPECT_THAT(icon->Pixels(), Each(0xFF808080));

  const auto numbered = NumberedBitmap(5, 4);
  const auto same = MakeOwned<TcxBitmap32>(5, 4);
  ResampleBitmap(numbered.get(), same.get());
  EXPECT_EQ(Difference(numbered.get(), same.get()), 0);

  // The filter undershoots beside an edge: dark stays dark.
  const auto edge = MakeOwned<TcxBitmap32>(8, 1);
  for (std::size_t i = 4; i < 8; ++i) edge->Pixels()[i] = 0xFFFFFFFF;
  const auto wide = MakeOwned<TcxBitmap32>(32, 1);
  ResampleBitmap(edge.get(), wide.get());
  for (std::size_t i = 0; i < 10; ++i) EXPECT_LT(wide->Pixels()[i] & 255, 30u) << i;
  for (std::size_t i = 22; i < 32; ++i) EXPECT_GT(wide->Pixels()[i] & 255, 225u) << i;
}

TEST(BitmapTest, PixelOperationsSpareTransparentPixels) {
  const auto bitmap = MakeOwned<TcxAlphaBitmap>(4, 1);
  const auto apply = [&](TcxPixelOperation operation) {
    const std::uint32_t pixels[] = {0, 0x00FF00FF, 0x00102030, 0xFF102030};
    std::copy(std::begin(pixels), std::end(pixels), bitmap->Pixels().begin());
    bitmap->ApplyPixelOperation(operation);
    return bitmap->Pixels();
  };
  bitmap->AddTransparentColor(clFuchsia);
  EXPECT_THAT(apply(poMask), ElementsAre(0xFFFFFFFF, 0xFFFFFFFF, 0, 0));
  EXPECT_THAT(apply(poSolidify), ElementsAre(0, 0x00FF00FF, 0xFF102030, 0xFF102030));
  EXPECT_THAT(apply(poAverage), ElementsAre(0, 0x00FF00FF, 0x00202020, 0xFF202020));
  // 0x10 · 0.299 + 0x20 · 0.587 + 0x30 · 0.114 = 29.04
  EXPECT_THAT(apply(poGray), ElementsAre(0, 0x00FF00FF, 0x001D1D1D, 0xFF1D1D1D));
  EXPECT_THAT(apply(poLight), ElementsAre(0, 0x00FF00FF, 0x000D1926, 0xFF58636E));

  bitmap->SetTransparentBkColor(0xFF000000);
  bitmap->Clear();
  EXPECT_THAT(bitmap->Pixels(), Each(0xFF000000));
  bitmap->SetTransparentBkColor(0x00FFFFFF);
  bitmap->Clear();
  EXPECT_THAT(bitmap->Pixels(), Each(0u));
}

TEST(BitmapTest, HatchStartsAtTheBottomLeft) {
  const auto bitmap = MakeOwned<TcxAlphaBitmap>(5, 5);
  bitmap->SetHatch({clRed, 255, clLime, 255, 4});
  const auto pixels = bitmap->Pixels();
  EXPECT_EQ(pixels[4 * 5], 0xFFFF0000);
  EXPECT_EQ(pixels[4 * 5 + 4], 0xFF00FF00);
  EXPECT_EQ(pixels[0], 0xFF00FF00);
}

TEST(BitmapTest, TransparentColorBecomesAlphaAndBlackStays) {
  DrawnPicture picture(2, 2);
  picture.bitmap->SetPixelFormat(pf24bit);
  picture.bitmap->ScanLine(0)[0] = 0;
  picture.bitmap->ScanLine(0)[1] = 0x123456;
  const auto result = MakeOwned<TcxBitmap32>();
  AssignTransparentAsAlpha(picture.bitmap.get(), result.get());
  EXPECT_THAT(result->Pixels(), ElementsAre(0xFF000000, 0xFF123456, 0, 0));
}

}  // namespace
