#include "MessageBox.h"
#include "RibbonTest.h"
#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TPanel.h"
#include "TStrings.h"
#include "TcxDateEdit.h"
#include "TcxMaskEdit.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarDateCombo.h"
#include "TdxBarEdit.h"
#include "TdxBarSpinEdit.h"
#include "TdxDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTabGroupsPopupWindow.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

namespace {

class MinimizedTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddTab("Home");
    clipboard = AddGroup(home, "Clipboard", {"Cut", "Copy", "Paste"});
    insert = AddTab("Insert");
    pictures = AddGroup(insert, "Pictures", {"Chart"});
    form->Show();
    openHeight = ribbon->Height();
    ribbon->SetShowTabGroups(false);
  }

  TdxRibbonTab* home = nullptr;
  TdxRibbonTab* insert = nullptr;
  TdxBar* clipboard = nullptr;
  TdxBar* pictures = nullptr;
  int openHeight = 0;
};

TEST_F(MinimizedTest, AClickShowsTheGroupsUntilACommandIsChosen) {
  EXPECT_LT(ribbon->Height(), openHeight / 2);
  ClickTab(insert);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  ClickTab(insert);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown()) << "the same tab again only closes";
  ClickTab(home);
  ClickTab(insert);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown()) << "another one shows its own";
  int clicks = 0;
  Button(pictures, 0)->OnClick = Do([&](TObject*) { ++clicks; });
  Click(Button(pictures, 0));
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  ClickTab(insert);
  ClickAt(form->ClientToScreen({300, 300}));
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown()) << "a press beside it";
}

// The line at its lower edge runs below everything; the open tab and its groups are one surface.
TEST_F(MinimizedTest, HasOneEdgeBelow) {
  ribbon->SetFading(false);
  Application()->ProcessMessages();
  const TRect tab = ribbon->ViewInfo().Tabs().Find(home)->Bounds();
  const auto pixel = [&](int x, int y) {
    return display().PixelAt(ribbon->ClientToScreen({x, y}));
  };
  for (int y = ribbon->Height() - 2; y < ribbon->Height(); ++y)
    EXPECT_EQ(pixel(tab.Left + 8, y), pixel(ribbon->Width() - 8, y));
  ClickTab(home);
  for (int y = tab.Bottom - 3; y < tab.Bottom + 2; ++y)
    EXPECT_EQ(pixel(tab.Left + 8, y), pixel(tab.Left + 8, tab.Bottom - 4)) << y - tab.Bottom;
}

TEST_F(MinimizedTest, KeysAndDoubleClicksBringTheGroupsBack) {
  ClickTab(home);
  Press("<esc>");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  Press("<^f1>");
  EXPECT_TRUE(ribbon->ShowTabGroups());
  EXPECT_EQ(ribbon->Height(), openHeight);
  DoubleClickTab(insert);
  EXPECT_TRUE(ribbon->ShowTabGroups()) << "it was another tab";
  DoubleClickTab(insert);
  EXPECT_FALSE(ribbon->ShowTabGroups());
  DoubleClickTab(home);
  EXPECT_TRUE(ribbon->ShowTabGroups());
}

TEST_F(MinimizedTest, ItsKeysWorkWhicheverWasMadeFirst) {
  Free(manager);
  manager = New<TdxBarManager>(form);
  ribbon->SetBarManager(manager);
  AddGroup(home, "Clipboard", {"Cut"});
  home->SetKeyTip("h");
  Press("<alt>h");
  ASSERT_TRUE(ribbon->IsTabGroupsPopupShown());
  Press("<alt>");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  Press("<alt><^f1>");
  EXPECT_TRUE(ribbon->ShowTabGroups());
}

// Menus and collapsed groups open from the window with the groups, and close with it.
TEST_F(MinimizedTest, WhatOpensFromTheGroupsLeavesThemOpen) {
  auto* sub = Add<TdxBarSubItem>(clipboard, "Special");
  int clicks = 0;
  Add(sub, "Paste as text")->OnClick = Do([&](TObject*) { ++clicks; });
  ClickTab(home);
  Click(sub);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  Click(static_cast<TdxBarButton*>(sub->ItemLinks()->Item(0)->Item()));
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());

  for (int i = 0; i < 3; ++i)
    AddGroup(home, "A long caption " + std::to_string(i), {"An even longer caption of a button"});
  form->SetWidth(330);
  ClickTab(home);
  auto* last =
      static_cast<TdxRibbonGroupBarControl*>(home->Groups()->Item(3)->ToolBar()->Control());
  ASSERT_TRUE(last->IsCollapsed());
  TdxBarButton* button = Button(home->Groups()->Item(3)->ToolBar(), 0);
  button->OnClick = Do([&](TObject*) { ++clicks; });
  ClickAt(last->ClientToScreen({20, 30}));
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  const TRect item = ScreenRect(ControlOf(button, 1));
  ClickAt({item.Left + 10, item.Top + 10});
  EXPECT_EQ(clicks, 2);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
}

