// A controller whose records are kept by an external source.

#include <algorithm>

#include "ControllerFixture.h"
#include "MemorySource.h"
#include "TcxDataFilterValueList.h"
#include "TcxDataSummary.h"

namespace {

// Each test runs with a source that keeps quiet about what it was asked to do, and with one that
// reports everything.
class SourceTest : public ControllerTest, public testing::WithParamInterface<bool> {
 protected:
  void SetUp() override {
    ControllerTest::SetUp();
    Fill("x9 y9");
    for (const char* word : {"b2", "d4", "a1", "c3"}) source->Add(source->records.size(), word);
    source->reports = GetParam();
    data->SetCustomDataSource(source.get());
    data->SetFocusedRowIndex(1);
    view->Take();
  }
  std::string FocusedName() {
    const int record = data->GetFocusedRecordIndex();
    return record < 0 ? "-" : data->GetValue(record, 0).ToText();
  }
  void Filter(TcxFilterConditionKind kind, int count) {
    data->Filter().AddItem(nullptr, data->GetItem(1), kind, "", count);
    data->Filter().SetActive(true);
  }

  Owned<TMemorySource> source = MakeOwned<TMemorySource>();
};

INSTANTIATE_TEST_SUITE_P(, SourceTest, testing::Bool(), [](const auto& info) {
  return info.param ? "ThatReports" : "ThatIsQuiet";
});

TEST_P(SourceTest, ItsRecordsTakeThePlaceOfTheStoredOnes) {
  EXPECT_EQ(Rows(), "bdac");
  EXPECT_EQ(data->GetDisplayText(1, 1), "4");
  EXPECT_EQ(data->GetRecordId(0), 101);
  const Owned<TMemoryStream> stream = MakeOwned<TMemoryStream>();
  EXPECT_THROW(data->LoadDataFromStream(stream.get()), EcxInvalidDataControllerOperation);
  data->SetCustomDataSource(nullptr);
  EXPECT_EQ(data->GetRecordCount(), 0);
  data->SetValue(data->AppendRecord(), 0, "n");
  EXPECT_EQ(Rows(), "n");
  EXPECT_EQ(source->Names(), "bdac");
}

TEST_P(SourceTest, EditsGoThereAndCanBeCancelled) {
  data->Edit();
  EXPECT_EQ(view->Take(), "update1 ");
  EXPECT_TRUE(data->SetEditValue(1, "7", TcxEditValueSource::Text));
  EXPECT_EQ(source->values[2][1].Code(), varInteger);
  EXPECT_EQ(source->values[2][1], 7);
  EXPECT_TRUE(data->IsEditing());
  EXPECT_THROW(data->SetEditValue(1, "no number", TcxEditValueSource::Text), EVariantError);
  data->Cancel();
  EXPECT_EQ(source->values[2][1], 4);
  EXPECT_EQ(source->writes, 2);  // the other value was left alone
  // So it is where others have changed it meanwhile.
  data->SetEditValue(1, 7, TcxEditValueSource::Text);
  source->values[2][0] = "live";
  source->RecordChanged(2);
  data->Cancel();
  EXPECT_EQ(source->values[2][1], 4);
  EXPECT_EQ(source->values[2][0].ToText(), "live");
  data->SetEditValue(0, "", TcxEditValueSource::Text);
  data->Post();
  EXPECT_TRUE(source->values[2][0].IsNull());
  EXPECT_FALSE(data->IsEditing());
}

// As the lines of a file have them.
TEST_P(SourceTest, ItsTextsAreNumbersInAColumnOfNumbers) {
  const char* texts[] = {"10", "n/a", "9", "100"};
  for (int i = 0; i < 4; ++i) source->values[i + 1][1] = texts[i];
  source->DataChanged();
  data->ChangeSorting(1, soAscending);
  EXPECT_EQ(Rows(), "dabc");
  EXPECT_TRUE(data->GetValue(1, 1).IsNull());
  EXPECT_EQ(data->GetDisplayText(1, 1), "n/a");
  data->Summary().FooterSummaryItems()->AddSummaryItem(data->GetItem(1), spFooter, "0", skSum);
  EXPECT_EQ(data->Summary().GetFooterSummaryText(0), "119");
  data->SetFocusedRecordIndex(1);
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  data->Cancel();
  EXPECT_EQ(source->values[2][0], "d");
  EXPECT_EQ(source->values[2][1], "n/a");
}

// Reading one may take long.
TEST_P(SourceTest, SortingReadsEachValueOnce) {
  source->reads = 0;
  data->ChangeSorting(1, soDescending);
  EXPECT_EQ(source->reads, 4);
  EXPECT_EQ(Rows(), "dcba");
  source->values[3][1] = 5;
  source->RecordChanged(3);
  EXPECT_EQ(Rows(), "adcb");
}

TEST_P(SourceTest, OneThatOnlyShowsItsRecordsIsNotEdited) {
  source->canModify = false;
  EXPECT_TRUE(data->GetEditOperations().IsEmpty());
  EXPECT_FALSE(data->SetEditValue(0, "x", TcxEditValueSource::Text));
  data->Append();
  data->Insert();
  data->DeleteFocused();
  EXPECT_FALSE(data->IsEditing());
  EXPECT_EQ(source->Names(), "bdac");
}

TEST_P(SourceTest, RecordsAreAppendedInsertedAndDeletedThere) {
  data->Insert();
  data->SetEditValue(0, "n", TcxEditValueSource::Text);
  data->Post();
  EXPECT_EQ(source->Names(), "bndac");
  EXPECT_EQ(Rows(), "bndac");
  EXPECT_EQ(FocusedName(), "n");
  data->Append();
  EXPECT_EQ(source->Names(), "bndac_");
  data->Post();  // untouched
  EXPECT_EQ(source->Names(), "bndac");
  data->SetFocusedRowIndex(2);
  view->Take();
  data->DeleteFocused();
  EXPECT_EQ(source->Names(), "bnac");
  EXPECT_EQ(FocusedName(), "a");
  EXPECT_NE(view->Take().find("record-1>2"), std::string::npos);  // it is told as another one
  source->canInsert = false;
  data->Insert();
  data->SetEditValue(0, "e", TcxEditValueSource::Text);
  data->Post();
  EXPECT_EQ(source->Names(), "bnace");
  EXPECT_EQ(FocusedName(), "e");
  data->SetRecordCount(2);
  EXPECT_EQ(Rows(), "bn");
}

TEST_P(SourceTest, DeletingMeetsTheSelectedRecordsWhereverTheyMove) {
  source->reports = source->turnsRound = true;
  data->SetMultiSelect(true);
  data->SelectRows(0, 1);
  data->DeleteSelection();
  EXPECT_EQ(source->Names(), "ac");
  EXPECT_EQ(FocusedName(), "a");
}

// Its handles are numbers of lines, or objects that are read again.
class TLinesSource : public TcxCustomDataSource {
  CLASS(TLinesSource, TcxCustomDataSource)
 public:
  Records GetRecords() override {
    Records handles;
    for (int i = 0; i < std::ssize(lines); ++i) handles.push_back(first + i);
    return handles;
  }
  Variant GetValue(TcxDataRecordHandle record, int) override {
    return std::string(1, lines.at(static_cast<std::size_t>(record - first)));
  }
  bool CanModify() const override { return true; }
  bool CanInsert() const override { return true; }
  TcxDataRecordHandle InsertRecord(TcxDataRecordHandle before) override {
    lines.insert(static_cast<std::size_t>(before - first), 1, '_');
    DataChanged();
    return before;
  }
  void DeleteRecord(TcxDataRecordHandle record) override {
    lines.erase(static_cast<std::size_t>(record - first), 1);
    if (isReadAgain) first += 100;
    DataChanged();
  }
  std::string lines = "abcdef";
  int first = 0;
  bool isReadAgain = false;
};

TEST_F(ControllerTest, DeletingMeetsTheSelectedRecordsWhateverTheSourceCallsTheOthersThen) {
  data->SetMultiSelect(true);
  for (const bool isReadAgain : {false, true}) {
    const auto source = MakeOwned<TLinesSource>();
    source->isReadAgain = isReadAgain;
    data->SetCustomDataSource(source.get());
    data->SetFocusedRecordIndex(1);
    for (const int row : {1, 3}) data->ChangeRowSelection(row, true);
    data->DeleteSelection();
    EXPECT_EQ(source->lines, "acef");
    data->DeleteFocused();
    EXPECT_EQ(source->lines, "aef");
  }
}

TEST_F(ControllerTest, ANewRecordMovesTheOthersAlsoWhereTheSourceNumbersThem) {
  const auto source = MakeOwned<TLinesSource>();
  data->SetCustomDataSource(source.get());
  data->SetFocusedRecordIndex(1);
  data->SetBookmark();
  view->Take();
  data->Insert();
  EXPECT_EQ(source->lines, "a_bcdef");
  EXPECT_TRUE(data->IsBookmarkRow(2));
  EXPECT_NE(view->Take().find("record"), std::string::npos);  // another one is chosen
}

TEST_P(SourceTest, TheRowForNewRecordsEndsInTheSource) {
  data->SetUseNewItemRowForEditing(true);
  data->SetNewItemRowFocused(true);
  data->SetEditValue(0, "n", TcxEditValueSource::Text);
  EXPECT_EQ(source->Names(), "bdac");
  data->Post();
  EXPECT_EQ(source->Names(), "bdacn");
  // A refused value leaves the record in the making, and nothing in the source.
  data->SetEditValue(1, 13, TcxEditValueSource::Value);
  source->refused = 13;
  EXPECT_THROW(data->Post(), EConvertError);
  EXPECT_EQ(source->Names(), "bdacn");
  source->refused = 0;
  data->Post();
  EXPECT_EQ(source->Names(), "bdacn_");
}

TEST_P(SourceTest, RowsAreSortedFilteredGroupedAndSummed) {
  data->ChangeSorting(0, soDescending);
  EXPECT_EQ(Rows(), "dcba");
  data->SetEditValue(0, "a", TcxEditValueSource::Text);
  EXPECT_EQ(Rows(), "acba");  // in its place until it is posted
  data->Post();
  EXPECT_EQ(Rows(), "cbaa");
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  Filter(ckLess, 4);
  EXPECT_EQ(Rows(), "cba");
  data->Filter().SetActive(false);
  data->Summary().DefaultGroupSummaryItems()->AddSummaryItem(data->GetItem(1), spGroup, "", skSum);
  data->Groups().ChangeItemGroupIndex(0, 0);
  EXPECT_EQ(Rows(), "[c]c[b][a]");  // with the chosen one
  EXPECT_EQ(data->Info().Groups().Group(2).SummaryValues.at(0), 5);
  data->Groups().ChangeExpanding(3, true, false);
  EXPECT_EQ(Rows(), "[c]c[b][a]aa");
}

TEST_P(SourceTest, EverythingFollowsItsRecordWhenTheSourceChanges) {
  data->SetMultiSelect(true);
  data->SelectRows(2, 3);
  data->SetFocusedRowIndex(2);
  data->SetBookmark();
  data->SetFocusedRowIndex(1);
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  // Somebody else adds one on top, takes the first away and turns the rest round.
  source->reports = false;
  source->Add(0, "e5");
  source->DeleteRecord(1);
  std::reverse(source->records.begin(), source->records.end());
  source->DataChanged();
  EXPECT_EQ(Rows(), "caxe");
  EXPECT_EQ(FocusedName(), "x");
  EXPECT_TRUE(data->IsBookmarkRow(1));
  EXPECT_TRUE(data->IsRowSelected(0));
  EXPECT_TRUE(data->IsRowSelected(1));
  EXPECT_FALSE(data->IsRowSelected(3));
  EXPECT_TRUE(data->IsEditing());
  data->Cancel();
  EXPECT_EQ(source->Names(), "cade");
  // Then the edited one goes.
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  source->DeleteRecord(2);
  source->DataChanged();
  EXPECT_FALSE(data->IsEditing());
  EXPECT_EQ(Rows(), "cae");
  view->Take();
  source->values[1 + 2][0] = "z";
  source->RecordChanged(3);
  EXPECT_EQ(view->Take(), "data1,-1,1 ");
}

TEST_P(SourceTest, SeveralControllersShowTheSameRecords) {
  TTestController* first = data;
  const Owned<TTestView> firstView = std::exchange(view, MakeOwned<TTestView>());
  Make();
  data->SetCustomDataSource(source.get());
  view->Take();
  first->SetValue(0, 0, "n");
  EXPECT_EQ(view->Take(), GetParam() ? "data4,-1,-1 " : "data1,-1,0 ");
  EXPECT_EQ(Rows(), "ndac");
  first->SetFocusedRecordIndex(0);
  const int added = first->AppendRecord();
  EXPECT_TRUE(first->IsAdded(added));
  EXPECT_EQ(data->GetRecordCount(), 5);
  first->DeleteRecord(added);
  EXPECT_EQ(Rows(), "ndac");
  first->SetRecordCount(6);
  EXPECT_EQ(data->GetRecordCount(), 6);
  first->SetRecordCount(4);
  EXPECT_EQ(Rows(), "ndac");
  // Of many at once.
  source->loads = 0;
  first->Updating([&] {
    for (int i = 0; i < 9; ++i) first->DeleteRecord(first->AppendRecord());
  });
  if (!GetParam()) EXPECT_EQ(source->loads, 1);
  EXPECT_EQ(Rows(), "ndac");
  // The others may be painted while a handler asks something.
  std::string rows;
  first->OnAfterDelete = TcxDataControllerNotifyEvent::Of<&TTestView::AfterDelete>(firstView.get());
  firstView->On("AfterDelete", [&] { rows = Rows(); });
  first->SetFocusedRecordIndex(first->AppendRecord());
  first->DeleteFocused();
  EXPECT_EQ(rows, "ndac");
  Free(first);
  source->DeleteRecord(1);
  source->DataChanged();
  EXPECT_EQ(Rows(), "dac");
  source.reset();
  EXPECT_EQ(data->CustomDataSource(), nullptr);
  EXPECT_EQ(Rows(), "");
}

TEST_P(SourceTest, AHandlerMayFreeTheControllerOrTheSource) {
  view->On("data4,-1,-1", [this] { Free(data); });
  source->DataChanged();
  EXPECT_EQ(data, nullptr);
  view->On("", nullptr);
  view->DestroyComponents();
  Make();
  data->SetCustomDataSource(source.get());
  view->On("data4,-1,-1", [this] { source.reset(); });
  source->DataChanged();
  EXPECT_EQ(data->GetRecordCount(), 0);
}

// It sorts and compares by the count, whatever it is asked for.
class TSortingSource : public TMemorySource {
  CLASS(TSortingSource, TMemorySource)
 public:
  int CountOf(TcxDataRecordHandle record) { return GetValue(record, 1).ToInteger(); }
  bool SortRecords(TcxCustomDataController&, std::vector<int>& list) override {
    if (!sorts) return false;
    std::stable_sort(list.begin(), list.end(),
                     [&](int a, int b) { return CountOf(records[a]) < CountOf(records[b]); });
    return true;
  }
  std::optional<int> CompareRecords(TcxDataRecordHandle a, TcxDataRecordHandle b, int) override {
    return CountOf(a) - CountOf(b);
  }
  bool sorts = true;
};

TEST_F(ControllerTest, ASourceMaySortAndCompareItself) {
  const auto source = MakeOwned<TSortingSource>();
  for (const char* word : {"a3", "b1", "c2"}) source->Add(source->records.size(), word);
  data->SetCustomDataSource(source.get());
  data->ChangeSorting(0, soAscending);
  EXPECT_EQ(Rows(), "bca");
  data->SetFocusedRowIndex(0);
  data->SetEditValue(1, 9, TcxEditValueSource::Value);
  EXPECT_EQ(Rows(), "bca");
  data->Post();
  EXPECT_EQ(Rows(), "cab");
  source->sorts = false;
  data->ChangeSorting(0, soDescending);
  EXPECT_EQ(Rows(), "bac");
}

// Shows three records at a time and has a current one, as a cursor in a long list.
class TCursorSource : public TMemorySource {
  CLASS(TCursorSource, TMemorySource)
 public:
  bool HasWindow() const override { return true; }
  Records GetWindow() override {
    const auto begin = records.begin() + top;
    return {begin, begin + std::min<std::ptrdiff_t>(3, records.end() - begin)};
  }
  std::optional<TcxDataRecordHandle> CurrentRecord() override {
    if (records.empty()) return {};
    return records[static_cast<std::size_t>(current)];
  }
  bool MakeCurrent(TcxDataRecordHandle record) override {
    if (locked) return false;
    current = static_cast<int>(Find(record));
    CurrentRecordChanged();
    return true;
  }
  bool IsFirstRecord() override { return current == 0; }
  bool IsLastRecord() override { return current == std::ssize(records) - 1; }
  void GotoFirst() override { ScrollBy(-current); }
  void GotoLast() override { ScrollBy(static_cast<int>(records.size()) - 1 - current); }
  void ScrollBy(int distance) override {
    current = std::clamp(current + distance, 0, static_cast<int>(records.size()) - 1);
    top = std::clamp(top, std::max(current - 2, 0), current);
    DataChanged();
  }
  bool FindText(int item, const std::string& text, bool, bool next) override {
    for (int i = current + next; i < std::ssize(records); ++i)
      if (GetValue(records[i], item).ToText().starts_with(text)) {
        ScrollBy(i - current);
        return true;
      }
    return false;
  }
  int top = 0;
  int current = 0;
  bool locked = false;
};

TEST_F(ControllerTest, AWindowOnALongListFollowsItsCursor) {
  const auto source = MakeOwned<TCursorSource>();
  for (const char* word : {"a3", "b1", "c2", "d4", "e5", "b6"})
    source->Add(source->records.size(), word);
  data->SetCustomDataSource(source.get());
  const auto focused = [&] { return data->GetValue(data->GetFocusedRecordIndex(), 0).ToText(); };
  EXPECT_EQ(Rows(), "abc");
  EXPECT_EQ(focused(), "a");
  EXPECT_TRUE(data->IsBOF());
  data->GotoLast();
  EXPECT_EQ(Rows(), "deb");
  EXPECT_EQ(focused(), "b");
  EXPECT_TRUE(data->IsEOF());
  data->ScrollRecordsBy(-3);
  EXPECT_EQ(Rows(), "cde");
  EXPECT_EQ(focused(), "c");
  EXPECT_FALSE(data->IsBOF());

  data->SetFocusedRowIndex(1);
  EXPECT_EQ(source->current, 3);
  source->locked = true;
  EXPECT_FALSE(data->SetFocusedRowIndex(2));
  EXPECT_EQ(focused(), "d");
  source->locked = false;
  source->current = 4;
  source->CurrentRecordChanged();
  EXPECT_EQ(focused(), "e");

  // Filter and order are the source's affair.
  data->ChangeSorting(0, soDescending);
  data->Filter().AddItem(nullptr, data->GetItem(1), ckEqual, "", 4);
  data->Filter().SetActive(true);
  EXPECT_EQ(Rows(), "cde");
  TcxDataFilterValueList values(data->Filter());
  values.Load(0, false, false);
  EXPECT_EQ(values.Count(), 4);
  data->Filter().SetActive(false);
  data->GotoFirst();
  EXPECT_TRUE(data->Search().Locate(0, "b"));
  EXPECT_EQ(source->current, 1);
  EXPECT_TRUE(data->Search().LocateNext(true));
  EXPECT_EQ(source->current, 5);
  EXPECT_TRUE(data->Search().IsSearching());
  EXPECT_FALSE(data->Search().LocateNext(true));

  // Groups need all records.
  data->Groups().ChangeItemGroupIndex(0, 0);
  EXPECT_EQ(Rows().size(), std::string("[e][d][c][b]bb[a]").size());
  data->SetFocusedRowIndex(3);
  EXPECT_EQ(data->GetRowValue(data->GetRowInfo(3), 0), "b");
  source->DataChanged();
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);  // the group's row, not its first record's
  source->current = 5;
  source->DataChanged();
  data->Groups().ClearGrouping();
  EXPECT_EQ(Rows(), "deb");
  EXPECT_EQ(source->current, 5);
}

}  // namespace
