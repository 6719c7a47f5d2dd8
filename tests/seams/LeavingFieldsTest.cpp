#include "MessageBox.h"
#include "TMemo.h"
#include "TPageControl.h"
#include "TPanel.h"
#include "TStrings.h"
#include "TTimer.h"
#include "TcxComboBox.h"
#include "TcxMemo.h"
#include "TcxPageControl.h"
#include "TcxRadioGroup.h"
#include "TcxSpinEdit.h"
#include "TdxBarEdit.h"
#include "WrittenFormTest.h"
#include "cxGrid.h"

namespace {

constexpr std::string_view kTill = R"(
Form: TForm {
  ClientWidth = 400  ClientHeight = 300
  First: TEdit { Top = 5  Text = "first" }
  Code: TcxTextEdit { Top = 35 }
  Box: TPanel {
    Top = 65  Width = 300  Height = 60
    Name: TEdit { Text = "old" }
    Count: TcxSpinEdit { Top = 30  Value = 1 }
  }
  Unit: TcxComboBox { Top = 130  Properties.DropDownListStyle = lsFixedList  Properties.Items.Strings = ( "kg" "box" ) }
  Kind: TcxRadioGroup { Top = 160  Width = 100  Height = 80  ItemIndex = 0  Properties.Items = < { Caption = "Cash" } { Caption = "Car&d" } > }
}
)";

// What a program does as somebody leaves a field or comes to one.
class LeavingFieldsTest : public WrittenFormTest {
 protected:
  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(kTill);
    code = Part<TcxTextEdit>("Code");
    name = Part<TEdit>("Name");
    count = Part<TcxSpinEdit>("Count");
    window->Show();
    code->SetFocus();
    Application()->ProcessMessages();
  }
  void TellMessage() {
    display().WhenIdle([this] {
      display().Advance(1000);
      Press("<enter>");
    });
    ShowMessage("A new article.");
  }
  void SwitchBox() {
    auto* const box = Part<TPanel>("Box");
    box->SetEnabled(false);
    box->SetEnabled(true);
  }
  TcxTextEdit* code = nullptr;
  TEdit* name = nullptr;
  TcxSpinEdit* count = nullptr;
};

TEST_F(LeavingFieldsTest, TheNextOneIsTypedOverAfterAMessage) {
  for (const bool isMessage : {true, false}) {
    onCommand = [&] { isMessage ? TellMessage() : SwitchBox(); };
    code->OnExit = Command();
    code->SetFocus();
    Press("12<tab>");
    Press("new");
    EXPECT_EQ(name->Text(), "new");
    code->OnExit = {};
    name->SetText("old");

    count->OnEnter = Command();
    name->SetFocus();
    Press("<tab>");
    Press("5");
    EXPECT_EQ(count->Text(), "5");
    count->OnEnter = {};
    count->SetValue(1);
  }
}

TEST_F(LeavingFieldsTest, WhoSwitchesAFieldOffAndOnAsItIsEnteredHearsOfItOnce) {
  int heard = 0;
  onCommand = [&] {
    ++heard;
    SwitchBox();
  };
  name->OnEnter = Command();
  Press("<tab>");
  EXPECT_EQ(heard, 1);
  EXPECT_TRUE(name->Focused());
}

TEST_F(LeavingFieldsTest, AHandlerLeadsOn) {
  code->Properties()->OnEditValueChanged = Command();
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"Tab", [&] { Press("<tab>"); }},
      {"Shift+Tab", [&] { Press("<+tab>"); }},
      {"a key of the program's", [&] { window->SelectNext(window->ActiveControl(), true, true); }},
  };
  // Or back: no such article.
  const std::pair<TWinControl*, const char*> targets[] = {{count, "12 5"}, {code, "5 1"}};
  for (const auto& [target, texts] : targets) {
    onCommand = [target = target] { target->SetFocus(); };
    for (const auto& [way, leave] : ways) {
      SCOPED_TRACE(way);
      code->SetEditValue("");
      count->SetValue(1);
      code->SetFocus();
      Press("12");
      leave();
      Press("5");
      EXPECT_EQ(code->Text() + " " + count->Text(), texts);
    }
  }
}