TEST_F(MinimizedTest, AClickInAnotherGroupLeavesTheMenuOrFieldOfOne) {
  auto* sub = Add<TdxBarSubItem>(clipboard, "Special");
  Add(sub, "Paste as text");
  auto* name = Add<TdxBarEdit>(clipboard, "Name");
  TdxBar* other = AddGroup(home, "Other", {"Go"});
  Button(other, 0)->OnClick = NoteClick();
  for (TdxBarItem* used : {static_cast<TdxBarItem*>(sub), static_cast<TdxBarItem*>(name)}) {
    clicked.clear();
    ClickTab(home);
    Click(used);
    Click(Button(other, 0));
    EXPECT_EQ(clicked, "Go") << used->Caption();
    EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  }
}

// The edge is the toolbar's, not that of the window in which people type.
TEST_F(MinimizedTest, AClickOnTheEdgeOfAFieldLeavesAMenuForIt) {
  auto* sub = Add<TdxBarSubItem>(clipboard, "Special");
  Add(sub, "Paste as text");
  auto* name = Add<TdxBarEdit>(clipboard, "Name");
  ClickTab(home);
  Click(sub);
  const TRect field = ScreenRect(ControlOf(name));
  ClickAt({field.Right - 1, (field.Top + field.Bottom) / 2});
  EXPECT_FALSE(IsOpen(sub));
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  EXPECT_TRUE(name->GetFocusedLink());
}

TEST_F(MinimizedTest, GroupsThatGoCloseTheirWindow) {
  ClickTab(home);
  ribbon->SetBarManager(nullptr);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  ribbon->SetBarManager(manager);
  Free(insert);
  ClickTab(home);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  Free(home);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
}

struct TWitness : TObject {
  void See(TdxCustomRibbon* ribbon, HWND, TShiftState, TPoint, bool& allow) {
    ++presses;
    allow = false;
    if (frees) Free(ribbon);
  }
  int presses = 0;
  bool frees = false;
};

TEST_F(MinimizedTest, TheProgramHearsOfPressesBesideTheGroups) {
  auto* panel = New<TPanel>(form);
  panel->SetParent(form);
  panel->SetBounds(100, 250, 200, 100);
  const auto witness = MakeOwned<TWitness>();
  ribbon->OnTabGroupsPopupClickOutside =
      TdxRibbonClickOutsideEvent::Of<&TWitness::See>(witness.get());
  ClickTab(home);
  ClickAt(panel->ClientToScreen({50, 50}));
  EXPECT_EQ(witness->presses, 1);
  witness->frees = true;
  ClickTab(insert);
  ClickAt(panel->ClientToScreen({50, 50}));
  EXPECT_EQ(witness->presses, 2);
  EXPECT_TRUE(OpenPopups().empty());
}

TEST_F(MinimizedTest, AnotherFormIsBesideTheGroupsToo) {
  TForm* other = MakeForm(200, 100);
  other->SetBounds(700, 400, 200, 100);
  other->Show();
  const auto witness = MakeOwned<TWitness>();
  ribbon->OnTabGroupsPopupClickOutside =
      TdxRibbonClickOutsideEvent::Of<&TWitness::See>(witness.get());
  for (const int presses : {1, 2}) {
    witness->frees = presses == 2;
    ClickTab(home);
    ASSERT_TRUE(ribbon->IsTabGroupsPopupShown());
    ClickAt(other->ClientToScreen({50, 50}));
    EXPECT_EQ(witness->presses, presses);
    EXPECT_TRUE(OpenPopups().empty());
  }
}

TEST_F(MinimizedTest, ArrowsGoFromTheTabIntoItsGroups) {
  int clicks = 0;
  Button(clipboard, 1)->OnClick = Do([&](TObject*) { ++clicks; });
  ClickTab(home);
  Press("<down><down><enter>");
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  ClickTab(insert);
  Press("<down><esc><esc>");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
}

