#include "BarLookups.h"
#include "Clipboard.h"
#include "EditMessages.h"
#include "FieldsTest.h"
#include "Input.h"
#include "MessageBox.h"
#include "MessageLoop.h"
#include "Numbers.h"
#include "TButton.h"
#include "TLabel.h"
#include "TMainMenu.h"
#include "Text.h"

namespace {

class BarEditTest : public FieldsTest {};

TEST_F(BarEditTest, IsTypedIntoUntilAKeyOrTheMouseEndsIt) {
  const struct {
    const char* keys;
    const char* text;
  } cases[] = {{"<enter>", "Hotbird"}, {"<esc>", "Astra"}, {"<tab>", "Hotbird"}, {"", "Hotbird"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.keys);
    edit->SetText("Astra");
    Click(edit);
    EXPECT_TRUE(Field(edit)->Focused());
    Press("Hotbird");
    EXPECT_EQ(edit->Text(), "Astra");
    EXPECT_EQ(edit->CurText(), "Hotbird");
    Press(each.keys);
    if (!*each.keys) ClickAt(Middle(other));
    EXPECT_EQ(edit->Text(), each.text);
    EXPECT_FALSE(Field(edit)->Focused());
    EXPECT_EQ(Field(combo)->Focused(), std::string(each.keys) == "<tab>");
    // The last one leads away from the bar.
    if (Field(combo)->Focused()) Press("<tab>");
    EXPECT_FALSE(bar->Control()->IsActive());
    EXPECT_TRUE(other->Focused());
  }
  Press("x");
  EXPECT_EQ(other->Text(), "x");
}

// Its text may decide which fields stand beside it.
TEST_F(BarEditTest, TabGoesByWhatTheProgramAnswers) {
  auto* note = Add<TdxBarEdit>(bar, "Note");
  note->SetVisible(ivNever);
  edit->OnChange = Do([&](TObject*) {
    combo->SetVisible(ivNever);
    note->SetVisible(ivAlways);
  });
  Click(edit);
  Press("x<tab>Ann");
  EXPECT_EQ(note->CurText(), "Ann");
  edit->OnChange = Do([&](TObject*) { other->SetFocus(); });
  Click(edit);
  Press("y<tab>");
  EXPECT_TRUE(other->Focused());
  // Also where the field goes by that, or stands elsewhere.
  const std::function<void()> deeds[] = {[&] { bar->SetDockingStyle(dsBottom); },
                                         [&] { edit->SetVisible(ivNever); }};
  for (const auto& deed : deeds) {
    edit->OnChange = Do([&](TObject*) { deed(); });
    note->SetText("");
    Click(edit);
    Press("z<tab>Ben");
    EXPECT_EQ(note->CurText(), "Ben");
    Press("<esc>");
    edit->SetText("");
  }
}

// To the list of what was found, say, while "Clear" appears on the toolbar.
TEST_F(BarEditTest, TabLeavesAProgramThatLeadsElsewhereAlone) {
  auto* clear = Add(bar, "Clear");
  const std::function<void()> deeds[] = {[&] { clear->SetVisible(ivNever); },
                                         [&] { edit->SetVisible(ivNever); },
                                         [&] { bar->SetDockingStyle(dsBottom); }};
  for (const auto& deed : deeds)
    for (const bool leadsFirst : {true, false}) {
      edit->OnChange = Do([&](TObject*) {
        if (leadsFirst) other->SetFocus();
        deed();
        if (!leadsFirst) other->SetFocus();
      });
      Click(edit);
      Press("x<tab>");
      EXPECT_TRUE(other->Focused());
      edit->OnChange = {};
      edit->SetText("");
      for (TdxBarItem* item : std::initializer_list<TdxBarItem*>{edit, clear})
        item->SetVisible(ivAlways);
      bar->SetDockingStyle(dsTop);
      Application()->ProcessMessages();
    }
}

TEST_F(BarEditTest, TabLeavesTheKeyboardToAWindowThatItsTextOpens) {
  auto* const found = New<TForm>(form);
  auto* const list = New<TEdit>(found);
  list->SetParent(found);
  TdxBar* const full = AddBar("Full");
  for (int i = 0; i < 30; ++i) AddCommand(full, "Command");
  auto* const behindTheMark = Add<TdxBarEdit>(full, "Town");
  Application()->ProcessMessages();
  for (TdxBarEdit* field : {edit, behindTheMark}) {
    field->OnChange = Do([&](TObject*) { found->Show(); });
    field->FocusControl();
    Press("x<tab>y");
    EXPECT_EQ(list->Text(), "y");
    list->SetText("");
    found->Hide();
  }
}

// As "always on top" does. The next letters went behind the text just entered.
TEST_F(BarEditTest, TabLeadsOnWhereItsTextHasTheFormMadeAnew) {
  TdxBar* const floating = AddBar("Floating", dsNone);
  auto* const zoom = Add<TdxBarEdit>(floating, "Zoom");
  auto* const next = Add<TdxBarEdit>(floating, "Next");
  Application()->ProcessMessages();
  zoom->OnChange = Do([&](TObject*) { form->SetFormStyle(fsStayOnTop); });
  zoom->FocusControl();
  Press("a<tab>x<enter>");
  EXPECT_EQ(zoom->Text() + " " + next->Text(), "a x");
}

TEST_F(BarEditTest, OneThatCannotBeSelectedLeavesTheKeyboardWhereItIs) {
  edit->Selectable = false;
  Click(edit);
  EXPECT_FALSE(Field(edit)->Focused());
  Press("x");
  EXPECT_EQ(other->Text(), "x");
}

TEST_F(BarEditTest, WhoFollowsWhatIsTypedHearsThatItWasDropped) {
  std::string followed;
  edit->OnCurChange = Do([&](TObject*) { followed = edit->CurText(); });
  Click(edit);
  Press("<^a>Hot");
  EXPECT_EQ(followed, "Hot");
  Press("<esc>");
  EXPECT_EQ(followed, "Astra");
}

// As a button "Clear filter" does, which people press from anywhere.
TEST_F(BarEditTest, WhoFollowsWhatIsTypedHearsOfAnotherText) {
  std::string followed;
  int times = 0;
  edit->OnCurChange = Do([&](TObject*) {
    followed = edit->CurText();
    ++times;
  });
  for (const bool isTypedIn : {true, false}) {
    isTypedIn ? Click(edit) : other->SetFocus();
    edit->SetCurText("Hot");
    EXPECT_EQ(followed, "Hot");
    times = 0;
    edit->SetCurText("");
    EXPECT_EQ(followed, "");
    edit->SetCurText("");
    EXPECT_EQ(times, 1) << isTypedIn;
  }
}

// Each rounds, and would change what is being typed in the other.
TEST_F(BarEditTest, TwoCanFollowEachOther) {
  const auto follow = [this](TdxBarWindowItem* from, TdxBarWindowItem* to, double factor) {
    from->OnCurChange = Do([from, to, factor](TObject*) {
      to->SetText(IntToStr(static_cast<int>(StrToIntDef(from->CurText(), 0) * factor + 0.5)));
    });
  };
  follow(edit, combo, 0.75);
  follow(combo, edit, 1 / 0.75);
  Click(edit);
  Press("<^a>642<enter>");
  EXPECT_EQ(edit->Text() + " x " + combo->Text(), "642 x 482");
  Click(combo);
  Press("<^a>301<enter>");
  EXPECT_EQ(edit->Text() + " x " + combo->Text(), "401 x 301");
}

TEST_F(BarEditTest, EscapeLeadsBackToWhereItCameFrom) {
  TdxBar* menu = AddBar("Menu");
  menu->SetIsMainMenu(true);
  auto* find = Add<TdxBarEdit>(menu, "Find");
  Application()->ProcessMessages();
  Click(edit);
  Press("<esc>x");
  EXPECT_EQ(other->Text(), "x") << "from the form";
  edit->SetCaption("&Satellite");
  edit->SetShowCaption(true);
  Press("<%s>Hot<esc><back>x");
  EXPECT_EQ(other->Text(), "x") << "by its letter, too";
  Press("<f10>Hot");
  EXPECT_EQ(find->CurText(), "Hot") << "the keys that reach a field are typed into it";
  Press("<esc>");
  EXPECT_TRUE(menu->Control()->IsActive()) << "from the bar";
  Press("<esc>y");
  EXPECT_EQ(other->Text(), "xy");
}

// It took what was typed elsewhere, in the place of its own text.
TEST_F(BarEditTest, OneThatItsLetterHasReachedIsLeftLikeAnyOther) {
  edit->SetCaption("&Name");
  edit->SetShowCaption(true);
  TdxBarButton* const next = AddCommand(bar, "Next");
  next->SetShortCut(VK_F5);
  next->OnClick = Do([&](TObject*) { combo->FocusControl(); });
  Press("<%n>Bob<f5>Bonn");
  EXPECT_EQ(edit->Text(), "Bob");
  EXPECT_EQ(combo->CurText(), "Bonn");
  Press("<%n>Anna<tab>Ulm");
  EXPECT_EQ(edit->Text(), "Anna");
  EXPECT_EQ(combo->CurText(), "Ulm");
  Press("<esc>x");
  EXPECT_EQ(other->Text(), "x");
}

TEST_F(BarEditTest, GoesOnWhenItsProgramComesBack) {
  for (const bool isMinimized : {false, true})
    for (TdxBarEdit* item : std::initializer_list<TdxBarEdit*>{edit, combo}) {
      Click(item);
      Press("<^a>x");
      if (isMinimized) form->SetWindowState(wsMinimized);
      display().LeaveProgram();
      Application()->ProcessMessages();
      EXPECT_FALSE(GetForegroundWindow());
      form->SetWindowState(wsNormal);
      display().ClickFrame(1);
      Application()->ProcessMessages();
      Press("y");
      EXPECT_EQ(item->CurText(), "xy");
      display().LeaveProgram();
      Application()->ProcessMessages();
      ClickAt(Middle(other));
      Press("z");
      EXPECT_EQ(item->CurText(), "xy");
    }
  EXPECT_EQ(other->Text(), "zzzz") << "by a click into it";
}

TEST_F(BarEditTest, GoesOnOnAFloatingBarWhenTheWindowIsUpAgain) {
  bar->SetFloatLeft(600);
  bar->SetFloatTop(300);
  bar->SetDockingStyle(dsNone);
  Application()->ProcessMessages();
  Click(edit);
  Press("<^a>x");
  form->SetWindowState(wsMinimized);
  display().LeaveProgram();
  Application()->ProcessMessages();
  form->SetWindowState(wsNormal);
  display().ClickFrame(1);
  Application()->ProcessMessages();
  Press("y");
  EXPECT_EQ(edit->CurText(), "xy");
}

// Nobody has left the field: it is as it was when the other window is gone, or is left again.
TEST_F(BarEditTest, GoesOnWhenAWindowHasComeByItself) {
  std::string told;
  const auto remind = [&] {
    auto* reminder = New<TForm>(&TForm::CreateNew, form);
    reminder->SetBounds(600, 300, 200, 100);
    reminder->Show();
    form->SetFocus();
  };
  const auto ask = [&] {
    display().WhenIdle([&] {
      EXPECT_EQ(told, "") << "half a text";
      display().Advance(500);  // he reads it first
      Press("<enter>");
    });
    ShowMessage("Time for a break");
    EXPECT_EQ(told, "");
  };
  for (const TdxBarDockingStyle place : {dsTop, dsNone}) {
    bar->SetDockingStyle(place);
    Application()->ProcessMessages();
    for (const auto& come : std::initializer_list<std::function<void()>>{remind, ask})
      for (TdxBarEdit* item : std::initializer_list<TdxBarEdit*>{edit, combo}) {
        item->SetText("Astra");
        item->OnChange = Do([&](TObject*) { told = item->Text(); });
        Click(item);
        Press("<^a>zoom<left><+left>");
        told = "";
        come();
        Application()->ProcessMessages();
        Press("r");
        EXPECT_EQ(item->CurText(), "zorm");
        Press("<enter>");
        EXPECT_EQ(told, "zorm");
      }
  }
  EXPECT_EQ(other->Text(), "");
}

// Its bar makes its controls anew meanwhile.
TEST_F(BarEditTest, GoesOnWhenItsBarChangesBehindAQuestion) {
  auto* button = AddCommand(bar, "Go");
  Click(edit);
  Press("<^a>zoom<left>");
  display().WhenIdle([&] {
    button->SetVisible(ivNever);
    bar->ItemLinks()->AddItem(button);
    Application()->ProcessMessages();
    display().Advance(500);  // he reads it first
    Press("<enter>");
  });
  ShowMessage("Time for a break");
  Press("r<enter>");
  EXPECT_EQ(edit->Text(), "zoorm");
}

// By a dialog that closes, say.
TEST_F(BarEditTest, IsHeardWhenTheProgramLeavesItBehindAQuestion) {
  const std::function<void()> ways[] = {[&] { other->SetFocus(); },
                                        [&] { combo->FocusControl(true); },
                                        [&] { edit->SetEnabled(false); }};
  for (const auto& leave : ways) {
    edit->SetText("Astra");
    Click(edit);
    Press("<^a>zoom");
    display().WhenIdle([&] {
      leave();
      display().Advance(500);  // he reads it first
      Press("<enter>");
    });
    ShowMessage("Time for a break");
    Press("y");
    EXPECT_EQ(edit->Text(), "zoom");
  }
  EXPECT_EQ(other->Text() + combo->CurText(), "yyy");
}

TEST_F(BarEditTest, IsHeardWhenTheSessionEndsBehindAQuestion) {
  Click(edit);
  Press("<^a>zoom");
  display().WhenIdle([&] {
    EXPECT_EQ(edit->Text(), "Astra");
    form->EndSession();
    EXPECT_EQ(edit->Text(), "zoom");
    display().Advance(500);  // he reads it first
    Press("<enter>");
  });
  ShowMessage("Time for a break");
}

// All of it was selected: the next letter takes its place.
TEST_F(BarEditTest, IsInterruptedBeforeItsNewText) {
  for (TdxBarEdit* item : std::initializer_list<TdxBarEdit*>{edit, combo}) {
    item->SetText("Astra");
    Click(item);
    Press("<^a>");
    display().LeaveProgram();
    Application()->ProcessMessages();
    display().ClickFrame(1);
    Application()->ProcessMessages();
    Press("x<enter>");
    EXPECT_EQ(item->Text(), "x");
  }
}

// Alt is the menu's, here too; what follows it does not land in the text.
TEST_F(BarEditTest, MenusComeInBetween) {
  TdxBar* menuBar = AddBar("Menu");
  menuBar->SetIsMainMenu(true);
  auto* menu = Add<TdxBarSubItem>(menuBar, "&File");
  int clicks = 0;
  Add(menu, "&New")->OnClick = Do([&](TObject*) { ++clicks; });
  Application()->ProcessMessages();
  for (const char* keys : {"x<%F>n", "x<alt>fn"}) {
    SCOPED_TRACE(keys);
    clicks = 0;
    other->SetFocus();
    edit->SetText("");
    Click(edit);
    Press(keys);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(edit->Text(), "x") << "which the command found";
    Press("y");
    EXPECT_EQ(edit->CurText(), "xy") << "nobody has chosen another place";
  }
}

// A page that is a form of its own.
TEST_F(BarEditTest, AFormInAnotherOneCanBeginThere) {
  auto* window = New<TForm>(Application());
  window->SetBounds(0, 0, 600, 500);
  window->Show();
  form->Hide();
  form->SetParent(window);
  form->OnShow = Do([&](TObject*) { edit->FocusControl(); });
  form->Show();
  Application()->ProcessMessages();
  Press("Badr<enter>");
  EXPECT_EQ(edit->Text(), "Badr");
}

TEST_F(BarEditTest, TheProgramCanPutTheKeyboardThere) {
  edit->FocusControl();
  Press("x");
  EXPECT_EQ(edit->CurText(), "x");
  ClickAt(Middle(other));
  EXPECT_EQ(edit->Text(), "x");
  EXPECT_TRUE(other->Focused());
}

TEST_F(BarEditTest, TheMouseSelectsText) {
  edit->SetText("Astra Hotbird");
  Click(edit);
  const TRect rect = ScreenRect(ControlOf(edit));
  const int y = (rect.Top + rect.Bottom) / 2;
  Drag({rect.Left + 2, y}, {rect.Right - 2, y});
  Press("x<enter>");
  EXPECT_EQ(edit->Text(), "x");
  // The first press brings the window up, which has only the second.
  edit->SetText("Astra Hotbird");
  display().DoubleClick({rect.Left + 10, y});
  Press("x<enter>");
  EXPECT_EQ(edit->Text(), "x Hotbird");
  // Who uses a key in between only places the caret.
  display().MoveMouse({rect.Left + 2, y});
  for (const auto& [first, text] : {std::pair{"ab", "cab"}, {"<end>", "ccab"}}) {
    for (const char* keys : {first, "c"}) {
      display().PressButton();
      display().ReleaseButton();
      Application()->ProcessMessages();
      Press(keys);
    }
    Press("<enter>");
    EXPECT_EQ(edit->Text(), text);
  }
}

TEST_F(BarEditTest, KeepsLongTextsAndTheFirstOfSeveralLines) {
  const std::string text(1000, 'a');
  Click(edit);
  SetClipboardText(text + "\r\nunseen");
  Press("<^v>b<enter>");
  EXPECT_EQ(edit->Text(), text + "b");

  edit->SetText("one\r\ntwo");
  Click(edit);
  Press("<enter>");
  EXPECT_EQ(edit->Text(), "one\r\ntwo");
}

TEST_F(BarEditTest, TakesOnlyWhatItMay) {
  edit->SetMaxLength(3);
  Click(edit);
  Press("abcdef<enter>");
  EXPECT_EQ(edit->Text(), "abc");
  edit->SetReadOnly(true);
  Click(edit);
  EXPECT_TRUE(Field(edit)->Focused());
  Press("x<enter>");
  EXPECT_EQ(edit->Text(), "abc");
  edit->SetEnabled(false);
  Click(edit);
  EXPECT_FALSE(Field(edit)->Focused());
}

TEST_F(BarEditTest, WhoTypesGoesOnInWhatHandlersMakeOfHisText) {
  TdxBarButton* today = AddCommand(bar, "Today");
  today->OnClick = Do([&](TObject*) { edit->SetCurText(edit->CurText() + " 3 May"); });
  edit->OnCurChange = Do([&](TObject*) { edit->SetCurText(AnsiUpperCase(edit->CurText())); });
  Click(edit);
  Press("<^a>xyz");
  Click(today);
  Press("!<enter>");
  EXPECT_EQ(edit->Text(), "XYZ 3 MAY!");
}

TEST_F(BarEditTest, AKeyThatAHandlerUsesTypesNothing) {
  struct TOwner : TObject {
    void Hear(TObject*, std::uint16_t& key, TShiftState) {
      if (key == 'N') key = 0;
    }
  };
  const auto owner = MakeOwned<TOwner>();
  edit->OnKeyDown = TKeyEvent::Of<&TOwner::Hear>(owner.get());
  Click(edit);
  Press("<^a>anb<enter>");
  EXPECT_EQ(edit->Text(), "ab");
}

TEST_F(BarEditTest, AKeyMayClearWhatIsTyped) {
  struct TOwner : TObject {
    void Hear(TObject* sender, std::uint16_t& key, TShiftState) {
      auto* const field = static_cast<TdxBarWindowItem*>(sender);
      if (key == 'Q') field->SetCurText(field->CurText());
      if (key == VK_ESCAPE) field->SetText("");
      if (key == 'Q' || key == VK_ESCAPE) key = 0;
    }
  };
  const auto owner = MakeOwned<TOwner>();
  std::string found;
  for (TdxBarWindowItem* field : std::initializer_list<TdxBarWindowItem*>{edit, combo}) {
    field->OnKeyDown = TKeyEvent::Of<&TOwner::Hear>(owner.get());
    field->OnCurChange = Do([&, field](TObject*) { found = field->CurText(); });
    for (const char* before : {"Astra", ""}) {
      field->SetText(before);
      Click(field);
      Press("<^a>zooq");
      EXPECT_EQ(found, "zoo");
      Press("<esc>");
      EXPECT_EQ(field->CurText() + found, "") << before;
      Press("x<tab>");
      EXPECT_EQ(field->Text(), "x") << before;
    }
  }
}

TEST_F(BarEditTest, FollowsItsLimitsWhileSomebodyTypes) {
  Click(edit);
  Press("<^a>ab");
  edit->SetReadOnly(true);
  Press("c");
  edit->SetReadOnly(false);
  edit->SetMaxLength(3);
  Press("de<enter>");
  EXPECT_EQ(edit->Text(), "abd");
}

// Not half of it, as behind a question that comes by itself.
TEST_F(BarEditTest, WhatItsKeysStartFindsTheText) {
  struct TDialog : TObject {
    void Open(TObject*, std::uint16_t& key, TShiftState) {
      if (key == VK_F2 || key == VK_RETURN) found += edit->Text() + " ";
    }
    TdxBarEdit* edit;
    std::string found;
  };
  const auto dialog = MakeOwned<TDialog>();
  dialog->edit = edit;
  edit->OnKeyDown = TKeyEvent::Of<&TDialog::Open>(dialog.get());
  Click(edit);
  Press("<^a>zoo<f2>m<left><enter>");
  EXPECT_EQ(dialog->found, "zoo zoom ");
}

TEST_F(BarEditTest, DisablingEndsTheTyping) {
  Click(edit);
  Press("x");
  edit->SetEnabled(false);
  EXPECT_EQ(edit->Text(), "x");
  EXPECT_TRUE(other->Focused());
}

// Its program has said that it can't be, and leads back: nothing is stored, whoever asks.
TEST_F(BarEditTest, WhoIsLedBackByWhatHeTypedHasRunNoCommand) {
  auto* const save = New<TButton>(form);
  save->SetBounds(150, 250, 75, 25);
  save->SetParent(form);
  save->OnClick = Do([&](TObject*) { clicked += "button"; });
  AddCommand(bar, "&Save")->SetShortCut(VK_F5);
  edit->OnChange = Do([&](TObject*) {
    if (edit->Text() == "-5") edit->FocusControl();
  });
  const std::function<void()> ways[] = {[&] { Press("<f5>"); }, [&] { Press("<%s>"); },
                                        [&] { Click(save); }};
  for (const auto& run : ways) {
    edit->SetText("1");
    Click(edit);
    Press("<^a>-5");
    run();
    EXPECT_EQ(clicked, "");
    Press("7");
    EXPECT_EQ(edit->CurText(), "7");
    Press("<enter>");
  }
}

// As while the customer that was typed is read.
TEST_F(BarEditTest, LeadsBackToAFieldThatWasGreyMeanwhile) {
  edit->OnChange = Do([&](TObject*) {
    other->SetEnabled(false);
    other->SetEnabled(true);
  });
  Click(edit);
  Press("x<enter>y");
  EXPECT_EQ(other->Text(), "y");
}

// Somebody may work there meanwhile: the arrows for a list went on in a number here.
TEST_F(BarEditTest, HasTheKeyboardBackUnlessItIsUsedElsewhere) {
  auto* menu = New<TMainMenu>(form);
  auto* file = New<TMenuItem>(menu);
  file->SetCaption("&File");
  menu->Items()->Add(file);
  for (const char* caption : {"&New", "&Open"}) {
    auto* command = New<TMenuItem>(menu);
    command->SetCaption(caption);
    file->Add(command);
  }
  form->SetMenu(menu);
  const struct {
    const char* keys;
    bool isUse;
  } cases[] = {
      {"", false},      {"<f5>", false},  {"<%f>n", false}, {"<f10><down><down><enter>", false},
      {"x", true},      {"<down>", true}, {"<pgdn>", true}, {"<del>", true},
      {"<^home>", true}};
  for (const auto& [keys, isUse] : cases) {
    Click(edit);
    Press("x");
    edit->SetEnabled(false);
    EXPECT_TRUE(other->Focused());
    Press(keys);
    edit->SetEnabled(true);
    EXPECT_EQ(other->Focused(), isUse) << keys;
    other->SetFocus();
  }
}

// A text from the program shows at once, unless somebody is typing another one.
TEST_F(BarEditTest, FollowsTheProgram) {
  Click(edit);
  edit->SetText("Hotbird");
  EXPECT_EQ(edit->CurText(), "Hotbird");
  Press("x");
  edit->SetText("Eutelsat");
  EXPECT_EQ(edit->CurText(), "x");
  Press("<enter>");
  EXPECT_EQ(edit->Text(), "x");
  Click(edit);
  edit->SetCurText("From the program");
  Press("<enter>");
  EXPECT_EQ(edit->Text(), "From the program");
}

// "Connect" switches it off, "Disconnect" on again: with each caption the bar is laid out anew.
TEST_F(BarEditTest, IsOnAndOffWithItsItemWhereItsBarChanges) {
  auto* connect = Add(bar, "Connect");
  const auto disable = [&] { edit->SetEnabled(false); };
  const auto enable = [&] { edit->SetEnabled(true); };
  const auto disconnect = [&] {
    connect->SetCaption(connect->Caption() + ".");
    enable();
  };
  const auto hide = [&] { edit->SetVisible(ivNever); };
  const auto show = [&] { edit->SetVisible(ivAlways); };
  const std::vector<std::function<void()>> cases[] = {
      {disable, disconnect}, {disable, hide, enable, show}, {hide, disable, show}};
  for (const auto& steps : cases)
    for (const bool isThere : {false, true}) {
      SCOPED_TRACE(testing::Message() << &steps - cases << isThere);
      enable();
      Click(edit);
      Press("<^a>Astra");
      if (!isThere) Click(other);
      for (const auto& step : steps) {
        step();
        Application()->ProcessMessages();
      }
      Click(edit);
      Press("<^a>Hotbird<enter>");
      EXPECT_EQ(edit->Text(), edit->Enabled() ? "Hotbird" : "Astra");
    }
}

// A handler keeps to limits: 1 is too few on the way to 12, and 100 too many.
TEST_F(BarEditTest, TheFormerTextTypedAgainCounts) {
  for (TdxBarWindowItem* field : std::initializer_list<TdxBarWindowItem*>{edit, combo}) {
    field->SetText("12");
    field->OnCurChange = Do([=](TObject*) {
      const int size = StrToIntDef(field->CurText(), 0);
      if (size < 10 || size > 72) field->SetText(size < 10 ? "10" : "72");
    });
    for (const char* keys : {"<^a>12<enter>", "<^a>100<^a>12<tab>"}) {
      Click(field);
      Press(keys);
      EXPECT_EQ(field->Text(), "12") << keys;
    }
  }
}

// The bar lays itself out anew for each letter.
TEST_F(BarEditTest, StaysWhileItsBarChanges) {
  auto* button = Add(bar, "0");
  edit->OnCurChange =
      Do([&](TObject*) { button->SetCaption(std::to_string(edit->CurText().size())); });
  Click(edit);
  Press("abc");
  EXPECT_EQ(button->Caption(), "3");
  EXPECT_TRUE(Field(edit)->Focused());
  Press("<enter>");
  EXPECT_EQ(edit->Text(), "abc");
  // Hidden, it is gone.
  Click(edit);
  Press("d");
  edit->SetVisible(ivNever);
  EXPECT_TRUE(other->Focused());
  EXPECT_EQ(edit->Text(), "d");
}

TEST_F(BarEditTest, LooksTheSameWithAndWithoutTheKeyboard) {
  edit->SetText("Agjy Agjy Agjy");
  const TRect rect = ControlOf(edit)->Bounds();
  const auto text = [&] {
    MoveTo(TPoint{1, 1});
    const PixelImage picture = Picture(bar->Control());
    std::vector<std::uint32_t> pixels;
    for (int y = rect.Top + 3; y < rect.Bottom - 3; ++y)
      pixels.insert(pixels.end(), picture.Row(y) + rect.Left + 3, picture.Row(y) + rect.Left + 40);
    return pixels;
  };
  const auto idle = text();
  Click(edit);
  Press("<end>");
  EXPECT_EQ(text(), idle);
}

TEST_F(BarEditTest, IsSizedByEitherBorder) {
  edit->SetShowCaption(true);
  Application()->ProcessMessages();
  const auto size = [&](bool right, int by, bool apply = true) {
    const TRect rect = Field(edit)->Bounds();
    const TPoint from{right ? rect.Right - 1 : rect.Left + 1, rect.Top + 5};
    Field(edit)->BeginSizing(from);
    Field(edit)->Sizing({(right ? rect.Right : rect.Left) + by, rect.Top + 5});
    Field(edit)->EndSizing(apply);
    Application()->ProcessMessages();
    return edit->GetLink(0)->Width();
  };
  EXPECT_EQ(size(true, 30), 130);
  EXPECT_EQ(size(false, 10), 120);
  EXPECT_EQ(size(true, 50, false), 120);
  EXPECT_EQ(size(true, -500), Field(edit)->GetMinEditWidth());
}

TEST_F(BarEditTest, WorksInAMenu) {
  TdxBar* menuBar = AddBar("Menu");
  auto* menu = Add<TdxBarSubItem>(menuBar, "&File");
  Add(menu, "&New");
  auto* find = Add<TdxBarEdit>(menu, "&Find");
  auto* choose = AddCombo(menu);
  Application()->ProcessMessages();
  Click(menu);
  Click(find);
  ASSERT_TRUE(Field(find)->Focused());
  Press("new<enter>");
  EXPECT_EQ(find->Text(), "new");
  EXPECT_FALSE(GetActiveBarControl());
  EXPECT_TRUE(other->Focused());

  Click(menu);
  ClickButton(choose);
  ASSERT_TRUE(ControlOf(choose)->IsDroppedDown());
  ClickEntry(choose, 2);
  EXPECT_EQ(choose->Text(), "Eutelsat");
  EXPECT_FALSE(GetActiveBarControl());

  // Before the menu beside it has closed by itself.
  auto* more = Add<TdxBarSubItem>(menu, "&More");
  AddCommand(more, "&Delete");
  Click(menu);
  Click(more);
  Click(find);
  Press("delete<enter>");
  EXPECT_EQ(find->Text() + clicked, "delete");
}

TEST_F(BarEditTest, IsAButtonOnABarAtTheSide) {
  TdxBar* side = AddBar("Side", dsLeft);
  auto* item = Add<TdxBarEdit>(side, "Name");
  int clicks = 0;
  item->OnClick = Do([&](TObject*) { ++clicks; });
  Application()->ProcessMessages();
  Click(item);
  EXPECT_EQ(clicks, 1);
  side->SetRotateWhenVertical(false);
  Application()->ProcessMessages();
  Picture(form);
  Click(item);
  Press("x<enter>");
  EXPECT_EQ(item->Text(), "x");
}

// As Ctrl+F does, or a click on the button.
TEST_F(BarEditTest, OpensBesideItsButtonOnABarAtTheSide) {
  auto* find = Add<TdxBarEdit>(AddBar("Side", dsLeft), "Find");
  Application()->ProcessMessages();
  const std::function<void()> ways[] = {[&] { find->FocusControl(); }, [&] { Click(find); }};
  for (const auto& open : ways)
    for (const char* key : {"<enter>", "<tab>", "<esc>"}) {
      find->SetText("");
      other->SetText("");
      open();
      Press("Astra");
      Press(key);
      Press("x");
      EXPECT_EQ(find->Text(), std::string_view(key) == "<esc>" ? "" : "Astra") << key;
      EXPECT_EQ(other->Text(), "x") << key;
    }
}

TEST_F(BarEditTest, ACommandThatLeadsToItAgainBeginsAnotherText) {
  auto* find = AddCommand(bar, "Find");
  find->SetShortCut(VK_F3);
  for (TdxBarWindowItem* field : std::initializer_list<TdxBarWindowItem*>{edit, combo}) {
    find->OnClick = Do([=](TObject*) { field->FocusControl(); });
    Press("<f3>Astra<f3>Hotbird");
    EXPECT_EQ(field->CurText(), "Hotbird");
    // While somebody types he goes on, whatever comes of it.
    field->OnCurChange = find->OnClick;
    Press("<f3>Eutelsat");
    EXPECT_EQ(field->CurText(), "Eutelsat");
    Press("<f3>Eutelsat 7<back>9");
    EXPECT_EQ(field->CurText(), "Eutelsat 9");
    field->OnCurChange = {};
    find->OnClick = Do([=](TObject*) {
      field->SetText(field->Text() + "!");
      field->FocusControl();
    });
    Press("<f3>E");
    EXPECT_EQ(field->CurText(), "Eutelsat 9!E");
    // What OnChange makes of it is told, too.
    field->OnChange = Do([=](TObject*) { field->SetText("SIRIUS"); });
    find->OnClick = Do([=](TObject*) { field->FocusControl(); });
    Press("<f3>Thor");
    EXPECT_EQ(field->CurText(), "Thor");
    // As a timer does that keeps the keyboard there.
    Press("<f3><end>");
    field->FocusControl();
    Press("!");
    EXPECT_EQ(field->CurText(), "SIRIUS!");
    // Also after another command.
    field->OnChange = find->OnClick = {};
    Press("<f3>");
    field->FocusControl();
    Press("!");
    EXPECT_EQ(field->CurText(), "SIRIUS!!");
  }
}

// The first one stayed open, and took what was typed after the second.
TEST_F(BarEditTest, OneAtTheSideLeadsOnToTheNext) {
  TdxBar* side = AddBar("Side", dsLeft);
  auto* find = Add<TdxBarEdit>(side, "Find");
  auto* replace = Add<TdxBarEdit>(side, "Replace");
  Application()->ProcessMessages();
  const TNotifyEvent ways[] = {{}, Do([&](TObject*) { replace->FocusControl(); })};
  for (const TNotifyEvent& onChange : ways) {
    for (TdxBarEdit* field : {find, replace}) field->SetText("");
    other->SetText("");
    find->OnChange = onChange;
    find->FocusControl();
    Press("Astra");
    replace->FocusControl();
    Press("Hotbird<enter>x");
    EXPECT_EQ(find->Text(), "Astra");
    EXPECT_EQ(replace->Text(), "Hotbird");
    EXPECT_EQ(other->Text(), "x");
  }
}

// "Save", say, which is grey until there is something to be saved.
TEST_F(BarEditTest, AKeyRunsTheCommandThatTheEntryEnables) {
  TdxBarButton* const save = AddCommand(bar, "Save");
  save->SetShortCut(ShortCut('S', {ssCtrl}));
  auto* const plain = New<TMenuItem>(form);
  plain->SetShortCut(VK_F9);
  plain->OnClick = Do([this](TObject*) { clicked += " plain"; });
  auto* const menu = New<TMainMenu>(form);
  menu->Items()->Add(plain);
  form->SetMenu(menu);
  const auto enable = [&](bool value) {
    save->SetEnabled(value);
    plain->SetEnabled(value);
  };
  edit->OnChange = Do([&](TObject*) { enable(true); });
  for (const char* keys : {"a<^s>", "b<f9>"}) {
    enable(false);
    edit->FocusControl();
    Press(keys);
  }
  EXPECT_EQ(clicked, "Save plain");
}

TEST_F(BarEditTest, AClickRunsTheCommandThatTheEntryEnables) {
  TdxBarButton* const save = AddCommand(bar, "Save");
  save->SetEnabled(false);
  edit->OnChange = Do([&](TObject*) { save->SetEnabled(true); });
  Click(save);
  EXPECT_EQ(clicked, "");
  edit->FocusControl();
  Press("a");
  Click(save);
  EXPECT_EQ(clicked, "Save");
}

// Not to another toolbar's field, where he was before.
TEST_F(BarEditTest, OneAtTheSideLeadsBackToTheForm) {
  auto* find = Add<TdxBarEdit>(AddBar("Side", dsLeft), "Find");
  Application()->ProcessMessages();
  for (const char* key : {"<enter>", "<tab>", "<esc>"}) {
    other->SetFocus();
    other->SetText("");
    Click(edit);
    Press("<^a>Astra");
    Click(find);
    Press("Hotbird");
    Press(key);
    Press("x");
    EXPECT_EQ(edit->Text(), "Astra") << key;
    EXPECT_EQ(other->Text(), "x") << key;
  }
}

// The arrows for the form's list changed the number there, unseen behind the mark.
TEST_F(BarEditTest, OneInAnotherWindowLeadsBackToTheForm) {
  TdxBar* const full = AddBar("Full");
  for (int i = 0; i < 30; ++i) AddCommand(full, "Command");
  auto* const menu = Add<TdxBarSubItem>(AddBar("Menu"), "Menu");
  const std::pair<const char*, TdxBarItemLinks*> places[] = {
      {"behind the mark", full->ItemLinks()},
      {"in a menu", menu->ItemLinks()},
      {"on a floating toolbar", AddBar("Floating", dsNone)->ItemLinks()},
  };
  for (const auto& [place, links] : places) {
    SCOPED_TRACE(place);
    auto* const find = Add<TdxBarEdit>(links, "Find");
    other->SetText("");
    Application()->ProcessMessages();
    Click(edit);
    Press("<^a>Astra");
    if (links == menu->ItemLinks()) Click(menu);
    find->FocusControl();
    Press("Hotbird<enter>x");
    EXPECT_EQ(edit->Text(), "Astra");
    EXPECT_EQ(find->Text(), "Hotbird");
    EXPECT_EQ(other->Text(), "x");
  }
}

// The menu kept the keyboard, and the next letters were lost.
TEST_F(BarEditTest, TabLeadsFromTheLastOneBehindTheMarkToTheForm) {
  TdxBar* const full = AddBar("Full");
  for (int i = 0; i < 30; ++i) AddCommand(full, "Command");
  auto* const name = Add<TdxBarEdit>(full, "Name");
  auto* const town = Add<TdxBarEdit>(full, "Town");
  Application()->ProcessMessages();
  name->FocusControl();
  Press("Ann<tab>Ulm<tab>x");
  EXPECT_EQ(name->Text() + " " + town->Text() + " " + other->Text(), "Ann Ulm x");
  name->FocusControl();
  Press("Ben<tab>Bonn<esc>");
  EXPECT_EQ(name->Text() + " " + town->Text(), "Ben Ulm");
}

TEST_F(BarEditTest, ComesIntoViewFromBehindTheMarkAtTheSide) {
  TdxBar* side = AddBar("Side", dsLeft);
  for (int i = 0; i < 30; ++i) AddCommand(side, "Command");
  auto* find = Add<TdxBarEdit>(side, "Find");
  Application()->ProcessMessages();
  other->SetFocus();
  find->FocusControl();
  Press("Astra<enter>x");
  EXPECT_EQ(find->Text(), "Astra");
  EXPECT_EQ(other->Text(), "x");
}

// Whatever ends the typing, what was typed is kept.
TEST_F(BarEditTest, KeepsWhatWasTypedWhenItsWindowGoes) {
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"the bar is hidden", [&] { bar->SetVisible(false); }},
      {"the bar moves to another side", [&] { bar->SetDockingStyle(dsBottom); }},
      {"the bar floats", [&] { bar->SetDockingStyle(dsNone); }},
      {"the form closes", [&] { form->Close(); }},
  };
  for (const auto& [name, end] : ways) {
    SCOPED_TRACE(name);
    form->Show();
    bar->SetVisible(true);
    Application()->ProcessMessages();
    edit->SetText("");
    Click(edit);
    ASSERT_TRUE(Field(edit)->Focused());
    Press("typed");
    end();
    Application()->ProcessMessages();
    if (bar->Control() && bar->Control()->IsActive()) Press("<enter>");
    EXPECT_EQ(edit->Text(), "typed");
  }
}

