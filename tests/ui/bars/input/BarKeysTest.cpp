#include <random>

#include "BarLookups.h"
#include "BarsTest.h"
#include "Format.h"
#include "Input.h"
#include "MessageLoop.h"
#include "Seeds.h"
#include "TBitmap.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TMenuItem.h"
#include "TPanel.h"
#include "TPopupMenu.h"
#include "TStrings.h"
#include "TdxBarCombo.h"
#include "TdxBarEdit.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarPopupMenuLinks.h"
#include "TdxDockControl.h"

namespace {

// A main menu, File (New, Open as (One, Two), Close), Edit (Cut) and Help, which is a command; a
// toolbar with Bold and Italic; a field.
class BarKeysTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    menu = AddBar("Menu");
    menu->SetIsMainMenu(true);
    file = Add<TdxBarSubItem>(menu, "&File");
    AddCommand(file, "&New");
    openAs = Add<TdxBarSubItem>(file, "&Open as");
    AddCommand(openAs, "&One");
    AddCommand(openAs, "&Two");
    AddCommand(file, "&Close");
    edit = Add<TdxBarSubItem>(menu, "&Edit");
    AddCommand(edit, "&Cut");
    help = AddCommand(menu, "&Help");
    tools = AddBar("Tools");
    bold = AddCommand(tools, "&Bold");
    italic = AddCommand(tools, "&Italic");
    field = New<TEdit>(form);
    field->SetParent(form);
    field->SetBounds(10, 150, 200, 24);
    field->SetFocus();
    Application()->ProcessMessages();
  }
  std::string Selected() {
    TCustomdxBarControl* bar = GetActiveBarControl();
    TdxBarItemControl* control = bar ? bar->GetSelectedControl() : nullptr;
    return control ? control->Item()->Caption() : "";
  }
  std::string SelectedAfter(std::string_view keys) {
    Press(keys);
    return Selected();
  }

  TdxBar* menu = nullptr;
  TdxBar* tools = nullptr;
  TdxBarSubItem* file = nullptr;
  TdxBarSubItem* openAs = nullptr;
  TdxBarSubItem* edit = nullptr;
  TdxBarButton* help = nullptr;
  TdxBarButton* bold = nullptr;
  TdxBarButton* italic = nullptr;
  TEdit* field = nullptr;
};

// As when it opens.
TEST_F(BarKeysTest, AMenuByARightClickSaysWhatAKeyMayDo) {
  auto* popup = New<TdxBarPopupMenu>(form);
  TdxBarButton* command = AddCommand(popup, "Send");
  command->SetShortCut(VK_F9);
  popup->OnPopup = Do([=](TObject*) { command->SetEnabled(!command->Enabled()); });
  auto* link = static_cast<TdxBarPopupMenuLink*>(manager->PopupMenuLinks()->Add());
  link->SetControl(field);
  link->SetPopupMenu(popup);
  Press("<f9>");
  EXPECT_EQ(clicked, "");
  Press("<f9>");
  EXPECT_EQ(clicked, "Send");
}

// Two documents, each with its "Delete".
TEST_F(BarKeysTest, AKeyIsForTheWindowInWhichItIsPressed) {
  bold->SetShortCut(VK_F9);
  auto* other = New<TForm>(Application());
  auto* own = New<TdxBarManager>(other);
  auto* command = AddCommand(own->AddToolBar(false), "Own");
  command->SetShortCut(VK_F9);
  other->Show();
  Application()->ProcessMessages();
  Press("<f9>");
  EXPECT_EQ(std::exchange(clicked, ""), "Own");
  command->SetEnabled(false);
  Press("<f9><%b>");
  EXPECT_EQ(clicked, "");
  manager->AllowCallFromAnotherForm = true;
  Press("<%b>");
  EXPECT_EQ(clicked, "&Bold");
  Free(other);
}

TEST_F(BarKeysTest, AToolWindowHasItsOwnersKeysAndGivesItsOwnWhereAsked) {
  bold->SetShortCut(VK_F9);
  auto* palette = New<TForm>(form);
  auto* own = New<TdxBarManager>(palette);
  AddCommand(own->AddToolBar(false), "Pen")->SetShortCut(VK_F8);
  palette->Show();
  Application()->ProcessMessages();
  Press("<f8><f9>");
  EXPECT_EQ(std::exchange(clicked, ""), "Pen&Bold");
  field->SetFocus();
  Press("<f8><f9>");
  EXPECT_EQ(std::exchange(clicked, ""), "&Bold");
  own->AllowCallFromAnotherForm = true;
  Press("<f8><f9>");
  EXPECT_EQ(clicked, "Pen&Bold");
}

