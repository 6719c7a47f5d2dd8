// What handlers do to the records while a call goes on, and what updates leave undone until they
// end.

#include "ControllerFixture.h"
#include "TcxDataSummary.h"

namespace {

class DataHandlersTest : public ControllerTest {
 protected:
  void SetUp() override {
    ControllerTest::SetUp();
    Fill("a1 b2 c3 d4");
    ListenToEvents();
    view->Take();
  }
  TcxDataSummaryItems* Footer() { return data->Summary().FooterSummaryItems(); }
};

// Asks about each record, and may change what it is asked about.
class TFilter : public TObject {
  CLASS(TFilter, TObject)
 public:
  std::function<bool(int record)> accepts;
  void Ask(TcxCustomDataController*, int record, bool& accept) { accept = accepts(record); }
};

TEST_F(DataHandlersTest, AnEditedPlaceIsForgottenWithTheRecordBehindIt) {
  data->ChangeSorting(0, soAscending);
  data->SetFocusedRowIndex(2);
  data->SetEditValue(0, "a", TcxEditValueSource::Text);
  EXPECT_EQ(Rows(), "abad");
  data->SetRecordCount(3);
  EXPECT_EQ(Rows(), "aab");
  data->Cancel();
  EXPECT_EQ(Rows(), "abc");
}

TEST_F(DataHandlersTest, AnEditThatBeginsAfterADeletionInTheSameUpdateFindsItsRecord) {
  data->ChangeSorting(0, soAscending);
  data->SetFocusedRowIndex(2);
  data->Updating([&] {
    data->DeleteRecord(0);
    data->SetEditValue(0, "x", TcxEditValueSource::Text);
  });
  EXPECT_EQ(Rows(), "bdx");
  data->Cancel();
  EXPECT_EQ(Rows(), "bcd");
  // There is nothing to edit when the focused one is gone.
  data->Updating([&] {
    data->DeleteRecord(data->GetFocusedRecordIndex());
    EXPECT_THROW(data->SetEditValue(0, "y", TcxEditValueSource::Text),
                 EcxInvalidDataControllerOperation);
  });
  EXPECT_FALSE(data->IsEditing());
  EXPECT_EQ(Rows(), "bd");
}

TEST_F(DataHandlersTest, RowsNameTheirRecordsWhileAnUpdateMovesThem) {
  data->SetMultiSelect(true);
  data->ChangeRowSelection(3, true);
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->SetFocusedRowIndex(2);  // the group "c"
  data->Updating([&] {
    data->DeleteRecord(0);
    data->DeleteFocused();
  });
  EXPECT_EQ(Rows(), "[b][d]");
}

// Or a form that ignores new rows while it stores takes what follows for the old one's.
TEST_F(DataHandlersTest, AnotherRecordIsToldWhenTheHandlerOfTheLastOneIsDone) {
  data->SetFocusedRowIndex(0);
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  view->Take();
  view->On("OnRecord0/-1", [&] {
    data->SetValue(0, 1, 7);
    view->Log("stored");
  });
  data->SetFocusedRowIndex(2);
  const std::string told = view->Take();
  EXPECT_LT(told.find("stored"), told.find("record0>2")) << told;
}

// Who compares it with the former one would keep showing that.
TEST_F(DataHandlersTest, AnotherRecordIsToldAsSuchThoughAHandlerSortsMeanwhile) {
  data->SetFocusedRowIndex(0);
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  view->Take();
  view->On("OnRecord0/-1", [&] { data->ChangeSorting(0, soAscending); });
  data->SetFocusedRowIndex(2);
  const std::string told = view->Take();
  EXPECT_NE(told.find("record0>2"), std::string::npos) << told;
}

TEST_F(DataHandlersTest, AnotherRecordIsToldThoughAHandlerCatchesWhatOneRaises) {
  data->SetFocusedRowIndex(0);
  view->Take();
  bool isInside = false;
  view->On("OnData", [&] {
    if (std::exchange(isInside, true)) throw Exception("no");
    const auto change = [&] {
      data->SetValue(1, 1, 7);
      data->SetFocusedRowIndex(2);
    };
    EXPECT_THROW(data->Updating(change), Exception);
  });
  data->SetValue(0, 1, 5);
  EXPECT_NE(view->Take().find("record0>2"), std::string::npos);
}

// Else another row would be seen as the focused one.
TEST_F(DataHandlersTest, AFailingHandlerKeepsNothingFromBeingTold) {
  data->SetFocusedRowIndex(0);
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  view->Take();
  view->On("OnRecord0/-1", [] { throw Exception("No"); });
  EXPECT_THROW(data->SetFocusedRowIndex(2), Exception);
  EXPECT_NE(view->Take().find("record0>2"), std::string::npos);
}

TEST_F(DataHandlersTest, ASecondEditKeepsWhatCancelGoesBackTo) {
  data->SetFocusedRowIndex(0);
  data->Edit();
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  data->Edit();
  data->Cancel();
  EXPECT_EQ(Rows(), "abcd");
}

TEST_F(DataHandlersTest, TheRightRecordsAreDeletedThoughAHandlerDeletesOthers) {
  const struct {
    const char* what;
    std::function<void()> change;
    const char* expected;
  } cases[] = {
      {"before it", [&] { data->DeleteRecord(0); }, "b"},
      {"itself", [&] { data->DeleteRecord(2); }, "ab"},
      {"by the same call", [&] { data->DeleteFocused(); }, "ab"},
      {"a new one", [&] { data->SetValue(data->InsertRecord(0), 0, "n"); }, "nab"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Fill("a b c d");
    data->SetMultiSelect(true);
    data->SetFocusedRowIndex(2);
    data->SelectRows(2, 3);
    view->On("BeforeDelete2", [&] {
      view->trap = "";
      c.change();
    });
    data->DeleteSelection();
    EXPECT_EQ(Rows(), c.expected);
  }
}

TEST_F(DataHandlersTest, AViewMayAskForRowsWhileItHearsOfNewGroups) {
  Fill("a1 b2 a3");
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->Groups().ExpandAllGroups();
  data->SetFocusedRecordIndex(1);
  view->On("grouping", [&] {
    data->GetRowIndexByRecordIndex(3, true);
    data->Groups().ChangeExpanding(0, true, true);
  });
  data->SetValue(data->AppendRecord(), 0, "c");
  EXPECT_EQ(Rows(), "[a]aa[b]b[c]");
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
}

TEST_F(DataHandlersTest, AnEditEndsWithTheControllerThatItBeginsOn) {
  data->SetUseNewItemRowForEditing(true);
  data->SetNewItemRowFocused(true);
  view->On("BeforeInsert", [&] { Free(data); });
  TcxCustomDataController* const controller = data;
  EXPECT_FALSE(controller->SetEditValue(0, "x", TcxEditValueSource::Text));
  EXPECT_EQ(data, nullptr);
}

TEST_F(DataHandlersTest, AFilterHandlerMayDeleteAndInsert) {
  const auto filter = MakeOwned<TFilter>();
  for (const bool sorted : {true, false}) {
    Fill("d1 a2 c3 b4 e5");
    data->ChangeSorting(0, sorted ? soAscending : soNone);
    int changes = 0;
    filter->accepts = [&](int record) {
      const std::string name = data->GetValue(record, 0).ToText();
      if (name == "c" || name == "d") data->DeleteRecord(record);
      if (name == "e" && ++changes == 1) data->SetValue(data->AppendRecord(), 0, "a");
      return name != "b";
    };
    data->SetOnFilterRecord(TcxDataFilterRecordEvent::Of<&TFilter::Ask>(filter.get()));
    EXPECT_EQ(Rows(), sorted ? "aae" : "aea");
    data->SetOnFilterRecord({});
  }
  // One that never stops is left alone.
  data->Groups().ChangeItemGroupIndex(0, 0);
  filter->accepts = [&](int) { return data->AppendRecord() >= 0; };
  data->SetOnFilterRecord(TcxDataFilterRecordEvent::Of<&TFilter::Ask>(filter.get()));
  EXPECT_EQ(data->GetRowCount(), data->GetRecordCount());
  data->SetOnFilterRecord({});
  EXPECT_EQ(data->GetDataRowCount(), data->GetRecordCount());
  EXPECT_EQ(data->GetRowInfo(0).Level, 0);
}

TEST_F(DataHandlersTest, AColumnMayGoWhileTheEditIsPostedForItsOrder) {
  const struct {
    const char* what;
    std::function<void()> change;
  } cases[] = {
      {"sorting", [&] { data->ChangeSorting(0, soDescending); }},
      {"place", [&] { data->ChangeItemSortingIndex(0, 1); }},
      {"grouping", [&] { data->Groups().ChangeItemGroupIndex(0, 0); }},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    view->On("", nullptr);
    Free(data);
    view->DestroyComponents();
    Make();
    Fill("a1 b3 c2");
    ListenToEvents();
    data->ChangeSorting(0, soAscending);
    data->ChangeSorting(1, soAscending);
    data->SetFocusedRowIndex(0);
    data->SetEditValue(1, 1, TcxEditValueSource::Value);
    view->On("AfterPost", [&] { data->RemoveItem(data->GetItem(0)); });
    c.change();
    EXPECT_EQ(data->GetItemCount(), 1);
    EXPECT_EQ(data->GetSortingItemCount(), 1);
    EXPECT_EQ(data->Groups().GetLevelCount(), 0);
    EXPECT_EQ(Rows(), "123");
  }
}

TEST_F(DataHandlersTest, AFocusThatOpensAGroupIsToldOnce) {
  Fill("a1 a2 b3 b4");
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->SetFocusedRowIndex(1);
  view->Take();
  // A handler that closes it again finds the focus there already.
  view->On("data4,-1,-1", [&] {
    view->trap = "";
    EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
    data->Groups().CollapseAllGroups();
  });
  data->SetFocusedRecordIndex(1);
  EXPECT_EQ(Rows(), "[a][b]");
  EXPECT_EQ(data->GetFocusedRowIndex(), 0);
  // The row has the number that the focus had before its group opened.
  data->SetFocusedRowIndex(1);
  data->SetFocusedRecordIndex(0);
  EXPECT_EQ(data->GetFocusedRecordIndex(), 0);
  EXPECT_EQ(data->GetRowInfo(data->GetFocusedRowIndex()).Level, 1);
}

TEST_F(DataHandlersTest, ASumOfTextsIsEmpty) {
  Footer()->AddSummaryItem(data->GetItem(0), spFooter, "", skSum);
  Footer()->AddSummaryItem(data->GetItem(0), spFooter, "", skAverage);
  Footer()->AddSummaryItem(data->GetItem(1), spFooter, "", skSum);
  data->SetFocusedRowIndex(3);
  data->DeleteFocused();
  EXPECT_EQ(Rows(), "abc");
  EXPECT_EQ(data->GetFocusedRowIndex(), 2);
  EXPECT_TRUE(data->Summary().GetFooterSummaryValue(0).IsNull());
  EXPECT_TRUE(data->Summary().GetFooterSummaryValue(1).IsNull());
  EXPECT_EQ(data->Summary().GetFooterSummaryValue(2), 6);
}

// A status bar shows both.
TEST_F(DataHandlersTest, WhoHearsOfTheSumsFindsTheChosenRow) {
  Footer()->AddSummaryItem(data->GetItem(1), spFooter, "", skSum);
  data->Summary().OnAfterSummary =
      Event<void(TcxDataSummary*)>::Of<&TTestView::AfterSummary>(view.get());
  std::string chosen;
  view->On("OnAfterSummary", [&] {
    chosen = data->Summary().GetFooterSummaryText(0);
    for (const int record : data->SelectedRecords())
      chosen += " " + data->GetDisplayText(record, 0) + std::to_string(data->GetFocusedRowIndex());
  });
  data->SetFocusedRowIndex(3);
  data->DeleteFocused();
  EXPECT_EQ(chosen, "6.00 c2");
  data->SetRecordCount(0);
  EXPECT_EQ(chosen, "");
}

class TRaisingSummary : public TObject {
  CLASS(TRaisingSummary, TObject)
 public:
  void Sum(TcxDataSummaryItems*, const TcxSummaryEventArguments&, TcxSummaryEventOutArguments&) {
    throw EConvertError("no sum");
  }
};

TEST_F(DataHandlersTest, FocusAndSelectionAreFoundThoughASummaryRaises) {
  const auto summary = MakeOwned<TRaisingSummary>();
  data->SetMultiSelect(true);
  data->SetFocusedRowIndex(3);
  data->ChangeRowSelection(2, true);
  Footer()->AddSummaryItem(data->GetItem(1), spFooter, "", skSum);
  Footer()->OnSummary = TcxSummaryEvent::Of<&TRaisingSummary::Sum>(summary.get());
  EXPECT_THROW(data->DeleteRecord(0), EConvertError);
  EXPECT_EQ(Rows(), "bcd");
  EXPECT_EQ(data->GetFocusedRowIndex(), 2);
  EXPECT_EQ(data->GetSelectedRowIndex(0), 1);
  EXPECT_THROW(data->DeleteFocused(), EConvertError);
  EXPECT_EQ(Rows(), "bc");
}

TEST_F(DataHandlersTest, AFilterHoldsThoughTheEditCannotBePosted) {
  data->Filter().AddItem(nullptr, data->GetItem(1), ckGreater, "", 3);
  data->SetFocusedRowIndex(0);
  data->SetEditValue(1, 9, TcxEditValueSource::Value);
  view->On("BeforePost", [] { throw EConvertError("no"); });
  EXPECT_THROW(data->Filter().SetActive(true), EConvertError);
  EXPECT_EQ(Rows(), "ad");
  EXPECT_TRUE(data->IsEditing());
}

TEST_F(DataHandlersTest, ASelectionThatIsGoneHasNoAnchor) {
  data->SetMultiSelect(true);
  data->SetFocusedRowIndex(3);
  data->SyncSelectionWithFocus();
  data->DeleteSelection();
  EXPECT_FALSE(data->HasSelectionAnchor());
  data->SelectFromAnchor(1, false);
  EXPECT_EQ(data->GetSelectedCount(), 0);
}

// A program that writes its file then would write deleted rows, or none.
TEST_F(DataHandlersTest, TheRowsAreUpToDateWhenADeletionIsTold) {
  data->SetMultiSelect(true);
  const std::tuple<bool, const char*, const char*> cases[] = {
      {false, "BeforeDelete0", "abd "},
      {false, "AfterDelete", "abd bd "},
      {true, "BeforeDelete0", "[1]a[2]bd "},
      {true, "AfterDelete", "[1]a[2]bd [2]bd "}};
  for (const auto& [isGrouped, event, told] : cases) {
    Fill("a1 b2 c1 d2");
    data->Groups().ChangeItemGroupIndex(1, isGrouped ? 0 : -1);
    data->Groups().ExpandAllGroups();
    data->ClearSelection();
    for (const int record : {0, 2})
      data->ChangeRowSelection(data->GetRowIndexByRecordIndex(record, true), true);
    std::string rows;
    view->On(event, [&] {
      for (int i = 0; i < data->GetDataRowCount(); ++i) EXPECT_GE(data->GetDataRecordIndex(i), 0);
      rows += Rows() + " ";
    });
    data->DeleteSelection();
    EXPECT_EQ(rows, told) << event;
  }
}

TEST_F(DataHandlersTest, TheFocusIsToldToBeGoneWithTheLastRecord) {
  Fill("a");
  data->SetFocusedRowIndex(0);
  view->Take();
  data->DeleteFocused();
  EXPECT_EQ(view->Take(), "BeforeDelete0 AfterDelete data3,-1,-1 OnData row-1>-1 record-1>-1 ");
}

TEST_F(DataHandlersTest, CancelKeepsTheFocusOnItsRecord) {
  data->ChangeSorting(0, soAscending);
  data->SetFocusedRowIndex(1);
  data->SetEditValue(1, 9, TcxEditValueSource::Value);
  data->SetValue(2, 0, "z");  // before which the edited one stands
  EXPECT_EQ(Rows(), "adbz");
  data->Cancel();
  EXPECT_EQ(Rows(), "abdz");
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
}

TEST_F(DataHandlersTest, AGroupKeepsItsStateWhileItsValueIsTyped) {
  Fill("a1 a2 b3 b4");
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->Groups().ChangeExpanding(0, true, false);
  data->SetFocusedRowIndex(1);
  EXPECT_EQ(Rows(), "[a]aa[b]");
  data->SetEditValue(0, "b", TcxEditValueSource::Text);
  data->SetEditValue(0, "c", TcxEditValueSource::Text);
  EXPECT_EQ(data->GetRowCount(), 4);
  EXPECT_TRUE(data->GetRowInfo(0).Expanded);
  EXPECT_FALSE(data->GetRowInfo(3).Expanded);
  data->Cancel();
  EXPECT_EQ(Rows(), "[a]aa[b]");
}

TEST_F(DataHandlersTest, ChangesOfTheSelectionAreTold) {
  data->SetMultiSelect(true);
  EXPECT_FALSE(data->FocusSelectedRow(0));
  data->SetFocusedRowIndex(2);
  EXPECT_FALSE(data->FocusSelectedRow(0));
  EXPECT_EQ(data->GetFocusedRowIndex(), 2);
  view->Take();
  data->SetMultiSelect(false);
  EXPECT_EQ(data->GetSelectedCount(), 1);
  EXPECT_EQ(view->Take(), "selection:2 ");
}

}  // namespace
