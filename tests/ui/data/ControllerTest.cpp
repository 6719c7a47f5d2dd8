#include "ControllerFixture.h"

namespace {

TEST_F(ControllerTest, ABatchIsOneRecalculationAndOneReport) {
  ListenToEvents();
  data->BeginUpdate();
  data->SetRecordCount(32);
  for (int i = 0; i < 32; ++i) {
    data->SetValue(i, 0, "Satellite " + std::to_string(i + 1));
    data->SetValue(i, 1, i + 1);
  }
  EXPECT_EQ(data->GetFocusedRecordIndex(), -1);
  EXPECT_EQ(view->Take(), "");
  data->EndUpdate();
  EXPECT_EQ(view->Take(), "data4,-1,-1 OnData ");
  EXPECT_EQ(data->GetValue(31, 0), "Satellite 32");
  EXPECT_EQ(data->GetDisplayText(31, 1), "32");

  data->GotoLast();
  EXPECT_EQ(view->Take(), "row-1>31 record-1>31 ");
  data->GotoFirst();
  EXPECT_EQ(view->Take(), "row31>0 record31>0 ");
  EXPECT_TRUE(data->IsBOF());
  EXPECT_FALSE(data->IsEOF());
}

TEST_F(ControllerTest, SeveralChangesAreToldByWhatTheyHaveInCommon) {
  ListenToEvents();
  Fill("a b c d e f g");
  data->SetValue(5, 1, 7);
  EXPECT_EQ(view->Take(), "data0,1,5 OnRecord5/1 OnData ");
  const struct {
    std::vector<std::pair<int, int>> values;  // record, item
    const char* told;
  } cases[] = {
      {{{5, 0}, {5, 0}}, "data0,0,5 OnRecord5/0 OnData "},
      {{{5, 0}, {5, 1}}, "data1,-1,5 OnRecord5/-1 OnData "},
      {{{5, 0}, {5, 1}, {6, 0}}, "data4,-1,-1 OnData "},
      {{{5, 0}, {5, 1}, {6, 0}, {6, 1}}, "data4,-1,-1 OnData "},
  };
  int value = 0;
  for (const auto& c : cases) {
    data->Updating([&] {
      for (const auto& [record, item] : c.values) data->SetValue(record, item, ++value);
    });
    EXPECT_EQ(view->Take(), c.told);
  }
  // Nothing has changed: a handler that sets a sum would never end.
  data->SetValue(6, 1, std::to_string(value));
  EXPECT_EQ(view->Take(), "");
  data->SetRecordCount(9);
  EXPECT_EQ(view->Take(), "data2,-1,-1 OnData ");
  data->SetRecordCount(9);
  EXPECT_EQ(view->Take(), "");
  data->SetRecordCount(-5);
  EXPECT_EQ(view->Take(), "data3,-1,-1 OnData ");
}

TEST_F(ControllerTest, IndexesAreCheckedBeforeAnythingChanges) {
  Fill("a b");
  const auto message = [](auto action) -> std::string {
    try {
      action();
    } catch (const EcxInvalidDataControllerOperation& error) {
      return error.Message();
    }
    return "";
  };
  EXPECT_EQ(message([&] { data->GetValue(2, 0); }), "RecordIndex out of range");
  EXPECT_EQ(message([&] { data->SetValue(-1, 0, "lost"); }), "RecordIndex out of range");
  EXPECT_EQ(message([&] { data->SetValue(0, 2, 1); }), "ItemIndex out of range");
  EXPECT_EQ(message([&] { data->InsertRecord(3); }), "RecordIndex out of range");
  EXPECT_EQ(message([&] { data->GetRowInfo(2); }), "RowIndex out of range");
  EXPECT_EQ(message([&] { data->AddItem(data->GetItem(0)); }), "Item already exists");
  EXPECT_EQ(data->InsertRecord(2), 2);
  EXPECT_TRUE(data->GetValue(data->GetNewItemRecordIndex(), 0).IsNull());
  EXPECT_EQ(data->GetRecordCount(), 3);
}

TEST_F(ControllerTest, SortsByTypeAndKeepsTheOrderOfEquals) {
  Fill("b10 a9 c10 a d-3");
  data->ChangeSorting(1, soAscending);
  EXPECT_EQ(Rows(), "adabc");  // nothing, -3, 9, 10, 10
  data->ChangeSorting(1, soDescending);
  EXPECT_EQ(Rows(), "bcada");
  data->ChangeSorting(0, soAscending);
  EXPECT_EQ(Rows(), "bcada");
  data->ChangeItemSortingIndex(0, 0);
  EXPECT_EQ(Rows(), "aabcd");
  EXPECT_EQ(data->GetDataRecordIndex(0), 1);
  data->ClearSorting(false);
  EXPECT_EQ(Rows(), "bacad");
}

TEST_F(ControllerTest, TheFocusStaysOnItsRecord) {
  Fill("c a b");
  data->SetFocusedRecordIndex(0);
  view->Take();
  data->ChangeSorting(0, soAscending);
  EXPECT_EQ(data->GetFocusedRowIndex(), 2);
  EXPECT_EQ(view->Take(), "layout row0>2 record0>0 ");
  data->InsertRecord(0);
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);
  data->DeleteRecord(2);
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  data->DeleteRecord(0);
  EXPECT_EQ(data->GetRowValue(data->GetRowInfo(data->GetFocusedRowIndex()), 0), "c");
  data->SetFocusedRowIndex(99);
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  data->SetFocusedRowIndex(-2);
  EXPECT_EQ(data->GetFocusedRowIndex(), -1);
}

}  // namespace
