#include "GridFixture.h"
#include "TButton.h"
#include "TcxControlScrollBar.h"

namespace {

class GridInputTest : public GridTest {
 protected:
  TcxGridTableView* view = nullptr;
  void SetUp() override {
    GridTest::SetUp();
    view = form->Satellites;
  }
  std::string State() { return StateOf(view); }
};

TEST_F(GridInputTest, Keys) {
  const struct {
    const char* keys;
    const char* state;
  } cases[] = {
      {"<down><down><up>", "2.1"},
      {"<pgdn>", "17.1"},
      {"<^end>", "32.1"},
      {"<^home>", "1.1"},
      {"<f2>", "1.1 [Satellite 1]"},
      {"<end>!", "1.1 Satellite 1![]"},
      {"<esc>", "1.1"},
      {"X", "1.1 X[]"},
      {"Y<enter>", "2.1"},  // across the end of the row
      {"Z<down>", "3.1"},
      {"<+enter>", "2.1"},
      {"Q<tab>", "3.1"},
      {"<left><home>", "3.1"},  // numbers take no focus
  };
  for (const auto& step : cases) {
    Press(step.keys);
    EXPECT_EQ(State(), step.state) << step.keys;
  }
  EXPECT_EQ(Value(0, 1), "XY");
  EXPECT_EQ(Value(1, 1), "Q");
  EXPECT_EQ(Value(2, 1), "Satellite 3");
  // Tab leaves the list.
  Press("<tab>");
  EXPECT_TRUE(form->OtherGrid->IsFocused());
}

TEST_F(GridInputTest, TabWalksThroughARecordThatIsBeingFilledIn) {
  view = form->Transponders;
  form->OtherGrid->SetFocus();
  view->DataController()->SetOptions({});  // posted when the row is left
  Press("1<tab><tab>2");
  EXPECT_EQ(State(), "1.3 2[]");
  Press("<enter><down>");
  form->OtherGrid->SetFocus();
  Press("<tab>");
  EXPECT_FALSE(form->OtherGrid->IsFocused());
}

TEST_F(GridInputTest, TabGoesOnOnceAValueIsEntered) {
  view = form->Transponders;
  form->OtherGrid->SetFocus();
  const struct {
    const char* keys;
    const char* state;
  } steps[] = {
      {"1<tab><tab>2<tab>", "2.1"},  // past what is right, and over the end of the row
      {"<tab><tab><tab>", "3.1"},
      {"3<enter><+tab>", "3.1"},
  };
  for (const auto& step : steps) {
    Press(step.keys);
    EXPECT_EQ(State(), step.state) << step.keys;
  }
  // Past values that are right, too.
  for (const char* keys : {"<f2><tab><tab>", "<f2><enter><tab>"}) {
    ClickAt(CellPoint(view, 2, 1));
    Press(keys);
    EXPECT_EQ(State(), "3.3") << keys;
  }
  for (const char* end : {"<down>", "<f2><esc>", "click", "<^end>"}) {
    form->OtherGrid->SetFocus();
    Press("4<enter>");
    if (end == std::string("click"))
      ClickAt(CellPoint(view, 2, 2));
    else
      Press(end);
    Press("<tab>");
    EXPECT_FALSE(form->OtherGrid->IsFocused()) << end;
  }
  // From the last cell.
  form->OtherGrid->SetFocus();
  view->Controller().FocusCell(15, 3);
  Press("5<tab>");
  EXPECT_EQ(State(), "16.3");
  Press("<tab>");
  EXPECT_FALSE(form->OtherGrid->IsFocused());
}

// He may be at the next key already, which has Ctrl.
TEST_F(GridInputTest, TabIsWhatItWasWhenItWasPressed) {
  view = form->Transponders;
  form->OtherGrid->SetFocus();
  view->Columns(1)->SetPropertiesClassName("TcxCheckBoxProperties");
  ClickAt(CellPoint(view, 2, 1));
  Press("<f2>");
  display().TypeKey(VK_TAB);
  display().HoldKeys({.control = true});
  Application()->ProcessMessages();
  display().HoldKeys({});
  EXPECT_EQ(State(), "3.2");
  EXPECT_TRUE(form->OtherGrid->IsFocused());
}

// A record goes to its place when it is left, and the next one has its row then.
TEST_F(GridInputTest, WhoLeavesASortedRecordGetsToTheNext) {
  view = form->Transponders;
  form->OtherGrid->SetFocus();
  TcxGridDataController* data = view->DataController();
  data->SetOptions({});  // posted when the row is left
  data->SetMultiSelect(true);
  data->ChangeSorting(3, soAscending);
  const auto state = [&] {
    return StateOf(view) + " record " + std::to_string(data->GetFocusedRecordIndex()) +
           (data->GetSelectedCount() == 1 && data->IsRowSelected(data->GetFocusedRowIndex())
                ? ""
                : ", another one is selected");
  };
  ClickAt(CellPoint(view, 3, 3));
  Press("30000");
  form->Grid->SetFocus();
  EXPECT_EQ(state(), "4.3 record 3");
  ClickAt(CellPoint(view, 4, 1));
  EXPECT_EQ(state(), "4.1 record 4");
  Press("<end>30001<tab>");
  EXPECT_EQ(state(), "4.1 record 5");
}

// Also where it is posted at once: what is typed next would be written over another record.
TEST_F(GridInputTest, TheNextRecordIsTheOneThatWasSeenBelow) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->ChangeSorting(3, soAscending);
  form->OtherGrid->SetFocus();
  for (const bool isPostedAtOnce : {true, false})
    for (const std::string next : {"<down>", "<tab>", "<enter>"}) {
      data->SetOptions(isPostedAtOnce ? TcxDataControllerOptions{dcoImmediatePost}
                                      : TcxDataControllerOptions{});
      view->Controller().FocusCell(3, 3);
      Press("30000" + next);
      EXPECT_EQ(data->GetFocusedRecordIndex(), 4) << next << isPostedAtOnce;
      data->SetValue(3, 3, 27500);
    }
}

