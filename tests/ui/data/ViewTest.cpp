// What the user sees: filtered, sorted, grouped, summed, selected and searched records.

#include <algorithm>

#include "ControllerFixture.h"
#include "SystemInfo.h"
#include "TcxDataSummary.h"
#include "cxVariants.h"

namespace {

using ViewTest = ControllerTest;

struct THandler : TObject {
  std::function<bool(int record)> accept;
  std::function<int(const Variant&, const Variant&)> compare;
  void Filter(TcxCustomDataController*, int record, bool& accepted) { accepted = accept(record); }
  void Compare(TcxCustomDataController*, int, int, int, const Variant& a, const Variant& b,
               int& result) {
    result = compare(a, b);
  }
};

// --- Filters

TEST_F(ViewTest, TheFilterShowsWhatItsConditionsAccept) {
  Fill("a1 b2 c3 d4 e5");
  TcxDataFilterCriteria& filter = data->Filter();
  filter.AddItem(nullptr, data->GetItem(1), ckGreater, "2", 2);
  EXPECT_EQ(Rows(), "abcde");
  filter.SetActive(true);
  EXPECT_EQ(Rows(), "cde");
  EXPECT_EQ(filter.GetFilterCaption(), "(Count > 2)");
  data->SetFocusedRecordIndex(3);
  filter.AddItem(nullptr, data->GetItem(0), ckNotEqual, "d", "d");
  EXPECT_EQ(Rows(), "ce");
  EXPECT_EQ(data->GetFocusedRowIndex(), 0);  // the focused record is gone
  data->RemoveItem(data->GetItem(1));
  EXPECT_EQ(Rows(), "abce");
  filter.SetActive(false);
  EXPECT_EQ(Rows(), "abcde");
}

TEST_F(ViewTest, TheEditedRecordIsNeverFilteredAway) {
  Fill("a b c");
  data->Filter().AddItem(nullptr, data->GetItem(0), ckEqual, "b", "b");
  data->Filter().SetActive(true);
  data->GotoFirst();
  data->SetEditValue(0, "x", TcxEditValueSource::Text);
  EXPECT_EQ(Rows(), "x");
  data->Post();
  EXPECT_EQ(Rows(), "");
}

// The quick test of stored values must answer as the one that any value goes through.
TEST_F(ViewTest, BothWaysOfFilteringAgree) {
  AddItem("Real", TcxFloatValueType::Class());
  AddItem("Date", TcxDateTimeValueType::Class());
  AddItem("Small", TcxSmallintValueType::Class());
  AddItem("Large", TcxLargeIntValueType::Class());
  AddItem("Money", TcxCurrencyValueType::Class());
  const Variant values[] = {Variant::Null(), 0, 1, -1, 2, 1.5, -0.5, 3, 30000, "", "A", "a", "b"};
  data->BeginUpdate();
  data->SetRecordCount(static_cast<int>(std::size(values)));
  for (int item = 0; item < data->GetItemCount(); ++item)
    for (int i = 0; i < data->GetRecordCount(); ++i) try {
        data->SetValue(i, item, values[i]);
      } catch (const EVariantError&) {  // stays Null
      }
  data->EndUpdate();

  std::vector<int> records(std::size(values));
  for (std::size_t i = 0; i < records.size(); ++i) records[i] = static_cast<int>(i);
  TcxDataFilterCriteria& filter = data->Filter();
  const Variant bounds[] = {
      0, 1, 1.5, -0.5, "A", "b", 2.0, Variant::Date(1), Variant::Currency(10000)};
  for (const TcxFilterCriteriaOptions options : {TcxFilterCriteriaOptions{},
                                                 {fcoIgnoreNull},
                                                 {fcoSoftNull},
                                                 {fcoCaseInsensitive},
                                                 {fcoSoftNull, fcoIgnoreNull}})
    for (int item = 0; item < data->GetItemCount(); ++item)
      for (int kind = ckEqual; kind <= ckIsNotNull; ++kind)
        for (const Variant& bound : bounds) {
          filter.RemoveAllItems();
          filter.SetOptions(options + TcxFilterCriteriaOptions{fcoSoftCompare});
          const bool isRange = kind == ckBetween || kind == ckNotBetween;
          TcxFilterCriteriaItem* condition = filter.AddItem(
              nullptr, data->GetItem(item), static_cast<TcxFilterConditionKind>(kind), "",
              isRange ? VarRangeCreate(bound, 2) : bound);
          const std::vector<std::uint8_t> quick = filter.EvaluateRecords(records);
          for (const int record : records)
            ASSERT_EQ(quick[record], condition->MatchesRecord(record))
                << "item " << item << " kind " << kind << " bound " << bound.ToText() << " record "
                << record << " options " << options.Bits();
        }
}

TEST_F(ViewTest, AHandlerFilters) {
  const auto handler = MakeOwned<THandler>();
  Fill("a b c d");
  handler->accept = [](int record) { return record % 2 == 0; };
  data->SetOnFilterRecord(TcxDataFilterRecordEvent::Of<&THandler::Filter>(handler.get()));
  EXPECT_EQ(Rows(), "ac");
  // The same method of another object is another handler.
  const auto other = MakeOwned<THandler>();
  other->accept = [](int record) { return record > 0; };
  data->SetOnFilterRecord(TcxDataFilterRecordEvent::Of<&THandler::Filter>(other.get()));
  EXPECT_EQ(Rows(), "bcd");
  // What it changes meanwhile is taken up afterwards.
  bool changed = false;
  other->accept = [&](int) {
    if (!std::exchange(changed, true)) data->AppendRecord();
    return true;
  };
  data->Refresh();
  EXPECT_EQ(data->GetRowCount(), 5);
  // When its answers are others, the record that somebody edits is kept.
  data->SetFocusedRecordIndex(1);
  data->Edit();
  data->SetEditValue(0, "B", TcxEditValueSource::Text);
  data->FilterChanged();
  EXPECT_EQ(Rows(), "aBcd");
  data->SetValue(1, 0, "b");
  // A failing one leaves everything to be seen.
  data->Groups().ChangeItemGroupIndex(0, 0);
  other->accept = [](int) -> bool { throw EConvertError("no"); };
  EXPECT_THROW(data->Refresh(), EConvertError);
  EXPECT_EQ(data->GetRowCount(), 5);
  other->accept = [](int) { return true; };
  data->Refresh();
  EXPECT_EQ(Rows(), "[][a][b]b[c][d]");
}

TEST_F(ViewTest, TheBeginningOfATextFilters) {
  Fill("a b c");
  data->SetValue(2, 0, "bd");
  EXPECT_EQ(data->SetIncrementalFilter(0, "B"), 1);
  EXPECT_EQ(Rows(), "bbd");
  EXPECT_EQ(data->SetIncrementalFilter(0, "x"), -1);
  EXPECT_EQ(Rows(), "");
  data->ResetIncrementalFilter();
  EXPECT_EQ(Rows(), "abbd");
}

// --- Sorting

TEST_F(ViewTest, OptionsDecideHowTextsCompare) {
  const ScopedSystem turkish("tr_TR");
  Fill("b A a B");
  data->ChangeSorting(0, soAscending);
  EXPECT_EQ(Rows(), "ABab");
  data->SetOptions({dcoCaseInsensitive});
  EXPECT_EQ(Rows(), "AabB");
  data->SetOptions({dcoAnsiSort});
  EXPECT_EQ(Rows(), "aAbB");
}

// Names as people give them: long, with the same beginning, and some of them twice.
TEST_F(ViewTest, TextsThatBeginAlikeAreSortedToTheEnd) {
  const std::string name = "Satellite dish in the garden";
  constexpr int kRecords = 400;
  std::vector<std::pair<std::string, int>> expected;
  data->Updating([&] {
    data->SetRecordCount(kRecords);
    for (int i = 0; i < kRecords; ++i) {
      expected.emplace_back(name.substr(0, i * 7919 % 29) + std::string(i % 3, 'b'), i % 5);
      data->SetValue(i, 0, expected.back().first);
      data->SetValue(i, 1, expected.back().second);
    }
  });
  for (const auto order : {soAscending, soDescending}) {
    data->ChangeSorting(0, order);
    data->ChangeSorting(1, soAscending);
    std::ranges::stable_sort(expected, [&](const auto& a, const auto& b) {
      if (a.first != b.first) return (a.first < b.first) == (order == soAscending);
      return a.second < b.second;
    });
    for (int row = 0; row < kRecords; ++row) {
      const int record = data->GetRowInfo(row).RecordIndex;
      EXPECT_EQ(data->GetValue(record, 0), Variant(expected[row].first)) << row;
      EXPECT_EQ(data->GetValue(record, 1), Variant(expected[row].second)) << row;
    }
  }
}

TEST_F(ViewTest, AHandlerComparesAndMayContradictItself) {
  const auto handler = MakeOwned<THandler>();
  Fill("b9 a8 c7");
  handler->compare = [](const Variant& a, const Variant& b) { return CompareVariants(b, a); };
  data->OnCompare = TcxDataControllerCompareEvent::Of<&THandler::Compare>(handler.get());
  data->ChangeSorting(0, soAscending);
  EXPECT_EQ(Rows(), "cba");
  handler->compare = [](const Variant&, const Variant&) { return 1; };
  data->Refresh();
  EXPECT_EQ(data->GetRowCount(), 3);
}

// --- Groups

TEST_F(ViewTest, GroupsHoldTheirRecords) {
  Fill("b1 a1 b2 a1 c2");
  data->Groups().ChangeItemGroupIndex(1, 0);
  EXPECT_EQ(Rows(), "[1][2]");
  data->Groups().ChangeExpanding(0, true, false);
  EXPECT_EQ(Rows(), "[1]baa[2]");
  data->Groups().ChangeItemGroupIndex(0, 1);
  data->Groups().ExpandAllGroups();
  EXPECT_EQ(Rows(), "[1][a]aa[b]b[2][b]b[c]c");
  EXPECT_EQ(data->GetRowInfo(1).Level, 1);
  EXPECT_EQ(data->GetRowInfo(2).Level, 2);
  TcxDataControllerGroups& groups = data->Groups();
  EXPECT_EQ(groups.GetChildCount(-1), 2);
  EXPECT_EQ(groups.GetChildCount(0), 2);
  EXPECT_EQ(groups.GetChildCount(1), 2);
  EXPECT_EQ(groups.GetChildGroupIndex(1, 0), -1);
  EXPECT_TRUE(groups.IsRowInsideGroup(5, 0));
  EXPECT_FALSE(groups.IsRowInsideGroup(6, 0));
  std::vector<int> records;
  groups.CollectRecordIndexesOfRow(records, 0);
  EXPECT_EQ(records, (std::vector{1, 3, 0}));
  groups.ChangeExpanding(0, false, true);
  EXPECT_EQ(Rows(), "[1][2][b]b[c]c");
  groups.ClearGrouping();
  EXPECT_EQ(Rows(), "babac");
}

TEST_F(ViewTest, ExpandedGroupsSurviveWhatHappensToThem) {
  Fill("a1 b1 a2 c2 b3");
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->Groups().ChangeExpanding(1, true, false);
  EXPECT_EQ(Rows(), "[a][b]bb[c]");
  data->ChangeSorting(0, soDescending);
  EXPECT_EQ(Rows(), "[c][b]bb[a]");
  data->InsertRecord(0);
  data->SetValue(0, 0, "b");
  EXPECT_EQ(Rows(), "[c][b]bbb[a]");
  data->Filter().AddItem(nullptr, data->GetItem(0), ckNotEqual, "c", "c");
  data->Filter().SetActive(true);
  EXPECT_EQ(Rows(), "[b]bbb[a]");
  data->SetOptions(data->Options() - TcxDataControllerOptions{dcoSaveExpanding});
  EXPECT_EQ(Rows(), "[b][a]");
  data->SetOptions({dcoGroupsAlwaysExpanded});
  EXPECT_EQ(Rows(), "[b]bbb[a]aa");
  data->Groups().ChangeExpanding(0, false, false);
  EXPECT_EQ(Rows(), "[b]bbb[a]aa");
}

TEST_F(ViewTest, TheFocusFollowsIntoAndOutOfGroups) {
  Fill("a b a c b");
  data->SetFocusedRecordIndex(4);
  data->Groups().ChangeItemGroupIndex(0, 0);
  EXPECT_EQ(Rows(), "[a][b]bb[c]");
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);
  data->Groups().ChangeExpanding(1, false, false);
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  data->SetFocusedRecordIndex(2);
  EXPECT_EQ(Rows(), "[a]aa[b][c]");
  EXPECT_EQ(data->GetFocusedRowIndex(), 2);
  data->DeleteFocused();
  EXPECT_EQ(Rows(), "[a]a[b][c]");
  data->SetFocusedRowIndex(0);
  data->DeleteFocused();  // the whole group
  EXPECT_EQ(Rows(), "[b][c]");
  EXPECT_EQ(data->GetFocusedRowIndex(), 0);
}