TEST_F(LeavingFieldsTest, AWindowThatIsShownAgainBeginsInItsOwnFields) {
  MakeWindow(
      "Form: TForm { ClientWidth = 400 ClientHeight = 400 Bars: TdxBarManager { Tools: TdxBar { "
      "Caption = \"Tools\" Visible = True ItemLinks = < { ItemName = \"Held\" } > } Held: "
      "TdxBarControlContainerItem { Category = 0 Control = Font } } Ribbon: TdxCustomRibbon { "
      "BarManager = Bars Home: TdxRibbonTab { Caption = \"Home\" Groups = < { ToolBar = Tools } > "
      "} } Font: TcxComboBox { Text = \"Arial\" } Pad: TMemo { Top = 250 } }");
  New<TForm>(Application())->Show();  // or the program ends with the first one
  for (int i = 0; i < 2; ++i) {
    window->Show();
    Application()->ProcessMessages();
    Press("x");
    window->Close();
  }
  EXPECT_EQ(Part<TMemo>("Pad")->Text(), "xx");
  window->Show();
  for (const char* key : {"<tab>", "<+tab>"}) {
    window->SetActiveControl(nullptr);
    Press(key);
    EXPECT_EQ(window->ActiveControl(), Part<TMemo>("Pad")) << key;
  }
}

// Both are to be filled in.
TEST_F(LeavingFieldsTest, AFieldThatNobodyHasReachedAsksForNothing) {
  int told = 0;
  TWinControl* asking = code;
  onCommand = [&] {
    if (++told > 5) return;
    TellMessage();
    asking->SetFocus();
  };
  code->OnExit = count->OnExit = Command();
  count->SetFocus();
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(code->Focused());
  code->OnExit = count->OnExit = {};
}

TEST_F(LeavingFieldsTest, OneThatIsEnteredOnceLeadsToTheNext) {
  code->Properties()->OnEditValueChanged = Command();
  onCommand = [&] { code->SetEnabled(false); };
  Press("12<tab>new");
  EXPECT_EQ(name->Text(), "new");
  EXPECT_EQ(Part<TEdit>("First")->Text(), "first");
}

TEST_F(LeavingFieldsTest, TabPassesWhatIsSwitchedOffAsTheFieldIsLeft) {
  code->OnExit = Command();
  onCommand = [&] { name->SetEnabled(false); };
  Press("12<tab>7");
  EXPECT_EQ(count->Text(), "7");
}

TEST_F(LeavingFieldsTest, TheMainWindowClosesWithWhatIsTypedInOthers) {
  TForm* main = nullptr;
  Application()->CreateForm(TForm::Class(), main);
  main->Show();
  code->SetFocus();
  code->Properties()->OnEditValueChanged = Command();
  Press("12");
  window->SetWindowState(wsMinimized);
  Application()->ProcessMessages();
  onCommand = [] { throw EConvertError("refused"); };
  EXPECT_THROW(main->Close(), EConvertError);
  Application()->ProcessMessages();
  EXPECT_TRUE(window->Active());
  EXPECT_EQ(window->WindowState(), wsNormal) << "people see what is refused";
  std::string heard;
  onCommand = [&] { heard = code->Text(); };
  Press("34");
  main->Close();
  EXPECT_EQ(heard, "34");
  Application()->ProcessMessages();
}

TEST_F(LeavingFieldsTest, APressChoosesWhileTheRecordIsShownAgain) {
  auto* const kind = Part<TcxRadioGroup>("Kind");
  code->Properties()->OnEditValueChanged = Command();
  onCommand = [&] { kind->SetItemIndex(0); };
  Press("12");
  ClickAt(kind, 20, 60);
  EXPECT_EQ(kind->ItemIndex(), 1);
  kind->SetItemIndex(0);
  code->SetFocus();
  Press("34<%d>");
  EXPECT_EQ(kind->ItemIndex(), 1);
}

// It had the release of the button that was pressed.
TEST_F(LeavingFieldsTest, AMessageLeavesNoListWaitingForTheMouse) {
  auto* const unit = Part<TcxComboBox>("Unit");
  code->OnExit = Command();
  onCommand = [&] { TellMessage(); };
  ClickAt(unit, 20, 10);
  Press("<tab>");
  ClickAt(name, 20, 10);
  EXPECT_TRUE(name->Focused());
  Press("b");
  EXPECT_EQ(unit->ItemIndex(), -1);
}

