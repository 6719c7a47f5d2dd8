#include <gmock/gmock.h>

#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "InOneUpdate.h"
#include "ReferencePicture.h"
#include "Seeds.h"
#include "TBitmap.h"
#include "TImageList.h"
#include "TStrings.h"
#include "TcxCheckListBox.h"
#include "TdxStream.h"

namespace {

class TListener : public TObject {
  CLASS(TListener, TObject)
 public:
  std::string events;
  std::function<void()> then;
  void Note(const std::string& event) {
    events += event + " ";
    if (then) then();
  }
  void ClickCheck(TObject*, int index, TcxCheckBoxState before, TcxCheckBoxState now) {
    Note(std::to_string(index) + ":" + "-x?"[before] + "-x?"[now]);
  }
  void ValueChanged(TObject*) { Note("value"); }
  void Measure(TWinControl*, int index, int& height) {
    if (index == 1) height += 20;
    if (then) then();
  }
  void ToValue(TObject*, const TcxCheckStates& states, Variant& value) {
    value = static_cast<int>(std::ranges::count(states, cbsChecked));
  }
  void ToStates(TObject*, const Variant& value, TcxCheckStates& states) {
    for (int i = 0; i < value.ToInteger(); ++i) states.at(static_cast<std::size_t>(i)) = cbsChecked;
  }
};

class CheckListBoxTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    Make();
  }
  void Make() {
    form = MakeForm(300, 200);
    list = New<TcxCheckListBox>(form);
    list->SetBounds(20, 20, 150, 120);
    list->SetParent(form);
    for (const char* name : {"Amos", "Astra", "Badr", "Eutelsat"})
      list->Items()->Add()->SetText(name);
    list->OnClickCheck = TcxClickCheckEvent::Of<&TListener::ClickCheck>(listener.get());
    list->OnEditValueChanged = TNotifyEvent::Of<&TListener::ValueChanged>(listener.get());
    Application()->ProcessMessages();
    list->SetFocus();
    listener->events.clear();
  }
  std::string Marks() {
    std::string marks;
    for (int i = 0; i < list->Items()->Count(); ++i)
      marks += "-x?"[list->Items()->Items(i)->State()];
    return marks;
  }
  TPoint CheckAt(int index) {
    const TRect rect = list->InnerCheckListBox()->GetCheckRect(list->ItemRect(index));
    return list->ClientToScreen({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }
  TPoint TextAt(int index) {
    const TRect rect = list->ItemRect(index);
    return list->ClientToScreen({60, (rect.Top + rect.Bottom) / 2});
  }

  const Owned<TListener> listener = MakeOwned<TListener>();
  TForm* form = nullptr;
  TcxCheckListBox* list = nullptr;
};

TEST_F(CheckListBoxTest, MouseAndSpaceToggle) {
  ClickAt(CheckAt(1));
  EXPECT_EQ(Marks(), "-x--");
  EXPECT_EQ(list->ItemIndex(), 1);
  EXPECT_EQ(listener->events, "value 1:-x ");
  ClickAt(TextAt(2));
  EXPECT_EQ(Marks(), "-x--");
  Press("<space>");
  EXPECT_EQ(Marks(), "-xx-");
  // Each click of two toggles once, and two on the text are one.
  display().Advance(1000);
  display().DoubleClick(CheckAt(0));
  Application()->ProcessMessages();
  EXPECT_EQ(Marks(), "-xx-");
  display().Advance(1000);
  display().DoubleClick(TextAt(0));
  Application()->ProcessMessages();
  EXPECT_EQ(Marks(), "xxx-");
  display().Advance(1000);
  list->AllowDblClickToggle = false;
  display().DoubleClick(TextAt(0));
  Application()->ProcessMessages();
  EXPECT_EQ(Marks(), "xxx-");

  Drag(CheckAt(0), TextAt(0));
  list->Items()->Items(3)->SetEnabled(false);
  ClickAt(CheckAt(3));
  list->SetReadOnly(true);
  ClickAt(CheckAt(0));
  Press("<space>");
  EXPECT_EQ(Marks(), "xxx-");
}

TEST_F(CheckListBoxTest, APressedCheckThatIsScrolledAwayStaysAsItIs) {
  for (int i = 0; i < 20; ++i) list->Items()->Add()->SetText("Hot Bird");
  display().MoveMouse(CheckAt(1));
  display().PressButton();
  Application()->ProcessMessages();
  display().Wheel(-120);
  Application()->ProcessMessages();
  ASSERT_GT(list->TopIndex(), 1);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(Marks(), std::string(24, '-'));
}

TEST_F(CheckListBoxTest, AValueGoesRoundInEachFormat) {
  list->AllowGrayed = true;
  const struct {
    TcxCheckStatesValueFormat format;
    Variant value;
    const char* marks;
  } cases[] = {{cvfIndices, "3;0,1", "xx-?"},
               {cvfCaptions, "8:Eutelsat;4:Amos5:Astra", "xx-?"},
               {cvfStatesString, "1102", "xx-?"},
               {cvfInteger, std::int64_t{3}, "xx--"}};
  for (const auto& c : cases) {
    list->SetEditValueFormat(c.format);
    list->SetEditValue(c.value);
    EXPECT_EQ(Marks(), c.marks);
    ClickAt(CheckAt(0));
    ClickAt(CheckAt(0));  // by way of grayed where there is one
    if (list->Items()->Items(0)->State() == cbsGrayed) ClickAt(CheckAt(0));
    EXPECT_TRUE(Variant::Same(list->EditValue(), c.value)) << list->EditValue().ToText();
  }
}

TEST_F(CheckListBoxTest, TheLastToSpeakCounts) {
  list->SetEditValueFormat(cvfCaptions);
  list->SetEditValue(";5:Astra");
  list->Items()->Items(1)->SetText("Hotbird");  // nobody knows it
  EXPECT_EQ(Marks(), "----");
  list->Items()->Items(1)->SetText("Astra");
  EXPECT_EQ(Marks(), "-x--");
  list->Items()->Items(2)->SetChecked(true);
  list->Items()->Items(1)->SetText("Hotbird");
  EXPECT_EQ(list->EditValue().ToText(), ";7:Hotbird4:Badr");
  list->Items()->Items(0)->SetState(cbsGrayed);
  list->SetEditValueFormat(cvfInteger);
  EXPECT_EQ(Marks(), "-xx-");
  EXPECT_EQ(list->EditValue().ToInt64(), 6);
  list->Items()->Items(0)->SetState(cbsGrayed);
  EXPECT_EQ(Marks(), "-xx-");
}

TEST_F(CheckListBoxTest, NamesFindTheirOwnInAListThatIsWrittenOver) {
  list->SetEditValueFormat(cvfCaptions);
  list->SetEditValue(";5:Astra");
  for (int i = 0; const char* name : {"Yamal", "Amos", "Astra"})
    list->Items()->Items(i++)->SetText(name);
  EXPECT_EQ(Marks(), "--x-");
}

// Wherever the others come and go. What a value says before there are items is for those to come.
TEST_F(CheckListBoxTest, ATickBelongsToItsItem) {
  TcxCheckListBoxItems* const items = list->Items();
  const std::tuple<const char*, std::function<void()>, const char*, int> cases[] = {
      {"one goes", [&] { items->Delete(0); }, "Badr", 0b10},
      {"the last goes", [&] { items->Delete(3); }, "Amos Badr", 0b101},
      {"one in front", [&] { items->Insert(0); }, "Amos Badr", 0b1010},
      {"one behind", [&] { items->Add()->SetText("Yamal"); }, "Amos Badr", 0b101},
      {"moved", [&] { items->Items(0)->SetIndex(3); }, "Badr Amos", 0b1010},
      {"renamed, then one in front",
       [&] {
         items->Items(2)->SetText("Thor");
         items->Insert(0);
       },
       "Amos Thor", 0b1010},
      {"sorted", [&] { list->SetSorted(true); }, "Amos Badr", 0b101},
      {"one that is sorted in", [&] { items->Add()->SetText("Aaa"); }, "Amos Badr", 0b1010}};
  for (const auto& [name, change, ticked, value] : cases) {
    SCOPED_TRACE(name);
    items->Clear();
    list->SetEditValue(0b101);
    for (const char* text : {"Amos", "Astra", "Badr", "Eutelsat"}) items->Add()->SetText(text);
    EXPECT_EQ(Marks(), "x-x-");
    change();
    std::string names;
    for (int i = 0; i < items->Count(); ++i)
      if (items->Items(i)->Checked()) names += (names.empty() ? "" : " ") + items->Items(i)->Text();
    EXPECT_EQ(names, ticked);
    EXPECT_EQ(list->EditValue().ToInteger(), value);
  }
}

TEST_F(CheckListBoxTest, TicksGoWithTheirItems) {
  list->SetEditValue(0b11);
  list->SetItemIndex(1);
  const auto others = MakeOwned<TcxCheckListBox>(nullptr);
  for (const char* text : {"Yamal", "Astra"}) others->Items()->Add()->SetText(text);
  list->Items()->Assign(others->Items());
  EXPECT_EQ(list->ItemIndex(), 1);
  list->SetEditValue(0b11);
  list->Items()->Clear();
  EXPECT_EQ(list->EditValue(), Variant(0));
  list->Items()->Add()->SetText("Thor");
  EXPECT_EQ(Marks(), "-");
  list->Items()->BeginUpdate();
  list->Items()->Clear();
  list->SetEditValue(0b10);
  for (const char* text : {"Amos", "Astra"}) list->Items()->Add()->SetText(text);
  list->Items()->EndUpdate();
  EXPECT_EQ(Marks(), "-x");
}

TEST_F(CheckListBoxTest, AnItemBringsItsTickFromAnotherList) {
  list->SetEditValue(0b11);
  auto* other = New<TcxCheckListBox>(form);
  other->SetParent(form);
  for (int i = 0; i < 2; ++i) list->Items()->Items(0)->SetCollection(other->Items());
  EXPECT_EQ(other->EditValue(), Variant(0b11));
  EXPECT_EQ(Marks(), "--");
}

TEST_F(CheckListBoxTest, AValueWaitsForAllItsNames) {
  list->Items()->Clear();
  list->SetEditValueFormat(cvfCaptions);
  list->SetEditValue(";4:Amos5:Astra");
  list->Items()->Add()->SetText("Amos");
  EXPECT_EQ(Marks(), "x");
  list->Items()->Add()->SetText("Astra");
  EXPECT_EQ(Marks(), "xx");
}

TEST_F(CheckListBoxTest, AnIntegerTakes64Items) {
  while (list->Items()->Count() < 64) list->Items()->Add();
  EXPECT_THROW(list->Items()->Add(), EdxException);
  EXPECT_EQ(list->Count(), 65);
  list->SetEditValueFormat(cvfIndices);
  list->Items()->Add();
  EXPECT_EQ(list->Count(), 66);
}

TEST_F(CheckListBoxTest, AProgramCanHaveAFormatOfItsOwn) {
  list->OnCheckStatesToEditValue =
      TcxCheckStatesToEditValueEvent::Of<&TListener::ToValue>(listener.get());
  list->OnEditValueToCheckStates =
      TcxEditValueToCheckStatesEvent::Of<&TListener::ToStates>(listener.get());
  list->SetEditValue(2);
  EXPECT_EQ(Marks(), "xx--");
  ClickAt(CheckAt(3));
  EXPECT_EQ(list->EditValue(), Variant(3));
}

TEST_F(CheckListBoxTest, TheProgramMayMeasureItems) {
  list->Items()->Items(2)->SetChecked(true);
  const int usual = list->ItemRect(0).Height();
  list->SetOnMeasureItem(TMeasureItemEvent::Of<&TListener::Measure>(listener.get()));
  EXPECT_EQ(list->ItemRect(0).Height(), usual);
  EXPECT_EQ(list->ItemRect(1).Height(), usual + 20);
  ClickAt(CheckAt(1));
  EXPECT_EQ(Marks(), "-xx-");
  list->SetOnMeasureItem({});
  EXPECT_EQ(list->ItemRect(1).Height(), usual);
}

TEST_F(CheckListBoxTest, SortedItemsKeepTheirChecks) {
  list->Items()->Items(3)->SetText("Alcomsat");
  list->Items()->Items(3)->SetChecked(true);
  list->SetSorted(true);
  EXPECT_EQ(list->Items()->Items(0)->Text(), "Alcomsat");
  EXPECT_EQ(Marks(), "x---");
  EXPECT_EQ(list->InnerListBox()->Items()->Get(0), "Alcomsat");
  EXPECT_EQ(list->EditValue().ToInt64(), 1);
}

// As in a plain list, whatever code does with the others.
TEST_F(CheckListBoxTest, TheChosenItemStaysChosen) {
  list->SetItemIndex(1);
  const auto chosen = [&] {
    return list->ItemIndex() < 0 ? "" : list->Items()->Items(list->ItemIndex())->Text();
  };
  list->Items()->Insert(0);
  EXPECT_EQ(chosen(), "Astra");
  list->Items()->Items(0)->SetText("Yamal");
  EXPECT_EQ(chosen(), "Astra");
  list->SetSorted(true);
  EXPECT_EQ(chosen(), "Astra");
  list->Items()->Delete(0);
  EXPECT_EQ(chosen(), "Astra");
  list->Items()->Items(0)->SetText("Zohreh");
  EXPECT_EQ(chosen(), "Zohreh");
  list->Items()->Delete(list->ItemIndex());
  EXPECT_EQ(chosen(), "");
}

// Or "Delete" would take another one.
TEST_F(CheckListBoxTest, OneOfTheItemsThatComeInAnUpdateIsChosenThere) {
  list->SetItemIndex(1);
  for (const int chosen : {0, 4}) {
    InOneUpdate(list->Items(), [&] {
      list->Clear();
      for (const char* name : {"Thor", "Amos", "Astra", "Badr", "Yamal"})
        list->Items()->Add()->SetText(name);
      list->SetItemIndex(chosen);
    });
    EXPECT_EQ(list->ItemIndex(), chosen);
  }
}

TEST_F(CheckListBoxTest, SeveralChosenItemsCanBeDeletedInOneUpdate) {
  list->SetMultiSelect(true);
  for (const char* name : {"Thor", "Yamal"}) list->Items()->Add()->SetText(name);
  for (const int index : {1, 3}) list->SetSelected(index, true);
  InOneUpdate(list->Items(), [&] {
    for (int i = list->Count() - 1; i >= 0; --i)
      if (list->Selected(i)) list->Items()->Delete(i);
  });
  EXPECT_EQ(list->Count(), 4);
  EXPECT_EQ(list->SelCount(), 0);
}

TEST_F(CheckListBoxTest, ShowsItsItemsWhateverChangesThem) {
  TcxCheckListBoxItems* items = list->Items();
  Dice dice(1);
  const auto change = [&] {
    const int at = dice(items->Count() + 1);
    if (at == items->Count())
      items->Add()->SetText(std::to_string(dice(1000)));
    else if (dice(2))
      items->Delete(at);
    else if (dice(2))
      items->Items(at)->SetText(std::to_string(dice(1000)));
    else
      items->Items(at)->SetIndex(dice(items->Count()));
  };
  for (int step = 0; step < 3000; ++step) {
    if (items->Count() < 5) items->Add();
    InOneUpdate(items, [&] {
      for (int i = dice(3); i >= 0; --i) change();
    });
    const TStrings* shown = list->InnerListBox()->Items();
    ASSERT_EQ(shown->Count(), items->Count());
    for (int i = 0; i < items->Count(); ++i)
      ASSERT_EQ(shown->Get(i), items->Items(i)->Text()) << step;
  }
}

TEST_F(CheckListBoxTest, SpaceTicksUnlessANameGoesOnWithIt) {
  list->Items()->Add()->SetText("Hot Bird");
  list->Items()->Add()->SetText("Hot Shot");
  list->SetItemIndex(0);
  Press("<space>hot s");
  EXPECT_EQ(list->ItemIndex(), 5);
  EXPECT_EQ(Marks(), "x-----");
  // Each name at once, and its tick.
  Press("<space>ba<space>as<space>");
  EXPECT_EQ(Marks(), "xxx--x");
}

TEST_F(CheckListBoxTest, HandlersMayDoAnything) {
  expectErrors = true;
  for (const std::string act : {"free", "form", "clear", "raise"})
    for (const int event : {1, 2})
      for (const std::string way : {"click", "double", "space"}) {
        SCOPED_TRACE(act + " " + way);
        Make();
        const ObjectLink alive(list);
        list->SetItemIndex(1);
        int left = event;
        listener->then = [&] {
          if (--left != 0) return;
          if (act == "free") Free(list);
          if (act == "form") Free(form);
          if (act == "clear") list->Items()->Clear();
          if (act == "raise") throw Exception("No");
        };
        if (way == "click") ClickAt(CheckAt(1));
        if (way == "double") display().DoubleClick(TextAt(1));
        if (way == "space") Press("<space>");
        Application()->ProcessMessages();
        listener->then = nullptr;
        EXPECT_LE(left, 0);
        EXPECT_EQ(static_cast<bool>(alive), act == "clear" || act == "raise");
        display().Advance(1000);
      }
}

TEST_F(CheckListBoxTest, WhoMeasuresANewItemMayEndTheList) {
  list->SetOnMeasureItem(TMeasureItemEvent::Of<&TListener::Measure>(listener.get()));
  const ObjectLink alive(list);
  listener->then = [&] { Free(list); };
  TcxCheckListBoxItems* const items = list->Items();
  const MessageScope scope;
  items->Add();
  EXPECT_FALSE(alive);
}

TEST_F(CheckListBoxTest, StoredFormsKeepIt) {
  auto* page = New<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
  List: TcxCheckListBox {
    EditValueFormat = cvfIndices
    Items = < { Text = "One"  State = cbsChecked } { Text = "Two"  Enabled = False  Tag = 7 } >
    Sorted = True
  }
})",
           page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  for (TForm* each : {page, copy}) {
    list = static_cast<TcxCheckListBox*>(each->FindComponent("List"));
    EXPECT_EQ(Marks(), "x-");
    EXPECT_EQ(list->Items()->Items(1)->Tag, 7);
    EXPECT_TRUE(list->Items()->Sorted());
    EXPECT_EQ(list->EditValue().ToText(), ";0");
  }
}