TEST_F(GridInputTest, ShiftSelectsNothingOnTheWayToASortedRecord) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetOptions({});
  data->SetMultiSelect(true);
  data->ChangeSorting(3, soAscending);
  for (const char* keys : {"30000<+down>", "30001<+up>"}) {
    ClickAt(CellPoint(view, 3, 3));
    Press(keys);
    EXPECT_EQ(data->GetSelectedCount(), 1) << keys;
    EXPECT_TRUE(data->IsRowSelected(data->GetFocusedRowIndex())) << keys;
    Press("<+down>");
    EXPECT_EQ(data->GetSelectedCount(), 2) << keys;
  }
}

TEST_F(GridInputTest, ShiftSelectsFromWhereASortedRecordWas) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetOptions({});
  data->SetMultiSelect(true);
  data->ChangeSorting(3, soAscending);
  const auto selected = [&] {
    std::string records;
    for (int i = 0; i < data->GetSelectedCount(); ++i)
      records += std::to_string(data->GetRowInfo(data->GetSelectedRowIndex(i)).RecordIndex) + " ";
    return records;
  };
  ClickAt(CellPoint(view, 3, 3));
  Press("30000");
  ClickAt(CellPoint(view, 6, 3), {.shift = true});
  EXPECT_EQ(selected(), "4 5 6 ");

  // A new one that stays empty goes, and the next one has its row.
  data->ChangeSorting(3, soNone);
  ClickAt(CellPoint(view, 3, 3));
  Press("<ins><^+end>");
  EXPECT_EQ(data->GetSelectedCount(), 13);
}

// One that stores no two alike, for instance.
TEST_F(GridInputTest, ShiftSelectsFromARecordWhoseHandlerDeletesAnother) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetOptions({});  // posted when the row is left
  data->SetMultiSelect(true);
  ClickAt(CellPoint(view, 3, 3));
  Press("30000");
  data->OnRecordChanged = TcxDataRecordChangedEvent(
      nullptr, [](TObject*, TcxCustomDataController* sender, int, int item) {
        if (item < 0) sender->DeleteRecord(0);
      });
  Press("<+down><+down>");
  EXPECT_EQ(data->SelectedRecords(), (std::vector{2, 3, 4}));
}