// "Create this article?"
TEST_F(LeavingFieldsTest, AButtonIsPressedAfterTheQuestionThatComesFirst) {
  auto* const save = New<TButton>(window);
  save->SetParent(window);
  save->SetTop(260);
  save->OnClick = code->OnExit = name->OnExit = Command();
  for (TWinControl* const left :
       {static_cast<TWinControl*>(code), static_cast<TWinControl*>(name)}) {
    int told = 0;
    onCommand = [&] {
      if (++told == 1) TellMessage();
    };
    left->SetFocus();
    told = 0;
    Press("12");
    Click(save);
    EXPECT_EQ(told, 2) << left->Name();
  }
  // "Discard it?"
  code->SetFocus();
  int told = 0;
  onCommand = [&] {
    ++told;
    TellMessage();
    window->Hide();
  };
  Click(save);
  EXPECT_EQ(told, 1);
  code->OnExit = name->OnExit = {};
}

// "Discard it?"
TEST_F(LeavingFieldsTest, NoButtonIsPressedInADialogThatHasJustBeenClosed) {
  auto* const ok = New<TButton>(window);
  ok->SetParent(window);
  ok->SetTop(260);
  ok->SetDefault(true);
  ok->SetModalResult(mrOk);
  code->Properties()->OnEditValueChanged = Command();
  for (const bool isClick : {true, false}) {
    bool isAsked = false;
    onCommand = [&] {
      if (std::exchange(isAsked, true)) return;
      TellMessage();
      window->Close();
    };
    window->Hide();
    display().WhenIdle([&] {
      code->SetFocus();
      Press(isClick ? "12" : "34<enter>");
      if (isClick) Click(ok);
    });
    EXPECT_EQ(window->ShowModal(), mrCancel) << isClick;
  }
}

TEST_F(LeavingFieldsTest, EscStopsWhatTheOkButtonOfADialogIsAt) {
  static bool isStopped;
  isStopped = false;
  const auto add = [&](const TNotifyEvent& click) {
    auto* const button = New<TButton>(window);
    button->SetParent(window);
    button->OnClick = click;
    return button;
  };
  TButton* const ok = add(Command());
  ok->SetDefault(true);
  ok->SetModalResult(mrOk);
  add({window, [](TObject*, TObject*) { isStopped = true; }})->SetCancel(true);
  onCommand = [&] {
    Press("<esc>");
    EXPECT_TRUE(isStopped);
  };
  window->Hide();
  display().WhenIdle([&] { Press("<enter>"); });
  EXPECT_EQ(window->ShowModal(), mrOk);
}

// What was typed there was never told.
TEST_F(LeavingFieldsTest, AFieldThatIsOffForAMomentOnTheWayIsEnteredAndLeft) {
  for (TControl* const off : {static_cast<TControl*>(count), As<TControl>(Part<TPanel>("Box"))})
    for (const auto put : {&TControl::SetEnabled, &TControl::SetVisible}) {
      count->SetValue(1);
      code->SetFocus();
      code->OnExit = Command();
      onCommand = [&] {
        (off->*put)(false);
        (off->*put)(true);
      };
      count->SetFocus();
      code->OnExit = {};
      int left = 0;
      Press("5");
      count->OnExit = Command();
      onCommand = [&] { ++left; };
      code->SetFocus();
      count->OnExit = {};
      EXPECT_EQ(left, 1) << off->Name();
      EXPECT_EQ(count->Value(), Variant(5)) << off->Name();
    }
}

// As from a field to the tabs of a page that it fills.
TEST_F(LeavingFieldsTest, WhoIsLedIntoWhatHeGoesToIsThere) {
  code->OnExit = Command();
  onCommand = [&] { count->SetFocus(); };
  Part<TPanel>("Box")->SetFocus();
  code->OnExit = {};
  Press("5");
  code->SetFocus();
  EXPECT_EQ(count->Value(), Variant(5));
}

// A handler that keeps somebody in a note has him write on.
TEST_F(LeavingFieldsTest, ALongTextIsNotTypedOver) {
  auto* const note = New<TcxMemo>(window);
  note->SetParent(window);
  note->Properties()->OnEditValueChanged = Command();
  onCommand = [&] { note->SetFocus(); };
  note->SetFocus();
  Press("ab");
  window->SelectNext(window->ActiveControl(), true, true);
  Press("c");
  EXPECT_EQ(note->Text(), "abc");
}

