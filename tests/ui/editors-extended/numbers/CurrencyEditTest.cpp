#include "Clipboard.h"
#include "EditErrors.h"
#include "EditorPairTest.h"
#include "FormText.h"
#include "FormatSettings.h"
#include "TcxCalcEdit.h"
#include "TcxCurrencyEdit.h"
#include "TcxEditRepository.h"
#include "TcxEditRepositoryItems.h"
#include "TcxFormatController.h"
#include "TcxInplaceEditList.h"
#include "TcxSpinEdit.h"

namespace {

class CurrencyEditTest : public EditorPairTest<TcxCurrencyEdit> {
 protected:
  void SetUp() override {
    EditorPairTest::SetUp();
    TFormatSettings settings = before;
    settings.DecimalSeparator = '.';
    settings.ThousandSeparator = ',';
    settings.CurrencyString = "$";
    settings.CurrencyDecimals = 2;
    settings.CurrencyFormat = 0;
    settings.NegCurrFormat = 1;
    SetSettings(settings);
  }
  void TearDown() override {
    EditorPairTest::TearDown();
    FormatSettings() = before;
  }
  void SetSettings(const TFormatSettings& settings) {
    FormatSettings() = settings;
    GetFormatController()->SetUseFormatSettings(!GetFormatController()->UseFormatSettings());
  }
  void SetTurkish() {
    TFormatSettings settings = before;
    settings.DecimalSeparator = ',';
    settings.ThousandSeparator = '.';
    settings.CurrencyString = "TL";
    settings.CurrencyFormat = 3;
    settings.NegCurrFormat = 8;
    SetSettings(settings);
  }

