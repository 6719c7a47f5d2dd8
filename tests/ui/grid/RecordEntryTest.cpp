// Records of ten kinds of cells, entered as people do: by keys, by mouse and both, in the texts of
// their country. What is typed is what is stored.

#include "Dates.h"
#include "FormText.h"
#include "GridFixture.h"
#include "cxGeometry.h"

namespace {

constexpr std::string_view kForm = R"(
Form: TForm {
  Left = 20  Top = 20  ClientWidth = 900  ClientHeight = 460
  Font.Name = "Calibri"  Font.Height = -13
  Grid: TcxGrid {
    Align = alClient
    LookAndFeel.NativeStyle = True
    View: TcxGridTableView {
      OptionsView.ColumnAutoWidth = True
      OptionsBehavior.GoToNextCellOnEnter = True
      AName: TcxGridColumn { PropertiesClassName = "TcxTextEditProperties" }
      ACount: TcxGridColumn { DataBinding.ValueType = "Integer"  PropertiesClassName = "TcxSpinEditProperties" }
      ALevel: TcxGridColumn { DataBinding.ValueType = "Float" }
      APrice: TcxGridColumn { DataBinding.ValueType = "Currency"  PropertiesClassName = "TcxCurrencyEditProperties" }
      ADay: TcxGridColumn { DataBinding.ValueType = "DateTime"  PropertiesClassName = "TcxDateEditProperties" }
      ATime: TcxGridColumn { DataBinding.ValueType = "DateTime"  PropertiesClassName = "TcxTimeEditProperties" }
      ABand: TcxGridColumn { PropertiesClassName = "TcxComboBoxProperties"  Properties.DropDownListStyle = lsFixedList  Properties.Items.Strings = ( "C" "Ku" "Ka" ) }
      APlace: TcxGridColumn { PropertiesClassName = "TcxComboBoxProperties"  Properties.Items.Strings = ( "Ankara" "Izmir" ) }
      ASum: TcxGridColumn { DataBinding.ValueType = "Float"  PropertiesClassName = "TcxCalcEditProperties" }
      ALocked: TcxGridColumn { DataBinding.ValueType = "Boolean"  PropertiesClassName = "TcxCheckBoxProperties" }
    }
    Level: TcxGridLevel { GridView = View }
  }
}
)";

constexpr int kRecords = 20;
constexpr int kLocked = 9;

struct Country {
  const char* locale;
  char decimal;
  const char* day;   // of March 2021
  const char* time;  // in the afternoon
};
constexpr Country kCountries[] = {{"en_US", '.', "3/%d/2021", "%d:05:00 PM"},
                                  {"de_DE", ',', "%d.3.2021", "%d:05:00"},
                                  {"tr_TR", ',', "%d.3.2021", "%d:05:00"}};

std::string Decimal(int whole, int hundredths, char mark) {
  return std::to_string(whole) + mark + (hundredths < 10 ? "0" : "") + std::to_string(hundredths);
}

class RecordEntryTest : public GridTest, public testing::WithParamInterface<Country> {
 protected:
  void SetUp() override {
    system_.emplace(GetParam().locale);
    GridTest::SetUp();
    auto* form = New<TForm>(Application());
    ReadForm(kForm, form);
    form->Show();
    view = static_cast<TcxGridTableView*>(form->FindComponent("View"));
    view->Grid()->SetFocus();
    Application()->ProcessMessages();
  }
  void TearDown() override {
    GridTest::TearDown();
    system_.reset();
  }

  // What a person there types into each cell.
  std::vector<std::string> Typed(int i) const {
    const Country& country = GetParam();
    char day[32], time[32];
    std::snprintf(day, sizeof day, country.day, i + 1);
    std::snprintf(time, sizeof time, country.time, 3 + i % 6 + (country.decimal == ',' ? 12 : 0));
    return {"Sat " + std::to_string(i),
            std::to_string(100 + i),
            Decimal(i, 5 * i % 100, country.decimal),
            Decimal(10 * i, 99 - i, country.decimal),
            day,
            time,
            i % 3 == 0   ? "C"
            : i % 3 == 1 ? "Ku"
                         : "Ka",
            i % 2 ? "Izmir" : "Paris",
            Decimal(1000 + i, 25, country.decimal),
            ""};
  }
  void Check(int record, int i) {
    SCOPED_TRACE(testing::Message() << GetParam().locale << " " << i);
    const auto value = [&](int item) { return view->DataController()->GetValue(record, item); };
    EXPECT_EQ(value(0).ToText(), "Sat " + std::to_string(i));
    EXPECT_EQ(value(1).ToInteger(), 100 + i);
    EXPECT_NEAR(value(2).ToDouble(), i + 5 * i % 100 / 100.0, 1e-9);
    EXPECT_NEAR(value(3).ToDouble(), 10 * i + (99 - i) / 100.0, 1e-9);
    EXPECT_NEAR(value(4).ToDouble(), EncodeDate(2021, 3, i + 1), 1e-9);
    const double time = value(5).ToDouble();
    EXPECT_NEAR(time - std::floor(time), (15 + i % 6) / 24.0 + 5 / 1440.0, 1e-6);
    EXPECT_EQ(value(6).ToText(), i % 3 == 0 ? "C" : i % 3 == 1 ? "Ku" : "Ka");
    EXPECT_EQ(value(7).ToText(), i % 2 ? "Izmir" : "Paris");
    EXPECT_NEAR(value(8).ToDouble(), 1000 + i + 0.25, 1e-9);
    EXPECT_EQ(!value(9).IsNull() && value(9).ToBoolean(), i % 2 == 1);
  }

  TcxGridTableView* view = nullptr;

 private:
  std::optional<ScopedSystem> system_;
};
INSTANTIATE_TEST_SUITE_P(Countries, RecordEntryTest, testing::ValuesIn(kCountries));

TEST_P(RecordEntryTest, ByKeys) {
  for (int i = 0; i < kRecords; ++i) {
    const std::string next = i % 2 ? "<tab>" : "<enter>";
    Press("<ins>");
    for (const std::string& text : Typed(i))
      if (!text.empty()) Press(text + next);
    if (i % 2) Press("<space>");
    Press(next);
  }
  view->FinishEditing();
  ASSERT_EQ(view->DataController()->GetRecordCount(), kRecords);
  // Each stands before the one that had the focus.
  for (int i = 0; i < kRecords; ++i) Check(kRecords - 1 - i, i);
}

// Each cell is clicked; what can be chosen in it is chosen there.
TEST_P(RecordEntryTest, ByMouse) {
  view->DataController()->SetRecordCount(kRecords);
  Application()->ProcessMessages();
  for (int i = 0; i < kRecords; ++i) {
    const auto texts = Typed(i);
    for (int column = 0; column < kLocked; ++column) {
      ClickAt(CellPoint(view, i, column));
      Press(texts[static_cast<std::size_t>(column)]);
    }
    if (i % 2 == 0) continue;
    const TRect cell = view->ViewInfo().CellBounds(i, kLocked);
    ClickAt(view->Grid()->ClientToScreen(RectCenterPoint(cell)));
  }
  view->FinishEditing();
  for (int i = 0; i < kRecords; ++i) Check(i, i);
}

}  // namespace
