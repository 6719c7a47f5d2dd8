#include <array>

#include "TComboBox.h"
#include "TCustomEdit.h"
#include "TCustomTreeView.h"
#include "TListBox.h"
#include "TPageControl.h"
#include "TStrings.h"
#include "TcxCheckListBox.h"
#include "TcxListBox.h"
#include "TcxPageControl.h"
#include "WrittenFormTest.h"

namespace {

constexpr std::string_view kWindow = R"(
Form: TForm {
  ClientWidth = 700  ClientHeight = 400
  Field: TEdit { Left = 10  Top = 10 }
  List: TListBox { Left = 10  Top = 60  Items.Strings = ( "Cairo" "Oslo" "Rome" "Ulm" ) }
  Library: TcxListBox { Left = 140  Top = 60  Items.Strings = ( "Cairo" "Oslo" "Rome" "Ulm" ) }
  Checks: TcxCheckListBox { Left = 270  Top = 60
    Items = < { Text = "Cairo" } { Text = "Oslo" } { Text = "Rome" } { Text = "Ulm" } > }
  Tree: TTreeView { Left = 400  Top = 60 }
  Pages: TPageControl { Left = 10  Top = 200  Width = 300
    First: TTabSheet { Caption = "A" }  Second: TTabSheet { Caption = "B" }
    Third: TTabSheet { Caption = "C" } }
  Tabs: TcxPageControl { Left = 320  Top = 200  Width = 300
    One: TcxTabSheet { Caption = "A" }  Two: TcxTabSheet { Caption = "B" }
    Three: TcxTabSheet { Caption = "C" } }
}
)";

// Leaving a field changes the list into which one clicks.
class PressedItemTest : public WrittenFormTest {
 protected:
  void SetUp() override {
    WrittenFormTest::SetUp();
    MakeWindow(kWindow);
    field = Part<TEdit>("Field");
    field->OnExit = Command();
    for (const char* town : {"Cairo", "Oslo", "Rome", "Ulm"}) Nodes()->Add(nullptr, town);
    window->Show();
  }
  TTreeNodes* Nodes() { return Part<TTreeView>("Tree")->Items(); }
  // From the field; the change comes as that is left.
  void ClickFromField(TControl* control, TPoint point, std::function<void()> change,
                      bool isDouble = false) {
    field->SetFocus();
    display().Advance(2000);
    onCommand = std::move(change);
    const TPoint place = control->ClientToScreen(point);
    isDouble ? display().DoubleClick(place) : display().Click(place);
    Application()->ProcessMessages();
    onCommand = {};
  }

  TEdit* field = nullptr;
};

TEST_F(PressedItemTest, IsTheOneThatWasSeen) {
  const std::pair<const char*, std::function<void(TStrings*)>> changes[] = {
      {"one comes", [](TStrings* items) { items->Insert(0, "Amman"); }},
      {"one goes", [](TStrings* items) { items->Delete(0); }},
      {"filled anew",
       [](TStrings* items) { items->SetText("Amman\nBerlin\nUlm\nRome\nCairo\nOslo"); }}};
  for (const auto& [name, change] : changes)
    for (const bool isDouble : {false, true}) {
      SCOPED_TRACE(std::string(name) + (isDouble ? ", clicked twice" : ""));
      auto* const list = Part<TListBox>("List");
      list->Items()->SetText("Cairo\nOslo\nRome\nUlm");
      ClickFromField(
          list, {20, list->ItemRect(2).Top + 5}, [&] { change(list->Items()); }, isDouble);
      EXPECT_EQ(list->Items()->Get(list->ItemIndex()), "Rome");
      auto* const library = Part<TcxListBox>("Library");
      library->Items()->SetText("Cairo\nOslo\nRome\nUlm");
      ClickFromField(
          library, {20, library->ItemRect(2).Top + 5}, [&] { change(library->Items()); }, isDouble);
      EXPECT_EQ(library->Items()->Get(library->ItemIndex()), "Rome");
    }
}

