#include <gtest/gtest.h>

#include "Bitmaps.h"
#include "DrawnPicture.h"

namespace {

constexpr std::uint32_t kRed = 0xFF0000;

TEST(TcxCanvasTest, ClipRegionReturnsToItsLogicalPlace) {
  DrawnPicture picture(60, 60);
  TcxCanvas* canvas = picture.canvas.get();
  canvas->IntersectClipWithRect({10, 10, 20, 20});
  {
    const ScopedClip clip(canvas);
    canvas->ExcludeRectFromClip({0, 0, 15, 60});
    canvas->SetDCWindowOrigin({-10, -10});
  }
  canvas->FillRectWithColor({-60, -60, 60, 60}, clRed);
  EXPECT_EQ(picture.Ink(), (TRect{20, 20, 30, 30}));

  canvas->PopClipRegion();
  EXPECT_EQ(picture.Ink(), (TRect{20, 20, 30, 30}));
}

TEST(TcxCanvasTest, NoClipRegionReturnsAsNone) {
  DrawnPicture picture(20, 20);
  {
    const ScopedClip clip(picture.canvas.get());
    picture.canvas->IntersectClipWithRect({5, 5, 6, 6});
    picture.canvas->SetDCWindowOrigin({-10, 0});
  }
  picture.canvas->FillRectWithColor({-10, 0, 10, 20}, clRed);
  EXPECT_EQ(picture.Ink(), (TRect{0, 0, 20, 20}));
}

TEST(TcxCanvasTest, GuardsEndAlsoWithoutTheirCanvas) {
  // As when a handler frees the control that is being painted.
  const MessageScope scope;
  for (const bool onlyPlatform : {false, true}) {
    const auto bitmap = MakeOwned<TBitmap>();
    bitmap->SetSize(20, 20);
    auto* platform = New<TCanvas>();
    platform->SetHandle(bitmap->Canvas()->Handle());
    auto* canvas = New<TcxCanvas>(platform);
    {
      const ScopedDC dc(canvas);
      const ScopedState state(canvas);
      const ScopedClip clip(canvas);
      if (!onlyPlatform) Free(canvas);
      Free(platform);
    }
    Free(canvas);
  }
}

TEST(TcxCanvasTest, RegionsCombineWithTheClip) {
  const struct {
    TcxRegionOperation operation;
    TRect ink;
  } cases[] = {{roSet, {10, 0, 30, 10}},
               {roAdd, {0, 0, 30, 10}},
               {roSubtract, {0, 0, 10, 10}},
               {roIntersect, {10, 0, 20, 10}}};
  for (const auto& c : cases) {
    DrawnPicture picture(40, 20);
    picture.canvas->SetDCWindowOrigin({100, 0});
    picture.canvas->IntersectClipWithRect({100, 0, 120, 10});
    const TcxRegion region(TRect{110, 0, 130, 10});
    picture.canvas->SetClipRegion(region, c.operation);
    picture.canvas->FillRectWithColor({0, 0, 500, 500}, clRed);
    EXPECT_EQ(picture.Ink(), c.ink) << c.operation;
    EXPECT_TRUE(region.SameAs(TcxRegion(TRect{110, 0, 130, 10})));
  }
}

TEST(TcxCanvasTest, StateReturnsWithTheContext) {
  DrawnPicture picture(40, 20);
  TcxCanvas* canvas = picture.canvas.get();
  canvas->SetBrushColor(clRed);
  canvas->CanvasFont()->SetHeight(-20);
  canvas->FillOrTileRect({0, 0, 1, 1});
  const int height = canvas->HeightOfText("x");
  {
    const ScopedState state(canvas);
    canvas->SetBrushColor(clBlue);
    canvas->CanvasFont()->SetHeight(-9);
    canvas->CanvasPen()->SetWidth(3);
    canvas->FillOrTileRect({0, 0, 10, 10});
    EXPECT_LT(canvas->HeightOfText("x"), height);
    EXPECT_GT(canvas->Canvas()->LockCount(), 0);
  }
  EXPECT_EQ(canvas->HeightOfText("x"), height);
  EXPECT_EQ(canvas->CanvasPen()->Width(), 1);
  EXPECT_EQ(canvas->Canvas()->LockCount(), 0);
  canvas->FillOrTileRect({0, 0, 40, 20});
  EXPECT_EQ(picture.Ink(kRed), (TRect{0, 0, 40, 20}));

  // Only the context's state: the objects stay as they were changed.
  canvas->PushSavedDC();
  canvas->SetBrushColor(clBlue);
  canvas->FillOrTileRect({0, 0, 40, 20});
  canvas->PopSavedDC();
  canvas->FillOrTileRect({0, 0, 40, 20});
  EXPECT_EQ(picture.Ink(kRed), TRect());
}

TEST(TcxCanvasTest, PaintCanvasLeavesContextsAsTheyWere) {
  DrawnPicture picture(20, 20);
  const HDC dc = picture.canvas->CanvasHandle();
  const HBRUSH brush = CurrentBrush(dc);
  SetTextColor(dc, RGB(1, 2, 3));
  const auto canvas = MakeOwned<TcxPaintCanvas>();
  canvas->PushDC(dc);
  EXPECT_EQ(canvas->CanvasFont()->Color(), static_cast<TColor>(RGB(1, 2, 3)));
  canvas->FillRectWithColor({0, 0, 5, 5}, clRed);
  DrawnPicture other(10, 10);
  canvas->PushCanvas(other.bitmap->Canvas());
  canvas->FillRectWithColor({0, 0, 10, 10}, clBlue);
  canvas->PopCanvas();
  canvas->FillRectWithColor({5, 5, 7, 7}, clRed);
  canvas->PopCanvas();
  canvas->PopCanvas();
  EXPECT_EQ(canvas->Canvas(), nullptr);
  EXPECT_EQ(picture.Ink(kRed), (TRect{0, 0, 7, 7}));
  EXPECT_EQ(CurrentBrush(dc), brush);
  EXPECT_EQ(other.canvas->CanvasBrush()->Style(), bsClear);
}

TEST(TcxCanvasTest, TextStandsWhereItsFlagsSay) {
  DrawnPicture picture(80, 60);
  TcxCanvas* canvas = picture.canvas.get();
  // A letter that fills its cell's width nearly, so that ink tells where the cell is.
  const TRect rect{10, 10, 70, 50};
  const TSize size = canvas->MeasureTextSize("HH");
  canvas->DrawTextInRect("HH", rect, ctLeft | ctTop | ctSingleLine);
  const TRect first = picture.Ink();
  ASSERT_FALSE(first.IsEmpty());
  const int right = rect.Width() - size.cx, bottom = rect.Height() - size.cy;
  const struct {
    unsigned flags;
    TPoint offset;
  } cases[] = {{ctRight, {right, 0}},
               {ctCenter, {right / 2, 0}},
               {ctBottom, {0, bottom}},
               {ctVCenter, {0, bottom / 2}},
               {ctRight | ctBottom, {right, bottom}}};
  for (const auto& c : cases)
    for (unsigned lines :
         {unsigned{ctSingleLine}, unsigned{ctSingleLine | ctEndEllipsis}, unsigned{ctWordBreak}}) {
      picture.Clear();
      canvas->DrawTextInRect("HH", rect, c.flags | lines);
      TRect expected = first;
      OffsetRect(expected, c.offset.X, c.offset.Y);
      const TRect ink = picture.Ink();
      EXPECT_NEAR(ink.Left, expected.Left, 1) << c.flags << ' ' << lines;
      EXPECT_NEAR(ink.Top, expected.Top, 1) << c.flags << ' ' << lines;
    }
}

TEST(TcxCanvasTest, DisabledTextHasALightCopyBelow) {
  DrawnPicture picture(80, 30);
  picture.canvas->FillRectWithColor({0, 0, 80, 30}, clRed);
  picture.canvas->CanvasBrush()->SetStyle(bsClear);
  picture.canvas->CanvasFont()->SetHeight(-24);
  picture.canvas->DrawTextInRect("I", {0, 0, 80, 30}, ctRight | ctTop | ctSingleLine, false);
  const auto pixel = [](TColor color) {
    const COLORREF c = ColorToRGB(color);
    return std::uint32_t{GetRValue(c)} << 16 | std::uint32_t{GetGValue(c)} << 8 | GetBValue(c);
  };
  const TRect dark = picture.Ink(pixel(clBtnShadow)), light = picture.Ink(pixel(clBtnHighlight));
  ASSERT_FALSE(dark.IsEmpty());
  EXPECT_EQ(light.Right, dark.Right + 1);
  EXPECT_EQ(light.Bottom, dark.Bottom + 1);
  EXPECT_EQ(picture.canvas->CanvasFont()->Color(), clBlack);
}

TEST(TcxCanvasTest, TurnedTextIsLevelTextTurned) {
  DrawnPicture level(50, 30);
  const unsigned flags = ctCenter | ctVCenter | ctWordBreak;
  level.canvas->DrawTextInRect("Level dBuV", {0, 0, 50, 30}, flags);
  const std::uint32_t* pixels = level.bitmap->ScanLine(0);
  for (TcxRotation rotation : {raCounterclockwise, raClockwise, raHalfTurn}) {
    const bool isQuarter = rotation != raHalfTurn;
    const int width = isQuarter ? 30 : 50, height = isQuarter ? 50 : 30;
    DrawnPicture turned(width, height);
    turned.canvas->DrawTextRotated("Level dBuV", {0, 0, width, height}, flags, true, rotation);
    std::vector<std::uint32_t> expected(50 * 30);
    TurnPixels(pixels, 50, 30, rotation, false, expected.data());
    int different = 0;
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x)
        different += turned.At(x, y) != (expected[y * width + x] & 0xFFFFFF);
    EXPECT_EQ(different, 0) << rotation;
  }
}

