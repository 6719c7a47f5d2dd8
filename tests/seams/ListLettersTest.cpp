#include "TButton.h"
#include "TComboBox.h"
#include "TCustomTreeView.h"
#include "TLabel.h"
#include "TListBox.h"
#include "TStrings.h"
#include "TTimer.h"
#include "TcxComboBox.h"
#include "TcxImageComboBox.h"
#include "TcxListBox.h"
#include "TdxBarCombo.h"
#include "WrittenFormTest.h"

namespace {

constexpr std::string_view kLists = R"(
Form: TForm {
  ClientWidth = 600  ClientHeight = 400
  Bars: TdxBarManager {
    Tools: TdxBar { Caption = "Tools"  DockingStyle = dsTop  Visible = True  ItemLinks = < { ItemName = "Next" } { ItemName = "Bar" } > }
    Next: TdxBarButton { Category = 0  Caption = "&Next"  ShortCut = 119 }
    Bar: TdxBarCombo { Category = 0  ShowEditor = False }
  }
  Combo: TComboBox { Left = 10  Top = 60 }
  LibraryCombo: TcxComboBox { Left = 10  Top = 90  Properties.DropDownListStyle = lsFixedList }
  ImageCombo: TcxImageComboBox { Left = 10  Top = 120 }
  List: TListBox { Left = 200  Top = 60 }
  LibraryList: TcxListBox { Left = 330  Top = 60 }
  Tree: TTreeView { Left = 200  Top = 200 }
}
)";

constexpr const char* kStates[] = {"New",          "Draft", "Done", "Rejected", "Single 9750",
                                   "Single 10750", "mW",    "MW",   "MHz"};

// Letters that choose, in lists of all kinds.
class ListLettersTest : public WrittenFormTest {
 protected:
  struct List {
    const char* name;
    std::function<void()> focus;
    std::function<void(int)> choose;  // by the program
    std::function<int()> chosen;
    TNotifyEvent* event = nullptr;  // told of a letter's choice
  };
  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(kLists);
    const TNotifyEvent run = Command();
    Part<TdxBarItem>("Next")->OnClick = run;
    window->Show();
    Application()->ProcessMessages();
    auto* image = Part<TcxImageComboBox>("ImageCombo");
    auto* tree = Part<TTreeView>("Tree");
    auto* bar = Part<TdxBarCombo>("Bar");
    for (const char* state : kStates) {
      TcxImageComboBoxItem* item = image->Properties()->Items()->Add();
      item->SetDescription(state);
      item->SetValue(state);
      tree->Items()->Add(nullptr, state);
      bar->Items()->Add(state);
    }
    auto* combo = Part<TComboBox>("Combo");
    auto* library = Part<TcxComboBox>("LibraryCombo");
    auto* list = Part<TListBox>("List");
    auto* libraryList = Part<TcxListBox>("LibraryList");
    AddList(combo, combo->Items(), combo->OnChange);
    AddList(library, library->Properties()->Items(), library->Properties()->OnChange);
    AddList(image, nullptr, image->Properties()->OnChange);
    AddList(list, list->Items(), list->OnClick);
    AddList(libraryList, libraryList->Items(), libraryList->OnClick);
    lists.push_back({"Tree", [=] { tree->SetFocus(); },
                     [=](int index) { tree->SetSelected(tree->Items()->Item(index)); },
                     [=] { return tree->Selected() ? tree->Selected()->AbsoluteIndex() : -1; }});
    lists.push_back({"Bar",
                     [=, this] {
                       bar->FocusControl();
                       Press("<f4>");
                     },
                     [=](int index) { bar->SetItemIndex(index); },
                     [=] { return bar->Items()->IndexOf(bar->CurText()); }, &bar->OnCurChange});
  }
  template <class T>
  void AddList(T* list, TStrings* items, TNotifyEvent& event) {
    for (const char* state : kStates)
      if (items) items->Add(state);
    lists.push_back({list->Name().c_str(), [=] { list->SetFocus(); },
                     [=](int index) { list->SetItemIndex(index); },
                     [=] { return list->ItemIndex(); }, &event});
  }
  // What stands there after these keys; F8 runs the command.
  std::string After(
      const List& list, const char* keys, std::function<void()> command = [] {}) {
    display().Advance(1500);
    list.choose(1);
    list.focus();
    onCommand = std::move(command);
    Press(keys);
    const int index = list.chosen();
    return index < 0 ? "-" : kStates[index];
  }

  std::vector<List> lists;
};

TEST_F(ListLettersTest, ALetterIsForTheRecordThatACommandHasLoaded) {
  for (const List& list : lists) {
    SCOPED_TRACE(list.name);
    EXPECT_EQ(After(list, "n<f8>r", [&] { list.choose(0); }), "New") << "the same state";
    EXPECT_EQ(After(list, "n<f8>r", [&] { list.choose(2); }), "Rejected");
    EXPECT_EQ(After(list, "d<f8>o"), "Done") << "a command that only saves";
  }
}