// A "Delete" button is enabled there.
TEST_F(GridInputTest, WhatIsSelectedIsKnownWhenTheFocusIsTold) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetMultiSelect(true);
  static std::vector<int> selected;
  view->OnFocusedRecordChanged = {
      form, [](TObject* lists, TObject*, TcxCustomGridRecord*, TcxCustomGridRecord*, bool) {
        selected =
            static_cast<TListsForm*>(lists)->Transponders->DataController()->SelectedRecords();
      }};
  ClickAt(CellPoint(view, 3, 3));
  EXPECT_EQ(selected, std::vector{3});
  Press("<down>");
  EXPECT_EQ(selected, std::vector{4});
  Press("<+down>");
  EXPECT_EQ(selected, (std::vector{4, 5}));
  ClickAt(CellPoint(view, 2, 3), {.control = true});
  EXPECT_EQ(selected, (std::vector{2, 4, 5}));
}

// Or who deletes it would delete the one that he was led away from.
TEST_F(GridInputTest, ARecordThatAHandlerLeadsToIsSelected) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetMultiSelect(true);
  view->OnFocusedRecordChanged = {
      form, [](TObject* lists, TObject*, TcxCustomGridRecord*, TcxCustomGridRecord*, bool) {
        TcxGridDataController* rows = static_cast<TListsForm*>(lists)->Transponders->DataController();
        if (rows->GetFocusedRecordIndex() == 3) rows->SetFocusedRecordIndex(5);
      }};
  for (const char* keys : {"", "<down>", "<+down>"}) {
    ClickAt(CellPoint(view, *keys ? 2 : 3, 3));
    Press(keys);
    EXPECT_EQ(data->SelectedRecords(), std::vector{5}) << keys;
  }
}

// Or Ctrl+Del would delete the one that was left.
TEST_F(GridInputTest, WhoHasLeftARecordHasSelectedTheNextThoughAHandlerFails) {
  expectErrors = true;
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetOptions({});
  data->SetMultiSelect(true);
  data->OnRecordChanged =
      TcxDataRecordChangedEvent(nullptr, [](TObject*, TcxCustomDataController*, int, int item) {
        if (item < 0) throw Exception("No");
      });
  ClickAt(CellPoint(view, 3, 3));
  Press("30000<down>");
  EXPECT_EQ(errors, std::vector<std::string>{"No"});
  EXPECT_EQ(data->GetFocusedRecordIndex(), 4);
  EXPECT_EQ(data->SelectedRecords(), std::vector{4});
}

// What was pressed has moved from under the mouse, and is clicked all the same.
TEST_F(GridInputTest, AClickReachesARecordThatIsSortedElsewhere) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetOptions({});
  data->ChangeSorting(3, soAscending);
  TcxGridColumn* checks = view->Columns(2);
  checks->SetPropertiesClassName("TcxCheckBoxProperties");
  checks->DataBinding()->SetValueType("Boolean");
  for (const bool immediate : {false, true}) {
    SCOPED_TRACE(immediate);
    view->OptionsBehavior()->SetImmediateEditor(immediate);
    data->SetValue(3, 3, 27500);
    data->SetValue(4, 2, false);
    view->Controller().FocusCell(data->GetRowIndexByRecordIndex(3, false), 3);
    view->Grid()->SetFocus();
    Press("30000");
    form->Grid->SetFocus();
    ClickAt(CellPoint(view, 4, 2));
    if (!immediate) ClickAt(CellPoint(view, 3, 2));
    Press("<enter>");
    EXPECT_EQ(data->GetValue(4, 2).ToText(), "True");
    EXPECT_EQ(data->GetValue(5, 2).ToText(), "");
  }
}

TEST_F(GridInputTest, ANewRecordIsTheOneThatDeleteMeans) {
  view = form->Transponders;
  form->OtherGrid->SetFocus();
  TcxGridDataController* data = view->DataController();
  data->SetMultiSelect(true);
  view->OptionsData()->SetDeletingConfirmation(false);
  ClickAt(CellPoint(view, 4, 1));
  Press("<ins>12<enter><^del>");
  EXPECT_EQ(data->GetRecordCount(), 16);
  EXPECT_EQ(data->GetValue(4, 0).ToText(), "5");
}

