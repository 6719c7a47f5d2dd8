#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <random>

#include "Exception.h"
#include "PictureFiles.h"
#include "Seeds.h"
#include "TObject.h"

namespace {

// Black, white and colours with every alpha; no two rows alike.
PixelImage Sample(int width, int height, int bits) {
  PixelImage image(width, height, bits);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      const auto n = static_cast<std::uint32_t>(x * 7 + y * 13);
      std::uint32_t pixel = (n * 0x010305 ^ n << 17) & 0xFFFFFF;
      if (bits == 1) pixel = n % 3 ? 0xFFFFFF : 0;
      if (bits == 4) pixel = n % 16 * 0x0F0301;
      if (bits == 8) pixel = n % 256 * 0x010100;
      if (bits == 32) pixel |= n % 256 << 24;
      image.Row(y)[x] = pixel;
    }
  return image;
}

// A converter, while people go on working.
TEST(PictureFile, AThreadMayConvertPictures) {
  auto converted = std::async(std::launch::async, [] {
    PixelImage image = Sample(9, 9, 24);
    for (int i = 0; i < 2000; ++i) image = DecodePng(EncodePng(image));
    return EncodeJpeg(image, 90).size();
  });
  while (converted.wait_for(std::chrono::seconds()) != std::future_status::ready)
    Free(New<TObject>());
  EXPECT_GT(converted.get(), 0U);
}

TEST(PictureFile, BitmapsOfEveryDepthComeBackUnchanged) {
  for (const int bits : {1, 4, 8, 15, 16, 24, 32})
    for (const int width : {1, 3, 33}) {
      PixelImage image = Sample(width, 5, bits);
      image.pixelsPerMeter = 3780;
      if (bits == 15 || bits == 16) image = DecodeBmp(EncodeBmp(image));  // what 5 bits can tell
      const PixelImage again = DecodeBmp(EncodeBmp(image));
      EXPECT_EQ(again.bitsPerPixel, bits);
      EXPECT_EQ(again.pixelsPerMeter, 3780);
      EXPECT_EQ(again.pixels, image.pixels) << bits << " bits, " << width << " wide";
    }
}

TEST(PictureFile, APngOf16BitsKeepsItsColours) {
  // One pixel of the grey 0xC8C8.
  constexpr unsigned char file[] = {
      0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, 0x00, 0x00, 0x00, 0x0D, 0x49, 0x48,
      0x44, 0x52, 0x00, 0x00, 0x00, 0x01, 0x00, 0x00, 0x00, 0x01, 0x10, 0x00, 0x00, 0x00,
      0x00, 0x6A, 0xEE, 0x47, 0x16, 0x00, 0x00, 0x00, 0x0B, 0x49, 0x44, 0x41, 0x54, 0x78,
      0x9C, 0x63, 0x38, 0x71, 0x02, 0x00, 0x02, 0x5B, 0x01, 0x91, 0x93, 0xBD, 0xF1, 0xE7,
      0x00, 0x00, 0x00, 0x00, 0x49, 0x45, 0x4E, 0x44, 0xAE, 0x42, 0x60, 0x82};
  const PixelImage image = DecodePng({reinterpret_cast<const char*>(file), sizeof file});
  EXPECT_EQ(image.pixels[0] & 0xFFFFFF, 0xC8C8C8u);
}

TEST(PictureFile, PngKeepsAlphaAndJpegTheColours) {
  const PixelImage image = Sample(33, 20, 32);
  EXPECT_EQ(DecodePicture(EncodePng(image)).pixels, image.pixels);

  PixelImage plain(40, 24, 24);
  std::fill(plain.pixels.begin(), plain.pixels.end(), 0x4080C0);
  const PixelImage again = DecodePicture(EncodeJpeg(plain, 90));
  ASSERT_EQ(again.width, 40);
  ASSERT_EQ(again.height, 24);
  for (int shift = 0; shift < 32; shift += 8)
    EXPECT_NEAR(again.pixels[100] >> shift & 255, plain.pixels[100] >> shift & 255, 3);
}

TEST(PictureFile, KeepsItsSizeOnPaper) {
  PixelImage image = Sample(33, 20, 24);
  EXPECT_EQ(DecodePng(EncodePng(image)).pixelsPerMeter, 0);
  EXPECT_EQ(DecodeJpeg(EncodeJpeg(image, 90)).pixelsPerMeter, 0);
  image.pixelsPerMeter = 11811;  // 300 dots per inch
  EXPECT_EQ(DecodePng(EncodePng(image)).pixelsPerMeter, 11811);
  EXPECT_EQ(DecodeJpeg(EncodeJpeg(image, 90)).pixelsPerMeter, 11811);
}

