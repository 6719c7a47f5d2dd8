#include "ControlsTest.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "TColorDialog.h"
#include "TFontDialog.h"
#include "TScreen.h"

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

  // By its numbers: Alt+R, 300 is none, 30 is.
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
  EXPECT_EQ(dialog->Color() & 0xFF, 30) << "the last number that was one";
  dialog->SetColor(clBtnFace);
  display().WhenIdle([&] { display().TypeKey(VK_RETURN); });
  EXPECT_TRUE(dialog->Execute());
  EXPECT_EQ(dialog->Color(), clBtnFace) << "a colour of the system stays one";
}

TEST_F(ChoiceDialogTest, AFontIsChosen) {
  MakeForm(300, 200);
  const auto dialog = MakeOwned<TFontDialog>(nullptr);
  dialog->Font()->SetName("Carlito");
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
  EXPECT_EQ(dialog->Font()->Name(), "Carlito");
  EXPECT_EQ(dialog->Font()->Size(), 11);
  EXPECT_EQ(dialog->Font()->Style(), (TFontStyles{fsBold, fsUnderline}));
}

}  // namespace
