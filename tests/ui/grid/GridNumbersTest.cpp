#include "FormatSettings.h"
#include "GridFixture.h"

namespace {

// What is typed into a cell, by the kind of numbers that its column holds.
TEST_F(GridTest, ACellStoresTheNumberThatWasMeantOrRefusesIt) {
  expectErrors = true;
  TcxGridTableView* view = form->Transponders;
  struct Case {
    const char* type;
    const char* editor;
    const char* keys;
    const char* value;  // with a point
  };
  constexpr const char* kRefused = "7";
  const Case cases[] = {
      {"Float", "TcxTextEditProperties", "3.5", "3.5"},
      {"Float", "TcxTextEditProperties", "3,5", "3.5"},
      {"Float", "TcxSpinEditProperties", "1.5", "1.5"},
      {"Float", "TcxSpinEditProperties", "<f2>2,5<up>", "3.5"},
      {"Currency", "TcxTextEditProperties", "3.5", "3.5"},
      {"Integer", "TcxTextEditProperties", "3.7", kRefused},
      {"Integer", "TcxTextEditProperties", "3,7", kRefused},
      {"Integer", "TcxTextEditProperties", "1e4", kRefused},
      {"Integer", "TcxSpinEditProperties", "<f2>41<up>", "42"},
      {"Integer", "TcxSpinEditProperties", "41<down>", "41"},
      {"Integer", "TcxSpinEditProperties", "3.7", kRefused},
      {"Integer", "TcxCurrencyEditProperties", "7.5", kRefused},
      {"Integer", "TcxCurrencyEditProperties", "75", "75"},
      {"Integer", "TcxCalcEditProperties", "7.5", kRefused},
      {"Smallint", "TcxCalcEditProperties", "70000", kRefused},
      {"String", "TcxSpinEditProperties", "1.5", "1.5"},
  };
  for (const bool isTurkish : {false, true}) {
    const ScopedValue decimal(FormatSettings().DecimalSeparator, isTurkish ? ',' : '.');
    const ScopedValue thousands(FormatSettings().ThousandSeparator, isTurkish ? '.' : ',');
    for (const Case& c : cases) {
      view->Columns(1)->DataBinding()->SetValueType(c.type);
      view->Columns(1)->SetPropertiesClassName(c.editor);
      view->DataController()->SetValue(0, 1, Variant(7));
      form->OtherGrid->SetFocus();
      view->Controller().FocusCell(0, 1);
      Press(c.keys);
      Press("<enter>");
      if (view->Controller().Editing().IsOpen()) Press("<esc><esc>");
      std::string value = view->DataController()->GetValue(0, 1).ToText();
      std::ranges::replace(value, ',', '.');
      EXPECT_EQ(value, c.value) << c.type << " " << c.editor << " " << c.keys << isTurkish;
    }
  }
}

}  // namespace
