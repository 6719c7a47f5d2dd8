// What comes between a press or a letter and the value that is stored.

#include <array>

#include "Cause.h"
#include "GridFixture.h"
#include "MessageBox.h"
#include "TAction.h"
#include "TButton.h"
#include "TStream.h"
#include "TTimer.h"
#include "TcxBlobEdit.h"
#include "TcxDataFilterCriteria.h"

namespace {

class TListener : public TObject {
  CLASS(TListener, TObject)
 public:
  void RecordChanged(TcxCustomDataController* data, int record, int item) {
    told += std::to_string(record) + "/" + std::to_string(item) + " ";
    if (react) react(record, item);
  }
  void Posted(TcxCustomDataController*) { whenPosted(); }
  void Added(TcxCustomDataController* data, int record) { data->SetValue(record, 0, 1); }
  void Focused(TObject*, TcxCustomGridRecord*, TcxCustomGridRecord* record, bool) {
    if (record) told += std::to_string(record->RecordIndex) + " ";
  }
  void EditChanged(TObject* field) {
    changed = field;
    whileTyping();
  }
  void MouseDown(TObject*, TMouseButton, TShiftState, int, int) { whenPressed(); }
  std::string told;
  TObject* changed = nullptr;
  std::function<void(int, int)> react;
  std::function<void()> whenPosted;
  std::function<void()> whileTyping;
  std::function<void()> whenPressed;
};

class GridBetweenTest : public GridTest {
 protected:
  void SetUp() override {
    GridTest::SetUp();
    view = form->Satellites;
    data = view->DataController();
    view->OptionsBehavior()->SetImmediateEditor(true);
    data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TListener::RecordChanged>(ear.get());
  }
  void TearDown() override {
    data->OnRecordChanged = {};
    GridTest::TearDown();
  }
  std::string State() { return StateOf(view); }
  std::string Told() { return std::exchange(ear->told, {}); }
  // A message that the press sets off takes the release, and is closed by Enter.
  void ClickThroughMessage(int row, int column) {
    display().MoveMouse(CellPoint(view, row, column));
    display().WhenIdle([this] {
      display().ReleaseButton();
      Press("<enter>");
    });
    display().PressButton();
    Application()->ProcessMessages();
    display().MoveMouse(CellPoint(view, row, column) + TPoint{40, 0});
    Application()->ProcessMessages();
  }
  void ATimerTicks() {
    auto* const timer = New<TTimer>(form);
    timer->SetInterval(100);
    timer->OnTimer = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
    display().Advance(150);
    Application()->ProcessMessages();
    Free(timer);
  }
  // With other records, of which some have a name.
  void FillAnew(int first, int end) {
    data->Updating([&] {
      data->SetRecordCount(0);
      data->SetRecordCount(32);
      for (int i = first; i < end; ++i) data->SetValue(i, 1, Variant("Fresh"));
    });
  }
  static void ShowMessage() { MessageDlg("Saved", mtInformation, {mbOK}, 0); }

