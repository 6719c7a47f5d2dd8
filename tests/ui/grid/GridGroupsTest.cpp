// Groups that code makes, and rows that it selects.

#include "GridFixture.h"
#include "TLabel.h"
#include "TScreen.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"

namespace {

class TChoice : public TObject {
  CLASS(TChoice, TObject)
 public:
  std::string told;
  void Tell(TObject*, TcxCustomGridRecord* former, TcxCustomGridRecord* record, bool) {
    const auto name = [](TcxCustomGridRecord* it) {
      return it ? std::to_string(it->RecordIndex) : "none";
    };
    told += name(former) + ">" + name(record) + " ";
  }
};

class GridGroupsTest : public GridTest {
 protected:
  void SetUp() override {
    GridTest::SetUp();
    view = form->Transponders;
    data = view->DataController();
    form->OtherGrid->SetFocus();
  }
  void Group() {
    data->Groups().ChangeItemGroupIndex(2, 0);  // 8 H, 8 V
    data->Groups().CollapseAllGroups();
    data->SetFocusedRowIndex(0);
    Application()->ProcessMessages();
  }
  TPoint RowPoint(int row) {
    return view->Grid()->ClientToScreen({60, view->ViewInfo().RowBounds(row).Top + 8});
  }
  std::string Selected() {
    std::string rows;
    for (int row = 0; row < data->GetRowCount(); ++row)
      if (data->IsRowSelected(row)) rows += std::to_string(row) + " ";
    return rows;
  }