// A top-down bitmap, run-length codes and a short palette, as other programs write them.
TEST(PictureFile, ReadsWhatOtherProgramsWrite) {
  std::string topDown = EncodeBmp(Sample(5, 3, 24));
  topDown[22] = -3;
  topDown[23] = topDown[24] = topDown[25] = -1;
  const PixelImage turned = DecodeBmp(topDown);
  const PixelImage sample = Sample(5, 3, 24);
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 5; ++x) EXPECT_EQ(turned.Row(y)[x], sample.Row(2 - y)[x]);

  using namespace std::string_literals;
  const std::string runs =
      "BM\0\0\0\0\0\0\0\0\x42\0\0\0"
      "\x28\0\0\0\x04\0\0\0\x02\0\0\0\x01\0\x08\0\x01\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\x03\0\0\0\0\0\0"
      "\0"
      "\0\0\0\0\xFF\0\0\0\0\xFF\0\0"
      "\x03\x01\x01\x02\0\0"          // three of colour 1, one of colour 2
      "\0\x03\x02\x01\x02\0\0\x01"s;  // colours 2, 1, 2; the rest stays black
  const std::vector<std::uint32_t> expected = {0x00FF00, 0x0000FF, 0x00FF00, 0,
                                               0x0000FF, 0x0000FF, 0x0000FF, 0x00FF00};
  EXPECT_EQ(DecodeBmp(runs).pixels, expected);

  const std::string gif =
      "GIF89a\x02\0\x02\0\x80\0\0\xFF\0\0\0\0\xFF!\xF9\x04\x01\0\0\x01\0,\0\0\0\0\x02\0\x02\0\0\x02"
      "\x03\x44\x02\x05\0;"s;  // 0 1 / 1 0, where 1 is transparent
  const std::vector<std::uint32_t> dots = {0xFFFF0000, 0, 0, 0xFFFF0000};
  EXPECT_EQ(DecodePicture(gif).pixels, dots);
}

TEST(PictureFile, IconsAndCursorsKeepSizesAlphaAndHotSpots) {
  const std::vector<IconImage> images = {{Sample(16, 16, 32), {3, 4}}, {Sample(256, 256, 32), {}}};
  const auto cursor = DecodeIcon(EncodeIcon(images, true));
  ASSERT_EQ(cursor.size(), 2u);
  EXPECT_EQ(cursor[0].hotSpot, (TPoint{3, 4}));
  for (int i = 0; i < 2; ++i) EXPECT_EQ(cursor[i].image.pixels, images[i].image.pixels);

  // Without alpha the mask says what is transparent.
  std::string plain = EncodeIcon({{Sample(8, 2, 32), {}}}, false);
  for (std::size_t pixel = 22 + 40; pixel < 22 + 40 + 16 * 4; pixel += 4) plain[pixel + 3] = 0;
  const std::size_t lastRow = plain.size() - 4;
  plain[lastRow] = char(0x80);
  const auto icon = DecodeIcon(plain);
  EXPECT_EQ(icon[0].image.Row(0)[0], 0u);
  EXPECT_EQ(icon[0].image.Row(0)[1] >> 24, 255u);
}

TEST(PictureFile, RefusesAbsurdSizesBeforeTakingMemory) {
  for (const int bits : {1, 8, 32}) {
    std::string file = EncodeBmp(Sample(4, 4, bits));
    file[20] = file[24] = 0x7F;  // more than eight million pixels a side
    EXPECT_THROW(DecodeBmp(file), EInvalidGraphic);
    EXPECT_THROW(DecodeBmp(EncodeBmp(Sample(40, 40, bits)).substr(0, 150)), EInvalidGraphic);
  }
  EXPECT_THROW(DecodePicture(""), EInvalidGraphic);
  EXPECT_THROW(DecodePicture(EncodePng(Sample(99, 99, 32)).substr(0, 900)), EInvalidGraphic);
  EXPECT_THROW(DecodePicture(EncodeJpeg(Sample(99, 99, 24), 90).substr(0, 900)), EInvalidGraphic);
}