TEST_F(MinimizedTest, AFieldOnAGroupHasItsKeysAndGivesTheKeyboardBack) {
  const auto makeField = [this](const char* text) {
    auto* field = New<TEdit>(form);
    field->SetParent(form);
    field->SetBounds(10, 300, 80, 21);
    field->SetText(text);
    return field;
  };
  TEdit* below = makeField("below");
  TEdit* field = makeField("Astra");
  Add<TdxBarControlContainerItem>(clipboard, "Name")->SetControl(field);
  below->SetFocus();
  const std::function<void()> leaves[] = {[this] { Press("<esc>"); },
                                          [this] { Click(Button(clipboard, 0)); }};
  for (const auto& leave : leaves) {
    ClickTab(home);
    EXPECT_TRUE(below->Focused());
    ClickAt(field, 5, 5);
    ASSERT_TRUE(field->Focused());
    field->SelectAll();
    display().HoldKeys({.alt = true});
    display().TypeKey(VK_SHIFT);  // another language
    display().HoldKeys({});
    Press("<left><right>x<back>");
    EXPECT_TRUE(field->Focused());
    EXPECT_EQ(field->SelStart(), 1);
    leave();
    EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
    EXPECT_TRUE(below->Focused());
  }
}

// As Ctrl+F does from the document.
TEST_F(MinimizedTest, AFieldThatTheProgramLeadsToComesIntoView) {
  auto* text = New<TEdit>(form);
  text->SetTop(300);
  text->SetParent(form);
  auto* search = Add<TdxBarEdit>(pictures, "Search");
  TdxBar* tools = AddBar("Tools");
  for (int i = 0; i < 10; ++i) Add(tools, "A long caption of a button");
  auto* last = Add<TdxBarEdit>(tools, "Last");

  struct Way {
    const char* name;
    TdxBarEdit* field;
    std::function<void()> prepare;
  };
  const Way ways[] = {
      {"behind the mark of a toolbar", last, [] {}},
      {"never seen", search, [] {}},
      {"groups of another tab hang open", search, [this] { ClickTab(home); }},
      {"they hang open", search, [this] { ClickTab(insert); }},
      {"a closed tab", search,
       [this] {
         ribbon->SetShowTabGroups(true);
         home->SetActive(true);
       }},
      {"a group without room", search,
       [this] {
         for (int i = 0; i < 3; ++i)
           AddGroup(insert, "Group " + std::to_string(i), {"An even longer caption of a button"});
         form->SetWidth(330);
       }},
  };
  for (const auto& [name, field, prepare] : ways)
    for (const std::string key : {"<enter>", "<esc>"}) {
      SCOPED_TRACE(name + key);
      prepare();
      text->SetFocus();
      field->SetText("");
      field->FocusControl();
      EXPECT_TRUE(IsWindowVisible(GetFocus()));
      EXPECT_FALSE(GetWindowRect(GetFocus()).IsEmpty());
      Press("Astra");
      EXPECT_EQ(field->CurText(), "Astra");
      Press(key);
      EXPECT_TRUE(text->Focused());
      EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
    }
}

// He would write over its text unseen.
TEST_F(MinimizedTest, AFieldThatNobodySeesLeavesTheKeyboardWhereItIs) {
  auto* text = New<TEdit>(form);
  text->SetTop(300);
  text->SetParent(form);
  ribbon->SetShowTabGroups(true);
  auto* search = Add<TdxBarEdit>(pictures, "Search");
  TdxBar* tools = AddBar("Tools");
  auto* last = Add<TdxBarEdit>(tools, "Last");
  auto* panel = New<TPanel>(form);
  panel->SetParent(form);
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetParent(panel);
  dock->SetBarManager(manager);
  tools->SetDockControl(dock);

  struct Way {
    const char* name;
    TdxBarEdit* field;
    std::function<void(bool)> show;
  };
  const Way ways[] = {
      {"in a panel", last, [&](bool shown) { panel->SetVisible(shown); }},
      {"on a tab", search, [&](bool shown) { insert->SetVisible(shown); }},
      {"on a ribbon", search, [&](bool shown) { ribbon->SetVisible(shown); }},
      {"in a small window", search, [&](bool shown) { form->SetHeight(shown ? 500 : 150); }},
  };
  for (const auto& [name, field, show] : ways)
    for (const bool isShown : {false, true}) {
      SCOPED_TRACE(name);
      show(isShown);
      Application()->ProcessMessages();
      text->SetFocus();
      field->FocusControl();
      EXPECT_EQ(text->Focused(), !isShown);
    }
}

