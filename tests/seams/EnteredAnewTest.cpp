#include "Clipboard.h"
#include "MessageBox.h"
#include "MessageLoop.h"
#include "TButton.h"
#include "TMemo.h"
#include "TStrings.h"
#include "TcxButton.h"
#include "TcxButtonEdit.h"
#include "TcxComboBox.h"
#include "TcxMemo.h"
#include "TdxBarEdit.h"
#include "VariantTexts.h"
#include "WrittenFormTest.h"

namespace {

constexpr std::string_view kEnteredForm = R"(
Form: TForm {
  ClientWidth = 500  ClientHeight = 400  Menu = Commands
  Commands: TMainMenu { Record: TMenuItem { Caption = "&Record"  Next: TMenuItem { Caption = "&Next"  ShortCut = 16462 } } }
  Bars: TdxBarManager {
    Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Tool" } { ItemName = "Sub" } { ItemName = "Bar" } > }
    Tool: TdxBarButton { Category = 0  Caption = "&Tool"  ShortCut = 119 }
    Sub: TdxBarSubItem { Caption = "&Sub"  ItemLinks = < { ItemName = "Inner" } > }
    Inner: TdxBarButton { Category = 0  Caption = "&Inner" }
    Bar: TdxBarEdit { Category = 0  Width = 100 }
  }
  Plain: TEdit { Left = 10  Top = 60 }
  Text: TcxTextEdit { Left = 10  Top = 90 }
  Mask: TcxMaskEdit { Left = 10  Top = 120 }
  Spin: TcxSpinEdit { Left = 10  Top = 150 }
  Money: TcxCurrencyEdit { Left = 10  Top = 180  Properties.DecimalPlaces = 0  Properties.DisplayFormat = "0" }
  Sum: TcxCalcEdit { Left = 10  Top = 210 }
  Combo: TcxComboBox { Left = 10  Top = 240 }
  Path: TcxButtonEdit { Left = 10  Top = 270 }
  Code: TcxMaskEdit { Left = 10  Top = 300  Properties.EditMask = "99-99;1;_" }
  Day: TcxDateEdit { Left = 10  Top = 330 }
  Hour: TcxTimeEdit { Left = 10  Top = 360 }
  Lines: TMemo { Left = 250  Top = 60  Height = 60 }
  Notes: TcxMemo { Left = 250  Top = 130  Height = 60 }
  Flat: TcxButton { Left = 250  Top = 200  Caption = "Flat"  SpeedButtonOptions.CanBeFocused = False }
}
)";

// A command leaves the keyboard in the field, and shows another record there.
class EnteredAnewTest : public WrittenFormTest {
 protected:
  struct Field {
    const char* name;
    std::function<void()> focus;
    std::function<void(const char*)> show;
    std::function<std::string()> text;
  };
  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(kEnteredForm);
    Part<TMenuItem>("Next")->OnClick = Command();
    Part<TdxBarItem>("Tool")->OnClick = Command();
    Part<TdxBarItem>("Inner")->OnClick = Command();
    Part<TcxButton>("Flat")->OnClick = Command();
    window->Show();
    Application()->ProcessMessages();
    auto* const plain = Part<TEdit>("Plain");
    fields.push_back({"Plain", [=] { plain->SetFocus(); },
                      [=](const char* text) { plain->SetText(text); },
                      [=] { return plain->Text(); }});
    for (const char* name : {"Text", "Mask", "Spin", "Money", "Sum", "Combo", "Path"}) {
      auto* const edit = Part<TcxCustomTextEdit>(name);
      fields.push_back({name, [=] { edit->SetFocus(); },
                        [=](const char* text) { edit->SetEditValue(Variant(text)); },
                        [=] { return edit->GetDisplayText(); }});
    }
    auto* const text = Part<TcxCustomTextEdit>("Text");
    fields.push_back({"Text, by its text", [=] { text->SetFocus(); },
                      [=](const char* value) { text->SetText(value); },
                      [=] { return text->GetDisplayText(); }});
    auto* const bar = Part<TdxBarEdit>("Bar");
    fields.push_back({"Bar", [=] { bar->FocusControl(); },
                      [=](const char* value) { bar->SetText(value); },
                      [=] { return bar->CurText(); }});
  }
  // What stands there when this was typed, with the command in between.
  std::string After(const Field& field, const char* first, const std::function<void()>& run,
                    const char* next) {
    field.show("1");
    field.focus();
    Press("<^a>");
    Press(first);
    run();
    Application()->ProcessMessages();
    Press(next);
    return field.text();
  }
  std::vector<Field> fields;
};

