
#include "ControlsTest.h"
#include "Input.h"
#include "InputBox.h"
#include "Numbers.h"
#include "ReferencePicture.h"
#include "Seeds.h"
#include "TCheckBox.h"
#include "TColorDialog.h"
#include "TCustomEdit.h"
#include "TFontDialog.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TPanel.h"
#include "TScreen.h"
#include "TStrings.h"

namespace {

using ChoiceDialogTest = ControlsTest;

TCustomForm* Dialog() {
  return Screen()->ActiveForm();
}

TEST_F(ChoiceDialogTest, AColorIsChosen) {
  MakeForm(300, 200);
  const auto dialog = MakeOwned<TColorDialog>(nullptr);
  dialog->SetColor(0x00DE6F2F);
  display().WhenIdle([&] {
    EXPECT_TRUE(MatchesPicture(Picture(Dialog()), "platform/controls/color-dialog.png"));
    display().TypeKey(VK_ESCAPE);
  });
  EXPECT_FALSE(dialog->Execute());
  EXPECT_EQ(dialog->Color(), 0x00DE6F2F);

  // The last cell of the first row is white.
  display().WhenIdle([&] { display().Click(Dialog()->ClientToScreen({14 + 7 * 24 + 8, 24})); });
  display().WhenIdle([&] { display().TypeKey(VK_RETURN); });
  EXPECT_TRUE(dialog->Execute());
  EXPECT_EQ(dialog->Color(), clWhite);

  // By its numbers: Alt+R. There is none above 255.
  const auto type = [&](std::u16string_view text) {
    display().WhenIdle([&, text] {
      display().HoldKeys({.alt = true});
      display().TypeText(u"r");
      display().HoldKeys({});
      display().TypeText(text);
      display().TypeKey(VK_RETURN);
    });
  };
  type(u"300");
  EXPECT_TRUE(dialog->Execute());
  EXPECT_EQ(dialog->Color() & 0xFF, 255);
  dialog->SetColor(clBtnFace);
  display().WhenIdle([&] { display().TypeKey(VK_RETURN); });
  EXPECT_TRUE(dialog->Execute());
  EXPECT_EQ(dialog->Color(), clBtnFace) << "a colour of the system stays one";
}

TEST_F(ChoiceDialogTest, AQuestionShowsANameAsItIs) {
  display().WhenIdle([this] {
    for (int i = 0; i < Dialog()->ControlCount(); ++i)
      if (auto* const label = Cast<TLabel>(Dialog()->Controls(i)))
        EXPECT_FALSE(label->ShowAccelChar());
    display().TypeKey(VK_RETURN);
  });
  std::string name = "Sales";
  EXPECT_TRUE(InputQuery("Rename", "New name of R&D:", name));
}

TEST_F(ChoiceDialogTest, AFontIsChosen) {
  MakeForm(300, 200);
  const auto dialog = MakeOwned<TFontDialog>(nullptr);
  dialog->Font()->SetName("Calibri");  // Carlito stands in for it
  dialog->Font()->SetSize(11);
  display().WhenIdle([&] {
    EXPECT_TRUE(MatchesPicture(Picture(Dialog()), "platform/controls/font-dialog.png"));
    display().Click(Dialog()->ClientToScreen({230, 34 + 25}));  // Bold
  });
  display().WhenIdle([&] {
    display().HoldKeys({.alt = true});
    display().TypeText(u"u");
    display().HoldKeys({});
    display().TypeKey(VK_RETURN);
  });
  EXPECT_TRUE(dialog->Execute());
  EXPECT_EQ(dialog->Font()->Name(), "Calibri");
  EXPECT_EQ(dialog->Font()->Size(), 11);
  EXPECT_EQ(dialog->Font()->Style(), (TFontStyles{fsBold, fsUnderline}));
}

template <class T>
std::vector<T*> ControlsOf(TWinControl* parent) {
  std::vector<T*> found;
  for (int i = 0; i < parent->ControlCount(); ++i)
    if (auto* control = Cast<T>(parent->Controls(i))) found.push_back(control);
  return found;
}

// Whatever the user clicks and types, the dialog answers what it shows.
class RandomChoiceTest : public ControlsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void Play(bool drags) {
    TCustomForm* dialog = Dialog();
    for (int step = 0; step < 150; ++step) {
      const int deed = random(4);
      if (deed == 0) Type(std::u16string(1, static_cast<char16_t>(u'0' + random(10))));
      if (deed == 1) Press(std::vector{"<up>", "<down>", "<right>", "<back>", "<left>"}[random(5)]);
      if (deed <= 1) continue;
      // Above the buttons.
      const auto place = [&] {
        return dialog->ClientToScreen({random(dialog->ClientWidth()), random(200)});
      };
      display().Advance(1000);
      drags ? Drag(place(), place()) : ClickAt(place());
    }
  }

  Dice random{GetParam()};
};

TEST_P(RandomChoiceTest, TheColorIsTheOneThatIsShown) {
  MakeForm(300, 200);
  const auto dialog = MakeOwned<TColorDialog>(nullptr);
  TColor shown = clNone;
  display().WhenIdle([&] {
    Play(true);
    shown = ControlsOf<TPanel>(Dialog())[0]->Color();
    // The numbers tell the same, unless one is not finished.
    int value = 0;
    for (int i = 0; TEdit * edit : ControlsOf<TEdit>(Dialog())) {
      if (TryStrToInt(edit->Text(), value) && value <= 255 && !edit->Focused())
        EXPECT_EQ(value, shown >> 8 * i & 255);
      ++i;
    }
    display().TypeKey(VK_RETURN);
  });
  EXPECT_TRUE(dialog->Execute());
  EXPECT_EQ(dialog->Color(), shown);
}

TEST_P(RandomChoiceTest, TheFontIsTheOneThatIsShown) {
  MakeForm(300, 200);
  const auto dialog = MakeOwned<TFontDialog>(nullptr);
  std::string face;
  std::string size;
  TFontStyles style;
  display().WhenIdle([&] {
    Play(false);  // a scroll bar would wait for the release
    const auto lists = ControlsOf<TListBox>(Dialog());
    const auto checks = ControlsOf<TCheckBox>(Dialog());
    if (lists[0]->ItemIndex() >= 0) face = lists[0]->Items()->Get(lists[0]->ItemIndex());
    size = ControlsOf<TEdit>(Dialog())[0]->Text();
    style.Put(fsBold, lists[1]->ItemIndex() & 1);
    style.Put(fsItalic, lists[1]->ItemIndex() & 2);
    style.Put(fsUnderline, checks[0]->Checked());
    style.Put(fsStrikeOut, checks[1]->Checked());
    lists[0]->SetFocus();  // the arrows may have gone on to "Cancel"
    display().TypeKey(VK_RETURN);
  });
  EXPECT_TRUE(dialog->Execute());
  if (!face.empty()) EXPECT_EQ(dialog->Font()->Name(), face);
  int number = 0;
  if (TryStrToInt(size, number) && number > 0 && number <= 400)
    EXPECT_EQ(dialog->Font()->Size(), number);
  EXPECT_EQ(dialog->Font()->Style(), style);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomChoiceTest, Seeds(6));

}  // namespace
