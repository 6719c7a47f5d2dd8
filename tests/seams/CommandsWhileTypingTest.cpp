#include "MessageBox.h"
#include "TAction.h"
#include "TLabel.h"
#include "TPanel.h"
#include "TcxButton.h"
#include "TcxDateEdit.h"
#include "TdxBarCombo.h"
#include "VariantTexts.h"
#include "WrittenFormTest.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kForm = R"(
Form: TForm {
  ClientWidth = 500  ClientHeight = 300  Menu = Commands
  Commands: TMainMenu {
    Edit: TMenuItem {
      Caption = "&Edit"
      Next: TMenuItem { Caption = "&Next"  ShortCut = 16462 }
      Add: TMenuItem { Caption = "&Add"  ShortCut = 45 }
      Insert: TMenuItem { Caption = "&Paste"  ShortCut = 16470 }
      Undo: TMenuItem { Caption = "&Undo"  ShortCut = 16474 }
    }
  }
  Actions: TActionList { Last: TAction { ShortCut = 16460 } }
  Bars: TdxBarManager {
    Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Tool" } > }
    Tool: TdxBarButton { Category = 0  Caption = "&Tool" }
  }
  Day: TcxDateEdit { Left = 10  Top = 60  Width = 120 }
  Flat: TcxButton { Left = 150  Top = 60  Width = 80  Caption = "Flat"  SpeedButtonOptions.CanBeFocused = False }
  Grid: TcxGrid {
    Left = 10  Top = 100  Width = 300  Height = 120
    View: TcxGridTableView {
      Days: TcxGridColumn { DataBinding.ValueType = "DateTime"  PropertiesClassName = "TcxDateEditProperties" }
    }
    Level: TcxGridLevel { GridView = View }
  }
}
)";

// A command that shows another record, say, finds what is still being typed.
class CommandsWhileTypingTest : public WrittenFormTest {
 protected:
  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(kForm);
    day = Part<TcxDateEdit>("Day");
    view = Part<TcxGridTableView>("View");
    view->DataController()->SetRecordCount(2);
    const TNotifyEvent seen = Command();
    for (const char* name : {"Next", "Add", "Insert", "Undo"})
      Part<TMenuItem>(name)->OnClick = seen;
    Part<TAction>("Last")->OnExecute = seen;
    Part<TdxBarItem>("Tool")->OnClick = seen;
    Part<TcxButton>("Flat")->OnClick = seen;
    window->SetKeyPreview(true);
    window->OnKeyDown = {window, [](TObject*, TObject*, std::uint16_t& key, TShiftState) {
                           if (key == VK_F5) onCommand();
                         }};
    window->Show();
    Application()->ProcessMessages();
  }
  // By each way to a command.
  void Expect(const std::string& found, const std::function<void()>& type,
              const std::function<Variant()>& value) {
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"shortcut of a menu", [&] { Press("<^n>"); }},
        {"shortcut of a single key", [&] { Press("<ins>"); }},
        {"menu", [&] { Press("<%e>n"); }},
        {"menu, with a shortcut that the field has itself", [&] { Press("<%e>u"); }},
        {"shortcut of an action", [&] { Press("<^l>"); }},
        {"key that the form hears", [&] { Press("<f5>"); }},
        {"toolbar", [&] { Click(Part<TdxBarItem>("Tool")); }},
        {"flat button", [&] { Click(Part<TcxButton>("Flat")); }},
    };
    for (const auto& [name, run] : ways) {
      SCOPED_TRACE(name);
      type();
      std::string seen = "nothing ran";
      onCommand = [&] { seen = VariantToAnsiString(value()); };
      run();
      Application()->ProcessMessages();
      EXPECT_EQ(seen, found);
    }
  }
  TcxDateEdit* day = nullptr;
  TcxGridTableView* view = nullptr;
};

TEST_F(CommandsWhileTypingTest, FindWhatIsInAField) {
  Expect(
      "3/10/2021",
      [&] {
        day->Clear();
        day->SetFocus();
        Press("3/10/2021");
      },
      [&] { return day->EditValue(); });
}

