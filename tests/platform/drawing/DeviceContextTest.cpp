#include <gtest/gtest.h>

#include <limits>
#include <random>

#include "Bitmaps.h"
#include "Blits.h"
#include "Clipping.h"
#include "DeviceContexts.h"
#include "Edges.h"
#include "Figures.h"
#include "Fills.h"
#include "Fonts.h"
#include "FrameControls.h"
#include "Paths.h"
#include "PixelRegion.h"
#include "Seeds.h"
#include "SolidBrush.h"
#include "SystemColors.h"
#include "TextOutput.h"

namespace {

// A bitmap and a context on it; `Picture` shows what was drawn, a character a pixel.
class Drawing {
 public:
  Drawing(int width, int height, int depth = 32) : bitmap(CreateBitmap(width, height, depth)) {
    SelectObject(dc, bitmap);
  }
  ~Drawing() {
    DeleteDC(dc);
    DeleteObject(bitmap);
  }
  Drawing(const Drawing&) = delete;
  Drawing& operator=(const Drawing&) = delete;

  std::uint32_t& At(int x, int y) {
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    return pixels.pixels[y * pixels.stride + x];
  }
  void Fill(std::uint32_t pixel) {
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    std::fill(pixels.pixels, pixels.pixels + pixels.stride * pixels.height, pixel);
  }
  // "#" black, "." white, "o" anything else.
  std::string Picture() {
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    std::string picture;
    for (int y = 0; y < pixels.height; ++y) {
      for (int x = 0; x < pixels.width; ++x) {
        const std::uint32_t pixel = At(x, y) & 0xFFFFFF;
        picture += pixel == 0 ? '#' : pixel == 0xFFFFFF ? '.' : 'o';
      }
      picture += '\n';
    }
    return picture;
  }