TEST_F(EnteredAnewTest, WhatIsTypedReplacesTheValueThatACommandHasShown) {
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"shortcut of a menu", [&] { Press("<^n>"); }},
      {"menu", [&] { Press("<%r>n"); }},
      {"shortcut of a toolbar", [&] { Press("<f8>"); }},
      {"menu of a toolbar", [&] { Press("<%s>i"); }},
      {"toolbar", [&] { Click(Part<TdxBarItem>("Tool")); }},
      {"flat button", [&] { Click(Part<TcxButton>("Flat")); }},
  };
  for (const Field& field : fields)
    for (const auto& [name, run] : ways) {
      SCOPED_TRACE(std::string(field.name) + ", " + name);
      onCommand = [&] { field.show("13"); };
      // A toolbar's field is left by a press beside the bars.
      const bool isLeft = name == ways[5].first && std::string_view(field.name) == "Bar";
      EXPECT_EQ(After(field, "12", run, "7"), isLeft ? "13" : "7");
    }
}

// Also where it shows another total.
TEST_F(EnteredAnewTest, ACommandThatStoresTheValueLeavesWhoTypesAlone) {
  int total = 100;
  for (const Field& field : fields) {
    SCOPED_TRACE(field.name);
    const Field& other = fields[std::string_view(field.name) == "Spin" ? 2 : 3];
    onCommand = [&] {
      field.show("12");
      other.show(std::to_string(++total).c_str());
    };
    EXPECT_EQ(After(
                  field, "12", [&] { Press("<^n>"); }, "5"),
              "125");
  }
}

// What is set stands there, whatever was being typed, and whoever sets it.
TEST_F(EnteredAnewTest, ATimerSetsTheFormerValueAgain) {
  for (const Field& field : fields) {
    if (std::string_view(field.name) == "Bar") continue;
    SCOPED_TRACE(field.name);
    EXPECT_EQ(After(
                  field, "2", [&] { field.show("1"); }, ""),
              "1");
    Press("3");
    EXPECT_EQ(field.text(), "3");
  }
}

// Only a text that has nothing of his is another record's.
TEST_F(EnteredAnewTest, WhoFindsHisOwnTextInTheNewOneGoesOnBehindIt) {
  const struct {
    const char* typed;
    const char* next;
    const char* rest;
    const char* result;
  } cases[] = {
      {"abc", "ABC", "d", "ABCd"},
      {"abc<left>", "ABC", "d", "ABdC"},
      {"call ", "call 12/31", "x", "call 12/31x"},
      {"12", "12:", "30", "12:30"},
      {"12", "123", "4", "1234"},
      {"1234", "1,234", "5", "1,2345"},
      {"1,", "1.", "5", "1.5"},
      {"ann<left>", "Dr. ann", "x", "Dr. anxn"},
      {"ad<left>", "abcd", "x", "abcxd"},
      {"call<^a>", "call 12/31", "x", "call 12/31x"},
      {"1<^a>", "10", "7", "7"},
      {"12", "13", "7", "7"},
      {"15", "185", "7", "7"},
      {"1", "314", "7", "7"},
      {"ann miller", "bob miller", "x", "x"},
      {"-", "13", "7", "7"},
      {"a<back>", "ann", "x", "x"},
      {"helo", "hel", "p", "help"},
      {"ann1", "ann", "a", "anna"},
      {"teh cat", "the cat", "s", "the cats"},
  };
  for (const Field& field : fields)
    for (const auto& c : cases) {
      if (std::string_view("Plain Text, by its text Path").find(field.name) == std::string::npos)
        continue;
      SCOPED_TRACE(std::string(field.name) + ", " + c.typed + ", " + c.next);
      EXPECT_EQ(After(
                    field, c.typed, [&] { field.show(c.next); }, c.rest),
                c.result);
    }
}

