#include "ControlsTest.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "LineHeight.h"
#include "ListMessages.h"
#include "ReferencePicture.h"
#include "ScrollBars.h"
#include "TCanvas.h"
#include "TComboBox.h"
#include "TFont.h"
#include "TListBox.h"
#include "TPanel.h"
#include "TScrollBox.h"
#include "TStrings.h"

namespace {

class ListEvents : public TObject {
  CLASS(ListEvents, TObject)
 public:
  int clicks = 0;
  int doubleClicks = 0;
  std::vector<int> measured;
  void Click(TObject*) { ++clicks; }
  void FillAnew(TObject* combo) {
    TStrings* const items = static_cast<TComboBox*>(combo)->Items();
    items->Clear();
    for (const char* text : {"new", "one", "two"}) items->Add(text);
  }
  void DoubleClick(TObject*) { ++doubleClicks; }
  void Measure(TWinControl*, int index, int& height) {
    measured.push_back(index);
    height = 12 + 4 * index;
  }
  void Data(TWinControl*, int index, std::string& text) { text = "row " + std::to_string(index); }
  void Draw(TWinControl* control, int index, TRect rect, TOwnerDrawState state) {
    TCanvas* canvas = static_cast<TListBox*>(control)->Canvas();
    if (!state.Has(odSelected)) canvas->Brush()->SetColor(index % 2 ? 0xF0FFF0 : 0xF0F8FF);
    canvas->FillRect(rect);
    canvas->TextOut(rect.Left + 4, rect.Top + 2, "Drawn " + std::to_string(index));
  }
};

class ListTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(420, 260);
    events = MakeOwned<ListEvents>();
  }
  TListBox* MakeList(int count, const TRect& bounds = {10, 10, 110, 110}) {
    auto* list = New<TListBox>(form);
    list->SetBoundsRect(bounds);
    for (int i = 0; i < count; ++i) list->Items()->Add("item " + std::to_string(i));
    list->OnClick = TNotifyEvent::Of<&ListEvents::Click>(events.get());
    list->OnDblClick = TNotifyEvent::Of<&ListEvents::DoubleClick>(events.get());
    list->SetParent(form);
    return list;
  }
  TPoint PlaceOf(TListBox* list, int index) {
    const TRect rect = list->ItemRect(index);
    return list->ClientToScreen({rect.Left + 10, rect.Top + 3});
  }
  void ClickItem(TListBox* list, int index, const DeviceModifiers& held = {}) {
    ClickAt(PlaceOf(list, index), held);
  }
  static std::string Selected(TListBox* list) {
    std::string result;
    for (int i = 0; i < list->Count(); ++i) result += list->Selected(i) ? 'x' : '.';
    return result;
  }

  TForm* form = nullptr;
  Owned<ListEvents> events;
};

TEST_F(ListTest, OnlyTheUserClicks) {
  TListBox* list = MakeList(20);
  list->SetItemIndex(3);
  EXPECT_EQ(events->clicks, 0);
  ClickItem(list, 5);
  EXPECT_EQ(list->ItemIndex(), 5);
  EXPECT_EQ(events->clicks, 1);
  Press("<down>");
  Press("<end>");
  EXPECT_EQ(list->ItemIndex(), 19);
  EXPECT_EQ(events->clicks, 3);
  EXPECT_GT(list->TopIndex(), 10);
  Press("<down>");
  EXPECT_EQ(events->clicks, 3);
  display().DoubleClick(PlaceOf(list, 18));
  Application()->ProcessMessages();
  EXPECT_EQ(events->doubleClicks, 1);
  // An index that an empty list cannot have is no error.
  list->Clear();
  list->SetItemIndex(0);
  EXPECT_EQ(list->ItemIndex(), -1);
}