TEST_F(MinimizedTest, AControlThatTheProgramLeadsToOpensItsTabOnce) {
  auto* field = New<TEdit>(form);
  field->SetParent(form);
  Add<TdxBarControlContainerItem>(pictures, "Place")->SetControl(field);
  for (const bool isMinimized : {true, false}) {
    ribbon->SetShowTabGroups(!isMinimized);
    home->SetActive(true);
    field->SetText("");
    field->SetFocus();
    Press("Astra");
    EXPECT_EQ(field->Text(), "Astra");
    EXPECT_TRUE(insert->Active());
  }
  // Not when people have gone on to another one, and come back from another window.
  ClickTab(home);
  MakeForm(200, 100)->Show();
  Application()->ProcessMessages();
  form->SetFocus();
  Application()->ProcessMessages();
  EXPECT_TRUE(home->Active());
}

// Say a zoom that belongs to both.
TEST_F(MinimizedTest, AControlOfTwoTabsIsOnTheOpenOne) {
  auto* const field = New<TEdit>(form);
  field->SetParent(form);
  auto* const place = Add<TdxBarControlContainerItem>(clipboard, "Place");
  place->SetControl(field);
  pictures->ItemLinks()->AddItem(place);
  ribbon->SetShowTabGroups(true);
  for (TdxRibbonTab* tab : {home, insert, home}) {
    ClickTab(tab);
    Click(field);
    Press("<^a>" + tab->Caption());
    EXPECT_EQ(field->Text(), tab->Caption());
  }
  ClickTab(insert);
  field->SetFocus();
  EXPECT_TRUE(insert->Active());
}

// It had its place in the ribbon before.
TEST_F(MinimizedTest, AControlThatWasSeenCanBeLedToAgain) {
  auto* field = New<TEdit>(form);
  field->SetParent(form);
  Add<TdxBarControlContainerItem>(clipboard, "Place")->SetControl(field);
  ribbon->SetShowTabGroups(true);
  Application()->ProcessMessages();
  ribbon->SetShowTabGroups(false);
  Application()->ProcessMessages();
  for (const char* name : {"Astra", "Hotbird", "Eutelsat"}) {
    field->SetFocus();
    field->SelectAll();
    Press(name);
    EXPECT_EQ(field->Text(), name);
    ClickAt(form->ClientToScreen({300, 300}));
    EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  }
}

TEST_F(MinimizedTest, HalfANumberGoesOnWhereTheGroupsAreNow) {
  auto* number = Add<TdxBarSpinEdit>(clipboard, "Number");
  number->SetValueType(svtFloat);
  ClickTab(home);
  Click(number);
  Press("<^a>");
  for (const char* key : {"-", "7", ".", "5"}) {
    Press(key);
    Press("<^f1>");
  }
  EXPECT_EQ(number->CurText(), "-7.5");
  Press("<enter>");
  EXPECT_EQ(number->Text(), "-7.5");
}

TEST_F(MinimizedTest, EscInAFieldTakesBackWhatWasTyped) {
  auto* name = Add<TdxBarEdit>(clipboard, "Name");
  name->SetText("8");
  ClickTab(home);
  Click(name);
  Press("12<esc>");
  EXPECT_EQ(name->Text(), "8");
  Press("<esc>");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
}

TEST_F(MinimizedTest, AControlOfTheProgramIsLeftAsOnAForm) {
  expectErrors = true;
  auto* day = New<TcxDateEdit>(form);
  day->SetDate(45355);
  Add<TdxBarControlContainerItem>(clipboard, "Day")->SetControl(day);
  Button(clipboard, 0)->OnClick = NoteClick();
  ClickTab(home);
  ClickAt(day, 5, 5);
  Press("<^a>3/x");
  Click(Button(clipboard, 0));
  EXPECT_EQ(clicked, "");
  EXPECT_EQ(errors, std::vector<std::string>{"Invalid Date"});
  Press("<esc>");
  EXPECT_EQ(day->Date(), 45355);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  Press("<esc>");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
}