  TcxGridTableView* view = nullptr;
  TcxGridDataController* data = nullptr;
};

TEST_F(GridGroupsTest, ThoseThatAreMadeInAnUpdateOpenThere) {
  data->Updating([&] {
    data->Groups().ChangeItemGroupIndex(2, 0);
    data->Groups().ExpandAllGroups();
  });
  EXPECT_EQ(data->GetRowCount(), data->GetRecordCount() + 2);
  data->Updating([&] {
    data->SetValue(0, 2, "H");
    data->AppendRecord();
    data->Groups().CollapseAllGroups();
    data->Groups().ChangeExpanding(1, true, false);
  });
  EXPECT_GT(data->GetRowCount(), 3) << "one of them";
}

TEST_F(GridGroupsTest, AnArrowEndsTheEntryAlsoInTheFirstRow) {
  data->SetMultiSelect(true);
  data->SetFocusedRowIndex(1);
  Press("<+up>");
  ASSERT_EQ(Selected(), "0 1 ");
  Press("5<up>");
  EXPECT_EQ(Selected(), "0 ");
  Press("<tab>");
  EXPECT_FALSE(form->OtherGrid->IsFocused());
}

// It is the row above, with the same record.
TEST_F(GridGroupsTest, WhoGoesToTheGroupHasEnteredItsFirstRecord) {
  Group();
  Press("<right><down>5<up>");
  EXPECT_TRUE(data->IsGroupRow(data->GetFocusedRowIndex()));
  EXPECT_FALSE(view->Controller().Editing().IsOpen());
  EXPECT_EQ(data->GetDisplayText(1, view->Controller().FocusedColumn()), "5");
}

TEST_F(GridGroupsTest, AGroupKeepsItsNameWhileItsFirstRecordIsEdited) {
  data->SetOptions({});  // posted when the row is left
  Group();
  data->Groups().ExpandAllGroups();
  data->SetFocusedRowIndex(1);
  data->Edit();
  data->SetEditValue(2, "V", TcxEditValueSource::Value);
  EXPECT_EQ(data->GetDisplayText(data->GetFocusedRecordIndex(), 2), "V");
  EXPECT_EQ(view->ViewInfo().GroupText(0), "Polarity: H");
}

TEST_F(GridGroupsTest, AClickIsForItsGroupAlsoWhenTheFirstRecordHasLeftIt) {
  Group();
  data->Groups().ExpandAllGroups();
  const auto mover = MakeOwned<TChoice>();
  data->OnRecordChanged = {mover.get(),
                           [](TObject*, TcxCustomDataController* table, int record, int) {
                             table->SetValue(record, 2, "H");
                             table->Post();
                           }};
  view->Controller().FocusCell(10, 1);
  Press("5");
  ClickAt(RowPoint(9));
  EXPECT_EQ(data->GetRowCount(), 1 + 9 + 1);
  EXPECT_EQ(data->GetFocusedRowIndex(), 10);
  data->OnRecordChanged = {};
}

TEST_F(GridGroupsTest, AGroupOpensAndCloses) {
  Group();
  EXPECT_EQ(view->ViewInfo().GroupText(0), "Polarity: H");
  const struct {
    const char* keys;
    int rows;
  } steps[] = {{"<right>", 10}, {"<right>", 10}, {"<left>", 2}, {"<enter>", 10}, {"<enter>", 2}};
  for (const auto& step : steps) {
    Press(step.keys);
    EXPECT_EQ(data->GetRowCount(), step.rows) << step.keys;
    EXPECT_EQ(data->GetFocusedRowIndex(), 0);
  }
  ClickAt(RowPoint(1));
  EXPECT_EQ(data->GetRowCount(), 10);
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  ClickAt(RowPoint(1));
  EXPECT_EQ(data->GetRowCount(), 2);
  display().DoubleClick(RowPoint(1));  // is one click
  Application()->ProcessMessages();
  EXPECT_EQ(data->GetRowCount(), 10);
}

TEST_F(GridGroupsTest, AGroupShowsItsSum) {
  data->Summary().DefaultGroupSummaryItems()->AddSummaryItem(view->Columns(0), spGroup, "0 in all",
                                                             skCount);
  Group();
  EXPECT_EQ(view->ViewInfo().GroupText(0), "Polarity: H (8 in all)");
  data->SetValue(data->GetFocusedRecordIndex(), 2, Variant("V"));
  EXPECT_EQ(view->ViewInfo().GroupText(0), "Polarity: H (7 in all)");
}

// Or what is for the chosen record would be stored in the first one of the group.
TEST_F(GridGroupsTest, WhoGoesToAGroupHasChosenNoRecord) {
  const Owned<TChoice> choice = MakeOwned<TChoice>();
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TChoice::Tell>(choice.get());
  Group();
  EXPECT_EQ(view->FocusedRecord(), nullptr);
  choice->told.clear();
  Press("<right><down><down><up><up>");
  EXPECT_EQ(choice->told, "none>1 1>3 3>1 1>none ");
  view->OnFocusedRecordChanged = {};
}

// Or "Delete" would take all of its group.
TEST_F(GridGroupsTest, GroupingLeavesTheRecordChosen) {
  for (const int record : {0, 1, 3}) {
    data->SetFocusedRecordIndex(record);
    for (const int item : {2, 0}) {
      data->Groups().ChangeItemGroupIndex(item, data->Groups().GetLevelCount());
      EXPECT_EQ(data->FocusedRecords(), std::vector{record});
    }
    data->Groups().ClearGrouping();
    EXPECT_EQ(data->FocusedRecords(), std::vector{record});
  }
}

// It is known by its first record, which may go elsewhere.
TEST_F(GridGroupsTest, AGroupStaysChosen) {
  Group();
  const std::string chosen = view->ViewInfo().GroupText(0);
  const int first = data->GetFocusedRecordIndex();
  const std::function<void()> deeds[] = {
      [&] { data->ChangeSorting(0, soDescending); },
      [&] { data->SetValue(first, 2, Variant("V")); },
      [&] { data->Groups().ChangeItemGroupIndex(1, 1); },
  };
  for (const auto& deed : deeds) {
    deed();
    ASSERT_TRUE(data->IsGroupRow(data->GetFocusedRowIndex())) << &deed - deeds;
    EXPECT_EQ(view->ViewInfo().GroupText(data->GetFocusedRowIndex()), chosen);
  }
}

// It stands in the same row.
TEST_F(GridGroupsTest, TheRecordIsChosenAgainWhenItsGroupGoes) {
  const Owned<TChoice> choice = MakeOwned<TChoice>();
  view->OnFocusedRecordChanged = TcxGridFocusedRecordChangedEvent::Of<&TChoice::Tell>(choice.get());
  data->Groups().ChangeItemGroupIndex(1, 0);
  EXPECT_EQ(choice->told, "");
  Press("<up>");
  EXPECT_EQ(choice->told, "0>none ");
  data->Groups().ChangeItemGroupIndex(1, -1);
  EXPECT_TRUE(choice->told.ends_with(">0 ")) << choice->told;
  for (int i = 0; i < 16; ++i) data->SetValue(i, 2, i % 2 ? "V" : "H");
  data->Groups().ChangeItemGroupIndex(2, 0);
  data->Groups().ExpandAllGroups();
  data->SetFocusedRowIndex(9);  // the line of the second
  data->Groups().CollapseAllGroups();
  choice->told.clear();
  data->Groups().ClearGrouping();
  EXPECT_EQ(choice->told, "none>1 ");
  view->OnFocusedRecordChanged = {};
}

TEST_F(GridGroupsTest, AGroupIsNeverEdited) {
  Group();
  for (const char* keys : {"5", "<f2>", "<^v>", "<%down>", "<f2>7<enter>"}) {
    Press(keys);
    EXPECT_FALSE(view->Controller().Editing().IsOpen()) << keys;
  }
  for (int i = 0; i < data->GetRecordCount(); ++i)
    EXPECT_EQ(data->GetValue(i, 1).ToInteger(), 10700 + i * 100);
}

// Enter after the last cell of a group's records goes on in the next one's.
TEST_F(GridGroupsTest, CellsFollowEachOtherAcrossGroups) {
  Group();
  data->Groups().ExpandAllGroups();
  view->Controller().FocusCell(8, 3);
  Press("11<enter>22<enter>");
  EXPECT_EQ(data->GetFocusedRowIndex(), 10);
  EXPECT_EQ(data->GetValue(15, 3).ToInteger(), 11);
  EXPECT_EQ(data->GetValue(0, 1).ToInteger(), 22);
}

TEST_F(GridGroupsTest, DeletingAGroupSaysHowManyRecords) {
  Group();
  std::string question;
  const auto answer = [&](const char* key) {
    display().WhenIdle([&question, key, this] {
      for (int i = 0; i < Screen()->FormCount(); ++i)
        for (int k = 0; k < Screen()->Forms(i)->ControlCount(); ++k)
          if (auto* label = Cast<TLabel>(Screen()->Forms(i)->Controls(k)))
            question = label->Caption();
      Press(key);
    });
    Press("<^del>");
  };
  answer("<esc>");
  EXPECT_EQ(question, "Delete 8 records?");
  EXPECT_EQ(data->GetRecordCount(), 16);
  answer("<enter>");
  EXPECT_EQ(data->GetRecordCount(), 8);
}

TEST_F(GridGroupsTest, RowsThatCodeSelectsLookSo) {
  data->SetMultiSelect(true);
  const auto colorOf = [&](int row) {
    const TRect cell = view->ViewInfo().CellBounds(row, 3);
    Picture(form);
    return display().PixelAt(view->Grid()->ClientToScreen({cell.Left + 3, cell.Top + 3}));
  };
  const auto plain = colorOf(4);
  const auto chosen = colorOf(0);
  data->SelectAll();
  EXPECT_EQ(colorOf(4), chosen);

  // By hand it is another selection.
  ClickAt(CellPoint(view, 3, 3));
  EXPECT_EQ(Selected(), "3 ");
  EXPECT_EQ(colorOf(4), plain);
  Press("<+down><+down>");
  EXPECT_EQ(Selected(), "3 4 5 ");
  Press("<up>");
  EXPECT_EQ(Selected(), "4 ");
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<+down><^del>");
  EXPECT_EQ(data->GetRecordCount(), 14);
}

// Or the next "Delete" would do nothing.
TEST_F(GridGroupsTest, OneIsSelectedWhenTheChosenOneHasGone) {
  data->SetMultiSelect(true);
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"deleted", [&] { data->DeleteSelection(); }},
      {"filtered out", [&] { data->Filter().SetActive(true); }},
      {"taken back", [&] { Press("<ins><esc>"); }},
      {"grouped", [&] { data->Updating([&] { data->Groups().ChangeItemGroupIndex(1, 0); }); }},
  };
  data->Filter().AddItem(nullptr, view->Columns(1), ckGreater, "999", 999);
  for (const auto& [name, way] : ways) {
    data->SetValue(3, 1, 999);
    ClickAt(CellPoint(view, 3, 1));
    ASSERT_EQ(Selected(), "3 ");
    way();
    Application()->ProcessMessages();
    EXPECT_EQ(Selected(), std::to_string(data->GetFocusedRowIndex()) + " ") << name;
    data->Filter().SetActive(false);
  }
}