  HDC dc = CreateCompatibleDC(nullptr);
  HBITMAP bitmap;
};

// Draws black lines on white; figures stay unfilled.
class Figure : public Drawing {
 public:
  Figure(int width, int height) : Drawing(width, height) {
    Fill(0xFFFFFF);
    SelectObject(dc, HollowBrush());
  }
};

TEST(DeviceContextTest, FillsInLogicalCoordinatesAndClearsAlpha) {
  Drawing drawing(4, 3);
  drawing.Fill(0xFFFFFFFF);
  SetWindowOrgEx(drawing.dc, {10, 10});
  SetViewportOrgEx(drawing.dc, {1, 0});
  FillRect(drawing.dc, {10, 11, 12, 12}, BlackBrush());
  EXPECT_EQ(drawing.Picture(), "....\n.##.\n....\n");
  EXPECT_EQ(drawing.At(1, 1), 0u);
  FillRect(drawing.dc, {10, 10, 10, 14}, BlackBrush());
  EXPECT_EQ(drawing.At(1, 0), 0xFFFFFFFF);
}

TEST(DeviceContextTest, RestoresEverythingThatWasSelectedOrSet) {
  Drawing drawing(20, 20);
  const HDC dc = drawing.dc;
  const int outer = SaveDC(dc);
  ASSERT_NE(outer, 0);
  SetWindowOrgEx(dc, {5, 5});
  SetTextColor(dc, RGB(1, 2, 3));
  const HPEN pen = CreatePen(PS_DOT, 1, 0);
  SelectObject(dc, pen);
  SaveDC(dc);
  IntersectClipRect(dc, {0, 0, 1, 1});
  // A selected object may be deleted.
  DeleteObject(pen);
  LineTo(dc, 3, 3);
  ASSERT_TRUE(RestoreDC(dc, outer));
  EXPECT_EQ(GetWindowOrgEx(dc), TPoint());
  EXPECT_EQ(GetTextColor(dc), 0u);
  EXPECT_EQ(CurrentPen(dc), BlackPen());
  EXPECT_TRUE(RectVisible(dc, {15, 15, 16, 16}));
  EXPECT_FALSE(RestoreDC(dc, outer));
}

class WindowPixels : public DrawTarget {
 public:
  PixelBuffer Pixels() override { return {pixels, 8, 4, 8}; }
  void Changed(const TRect& area) override { UnionRect(changed, changed, area); }
  std::uint32_t pixels[32] = {};
  TRect changed;
};

TEST(DeviceContextTest, NeverPaintsOutsideItsArea) {
  WindowPixels window;
  const HRGN area = CreateRectRgn(0, 0, 3, 2);
  const HDC dc = CreateTargetDC(&window, {2, 1}, area);
  DeleteObject(area);
  SelectClipRgn(dc, nullptr);
  FillRect(dc, {-100, -100, 100, 100}, WhiteBrush());
  EXPECT_EQ(window.changed, (TRect{2, 1, 5, 3}));
  int white = 0;
  for (std::uint32_t pixel : window.pixels) white += pixel == 0xFFFFFF;
  EXPECT_EQ(white, 6);
  const HRGN clip = CreateRectRgn(0, 0, 0, 0);
  EXPECT_EQ(GetClipRgn(dc, clip), 0);
  DeleteObject(clip);
  DeleteDC(dc);
}

// Excluded parts are taken out of the clip late; nobody can tell.
TEST(ClippingTest, OnePartLeftIsAllThatIsDrawn) {
  Drawing drawing(6, 1);
  drawing.Fill(0xFFFFFF);
  FillRect(drawing.dc, {0, 0, 1, 1}, BlackBrush());
  ExcludeClipRect(drawing.dc, {0, 0, 4, 1});
  FillRect(drawing.dc, {0, 0, 6, 1}, BlackBrush());
  EXPECT_EQ(drawing.Picture(), "#...##\n");
}

class RandomClippingTest : public testing::TestWithParam<unsigned> {};

TEST_P(RandomClippingTest, DrawingAndExcludingByTurnsTouchesWhatIsLeft) {
  constexpr int kSize = 40;
  Dice random(GetParam());
  Drawing drawing(kSize, kSize);
  using Mask = std::vector<bool>;
  Mask open(kSize * kSize, true);
  std::vector<Mask> saved;
  std::vector<std::uint32_t> expected(kSize * kSize);
  const auto forCells = [&](const TRect& rect, auto change) {
    for (int y = 0; y < kSize; ++y)
      for (int x = 0; x < kSize; ++x)
        change(static_cast<std::size_t>(y * kSize + x), PtInRect(rect, {x, y}));
  };
  for (std::uint32_t step = 1; step < 3000; ++step) {
    const TRect rect = Bounds(random(kSize), random(kSize), 1 + random(6), 1 + random(6));
    switch (random(40)) {
      case 0:
        SaveDC(drawing.dc);
        saved.push_back(open);
        break;
      case 1:
        if (saved.empty()) break;
        RestoreDC(drawing.dc, -1);
        open = saved.back();
        saved.pop_back();
        break;
      case 2:
        SelectClipRgn(drawing.dc, nullptr);
        open.assign(open.size(), true);
        break;
      case 3:
        IntersectClipRect(drawing.dc, {5, 5, 35, 35});
        forCells({5, 5, 35, 35}, [&](std::size_t i, bool inside) { open[i] = open[i] && inside; });
        break;
      default:
        if (random(2)) {
          ExcludeClipRect(drawing.dc, rect);
          forCells(rect, [&](std::size_t i, bool inside) { open[i] = open[i] && !inside; });
          break;
        }
        FillRect(drawing.dc, rect, SolidBrush(step));
        forCells(rect, [&](std::size_t i, bool inside) {
          if (inside && open[i]) expected[i] = (step & 255) << 16 | (step & 0xFF00);
        });
    }
  }
  for (int i = 0; i < kSize * kSize; ++i)
    ASSERT_EQ(drawing.At(i % kSize, i / kSize), expected[static_cast<std::size_t>(i)]) << i;
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomClippingTest, Seeds(1));

TEST(ClippingTest, ExcludedPartsStayUntouchedWhileTheOriginMoves) {
  Drawing drawing(6, 3);
  drawing.Fill(0xFFFFFF);
  ExcludeClipRect(drawing.dc, {1, 1, 3, 2});
  SetWindowOrgEx(drawing.dc, {100, 100});
  IntersectClipRect(drawing.dc, {100, 100, 105, 103});
  FillRect(drawing.dc, {0, 0, 200, 200}, BlackBrush());
  EXPECT_EQ(drawing.Picture(), "#####.\n#..##.\n#####.\n");
  const HRGN clip = CreateRectRgn(0, 0, 0, 0);
  EXPECT_EQ(GetClipRgn(drawing.dc, clip), 1);
  EXPECT_TRUE(PtInRegion(clip, 0, 0));
  EXPECT_FALSE(PtInRegion(clip, 1, 1));
  EXPECT_FALSE(RectVisible(drawing.dc, {101, 101, 103, 102}));
  EXPECT_TRUE(RectVisible(drawing.dc, {101, 101, 104, 102}));
  DeleteObject(clip);
}

TEST(ClippingTest, TheLargestNumbersMeanAsFarAsItGoes) {
  constexpr int kMost = std::numeric_limits<int>::max();
  constexpr int kLeast = std::numeric_limits<int>::min();
  Drawing drawing(3, 2);
  SetViewportOrgEx(drawing.dc, {1, 0});
  const HRGN all = CreateRectRgn(kLeast, kLeast, kMost, kMost);
  SelectClipRgn(drawing.dc, all);
  IntersectClipRect(drawing.dc, {0, 0, kMost, kMost});
  FillRect(drawing.dc, {kLeast, kLeast, kMost, kMost}, WhiteBrush());
  EXPECT_EQ(drawing.Picture(), "#..\n#..\n");
  DeleteObject(all);
}

TEST(RegionTest, FramesLieInsideAndShapesAreSymmetric) {
  Drawing drawing(8, 8);
  drawing.Fill(0xFFFFFF);
  const HRGN round = CreateRoundRectRgn(0, 0, 9, 9, 4, 4);
  FrameRgn(drawing.dc, round, BlackBrush(), 1, 1);
  EXPECT_EQ(drawing.Picture(),
            ".######.\n"
            "#......#\n"
            "#......#\n"
            "#......#\n"
            "#......#\n"
            "#......#\n"
            "#......#\n"
            ".######.\n");
  const HRGN square = CreateRectRgn(0, 0, 8, 8);
  EXPECT_EQ(CombineRgn(round, square, round, RGN_DIFF), COMPLEXREGION);
  EXPECT_TRUE(PtInRegion(round, 0, 0));
  EXPECT_EQ(CombineRgn(round, round, round, RGN_DIFF), NULLREGION);
  DeleteObject(round);
  DeleteObject(square);
}

TEST(FigureTest, LinesLeaveOutTheirLastPoint) {
  Figure figure(7, 4);
  MoveToEx(figure.dc, 0, 0);
  LineTo(figure.dc, 3, 3);
  LineTo(figure.dc, 6, 0);
  EXPECT_EQ(figure.Picture(),
            "#......\n"
            ".#...#.\n"
            "..#.#..\n"
            "...#...\n");
  // Far outside on both sides costs nothing and lands exactly.
  Figure wide(7, 1);
  MoveToEx(wide.dc, -100000000, -100000000);
  LineTo(wide.dc, 100000000, 100000000);
  EXPECT_EQ(wide.Picture(), "#......\n");
}

TEST(FigureTest, ArrowsAreExact) {
  Figure figure(5, 3);
  SelectObject(figure.dc, BlackBrush());
  const TPoint arrow[] = {{0, 0}, {4, 0}, {2, 2}};
  Polygon(figure.dc, arrow);
  EXPECT_EQ(figure.Picture(), "#####\n.###.\n..#..\n");
}

TEST(FigureTest, RoundRectWithFullCornersIsAClosedEllipse) {
  Figure outline(13, 13);
  RoundRect(outline.dc, 0, 0, 13, 13, 12, 12);
  EXPECT_EQ(outline.Picture(),
            "....#####....\n"
            "..##.....##..\n"
            ".#.........#.\n"
            ".#.........#.\n"
            "#...........#\n"
            "#...........#\n"
            "#...........#\n"
            "#...........#\n"
            "#...........#\n"
            ".#.........#.\n"
            ".#.........#.\n"
            "..##.....##..\n"
            "....#####....\n");
  // Filled, it covers the same pixels.
  Figure disc(13, 13);
  SelectObject(disc.dc, BlackBrush());
  RoundRect(disc.dc, 0, 0, 13, 13, 12, 12);
  for (int y = 0; y < 13; ++y)
    for (int x = 0; x < 13; ++x) EXPECT_LE(disc.At(x, y), outline.At(x, y));
  EXPECT_EQ(disc.At(6, 6), 0u);
  EXPECT_EQ(disc.At(3, 0), 0xFFFFFFu);
}

TEST(EdgeTest, AdjustsToTheInsideAndFocusRectanglesVanish) {
  Drawing drawing(12, 9);
  drawing.Fill(0xFFFFFF);
  TRect rect{0, 0, 12, 9};
  DrawEdge(drawing.dc, rect, EDGE_SUNKEN, BF_RECT | BF_ADJUST);
  EXPECT_EQ(rect, (TRect{2, 2, 10, 7}));
  EXPECT_EQ(GetPixel(drawing.dc, 0, 0), GetSysColor(COLOR_BTNSHADOW));
  EXPECT_EQ(GetPixel(drawing.dc, 11, 8), GetSysColor(COLOR_ACTIVEBORDER));
  const std::string before = drawing.Picture();
  DrawFocusRect(drawing.dc, rect);
  EXPECT_NE(drawing.Picture(), before);
  DrawFocusRect(drawing.dc, rect);
  EXPECT_EQ(drawing.Picture(), before);
}

// Callers measure the system's round button from these pictures.
TEST(FrameControlTest, RadioMaskAndDotCanBeMeasured) {
  Drawing drawing(13, 13, 24);
  const TRect cell{0, 0, 13, 13};
  DrawFrameControl(drawing.dc, cell, DFC_BUTTON, DFCS_BUTTONRADIOMASK | DFCS_FLAT);
  EXPECT_EQ(GetPixel(drawing.dc, 6, 0), 0u);
  EXPECT_EQ(GetPixel(drawing.dc, 0, 6), 0u);
  EXPECT_NE(GetPixel(drawing.dc, 0, 0), 0u);
  DrawFrameControl(drawing.dc, cell, DFC_BUTTON, DFCS_BUTTONRADIOIMAGE | DFCS_CHECKED | DFCS_FLAT);
  const COLORREF dot = GetSysColor(COLOR_WINDOWTEXT);
  EXPECT_EQ(GetPixel(drawing.dc, 5, 4), dot);
  EXPECT_EQ(GetPixel(drawing.dc, 4, 5), dot);
  EXPECT_NE(GetPixel(drawing.dc, 5, 2), dot);
  EXPECT_NE(GetPixel(drawing.dc, 2, 5), dot);
}

TEST(BlitTest, CopiesOverItself) {
  for (const TPoint by : {TPoint{1, 0}, TPoint{-1, 0}, TPoint{0, 1}, TPoint{2, -1}}) {
    for (bool clipped : {false, true}) {
      Drawing drawing(6, 6);
      for (int i = 0; i < 36; ++i) drawing.At(i % 6, i / 6) = static_cast<std::uint32_t>(i + 1);
      if (clipped) ExcludeClipRect(drawing.dc, {0, 0, 1, 1});
      BitBlt(drawing.dc, 2 + by.X, 2 + by.Y, 2, 2, drawing.dc, 2, 2, SRCCOPY);
      EXPECT_EQ(drawing.At(2 + by.X, 2 + by.Y), 15u);
      EXPECT_EQ(drawing.At(3 + by.X, 3 + by.Y), 22u);
    }
  }
}

TEST(BlitTest, RasterOperationsWorkOnAllBits) {
  constexpr std::uint32_t kSource = 0xF0F0F0F0;
  constexpr std::uint32_t kOld = 0xCC33CC33;
  const HBRUSH brush = CreateSolidBrush(RGB(0xAA, 0xAA, 0xAA));
  constexpr std::uint32_t kBrush = 0x00AAAAAA;
  struct Case {
    std::uint32_t operation;
    std::uint32_t expected;
  };
  const Case cases[] = {
      {SRCCOPY, kSource}, {SRCPAINT, kOld | kSource},  {SRCINVERT, kOld ^ kSource},
      {DSTINVERT, ~kOld}, {0x220326, kOld & ~kSource}, {0x200F09, kOld & kBrush & ~kSource},
      {PATCOPY, kBrush},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.operation);
    Drawing to(2, 1);
    Drawing from(2, 1);
    to.Fill(kOld);
    from.Fill(kSource);
    SelectObject(to.dc, brush);
    BitBlt(to.dc, 0, 0, 2, 1, from.dc, 0, 0, c.operation);
    EXPECT_EQ(to.At(1, 0), c.expected);
  }
  DeleteObject(brush);
}