TEST_F(BarKeysTest, AGreyCommandLeavesItsKeyToNoneThatIsOutOfSight) {
  auto* hidden = New<TPanel>(form);
  hidden->SetParent(form);
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetBarManager(manager);
  dock->SetParent(hidden);
  TdxBar* bar = AddBar("Hidden");
  bar->SetDockControl(dock);
  hidden->SetVisible(false);
  auto* unseen = AddCommand(bar, "Unseen");
  for (TdxBarButton* command : {bold, italic, unseen}) command->SetShortCut(VK_F9);
  bold->SetEnabled(false);
  Press("<f9>");
  EXPECT_EQ(std::exchange(clicked, ""), "&Italic");
  italic->SetEnabled(false);
  Press("<f9>");
  EXPECT_EQ(clicked, "");
  for (TdxBarButton* command : {bold, italic}) command->SetShortCut(0);
  Press("<f9>");
  EXPECT_EQ(clicked, "Unseen");
}

TEST_F(BarKeysTest, AltLeadsToAMenuFromAFieldThatWasClickedWhileItWasOpen) {
  auto* name = Add<TdxBarEdit>(menu, "Name");
  Click(file);
  Click(name);
  Press("<%f>");
  EXPECT_TRUE(IsOpen(file));
  Press("<esc><esc>");
  Click(file);
  Click(name);
  Press("a<esc>b");
  EXPECT_EQ(field->Text(), "b");
}

// "Remove the track" in a list, "Delete the playlist" on the toolbar.
TEST_F(BarKeysTest, AKeyThatAListsOwnMenuHasIsForTheListAlone) {
  bold->SetShortCut(VK_DELETE);
  auto* list = New<TListBox>(form);
  list->SetParent(form);
  list->SetFocus();
  Press("<del>");
  EXPECT_EQ(std::exchange(clicked, ""), "&Bold");

  auto* plain = New<TPopupMenu>(form);
  auto* entry = New<TMenuItem>(plain);
  entry->SetShortCut(VK_DELETE);
  entry->OnClick = Do([this](TObject*) { clicked += "track"; });
  plain->Items()->Add(entry);
  list->SetPopupMenu(plain);
  Press("<del>");
  entry->SetEnabled(false);
  Press("<del>");
  EXPECT_EQ(std::exchange(clicked, ""), "track");

  auto* popup = New<TdxBarPopupMenu>(form);
  TdxBarButton* command = AddCommand(popup, "track");
  command->SetShortCut(VK_DELETE);
  auto* link = static_cast<TdxBarPopupMenuLink*>(manager->PopupMenuLinks()->Add());
  auto* other = New<TListBox>(form);
  link->SetControl(other);  // before it has its place
  link->SetPopupMenu(popup);
  other->SetParent(form);
  other->SetFocus();
  Press("<del>");
  command->SetEnabled(false);
  Press("<del>");
  EXPECT_EQ(clicked, "track");
}

// It opens over an entry only.
TEST_F(BarKeysTest, AMenuThatDoesNotOpenLeavesItsCommandsToTheToolbar) {
  struct Gate : TObject {
    void Ask(TdxBarPopupMenuLink*, int&, int& y, bool, bool& allow) { allow = y >= 0; }
  };
  const auto gate = MakeOwned<Gate>();
  bold->SetShortCut(VK_F9);
  auto* popup = New<TdxBarPopupMenu>(form);
  popup->ItemLinks()->AddItem(bold);
  auto* link = static_cast<TdxBarPopupMenuLink*>(manager->PopupMenuLinks()->Add());
  link->SetControl(field);
  link->SetPopupMenu(popup);
  link->OnAction = decltype(link->OnAction)::Of<&Gate::Ask>(gate.get());
  Press("<f9>");
  EXPECT_EQ(clicked, "&Bold");
  link->OnAction = {};
}

