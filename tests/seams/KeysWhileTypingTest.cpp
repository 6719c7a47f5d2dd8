#include "SeamsTest.h"
#include "TButton.h"
#include "TComboBox.h"
#include "TMemo.h"
#include "TMenuItem.h"
#include "TPopupMenu.h"
#include "TcxComboBox.h"
#include "TcxMemo.h"
#include "TcxSpinEdit.h"
#include "TcxTextEdit.h"
#include "TdxBarSpinEdit.h"
#include "VariantTexts.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kKeysForm = R"(
Form: TForm {
  ClientWidth = 500  ClientHeight = 300
  Menu: TPopupMenu { }
  Edit: TEdit { Left = 10  Top = 10  Width = 120  PopupMenu = Menu }
  Memo: TMemo { Left = 10  Top = 40  Width = 120  Height = 60  PopupMenu = Menu }
  Text: TcxTextEdit { Left = 150  Top = 10  Width = 120  PopupMenu = Menu }
  Notes: TcxMemo { Left = 150  Top = 40  Width = 120  Height = 60  PopupMenu = Menu }
  Grid: TcxGrid {
    Left = 10  Top = 120  Width = 300  Height = 120  PopupMenu = Menu
    View: TcxGridTableView { Names: TcxGridColumn { } }
    Level: TcxGridLevel { GridView = View }
  }
}
)";

// Which keys a text has for itself, and which run a command of the menu beside it.
class KeysWhileTypingTest : public SeamsTest {
 protected:
  void SetUp() override {
    SeamsTest::SetUp();
    window = New<TForm>(Application());
    ReadForm(kKeysForm, window);
    Part<TcxGridTableView>("View")->DataController()->SetRecordCount(2);
    window->Show();
    Application()->ProcessMessages();
  }
  template <class T>
  T* Part(const char* name) {
    return As<T>(window->FindComponent(name));
  }
  bool Runs(const char* shortCut, const char* keys) {
    auto* item = New<TMenuItem>(window);
    item->SetShortCut(TextToShortCut(shortCut));
    Part<TPopupMenu>("Menu")->Items()->Add(item);
    bool ran = false;
    item->OnClick = Do([&](TObject*) { ran = true; });
    Press(keys);
    Free(item);
    return ran;
  }
  TForm* window = nullptr;
};

TEST_F(KeysWhileTypingTest, TextsKeepTheirOwn) {
  for (const char* name : {"Edit", "Memo", "Text", "Notes", "Grid"}) {
    SCOPED_TRACE(name);
    Part<TWinControl>(name)->SetFocus();
    Press("abc");
    const bool isMemo = std::string_view(name) == "Memo" || std::string_view(name) == "Notes";
    EXPECT_FALSE(Runs("Del", "<del>"));
    EXPECT_FALSE(Runs("BkSp", "<back>"));
    EXPECT_FALSE(Runs("A", "a"));
    EXPECT_FALSE(Runs("Ctrl+A", "<^a>"));
    EXPECT_FALSE(Runs("Ctrl+Z", "<^z>"));
    EXPECT_TRUE(Runs("Shift+Ctrl+Z", "<^+z>"));
    EXPECT_TRUE(Runs("Shift+Ctrl+V", "<^+v>"));
    EXPECT_TRUE(Runs("Ctrl+N", "<^n>"));
    EXPECT_TRUE(Runs("Ctrl+Space", "<^space>"));
    EXPECT_EQ(Runs("Ctrl+PgDn", "<^pgdn>"), !isMemo);
    EXPECT_EQ(Runs("Ctrl+Up", "<^up>"), !isMemo);
    EXPECT_FALSE(Runs("Ctrl+Left", "<^left>"));
    // One line has no pages, a table has.
    EXPECT_EQ(Runs("PgDn", "<pgdn>"), !isMemo && std::string_view(name) != "Grid");
  }
}

// Who draws has chosen a colour before: the keyboard is still there.
TEST_F(KeysWhileTypingTest, AListOfChoicesLeavesCommandsToTheProgram) {
  ReadForm(R"(
    Form: TForm {
      Colour: TcxComboBox {
        Left = 320  Top = 10  PopupMenu = Menu
        Properties.DropDownListStyle = lsFixedList  Properties.Items.Strings = ( "Black" "Red" )
      }
    }
  )",
           window);
  Part<TWinControl>("Colour")->SetFocus();
  Press("r<enter>");
  EXPECT_TRUE(Runs("Ctrl+Z", "<^z>"));
  EXPECT_TRUE(Runs("Ctrl+V", "<^v>"));
  EXPECT_FALSE(Runs("Del", "<del>"));
  EXPECT_FALSE(Runs("B", "b"));
  EXPECT_EQ(Part<TcxComboBox>("Colour")->Text(), "Black");
  Part<TcxComboBox>("Colour")->Properties()->SetReadOnly(true);
  EXPECT_FALSE(Runs("Ctrl+C", "<^c>"));
}