// A mask stands there only for who comes to the field.
TEST_F(MinimizedTest, AControlOfTheProgramIsEnteredAndLeftEachTime) {
  auto* const phone = New<TcxMaskEdit>(form);
  phone->Properties()->SetEditMask("000-0000");
  std::string told;
  phone->OnEnter = Do([&](TObject*) { told += "enter "; });
  phone->OnExit = Do([&](TObject*) { told += phone->Text() + " "; });
  Add<TdxBarControlContainerItem>(clipboard, "Phone")->SetControl(phone);
  for (const std::string number : {"123-4567", "765-4321"}) {
    ClickTab(home);
    Click(phone);
    Press("<^a>" + number);
    ClickAt(form->ClientToScreen({300, 300}));
    EXPECT_EQ(std::exchange(told, {}), "enter " + number + " ");
  }
}

// As beside the ribbon. Whoever comes back to it enters the field anew.
TEST_F(MinimizedTest, AControlOfTheProgramHearsNothingOfTheEndOfItsForm) {
  auto* const field = New<TEdit>(form);
  std::string told;
  field->OnEnter = Do([&](TObject*) { told += "enter "; });
  field->OnExit = Do([&](TObject*) { told += "exit "; });
  Add<TdxBarControlContainerItem>(clipboard, "Field")->SetControl(field);
  const std::function<void()> ends[] = {[this] { form->Hide(); }, [this] { Free(form); }};
  for (const auto& end : ends) {
    form->Show();
    ClickTab(home);
    Click(field);
    Press("7");
    end();
    EXPECT_EQ(std::exchange(told, {}), "enter ");
  }
}

TEST_F(MinimizedTest, WhoLeavesAControlOfTheProgramTypesWhereHeWas) {
  auto* const pad = New<TEdit>(form);
  pad->SetBounds(10, 300, 80, 22);
  pad->SetParent(form);
  auto* const field = New<TEdit>(form);
  Add<TdxBarControlContainerItem>(clipboard, "Field")->SetControl(field);
  pad->SetFocus();
  ClickTab(home);
  for (const char* letter : {"a", "b"}) {
    display().Advance(1000);
    Click(field);
    ClickAt(form->ClientToScreen({300, 300}));
    Press(letter);
    EXPECT_EQ(pad->Text(), letter);
    ribbon->SetShowTabGroups(true);
    Application()->ProcessMessages();
  }
}

// A drawing that is moved by arrow keys: who typed before is not typed over.
TEST_F(MinimizedTest, WhoLeavesAControlOfTheProgramIsOnTheFormAgain) {
  auto* const pad = New<TEdit>(form);
  pad->SetBounds(10, 300, 80, 22);
  pad->SetParent(form);
  auto* const field = New<TEdit>(form);
  Add<TdxBarControlContainerItem>(clipboard, "Field")->SetControl(field);
  for (const bool isOpen : {false, true}) {
    ribbon->SetShowTabGroups(isOpen);
    Application()->ProcessMessages();
    pad->SetText("Ann");
    pad->SetFocus();
    form->SetActiveControl(nullptr);
    ClickTab(home);
    Click(field);
    ClickAt(form->ClientToScreen({300, 300}));
    Press("x");
    EXPECT_EQ(pad->Text(), "Ann");
  }
}

// The first one was typed over.
TEST_F(MinimizedTest, TabLeadsFromTheLastControlOfTheProgramToTheForm) {
  auto* const pad = New<TEdit>(form);
  pad->SetBounds(10, 300, 80, 22);
  pad->SetParent(form);
  pad->SetFocus();
  TEdit* fields[2];
  for (TEdit*& field : fields) {
    field = New<TEdit>(form);
    Add<TdxBarControlContainerItem>(clipboard, "Field")->SetControl(field);
  }
  ClickTab(home);
  Click(fields[0]);
  Press("Ann<tab>Ulm<tab>x");
  EXPECT_EQ(fields[0]->Text() + " " + fields[1]->Text() + " " + pad->Text(), "Ann Ulm x");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
}

