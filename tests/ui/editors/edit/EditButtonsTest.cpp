#include "EditorsTest.h"
#include "TBitmap.h"
#include "TEditDiary.h"
#include "THintWindow.h"
#include "TcxBitmap.h"
#include "TcxButtonEdit.h"
#include "TcxEditButtons.h"
#include "TcxTextEditView.h"

namespace {

class TClicks : public TObject {
  CLASS(TClicks, TObject)
 public:
  int count = 0;
  void Click(TObject*, int) { ++count; }
};

class TSoftStyle : public TcxEditStyle {
  CLASS(TSoftStyle, TcxEditStyle)
 protected:
  bool GetDefaultGradientButtons() const override { return true; }
};

class EditButtonsTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    form = MakeForm(300, 120);
    edit = New<TcxButtonEdit>(form);
    edit->SetBounds(20, 20, 150, 24);
    edit->SetParent(form);
    button = edit->Properties()->Buttons()->Items(0);
  }
  TPoint ButtonPoint() { return {edit->Width() - 8, edit->Height() / 2}; }
  std::string HintAt(TPoint point) {
    display().MoveMouse(edit->ClientToScreen(point));
    Application()->ProcessMessages();
    display().Advance(1000);
    Application()->ProcessMessages();
    for (int i = 0; i < Application()->ComponentCount(); ++i)
      if (auto* hint = Cast<THintWindow>(Application()->Components(i))) return hint->Caption();
    return "";
  }
  TForm* form = nullptr;
  TcxButtonEdit* edit = nullptr;
  TcxEditButton* button = nullptr;
};

// Tells the state of buttons.
class TStates : public TObject {
  CLASS(TStates, TObject)
 public:
  std::function<void(TcxButtonState& state)> answer;
  void Ask(TcxCustomEditViewInfo*, int, TcxButtonState& state) { answer(state); }
};

TEST_F(EditButtonsTest, WhoIsAskedForTheStateOfAButtonMayDoAnything) {
  edit->Properties()->Buttons()->Add();
  const auto states = MakeOwned<TStates>();
  edit->ViewInfo()->OnGetButtonState = TcxEditGetButtonStateEvent::Of<&TStates::Ask>(states.get());
  states->answer = [](TcxButtonState& state) { state = cxbsDisabled; };
  ClickAt(edit, ButtonPoint().X, ButtonPoint().Y);
  EXPECT_EQ(edit->ViewInfo()->SelectedButton, -1);
  EXPECT_EQ(edit->ViewInfo()->ButtonsInfo[0].State, cxbsDisabled);
  states->answer = [&](TcxButtonState&) {
    if (edit->Properties()->Buttons()->Count() > 1) edit->Properties()->Buttons()->Delete(1);
  };
  edit->SetEnabled(false);
  EXPECT_EQ(edit->Properties()->Buttons()->Count(), 1);
  EXPECT_EQ(edit->ViewInfo()->ButtonsInfo.size(), 1u);
  edit->SetEnabled(true);
  states->answer = [&](TcxButtonState&) { Free(edit); };
  display().MoveMouse(edit->ClientToScreen(ButtonPoint()));
  Application()->ProcessMessages();
  EXPECT_FALSE(edit);
}

TEST_F(EditButtonsTest, AChangedButtonIsSeen) {
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(9, 9);
  const auto dot = [](TBitmap* bitmap, TColor color) {
    bitmap->Canvas()->Brush()->SetColor(color);
    bitmap->Canvas()->FillRect({2, 2, 7, 7});
  };
  dot(picture.get(), clRed);
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"kind", [&] { button->SetKind(bkText); }},
      {"caption", [&] { button->SetCaption("A"); }},
      {"other caption", [&] { button->SetCaption("B"); }},
      {"colour", [&] { button->SetTextColor(clRed); }},
      {"disabled", [&] { button->SetEnabled(false); }},
      {"kind again",
       [&] {
         button->SetEnabled(true);
         button->SetKind(bkDown);
       }},
      {"glyph",
       [&] {
         button->SetGlyph(picture.get());
         button->SetKind(bkGlyph);
       }},
      {"glyph's pixels", [&] { dot(button->Glyph(), clBlue); }},
  };
  for (const bool isNative : {true, false}) {
    edit->Style()->LookAndFeel()->SetNativeStyle(isNative);
    Application()->ProcessMessages();
    for (const auto& [name, change] : changes) {
      const PixelImage before = display().Screen();
      change();
      Application()->ProcessMessages();
      EXPECT_NE(display().Screen().pixels, before.pixels) << name;
    }
    button->SetGlyph(nullptr);
    button->SetCaption("");
    button->SetKind(bkDown);
    button->SetTextColor(clBtnText);
  }
}

