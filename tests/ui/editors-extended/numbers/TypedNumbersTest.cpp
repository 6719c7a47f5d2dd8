#include "Clipboard.h"
#include "ExtendedEditorsTest.h"
#include "FormatSettings.h"
#include "MessageLoop.h"
#include "Messages.h"
#include "Numbers.h"
#include "SystemInfo.h"
#include "TEditDiary.h"
#include "TcxCalcEdit.h"
#include "TcxCurrencyEdit.h"
#include "TcxFormatController.h"
#include "TcxSpinEdit.h"
#include "Text.h"

namespace {

// Amounts and numbers, typed and pasted as people in each country write them.
class TypedNumbersTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    expectErrors = true;
    form = MakeForm(400, 300);
    Add<TcxCurrencyEdit>();
    Add<TcxCalcEdit>();
    Add<TcxSpinEdit>()->Properties()->SetValueType(vtFloat);
    last = Add<TcxTextEdit>();
    edits.pop_back();
  }
  void TearDown() override {
    ExtendedEditorsTest::TearDown();
    locale.reset();
  }
  template <class T>
  T* Add() {
    auto* edit = New<T>(form);
    edit->SetBounds(20, 20 + 40 * static_cast<int>(edits.size()), 160, 24);
    edit->SetParent(form);
    edits.push_back(edit);
    return edit;
  }
  void GoTo(const char* name) {
    locale.reset();
    locale.emplace(name);
    SendMessage(GetFormatController()->HiddenWindow(), WM_SETTINGCHANGE, 0,
                reinterpret_cast<LPARAM>("intl"));
  }

  std::optional<ScopedSystem> locale;
  TForm* form = nullptr;
  std::vector<TcxCustomTextEdit*> edits;
  TcxTextEdit* last = nullptr;
};

constexpr double kRefused = 7;  // the value of before

TEST_F(TypedNumbersTest, AreReadAsTheyWereMeant) {
  struct Case {
    const char* locales;
    const char* text;
    double value;
  };
  const Case cases[] = {
      {"en_US", "1,234.50", 1234.5},
      {"en_US", "12,345,678.9", 12345678.9},
      {"en_US", "1,234", 1234},
      {"en_US", "1,5", 1.5},
      {"tr_TR de_DE", "1.234,50", 1234.5},
      {"tr_TR de_DE", "12.345.678,9", 12345678.9},
      {"tr_TR de_DE", "1.234", 1234},
      {"tr_TR de_DE", "3.5", 3.5},
      {"tr_TR de_DE", "0.12", 0.12},
      {"fr_CA fr_FR", "1 234,50", 1234.5},
      {"fr_CA fr_FR", "1234.5", 1234.5},
      {"de_CH", "1'234.50", 1234.5},
      {"en_US tr_TR de_DE fr_CA", "1234,56", 1234.56},
      {"en_US tr_TR de_DE fr_CA", "1234.56", 1234.56},
      {"en_US tr_TR de_DE fr_CA", "-.5", -0.5},
      {"en_US tr_TR de_DE fr_CA", "5.", 5},
      {"en_US tr_TR de_DE fr_CA", "+2e3", 2000},
      {"en_US tr_TR de_DE fr_CA", "5-", -5},
      {"en_US tr_TR de_DE fr_CA", "49,-", 49},
      {"en_US tr_TR de_DE fr_CA", "-49.--", -49},
      {"tr_TR de_DE", "1.234,-", 1234},
      {"en_US tr_TR de_DE fr_CA", "1.2.3", kRefused},
      {"en_US tr_TR de_DE fr_CA", "1,2.34", kRefused},
      {"en_US tr_TR de_DE fr_CA", "5-3", kRefused},
      {"en_US tr_TR de_DE fr_CA", "12.05.199", kRefused},
      {"en_US tr_TR de_DE fr_CA", "12,34,567.5", 1234567.5},
      {"en_US tr_TR de_DE fr_CA", "1e999", kRefused},
  };
  for (const char* name : {"en_US", "tr_TR", "de_DE", "fr_CA", "fr_FR", "de_CH"}) {
    GoTo(name);
    for (const Case& c : cases) {
      if (std::string_view(c.locales).find(name) == std::string_view::npos) continue;
      for (TcxCustomTextEdit* edit : edits)
        for (const bool isPasted : {false, true}) {
          last->SetFocus();
          edit->SetEditValue(kRefused);
          edit->SetFocus();
          SetClipboardText(c.text);
          Press("<^a>");
          Press(isPasted ? "<^v>" : c.text);
          const std::string shown = edit->GetDisplayText();
          Press("<tab>");
          if (edit->Focused()) Press("<esc>");
          EXPECT_EQ(edit->EditValue().ToDouble(), c.value)
              << name << " " << edit->ClassName() << (isPasted ? " pasted " : " typed ") << c.text
              << " shown as " << shown;
        }
    }
  }
}

