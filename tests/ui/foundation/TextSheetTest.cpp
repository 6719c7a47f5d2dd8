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
    DrawTextWithLayout(canvas->CanvasHandle(), std::string_view(caption), rect, tlSingleLine,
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
  sheet.Engine("left, top", "Türksat 42°E", tlSingleLine);
  sheet.Engine("centre, middle", "Türksat 42°E", tlSingleLine | tlCenter | tlVCenter);
  sheet.Engine("right, bottom", "Türksat 42°E", tlSingleLine | tlRight | tlBottom);
  sheet.Engine("shortened", kText, tlSingleLine | tlEndEllipsis | tlVCenter);
  const auto tiny = MakeOwned<TFont>();
  tiny->SetHeight(-3);
  TcxTextOptions small;
  small.Font = tiny.get();
  sheet.Engine("too small to read", "one\ntwo three\nfour", tlPattern, small);

  sheet.Engine("wrapped, left", kText, tlWordBreak);
  sheet.Engine("wrapped, centre", kText, tlWordBreak | tlCenter);
  sheet.Engine("wrapped, right", kText, tlWordBreak | tlRight);
  sheet.Engine("justified", kText, tlJustify);
  sheet.Engine("justified, every row", kText, tlJustifyAll);

  sheet.Engine("distributed", "one\ntwo\nthree", tlDistribute | tlCenter);
  sheet.Engine("words broken", "Satellitenempfangsanlagenmessgerät", tlWordBreak | tlBreakWords);
  const std::string longText = std::string(kText) + " " + std::string(kText);
  sheet.Engine("wrapped, shortened", longText, tlWordBreak | tlBreakWords | tlEndEllipsis);
  sheet.Engine("shortened, centre", longText,
               tlWordBreak | tlBreakWords | tlEndEllipsis | tlCenter);
  TcxTextOptions indented;
  indented.LeftIndent = 20;
  indented.RightIndent = 20;
  indented.LineSpacing = 1.3;
  sheet.Engine("indents, spacing", kText, tlWordBreak, indented);

  TcxTextOptions marked;
  marked.Highlight = {2, 6, clHighlight, clHighlightText};
  sheet.Engine("highlighted", "Türksat 42°E", tlSingleLine | tlVCenter, marked);
  marked.Highlight = {10, 40, clHighlight, clHighlightText};
  sheet.Engine("over rows", kText, tlWordBreak, marked);
  sheet.Engine("in justified rows", kText, tlJustify, marked);
  marked.Highlight.Length = 1000;
  sheet.Engine("to the end", kText, tlSingleLine | tlEndEllipsis, marked);
  sheet.Engine("tabs", "a\tb\tc\nlonger\tb\tc", tlExpandTabs);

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