  Owned<TListener> ear = MakeOwned<TListener>();
  TcxGridTableView* view = nullptr;
  TcxGridDataController* data = nullptr;
};

TEST_F(GridBetweenTest, AMessageDuringAClickLeavesTheMouseFree) {
  form->whilePosting = ShowMessage;
  Press("abc");
  ClickThroughMessage(3, 1);
  EXPECT_EQ(State(), "4.1 [Satellite 4]");
  EXPECT_FALSE(GetCaptureControl());
  Press("9");
  EXPECT_EQ(State(), "4.1 9[]");
}

// As a command does, or a click on a header.
TEST_F(GridBetweenTest, AHandlerThatHearsOfAPostMaySaveAndSort) {
  form->whilePosting = [&] {
    view->FinishEditing();
    data->ChangeSorting(1, soAscending);
  };
  for (const bool postsAtOnce : {true, false}) {
    if (!postsAtOnce) data->SetOptions({});
    data->SetFocusedRecordIndex(3);
    Taken();
    Press("Zoo<enter><up>");
    EXPECT_EQ(Value(3, 1), "Zoo");
    EXPECT_FALSE(data->IsEditing());
    EXPECT_EQ(data->GetRowIndexByRecordIndex(3, false), 31);
    data->ClearSorting(false);
  }
}

TEST_F(GridBetweenTest, WhoSortsWhileHeTypesGoesOn) {
  form->Grid->OnMouseDown = TMouseEvent::Of<&TListener::MouseDown>(ear.get());
  ear->whenPressed = [&] { data->ChangeSorting(1, soDescending); };
  const TRect column = view->ViewInfo().ColumnBounds(1);
  const TPoint header = form->Grid->ClientToScreen({column.Left + 20, column.Top + 8});
  for (const bool postsAtOnce : {true, false}) {
    if (!postsAtOnce) data->SetOptions({});
    data->SetFocusedRecordIndex(3);
    Press("Zo");
    ClickAt(header);
    EXPECT_EQ(data->GetRowIndexByRecordIndex(3, false), 0);  // by what he has typed
    Press("o<enter>");
    EXPECT_EQ(Value(3, 1), "Zoo");
    data->ClearSorting(false);
    data->SetValue(3, 1, Variant("Satellite 4"));
  }
  // A wrong entry is put right first.
  data->SetOptions({dcoImmediatePost});
  form->refuses = true;
  expectErrors = true;
  Press("No");
  ClickAt(header);
  EXPECT_EQ(data->GetItemSortOrder(1), soNone);
  form->refuses = false;
}

// He has only clicked a number, or stepped it, and looks through the rows.
TEST_F(GridBetweenTest, ArrowsAfterSortingChangeNoNumber) {
  view = form->Transponders;
  data = view->DataController();
  view->OptionsBehavior()->SetImmediateEditor(true);
  view->Columns(3)->SetPropertiesClassName("TcxSpinEditProperties");
  const TRect column = view->ViewInfo().ColumnBounds(1);
  const TPoint header = view->Grid()->ClientToScreen({column.Left + 20, column.Top + 8});
  for (const auto& [keys, value] : {std::pair{"", "27500"}, {"<up>", "27501"}}) {
    ClickAt(CellPoint(view, 5, 3));
    Press(keys);
    ClickAt(header);
    Press("<down>");
    EXPECT_EQ(State(), "7.3");
    EXPECT_EQ(data->GetValue(5, 3).ToText(), value);
  }
}

// Its cell opens only as the button is let go.
TEST_F(GridBetweenTest, AnArrowChangesNoTypedNumberInATableThatIsDragged) {
  view = form->Transponders;
  data = view->DataController();
  view->OptionsBehavior()->SetImmediateEditor(true);
  view->Columns(3)->SetPropertiesClassName("TcxSpinEditProperties");
  view->Grid()->SetDragMode(dmAutomatic);
  ClickAt(CellPoint(view, 5, 3));
  Press("7002<down>");
  EXPECT_EQ(State(), "7.3");
  EXPECT_EQ(data->GetValue(5, 3).ToText(), "7002");
}

TEST_F(GridBetweenTest, AnAmountIsTakenBackBesideATotal) {
  view = form->Transponders;
  data = view->DataController();
  view->Columns(1)->SetPropertiesClassName("TcxCurrencyEditProperties");
  ear->whileTyping = [&] { data->SetValue(data->GetFocusedRecordIndex(), 2, Variant(77)); };
  TcxCustomEditProperties* properties = view->Columns(1)->GetProperties();
  properties->OnChange = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  form->OtherGrid->SetFocus();
  view->Controller().FocusCell(0, 1);
  const std::string before = data->GetValue(0, 1).ToText();
  Press("999<enter>");
  EXPECT_EQ(data->GetValue(0, 1).ToText(), "999");
  Press("<^z>");
  EXPECT_EQ(data->GetValue(0, 1).ToText(), before);
  properties->OnChange = {};
}

TEST_F(GridBetweenTest, ATotalFollowsAnAmountThatIsTakenBack) {
  view = form->Transponders;
  data = view->DataController();
  const auto shown = [&](int item) { return data->GetValue(0, item).ToText(); };
  bool stores = false;  // the handler, before it adds up the rows; else it may count the difference
  ear->whileTyping = [&] {
    const Variant told = As<TcxCustomEdit>(ear->changed)->EditValue();
    if (stores) data->UpdateData();
    EXPECT_EQ(shown(1) == told.ToText(), stores);
    data->SetValue(0, 2, told);
  };
  for (const char* kind : {"TcxCurrencyEditProperties", "TcxSpinEditProperties"}) {
    view->Columns(1)->SetPropertiesClassName(kind);
    TcxCustomEditProperties* properties = view->Columns(1)->GetProperties();
    data->SetValue(0, 1, 5);
    properties->OnEditValueChanged = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
    form->OtherGrid->SetFocus();
    view->Controller().FocusCell(0, 1);
    const std::string before = shown(1);
    Press("999<enter>");
    EXPECT_EQ(shown(2), "999") << kind;
    Press("<^z>");
    EXPECT_EQ(shown(1), before) << kind;
    EXPECT_EQ(shown(2), before) << kind;
    data->SetOptions({});
    view->Controller().FocusCell(1, 1);
    view->Controller().FocusCell(0, 1);
    Press("7");
    stores ? data->Post() : view->FinishEditing();
    Press("8<esc>");
    EXPECT_EQ(shown(1) + shown(2), "77") << kind << ": Esc goes back to what a timer has saved";
    properties->OnEditValueChanged = {};
    stores = true;
  }
}

// The program may ask whether a price is meant.
TEST_F(GridBetweenTest, AnEntryIsCheckedOnceAlsoWhereItsHandlerStoresIt) {
  TcxCustomEditProperties* const properties = view->Columns(1)->GetProperties();
  properties->OnValidate = {ear.get(), [](TObject* listener, TObject*, Variant&, std::string&,
                                          bool&) { static_cast<TListener*>(listener)->told += "?"; }};
  properties->OnEditValueChanged = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  ear->whileTyping = [&] { data->UpdateData(); };
  data->OnRecordChanged = {};
  const std::function<void()> ways[] = {[&] { Press("<enter>"); }, [&] { data->Post(); }};
  for (const auto& take : ways) {
    view->Controller().FocusCell(&take - ways, 1);
    Press("new");
    take();
    EXPECT_EQ(Told(), "?");
    EXPECT_EQ(Value(&take - ways, 1), "new");
  }
  properties->OnValidate = {};
  properties->OnEditValueChanged = {};
}

TEST_F(GridBetweenTest, ATotalBesideAnAmountFollowsEsc) {
  std::string typed;
  ear->whileTyping = [&] { typed = As<TcxCustomEdit>(ear->changed)->Text(); };
  view->Columns(1)->SetPropertiesClassName("TcxTextEditProperties");
  TcxCustomEditProperties* properties = view->Columns(1)->GetProperties();
  properties->OnChange = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  properties->ImmediatePost = true;
  for (const char* opened : {"", "<f2>"}) {
    view->Grid()->SetFocus();
    view->Controller().FocusCell(0, 1);
    Taken();
    const std::string before = data->GetValue(0, 1).ToText();
    Press(std::string(opened) + "999");
    EXPECT_NE(typed, before);
    Press("<esc>");
    EXPECT_EQ(typed, before);
    EXPECT_EQ(data->GetValue(0, 1).ToText(), before);
    EXPECT_EQ(Taken(), "");  // nothing is stored
  }
  properties->OnChange = {};
}

TEST_F(GridBetweenTest, EscLeavesACellAlsoWhereTheTotalCannotBeCounted) {
  expectErrors = true;
  view->Columns(1)->SetPropertiesClassName("TcxTextEditProperties");
  TcxCustomEditProperties* properties = view->Columns(1)->GetProperties();
  properties->OnChange = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  ear->whileTyping = [&] { std::ignore = std::stoi(As<TcxCustomEdit>(ear->changed)->Text()); };
  view->Controller().FocusCell(0, 1);
  Press("999<esc>");
  EXPECT_FALSE(view->Controller().Editing().IsOpen());
  EXPECT_FALSE(data->IsEditing());
  properties->OnChange = {};
}

TEST_F(GridBetweenTest, WhatIsTakenBackIsOfTheSameRecord) {
  const std::pair<std::function<void()>, int> cases[] = {
      {[&] { data->InsertRecord(0); }, 5},
      {[&] { data->DeleteRecord(0); }, 3},
      {[&] { data->DeleteRecord(4); }, -1},
  };
  for (const auto& [deed, now] : cases) {
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
    });
    view->Controller().FocusCell(4, 1);
    bool isFirst = true;
    ear->react = [&](int, int) {
      if (std::exchange(isFirst, false)) deed();
    };
    Press("new<enter>");
    const std::string beside = Value(4, 1);
    Press("<^z>");
    EXPECT_EQ(Value(4, 1), beside);
    if (now >= 0) EXPECT_EQ(Value(now, 1), "Satellite 5");
    ear->react = {};
  }
}

// The field that one comes from, here or in another window, changes the order of the rows.
TEST_F(GridBetweenTest, AClickIsForTheRowThatOneHasSeen) {
  TForm* const other = MakeForm(200, 100);
  other->SetTop(450);  // below the table
  data->ChangeSorting(1, soAscending);
  for (TForm* window : {static_cast<TForm*>(form), other}) {
    auto* field = New<TcxTextEdit>(window);
    field->SetParent(window);
    field->SetTop(300);
    field->Properties()->OnEditValueChanged =
        TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
    ear->whileTyping = [&] {
      data->SetValue(0, 1, Variant(field->Text()));
      data->InsertRecord(0);
    };
    window->SetFocus();
    field->SetFocus();
    Press("Zoo");
    const TcxRecordIndex seen = data->GetRowInfo(5).RecordIndex;
    const std::string name = Value(seen, 1);
    ClickAt(CellPoint(view, 5, 1));
    EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), name);
    field->Properties()->OnEditValueChanged = {};
  }
  // There may be another record by then.
  bool isFresh = false;
  ear->react = [&](int, int) {
    if (std::exchange(isFresh, true)) return;
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
    });
  };
  Press("Zoo");
  const int row = view->ViewInfo().TopRow() + 2;
  ClickAt(CellPoint(view, row, 1));
  EXPECT_EQ(data->GetFocusedRowIndex(), row);
}

// The program reads its records again there, and finds one more each time.
TEST_F(GridBetweenTest, AClickThatBringsTheWindowBackIsForTheRowThatOneHasSeen) {
  form->OnActivate = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  int added = 0;
  ear->whileTyping = [&] {
    ++added;
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
      for (int i = 0; i < added; ++i) data->SetValue(data->InsertRecord(0), 1, Variant("New"));
    });
  };
  for (const bool isDouble : {false, true}) {
    display().LeaveProgram();
    Application()->ProcessMessages();
    const std::string seen = Value(5, 1);
    const TPoint place = CellPoint(view, 5, 1);
    isDouble ? display().DoubleClick(place) : display().Click(place);
    Application()->ProcessMessages();
    EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), seen) << isDouble;
  }
  EXPECT_EQ(added, 2);
}

TEST_F(GridBetweenTest, ADoubleClickIsForOneRow) {
  data->ChangeSorting(1, soAscending);
  view->OptionsBehavior()->SetImmediateEditor(true);
  ClickAt(CellPoint(view, 0, 1));
  Press("Zoo");
  const TcxRecordIndex seen = data->GetRowInfo(3).RecordIndex;
  display().DoubleClick(CellPoint(view, 3, 1));
  Application()->ProcessMessages();
  Press("<^a>Mine<enter>");
  EXPECT_EQ(Value(seen, 1), "Mine");
}