TEST_F(ListTest, SeveralAreSelectedWithShiftAndCtrl) {
  TListBox* list = MakeList(6);
  list->SetMultiSelect(true);
  const DeviceModifiers shift{.shift = true};
  const DeviceModifiers control{.control = true};
  ClickItem(list, 1);
  ClickItem(list, 3, shift);
  EXPECT_EQ(Selected(list), ".xxx..");
  ClickItem(list, 2, control);
  ClickItem(list, 5, control);
  EXPECT_EQ(Selected(list), ".x.x.x");
  Press("<+up>");
  EXPECT_EQ(Selected(list), "....xx");
  Press("<^home>");
  Press("<space>");
  EXPECT_EQ(Selected(list), "x...xx");
  // Rewriting a text keeps its row selected, a new window keeps them all.
  list->Items()->Put(4, "new");
  list->SetBorderStyle(bsNone);
  EXPECT_EQ(Selected(list), "x...xx");
  ClickItem(list, 2);
  EXPECT_EQ(Selected(list), "..x...");
  // Another item has taken the place that the selection reaches from.
  list->Items()->Delete(2);
  ClickItem(list, 4, shift);
  EXPECT_EQ(Selected(list), "..xxx");
  // Of several one is left, also where nobody sees the list.
  list->SetParent(nullptr);
  list->SetMultiSelect(false);
  EXPECT_EQ(Selected(list), "....x");
}

TEST_F(ListTest, TypedLettersFindAnItem) {
  TListBox* list = MakeList(0);
  for (const char* text : {"Berlin", "Bern", "Basel", "Cologne"}) list->Items()->Add(text);
  list->SetFocus();
  const auto type = [&](const char16_t* text) {
    Type(text);
    return list->ItemIndex();
  };
  EXPECT_EQ(type(u"be"), 0);
  EXPECT_EQ(type(u"rn"), 1);
  // One letter leads on, quickly or slowly.
  display().Advance(600);
  EXPECT_EQ(type(u"b"), 2);
  EXPECT_EQ(type(u"b"), 0);
  display().Advance(600);
  EXPECT_EQ(type(u"b"), 1);
  EXPECT_EQ(type(u"a"), 2);
}

// A blank is the letter of a name, or ticks.
TEST_F(ListTest, SpaceTicksAtOnceWhatLettersHaveFound) {
  TListBox* list = MakeList(0);
  for (const char* text : {"Amos", "Astra", "Hot Bird", "Thor", "\xDEile"})
    list->Items()->Add(text);
  list->SetMultiSelect(true);
  list->SetExtendedSelect(false);
  list->SetFocus();
  Press("as<space>th<space>hot b");
  EXPECT_EQ(Selected(list), ".x.x.");
  EXPECT_EQ(list->ItemIndex(), 2);
  Press("<space>");
  EXPECT_EQ(Selected(list), ".xxx.");
  display().Advance(1000);
  Type(u"\u015E");
  EXPECT_EQ(list->ItemIndex(), 4);
}

TEST_F(ListTest, TheMiddleButtonScrollsToAPlace) {
  TListBox* list = MakeList(100);
  const TRect window = GetWindowRect(list->Handle());
  const auto click = [&](int y) {
    display().Click({window.Right - 6, y}, 3);
    Application()->ProcessMessages();
    return list->TopIndex();
  };
  EXPECT_NEAR(click((window.Top + window.Bottom) / 2), 47, 4);
  EXPECT_NEAR(click(window.Bottom - 20), 94, 4);
  EXPECT_EQ(click(window.Top + 18), 0);
}

TEST_F(ListTest, SeveralAreTickedOneByOne) {
  TListBox* list = MakeList(5);
  list->SetMultiSelect(true);
  list->SetExtendedSelect(false);
  ClickItem(list, 1);
  ClickItem(list, 3);
  Press("item 4");
  EXPECT_EQ(list->ItemIndex(), 4);
  EXPECT_EQ(Selected(list), ".x.x.");
  // After another key a blank is no letter.
  Press("i<up><space>");
  EXPECT_EQ(Selected(list), ".x...");
  Press("<^A>");
  EXPECT_EQ(Selected(list), "xxxxx");
}

TEST_F(ListTest, ItemsMeasureThemselvesOnce) {
  TListBox* list = MakeList(0);
  list->SetStyle(lbOwnerDrawVariable);
  list->OnMeasureItem = TMeasureItemEvent::Of<&ListEvents::Measure>(events.get());
  for (int i = 0; i < 5; ++i) list->Items()->Add("");
  list->SetTopIndex(1);
  Application()->ProcessMessages();
  EXPECT_EQ(events->measured, (std::vector{0, 1, 2, 3, 4}));
  EXPECT_EQ(list->ItemRect(2).Height(), 20);
  list->SetTopIndex(0);
  const TRect third = list->ItemRect(2);
  EXPECT_EQ(third.Top, 12 + 16);
  EXPECT_EQ(list->ItemAtPos({5, third.Top}, true), 2);
  EXPECT_EQ(list->ItemAtPos({5, third.Top - 1}, true), 1);
}

