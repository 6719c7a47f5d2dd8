// What the grid's columns tell the data layer, and others.

#include "GridFixture.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"
#include "TcxImageComboBox.h"

namespace {

using GridDataTest = GridTest;

TEST_F(GridDataTest, RowsGoByWhatTheyShowIfTheyAreToldTo) {
  TcxGridTableView* view = form->Satellites;
  TcxGridDataController* data = view->DataController();
  data->SetRecordCount(3);
  view->Columns(0)->SetPropertiesClass(TcxImageComboBoxProperties::Class());
  auto* items = static_cast<TcxImageComboBoxProperties*>(view->Columns(0)->Properties())->Items();
  for (const auto& [value, text] : {std::pair{1, "one"}, {2, "two"}, {3, "three"}}) {
    TcxImageComboBoxItem* item = items->Add();
    item->SetValue(value);
    item->SetDescription(text);
  }
  const auto order = [&] {
    std::string rows;
    for (int row = 0; row < 3; ++row)
      rows += data->GetValue(data->GetDataRecordIndex(row), 0).ToText();
    return rows;
  };
  data->ChangeSorting(0, soDescending);
  EXPECT_EQ(order(), "321");
  data->SetOptions(data->Options() + TcxDataControllerOptions{dcoSortByDisplayText});
  EXPECT_EQ(order(), "231");
}

TEST_F(GridDataTest, AColumnLooksLikeItsRowsUnlessItHasAStyle) {
  const auto color = [&](int column, int row) {
    const Owned<TcxCustomGridRecord> record = MakeOwned<TcxCustomGridRecord>();
    record->RowPosition = row;
    return form->Satellites->Columns(column)->Styles()->GetViewParameters(0, record.get()).Color;
  };
  EXPECT_EQ(color(1, 0), TColor(15925247));
  EXPECT_EQ(color(1, 1), TColor(15925234));
  EXPECT_EQ(color(0, 1), TColor(15263976));
}

// Conditions and sums name columns, which stand behind them in the text.
TEST_F(GridDataTest, AFormReadAgainFiltersAndSumsTheSame) {
  TcxGridTableView* view = form->Transponders;
  TcxGridDataController* data = view->DataController();
  data->Filter().AddItem(nullptr, view->Columns(1), ckGreater, "", 12000);
  data->Filter().SetActive(true);
  TcxDataGroupSummaryItems* sums = data->Summary().DefaultGroupSummaryItems();
  sums->AddSummaryItem(view->Columns(3), spGroup, "0", skSum);
  sums->SetBeginText("<");
  auto* group = static_cast<TcxDataSummaryGroup*>(data->Summary().SummaryGroups()->Add());
  static_cast<TcxDataSummaryGroupItemLink*>(group->Links()->Add())->SetItemLink(view->Columns(2));
  const std::string text = DescribeForm(form);

  Free(form);
  form = New<TListsForm>(&TListsForm::CreateNew, Application());
  ReadForm(text, form);
  FillLists(form);
  view = form->Transponders;
  data = view->DataController();
  EXPECT_EQ(data->GetRowCount(), 2);
  sums = data->Summary().DefaultGroupSummaryItems();
  ASSERT_EQ(sums->Count(), 1);
  EXPECT_EQ(sums->SummaryItem(0)->GetItemLink(), view->Columns(3));
  EXPECT_EQ(sums->BeginText(), "<");
  EXPECT_TRUE(data->Summary().FindGroup(sums->SummaryItem(0)->Field()) == nullptr);
  EXPECT_TRUE(data->Summary().FindGroup(data->Fields().Field(2)));
  EXPECT_EQ(DescribeForm(form), text);
}

TEST_F(GridDataTest, AMisspelledKindOfColumnIsReported) {
  const char* const cases[][2] = {{"PropertiesClassName = \"TcxSpinProperties\"",
                                   "PropertiesClassName: Class TcxSpinProperties not found"},
                                  {"DataBinding.ValueType = \"Int\"",
                                   "DataBinding.ValueType: There are no values of type Int"}};
  for (const auto& [setting, message] : cases) {
    try {
      ReadForm("Rows: TcxGridTableView { A: TcxGridColumn { " + std::string(setting) + " } }",
               nullptr);
      ADD_FAILURE() << setting;
    } catch (const EReadError& error) {
      EXPECT_EQ(error.Message(), std::string("Error reading Rows.A.") + message);
    }
  }
}

}  // namespace