// A form whose value is a text: "x-?".
class TMarksForm : public TForm {
  PUBLISHED_CLASS(TMarksForm, TForm)
 public:
  TcxCheckListBox* List = nullptr;
  void StatesToMarks(TObject*, const TcxCheckStates& states, Variant& value) {
    std::string marks;
    for (const TcxCheckBoxState state : states) marks += "-x?"[state];
    value = marks;
  }
  void MarksToStates(TObject*, const Variant& value, TcxCheckStates& states) {
    const std::string marks = value.ToText();
    for (std::size_t i = 0; i < std::min(marks.size(), states.size()); ++i)
      states[i] = static_cast<TcxCheckBoxState>(std::string_view("-x?").find(marks[i]));
  }
};
std::span<const Published> TMarksForm::PublishedItems() {
  static constexpr Published items[] = {FIELD(List), METHOD(StatesToMarks), METHOD(MarksToStates)};
  return items;
}

TEST_F(CheckListBoxTest, AStoredListWithItsOwnFormatKeepsGrayedChecks) {
  auto* page = New<TMarksForm>(nullptr);
  ReadForm(R"(Page: TMarksForm {
  List: TcxCheckListBox {
    Items = < { Text = "One"  State = cbsGrayed } { Text = "Two" } { State = cbsChecked } >
    OnCheckStatesToEditValue = StatesToMarks
    OnEditValueToCheckStates = MarksToStates
  }
})",
           page);
  list = page->List;
  EXPECT_EQ(Marks(), "?-x");
  EXPECT_EQ(list->EditValue().ToText(), "?-x");
  auto* copy = New<TMarksForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  list = copy->List;
  EXPECT_EQ(Marks(), "?-x");
  // Without the events there are two states alone.
  auto* plain = New<TMarksForm>(nullptr);
  ReadForm(R"(Page: TMarksForm {
  List: TcxCheckListBox { Items = < { State = cbsGrayed } { State = cbsChecked } > }
})",
           plain);
  list = plain->List;
  EXPECT_EQ(Marks(), "-x");
  EXPECT_EQ(list->EditValue(), Variant(2));
}

