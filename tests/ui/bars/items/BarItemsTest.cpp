#include "BarsTest.h"
#include "InOneUpdate.h"
#include "TAction.h"
#include "TButton.h"
#include "TMenuItem.h"
#include "TdxBarContainerItem.h"
#include "TdxBarEdit.h"
#include "TdxBarGroup.h"
#include "TdxBarListItem.h"
#include "TdxBarManagerCategories.h"
#include "TdxBarPopupMenuLinks.h"
#include "TdxStream.h"

namespace {

class BarItemsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Standard");
  }
  // What the links of a bar or menu show, "|" before those that begin a group.
  std::string Shown(TdxBarItemLinks* links) {
    std::string text;
    for (int i = 0; i < links->VisibleItemCount(); ++i) {
      const TdxBarItemLink* link = links->VisibleItem(i);
      text += (i ? " " : "") + std::string(link->BeginGroup() ? "| " : "") + link->Caption();
    }
    return text;
  }
  TdxBar* bar = nullptr;
};

TEST_F(BarItemsTest, AnItemFollowsItsActionInWhatItHasNotChangedItself) {
  auto* action = New<TAction>(form);
  action->SetCaption("&Open...");
  action->SetHint("Opens a file");
  action->OnExecute = Do([&](TObject*) { action->SetChecked(!action->Checked()); });
  auto* button = Add(bar, "");
  button->SetButtonStyle(bsChecked);
  button->SetAction(action);
  EXPECT_EQ(button->Caption(), "&Open...");
  Click(button);
  EXPECT_TRUE(action->Checked());
  EXPECT_TRUE(button->Down());
  button->SetCaption("Load");
  action->SetCaption("Fetch");
  action->SetEnabled(false);
  EXPECT_EQ(button->Caption(), "Load");
  EXPECT_FALSE(button->Enabled());
  Free(action);
  EXPECT_FALSE(button->Action());
}

TEST_F(BarItemsTest, WhatShowsAnActionDoesWhatThatDoesNow) {
  std::string done;
  const auto note = [&](const char* text) { return Do([&done, text](TObject*) { done += text; }); };
  auto* action = New<TAction>(form);
  action->OnExecute = note("Start ");
  auto* item = Add(bar, "");
  auto* button = New<TButton>(form);
  auto* entry = New<TMenuItem>(form);
  const auto clickAll = [&] {
    done.clear();
    item->Click();
    button->Click();
    entry->Click();
    return done;
  };
  item->SetAction(action);
  button->SetAction(action);
  entry->SetAction(action);
  action->OnExecute = note("Stop ");
  EXPECT_EQ(clickAll(), "Stop Stop Stop ");
  item->OnClick = button->OnClick = entry->OnClick = note("Own ");
  EXPECT_EQ(clickAll(), "Own Own Own ");
}

TEST_F(BarItemsTest, TheLineOfAHiddenItemStandsBeforeTheNext) {
  Add(bar, "One");
  TdxBarButton* hidden = Add(bar, "Two");
  TdxBarButton* next = Add(bar, "Three");
  hidden->SetVisible(ivNever);
  Application()->ProcessMessages();
  const int left = ControlOf(next)->Bounds().Left;
  hidden->GetLink(0)->SetBeginGroup(true);
  Application()->ProcessMessages();
  EXPECT_GT(ControlOf(next)->Bounds().Left, left);
}

TEST_F(BarItemsTest, ActionsSayWhatIsEnabledWhenNothingElseHappensAndWhenAMenuOpens) {
  bool enabled = false;
  auto* action = New<TAction>(form);
  action->OnUpdate = Do([&](TObject*) { action->SetEnabled(enabled); });
  auto* button = Add(bar, "Copy");
  button->SetAction(action);
  Application()->ProcessMessages();
  display().WhenIdle([] {});
  Application()->HandleMessage();
  EXPECT_FALSE(button->Enabled());
  enabled = true;
  auto* menu = Add<TdxBarSubItem>(bar, "Edit");
  menu->ItemLinks()->AddItem(button);
  Click(menu);
  EXPECT_TRUE(button->Enabled());
}

