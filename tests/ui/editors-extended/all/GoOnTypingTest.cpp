#include "DateText.h"
#include "EveryEditorTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "LocaleDateText.h"
#include "TAction.h"
#include "TButton.h"
#include "TEditDiary.h"
#include "TcxCalcEdit.h"
#include "TcxCurrencyEdit.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxDateEdit.h"
#include "TcxSpinEdit.h"
#include "TcxTextEdit.h"
#include "TcxTimeEdit.h"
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
  TcxCustomTextEdit* Make(const std::string& field, const std::string& beside = "") {
    form = MakeForm(400, 300);
    ReadForm("Page: TForm { Field: " + field + beside + " }", form);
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
  // Its text with the caret, or both ends of what is selected.
  static std::string Look(TcxCustomTextEdit* edit) {
    std::string text = edit->GetDisplayText();
    const int start = edit->SelStart();
    if (edit->SelLength() > 0) text.insert(start + edit->SelLength(), "|");
    return text.insert(start, "|");
  }

  TForm* form = nullptr;
  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
};

constexpr const char* kCombo =
    "TcxComboBox { Properties.Items.Strings = ( \"Tango\" \"Tempo\" \"Terra\" ) }";

// The program finds what was typed as it was found good, and so does he who goes on.
TEST_F(GoOnTypingTest, GoesOnInTheTextThatTheProgramFinds) {
  const std::string withYear = "5/6/|" + FormatDateTime("yyyy", Date()) + "|";
  const struct {
    const char* field;
    const char* typed;
    std::string found;  // with the caret, or what is selected
    const char* rest;
    const char* value;
  } cases[] = {
      {"TcxSpinEdit {}", "3", "3|", "5", "35"},
      {"TcxSpinEdit { Properties.ValueType = vtFloat }", "1.", "1.|", "5", "1.5"},
      {"TcxSpinEdit { Properties.ValueType = vtFloat  Properties.DisplayFormat = \"0.0 km\" }", "3",
       "3|", "5", "35"},
      {"TcxSpinEdit { Properties.MinValue = 10  Properties.MaxValue = 99 }", "7", "|10|", "12",
       "12"},
      {"TcxSpinEdit {}", "05", "5|", "5", "55"},
      {"TcxCurrencyEdit {}", "3", "3|", "5", "35"},
      {"TcxCurrencyEdit { Properties.UseThousandSeparator = True }", "1234", "1,234|", "5",
       "12345"},
      {"TcxCalcEdit {}", "-", "-|", "2", "-2"},
      {"TcxCalcEdit {}", "1.", "1.|", "5", "1.5"},
      {"TcxDateEdit {}", "5-6-23", "5/6/2023|", "", "5/6/2023"},
      {"TcxDateEdit {}", "5/6/20", "5/6/20|20|", "23", "5/6/2023"},
      {"TcxDateEdit {}", "5/6", withYear, "/2023", "5/6/2023"},
      {"TcxDateEdit {}", "05/6", withYear, "/2023", "5/6/2023"},
      {"TcxDateEdit {}", "05/1", "5/1|/" + withYear.substr(5), "0/2023", "5/10/2023"},
      {"TcxDateEdit {}", "5-6-", withYear, "2023", "5/6/2023"},
      {"TcxDateEdit {}", "5.6.20", "5/6/20|20|", "23", "5/6/2023"},
      {"TcxDateEdit { Properties.InputKind = ikMask }", "5/6/87", "05/06/1987|", "", "5/6/1987"},
      {"TcxTimeEdit {}", "13", "13:|0|0:00", "45", "12/30/1899 1:45:00 PM"},
      {"TcxTimeEdit {}", "093", "09:3|0|:00", "0", "12/30/1899 9:30:00 AM"},
      {"TcxMaskEdit { Properties.EditMask = \"\\\\(99999\\\\) 999999;1;_\" }", "02211",
       "(02211) |_|_____", "123456", "(02211) 123456"},
      {"TcxMaskEdit { Properties.EditMask = \"0000;1;_\" }", "19", "19|_|_", "87", "1987"},
      {"TcxTextEdit { Properties.CharCase = ecUpperCase }", "ab<left>", "A|B", "x", "AXB"},
      {"TcxTextEdit {}", "one two<+left><+left>", "one t|wo|", "en", "one ten"},
      {"TcxMemo {}", "one<enter>", "one\r\n|", "two", "one\r\ntwo"},
      {kCombo, "te", "Te|mpo|", "r", "Terra"},
      {"TcxComboBox { Properties.DropDownListStyle = lsFixedList  Properties.ImmediateDropDown ="
       " False  Properties.Items.Strings = ( \"Tango\" \"Tempo\" \"Terra\" ) }",
       "te", "|Tempo", "r", "Terra"},
  };
  for (const auto& each : cases)
    for (const bool isReminded : {false, true}) {
      TcxCustomTextEdit* edit = Make(each.field);
      SCOPED_TRACE(std::string(each.field) + each.typed + (isReminded ? " (reminded)" : ""));
      Press(std::string("<^a>") + each.typed);
      isReminded ? Remind() : Save();
      EXPECT_TRUE(edit->HasFocus());
      EXPECT_EQ(Look(edit), each.found);
      Press(each.rest);
      Save();
      EXPECT_EQ(VariantToAnsiString(edit->EditValue()), each.value);
      // Who leaves sees the value as it is shown.
      Press("<tab>");
      EXPECT_EQ(VariantToAnsiString(edit->EditValue()), each.value);
      Free(form);
    }
}