TEST_F(CheckListBoxTest, FromRightToLeftItOpensAtTheRight) {
  auto* wide = New<TcxCheckListBox>(form);
  wide->SetBounds(180, 20, 100, 120);
  wide->SetBiDiMode(bdRightToLeft);
  wide->SetScrollWidth(300);
  wide->Items()->Add()->SetText("Amos");
  wide->SetParent(form);
  Application()->ProcessMessages();
  const TRect item = wide->InnerListBox()->ItemRect(0);
  EXPECT_LT(item.Left, 0);
  EXPECT_EQ(item.Right, wide->InnerListBox()->ClientWidth());
}

TEST_F(CheckListBoxTest, ManyChangesGiveOneValue) {
  list->Items()->BeginUpdate();
  for (int i = 0; i < 4; ++i) list->Items()->Items(i)->SetChecked(true);
  EXPECT_EQ(listener->events, "");
  list->Items()->EndUpdate();
  EXPECT_EQ(listener->events, "value ");
  EXPECT_EQ(list->EditValue(), Variant(15));
}

TEST_F(CheckListBoxTest, IsPhotographed) {
  form = MakeForm(560, 140);
  auto* images = New<TImageList>(form);
  images->SetWidth(12);
  images->SetHeight(12);
  for (TColor color : {clRed, clGreen, clBlue}) {
    const auto dot = MakeOwned<TBitmap>();
    dot->SetSize(12, 12);
    dot->Canvas()->Brush()->SetColor(color);
    dot->Canvas()->FillRect({0, 0, 12, 12});
    images->Add(dot.get(), nullptr);
  }
  for (int look = 0; look < 5; ++look) {
    list = New<TcxCheckListBox>(form);
    list->SetBounds(8 + 110 * look, 8, 104, 124);
    TcxLookAndFeel* lookAndFeel = list->Style()->LookAndFeel();
    lookAndFeel->SetNativeStyle(look == 0);
    if (look > 0) lookAndFeel->SetKind(static_cast<TcxLookAndFeelKind>(look - 1));
    list->SetParent(form);
    list->SetEditValueFormat(cvfIndices);
    for (const char* name : {"Unchecked", "Checked", "Grayed", "Disabled", "Selected"})
      list->Items()->Add()->SetText(name);
    list->SetEditValue("2;1,3,4");
    list->Items()->Items(3)->SetEnabled(false);
    list->SetItemIndex(4);
    if (look % 2 == 0) continue;
    list->SetImages(images);
    for (int i = 0; i < 3; ++i) list->Items()->Items(i)->SetImageIndex(i);
    list->SetImageLayout(look == 1 ? ilAfterChecks : ilBeforeChecks);
  }
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/editors-extended/checks/check-lists.png"));
}

}  // namespace