TEST_F(EditButtonsTest, ButtonsAloneAreAsWideAsTheyNeed) {
  button->SetKind(bkText);
  button->SetCaption("Browse");
  edit->Properties()->SetButtonsViewStyle(bvsButtonsAutoWidth);
  const int one = edit->Width();
  EXPECT_GT(one, 40);
  EXPECT_LT(one, 100);
  edit->Properties()->Buttons()->Add();
  EXPECT_GT(edit->Width(), one + 10);
  EXPECT_LT(edit->Width(), one + 40);
}

TEST_F(EditButtonsTest, AStyleMayGiveThemAGradient) {
  const auto isEven = [&](TcxEditStyle* style) {
    style->LookAndFeel()->SetNativeStyle(false);
    style->SetButtonStyle(btsOffice11);
    const auto cell = MakeOwned<TcxBitmap>(100, 24);
    const Owned<TcxCustomEditViewData> viewData(edit->Properties()->CreateViewData(style, true));
    const Owned<TcxCustomEditViewInfo> info(edit->Properties()->GetViewInfoClass().New());
    viewData->Calculate(cell->CxCanvas(), cell->FullRect(), {-1, -1}, cmbNone, {}, info.get(),
                        false);
    info->PaintOn(cell->CxCanvas());
    const int x = info->ButtonsInfo[0].VisibleBounds.Left + 3;
    return cell->Canvas()->Pixels(x, 2) == cell->Canvas()->Pixels(x, 21);
  };
  const auto soft =
      MakeOwned<TSoftStyle>(&TcxContainerStyle::CreateStyle, nullptr, false, nullptr, ssiNormal);
  EXPECT_TRUE(isEven(edit->Style()));
  EXPECT_FALSE(isEven(soft.get()));
}

TEST_F(EditButtonsTest, AWideButtonHasNoLargerArrow) {
  button->SetKind(bkDown);
  edit->SetText("");
  for (const bool isNative : {false, true}) {
    edit->Style()->LookAndFeel()->SetNativeStyle(isNative);
    const auto arrowHeight = [&](int width) {
      button->SetWidth(width);
      const PixelImage picture = Picture(form);
      const int x = 20 + edit->Width() - (width == 0 ? 17 : width) / 2 - 2;
      int rows = 0;
      for (int y = 25; y < 40; ++y) {
        bool isDark = false;
        for (int dx = -2; dx <= 2; ++dx) isDark |= (picture.Row(y)[x + dx] >> 8 & 0xFF) < 0x80;
        rows += isDark;
      }
      return rows;
    };
    const int usual = arrowHeight(0);
    EXPECT_GT(usual, 1);
    EXPECT_EQ(arrowHeight(70), usual);
  }
}

TEST_F(EditButtonsTest, QuickClicksAllCount) {
  const auto clicks = MakeOwned<TClicks>();
  edit->Properties()->OnButtonClick = TcxEditButtonClickEvent::Of<&TClicks::Click>(clicks.get());
  for (int i = 0; i < 5; ++i) ClickAt(edit, ButtonPoint().X, ButtonPoint().Y);
  EXPECT_EQ(clicks->count, 5);
}

TEST_F(EditButtonsTest, TextAndButtonHaveHints) {
  form->SetShowHint(true);
  edit->SetHint("a file|The file to open");
  EXPECT_EQ(HintAt({30, 10}), "a file");
  EXPECT_EQ(HintAt(ButtonPoint()), "a file");
  button->SetHint("look for it");
  EXPECT_EQ(HintAt({30, 10}), "a file");
  EXPECT_EQ(HintAt(ButtonPoint()), "look for it");
}

TEST_F(EditButtonsTest, ALetterPressesAButtonThatCanBePressed) {
  const auto clicks = MakeOwned<TClicks>();
  button->SetKind(bkText);
  button->SetCaption("&Go");
  edit->Properties()->OnButtonClick = TcxEditButtonClickEvent::Of<&TClicks::Click>(clicks.get());
  auto* other = New<TcxTextEdit>(form);
  other->SetBounds(20, 60, 100, 24);
  other->SetParent(form);
  other->SetFocus();
  Press("<%g>");
  EXPECT_EQ(clicks->count, 1);
  edit->SetEnabled(false);
  Press("<%g>");
  edit->SetEnabled(true);
  edit->SetVisible(false);
  Press("<%g>");
  EXPECT_EQ(clicks->count, 1);
}

}  // namespace