TEST_F(BarEditTest, GoesOnInAnotherLook) {
  Click(edit);
  Press("ab");
  manager->SetStyle(bmsOffice11);
  Application()->ProcessMessages();
  Press("c<enter>");
  EXPECT_EQ(edit->Text(), "abc");
}

TEST_F(BarEditTest, GoesOnWhenTheProgramGivesTheKeyboardBack) {
  for (TdxBarWindowItem* field : std::initializer_list<TdxBarWindowItem*>{edit, combo}) {
    Click(field);
    Press("ab");
    auto* const reminder = New<TForm>(form);
    reminder->SetLeft(700);
    reminder->Show();
    field->FocusControl();
    Press("c<enter>");
    EXPECT_EQ(field->Text(), "abc");
  }
}

TEST_F(BarEditTest, AWindowThatHasComeAndGoneIsForgotten) {
  Click(edit);
  auto* const splash = New<TForm>(form);
  splash->Show();
  splash->Hide();
  Application()->ProcessMessages();
  form->SetFocus();
  EXPECT_TRUE(other->Focused());
}

TEST_F(BarEditTest, TheFormsLettersLeadOutOfIt) {
  auto* const label = New<TLabel>(form);
  label->SetCaption("&Unit");
  label->SetParent(form);
  label->SetFocusControl(other);
  for (const TdxBarDockingStyle place : {dsTop, dsNone}) {
    bar->SetDockingStyle(place);
    other->SetText("");
    Application()->ProcessMessages();
    Click(edit);
    Press("x<%u>V");
    EXPECT_EQ(edit->Text(), "x");
    EXPECT_EQ(other->Text(), "V");
  }
}

TEST_F(BarEditTest, WorksOnAFloatingBar) {
  bar->SetDockingStyle(dsNone);
  Application()->ProcessMessages();
  Click(edit);
  Press("x<enter>");
  EXPECT_EQ(edit->Text(), "x");
  ClickButton(combo);
  ASSERT_TRUE(ControlOf(combo)->IsDroppedDown());
  ClickEntry(combo, 1);
  EXPECT_EQ(combo->Text(), "Hotbird");
  Press("y");
  EXPECT_EQ(other->Text(), "y");
}

}  // namespace