TEST_F(PressedItemTest, IsTicked) {
  auto* const list = Part<TcxCheckListBox>("Checks");
  const TRect check = list->InnerCheckListBox()->GetCheckRect(list->ItemRect(1));
  ClickFromField(list, {(check.Left + check.Right) / 2, (check.Top + check.Bottom) / 2},
                 [&] { list->Items()->Delete(0); });
  EXPECT_TRUE(list->Items()->Items(0)->Checked());
  EXPECT_EQ(list->EditValue(), Variant(1));
}

// The program stores a name as another one is chosen, and keeps the list in order.
TEST_F(PressedItemTest, IsTickedWhereOnClickSorts) {
  auto* const list = Part<TcxCheckListBox>("Checks");
  list->SetSorted(true);
  const TRect check = list->InnerCheckListBox()->GetCheckRect(list->ItemRect(1));
  const auto fill = [&](std::initializer_list<const char*> towns) {
    list->Clear();
    for (const char* town : towns) list->Items()->Add()->SetText(town);
  };
  const std::pair<int, std::function<void()>> changes[] = {
      {1, [&] { list->Items()->Items(0)->SetText("Riga"); }},
      {1,
       [&] {
         fill({"Oslo", "Rome", "Tunis", "Ulm"});
         list->SetItemIndex(3);
       }},
      {2, [&] {
         fill({"Cairo 31", "Oslo 9", "Rome 21", "Ulm 12"});
       }}};
  for (const auto& [ticked, change] : changes) {
    fill({"Cairo", "Oslo", "Rome", "Ulm"});
    list->OnClick = Do([&](TObject*) { change(); });
    ClickFromField(list, {(check.Left + check.Right) / 2, (check.Top + check.Bottom) / 2}, [] {});
    EXPECT_EQ(list->EditValue(), Variant(ticked));
  }
  // It has gone.
  list->Items()->Items(1)->SetChecked(false);
  list->OnClick = Do([&](TObject*) { list->Items()->Delete(1); });
  ClickFromField(list, {(check.Left + check.Right) / 2, (check.Top + check.Bottom) / 2}, [] {});
  EXPECT_EQ(list->EditValue(), Variant(0));
}

TEST_F(PressedItemTest, MayHaveGone) {
  auto* const list = Part<TListBox>("List");
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, [&] { list->Items()->Delete(1); });
  EXPECT_EQ(list->ItemIndex(), -1);
  // The chosen one has another name.
  list->SetItemIndex(1);
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, [&] { list->Items()->Put(1, "Riga"); });
  EXPECT_EQ(list->ItemIndex(), 1);
}

// Somebody gives a copy its own name, and the list is sorted.
TEST_F(PressedItemTest, MayHaveBeenRenamedBesideItsNamesake) {
  auto* const list = Part<TListBox>("List");
  list->Items()->SetText("Smith\nSmith");
  list->SetItemIndex(1);
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, [&] {
    list->Items()->Clear();
    for (const char* name : {"Baker", "Smith"}) list->Items()->Add(name);
    list->SetItemIndex(0);
  });
  EXPECT_EQ(list->ItemIndex(), 0);
  auto* const tree = Part<TTreeView>("Tree");
  const auto fill = [&](std::initializer_list<const char*> names, int chosen) {
    Nodes()->Clear();
    for (const char* name : names) Nodes()->Add(nullptr, name);
    tree->SetSelected(Nodes()->Item(chosen));
  };
  fill({"Smith", "Smith"}, 1);
  const TRect copy = tree->NodeRect(Nodes()->Item(1), false);
  ClickFromField(tree, {60, copy.Top + 5}, [&] { fill({"Baker", "Smith"}, 0); });
  EXPECT_EQ(tree->Selected(), Nodes()->Item(0));
}

// Somebody has yet to fill it in, and comes back to it from another one.
TEST_F(PressedItemTest, MayHaveNoNameYet) {
  auto* const list = Part<TListBox>("List");
  list->Items()->SetText("Baker\nSmith\n\n");
  list->SetItemIndex(0);
  ClickFromField(list, {20, list->ItemRect(2).Top + 5}, [&] {
    list->Items()->SetText("Becker\nSmith\n\n");
    list->SetItemIndex(0);
  });
  EXPECT_EQ(list->ItemIndex(), 2);
}