TEST_F(ViewTest, ANewRecordGoesIntoTheGroupWhereItIsInserted) {
  Fill("a1 b2 a3");
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->Groups().ExpandAllGroups();
  data->SetFocusedRecordIndex(1);
  data->Insert();
  EXPECT_EQ(data->GetValue(data->GetFocusedRecordIndex(), 0), "b");
  EXPECT_EQ(Rows(), "[a]aa[b]bb");
}

// --- Summaries

TEST_F(ViewTest, SummariesOfAllKinds) {
  Fill("a1 b c2 d6");
  const struct {
    TcxSummaryKind kind;
    Variant value, ignoringNull;
    const char* footer;
    const char* group;
  } cases[] = {
      {skSum, 9, 9, "9.00", "SUM=9.00"},
      {skMin, 1, 1, "MIN=1.00", "MIN=1.00"},
      {skMax, 6, 6, "MAX=6.00", "MAX=6.00"},
      {skCount, 4, 3, "4", "COUNT=4"},
      {skAverage, 2.25, 3, "AVG=2.25", "AVG=2.25"},
  };
  const ScopedSystem english("en_US");
  TcxDataSummary& summary = data->Summary();
  for (const auto& c : cases) {
    summary.SetOptions({});
    summary.FooterSummaryItems()->Clear();
    TcxDataSummaryItem* item =
        summary.FooterSummaryItems()->AddSummaryItem(data->GetItem(1), spFooter, "", c.kind);
    EXPECT_EQ(summary.GetFooterSummaryValue(0), c.value) << c.kind;
    EXPECT_EQ(summary.GetFooterSummaryText(0), c.footer);
    EXPECT_EQ(item->SummaryValueText(summary.GetFooterSummaryValue(0), false), c.group);
    summary.SetOptions({soNullIgnore});
    EXPECT_EQ(summary.GetFooterSummaryValue(0), c.ignoringNull) << c.kind;
  }
  // Texts have a least one, too, but no sum.
  summary.FooterSummaryItems()->Clear();
  summary.FooterSummaryItems()->AddSummaryItem(data->GetItem(0), spFooter, "", skMin);
  EXPECT_EQ(summary.GetFooterSummaryText(0), "a");
  data->SetRecordCount(0);
  EXPECT_TRUE(summary.GetFooterSummaryValue(0).IsNull());
  EXPECT_EQ(summary.GetFooterSummaryText(0), "");
  summary.FooterSummaryItems()->Clear();
  EXPECT_EQ(summary.GetFooterSummaryText(0), "");
}