TEST_F(GridInputTest, SelectionFollowsTheFocusWhereCodePutsIt) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->SetMultiSelect(true);
  ClickAt(CellPoint(view, 1, 1));
  data->SetBookmark();
  ClickAt(CellPoint(view, 4, 1));
  view->RunNavigatorAction(nbGotoBookmark);
  EXPECT_EQ(data->SelectedRecords(), std::vector{1});
  data->SetFocusedRecordIndex(3);
  EXPECT_EQ(data->SelectedRecords(), std::vector{3});
  Press("<+down><+down>");
  data->SetFocusedRecordIndex(0);
  EXPECT_EQ(data->SelectedRecords(), std::vector{0});
}

// Typing opens the list of polarities; Enter and Tab take what it found.
TEST_F(GridInputTest, RecordsAreEnteredByKeys) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  const auto record = [&](int i) {
    return data->GetValue(i, 1).ToText() + data->GetValue(i, 2).ToText() +
           data->GetValue(i, 3).ToText();
  };
  for (const bool isPostedAtOnce : {true, false})
    for (const std::string next : {"<tab>", "<enter>"}) {
      SCOPED_TRACE(next + std::to_string(isPostedAtOnce));
      data->SetOptions(isPostedAtOnce ? TcxDataControllerOptions{dcoImmediatePost}
                                      : TcxDataControllerOptions{});
      data->SetRecordCount(0);
      data->SetRecordCount(1);
      form->OtherGrid->SetFocus();
      for (const std::string digit : {"1", "2", "3"})
        Press("<ins>" + digit + next + "H" + next + digit + (digit == "2" ? "" : next));
      // The last cell keeps the keyboard: beside it is a record that was there before.
      EXPECT_EQ(State(), "1.3");
      EXPECT_EQ(record(0) + " " + record(1) + " " + record(2) + " " + record(3), "3H3 2H2 1H1 ");
      Press("<tab>");
      EXPECT_FALSE(form->OtherGrid->IsFocused());
    }
}

TEST_F(GridInputTest, AChosenCellIsCopiedPastedAndUndone) {
  Press("New<enter><^z>");
  EXPECT_EQ(State(), "1.1");
  EXPECT_EQ(Value(0, 1), "Satellite 1");
  Press("<^z><^c>");
  EXPECT_EQ(Value(0, 1), "New");
  Press("<down><^v>");
  EXPECT_EQ(State(), "2.1 New[]");
  Press("<enter>");
  // Another record may stand there now.
  view->DataController()->SetValue(0, 1, Variant("Other"));
  Press("<^z>");
  EXPECT_EQ(Value(1, 1), "New");
  // Also from the next row.
  Press("Last<down><^z>");
  EXPECT_EQ(State(), "3.1");
  EXPECT_EQ(Value(2, 1), "Satellite 3");
}

TEST_F(GridInputTest, AHiddenColumnTakesNoKeys) {
  view = form->Transponders;
  view->Columns(2)->SetWidth(0);
  form->OtherGrid->SetFocus();
  for (const bool isShared : {false, true}) {
    view->OptionsView()->SetColumnAutoWidth(isShared);
    EXPECT_EQ(view->ViewInfo().ColumnBounds(2).Width(), 0);
    Press("<right>");
    EXPECT_EQ(State(), "1.3");
    Press("<+enter>");
    EXPECT_EQ(State(), "1.1");
  }
}

TEST_F(GridInputTest, TheBorderBesideAHiddenColumnSizesTheOneInSight) {
  view = form->Transponders;
  view->Columns(1)->SetWidth(0);
  for (const bool isShared : {false, true}) {
    view->OptionsView()->SetColumnAutoWidth(isShared);
    Application()->ProcessMessages();
    const int width = view->Columns(0)->ShownWidth;
    const TPoint border =
        view->Grid()->ClientToScreen({view->ViewInfo().ColumnBounds(0).Right, 10});
    Drag(border, {border.X + 40, border.Y});
    EXPECT_EQ(view->Columns(0)->Width(), width + 40);
    EXPECT_EQ(view->Columns(1)->Width(), 0);
  }
}

TEST_F(GridInputTest, Mouse) {
  const auto click = [&](int row, int column) { ClickAt(CellPoint(view, row, column)); };
  click(3, 1);
  EXPECT_EQ(State(), "4.1");  // the first press chooses
  click(3, 1);
  EXPECT_EQ(State(), "4.1 [Satellite 4]");  // the second opens
  Press("New");
  click(5, 1);
  EXPECT_EQ(State(), "6.1");
  EXPECT_EQ(Value(3, 1), "New");
  click(7, 0);
  EXPECT_EQ(State(), "8.1");  // the row alone
  // A press opens no editor in a list that did not have the focus.
  form->OtherGrid->SetFocus();
  click(7, 1);
  EXPECT_EQ(State(), "8.1");
}