// The one before them gets a name that stands behind them, or their own.
TEST_F(PressedItemTest, KeepsItsPlaceAmongItsNamesakes) {
  auto* const list = Part<TListBox>("List");
  auto* const library = Part<TcxListBox>("Library");
  auto* const checks = Part<TcxCheckListBox>("Checks");
  auto* const tree = Part<TTreeView>("Tree");
  const auto fill = [&](std::initializer_list<const char*> names, int chosen) {
    for (TStrings* items : {list->Items(), library->Items()}) items->Clear();
    checks->Clear();
    Nodes()->Clear();
    for (const char* name : names) {
      for (TStrings* items : {list->Items(), library->Items()}) items->Add(name);
      checks->Items()->Add()->SetText(name);
      Nodes()->Add(nullptr, name);
    }
    list->SetItemIndex(chosen);
    library->SetItemIndex(chosen);
    checks->SetItemIndex(chosen);
    tree->SetSelected(Nodes()->Item(chosen));
  };
  const std::pair<TControl*, std::function<int()>> lists[] = {
      {list, [&] { return list->ItemIndex(); }},
      {library, [&] { return library->ItemIndex(); }},
      {checks, [&] { return checks->ItemIndex(); }},
      {tree, [&] { return tree->Selected()->AbsoluteIndex(); }}};
  for (const auto& [control, chosen] : lists) {
    SCOPED_TRACE(control->Name());
    const auto click = [&](int index, const std::function<void()>& change, int former = 0) {
      fill({"New", "Smith", "Smith"}, former);
      const int top = control == tree ? tree->NodeRect(Nodes()->Item(index), false).Top
                                      : list->ItemRect(index).Top;
      ClickFromField(control, {60, top + 5}, change);
      return chosen();
    };
    EXPECT_EQ(click(1, [&] { fill({"Smith", "Smith", "Young"}, 2); }), 0);
    EXPECT_EQ(click(2, [&] { fill({"Smith", "Smith", "Young"}, 2); }), 1);
    EXPECT_EQ(click(1, [&] { fill({"Smith", "Smith", "Smith"}, 2); }), 0);
    EXPECT_EQ(click(2, [&] { fill({"Smith", "Smith", "Smith"}, 2); }), 1);
    // The first one of the name is chosen, as IndexOf finds it.
    for (const int index : {1, 2})
      EXPECT_EQ(click(
                    index,
                    [&] {
                      fill({"New", "Smith", "Smith"}, 1);
                    },
                    2),
                index);
  }
}

// The lines of an account end with the balance; each entry of a plan begins where the one before
// ends.
TEST_F(PressedItemTest, MayHaveAnotherText) {
  struct Change {
    const char* name;
    std::array<const char*, 4> before, after;
    bool isFilledAnew;
  };
  const Change changes[] = {
      {"balances",
       {"Pay: 10", "Rent: 6", "Food: 5", "Fun: 3"},
       {"Pay: 9", "Rent: 5", "Food: 4", "Fun: 2"},
       false},
      {"times", {"8:00", "8:30", "9:00", "9:45"}, {"8:00", "9:00", "9:30", "10:15"}, false},
      {"filled anew",
       {"Pay: 10", "Rent: 6", "Food: 5", "Fun: 3"},
       {"Pay: 9", "Rent: 5", "Food: 4", "Fun: 2"},
       true}};
  auto* const list = Part<TListBox>("List");
  auto* const library = Part<TcxListBox>("Library");
  auto* const checks = Part<TcxCheckListBox>("Checks");
  auto* const tree = Part<TTreeView>("Tree");
  for (const Change& change : changes) {
    SCOPED_TRACE(change.name);
    const auto fill = [&](const std::array<const char*, 4>& texts, bool isAnew) {
      if (isAnew) {
        for (TStrings* items : {list->Items(), library->Items()}) items->Clear();
        checks->Clear();
        Nodes()->Clear();
      }
      for (int i = 0; i < 4; ++i) {
        const char* const text = texts[static_cast<std::size_t>(i)];
        for (TStrings* items : {list->Items(), library->Items()})
          isAnew ? void(items->Add(text)) : items->Put(i, text);
        (isAnew ? checks->Items()->Add() : checks->Items()->Items(i))->SetText(text);
        (isAnew ? Nodes()->Add(nullptr, text) : Nodes()->Item(i))->SetText(text);
      }
    };
    const auto click = [&](TControl* control, TPoint point) {
      fill(change.before, true);
      ClickFromField(control, point, [&] { fill(change.after, change.isFilledAnew); });
    };
    fill(change.before, true);
    click(list, {20, list->ItemRect(2).Top + 5});
    EXPECT_EQ(list->ItemIndex(), 2);
    click(library, {20, library->ItemRect(2).Top + 5});
    EXPECT_EQ(library->ItemIndex(), 2);
    const TRect check = checks->InnerCheckListBox()->GetCheckRect(checks->ItemRect(2));
    click(checks, {(check.Left + check.Right) / 2, (check.Top + check.Bottom) / 2});
    EXPECT_EQ(checks->EditValue(), Variant(4));
    click(tree, {60, tree->NodeRect(Nodes()->Item(2), false).Top + 5});
    EXPECT_EQ(tree->Selected(), Nodes()->Item(2));
  }
}

