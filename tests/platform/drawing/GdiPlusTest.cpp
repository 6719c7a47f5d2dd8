#include "GdiPlus.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Bitmaps.h"
#include "DeviceContexts.h"
#include "Fills.h"
#include "Fonts.h"
#include "GdiPlusSheet.h"
#include "ReferencePicture.h"
#include "Regions.h"
#include "SystemInfo.h"
#include "TStream.h"
#include "TextOutput.h"

namespace {

constexpr ARGB kRed = 0xFFFF0000;
constexpr ARGB kBlue = 0xFF0000FF;

class GdiPlusTest : public testing::Test {
 protected:
  void SetUp() override {
    dc_ = CreateCompatibleDC(nullptr);
    bitmap_ = CreateBitmap(20, 20);
    old_ = SelectObject(dc_, bitmap_);
    Begin();
  }
  void TearDown() override {
    GdipDeleteGraphics(graphics_);
    SelectObject(dc_, old_);
    DeleteObject(bitmap_);
    DeleteDC(dc_);
  }
  // A graphics object on the context as it is now.
  void Begin() {
    if (graphics_) GdipDeleteGraphics(graphics_);
    GdipCreateFromHDC(dc_, &graphics_);
    GdipSetSmoothingMode(graphics_, gpSmoothingHighQuality);
  }
  std::uint32_t At(int x, int y) { return GetBitmapPixels(bitmap_).pixels[y * 20 + x]; }
  // The box around all pixels of the color, right and bottom exclusive.
  TRect Extent(std::uint32_t color) {
    TRect box;
    for (int y = 0; y < 20; ++y)
      for (int x = 0; x < 20; ++x)
        if (At(x, y) == color) UnionRect(box, box, Bounds(x, y, 1, 1));
    return box;
  }
  void Fill(ARGB color, int x, int y, int width, int height) {
    GpBrush* brush = nullptr;
    GdipCreateSolidFill(color, &brush);
    EXPECT_EQ(GdipFillRectangleI(graphics_, brush, x, y, width, height), gpOk);
    GdipDeleteBrush(brush);
  }