// Or "Delete" would take the whole group.
TEST_F(GridGroupsTest, OnlyTheRecordIsSelectedWhenTheProgramLeavesItsGroup) {
  data->SetMultiSelect(true);
  Group();
  data->Groups().ExpandAllGroups();
  EXPECT_EQ(Selected(), "0 ");
  data->SetFocusedRecordIndex(1);
  EXPECT_EQ(Selected(), "1 ");
  Press("<up>");
  data->Insert();
  EXPECT_EQ(Selected(), "1 ");
}

// Or the next "Delete" would take a whole group that nobody has gone to.
TEST_F(GridGroupsTest, WhoIsOnARecordComesToNoGroupByHimself) {
  data->Filter().AddItem(nullptr, view->Columns(1), ckGreater, "10800", 10800);
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"deleted", [&] { data->DeleteFocused(); }},
      {"deleted by number", [&] { data->DeleteRecord(data->GetFocusedRecordIndex()); }},
      {"filtered out", [&] { data->Filter().SetActive(true); }},
  };
  for (const bool isNextOpen : {true, false}) {
    for (const auto& [name, way] : ways) {
      data->Groups().ClearGrouping();
      data->SetValue(0, 2, "A");  // a group of its own
      data->SetFocusedRecordIndex(0);
      data->Groups().ChangeItemGroupIndex(2, 0);
      if (isNextOpen) data->Groups().ExpandAllGroups();
      ASSERT_EQ(data->GetFocusedRowIndex(), 1);
      way();
      EXPECT_EQ(data->FocusedRecords().size(), 1u) << name << isNextOpen;
      data->Filter().SetActive(false);
    }
  }
}