TEST_F(ViewTest, MoneyIsSummedAsMoney) {
  AddItem("Price", TcxCurrencyValueType::Class());
  Fill("a b c");
  data->SetValue(0, 2, Variant::Currency(1000));
  data->SetValue(2, 2, Variant::Currency(-3000));
  TcxDataSummaryItems* items = data->Summary().FooterSummaryItems();
  TcxDataSummaryItem* item = items->AddSummaryItem(data->GetItem(2), spFooter, "", skSum);
  EXPECT_EQ(data->Summary().GetFooterSummaryValue(0).Code(), varCurrency);
  EXPECT_EQ(data->Summary().GetFooterSummaryValue(0), Variant::Currency(-2000));
  item->SetKind(skMin);
  EXPECT_EQ(data->Summary().GetFooterSummaryValue(0), Variant::Currency(-3000));
}

TEST_F(ViewTest, GroupsShowTheirSumsAndFollowThem) {
  const ScopedSystem english("en_US");
  Fill("a1 b5 a2 c4 b");
  TcxDataGroupSummaryItems* items = data->Summary().DefaultGroupSummaryItems();
  TcxDataSummaryItem* sum = items->AddSummaryItem(data->GetItem(1), spGroup, "", skSum);
  items->AddSummaryItem(nullptr, spGroup, "", skCount);
  items->AddSummaryItem(data->GetItem(1), spFooter, "", skMax);
  data->Groups().ChangeItemGroupIndex(0, 0);
  EXPECT_EQ(data->Summary().GetGroupSummaryText(0), "(SUM=3.00, COUNT=2)");
  EXPECT_EQ(data->Summary().GetGroupFooterSummaryText(1, 0, 2), "MAX=5.00");
  sum->SetSorted(true);
  data->Groups().ChangeExpanding(0, true, false);
  EXPECT_EQ(Rows(), "[a]aa[c][b]");
  data->ChangeSorting(0, soDescending);
  EXPECT_EQ(Rows(), "[b][c][a]aa");
  data->SetValue(0, 1, 9);
  EXPECT_EQ(Rows(), "[a]aa[b][c]");
  data->SetFocusedRecordIndex(3);
  EXPECT_EQ(Rows(), "[a]aa[b][c]c");
  sum->SetSorted(false);
  EXPECT_EQ(Rows(), "[c]c[b][a]aa");
}

