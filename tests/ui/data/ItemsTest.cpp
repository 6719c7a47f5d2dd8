// What a view sets for its items by their indexes, and how items share what they have.

#include "ControllerFixture.h"
#include "TcxDataSummary.h"

namespace {

class ItemsTest : public ControllerTest {
 protected:
  void SetUp() override {
    ControllerTest::SetUp();
    Fill("a1 b5 a2 c4");
  }
};

TEST_F(ItemsTest, ASummaryLastsAsLongAsSomethingIsSetForIt) {
  TcxDataSummaryItems* footer = data->Summary().FooterSummaryItems();
  footer->SetDataItemKind(1, spFooter, skSum);
  footer->SetDataItemFormat(1, spFooter, "0 in all");
  EXPECT_EQ(footer->GetDataItemKind(1, spFooter), skSum);
  EXPECT_EQ(footer->GetDataItemKind(0, spFooter), skNone);
  EXPECT_EQ(data->Summary().GetFooterSummaryText(0), "12 in all");
  footer->SetDataItemKind(1, spFooter, skNone);
  EXPECT_EQ(footer->GetDataItemFormat(1, spFooter), "0 in all");
  footer->SetDataItemFormat(1, spFooter, "");
  EXPECT_EQ(footer->Count(), 0);
  EXPECT_THROW(footer->SetDataItemKind(2, spFooter, skSum), EcxInvalidDataControllerOperation);
}

TEST_F(ItemsTest, GroupsGoByTheSumOfAnItemAsSoonAsItIsChosen) {
  TcxDataSummaryItems* sums = data->Summary().DefaultGroupSummaryItems();
  sums->SetDataItemKind(1, spGroup, skSum);
  data->Groups().ChangeItemGroupIndex(0, 0);
  ListenToEvents();
  data->SetSortingBySummaryDataItemIndex(1);
  EXPECT_EQ(Rows(), "[a][c][b]");
  EXPECT_NE(view->Take().find("OnSorting"), std::string::npos);
  data->SetSortingBySummaryDataItemIndex(-1);
  EXPECT_EQ(Rows(), "[a][b][c]");
  sums->SetDataItemSorted(1, spGroup, true);
  EXPECT_TRUE(sums->GetDataItemSorted(1, spGroup));
  EXPECT_EQ(Rows(), "[a][c][b]");
}

TEST_F(ItemsTest, ExtraFiltersOnlyKeepTheirConditions) {
  data->Filter().SetActive(true);
  TcxDataFilterCriteria* extra = data->AddFilter();
  extra->SetActive(true);
  extra->AddItem(nullptr, data->GetItem(0), ckEqual, "a", "a");
  extra->AddItem(nullptr, data->GetItem(1), ckEqual, "1", 1);
  EXPECT_EQ(Rows(), "abac");
  data->Filter().AssignItems(extra, false);
  EXPECT_EQ(Rows(), "a");
  data->RemoveItem(data->GetItem(1));
  EXPECT_EQ(extra->Root()->Count(), 1);
  EXPECT_EQ(Rows(), "aa");
  Free(extra);
  EXPECT_TRUE(data->ExtraFilters().empty());
  data->AddFilter();  // goes with the controller
}

TEST_F(ItemsTest, ValuesStayWithWhoeverSharesThem) {
  TcxCustomDataField* const first = data->AddInternalField();
  TcxCustomDataField* const second = data->AddInternalField();
  first->SetReferenceField(data->ItemField(1));
  second->SetReferenceField(first);
  first->SetReferenceField(second);  // to itself: ignored
  EXPECT_EQ(data->GetInternalValue(1, second), 5);
  data->RemoveItem(data->GetItem(1));
  EXPECT_EQ(data->GetInternalValue(1, first), 5);
  EXPECT_EQ(data->GetInternalValue(3, second), 4);
}

TEST_F(ItemsTest, TextsAreKeptBesideTheValuesOnRequest) {
  data->SetDisplayText(0, 1, "one");
  EXPECT_EQ(data->GetDisplayText(0, 1), "1");
  data->ChangeItemTextStored(1, true);
  data->SetDisplayText(0, 1, "one");
  EXPECT_EQ(data->GetDisplayText(0, 1), "one");
  EXPECT_EQ(data->GetValue(1, 1), 5);
}

TEST_F(ItemsTest, AGroupRowShowsItsOwnItem) {
  data->Groups().ChangeItemGroupIndex(0, 0);
  data->Groups().ChangeExpanding(0, true, false);
  int item = 1;
  EXPECT_EQ(data->GetRowDisplayText(data->GetRowInfo(0), item), "a");
  EXPECT_EQ(item, 0);
  item = 1;
  EXPECT_EQ(data->GetRowDisplayText(data->GetRowInfo(1), item), "1");
  EXPECT_EQ(item, 1);
}

}  // namespace
