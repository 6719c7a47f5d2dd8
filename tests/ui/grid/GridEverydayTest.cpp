// What people do in a table a hundred times a day.

#include "Clipboard.h"
#include "GridFixture.h"
#include "TButton.h"
#include "TStream.h"
#include "TStrings.h"
#include "TcxCalcEdit.h"
#include "TcxCheckBox.h"
#include "TcxComboBox.h"
#include "TcxCustomDataSource.h"
#include "TcxDataFilterCriteria.h"
#include "TcxImageComboBox.h"

namespace {

class GridEverydayTest : public GridTest {
 protected:
  void SetUp() override {
    GridTest::SetUp();
    view = form->Satellites;
    data = view->DataController();
  }
  void Use(TcxEditDropDownListStyle style) {
    view->Columns(1)->SetPropertiesClassName("TcxComboBoxProperties");
    auto* properties = As<TcxComboBoxProperties>(view->Columns(1)->Properties());
    properties->SetDropDownListStyle(style);
    properties->Items()->SetText("Ben\r\nBerta\r\nCarl");
  }

  TcxGridTableView* view = nullptr;
  TcxGridDataController* data = nullptr;
};

class TInitEar : public TObject {
  CLASS(TInitEar, TObject)
 public:
  void Hear(TObject*) { hear(); }
  std::function<void()> hear;
};

class TRecordEar : public TObject {
  CLASS(TRecordEar, TObject)
 public:
  void Hear(TcxCustomDataController*, int record, int) { hear(record); }
  std::function<void(int)> hear;
};

class TRowEar : public TObject {
  CLASS(TRowEar, TObject)
 public:
  void Hear(TObject*, TcxCustomGridRecord* former, TcxCustomGridRecord* row, bool) {
    hasOnlyMoved = former && row && former->RecordIndex == row->RecordIndex;
    hear();
  }
  std::function<void()> hear;
  bool hasOnlyMoved = false;
};

// A list of the program's own, with what the table doesn't show.
class TOwnList : public TObject {
  CLASS(TOwnList, TObject)
 public:
  void Added(TcxCustomDataController*, int record) { notes.insert(notes.begin() + record, "new"); }
  void Deleted(TcxCustomDataController*, int record) { notes.erase(notes.begin() + record); }
  void GivenUp(TcxCustomDataController* data) {
    if (data->GetEditState().Has(desInserting)) Deleted(data, data->GetEditingRecordIndex());
  }
  void Chosen(TObject*, TcxCustomGridRecord*, TcxCustomGridRecord* row, bool) {
    shown = row ? notes.at(row->RecordIndex) : "";
  }
  std::vector<std::string> notes;
  std::string shown;
};

TEST_F(GridEverydayTest, ADoubleClickReplacesTheValue) {
  for (const bool isImmediate : {false, true}) {
    view->OptionsBehavior()->SetImmediateEditor(isImmediate);
    data->SetValue(2, 1, "New York");
    display().DoubleClick(CellPoint(view, 2, 1));
    Application()->ProcessMessages();
    Press("Rome<enter>");
    EXPECT_EQ(Value(2, 1), "Rome") << isImmediate;
    display().Advance(2000);
    ClickAt(CellPoint(view, 6, 1));
    display().Advance(2000);
  }
}

// It opens the chosen record.
TEST_F(GridEverydayTest, ADoubleClickIsToldOfRowsAlone) {
  const auto ear = MakeOwned<TInitEar>();
  int told = 0;
  ear->hear = [&] { ++told; };
  form->Grid->OnDblClick = TNotifyEvent::Of<&TInitEar::Hear>(ear.get());
  view->OptionsData()->SetEditing(false);
  data->SetRecordCount(3);
  const TPoint row = CellPoint(view, 1, 1);
  const TRect cell = view->ViewInfo().CellBounds(1, 1);
  const auto toldAt = [&](TPoint place) {
    display().Advance(2000);
    display().DoubleClick(place);
    Application()->ProcessMessages();
    return std::exchange(told, 0);
  };
  EXPECT_EQ(toldAt(row), 1);
  EXPECT_EQ(toldAt({row.X, row.Y - 2 * cell.Height()}), 0);  // a header
  EXPECT_EQ(toldAt({row.X, row.Y + 3 * cell.Height()}), 0);  // below the last row
  // The chosen one isn't found any more, and goes as it is left: the last one moves up.
  data->Filter().AddItem(nullptr, view->Columns(1), ckNotEqual, "Rome", "Rome");
  data->Filter().SetActive(true);
  data->SetFocusedRecordIndex(0);
  data->Updating([&] {
    data->SetValue(0, 1, "Rome");
    data->SetFocusedRecordIndex(0);
  });
  EXPECT_EQ(toldAt({row.X, row.Y + cell.Height()}), 1);
  EXPECT_EQ(data->GetFocusedRecordIndex(), 2);
  data->Filter().SetActive(false);
  data->Groups().ChangeItemGroupIndex(1, 0);
  EXPECT_EQ(toldAt(row), 0);
  form->Grid->OnDblClick = {};
}

// A copy of the clicked one, or that itself as a dialog has changed it: arrows go on from there, or
// from the first one where it was deleted.
TEST_F(GridEverydayTest, WhatADoubleClickChoosesStaysChosen) {
  const auto ear = MakeOwned<TInitEar>();
  form->Grid->OnDblClick = TNotifyEvent::Of<&TInitEar::Hear>(ear.get());
  view->OptionsData()->SetEditing(false);
  for (const int chosen : {1, 5}) {
    ear->hear = [&] {
      data->Updating([&] {
        data->SetRecordCount(0);
        for (int i = 0; i < 8; ++i) data->SetValue(data->AppendRecord(), 1, 100 * chosen + i);
        data->SetFocusedRecordIndex(chosen);
      });
    };
    display().Advance(2000);
    display().DoubleClick(CellPoint(view, 1, 1));
    Application()->ProcessMessages();
    EXPECT_EQ(data->GetFocusedRecordIndex(), chosen);
    Press("<down>");
    EXPECT_EQ(data->GetFocusedRecordIndex(), chosen + 1);
  }
  ear->hear = [&] { data->SetFocusedRecordIndex(7); };
  display().Advance(2000);
  display().DoubleClick(CellPoint(view, 1, 1));
  Application()->ProcessMessages();
  EXPECT_EQ(data->GetFocusedRecordIndex(), 7);
  ear->hear = [&] { data->SetRecordCount(0); };
  display().Advance(2000);
  display().DoubleClick(CellPoint(view, 1, 1));
  Application()->ProcessMessages();
  data->SetRecordCount(3);
  Press("<down>");
  EXPECT_EQ(data->GetFocusedRecordIndex(), 0);
  form->Grid->OnDblClick = {};
}

// Who has turned the wheel sees it, too.
TEST_F(GridEverydayTest, ANewRecordThatIsChosenComesIntoView) {
  view->Controller().FocusCell(0, 1);
  view->ViewInfo().SetTopRow(10);
  data->Updating([&] {
    data->InsertRecord(0);
    data->SetFocusedRecordIndex(0);
  });
  EXPECT_EQ(view->ViewInfo().TopRow(), 0);
  view->ViewInfo().SetTopRow(10);
  data->Updating([&] {
    data->SetRecordCount(0);
    FillLists(form);
    data->SetFocusedRecordIndex(0);
  });
  EXPECT_EQ(view->ViewInfo().TopRow(), 0);
}

// A process that rests goes down in a list of the busiest; who renames a record sees where it goes.
TEST_F(GridEverydayTest, ARowStaysInSightWhereSomebodyHasMovedIt) {
  data->ChangeSorting(1, soAscending);
  const TcxRowIndex last = data->GetRowCount() - 1;
  const auto move = [&](const char* name) { data->SetValue(0, 1, name); };
  ClickAt(CellPoint(view, 0, 1));  // which opens the cell
  for (const bool updates : {false, true}) {
    for (const char* name : {"Z", "A", "Z"})
      updates ? data->Updating([&] { move(name); }) : move(name);
    EXPECT_EQ(data->GetFocusedRowIndex(), last);
    EXPECT_EQ(view->ViewInfo().TopRow(), 0) << "he reads at the top";
    move("A");
    view->ViewInfo().SetTopRow(10);
    for (const char* name : {"Satellite 11", "A"})
      updates ? data->Updating([&] { move(name); }) : move(name);
    EXPECT_GE(view->ViewInfo().TopRow(), 9) << "he has turned the wheel";
    view->ViewInfo().SetTopRow(0);
  }
  auto* const name = New<TcxTextEdit>(form);
  name->SetParent(form);
  const auto saving = MakeOwned<TInitEar>();
  saving->hear = [&] { move("Z"); };
  name->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(saving.get());
  name->SetFocus();
  Press("Z<tab>");
  EXPECT_TRUE(view->ViewInfo().IsRowInView(last));
}

// A timer posts what he has typed, or a log gets its newest lines at the top.
TEST_F(GridEverydayTest, TheChosenRowStaysInSightAsTheProgramPostsItOrAddsOthers) {
  data->ChangeSorting(1, soAscending);
  const auto isInView = [&] { return view->ViewInfo().IsRowInView(data->GetFocusedRowIndex()); };
  view->Controller().FocusCell(1, 1);
  Press("Zen");
  view->FinishEditing();
  EXPECT_EQ(data->GetFocusedRowIndex(), data->GetRowCount() - 1);
  EXPECT_TRUE(isInView());
  Press("<esc>");
  view->Controller().FocusCell(0, 1);
  const auto addAbove = [&] {
    data->InsertRecord(0);
    data->SetValue(0, 1, "A");
  };
  for (int i = 0; i < 30; ++i) data->Updating(addAbove);
  EXPECT_EQ(data->GetFocusedRowIndex(), 30);
  EXPECT_TRUE(isInView());
  const int added = data->AppendRecord();
  data->SetFocusedRecordIndex(added);
  data->SetValue(added, 1, "Zoe");
  EXPECT_TRUE(isInView());
}

TEST_F(GridEverydayTest, ArrowsLeadBackToTheChosenRowAtTheEndOfTheTable) {
  const TcxRowIndex last = data->GetRowCount() - 1;
  for (const char* key : {"<down>", "<pgdn>", "<^end>"}) {
    view->Controller().FocusCell(last, 1);
    view->ViewInfo().SetTopRow(0);
    Press(key);
    EXPECT_TRUE(view->ViewInfo().IsRowInView(last)) << key;
  }
}

// What is typed next would replace the first value of his row, or the one that he has just entered.
TEST_F(GridEverydayTest, TabAtTheEndOfARowLeadsToAnotherOneOrNowhere) {
  view = form->Transponders;
  data = view->DataController();
  form->OtherGrid->SetFocus();
  const auto merging = MakeOwned<TRecordEar>();
  merging->hear = [&](int record) {
    if (data->GetRecordCount() == 16) data->DeleteRecord(record + 1);
  };
  data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TRecordEar::Hear>(merging.get());
  view->Controller().FocusCell(3, 3);
  Press("30000<tab>");
  EXPECT_EQ(StateOf(view), "5.1") << "the next one has gone";
  data->OnRecordChanged = {};

  data->SetOptions({});  // posted when the row is left
  data->SetValue(14, 3, 31000);
  data->Groups().ChangeItemGroupIndex(3, 0);
  data->Groups().ExpandAllGroups();
  view->Controller().FocusCell(data->GetRowCount() - 1, 3);
  Press("40000<tab>");
  EXPECT_EQ(view->Controller().FocusedColumn(), 3) << "its group is another one, and closed";
}

TEST_F(GridEverydayTest, WhoGoesOnFromARowThatIsSortedElsewhereStaysThere) {
  data->SetOptions({dcoImmediatePost});
  data->ChangeSorting(1, soAscending);
  const std::function<void()> ways[] = {
      [&] { Press("<enter>"); },
      [&] { Press("<up>"); },
      [&] { ClickAt(CellPoint(view, 12, 1)); },
  };
  for (const auto& goOn : ways) {
    view->ViewInfo().SetTopRow(5);
    view->Controller().FocusCell(10, 1);
    Press("Zen");
    goOn();
    EXPECT_LT(data->GetFocusedRowIndex(), 13);
    EXPECT_EQ(view->ViewInfo().TopRow(), 4) << "the next rows are where they were";
  }
}

TEST_F(GridEverydayTest, RowsAreEnteredOneAfterTheOtherInASortedTable) {
  view = form->Transponders;
  data = view->DataController();
  data->ChangeSorting(1, soAscending);
  form->OtherGrid->SetFocus();
  for (const TcxDataControllerOptions options : {{}, TcxDataControllerOptions{dcoImmediatePost}}) {
    data->SetOptions(options);
    data->SetRecordCount(0);
    data->SetRecordCount(3);
    view->Controller().FocusCell(0, 1);
    Press("30<tab>");
    EXPECT_EQ(data->GetValue(0, 1), 30) << "a program may read it";
    Press("H<tab>1<tab>10<tab>V<tab>9<esc>2<tab>20<tab>H<tab>3<down>");
    std::string rows;
    for (int row = 0; row < 3; ++row)
      for (int item = 1; item < 4; ++item)
        rows += data->GetDisplayText(data->GetRowInfo(row).RecordIndex, item) + " ";
    EXPECT_EQ(rows, "10 V 2 20 H 3 30 H 1 ");
  }
}

TEST_F(GridEverydayTest, ATableThatIsLockedTakesWhatIsTypedAndNoMore) {
  const std::function<void(bool)> ways[] = {
      [&](bool isOn) { view->OptionsData()->SetEditing(isOn); },
      [&](bool isOn) { view->Columns(1)->Options()->SetEditing(isOn); },
  };
  for (const auto& setEditing : ways) {
    ClickAt(CellPoint(view, 2, 1));
    Press("Rome");
    setEditing(false);
    EXPECT_EQ(Value(2, 1), "Rome");
    Press("Paris<enter>");
    EXPECT_EQ(Value(2, 1), "Rome");
    setEditing(true);
    view->Controller().FocusCell(2, 1);
    Press("Oslo<enter>");
    EXPECT_EQ(Value(2, 1), "Oslo");
  }
}

TEST_F(GridEverydayTest, ATickThatTheProgramTakesBackIsNotShown) {
  view->Columns(1)->DataBinding()->SetValueType("Boolean");
  view->Columns(1)->SetPropertiesClassName("TcxCheckBoxProperties");
  view->Columns(1)->Properties()->ImmediatePost = true;
  data->SetValue(2, 1, false);
  const auto ear = MakeOwned<TInitEar>();
  ear->hear = [&] { data->SetValue(2, 1, false); };
  data->OnDataChanged = TNotifyEvent::Of<&TInitEar::Hear>(ear.get());
  view->Controller().FocusCell(2, 1);
  Press(" ");
  EXPECT_EQ(Value(2, 1), "False");
  EXPECT_FALSE(As<TcxCheckBox>(view->Controller().Editing().Edit())->Checked());
  data->OnDataChanged = {};
}

TEST_F(GridEverydayTest, WhatAChoiceBringsAlongIsPostedWithIt) {
  Use(lsFixedList);
  data->SetOptions({dcoImmediatePost});
  const auto choosing = MakeOwned<TInitEar>();
  choosing->hear = [&] { data->SetValue(2, 0, 120); };
  view->Columns(1)->Properties()->OnEditValueChanged =
      TNotifyEvent::Of<&TInitEar::Hear>(choosing.get());
  std::string saved;
  form->whilePosting = [&] { saved += Value(2, 0) + " " + Value(2, 1) + ";"; };
  view->Controller().FocusCell(2, 1);
  Press("<%down><down><enter><down>");
  EXPECT_EQ(saved, "120 Ben;");
  view->Columns(1)->Properties()->OnEditValueChanged = {};
}

// In the order that he sees, also where what is done goes to the end.
TEST_F(GridEverydayTest, RowsAreTickedOffOneAfterTheOther) {
  view->Columns(1)->DataBinding()->SetValueType("Boolean");
  view->Columns(1)->SetPropertiesClassName("TcxCheckBoxProperties");
  for (int i = 0; i < data->GetRecordCount(); ++i) data->SetValue(i, 1, false);
  const std::function<void()> sorts[] = {
      [&] { data->ChangeSorting(1, soAscending); },
      [&] { data->Groups().ChangeItemGroupIndex(1, 0); },
  };
  const int first = 2;
  for (const auto& sort : sorts) {
    sort();
    view->Controller().FocusCell(data->GetRowIndexByRecordIndex(first, true), 1);
    Press(" <down> <down> <down>");
    for (int i = first; i < first + 3; ++i) {
      EXPECT_EQ(Value(i, 1), "True") << i;
      data->SetValue(i, 1, false);
    }
  }
}

// What is done leaves the list.
TEST_F(GridEverydayTest, AListIsTickedOff) {
  view->Columns(1)->DataBinding()->SetValueType("Boolean");
  view->Columns(1)->SetPropertiesClassName("TcxCheckBoxProperties");
  data->SetOptions({dcoImmediatePost});
  const auto ear = MakeOwned<TInitEar>();
  ear->hear = [&] {
    const int record = data->GetFocusedRecordIndex();
    if (record >= 0 && data->GetValue(record, 1).ToText() == "True") data->DeleteRecord(record);
  };
  data->OnDataChanged = TNotifyEvent::Of<&TInitEar::Hear>(ear.get());
  view->Controller().FocusCell(2, 1);
  Press("   ");
  EXPECT_EQ(Value(2, 0), "6");
  const TRect cell = view->ViewInfo().CellBounds(2, 1);
  display().DoubleClick(
      view->Grid()->ClientToScreen({(cell.Left + cell.Right) / 2, (cell.Top + cell.Bottom) / 2}));
  Application()->ProcessMessages();
  EXPECT_EQ(Value(2, 0), "7") << "a double click is for one row";
  data->OnDataChanged = {};
}

TEST_F(GridEverydayTest, CellsAreCutAndCopied) {
  for (const char* keys : {"<^x><down><^v><down>", "<+del><down><+ins><down>"}) {
    data->SetValue(2, 1, "Satellite 3");
    data->SetValue(3, 1, "Satellite 4");
    view->Controller().FocusCell(2, 1);
    SetClipboardText("older");
    Press(keys);
    EXPECT_EQ(Value(2, 1), "") << keys;
    EXPECT_EQ(Value(3, 1), "Satellite 3") << keys;
  }
  // One that takes no focus.
  for (const char* key : {"<^c>", "<^x>", "<^ins>"}) {
    SetClipboardText("older");
    ClickAt(CellPoint(view, 4, 0));
    Press(key);
    EXPECT_EQ(GetClipboardText(), "5");
    EXPECT_EQ(Value(4, 1), "Satellite 5");
  }
  Press("<down><^c>");
  EXPECT_EQ(GetClipboardText(), "Satellite 6");
  // By a program's commands.
  SendMessage(GetFocus(), WM_CUT);
  Press("<down>");
  SendMessage(GetFocus(), WM_PASTE);
  Press("<down>");
  SendMessage(GetFocus(), WM_COPY);
  EXPECT_EQ(Value(5, 1), "");
  EXPECT_EQ(Value(6, 1), "Satellite 6");
  EXPECT_EQ(GetClipboardText(), "Satellite 8");
}

TEST_F(GridEverydayTest, ANoteIsCutWhole) {
  view->Columns(1)->SetPropertiesClassName("TcxMemoProperties");
  view->Controller().FocusCell(2, 1);
  Press("<^x>");
  view->FinishEditing();
  EXPECT_EQ(GetClipboardText(), "Satellite 3");
  EXPECT_EQ(Value(2, 1), "");
}

TEST_F(GridEverydayTest, ANumberThatIsShownRoundedIsCopiedWhole) {
  TcxGridColumn* const column = view->CreateColumn();
  column->DataBinding()->SetValueType("Float");
  column->SetPropertiesClassName("TcxCalcEditProperties");
  As<TcxCalcEditProperties>(column->Properties())->SetDisplayFormat("0.0 km;;-");
  const std::pair<double, const char*> cases[] = {
      {12.3456, "12.3456"}, {2.5, "2.5 km"}, {12.3F, "12.3 km"}, {0, "0"}};
  for (const auto& [value, text] : cases) {
    data->SetValue(2, column->Index(), value);
    view->Controller().FocusCell(2, column->Index());
    Press("<^c>");
    EXPECT_EQ(GetClipboardText(), text);
  }
}

TEST_F(GridEverydayTest, APasswordIsNeitherCopiedNorCut) {
  view->Columns(1)->SetPropertiesClassName("TcxTextEditProperties");
  As<TcxTextEditProperties>(view->Columns(1)->Properties())->SetEchoMode(eemPassword);
  view->Controller().FocusCell(2, 1);
  SetClipboardText("older");
  Press("<^c><^x><down>");
  EXPECT_EQ(GetClipboardText(), "older");
  EXPECT_EQ(Value(2, 1), "Satellite 3");
}

// As by Append: in sight whatever a filter says, and no other record is typed over.
TEST_F(GridEverydayTest, ARecordThatTheProgramAddsIsFilledIn) {
  view = form->Transponders;
  data = view->DataController();
  data->Filter().AddItem(nullptr, view->Columns(1), ckGreater, "1", 1);
  form->OtherGrid->SetFocus();
  for (const bool isFiltered : {false, true}) {
    data->Filter().SetActive(isFiltered);
    const int count = data->GetRowCount();
    view->Controller().FocusCell(2, 3);
    const int record = data->InsertRecord(0);
    data->SetFocusedRecordIndex(record);
    Press("700<tab>");
    EXPECT_EQ(view->Controller().FocusedColumn(), 2);
    Press("<tab>55<tab>");
    EXPECT_EQ(data->GetValue(record, 1).ToText(), "700") << isFiltered;
    EXPECT_EQ(data->GetValue(record, 3).ToText(), "55") << isFiltered;
    EXPECT_EQ(data->GetFocusedRecordIndex(), record) << "the next one is another's";
    data->SetValue(record, 1, 0);
    data->SetFocusedRecordIndex(record);
    EXPECT_EQ(data->GetRowCount(), count + 1);
    data->SetFocusedRecordIndex(5);
    EXPECT_EQ(data->GetRowCount(), isFiltered ? count : count + 1);
    data->DeleteRecord(record);
  }
}

// A timer reads the open orders again, and the chosen one is closed meanwhile.
TEST_F(GridEverydayTest, TheProgramHearsThatAFilterHidesTheChosenRow) {
  const auto read = [&](const char* state) {
    data->Updating([&] {
      data->SetRecordCount(0);
      for (int i = 0; i < 3; ++i) data->SetValue(data->AppendRecord(), 0, i);
      for (int i = 0; i < 3; ++i) data->SetValue(i, 1, i == 1 ? state : "open");
    });
  };
  read("open");
  data->Filter().AddItem(nullptr, view->Columns(1), ckEqual, "open", "open");
  data->Filter().SetActive(true);
  data->SetFocusedRecordIndex(1);
  Taken();
  read("closed");
  EXPECT_EQ(data->GetFocusedRecordIndex(), -1);
  EXPECT_EQ(Taken(), "focus none ");
}

// Or "Done", pressed again, would take the first row.
TEST_F(GridEverydayTest, NothingIsChosenWhenACommandLetsAFilterHideTheRow) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckNotEqual, "done", "done");
  data->Filter().SetActive(true);
  for (const int record : {3, 5}) {
    data->SetFocusedRecordIndex(record);
    data->Post();
    data->SetValue(record, 1, "done");
    EXPECT_EQ(data->GetFocusedRecordIndex(), -1);
  }
}