TEST_F(CommandsWhileTypingTest, EscTakesAnEntryBackWhereItsCommandIsGrey) {
  Part<TAction>("Last")->SetShortCut(VK_ESCAPE);
  Part<TAction>("Last")->SetEnabled(false);
  Part<TMenuItem>("Next")->SetShortCut(VK_ESCAPE);
  Part<TMenuItem>("Next")->SetEnabled(false);
  Part<TdxBarItem>("Tool")->SetShortCut(VK_ESCAPE);
  Part<TdxBarItem>("Tool")->SetEnabled(false);
  day->SetFocus();
  Press("3/10/2021");
  Press("<esc>");
  EXPECT_TRUE(day->EditValue().IsNull());
}

// As "Save" is grey until there is something to be saved.
TEST_F(CommandsWhileTypingTest, AnswerTheClickWhereTheEntryEnablesThem) {
  auto* const action = Part<TAction>("Last");
  auto* const tool = Part<TdxBarItem>("Tool");
  auto* const flat = Part<TcxButton>("Flat");
  auto* const plain = New<TButton>(window);
  plain->SetBounds(250, 60, 80, 25);
  plain->SetParent(window);
  plain->OnClick = Command();
  const auto enable = [&](bool value) {
    tool->SetEnabled(value);
    flat->SetEnabled(value);
    plain->SetEnabled(value);
  };
  const std::function<void()> clicks[] = {[&] { Click(tool); }, [&] { Click(flat); },
                                          [&] { Click(plain); }};
  for (const bool byAction : {false, true}) {
    if (byAction) {
      action->OnUpdate = Do([&](TObject*) { action->SetEnabled(!day->EditValue().IsNull()); });
      tool->SetAction(action);
      flat->SetAction(action);
      plain->SetAction(action);
    } else {
      day->Properties()->OnEditValueChanged = Do([&](TObject*) { enable(true); });
    }
    for (const auto& click : clicks) {
      day->Clear();
      byAction ? static_cast<void>(action->Update()) : enable(false);
      int ran = 0;
      onCommand = [&] { ++ran; };
      day->SetFocus();
      Press("3/10/2021");
      click();
      EXPECT_EQ(ran, 1);
    }
    day->Properties()->OnEditValueChanged = {};
  }
}

// The city, say, once there is a country.
TEST_F(CommandsWhileTypingTest, LeaveTheClickToAFieldThatTheEntryEnables) {
  auto* const note = New<TEdit>(window);
  note->SetBounds(250, 60, 80, 21);
  note->SetParent(window);
  note->SetEnabled(false);
  day->Properties()->OnEditValueChanged = Do([&](TObject*) { note->SetEnabled(true); });
  day->SetFocus();
  Press("3/10/2021");
  Click(note);
  Press("Ann");
  EXPECT_EQ(note->Text(), "Ann");
}

// Which would do nothing if it were enabled, either.
TEST_F(CommandsWhileTypingTest, AClickOnAGreyLabelOrPanelTellsNothing) {
  auto* const panel = New<TPanel>(window);
  panel->SetBounds(250, 60, 200, 30);
  panel->SetParent(window);
  auto* const label = New<TLabel>(window);
  label->SetCaption("Price");
  label->SetParent(panel);
  int told = 0;
  day->Properties()->OnEditValueChanged = Do([&](TObject*) { ++told; });
  day->SetFocus();
  Press("3/1");
  label->SetEnabled(false);
  Click(label);
  panel->SetEnabled(false);
  Click(panel);
  EXPECT_EQ(told, 0);
  // The panel has the click instead.
  panel->SetEnabled(true);
  panel->OnClick = Command();
  Variant found;
  onCommand = [&] { found = day->EditValue(); };
  Click(label);
  EXPECT_FALSE(found.IsNull());
}

TEST_F(CommandsWhileTypingTest, FindItWhereTheFormStandsOnAnother) {
  window->SetParent(MakeForm(600, 400));
  day->SetFocus();
  Press("3/10/2021");
  std::string seen;
  onCommand = [&] { seen = VariantToAnsiString(day->EditValue()); };
  Press("<f5>");
  EXPECT_EQ(seen, "3/10/2021");
}

// What was begun can still be taken back, and who types goes on.
TEST_F(CommandsWhileTypingTest, FindWhatIsInACell) {
  TcxGridDataController* const data = view->DataController();
  const auto cell = [&] { return data->GetValue(0, 0); };
  Expect(
      "3/10/2021",
      [&] {
        view->Grid()->SetFocus();
        data->Cancel();
        EXPECT_TRUE(cell().IsNull()) << VariantToAnsiString(cell());
        Press("3/10/2021");
      },
      cell);
  Press("<back>2<enter>");
  EXPECT_EQ(VariantToAnsiString(cell()), "3/10/2022");
}

