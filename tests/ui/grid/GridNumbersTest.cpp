#include "FormatSettings.h"
#include "GridFixture.h"
#include "ResourceStrings.h"
#include "TcxEditRepositoryItems.h"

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

// Whose settings they were doesn't matter.
TEST_F(GridTest, AColumnKeepsItsTypeWithOtherSettings) {
  expectErrors = true;
  TcxGridTableView* view = form->Transponders;
  for (const int column : {0, 1})
    view->Columns(column)->SetPropertiesClassName("TcxSpinEditProperties");
  view->Columns(0)->DataBinding()->SetValueType("Float");
  view->Columns(1)->DataBinding()->SetValueType("Integer");
  view->Columns(1)->SetProperties(view->Columns(0)->Properties());
  view->DataController()->SetValue(0, 1, Variant(7));
  form->OtherGrid->SetFocus();
  view->Controller().FocusCell(0, 1);
  Press("3,5<enter>");
  TcxCustomEdit* edit = view->Controller().Editing().Edit();
  ASSERT_TRUE(edit);
  EXPECT_EQ(edit->GetDisplayText(), "3,5");
  EXPECT_EQ(errors, std::vector<std::string>{"Invalid numeric value"});
  Press("<esc><esc>");
}

// The settings by which a cell is painted are those by which it is edited.
TEST_F(GridTest, AColumnsOwnSettingsGoBeforeSharedOnes) {
  const auto shared = MakeOwned<TcxEditRepositoryTextItem>(nullptr);
  shared->Properties()->SetCharCase(ecUpperCase);
  TcxGridColumn* column = form->Transponders->Columns(1);
  column->DataBinding()->SetValueType("String");
  column->SetPropertiesClassName("TcxTextEditProperties");
  column->SetRepositoryItem(shared.get());
  form->OtherGrid->SetFocus();
  form->Transponders->Controller().FocusCell(0, 1);
  Press("ab<enter>");
  EXPECT_EQ(form->Transponders->DataController()->GetValue(0, 1).ToText(), "ab");
  column->SetRepositoryItem(nullptr);
}

TEST_F(GridTest, TheUsualEditorsCellsFollowTheFormat) {
  TcxGridColumn* column = form->Transponders->Columns(1);
  column->DataBinding()->SetValueType("Float");
  form->Transponders->Columns(2)->SetPropertiesClassName("");  // it would show all cells anew
  form->Transponders->DataController()->SetValue(0, 1, Variant(1.5));
  Application()->ProcessMessages();
  const ScopedValue decimal(FormatSettings().DecimalSeparator, ',');
  ResourceStringsRepositoryInstance()->TellTranslationChanged();
  Application()->ProcessMessages();
  const PixelImage shown = Picture(form);
  column->Changed();
  Application()->ProcessMessages();
  EXPECT_TRUE(Picture(form).pixels == shown.pixels);
}

}  // namespace