// In a list it leads to an entry.
TEST_F(BarKeysTest, ALetterIsACommandWhereNobodyTypes) {
  bold->SetShortCut(ShortCut('N', {}));
  auto* list = New<TListBox>(form);
  for (const char* entry : {"Berlin", "Nice"}) list->Items()->Add(entry);
  auto* button = New<TButton>(form);
  for (TWinControl* control : {static_cast<TWinControl*>(list), static_cast<TWinControl*>(button)})
    control->SetParent(form);
  field->SetFocus();
  Press("n");
  list->SetFocus();
  Press("n");
  EXPECT_EQ(list->ItemIndex(), 1);
  EXPECT_EQ(field->Text(), "n");
  EXPECT_EQ(clicked, "");
  button->SetFocus();
  Press("n");
  EXPECT_EQ(clicked, "&Bold");
}

TEST_F(BarKeysTest, AltOrF10AloneGoesToTheMenuAndBack) {
  for (const std::string key : {"<alt>", "<f10>"}) {
    EXPECT_EQ(SelectedAfter(key), "&File") << key;
    EXPECT_FALSE(IsOpen(file));
    EXPECT_EQ(SelectedAfter("<right><right><right><left><left>"), "&Edit") << "round and round";
    EXPECT_EQ(SelectedAfter("<home>"), "&File");
    EXPECT_EQ(SelectedAfter("<end>"), "&Help");
    EXPECT_EQ(SelectedAfter(key), "");
    EXPECT_EQ(SelectedAfter(key + "<esc>"), "");
    EXPECT_TRUE(field->Focused());
  }
  manager->UseF10ForMenu = false;
  EXPECT_EQ(SelectedAfter("<f10>"), "");
  Press("x");
  EXPECT_EQ(field->Text(), "x");
}

// The two together choose another keyboard layout.
TEST_F(BarKeysTest, AltAfterShiftLeavesTheKeyboardInTheField) {
  display().PressKey(VK_SHIFT);
  display().TypeKey(VK_MENU);
  display().ReleaseKey(VK_SHIFT);
  EXPECT_EQ(SelectedAfter("fn"), "");
  EXPECT_EQ(field->Text(), "fn");
  EXPECT_EQ(clicked, "");
}

TEST_F(BarKeysTest, MenusKnowTheKeysOfAnotherAlphabet) {
  display().SetLetters(u"фисвуапршолдьтщзйкыегмцчня");
  display().HoldKeys({.alt = true});
  display().TypeKey('F');
  display().HoldKeys({});
  Application()->ProcessMessages();
  ASSERT_TRUE(IsOpen(file));
  display().TypeKey('C');
  Application()->ProcessMessages();
  EXPECT_EQ(clicked, "&Close");
}

TEST_F(BarKeysTest, MenusAreWalkedAndClosedLevelByLevel) {
  EXPECT_EQ(SelectedAfter("<alt><down>"), "&New");
  EXPECT_EQ(SelectedAfter("<up>"), "&Close");
  EXPECT_EQ(SelectedAfter("<home><down>"), "&Open as");
  EXPECT_EQ(SelectedAfter("<right>"), "&One");
  EXPECT_EQ(SelectedAfter("<left>"), "&Open as");
  EXPECT_FALSE(IsOpen(openAs));
  EXPECT_TRUE(IsOpen(file));
  EXPECT_EQ(SelectedAfter("<enter>"), "&One");
  EXPECT_EQ(SelectedAfter("<right>"), "&Cut") << "the next menu of the bar";
  EXPECT_EQ(SelectedAfter("<left>"), "&New");
  EXPECT_EQ(SelectedAfter("<esc>"), "&File");
  EXPECT_FALSE(IsOpen(file));
  EXPECT_EQ(SelectedAfter("<right>"), "&Edit");
  EXPECT_FALSE(IsOpen(edit)) << "after Escape menus stay closed";
  EXPECT_EQ(SelectedAfter("<esc>"), "");
  EXPECT_TRUE(field->Focused());
  EXPECT_EQ(clicked, "");
}

TEST_F(BarKeysTest, OneEscapeLeavesAMenuThatItsLetterHasOpened) {
  for (const std::string before : {"", "<alt><esc>", "<f10><down><esc><esc>"}) {
    EXPECT_EQ(SelectedAfter(before + "<%f><down><esc>"), "") << before;
    field->Clear();
    Press("x");
    EXPECT_EQ(field->Text(), "x") << before;
  }
}

class TAskedEdit : public TEdit {
  CLASS(TAskedEdit, TEdit)
 public:
  int asked = 0;
  void FinishTyping() override { ++asked; }
};