TEST_F(BarItemsTest, APressStaysOneWhileItsActionTakesSeveralSteps) {
  auto* action = New<TAction>(form);
  auto* button = Add(bar, "Undo");
  button->SetAction(action);
  int pressed = 0;
  int updates = 0;
  action->OnExecute = Do([&](TObject*) { ++pressed; });
  const std::function<void()> ways[] = {
      [&] {
        action->SetEnabled(false);
        action->SetEnabled(true);
      },
      [&] {
        action->SetCaption("Undo");
        action->SetCaption("Undo typing");
      },
      [&] { action->SetCaption("Undo " + std::to_string(++updates % 10)); },
  };
  for (const auto& way : ways) {
    action->OnUpdate = Do([&](TObject*) { way(); });
    Application()->ProcessMessages();
    MoveTo(Middle(button));
    display().PressButton();
    Application()->ProcessMessages();
    display().WhenIdle([] {});
    Application()->HandleMessage();
    Release();
  }
  EXPECT_EQ(pressed, 3);
}

// Such as "Left" where the text is to the left already.
TEST_F(BarItemsTest, AClickThatChangesNothingLeavesAButtonDown) {
  auto* action = New<TAction>(form);
  auto* button = Add(bar, "Left");
  button->SetButtonStyle(bsChecked);
  button->SetAction(action);
  action->OnExecute = Do([](TObject*) {});
  action->OnUpdate = Do([&](TObject*) {
    action->SetChecked(false);
    action->SetChecked(true);
  });
  action->Update();
  Click(button);
  action->Update();
  EXPECT_TRUE(button->Down());
}

TEST_F(BarItemsTest, WhatAHandlerSetsAsItsActionIsUpdatedStays) {
  auto* action = New<TAction>(form);
  auto* button = New<TButton>(form);
  button->SetParent(form);
  button->SetAction(action);
  button->SetFocus();
  button->OnExit = Do([&](TObject*) { action->SetHint("Nothing to save"); });
  action->OnUpdate = Do([&](TObject*) { action->SetEnabled(false); });
  action->Update();
  EXPECT_EQ(action->Hint(), "Nothing to save");
}

TEST_F(BarItemsTest, ACommandThatItsOwnActionHidesComesBack) {
  auto* menu = Add<TdxBarSubItem>(bar, "Run");
  const struct {
    TdxBarItemLinks* place;
    TShortCut key;
  } commands[] = {{bar->ItemLinks(), VK_F2}, {menu->ItemLinks(), VK_F3}};
  bool isRunning = false;
  int stops = 0;
  for (const auto& [place, key] : commands) {
    auto* action = New<TAction>(form);
    action->SetShortCut(key);
    action->OnUpdate = Do([&, action](TObject*) { action->SetVisible(isRunning); });
    action->OnExecute = Do([&](TObject*) { ++stops; });
    Add(place, "Stop")->SetAction(action);
  }
  for (const int seen : {0, 1}) {
    isRunning = seen;
    Application()->ProcessMessages();
    display().WhenIdle([] {});
    Application()->HandleMessage();
    EXPECT_EQ(bar->ItemLinks()->VisibleItemCount(), 1 + seen);
    Press("<f2><f3>");
    EXPECT_EQ(stops, 2 * seen);
  }
}

TEST_F(BarItemsTest, OfAGroupOneButtonIsDown) {
  std::vector<TdxBarButton*> buttons;
  for (const char* caption : {"Left", "Middle", "Right"}) {
    buttons.push_back(Add(bar, caption));
    buttons.back()->SetButtonStyle(bsChecked);
    buttons.back()->SetGroupIndex(1);
  }
  const auto down = [&] {
    std::string text;
    for (const auto* button : buttons) text += button->Down() ? '1' : '0';
    return text;
  };
  Click(buttons[0]);
  Click(buttons[1]);
  EXPECT_EQ(down(), "010");
  Click(buttons[1]);
  EXPECT_EQ(down(), "010");
  buttons[0]->SetAllowAllUp(true);
  Click(buttons[1]);
  EXPECT_EQ(down(), "000");

  // Their actions say the same.
  auto* left = New<TAction>(form);
  left->SetChecked(true);
  buttons[0]->SetAction(left);
  EXPECT_EQ(down(), "100");
  Click(buttons[1]);
  EXPECT_FALSE(left->Checked());
  left->SetChecked(true);
  EXPECT_EQ(down(), "100");
  TdxBarButton* wrap = Add(bar, "Wrap");
  wrap->SetAction(left);
  wrap->SetButtonStyle(bsChecked);
  EXPECT_TRUE(wrap->Down()) << "also with a style that comes later";
}