TEST_F(ListTest, AVirtualListAsksForItsTexts) {
  TListBox* list = MakeList(0);
  list->SetStyle(lbVirtual);
  list->OnData = TLBGetDataEvent::Of<&ListEvents::Data>(events.get());
  list->SetCount(100000);
  EXPECT_EQ(list->Items()->Get(777), "row 777");
  list->SetItemIndex(99999);
  EXPECT_GT(list->TopIndex(), 99900);
}

TEST_F(ListTest, SortedItemsKeepTheirObjects) {
  TListBox* list = MakeList(0);
  list->SetSorted(true);
  TObject* const marks[] = {events.get(), form, list};
  int i = 0;
  for (const char* text : {"pear", "Apple", "fig"}) list->Items()->AddObject(text, marks[i++]);
  EXPECT_EQ(list->Items()->Text(), "Apple\r\nfig\r\npear\r\n");
  EXPECT_EQ(list->Items()->GetObject(0), marks[1]);
  EXPECT_EQ(list->Items()->IndexOf("PEAR"), 2);
  list->RecreateWnd();
  EXPECT_EQ(list->Items()->GetObject(2), marks[0]);
}

// As a form fills it before it shows.
TEST_F(ListTest, AListWithoutAWindowIsLikeOneWithIt) {
  auto* list = New<TListBox>(form);
  list->SetMultiSelect(true);
  for (const char* text : {"pear", "fig", "Apple"}) list->Items()->Add(text);
  list->SetSelected(1, true);
  list->SetItemIndex(0);
  list->SetSorted(true);
  list->Items()->Add("banana");
  const auto look = [&] { return list->Items()->Get(list->ItemIndex()) + Selected(list); };
  EXPECT_EQ(look(), "pear..x.");
  EXPECT_FALSE(list->HandleAllocated());
  list->SetParent(form);
  EXPECT_EQ(look(), "pear..x.");
  EXPECT_EQ(list->Items()->Text(), "Apple\r\nbanana\r\nfig\r\npear\r\n");
}

TEST_F(ListTest, OfTwoEntriesWithOneNameTheChosenOneStaysSo) {
  const auto texts = MakeOwned<TStringList>();
  texts->AddObject("Ann", NumberAsObject(1));
  texts->AddObject("Ben", NumberAsObject(2));
  texts->AddObject("Ben", NumberAsObject(3));
  TListBox* list = MakeList(0);
  TListBox* several = MakeList(0);
  several->SetMultiSelect(true);
  auto* combo = New<TComboBox>(form);
  for (TStrings* items : {list->Items(), several->Items(), combo->Items()})
    items->Assign(texts.get());
  list->SetItemIndex(2);
  several->SetSelected(2, true);
  combo->SetItemIndex(2);
  texts->InsertObject(0, "Aaron", NumberAsObject(4));
  for (TStrings* items : {list->Items(), several->Items(), combo->Items()})
    items->Assign(texts.get());
  EXPECT_EQ(list->ItemIndex(), 3);
  EXPECT_EQ(Selected(several), "...x");
  EXPECT_EQ(combo->ItemIndex(), 3);
}