// Whoever makes it finish: the letter of a button, Enter for OK, Ctrl+S, a timer, a click.
TEST_F(GoOnTypingTest, WhoeverAsksFindsWhatWasCheckedNotWhatWasTyped) {
  const struct {
    const char* field;
    const char* typed;
    const char* text;
    const char* value;
  } cases[] = {
      {"TcxDateEdit {}", "3-4-21", "3/4/2021", "3/4/2021"},
      {"TcxTextEdit {}", "Annabel", "Anna", "Anna"},
      {"TcxSpinEdit { Properties.MinValue = 10  Properties.MaxValue = 99 }", "7", "10", "10"},
      {"TcxMaskEdit {}", "Annabel", "Anna", "Anna"},
      {"TcxComboBox { Properties.ImmediateDropDown = False  Properties.Items.Strings = ( \"Tempo\" "
       ") }",
       "tem", "Tempo", "Tempo"},
  };
  for (const auto& each : cases)
    for (const char* way : {"<%g>", "<enter>", "<^s>", "save", "click"}) {
      TcxCustomTextEdit* edit = Make(each.field, R"(
          Go: TButton { Caption = "&Go"  Default = True  Left = 10  Top = 100 }
          Actions: TActionList { Save: TAction { ShortCut = 16467 } })");
      diary->Follow(edit);
      if (std::string_view(each.typed) == "Annabel")
        diary->check = [](Variant& value, std::string&, bool&) {
          value = VariantToAnsiString(value).substr(0, 4);
        };
      std::string found;
      diary->then = [&](const std::string& event) {
        if (event != "click") return;
        found = edit->Text() + " " + edit->GetDisplayText() + " " +
                VariantToAnsiString(edit->EditValue());
      };
      auto* go = static_cast<TButton*>(form->FindComponent("Go"));
      go->OnClick = static_cast<TAction*>(form->FindComponent("Save"))->OnExecute =
          TNotifyEvent::Of<&TEditDiary::Click>(diary.get());
      Press(std::string("<^a>") + each.typed);
      const std::string_view by = way;
      if (by == "save") {
        Save();
        diary->Click(nullptr);
      } else if (by == "click") {
        Click(go);
      } else {
        Press(by);
      }
      const std::string text = each.text;
      EXPECT_EQ(found, text + " " + text + " " + each.value) << each.field << " by " << way;
      diary->check = {};
      diary->then = {};
      Free(form);
    }
}