TEST_F(BarItemsTest, AMenuIsRefusedWhereItWouldNeverEnd) {
  auto* menu = New<TdxBarPopupMenu>(form);
  auto* outer = Add<TdxBarSubItem>(menu, "Outer");
  auto* button = Add(outer, "Inner");
  EXPECT_THROW(button->SetDropDownMenu(menu), EdxException);
  EXPECT_FALSE(button->DropDownMenu());
  auto* inner = Add<TdxBarSubItem>(outer, "Sub");
  EXPECT_THROW(inner->ItemLinks()->AddItem(outer), EdxException);
  EXPECT_EQ(inner->ItemLinks()->Count(), 0);
}

// --- Lists ---

TEST_F(BarItemsTest, AListPutsItsTextsIntoTheMenu) {
  auto* file = Add<TdxBarSubItem>(bar, "File");
  auto* list = New<TdxBarListItem>(form);
  for (const char* text : {"One", "-", "R&D"}) list->Items()->Add(text);
  list->SetShowCheck(true);
  Add(file, "Exit");
  file->ItemLinks()->AddItem(list);
  int clicks = 0;
  list->OnClick = Do([&](TObject*) { ++clicks; });
  Click(file);
  EXPECT_EQ(Shown(file->ItemLinks()), "Exit | &1 One | &2 R&&D");
  Click(file->ItemLinks()->VisibleItem(2)->Item());
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(list->ItemIndex(), 2);
  EXPECT_EQ(list->DataIndex(), 1);
  // Nothing of it stays, and what was chosen is checked.
  EXPECT_EQ(file->ItemLinks()->Count(), 2);
  Click(file);
  EXPECT_TRUE(static_cast<TdxBarButton*>(file->ItemLinks()->VisibleItem(2)->Item())->Down());
  list->Items()->Insert(0, "Zero");
  EXPECT_EQ(list->ItemIndex(), 3) << "it goes with its entry";
  list->SetDataIndex(5);
  EXPECT_EQ(list->ItemIndex(), 4);
}

// A timer looks for devices while the menu with them is open.
TEST_F(BarItemsTest, WhoGoesThroughAMenuByKeysStaysOnAnEntryThatIsMadeAnew) {
  auto* file = Add<TdxBarSubItem>(bar, "File");
  TdxBarButton* button = AddCommand(file, "Exit");
  auto* list = Add<TdxBarListItem>(file, "Devices");
  list->OnClick = Do([&](TObject*) { clicked = list->Items()->Get(list->ItemIndex()); });
  const struct {
    const char* name;
    std::function<void()> change;
    const char* clicked;
  } cases[] = {
      {"one before it", [&] { list->Items()->Insert(0, "Dish"); }, "Meter"},
      {"one behind it", [&] { list->Items()->Add("Rotor"); }, "Meter"},
      {"another command", [&] { button->SetVisible(ivNever); }, "Meter"},
      {"a namesake", [&] { list->Items()->Add("Meter"); }, ""},
      {"gone", [&] { list->Items()->SetText("Dish\nRotor"); }, ""},
  };
  for (const auto& c : cases) {
    list->Items()->SetText("Amplifier\nMeter");
    button->SetVisible(ivAlways);
    clicked.clear();
    Click(file);
    Press("<down><down><down>");
    c.change();
    Application()->ProcessMessages();
    Press("<enter>");
    EXPECT_EQ(clicked, c.clicked) << c.name;
    if (IsOpen(file)) Press("<esc><esc>");
    display().Advance(1000);
  }
}

// The windows of a program: two new letters have no other name yet.
TEST_F(BarItemsTest, TheChosenOneOfTwoNamesakesStaysSoWhereOthersComeAndGo) {
  auto* list = New<TdxBarListItem>(form);
  list->Items()->SetText("Letter\nInvoice\nLetter\nNote");
  list->SetItemIndex(2);
  list->Items()->Insert(0, "Offer");
  EXPECT_EQ(list->ItemIndex(), 3);
  list->Items()->Delete(2);
  EXPECT_EQ(list->ItemIndex(), 2);
  // It goes, and before anybody is told another one.
  list->Items()->Put(2, "Last letter");
  list->Items()->BeginUpdate();
  list->Items()->Delete(2);
  list->Items()->Delete(0);
  list->Items()->EndUpdate();
  EXPECT_EQ(list->ItemIndex(), -1);
}