// Nobody has typed in its open cell: there is nothing to take back.
TEST_F(GridEverydayTest, WhatACommandSetsInAnOpenRowStays) {
  view->Controller().FocusCell(2, 1);
  Press("<f2>");
  data->Edit();
  data->SetValue(2, 0, 77);
  Press("<down>");
  EXPECT_EQ(Value(2, 0), "77");
}

// Or "Delete" would take those that were selected before.
TEST_F(GridEverydayTest, WhatTheProgramChoosesIsSelected) {
  data->SetMultiSelect(true);
  data->ClearSelection();
  data->SelectRows(1, 3);
  data->SetFocusedRecordIndex(2);
  EXPECT_EQ(data->SelectedRecords(), (std::vector{1, 2, 3}));
  data->DeleteRecord(2);
  EXPECT_EQ(data->SelectedRecords(), (std::vector{1, 2}));
  data->SetFocusedRecordIndex(data->AppendRecord());
  EXPECT_EQ(data->SelectedRecords(), std::vector{data->GetRecordCount() - 1});
  data->SetFocusedRecordIndex(-1);
  EXPECT_EQ(data->SelectedRecords(), std::vector<int>());
  data->SetFocusedRecordIndex(5);
  EXPECT_EQ(data->SelectedRecords(), std::vector{5});
}