// "Next record", as a key: the number that stands there counts for this one.
TEST_F(KeysWhileTypingTest, ANumberStepsByPagesOnlyWhereNoCommandHasThem) {
  ReadForm(R"(
    Form: TForm {
      Spin: TcxSpinEdit { Left = 320  Top = 10 }
      Bars: TdxBarManager {
        Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Next" } { ItemName = "Count" } > }
        Next: TdxBarButton { Category = 0  Caption = "Next" }
        Count: TdxBarSpinEdit { Category = 0  Width = 100 }
      }
    }
  )",
           window);
  Application()->ProcessMessages();
  auto* const next = Part<TdxBarItem>("Next");
  auto* const spin = Part<TcxSpinEdit>("Spin");
  auto* const count = Part<TdxBarSpinEdit>("Count");
  next->OnClick = Do(
      [&](TObject*) { clicked += VariantToAnsiString(spin->Value()) + " " + count->Text() + ";"; });
  for (const bool isCommand : {false, true}) {
    next->SetShortCut(isCommand ? VK_NEXT : 0);
    spin->SetFocus();
    Press("<^a>25<pgdn>");
    EXPECT_EQ(spin->GetDisplayText(), isCommand ? "25" : "15");
  }
  count->FocusControl();
  Press("<^a>35<pgdn>");
  EXPECT_EQ(clicked, "25 0;25 35;");
}

// What is entered may enable the next field, and that is where Tab goes.
TEST_F(KeysWhileTypingTest, TabGoesToAFieldThatTheEntryEnables) {
  auto* text = Part<TcxTextEdit>("Text");
  auto* notes = Part<TcxMemo>("Notes");
  notes->SetEnabled(false);
  text->ActiveProperties()->OnEditValueChanged = Do([&](TObject*) { notes->SetEnabled(true); });
  text->SetFocus();
  Press("a<tab>");
  EXPECT_TRUE(notes->Focused());
}

TEST_F(KeysWhileTypingTest, TheFirstFieldIsTheFirstAlsoWithTheKeyboard) {
  for (const char* name : {"Edit", "Memo"}) Free(Part<TWinControl>(name));
  Part<TWinControl>("Text")->SetFocus();
  window->SelectFirst();
  EXPECT_TRUE(Part<TWinControl>("Text")->Focused());
}

// The bars of the main window are called from others for what those have no letter for.
TEST_F(KeysWhileTypingTest, LettersOfTheActiveWindowComeFirst) {
  TForm* main = nullptr;
  Application()->CreateForm(TForm::Class(), main);
  ReadForm(R"(
    Main: TForm {
      Bars: TdxBarManager {
        AllowCallFromAnotherForm = True
        Menu: TdxBar { Caption = "Menu"  IsMainMenu = True  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Replace" } { ItemName = "Tool" } > }
        Replace: TdxBarButton { Category = 0  Caption = "&Replace" }
        Tool: TdxBarButton { Category = 0  Caption = "&Tool" }
      }
    }
  )",
           main);
  for (const char* name : {"Replace", "Tool"})
    As<TdxBarItem>(main->FindComponent(name))->OnClick = NoteClick();
  main->Show();
  auto* button = New<TButton>(window);
  button->SetBounds(300, 10, 80, 25);
  button->SetCaption("&Replace");
  button->SetParent(window);
  button->OnClick = Do([&](TObject*) { clicked += "button"; });
  window->BringToFront();
  Part<TWinControl>("Edit")->SetFocus();
  Press("<%r>");
  EXPECT_EQ(clicked, "button");
  clicked.clear();
  Press("<%t>");
  EXPECT_EQ(clicked, "&Tool");
}

// Where nobody types, they run.
TEST_F(KeysWhileTypingTest, ARowIsDeletedByItsMenu) {
  Part<TcxGrid>("Grid")->SetFocus();
  EXPECT_TRUE(Runs("Del", "<del>"));
}

}  // namespace