TEST_F(ViewTest, SumsKnowWhatTheirHandlerWrites) {
  Fill("a1 b2 c4");
  TcxDataSummary& summary = data->Summary();
  summary.FooterSummaryItems()->AddSummaryItem(data->GetItem(1), spFooter, "", skSum);
  summary.OnAfterSummary = Event<void(TcxDataSummary*)>::Of<&TTestView::AfterSummary>(view.get());
  view->On("OnAfterSummary", [&] {
    if (data->GetValue(0, 1) != 10) data->SetValue(0, 1, 10);
  });
  data->SetValue(1, 1, 3);
  EXPECT_EQ(summary.GetFooterSummaryValue(0), 17);
}

TEST_F(ViewTest, SummariesOfTheSelectionFollowIt) {
  Fill("a1 b2 c4");
  data->Summary().FooterSummaryItems()->AddSummaryItem(data->GetItem(1), spFooter, "", skSum);
  data->Summary().SetOptions({soSelectedRecords});
  data->SetFocusedRowIndex(1);
  EXPECT_EQ(data->Summary().GetFooterSummaryValue(0), 2);
  data->SetMultiSelect(true);
  data->SelectRows(2, 0);
  EXPECT_EQ(data->Summary().GetFooterSummaryValue(0), 7);
  data->ChangeRowSelection(1, false);
  EXPECT_EQ(data->Summary().GetFooterSummaryValue(0), 5);
  data->Summary().SetOptions({soSelectedRecords, soMultipleSelectedRecords});
  EXPECT_EQ(data->Summary().Options(), TcxSummaryOptions{soMultipleSelectedRecords});
}