TEST_F(ListLettersTest, AWordThatNoItemBeginsWithChangesNothing) {
  const std::pair<const char*, const char*> cases[] = {{"rone", "Draft"}, {"xn", "Draft"},
                                                       {"rx", "Draft"},   {"neww", "New"},
                                                       {"doner", "Done"}, {"done done", "Done"}};
  for (const List& list : lists)
    for (const auto& [word, chosen] : cases)
      EXPECT_EQ(After(list, word), chosen) << list.name << ": " << word;
}

// Milliwatts and megawatts.
TEST_F(ListLettersTest, OfTwoThatDifferByCapitalsTheOneIsChosenThatIsWrittenSo) {
  for (const List& list : lists)
    for (const auto& [word, chosen] : {std::pair{"M<enter>", "MW"},
                                       {"MW<enter>", "MW"},
                                       {"m<enter>", "mW"},
                                       {"mw<enter>", "mW"},
                                       {"mmm<enter>", "MHz"}})
      EXPECT_EQ(After(list, word), chosen) << list.name << ": " << word;
}

TEST_F(ListLettersTest, AfterAPauseALetterBeginsAnew) {
  for (const List& list : lists) {
    SCOPED_TRACE(list.name);
    After(list, "d");
    display().Advance(1500);
    Press("r");
    EXPECT_EQ(list.chosen(), 3) << "not Draft";
  }
}

// The found part is marked in them.
TEST_F(ListLettersTest, AfterAPauseALetterThatNoneBeginsWithGoesOnInALibraryCombo) {
  for (const List& list : lists) {
    if (list.name != std::string("LibraryCombo") && list.name != std::string("ImageCombo"))
      continue;
    SCOPED_TRACE(list.name);
    After(list, "d");
    display().Advance(1500);
    Press("on");
    EXPECT_EQ(list.chosen(), 2);
  }
}

TEST_F(ListLettersTest, ASlipChoosesNoneThatHasMovedThere) {
  for (const List& list : lists) {
    TStrings* const items = list.name == std::string("List")    ? Part<TListBox>("List")->Items()
                            : list.name == std::string("Combo") ? Part<TComboBox>("Combo")->Items()
                                                                : nullptr;
    if (!items) continue;
    SCOPED_TRACE(list.name);
    After(list, "r<f8>x", [&] { items->Insert(0, "Also new"); });
    EXPECT_EQ(items->Get(list.chosen()), "Rejected");
  }
}

TEST_F(ListLettersTest, WhatALettersOwnHandlerChoosesEndsNoWord) {
  for (const List& list : lists) {
    if (!list.event) continue;
    SCOPED_TRACE(list.name);
    *list.event = {window, [](TObject*, TObject*) { onCommand(); }};
    EXPECT_EQ(After(list, "single 1", [&] { list.choose(list.chosen()); }), "Single 10750");
    *list.event = {};
  }
}

TEST_F(ListLettersTest, WhatIsTypedWhileAHandlerTakesLongIsOneWord) {
  for (const List& list : lists) {
    if (!list.event) continue;
    SCOPED_TRACE(list.name);
    *list.event = {window, [](TObject*, TObject*) { onCommand(); }};
    EXPECT_EQ(After(list, "don", [&] { display().Advance(3000); }), "Done");
    *list.event = {};
  }
}

// A letter of an input method, say, has no time of its own.
TEST_F(ListLettersTest, ALetterPressedBeforeTheFirstOneCameGoesOnWithTheWord) {
  for (const List& list : lists) {
    SCOPED_TRACE(list.name);
    list.choose(0);
    list.focus();
    display().Advance(1500);
    display().TypeText(u"o");
    display().Advance(100);
    PostMessage(GetFocus(), WM_CHAR, 'd');
    Application()->ProcessMessages();
    EXPECT_EQ(kStates[list.chosen()], std::string("Done"));
  }
}

// Somebody leaves out his look at where the keyboard is.
TEST_F(ListLettersTest, AltAndALetterToTheListBeginAWord) {
  auto* const label = New<TLabel>(window);
  label->SetCaption("&Go");
  label->SetParent(window);
  for (const List& list : lists) {
    auto* const control = Cast<TWinControl>(window->FindComponent(list.name));
    if (!control) continue;
    SCOPED_TRACE(list.name);
    label->SetFocusControl(control);
    EXPECT_EQ(After(list, "d<%g>r"), "Rejected");
  }
}

// It shows how things are, every moment; then another record comes.
TEST_F(ListLettersTest, ATimerEndsTheWordOnlyByAnotherItem) {
  auto* const timer = New<TTimer>(window);
  timer->SetEnabled(false);
  timer->SetInterval(100);
  timer->OnTimer = Command();
  for (const List& list : lists) {
    SCOPED_TRACE(list.name);
    for (const auto& [other, found] : {std::pair{-1, "Draft"}, {4, "Rejected"}}) {
      After(list, "d", [&] { list.choose(other < 0 ? list.chosen() : other); });
      timer->SetEnabled(true);
      display().Advance(100);
      Application()->ProcessMessages();
      timer->SetEnabled(false);
      Press("r");
      EXPECT_EQ(kStates[list.chosen()], std::string(found));
    }
  }
}