// A timer that shows how things are fills it every second.
TEST_F(ListTest, WhoReadsOnInAListThatIsFilledAnewStaysThere) {
  const auto texts = MakeOwned<TStringList>();
  for (int i = 0; i < 40; ++i) texts->Add("item " + std::to_string(i));
  const std::function<void(TStrings*)> ways[] = {
      [&](TStrings* items) { items->Assign(texts.get()); },
      [&](TStrings* items) { items->SetText(texts->Text()); },
      [&](TStrings* items) {
        const int chosen = 12;
        items->BeginUpdate();
        items->Clear();
        items->AddStrings(texts.get());
        static_cast<TListBox*>(form->Controls(0))->SetItemIndex(chosen);
        items->EndUpdate();
      },
  };
  for (const auto& fill : ways)
    for (const TListBoxStyle style : {lbStandard, lbOwnerDrawVariable}) {
      while (form->ControlCount() > 0) Free(form->Controls(0));
      TListBox* list = MakeList(40);
      list->SetStyle(style);
      list->SetTopIndex(10);
      list->SetItemIndex(12);
      fill(list->Items());
      EXPECT_EQ(list->TopIndex(), 10) << &fill - ways;
      EXPECT_EQ(list->ItemIndex(), 12) << &fill - ways;
      list->SetFocus();
      Press("<down>");
      EXPECT_EQ(list->ItemIndex(), 13) << &fill - ways;
      // One that is gone is chosen no more, and the last page is a full one.
      list->Items()->SetText("a\nb\nc");
      EXPECT_EQ(list->ItemIndex(), -1);
      EXPECT_EQ(list->TopIndex(), 0);
    }
  TListBox* list = MakeList(5);
  list->SetMultiSelect(true);
  list->SetSelected(1, true);
  list->SetSelected(3, true);
  list->Items()->SetText("item 3\nnew\nitem 1");
  EXPECT_EQ(Selected(list), "x.x");
  list->SetFocus();
  Press("<home><+down>");
  list->Items()->SetText("item 3\nnew\nitem 1\nlast");
  Press("<+down>");
  EXPECT_EQ(Selected(list), "xxx.");
}

// By buttons for up and down.
TEST_F(ListTest, WhatAProgramMovesStaysChosen) {
  for (const bool several : {false, true}) {
    TListBox* list = MakeList(4);
    list->SetMultiSelect(several);
    list->SetItemIndex(2);
    list->SetSelected(2, true);
    const auto chosen = [&] { return list->Items()->Get(list->ItemIndex()) + Selected(list); };
    list->Items()->Exchange(2, 1);
    EXPECT_EQ(chosen(), "item 2.x..");
    list->Items()->Move(1, 3);
    EXPECT_EQ(chosen(), "item 2...x");
    list->Items()->Move(0, 3);
    EXPECT_EQ(chosen(), "item 2..x.");
  }
  TListBox* list = MakeList(50);
  list->SetItemIndex(30);
  for (int i = 30; i > 0; --i) list->Items()->Exchange(i, i - 1);
  EXPECT_EQ(list->TopIndex(), 0);
  // Who looks at others while some pass it stays there.
  list->SetTopIndex(20);
  list->Items()->Move(40, 0);
  EXPECT_EQ(list->TopIndex(), 20);
}

TEST_F(ListTest, KeysGoOnBesideADeletedItem) {
  for (const auto& [key, next] : {std::pair{"<down>", "item 3"}, {"<up>", "item 1"}}) {
    TListBox* list = MakeList(5);
    list->SetItemIndex(2);
    list->SetFocus();
    list->Items()->Delete(2);
    EXPECT_EQ(list->ItemIndex(), -1);
    Press(key);
    EXPECT_EQ(list->Items()->Get(list->ItemIndex()), next);
  }
}

TEST_F(ListTest, SortingKeepsWhatIsSelected) {
  TListBox* list = MakeList(0);
  list->SetMultiSelect(true);
  for (const char* item : {"d", "B", "a", "c"}) list->Items()->Add(item);
  list->SetSelected(0, true);
  list->SetSelected(2, true);
  list->SetItemIndex(1);
  list->SetSorted(true);
  EXPECT_EQ(Selected(list), "x..x");
  EXPECT_EQ(list->Items()->Get(list->ItemIndex()), "B");
}

TEST_F(ListTest, BarsShowWhereTheListStands) {
  TListBox* list = MakeList(5);
  const auto has = [&](std::uint32_t bar) { return (GetWindowStyle(list->Handle()) & bar) != 0; };
  EXPECT_FALSE(has(WS_VSCROLL));
  for (int i = 5; i < 50; ++i) list->Items()->Add("more");
  EXPECT_TRUE(has(WS_VSCROLL));
  EXPECT_FALSE(has(WS_HSCROLL));
  list->Perform(WM_VSCROLL, ScrollParam(SB_THUMBTRACK, 9));
  EXPECT_EQ(list->TopIndex(), 9);
  EXPECT_EQ(GetScrollPos(list->Handle(), SB_VERT), 9);
  // The list scrolls by itself while the thumb is held.
  const TRect place = GetWindowRect(list->Handle());
  display().WhenIdle([&] {
    list->SetTopIndex(20);
    display().ReleaseButton();
  });
  display().MoveMouse({place.Right - 8, place.Top + place.Height() / 3});
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(list->TopIndex(), 20);
  list->SetScrollWidth(400);
  EXPECT_TRUE(has(WS_HSCROLL));
  list->SetScrollWidth(0);
  EXPECT_FALSE(has(WS_HSCROLL));
}