// For its menu.
TEST_F(GridBetweenTest, ARightClickSoonAfterALeftOneIsForThatRow) {
  data->ChangeSorting(1, soAscending);
  ClickAt(CellPoint(view, 0, 1));
  Press("Zoo");
  const TcxRecordIndex seen = data->GetRowInfo(3).RecordIndex;
  display().MoveMouse(CellPoint(view, 3, 0));
  for (const int button : {1, 2}) {
    display().PressButton(button);
    display().ReleaseButton(button);
    Application()->ProcessMessages();
  }
  EXPECT_EQ(data->GetFocusedRecordIndex(), seen);
  // By now he has seen what stands there.
  display().Advance(1000);
  display().Click(CellPoint(view, 3, 0), 2);
  Application()->ProcessMessages();
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);
}

TEST_F(GridBetweenTest, AQuickClickAfterTheWheelIsForTheRowThatHasCome) {
  const auto click = [&] {
    display().PressButton();
    display().ReleaseButton();
    Application()->ProcessMessages();
  };
  display().MoveMouse(CellPoint(view, 3, 0));
  click();
  display().Wheel(-120);
  Application()->ProcessMessages();
  ASSERT_GT(view->ViewInfo().TopRow(), 0);
  click();
  EXPECT_EQ(data->GetFocusedRowIndex(), view->ViewInfo().TopRow() + 3);
}

TEST_F(GridBetweenTest, ADoubleClickOnAColumnsBorderChoosesNoRow) {
  ClickAt(CellPoint(view, 5, 1));
  Press("<up><up>");
  const TRect cell = view->ViewInfo().CellBounds(0, 0);
  display().DoubleClick(view->Grid()->ClientToScreen({cell.Right - 1, cell.Top - 8}));
  Application()->ProcessMessages();
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);
}

// It replaces a line, and goes on with a longer text.
TEST_F(GridBetweenTest, ALetterOnAClosedCell) {
  const std::pair<const char*, const char*> cases[] = {
      {"TcxTextEditProperties", "new"},
      {"TcxHyperLinkEditProperties", "http://new"},
      {"TcxMemoProperties", "old\r\ntextnew"},
      {"TcxBlobEditProperties", "old\r\ntextnew"},
  };
  for (const auto& [properties, after] : cases) {
    view->Columns(1)->SetPropertiesClassName(properties);
    auto* blob = Cast<TcxBlobEditProperties>(view->Columns(1)->Properties());
    if (blob) blob->SetBlobEditKind(bekMemo);
    data->SetValue(2, 1, Variant("old\r\ntext"));
    view->Controller().FocusCell(2, 1);
    Press(blob ? "new<^enter>" : "new");
    view->FinishEditing();
    EXPECT_EQ(Value(2, 1), after) << properties;
  }
}

TEST_F(GridBetweenTest, TheFirstLetterStaysAfterAMessageAboutIt) {
  view->Columns(1)->SetPropertiesClassName("TcxTextEditProperties");
  view->Columns(1)->Properties()->OnChange = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  bool isShown = false;
  ear->whileTyping = [&] {
    if (std::exchange(isShown, true)) return;
    data->UpdateData();
    display().WhenIdle([&] { Press("<enter>"); });
    ShowMessage();
  };
  view->Controller().FocusCell(2, 1);
  Press("n");
  Press("ew");
  view->FinishEditing();
  EXPECT_EQ(Value(2, 1), "new");
}

TEST_F(GridBetweenTest, WhoTypesOnWhileTheFirstLetterIsToldFillsTheNextRow) {
  view->Columns(1)->SetPropertiesClassName("TcxTextEditProperties");
  view->Columns(1)->Properties()->OnChange = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  int told = 0;
  ear->whileTyping = [&] {
    if (!told++) Press("<down>b");
  };
  view->Controller().FocusCell(1, 1);
  Press("a");
  view->FinishEditing();
  EXPECT_EQ(Value(1, 1), "a");
  EXPECT_EQ(Value(2, 1), "b");
}

TEST_F(GridBetweenTest, ANoteInItsWindowIsForItsRecordWhileAnotherComes) {
  data->SetOptions({});
  view->Columns(1)->SetPropertiesClassName("TcxBlobEditProperties");
  As<TcxBlobEditProperties>(view->Columns(1)->Properties())->SetBlobEditKind(bekMemo);
  data->SetValue(2, 1, "old ");
  view->Controller().FocusCell(2, 1);
  display().WhenIdle([&] {
    Press("ote");
    data->Append();
  });
  Press("n");
  EXPECT_EQ(Value(2, 1), "old note");
  EXPECT_TRUE(data->GetValue(data->GetFocusedRecordIndex(), 1).IsNull());
}

TEST_F(GridBetweenTest, EscLeavesWhatTheProgramHasSet) {
  data->SetOptions({});
  view->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  Press("typed<enter>");
  ASSERT_TRUE(data->IsEditing());
  data->Updating([&] {
    for (int i = 0; i < 32; ++i) data->SetValue(i, 1, Variant("Fresh"));
  });
  Press("<esc>");
  EXPECT_FALSE(data->IsEditing());
  EXPECT_EQ(Value(0, 1), "Fresh");

  // What a handler adds to a value goes with it.
  ear->react = [&](int record, int item) {
    if (item == 1) data->SetValue(record, 0, Variant(static_cast<int>(Value(record, 1).size())));
  };
  const std::string before = Value(0, 0);
  Press("typed<enter>");
  EXPECT_EQ(Value(0, 0), "5");
  ear->react = {};
  Press("<esc>");
  EXPECT_EQ(Value(0, 0), before);
  EXPECT_EQ(Value(0, 1), "Fresh");
}

// A command saves the table before anything is typed in the new row, or a timer sorts or
// filters it.
TEST_F(GridBetweenTest, ANewRowWaitsForItsText) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  const std::function<void()> saves[] = {
      [&] { view->FinishEditing(); },
      [&] { data->Post(); },
      [&] { data->ChangeSorting(0, data->GetItemSortOrder(0) ? soNone : soDescending); },
      [&] { data->Filter().SetActive(!data->Filter().Active()); },
  };
  for (const auto& save : saves) {
    const int count = data->GetRecordCount();
    const std::string last = Value(count - 1, 1);
    view->Controller().FocusColumn(1);
    data->Append();
    save();
    Press("x<esc>");
    save();
    Press("te");
    save();
    Press("a<enter>");
    save();
    EXPECT_EQ(data->GetRecordCount(), count + 1);
    EXPECT_EQ(Value(count, 1), "tea");
    EXPECT_EQ(Value(count - 1, 1), last);
  }
}

// Until then a button has the keyboard, or for one of a toolbar the search field.
TEST_F(GridBetweenTest, ANewButtonSortsOrShowsAllRowsFirst) {
  auto* button = New<TButton>(form);
  button->SetParent(form);
  auto* search = New<TcxTextEdit>(form);
  search->SetParent(form);
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  const std::function<void()> ways[] = {[&] { data->ChangeSorting(0, soDescending); },
                                        [&] { data->Filter().SetActive(false); }};
  for (TWinControl* from : {static_cast<TWinControl*>(button), static_cast<TWinControl*>(search)})
    for (const auto& way : ways) {
      data->ClearSorting(false);
      data->Filter().SetActive(true);
      const int count = data->GetRecordCount();
      from->SetFocus();
      data->Append();
      if (from == search) data->SetValue(data->GetFocusedRecordIndex(), 0, 99);
      way();
      view->Controller().FocusColumn(1);
      view->Grid()->SetFocus();
      Press("tea<enter>");
      EXPECT_EQ(data->GetRecordCount(), count + 1);
      EXPECT_EQ(Value(count, 1), "tea");
    }
}

TEST_F(GridBetweenTest, ANewRowStaysForWhoSortsOrSearchesByAButton) {
  auto* button = New<TButton>(form);
  button->SetParent(form);
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Append();
  Click(button);
  data->ChangeSorting(0, soDescending);
  data->Filter().SetActive(true);
  EXPECT_EQ(data->GetFocusedRecordIndex(), 32);
}