// An empty new record goes when it is left, and all below it move up.
TEST_F(GridInputTest, APressMeansWhatIsThere) {
  view = form->Transponders;
  for (const char* keys : {"<ins>", "<ins><f2>"}) {
    SCOPED_TRACE(keys);
    form->OtherGrid->SetFocus();
    view->Controller().FocusCell(1, 1);
    Press(keys);
    display().Advance(1000);
    ClickAt(CellPoint(view, 5, 3));
    EXPECT_EQ(view->DataController()->GetRecordCount(), 16);
    EXPECT_EQ(State(), "5.3");
    Press("<esc>");
  }
}

TEST_F(GridInputTest, EachButtonChooses) {
  for (const int button : {2, 2, 1, 1}) {
    const int row = 2 + button;
    display().Click(CellPoint(view, row, 1), button);
    Application()->ProcessMessages();
    EXPECT_EQ(State().substr(0, 3), std::to_string(row + 1) + ".1") << button;
    view->DataController()->SetFocusedRowIndex(0);
  }
}

TEST_F(GridInputTest, NumbersAreNumbers) {
  view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  form->OtherGrid->SetFocus();
  expectErrors = true;
  Press("<^home>1x2<enter>");
  EXPECT_EQ(State(), "1.1 [1x2]");
  Press("<end><left><back><enter>");
  EXPECT_EQ(data->GetValue(0, 1).ToText(), "12");
  EXPECT_EQ(State(), "1.2");
  Press("<left><f2><^a><del><enter>");
  EXPECT_TRUE(data->GetValue(0, 1).IsNull());
}

TEST_F(GridInputTest, ARefusedRecordStaysOpen) {
  expectErrors = true;
  form->refuses = true;
  Press("No<enter>");
  EXPECT_EQ(State(), "1.1 [No]");
  EXPECT_EQ(errors.size(), 1u);
  // Nobody gets away from it, and the value is asked for again.
  ClickAt(CellPoint(view, 4, 1));
  EXPECT_EQ(State(), "1.1 [No]");
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(view->ViewInfo().TopRow(), 3);
  ClickAt(CellPoint(view, 4, 1));
  EXPECT_TRUE(view->Controller().Editing().IsInSight());
  Press("<esc>");
  EXPECT_EQ(State(), "1.1");
  EXPECT_EQ(Value(0, 1), "Satellite 1");
  form->refuses = false;
  Press("Yes<enter>");
  EXPECT_EQ(Value(0, 1), "Yes");
}

TEST_F(GridInputTest, CodeFinishesAndCancels) {
  Press("abc");
  view->FinishEditing();
  EXPECT_EQ(Value(0, 1), "abc");
  EXPECT_FALSE(view->DataController()->IsEditing());
  Press("def");
  view->CancelEditing();
  EXPECT_EQ(Value(0, 1), "abc");
  EXPECT_EQ(State(), "1.1");
}

TEST_F(GridInputTest, ColumnsAreResized) {
  const auto border = [&] {
    return form->Grid->ClientToScreen({view->ViewInfo().ColumnBounds(0).Right, 10});
  };
  const auto shown = [&](int column) { return view->Columns(column)->ShownWidth; };
  const int first = shown(0);
  const int second = shown(1);
  const int set = view->Columns(0)->Width();
  Press("abc");
  const TPoint from = border();
  Drag(from, {from.X + 40, from.Y});
  Press("d<enter>");  // it was widened to see more of the text
  EXPECT_EQ(Value(0, 1), "abcd");
  EXPECT_EQ(view->Columns(0)->Width(), first + 40);
  EXPECT_EQ(view->Columns(1)->Width(), second - 40);
  EXPECT_EQ(border().X, from.X + 40);
  Drag(border(), {from.X - 300, from.Y});
  EXPECT_EQ(shown(0), 20);
  EXPECT_EQ(shown(0) + shown(1), first + second);

  // Alone the others only move.
  view->OptionsView()->SetColumnAutoWidth(false);
  Drag(border(), {border().X + 70, from.Y});
  EXPECT_EQ(shown(0), 90);
  EXPECT_EQ(shown(0) + shown(1), first + second + 70);
  view->OptionsView()->SetColumnAutoWidth(true);
  view->Columns(0)->SetWidth(set);

  // Esc takes it back, and nothing else.
  Press("e");
  const int before = shown(0);
  display().Advance(1000);
  display().MoveMouse(border());
  display().PressButton();
  Application()->ProcessMessages();
  display().MoveMouse({border().X + 50, from.Y});
  Application()->ProcessMessages();
  EXPECT_EQ(shown(0), before + 50);
  EXPECT_EQ(GetCursor(), LoadCursor(IDC_HSPLIT));  // the desktop's own
  Press("<esc>");
  EXPECT_EQ(shown(0), before);
  EXPECT_EQ(view->Columns(0)->Width(), set);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(shown(0), before);
  Press("f<enter>");
  EXPECT_EQ(Value(1, 1), "ef");
}