TEST_F(BarKeysTest, ACommandFinishesWhatIsTypedAndAMenuDoesNot) {
  auto* const typed = New<TAskedEdit>(form);
  typed->SetParent(form);
  typed->SetFocus();
  Press("<%f><esc>");
  EXPECT_FALSE(IsOpen(file));
  EXPECT_EQ(typed->asked, 0);
  Press("<%f>n");
  EXPECT_EQ(clicked, "&New");
  EXPECT_EQ(typed->asked, 1);
}

TEST_F(BarKeysTest, TheMouseDoesNotHideWhoHasTheKeys) {
  EXPECT_EQ(SelectedAfter("<alt><down><esc>"), "&File");
  MoveTo(Middle(field));
  EXPECT_EQ(Selected(), "&File");
  MoveTo(edit);
  EXPECT_EQ(Selected(), "&Edit");
  MoveTo(Middle(field));
  Press("<esc>x");
  EXPECT_EQ(field->Text(), "x");
}

TEST_F(BarKeysTest, LettersClick) {
  Press("<%f>n<%f>ot<%h><%b>");
  EXPECT_EQ(clicked, "&New&Two&Help&Bold");
  EXPECT_EQ(Selected(), "");
  Press("<alt>ec");
  EXPECT_EQ(clicked, "&New&Two&Help&Bold&Cut");
  italic->SetCaption("&Bright");
  EXPECT_EQ(SelectedAfter("<%b>"), "&Bold") << "two have the letter: it only selects";
  EXPECT_EQ(SelectedAfter("b"), "&Bright");
  EXPECT_EQ(SelectedAfter("<enter>"), "");
  EXPECT_EQ(clicked, "&New&Two&Help&Bold&Cut&Bright");
  bold->SetEnabled(false);
  Press("<%b>");
  EXPECT_EQ(clicked, "&New&Two&Help&Bold&Cut&Bright&Bright");
  EXPECT_EQ(field->Text(), "");
}

TEST_F(BarKeysTest, LettersAreForBarsInSight) {
  auto* dock = New<TdxBarDockControl>(form);
  dock->SetDockAlign(dalNone);
  dock->SetParent(form);
  dock->SetBarManager(manager);
  dock->SetBounds(10, 200, 200, 25);
  tools->SetDockControl(dock);
  Press("<%b>");
  dock->SetVisible(false);
  Press("<%b>");
  dock->SetVisible(true);
  Press("<%i>");
  EXPECT_EQ(clicked, "&Bold&Italic");
}

TEST_F(BarKeysTest, TheMenuOfAButtonOpensWithItsFirstEntryToo) {
  auto* popup = New<TdxBarPopupMenu>(form);
  AddCommand(popup->ItemLinks(), "&Red");
  bold->SetButtonStyle(bsDropDown);
  bold->SetDropDownMenu(popup);
  EXPECT_EQ(SelectedAfter("<alt><^tab><down>"), "&Red");
}

TEST_F(BarKeysTest, AMouseThatRestsDoesNotChangeWhatKeysDo) {
  MoveTo(file);
  EXPECT_EQ(SelectedAfter("<%f>"), "&New");
  EXPECT_EQ(SelectedAfter("<esc><alt><down>"), "&New");
  const TPoint close = Middle(static_cast<TdxBarItem*>(file->ItemLinks()->Item(2)->Item()));
  EXPECT_EQ(SelectedAfter("<esc><esc>"), "");
  MoveTo(close);
  EXPECT_EQ(SelectedAfter("<%f>"), "&New") << "where the menu opens";
  EXPECT_EQ(SelectedAfter("<esc><esc>"), "");
  MoveTo(help);
  Press("<alt>");
  bold->SetEnabled(false);
  edit->SetVisible(ivNever);
  Application()->ProcessMessages();
  EXPECT_EQ(Selected(), "&File");
}

// It may be shown again, but until then its commands are nobody's.
TEST_F(BarKeysTest, AHiddenFormTakesNoKeys) {
  TForm* other = MakeForm(300, 200);
  auto* otherManager = New<TdxBarManager>(other);
  otherManager->AllowCallFromAnotherForm = true;
  TdxBar* bar = otherManager->Bars()->Add();
  bar->SetDockingStyle(dsTop);
  bar->SetVisible(true);
  TdxBarButton* remove = AddCommand(bar, "&Remove");
  remove->SetShortCut(ShortCut(VK_F8, {}));
  Application()->ProcessMessages();
  form->SetFocus();
  Press("<f8><%r>");
  EXPECT_EQ(clicked, "&Remove&Remove");
  other->Close();
  Press("<f8><%r>");
  EXPECT_EQ(clicked, "&Remove&Remove");
}