TEST_F(GoOnTypingTest, UndoBringsBackWhatStoodThereBefore) {
  const struct {
    const char* field;
    const char* before;
    const char* typed;
  } cases[] = {
      {"TcxDateEdit {}", "5/6/2023", "<^a>3/4/21"},
      {"TcxDateEdit { Properties.InputKind = ikMask }", "05/06/2023", "<^a>3/4/21"},
      {"TcxTimeEdit {}", "09:30:00", "<^a>1015"},
      {"TcxMaskEdit { Properties.EditMask = \"0000;1;_\" }", "1987", "<^a>20<back>1"},
      {kCombo, "Tango", "<^a>ter"},
      {kCombo, "Tango", "<^a>ter<^z><^a>tem"},
  };
  for (const auto& each : cases) {
    TcxCustomTextEdit* edit = Make(each.field);
    edit->SetText(each.before);
    Press(each.typed);
    EXPECT_NE(edit->GetDisplayText(), each.before) << each.field;
    Press("<^z>");
    EXPECT_EQ(edit->GetDisplayText(), each.before) << each.field;
    Free(form);
  }
}

TEST_F(GoOnTypingTest, WhatAFieldCantHaveLeavesItEmpty) {
  const std::pair<const char*, const char*> cases[] = {{"TcxDateEdit {}", "5/6/2023"},
                                                       {"TcxTimeEdit {}", "09:30:00"},
                                                       {"TcxSpinEdit {}", "12"},
                                                       {"TcxCurrencyEdit {}", "12"}};
  for (const auto& [field, text] : cases) {
    TcxCustomTextEdit* edit = Make(field);
    edit->SetText("");
    const std::string empty = edit->GetDisplayText();
    edit->SetText(text);
    EXPECT_NE(edit->GetDisplayText(), empty) << field;
    edit->SetText("unknown");
    EXPECT_EQ(edit->GetDisplayText(), empty) << field;
    Free(form);
  }
}

// A handler that takes Enter ends the entry as well.
TEST_F(GoOnTypingTest, WhatCodeSetsAfterEnterIsReplacedByTheNextLetters) {
  auto* edit = static_cast<TcxSpinEdit*>(Make("TcxSpinEdit { Value = 1 }"));
  edit->OnKeyDown = {form, [](TObject*, TObject*, std::uint16_t& key, TShiftState) {
                       if (key == VK_RETURN) key = 0;
                     }};
  Press("<^a>25<enter>");
  edit->SetValue(1);
  Press("36<tab>");
  EXPECT_EQ(edit->Value(), Variant(36));
}

TEST_F(GoOnTypingTest, ANumberThatIsShownAgainStaysAsItIsTyped) {
  for (const char* field :
       {"TcxSpinEdit { Properties.ValueType = vtFloat }", "TcxCurrencyEdit {}", "TcxCalcEdit {}"}) {
    TcxCustomTextEdit* edit = Make(field);
    Press("<^a>12.");
    Save();
    edit->SetEditValue(edit->EditValue());
    Press("5");
    EXPECT_EQ(edit->GetDisplayText(), "12.5") << field;
    edit->SetEditValue(13);
    Press("7<tab>");
    EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "7") << field;
    Free(form);
  }
}

template <class T>
void SetOwnValue(TcxCustomTextEdit* edit) {
  auto* const field = static_cast<T*>(edit);
  field->SetValue(field->Value());
}

