#include "BarsTest.h"
#include "EditMessages.h"
#include "FormText.h"
#include "GridUnits.h"
#include "Input.h"
#include "RibbonUnits.h"
#include "WindowApi.h"

namespace {

class FieldFrameTest : public BarsTest {
 protected:
  const UnitList& Units() override {
    static const UnitList list({}, {&RibbonUnits(), &GridUnits()});
    return list;
  }
  // Where the caret is after a press there, and what a drag from there selects.
  std::string Selected(TPoint press, int right) {
    other_->SetFocus();
    display().Advance(1000);
    Application()->ProcessMessages();
    display().MoveMouse(press);
    display().PressButton();
    Application()->ProcessMessages();
    std::string selected = Selection();
    display().MoveMouse({right, press.Y});
    Application()->ProcessMessages();
    display().ReleaseButton();
    Application()->ProcessMessages();
    return selected + " " + Selection();
  }
  static std::string Selection() {
    const LRESULT range = SendMessage(GetFocus(), EM_GETSEL, 0, 0);
    return std::to_string(LoWord(range)) + "-" + std::to_string(HiWord(range));
  }

  TWinControl* other_ = nullptr;
};

// Who hits the frame means the text in it.
TEST_F(FieldFrameTest, BelongsToTheField) {
  for (const char* kind : {"TEdit", "TMemo", "TcxTextEdit", "TcxMemo", "TcxButtonEdit",
                           "TcxComboBox", "TcxDateEdit", "TcxSpinEdit", "TcxHyperLinkEdit"}) {
    SCOPED_TRACE(kind);
    TForm* page = MakeForm(300, 200);
    ReadForm(std::string("Page: TForm {"
                         "  Look: TcxLookAndFeelController { NativeStyle = True }"
                         "  Other: TEdit { Left = 20  Top = 150 }"
                         "  Field: ") +
                 kind + " { Left = 20  Top = 20  Width = 150 } }",
             page);
    other_ = static_cast<TWinControl*>(page->FindComponent("Other"));
    auto* field = static_cast<TWinControl*>(page->FindComponent("Field"));
    const std::string name = kind;
    field->SetText(name == "TcxDateEdit" ? "12/12/2024" : "1234567890");
    const TRect whole = GetWindowRect(field->Handle());
    const int middle = whole.Top + 10;
    const std::string inside = Selected({whole.Left + 40, middle}, whole.Left + 60);
    for (const int y : {whole.Top, whole.Top + 2, whole.Bottom - 1})
      if (y < whole.Top + 30)
        EXPECT_EQ(Selected({whole.Left + 40, y}, whole.Left + 60), inside) << y - whole.Top;
    EXPECT_TRUE(Selected({whole.Left, middle}, whole.Left + 40).starts_with("0-0 0-"));
    Free(page);
  }
}

}  // namespace