TEST_F(BarKeysTest, AnOpenMenuClosesWithItsForm) {
  TForm* other = MakeForm(300, 200);
  auto* password = New<TEdit>(other);
  password->SetParent(other);
  password->SetText("");
  form->SetFocus();
  Press("<%f>");
  ASSERT_TRUE(IsOpen(file));
  form->Hide();
  EXPECT_FALSE(IsOpen(file));
  password->SetFocus();
  Press("n");
  EXPECT_EQ(clicked, "");
  EXPECT_EQ(password->Text(), "n");
}

TEST_F(BarKeysTest, CtrlTabGoesFromBarToBar) {
  EXPECT_EQ(SelectedAfter("<alt><^tab>"), "&Bold");
  EXPECT_EQ(SelectedAfter("<tab>"), "&Italic");
  EXPECT_EQ(SelectedAfter("<+tab>"), "&Bold");
  EXPECT_EQ(SelectedAfter("<^tab>"), "&File");
  EXPECT_EQ(SelectedAfter("<down><^+tab>"), "&Bold");
  EXPECT_FALSE(IsOpen(file));
  Press("<enter>");
  EXPECT_EQ(clicked, "&Bold");
  EXPECT_TRUE(field->Focused());
}

TEST_F(BarKeysTest, ABarAtTheSideIsWalkedDownwards) {
  tools->SetDockingStyle(dsLeft);
  EXPECT_EQ(SelectedAfter("<alt><^tab><down>"), "&Italic");
  EXPECT_EQ(SelectedAfter("<up><tab>"), "&Italic");
  auto* more = Add<TdxBarSubItem>(tools, "&More");
  AddCommand(more, "&Red");
  EXPECT_EQ(SelectedAfter("<esc><esc><alt><^tab><end><right>"), "&Red");
  EXPECT_EQ(SelectedAfter("<left>"), "&More");
}

TEST_F(BarKeysTest, ShortCutsClickDeepInMenusAndWithoutTheMainMenu) {
  bold->SetShortCut(ShortCut('B', {ssCtrl}));
  menu->SetVisible(false);
  auto* two = static_cast<TdxBarButton*>(openAs->ItemLinks()->Item(1)->Item());
  two->SetShortCut(ShortCut(VK_F5, {}));
  Press("<^b><f5>");
  EXPECT_EQ(clicked, "&Bold&Two");
  two->SetEnabled(false);
  tools->SetVisible(false);
  Press("<f5><^b>b");
  EXPECT_EQ(clicked, "&Bold&Two");
  EXPECT_EQ(field->Text(), "b");
}

TEST_F(BarKeysTest, OfPagesWithTheSameShortCutTheOpenOneHasIt) {
  TPanel* pages[2];
  for (TPanel*& page : pages) {
    page = New<TPanel>(form);
    page->SetBounds(0, 100, 200, 60);
    page->SetParent(form);
    auto* dock = New<TdxDockControl>(form);
    dock->SetBarManager(manager);
    dock->SetParent(page);
    TdxBar* bar = AddBar(page == pages[0] ? "First" : "Second");
    bar->SetDockControl(dock);
    AddCommand(bar, bar->Caption().c_str())->SetShortCut(ShortCut(VK_F5, {}));
  }
  for (TPanel* open : {pages[1], pages[0]}) {
    for (TPanel* page : pages) page->SetVisible(page == open);
    Press("<f5>");
  }
  EXPECT_EQ(clicked, "SecondFirst");
}

TEST_F(BarKeysTest, AFormInsideHasItsKeysAlsoWhileItsToolbarIsMerged) {
  auto* page = New<TForm>(form);
  page->SetBorderStyle(bsNone);
  page->SetParent(form);
  page->SetBounds(10, 180, 200, 80);
  TdxBar* bar = New<TdxBarManager>(page)->AddToolBar(false, false);
  auto* note = New<TEdit>(page);
  note->SetParent(page);
  page->Show();
  auto* save = New<TdxBarButton>(page);
  save->SetCaption("Page");
  save->OnClick = NoteClick();
  bar->ItemLinks()->AddItem(save);
  for (TdxBarButton* item : {bold, save}) item->SetShortCut(VK_F9);
  for (const bool isMerged : {false, true}) {
    if (isMerged) tools->Merge(bar);
    for (TEdit* each : {field, note}) {
      each->SetFocus();
      Press("<f9>");
    }
    EXPECT_EQ(std::exchange(clicked, ""), "&BoldPage");
  }
}