// A sum is shown anew, and the keyboard given back to who had it.
TEST_F(LeavingFieldsTest, WhoGetsTheKeyboardBackGoesOn) {
  code->Properties()->OnEditValueChanged = Command();
  onCommand = [&] {
    TWinControl* const active = window->ActiveControl();
    count->SetFocus();
    active->SetFocus();
  };
  Press("12<tab>new");
  EXPECT_EQ(code->Text() + " " + name->Text(), "12 new");

  // Unless the program names the field.
  onCommand = [&] {
    count->SetFocus();
    code->SetFocus();
  };
  code->SetFocus();
  Press("34<tab>5");
  EXPECT_EQ(code->Text(), "5");
}

// The next record's code has the same signs, or fewer.
TEST_F(LeavingFieldsTest, AnotherCodeIsTypedOver) {
  for (const char* next : {"A-120", "A-10"}) {
    code->SetText("");
    Press("A-102");
    code->SetText(next);
    Press("B");
    EXPECT_EQ(code->Text(), "B") << next;
  }
}

// The next Enter would go into the text, in the place of what was found.
TEST_F(LeavingFieldsTest, ASearchFromAToolbarGoesOnOverThePages) {
  for (const std::string kind : {"T", "Tcx"}) {
    MakeWindow(R"(
      Form: TForm {
        Bars: TdxBarManager {
          Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Find" } > }
          Find: TdxBarEdit { Category = 0  Width = 80 }
        }
        Pages: )" +
               kind + "PageControl { Top = 50  Height = 100  First: " + kind +
               "TabSheet { Text: TMemo { } }  Second: " + kind +
               "TabSheet { Next: TMemo { } } } }");
    auto* const pages = Part<TWinControl>("Pages");
    auto* const next = Part<TMemo>("Next");
    onCommand = [&] {
      if (auto* const plain = Cast<TPageControl>(pages))
        plain->SetActivePage(Part<TTabSheet>("Second"));
      else
        As<TcxPageControl>(pages)->SetActivePage(Part<TcxTabSheet>("Second"));
      next->SelectAll();
    };
    auto* const find = Part<TdxBarEdit>("Find");
    find->OnKeyDown = {window, [](TObject*, TObject*, std::uint16_t& key, TShiftState) {
                         if (std::exchange(key, 0) == VK_RETURN) onCommand();
                       }};
    next->SetText("found");
    window->Show();
    Part<TMemo>("Text")->SetFocus();
    Click(find);
    Press("<enter><enter>");
    EXPECT_EQ(next->Text(), "found") << kind;
    // From there he comes to what was found.
    find->OnKeyDown = {};
    Press("<enter>x");
    EXPECT_EQ(next->Text(), "x") << kind;
  }
}