// Else a handler that writes the number its way would call itself for ever.
TEST_F(TypedNumbersTest, AnotherWayToWriteOneIsNoChange) {
  last->SetFocus();
  const auto diary = MakeOwned<TEditDiary>();
  for (TcxCustomTextEdit* edit : edits) {
    edit->SetEditValue(12.0);
    diary->Follow(edit);
    edit->SetText("12.0");
    EXPECT_EQ(diary->Taken(), "");
    edit->SetText("13.0");
    EXPECT_EQ(diary->Taken(), "change value ");
  }
}

// Thousands are parted by the field as long as nobody else does it.
TEST_F(TypedNumbersTest, PartedThousandsStandInNobodysWay) {
  struct Case {
    const char* locale;
    double start;
    const char* keys;
    const char* text;
    double value;
  };
  auto* edit = static_cast<TcxCurrencyEdit*>(edits[0]);
  for (const char* format : {"", ",0.###"}) {
    edit->Properties()->SetUseThousandSeparator(!*format);
    edit->Properties()->SetEditFormat(format);
    edit->Properties()->SetDecimalPlaces(3);
    for (const Case& c : {
             Case{"en_US", 1234.5, "<home><right><right><right><right><del>7", "1,237.5", 1237.5},
             Case{"en_US", 12345, "<end><back>", "1,234", 1234},
             Case{"en_US", 12345, "<home><right><right><del>", "1,245", 1245},
             Case{"en_US", 12345, "<home><right><right><right><back><back>", "1,345", 1345},
             Case{"en_US", 1234567, "<home><right><del>", "134,567", 134567},
             Case{"en_US", 1234, "<home>9<del>8", "98,234", 98234},
             Case{"en_US", 1234, "<end>56.78", "123,456.78", 123456.78},
             Case{"en_US", 1234, "<^a>1,234.5", "1,234.5", 1234.5},
             Case{"en_US", 1234, "<^a>12,345.67<back>", "12,345.6", 12345.6},
             Case{"en_US", 1234, "<^a>1,5", "1,5", 1.5},
             Case{"de_DE", 1234.5, "<home><right><right><right><right><del>7", "1.237,5", 1237.5},
             Case{"de_DE", 1234, "<end>5.5", "12345.5", 12345.5},
             Case{"de_DE", 1234, "<end>5.5<back><back>6", "123.456", 123456},
             Case{"fr_CA", 1234.5, "<home><right><right><right><right><del>7",
                  "1\xA0"
                  "237,5",
                  1237.5},
         }) {
      SCOPED_TRACE(std::string(c.locale) + " " + c.keys + format);
      last->SetFocus();
      GoTo(c.locale);
      edit->SetValue(c.start);
      edit->SetFocus();
      Press(c.keys);
      EXPECT_EQ(edit->GetDisplayText(), c.text);
      Press("<tab>");
      EXPECT_EQ(edit->EditValue().ToDouble(), c.value);
      if (edit->Focused()) Press("<esc>");
    }
  }
}

// Where people have a decimal comma, the program's point parts their thousands, too.
TEST_F(TypedNumbersTest, AProgramMaySetTheDecimalSeparatorAlone) {
  struct Case {
    double start;
    std::string keys;
    double value;
  };
  static_cast<TcxCurrencyEdit*>(edits[0])->Properties()->SetUseThousandSeparator(true);
  for (const auto& [name, decimal] : {std::pair{"de_DE", '.'}, {"tr_TR", '.'}, {"en_US", ','}}) {
    GoTo(name);
    FormatSettings().DecimalSeparator = decimal;
    for (TcxCustomTextEdit* edit : edits)
      for (const Case& c : {Case{1.5, "<home>9", 91.5}, Case{99.95, "<home>1", 199.95},
                            Case{0, std::string("<^a>2") + decimal + "750", 2.75},
                            Case{0, std::string("<^a>12") + decimal + "34", 12.34}}) {
        last->SetFocus();
        edit->SetEditValue(c.start);
        edit->SetFocus();
        Press(c.keys);
        Press("<tab>");
        EXPECT_EQ(edit->EditValue().ToDouble(), c.value)
            << name << " " << edit->ClassName() << " " << c.start << " " << c.keys;
      }
    EXPECT_EQ(FormatFloat("#,##0.00", 1234567.5), std::string("1234567") + decimal + "50");
  }
}

// "km" of a format may be typed, and may be left out.
TEST_F(TypedNumbersTest, WordsOfAFormatAreUnderstood) {
  GoTo("en_US");
  auto* edit = static_cast<TcxSpinEdit*>(edits[2]);
  edit->Properties()->SetDisplayFormat("0.00 km");
  for (const bool isEditedSo : {false, true}) {
    edit->Properties()->SetUseDisplayFormatWhenEditing(isEditedSo);
    for (const auto& [keys, value] : {std::pair{"<^a>12.5 km", 12.5},
                                      {"<^a>12.5km", 12.5},
                                      {"<^a>12.5", 12.5},
                                      {"<^a>12.5 miles", kRefused},
                                      {"<home>1", 17.0}}) {
      last->SetFocus();
      edit->SetEditValue(kRefused);
      edit->SetFocus();
      Press(keys);
      Press("<tab>");
      if (edit->Focused()) Press("<esc>");
      EXPECT_EQ(edit->EditValue().ToDouble(), value) << keys << isEditedSo;
    }
  }
}

}  // namespace