TEST(PictureFile, APhotoStandsUprightHoweverTheCameraWasHeld) {
  constexpr std::uint32_t kColors[] = {0xFF0000, 0x00FF00, 0x0000FF, 0xFFFFFF};
  PixelImage stored(64, 32, 24);
  for (int y = 0; y < 32; ++y)
    for (int x = 0; x < 64; ++x) stored.Row(y)[x] = kColors[y / 16 * 2 + x / 32];
  const std::string plain = EncodeJpeg(stored, 100);
  // Its four quarters, row by row, for each way that a file can name.
  const char* const expected[] = {"RGBW", "GRWB", "WBGR", "BWRG", "RBGW", "BRWG", "WGBR", "GWRB"};
  for (int way = 1; way <= 8; ++way) {
    using namespace std::string_literals;
    std::string note = way % 2 ? "II*\0\x08\0\0\0\x01\0\x12\x01\x03\0\x01\0\0\0?\0\0\0"s
                               : "MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0?\0\0"s;
    note[note.find('?')] = static_cast<char>(way);
    const std::string part = "\xFF\xE1\0\x1E"s + "Exif\0\0"s + note;
    const PixelImage photo = DecodeJpeg(plain.substr(0, 2) + part + plain.substr(2));
    ASSERT_EQ(photo.width, way < 5 ? 64 : 32) << way;
    std::string quarters;
    for (const int y : {photo.height / 4, photo.height * 3 / 4})
      for (const int x : {photo.width / 4, photo.width * 3 / 4}) {
        const std::uint32_t pixel = photo.Row(y)[x] & 0x808080;
        quarters += pixel == 0x800000 ? 'R' : pixel == 0x8000 ? 'G' : pixel == 0x80 ? 'B' : 'W';
      }
    EXPECT_EQ(quarters, expected[way - 1]) << way;
  }
}

// Its scan says that it ends with the first of 64 parts, and has them all.
TEST(PictureFile, APhotoOfAPhoneThatIsNotQuiteByTheRulesIsThere) {
  const std::string plain = EncodeJpeg(Sample(99, 99, 24), 90);
  std::string photo = plain;
  const std::size_t scan = photo.find("\xFF\xDA");
  ASSERT_EQ(photo[scan + 12], 63);
  photo[scan + 12] = 0;
  EXPECT_EQ(DecodeJpeg(photo).pixels, DecodeJpeg(plain).pixels);
  // Behind stray bytes it asks for a table that isn't there: nothing of it can be read.
  photo = plain;
  photo[scan + 6] = 0x33;
  photo.insert(photo.find("\xFF\xDB"), "abc");
  EXPECT_THROW(DecodeJpeg(photo), EInvalidGraphic);
}

class DamagedPictureFiles : public testing::TestWithParam<unsigned> {};

// Flips, cuts and repeats bytes of good files, for every loader; what survives must be a picture of
// its size.
TEST_P(DamagedPictureFiles, SurvivesDamagedFiles) {
  std::vector<std::string> files;
  for (const int bits : {1, 4, 8, 16, 24, 32}) files.push_back(EncodeBmp(Sample(20, 9, bits)));
  files.push_back(EncodePng(Sample(20, 9, 32)));
  files.push_back(EncodeJpeg(Sample(40, 30, 24), 80));
  files.push_back(EncodeIcon({{Sample(16, 16, 32), {}}, {Sample(300, 4, 32), {}}}, false));
  using namespace std::string_literals;
  files.push_back(
      "GIF89a\x02\0\x02\0\x80\0\0\xFF\0\0\0\0\xFF!\xF9\x04\x01\0\0\x01\0,\0\0\0\0\x02\0\x02\0\0\x02"
      "\x03\x44\x02\x05\0;"s);

  std::mt19937 random(GetParam());
  const auto below = [&](std::size_t limit) { return random() % limit; };
  int loaded = 0, refused = 0;
  for (int i = 0; i < 10'000; ++i) {
    std::string file = files[below(files.size())];
    for (std::size_t n = below(4) + 1; n > 0 && !file.empty(); --n) {
      const std::size_t at =
          below(2) ? below(file.size()) : below(std::min<std::size_t>(file.size(), 64));
      switch (below(5)) {
        case 0:
          file.resize(at);
          break;
        case 1:
          file.insert(at, file.substr(at, below(20)));
          break;
        case 2:
          file[at] = static_cast<char>(below(2) ? 0xFF : 0x7F);
          break;
        default:
          file[at] ^= static_cast<char>(1 << below(8));
      }
    }
    const bool icon = file.starts_with(std::string_view("\0\0", 2));
    try {
      const PixelImage image = icon ? DecodeIcon(file).front().image : DecodePicture(file);
      ASSERT_EQ(image.pixels.size(), std::size_t(image.width) * std::size_t(image.height));
      ++loaded;
    } catch (const EInvalidGraphic&) {
      ++refused;
    }
  }
  EXPECT_GT(loaded, 0);
  EXPECT_GT(refused, 0);
}

INSTANTIATE_TEST_SUITE_P(Seeds, DamagedPictureFiles, Seeds(1));

}  // namespace