TEST_F(PressedItemTest, IsNoneThatTookItsPlace) {
  auto* const list = Part<TListBox>("List");
  TStrings* const items = list->Items();
  // Written over, as who fills a list without a flicker.
  ClickFromField(list, {20, list->ItemRect(2).Top + 5}, [&] {
    int i = 0;
    for (const char* town : {"Amman", "Cairo", "Oslo", "Rome"}) items->Put(i++, town);
    items->Add("Ulm");
  });
  EXPECT_EQ(list->ItemIndex(), 3);
  // The latest searches: the oldest one goes.
  list->SetItemIndex(0);
  ClickFromField(list, {20, list->ItemRect(4).Top + 5}, [&] {
    items->Insert(0, "Riga");
    items->Delete(5);
  });
  EXPECT_EQ(items->Get(list->ItemIndex()), "Amman");
}

TEST_F(PressedItemTest, MayHaveAnotherNumber) {
  auto* const list = Part<TListBox>("List");
  TStrings* const items = list->Items();
  items->SetText("1. Cairo\n2. Oslo\n3. Rome");
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, [&] {
    items->Insert(0, "Amman");
    int i = 0;
    for (const char* line : {"1. Amman", "2. Cairo", "3. Oslo", "4. Rome"}) items->Put(i++, line);
  });
  EXPECT_EQ(list->ItemIndex(), 2);
  items->SetText("Step 1\nStep 2\nStep 3");
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, [&] {
    items->Delete(0);
    items->Put(0, "Step 1");
    items->Put(1, "Step 2");
  });
  EXPECT_EQ(list->ItemIndex(), 0);
  items->SetText("Rent 50 %\nFood 50 %");
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, [&] {
    items->Put(0, "Rent 40 %");
    items->Put(1, "Food 40 %");
    items->Add("Fun 20 %");
  });
  EXPECT_EQ(list->ItemIndex(), 1);
}

// Orders have nothing but their numbers. A check list that is filled in one update is written over.
TEST_F(PressedItemTest, IsTheOneWithItsNumber) {
  using Texts = std::vector<std::string>;
  const std::pair<Texts, int> changes[] = {{{"Order 10", "Order 11", "Order 12", "Order 13"}, 2},
                                           {{"Order 12", "Order 13"}, 0},
                                           {{"1. Order 13", "2. Order 12", "3. Order 10"}, 1},
                                           {{"Order 10 5%", "Order 12 9%", "Order 13 7%"}, 1},
                                           {{"Order 10", "Order 13"}, -1}};
  auto* const list = Part<TListBox>("List");
  auto* const checks = Part<TcxCheckListBox>("Checks");
  const auto fill = [&](const Texts& texts) {
    while (list->Count() > std::ssize(texts)) list->Items()->Delete(list->Count() - 1);
    while (list->Count() < std::ssize(texts)) list->Items()->Add("");
    for (int i = 0; i < list->Count(); ++i)
      list->Items()->Put(i, texts[static_cast<std::size_t>(i)]);
    checks->Items()->BeginUpdate();
    checks->Items()->Clear();
    for (const std::string& text : texts) checks->Items()->Add()->SetText(text);
    checks->Items()->EndUpdate();
  };
  const TRect check = checks->InnerCheckListBox()->GetCheckRect(checks->ItemRect(1));
  for (const auto& [texts, expected] : changes) {
    SCOPED_TRACE(texts[0] + ", " + texts[1]);
    const auto click = [&](TControl* control, TPoint point) {
      fill({"Order 10", "Order 12", "Order 13"});
      list->SetItemIndex(-1);
      ClickFromField(control, point, [&] { fill(texts); });
    };
    click(list, {20, list->ItemRect(1).Top + 5});
    EXPECT_EQ(list->ItemIndex(), expected);
    click(checks, {(check.Left + check.Right) / 2, (check.Top + check.Bottom) / 2});
    EXPECT_EQ(checks->EditValue(), Variant(expected < 0 ? 0 : 1 << expected));
  }
}