class ComboTest : public ListTest {
 protected:
  void SetUp() override {
    ListTest::SetUp();
    combo = New<TComboBox>(form);
    combo->SetBounds(10, 10, 120, 23);
    combo->SetParent(form);
    for (const char* text : {"one", "two", "three", "four"}) combo->Items()->Add(text);
    combo->OnChange = TNotifyEvent::Of<&ListEvents::Click>(events.get());
    combo->SetFocus();
    Application()->ProcessMessages();
  }
  TPoint Row(int index) { return combo->ClientToScreen({20, 23 + 4 + 22 * index + 11}); }
  TComboBox* combo = nullptr;
};

TEST_F(ComboTest, WhatIsChosenStaysSoInAListThatIsFilledAnew) {
  combo->SetItemIndex(9);  // kept from a longer list
  EXPECT_EQ(combo->ItemIndex(), -1);
  combo->SetItemIndex(1);
  for (const char* texts : {"one\ntwo", "new\none\ntwo", "two\ntwo\ntwo"}) {
    const int place = texts[0] == 't' ? 2 : -1;
    if (place >= 0) combo->SetItemIndex(place);
    combo->Items()->SetText(texts);
    EXPECT_EQ(combo->Text(), "two");
  }
  // By who only looks into it, too.
  combo->OnDropDown = TNotifyEvent::Of<&ListEvents::FillAnew>(events.get());
  Press("<f4><esc>");
  EXPECT_EQ(combo->Text(), "two");
  combo->Items()->SetText("one\nthree");
  EXPECT_EQ(combo->ItemIndex(), -1);
  EXPECT_EQ(events->clicks, 0);
}

TEST_F(ComboTest, WhoTypesTheChosenNumberKeepsIt) {
  combo->Items()->SetText("1\n2\n10\n12");
  for (const char* number : {"1", "2", "10", "12"})
    for (int chosen = -1; chosen < 4; ++chosen) {
      combo->SetItemIndex(chosen);
      display().Advance(1500);
      Press(number);
      EXPECT_EQ(combo->Text(), number) << chosen;
    }
}

TEST_F(ComboTest, TheMouseChoosesFromTheList) {
  Click(combo);
  ASSERT_TRUE(combo->DroppedDown());
  EXPECT_TRUE(combo->Focused());
  display().MoveMouse(Row(1));
  display().Click(Row(2));
  Application()->ProcessMessages();
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
  EXPECT_EQ(events->clicks, 1);
  // A press elsewhere, or on the box again, closes the list and changes nothing.
  for (const TPoint place : {Middle(combo), form->ClientToScreen({300, 200}), TPoint{900, 900}}) {
    combo->SetDroppedDown(true);
    display().Click(place);
    Application()->ProcessMessages();
    EXPECT_FALSE(combo->DroppedDown()) << place.X;
  }
  EXPECT_EQ(events->clicks, 1);
}

// A press may go on to an item. A hand that trembles hasn't gone there.
TEST_F(ComboTest, APressThatSlipsIntoTheListOnlyOpensIt) {
  combo->SetItemIndex(2);
  const TPoint press = combo->ClientToScreen({110, 21});
  Drag(press, {press.X, press.Y + 8});
  EXPECT_TRUE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
  display().Click({press.X, press.Y + 8});
  Application()->ProcessMessages();
  EXPECT_EQ(combo->ItemIndex(), 0);
  combo->SetItemIndex(2);
  Drag(press, {press.X, press.Y + 14});
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 0);
}

TEST_F(ComboTest, WhoKnowsTheListChoosesBeforeItHasOpened) {
  display().Click(Middle(combo));
  display().Click(Row(2));
  Application()->ProcessMessages();
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
}

TEST_F(ComboTest, AHandlerMayTakeTheLitItem) {
  Press("<%down><down><down>");
  combo->TakeLit();
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 1);
  combo->TakeLit();
  EXPECT_EQ(events->clicks, 1);
}