TEST_F(BarItemsTest, ANumberedEntryIsChosenByBothKindsOfDigits) {
  auto* file = Add<TdxBarSubItem>(bar, "File");
  AddCommand(file, "&1 One");
  AddCommand(file, "&2 Two");
  for (const int key : {int{'2'}, VK_NUMPAD0 + 2}) {
    clicked.clear();
    Click(file);
    display().TypeKey(key);
    Application()->ProcessMessages();
    EXPECT_EQ(clicked, "&2 Two");
  }
}

TEST_F(BarItemsTest, ADocumentThatWasClickedComesFirst) {
  auto* list = New<TdxBarListItem>(form);
  for (const char* text : {"a", "b"}) list->Items()->Add(text);
  bar->ItemLinks()->AddItem(list);
  list->OnClick = Do([&](TObject*) {
    list->Items()->Move(list->ItemIndex(), 0);
    list->Items()->Add("c");
  });
  Click(bar->ItemLinks()->VisibleItem(1)->Item());
  EXPECT_EQ(Shown(bar->ItemLinks()), "&1 b &2 a &3 c");
}

// The ports of a device, for instance.
TEST_F(BarItemsTest, AListThatATimerReadsAgainIsChosenFrom) {
  auto* file = Add<TdxBarSubItem>(bar, "File");
  auto* list = New<TdxBarListItem>(form);
  file->ItemLinks()->AddItem(list);
  const auto read = [list] { list->Items()->SetText("One\nTwo\nThree"); };
  read();
  Click(file);
  Press("<down><down>");
  read();
  Press("<enter>");
  EXPECT_EQ(list->ItemIndex(), 1);
}

TEST_F(BarItemsTest, AListThatIsReadAsItOpensShowsWhatWasRead) {
  auto* file = Add<TdxBarSubItem>(bar, "File");
  auto* list = New<TdxBarListItem>(form);
  file->ItemLinks()->AddItem(list);
  std::string text;
  list->OnGetData = Do([&](TObject*) { list->Items()->SetText(text); });
  for (const char* entry : {"One", "One", "One", "Two", "Three"}) {
    text = entry;
    Click(file);
    EXPECT_EQ(Shown(file->ItemLinks()), "&1 " + text);
    Press("<esc>");
  }
}

TEST_F(BarItemsTest, TheEntriesOfADisabledListAreDisabled) {
  auto* list = New<TdxBarListItem>(form);
  list->Items()->Add("a");
  bar->ItemLinks()->AddItem(list);
  const auto* entry = bar->ItemLinks()->VisibleItem(0);
  list->SetEnabled(false);
  EXPECT_FALSE(entry->Item()->Enabled());
  list->SetEnabled(true);
  EXPECT_TRUE(entry->Item()->Enabled());
}

TEST_F(BarItemsTest, AContainerShowsItsLinksInItsPlace) {
  auto* container = New<TdxBarContainerItem>(form);
  Add(bar, "First");
  bar->ItemLinks()->AddItem(container);
  Add(bar, "Last");
  auto* a = Add(container, "A");
  auto* b = Add(container, "B");
  EXPECT_EQ(Shown(bar->ItemLinks()), "First | A B Last");
  b->SetVisible(ivNever);
  EXPECT_EQ(Shown(bar->ItemLinks()), "First | A Last");
  a->SetVisible(ivNever);
  EXPECT_EQ(Shown(bar->ItemLinks()), "First Last");
  b->SetVisible(ivAlways);
  EXPECT_EQ(Shown(bar->ItemLinks()), "First | B Last");
  container->ItemLinks()->Item(1)->SetUserCaption("Bee");
  EXPECT_EQ(Shown(bar->ItemLinks()), "First | Bee Last");
  container->ItemLinks()->Item(1)->SetVisible(false);
  EXPECT_EQ(Shown(bar->ItemLinks()), "First Last");
  Free(container);
  EXPECT_EQ(Shown(bar->ItemLinks()), "First Last");
}

// --- Recently used ---