// A table of ranks, in which each has other points now.
TEST_F(PressedItemTest, IsTheOneWithItsObject) {
  auto* const list = Part<TListBox>("List");
  auto* const tree = Part<TTreeView>("Tree");
  const auto fill = [&](std::initializer_list<std::pair<const char*, int>> ranks) {
    list->Items()->Clear();
    Nodes()->Clear();
    for (const auto& [text, player] : ranks) {
      list->Items()->AddObject(text, NumberAsObject(player));
      Nodes()->Add(nullptr, text)->SetData(NumberAsObject(player));
    }
  };
  const auto score = [&] { fill({{"1. Cleo", 3}, {"2. Anna", 1}, {"3. Ben", 2}}); };
  fill({{"1. Anna", 1}, {"2. Ben", 2}, {"3. Cleo", 3}});
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, score);
  EXPECT_EQ(list->ItemIndex(), 2);
  fill({{"1. Anna", 1}, {"2. Ben", 2}, {"3. Cleo", 3}});
  ClickFromField(tree, {60, tree->NodeRect(Nodes()->Item(1), false).Top + 5}, score);
  EXPECT_EQ(tree->Selected(), Nodes()->Item(2));
  fill({{"Smith", 1}, {"Smith", 2}, {"Young", 3}});
  ClickFromField(tree, {60, tree->NodeRect(Nodes()->Item(1), false).Top + 5}, [&] {
    fill({{"Baker", 3}, {"Smith", 1}, {"Smith", 2}});
  });
  EXPECT_EQ(tree->Selected(), Nodes()->Item(2));
}

// As who moves one after the other into another list.
TEST_F(PressedItemTest, OfQuickClicksEachTakesWhatIsThere) {
  const auto clickQuickly = [&](TControl* control, TPoint point) {
    display().Advance(2000);
    display().MoveMouse(control->ClientToScreen(point));
    for (int i = 0; i < 3; ++i) {
      display().PressButton();
      display().ReleaseButton();
      Application()->ProcessMessages();
    }
  };
  field->OnExit = {};
  std::string told;
  auto* const list = Part<TListBox>("List");
  list->OnClick = Do([&](TObject*) {
    if (list->ItemIndex() < 0) return;
    told += list->Items()->Get(list->ItemIndex()) + " ";
    list->Items()->Delete(list->ItemIndex());
  });
  clickQuickly(list, {20, list->ItemRect(1).Top + 5});
  EXPECT_EQ(told, "Oslo Rome Ulm ");
  told = "";
  auto* const tree = Part<TTreeView>("Tree");
  tree->OnClick = Do([&](TObject*) {
    if (!tree->Selected()) return;
    told += tree->Selected()->Text() + " ";
    Nodes()->Delete(tree->Selected());
  });
  clickQuickly(tree, {60, tree->NodeRect(Nodes()->Item(1), false).Top + 5});
  EXPECT_EQ(told, "Oslo Rome Ulm ");
}