// --- Selection and bookmark

TEST_F(ViewTest, TheSelectionStaysWithItsRecords) {
  Fill("d a c b");
  data->SetMultiSelect(true);
  EXPECT_EQ(data->GetSelectedCount(), 0);
  const auto selected = [&] {
    std::string names;
    data->ForEachRow(true, [&](int, const TcxRowInfo& info) {
      names += data->GetRowValue(info, 0).ToText();
      return true;
    });
    return names;
  };
  data->ChangeRowSelection(0, true);
  data->ChangeRowSelection(2, true);
  EXPECT_EQ(selected(), "dc");
  data->ChangeSorting(0, soAscending);
  EXPECT_EQ(selected(), "cd");
  data->InsertRecord(0);
  EXPECT_EQ(selected(), "cd");
  data->DeleteRecord(3);
  EXPECT_EQ(selected(), "d");
  data->SetSelectionAnchor(1);
  data->SelectFromAnchor(3, false);
  EXPECT_EQ(selected(), "abd");
  // It goes on from the row where it began, wherever that has moved.
  data->InsertRecord(0);
  data->SelectFromAnchor(data->GetSelectionAnchorRowIndex(), false);
  EXPECT_EQ(selected(), "a");
  data->DeleteRecord(0);
  data->SelectFromAnchor(3, false);
  EXPECT_EQ(selected(), "abd");
  data->Filter().AddItem(nullptr, data->GetItem(0), ckLess, "b", "b");
  data->Filter().SetActive(true);
  EXPECT_EQ(selected(), "a");
  data->SetFocusedRowIndex(0);
  data->Groups().ChangeItemGroupIndex(0, 0);
  EXPECT_EQ(data->GetSelectedCount(), 1);
  EXPECT_EQ(data->GetSelectedRowIndex(0), data->GetFocusedRowIndex());
  EXPECT_THROW(data->ChangeRowSelection(9, true), EcxInvalidDataControllerOperation);
}