// Del is for the programs, which delete records by it.
TEST_F(GridEverydayTest, AChosenCellIsEmptied) {
  view->Controller().FocusCell(2, 1);
  Press("<del><down><up>");
  EXPECT_EQ(Value(2, 1), "Satellite 3");
  Press("<back><down>");
  EXPECT_EQ(Value(2, 1), "");
  data->SetValue(2, 1, Variant("Satellite 3"));
  view->OptionsData()->SetEditing(false);
  Press("<up><back><down>");
  EXPECT_EQ(Value(2, 1), "Satellite 3");
  const int count = data->GetRecordCount();
  Press("<ins>");
  EXPECT_EQ(data->GetRecordCount(), count) << "nobody could write in it";
  // Nor takes Ctrl+Z back what was entered before.
  view->OptionsData()->SetEditing(true);
  view->Controller().FocusCell(2, 1);
  Press("Rome<enter>");
  view->OptionsData()->SetEditing(false);
  Press("<^z>");
  EXPECT_EQ(Value(2, 1), "Rome");
}

// The column's own event counts the rest of the row, and fills the table anew with it.
TEST_F(GridEverydayTest, TabLeadsOnThoughTheRowIsReadAgainAsItsValueIsTold) {
  view = form->Transponders;
  data = view->DataController();
  view->Columns(1)->SetPropertiesClassName("TcxSpinEditProperties");
  const auto ear = MakeOwned<TInitEar>();
  ear->hear = [&] {
    const int record = data->GetFocusedRecordIndex();
    const Variant typed = view->Controller().Editing().Edit()->EditValue();
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
      data->SetValue(record, 1, typed);
      data->SetValue(record, 3, 2 * typed.ToInteger());
    });
  };
  TcxCustomEditProperties* properties = view->Columns(1)->Properties();
  properties->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(ear.get());
  form->OtherGrid->SetFocus();
  view->Controller().FocusCell(4, 1);
  Press("700<tab>H<tab>");
  EXPECT_EQ(data->GetDisplayText(4, 1) + data->GetDisplayText(4, 2) + data->GetDisplayText(4, 3),
            "700H1400");
  properties->OnEditValueChanged = {};
}

// The next text would take the place of another record's.
TEST_F(GridEverydayTest, EscInANewRowTakesBackItsTextFirst) {
  for (const bool postsAtOnce : {false, true}) {
    data->SetOptions(postsAtOnce ? TcxDataControllerOptions{dcoImmediatePost}
                                 : TcxDataControllerOptions{});
    data->Append();
    Press("Rom<esc>Oslo<enter><down>");
    EXPECT_EQ(Value(data->GetRecordCount() - 1, 1), "Oslo") << postsAtOnce;
    EXPECT_EQ(Value(31, 1), "Satellite 32");
    const int count = data->GetRecordCount();
    data->Append();
    Press("Rom<esc><esc>");
    EXPECT_EQ(data->GetRecordCount(), count);
  }
}

// The program has never stored it.
TEST_F(GridEverydayTest, ANewRowThatIsDeletedIsTakenBack) {
  const auto ear = MakeOwned<TRecordEar>();
  data->OnBeforeDelete = {
      ear.get(), [](TObject*, TcxCustomDataController*, int record) { ADD_FAILURE() << record; }};
  view->OptionsData()->SetDeletingConfirmation(false);
  data->SetOptions({});
  for (const char* typed : {"", "Rome<enter>"}) {
    view->Controller().FocusCell(2, 1);
    Press(std::string("<ins>") + typed + "<^del>");
    EXPECT_EQ(data->GetRecordCount(), 32);
    EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), "Satellite 3");
  }
  data->OnBeforeDelete = {};
}

TEST_F(GridEverydayTest, ARowThatIsFilledInStaysWhereItIsWhenTheTableIsReadAgain) {
  view = form->Transponders;
  data = view->DataController();
  data->SetOptions({});
  form->OtherGrid->SetFocus();
  for (const int sorted : {3, 1}) {  // the rates are all the same
    FillLists(form);
    data->ChangeSorting(sorted, soAscending);
    view->Controller().FocusCell(5, 1);
    Press("99999<tab>");
    data->Updating([&] {
      data->SetRecordCount(0);
      FillLists(form);
    });
    EXPECT_EQ(StateOf(view), "6.2");
    Press("H<enter><down>");
    EXPECT_EQ(data->GetRowIndexByRecordIndex(5, false), sorted == 1 ? 15 : 5);
  }
}

// Many have the same text.
TEST_F(GridEverydayTest, UndoBringsNoOtherRecordsText) {
  view->OptionsBehavior()->SetImmediateEditor(true);
  data->SetValue(3, 1, "Rome");
  ClickAt(CellPoint(view, 2, 1));
  Press("Rome");
  ClickAt(CellPoint(view, 3, 1));
  Press("<^z><tab>");
  EXPECT_EQ(Value(2, 1) + " " + Value(3, 1), "Rome Rome");
  // Nor once it was taken back where it was typed.
  data->SetValue(2, 1, "");
  data->SetValue(3, 1, "");
  ClickAt(CellPoint(view, 2, 1));
  Press("Oslo<^z>");
  ClickAt(CellPoint(view, 3, 1));
  Press("<^z><tab>");
  EXPECT_EQ(Value(2, 1) + Value(3, 1), "");
}

TEST_F(GridEverydayTest, APasteIntoAClosedCellOpensNoList) {
  for (const auto style : {lsEditList, lsFixedList}) {
    Use(style);
    SetClipboardText("Ben");
    view->Controller().FocusCell(2, 1);
    Press("<^v><down><^v><down>");
    EXPECT_EQ(Value(2, 1) + Value(3, 1), "BenBen") << style;
    EXPECT_EQ(data->GetFocusedRecordIndex(), 4);
  }
}

TEST_F(GridEverydayTest, AListIsFilledWhenItOpens) {
  Use(lsFixedList);
  auto* properties = As<TcxComboBoxProperties>(view->Columns(1)->Properties());
  const auto ear = MakeOwned<TInitEar>();
  ear->hear = [&] { properties->Items()->SetText("Dora\r\nEmil"); };
  properties->OnInitPopup = TNotifyEvent::Of<&TInitEar::Hear>(ear.get());
  view->Controller().FocusCell(2, 1);
  Press("<%down><down><enter>");
  view->FinishEditing();
  EXPECT_EQ(Value(2, 1), "Dora");
  properties->OnInitPopup = {};
}

// In a list of alarms rows come and go above and below.
TEST_F(GridEverydayTest, WhoReadsOnStaysThere) {
  data->Updating([&] {
    for (int i = 0; i < 100; ++i) data->SetValue(data->AppendRecord(), 1, std::to_string(i));
  });
  view->Controller().FocusCell(0, 1);
  view->ViewInfo().SetTopRow(50);
  const auto top = [&] {
    return Value(data->GetRowInfo(view->ViewInfo().TopRow()).RecordIndex, 1);
  };
  const std::string seen = top();
  const std::function<void()> deeds[] = {
      [&] { data->InsertRecord(0); },
      [&] { data->DeleteRecord(3); },
      [&] { data->AppendRecord(); },
      [&] {
        data->Updating([&] {
          data->InsertRecord(1);
          data->DeleteRecord(data->GetRecordCount() - 1);
        });
      },
  };
  for (const auto& deed : deeds) {
    deed();
    EXPECT_EQ(top(), seen) << &deed - deeds;
  }
  // Who goes on by keys sees where he is.
  Press("<down>");
  EXPECT_TRUE(view->ViewInfo().IsRowInView(data->GetFocusedRowIndex()));
}

TEST_F(GridEverydayTest, WhoComesBackFromAnotherProgramReadsOnWhereHeWas) {
  view->OptionsBehavior()->SetImmediateEditor(true);
  ClickAt(CellPoint(view, 3, 1));
  ASSERT_TRUE(view->Controller().Editing().IsOpen());
  view->ViewInfo().SetTopRow(10);
  const int top = view->ViewInfo().TopRow();
  const auto own = display().FocusWindow();
  display().LeaveProgram();
  Application()->ProcessMessages();
  display().ChooseByKeys(own);
  Application()->ProcessMessages();
  EXPECT_EQ(view->ViewInfo().TopRow(), top);
  Press("Rome");
  EXPECT_TRUE(view->ViewInfo().IsRowInView(3));
}

TEST_F(GridEverydayTest, AllRowsAreSelectedByKey) {
  data->SetMultiSelect(true);
  for (const int chosen : {2, -1}) {
    data->SetFocusedRecordIndex(chosen);
    Press("<^a>");
    EXPECT_EQ(data->GetSelectedCount(), data->GetRowCount()) << chosen;
  }
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<^del>");
  EXPECT_EQ(data->GetRowCount(), 0);
}

// Of paid orders the price is locked, for instance.
TEST_F(GridEverydayTest, NoOtherCellTakesTheLettersForALockedOne) {
  view = form->Transponders;
  data = view->DataController();
  const auto ear = MakeOwned<TRowEar>();
  ear->hear = [&] { view->Columns(3)->Options()->SetEditing(data->GetFocusedRecordIndex() != 3); };
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(ear.get());
  const auto row = [&](int record) {
    return data->GetDisplayText(record, 1) + " " + data->GetDisplayText(record, 3);
  };
  form->OtherGrid->SetFocus();
  view->Controller().FocusCell(2, 3);
  Press("<down>5<down>6<down>");
  EXPECT_EQ(row(3) + ", " + row(4), "11000 27500, 11100 6");
  // By mouse from the locked row to another one.
  view->Controller().FocusCell(3, 3);
  display().Advance(2000);
  ClickAt(CellPoint(view, 5, 3));
  Press("7<down>");
  EXPECT_EQ(row(5), "11200 7");
  view->OnFocusedRecordChanged = {};
}

// The window was closed while that was open.
TEST_F(GridEverydayTest, AClickIsForItsCellNotForAnOpenOne) {
  view = form->Transponders;
  data = view->DataController();
  form->OtherGrid->SetFocus();
  Press("77<f2>");
  form->Hide();
  form->Show();
  ClickAt(CellPoint(view, 3, 3));
  Press("5<down>");
  EXPECT_EQ(data->GetDisplayText(0, 1) + " " + data->GetDisplayText(3, 3), "77 5");
}