  const TFormatSettings before = FormatSettings();
};

// Enter presses the default button: nobody leaves the field.
TEST_F(CurrencyEditTest, AWindowClosedByEnterOpensWithTheWholePrice) {
  edit->SetFocus();
  Press("1212.5<enter>");
  form->Hide();
  form->Show();
  next->SetFocus();
  EXPECT_EQ(edit->Text(), "$1,212.50");
  edit->SetFocus();
  EXPECT_EQ(edit->Text(), "1212.5");
}

TEST_F(CurrencyEditTest, AChangeIsToldOnceHoweverHeLeaves) {
  const auto diary = MakeOwned<TEditDiary>();
  diary->Follow(edit);
  const auto leave = [&](const std::function<void()>& go) {
    edit->SetValue(0);
    edit->SetFocus();
    Press("7");
    diary->Taken();
    go();
    EXPECT_EQ(edit->Text(), "$7.00");
    return diary->Taken();
  };
  const std::string byTab = leave([&] { Press("<tab>"); });
  EXPECT_EQ(byTab.find("change"), std::string::npos) << byTab;
  EXPECT_EQ(leave([&] { Click(next); }), byTab);
  EXPECT_EQ(leave([&] { next->SetFocus(); }), byTab);
}

TEST_F(CurrencyEditTest, TheValueIsShownThoughItsHandlerLeadsAway) {
  const auto diary = MakeOwned<TEditDiary>();
  diary->Follow(edit);
  diary->check = [&](Variant&, std::string&, bool&) { next->SetFocus(); };
  edit->SetFocus();
  Press("7<tab>");
  EXPECT_EQ(edit->Text(), "$7.00");
  edit->Properties()->OnValidate = {};
}

TEST_F(CurrencyEditTest, WhatAKeypadWritesStaysWhereNobodyIs) {
  next->SetFocus();
  for (const char* digit : {"1", "2", "3"}) edit->InsertTextAsUserInput(digit, true);
  EXPECT_EQ(edit->EditValue(), 123);
  edit->SetFocus();
  EXPECT_EQ(After("<tab>"), "$123.00");
}

// It is shown otherwise while somebody edits it.
TEST_F(CurrencyEditTest, WhoOnlyPassesThroughTellsOfNoChange) {
  const auto diary = MakeOwned<TEditDiary>();
  edit->SetValue(12.5);
  diary->Follow(edit);
  next->SetFocus();
  edit->SetFocus();
  EXPECT_EQ(edit->GetDisplayText(), "12.5");
  next->SetFocus();
  EXPECT_EQ(diary->Taken(), "");
  edit->SetFocus();
  EXPECT_EQ(After("7<tab>"), "$7.00");
  EXPECT_EQ(diary->Taken(), "editing change validate value ");
}

TEST_F(CurrencyEditTest, MoneyIsTypedInTwoLocales) {
  EXPECT_EQ(After("1234,56"), "1234,56");  // a comma is the point
  EXPECT_EQ(edit->Value(), 1234.56);
  EXPECT_EQ(After("<tab>"), "$1,234.56");
  EXPECT_EQ(edit->EditValue(), Variant(1234.56));
  SetTurkish();
  EXPECT_EQ(edit->GetDisplayText(), "1.234,56 TL");
  edit->SetFocus();
  EXPECT_EQ(edit->GetDisplayText(), "1234,56");
  EXPECT_EQ(After("-9876.5<tab>"), "-9.876,50 TL");
  EXPECT_EQ(edit->Value(), -9876.5);
}

// It showed "$1,234.50", and was 0 in the program's sums.
TEST_F(CurrencyEditTest, AnAmountThatComesAsATextCounts) {
  next->SetValue(1234.5);
  for (const std::string& text :
       {next->Text(), std::string("1,234.50"), std::string("1234.5"), std::string("1.234,50")}) {
    edit->SetEditValue(text);
    EXPECT_EQ(edit->Value(), 1234.5) << text;
    // Who goes on there edits that amount.
    edit->SetFocus();
    Press("<end>0<back>");
    EXPECT_EQ(edit->Value(), 1234.5) << text;
    next->SetFocus();
  }
  edit->SetEditValue("none");
  EXPECT_EQ(edit->Value(), 0);
}

TEST_F(CurrencyEditTest, WhatIsBeingTypedOutlastsANewFormat) {
  EXPECT_EQ(After("1234.5"), "1234.5");
  SetTurkish();
  EXPECT_EQ(edit->GetDisplayText(), "1234,5");
  EXPECT_EQ(After("6<tab>"), "1.234,56 TL");
  EXPECT_EQ(edit->Value(), 1234.56);
}

TEST_F(CurrencyEditTest, NumbersArePastedAsTheyWereWritten) {
  struct Case {
    const char* pasted;
    double american;
    double turkish;
  };
  expectErrors = true;
  edit->Properties()->SetDecimalPlaces(3);
  auto* spin = New<TcxSpinEdit>(form);
  spin->SetBounds(20, 100, 120, 24);
  spin->SetParent(form);
  spin->Properties()->SetValueType(vtFloat);
  for (const bool isTurkish : {false, true}) {
    if (isTurkish) SetTurkish();
    for (const Case& c :
         {Case{"1.5", 1.5, 1.5}, Case{"1,5", 1.5, 1.5}, Case{"1.234", 1.234, 1234},
          Case{"1,234", 1234, 1.234}, Case{"0.125", 0.125, 0.125}, Case{"1,234.50", 1234.5, 1234.5},
          Case{"1.234,50", 1234.5, 1234.5}, Case{"-1.234.567", -1234567, -1234567},
          Case{" 42\r\n", 42, 42}, Case{"five", 7, 7}, Case{"1 2", 7, 7}})
      for (TcxCustomTextEdit* each : std::initializer_list<TcxCustomTextEdit*>{edit, spin}) {
        each->SetEditValue(7.0);
        each->SetFocus();
        SetClipboardText(c.pasted);
        Press("<^a><^v><tab>");
        if (each->Focused()) Press("<esc>");
        next->SetFocus();
        EXPECT_EQ(each->EditValue().ToDouble(), isTurkish ? c.turkish : c.american)
            << c.pasted << isTurkish;
      }
  }
}

TEST_F(CurrencyEditTest, LargeWholeNumbersAreEdited) {
  auto* spin = New<TcxSpinEdit>(form);
  spin->SetBounds(20, 100, 120, 24);
  spin->SetParent(form);
  spin->Properties()->SetValueType(vtInt);
  auto* calculated = New<TcxCalcEdit>(form);
  calculated->SetBounds(20, 140, 120, 24);
  calculated->SetParent(form);
  const Variant value = std::int64_t{1234567890123456789};
  for (TcxCustomTextEdit* each :
       std::initializer_list<TcxCustomTextEdit*>{edit, spin, calculated}) {
    SCOPED_TRACE(std::string(each->ClassName()));
    each->SetEditValue(value);
    each->SetFocus();
    EXPECT_EQ(each->GetDisplayText(), "1234567890123456789");
    Press("<end><back>9<tab>");
    next->SetFocus();
    EXPECT_EQ(each->EditValue().ToText(), "1234567890123456789");
    each->SetFocus();
    Press("<end><back>8<tab>");
    EXPECT_EQ(each->EditValue().ToText(), "1234567890123456788");
  }
}

// What is no amount stays to be put right.
TEST_F(CurrencyEditTest, OnlyNumbersAreTaken) {
  expectErrors = true;
  struct Case {
    const char* keys;
    const char* text;
    double value;
  };
  for (const Case& c :
       {Case{"-5", "-$5.00", -5}, Case{".5", "$0.50", 0.5}, Case{"$12", "$12.00", 12},
        Case{"x1$2", "x1$2", 7}, Case{"1e3", "$1,000.00", 1000}, Case{"12<home>3", "$312.00", 312},
        Case{"1.50", "$1.50", 1.5}, Case{"1.505", "1.505", 7}, Case{"1 2", "1 2", 7},
        Case{"12$50", "$12.50", 12.5}}) {
    next->SetFocus();
    edit->SetValue(7);
    edit->SetFocus();
    EXPECT_EQ(After(std::string("<^a>") + c.keys + "<tab>"), c.text);
    EXPECT_EQ(edit->Focused(), c.value == 7);
    EXPECT_EQ(edit->EditValue().ToDouble(), c.value) << c.keys;
    if (edit->Focused()) Press("<esc>");
  }
}

// The sign stands in the text, and digits are typed beside it.
TEST_F(CurrencyEditTest, DigitsBesideAShownSignAreOfTheWholeNumber) {
  edit->Properties()->SetUseDisplayFormatWhenEditing(true);
  const auto from7 = [&](const char* keys) {
    next->SetFocus();
    edit->SetValue(7);
    edit->SetFocus();
    Press(keys);
    Press("<tab>");
    return edit->Value();
  };
  EXPECT_EQ(from7("<home>12"), 127);
  edit->Properties()->SetDisplayFormat("0$");
  EXPECT_EQ(from7("<end>00"), 700);
  edit->Properties()->SetDisplayFormat("");
  TFormatSettings korean = FormatSettings();
  korean.CurrencyString = "won";
  korean.CurrencyDecimals = 0;
  korean.CurrencyFormat = 1;
  SetSettings(korean);
  EXPECT_EQ(from7("<end>0"), 70);
}

// A program may let Enter go on to the next field.
TEST_F(CurrencyEditTest, WhatIsRefusedOnTheWayToTheNextFieldIsReplaced) {
  edit->SetFocus();
  Press("<^a>1x");
  EXPECT_THROW(form->SelectNext(form->ActiveControl(), true, true), EcxEditValidationError);
  EXPECT_EQ(After("12<tab>"), "$12.00");
}

// As the program has it, it can be changed in place.
TEST_F(CurrencyEditTest, AnAmountWithMoreDecimalsKeepsThem) {
  edit->SetValue(12.125);
  Press("<home>3<tab>");
  EXPECT_EQ(edit->Value(), 312.125);
}

TEST_F(CurrencyEditTest, ThousandsAreGroupedWhileTyping) {
  edit->Properties()->SetUseThousandSeparator(true);
  EXPECT_EQ(After("1234567"), "1,234,567");
  EXPECT_EQ(After("<home><right><del>"), "134,567");
  EXPECT_EQ(edit->SelStart(), 1);
  EXPECT_EQ(After("<end>.25"), "134,567.25");
  next->SetFocus();
  EXPECT_EQ(edit->EditValue(), Variant(134567.25));
  edit->SetFocus();
  EXPECT_EQ(edit->GetDisplayText(), "134,567.25");
}

TEST_F(CurrencyEditTest, UndoTakesBackWhatRegroupedThem) {
  edit->Properties()->SetUseThousandSeparator(true);
  edit->SetEditValue(123);
  EXPECT_EQ(After("<end>4"), "1,234");
  EXPECT_EQ(After("<^z>"), "123");
  EXPECT_EQ(After("<^z>"), "1,234");
}

TEST_F(CurrencyEditTest, NoValueIsNullOrZero) {
  edit->Properties()->SetNullstring("none");
  edit->SetEditValue(5.0);
  edit->SelectAllText();
  EXPECT_EQ(After("<del><tab>"), "none");
  EXPECT_TRUE(edit->EditValue().IsNull());
  EXPECT_EQ(edit->Value(), 0);
  // Bounds give it no value either.
  edit->Properties()->SetMinValue(3);
  EXPECT_TRUE(edit->EditValue().IsNull());
  edit->Properties()->SetMinValue(0);
  edit->Properties()->SetNullable(false);
  EXPECT_EQ(edit->GetDisplayText(), "$0.00");
  edit->SetFocus();
  EXPECT_EQ(After("7<back><tab>"), "$0.00");
  EXPECT_EQ(edit->EditValue(), Variant::Currency(0));
}

TEST_F(CurrencyEditTest, BoundsAreKept) {
  expectErrors = true;
  edit->Properties()->SetMaxValue(100);
  next->SetFocus();
  edit->SetValue(150);
  EXPECT_EQ(edit->EditValue(), Variant(100.0));
  edit->SetFocus();
  Press("250<enter>");
  EXPECT_EQ(errors, std::vector<std::string>{"Value out of bounds"});
  EXPECT_TRUE(edit->Focused());
  Press("<esc>");
  EXPECT_EQ(edit->EditValue(), Variant(100.0));
  EXPECT_EQ(edit->GetDisplayText(), "100");
}

TEST_F(CurrencyEditTest, WhatIsNoAmountIsRefused) {
  expectErrors = true;
  edit->SetEditValue(5.0);
  SetClipboardText("abc");
  next->SetFocus();
  edit->PasteFromClipboard();
  EXPECT_EQ(edit->GetDisplayText(), "$5.00");
  edit->SetFocus();
  SetClipboardText(" 1,250 ");
  edit->SelectAllText();
  edit->PasteFromClipboard();
  next->SetFocus();
  EXPECT_EQ(edit->Value(), 1250);
  edit->SetFocus();
  edit->SelectAllText();
  Press("-<tab>");  // a number could follow
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_TRUE(edit->Focused());
  EXPECT_EQ(After("<esc>"), "1250");
  // A value of another kind is shown as it is, and edited as none.
  next->SetEditValue("free");
  EXPECT_EQ(next->GetDisplayText(), "free");
  EXPECT_EQ(next->Value(), 0);
  next->SetFocus();
  EXPECT_EQ(next->GetDisplayText(), "");
}

TEST_F(CurrencyEditTest, AValueGoesRoundThroughFormItemAndCell) {
  auto* page = New<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
  Price: TcxCurrencyEdit { Properties.DecimalPlaces = 3  Properties.MinValue = 1.0  EditValue = 12.125 }
  Empty: TcxCurrencyEdit { Properties.MinValue = 1.0  Properties.Nullstring = "-" }
})",
           page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  auto* price = static_cast<TcxCurrencyEdit*>(copy->FindComponent("Price"));
  auto* empty = static_cast<TcxCurrencyEdit*>(copy->FindComponent("Empty"));
  EXPECT_EQ(price->Value(), 12.125);
  EXPECT_EQ(price->Properties()->DecimalPlaces(), 3);
  EXPECT_TRUE(empty->EditValue().IsNull());
  EXPECT_EQ(empty->GetDisplayText(), "-");

  auto* repository = New<TcxEditRepository>(form);
  auto* item = static_cast<TcxEditRepositoryCurrencyItem*>(
      repository->CreateItem(TcxEditRepositoryCurrencyItem::Class()));
  item->SetProperties(price->Properties());
  item->Properties()->SetNullstring("none");
  edit->SetRepositoryItem(item);
  EXPECT_EQ(After("1.234<tab>"), "$1.23");

  const auto list = MakeOwned<TcxInplaceEditList>(form);
  auto* cell = static_cast<TcxCurrencyEdit*>(list->GetEditFor(item->Properties()));
  cell->SetParent(form);
  cell->SetBounds(160, 20, 80, 18);
  cell->SetEditValue(Variant::Null());
  TcxCustomEditData* data = nullptr;
  cell->Activate(data);
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_TRUE(cell->EditValue().IsNull());
  cell->ActivateByKey('4', data);
  Press("2");
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_EQ(cell->EditValue(), Variant(42.0));
  TcxCustomEditProperties* column = item->Properties();
  EXPECT_EQ(column->GetDisplayText(cell->EditValue()), "$42.00");
  EXPECT_EQ(column->GetDisplayText(Variant::Null()), "none");
}

TEST_F(CurrencyEditTest, HandlersMayDoAnything) {
  TryHandlers({"12345<tab>"}, 3.0);
}

}  // namespace