TEST_F(BarItemsTest, AShortMenuShowsWhatIsUsed) {
  auto* file = Add<TdxBarSubItem>(bar, "File");
  std::vector<TdxBarButton*> buttons;
  for (const char* caption : {"A", "B", "C", "D"}) buttons.push_back(Add(file, caption));
  TdxBarItemLinks* links = file->ItemLinks();
  EXPECT_EQ(links->CalcRecentItemCount(), -1);
  links->Item(1)->SetMostRecentlyUsed(false);
  links->Item(3)->SetMostRecentlyUsed(false);
  EXPECT_EQ(links->CalcRecentItemCount(), 2);
  links->SetRecentItemCount(2);
  EXPECT_EQ(Shown(links), "A C");
  links->RestoreRecentItemCount();
  Click(file);
  Press("<^down>");  // shows all
  Click(buttons[3]);
  EXPECT_EQ(links->CalcRecentItemCount(), 3);
  // Hidden ones don't count: what is left of the menu shows.
  links->Item(0)->SetVisible(false);
  links->Item(2)->SetVisible(false);
  links->SetRecentItemCount(links->CalcRecentItemCount());
  EXPECT_EQ(Shown(links), "B D");
}

// --- Categories and groups ---

TEST_F(BarItemsTest, ItemsStayInTheirCategory) {
  struct Case {
    const char* name;
    void (*change)(TdxBarManagerCategories*);
    const char* after;
  };
  const Case cases[] = {
      {"move down", [](auto* list) { list->Move(0, 2); }, "bB aA cC"},
      {"move up", [](auto* list) { list->Move(2, 0); }, "aA cC bB"},
      {"insert", [](auto* list) { list->Insert(1, "n"); }, "cC n bB aA"},
      {"delete", [](auto* list) { list->Delete(1); }, "cC aA"},
      {"exchange", [](auto* list) { list->Exchange(0, 1); }, "bB cC aA"},
      {"sort", [](auto* list) { list->Sort(); }, "aA bB cC"},
  };
  TdxBarManagerCategories* categories = manager->Categories();
  for (const Case& each : cases) {
    categories->Clear();
    for (const char* name : {"c", "b", "a"}) categories->Add(name);
    std::vector<ObjectLink<TdxBarButton>> items;
    for (const char* caption : {"C", "B", "A"}) {
      items.emplace_back(New<TdxBarButton>(form));
      items.back()->SetCategory(static_cast<int>(items.size()) - 1);
      items.back()->SetCaption(caption);
    }
    each.change(categories);
    std::string text;
    for (int i = 0; i < categories->Count(); ++i) {
      text += (i ? " " : "") + categories->Get(i);
      for (TdxBarItem* item : manager->GetItemsByCategory(i)) text += item->Caption();
    }
    EXPECT_EQ(text, each.after) << each.name;
    for (const auto& item : items)
      if (item) ObjectLife::End(item.Get());
  }
  while (categories->Get(0) != "Default") categories->Delete(0);
  EXPECT_EQ(categories->Count(), 1);
}

TEST_F(BarItemsTest, ACategoryHidesItsItemsAndTheBarThatIsLeftEmpty) {
  manager->SetAutoHideEmptyBars(true);
  auto* button = Add(bar, "A");
  auto* rare = Add(bar, "B");
  button->SetCategory(0);
  rare->SetCategory(0);
  rare->SetVisible(ivInCustomizing);
  manager->SetCategoryItemsVisible(0, ivNever);
  EXPECT_EQ(button->Visible(), ivNever);
  EXPECT_EQ(rare->Visible(), ivInCustomizing);
  EXPECT_FALSE(bar->Visible());
  manager->SetCategoryItemsVisible(0, ivAlways);
  EXPECT_TRUE(bar->Visible());
}

TEST_F(BarItemsTest, AGroupChangesItsMembersTogether) {
  auto* outer = New<TdxBarGroup>(form);
  auto* inner = New<TdxBarGroup>(form);
  auto* button = Add(bar, "A");
  inner->AddMember(button);
  outer->AddMember(inner);
  EXPECT_THROW(inner->AddMember(outer), EdxException);
  EXPECT_THROW(inner->AddMember(inner), EdxException);
  outer->SetEnabled(false);
  outer->SetVisible(ivNever);
  EXPECT_FALSE(button->Enabled());
  EXPECT_EQ(Shown(bar->ItemLinks()), "");
  // Also those that were changed by themselves meanwhile.
  button->SetEnabled(true);
  button->SetVisible(ivAlways);
  outer->SetEnabled(false);
  outer->SetVisible(ivNever);
  EXPECT_FALSE(button->Enabled());
  EXPECT_EQ(Shown(bar->ItemLinks()), "");
  Free(button);
  EXPECT_EQ(inner->MemberCount(), 0);
}