TEST_F(GridInputTest, WhatTheListHasNoUseForIsTheForms) {
  auto* button = New<TButton>(form);
  button->SetBounds(300, 300, 80, 25);
  button->SetParent(form);
  button->SetDefault(true);
  button->SetCancel(true);
  button->OnClick = TNotifyEvent::Of<&TListsForm::ButtonClick>(form);
  Press("<esc>");
  EXPECT_EQ(Taken(), "click ");
  Press("<enter>A<esc>");
  EXPECT_EQ(Taken(), "focus 1 ");
  view->OptionsData()->SetEditing(false);
  view->OptionsBehavior()->SetGoToNextCellOnEnter(false);
  Press("<enter>");
  EXPECT_EQ(Taken(), "click ");
}

TEST_F(GridInputTest, RowsComeAndGo) {
  TcxGridDataController* data = view->DataController();
  Press("<down><ins>");
  EXPECT_EQ(data->GetRecordCount(), 33);
  EXPECT_EQ(State(), "2.1");
  Press("<esc>");
  EXPECT_EQ(data->GetRecordCount(), 32);
  Press("<ins>New<enter>");
  EXPECT_EQ(Value(1, 1), "New");
  Press("<up>");
  display().WhenIdle([&] { Press("<esc>"); });
  Press("<^del>");
  EXPECT_EQ(data->GetRecordCount(), 33);
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<^del>");
  EXPECT_EQ(data->GetRecordCount(), 32);
  view->OptionsData()->SetDeleting(false);
  view->OptionsData()->SetInserting(false);
  Press("<^del><ins>");
  EXPECT_EQ(data->GetRecordCount(), 32);
}

class TDragListener : public TObject {
  CLASS(TDragListener, TObject)
 public:
  void StartDrag(TObject* sender, TDragObject*&) {
    auto* view = static_cast<TcxGrid*>(sender)->ActiveView();
    for (const int record : view->DataController()->SelectedRecords())
      dragged += std::to_string(record) + " ";
  }
  std::string dragged;
};

TEST_F(GridInputTest, RowsAreDragged) {
  view = form->Transponders;
  form->OtherGrid->SetFocus();
  const auto ear = MakeOwned<TDragListener>();
  form->OtherGrid->SetDragMode(dmAutomatic);
  form->OtherGrid->OnStartDrag =
      Event<void(TObject*, TDragObject*&)>::Of<&TDragListener::StartDrag>(ear.get());
  const auto drag = [&](int row, int column, int pause = 1000) {
    display().Advance(pause);
    display().MoveMouse(CellPoint(view, row, column));
    display().PressButton();
    display().MoveMouse(CellPoint(view, row + 4, column));
    display().ReleaseButton();
    Application()->ProcessMessages();
    return std::exchange(ear->dragged, {});
  };
  for (const bool immediate : {true, false}) {
    view->OptionsBehavior()->SetImmediateEditor(immediate);
    EXPECT_EQ(drag(2, 1), "2 ");
    EXPECT_EQ(drag(2, 1), "2 ") << "the cell has the focus";
    EXPECT_EQ(State(), "3.1");
    ClickAt(CellPoint(view, 2, 1));
    EXPECT_EQ(State(), "3.1 [10900]");
    Press("<esc>");
  }
  view->DataController()->SetMultiSelect(true);
  ClickAt(CellPoint(view, 1, 1));
  Press("<esc><+down><+down>");
  EXPECT_EQ(drag(2, 1), "1 2 3 ");
  // Broken off, it is no click either.
  display().MoveMouse(CellPoint(view, 2, 1));
  display().PressButton();
  display().MoveMouse(CellPoint(view, 3, 1));
  Press("<esc>");
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(State(), "3.1");
  EXPECT_EQ(view->DataController()->SelectedRecords(), (std::vector{1, 2, 3}));
  ear->dragged.clear();
  ClickAt(CellPoint(view, 2, 1));
  EXPECT_EQ(view->DataController()->SelectedRecords(), std::vector{2});
  view->OptionsData()->SetEditing(false);
  EXPECT_EQ(drag(4, 3), "4 ");
  EXPECT_EQ(drag(4, 3), "4 ");
  display().Advance(1000);
  ClickAt(CellPoint(view, 5, 3));
  EXPECT_EQ(drag(5, 3, 100), "5 ") << "right after the click";
}