// By a timer, say, which doesn't choose anew what was chosen.
TEST_F(PressedItemTest, IsChosenInAListThatIsFilledAnewDuringTheClick) {
  auto* const list = Part<TListBox>("List");
  std::string told;
  onCommand = [&] {
    told += list->ItemIndex() < 0 ? "none " : list->Items()->Get(list->ItemIndex()) + " ";
  };
  field->OnExit = {};
  list->OnClick = Command();
  for (const char* towns : {"Cairo\nOslo\nRome\nUlm", "Amman\nCairo\nOslo\nRome", "Cairo"}) {
    list->Items()->SetText("Cairo\nOslo\nRome\nUlm");
    display().Advance(2000);
    display().MoveMouse(list->ClientToScreen({20, list->ItemRect(2).Top + 5}));
    display().PressButton();
    Application()->ProcessMessages();
    list->Items()->SetText(towns);
    display().ReleaseButton();
    Application()->ProcessMessages();
  }
  EXPECT_EQ(told, "Rome Rome ");
  // It chooses the one that the fields still show.
  told.clear();
  list->Items()->SetText("Cairo\nOslo\nRome\nUlm");
  list->SetItemIndex(0);
  display().Advance(2000);
  display().PressButton();
  Application()->ProcessMessages();
  list->Items()->Clear();
  for (const char* town : {"Amman", "Cairo", "Oslo", "Rome"}) list->Items()->Add(town);
  list->SetItemIndex(1);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(told, "Rome ");
  // Each has a new text.
  told.clear();
  display().Advance(2000);
  display().PressButton();
  Application()->ProcessMessages();
  list->Items()->Clear();
  for (const char* town : {"Rome 21°", "Cairo 30°", "Oslo 2°"}) list->Items()->Add(town);
  list->SetItemIndex(0);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(told, "Oslo 2° ");
}

TEST_F(PressedItemTest, IsTheSameLineOfALogThatGoesOn) {
  auto* const list = Part<TListBox>("List");
  list->Items()->SetText("OK\nOK\nOK");
  field->OnExit = {};
  display().MoveMouse(list->ClientToScreen({20, list->ItemRect(1).Top + 5}));
  display().PressButton();
  Application()->ProcessMessages();
  list->Items()->Add("OK");
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(list->ItemIndex(), 1);
}

// Its program has fewer rows now, as a search that goes on.
TEST_F(PressedItemTest, MayHaveGoneFromAVirtualList) {
  auto* const list = Part<TListBox>("List");
  list->SetStyle(lbVirtual);
  field->OnExit = {};
  list->OnClick = Command();
  for (const bool takesSeveral : {false, true}) {
    list->SetMultiSelect(takesSeveral);
    for (const int count : {2, 4}) {
      int told = -1;
      onCommand = [&] { told = list->ItemIndex(); };
      list->SetCount(4);
      display().Advance(2000);
      display().MoveMouse(list->ClientToScreen({20, list->ItemRect(3).Top + 5}));
      display().PressButton();
      Application()->ProcessMessages();
      list->SetCount(0);
      list->SetCount(count);
      display().ReleaseButton();
      Application()->ProcessMessages();
      EXPECT_EQ(told, count == 4 ? 3 : -1);
      EXPECT_EQ(list->ItemIndex(), told);
    }
  }
  list->OnClick = {};
  // It knows itself where the pressed one is now, as the list of a combo box.
  list->SetMultiSelect(false);
  display().Advance(2000);
  display().PressButton();
  Application()->ProcessMessages();
  list->SetCount(5);
  list->SetItemIndex(4);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(list->ItemIndex(), 4);
}

// The lines show what a field beside them has set for all that are selected.
TEST_F(PressedItemTest, IsAddedToSeveralSelectedOnesOrTakenOut) {
  auto* const list = Part<TListBox>("List");
  list->SetMultiSelect(true);
  const auto fill = [&] {
    std::vector<bool> selected;
    for (int i = 0; i < 4; ++i) selected.push_back(list->Selected(i));
    list->Items()->Clear();
    for (const char* line : {"Cairo: hot", "Oslo: hot", "Rome", "Ulm"}) list->Items()->Add(line);
    for (int i = 0; i < 4; ++i) list->SetSelected(i, selected[static_cast<std::size_t>(i)]);
  };
  list->SetSelected(0, true);
  list->SetSelected(1, true);
  DeviceModifiers held;
  held.control = true;
  field->SetFocus();
  onCommand = fill;
  ClickAt(list, 20, list->ItemRect(1).Top + 5, held);
  EXPECT_TRUE(list->Selected(0));
  EXPECT_FALSE(list->Selected(1));
  // A timer does it while the button is down.
  display().Advance(2000);
  display().HoldKeys(held);
  display().MoveMouse(list->ClientToScreen({20, list->ItemRect(2).Top + 5}));
  display().PressButton();
  Application()->ProcessMessages();
  fill();
  display().ReleaseButton();
  display().HoldKeys({});
  Application()->ProcessMessages();
  EXPECT_TRUE(list->Selected(0));
  EXPECT_TRUE(list->Selected(2));
  EXPECT_EQ(list->ItemIndex(), 2);
}