// The message has had the release, and who gives the keyboard back to the window keeps nobody.
TEST_F(LeavingFieldsTest, AClickFromAToolbarGetsToItsFieldWhateverThatSetsOff) {
  const std::function<void()> effects[] = {[&] { TellMessage(); }, [&] { window->SetFocus(); }};
  for (const auto& effect : effects)
    for (const char* kind : {"TEdit", "TcxTextEdit", "TcxMemo"}) {
      MakeWindow(std::string(R"(
      Form: TForm {
        Bars: TdxBarManager {
          Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Find" } > }
          Find: TdxBarEdit { Category = 0  Width = 80 }
        }
        Text: TMemo { Top = 50  Height = 40 }
        Next: )") +
                 kind + " { Top = 100 } }");
      Part<TdxBarEdit>("Find")->OnChange = Do([&](TObject*) { effect(); });
      window->Show();
      Click(Part<TdxBarEdit>("Find"));
      Press("a");
      Click(Part<TControl>("Next"));
      Press("b");
      EXPECT_EQ(Part<TWinControl>("Next")->Text(), "b") << kind;
    }
}

// As a filter does whose emptied rows go.
TEST_F(LeavingFieldsTest, WhoLeavesARowThatGoesWithThatIsInTheNextOne) {
  for (const char* keys : {"x<tab>y", "x<+tab>y"}) {
    MakeWindow(R"(
Form: TForm {
  First: TEdit { TabOrder = 0 }
  Row: TPanel { Top = 40  Height = 30  TabOrder = 1
    Filter: TcxTextEdit { } }
  Last: TEdit { Top = 80  TabOrder = 2 }
})");
    Part<TcxTextEdit>("Filter")->Properties()->OnEditValueChanged =
        Do([&](TObject*) { Free(Part<TPanel>("Row")); });
    window->Show();
    Part<TcxTextEdit>("Filter")->SetFocus();
    Press(keys);
    EXPECT_EQ(Part<TEdit>(keys[2] == '+' ? "First" : "Last")->Text(), "y");
  }
}

// Such as one with the customers of that name.
TEST_F(LeavingFieldsTest, AWindowThatALeftFieldOpensHasTheKeyboard) {
  for (const char* kind : {"TEdit", "TcxTextEdit"})
    for (const bool isValueTold : {false, true})
      for (const bool byTab : {false, true}) {
        SCOPED_TRACE(testing::Message() << kind << isValueTold << byTab);
        MakeWindow(std::string("Form: TForm { Name: ") + kind + " { } Next: TEdit { Top = 40 } }");
        auto* const found = New<TForm>(window);
        auto* const list = New<TEdit>(found);
        list->SetParent(found);
        const TNotifyEvent open = Do([=](TObject*) { found->Show(); });
        auto* const field = Cast<TcxTextEdit>(Part<TObject>("Name"));
        if (isValueTold && field)
          field->Properties()->OnEditValueChanged = open;
        else if (field)
          field->OnExit = open;
        else
          (isValueTold ? Part<TEdit>("Next")->OnEnter : Part<TEdit>("Name")->OnExit) = open;
        window->Show();
        Part<TWinControl>("Name")->SetFocus();
        Press("Ann");
        byTab ? Press("<tab>") : Click(Part<TEdit>("Next"));
        Press("x");
        EXPECT_EQ(list->Text(), "x");
      }
}

// It greys itself, so that nobody clicks twice.
TEST_F(LeavingFieldsTest, WhoseWindowIsGreyWhileItWorksGoesOnThere) {
  const auto wait = [](TComponent* owner) {
    auto* const shown = New<TForm>(owner);
    shown->Show();
    Application()->ProcessMessages();
    shown->Close();
  };
  const struct {
    std::function<void()> tell;
    bool hasFindWindow;
  } cases[] = {{[&] { TellMessage(); }, false},
               {[&] { TellMessage(); }, true},
               {[&] { wait(window); }, true},
               {[&] { wait(Application()); }, false}};
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    MakeWindow("Form: TForm { Sum: TcxSpinEdit { } Next: TEdit { Top = 40 } }");
    onCommand = [&] {
      window->SetEnabled(false);
      each.tell();
      window->SetEnabled(true);
    };
    Part<TcxSpinEdit>("Sum")->Properties()->OnEditValueChanged = Command();
    window->Show();
    if (each.hasFindWindow) New<TForm>(window)->Show();
    Part<TcxSpinEdit>("Sum")->SetFocus();
    Application()->ProcessMessages();
    Press("12<tab>");
    Press("7");
    EXPECT_EQ(Part<TcxSpinEdit>("Sum")->Text(), "12");
    EXPECT_EQ(Part<TEdit>("Next")->Text(), "7");
  }
}

TEST_F(LeavingFieldsTest, WhoseDialogIsGreyWhileItWorksGoesOnThere) {
  auto* const dialog = New<TForm>(Application());
  auto* const typed = New<TEdit>(dialog);
  typed->SetParent(dialog);
  display().WhenIdle([&] {
    dialog->SetEnabled(false);
    auto* const wait = New<TForm>(window);
    wait->Show();
    Application()->ProcessMessages();
    wait->Close();
    dialog->SetEnabled(true);
    Press("7");
    dialog->SetModalResult(mrOk);
  });
  dialog->ShowModal();
  EXPECT_EQ(typed->Text(), "7");
}

// Options, or 'Please wait'.
TEST_F(LeavingFieldsTest, AWindowBesideAFindWindowLeadsBackToTheOneInUse) {
  auto* const find = New<TForm>(window);
  New<TEdit>(find)->SetParent(find);
  find->Show();
  for (const bool isGrey : {false, true}) {
    name->SetFocus();
    Application()->ProcessMessages();
    window->SetEnabled(!isGrey);
    auto* const options = New<TForm>(Application());
    options->Show();
    Application()->ProcessMessages();
    options->Close();
    window->SetEnabled(true);
    Press("7");
    EXPECT_EQ(name->Text(), "7");
    name->SetText("old");
  }
}