TEST_F(GridInputTest, WhatLiesBelowComesUnderADrag) {
  form->Grid->SetDragMode(dmAutomatic);
  view->OptionsView()->SetColumnAutoWidth(false);
  view->Columns(1)->SetWidth(900);
  Application()->ProcessMessages();
  const int bottom = form->Grid->HScrollBar()->Top();
  display().MoveMouse(CellPoint(view, 2, 1));
  display().PressButton();
  for (const bool down : {true, false}) {
    display().MoveMouse(form->Grid->ClientToScreen({60, down ? bottom - 5 : 5}));
    for (int i = 0; i < 20; ++i) {
      Application()->ProcessMessages();
      display().Advance(100);
    }
    EXPECT_EQ(view->ViewInfo().TopRow() > 0, down);
  }
  display().ReleaseButton();
  Application()->ProcessMessages();
}

TEST_F(GridInputTest, TheWheelMovesNoFocus) {
  display().MoveMouse(CellPoint(view, 3, 1));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(view->ViewInfo().TopRow(), 3);
  EXPECT_EQ(State(), "1.1");
  // The list under the mouse, whoever has the focus.
  display().MoveMouse(CellPoint(form->Transponders, 3, 1));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(form->Transponders->ViewInfo().TopRow(), 3);
  EXPECT_TRUE(form->Grid->IsFocused());
}

// The list was filled, and nobody has been there yet.
TEST_F(GridInputTest, TheFirstPressInAListThatWasTurnedLeavesItThere) {
  view = form->Transponders;
  for (const bool pressesRow : {true, false}) {
    view->DataController()->SetFocusedRowIndex(-1);
    ASSERT_EQ(view->DataController()->GetFocusedRowIndex(), -1);
    view->ViewInfo().SetTopRow(3);
    const TPoint header = view->Grid()->ClientToScreen({60, 8});
    ClickAt(pressesRow ? CellPoint(view, 5, 1) : header);
    EXPECT_EQ(view->ViewInfo().TopRow(), 3);
    EXPECT_EQ(view->DataController()->GetFocusedRowIndex(), pressesRow ? 5 : 3);
    form->Grid->SetFocus();
  }
  // Ctrl adds to nothing.
  view->DataController()->SetMultiSelect(true);
  view->DataController()->SetFocusedRowIndex(-1);
  view->DataController()->ClearSelection();
  ClickAt(CellPoint(view, 5, 1), {.control = true});
  EXPECT_EQ(view->DataController()->GetSelectedCount(), 1);
  // Who has only sorted them can select all.
  form->Grid->SetFocus();
  view->DataController()->SetFocusedRowIndex(-1);
  view->DataController()->ClearSelection();
  ClickAt(view->Grid()->ClientToScreen({60, 8}));
  Press("<^a>");
  EXPECT_EQ(view->DataController()->GetSelectedCount(), view->DataController()->GetRowCount());
}