// At a till: the count is 1 again, the town is that of the next record.
TEST_F(EnteredAnewTest, EnterEndsTheEntryAlsoWhereTheSameTextComesAgain) {
  auto* const add = New<TButton>(window);
  add->SetParent(window);
  add->SetDefault(true);
  add->OnClick = Command();
  const TKeyEvent hears{window, [](TObject*, TObject*, std::uint16_t& key, TShiftState) {
                          if (key == VK_RETURN) key = 0, onCommand();
                        }};
  auto* const combo = Part<TcxComboBox>("Combo");
  TStrings* const items = combo->Properties()->Items();
  items->SetText("1\n10");
  combo->Properties()->ImmediateDropDown = false;
  fields.push_back({"Combo, by its item", [=] { combo->SetFocus(); },
                    [=](const char* text) { combo->SetItemIndex(items->IndexOf(text)); },
                    [=] { return combo->GetDisplayText(); }});
  for (const bool isHeard : {false, true}) {
    add->SetDefault(!isHeard);
    window->SetKeyPreview(isHeard);
    window->OnKeyDown = Part<TdxBarEdit>("Bar")->OnKeyDown = isHeard ? hears : TKeyEvent();
    for (const Field& field : fields) {
      // On a toolbar Enter presses no button.
      const bool isBars = std::string_view(field.name) == "Bar";
      if (isBars && !isHeard) continue;
      SCOPED_TRACE(std::string(field.name) + (isHeard ? ", by its key" : ", by a button"));
      std::string stored;
      onCommand = [&] {
        stored += field.text() + " ";
        field.show("1");
      };
      field.show("1");
      field.focus();
      Press("<^a>1<enter>2<enter>1<enter>3<enter>");
      EXPECT_EQ(stored, "1 2 1 3 ");
      // Also where the next one begins like it.
      onCommand = [&] { field.show("10"); };
      Press("<^a>1<enter>2");
      EXPECT_EQ(field.text(), "2");
      // Who has only saved by it goes on.
      onCommand = [] {};
      Press("<^a>12<enter>5");
      EXPECT_EQ(field.text(), "125");
      if (isBars) continue;
      // The next one may come by another command.
      int runs = 0;
      onCommand = [&] {
        if (++runs == 2) field.show("1");
      };
      Press("<^a>1<enter><^n>2");
      EXPECT_EQ(field.text(), "2");
    }
  }
}

// A program that shows its state whenever it is idle would never rest.
TEST_F(EnteredAnewTest, TheSameTextOnceMoreIsNotPaintedAfterEnter) {
  onCommand = [] {};
  for (const Field& field : fields) {
    SCOPED_TRACE(field.name);
    field.show("1");
    field.focus();
    Press("<^a>12<enter>");
    for (int i = 0; i < 2; ++i) {
      Application()->ProcessMessages();
      field.show("12");
    }
    TMsg paint;
    EXPECT_FALSE(PeekMessage(paint, {}, WM_PAINT, WM_PAINT, PM_NOREMOVE));
  }
}

TEST_F(EnteredAnewTest, SoDoKeysThatLeadToTheNextRecord) {
  window->SetKeyPreview(true);
  window->OnKeyDown = {window, [](TObject* form, TObject*, std::uint16_t& key, TShiftState) {
                         if (key != VK_NEXT) return;
                         key = 0;
                         static_cast<TForm*>(form)->FinishActiveEditor();
                         onCommand();
                       }};
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"window", [] {}},
      {"menu", [&] { Part<TMenuItem>("Next")->SetShortCut(VK_NEXT); }},
      {"toolbar", [&] { Part<TdxBarItem>("Tool")->SetShortCut(VK_NEXT); }},
  };
  for (const auto& [name, take] : ways) {
    take();
    for (const Field& field : fields) {
      if (std::string_view(field.name) == "Bar") continue;
      SCOPED_TRACE(std::string(field.name) + ", " + name);
      onCommand = [&] { field.show("12"); };
      EXPECT_EQ(After(
                    field, "12", [&] { Press("<pgdn>"); }, "7"),
                "7");
    }
  }
}

