#include <gtest/gtest.h>

#include "Bitmaps.h"
#include "DeviceContexts.h"
#include "FormText.h"
#include "Published.h"
#include "SystemColors.h"
#include "TCanvas.h"

namespace {

class TCounter : public TObject {
  CLASS(TCounter, TObject)
 public:
  int changes = 0;
  void Count(TObject*) { ++changes; }
};

class CanvasTest : public testing::Test {
 protected:
  void SetUp() override {
    SelectObject(dc, bitmap);
    canvas->SetHandle(dc);
  }
  void TearDown() override {
    canvas->SetHandle(nullptr);
    DeleteDC(dc);
    DeleteObject(bitmap);
  }
  HDC dc = CreateCompatibleDC(nullptr);
  HBITMAP bitmap = CreateBitmap(40, 20);
  Owned<TCanvas> canvas = MakeOwned<TCanvas>();
  Owned<TCounter> counter = MakeOwned<TCounter>();
};

TEST_F(CanvasTest, FontSizeAndHeightFollowEachOther) {
  TFont* font = canvas->Font();
  font->OnChange = TNotifyEvent::Of<&TCounter::Count>(counter.get());
  font->SetSize(10);
  EXPECT_EQ(font->Height(), -13);
  font->SetHeight(16);
  EXPECT_EQ(font->Size(), -12);
  EXPECT_EQ(counter->changes, 2);
  const Owned<TFont> copy = MakeOwned<TFont>();
  copy->Assign(font);
  font->Assign(copy.get());
  EXPECT_EQ(counter->changes, 2);
  EXPECT_THROW(font->Assign(nullptr), EConvertError);
}

// Controls without a window measure with the same device context.
TEST_F(CanvasTest, TheSharedContextMeasuresWithEachCanvassFont) {
  const Owned<TCanvas> small = MakeOwned<TCanvas>();
  const Owned<TCanvas> large = MakeOwned<TCanvas>();
  large->Font()->SetHeight(-40);
  small->SetHandle(MeasuringDC());
  large->SetHandle(MeasuringDC());
  const int width = small->TextWidth("Channel");
  EXPECT_GT(large->TextWidth("Channel"), 2 * width);
  EXPECT_EQ(small->TextWidth("Channel"), width);
  small->SetHandle(nullptr);
  large->SetHandle(nullptr);
}

TEST_F(CanvasTest, FontsAssignedFromEachOtherChangeAndGoAlone) {
  auto first = MakeOwned<TFont>();
  first->SetHeight(-20);
  const Owned<TFont> second = MakeOwned<TFont>();
  second->Assign(first.get());
  const HFONT handle = second->Handle();
  first->SetName("Courier New");
  first->SetStyle({fsBold});
  EXPECT_EQ(second->Name(), "Tahoma");
  EXPECT_NE(first->Handle(), handle);
  first.reset();
  LOGFONT record;
  ASSERT_TRUE(GetObject(second->Handle(), record));
  EXPECT_EQ(second->Handle(), handle);
  EXPECT_EQ(record.lfHeight, -20);
}

TEST_F(CanvasTest, ObjectsFollowAnAssignedHandle) {
  canvas->Font()->SetHandle(CreateFontIndirect({.lfHeight = -20, .lfWeight = FW_BOLD}));
  EXPECT_EQ(canvas->Font()->Height(), -20);
  EXPECT_TRUE(canvas->Font()->Style().Has(fsBold));
  canvas->Brush()->SetHandle(CreateHatchBrush(HS_CROSS, RGB(1, 2, 3)));
  EXPECT_EQ(canvas->Brush()->Style(), bsCross);
  EXPECT_EQ(canvas->Brush()->Color(), 0x030201);
  canvas->Pen()->SetHandle(CreatePen(PS_DOT, 1, RGB(255, 0, 0)));
  EXPECT_EQ(canvas->Pen()->Style(), psDot);
  EXPECT_EQ(canvas->Pen()->Color(), clRed);
}

TEST_F(CanvasTest, BrushDecidesTheTextBackground) {
  canvas->Brush()->SetStyle(bsClear);
  EXPECT_EQ(GetBkMode(canvas->Handle()), TRANSPARENT);
  canvas->Brush()->SetColor(clBlue);
  EXPECT_EQ(canvas->Brush()->Style(), bsSolid);
  EXPECT_EQ(GetBkMode(canvas->Handle()), OPAQUE);
  EXPECT_EQ(GetBkColor(canvas->Handle()), RGB(0, 0, 255));
}

TEST_F(CanvasTest, KeepsWhatCallersSetOnTheContextUntilItsObjectsChange) {
  canvas->Handle();
  SetTextColor(dc, RGB(9, 9, 9));
  EXPECT_EQ(GetTextColor(canvas->Handle()), RGB(9, 9, 9));
  canvas->Font()->SetColor(clRed);
  EXPECT_EQ(GetTextColor(canvas->Handle()), RGB(255, 0, 0));
}

TEST_F(CanvasTest, ExclusiveOrDrawsAndRestores) {
  canvas->Brush()->SetColor(clWhite);
  canvas->FillRect({0, 0, 40, 20});
  canvas->Brush()->SetStyle(bsClear);
  canvas->Pen()->SetMode(pmNotXor);
  const auto draw = [&] {
    const TPoint points[] = {{3, 3}, {30, 11}, {12, 17}};
    canvas->Polygon(points);
    canvas->Ellipse(5, 2, 34, 19);
  };
  draw();
  EXPECT_EQ(canvas->Pixels(3, 3), clBlack);
  draw();
  for (int y = 0; y < 20; ++y)
    for (int x = 0; x < 40; ++x) ASSERT_EQ(canvas->Pixels(x, y), clWhite) << x << "," << y;
  EXPECT_NE(canvas->Pixels(40, 0), 0);
}

TEST_F(CanvasTest, PatternsRepeatFromTheOriginOfTheContext) {
  canvas->Brush()->SetBitmap(AllocPatternBitmap(clBlack, clWhite));
  canvas->FillRect({3, 3, 20, 20});
  EXPECT_EQ(canvas->Pixels(3, 3), clBlack);
  EXPECT_EQ(canvas->Pixels(4, 3), clWhite);
  EXPECT_EQ(canvas->Pixels(12, 11), clWhite);
  canvas->Brush()->SetBitmap(nullptr);
  canvas->FillRect({3, 3, 20, 20});
  EXPECT_EQ(canvas->Pixels(3, 3), clWhite);
}

TEST(ColorTest, SystemColorsAreLookedUpWhenTheyAreUsed) {
  const COLORREF old = GetSysColor(COLOR_BTNFACE);
  const HBRUSH brush = GetSysColorBrush(COLOR_BTNFACE);
  SetSysColor(COLOR_BTNFACE, RGB(1, 2, 3));
  EXPECT_EQ(ColorToRGB(clBtnFace), RGB(1, 2, 3));
  LOGBRUSH record;
  DeleteObject(brush);
  ASSERT_TRUE(GetObject(brush, record));
  EXPECT_EQ(record.lbColor, RGB(1, 2, 3));
  SetSysColor(COLOR_BTNFACE, old);
  // High contrast is recognised by these.
  EXPECT_NE(old, RGB(0, 0, 0));
  EXPECT_NE(old, RGB(255, 255, 255));
}

class TFontHolder : public TComponent {
  PUBLISHED_CLASS(TFontHolder, TComponent)
 public:
  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    font_ = New<TFont>();
  }
  TFont* Font() const { return font_; }

 protected:
  void Destroy() override { Free(font_); }

 private:
  TFont* font_ = nullptr;
};
std::span<const Published> TFontHolder::PublishedItems() {
  static constexpr Published items[] = {MEMBER(Font)};
  return items;
}

TEST(ColorTest, StoredFormsNameColors) {
  const Owned<TFontHolder> holder = MakeOwned<TFontHolder>(nullptr);
  ReadForm(R"(Holder: TFontHolder {
    Font.Charset = TURKISH_CHARSET
    Font.Color = clNavy
    Font.Height = -13
    Font.Style = [fsBold]
  })",
           holder.get());
  EXPECT_EQ(holder->Font()->Color(), clNavy);
  EXPECT_EQ(holder->Font()->Charset(), TURKISH_CHARSET);
  holder->Font()->SetColor(clBtnFace);
  const std::string text = DescribeForm(holder.get());
  EXPECT_NE(text.find("Font.Color = clBtnFace"), std::string::npos) << text;
  EXPECT_NE(text.find("Font.Charset = TURKISH_CHARSET"), std::string::npos) << text;
}

}  // namespace
