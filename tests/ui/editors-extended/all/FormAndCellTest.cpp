#include "FormatSettings.h"
#include "RandomHandsTest.h"
#include "Seeds.h"
#include "TcxFormatController.h"
#include "TcxSpinEdit.h"

namespace {

// The same keys make the same of a value on a form and in a cell, in any locale.
class FormAndCellTest : public RandomHandsTest {
 protected:
  void TearDown() override {
    RandomHandsTest::TearDown();
    FormatSettings() = before_;
  }
  void AnyLocale() {
    TFormatSettings settings = before_;
    if (random_(2)) {
      settings.DecimalSeparator = ',';
      settings.ThousandSeparator = '.';
      settings.DateSeparator = '.';
      settings.ShortDateFormat = "dd.MM.yyyy";
    }
    FormatSettings() = settings;
    GetFormatController()->SetUseFormatSettings(!GetFormatController()->UseFormatSettings());
  }

  // The editor with the keyboard.
  static TcxCustomEdit* Editing() {
    for (TWinControl* at = Screen()->ActiveControl(); at; at = at->Parent())
      if (auto* edit = Cast<TcxCustomEdit>(at)) return edit;
    return nullptr;
  }

 private:
  const TFormatSettings before_ = FormatSettings();
};

TEST_P(FormAndCellTest, AgreeOnWhatIsTyped) {
  expectErrors = true;
  ForEachSample(3, [&](ClassRef<TcxCustomEditProperties> properties, const Sample& sample) {
    AnyLocale();
    TcxCustomEdit* alone = Make(properties, sample);
    if (!Is<TcxCustomTextEdit>(alone) || properties.Name() == "TcxBlobEditProperties") return;
    // Else the column says what numbers there are.
    if (auto* steps = Cast<TcxSpinEditProperties>(alone->OwnProperties()))
      steps->SetValueType(steps->ValueType());
    auto* next = New<TcxTextEdit>(alone->Owner());
    next->SetBounds(20, 200, 100, 21);
    next->SetParent(alone->Parent());
    TcxGridTableView* view = MakeTable(MakeForm(400, 300), properties);
    auto* after = New<TcxTextEdit>(view->Owner());
    after->SetBounds(20, 250, 100, 21);
    after->SetParent(view->Grid()->Parent());
    view->Columns(0)->SetProperties(alone->OwnProperties());
    view->Columns(0)->DataBinding()->SetValueType("Variant");
    TcxGridDataController* data = view->DataController();
    data->SetRecordCount(3);
    const Variant start = random_(3) ? sample.value : Variant::Null();
    alone->SetEditValue(start);
    data->SetValue(0, 0, start);

    // Home and End step through a list, but are the table's in a cell.
    constexpr const char* kKeys[] = {
        "1",       "2",       "9",    "0",    ",",    ".",    "-",    ":",      "/",     " ",
        "a",       "V",       "h",    "\xfd", "\xdd", "e",    "+",    "<back>", "<del>", "<left>",
        "<right>", "<+left>", "<^a>", "<^z>", "<^v>", "<^x>", "<^c>", "<^back>"};
    std::vector<const char*> keys(random_(14) + 1);
    for (const char*& key : keys) key = kKeys[random_(std::size(kKeys))];
    const auto type = [&] {
      std::string shown;
      SetClipboardText("12,5");
      Press("<^a>");
      for (const char* key : keys) {
        Press(key);
        shown += std::string(key) + " '" + Editing()->GetDisplayText() + "' ";
      }
      return shown;
    };
    alone->SetFocus();
    const std::string shown = type();
    next->SetFocus();
    const bool isRefused = !next->Focused();
    const std::string text = alone->GetDisplayText();
    if (isRefused) Press("<esc>");
    next->SetFocus();

    view->Grid()->SetFocus();
    Press("<f2>");
    ASSERT_TRUE(view->Controller().Editing().IsOpen());
    EXPECT_EQ(type(), shown);
    after->SetFocus();
    EXPECT_EQ(!after->Focused(), isRefused) << shown;
    // An empty text is no value in a table.
    const Variant stored = data->GetValue(0, 0);
    const Variant value = alone->EditValue();
    EXPECT_TRUE(isRefused || Variant::Same(value, stored) ||
                (stored.IsNull() && value.ToText().empty()))
        << shown << value.ToText() << " and " << stored.ToText();
    view->CancelEditing();
  });
}

INSTANTIATE_TEST_SUITE_P(Seeds, FormAndCellTest, Seeds(1));

}  // namespace