// Nor does one that always is.
TEST_F(GridEverydayTest, EachRowIsFilledInFromItsFirstFreeCellOn) {
  view = form->Transponders;
  data = view->DataController();
  form->OtherGrid->SetFocus();
  data->FocusItem(0);  // the program means the beginning
  Press("1<down>");
  EXPECT_EQ(data->GetDisplayText(0, 1), "1");
  // Looked at first, then unlocked by a button.
  view->OptionsData()->SetEditing(false);
  ClickAt(CellPoint(view, 1, 0));
  view->OptionsData()->SetEditing(true);
  Press("2<down>");
  EXPECT_EQ(data->GetDisplayText(1, 1), "2");
  // The frequency of the fourth one is locked.
  const auto ear = MakeOwned<TRowEar>();
  ear->hear = [&] { view->Columns(1)->Options()->SetEditing(data->GetFocusedRecordIndex() != 3); };
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(ear.get());
  Press("3<enter><enter>4<enter><enter>5<enter>6<enter>");
  EXPECT_EQ(data->GetDisplayText(2, 1) + " " + data->GetDisplayText(2, 3), "3 4");
  EXPECT_EQ(data->GetDisplayText(3, 1) + " " + data->GetDisplayText(3, 3), "11000 5");
  EXPECT_EQ(data->GetDisplayText(4, 1), "6");
  view->OnFocusedRecordChanged = {};
}

// An order has an empty line below the last one that is written in.
TEST_F(GridEverydayTest, DownGoesToTheRowThatTheEntryHasAdded) {
  const auto ear = MakeOwned<TRecordEar>();
  ear->hear = [&](int record) {
    if (record == data->GetRecordCount() - 1) data->AppendRecord();
  };
  data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TRecordEar::Hear>(ear.get());
  data->SetFocusedRecordIndex(31);
  Press("Saw<down>Nail<down>");
  EXPECT_EQ(Value(31, 1) + " " + Value(32, 1), "Saw Nail");
  // Those of other people come in above.
  const int count = data->GetRecordCount();
  ear->hear = [&](int) {
    if (data->GetRecordCount() < count + 2) data->InsertRecord(0);
  };
  data->SetFocusedRecordIndex(count - 1);
  Press("Screw<down>Bolt<down>");
  EXPECT_EQ(Value(count, 1) + " " + Value(count + 1, 1), "Nail Bolt");
  data->OnRecordChanged = {};
}

TEST_F(GridEverydayTest, ArrowsLeadOnFromACheckBox) {
  view->Columns(1)->SetPropertiesClassName("TcxCheckBoxProperties");
  TcxGridColumn* const last = view->CreateColumn();
  last->DataBinding()->SetValueType("String");
  data->SetValue(0, 1, false);
  data->FocusItem(1);
  Press("<space><right>x<enter>");
  EXPECT_EQ(Value(0, 1) + " " + Value(0, 2), "True x");
}

// What was typed became its address, and the program crashed when the table was freed.
TEST_F(GridEverydayTest, NobodyTypesOverAnObject) {
  view->Columns(1)->DataBinding()->SetValueType("Object");
  view->Controller().FocusCell(2, 1);
  Press("5<enter>");
  EXPECT_TRUE(data->GetValue(2, 1).IsNull());
}

// It was freed with the copy from before.
TEST_F(GridEverydayTest, EscLeavesAnObject) {
  view->Columns(0)->DataBinding()->SetValueType("Object");
  const ObjectLink<TComponent> object(New<TComponent>(nullptr));
  data->SetValue(2, 0, reinterpret_cast<std::int64_t>(object.Get()));
  view->Controller().FocusCell(2, 1);
  data->Edit();
  Press("abc<esc><esc>");
  EXPECT_FALSE(data->IsEditing());
  EXPECT_TRUE(object);
}

// A table that is filled anew with each value that is entered.
class RefilledTableTest : public GridEverydayTest {
 protected:
  void SetUp() override {
    GridEverydayTest::SetUp();
    view->Columns(0)->DataBinding()->SetValueType("String");
    view->Columns(0)->Options()->SetEditing(true);
    Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}});
    ear->hear = [this](int record) {
      if (record >= 0) FillAnew();
    };
    data->OnRecordChanged = TcxDataRecordChangedEvent::Of<&TRecordEar::Hear>(ear.get());
  }
  void TearDown() override {
    data->OnRecordChanged = {};
    data->OnNewRecord = {};
    GridEverydayTest::TearDown();
  }
  using People = std::vector<std::array<Variant, 2>>;
  void FillAnew() {
    People people = Rows();
    for (auto& person : people) person[0] = Written(person[0]);
    Fill(people);
  }
  // As the program does: with a capital, and without blanks around it.
  static Variant Written(const Variant& typed) {
    std::string name(Trim(typed.ToText()));
    if (!name.empty()) name[0] = AnsiUpperCase(name[0]);
    return name;
  }
  People Rows() {
    People people;
    for (int i = 0; i < data->GetRecordCount(); ++i)
      people.push_back({data->GetValue(i, 0), data->GetValue(i, 1)});
    return people;
  }
  void Fill(const People& people) { FillRows(people); }
  void FillRows(const auto& rows) {
    data->Updating([&] {
      data->SetRecordCount(0);
      for (const auto& row : rows) {
        const int record = data->AppendRecord();
        for (int item = 0; item < std::ssize(row); ++item) data->SetValue(record, item, row[item]);
      }
    });
  }
  void HearOfValuesAlone() {
    data->OnRecordChanged = {ear.get(), [](TObject* to, auto*, int row, int item) {
                               if (item >= 0) static_cast<TRecordEar*>(to)->hear(row);
                             }};
  }
  // The program makes this of its list with each value, and fills the table from it.
  void RefillWith(const std::function<void(People&)>& change) {
    ear->hear = [this, change](int record) {
      if (record < 0) return;
      People people = Rows();
      change(people);
      Fill(people);
    };
  }
  void GiveFirstValue() {
    data->OnNewRecord = {ear.get(), [](TObject*, TcxCustomDataController* table, int record) {
                           table->SetValue(record, 1, "9");
                         }};
  }
  std::string Names() {
    std::string names;
    for (int i = 0; i < data->GetRecordCount(); ++i) names += Value(i, 0) + Value(i, 1) + " ";
    return names;
  }
  const Owned<TRecordEar> ear = MakeOwned<TRecordEar>();
};

TEST_F(RefilledTableTest, AProgramMayKeepTheFormerValue) {
  bool isFilling = false;
  ear->hear = [&](int record) {
    if (record < 0 || isFilling) return;
    const ScopedValue filling(isFilling, true);
    Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}});
  };
  HearOfValuesAlone();
  view->Controller().FocusCell(1, 1);
  Press("12");
  view->FinishEditing();
  EXPECT_EQ(Names(), "Anna1 Ben2 Cora3 ");
}

// It takes new rows in as they come, and leaves this one out of a search, or as they are posted.
TEST_F(RefilledTableTest, ANewRowMayNotBeInTheProgramsListYet) {
  data->SetOptions({});
  HearOfValuesAlone();
  for (const bool hearsOfNewOnes : {false, true}) {
    if (hearsOfNewOnes) data->OnNewRecord = {ear.get(), [](TObject*, auto*, int) {}};
    bool isFilling = false;
    ear->hear = [&](int record) {
      if (isFilling) return;
      const ScopedValue filling(isFilling, true);
      Fill({{"Anna", "1"}, {"Ben", "2"}});
    };
    ear->hear(0);
    data->Append();
    data->FocusItem(0);
    Press("Dan<tab>7<enter>");
    EXPECT_EQ(Names(), hearsOfNewOnes ? "Anna1 Ben2 " : "Anna1 Ben2 Dan7 ");
  }
}

// Orders and satellites stand behind their numbers; a dialog or a field beside the table names one.
TEST_F(RefilledTableTest, ARowThatGetsANameStaysChosenByItsNumber) {
  ear->hear = [](int) {};
  for (const char* former : {"Ben", ""})
    for (const char* number : {"5", "6"}) {
      Fill({{"3", "Ann"}, {"8", "Cora"}, {"5", former}});
      data->SetFocusedRecordIndex(2);
      Fill({{number, "Dan"}, {"3", "Ann"}, {"8", "Cora"}});
      EXPECT_EQ(data->GetFocusedRecordIndex(), number == std::string("5") ? 0 : -1) << former;
    }
}

// A press has seen the former name.
TEST_F(RefilledTableTest, WhoEntersANameAndGoesToTheNextCellOfTheRowGetsThere) {
  for (const char* typed : {"Benjamin", "bENJAMIN", "ben "})
    for (const bool byMouse : {true, false}) {
      Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}});
      view->Controller().FocusCell(1, 0);
      Press(typed);
      byMouse ? ClickAt(CellPoint(view, 1, 1)) : Press("<tab>");
      Press("7<enter>");
      EXPECT_EQ(Names(), "Anna1 " + Written(typed).ToText() + "7 Cora3 ") << byMouse;
      view->FinishEditing();
    }
}

// Or in a second table. Whichever row was chosen, or the program chooses then.
TEST_F(RefilledTableTest, AlsoWhoEntersTheNameInAFieldBesideTheTable) {
  ear->hear = [](int) {};
  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  // Another row may change, too: it has a time, say.
  for (const auto& [former, chosen, time] :
       {std::tuple{1, -1, "3"}, {1, 0, "3"}, {1, 1, "3"}, {0, -1, "3"}, {2, 2, "3"}, {1, 0, "4"}}) {
    Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}});
    view->Controller().FocusCell(former, 0);
    const auto fieldEar = MakeOwned<TInitEar>();
    fieldEar->hear = [&] {
      People people = Rows();
      people[1][0] = field->EditValue();
      people[2][1] = time;
      data->Updating([&] {
        Fill(people);
        if (chosen >= 0) data->SetFocusedRecordIndex(chosen);
      });
    };
    field->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(fieldEar.get());
    field->SetFocus();
    Press("Dan");
    ClickAt(CellPoint(view, 1, 1));
    Press("7<enter>");
    EXPECT_EQ(Names(), std::string("Anna1 Dan7 Cora") + time + " ") << former << chosen;
    field->Properties()->OnEditValueChanged = {};
    field->Clear();
  }
}

// The first value says how it is, not which: an order that was edited in another window, a mail
// that is read as soon as it is chosen.
TEST_F(RefilledTableTest, AClickGoesToNoOtherRowThatIsAsThisOneWas) {
  const People before{{"Open", "1"}, {"Done", "2"}, {"Open", "3"}};
  const People after{{"Done", "1"}, {"Done", "2"}, {"Open", "3"}};
  Fill(before);
  const auto window = MakeOwned<TInitEar>();
  window->hear = [&] { Fill(after); };
  form->OnActivate = TNotifyEvent::Of<&TInitEar::Hear>(window.get());
  display().LeaveProgram();
  Application()->ProcessMessages();
  ClickAt(CellPoint(view, 0, 1));
  EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 0), "Done");
  EXPECT_EQ(data->GetFocusedRecordIndex(), 0);
  form->OnActivate = {};

  Fill(before);
  data->SetFocusedRecordIndex(1);
  const auto rows = MakeOwned<TRowEar>();
  rows->hear = [&] {
    if (data->GetFocusedRecordIndex() != 1) Fill(after);
  };
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rows.get());
  display().DoubleClick(CellPoint(view, 0, 1));
  Application()->ProcessMessages();
  EXPECT_EQ(data->GetFocusedRecordIndex(), 0);
  view->OnFocusedRecordChanged = {};
}