TEST_F(EnteredAnewTest, WhoHasTakenASuggestionByAnArrowGoesOnBehindIt) {
  window->SetKeyPreview(true);
  window->OnKeyDown = {window, [](TObject*, TObject*, std::uint16_t& key, TShiftState) {
                         if (key == VK_DOWN) onCommand();
                       }};
  for (const Field& field : fields) {
    if (std::string_view("Plain Text, by its text").find(field.name) == std::string::npos) continue;
    SCOPED_TRACE(field.name);
    onCommand = [&] { field.show("Anna"); };
    EXPECT_EQ(After(
                  field, "an", [&] { Press("<down>"); }, " M"),
              "Anna M");
  }
}

// As one for codes from a scanner, once it has taken the code.
TEST_F(EnteredAnewTest, ATimerMayEmptyAFieldThatHadNoValue) {
  auto* const text = Part<TcxCustomTextEdit>("Text");
  text->SetFocus();
  Press("12");
  text->Clear();
  Press("3");
  EXPECT_EQ(text->GetDisplayText(), "3");
  for (const char* name : {"Text", "Code", "Day", "Hour", "Spin"}) {
    auto* const field = Part<TcxCustomTextEdit>(name);
    field->SetText("");
    field->SetFocus();
    const std::string empty = field->GetDisplayText();
    Press("12");
    field->SetText("");
    EXPECT_EQ(field->GetDisplayText(), empty) << name;
  }
}

TEST_F(EnteredAnewTest, WhoComesBackTypesOverWhatHasComeMeanwhile) {
  TControl* control = nullptr;
  auto* const other = New<TForm>(window);
  const std::pair<const char*, std::function<void(const std::function<void()>&)>> ways[] = {
      {"disabled",
       [&](const auto& fill) {
         control->SetEnabled(false);
         fill();
         control->SetEnabled(true);
       }},
      {"hidden",
       [&](const auto& fill) {
         control->SetVisible(false);
         fill();
         control->SetVisible(true);
       }},
      {"another window",
       [&](const auto& fill) {
         other->Show();
         Application()->ProcessMessages();
         fill();
         other->Hide();
       }},
      {"a message",
       [&](const auto& fill) {
         display().WhenIdle([&] {
           fill();
           display().Advance(500);  // he reads it first
           Press("<enter>");
         });
         ShowMessage("Done");
       }},
      {"the form itself",
       [&](const auto& fill) {
         window->Hide();
         fill();
         window->SetActiveControl(static_cast<TWinControl*>(control));
         window->Show();
       }},
  };
  for (const Field& field : fields)
    for (const auto& [name, leave] : ways) {
      if (std::string_view(field.name) == "Bar") continue;
      SCOPED_TRACE(std::string(field.name) + ", " + name);
      control = Part<TControl>(
          std::string(field.name).substr(0, std::string_view(field.name).find(',')).c_str());
      const auto fill = [&] { field.show("13"); };
      EXPECT_EQ(After(
                    field, "12", [&] { leave(fill); }, "7"),
                "7");
    }
}

// What was typed before it was cancelled is for nobody, whoever shows it the next time.
TEST_F(EnteredAnewTest, ADialogBeginsWithTheValueThatItIsGiven) {
  auto* const text = Part<TcxCustomTextEdit>("Text");
  window->Hide();
  const auto showCancelled = [&] {
    display().WhenIdle([&] {
      text->SetFocus();
      Press("12");
      PostMessage(window->Handle(), WM_SYSCOMMAND, SC_CLOSE);
    });
    window->ShowModal();
  };
  showCancelled();
  text->SetEditValue("");
  EXPECT_EQ(text->GetDisplayText(), "");
  window->OnClose = {window, [](TObject* form, TObject*, TCloseAction&) {
                       auto* field = static_cast<TForm*>(form)->FindComponent("Text");
                       As<TcxCustomTextEdit>(field)->SetEditValue("");
                     }};
  showCancelled();
  EXPECT_EQ(text->GetDisplayText(), "");
  window->OnClose = {};
  showCancelled();
  onCommand = [&] { text->SetEditValue(""); };
  window->OnShow = Command();
  window->Show();
  EXPECT_EQ(text->GetDisplayText(), "");
}