// --- Context menus ---

TEST_F(BarItemsTest, AControlOfTheFormHasABarMenu) {
  auto* menu = New<TdxBarPopupMenu>(form);
  auto* button = Add(menu, "Copy");
  int copies = 0;
  button->OnClick = Do([&](TObject*) { ++copies; });
  button->SetShortCut('C' | 0x4000);
  auto* link = static_cast<TdxBarPopupMenuLink*>(manager->PopupMenuLinks()->Add());
  link->SetControl(form);
  link->SetPopupMenu(menu);
  EXPECT_TRUE(manager->PopupMenuLinks()->HandleShortCut(form, 'C' | 0x4000));
  EXPECT_EQ(copies, 1);
  display().WhenIdle([&] { display().Click(Middle(button)); });
  SendMessage(form->WindowHandle(), WM_CONTEXTMENU, 0, -1);
  EXPECT_EQ(copies, 2);
  Free(menu);
  EXPECT_FALSE(link->PopupMenu());
}

TEST_F(BarItemsTest, ACopyIsAsVisibleAndEnabledAsWhatItComesFrom) {
  TdxBarButton* rare = Add(bar, "Rare");
  rare->SetEnabled(false);
  rare->SetVisible(ivInCustomizing);
  TdxBarButton* copy = Add(bar, "Copy");
  copy->Assign(rare);
  EXPECT_FALSE(copy->Enabled());
  EXPECT_EQ(copy->Visible(), ivInCustomizing);
}

TEST_F(BarItemsTest, TheProgramHearsThatALinkHasItsItem) {
  struct TListener : TObject {
    void Changed(TdxBarManager*, TdxBarItemLink* link) {
      if (link->Item()) heard += link->Caption() + " ";
    }
    std::string heard;
  };
  const auto listener = MakeOwned<TListener>();
  TdxBarButton* one = Add(bar, "One");
  TdxBarButton* two = Add(bar, "Two");
  manager->OnItemLinkChange = TdxBarItemLinkEvent::Of<&TListener::Changed>(listener.get());
  one->GetLink(0)->SetItem(two);
  EXPECT_EQ(listener->heard, "Two ");
}

// --- Containers ---

// What is put there anew may have the keyboard.
TEST_F(BarItemsTest, AFieldInAContainerKeepsTheKeyboardWhileTheBarChanges) {
  auto* outer = Add<TdxBarContainerItem>(bar, "Outer");
  auto* inner = Add<TdxBarContainerItem>(outer, "Inner");
  TdxBarButton* other = Add(bar, "Other");
  for (TdxBarContainerItem* container : {inner, outer}) {
    auto* find = Add<TdxBarEdit>(container, "Find");
    Application()->ProcessMessages();
    int step = 0;
    const std::function<void()> changes[] = {
        [&] { other->SetCaption("Another"); },
        [&] { other->SetVisible(ivNever); },
        [&] { Add(bar, "New"); },
        [&] { Add(container, "New"); },
        [&] { container->ItemLinks()->MoveLink(0, 1); },
        [&] { manager->RecalcAllBars(); },
    };
    for (const auto& change : changes) {
      SCOPED_TRACE(container->Caption() + std::to_string(++step));
      ClickAt(Middle(find, find->LinkCount() - 1));
      Press("<^a>a");
      change();
      Application()->ProcessMessages();
      Press("b");
      EXPECT_EQ(find->CurText(), "ab");
      Press("<enter>");
      EXPECT_EQ(find->Text(), "ab");
    }
    container->ItemLinks()->Clear();
    Application()->ProcessMessages();
    EXPECT_EQ(Shown(bar->ItemLinks()).find("Find"), std::string::npos);
  }
}

TEST_F(BarItemsTest, AContainerIsMadeOnceInAnUpdate) {
  auto* container = Add<TdxBarContainerItem>(bar, "Many");
  int made = 0;
  container->OnGetData = Do([&](TObject*) { ++made; });
  InOneUpdate(manager, [&] {
    for (int i = 0; i < 50; ++i) Add(container, std::to_string(i));
  });
  EXPECT_LT(made, 5);
  EXPECT_EQ(bar->ItemLinks()->CanVisibleItemCount(), 50);
}

}  // namespace