// Who types on at once, while a handler shows how far it is.
TEST_F(CommandsWhileTypingTest, LeaveTheNextLettersToTheRowThatTheyShow) {
  TcxGridDataController* const data = view->DataController();
  Cast<TcxCustomEditProperties>(view->Columns(0)->Properties())->OnEditValueChanged = {
      window, [](TObject*, TObject*) { Application()->ProcessMessages(); }};
  onCommand = [&] { data->SetFocusedRowIndex(1); };
  const std::function<void()> ways[] = {
      [&] { Press("3/10/2021<^n>4/11/2022<enter>"); },
      [&] {
        Press("3/10/2021");
        display().Click(Middle(Part<TcxButton>("Flat")));
        Press("4/11/2022<enter>");
      },
      [&] {
        Press("3/10/2021");
        display().Click(Middle(Part<TdxBarItem>("Tool")));
        Press("4/11/2022<enter>");
      },
  };
  for (const auto& type : ways) {
    for (const int record : {0, 1}) data->SetValue(record, 0, Variant::Null());
    data->SetFocusedRowIndex(0);
    view->Grid()->SetFocus();
    type();
    EXPECT_EQ(VariantToAnsiString(data->GetValue(0, 0)), "3/10/2021") << &type - ways;
    EXPECT_EQ(VariantToAnsiString(data->GetValue(1, 0)), "4/11/2022") << &type - ways;
  }
}

// As who chooses a week on the toolbar goes on in its table.
TEST_F(CommandsWhileTypingTest, GiveTheKeyboardBackToATableThatTheyFillAnew) {
  auto* const week = Add<TdxBarCombo>(Part<TdxBarManager>("Bars")->Bars()->All().front(), "Week");
  for (const char* item : {"This", "Next"}) week->Items()->Add(item);
  Application()->ProcessMessages();
  TcxGridDataController* const data = view->DataController();
  int shown = 0;
  onCommand = [&] {
    data->Updating([&] {
      data->SetRecordCount(0);
      data->SetRecordCount(3);
      data->SetValue(0, 0, Variant::Date(EncodeDate(2020, 1, ++shown)));
    });
  };
  week->OnChange = Command();
  onCommand();
  data->SetFocusedRecordIndex(0);
  view->Grid()->SetFocus();
  for (const char* key : {"<f2>", "<up>"}) {
    const int former = shown;
    Press(key);
    Click(week);
    Press("<%down><down><enter>");
    EXPECT_EQ(shown, former + 1);
    EXPECT_TRUE(view->Grid()->IsFocused());
    Press("3/10/2021<enter>");
    EXPECT_EQ(VariantToAnsiString(data->GetValue(0, 0)), "3/10/2021") << key;
  }
  Press("<f2>");
  display().WhenIdle([&] {
    onCommand();
    display().Advance(500);  // he reads it first
    Press("<enter>");
  });
  MessageDlg("There is news.", mtInformation, {mbOK}, 0);
  EXPECT_TRUE(view->Grid()->IsFocused()) << "also behind a question";
}

TEST_F(CommandsWhileTypingTest, DoNotRunBesideARefusedEntry) {
  expectErrors = true;
  Expect(
      "nothing ran",
      [&] {
        day->SetFocus();
        Press("<^a>31.31.");
      },
      [&] { return day->EditValue(); });
  EXPECT_EQ(errors.size(), 8u);
}

// The program has said that it can't be.
TEST_F(CommandsWhileTypingTest, DoNotRunWhereTheEntryLeadsBack) {
  day->Properties()->OnEditValueChanged = Do([&](TObject*) {
    if (!day->EditValue().IsNull()) day->SetFocus();
  });
  Expect(
      "nothing ran",
      [&] {
        day->Clear();
        day->SetFocus();
        Press("3/10/2021");
      },
      [&] { return day->EditValue(); });
}

TEST_F(CommandsWhileTypingTest, OfTheClipboardFindTheTextAsItIs) {
  day->SetFocus();
  Press("3/1");
  std::string text;
  onCommand = [&] { text = day->GetDisplayText(); };
  Press("<%e>p");
  Application()->ProcessMessages();
  EXPECT_EQ(text, "3/1");
}

}  // namespace