TEST_F(ComboTest, ItsRowsHaveRoomForALargeFont) {
  combo->Font()->SetHeight(-40);
  combo->SetDroppedDown(true);
  const TRect list =
      GetWindowRect(WindowFromPoint(combo->ClientToScreen({20, combo->Height() + 20})));
  EXPECT_GE(list.Height(), 4 * LineHeight(combo->Font()->Handle()));
}

TEST_F(ComboTest, TheChosenItemStaysWhereOthersComeAndGo) {
  combo->SetItemIndex(2);
  const std::string chosen = combo->Text();
  EXPECT_EQ(chosen, combo->Items()->Get(2));
  combo->Items()->Insert(0, "new");
  EXPECT_EQ(combo->ItemIndex(), 3);
  combo->Items()->Delete(1);
  combo->Items()->Exchange(0, 2);
  combo->Items()->Add("last");
  EXPECT_EQ(combo->ItemIndex(), 0);
  EXPECT_EQ(combo->Text(), chosen);
  const auto other = MakeOwned<TStringList>();
  other->Add("other");
  other->Add(chosen);
  combo->SetItems(other.get());
  EXPECT_EQ(combo->ItemIndex(), 1);
  combo->SetText("other");
  EXPECT_EQ(combo->ItemIndex(), 0);
  combo->Items()->Delete(0);
  EXPECT_EQ(combo->ItemIndex(), -1);
  EXPECT_EQ(combo->Text(), "");
}

TEST_F(ComboTest, WhatTheProgramChoosesEndsTheWord) {
  Press("t");
  EXPECT_EQ(combo->Text(), "two");
  combo->SetItemIndex(3);
  Press("h");
  EXPECT_EQ(combo->Text(), "four") << "not \"th\"";
}

TEST_F(ComboTest, TheLastItemCanBeChosenWhenOthersGo) {
  combo->SetItemIndex(3);
  combo->Items()->Delete(0);
  EXPECT_EQ(combo->Text(), "four");
  combo->Items()->Delete(2);
  EXPECT_EQ(combo->ItemIndex(), -1);
  combo->SetItemIndex(0);
  static_cast<TStringList*>(combo->Items())->Sort();
  EXPECT_EQ(combo->Text(), "two");
  combo->Items()->Move(0, 1);
  EXPECT_EQ(combo->Text(), "two");
}

// The list shows what the program does meanwhile, and Enter takes what is lit.
TEST_F(ComboTest, TheOpenListFollowsTheProgram) {
  combo->SetItemIndex(0);
  combo->SetDroppedDown(true);
  Press("<down>");
  combo->Items()->Insert(0, "new");
  combo->Items()->Delete(1);
  Application()->ProcessMessages();
  EXPECT_TRUE(combo->DroppedDown());
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "two");
  combo->SetDroppedDown(true);
  combo->SetItemIndex(3);
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "four");
  combo->SetDroppedDown(true);
  const auto other = MakeOwned<TStringList>();
  for (const char* text : {"a", "b", "c"}) other->Add(text);
  combo->SetItems(other.get());
  Press("<down><down><enter>");
  EXPECT_EQ(combo->Text(), "b");
  // Filled anew, as a list of devices is.
  combo->SetDroppedDown(true);
  combo->SetItems(other.get());
  combo->Items()->Clear();
  combo->Items()->AddStrings(other.get());
  combo->SetText("b");
  EXPECT_TRUE(combo->DroppedDown());
  Press("<down><enter>");
  EXPECT_EQ(combo->Text(), "c");
  combo->SetDroppedDown(true);
  Press("<up><up>");
  combo->SetItems(other.get());
  Press("<enter>");
  EXPECT_EQ(combo->Text(), "a");
}

// Who has not left it types on.
TEST_F(ComboTest, NothingThatComesBetweenEndsAWord) {
  combo->Items()->SetText("Telstar\nTempo");
  const std::function<void()> between[] = {
      [&] { form->FinishActiveEditor(); },
      [&] {
        auto* reminder = New<TForm>(Application());
        reminder->Show();
        Application()->ProcessMessages();
        Free(reminder);
      },
  };
  for (const auto& come : between) {
    display().Advance(1100);
    Press("te");
    EXPECT_EQ(combo->Text(), "Telstar");
    come();
    Press("m");
    EXPECT_EQ(combo->Text(), "Tempo");
  }
}

