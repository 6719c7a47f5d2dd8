#include "EveryEditorTest.h"
#include "ReferencePicture.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "TcxLookAndFeel.h"
#include "TcxCheckListBox.h"
#include "TcxRadioButton.h"

// A program brings a look of its own.

namespace {

constexpr TColor kInk = 0x804000, kEdge = 0xD0A060, kFill = 0xFFF4E4, kHot = 0xFFE0B0,
                 kPage = 0xFFFCF8;

class SkyPainter : public TcxFlatLookAndFeelPainter {
  CLASS(SkyPainter, TcxFlatLookAndFeelPainter)
 public:
  int ButtonBorderWidth(TcxButtonState) override { return 1; }
  void PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds, TcxButtonState) override {
    canvas->FillBorderStrips(bounds, kEdge);
  }
  TColor ButtonFaceColor(TcxButtonState state) override {
    return state == cxbsHot || state == cxbsPressed ? kHot : kFill;
  }
  TColor ButtonGlyphColor(TcxButtonState, TColor) override { return kInk; }
  void PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds, TcxButtonState) override {
    canvas->FillBorderStrips(bounds, kEdge, CheckBorderWidth());
  }
  int CheckBorderWidth() override { return 1; }
  TColor CheckBoxColor(TcxButtonState) override { return kFill; }
  TColor DefaultEditorBackgroundColorByState(TcxEditState state) override {
    return state == esDisabled ? kFill : kPage;
  }
  TColor DefaultEditorTextColorByState(TcxEditState) override { return kInk; }
  TColor EditorBorderColor(bool isHighlighted) override { return isHighlighted ? kInk : kEdge; }
  TColor EditorButtonTextColor() override { return kInk; }
  TColor DefaultHyperlinkTextColor() override { return 0xC06000; }
  void PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders, bool) override {
    canvas->FillBorderStrips(bounds, kEdge);
  }
  TColor GroupBoxCaptionTextColor(bool) override { return kInk; }
  void PaintProgressBarChunk(TcxCanvas* canvas, const TRect& bounds, bool) override {
    canvas->FillRectWithColor(bounds, kEdge);
  }

 protected:
  RadioButtonColors ColorsOfRadioButton(TcxButtonState, bool, bool) override {
    return {kEdge, kEdge, kFill, kFill, kFill, kInk};
  }
};

class SkinTest : public EveryEditorTest {
 protected:
  void TearDown() override {
    FreeForms();
    ExtendedStylePainters()->RemovePainter("Sky");
    EveryEditorTest::TearDown();
  }
};

TEST_F(SkinTest, DrawsAllEditorsAlike) {
  ExtendedStylePainters()->AddPainter("Sky", SkyPainter::Class());
  TForm* form = MakeForm(420, 470);
  std::string page = "Page: TForm {\n";
  std::vector<const Sample*> samples;
  ForEach([&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    const int index = static_cast<int>(samples.size());
    page += "Edit" + std::to_string(index) + ": " +
            std::string(properties->GetContainerClass().Name()) +
            " { Left = " + std::to_string(10 + index % 3 * 135) +
            "  Top = " + std::to_string(10 + index / 3 * 66) + "  Width = 125  Height = 60 " +
            sample.settings + " }\n";
    samples.push_back(&sample);
  });
  ReadForm(page + "}", form);
  for (std::size_t i = 0; i < samples.size(); ++i)
    static_cast<TcxCustomEdit*>(form->FindComponent("Edit" + std::to_string(i)))
        ->SetEditValue(samples[i]->value);
  RootLookAndFeelInstance()->SetSkinName("Sky");
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/editors-extended/all/skin.png"));
}

TEST_F(SkinTest, ButtonsAndListsHaveItsTextColour) {
  ExtendedStylePainters()->AddPainter("Sky", SkyPainter::Class());
  TForm* form = MakeForm(200, 200);
  TcxRadioButton* buttons[] = {New<TcxRadioButton>(form), New<TcxRadioButton>(form)};
  auto* list = New<TcxCheckListBox>(form);
  TWinControl* const controls[] = {buttons[0], buttons[1], list};
  for (int i = 0; i < 3; ++i) {
    controls[i]->SetBounds(10, 10 + 30 * i, 150, i == 2 ? 100 : 20);
    controls[i]->SetParent(form);
    controls[i]->SetEnabled(i == 0);
  }
  for (TcxRadioButton* button : buttons) button->SetCaption("HHHHH");
  list->Items()->Add()->SetText("HHHHH");
  RootLookAndFeelInstance()->SetSkinName("Sky");
  Application()->ProcessMessages();
  const PixelImage picture = Picture(form);
  for (const TWinControl* control : controls) {
    int inked = 0;
    for (int y = control->Top(); y < control->Top() + 20; ++y)
      for (int x = control->Left() + 25; x < control->Left() + 100; ++x) {
        const std::uint32_t pixel =
            picture.pixels[static_cast<std::size_t>(y * picture.width + x)];
        const int red = pixel >> 16 & 0xFF, blue = pixel & 0xFF;
        inked += blue - red > 60;  // as in kInk, also where the edges are smooth
      }
    EXPECT_GT(inked, 10) << control->Top();
  }
}

}  // namespace