// It was no longer chosen, so that arrows led back to the first and a double click opened none.
TEST_F(RefilledTableTest, AMailStaysChosenThatIsReadAsItIsChosen) {
  view->CreateColumn()->DataBinding()->SetValueType("String");
  std::vector<std::array<Variant, 3>> mails;
  const auto fill = [&] { FillRows(mails); };
  for (const bool comesAnother : {false, true}) {
    SCOPED_TRACE(comesAnother);
    mails = {{"New", "1", "Ann"}, {"New", "2", "Ben"}, {"New", "3", "Ann"}, {"New", "4", "Cora"}};
    data->SetRecordCount(0);
    fill();
    bool comes = comesAnother;
    const auto rows = MakeOwned<TRowEar>();
    rows->hear = [&] {
      const int chosen = data->GetFocusedRecordIndex();
      if (chosen < 0 || mails[chosen][0].ToText() == "Read") return;
      mails[chosen][0] = "Read";
      if (std::exchange(comes, false)) mails.insert(mails.begin(), {"New", "5", "Dan"});
      fill();
    };
    view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rows.get());
    display().Advance(2000);
    display().DoubleClick(CellPoint(view, 1, 1));
    Application()->ProcessMessages();
    EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), "2");
    Press("<down>");
    EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), "3");
    EXPECT_EQ(Names(), comesAnother ? "New5 New1 Read2 Read3 New4 " : "New1 Read2 Read3 New4 ");
    view->OnFocusedRecordChanged = {};
  }
}

// Though nothing else has changed: what was entered next took the place of its name.
TEST_F(RefilledTableTest, AClickGoesToNoRowOfAnotherFolderOrSearch) {
  ear->hear = [](int) {};
  const People letters{{"..", ""}, {"Letters", "Folder"}};
  const auto fill = MakeOwned<TInitEar>();
  Fill({{"..", ""}, {"Docs", "Folder"}});
  fill->hear = [&] { Fill(letters); };
  form->Grid->OnDblClick = TNotifyEvent::Of<&TInitEar::Hear>(fill.get());
  display().DoubleClick(CellPoint(view, 1, 0));
  Application()->ProcessMessages();
  EXPECT_EQ(data->GetFocusedRecordIndex(), -1);
  form->Grid->OnDblClick = {};

  // The next click enters the one that is there then.
  const auto rows = MakeOwned<TRowEar>();
  for (const char* kind : {"", "Folder"}) {
    Fill({{"..", kind}, {"Docs", "Folder"}});
    rows->hear = [&] {
      if (data->GetFocusedRecordIndex() == 1) Fill({{"..", kind}, {"Letters", "Folder"}});
    };
    view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rows.get());
    display().Advance(2000);
    ClickAt(CellPoint(view, 1, 0));
    EXPECT_EQ(data->GetFocusedRecordIndex(), -1) << kind;
    view->OnFocusedRecordChanged = {};
  }

  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  for (const auto& [before, found] :
       {std::pair<People, People>{{{"Anna", "1"}, {"Ben", "2"}}, {{"Anna", "1"}, {"Dan", "7"}}},
        {{{"..", ""}, {"Docs", ""}}, {{"..", ""}, {"Letters", ""}}}}) {
    Fill(before);
    view->Controller().FocusCell(1, 0);
    fill->hear = [&] { Fill(found); };
    field->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(fill.get());
    field->SetFocus();
    Press("a");
    ClickAt(CellPoint(view, 1, 0));
    Press("x<enter>");
    EXPECT_EQ(Rows(), found);
    field->Properties()->OnEditValueChanged = {};
    field->Clear();
  }
}

TEST_F(RefilledTableTest, AlsoWhereATimerFillsTheTable) {
  ear->hear = [](int) {};
  for (const bool isPostedAtOnce : {false, true})
    for (const bool isNew : {false, true}) {
      SCOPED_TRACE(testing::Message() << isPostedAtOnce << isNew);
      data->SetOptions(isPostedAtOnce ? TcxDataControllerOptions{dcoImmediatePost}
                                      : TcxDataControllerOptions{});
      Fill({{"Anna", "1"}, {"Ben", ""}, {"Cora", "3"}});
      view->Controller().FocusCell(1, 0);
      if (isNew) Press("<ins>");
      Press("dan <tab>");
      FillAnew();
      Press("7<enter>");
      view->FinishEditing();
      data->Post();
      EXPECT_EQ(Names(), isNew ? "Anna1 Dan7 Ben Cora3 " : "Anna1 Dan7 Cora3 ");
    }
}

// The program works out the rest of a new row, and the table is filled before the next value.
TEST_F(RefilledTableTest, ANewRowsNextValueTakesNotThePlaceOfItsName) {
  ear->hear = [](int) {};
  data->SetOptions({});
  view->CreateColumn()->DataBinding()->SetValueType("String");
  view->Controller().FocusCell(1, 0);
  Press("<ins>Dan<tab>");
  People people = Rows();
  const int total = data->GetItemCount() - 1;
  data->Updating([&] {
    Fill(people);
    data->SetValue(1, total, "0");
  });
  Press("7<enter>");
  view->FinishEditing();
  EXPECT_EQ(Names(), "Anna1 Dan7 Ben2 Cora3 ");
}

TEST_F(RefilledTableTest, AlsoWhereAllRowsGetATotalAndOthersHaveTheFormerName) {
  Fill({{"Pen", ""}, {"Pen", ""}, {"Pen", ""}});
  RefillWith([](People& people) {
    for (auto& person : people)
      if (person[1].ToText().empty()) person[1] = "0";
  });
  view->Controller().FocusCell(1, 0);
  Press("Ink<tab>7<enter>");
  EXPECT_EQ(Names(), "Pen0 Ink7 Pen0 ");
}

TEST_F(RefilledTableTest, ANewRowWithAFirstValueTakesNoOthersPlace) {
  GiveFirstValue();
  data->SetFocusedRecordIndex(1);
  data->Append();
  view->Controller().FocusCell(data->GetFocusedRowIndex(), 0);
  Press("Dan");
  view->FinishEditing();
  EXPECT_EQ(Names(), "Anna1 Ben2 Cora3 Dan9 ");
}

TEST_F(RefilledTableTest, ANewRowWithAFirstValueIsChosenAndGivenUpByKeys) {
  GiveFirstValue();
  view->Controller().FocusCell(1, 0);
  const auto rowEar = MakeOwned<TRowEar>();
  std::string chosen = "?";
  rowEar->hear = [&] { chosen = Value(data->GetFocusedRecordIndex(), 0); };
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rowEar.get());
  Press("<ins>");
  EXPECT_EQ(Names(), "Anna1 9 Ben2 Cora3 ");
  EXPECT_EQ(chosen, "");
  Press("<esc>");
  EXPECT_EQ(Names(), "Anna1 Ben2 Cora3 ");
  view->OnFocusedRecordChanged = {};
}

TEST_F(RefilledTableTest, ANewRowIsChosenAlsoWhereAnyChangeFillsTheTable) {
  data->OnRecordChanged = {};
  const auto anyChange = MakeOwned<TInitEar>();
  bool isFilling = false;
  anyChange->hear = [&] {
    if (std::exchange(isFilling, true)) return;
    FillAnew();
    isFilling = false;
  };
  data->OnDataChanged = TNotifyEvent::Of<&TInitEar::Hear>(anyChange.get());
  view->Controller().FocusCell(1, 1);
  Press("<ins>Bea<enter>");
  view->Controller().FocusCell(0, 1);
  data->Append();
  Press("Dan<enter>");
  view->FinishEditing();
  EXPECT_EQ(Names(), "Anna1 Bea Ben2 Cora3 Dan ");
  data->OnDataChanged = {};
}

// It may be sorted, too, and the program may choose the row itself.
TEST_F(RefilledTableTest, ANameThatTheProgramCompletesStays) {
  bool sorts = false;
  bool chooses = false;
  ear->hear = [&](int record) {
    if (record < 0) return;
    People people = Rows();
    const std::string typed = people[record][0].ToText();
    const std::string name = typed.ends_with("Ltd") ? typed : typed + " Ltd";
    people[record][0] = name;
    const auto nameOf = [](const auto& person) { return person[0].ToText(); };
    if (sorts) std::ranges::sort(people, {}, nameOf);
    Fill(people);
    const auto place = std::ranges::find(people, name, nameOf);
    if (chooses) data->SetFocusedRecordIndex(static_cast<int>(place - people.begin()));
  };
  const auto enter = [&](const char* keys,
                         const People& people = {{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}}) {
    Fill(people);
    view->Controller().FocusCell(1, 0);
    display().Advance(2000);
    Press(keys);
    view->FinishEditing();
    return Names();
  };
  EXPECT_EQ(enter("Zoe<tab>7<enter>"), "Anna1 Zoe Ltd7 Cora3 ");
  const auto whenChanged = std::exchange(data->OnRecordChanged, {});
  data->OnAfterPost = {ear.get(), [](TObject* self, TcxCustomDataController* table) {
                         As<TRecordEar>(self)->hear(table->GetFocusedRecordIndex());
                       }};
  EXPECT_EQ(enter("Zoe<tab>7<enter>"), "Anna1 Zoe Ltd7 Cora3 ");
  data->OnAfterPost = {};
  data->OnRecordChanged = whenChanged;
  sorts = chooses = true;
  EXPECT_EQ(enter("Zoe<tab>7<enter>"), "Anna1 Cora3 Zoe Ltd7 ");
  chooses = false;
  EXPECT_EQ(enter("<ins>Zoe<tab>"), "Anna1 Ben2 Cora3 Zoe Ltd ");  // once
  // In its place is one that has the rest of its values, and keeps them.
  EXPECT_EQ(enter("Zoe<tab>7<enter>", {{"Anna", "1"}, {"Ben", "1"}, {"Cora", "1"}}),
            "Anna1 Cora1 Zoe Ltd7 ");
}

// A timer waits until he has typed whom he looks for.
TEST_F(RefilledTableTest, WhatIsWrittenForOneCustomerGoesToNoOtherThatIsLookedFor) {
  data->OnRecordChanged = {};
  data->SetOptions({});
  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  const People same{{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}};  // lines that both have
  for (const People& next : {same, People{{"Ben", "2"}, {"Ink", "5"}}, People{{"Ink", "5"}}})
    for (const bool isNew : {false, true}) {
      Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}});
      form->Grid->SetFocus();
      view->Controller().FocusCell(1, 0);
      Press(isNew ? "<ins>Dan<tab>7" : "Dan<tab>7");
      field->SetFocus();
      Fill(next);
      view->FinishEditing();
      EXPECT_EQ(Rows(), next) << isNew;
    }
}

// The field tells whom as the click is just bringing the keyboard to the table.
TEST_F(RefilledTableTest, NorWhereAClickIntoTheTableFollows) {
  data->OnRecordChanged = {};
  data->SetOptions({});
  const People next{{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}};
  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  const auto fill = MakeOwned<TInitEar>();
  fill->hear = [&] { Fill(next); };
  field->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(fill.get());
  for (const char* keys : {"7", "<ins>Dan<tab>7"}) {
    Fill(next);
    form->Grid->SetFocus();
    view->Controller().FocusCell(0, 1);
    Press(keys);
    field->SetFocus();
    Press("a");
    ClickAt(CellPoint(view, 1, 1));
    view->FinishEditing();
    EXPECT_EQ(Rows(), next) << keys;
    field->Clear();
  }
  field->Properties()->OnEditValueChanged = {};
}

// The click ends a search, which hides the very row or reads the table again without it.
TEST_F(RefilledTableTest, WhatIsTypedForAClickedRowThatHasGoneIsForNoOther) {
  data->OnRecordChanged = {};
  const People all{{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}};
  bool hides = false;
  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  const auto search = MakeOwned<TInitEar>();
  search->hear = [&] {
    if (!hides) return Fill({all[0], all[1]});
    data->Filter().AddItem(nullptr, view->Columns(0), ckNotEqual, "Cora", "Cora");
    data->Filter().SetActive(true);
  };
  const auto typeAfterClick = [&](int row, int pause) {
    data->Filter().RemoveAllItems();
    Fill(all);
    view->Controller().FocusCell(0, 0);
    field->Properties()->OnEditValueChanged = {};
    field->Clear();
    field->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(search.get());
    field->SetFocus();
    Press("a");
    ClickAt(CellPoint(view, row, 0));
    display().Advance(pause);
    Press("Dan<enter>");
    view->FinishEditing();
    return Names();
  };
  for (const bool isHidden : {false, true}) {
    hides = isHidden;
    const std::string rest = isHidden ? "Cora3 " : "";
    EXPECT_EQ(typeAfterClick(2, 0), "Anna1 Ben2 " + rest);
    EXPECT_EQ(typeAfterClick(2, 2000), "Dan1 Ben2 " + rest);  // he has seen who is chosen
    EXPECT_EQ(typeAfterClick(1, 0), "Anna1 Dan2 " + rest);
  }
  field->Properties()->OnEditValueChanged = {};
}