TEST_F(EnteredAnewTest, WhatTheFieldsOwnHandlerShowsIsHis) {
  auto* const plain = Part<TEdit>("Plain");
  auto* const text = Part<TcxCustomTextEdit>("Text");
  const auto tidy = [](const std::string& typed) {
    return ReplaceText(AnsiUpperCase(typed), "TEH", "THE");
  };
  plain->OnChange = Do([&](TObject*) { plain->SetText(tidy(plain->Text())); });
  text->ActiveProperties()->OnChange =
      Do([&](TObject*) { text->SetText(tidy(text->GetDisplayText())); });
  SetClipboardText("ab");
  for (TWinControl* field : {static_cast<TWinControl*>(plain), static_cast<TWinControl*>(text)}) {
    field->SetFocus();
    Press("xyz teh<left>s<end> <^v>");
    EXPECT_EQ(field->Text(), "XYZ THSE AB");
  }
}

// As programs do with IBANs and telephone numbers.
TEST_F(EnteredAnewTest, WhatIsTypedKeepsItsOrderWhereTheHandlerPartsItAnew) {
  auto* const plain = Part<TEdit>("Plain");
  auto* const text = Part<TcxCustomTextEdit>("Text");
  const auto parted = [](std::string digits) {
    std::erase(digits, ' ');
    for (std::size_t i = 4; i < digits.size(); i += 5) digits.insert(i, 1, ' ');
    return digits;
  };
  plain->OnChange = Do([&](TObject*) { plain->SetText(parted(plain->Text())); });
  text->ActiveProperties()->OnChange =
      Do([&](TObject*) { text->SetText(parted(text->GetDisplayText())); });
  for (TWinControl* field : {static_cast<TWinControl*>(plain), static_cast<TWinControl*>(text)}) {
    field->SetFocus();
    Press("<^a>12345678<home><right>98765");
    EXPECT_EQ(field->Text(), "1987 6523 4567 8");
    Press(Tr("<^a>xyz<home>Fleiße"));
    EXPECT_EQ(field->Text(), Tr("Flei ßexy z"));
  }
}

// Who shows his record again, with what is counted from it, says nothing of another one.
TEST_F(EnteredAnewTest, NorDoesAHandlerOfHisKeys) {
  int count = 100;
  const TKeyEvent shows{window,
                        [](TObject*, TObject*, std::uint16_t&, TShiftState) { onCommand(); }};
  for (const char* name : {"Plain", "Text"})
    for (const bool isDown : {true, false}) {
      SCOPED_TRACE(std::string(name) + (isDown ? ", down" : ", up"));
      const Field& field = *std::ranges::find(fields, std::string_view(name), &Field::name);
      auto* const control = Part<TWinControl>(name);
      onCommand = [&] {
        field.show(field.text().c_str());
        fields[3].show(std::to_string(++count).c_str());
      };
      control->SetFocus();
      Press("<^a>");
      (isDown ? control->OnKeyDown : control->OnKeyUp) = shows;
      Press("127");
      control->OnKeyDown = control->OnKeyUp = {};
      EXPECT_EQ(field.text(), "127");
    }
}

TEST_F(EnteredAnewTest, NorDoesAnotherWindow) {
  auto* const log = New<TForm>(window);
  auto* const line = New<TEdit>(log);
  line->SetParent(log);
  for (const Field& field : fields) {
    SCOPED_TRACE(field.name);
    onCommand = [&] {
      field.show("12");
      line->SetText(std::string("Saved ") + field.name);
    };
    EXPECT_EQ(After(
                  field, "12", [&] { Press("<^n>"); }, "5"),
              "125");
  }
}

TEST_F(EnteredAnewTest, ALongerTextIsNotReplaced) {
  auto* const lines = Part<TMemo>("Lines");
  lines->SetFocus();
  onCommand = [&] { lines->SetText("next"); };
  Press("one<^n>x");
  EXPECT_EQ(lines->Text(), "xnext");
  auto* const notes = Part<TcxMemo>("Notes");
  notes->SetFocus();
  onCommand = [&] { notes->SetText("next"); };
  Press("one<^n>x");
  EXPECT_EQ(notes->Text(), "xnext");
}

// A field that selects nothing when it is entered, as one for codes that are completed.
TEST_F(EnteredAnewTest, AFieldSelectsNothingMoreThanWhereItIsEntered) {
  auto* const plain = Part<TEdit>("Plain");
  plain->SetAutoSelect(false);
  plain->SetFocus();
  onCommand = [&] { plain->SetText("next"); };
  Press("one<^n>x");
  EXPECT_EQ(plain->Text(), "xnext");
}

}  // namespace