TEST_F(ViewTest, ASelectedGroupRowStaysWithItsGroup) {
  Fill("a b c b");
  data->SetMultiSelect(true);
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->ChangeRowSelection(1, true);
  data->ChangeSorting(0, soDescending);
  data->DeleteRecord(2);
  EXPECT_EQ(Rows(), "[b][a]");
  EXPECT_EQ(data->GetSelectedRowIndex(0), 0);
  // Each record once, also of a group that has one selected.
  data->Groups().ExpandAllGroups();
  data->ChangeRowSelection(1, true);
  EXPECT_EQ(data->SelectedRecords().size(), 2u);
  data->DeleteSelection();
  EXPECT_EQ(Rows(), "[a]a");
}

TEST_F(ViewTest, TheBookmarkGoesWithItsRecord) {
  Fill("a b c");
  data->SetFocusedRowIndex(2);
  EXPECT_TRUE(data->SetBookmark());
  EXPECT_FALSE(data->SetBookmark());
  data->DeleteRecord(0);
  data->GotoFirst();
  EXPECT_TRUE(data->FocusBookmark());
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  view->Take();
  data->Filter().AddItem(nullptr, data->GetItem(0), ckEqual, "b", "b");
  data->Filter().SetActive(true);
  EXPECT_FALSE(data->IsBookmarkAvailable());
  EXPECT_NE(view->Take().find("bookmark"), std::string::npos);
}

// --- Search

TEST_F(ViewTest, SearchesAsTheUserTypes) {
  Fill("b a c a");
  data->SetValue(3, 0, "ab");
  data->SetFocusedRowIndex(2);
  view->Take();
  TcxDataControllerSearch& search = data->Search();
  EXPECT_TRUE(search.Locate(0, "a"));
  EXPECT_EQ(data->GetFocusedRowIndex(), 3);
  EXPECT_EQ(search.GetSearchText(), "a");
  EXPECT_TRUE(search.LocateNext(false));
  EXPECT_EQ(data->GetFocusedRowIndex(), 1);
  EXPECT_FALSE(search.LocateNext(false));
  EXPECT_TRUE(search.Locate(0, "AB"));
  EXPECT_FALSE(search.Locate(0, "abc"));
  EXPECT_EQ(search.GetSearchText(), "AB");
  data->GotoFirst();
  EXPECT_FALSE(search.IsSearching());

  const struct {
    int start;
    bool wrap, forward;
    int record;
  } cases[] = {{2, false, true, 3},  {3, false, true, 3},   {0, false, true, 1},
               {2, false, false, 1}, {0, false, false, -1}, {0, true, false, 3},
               {9, true, true, -1}};
  for (const auto& c : cases)
    EXPECT_EQ(data->FindRowByText(c.start, 0, "a", true, c.wrap, c.forward), c.record) << c.start;
}

// --- The stream of all records

TEST_F(ViewTest, ASearchTakesAnyIWhereNoneIsTheSame) {
  const ScopedSystem turkish("tr_TR");
  Fill("a b c");
  for (int i = 0; const char* name : {"Hellas", "Intelsat", "INMARSAT"})
    data->SetValue(i++, 0, name);
  EXPECT_TRUE(data->Search().Locate(0, "in"));
  EXPECT_EQ(data->GetFocusedRecordIndex(), 1);
  EXPECT_TRUE(data->Search().Locate(0, "inm"));
  EXPECT_EQ(data->GetFocusedRecordIndex(), 2);
  EXPECT_TRUE(data->Search().Locate(0, "h"));
  EXPECT_FALSE(data->Search().Locate(0, "x"));
  EXPECT_EQ(data->FindRowByText(0, 0, "in", true, false, true), 1);
  EXPECT_EQ(data->FindRowByText(0, 0, "intelsat", false, false, true), 1);
  data->SetIncrementalFilter(0, "in");
  EXPECT_EQ(data->GetRowCount(), 2);
}

