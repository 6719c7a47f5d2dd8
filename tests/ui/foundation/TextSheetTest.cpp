#include <gtest/gtest.h>

#include "DrawnPicture.h"
#include "PictureFiles.h"
#include "ReferencePicture.h"
#include "Text.h"
#include "TextDrawing.h"

namespace {

// Boxes side by side, each with a text in its own layout and a caption above.
class TextSheet {
 public:
  TextSheet() : picture_(kColumns * kStep.cx + 10, 6 * kStep.cy + 10) {
    picture_.canvas->CanvasFont()->SetName("Calibri");
    picture_.canvas->CanvasFont()->SetHeight(-13);
  }

  void Engine(const char* caption, std::string_view utf8, unsigned flags,
              const TcxTextOptions& options = {}) {
    TRect rect = NextBox(caption);
    DrawTextWithLayout(picture_.canvas->CanvasHandle(), Utf8ToWide(utf8), rect, flags, options);
  }
  void Canvas(const char* caption, std::string_view utf8, unsigned flags, bool enabled = true,
              TcxRotation rotation = raNone) {
    const TRect rect = NextBox(caption);
    picture_.canvas->CanvasBrush()->SetStyle(bsClear);
    picture_.canvas->DrawTextRotated(Tr(utf8), rect, flags, enabled, rotation);
  }
  PixelImage Image() const { return picture_.bitmap->Image(); }

 private:
  static constexpr int kColumns = 5;
  static constexpr TSize kStep{170, 100};

  TRect NextBox(const char* caption) {
    const int x = 10 + count_ % kColumns * kStep.cx, y = 10 + count_ / kColumns * kStep.cy;
    ++count_;
    TcxCanvas* canvas = picture_.canvas.get();
    TcxTextOptions options;
    options.TextColor = clGray;
    TRect rect = Bounds(x, y, 160, 14);
    DrawTextWithLayout(canvas->CanvasHandle(), std::string_view(caption), rect, txSingleLine,
                       options);
    rect = Bounds(x, y + 16, 160, 74);
    canvas->FillRectWithColor(rect, 0xFAF6F2);
    canvas->FillBorderStrips(rect, clSilver);
    InflateRect(rect, -3, -3);
    return rect;
  }

  DrawnPicture picture_;
  int count_ = 0;
};

constexpr std::string_view kText =
    "The meter reads the level of each transponder; çok güçlü sinyal means a strong one.";

PixelImage DrawTexts() {
  TextSheet sheet;
  sheet.Engine("left, top", "Türksat 42°E", txSingleLine);
  sheet.Engine("centre, middle", "Türksat 42°E", txSingleLine | txCenter | txVCenter);
  sheet.Engine("right, bottom", "Türksat 42°E", txSingleLine | txRight | txBottom);
  sheet.Engine("shortened", kText, txSingleLine | txEndEllipsis | txVCenter);
  const auto tiny = MakeOwned<TFont>();
  tiny->SetHeight(-3);
  TcxTextOptions small;
  small.Font = tiny.get();
  sheet.Engine("too small to read", "one\ntwo three\nfour", txPattern, small);

  sheet.Engine("wrapped, left", kText, txWordBreak);
  sheet.Engine("wrapped, centre", kText, txWordBreak | txCenter);
  sheet.Engine("wrapped, right", kText, txWordBreak | txRight);
  sheet.Engine("justified", kText, txJustify);
  sheet.Engine("justified, every row", kText, txJustifyAll);

  sheet.Engine("distributed", "one\ntwo\nthree", txDistribute | txCenter);
  sheet.Engine("words broken", "Satellitenempfangsanlagenmessgerät", txWordBreak | txBreakWords);
  const std::string longText = std::string(kText) + " " + std::string(kText);
  sheet.Engine("wrapped, shortened", longText, txWordBreak | txBreakWords | txEndEllipsis);
  sheet.Engine("shortened, centre", longText,
               txWordBreak | txBreakWords | txEndEllipsis | txCenter);
  TcxTextOptions indented;
  indented.LeftIndent = 20;
  indented.RightIndent = 20;
  indented.LineSpacing = 1.3;
  sheet.Engine("indents, spacing", kText, txWordBreak, indented);

  TcxTextOptions marked;
  marked.Highlight = {2, 6, clHighlight, clHighlightText};
  sheet.Engine("highlighted", "Türksat 42°E", txSingleLine | txVCenter, marked);
  marked.Highlight = {10, 40, clHighlight, clHighlightText};
  sheet.Engine("over rows", kText, txWordBreak, marked);
  sheet.Engine("in justified rows", kText, txJustify, marked);
  marked.Highlight.Length = 1000;
  sheet.Engine("to the end", kText, txSingleLine | txEndEllipsis, marked);
  sheet.Engine("tabs", "a\tb\tc\nlonger\tb\tc", txExpandTabs);

  sheet.Canvas("canvas: left", "Türksat 42°E", ctSingleLine);
  sheet.Canvas("canvas: right, bottom", "Türksat 42°E", ctSingleLine | ctRight | ctBottom);
  sheet.Canvas("canvas: wrapped, middle", kText, ctWordBreak | ctCenter | ctVCenter);
  sheet.Canvas("canvas: shortened", kText, ctSingleLine | ctEndEllipsis | ctVCenter);
  sheet.Canvas("canvas: path", "/home/user/satellites/default.azd",
               ctSingleLine | ctPathEllipsis | ctVCenter);

  sheet.Canvas("canvas: disabled", "&Read database", ctSingleLine | ctCenter | ctVCenter, false);
  sheet.Canvas("canvas: prefix", "&Read database", ctSingleLine | ctShowPrefix | ctVCenter);
  sheet.Canvas("canvas: upwards", "Level (dBµV)", ctSingleLine | ctCenter | ctVCenter, true,
               raCounterclockwise);
  sheet.Canvas("canvas: downwards", "Level (dBµV) of the transponder", ctWordBreak | ctVCenter,
               true, raClockwise);
  sheet.Canvas("canvas: upside down", "Level (dBµV)", ctSingleLine | ctCenter, false, raHalfTurn);
  return sheet.Image();
}

TEST(TextSheetTest, LooksAsItDid) {
  EXPECT_TRUE(MatchesPicture(DrawTexts(), "ui/foundation/texts.png"));
}

}  // namespace