// Programs switch commands off and on as their menu opens.
TEST_F(BarKeysTest, AMenuSaysWhatItsKeysCanDoNow) {
  auto* cut = static_cast<TdxBarButton*>(edit->ItemLinks()->Item(0)->Item());
  cut->SetShortCut(ShortCut(VK_F5, {}));
  bool canCut = false;
  edit->OnPopup = Do([&](TObject*) { cut->SetEnabled(canCut); });
  Click(edit);
  Press("<esc><esc><f5>");
  EXPECT_EQ(clicked, "");
  canCut = true;
  Press("<f5>");
  EXPECT_EQ(clicked, "&Cut");
}

// As a list of open windows is.
TEST_F(BarKeysTest, AMenuThatIsFilledAnewAsItOpensKeepsItsKeys) {
  TdxBarButton* window = nullptr;
  const auto fill = [&](TObject*) {
    Free(window);
    window = AddCommand(edit, "Window");
    window->SetShortCut(ShortCut(VK_F5, {}));
  };
  fill(nullptr);
  edit->OnPopup = Do(fill);
  Press("<f5>");
  EXPECT_EQ(clicked, "Window");
}

class TOpener : public TObject {
 public:
  void Open(TObject*) {
    auto* const window = New<TForm>(Application());
    window->Show();
    isActive = window->Active();
  }
  bool isActive = false;
};

TEST_F(BarKeysTest, AWindowThatAShortCutOpensIsActiveAtOnce) {
  const auto opener = MakeOwned<TOpener>();
  bold->SetShortCut(ShortCut('N', {ssCtrl}));
  bold->OnClick = TNotifyEvent::Of<&TOpener::Open>(opener.get());
  Press("a<^n>");
  EXPECT_TRUE(opener->isActive);
}

TEST_F(BarKeysTest, ShortCutsClickWhileAFieldOfABarIsTypedIn) {
  bold->SetShortCut(ShortCut('A', {ssCtrl}));
  italic->SetShortCut(ShortCut(VK_F3, {}));
  auto* find = Add<TdxBarEdit>(tools, "Find");
  auto* who = Add<TdxBarCombo>(tools, "Who");
  for (TdxCustomBarEdit* item : std::initializer_list<TdxCustomBarEdit*>{find, who}) {
    clicked.clear();
    Application()->ProcessMessages();
    ClickAt(Middle(item));
    Press("ast<^a>Astra<f3>");
    EXPECT_EQ(clicked, "&Italic") << "Ctrl+A is the field's";
    EXPECT_EQ(item->Text(), "Astra") << "the command finds what was typed";
    Press("b");
    EXPECT_EQ(item->CurText(), "Astrab") << "and one types on";
    Press("<esc><esc>");
  }
}

TEST_F(BarKeysTest, AltLeadsOutOfAFieldHoweverItWasReached) {
  auto* find = Add<TdxBarEdit>(tools, "Find");
  const std::function<void()> ways[] = {[&] { Click(find); },
                                        [&] { Press("<alt><^tab><right><right>a<back>"); },
                                        [&] { Press("<alt><^tab><right><right><enter>"); }};
  for (const auto& reach : ways) {
    reach();
    ASSERT_TRUE(IsBarFieldFocused(tools->Control())) << Selected();
    EXPECT_EQ(SelectedAfter("ast<alt>"), "&File");
    EXPECT_EQ(SelectedAfter("e"), "&Cut");
    Press("<esc><esc><enter>");
    EXPECT_EQ(find->Text(), "ast");
    find->SetText("");
  }
  auto* inMenu = Add<TdxBarEdit>(file, "Name");
  Click(file);
  Click(inMenu);
  EXPECT_EQ(SelectedAfter("ast<alt>"), "&File");
  EXPECT_EQ(SelectedAfter("e"), "&Cut");
  EXPECT_EQ(field->Text(), "");
}