TEST_F(GridBetweenTest, ARowThatAnAddButtonFillsInIsSortedAndFiltered) {
  data->Append();
  data->SetValue(32, 1, "Aachen");
  data->ChangeSorting(1, soAscending);
  EXPECT_EQ(data->GetRowInfo(0).RecordIndex, 32);
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  EXPECT_EQ(data->GetRowCount(), 32);
}

// A new row that somebody fills in beside the table, also by a field that tells when he pauses; one
// that nobody has touched goes again.
TEST_F(GridBetweenTest, ANewRowIsThereForAFieldBesideTheTable) {
  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  field->SetTop(300);
  ear->whileTyping = [&] { data->SetValue(data->GetFocusedRecordIndex(), 1, field->EditValue()); };
  const int count = data->GetRecordCount();
  const std::function<void()> ways[] = {
      [&] { Press("smith<tab>"); },
      [&] {
        Press("smith");
        ATimerTicks();
      },
  };
  int added = 0;
  for (const auto& fill : ways) {
    data->Append();
    field->SetFocus();
    ClickAt(CellPoint(view, view->ViewInfo().TopRow(), 1));
    EXPECT_EQ(data->GetRecordCount(), count + added);
    field->Properties()->OnEditValueChanged =
        TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
    data->Append();
    field->SetFocus();
    fill();
    ClickAt(CellPoint(view, view->ViewInfo().TopRow(), 1));
    field->Properties()->OnEditValueChanged = {};
    EXPECT_EQ(data->GetRecordCount(), count + ++added);
    EXPECT_EQ(Value(count + added - 1, 1), "smith");
    field->SetText("");
  }
}

// So that rows can be entered one after the other.
TEST_F(GridBetweenTest, AHandlerAddsTheNextRow) {
  const int count = data->GetRecordCount();
  ear->whenPosted = [&] { data->Append(); };
  data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TListener::Posted>(ear.get());
  data->Updating([&] { data->SetFocusedRecordIndex(data->AppendRecord()); });
  EXPECT_EQ(data->GetFocusedRecordIndex(), count);
  view->Controller().FocusColumn(1);
  Press("a<enter>b<enter>c");
  view->FinishEditing();
  Press("d<enter>");
  data->OnAfterPost = {};
  view->Grid()->FinishEditing();
  EXPECT_EQ(data->GetRecordCount(), count + 4);
  std::string entered;
  for (int i = count; i < data->GetRecordCount(); ++i) entered += Value(i, 1);
  EXPECT_EQ(entered, "abcd");
  EXPECT_EQ(Value(0, 1), "Satellite 1");
}

TEST_F(GridBetweenTest, AnOpenCellShowsWhatAHandlerHasPutThere) {
  ear->react = [&](int record, int) {
    if (Value(record, 1) != "Rome") data->SetValue(record, 1, "Rome");
  };
  view->Controller().FocusCell(2, 1);
  Press("romo");
  view->FinishEditing();
  EXPECT_EQ(State(), "3.1 [Rome]");
}

// It has stored the row, and reads all again, with a new total.
TEST_F(GridBetweenTest, WhoTypesGoesOnWhereAHandlerReadsTheTableAgain) {
  view = form->Transponders;
  data = view->DataController();
  data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TListener::Posted>(ear.get());
  ear->whenPosted = [&] {
    const Variant stored[] = {data->GetValue(3, 1), data->GetValue(3, 2)};
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
      for (const int item : {1, 2}) data->SetValue(3, item, stored[item - 1]);
      data->SetValue(3, 3, stored[0]);
    });
  };
  ClickAt(CellPoint(view, 3, 1));
  Press("10");
  data->Post();
  Press("5");
  view->FinishEditing();
  EXPECT_EQ(data->GetValue(3, 1).ToText(), "105");
  for (const std::string next : {"<tab>", "<enter>"}) {
    view->Controller().FocusCell(3, 1);
    Press("20" + next + "L" + next);
    EXPECT_EQ(data->GetValue(3, 1).ToText() + data->GetValue(3, 2).ToText(), "20L") << next;
    data->SetValue(3, 2, "H");
  }
  data->OnAfterPost = {};
}

TEST_F(GridBetweenTest, AHandlerSaysWhereOneGoesOn) {
  view = form->Transponders;
  data = view->DataController();
  data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TListener::RecordChanged>(ear.get());
  ear->react = [&](int record, int item) {
    if (item == 3 && record == data->GetRecordCount() - 1) data->Append();
  };
  form->OtherGrid->SetFocus();
  const int count = data->GetRecordCount();
  data->Append();
  for (const std::string next : {"<tab>", "<enter>"}) {
    Press("10" + next + "H" + next + "275" + next);
    EXPECT_EQ(data->GetValue(data->GetRecordCount() - 2, 1).ToText(), "10") << next;
  }
  EXPECT_EQ(data->GetRecordCount(), count + 3);
  EXPECT_EQ(view->Controller().FocusedColumn(), 1);
  ear->react = [&](int, int item) {
    if (item == 1) data->FocusItem(3);
  };
  Press("10<tab>");
  EXPECT_EQ(view->Controller().FocusedColumn(), 3);
  // It may switch the table off while it stores the entry.
  ear->react = [&](int, int) {
    form->OtherGrid->SetEnabled(false);
    form->OtherGrid->SetEnabled(true);
  };
  data->SetFocusedRecordIndex(4);
  view->Controller().FocusColumn(1);
  Press("12<tab>H<tab>");
  EXPECT_EQ(data->GetValue(4, 1).ToText() + data->GetValue(4, 2).ToText(), "12H");
}

// Also where that moves no row.
TEST_F(GridBetweenTest, AHeaderShowsThatAHandlerHasSorted) {
  ear->whenPosted = [&] { data->ChangeSorting(0, soAscending); };
  data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TListener::Posted>(ear.get());
  view->Columns(0)->SetCaption("");  // so that the mark has room
  Picture(form);
  Press("abc<enter>");
  data->OnAfterPost = {};
  const auto shown = Picture(form).pixels;
  view->ViewInfo().InvalidateAll();
  EXPECT_TRUE(Picture(form).pixels == shown);
}

TEST_F(GridBetweenTest, EscTakesBackWhatAnEditorsHandlerHasSet) {
  data->SetOptions({});
  view->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  ear->whileTyping = [&] { data->SetValue(3, 0, Variant(77)); };
  const auto follow = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  TcxCustomEditProperties* properties = view->Columns(1)->GetProperties();
  for (TNotifyEvent* event : {&properties->OnChange, &properties->OnEditValueChanged}) {
    *event = follow;
    view->Controller().FocusCell(3, 1);
    Press("x<enter>");
    EXPECT_EQ(Value(3, 0), "77");
    Press("<esc>");
    EXPECT_EQ(Value(3, 0), "4");
    EXPECT_EQ(Value(3, 1), "Satellite 4");
    *event = {};
  }
}

// The filter has no place for it any more.
TEST_F(GridBetweenTest, WhoTypesOnAfterSavingStaysInHisRecord) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "s%", "s%");
  for (const bool postsAtOnce : {false, true}) {
    data->SetOptions(postsAtOnce ? Set<TcxDataControllerOption>{dcoImmediatePost}
                                 : Set<TcxDataControllerOption>{});
    data->Filter().SetActive(false);
    data->SetValue(2, 1, Variant("some"));
    data->SetValue(4, 1, Variant("same"));
    data->Filter().SetActive(true);
    view->Controller().FocusCell(0, 1);
    Press("pa");
    form->FinishActiveEditor();
    Press("p");
    view->FinishEditing();
    EXPECT_EQ(Value(2, 1), "pap");
    Press("er<enter>");
    EXPECT_EQ(Value(2, 1), "paper");
    EXPECT_EQ(Value(4, 1), "same");
    view->Grid()->FinishEditing();
    EXPECT_EQ(data->GetRowCount(), 1);
  }
}