TEST_F(ListLettersTest, ARefreshEndsNoWord) {
  for (const char* name : {"List", "Combo"}) {
    const List& list = *std::ranges::find(lists, std::string_view(name), &List::name);
    TStrings* const items = list.name == std::string("List") ? Part<TListBox>("List")->Items()
                                                             : Part<TComboBox>("Combo")->Items();
    EXPECT_EQ(After(list, "single 1<f8>0",
                    [&] {
                      const std::string chosen = items->Get(list.chosen());
                      items->Clear();
                      for (const char* state : kStates) items->Add(state);
                      list.choose(items->IndexOf(chosen));
                    }),
              "Single 10750")
        << name;
  }
}

// Also by its text.
TEST_F(ListLettersTest, TheNextLetterIsForTheItemThatATimerHasShown) {
  auto* const combo = Part<TcxComboBox>("LibraryCombo");
  auto* const timer = New<TTimer>(window);
  timer->SetInterval(100);
  timer->OnTimer = Command();
  onCommand = [&] { combo->SetText("Rejected"); };
  combo->SetFocus();
  Press("d");
  display().Advance(100);
  Application()->ProcessMessages();
  Free(timer);
  Press("n");
  EXPECT_EQ(combo->Text(), "New");
}

TEST_F(ListLettersTest, AClickEndsTheWord) {
  auto* list = Part<TListBox>("List");
  auto* library = Part<TcxListBox>("LibraryList");
  auto* tree = Part<TTreeView>("Tree");
  const std::tuple<const char*, TControl*, TRect> cases[] = {
      {"List", list, list->ItemRect(1)},
      {"LibraryList", library, library->ItemRect(1)},
      {"Tree", tree, tree->NodeRect(tree->Items()->Item(1), true)}};
  for (const auto& [name, control, draft] : cases) {
    SCOPED_TRACE(name);
    const auto each = std::ranges::find(lists, std::string_view(name), &List::name);
    EXPECT_EQ(After(*each, "n"), "New");
    display().MoveMouse(control->ClientToScreen({draft.Left + 5, draft.Top + 5}));
    display().PressButton();
    display().ReleaseButton();
    Application()->ProcessMessages();
    EXPECT_EQ(each->chosen(), 1);
    Press("r");
    EXPECT_EQ(each->chosen(), 3);
  }
}

// As who comes back from another window by it.
TEST_F(ListLettersTest, AClickOnTheFieldEndsTheWord) {
  for (const List& list : lists) {
    auto* const field = Cast<TWinControl>(window->FindComponent(list.name));
    const bool isBars = list.name == std::string("Bar");
    if (!isBars && !std::string_view(list.name).ends_with("Combo")) continue;
    SCOPED_TRACE(list.name);
    EXPECT_EQ(After(list, "n"), "New");
    display().MoveMouse(isBars ? Middle(Part<TdxBarItem>("Bar")) : Middle(field));
    display().PressButton();
    display().ReleaseButton();
    Application()->ProcessMessages();
    Press("r<enter>");
    EXPECT_EQ(list.chosen(), 3);
  }
}

TEST_F(ListLettersTest, BackspaceTakesASlipBack) {
  for (const List& list : lists) {
    if (list.name == std::string("Tree")) continue;  // there it leads up
    SCOPED_TRACE(list.name);
    EXPECT_EQ(After(list, "single 1x<back>0"), "Single 10750");
    EXPECT_EQ(After(list, "single 1xy<back><back>0"), "Single 10750");
    EXPECT_EQ(After(list, "single 1x<back>"), "Single 10750");
    EXPECT_EQ(After(list, "nx<back>"), "New");
    EXPECT_EQ(After(list, "nx<back><back>r"), "Rejected");
  }
}

// The next record is in the same state.
TEST_F(ListLettersTest, EnterEndsTheWordAlsoWhereItPressesAButton) {
  auto* const next = New<TButton>(window);
  next->SetParent(window);
  next->SetDefault(true);
  next->OnClick = Command();
  Part<TcxComboBox>("LibraryCombo")->Properties()->ImmediateDropDown = false;
  Part<TcxImageComboBox>("ImageCombo")->Properties()->ImmediateDropDown = false;
  for (const List& list : lists)
    if (list.name != std::string("Bar"))
      EXPECT_EQ(After(list, "d<enter>r", [&] { list.choose(list.chosen()); }), "Rejected")
          << list.name;
}

// Esc closes the list, and he begins anew.
TEST_F(ListLettersTest, EscEndsTheWord) {
  for (const List& list : lists) {
    SCOPED_TRACE(list.name);
    if (std::string_view(list.name).ends_with("Combo"))
      EXPECT_EQ(After(list, "<%down>d<esc>r"), "Rejected");
  }
}

}  // namespace