TEST(BlitTest, TwoColoredMasks) {
  static constexpr std::uint8_t bits[] = {0b01000000, 0};
  Drawing to(2, 1);
  Drawing mask(1, 1, 1);
  const HBITMAP pattern = CreateBitmapFromBits(2, 1, bits);
  SelectObject(mask.dc, pattern);
  BitBlt(to.dc, 0, 0, 2, 1, mask.dc, 0, 0, SRCCOPY);
  EXPECT_EQ(to.At(0, 0), 0u);
  EXPECT_EQ(to.At(1, 0), 0x00FFFFFFu);
  // The brush where the mask is black, the destination where it is white.
  to.Fill(0x123456);
  const HBRUSH red = CreateSolidBrush(RGB(255, 0, 0));
  SelectObject(to.dc, red);
  BitBlt(to.dc, 0, 0, 2, 1, mask.dc, 0, 0, 0xB8074A);
  EXPECT_EQ(to.At(0, 0), 0xFF0000u);
  EXPECT_EQ(to.At(1, 0), 0x123456u);
  // Into a mask, the background colour becomes white.
  SetBkColor(to.dc, RGB(0x12, 0x34, 0x56));
  BitBlt(mask.dc, 0, 0, 2, 1, to.dc, 0, 0, SRCCOPY);
  EXPECT_EQ(GetPixel(mask.dc, 0, 0), 0u);
  EXPECT_EQ(GetPixel(mask.dc, 1, 0), 0xFFFFFFu);
  DeleteObject(pattern);
  DeleteObject(red);
}