// While the program reads a device.
TEST_F(GridBetweenTest, WhoTypesGoesOnAfterTheTableWasGreyedOrHidden) {
  for (const auto set : {&TControl::SetEnabled, &TControl::SetVisible}) {
    view->Controller().FocusCell(2, 1);
    Press("pa");
    (view->Grid()->*set)(false);
    (view->Grid()->*set)(true);
    Press("per<enter>");
    EXPECT_EQ(Value(2, 1), "paper");
  }
}

// Also between two cells, and of a new row; each value may be saved at once.
TEST_F(GridBetweenTest, WhoSavesBetweenTwoCellsStaysInHisRecord) {
  view = form->Transponders;
  data = view->DataController();
  data->Filter().AddItem(nullptr, view->Columns(1), ckLess, "500", 500);
  for (const bool postsAtOnce : {false, true})
    for (const bool isNew : {false, true}) {
      data->Filter().SetActive(false);
      data->SetOptions(postsAtOnce ? Set<TcxDataControllerOption>{dcoImmediatePost}
                                   : Set<TcxDataControllerOption>{});
      for (const int record : {2, 3}) {
        data->SetValue(record, 1, 7);
        data->SetValue(record, 3, 8);
      }
      data->Filter().SetActive(true);
      form->OtherGrid->SetFocus();
      view->Controller().FocusCell(0, 1);
      if (isNew) data->Append();
      const int record = data->GetFocusedRecordIndex();
      Press("700<tab>");
      if (!postsAtOnce) view->FinishEditing();
      Press("<tab>55<tab>");
      EXPECT_EQ(data->GetValue(record, 1).ToText(), "700") << postsAtOnce << isNew;
      EXPECT_EQ(data->GetValue(record, 3).ToText(), "55") << postsAtOnce << isNew;
      EXPECT_EQ(data->GetValue(3, 3).ToText(), "8") << postsAtOnce << isNew;
      Press("<up><down>");
      EXPECT_NE(data->GetFocusedRecordIndex(), record);
    }
}

// The next one is for the next row.
TEST_F(GridBetweenTest, ACommandIsDoneWithTheRowThatItHides) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckNotEqual, "done", "done");
  data->Filter().SetActive(true);
  view->Controller().FocusCell(2, 1);
  int count = data->GetRowCount();
  const std::function<void(int)> ways[] = {
      [&](int record) {
        data->Edit();
        data->SetValue(record, 1, "done");
      },
      [&](int) { data->SetEditValue(1, "done", TcxEditValueSource::Value); },
  };
  for (const auto& enter : ways) {
    const int record = data->GetFocusedRecordIndex();
    enter(record);
    data->Post();
    EXPECT_EQ(data->GetRowCount(), --count);
    EXPECT_NE(data->GetFocusedRecordIndex(), record);
  }
}

// "Delete" or "Print" would do it with another one.
TEST_F(GridBetweenTest, ACommandIsForTheRowInWhichHeHasTyped) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  const std::function<void()> beginnings[] = {
      [] {},
      [&] { view->FinishEditing(); },
      [&] { data->ChangeSorting(0, soDescending); },
  };
  for (int mode = 0; mode < 4; ++mode)
    for (const auto& begin : beginnings) {
      data->SetOptions(mode & 1 ? TcxDataControllerOptions{dcoImmediatePost}
                                : TcxDataControllerOptions{});
      data->ClearSorting(false);
      form->Grid->SetFocus();
      view->Controller().FocusCell(2, 1);
      const int record = data->GetFocusedRecordIndex();
      if (mode & 2) data->Edit();  // as the navigator's button does
      Press("new");
      form->OtherGrid->SetFocus();  // as a button has it
      begin();
      EXPECT_EQ(data->GetFocusedRecordIndex(), record) << mode << &begin - beginnings;
      Press("<+tab><down>");
      EXPECT_EQ(data->GetRowIndexByRecordIndex(record, false), -1);
      data->SetValue(record, 1, "Satellite");
    }
}

// A command that saves while nothing new is typed has nothing to tell, nor has leaving the row.
TEST_F(GridBetweenTest, WhatIsSavedIsNotToldAgain) {
  data->SetValue(2, 1, Variant("some"));
  data->SetValue(4, 1, Variant("same"));
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "s%", "s%");
  data->Filter().SetActive(true);
  for (const bool postsAtOnce : {false, true}) {
    if (postsAtOnce) data->SetOptions({dcoImmediatePost});
    view->Controller().FocusCell(0, 1);
    Told();
    Press("pa");
    view->FinishEditing();
    EXPECT_EQ(Told(), "2/1 2/-1 ");
    view->FinishEditing();
    Press("<down>");
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(State(), "1.1");
    EXPECT_EQ(data->GetFocusedRecordIndex(), 4);
    data->SetValue(2, 1, Variant("some"));
  }
}

// A handler or a timer filters anew while he types: no letter goes to another record.
TEST_F(GridBetweenTest, AFilterLeavesWhoTypesInHisRecord) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  ear->whileTyping = [&] {
    data->Filter().SetActive(false);
    data->Filter().SetActive(true);
  };
  TcxCustomEditProperties* properties = view->Columns(1)->GetProperties();
  for (TNotifyEvent* event : {&properties->OnChange, &properties->OnEditValueChanged}) {
    data->SetValue(2, 1, Variant("Satellite 3"));
    view->Controller().FocusCell(2, 1);
    *event = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
    Press("ab");
    ear->whileTyping();
    Press("c");
    form->FinishActiveEditor();
    EXPECT_EQ(State(), "3.1 abc[]");
    *event = {};
    Press("<down>");
    EXPECT_EQ(Value(2, 1), "abc");
    EXPECT_EQ(data->GetFocusedRecordIndex(), 3);
    EXPECT_EQ(data->GetRowCount(), 31);
    data->Filter().SetActive(false);
  }
  // Not while he types in a search field.
  view->Controller().FocusCell(3, 1);
  Press("abc");
  MakeForm(200, 100)->SetFocus();
  data->Filter().SetActive(true);
  EXPECT_EQ(data->GetRowCount(), 30);
}

// Also one that the filter lets go as he leaves the record before.
TEST_F(GridBetweenTest, WhoGoesToARowOfAFilteredTableIsThere) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  view->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  view->Controller().FocusCell(2, 1);
  for (const char* way : {"<down>", "<enter><down>", "click"}) {
    SCOPED_TRACE(way);
    Press("<ins>ab<ins>cd");
    const int second = data->GetFocusedRecordIndex();
    if (way[0] == '<')
      Press(way);
    else
      ClickAt(CellPoint(view, data->GetFocusedRowIndex() + 1, 1));
    Press("new<enter>");
    EXPECT_EQ(Value(second, 1), "cd");
    EXPECT_EQ(Value(second + 1, 1), "new");
  }
}

TEST_F(GridBetweenTest, WhoTakesALetterBackStaysInHisRecord) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  view->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  view->Controller().FocusCell(2, 1);
  Press("ab<enter>x<esc>new<enter>");
  EXPECT_EQ(Value(2, 1), "new");
  EXPECT_EQ(Value(3, 1), "Satellite 4");
}

// He has left it for a new row, and gives that up again, or the program fills it.
TEST_F(GridBetweenTest, AFilterLetsTheRowBeforeANewOneGo) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  for (const bool isFilled : {false, true}) {
    view->Controller().FocusCell(2, 1);
    Press("new");
    form->OtherGrid->SetFocus();
    data->Append();
    if (isFilled) {
      data->SetValue(data->GetFocusedRecordIndex(), 1, "Satellite");
      data->Post();
    }
    form->Grid->SetFocus();
    Press("<up>");
    EXPECT_EQ(data->GetFocusedRecordIndex(), 31);
    EXPECT_EQ(data->GetRowCount(), 31);
  }
}

