#include <gtest/gtest.h>

#include "Bitmaps.h"
#include "DeviceContexts.h"
#include "DrawText.h"
#include "Figures.h"
#include "Fills.h"
#include "Fonts.h"
#include "Text.h"
#include "TextOutput.h"

namespace {

// A white bitmap with a font of equal digit widths.
class TextTest : public testing::Test {
 protected:
  void SetUp() override {
    SelectObject(dc, bitmap);
    UseFont({});
    FillRect(dc, {0, 0, 200, 100}, WhiteBrush());
    SetBkMode(dc, TRANSPARENT);
  }
  void TearDown() override {
    DeleteDC(dc);
    DeleteObject(bitmap);
    DeleteObject(font);
  }
  void UseFont(LOGFONT record) {
    record.lfFaceName = "Calibri";
    record.lfHeight = -13;
    const HFONT next = CreateFontIndirect(record);
    SelectObject(dc, next);
    DeleteObject(font);
    font = next;
  }

  int WidthOf(std::string_view text) const { return GetTextExtentPoint32(dc, text).cx; }
  int LineHeight() const {
    TEXTMETRIC metrics;
    GetTextMetrics(dc, metrics);
    return metrics.tmHeight;
  }
  TSize Measure(std::string_view text, int width, unsigned format) const {
    TRect rect{10, 20, 10 + width, 0};
    const int height = DrawText(dc, text, rect, format | DT_CALCRECT);
    EXPECT_EQ(rect.Left, 10);
    EXPECT_EQ(rect.Top, 20);
    EXPECT_EQ(rect.Height(), height);
    return {rect.Width(), rect.Height()};
  }
  // The rectangle around all that is not white.
  TRect Ink() const {
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    TRect ink;
    for (int y = 0; y < pixels.height; ++y)
      for (int x = 0; x < pixels.width; ++x)
        if (pixels.pixels[y * pixels.stride + x] != 0xFFFFFF)
          UnionRect(ink, ink, {x, y, x + 1, y + 1});
    return ink;
  }

