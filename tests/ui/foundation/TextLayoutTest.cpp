#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "DrawnPicture.h"
#include "Text.h"
#include "TextDrawing.h"
#include "TextMeasuring.h"
#include "TextOutput.h"

namespace {

using testing::ElementsAre;

class TextLayoutTest : public testing::Test {
 protected:
  int WidthOf(std::u16string_view text) { return MeasureTextExtents(dc, text, false).cx; }
  // The rows of a text in a rectangle as wide as another text.
  std::vector<std::string> RowsOf(std::u16string text, unsigned flags, std::u16string_view width,
                                  int height = 1000, int limit = 0) {
    const TcxTextLayoutSettings settings = MakeTextLayoutSettings(dc, flags);
    isWhole =
        LayoutTextRows(dc, std::move(text), limit, rows, settings, {0, 0, WidthOf(width), height});
    std::vector<std::string> result;
    for (const TcxTextRowInfo& row : rows.Rows) result.push_back(WideToUtf8(rows.TextOf(row)));
    return result;
  }

  HDC dc = MeasuringDC();
  TcxTextRows rows;
  bool isWhole = false;
};

TEST_F(TextLayoutTest, WrapsBetweenWords) {
  EXPECT_THAT(RowsOf(u"Hello world", txWordBreak, u"Hello "), ElementsAre("Hello ", "world"));
  EXPECT_THAT(RowsOf(u"Hello world", txWordBreak | txCenter, u"Hello "),
              ElementsAre("Hello", "world"));
  EXPECT_TRUE(isWhole);
  // The blank itself does not fit.
  for (unsigned align : {txLeft, txCenter, txRight, txJustify})
    EXPECT_THAT(RowsOf(u"Hello world", txWordBreak | align, u"Hello"),
                ElementsAre("Hello", "world"));
  EXPECT_THAT(RowsOf(u"Hello    world", txWordBreak | txSkipSpaces, u"Hello"),
              ElementsAre("Hello", "world"));
  EXPECT_THAT(RowsOf(u"Hello world", 0, u"Hello"), ElementsAre("Hello world"));
}

TEST_F(TextLayoutTest, LineBreaksCountOnce) {
  EXPECT_THAT(RowsOf(u"a\r\nb\n\rc\rd\n\ne\n", 0, u"Hello"),
              ElementsAre("a", "b", "c", "d", "", "e"));
  // Also right after a place where the row was wrapped.
  EXPECT_THAT(RowsOf(u"Hello \nworld\nHello", txWordBreak, u"Hello"),
              ElementsAre("Hello", "world", "Hello"));
  EXPECT_THAT(RowsOf(u"Wide\nx", txWordBreak, u"i"), ElementsAre("Wide", "x"));
}

TEST_F(TextLayoutTest, LongWordsStayWholeOrBreak) {
  EXPECT_THAT(RowsOf(u"a wwwwww b", txWordBreak, u"www"), ElementsAre("a ", "wwwwww", "b"));
  EXPECT_THAT(RowsOf(u"wwwwwwww", txWordBreak | txBreakWords, u"www"),
              ElementsAre("www", "www", "ww"));
  EXPECT_THAT(RowsOf(u"www", txWordBreak | txBreakWords, u""), ElementsAre("w", "w", "w"));
}

TEST_F(TextLayoutTest, PunctuationBeginsNoRow) {
  EXPECT_THAT(RowsOf(u"あいう。", txWordBreak, u"あいう"), ElementsAre("あい", "う。"));
}

TEST_F(TextLayoutTest, RowsEndWithTheRoom) {
  const int height = MakeTextLayoutSettings(dc, 0).LineHeight;
  // The row that is cut is the last one; whole rows alone when words may break.
  EXPECT_THAT(RowsOf(u"a\nb\nc\nd", 0, u"a", height * 2 + 1), ElementsAre("a", "b", "c"));
  EXPECT_FALSE(isWhole);
  EXPECT_THAT(RowsOf(u"a\nb\nc\nd", txBreakWords, u"a", height * 2 + 1), ElementsAre("a", "b"));
  EXPECT_THAT(RowsOf(u"a\nb\nc\nd", 0, u"a", 1000, 3), ElementsAre("a", "b", "c"));
  EXPECT_THAT(RowsOf(u"a\nb\nc\nd", txBottom, u"a", 1), ElementsAre("a", "b", "c", "d"));
  EXPECT_TRUE(isWhole);
}

TEST_F(TextLayoutTest, RowsAreDistributed) {
  RowsOf(u"a\nb\nc", txDistribute, u"a");
  TcxTextLayoutSettings settings;
  settings.Flags = txDistribute;
  settings.FontHeight = 12;
  settings.LineHeight = 13;
  PositionTextRows({0, 0, 50, 101}, settings, rows);
  EXPECT_EQ(settings.LineHeight, 44);
  EXPECT_EQ(rows.Rows[1].Top, 45);
  EXPECT_EQ(rows.Rows[2].Top, 89);
}

TEST_F(TextLayoutTest, MeasuresWhatIsDrawn) {
  TcxTextOptions options;
  options.LeftIndent = 7;
  for (unsigned flags : {unsigned{txWordBreak}, unsigned{txWordBreak | txInset}}) {
    TRect rect{10, 10, 100, 11};
    const std::u16string text = u"The level of each transponder in decibels";
    const int height = DrawTextWithLayout(dc, text, rect, flags | txCalcRect, options);
    EXPECT_LE(rect.Right, 100);
    EXPECT_EQ(rect.Left, 10);

    DrawnPicture picture(200, 200);
    SelectObject(picture.canvas->CanvasHandle(), CurrentFont(dc));
    TRect same = rect;
    EXPECT_EQ(DrawTextWithLayout(picture.canvas->CanvasHandle(), text, same, flags, options),
              height);
    TRect both;
    UnionRect(both, picture.Ink(), rect);
    EXPECT_EQ(both, rect);
    EXPECT_GT(picture.Ink().Bottom, rect.Bottom - 8);
  }
  TRect rect{1, 2, 3, 4};
  EXPECT_EQ(DrawTextWithLayout(dc, std::u16string(), rect, txCalcRect), 0);
  EXPECT_EQ(rect, (TRect{1, 2, 3, 4}));
}

TEST_F(TextLayoutTest, HighlightKeepsToTheText) {
  const TcxTextHighlight mark{2, 100};
  EXPECT_EQ(mark.Within(6).Length, 4);
  EXPECT_EQ(mark.Within(2).Length, 0);

  DrawnPicture picture(100, 20);
  const HDC to = picture.canvas->CanvasHandle();
  TcxTextOptions options;
  options.Highlight = {2, 3, clRed, clRed};
  TRect rect{10, 0, 100, 20};
  DrawTextWithLayout(to, std::u16string(u"HHHHHH"), rect, txSingleLine, options);
  const int letter = MeasureTextExtents(to, u"H", false).cx;
  const TRect marked = picture.Ink(0xFF0000);
  EXPECT_EQ(marked.Left, 10 + 2 * letter);
  EXPECT_EQ(marked.Right, 10 + 5 * letter);
  // Filled without a gap, since the letters have the same colour.
  for (int x = marked.Left; x < marked.Right; ++x) EXPECT_EQ(picture.At(x, 5), 0xFF0000u);
}

TEST(TextMeasuringTest, FindsTheNarrowestRectangle) {
  const HDC dc = MeasuringDC();
  constexpr std::string_view text = "Read the whole database from the meter";
  const TSize line = GetTextExtentPoint32(dc, text);
  EXPECT_EQ(TextRectForRowCount(dc, text, 1), (TRect{0, 0, line.cx, line.cy}));
  const TRect two = TextRectForRowCount(dc, text, 2);
  EXPECT_EQ(two.Bottom, 2 * line.cy);
  EXPECT_LT(two.Right, line.cx * 3 / 4);
  EXPECT_GE(two.Right, line.cx / 2 - 10);
  EXPECT_LT(TextRectForRowCount(dc, text, 0).Right, two.Right);
}

TEST(TextMeasuringTest, ShortensTextsOfAnyLength) {
  EXPECT_EQ(ShortenTextWithEllipsis("short", 1000), "short");
  EXPECT_EQ(ShortenTextWithEllipsis("short", 0), "");
  const std::string shown = ShortenTextWithEllipsis(std::string(10000, 'x'), 100);
  EXPECT_TRUE(shown.starts_with("xxx") && shown.ends_with("x...") && shown.size() < 40) << shown;
  const std::string path =
      ShortenTextWithEllipsis("/home/user/satellites/default.azd", 120, EllipsisPlace::Path);
  EXPECT_TRUE(path.starts_with("/home") && path.ends_with("default.azd")) << path;
}

TEST(TextMeasuringTest, SplitsTextsAtBlanksAndBreaks) {
  const HDC dc = MeasuringDC();
  const TSize size = GetTextExtentPoint32(dc, "one two");
  EXPECT_THAT(SplitTextToLines(dc, " one two ", 1000), ElementsAre(" one two "));
  EXPECT_THAT(SplitTextToLines(dc, "one two three  four", size.cx),
              ElementsAre("one two", "three", "four"));
  EXPECT_THAT(SplitTextToLines(dc, "one\r\n\r\ntwo\n", 1000), ElementsAre("one", "two"));
  EXPECT_THAT(SplitTextToLines(dc, "overlongword one", 5), ElementsAre("overlongword", "one"));
  EXPECT_TRUE(SplitTextToLines(dc, "", 5).empty());
}

}  // namespace