// The program empties the table before it fills it.
TEST_F(RefilledTableTest, WhoGoesToAnotherRowGetsThereThoughTheRecordsGoOneByOne) {
  data->OnRecordChanged = {};
  data->SetOptions({});
  ear->hear = [&](int) {
    const People people = Rows();
    data->Updating([&] {
      while (data->GetRecordCount() > 0) data->DeleteRecord(0);
      Fill(people);
    });
  };
  data->OnAfterPost = {ear.get(), [](TObject* self, auto*) { As<TRecordEar>(self)->hear(0); }};
  view->Controller().FocusCell(1, 0);
  Press("Dan");
  ClickAt(CellPoint(view, 0, 1));
  Press("7<enter>");
  EXPECT_EQ(Names(), "Anna7 Dan2 Cora3 ");
  data->OnAfterPost = {};
}

// A copy that somebody changes, say.
TEST_F(RefilledTableTest, WhatIsEnteredStaysInOneOfTwoThatWereAlike) {
  data->OnRecordChanged = {};
  data->SetOptions({});
  for (const int row : {0, 1}) {
    Fill({{"Pen", "1"}, {"Pen", "1"}});
    view->Controller().FocusCell(row, 0);
    Press("Ink<tab>");
    Fill({{"Pen", "1"}, {"Pen", "1"}});
    Press("7");
    view->FinishEditing();
    EXPECT_EQ(Names(), row == 0 ? "Ink7 Pen1 " : "Pen1 Ink7 ");
    view->Controller().Editing().Finish();
  }
}

// The lines of an account: the same amounts, with what they come to so far.
TEST_F(RefilledTableTest, LinesMayBeAlikeButForWhatIsComputed) {
  RefillWith([](People& lines) {
    int balance = 0;
    for (auto& line : lines) line[1] = balance += std::atoi(line[0].ToText().c_str());
  });
  Fill({{"30", "30"}, {"30", "60"}, {"30", "90"}, {"", "90"}, {"", "90"}});
  ClickAt(CellPoint(view, 0, 0));
  Press("10");
  ClickAt(CellPoint(view, 1, 0));
  Press("20");
  ClickAt(CellPoint(view, 3, 0));
  Press("40<down>50<enter>");
  EXPECT_EQ(Names(), "1010 2030 3060 40100 50150 ");
}

// Signals that are measured anew, in their order or the strongest first.
TEST_F(RefilledTableTest, ANumberOrTwoValuesMaySayWhoStandsThere) {
  view->CreateColumn()->DataBinding()->SetValueType("String");
  using Signals = std::vector<std::array<const char*, 3>>;
  const struct {
    Signals before, now;
    int place;
  } cases[] = {{{{"50", "11700", "V"}, {"61", "11778", "H"}, {"55", "11900", "V"}},
                {{"52", "11700", "V"}, {"50", "11778", "H"}, {"61", "11900", "V"}},
                1},
               {{{"Astra", "11700", "50"}, {"Astra", "11778", "61"}, {"Hotbird", "11700", "55"}},
                {{"Hotbird", "11700", "70"}, {"Astra", "11700", "61"}, {"Astra", "11778", "55"}},
                2},
               {{{"8", "100", "5"}, {"8", "200", "6"}, {"9", "300", "7"}},
                {{"8", "200", "1"}, {"8", "100", "9"}, {"9", "300", "8"}},
                0},
               {{{"1", "50", ""}, {"2", "60", ""}, {"3", "55", ""}, {"4", "70", ""}},
                {{"1", "60", ""}, {"2", "55", ""}, {"3", "60", ""}, {"4", "50", ""}},
                1},
               {{{"1", "17", "900"}, {"2", "23", "800"}, {"3", "41", "700"}},
                {{"1", "23", "990"}, {"2", "41", "910"}, {"3", "17", "905"}},
                0}};
  ear->hear = [](int) {};
  for (const auto& [before, now, place] : cases) {
    SCOPED_TRACE(before[0][0]);
    data->SetRecordCount(0);
    FillRows(before);
    view->Controller().FocusCell(1, 0);
    FillRows(now);
    EXPECT_EQ(data->GetFocusedRecordIndex(), place);
  }
  // The program takes them out one by one.
  Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}});
  view->Controller().FocusCell(2, 0);
  data->Updating([&] {
    while (data->GetRecordCount() > 0) data->DeleteRecord(0);
    Fill({{"Anna", "4"}, {"Ben", "5"}, {"Cora", "6"}});
  });
  EXPECT_EQ(data->GetFocusedRecordIndex(), 2);
}

// Mails with their age, of which the chosen one is out of sight.
TEST_F(RefilledTableTest, WhoHasTurnedTheWheelReadsOnWhereHeIs) {
  ear->hear = [](int) {};
  int age = 0;
  const auto fill = [&] {
    People mails;
    for (int i = 0; i < 60 + age; ++i)
      mails.push_back({"Mail " + std::to_string(60 + age - i), std::to_string(i)});
    Fill(mails);
  };
  fill();
  data->SetFocusedRecordIndex(1);
  display().MoveMouse(CellPoint(view, 1, 1));
  for (int turn = 0; turn < 8; ++turn) display().Wheel(-120);
  Application()->ProcessMessages();
  const int top = view->ViewInfo().TopRow();
  ASSERT_GT(top, 5);
  ++age;
  fill();
  EXPECT_EQ(data->GetFocusedRecordIndex(), 2);
  EXPECT_EQ(view->ViewInfo().TopRow(), top);
}

// By numbers of its own. What somebody types goes along, or goes with the row.
TEST_F(RefilledTableTest, TheProgramKnowsBetterWhichRowIsChosen) {
  data->OnRecordChanged = {};
  const People pens{{"Pen", "1"}, {"Pen", "1"}, {"Pen", "1"}};
  for (const bool isOneUpdate : {true, false})
    for (const auto& [chosen, names] :
         {std::pair{0, "Pen42 Pen1 Pen1 "}, {1, "Pen1 Pen42 Pen1 "}, {-1, "Pen1 Pen1 Pen1 "}}) {
      SCOPED_TRACE(testing::Message() << chosen << isOneUpdate);
      display().Advance(2000);
      Fill(pens);
      ClickAt(CellPoint(view, 1, 1));
      Press("4");
      const auto fill = [&] {
        Fill(pens);
        data->SetFocusedRecordIndex(chosen);
      };
      isOneUpdate ? data->Updating(fill) : fill();
      EXPECT_EQ(data->GetFocusedRecordIndex(), chosen);
      Press("2<enter>");
      EXPECT_EQ(Names(), names);
    }
}

TEST_F(RefilledTableTest, WhatTheProgramThenEntersStaysInItsRow) {
  data->OnRecordChanged = {};
  const People pens{{"Pen", "1"}, {"Pen", "1"}};
  for (const int next : {-1, 0}) {
    Fill(pens);
    data->SetFocusedRecordIndex(1);
    Fill(pens);
    data->Edit();
    data->SetValue(1, 1, "2");
    data->SetFocusedRecordIndex(next);
    EXPECT_EQ(Names(), "Pen1 Pen2 ") << next;
  }
}

TEST_F(RefilledTableTest, TheProgramChoosesARecordWhereItsGroupWasChosen) {
  const People pens{{"Pen", "1"}, {"Pen", "1"}};
  data->Groups().ChangeItemGroupIndex(0, 0);
  for (const int chosen : {0, 1})
    for (const bool isOneUpdate : {true, false}) {
      Fill(pens);
      data->SetFocusedRowIndex(0);
      const auto fill = [&] {
        Fill(pens);
        data->SetFocusedRecordIndex(chosen);
      };
      isOneUpdate ? data->Updating(fill) : fill();
      EXPECT_EQ(data->GetFocusedRowIndex(), chosen + 1) << isOneUpdate;
    }
}

TEST_F(RefilledTableTest, ANewRowIsNotTheEmptyOneThatWasChosen) {
  data->OnRecordChanged = {};
  const People people{{"Anna", "1"}, {"", ""}};
  for (const bool isOneUpdate : {true, false}) {
    display().Advance(2000);
    Fill(people);
    ClickAt(CellPoint(view, 1, 0));
    Press("Ben");
    const auto add = [&] {
      Fill(people);
      data->Append();
    };
    isOneUpdate ? data->Updating(add) : add();
    Press("<esc>");
    EXPECT_EQ(data->GetRecordCount(), 2) << isOneUpdate;
  }
}

TEST_F(RefilledTableTest, RowsThatTheProgramSelectsStaySelectedAsItChoosesOne) {
  data->SetMultiSelect(true);
  const People pens{{"Pen", "1"}, {"Pen", "1"}, {"Pen", "1"}};
  Fill(pens);
  ClickAt(CellPoint(view, 0, 1));
  Fill(pens);
  for (const int row : {1, 2}) data->ChangeRowSelection(row, true);
  data->SetFocusedRecordIndex(2);
  EXPECT_EQ(data->SelectedRecords(), (std::vector{1, 2}));
}

// Who copies a name, takes back a selected row or types in a field beside the table goes on.
TEST_F(RefilledTableTest, ARowThatIsMeasuredAnewIsTheSameOne) {
  ear->hear = [](int) {};
  view->Columns(0)->Options()->SetEditing(false);
  ClickAt(CellPoint(view, 1, 0));
  const auto rows = MakeOwned<TRowEar>();
  std::string told;
  rows->hear = [&] { told += rows->hasOnlyMoved ? "same " : "other "; };
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rows.get());
  Fill({{"Anna", "1"}, {"Ben", "7"}, {"Cora", "3"}});
  Press("<^c>");
  EXPECT_EQ(GetClipboardText(), "Ben");
  EXPECT_EQ(told, "same ");
  data->SetMultiSelect(true);
  display().Advance(2000);
  ClickAt(CellPoint(view, 1, 0), {.control = true});
  Fill({{"Anna", "1"}, {"Ben", "8"}, {"Cora", "3"}});
  EXPECT_EQ(data->GetSelectedCount(), 0);
  view->OnFocusedRecordChanged = {};
}

// It has nothing else yet; the program chooses it again.
TEST_F(RefilledTableTest, ANewRowThatIsNamedInAFieldGetsWhatIsEnteredNext) {
  auto* const field = New<TcxTextEdit>(form);
  field->SetParent(form);
  const auto named = MakeOwned<TInitEar>();
  named->hear = [&] {
    Fill({{"Hooks", "3"}, {field->Text(), ""}});
    data->SetFocusedRecordIndex(1);
  };
  field->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(named.get());
  Fill({{"Hooks", "3"}, {"New", ""}});
  data->SetFocusedRecordIndex(1);
  field->SetFocus();
  Press("Nails");
  ClickAt(CellPoint(view, 1, 1));
  Press("7<enter>");
  EXPECT_EQ(Names(), "Hooks3 Nails7 ");
}