TEST_F(ViewTest, RecordsGoFromOneControllerToAnother) {
  Fill("a1 b2 c");
  const auto stream = MakeOwned<TMemoryStream>();
  data->SaveDataToStream(stream.get());
  const std::string bytes = stream->Bytes();
  EXPECT_EQ(bytes.substr(0, 23), std::string("\x0F\0\0\0DataController1\x02\0\0\0", 23));
  const auto load = [&](std::string_view text) {
    data->LoadDataFromStream(MakeOwned<TStringStream>(text).get());
  };
  data->SetRecordCount(1);
  load(bytes);
  EXPECT_EQ(Rows(), "abc");
  for (std::size_t size = 0; size < bytes.size(); ++size)
    EXPECT_THROW(load(bytes.substr(0, size)), Exception) << size;
  EXPECT_EQ(Rows(), "abc");
  EXPECT_EQ(data->UpdateCount(), 0);
  data->ChangeValueTypeClass(1, TcxFloatValueType::Class());
  EXPECT_THROW(load(bytes), EcxInvalidDataControllerOperation);
  EXPECT_EQ(Rows(), "abc");
}

TEST_F(ViewTest, AssignCopiesSettingsButNoRecords) {
  Fill("a b");
  data->SetOptions({dcoImmediatePost});
  data->Filter().AddItem(nullptr, data->GetItem(0), ckEqual, "a", "a");
  data->Filter().SetActive(true);
  data->Summary().FooterSummaryItems()->AddSummaryItem(data->GetItem(1), spFooter, "0", skSum);
  TTestController* source = data;
  const auto other = MakeOwned<TTestView>();
  data = New<TTestController>(other.get());
  for (int i = 0; i < 2; ++i) {
    auto* item = New<TTestItem>(other.get());
    item->SetName(source->GetItemName(source->GetItem(i)));
    data->AddItem(item);
  }
  data->Assign(source);
  EXPECT_EQ(data->Options(), source->Options());
  EXPECT_EQ(data->Filter().GetFilterText(), "(Name = 'a')");
  EXPECT_TRUE(data->Filter().Active());
  EXPECT_EQ(data->Summary().FooterSummaryItems()->SummaryItem(0)->GetItemLink(), data->GetItem(1));
  EXPECT_EQ(data->GetRecordCount(), 0);
  Free(source);
}

// A whole session, as its owner hears of it.
TEST_F(ViewTest, EverythingIsToldInItsOrder) {
  ListenToEvents();
  Fill("b1 a2 b3 c4");
  data->GotoFirst();
  EXPECT_EQ(view->Take(), "row-1>0 record-1>0 ");
  data->ChangeSorting(0, soAscending);
  EXPECT_EQ(view->Take(), "layout row0>1 record0>0 OnSorting ");
  data->Groups().ChangeItemGroupIndex(0, 0);
  EXPECT_EQ(view->Take(), "grouping data4,-1,-1 OnData row1>2 record0>0 OnGrouping ");
  data->Groups().ChangeExpanding(1, true, false);
  EXPECT_EQ(view->Take(), "data4,-1,-1 OnData ");
  data->Summary().DefaultGroupSummaryItems()->AddSummaryItem(data->GetItem(1), spGroup, "", skSum);
  EXPECT_EQ(view->Take(), "layout ");
  data->Search().Locate(1, "3");
  EXPECT_EQ(view->Take(), "row2>3 record0>2 search ");
  data->SetEditValue(1, "5", TcxEditValueSource::Text);
  EXPECT_EQ(view->Take(), "update2 search data0,1,2 OnRecord2/1 OnData ");
  data->Post();
  EXPECT_EQ(view->Take(), "BeforePost AfterPost grouping data1,-1,2 OnRecord2/-1 OnData ");
  data->SetEditValue(0, "d", TcxEditValueSource::Text);
  EXPECT_EQ(view->Take(), "update2 grouping data0,0,2 OnRecord2/0 OnData ");
  data->Cancel();
  EXPECT_EQ(view->Take(),
            "BeforeCancel grouping data1,-1,2 OnRecord2/0 OnRecord2/-1 OnData AfterCancel ");
  data->Filter().BeginUpdate();
  data->Filter().AddItem(nullptr, data->GetItem(0), ckEqual, "a", "a");
  data->Filter().SetActive(true);
  data->Filter().EndUpdate();
  EXPECT_EQ(view->Take(), "grouping data4,-1,-1 OnData row-1>0 record2>1 ");
  EXPECT_EQ(Rows(), "[a]");
}

}  // namespace