TEST_F(ComboTest, OneMovementChooses) {
  display().MoveMouse(Middle(combo));
  display().PressButton();
  Application()->ProcessMessages();
  display().MoveMouse(Row(2));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
}

TEST_F(ComboTest, LettersFindAWholeWord) {
  Press("th");
  EXPECT_EQ(combo->ItemIndex(), 2);
  display().Advance(1100);
  Press("t");
  EXPECT_EQ(combo->ItemIndex(), 1);
  display().Advance(1100);
  // None is called so.
  Press("fort");
  EXPECT_EQ(combo->ItemIndex(), 1);
  EXPECT_GT(display().Beeps(), 0);
  display().Advance(1100);
  combo->SetItemIndex(-1);
  Press("tx");
  EXPECT_EQ(combo->ItemIndex(), -1);
  display().Advance(1100);
  combo->SetItemIndex(1);
  // A blank opens the list, Tab takes what is highlighted.
  Press("<space>");
  EXPECT_TRUE(combo->DroppedDown());
  Press("<down><tab>");
  EXPECT_EQ(combo->ItemIndex(), 2);
}

// Also when the program was busy and hears of both movements at once.
TEST_F(ComboTest, AQuickMovementLightsWhereItEnds) {
  combo->SetDroppedDown(true);
  display().MoveMouse(Row(1));
  display().TypeKey(VK_SHIFT);
  display().MoveMouse(Row(2));
  Press("<enter>");
  EXPECT_EQ(combo->ItemIndex(), 2);
}

// By a press elsewhere, too. The mouse has pointed at nothing.
TEST_F(ComboTest, WhatIsTypedIntoTheOpenListIsTaken) {
  display().MoveMouse(Row(3));
  for (const bool isPressed : {true, false}) {
    combo->SetItemIndex(0);
    combo->SetDroppedDown(true);
    Press("tw");
    if (isPressed)
      display().Click(form->ClientToScreen({300, 200}));
    else
      Press("<enter>");
    Application()->ProcessMessages();
    EXPECT_EQ(combo->ItemIndex(), 1);
    display().MoveMouse(Row(3));
    display().Advance(1100);
  }
  for (const char* key : {"one<f4>", "tw<f4>"}) {
    combo->SetDroppedDown(true);
    Press(key);
    EXPECT_FALSE(combo->DroppedDown());
    EXPECT_EQ(combo->ItemIndex(), key[0] == 'o' ? 0 : 1);
    display().Advance(1100);
  }
  combo->SetDroppedDown(true);
  Press("th<esc>");
  EXPECT_EQ(combo->ItemIndex(), 1);
}

TEST_F(ComboTest, TheListClosesWhenItsWindowMoves) {
  combo->SetDroppedDown(true);
  form->SetLeft(form->Left() + 50);
  EXPECT_FALSE(combo->DroppedDown());
  auto* page = New<TScrollBox>(form);
  page->SetBounds(0, 0, 200, 100);
  page->SetParent(form);
  auto* below = New<TPanel>(form);
  below->SetBounds(0, 500, 50, 20);
  below->SetParent(page);
  combo->SetParent(page);
  combo->SetFocus();
  combo->SetDroppedDown(true);
  page->ScrollTo({0, 30});
  EXPECT_FALSE(combo->DroppedDown());
}

TEST_F(ComboTest, EscWhileAnEntryIsHeldChoosesNothing) {
  combo->SetDroppedDown(true);
  display().MoveMouse(Row(2));
  display().PressButton();
  Press("<esc>");
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), -1);
}

TEST_F(ComboTest, TheKeyboardDoesItAlone) {
  Press("<down>");
  EXPECT_EQ(combo->ItemIndex(), 0);
  Press("<f4>");
  EXPECT_TRUE(combo->DroppedDown());
  Press("<down>");
  Press("<down>");
  EXPECT_EQ(combo->ItemIndex(), 0);
  Press("<enter>");
  EXPECT_FALSE(combo->DroppedDown());
  EXPECT_EQ(combo->ItemIndex(), 2);
  Press("<f4>");
  Press("<home>");
  Press("<esc>");
  EXPECT_EQ(combo->ItemIndex(), 2);
  Type(u"t");
  EXPECT_EQ(combo->ItemIndex(), 1);
  EXPECT_EQ(events->clicks, 3);
}