// Another customer's orders have come, of which the program chooses the first one.
TEST_F(RefilledTableTest, AClickTicksNothingInAnotherTable) {
  view->CreateColumn()->DataBinding()->SetValueType("Boolean");
  view->OptionsBehavior()->SetImmediateEditor(true);
  ear->hear = [](int) {};
  using Orders = std::vector<std::array<Variant, 3>>;
  auto* const customer = New<TcxTextEdit>(form);
  customer->SetParent(form);
  const auto typed = MakeOwned<TInitEar>();
  typed->hear = [&] {
    FillRows(Orders{{"Lamps", "7", false}, {"Chairs", "9", false}});
    data->SetFocusedRecordIndex(0);
  };
  customer->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TInitEar::Hear>(typed.get());
  FillRows(Orders{{"Saws", "5", false}, {"Nails", "3", false}});
  data->SetFocusedRecordIndex(0);
  customer->SetFocus();
  Press("8");
  display().Advance(2000);
  ClickAt(CellPoint(view, 0, 2));
  view->FinishEditing();
  EXPECT_EQ(Value(0, 0) + Value(0, 2), "LampsFalse");
  display().Advance(2000);
  ClickAt(CellPoint(view, 0, 2));
  view->FinishEditing();
  EXPECT_EQ(Value(0, 0) + Value(0, 2), "LampsTrue");
}

// While a timer reads what others have added.
TEST_F(RefilledTableTest, ANewNamesakeIsNotTakenForOneOfTwoThatAreAlike) {
  data->OnRecordChanged = {};
  for (const int row : {0, 1}) {
    Fill({{"Pen", "1"}, {"Pen", "1"}});
    view->Controller().FocusCell(row, 1);
    Fill({{"Pen", "5"}, {"Pen", "1"}, {"Pen", "1"}});
    Press("7<enter>");
    EXPECT_EQ(Names(), row == 0 ? "Pen5 Pen7 Pen1 " : "Pen5 Pen1 Pen7 ");
  }
}

TEST_F(RefilledTableTest, ANewRowIsKnownWhereItIsSortedBesideItsNamesake) {
  RefillWith([](People& people) {
    std::ranges::stable_sort(people, {}, [](const auto& person) { return person[0].ToText(); });
  });
  for (const bool isAppended : {false, true}) {
    Fill({{"Anna", "1"}, {"Zoe", ""}, {"Zora", "5"}});
    view->Controller().FocusCell(0, 0);
    isAppended ? data->Append() : data->Insert();
    Press("Zoe<tab>7<enter>");
    EXPECT_EQ(Names(), isAppended ? "Anna1 Zoe Zoe7 Zora5 " : "Anna1 Zoe7 Zoe Zora5 ");
  }
}

TEST_F(RefilledTableTest, ValuesBelowOneAnotherStayInTheirRowsWhereTheProgramChoosesTheChangedOne) {
  ear->hear = [&](int record) {
    if (record < 0) return;
    Fill(Rows());
    data->SetFocusedRecordIndex(record);
  };
  view->Controller().FocusCell(0, 0);
  Press("Eva<down>Fred<down>Gina<up>X<enter>");
  EXPECT_EQ(Names(), "Eva1 X2 Gina3 ");
}

// A league: who stands first is counted anew with each entry.
TEST_F(RefilledTableTest, ANumberInTheFirstColumnIsThePlaces) {
  RefillWith([](People& people) {
    std::ranges::sort(people, std::greater(), [](const auto& row) { return row[1].ToText(); });
    for (int i = 0; i < std::ssize(people); ++i) people[i][0] = std::to_string(i + 1);
  });
  Fill({{"1", "50 Ann"}, {"2", "40 Ben"}, {"3", "30 Cora"}});
  ClickAt(CellPoint(view, 2, 1));
  Press("60 Cora");
  ClickAt(CellPoint(view, 1, 1));
  Press("20 Ben<enter>");
  EXPECT_EQ(Names(), "160 Cora 250 Ann 320 Ben ");
}

TEST_F(RefilledTableTest, APlaceATimeOrATickMayChangeInFront) {
  ear->hear = [](int) {};
  const struct {
    People before;
    int chosen;
    People after;
    const char* name;
  } cases[] = {
      {{{"1", ""}, {Variant(), "Udo"}, {"2", "Sam"}, {"3", "Kim"}},
       3,
       {{"1", ""}, {"2", "Udo"}, {"3", "Sam"}, {"4", "Kim"}},
       "Kim"},
      {{{"1", "30"}, {"2", "23"}, {"3", "13"}, {"4", "60"}},
       0,
       {{"1", "60"}, {"2", "30"}, {"3", "23"}, {"4", "13"}},
       "30"},
      {{{"1 min", ""}, {"2 min", "Ben"}, {"3 min", "Cora"}},
       1,
       {{"2 min", ""}, {"3 min", "Ben"}, {"4 min", "Cora"}},
       "Ben"},
      {{{"1", "Ann"}, {"2", "Ben"}}, 1, {{"1", "Ben"}}, "Ben"},
      {{{"False", "3 eggs"}, {"False", "2 apples"}, {"False", "1 l milk"}},
       0,
       {{"True", "3 eggs"}, {"False", "2 apples"}, {"False", "1 l milk"}},
       "3 eggs"},
  };
  for (const auto& [before, chosen, after, name] : cases) {
    SCOPED_TRACE(name);
    Fill(before);
    data->SetFocusedRecordIndex(chosen);
    Fill(after);
    ASSERT_GE(data->GetFocusedRecordIndex(), 0);
    EXPECT_EQ(Value(data->GetFocusedRecordIndex(), 1), name);
  }
}

// Or each row's own, where the rest is measured anew each second.
TEST_F(RefilledTableTest, ANumberInTheFirstColumnIsAllThatAMeasuredRowKeeps) {
  ear->hear = [](int) {};
  for (const People& next : {People{{"1", "41"}, {"2", "51"}, {"3", "61"}},
                             People{{"1", "50"}, {"2", "52"}, {"3", "61"}}}) {
    Fill({{"1", "40"}, {"2", "50"}, {"3", "60"}});
    display().Advance(2000);
    ClickAt(CellPoint(view, 1, 1));
    Fill(next);
    Press("78<enter>");
    EXPECT_EQ(data->GetValue(1, 1).ToText(), "78");
  }
}

TEST_F(RefilledTableTest, AMeasuredRowIsNotKnownByItsUnit) {
  ear->hear = [](int) {};
  view->CreateColumn()->DataBinding()->SetValueType("String");
  const int unit = data->GetItemCount() - 1;
  const auto fill = [&](const People& values) {
    data->Updating([&] {
      Fill(values);
      for (const int i : {0, 1, 2}) data->SetValue(i, unit, i < 2 ? "V" : "Hz");
    });
  };
  fill({{"1", "11"}, {"2", "23"}, {"3", "50"}});
  data->SetFocusedRecordIndex(1);
  fill({{"1", "14"}, {"2", "26"}, {"3", "53"}});
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
}

// A check mark, or how long somebody waits: it says nothing of who stands there.
TEST_F(RefilledTableTest, WhatStandsInFrontMayBeNoName) {
  int minutes = 15;
  RefillWith([&](People& people) {
    ++minutes;
    for (int i = 0; i < std::ssize(people); ++i)
      people[i][0] = std::to_string(minutes + i) + " min";
  });
  Fill({{"15 min", "Ann"}, {"16 min", "Ben"}, {"17 min", "Cora"}});
  ClickAt(CellPoint(view, 0, 1));
  Press("Anna");
  ClickAt(CellPoint(view, 2, 1));
  Press("Clara<enter>");
  EXPECT_EQ(Value(0, 1) + Value(1, 1) + Value(2, 1), "AnnaBenClara");
  Fill({{"15 min", "Ann"}, {"16 min", "Ben"}});
  minutes = 15;
  ClickAt(CellPoint(view, 0, 1));
  Press("Anna");
  ClickAt(CellPoint(view, 1, 1));
  Press("Berta<enter>");
  EXPECT_EQ(Value(0, 1) + Value(1, 1), "AnnaBerta");

  // Those that are done leave the list.
  RefillWith([](People& people) {
    std::erase_if(people, [](const auto& task) { return task[0].ToText() == "True"; });
  });
  Fill({{"False", "Bank"}, {"False", "Door"}, {"False", "Shop"}});
  ClickAt(CellPoint(view, 0, 0));
  Press("True");
  ClickAt(CellPoint(view, 1, 1));
  Press("Desk<enter>");
  EXPECT_EQ(Names(), "FalseDesk FalseShop ");
}

TEST_F(RefilledTableTest, AClickGetsThereThoughTheTableIsReadFromAStream) {
  ear->hear = [](int) {};
  Fill({{"2 min", "Anna"}, {"3 min", "Ben"}, {"4 min", "Cora"}});
  const auto file = MakeOwned<TMemoryStream>();
  data->SaveDataToStream(file.get());
  Fill({{"1 min", "Ann"}, {"2 min", "Ben"}, {"3 min", "Cora"}});
  ClickAt(CellPoint(view, 0, 1));
  Press("Anna");
  bool isRead = false;
  ear->hear = [&](int) {
    if (std::exchange(isRead, true)) return;
    file->SetPosition(0);
    data->LoadDataFromStream(file.get());
  };
  ClickAt(CellPoint(view, 2, 1));
  Press("Clara<enter>");
  EXPECT_EQ(Names(), "2 minAnna 3 minBen 4 minClara ");
}

// It is read, or opened, as it is chosen.
TEST_F(RefilledTableTest, AFirstValueMayChangeAsItsRowIsChosen) {
  ear->hear = [](int) {};
  const auto rows = MakeOwned<TRowEar>();
  rows->hear = [&] {
    People people = Rows();
    Variant& chosen = people.at(data->GetFocusedRecordIndex())[0];
    if (chosen.ToText()[1] != ' ') return;
    chosen = chosen.ToText().substr(2);
    Fill(people);
  };
  const auto test = [&](int count, const std::string& mark, const std::string& ben) {
    SCOPED_TRACE(AnsiToUtf8(mark + ben));
    People people{{mark + ben, ""}, {mark + "Cora", ""}, {"Ann", ""}};
    people.resize(count);
    data->SetRecordCount(0);
    Fill(people);
    view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rows.get());
    display().Advance(2000);
    ClickAt(CellPoint(view, 0, 1));
    Press("late<enter>");
    // Enter leads on.
    EXPECT_EQ(Names(), ben + (count == 1 ? "late " : "late Cora Ann "));
    view->OnFocusedRecordChanged = {};
  };
  for (const int count : {1, 3}) {
    for (const char* ben : {"Ben", "\xCC\xF0\xE5\xED"}) test(count, "* ", ben);
    test(count, Tr("• "), "Ben");
  }
}

// The table doesn't have the entry yet.
TEST_F(RefilledTableTest, AColumnsOwnEventMayFillIt) {
  ear->hear = [](int) {};
  const auto field = MakeOwned<TInitEar>();
  field->hear = [&] {
    People people = Rows();
    TcxCustomEdit* const edit = view->Controller().Editing().Edit();
    people.at(data->GetFocusedRecordIndex()).at(view->Controller().FocusedColumn()) =
        edit->EditValue();
    Fill(people);
  };
  for (const int column : {0, 1})
    view->Columns(column)->GetProperties()->OnEditValueChanged =
        TNotifyEvent::Of<&TInitEar::Hear>(field.get());
  ClickAt(CellPoint(view, 1, 0));
  Press("Eva<tab>7<enter>");
  EXPECT_EQ(Names(), "Anna1 Eva7 Cora3 ");
  Press("<ins>Dan<tab>8<enter>");
  view->FinishEditing();
  data->Post();
  EXPECT_EQ(Names(), "Anna1 Eva7 Dan8 Cora3 ");
}

// A program's own list has it, too.
TEST_F(RefilledTableTest, ANewRowIsKnownWhereAnotherOneComesBeforeIt) {
  const int record = data->AppendRecord();
  data->SetFocusedRecordIndex(record);
  People people = Rows();
  people.insert(people.begin(), {"Aaron", "0"});
  Fill(people);
  EXPECT_EQ(data->GetFocusedRecordIndex(), record + 1);
  // Another list's may be any.
  Fill({{"Rome", "1"}, {"", ""}, {"Oslo", "2"}});
  EXPECT_EQ(data->GetFocusedRecordIndex(), -1);
}