// A button "Done": its next press is for the next one.
TEST_F(GridBetweenTest, WhatCodeHasEditedGoesAsTheFilterSays) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  const std::function<void()> ways[] = {
      [&] {
        data->Edit();
        data->SetValue(data->GetFocusedRecordIndex(), 1, "done");
      },
      [&] { data->SetEditValue(1, "done", TcxEditValueSource::Value); },
  };
  for (const auto& edit : ways)
    for (int press = 0; press < 2; ++press) {
      const int rows = data->GetRowCount();
      view->Controller().FocusCell(2, 1);
      edit();
      view->FinishEditing();
      EXPECT_EQ(data->GetRowCount(), rows - 1);
    }
}

// Saving a row takes one away above, and the others have new numbers.
TEST_F(GridBetweenTest, WhatAFilterHidesStaysHiddenWhenHeGoesOn) {
  data->SetValue(4, 1, "hidden");
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  view->Controller().FocusCell(2, 1);
  data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TListener::Posted>(ear.get());
  ear->whenPosted = [&] { data->DeleteRecord(0); };
  Press("ab<down>");
  data->OnAfterPost = {};
  EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), "Satellite 4");
  EXPECT_EQ(data->GetRowCount(), 29);
}

// In a field beside the table, which shows the record: a timer saves meanwhile.
TEST_F(GridBetweenTest, WhoTypesBesideATableStaysInHisRecord) {
  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  data->Filter().AddItem(nullptr, view->Columns(1), ckLike, "Sat%", "Sat%");
  data->Filter().SetActive(true);
  for (const char* name : {"ab", "cd"}) {
    data->Append();
    field->SetFocus();
    const int record = data->GetFocusedRecordIndex();
    view->FinishEditing();
    EXPECT_EQ(data->GetFocusedRecordIndex(), record);
    data->SetValue(record, 1, name);
    view->FinishEditing();
    EXPECT_EQ(data->GetFocusedRecordIndex(), record);
  }
  // Back to the first, which the filter lets go as he leaves the second.
  ClickAt(CellPoint(view, data->GetFocusedRowIndex() - 1, 1));
  Press("<^a>new<enter>");
  EXPECT_EQ(Value(data->GetRecordCount() - 2, 1), "new");
  EXPECT_EQ(Value(data->GetRecordCount() - 1, 1), "cd");
}

// A program that writes capitals does so at each saving.
TEST_F(GridBetweenTest, WhoFindsHisOwnTextGoesOnBehindIt) {
  view->Controller().FocusCell(2, 1);
  Press("rom ");
  view->FinishEditing();
  data->SetValue(2, 1, "ROM ");
  Press("x");
  data->SetValue(2, 1, "ROM XY");
  Press("z<enter>");
  EXPECT_EQ(Value(2, 1), "ROM XYz");
  view->Controller().FocusCell(2, 1);
  Press("<f2>");
  data->SetValue(2, 1, "Berlin");
  Press("Ulm<enter>");
  EXPECT_EQ(Value(2, 1), "Ulm");
}

TEST_F(GridBetweenTest, WhoIsGivenTheKeyboardThatHeHasTypesOn) {
  const std::function<void()> ways[] = {[&] { view->Grid()->SetFocus(); },
                                        [&] { form->SetActiveControl(view->Grid()); },
                                        [&] { form->FocusControl(view->Grid()); }};
  for (const auto& way : ways) {
    view->Controller().FocusCell(2, 1);
    Press("12");
    way();
    Press("3<enter>");
    EXPECT_EQ(Value(2, 1), "123");
  }
}

// A timer fills the table anew while he types, and goes back to his row, which may have moved.
TEST_F(GridBetweenTest, WhoTypesFindsHisRecordAgain) {
  const auto fillAnew = [&](int added, bool goesBack) {
    const int former = data->GetFocusedRecordIndex();
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
      for (int i = 0; i < added; ++i) data->InsertRecord(0);
      if (goesBack) data->SetFocusedRecordIndex(former + added);
    });
  };
  for (const auto& [added, goesBack] : {std::pair{0, false}, {0, true}, {1, true}, {1, false}}) {
    SCOPED_TRACE(testing::Message() << added << goesBack);
    fillAnew(0, false);
    view->Controller().FocusCell(2, 1);
    Press("ne");
    fillAnew(added, goesBack);
    Press("w<enter>");
    EXPECT_EQ(Value(2 + added, 1), "new");
  }
  // What a command has saved comes back, too.
  fillAnew(0, false);
  view->Controller().FocusCell(2, 1);
  Press("ne");
  form->FinishActiveEditor();
  data->Updating([&] {
    data->SetRecordCount(0);
    FillLists(form);
    data->SetValue(2, 1, Variant("ne"));
  });
  Press("w<enter>");
  EXPECT_EQ(Value(2, 1), "new");
}

// The program writes the new rows over the former ones, and one has come above.
TEST_F(GridBetweenTest, WhatOneHasChosenIsDeletedAlsoAfterRowsHaveComeAbove) {
  int first = 0;
  const auto fillOver = [&] {
    const int count = 100 - first;
    data->SetRecordCount(count);
    for (int i = 0; i < count; ++i) {
      data->SetValue(i, 0, Variant(10 * (first + i)));
      data->SetValue(i, 1, Variant("Satellite " + std::to_string(first + i)));
    }
  };
  view->OptionsData()->SetDeletingConfirmation(false);
  for (const bool isMulti : {false, true}) {
    data->SetMultiSelect(isMulti);
    first = 70;
    data->Updating([&] {
      data->SetRecordCount(0);
      fillOver();
    });
    ClickAt(CellPoint(view, 2, 1));
    Press("ne");
    --first;
    data->Updating(fillOver);
    Press("w<enter>");
    EXPECT_EQ(Value(3, 0) + Value(3, 1), "720new");
    EXPECT_EQ(Value(2, 1), "Satellite 71");
    const std::string chosen = Value(data->GetFocusedRecordIndex(), 0);
    --first;
    data->Updating(fillOver);
    Press("<^del>");
    EXPECT_EQ(data->GetRecordCount(), 31);
    for (int i = 0; i < 31; ++i) EXPECT_NE(Value(i, 0), chosen);
  }
}

// A program that stores each row, and reads the table again, holds nobody back.
TEST_F(GridBetweenTest, WhoGoesToAnotherRowGetsThere) {
  data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TListener::Posted>(ear.get());
  ear->whenPosted = [&] {
    std::vector<std::array<Variant, 2>> rows;
    for (int i = 0; i < data->GetRecordCount(); ++i)
      rows.push_back({data->GetValue(i, 0), data->GetValue(i, 1)});
    data->Updating([&] {
      data->SetRecordCount(0);
      for (const auto& row : rows) {
        const int record = data->AppendRecord();
        for (int item : {0, 1}) data->SetValue(record, item, row[item]);
      }
    });
  };
  for (const bool postsAtOnce : {true, false})
    for (const bool isSorted : {false, true})
      for (const char* way : {"<down>", ""}) {
        SCOPED_TRACE(testing::Message() << postsAtOnce << isSorted << way);
        data->SetOptions(postsAtOnce ? TcxDataControllerOptions{dcoImmediatePost}
                                     : TcxDataControllerOptions{});
        data->ClearSorting(false);
        data->Updating([&] {
          data->SetRecordCount(0);
          FillLists(form);
        });
        if (isSorted) data->ChangeSorting(1, soAscending);
        view->Controller().FocusCell(3, 1);
        const std::string first = Value(data->GetFocusedRecordIndex(), 0);
        const std::string next = Value(data->GetRowInfo(4).RecordIndex, 0);
        Press("Zoe");
        *way ? Press(way) : ClickAt(CellPoint(view, 4, 1));
        Press("Max");
        view->FinishEditing();
        EXPECT_EQ(Value(std::stoi(first) - 1, 1), "Zoe");
        EXPECT_EQ(Value(std::stoi(next) - 1, 1), "Max");
      }
  data->OnAfterPost = {};
}