TEST(BlitTest, StretchesAndMirrors) {
  Drawing from(2, 1);
  from.At(0, 0) = 0xFFFFFF;
  Drawing to(4, 2);
  StretchBlt(to.dc, 0, 0, 4, 2, from.dc, 0, 0, 2, 1, SRCCOPY);
  EXPECT_EQ(to.Picture(), "..##\n..##\n");
  StretchBlt(to.dc, 4, 0, -4, 2, from.dc, 0, 0, 2, 1, SRCCOPY);
  EXPECT_EQ(to.Picture(), "##..\n##..\n");
  // Smooth, and nothing of the neighbours: only the white pixel is read.
  SetStretchBltMode(to.dc, HALFTONE);
  StretchBlt(to.dc, 0, 0, 4, 2, from.dc, 0, 0, 1, 1, SRCCOPY);
  EXPECT_EQ(to.Picture(), "....\n....\n");
}

TEST(BlitTest, BlendsPremultipliedPixels) {
  Drawing from(1, 1);
  Drawing to(1, 1);
  from.Fill(0x80800000);
  to.Fill(0x000000FF);
  ASSERT_TRUE(AlphaBlend(to.dc, {0, 0, 1, 1}, from.dc, {0, 0, 1, 1}, 255));
  EXPECT_EQ(to.At(0, 0), 0x8080007Fu);
  to.Fill(0x000000FF);
  AlphaBlend(to.dc, {0, 0, 1, 1}, from.dc, {0, 0, 1, 1}, 0);
  EXPECT_EQ(to.At(0, 0), 0x000000FFu);
}