// A timer leads from one window to the next.
TEST_F(LeavingFieldsTest, AWindowThatOpensAsAnotherClosesIsTheNext) {
  for (const bool isOwned : {true, false}) {
    auto* const first = isOwned ? New<TForm>(window) : New<TForm>(Application());
    New<TEdit>(first)->SetParent(first);
    first->Show();
    Application()->ProcessMessages();
    Press("7");
    auto* const next = New<TForm>(window);
    auto* const typed = New<TEdit>(next);
    typed->SetParent(next);
    auto* const timer = New<TTimer>(first);
    timer->OnTimer = Do([=](TObject*) {
      timer->SetEnabled(false);
      next->Show();
      first->Close();
    });
    display().Advance(1000);
    Application()->ProcessMessages();
    Press("8");
    EXPECT_EQ(typed->Text(), "8");
  }
}

// Nobody could be led to a field before.
TEST_F(LeavingFieldsTest, AGreyWindowHearsThatItIsActiveWhenItCanBeUsed) {
  int count = 0;
  onCommand = [&] {
    ++count;
    name->SetFocus();
  };
  window->OnActivate = Command();
  window->SetEnabled(false);
  TellMessage();
  TellMessage();
  EXPECT_EQ(count, 0);
  window->SetEnabled(true);
  EXPECT_EQ(count, 1);
  EXPECT_TRUE(name->Focused());
}

TEST_F(LeavingFieldsTest, AWindowThatADialogOpensAsItEndsStaysInFront) {
  auto* const found = New<TForm>(Application());
  auto* const list = New<TEdit>(found);
  list->SetParent(found);
  auto* const dialog = New<TForm>(Application());
  auto* const search = New<TButton>(dialog);
  search->SetParent(dialog);
  search->OnClick = Do([=](TObject*) {
    found->Show();
    dialog->SetModalResult(mrOk);
  });
  display().WhenIdle([&] { Click(search); });
  dialog->ShowModal();
  Press("x");
  EXPECT_EQ(list->Text(), "x");
  EXPECT_EQ(GetTopWindow({}), found->WindowHandle());
}

// Such as the names and the numbers of customers.
TEST_F(LeavingFieldsTest, ANewTextStaysInOneOfTwoCombosThatFollowEachOther) {
  MakeWindow(R"(
Form: TForm {
  Name: TcxComboBox { Properties.Items.Strings = ( "Anna" "Bert" )  ItemIndex = 0 }
  Number: TcxComboBox { Top = 40  Properties.Items.Strings = ( "1" "2" )  ItemIndex = 0 }
})");
  auto* const name = Part<TcxComboBox>("Name");
  auto* const number = Part<TcxComboBox>("Number");
  name->Properties()->OnEditValueChanged =
      Do([=](TObject*) { number->SetItemIndex(name->ItemIndex()); });
  number->Properties()->OnEditValueChanged =
      Do([=](TObject*) { name->SetItemIndex(number->ItemIndex()); });
  window->Show();
  name->SetFocus();
  Press("Carl<tab>");
  EXPECT_EQ(name->Text(), "Carl");
  EXPECT_EQ(number->Text(), "");
}