TEST_F(PressedItemTest, MayBeDraggedOnFromInAListThatIsFilledAnew) {
  auto* const list = Part<TListBox>("List");
  const auto fill = [&] {
    const int chosen = list->ItemIndex();
    list->Items()->Clear();
    for (const char* town : {"Cairo", "Oslo", "Rome", "Ulm"}) list->Items()->Add(town);
    list->SetItemIndex(chosen);
  };
  enum When { OnExit, Pressed, Dragged };
  for (const When when : {OnExit, Pressed, Dragged}) {
    SCOPED_TRACE(when);
    field->SetFocus();
    display().Advance(2000);
    onCommand = [&] {
      if (when == OnExit) fill();
    };
    display().MoveMouse(list->ClientToScreen({20, list->ItemRect(0).Top + 5}));
    display().PressButton();
    Application()->ProcessMessages();
    if (when == Pressed) fill();
    display().MoveMouse(list->ClientToScreen({20, list->ItemRect(2).Top + 5}));
    Application()->ProcessMessages();
    if (when == Dragged) fill();
    display().ReleaseButton();
    Application()->ProcessMessages();
    EXPECT_EQ(list->ItemIndex(), 2);
  }
}

TEST_F(PressedItemTest, IsDraggedWhereverItStandsByNow) {
  auto* const list = Part<TListBox>("List");
  auto* const tree = Part<TTreeView>("Tree");
  int drops = 0;
  struct Target : TObject {
    int* drops = nullptr;
    void Over(TObject*, TObject*, int, int, TDragState, bool& accept) { accept = true; }
    void Drop(TObject*, TObject*, int, int) { ++*drops; }
  };
  const auto target = MakeOwned<Target>();
  target->drops = &drops;
  list->OnDragOver = TDragOverEvent::Of<&Target::Over>(target.get());
  list->OnDragDrop = TDragDropEvent::Of<&Target::Drop>(target.get());
  tree->SetDragMode(dmAutomatic);
  field->SetFocus();
  // The first one gets another name, and the tree is sorted.
  onCommand = [&] {
    Nodes()->Item(0)->SetText("Zagreb");
    tree->AlphaSort();
  };
  const TRect rome = tree->NodeRect(Nodes()->FindText("Rome"), true);
  Drag(tree->ClientToScreen({rome.Left + 5, rome.Top + 5}), Middle(list));
  EXPECT_EQ(tree->Selected()->Text(), "Rome");
  EXPECT_EQ(drops, 1);
  // Somebody clicks it, and drags it at once.
  const TRect chosen = tree->NodeRect(tree->Selected(), true);
  display().Advance(2000);
  display().Click(tree->ClientToScreen({chosen.Left + 5, chosen.Top + 5}));
  display().PressButton();
  Application()->ProcessMessages();
  for (const int x : {20, 30}) {
    display().MoveMouse(list->ClientToScreen({x, 20}));
    Application()->ProcessMessages();
  }
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(drops, 2);
}

TEST_F(PressedItemTest, OfATree) {
  auto* const tree = Part<TTreeView>("Tree");
  const std::function<void()> changes[] = {[&] { Nodes()->Insert(Nodes()->Item(0), "Amman"); },
                                           [&] { Nodes()->Delete(Nodes()->Item(0)); },
                                           [&] {
                                             Nodes()->Clear();
                                             for (const char* town : {"Ulm", "Rome", "Oslo"})
                                               Nodes()->Add(nullptr, town);
                                           }};
  for (const auto& change : changes) {
    const TRect row = tree->NodeRect(Nodes()->FindText("Rome"), false);
    ClickFromField(tree, {60, row.Top + 5}, change);
    ASSERT_TRUE(tree->Selected());
    EXPECT_EQ(tree->Selected()->Text(), "Rome");
  }
}

