#include "ButtonFixture.h"
#include "ButtonLayout.h"
#include "FormText.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TcxButtonGlyph.h"
#include "TcxGlyphCache.h"

namespace {

class ButtonLookTest : public ButtonFixture {};

// A strip of squares of 16 pixels, each with a figure of its own.
Owned<TBitmap> Strip(std::initializer_list<TColor> colors) {
  auto strip = MakeOwned<TBitmap>();
  strip->SetSize(16 * static_cast<int>(colors.size()), 16);
  TCanvas* canvas = strip->Canvas();
  canvas->Brush()->SetColor(clFuchsia);
  canvas->FillRect({0, 0, strip->Width(), 16});
  int x = 2;
  for (const TColor color : colors) {
    canvas->Brush()->SetColor(color);
    canvas->FillRect({x, 2, x + 12, 14});
    x += 16;
  }
  return strip;
}

TEST_F(ButtonLookTest, EveryKindAndStateInEveryLook) {
  constexpr int kWidth = 84, kRow = 34;
  form->SetClientWidth(12 + 10 * kWidth);
  form->SetClientHeight(12 + 5 * kRow);
  form->Font()->SetName("Calibri");
  form->Font()->SetHeight(-13);
  const auto picture = Strip({clTeal});
  for (int look = 0; look < 5; ++look) {
    int column = 0;
    const auto add = [&](const char* caption) {
      auto* button = New<TcxButton>(form);
      button->SetBounds(8 + column++ * kWidth, 8 + look * kRow, kWidth - 8, 27);
      button->SetCaption(caption);
      button->SetParent(form);
      button->LookAndFeel()->SetNativeStyle(look == 4);
      if (look < 4) button->LookAndFeel()->SetKind(static_cast<TcxLookAndFeelKind>(look));
      return button;
    };
    add("&Normal");
    add("Hot")->Perform(CM_MOUSEENTER);
    add("Pressed")->Perform(BM_SETSTATE, 1);
    add("Disabled")->SetEnabled(false);
    add("Glyph")->SetGlyph(picture.get());
    TcxButton* grey = add("Glyph");
    grey->SetGlyph(picture.get());
    grey->SetEnabled(false);
    add("Menu")->SetKind(cxbkDropDownButton);
    TcxButton* flat = add("Flat");
    flat->SetCanBeFocused(false);
    flat->SpeedButtonOptions()->SetFlat(true);
    TcxButton* clear = add("Clear");
    clear->SetCanBeFocused(false);
    clear->SpeedButtonOptions()->SetTransparent(true);
    TcxButton* own = add("Colours");
    own->Colors()->SetColor(cxbcNormal, 0xC0E8FF);
    own->Colors()->SetColor(cxbcNormalText, clMaroon);
  }
  form->FindNextControl(nullptr, true, true, false)->SetFocus();
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/controls/buttons/looks.png"));
}

TEST(ButtonLayoutTest, PlacesPictureAndCaption) {
  constexpr TSize room{100, 40}, glyph{16, 16}, text{30, 13};
  struct Case {
    TButtonLayout layout;
    int margin, spacing;
    TPoint glyph, text;
  };
  constexpr Case cases[] = {
      {blGlyphLeft, -1, 4, {25, 12}, {45, 13}},  {blGlyphRight, -1, 4, {59, 12}, {25, 13}},
      {blGlyphTop, -1, 4, {42, 3}, {35, 23}},    {blGlyphBottom, -1, 4, {42, 21}, {35, 4}},
      {blGlyphLeft, -1, -1, {18, 12}, {52, 13}}, {blGlyphLeft, 6, 2, {6, 12}, {24, 13}},
      {blGlyphLeft, 6, -1, {6, 12}, {46, 13}},   {blGlyphRight, 6, 2, {78, 12}, {46, 13}},
  };
  for (const Case& c : cases) {
    const ButtonPlaces places = PlaceOnButton(room, {glyph, text, c.layout, c.margin, c.spacing});
    EXPECT_EQ(places.Glyph, c.glyph) << c.layout << c.margin << c.spacing;
    EXPECT_EQ(places.Text, c.text) << c.layout << c.margin << c.spacing;
  }
  EXPECT_EQ(PlaceOnButton(room, {{}, text}).Text, TPoint(35, 13)) << "alone in the middle";
}

TEST_F(ButtonLookTest, AStripHoldsAPictureForEachState) {
  TcxButton* button = Make("");
  const auto middle = [&] {
    Picture(form);
    return display().PixelAt(Middle(button));
  };
  button->SetGlyph(Strip({clRed, clLime, clBlue}).get());
  EXPECT_EQ(button->NumGlyphs(), 3);
  EXPECT_EQ(middle(), 0xFF0000u);
  button->Perform(BM_SETSTATE, 1);
  EXPECT_EQ(middle(), 0x0000FFu);
  button->SetEnabled(false);
  EXPECT_EQ(middle(), 0x00FF00u);
  button->SetNumGlyphs(2);
  EXPECT_EQ(button->NumGlyphs(), 2);

  // A form keeps a wide picture that is no strip.
  button->SetGlyph(Strip({clRed, clLime}).get());
  button->SetNumGlyphs(1);
  button->SetName("Button");
  const auto copy = MakeOwned<TcxButton>(nullptr);
  ReadForm(DescribeForm(button), copy.get());
  EXPECT_EQ(copy->NumGlyphs(), 1);

  button->SetGlyph(Strip({clRed, clRed, clRed, clRed, clRed}).get());
  EXPECT_EQ(button->NumGlyphs(), 1) << "too many";
  const auto thin = MakeOwned<TBitmap>();
  thin->SetSize(2, 16);
  button->SetGlyph(thin.get());
  button->SetNumGlyphs(4);
  Picture(form);  // pictures without width are none
}

TEST_F(ButtonLookTest, ButtonsSharePreparedPictures) {
  TcxGlyphCache& cache = TcxGlyphCache::Instance();
  EXPECT_TRUE(cache.IsEmpty());
  TcxButton* a = Make("A");
  TcxButton* b = Make("B", 100);
  for (TcxButton* button : {a, b}) button->SetGlyph(Strip({clRed}).get());
  Picture(form);
  TcxGlyphList* list = cache.GetList({16, 16});
  EXPECT_EQ(list->UsedCount(), 2);
  a->SetGlyph(Strip({clLime}).get());
  Picture(form);
  EXPECT_EQ(list->Count(), 2) << "places are used again";
  Free(a);
  Free(b);
  EXPECT_TRUE(cache.IsEmpty());
}

TEST_F(ButtonLookTest, OwnColoursHoldUntilTheyAreTakenAway) {
  TcxButtonColors* colors = Make("A")->Colors();
  colors->SetColor(cxbcNormal, clYellow);
  EXPECT_EQ(colors->FaceColor(cxbsHot), clYellow);
  EXPECT_EQ(colors->TextColor(cxbsHot), clDefault);
  colors->SetColor(cxbcHot, clRed);
  EXPECT_EQ(colors->FaceColor(cxbsHot), clRed);
  colors->SetColor(cxbcHot, clNone);
  EXPECT_EQ(colors->AssignedColors(), TcxButtonAssignedColors{cxbcNormal});
  colors->SetColor(cxbcNormal, clDefault);
  colors->SetColor(cxbcDefault, clLime);
  EXPECT_EQ(colors->FaceColor(cxbsNormal), clLime);
  EXPECT_EQ(colors->FaceColor(cxbsPressed), clDefault);
}

TEST_F(ButtonLookTest, FormsStoreWhatIsItsOwn) {
  TcxButton* button = Make("A");
  button->SetName("Stored");
  button->OnClick = {};
  EXPECT_EQ(DescribeForm(button).find("Colors"), std::string::npos);
  button->Colors()->SetColor(cxbcHotText, clRed);
  button->SetMargin(7);
  button->SetCanBeFocused(false);
  button->SetBiDiMode(bdRightToLeft);
  const std::string text = DescribeForm(button);
  for (const char* line : {"Colors.HotText = clRed", "Margin = 7", "BiDiMode = bdRightToLeft",
                           "SpeedButtonOptions.CanBeFocused = False"})
    EXPECT_NE(text.find(line), std::string::npos) << line << "\n" << text;
  EXPECT_EQ(text.find("\n  CanBeFocused"), std::string::npos) << "told once";
  button->SetName("");
  auto* copy = New<TcxButton>(form);
  ReadForm(text, copy);
  EXPECT_EQ(copy->Colors()->Color(cxbcHotText), clRed);
  EXPECT_FALSE(copy->CanBeFocused());
  for (const char* group : {"GroupIndex", "SpeedButtonOptions.GroupIndex"}) {
    copy->SetGroupIndex(0);
    ReadForm(": TcxButton { Down = True  " + std::string(group) + " = 1 }", copy);
    EXPECT_TRUE(copy->Down()) << group;
  }
}

}  // namespace