// By a field, say.
TEST_F(RefilledTableTest, ANewRowStaysChosenWhileItIsFilledInBesideTheTable) {
  auto* field = New<TcxTextEdit>(form);
  field->SetParent(form);
  data->Append();
  view->Controller().FocusCell(data->GetFocusedRowIndex(), 0);
  Press("Dan<tab>");
  for (const bool isInTable : {false, true}) {
    isInTable ? form->Grid->SetFocus() : field->SetFocus();
    Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}, {"Dan", isInTable ? "5" : "4"}});
    EXPECT_EQ(data->GetFocusedRecordIndex(), 3);
    EXPECT_EQ(data->GetRecordCount(), 4);
  }
}

// Its own list is complete then: it may fill the table from there.
TEST_F(RefilledTableTest, AProgramKnowsANewRowsFirstValueWhenThatIsChosen) {
  GiveFirstValue();
  const auto rowEar = MakeOwned<TRowEar>();
  std::string told;
  ear->hear = [&](int record) {
    told += Value(record, 1) + " ";
    EXPECT_EQ(data->GetFocusedRecordIndex(), record);  // a total may be counted there
  };
  rowEar->hear = [&] { told += "chosen "; };
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rowEar.get());
  data->Append();
  EXPECT_EQ(told, "9 chosen ");
  view->OnFocusedRecordChanged = {};
}

// While a timer reads what others have added.
TEST_F(RefilledTableTest, NoRowIsTakenForItsNamesake) {
  data->OnRecordChanged = {};
  Fill({{"mW", "1"}, {"MW", "1"}});
  view->Controller().FocusCell(1, 1);
  Fill({{"kW", "1"}, {"mW", "1"}, {"MW", "1"}});
  Press("5<enter>");
  EXPECT_EQ(Names(), "kW1 mW1 MW5 ");
  data->SetOptions({});
  for (const char* typed : {"Ben", "ben"}) {
    Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}});
    data->Append();
    view->Controller().FocusCell(data->GetFocusedRowIndex(), 0);
    Press(std::string(typed) + "<tab>");
    Fill({{"Anna", "1"}, {"Ben", "2"}, {"Cora", "3"}, {"Dan", "4"}});
    Press("7<enter>");
    view->FinishEditing();
    EXPECT_EQ(Names(), std::string("Anna1 Ben2 Cora3 ") + typed + "7 Dan4 ");
  }
}

// What stands in fields beside the table was the former row's.
TEST_F(RefilledTableTest, WhoGoesToAnotherRowIsToldToBeThere) {
  const auto rows = MakeOwned<TRowEar>();
  std::string told;
  rows->hear = [&] {
    told += (rows->hasOnlyMoved ? "moved " : "") + Value(data->GetFocusedRecordIndex(), 0) + " ";
  };
  view->Controller().FocusCell(1, 0);
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rows.get());
  data->OnRecordChanged = {};
  data->OnAfterPost = {ear.get(),
                       [](TObject* self, auto) { static_cast<TRecordEar*>(self)->hear(0); }};
  Press("Bea");
  ClickAt(CellPoint(view, 0, 0));
  Press("Ann<down>");
  EXPECT_EQ(told, "Anna Bea ");
  data->OnAfterPost = {};
  view->OnFocusedRecordChanged = {};
}

// It passes over what comes of that, and the next table would keep the former row's orders.
TEST_F(RefilledTableTest, WhoIsChosenIsToldWhenTheProgramHasFilledTheTable) {
  const auto rows = MakeOwned<TRowEar>();
  bool isFilling = false;
  std::string chosen;
  rows->hear = [&] {
    if (!isFilling) chosen = Value(data->GetFocusedRecordIndex(), 0);
  };
  ear->hear = [&](int) {
    const ScopedValue filling(isFilling, true);
    FillAnew();
  };
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TRowEar::Hear>(rows.get());
  view->Controller().FocusCell(1, 0);
  Press("Bea<down>");
  EXPECT_EQ(chosen, "Cora");
  Press("Cleo");
  ClickAt(CellPoint(view, 0, 1));
  EXPECT_EQ(chosen, "Anna");
  view->OnFocusedRecordChanged = {};
}

TEST_F(GridEverydayTest, AnOwnListKnowsTheChosenRowWhenANewOneIsGivenUp) {
  const auto list = MakeOwned<TOwnList>();
  for (int i = 0; i < data->GetRecordCount(); ++i) list->notes.push_back(Value(i, 1));
  const auto notes = list->notes;
  data->OnNewRecord = TcxDataRecordEvent::Of<&TOwnList::Added>(list.get());
  data->OnBeforeDelete = TcxDataRecordEvent::Of<&TOwnList::Deleted>(list.get());
  data->OnBeforeCancel = TcxDataControllerNotifyEvent::Of<&TOwnList::GivenUp>(list.get());
  view->OnFocusedRecordChanged =
      TcxGridFocusedRecordChangedEvent::Of<&TOwnList::Chosen>(list.get());
  const std::function<void()> ways[] = {[&] { Press("<esc>"); }, [&] { Press("Rome<esc><esc>"); },
                                        [&] { Press("<down>"); }, [&] { view->CancelEditing(); },
                                        [&] { data->DeleteSelection(); }};
  for (int way = 0; way < std::ssize(ways); ++way) {
    data->SetFocusedRecordIndex(3);
    Press("<ins>");
    EXPECT_EQ(list->shown, "new") << way;
    ways[way]();
    EXPECT_EQ(list->notes, notes) << way;
    EXPECT_EQ(list->shown, Value(data->GetFocusedRecordIndex(), 1)) << way;
  }
}

class TNames : public TcxCustomDataSource {
  CLASS(TNames, TcxCustomDataSource)
 public:
  Records GetRecords() override {
    Records records;
    for (const auto& [record, name] : names) records.push_back(record);
    return records;
  }
  Variant GetValue(TcxDataRecordHandle record, int) override {
    const std::string& name = names.at(record);
    return name.empty() ? Variant::Null() : Variant(name);
  }
  bool CanModify() const override { return canModify; }
  void DeleteRecord(TcxDataRecordHandle record) override { names.erase(record); }

  std::map<TcxDataRecordHandle, std::string> names{{1, "Anna"}, {2, "Ben"}, {3, "Cora"}};
  bool canModify = true;
};

// The program reads its records anew when they were changed in a dialog.
TEST_F(GridEverydayTest, ADoubleClickedRowStaysChosenWhereTheProgramMakesNewRecords) {
  const auto source = MakeOwned<TNames>();
  data->SetCustomDataSource(source.get());
  view->OptionsData()->SetEditing(false);
  const auto ear = MakeOwned<TInitEar>();
  ear->hear = [&] {
    source->names = {{11, "Anna"}, {12, "Ben"}, {13, "Cora"}};
    source->DataChanged();
  };
  form->Grid->OnDblClick = TNotifyEvent::Of<&TInitEar::Hear>(ear.get());
  display().DoubleClick(CellPoint(view, 1, 1));
  Application()->ProcessMessages();
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  form->Grid->OnDblClick = {};
  data->SetCustomDataSource(nullptr);
}

TEST_F(GridEverydayTest, AClickedRowOfTheProgramsOwnRecordsIsDeleted) {
  const auto source = MakeOwned<TNames>();
  data->SetCustomDataSource(source.get());
  view->OptionsData()->SetDeletingConfirmation(false);
  ClickAt(CellPoint(view, 0, 1));
  Press("<esc><^del>");
  EXPECT_EQ(data->GetRecordCount(), 2);
  EXPECT_EQ(Value(0, 1), "Ben");
  data->SetCustomDataSource(nullptr);
}

class TInitials : public TNames {
  CLASS(TInitials, TNames)
 public:
  std::string GetDisplayText(TcxDataRecordHandle record, int) override {
    return hasTexts ? names.at(record).substr(0, 1) + "." : "";
  }
  bool hasTexts = true;
};

TEST_F(GridEverydayTest, ASourceMayHaveTextsForItsValues) {
  const auto source = MakeOwned<TInitials>();
  data->SetCustomDataSource(source.get());
  Picture(form->Grid);
  TRect bounds;
  std::string text;
  view->ViewInfo().GetCutText(1, 1, bounds, text);
  EXPECT_EQ(text, "B.");
  EXPECT_EQ(data->GetDisplayText(1, 1), "B.");
  As<TcxTextEditProperties>(view->Columns(1)->GetProperties())->SetCharCase(ecLowerCase);
  EXPECT_EQ(data->GetDisplayText(1, 1), "b.");
  ClickAt(CellPoint(view, 1, 1));
  Press("<f2>");
  EXPECT_EQ(view->Controller().Editing().Edit()->EditValue(), "Ben");
  view->Columns(1)->SetPropertiesClass(TcxImageComboBoxProperties::Class());
  auto* items = As<TcxImageComboBoxProperties>(view->Columns(1)->Properties())->Items();
  items->Add()->SetValue("Ben");
  items->Items(0)->SetDescription("Benjamin");
  for (const bool hasTexts : {true, false}) {
    source->hasTexts = hasTexts;
    EXPECT_EQ(data->GetDisplayText(1, 1), "Benjamin") << "its list knows the value, not the text";
  }
  data->SetCustomDataSource(nullptr);
}

// "2 km" could not be pasted where 2 stands, and "(no name)" would be the next one's name.
TEST_F(GridEverydayTest, WhatCanBeEditedIsCopiedAsItsValue) {
  const auto source = MakeOwned<TInitials>();
  data->SetCustomDataSource(source.get());
  for (const bool canEdit : {true, false}) {
    source->canModify = canEdit;
    view->Controller().FocusCell(1, 1);
    Press("<^c>");
    EXPECT_EQ(GetClipboardText(), canEdit ? "Ben" : "B.");
  }
  source->canModify = true;
  source->names[2] = "";
  Press("<^c>");
  EXPECT_EQ(GetClipboardText(), "B.");
  data->SetCustomDataSource(nullptr);
}

// A program may save by itself.
TEST_F(GridEverydayTest, ARefusedRowLeavesTheKeyboardToWhoTypesBesideIt) {
  auto* field = New<TcxTextEdit>(form);
  field->SetBounds(300, 250, 80, 25);
  field->SetParent(form);
  data->SetOptions({});
  form->refuses = true;
  ClickAt(CellPoint(view, 2, 1));
  Press("Rome");
  Click(field);
  Press("ab");
  EXPECT_THROW(view->FinishEditing(), Exception);
  Press("c");
  EXPECT_THROW(form->Grid->FinishEditing(), Exception);
  Press("d");
  EXPECT_EQ(field->Text(), "abcd");
  view->CancelEditing();
}

TEST_F(GridEverydayTest, ARefusedRowThatWasScrolledAwayComesBack) {
  expectErrors = true;
  form->refuses = true;
  data->SetOptions({});
  view->Controller().FocusCell(1, 1);
  Press("Rome<enter>");
  view->ViewInfo().SetTopRow(10);
  ClickAt(CellPoint(view, 12, 1));
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  EXPECT_TRUE(view->ViewInfo().IsRowInView(1));
  view->CancelEditing();
}

TEST_F(GridEverydayTest, WhoIsRefusedARowByOkCanGoOnInIt) {
  expectErrors = true;
  auto* ok = New<TButton>(form);
  ok->SetBounds(300, 250, 80, 25);
  ok->SetParent(form);
  ok->SetModalResult(mrOk);
  form->Hide();
  data->SetOptions({});
  form->refuses = true;
  display().WhenIdle([&] {
    ClickAt(CellPoint(view, 2, 1));
    Press("Rome");
    Click(ok);
    display().WhenIdle([&] {
      EXPECT_TRUE(form->Grid->IsFocused());
      Press("<esc>");
      EXPECT_EQ(Value(2, 1), "Satellite 3");
      Click(ok);
    });
  });
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(errors, std::vector<std::string>{"Not that"});
}

}  // namespace