// Each device has "Settings" and "Log".
TEST_F(PressedItemTest, IsTheNodeBelowItsOwnParent) {
  auto* const tree = Part<TTreeView>("Tree");
  const auto fill = [&](std::initializer_list<const char*> devices) {
    Nodes()->Clear();
    for (const char* device : devices) {
      TTreeNode* const parent = Nodes()->Add(nullptr, device);
      Nodes()->AddChild(parent, "Log");
      parent->Expand(false);
    }
  };
  fill({"Gate", "Lamp"});
  const TRect log = tree->NodeRect(Nodes()->Item(3), false);
  ClickFromField(tree, {60, log.Top + 5}, [&] { fill({"Door", "Gate", "Lamp"}); });
  ASSERT_TRUE(tree->Selected());
  EXPECT_EQ(tree->Selected()->Parent()->Text(), "Lamp");
  // Its parent is the one that gets another name.
  fill({"Lamp", "New"});
  tree->SetSelected(Nodes()->FindText("New"));
  ClickFromField(tree, {60, log.Top + 5}, [&] {
    fill({"Door", "Lamp"});
    tree->SetSelected(Nodes()->FindText("Door"));
  });
  ASSERT_TRUE(tree->Selected()->Parent());
  EXPECT_EQ(tree->Selected()->Parent()->Text(), "Door");
  // One comes, and is chosen.
  fill({"Gate", "Lamp"});
  tree->SetSelected(Nodes()->FindText("Gate"));
  ClickFromField(tree, {60, tree->NodeRect(Nodes()->Item(1), false).Top + 5}, [&] {
    fill({"Door", "Gate", "Lamp"});
    tree->SetSelected(Nodes()->FindText("Door"));
  });
  ASSERT_TRUE(tree->Selected()->Parent());
  EXPECT_EQ(tree->Selected()->Parent()->Text(), "Gate");
}

TEST_F(PressedItemTest, MayBeInABranchThatIsClosed) {
  auto* const tree = Part<TTreeView>("Tree");
  const auto fill = [&](const char* device) {
    Nodes()->Clear();
    Nodes()->AddChild(Nodes()->Add(nullptr, device), "Log");
  };
  const std::function<void()> changes[] = {[&] { tree->FullCollapse(); },
                                           [&] { fill("Gate (2)"); }};
  for (const auto& change : changes) {
    fill("Gate");
    tree->FullExpand();
    ClickFromField(tree, {60, tree->NodeRect(Nodes()->Item(1), false).Top + 5}, change);
    EXPECT_EQ(tree->Selected(), Nodes()->Item(1));
  }
}

TEST_F(PressedItemTest, IsFoundWhereItsObjectIsAnother) {
  auto* const list = Part<TListBox>("List");
  int made = 0;
  const auto fill = [&] {
    list->Items()->Clear();
    for (const char* town : {"Amman", "Cairo", "Oslo"})
      list->Items()->AddObject(town, NumberAsObject(++made));
  };
  fill();
  ClickFromField(list, {20, list->ItemRect(1).Top + 5}, fill);
  EXPECT_EQ(list->ItemIndex(), 1);
}

TEST_F(PressedItemTest, IsATab) {
  auto* const pages = Part<TPageControl>("Pages");
  const TRect tab = pages->TabRect(pages->Pages(1));
  ClickFromField(pages, {(tab.Left + tab.Right) / 2, (tab.Top + tab.Bottom) / 2},
                 [&] { pages->Pages(0)->SetCaption("A long name"); });
  EXPECT_EQ(pages->ActivePage(), pages->Pages(1));
  auto* const tabs = Part<TcxPageControl>("Tabs");
  const TRect second = tabs->TabBounds(1);
  ClickFromField(tabs, {(second.Left + second.Right) / 2, (second.Top + second.Bottom) / 2},
                 [&] { tabs->Pages(0)->SetCaption("A long name"); });
  EXPECT_EQ(tabs->ActivePage(), tabs->Pages(1));
}

}  // namespace