TEST(BlitTest, RowsBlendAsPicturesDo) {
  constexpr int kWidth = 16, kHeight = 6;
  std::mt19937 random(1);
  Drawing from(kWidth, kHeight), whole(kWidth, kHeight), rows(kWidth, kHeight);
  for (int y = 0; y < kHeight; ++y)
    for (int x = 0; x < kWidth; ++x) {
      const std::uint32_t alpha = y < 2 ? 255 : random() % 256;
      from.At(x, y) = alpha << 24 | random() % (alpha + 1) << 16 | random() % (alpha + 1) << 8 |
                      random() % (alpha + 1);
      whole.At(x, y) = rows.At(x, y) = random() | 0xFF000000;
    }
  for (const std::uint8_t alpha : {255, 100}) {
    for (Drawing* to : {&whole, &rows}) ExcludeClipRect(to->dc, {5, 1, 9, 4});
    AlphaBlend(whole.dc, {1, 1, kWidth, kHeight}, from.dc, {0, 0, kWidth - 1, kHeight - 1}, alpha);
    BlendRows(rows.dc, {1, 1, kWidth, kHeight}, alpha, [&](int y) { return &from.At(0, y); });
    for (int y = 0; y < kHeight; ++y)
      for (int x = 0; x < kWidth; ++x)
        for (int shift = 0; shift < 32; shift += 8)
          EXPECT_NEAR(whole.At(x, y) >> shift & 255, rows.At(x, y) >> shift & 255, 2)
              << x << ' ' << y;
  }
}