// As a program does that moves who is chosen to the list beside, or names a new one.
TEST_F(LeavingFieldsTest, AComboHasWhatItsHandlerLeavesOfTheChosenItem) {
  struct Deed {
    const char* left;
    std::function<void(TStrings*, TcxComboBox*)> run;
    bool isForFreeText = false;
  };
  const auto fill = [](TStrings* items, const std::vector<const char*>& names) {
    items->Clear();
    for (const char* name : names) items->Add(name);
  };
  const Deed deeds[] = {
      {"", [](TStrings* items, TcxComboBox* who) { items->Delete(who->ItemIndex()); }},
      {"",
       [](TStrings* items, TcxComboBox*) {
         for (const int other : {2, 0, 0}) items->Delete(other);
       }},
      {"Dora", [](TStrings* items, TcxComboBox* who) { items->Put(who->ItemIndex(), "Dora"); }},
      {"Bert!",
       [](TStrings* items, TcxComboBox* who) { items->Put(who->ItemIndex(), who->Text() + "!"); }},
      {"Bert",
       [](TStrings* items, TcxComboBox* who) {
         items->Delete(who->ItemIndex());
         items->Insert(0, "Bert");
       }},
      {"",
       [](TStrings* items, TcxComboBox* who) {
         who->SetItemIndex(0);
         items->Delete(0);
       }},
      {"Bert", [](TStrings* items, TcxComboBox*) { items->SetText("Carl\nBert\nAnna"); }},
      {"Bert", [&](TStrings* items, TcxComboBox*) { fill(items, {"Carl", "Bert"}); }},
      {"", [&](TStrings* items, TcxComboBox*) { fill(items, {"Carl", "Anna"}); }},
      {"",
       [](TStrings* items, TcxComboBox* who) {
         items->Delete(who->ItemIndex());
         who->SetItemIndex(-1);
       },
       true},
  };
  for (const std::string_view style : {"lsEditList", "lsEditFixedList", "lsFixedList"})
    for (const std::string_view keys : {"Bert<tab>", "Bert<enter>", "Bert", "<down><down>",
                                        "<f4><down><down><enter>", "by code"})
      for (const Deed& deed : deeds) {
        if (style == "lsEditList" && !deed.isForFreeText) continue;
        SCOPED_TRACE(testing::Message() << style << " " << keys << " " << deed.left);
        MakeWindow("Form: TForm { Who: TcxComboBox { Properties.DropDownListStyle = " +
                   std::string(style) +
                   " Properties.Items.Strings = ( \"Anna\" \"Bert\" \"Carl\" ) } "
                   "Next: TEdit { Top = 50 } }");
        auto* const who = Part<TcxComboBox>("Who");
        who->Properties()->OnEditValueChanged = Do([&](TObject*) {
          if (who->Text().starts_with("Bert")) deed.run(who->Properties()->Items(), who);
        });
        window->Show();
        who->SetFocus();
        if (keys == "by code")
          who->SetItemIndex(1);
        else
          Press(std::string(keys));
        Click(Part<TEdit>("Next"));
        EXPECT_EQ(who->Text(), deed.left);
        EXPECT_EQ(who->EditValue().ToText(), deed.left);
        EXPECT_FALSE(who->Focused());
      }
}

TEST_F(LeavingFieldsTest, AFixedComboHasNoValueWhoseItemItsOnChangeTakesAway) {
  auto* const unit = Part<TcxComboBox>("Unit");
  unit->Properties()->OnChange = Do([=](TObject*) {
    if (unit->Text() == "box") unit->Properties()->Items()->Delete(1);
  });
  unit->SetItemIndex(1);
  EXPECT_EQ(unit->Text(), "");
  EXPECT_EQ(unit->EditValue().ToText(), "");
}

// As where a program allows no other choice for now.
TEST_F(LeavingFieldsTest, AFreeTextComesBackWhoseHandlerRefusesTheChosenItem) {
  auto* const unit = Part<TcxComboBox>("Unit");
  unit->Properties()->SetDropDownListStyle(lsEditList);
  unit->SetText("crate");
  unit->Properties()->OnEditValueChanged = Do([=](TObject*) {
    if (unit->Text() == "box") unit->SetText("crate");
  });
  unit->SetItemIndex(1);
  EXPECT_EQ(unit->Text(), "crate");
  EXPECT_EQ(unit->EditValue().ToText(), "crate");
}

TEST_F(LeavingFieldsTest, ACellHasTheNewNameOfItsItemHoweverItIsLeft) {
  for (const char* way : {"<tab>", "<enter>", "click"}) {
    SCOPED_TRACE(way);
    MakeWindow(R"(
Form: TForm {
  Grid: TcxGrid {
    Width = 300  Height = 100
    View: TcxGridTableView {
      Names: TcxGridColumn {
        PropertiesClassName = "TcxComboBoxProperties"
        Properties.DropDownListStyle = lsFixedList
        Properties.Items.Strings = ( "Anna" "Bert" )
      }
    }
    Level: TcxGridLevel { GridView = View }
  }
  Next: TEdit { Top = 150 }
})");
    auto* const data = Part<TcxGridTableView>("View")->DataController();
    data->SetRecordCount(2);
    Part<TcxGridColumn>("Names")->Properties()->OnEditValueChanged = Do([](TObject* cell) {
      auto* const who = As<TcxCustomComboBox>(cell);
      who->ActiveProperties()->Items()->Put(who->ItemIndex(), "Dora");
    });
    window->Show();
    Part<TcxGrid>("Grid")->SetFocus();
    Press("Bert");
    if (std::string_view(way) == "click")
      Click(Part<TEdit>("Next"));
    else
      Press(way);
    EXPECT_EQ(data->GetValue(0, 0).ToText(), "Dora");
  }
}

}  // namespace