// The message has the release of the press that closes the groups.
TEST_F(MinimizedTest, NobodyWaitsForTheReleaseBehindAMessage) {
  auto* name = Add<TdxBarEdit>(clipboard, "Name");
  name->OnChange = Do([this](TObject*) {
    display().WhenIdle([this] { Press("<esc>"); });
    ShowMessage("Not found");
  });
  TdxBar* quick = manager->Bars()->Add();
  TdxBarButton* save = AddCommand(quick, "Save");
  ribbon->QuickAccessToolbar()->SetToolbar(quick);
  quick->SetVisible(true);
  auto* text = New<TEdit>(form);
  text->SetTop(250);
  text->SetParent(form);
  text->SetFocus();
  ClickTab(home);
  Click(name);
  Press("x");
  Click(save);
  Press("y");
  EXPECT_EQ(text->Text(), "y");
}

// As on the ribbon itself: it would run with the old number, and the entry would be lost.
TEST_F(MinimizedTest, NoCommandOfTheGroupsRunsBesideARefusedEntry) {
  expectErrors = true;
  auto* number = Add<TdxBarSpinEdit>(clipboard, "Number");
  Button(clipboard, 0)->OnClick = NoteClick();
  ClickTab(home);
  Click(number);
  Press("<^a>12x");
  Click(Button(clipboard, 0));
  EXPECT_EQ(clicked, "");
  EXPECT_EQ(errors, std::vector<std::string>{"Invalid numeric value"});
  EXPECT_EQ(number->CurText(), "12x");
  Press("<end><back>");
  Click(Button(clipboard, 0));
  EXPECT_EQ(clicked, "Cut");
  EXPECT_EQ(number->Value(), 12);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
}

TEST_F(MinimizedTest, ARefusedEntryKeepsTheGroupsOpen) {
  expectErrors = true;
  auto* number = Add<TdxBarSpinEdit>(clipboard, "Number");
  const std::function<void()> ways[] = {[&] { Press("<enter>"); }, [&] { Press("<tab>"); },
                                        [&] { ClickTab(insert); },
                                        [&] {
                                          ClickAt(form->ClientToScreen({300, 300}));
                                        }};
  for (const auto& leave : ways) {
    ClickTab(home);
    Click(number);
    Press("<^a>12x");
    leave();
    EXPECT_EQ(number->CurText(), "12x");
    Press("<^a>34<enter>");
    EXPECT_EQ(number->Value(), 34);
    number->SetValue(5);
  }
}

TEST_F(MinimizedTest, ListsOfItsFieldsCanBeChosenFrom) {
  auto* date = Add<TdxBarDateCombo>(clipboard, "Date");
  auto* holder = Add<TdxBarControlContainerItem>(clipboard, "Size");
  auto* size = New<TComboBox>(form);
  size->SetParent(form);
  size->Items()->Add("large");
  holder->SetControl(size);
  ClickTab(home);
  Click(date);
  Press("<^a>99.");  // he finds the calendar quicker
  const TRect field = ScreenRect(ControlOf(date));
  ClickAt({field.Right - 6, (field.Top + field.Bottom) / 2});
  ClickAt({field.Left + 90, field.Bottom + 90});
  EXPECT_NE(date->Date(), NullDate);
  if (!ribbon->IsTabGroupsPopupShown()) ClickTab(home);
  ClickAt(size, size->Width() - 8, size->Height() / 2);
  ClickAt(size, 20, size->Height() + 8);
  EXPECT_EQ(size->Text(), "large");
}

TEST_F(MinimizedTest, AHandlerThatRefusesATextLeadsBackToIt) {
  auto* code = Add<TdxBarEdit>(clipboard, "Code");
  code->OnChange = Do([&](TObject*) {
    if (code->Text() != "bad") return;
    display().WhenIdle([this] {
      display().Advance(1000);  // he reads it first
      Press("<enter>");
    });
    ShowMessage("No such code");
    code->FocusControl();
  });
  ClickTab(home);
  Click(code);
  Press("bad<enter>");
  Press("<^a>good<enter>");
  EXPECT_EQ(code->Text(), "good");
}

TEST_F(MinimizedTest, TheRibbonMayDieWhileItsGroupsAreOpen) {
  ClickTab(home);
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { Free(ribbon); });
  Click(Button(clipboard, 0));
  EXPECT_EQ(ribbon, nullptr);
  EXPECT_TRUE(OpenPopups().empty());
}

TEST_F(MinimizedTest, TheFormMayCloseWhileItsGroupsAreOpen) {
  ClickTab(home);
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { Free(form); });
  Click(Button(clipboard, 0));
  EXPECT_TRUE(OpenPopups().empty());
}

}  // namespace