// Who takes over the choice when the list closes finds it there, however it was made.
TEST_F(ComboTest, TellsOfTheClosedListWhenTheChoiceIsTaken) {
  static std::string told;
  combo->OnClick = {form, [](TObject*, TObject*) { told += "click "; }};
  combo->OnChange = {form, [](TObject*, TObject*) { told += "change "; }};
  combo->OnCloseUp = {form, [](TObject*, TObject* sender) {
                        told += "closed:" + static_cast<TComboBox*>(sender)->Text();
                      }};
  const struct {
    const char* keys;  // without any, the mouse chooses
    const char* events;
  } cases[] = {
      {"", "click change closed:three"},
      {"<down><enter>", "click change closed:two"},
      {"<down><tab>", "click change closed:two"},
      {"<down><%up>", "click change closed:two"},
      {"th<f4>", "click change closed:three"},
      {"<enter>", "closed:one"},
      {"<down><esc>", "closed:one"},
      {"<down><f4>", "closed:one"},
  };
  for (const auto& c : cases) {
    display().Advance(1500);
    combo->SetItemIndex(0);
    combo->SetFocus();
    Press("<f4>");
    told.clear();
    *c.keys ? Press(c.keys) : ClickAt(Row(2));
    EXPECT_EQ(told, c.events) << c.keys;
    EXPECT_FALSE(combo->DroppedDown());
  }
}

struct Refuser : TObject {
  void CloseUp(TObject*) { throw EConvertError("refused"); }
  void Click(TObject*) { ++clicks; }
  int clicks = 0;
};

TEST_F(ComboTest, AnErrorWhileAPressClosesTheListLetsThePressGoOn) {
  Refuser refuser;
  auto* list = MakeList(3, {200, 100, 300, 200});
  list->OnClick = TNotifyEvent::Of<&Refuser::Click>(&refuser);
  combo->OnCloseUp = TNotifyEvent::Of<&Refuser::CloseUp>(&refuser);
  Click(combo);
  expectErrors = true;
  ClickItem(list, 1);
  EXPECT_EQ(errors, std::vector<std::string>{"refused"});
  EXPECT_EQ(refuser.clicks, 1);
  EXPECT_EQ(list->ItemIndex(), 1);
}

TEST_F(ComboTest, LooksAsItShould) {
  combo->SetItemIndex(0);
  combo->SetDroppedDown(true);
  display().MoveMouse(Row(2));
  EXPECT_TRUE(MatchesPicture(Picture(form), "platform/controls/combo.png"));
}

TEST_F(ListTest, ItsBarFollowsWhatAnUpdateHasLeft) {
  TListBox* const filledAnew = MakeList(50);
  TListBox* const plain = MakeList(9, {150, 10, 250, 110});
  Application()->ProcessMessages();
  InOneUpdate(filledAnew->Items(), [&] { filledAnew->Items()->SetText(plain->Items()->Text()); });
  Application()->ProcessMessages();
  const TRect bounds = filledAnew->BoundsRect();
  const TPoint origin = form->ClientOrigin();
  const auto seen = [&](int left) {
    return display().Screen(
        Bounds(origin.X + left, origin.Y + bounds.Top, bounds.Width(), bounds.Height()));
  };
  EXPECT_TRUE(seen(filledAnew->Left()).pixels == seen(plain->Left()).pixels);
}

TEST_F(ListTest, LooksAsItShould) {
  TListBox* plain = MakeList(12, {10, 10, 130, 120});
  TListBox* quiet = MakeList(4, {140, 10, 270, 120});
  quiet->SetItemIndex(1);
  TListBox* drawn = MakeList(8, {280, 10, 410, 120});
  drawn->SetStyle(lbOwnerDrawFixed);
  drawn->SetItemHeight(19);
  drawn->OnDrawItem = TDrawItemEvent::Of<&ListEvents::Draw>(events.get());
  TListBox* columns = MakeList(40, {10, 130, 270, 250});
  columns->SetColumns(3);
  TListBox* disabled = MakeList(3, {280, 130, 410, 250});
  disabled->SetEnabled(false);
  ClickItem(plain, 2);
  display().MoveMouse({5, 5});
  EXPECT_TRUE(MatchesPicture(Picture(form), "platform/controls/lists.png"));
}

}  // namespace
