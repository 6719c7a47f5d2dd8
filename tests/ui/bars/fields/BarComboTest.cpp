#include "Exception.h"
#include "FieldsTest.h"
#include "SystemInfo.h"
#include "TListBox.h"
#include "TMenuItem.h"
#include "WindowRoutines.h"

namespace {

class BarComboTest : public FieldsTest {};

TEST_F(BarComboTest, TakesTheEntryThatIsClicked) {
  int changes = 0;
  combo->OnChange = Do([&](TObject*) { ++changes; });
  ClickButton(combo);
  EXPECT_TRUE(ControlOf(combo)->IsDroppedDown());
  ClickEntry(combo, 1);
  EXPECT_EQ(combo->ItemIndex(), 1);
  EXPECT_EQ(combo->Text(), "Hotbird");
  EXPECT_EQ(changes, 1);
  EXPECT_FALSE(ControlOf(combo)->IsDroppedDown());
  EXPECT_TRUE(other->Focused());
}

// Who takes over the choice when the list closes finds it there, however it was made.
TEST_F(BarComboTest, TellsOfTheClosedListWhenTheChoiceIsTaken) {
  combo->OnChange = Do([&](TObject*) { clicked += "change "; });
  combo->OnCloseUp = Do([&](TObject*) { clicked += "closed:" + combo->Text(); });
  const struct {
    const char* keys;  // without any, the mouse chooses
    const char* events;
  } cases[] = {
      {"", "change closed:Hotbird"},
      {"<down><enter>", "change closed:Hotbird"},
      {"<down><tab>", "change closed:Hotbird"},
      {"<enter>", "closed:Astra"},
      {"<down><esc>", "closed:Astra"},
  };
  for (const auto& c : cases)
    for (const bool isTypedIn : {false, true}) {
      combo->SetShowEditor(isTypedIn);
      combo->SetItemIndex(0);
      ClickButton(combo);
      clicked.clear();
      *c.keys ? Press(c.keys) : ClickEntry(combo, 1);
      EXPECT_EQ(clicked, c.events) << c.keys;
      other->SetFocus();
      display().Advance(1000);
    }
}

// There the program keeps it, and may read the list anew.
TEST_F(BarComboTest, IsLeftWithTheEntryThatIsClicked) {
  combo->OnChange = Do([&](TObject*) { clicked += "change "; });
  combo->OnExit = Do([&](TObject*) {
    clicked += "left:" + combo->Text();
    combo->Items()->Insert(0, "Amos");
  });
  ClickButton(combo);
  ClickEntry(combo, 1);
  EXPECT_EQ(clicked, "change left:Hotbird");
  EXPECT_EQ(combo->Text(), "Hotbird");
}

// A port that another program uses.
TEST_F(BarComboTest, IsLeftThoughTheChoiceRaisesAnError) {
  expectErrors = true;
  combo->OnChange = Do([&](TObject*) {
    if (combo->Text() == "Hotbird") throw Exception("busy");
  });
  combo->OnExit = Do([&](TObject*) { clicked += "left:" + combo->Text(); });
  const std::function<void()> ways[] = {
      [&] { ClickEntry(combo, 1); }, [&] { Press("<down><enter>"); }, [&] { Press("<down><tab>"); },
      [&] {
        Press("Hotbird");
        Click(other);
      }};
  for (const auto& choose : ways) {
    other->SetFocus();
    combo->SetText("Astra");
    clicked.clear();
    ClickButton(combo);
    choose();
    EXPECT_EQ(clicked, "left:Hotbird") << &choose - ways;
  }
}

// Such as a field for a search that keeps its history.
TEST_F(BarComboTest, AHandlerOfItsChangeMayPutTheEntryFirst) {
  combo->OnChange = Do([&](TObject*) {
    const std::string text = combo->Text();
    clicked += text + ";";
    combo->Items()->Delete(combo->Items()->IndexOf(text));
    combo->Items()->Insert(0, text);
    combo->SetItemIndex(0);
  });
  ClickButton(combo);
  ClickEntry(combo, 2);
  combo->SetItemIndex(combo->ItemIndex());
  EXPECT_EQ(clicked, "Eutelsat;");
  EXPECT_EQ(combo->ItemIndex(), 0);
}

TEST_F(BarComboTest, AnEntryThatIsRenamedStaysChosen) {
  combo->SetShowEditor(false);
  combo->SetItemIndex(1);
  for (const char* name : {"Hotbird 13", "Hotbird"}) {
    combo->Items()->Put(1, name);
    EXPECT_EQ(combo->ItemIndex(), 1);
    EXPECT_EQ(combo->CurText(), name);
    combo->FocusControl();
  }
  other->SetFocus();
  EXPECT_EQ(combo->Text(), "Hotbird");
  // What can be typed is nobody else's.
  combo->SetShowEditor(true);
  combo->Items()->Put(1, "Astra 1");
  EXPECT_EQ(combo->Text(), "Hotbird");
}

// What somebody has chosen there meanwhile is his.
TEST_F(BarComboTest, WhatTheProgramChoosesAfterARenameStays) {
  combo->SetShowEditor(false);
  for (const bool isChosenByKeys : {false, true}) {
    combo->SetItemIndex(1);
    combo->FocusControl();
    if (isChosenByKeys) Press("<down>");
    combo->Items()->Put(isChosenByKeys ? 2 : 1, isChosenByKeys ? "Eutelsat 7" : "Hotbird 13");
    combo->SetItemIndex(0);
    other->SetFocus();
    EXPECT_EQ(combo->ItemIndex(), isChosenByKeys ? 2 : 0);
  }
}

// Two customers may have the same name: only the place tells them apart.
TEST_F(BarComboTest, AChosenEntryStaysSoWhereOthersComeAndGoBeforeIt) {
  for (const bool isTypedIn : {false, true}) {
    combo->Items()->SetText("Bert\nMiller\nMiller\nZoe");
    combo->SetItemIndex(2);
    if (isTypedIn) combo->FocusControl();
    combo->Items()->Insert(0, "Anna");
    EXPECT_EQ(combo->ItemIndex(), 3);
    other->SetFocus();
    EXPECT_EQ(combo->ItemIndex(), 3);
    if (isTypedIn) combo->FocusControl();
    combo->Items()->Delete(0);
    combo->Items()->Delete(0);
    other->SetFocus();
    EXPECT_EQ(combo->ItemIndex(), 1);
    // The same ones are read again.
    if (isTypedIn) combo->FocusControl();
    combo->Items()->BeginUpdate();
    combo->Items()->Clear();
    for (const char* name : {"Miller", "Zoe"}) combo->Items()->Add(name);
    combo->Items()->Insert(0, "Miller");
    combo->Items()->EndUpdate();
    other->SetFocus();
    EXPECT_EQ(combo->ItemIndex(), 1);
  }
}

// A timer finds another one while the button is down.
TEST_F(BarComboTest, AClickGetsToItsEntryWhereAnotherComesBefore) {
  ClickButton(combo);
  display().Advance(1000);
  const TRect list = GetWindowRect(combo->GetDropDownWindow());
  MoveTo(TPoint{list.Left + 10, list.Top + 10});
  const std::string first = combo->Items()->Get(0);
  display().PressButton();
  Application()->ProcessMessages();
  combo->Items()->Insert(0, "Amos");
  Release();
  EXPECT_EQ(combo->Text(), first);
  EXPECT_FALSE(ControlOf(combo)->IsDroppedDown());
}

// The press opens the list; a release on an entry takes it.
TEST_F(BarComboTest, IsChosenFromInOnePress) {
  const TRect rect = ScreenRect(ControlOf(combo));
  MoveTo(TPoint{rect.Right - 8, rect.Top + 10});
  display().PressButton();
  Application()->ProcessMessages();
  ASSERT_TRUE(ControlOf(combo)->IsDroppedDown());
  const TRect list = GetWindowRect(combo->GetDropDownWindow());
  MoveTo(TPoint{list.Left + 10, list.Bottom - 10});
  Release();
  EXPECT_EQ(combo->Text(), "Express");
}

// Its handler looks for ports, and keeps the window alive meanwhile.
TEST_F(BarComboTest, AListThatIsClosedBeforeItIsFilledStaysAway) {
  combo->OnDropDown = Do([&](TObject*) {
    display().TypeKey(VK_ESCAPE);
    Application()->ProcessMessages();
  });
  ClickButton(combo);
  EXPECT_FALSE(combo->OpenWindow());
  combo->OnDropDown = {};
  ClickButton(combo);
  EXPECT_TRUE(combo->OpenWindow());
}

TEST_F(BarComboTest, AHandlerMayFillTheListAndChooseInIt) {
  combo->OnDropDown = Do([&](TObject*) {
    combo->Items()->Clear();
    for (const char* port : {"COM1", "COM2"}) combo->Items()->Add(port);
    combo->SetItemIndex(0);
  });
  ClickButton(combo);
  EXPECT_TRUE(ControlOf(combo)->IsDroppedDown());
  ClickEntry(combo, 1);
  EXPECT_EQ(combo->Text(), "COM2");
  EXPECT_FALSE(combo->OpenWindow());
}

TEST_F(BarComboTest, AClickThatSlipsClosesTheListAndChoosesNothing) {
  combo->SetItemIndex(2);
  const TRect rect = ScreenRect(ControlOf(combo));
  ClickAt({rect.Right - 8, rect.Top + 5});
  Drag({rect.Right - 8, rect.Bottom - 3}, {rect.Right - 8, rect.Bottom + 5});
  EXPECT_FALSE(ControlOf(combo)->IsDroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
}

// A hand that trembles has slipped into the list.
TEST_F(BarComboTest, AClickThatSlipsOnlyOpensIt) {
  combo->SetItemIndex(2);
  const TRect rect = ScreenRect(ControlOf(combo));
  const TPoint press{rect.Right - 8, rect.Bottom - 3};
  Drag(press, {press.X, press.Y + 8});
  EXPECT_TRUE(ControlOf(combo)->IsDroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
  ClickAt({press.X, press.Y + 8});
  EXPECT_EQ(combo->ItemIndex(), 0);
}

TEST_F(BarComboTest, ItsButtonOpensAndCloses) {
  ClickButton(combo);
  EXPECT_TRUE(ControlOf(combo)->IsDroppedDown());
  ClickButton(combo);
  EXPECT_FALSE(ControlOf(combo)->IsDroppedDown());
  EXPECT_TRUE(Field(combo)->Focused());
  ClickButton(combo);
  EXPECT_TRUE(ControlOf(combo)->IsDroppedDown());
  ClickAt(Middle(other));
  EXPECT_FALSE(IsWindowVisible(combo->GetDropDownWindow()));
  EXPECT_TRUE(other->Focused());
}

TEST_F(BarComboTest, IsWorkedByKeys) {
  const struct {
    const char* keys;
    int index;
    const char* text;
    bool hasEditor = true;
  } cases[] = {
      {"<down><enter>", 1, "Hotbird"},
      {"<up><enter>", 0, "Astra"},
      {"<down><down><down><down><enter>", 3, "Express"},
      {"<down><esc>", 0, "Astra"},
      {"<%down><down><esc><enter>", 0, "Astra"},
      {"<%down>a(b<enter>", -1, "a(b"},
      {"<down>x<enter>", -1, "x"},
      {"Hotbird<enter>", 1, "Hotbird"},
      {"<%down><down><down><enter>", 2, "Eutelsat"},
      {"<%down><down><%up><enter>", 1, "Hotbird"},
      {"e<enter>", 2, "Eutelsat", false},
      {"ee<enter>", 3, "Express", false},
      {"eee<enter>", 2, "Eutelsat", false},
      {"z<enter>", 0, "Astra", false},
      {"exp<enter>", 3, "Express", false},
      {"a<enter>", 0, "Astra", false},
      {"ast<enter>", 0, "Astra", false},
      {"hz<enter>", 0, "Astra", false},
      {"<end><enter>", 3, "Express", false},
      {"<end><home><enter>", 0, "Astra", false},
      {"<f4><end><enter>", 3, "Express", false},
      {"<f4><end><home><down><enter>", 1, "Hotbird", false},
      {"<end><home>x<enter>", -1, "xAstra"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.keys);
    combo->SetShowEditor(each.hasEditor);
    combo->SetItemIndex(0);
    Click(combo);
    // Without an editor a click opens the list.
    if (!each.hasEditor) Press("<%up>");
    Press(each.keys);
    EXPECT_EQ(combo->Text(), each.text);
    EXPECT_EQ(combo->ItemIndex(), each.index);
    if (bar->Control()->IsActive()) Press("<esc><esc>");
    EXPECT_TRUE(other->Focused());
  }
}

TEST_F(BarComboTest, ATextInOtherCapitalsThanItsEntryIsAnotherText) {
  const struct {
    const char* keys;
    const char* text;
  } cases[] = {
      {"<end> 13<enter>", "hotbird 13"},   {"<^a>Hotbird<enter>", "Hotbird"},
      {"<down><up><enter>", "Hotbird"},    {"<f4><down><up><enter>", "Hotbird"},
      {"<^a>HOTBIRD<up><enter>", "Astra"},
  };
  std::string told;
  combo->OnChange = Do([&](TObject*) { told += combo->Text(); });
  for (const auto& [keys, text] : cases) {
    SCOPED_TRACE(keys);
    combo->SetText("hotbird");
    told = "";
    Click(combo);
    EXPECT_EQ(combo->CurText(), "hotbird");
    Press(keys);
    EXPECT_EQ(combo->Text(), text);
    EXPECT_EQ(told, text);
  }
}

TEST_F(BarComboTest, WhoComesBackBeginsANewWord) {
  combo->SetShowEditor(false);
  for (const char* leaving : {"<enter>", "<tab>", ""}) {
    SCOPED_TRACE(leaving);
    Click(combo);
    Press("h");
    Press(leaving);
    if (!*leaving) ClickAt(Middle(other));
    EXPECT_EQ(combo->Text(), "Hotbird");
    Click(combo);
    Press("a<enter>");
    EXPECT_EQ(combo->Text(), "Astra");
  }
}

// A letter may be a command's key, too, and a handler of keys may hear of it.
TEST_F(BarComboTest, AWordOfLettersIsOneChoice) {
  AddCommand(bar, "Export")->SetShortCut(ShortCut('E', {}));
  combo->SetShowEditor(false);
  struct TOwner : TObject {
    void Hear(TObject*, std::uint16_t&, TShiftState) {}
  };
  const auto owner = MakeOwned<TOwner>();
  combo->OnKeyDown = TKeyEvent::Of<&TOwner::Hear>(owner.get());
  std::string told;
  combo->OnChange = Do([&](TObject*) { told += combo->Text(); });
  combo->FocusControl(true);
  Press("exp<enter>");
  EXPECT_EQ(told, "Express");
  EXPECT_EQ(clicked, "");
}

TEST_F(BarComboTest, TheMouseMayRestOnItElsewhere) {
  combo->GetLink(0)->SetItem(nullptr);
  AddBar("Side", dsLeft)->ItemLinks()->AddItem(combo);
  bar->ItemLinks()->AddItem(combo);
  Application()->ProcessMessages();
  MoveTo(Middle(combo, 0));
  combo->FocusControl(true);
  Press("<%down><down><down>");
  EXPECT_EQ(combo->CurText(), "Hotbird");
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "Hotbird");
}

TEST_F(BarComboTest, AMouseAtRestWhereItsListOpensChoosesNothing) {
  const TRect rect = ScreenRect(ControlOf(combo));
  const TPoint below{rect.Right - 30, rect.Bottom + 50};
  MoveTo(below);
  combo->SetItemIndex(0);
  combo->FocusControl(true);
  Press("<f4>");
  ASSERT_TRUE(PtInRect(GetWindowRect(combo->GetDropDownWindow()), below));
  MoveTo(below);  // the desktop tells where it is
  Press("<down><enter>");
  EXPECT_EQ(combo->Text(), "Hotbird");
}

// As in a form's combo box.
TEST_F(BarComboTest, WhatIsOnlyLitCountsByEnterAndTab) {
  TdxBarButton* save = AddCommand(bar, "Save");
  save->SetShortCut(TextToShortCut("Ctrl+S"));
  const struct {
    const char* how;
    std::function<void()> leave;
    const char* found;
  } cases[] = {
      {"Enter", [&] { Press("<enter>"); }, "Hotbird"},
      {"Tab", [&] { Press("<tab>"); }, "Hotbird"},
      {"the list is closed, then left", [&] { Press("<f4><tab>"); }, "Hotbird"},
      {"it is typed again",
       [&] {
         Press("<end><back>d");
         ClickAt(Middle(other));
       },
       "Hotbird"},
      {"Esc", [&] { Press("<esc>"); }, "Astra"},
      {"a press beside it", [&] { ClickAt(Middle(other)); }, "Astra"},
      {"a command's key", [&] { Press("<^s>"); }, "Astra"},
      {"a command", [&] { Click(save); }, "Astra"},
      {"a window comes by itself", [&] { MakeForm(200, 100)->Show(); }, "Astra"},
  };
  std::string followed;
  combo->OnCurChange = Do([&](TObject*) { followed = combo->CurText(); });
  for (const auto& [how, leave, found] : cases) {
    SCOPED_TRACE(how);
    combo->SetItemIndex(0);
    combo->FocusControl(true);
    Press("<f4><down>");
    leave();
    Application()->ProcessMessages();
    EXPECT_FALSE(IsWindowVisible(combo->GetDropDownWindow()));
    EXPECT_EQ(combo->Text(), found);
    EXPECT_EQ(followed, found);
    other->SetFocus();
    EXPECT_EQ(combo->Text(), found);
  }
}

TEST_F(BarComboTest, WhoOnlyLooksIntoTheListKeepsWhatHeHasTyped) {
  std::string saved;
  TdxBarButton* save = AddCommand(bar, "Save");
  save->SetShortCut(TextToShortCut("Ctrl+S"));
  save->OnClick = Do([&](TObject*) { saved = combo->Text(); });
  combo->FocusControl();
  Press("Sirius<f4><down><^s>");
  EXPECT_EQ(saved, "Sirius");
  Press("<^a>Thor<f4><down><down>");
  ClickAt(Middle(other));
  EXPECT_EQ(combo->Text(), "Thor");
  combo->FocusControl();
  Press("Sirius<f4><down><esc><enter>");
  EXPECT_EQ(combo->Text(), "Sirius");
  combo->FocusControl();
  Press("Thor<f4><esc><esc>");
  EXPECT_EQ(combo->Text(), "Sirius");
  // What was there before is not his.
  combo->FocusControl();
  Press("<f4><down>");
  combo->SetText("Thor");
  ClickAt(Middle(other));
  EXPECT_EQ(combo->Text(), "Thor");
}

// A timer finds another port, or the one that is lit has gone.
TEST_F(BarComboTest, WhatIsOnlyLitIsNotTakenFromAListThatIsFilledAnew) {
  for (const bool isTypedIn : {true, false})
    for (const char* entries : {"Amos\nAstra\nHotbird", "Amos\nAstra"})
      for (const char* keys : {"", "<up><up>", "<esc>"}) {
        SCOPED_TRACE(std::string(entries) + keys);
        combo->SetShowEditor(isTypedIn);
        combo->Items()->SetText("Astra\nHotbird");
        combo->SetItemIndex(0);
        combo->FocusControl();
        Press("<f4><down>");
        combo->Items()->SetText(entries);
        Press(keys);
        ClickAt(Middle(other));
        EXPECT_EQ(combo->ItemIndex(), 1);
      }
}

TEST_F(BarComboTest, WhoFollowsAChoiceByLettersHearsThatItWasDropped) {
  combo->SetShowEditor(false);
  combo->SetItemIndex(0);
  std::string followed;
  combo->OnCurChange = Do([&](TObject*) { followed = combo->CurText(); });
  for (const char* keys : {"<f4>h<esc>", "h<f4><down><esc>"}) {
    combo->FocusControl();
    Press(keys);
    EXPECT_EQ(combo->CurText(), "Astra");
    EXPECT_EQ(followed, "Astra") << keys;
    Press("<esc>");
  }
}

TEST_F(BarComboTest, WhatACommandSetsAfterAChoiceByKeysCounts) {
  std::vector<std::string> entries;
  const auto fill = [&] {
    combo->Items()->Clear();
    for (const std::string& entry : entries) combo->Items()->Add(entry);
  };
  TdxBarButton* reset = AddCommand(bar, "Reset");
  reset->SetShortCut(ShortCut(VK_F9, {}));
  reset->OnClick = Do([&](TObject*) {
    if (!entries.empty()) fill();
    combo->SetItemIndex(0);
  });
  std::string told;
  combo->OnChange = Do([&](TObject*) { told += combo->Text() + " "; });
  for (const char* chooses : {"<down><down>", "eu", "<f4><down><down><f4>"})
    for (const bool fillsAnew : {false, true}) {
      SCOPED_TRACE(chooses);
      combo->SetShowEditor(std::string_view(chooses) != "eu");
      entries = {"Astra", "Hotbird", "Eutelsat"};
      fill();
      combo->SetItemIndex(0);
      combo->FocusControl(true);
      told = "";
      if (fillsAnew)
        entries = {"Thor"};
      else
        entries.clear();
      Press(chooses);
      Press("<f9>");
      Picture(form);
      const std::string now = fillsAnew ? "Thor" : "Astra";
      EXPECT_EQ(combo->CurText(), now);
      other->SetFocus();
      EXPECT_EQ(told, "Eutelsat " + now + " ");
    }
}

TEST_F(BarComboTest, TheListClosesWhenTheProgramShowsAnotherText) {
  combo->SetItemIndex(0);
  combo->FocusControl(true);
  Press("<f4>");
  combo->SetText("Hotbird");
  EXPECT_FALSE(IsWindowVisible(combo->GetDropDownWindow()));
  Press("<f4><down><enter>");
  EXPECT_EQ(combo->Text(), "Eutelsat");
}

TEST_F(BarComboTest, LettersFindEntriesInTheOpenList) {
  ClickButton(combo);
  Press("ex");
  auto* list = Cast<TCustomListBox>(FindControl(combo->GetDropDownWindow()));
  EXPECT_EQ(list->ItemIndex(), -1);
  Press("press");
  EXPECT_EQ(list->ItemIndex(), 3);
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "express");
}

TEST_F(BarComboTest, AnyIFindsAnEntryWhereNoneIsTheSame) {
  const ScopedSystem turkish("tr_TR");
  combo->Items()->Add("Intelsat");
  EXPECT_EQ(combo->FindItemByPrefix("int"), 4);
  combo->Items()->Add("int");
  EXPECT_EQ(combo->FindItemByPrefix("int"), 5);
  EXPECT_EQ(combo->FindItemByPrefix("hot!"), 1);
}

TEST_F(BarComboTest, ReadOnlyItOpensNothing) {
  combo->SetReadOnly(true);
  ClickButton(combo);
  EXPECT_FALSE(ControlOf(combo)->IsDroppedDown());
  Press("<down><%down>x<enter>");
  EXPECT_EQ(combo->Text(), "");
}

TEST_F(BarComboTest, ItsOwnerMeasuresAndDrawsTheEntries) {
  struct TOwner : TObject {
    void Measure(TdxBarCustomCombo*, int index, int& height) { height = 20 + index; }
    void Draw(TdxBarCustomCombo* sender, int index, const TRect& rect, TOwnerDrawState) {
      sender->GetListCanvas()->FillRectWithColor(rect, index < 0 ? clYellow : clRed);
      drawn.insert(index);
    }
    std::set<int> drawn;
  };
  const auto owner = MakeOwned<TOwner>();
  combo->OnMeasureItem = TdxBarMeasureItemEvent::Of<&TOwner::Measure>(owner.get());
  combo->OnDrawItem = TdxBarDrawItemEvent::Of<&TOwner::Draw>(owner.get());
  bar->Control()->Invalidate();
  Picture(form);
  EXPECT_EQ(owner->drawn, (std::set<int>{-1}));
  combo->DropDownCount = 2;
  ClickButton(combo);
  EXPECT_EQ(GetWindowRect(combo->GetDropDownWindow()).Height(), 4 + 20 + 21);
  EXPECT_TRUE(owner->drawn.contains(1));
}

TEST_F(BarComboTest, TheListFollowsItsEntries) {
  combo->OnDropDown = Do([&](TObject*) { combo->Items()->Insert(0, "First"); });
  ClickButton(combo);
  ClickEntry(combo, 0);
  EXPECT_EQ(combo->Text(), "First");
  combo->OnDropDown = {};
  ClickButton(combo);
  combo->Items()->Delete(0);
  ClickEntry(combo, 0);
  EXPECT_EQ(combo->Text(), "Astra");
  combo->Items()->Clear();
  ClickButton(combo);
  EXPECT_GT(GetWindowRect(combo->GetDropDownWindow()).Height(), 10);
  Press("<down><enter>");
  EXPECT_EQ(combo->Text(), "Astra");
}

TEST_F(BarComboTest, TheListOpensWhereThereIsRoom) {
  form->SetTop(GetDesktopWorkArea({}).Bottom - form->Height());
  bar->SetDockingStyle(dsBottom);
  Application()->ProcessMessages();
  ClickButton(combo);
  EXPECT_EQ(GetWindowRect(combo->GetDropDownWindow()).Bottom, ScreenRect(ControlOf(combo)).Top);
}

// As a list of ports is, that a timer fills anew.
TEST_F(BarComboTest, AChoiceThatHasLeftTheFixedListGivesWayToOneThatIsThere) {
  combo->SetShowEditor(false);
  combo->FocusControl();
  Press("H");
  combo->Items()->SetText("COM7\nCOM8");
  combo->SetItemIndex(0);
  ClickAt(Middle(other));
  EXPECT_EQ(combo->Text(), "COM7");
  combo->FocusControl();
  combo->SetCurText("COM9");  // by the program
  ClickAt(Middle(other));
  EXPECT_EQ(combo->Text(), "COM9");
  // Nothing in the list takes its place.
  combo->SetItemIndex(0);
  combo->FocusControl();
  Press("<down>");
  combo->Items()->Clear();
  ClickAt(Middle(other));
  EXPECT_EQ(combo->Text(), "COM8");
}

}  // namespace