// A command has taken over what was typed, and shows another table.
TEST_F(GridBetweenTest, NothingIsEnteredInTheTableOfTheNextCommand) {
  data->SetOptions({});
  const auto begin = [&](const std::function<void()>& deed) {
    deed();
    Press("ne");
    form->FinishActiveEditor();
    ASSERT_TRUE(data->IsEditing());
  };
  const std::function<void()> deeds[] = {[&] { view->Controller().FocusCell(2, 1); },
                                         [&] { data->Append(); }, [&] { data->Insert(); }};
  for (const bool isEmptied : {true, false})
    for (const auto& deed : deeds) {
      begin(deed);
      const auto command = CausedBy(Cause::Press);
      data->Updating([&] {
        if (isEmptied) data->SetRecordCount(0);
        FillLists(form);
      });
      Press("<esc>");
      ASSERT_EQ(data->GetRecordCount(), 32);
      for (int i = 0; i < 32; ++i) EXPECT_EQ(Value(i, 1), "Satellite " + std::to_string(i + 1));
    }
  // Nor does a row come along in which nobody has written yet.
  data->Append();
  const auto command = CausedBy(Cause::Press);
  FillAnew(0, 32);
  EXPECT_EQ(data->GetRecordCount(), 32);
}

TEST_F(GridBetweenTest, NoKeyLeadsOnFromARowThatItsOwnValueHasTakenAway) {
  data->SetOptions({});
  view->OptionsBehavior()->SetGoToNextCellOnEnter(true);
  view->Columns(1)->SetPropertiesClassName("TcxTextEditProperties");
  TcxCustomEditProperties* properties = view->Columns(1)->Properties();
  for (const char* key : {"<enter>", "<tab>"}) {
    for (int i = 0; i < 32; ++i) data->SetValue(i, 1, "old");
    form->Grid->SetFocus();
    view->Controller().FocusCell(4, 1);
    ear->whileTyping = [&] { FillAnew(0, 32); };
    properties->OnEditValueChanged = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
    Press(std::string("new") + key);
    properties->OnEditValueChanged = {};
    EXPECT_EQ(data->GetFocusedRowIndex(), -1) << key;
  }
}

// A command that has nothing to do with the table, and then a timer that reads it again.
TEST_F(GridBetweenTest, ACommandInTheMiddleOfARowLeavesItToWhoWritesIt) {
  data->SetOptions({});
  data->Append();
  Press("new");
  form->FinishActiveEditor();
  data->Updating([&] {
    data->SetRecordCount(0);
    FillLists(form);
  });
  view->FinishEditing();
  EXPECT_EQ(Value(32, 1), "new");
}

// While a handler shows how far it is.
TEST_F(GridBetweenTest, WhoTypesOnWhileARowIsSavedTypesInTheNext) {
  data->SetOptions({});
  view->Columns(0)->Options()->SetEditing(true);
  const auto breathe = [] { Application()->ProcessMessages(); };
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"Abc Def", [&] { Press("Abc<down>Def"); }},
      {"Abc Def", [&] { Press("Abc<down><f2>Def"); }},
      {"Abc Def", [&] { Press("Abc<down>x<esc>Def"); }},
      {"Abc Def", [&] { Press("Abc<enter>7<enter>Def"); }},
      {"Def Abc", [&] { Press("Abc<ins><tab>Def"); }},
      {"Abc Def",
       [&] {
         Press("Abc");
         display().Click(CellPoint(view, 4, 1));
         Press("Def");
       }},
      {"Abc Def",
       [&] {
         Press("Abc");
         display().TypeText(u"Def");
         data->SetFocusedRowIndex(4);  // by a command
       }},
  };
  for (const std::string event : {"OnBeforePost", "OnAfterPost", "OnRecordChanged"}) {
    const auto saved = TcxDataControllerNotifyEvent::Of<&TListener::Posted>(ear.get());
    ear->whenPosted = breathe;
    data->OnBeforePost = event == "OnBeforePost" ? saved : TcxDataControllerNotifyEvent();
    data->OnAfterPost = event == "OnAfterPost" ? saved : TcxDataControllerNotifyEvent();
    for (const auto& [expected, type] : ways) {
      ear->react = nullptr;
      FillAnew(0, 32);
      view->Controller().FocusCell(3, 1);
      if (event == "OnRecordChanged") ear->react = [&](int, int) { breathe(); };
      type();
      Application()->ProcessMessages();
      view->FinishEditing();
      EXPECT_EQ(Value(3, 1) + " " + Value(4, 1), expected) << event;
    }
  }
}

TEST_F(GridBetweenTest, WhoEntersWhatIsThereTypesOnInTheNextCell) {
  view = form->Transponders;
  data = view->DataController();
  data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TListener::RecordChanged>(ear.get());
  ear->react = [](int, int) { Application()->ProcessMessages(); };
  view->Grid()->SetFocus();
  view->Controller().FocusCell(1, 1);
  Press("4021<tab>H<tab>7004<down>");
  EXPECT_EQ(data->GetValue(1, 2).ToText() + data->GetValue(1, 3).ToText(), "H7004");
}

// His record is deleted, or others are there: the rest of his text is for none of them.
TEST_F(GridBetweenTest, NoLetterGoesToAnotherRecord) {
  const auto stored = MakeOwned<TMemoryStream>();
  data->SaveDataToStream(stored.get());
  const std::pair<const char*, std::function<void()>> deeds[] = {
      {"3.1", [&] { data->DeleteRecord(2); }},
      {"0.1", [&] { FillAnew(0, 32); }},
      // It is there twice, and another one has its place.
      {"0.1", [&] { FillAnew(3, 5); }},
      {"0.1",
       [&] {
         stored->SetPosition(0);
         data->LoadDataFromStream(stored.get());
       }},
  };
  for (const auto& [state, deed] : deeds) {
    view->Controller().FocusCell(2, 1);
    Press("ne");
    deed();
    const std::string there = Value(2, 1);
    Press("w<enter>next<tab><down>");
    EXPECT_EQ(State(), state);
    EXPECT_EQ(Value(2, 1), there);
    display().Advance(1000);
    Press("<down>x");
    view->FinishEditing();
    EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), "x");
  }
  // A new one is for what comes next, and who deletes his own knows of it.
  view->Controller().FocusCell(2, 1);
  Press("ne");
  data->DeleteRecord(2);
  data->Append();
  Press("first<enter>");
  EXPECT_EQ(Value(data->GetRecordCount() - 1, 1), "first");
  view->Controller().FocusCell(2, 1);
  Press("ne");
  data->DeleteFocused();
  Press("<down>next<enter>");
  EXPECT_EQ(Value(3, 1), "next");

  // Nor where he goes on to the next cell.
  TcxGridDataController* const transponders = form->Transponders->DataController();
  ClickAt(CellPoint(form->Transponders, 2, 1));
  Press("1<tab>");
  transponders->DeleteRecord(2);
  Press("L<tab>3<tab>");
  EXPECT_EQ(transponders->GetValue(2, 2).ToText(), "H");
  EXPECT_EQ(transponders->GetValue(2, 3).ToText(), "27500");
  display().Advance(1000);
  Press("L<tab>");
  {
    const auto command = CausedBy(Cause::Press);
    transponders->DeleteRecord(2);
  }
  Press("4<tab>");
  EXPECT_EQ(transponders->GetValue(2, 3).ToText(), "4") << "he has asked for it";

  // His own stays his where a timer reads the table again, though a value has changed.
  ClickAt(CellPoint(form->Transponders, 1, 1));
  Press("1<tab>");
  transponders->Updating([&] {
    transponders->SetRecordCount(0);
    FillLists(form);
  });
  Press("L<tab>");
  EXPECT_EQ(transponders->GetValue(1, 2).ToText(), "L");
}