  HDC dc_;
  HBITMAP bitmap_, old_;
  GpGraphics* graphics_ = nullptr;
};

TEST_F(GdiPlusTest, FillsAndOutlinesAreWholePixels) {
  Fill(kRed, 2, 3, 5, 6);
  EXPECT_EQ(Extent(kRed), (TRect{2, 3, 7, 9}));
  GpPen* pen = nullptr;
  GdipCreatePen1(kBlue, 1, gpUnitWorld, &pen);
  GdipDrawRectangleI(graphics_, pen, 2, 3, 5, 6);
  EXPECT_EQ(Extent(kBlue), (TRect{2, 3, 8, 10}));
  EXPECT_EQ(Extent(kRed), (TRect{3, 4, 7, 9}));
  GdipSetPenWidth(pen, 0);
  GdipDrawLineI(graphics_, pen, 1, 15, 18, 15);
  for (const int y : {14, 16}) EXPECT_EQ(At(9, y), 0u);
  EXPECT_EQ(At(1, 15), kBlue);
  EXPECT_EQ(At(18, 15), kBlue);
  GdipDeletePen(pen);
}

TEST_F(GdiPlusTest, DrawsWhereTheContextWasWhenItBegan) {
  SetWindowOrgEx(dc_, {-5, 0});
  Begin();
  SetWindowOrgEx(dc_, {0, 0});
  Fill(kRed, 0, 0, 2, 2);
  EXPECT_EQ(Extent(kRed), (TRect{5, 0, 7, 2}));
  // The context's own drawing goes on between.
  const HBRUSH green = CreateSolidBrush(RGB(0, 255, 0));
  FillRect(dc_, {0, 0, 6, 2}, green);
  DeleteObject(green);
  EXPECT_EQ(Extent(0x0000FF00), (TRect{0, 0, 6, 2}));
  Fill(kRed, 0, 1, 1, 1);
  EXPECT_EQ(At(5, 1), kRed);
}

TEST_F(GdiPlusTest, ClipsAreSavedAndSetBackAsRectangles) {
  GpRectF saved;
  GdipGetVisibleClipBounds(graphics_, &saved);
  GdipSetClipRectI(graphics_, 4, 4, 6, 6, gpCombineIntersect);
  GdipSetClipRect(graphics_, 8, 0, 12, 20, gpCombineIntersect);
  const HRGN corner = CreateRectRgn(9, 4, 20, 6);
  GpRegion* region = nullptr;
  GdipCreateRegionHrgn(corner, &region);
  GdipSetClipRegion(graphics_, region, gpCombineExclude);
  Fill(kRed, 0, 0, 20, 20);
  EXPECT_EQ(Extent(kRed), (TRect{8, 4, 10, 10}));
  EXPECT_EQ(At(9, 5), 0u);
  bool visible = true;
  GdipIsVisibleRectI(graphics_, 0, 0, 8, 20, &visible);
  EXPECT_FALSE(visible);
  GdipSetClipRect(graphics_, saved.X, saved.Y, saved.Width, saved.Height, gpCombineReplace);
  Fill(kRed, 0, 0, 20, 20);
  EXPECT_EQ(Extent(kRed), (TRect{0, 0, 20, 20}));
  GdipDeleteRegion(region);
  DeleteObject(corner);
}

// A red cell between blue ones, made larger and smaller in every way: no blue may shine through.
TEST_F(GdiPlusTest, StretchedPartsDoNotShowTheirNeighbours) {
  std::uint32_t pixels[9 * 9];
  for (int i = 0; i < 81; ++i) pixels[i] = i % 9 / 3 == 1 && i / 27 == 1 ? kRed : kBlue;
  GpImage* sheet = nullptr;
  GdipCreateBitmapFromScan0(9, 9, 36, gpPremultipliedARGB, reinterpret_cast<std::uint8_t*>(pixels),
                            &sheet);
  for (int mode = 0; mode <= 7; ++mode)
    for (const int size : {1, 2, 3, 7, 20}) {
      GdipSetInterpolationMode(graphics_, mode);
      GdipDrawImageRectRectI(graphics_, sheet, 0, 0, size, size, 3, 3, 3, 3, gpUnitPixel, nullptr);
      EXPECT_EQ(Extent(kRed), (TRect{0, 0, size, size})) << mode << ", " << size;
      std::fill_n(GetBitmapPixels(bitmap_).pixels, 400, 0);
    }
  GdipDisposeImage(sheet);
}

TEST_F(GdiPlusTest, ImagesAreComposedWithTheirAlpha) {
  GpImage* image = nullptr;
  GdipCreateBitmapFromScan0(4, 4, 0, gpPremultipliedARGB, nullptr, &image);
  GdipDeleteGraphics(graphics_);
  GdipGetImageGraphicsContext(image, &graphics_);
  Fill(0x80FF0000, 0, 0, 4, 4);
  GdipSetCompositingMode(graphics_, gpCompositingSourceCopy);
  Fill(0x400000FF, 0, 0, 1, 1);
  HBITMAP copy;
  GdipCreateHBITMAPFromBitmap(image, &copy, 0);
  EXPECT_EQ(GetBitmapPixels(copy).pixels[0], 0x40000040u);
  EXPECT_EQ(GetBitmapPixels(copy).pixels[1], 0x80800000u);
  DeleteObject(copy);

  // Through a PNG and back, and faded onto a context.
  int count = 0, size = 0;
  GdipGetImageEncodersSize(&count, &size);
  std::vector<GpImageEncoder> encoders(static_cast<std::size_t>(count));
  GdipGetImageEncoders(count, size, encoders.data());
  ASSERT_EQ(std::u16string(encoders[0].mimeType), u"image/png");
  const auto stream = MakeOwned<TMemoryStream>();
  EXPECT_EQ(GdipSaveImageToStream(image, stream.get(), &encoders[0].classId), gpOk);
  GdipDisposeImage(image);
  stream->SetPosition(0);
  ASSERT_EQ(GdipCreateBitmapFromStream(stream.get(), &image), gpOk);
  Begin();
  Fill(0xFFFFFFFF, 0, 0, 20, 20);
  GpImageAttributes* attributes = nullptr;
  GdipCreateImageAttributes(&attributes);
  GpColorMatrix matrix{};
  for (int i = 0; i < 5; ++i) matrix.m[i][i] = i == 3 ? 0.5f : 1;
  GdipSetImageAttributesColorMatrix(attributes, 1, true, &matrix);
  GdipDrawImageRectRectI(graphics_, image, 0, 0, 4, 4, 0, 0, 4, 4, gpUnitPixel, attributes);
  EXPECT_NEAR(At(2, 2) & 255, 191, 1);
  GdipDisposeImageAttributes(attributes);
  GdipDisposeImage(image);
}

TEST_F(GdiPlusTest, TextIsAsWideAsTheContextMeasuresIt) {
  const std::u16string text = u"iiiiWWWW 10.25";
  const HDC dc = CreateCompatibleDC(nullptr);
  const HBITMAP line = CreateBitmap(200, 30);
  SelectObject(dc, line);
  GpFontFamily* family = nullptr;
  ASSERT_EQ(GdipCreateFontFamilyFromName(u"Tahoma", &family), gpOk);
  GpFont* font = nullptr;
  GdipCreateFont(family, 9, gpFontUnderline, gpUnitPoint, &font);
  GpBrush* brush = nullptr;
  GdipCreateSolidFill(kRed, &brush);
  GpGraphics* graphics = nullptr;
  GdipCreateFromHDC(dc, &graphics);
  const GpRectF at{3, 2, 0, 0};
  GdipDrawString(graphics, text.data(), int(text.size()), font, &at, brush);

  LOGFONT record;
  record.lfHeight = -12;
  record.lfFaceName = "Tahoma";
  const HFONT measured = CreateFontIndirect(record);
  SelectObject(dc, measured);
  const TSize size = GetTextExtentPoint32(dc, text);
  int longest = 0;  // the underline
  const PixelBuffer pixels = GetBitmapPixels(line);
  for (int y = 0; y < 30; ++y) {
    const std::uint32_t* row = pixels.pixels + y * 200;
    longest = std::max(longest, int(std::count(row, row + 200, kRed)));
  }
  EXPECT_EQ(longest, size.cx);
  EXPECT_EQ(GdipCreateFontFamilyFromName(u"No Such Font", &family), gpFontFamilyNotFound);
  GdipDeleteGraphics(graphics);
  GdipDeleteBrush(brush);
  GdipDeleteFont(font);
  GdipDeleteFontFamily(family);
  DeleteDC(dc);
  DeleteObject(measured);
  DeleteObject(line);
}

TEST_F(GdiPlusTest, FailuresAreStatuses) {
  GpGraphics* graphics = nullptr;
  EXPECT_EQ(GdipCreateFromHDC(nullptr, &graphics), gpInvalidParameter);
  EXPECT_EQ(GdipDrawLineI(graphics_, nullptr, 0, 0, 1, 1), gpInvalidParameter);
  GpImage* image = nullptr;
  const auto stream = MakeOwned<TStringStream>("no picture");
  EXPECT_EQ(GdipCreateBitmapFromStream(stream.get(), &image), gpGenericError);
  std::uintptr_t token = 0;
  EXPECT_EQ(GdiplusStartup(&token), gpOk);
  SystemInfo system = System();
  system.hasGdiPlus = false;
  const ScopedSystem scope(system);
  EXPECT_NE(GdiplusStartup(&token), gpOk);
}

// Points far outside, as a chart zoomed in deeply gives them, and no numbers at all.
TEST_F(GdiPlusTest, AnyCoordinateIsHarmless) {
  GpPen* pen = nullptr;
  GdipCreatePen1(kRed, 1, gpUnitWorld, &pen);
  const float far[] = {-3e38f, -1e9f, 5, 1e9f, 3e38f, std::numeric_limits<float>::quiet_NaN()};
  for (const float a : far)
    for (const float b : far) {
      const GpPointF points[] = {{a, b}, {b, 3}, {4, a}};
      EXPECT_EQ(GdipDrawLines(graphics_, pen, points, 3), gpOk);
    }
  GdipDeletePen(pen);
}

TEST_F(GdiPlusTest, Sheet) {
  EXPECT_TRUE(MatchesPicture(DrawGdiPlusSheet(), "platform/drawing/gdiplus.png"));
}

}  // namespace