// Whoever types, in a field of the form or of a bar, edits his text.
TEST_F(BarKeysTest, WhatEditsATextIsNoShortCutMeanwhile) {
  auto* find = Add<TdxBarEdit>(tools, "Find");
  Application()->ProcessMessages();
  for (const TShortCut shortCut :
       {ShortCut(VK_DELETE, {}), ShortCut(VK_DELETE, {ssCtrl}), ShortCut('Z', {ssCtrl})}) {
    SCOPED_TRACE(ShortCutToText(shortCut));
    bold->SetShortCut(shortCut);
    for (const bool isOnBar : {false, true}) {
      isOnBar ? Click(find) : Click(field);
      Press("ab<home><del><^del><^z><esc>");
    }
    EXPECT_EQ(clicked, "");
  }
  auto* button = New<TButton>(form);
  button->SetParent(form);
  button->SetFocus();
  Press("<^z>");
  EXPECT_EQ(clicked, "&Bold") << "nobody types";
}

TEST_F(BarKeysTest, AnyKeyCanBeAShortCut) {
  constexpr int kCtrl = 0x4000;
  constexpr int kAlt = 0x8000;
  for (const auto& [key, name] : {std::pair<int, std::string>{VK_OEM_PLUS, "+"},
                                  {VK_OEM_COMMA, ","},
                                  {VK_ADD, "Num +"},
                                  {'N', "N"}}) {
    clicked.clear();
    bold->SetShortCut(static_cast<TShortCut>(key | kCtrl));
    italic->SetShortCut(static_cast<TShortCut>(key | kCtrl | kAlt));
    EXPECT_EQ(ShortCutToText(bold->ShortCut()), "Ctrl+" + name);
    for (const bool alt : {false, true}) {
      display().HoldKeys({.control = true, .alt = alt});
      display().TypeKey(key);
      display().HoldKeys({});
      Application()->ProcessMessages();
    }
    EXPECT_EQ(clicked, "&Bold&Italic") << name;
  }
}

TEST_F(BarKeysTest, ALetterIsForButtonsThatShowIt) {
  auto* label = New<TLabel>(form);
  label->SetCaption("&Bits");
  label->SetFocusControl(field);
  label->SetParent(form);
  auto* button = New<TButton>(form);
  button->SetParent(form);
  button->SetFocus();
  Press("<%b>");
  EXPECT_EQ(clicked, "&Bold");
  bold->Glyph()->SetSize(16, 16);
  tools->Control()->RecalcAll();
  Press("<%b>");
  EXPECT_EQ(clicked, "&Bold");
  EXPECT_TRUE(field->Focused());
}

TEST_F(BarKeysTest, WhileBarsAreCustomizedTheRestOfTheFormDoesNothing) {
  auto* button = New<TButton>(form);
  button->SetParent(form);
  button->SetBounds(10, 200, 80, 27);
  int clicks = 0;
  button->OnClick = Do([&](TObject*) { ++clicks; });
  manager->Customizing(true);
  Click(button);
  Click(bold);
  Press("<alt><%h>");
  EXPECT_EQ(clicks, 0);
  EXPECT_EQ(clicked, "");
  EXPECT_EQ(tools->Control()->SelectedLink(), bold->GetLink(0));
  manager->Customizing(false);
  Click(button);
  Click(bold);
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(clicked, "&Bold");
}

TEST_F(BarKeysTest, NoTimerRunsInAnIdleProgram) {
  Press("<alt><down><esc><esc>");
  MoveTo(bold);
  Click(file);
  ClickAt(form, 300, 200);
  field->SetVisible(false);  // its caret blinks
  display().Advance(10000);
  Application()->ProcessMessages();
  EXPECT_ANY_THROW(WaitMessage()) << "something is due";
}

class RandomKeysInBarsTest : public BarKeysTest, public testing::WithParamInterface<unsigned> {};