// While a program shows the focused record's values in fields, others may come and go.
TEST_F(GridBetweenTest, AProgramKnowsWhetherThereIsAnotherRecord) {
  data->OnRecordChanged = {};
  view->OnFocusedRecordChanged =
      TcxGridFocusedRecordChangedEvent::Of<&TListener::Focused>(ear.get());
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[&] { data->SetFocusedRecordIndex(5); }, "5 "},
      {[&] { data->AppendRecord(); }, ""},
      {[&] { data->InsertRecord(0); }, "6 "},  // it has another number
      {[&] { data->DeleteRecord(1); }, "5 "},
      {[&] { data->DeleteRecord(data->GetRecordCount() - 1); }, ""},
      {[&] { data->SetRecordCount(10); }, ""},
      {[&] { data->ChangeSorting(0, soDescending); }, ""},
      {[&] { data->SetValue(5, 0, Variant(100)); }, ""},
      {[&] { data->DeleteRecord(5); }, "8 "},
  };
  for (const auto& [deed, told] : cases) {
    deed();
    EXPECT_EQ(Told(), told);
  }
  view->OnFocusedRecordChanged = {};
}

TEST_F(GridBetweenTest, AProgramMayOpenEachCellThatOneComesTo) {
  view->Controller().FocusCell(2, 1);
  view->OnFocusedRecordChanged = {
      form, [](TObject* lists, TObject*, TcxCustomGridRecord*, TcxCustomGridRecord*, bool) {
        static_cast<TListsForm*>(lists)->Satellites->Controller().Editing().Open();
      }};
  Press("a<down>");
  EXPECT_EQ(State(), "4.1 [Satellite 4]");
  view->OnFocusedRecordChanged = {};
}

// A click on a row leads to the fields that show it.
TEST_F(GridBetweenTest, AHandlerMayLeadToAnotherControl) {
  view->OnFocusedRecordChanged = {
      form, [](TObject* lists, TObject*, TcxCustomGridRecord*, TcxCustomGridRecord*, bool) {
        static_cast<TListsForm*>(lists)->OtherGrid->SetFocus();
      }};
  ClickAt(CellPoint(view, 3, 1));
  EXPECT_TRUE(form->OtherGrid->IsFocused());
  EXPECT_EQ(State(), "4.1");
  view->OnFocusedRecordChanged = {};
}

// Whoever he was on his way to.
TEST_F(GridBetweenTest, AHandlerLeadsBackToAWrongEntry) {
  ear->react = [&](int record, int) {
    if (Value(record, 1) == "wrong") view->Grid()->SetFocus();
  };
  const std::function<void()> ways[] = {
      [&] { form->OtherGrid->SetFocus(); },
      [&] { ClickAt(CellPoint(form->Transponders, 1, 1)); },
  };
  for (const auto& leave : ways) {
    view->Grid()->SetFocus();
    view->Controller().FocusCell(2, 1);
    Press("wrong");
    leave();
    Press("right<enter>");
    EXPECT_EQ(Value(2, 1), "right") << &leave - ways;
  }
}

// He has pressed a key for it.
TEST_F(GridBetweenTest, WhatACommandShowsIsForTheNextLetters) {
  auto* const actions = New<TActionList>(form);
  auto* const command = New<TAction>(form);
  command->SetActionList(actions);
  command->SetShortCut(VK_F8);
  command->OnExecute = TNotifyEvent::Of<&TListener::EditChanged>(ear.get());
  const std::function<void()> deeds[] = {
      [&] { data->DeleteRecord(2); },
      [&] {
        FillAnew(0, 32);
        data->SetFocusedRecordIndex(2);
      },
  };
  for (const auto& deed : deeds) {
    ear->whileTyping = deed;
    view->Controller().FocusCell(2, 1);
    Press("ne<f8>x<enter>");
    EXPECT_EQ(Value(2, 1), "x");
  }
  // Also soon after his record has gone by itself.
  ear->whileTyping = [&] { data->SetFocusedRowIndex(6); };
  view->Controller().FocusCell(2, 1);
  Press("ne");
  data->DeleteRecord(2);
  Press("w<f8>x<enter>");
  EXPECT_EQ(Value(6, 1), "x");
}

// Whoever takes it over.
TEST_F(GridBetweenTest, EachValueIsToldWithItsColumn) {
  data->SetOptions({});
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"post", [&] { data->Post(); }},
      {"filter", [&] { data->Filter().SetActive(!data->Filter().Active()); }},
      {"sort", [&] { data->ChangeSorting(0, soDescending); }},
      {"move", [&] { data->SetFocusedRowIndex(4); }},
  };
  for (const auto& [name, way] : ways) {
    data->SetFocusedRecordIndex(0);
    Told();
    Press("abc");
    way();
    view->FinishEditing();
    EXPECT_TRUE(Told().starts_with("0/1 0/-1 ")) << name;
  }
  data->SetFocusedRecordIndex(0);
  view->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  Press("xyz<enter>");
  Told();
  Press("<esc>");
  EXPECT_EQ(Told(), "0/1 0/-1 ");
}

// Also of a total that is set for an entered price, and by whatever key one leaves the row.
TEST_F(GridBetweenTest, WhoSavesAPostedRowHasHeardOfItsValues) {
  data->SetOptions({});
  ear->react = [&](int record, int item) {
    if (item == 1) data->SetValue(record, 0, 77);
  };
  ear->whenPosted = [&] { ear->told += "posted "; };
  data->OnAfterPost = TcxDataControllerNotifyEvent::Of<&TListener::Posted>(ear.get());
  for (const char* leaves : {"<down>", "<enter><down>", "<up>"}) {
    data->SetFocusedRecordIndex(2);
    data->SetValue(2, 0, 0);
    Told();
    Press(std::string("abc") + leaves);
    const std::string told = Told();
    const auto posted = told.find("posted");
    EXPECT_LT(told.find("2/1"), posted) << leaves << ": " << told;
    EXPECT_LT(told.find("2/0"), posted) << leaves << ": " << told;
    data->SetValue(2, 1, "");
  }
  // Who changes it himself keeps that out by a flag.
  bool isMine = false;
  ear->react = [&](int record, int item) {
    if (item < 0 || isMine) return;
    const ScopedValue mine(isMine, true);
    data->SetValue(record, 1, data->GetValue(record, 1).ToText() + "!");
  };
  data->SetFocusedRecordIndex(2);
  Press("abc<down>");
  EXPECT_EQ(data->GetDisplayText(2, 1), "abc!");
  data->OnAfterPost = {};
  // Or it is counted as the row is posted.
  ear->react = {};
  form->whilePosting = [&] { data->SetValue(2, 0, 78); };
  data->SetFocusedRecordIndex(2);
  Told();
  Press("abc<down>");
  EXPECT_EQ(Told(), "2/1 2/0 2/-1 ");
  // Or corrected: then it is another one.
  form->whilePosting = [&] { data->SetValue(data->GetEditingRecordIndex(), 1, "ABC"); };
  Press("abc<down>");
  EXPECT_EQ(Told(), "3/1 3/1 3/-1 ");
  form->whilePosting = {};
  // Or a new row begins with it.
  data->OnNewRecord = TcxDataRecordEvent::Of<&TListener::Added>(ear.get());
  data->Append();
  EXPECT_EQ(Told(), "32/0 ");
  // Or has of its group.
  data->Cancel();
  data->SetOptions({dcoAssignGroupingValues});
  data->Groups().ChangeItemGroupIndex(1, 0);
  Told();
  data->Append();
  EXPECT_EQ(Told(), "32/1 32/0 ");
  data->Groups().ChangeItemGroupIndex(1, -1);
  // Who fills the table in one go would reckon at each row.
  data->Updating([&] {
    for (int i = 0; i < 3; ++i) {
      data->Append();
      data->SetValue(data->GetEditingRecordIndex(), 1, "new");
      data->Post();
    }
  });
  data->OnNewRecord = {};
  EXPECT_EQ(Told(), "");
}

}  // namespace