// Net follows gross and gross net, as an end and a duration do.
TEST_F(GoOnTypingTest, WhatAnotherFieldAnswersLeavesWhoTypesAlone) {
  const struct {
    const char* field;
    std::function<void(TcxCustomTextEdit*)> answer;
    const char* keys;
    const char* value;
  } cases[] = {
      {"TcxCurrencyEdit { Value = 7 }",
       [](TcxCustomTextEdit* edit) {
         auto* const net = static_cast<TcxCurrencyEdit*>(edit);
         net->SetValue(net->Value() * 1.19 / 1.19);
       },
       "-5", "-5"},
      {"TcxSpinEdit { Value = 7 }", SetOwnValue<TcxSpinEdit>, "-5", "-5"},
      {"TcxTimeEdit {}",
       [](TcxCustomTextEdit* edit) {
         auto* const end = static_cast<TcxTimeEdit*>(edit);
         end->SetTime(end->Time() + 1E-9);
       },
       "1230", "12:30:00"},
      {"TcxCurrencyEdit { Properties.MinValue = 10 }", SetOwnValue<TcxCurrencyEdit>, "25", "25"},
      {"TcxCalcEdit { Value = 7 }", SetOwnValue<TcxCalcEdit>, ".5", ".5"},
      {"TcxDateEdit {}",
       [](TcxCustomTextEdit* edit) {
         auto* const end = static_cast<TcxDateEdit*>(edit);
         end->SetDate(end->Date());
       },
       "3/4/2025", "3/4/2025"},
  };
  for (const auto& c : cases) {
    TcxCustomTextEdit* edit = Make(c.field);
    diary->Follow(edit);
    diary->then = [&](const std::string& event) {
      if (event == "change") c.answer(edit);
    };
    Press(c.keys);
    EXPECT_EQ(edit->GetDisplayText(), c.value);
    diary->Taken();
    form->SetActiveControl(nullptr);
    EXPECT_TRUE(diary->Taken().starts_with("validate")) << c.field;
    diary->then = nullptr;
    Free(form);
  }
}

// A timer has stored the text.
TEST_F(GoOnTypingTest, WhatIsSavedWhileItIsTypedStays) {
  for (const char* field : {"TcxTextEdit {}", "TcxMemo {}", "TcxSpinEdit {}", "TcxComboBox {}"}) {
    TcxCustomTextEdit* edit = Make(field);
    Press("<^a>12");
    edit->SetEditModified(false);
    form->SetActiveControl(nullptr);
    EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "12") << field;
    EXPECT_FALSE(edit->EditModified());
    Free(form);
  }
}

TEST_F(GoOnTypingTest, AnExportWithFormatsOfItsOwnLeavesWhatIsTypedAlone) {
  TcxCustomTextEdit* edit = Make("TcxDateEdit {}");
  Press("<^a>3/4/");
  {
    const ScopedValue format(FormatSettings().ShortDateFormat, std::string("yyyy-mm-dd"));
    EXPECT_EQ(DateTimeToDisplayText(45351), "2024-02-29");
  }
  Application()->ProcessMessages();
  EXPECT_EQ(Look(edit), "3/4/|");
  Press("2021");
  Save();
  EXPECT_EQ(VariantToAnsiString(edit->EditValue()), "3/4/2021");
}

TEST_F(GoOnTypingTest, GoesOnInTheDayWhereTheYearComesFirst) {
  const ScopedValue format(FormatSettings().ShortDateFormat, std::string("yyyy/m/d"));
  TcxCustomTextEdit* edit = Make("TcxDateEdit {}");
  Press("<^a>3/1");
  Save();
  Press("2");
  Save();
  EXPECT_EQ(edit->GetDisplayText(), FormatDateTime("yyyy", Date()) + "/3/12");
}

// A program sets them in its main form's OnCreate; the fields hear of it when that is shown.
TEST_F(GoOnTypingTest, FormatsOfTheProgramLeaveAValueSelected) {
  for (const char* field : {"TcxSpinEdit { Value = 8 }", "TcxComboBox { Text = \"8\" }",
                            "TcxDateEdit { Date = 45356 }"})
    for (const char* date : {"yyyy-mm-dd", "dd/mm/yyyy"}) {
      form = New<TForm>(Application());
      ReadForm("Page: TForm { Field: " + std::string(field) + " }", form);
      const ScopedValue format(FormatSettings().ShortDateFormat, std::string(date));
      form->Show();
      Application()->ProcessMessages();
      auto* edit = static_cast<TcxCustomTextEdit*>(form->FindComponent("Field"));
      EXPECT_EQ(Look(edit), "|" + edit->GetDisplayText() + "|") << field << date;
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