TEST_F(GridInputTest, TheWheelTurnsTheListAroundAnOpenCell) {
  TcxGridTableView* list = form->Transponders;
  TcxGridEditing& editing = list->Controller().Editing();
  const auto wheel = [&](int delta) {
    display().Wheel(delta);
    Application()->ProcessMessages();
  };
  const std::string before = list->DataController()->GetValue(4, 2).ToText();
  list->Grid()->SetFocus();
  list->Controller().FocusCell(4, 2);
  Press("<f2>");
  display().MoveMouse(CellPoint(list, 4, 2));
  wheel(-120);
  EXPECT_EQ(list->ViewInfo().TopRow(), 3);
  EXPECT_EQ(list->DataController()->GetValue(4, 2).ToText(), before);
  Press("<esc>");

  // What is being typed goes on, also when its row was out of view meanwhile.
  list->Controller().FocusCell(4, 1);
  Press("11");
  wheel(120);
  wheel(120);  // there is nothing above
  ASSERT_TRUE(editing.IsOpen());
  EXPECT_EQ(editing.Edit()->Top(), list->ViewInfo().CellBounds(4, 1).Top);
  Press("5");
  for (int i = 0; i < 2; ++i) wheel(-120);
  EXPECT_EQ(list->ViewInfo().TopRow(), 6);
  EXPECT_FALSE(editing.IsInSight());
  Press("0");
  EXPECT_EQ(list->ViewInfo().TopRow(), 4);
  EXPECT_EQ(editing.Edit()->Top(), list->ViewInfo().CellBounds(4, 1).Top);
  wheel(-120);
  ClickAt(CellPoint(list, 9, 2));
  EXPECT_EQ(list->DataController()->GetValue(4, 1).ToText(), "1150");
  EXPECT_EQ(StateOf(list), "10.2");
}

TEST_F(GridInputTest, WhoScrollsByABarTypesOn) {
  TcxGridTableView* list = form->Transponders;
  list->OptionsView()->SetColumnAutoWidth(false);
  list->Columns(3)->SetWidth(600);
  for (TcxControlScrollBar* bar : {list->Grid()->VScrollBar(), list->Grid()->HScrollBar()}) {
    ASSERT_TRUE(bar->Visible());
    const int middle = std::min(bar->Width(), bar->Height()) / 2;
    ClickAt(CellPoint(list, 1, 1));
    Press("11");
    ClickAt(bar->ClientToScreen({bar->Width() - middle, bar->Height() - middle}));  // an arrow
    Press("50<enter>");
    EXPECT_EQ(list->DataController()->GetValue(1, 1).ToText(), "1150");
  }
}

TEST_F(GridInputTest, WhoScrollsByTheMiddleButtonTypesOn) {
  const std::function<void()> ends[] = {[this] { display().Click(CellPoint(view, 5, 1)); },
                                        [this] { display().TypeKey(VK_ESCAPE); }};
  for (const auto& end : ends) {
    ClickAt(CellPoint(view, 1, 1));
    Press("ab");
    display().MoveMouse(CellPoint(view, 5, 1));
    display().WhenIdle(end);
    display().PressButton(3);  // the middle one
    display().ReleaseButton(3);
    Application()->ProcessMessages();
    Press("c<enter>");
    EXPECT_EQ(Value(1, 1), "abc");
    view->DataController()->SetValue(1, 1, Variant("Satellite 2"));
  }
}

TEST_F(GridInputTest, AHeaderIsAColumns) {
  const auto partAt = [&](int x) { return view->ViewInfo().HitTest({x, 8}); };
  EXPECT_EQ(partAt(view->ViewInfo().ColumnBounds(0).Left + 10).part, TcxGridPart::Header);
  EXPECT_EQ(partAt(5).part, TcxGridPart::None);  // above the indicator
}

TEST_F(GridInputTest, AHintHasTheWholeText) {
  const auto hintAt = [&](int row) {
    THintInfo hint;
    hint.CursorPos = form->Grid->ScreenToClient(CellPoint(view, row, 1));
    form->Grid->Perform(CM_HINTSHOW, 0, reinterpret_cast<LPARAM>(&hint));
    return hint.HintStr;
  };
  const std::string text = "A satellite whose name is longer than its column is wide";
  view->DataController()->SetValue(2, 1, Variant(text));
  Application()->ProcessMessages();
  EXPECT_EQ(hintAt(2), text);
  EXPECT_EQ(hintAt(3), "");
}

TEST_F(GridInputTest, EventsComeInOrder) {
  Press("<down>A<enter>");
  EXPECT_EQ(Taken(), "focus 1 post focus 2 ");
}

}  // namespace