  HDC dc = CreateCompatibleDC(nullptr);
  HBITMAP bitmap = CreateBitmap(200, 100);
  HFONT font;
};

TEST_F(TextTest, MeasuresAlikeInEveryForm) {
  const std::string text = Tr("Türksat 42°E, şifreli");
  const int width = WidthOf(text);
  const TSize wide = GetTextExtentPoint32(dc, ToWide(text));
  EXPECT_EQ(wide.cx, width);
  SelectObject(MeasuringDC(), font);
  const TSize screen = GetTextExtentPoint32(MeasuringDC(), text);
  EXPECT_EQ(screen, wide);
  SelectObject(MeasuringDC(), SystemFont());

  std::vector<int> widths;
  int fit = 0;
  ASSERT_TRUE(GetTextExtentExPoint(dc, text, width - 1, fit, &widths));
  EXPECT_EQ(fit, std::ssize(text) - 1);
  EXPECT_EQ(widths.back(), WidthOf(std::string_view(text).substr(0, text.size() - 1)));
}

TEST_F(TextTest, WideTextTakesMissingCharactersFromOtherFonts) {
  const TSize size = GetTextExtentPoint32(dc, u"\u2713\u4E00");
  EXPECT_GT(size.cx, 10);
  TextOut(dc, 10, 10, u"\u2713");
  EXPECT_FALSE(Ink().IsEmpty());
}

TEST_F(TextTest, JustificationSpreadsOverTheBlanks) {
  const int width = WidthOf("a b c d");
  SetTextJustification(dc, 10, 3);
  EXPECT_EQ(WidthOf("a b c d"), width + 10);
  SetTextJustification(dc, 0, 0);
  SetTextCharacterExtra(dc, 2);
  EXPECT_EQ(WidthOf("a b c d"), width + 14);
}

TEST_F(TextTest, DrawTextMeasuresWrappedText) {
  const int line = LineHeight();
  const int satellite = WidthOf("satellite");
  struct Case {
    const char* text;
    int width;
    unsigned format;
    TSize expected;
  };
  const Case cases[] = {
      {"one satellite", 1, DT_SINGLELINE, {WidthOf("one satellite"), line}},
      {"one satellite", 1000, DT_WORDBREAK, {WidthOf("one satellite"), line}},
      // As wide as the widest line: narrower than asked, or wider when a word is.
      {"one satellite", satellite + 3, DT_WORDBREAK, {satellite, 2 * line}},
      {"one satellite", 1, DT_WORDBREAK, {satellite, 2 * line}},
      {"satellite   ", satellite, DT_WORDBREAK, {satellite, line}},
      {"one\r\ntwo\n\nfour", 1, 0, {WidthOf("four"), 4 * line}},
      {"&Read && go", 1, DT_SINGLELINE, {WidthOf("Read & go"), line}},
      {"&Read", 1, DT_SINGLELINE | DT_NOPREFIX, {WidthOf("&Read"), line}},
      {"", 50, DT_WORDBREAK, {0, 0}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.text);
    EXPECT_EQ(Measure(c.text, c.width, c.format), c.expected);
  }
  // An edit control breaks inside the word.
  const TSize broken = Measure("satellite", satellite - 1, DT_WORDBREAK | DT_EDITCONTROL);
  EXPECT_EQ(broken.cy, 2 * line);
  EXPECT_LT(broken.cx, satellite);
}

TEST_F(TextTest, EllipsisShortensTheTextItself) {
  const auto shorten = [&](std::string_view text, int width, unsigned kind) {
    TRect rect{0, 0, width, 32};
    std::string shown;
    DrawText(dc, text, rect, kind | DT_MODIFYSTRING | DT_CALCRECT | DT_SINGLELINE, &shown);
    return shown;
  };
  EXPECT_EQ(shorten("Frequency", WidthOf("Frequency"), DT_END_ELLIPSIS), "Frequency");
  EXPECT_EQ(shorten("Frequency", WidthOf("Frequ..."), DT_END_ELLIPSIS), "Frequ...");
  EXPECT_EQ(shorten("&Page", 1, DT_END_ELLIPSIS), "&...");
  EXPECT_EQ(shorten("/home/user/default.azd", WidthOf("/ho.../default.azd"), DT_PATH_ELLIPSIS),
            "/ho.../default.azd");
}

TEST_F(TextTest, DrawTextPlacesAndClips) {
  TRect rect{20, 10, 120, 50};
  DrawText(dc, "HHH", rect, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
  const TRect ink = Ink();
  EXPECT_NEAR(ink.Left + ink.Right, rect.Left + rect.Right, 2);
  EXPECT_GT(ink.Top, 20);
  EXPECT_LT(ink.Bottom, 40);

  FillRect(dc, {0, 0, 200, 100}, WhiteBrush());
  TRect small{20, 10, 30, 17};
  DrawText(dc, "HHHHHH", small, 0);
  const TRect clipped = Ink();
  EXPECT_LE(clipped.Right, 30);
  EXPECT_LE(clipped.Bottom, 17);
}

TEST_F(TextTest, TextTurnsAroundItsReferencePoint) {
  LOGFONT up;
  up.lfEscapement = 900;
  UseFont(up);
  const int width = WidthOf("dBuV");
  TextOut(dc, 50, 90, "dBuV");
  TRect ink = Ink();
  EXPECT_GE(ink.Left, 50);
  EXPECT_LE(ink.Right, 50 + LineHeight());
  EXPECT_NEAR(ink.Bottom, 90, 2);
  EXPECT_NEAR(ink.Top, 90 - width, 2);

  FillRect(dc, {0, 0, 200, 100}, WhiteBrush());
  up.lfEscapement = -900;
  UseFont(up);
  TextOut(dc, 50, 10, "dBuV");
  ink = Ink();
  EXPECT_LE(ink.Right, 50);
  EXPECT_NEAR(ink.Top, 10, 2);
}

// Both fonts are the same file; only the first has also been drawn slanting.
TEST_F(TextTest, StemsFillOneColumn) {
  for (const char letter : {'T', 'I', 'l', 'h'}) {
    FillRect(dc, {0, 0, 200, 100}, WhiteBrush());
    TextOut(dc, 10, 10, std::string(1, letter));
    const TRect ink = Ink();
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    const std::uint32_t* row = pixels.pixels + (ink.Top + ink.Bottom) / 2 * pixels.stride;
    int dark = 0;
    for (int x = ink.Left; x < ink.Right; ++x) dark += (row[x] & 0xFF) < 0x30;
    EXPECT_EQ(dark, letter == 'h' ? 2 : 1) << letter;
  }
}

TEST_F(TextTest, SlantingTextLeavesLevelTextAlone) {
  const auto draw = [&](const char* name, int angle) {
    const HFONT next =
        CreateFontIndirect({.lfHeight = -17, .lfEscapement = angle, .lfFaceName = name});
    SelectObject(dc, next);
    FillRect(dc, {0, 0, 200, 100}, WhiteBrush());
    TextOut(dc, 50, 50, "Rgm");
    DeleteObject(next);
    const PixelBuffer pixels = GetBitmapPixels(bitmap);
    return std::vector<std::uint32_t>(pixels.pixels, pixels.pixels + 200 * 100);
  };
  draw("Calibri", 300);
  EXPECT_EQ(draw("Calibri", 0), draw("Carlito", 0));
}

TEST_F(TextTest, TextClearsAlpha) {
  for (int i = 0; i < 200 * 100; ++i) GetBitmapPixels(bitmap).pixels[i] = 0xFFFFFFFF;
  TextOut(dc, 10, 10, "H");
  int cleared = 0;
  for (int i = 0; i < 200 * 100; ++i) cleared += GetBitmapPixels(bitmap).pixels[i] >> 24 == 0;
  EXPECT_GT(cleared, 10);
  EXPECT_LT(cleared, 200);
}

}  // namespace