TEST(TcxCanvasTest, MeasuredTextIsAlignedInTheOldRectangle) {
  DrawnPicture picture(10, 10);
  const TSize size = picture.canvas->MeasureTextSize("Ag");
  TRect rect{10, 20, 110, 80};
  picture.canvas->CalculateTextRect("Ag", rect, ctCenter | ctBottom | ctSingleLine);
  EXPECT_EQ(rect.Width(), size.cx);
  EXPECT_EQ(rect.Left, 10 + (100 - size.cx) / 2);
  EXPECT_EQ(rect.Bottom, 80);

  // Without room for it a text is as narrow as its longest word.
  rect = {5, 5, 5, 5};
  picture.canvas->CalculateTextRect("Ag Ag", rect, ctWordBreak | ctNoEditBreak);
  EXPECT_EQ(rect, Bounds(5, 5, size.cx, 2 * size.cy));
}

TEST(TcxCanvasTest, TilesMeetAcrossFills) {
  DrawnPicture tile(4, 4);
  tile.bitmap->ScanLine(1)[1] = kRed;
  DrawnPicture picture(30, 30);
  picture.canvas->SetDCWindowOrigin({-10, -10});
  picture.canvas->FillOrTileRect({-10, -10, 3, 20}, tile.bitmap.get(), true);
  picture.canvas->FillOrTileRect({3, -10, 20, 20}, tile.bitmap.get());
  for (int y = 0; y < 30; ++y)
    for (int x = 0; x < 30; ++x) {
      const bool isDot = (x + 2) % 4 == 1 && (y + 2) % 4 == 1;
      ASSERT_EQ(picture.At(x, y), isDot ? kRed : 0xFFFFFFu) << x << ' ' << y;
    }
  // The first part has left the clip region.
  picture.canvas->FillRectWithColor({-10, -10, 20, 20}, clBlue);
  EXPECT_EQ(picture.Ink(0x0000FF), (TRect{13, 0, 30, 30}));
}

TEST(TcxCanvasTest, FillsKeepToTheirColorsAndSides) {
  DrawnPicture picture(20, 20);
  TcxCanvas* canvas = picture.canvas.get();
  canvas->FillRectWithColor({0, 0, 20, 20}, clNone);
  EXPECT_EQ(picture.Ink(), TRect());
  canvas->SetBrushColor(clBlue);
  canvas->FillRectWithColor({0, 0, 2, 2}, clDefault);
  EXPECT_EQ(picture.Ink(0x0000FF), (TRect{0, 0, 2, 2}));

  TcxViewParameters params;
  params.Color = clRed;
  canvas->FillRectWithBorders({2, 2, 18, 18}, params, {bLeft, bBottom}, clLime, 3, true);
  EXPECT_EQ(picture.Ink(kRed), (TRect{5, 2, 18, 15}));
  EXPECT_EQ(picture.Ink(0x00FF00), (TRect{2, 2, 18, 18}));

  // Strips are never wider than the rectangle.
  DrawnPicture narrow(20, 20);
  narrow.canvas->FillBorderStrips({8, 8, 10, 10}, clRed, 5);
  EXPECT_EQ(narrow.Ink(), (TRect{8, 8, 10, 10}));
}

}  // namespace