// The same keys give the same in a form with bars and in one without.
TEST_P(RandomKeysInBarsTest, AFormWithBarsTakesKeysLikeAnyOther) {
  struct Fields {
    TForm* form;
    std::vector<TEdit*> edits;
    std::string State() const {
      std::string state;
      for (TEdit* edit : edits) state += edit->Text() + (edit->Focused() ? "|\n" : "\n");
      return state;
    }
  };
  const auto fill = [](TForm* form) {
    Fields fields{form, {}};
    for (int i = 0; i < 3; ++i) {
      auto* edit = New<TEdit>(form);
      edit->SetParent(form);
      edit->SetBounds(10, 180 + 30 * i, 200, 24);
      fields.edits.push_back(edit);
    }
    return fields;
  };
  field->SetVisible(false);
  const Fields fields[] = {fill(form), fill(MakeForm(400, 300))};
  const char* keys[] = {"a",      "Q",       "1",      " ",       "<left>", "<right>", "<+left>",
                        "<home>", "<end>",   "<back>", "<del>",   "<tab>",  "<+tab>",  "<enter>",
                        "<esc>",  "<^c>",    "<^v>",   "<^x>",    "<^a>",   "<up>",    "<down>",
                        "<f3>",   "<+home>", "<^z>",   "<^left>", "<%z>",   "&"};
  std::string sequence = "z<^a><^x>";  // what is pasted is the same, too
  std::mt19937 random(GetParam());
  for (int i = 0; i < 400; ++i) sequence += keys[random() % std::size(keys)];
  std::string states[2];
  for (int i = 0; i < 2; ++i) {
    fields[i].form->Show();
    fields[i].form->SetFocus();
    fields[i].edits[0]->SetFocus();
    std::string_view rest = sequence;
    while (!rest.empty()) {
      const std::size_t length = rest[0] == '<' ? rest.find('>') + 1 : 1;
      Press(rest.substr(0, length));
      rest.remove_prefix(length);
      states[i] += fields[i].State();
    }
  }
  EXPECT_EQ(states[0], states[1]);
  EXPECT_EQ(clicked, "");
}

// Whatever is pressed and clicked, somebody has the keyboard.
TEST_P(RandomKeysInBarsTest, TheFocusIsNeverLost) {
  Add<TdxBarEdit>(tools, "Name");
  Add<TdxBarEdit>(file, "&Zoom");
  auto* combo = Add<TdxBarCombo>(tools, "C&ombo");
  combo->SetShowCaption(true);
  for (const char* entry : {"One", "Two"}) combo->Items()->Add(entry);
  auto* popup = New<TdxBarPopupMenu>(form);
  AddCommand(popup->ItemLinks(), "&Red");
  bold->SetButtonStyle(bsDropDown);
  bold->SetDropDownMenu(popup);
  const char* keys[] = {"<alt>",   "<f10>",   "<left>", "<right>", "<up>",  "<down>", "<home>",
                        "<end>",   "<tab>",   "<+tab>", "<^tab>",  "<esc>", "<esc>",  "<enter>",
                        "<%f>",    "<%e>",    "<%b>",   "<%o>",    "n",     "o",      "t",
                        "<space>", "<%down>", "<f4>",   "<^a>",    "<back>"};
  std::mt19937 random(GetParam());
  std::string done;
  for (int i = 0; i < 5000 && !HasFailure(); ++i) {
    if (random() % 8) {
      const char* key = keys[random() % std::size(keys)];
      done += key;
      Press(key);
    } else {
      const TPoint point = form->ClientToScreen(
          {static_cast<int>(10 + random() % 280), static_cast<int>(5 + random() % 130)});
      done += Format("(%d,%d)", point.X, point.Y);
      random() % 3 ? ClickAt(point) : MoveTo(point);
    }
    EXPECT_TRUE(GetActiveBarControl() || field->Focused() || IsBarFieldFocused(tools->Control()))
        << done.substr(done.size() - std::min<std::size_t>(done.size(), 200));
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomKeysInBarsTest, Seeds(1));

// What a click may take away, from the entry to the form.
class KeyThatFreesTest : public BarKeysTest, public testing::WithParamInterface<int> {};

TEST_P(KeyThatFreesTest, EndsWell) {
  const auto frees = [&](TdxBarButton* button) {
    button->OnClick = Do([this, button](TObject*) {
      TObject* const victims[] = {button->GetLink(0), button, openAs, menu, manager, form};
      Free(victims[GetParam() / 4]);
      clicked = "done";
    });
  };
  auto* two = static_cast<TdxBarButton*>(openAs->ItemLinks()->Item(1)->Item());
  two->SetShortCut(ShortCut(VK_F5, {}));
  frees(two);
  frees(bold);
  constexpr const char* ways[] = {"<%f>ot", "<f5>", "<%b>", "<alt><^tab><enter>"};
  Press(ways[GetParam() % 4]);
  EXPECT_EQ(clicked, "done");
}

INSTANTIATE_TEST_SUITE_P(, KeyThatFreesTest, testing::Range(0, 24));

}  // namespace