TEST(DeviceContextTest, PixelArraysRunFromTheBottomUnlessAskedOtherwise) {
  Drawing drawing(2, 2);
  for (int i = 0; i < 4; ++i) drawing.At(i % 2, i / 2) = 0xAB000000u + static_cast<unsigned>(i);
  std::uint32_t pixels[4];
  BITMAPINFOHEADER layout;
  layout.biWidth = 2;
  layout.biHeight = 2;
  EXPECT_EQ(GetDIBits(drawing.bitmap, 0, 2, pixels, layout), 2);
  EXPECT_EQ(pixels[0], 0xAB000002u);
  layout.biHeight = -2;
  GetDIBits(drawing.bitmap, 0, 2, pixels, layout);
  EXPECT_EQ(pixels[0], 0xAB000000u);
  // Other depths have no alpha.
  const HBITMAP plain = CreateBitmap(2, 2, 24);
  SetDIBits(plain, 0, 2, pixels, layout);
  GetDIBits(plain, 0, 2, pixels, layout);
  EXPECT_EQ(pixels[3], 3u);
  DeleteObject(plain);
}

TEST(PathTest, PolygonsAndTextBecomeRegions) {
  Drawing drawing(60, 30);
  const HDC dc = drawing.dc;
  SetWindowOrgEx(dc, {-5, 0});
  BeginPath(dc);
  const TPoint box[] = {{0, 0}, {4, 0}, {4, 3}, {0, 3}};
  Polygon(dc, box);
  EndPath(dc);
  const HRGN region = PathToRegion(dc);
  const HRGN expected = CreateRectRgn(5, 0, 9, 3);
  EXPECT_TRUE(EqualRgn(region, expected));
  EXPECT_FALSE(PathToRegion(dc));
  DeleteObject(region);
  DeleteObject(expected);

  const HFONT font = CreateFontIndirect({.lfHeight = -24, .lfWeight = FW_BOLD});
  SelectObject(dc, font);
  BeginPath(dc);
  TextOut(dc, 0, 0, "I");
  EndPath(dc);
  ASSERT_TRUE(SelectClipPath(dc, RGN_COPY));
  FillRect(dc, {-5, 0, 55, 30}, WhiteBrush());
  const std::string picture = drawing.Picture();
  const auto white = std::count(picture.begin(), picture.end(), '.');
  EXPECT_GT(white, 40);
  EXPECT_LT(white, 150);
  DeleteObject(font);
}

TEST(PathTest, LettersHaveTheSameOutlineEverywhere) {
  Drawing drawing(900, 30);
  const HFONT font = CreateFontIndirect({.lfHeight = -13});
  SelectObject(drawing.dc, font);
  const auto outline = [&](int x) {
    BeginPath(drawing.dc);
    TextOut(drawing.dc, x, 5, "Signal");
    EndPath(drawing.dc);
    EXPECT_TRUE(StrokePath(drawing.dc));
    std::vector<std::uint32_t> pixels;
    for (int i = 0; i < 30 * 60; ++i) pixels.push_back(drawing.At(x + i % 60, i / 60));
    return pixels;
  };
  drawing.Fill(0xFFFFFF);
  const auto near = outline(5);
  EXPECT_GT(std::ranges::count_if(near, [](auto pixel) { return pixel != 0xFFFFFF; }), 100);
  EXPECT_EQ(outline(800), near);
  DeleteObject(font);
}

TEST(FillTest, GradientsAreExactAtBothEnds) {
  Drawing drawing(4, 1);
  TRIVERTEX corners[] = {{0, 0, 0, 0, 0, 0}, {4, 1, 0xFF00, 0xFF00, 0xFF00, 0}};
  const GRADIENT_RECT rect;
  GradientFill(drawing.dc, corners, {&rect, 1}, GRADIENT_FILL_RECT_H);
  EXPECT_EQ(drawing.At(0, 0), 0u);
  EXPECT_EQ(drawing.At(2, 0), 0x7F7F7Fu);
  EXPECT_EQ(drawing.At(3, 0), 0xBFBFBFu);
}

}  // namespace
