#include "EveryEditorTest.h"
#include "FormText.h"
#include "TEditDiary.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxTextEdit.h"
#include "Text.h"
#include "VariantTexts.h"

namespace {

// Something asks for what stands in a field, and he who types there goes on.
class GoOnTypingTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    expectErrors = true;
  }
  TcxCustomTextEdit* Make(const std::string& field) {
    form = MakeForm(400, 300);
    ReadForm("Page: TForm { Field: " + field + " }", form);
    auto* edit = static_cast<TcxCustomTextEdit*>(form->FindComponent("Field"));
    edit->SetBounds(10, 10, 200, edit->Height());
    form->Show();
    edit->SetFocus();
    return edit;
  }
  void Save() {
    try {
      form->FinishActiveEditor();
    } catch (const Exception&) {
    }
  }
  // A reminder, and a timer that saves meanwhile.
  void Remind() {
    const auto reminder = MakeOwned<TForm>(&TForm::CreateNew, Application());
    reminder->SetBounds(500, 50, 200, 100);
    reminder->Show();
    Application()->ProcessMessages();
    Save();
    Application()->ProcessMessages();
    reminder->Close();
    Application()->ProcessMessages();
  }


  TForm* form = nullptr;
  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
};

constexpr const char* kCombo =
    "TcxComboBox { Properties.Items.Strings = ( \"Tango\" \"Tempo\" \"Terra\" ) }";

TEST_F(GoOnTypingTest, FindsTextAndCaretAsTheyWere) {
  const struct {
    const char* field;
    const char* typed;
    const char* rest;
    const char* value;
  } cases[] = {
      {"TcxSpinEdit {}", "3", "5", "35"},
      {"TcxSpinEdit { Properties.ValueType = vtFloat }", "1.", "5", "1.5"},
      {"TcxSpinEdit { Properties.ValueType = vtFloat  Properties.DisplayFormat = \"0.0 km\" }", "3",
       "5", "35"},
      {"TcxSpinEdit { Properties.MinValue = 10  Properties.MaxValue = 99 }", "3", "5", "35"},
      {"TcxCurrencyEdit {}", "3", "5", "35"},
      {"TcxCurrencyEdit { Properties.UseThousandSeparator = True }", "1234", "5", "12345"},
      {"TcxCalcEdit {}", "-", "2", "-2"},
      {"TcxCalcEdit {}", "1.", "5", "1.5"},
      {"TcxDateEdit {}", "5/6", "/2023", "5/6/2023"},
      {"TcxDateEdit {}", "5/6/19", "87", "5/6/1987"},
      {"TcxDateEdit { Properties.InputKind = ikMask }", "5/6/19", "87", "5/6/1987"},
      {"TcxTimeEdit {}", "13", "45", "12/30/1899 1:45:00 PM"},
      {"TcxTimeEdit {}", "093", "0", "12/30/1899 9:30:00 AM"},
      {"TcxMaskEdit { Properties.EditMask = \"\\\\(99999\\\\) 999999;1;_\" }", "02211", "123456",
       "(02211) 123456"},
      {"TcxMaskEdit { Properties.EditMask = \"0000;1;_\" }", "19", "87", "1987"},
      {"TcxTextEdit { Properties.CharCase = ecUpperCase }", "ab<left>", "x", "AXB"},
      {"TcxTextEdit {}", "one two<+left><+left>", "en", "one ten"},
      {"TcxMemo {}", "one<enter>", "two", "one\r\ntwo"},
      {"TcxComboBox { Properties.Items.Strings = ( \"Tango\" \"Tempo\" \"Terra\" ) }", "te", "r",
       "Terra"},
      {"TcxComboBox { Properties.DropDownListStyle = lsFixedList  Properties.ImmediateDropDown ="
       " False  Properties.Items.Strings = ( \"Tango\" \"Tempo\" \"Terra\" ) }",
       "te", "r", "Terra"},
  };
  for (const auto& each : cases)
    for (const bool isReminded : {false, true}) {
      TcxCustomTextEdit* edit = Make(each.field);
      SCOPED_TRACE(std::string(each.field) + each.typed + (isReminded ? " (reminded)" : ""));
      Press(std::string("<^a>") + each.typed);
      const std::string text = edit->GetDisplayText();
      const int start = edit->SelStart();
      const int length = edit->SelLength();
      isReminded ? Remind() : Save();
      EXPECT_TRUE(edit->HasFocus());
      EXPECT_EQ(edit->GetDisplayText(), text);
      EXPECT_EQ(edit->SelStart(), start);
      EXPECT_EQ(edit->SelLength(), length);
      Press(each.rest);
      Save();
      EXPECT_EQ(VariantToAnsiString(edit->EditValue()), each.value);
      // Who leaves sees the value as it is shown.
      Press("<tab>");
      EXPECT_EQ(VariantToAnsiString(edit->EditValue()), each.value);
      Free(form);
    }
}

TEST_F(GoOnTypingTest, StandsBehindWhatAHandlerHasShown) {
  TcxCustomTextEdit* edit = Make("TcxTextEdit {}");
  diary->Follow(edit);
  diary->then = [&](const std::string& event) {
    if (event == "value") edit->SetEditValue(AnsiUpperCase(edit->GetDisplayText()));
  };
  Press("ab");
  Save();
  Press("c");
  EXPECT_EQ(edit->GetDisplayText(), "ABc");
}

TEST_F(GoOnTypingTest, FindsAnEntryWhileAHandlerTakesEachChange) {
  TcxCustomTextEdit* edit = Make(kCombo);
  diary->Follow(edit);
  diary->then = [&](const std::string& event) {
    if (event == "change") edit->PostEditValue(true);
  };
  Press("ter");
  EXPECT_EQ(edit->GetDisplayText(), "Terra");
}

TEST_F(GoOnTypingTest, WhoLeavesByTabTellsOfTheTextAsItIsWritten) {
  TcxCustomTextEdit* edit = Make(kCombo);
  diary->Follow(edit);
  std::string told;
  diary->then = [&](const std::string& event) {
    if (event == "value") told = edit->GetDisplayText();
  };
  Press("ter<tab>");
  EXPECT_EQ(told, "Terra");
  // A refused one is typed anew.
  diary->check = [](Variant&, std::string&, bool& error) { error = true; };
  edit->SetFocus();
  Press("te<tab>");
  EXPECT_TRUE(edit->HasFocus());
  EXPECT_EQ(edit->SelText(), edit->GetDisplayText());
}

}  // namespace