TEST_F(GridGroupsTest, WhoComesToATableWithOpenGroupsHasChosenARecord) {
  data->Groups().ChangeItemGroupIndex(2, 0);
  data->Groups().ExpandAllGroups();
  form->Grid->SetFocus();
  data->SetFocusedRowIndex(-1);
  view->ViewInfo().SetTopRow(0);
  form->OtherGrid->SetFocus();
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
}

// Groups that a filter brings back are closed at first.
TEST_F(GridGroupsTest, ASearchChoosesARecordOfTheGroupThatItOpens) {
  Group();
  data->Groups().ExpandAllGroups();
  data->SetFocusedRowIndex(1);
  for (const char* text : {"V", "H", "none", "V"}) {
    data->Filter().RemoveAllItems();
    data->Filter().AddItem(nullptr, view->Columns(2), ckEqual, text, text);
    data->Filter().SetActive(true);
    data->Groups().ExpandAllGroups();
    EXPECT_EQ(data->GetFocusedRowIndex(), data->GetRowCount() > 0 ? 1 : -1) << text;
  }
}

TEST_F(GridGroupsTest, SelectedRowsTakeNoOthersOfTheirGroupsAlong) {
  data->SetMultiSelect(true);
  Group();
  data->Groups().ExpandAllGroups();
  data->SetFocusedRowIndex(8);
  const int last = data->GetFocusedRecordIndex();
  Press("<+down><+down>");
  EXPECT_EQ(data->SelectedRecords(), (std::vector{last, data->GetFocusedRecordIndex()}));
  data->Groups().ChangeExpanding(0, false, false);
  data->SelectAll();
  EXPECT_EQ(Selected(), "0 2 3 4 5 6 7 8 9 ") << "a closed one stands for its records";
}

TEST_F(GridGroupsTest, AColumnIsFilledInAcrossGroups) {
  Group();
  data->Groups().ExpandAllGroups();
  view->Controller().FocusCell(8, 3);
  Press("11<down>22<up>33<down>");
  EXPECT_EQ(data->GetValue(15, 3).ToInteger(), 33);
  EXPECT_EQ(data->GetValue(0, 3).ToInteger(), 22);
  EXPECT_EQ(data->GetFocusedRowIndex(), 10);
  Press("<up>");
  EXPECT_TRUE(data->IsGroupRow(data->GetFocusedRowIndex())) << "who types nothing goes there";
}

TEST_F(GridGroupsTest, AllSelectedRowsShowThatTheFocusIsElsewhere) {
  data->SetMultiSelect(true);
  static_cast<TcxStyle*>(form->FindComponent("Chosen"))->SetAssignedValues({});
  ClickAt(CellPoint(view, 3, 1));
  Press("<+down><+down>");
  form->Grid->SetFocus();
  const auto shown = Picture(form).pixels;
  form->OtherGrid->Invalidate();
  EXPECT_EQ(Picture(form).pixels, shown);
}

TEST_F(GridGroupsTest, WhoHasLeftAGroupIsNotDeletedWithIt) {
  view->OptionsData()->SetDeletingConfirmation(false);
  Group();
  data->Groups().ExpandAllGroups();
  view->Controller().FocusCell(1, 2);
  Press("V<enter>");
  display().Click(RowPoint(0));
  Press("<^del>");
  EXPECT_EQ(data->GetRecordCount(), 9);
}

// What was chosen while others were hidden stays in sight when they come back.
TEST_F(GridGroupsTest, TheChosenRecordStaysInSight) {
  form->OtherGrid->SetHeight(100);
  data->SetIncrementalFilter(1, "122");
  data->SetFocusedRowIndex(0);
  Application()->ProcessMessages();
  EXPECT_EQ(view->FocusedRecord()->RowPosition, 0);
  data->ResetIncrementalFilter();
  Application()->ProcessMessages();
  EXPECT_EQ(view->FocusedRecord()->RowPosition, 15);
  EXPECT_TRUE(view->ViewInfo().IsRowInView(15));
}

}  // namespace
