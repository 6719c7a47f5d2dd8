#include "Clipboard.h"
#include "EditorsTest.h"
#include "Exception.h"
#include "FormatSettings.h"
#include "TcxButtonEdit.h"
#include "TcxEditButtons.h"
#include "TcxMaskEdit.h"
#include "TcxMaskEditCustomMode.h"

namespace {

// Texts have a "|" for the caret, or two around the selection.
class MaskEditTest : public EditorsTest {
 protected:
  void SetUp() override {
    EditorsTest::SetUp();
    FormatSettings().TimeSeparator = ':';
    form = MakeForm(300, 200);
    edit = Add<TcxMaskEdit>(20);
    next = Add<TcxMaskEdit>(60);
  }
  template <class T>
  T* Add(int top) {
    T* control = New<T>(form);
    control->SetBounds(20, top, 150, 24);
    control->SetParent(form);
    return control;
  }
  void SetMask(TcxEditMaskKind kind, const std::string& mask) {
    edit->Properties()->Updating([&] {
      edit->Properties()->SetMaskKind(kind);
      edit->Properties()->SetEditMask(mask);
    });
    edit->SetFocus();
    Press("<home>");
  }
  std::string Shown() {
    std::string text = edit->GetDisplayText();
    text.insert(edit->SelStart() + edit->SelLength(), "|");
    if (edit->SelLength() > 0) text.insert(edit->SelStart(), "|");
    return text;
  }
  std::string After(std::string_view keys) {
    Press(keys);
    return Shown();
  }

  TForm* form = nullptr;
  TcxMaskEdit* edit = nullptr;
  TcxMaskEdit* next = nullptr;
};

TEST_F(MaskEditTest, SettingsReplaceAMaskByALength) {
  next->Properties()->SetMaxLength(5);
  SetMask(emkStandard, "00:00");
  edit->SetProperties(next->Properties());
  EXPECT_EQ(edit->Properties()->EditMask(), "");
  EXPECT_EQ(edit->Properties()->MaxLength(), 5);
}

// A phone number gets its brackets as somebody comes.
TEST_F(MaskEditTest, WhoComesByTabReplacesTheWhole) {
  SetMask(emkStandard, "(999) 999-9999;0;_");
  edit->SetEditValue("1234567890");
  next->SetFocus();
  Press("<+tab><del>");
  EXPECT_EQ(edit->Text(), "");
}

TEST_F(MaskEditTest, StandardMaskOverwritesItsPlaces) {
  SetMask(emkStandard, "00:00");
  EXPECT_EQ(Shown(), "|_|_:__");
  EXPECT_EQ(After("12"), "12:|_|_");
  EXPECT_EQ(After("x34"), "12:34|");
  EXPECT_EQ(After("<back>"), "12:3|_|");
  EXPECT_EQ(After("<back>"), "12:|_|_");
  EXPECT_EQ(After("<back>"), "1|_|:__");
  EXPECT_EQ(After("<right>"), "1_:|_|_");
  EXPECT_EQ(After("<left><left>5"), "5|_|:__");
  EXPECT_EQ(After("<home><+end><del>"), "|_|_:__");
  EXPECT_EQ(After("1234<^back>"), "12:|_|_");
  EXPECT_EQ(After("<^back>"), "|_|_:__");
  EXPECT_EQ(After("<^z>"), "|12|:__");
  SetMask(emkStandard, "CCCC-CCCC");
  EXPECT_EQ(After(Tr("Fuß1Maß2<^back>")), Tr("Fuß1-|_|___"));
}

TEST_F(MaskEditTest, ABlankLeadsOverPlacesThatMayStayEmptyAndIsPassedOverElsewhere) {
  const struct {
    const char* mask;
    const char* typed;
    const char* shown;
  } cases[] = {{R"(\(99999\) 999999)", "0221 123456", "(0221_) 123456|"},
               {R"(\(99999\) 999999)", "02211 123456", "(02211) 123456|"},
               {"9999999999999999", "1234 5678 9012 3456", "1234567890123456|"},
               {"99/99/99", " 12/31/21", "12/31/21|"},
               {"99/99/99", "1 / 2 / 21", "1_/2_/21|"},
               {"9999999999999999;1; ", "1234 5678 9012 3456", "1234567890123456|"},
               {"99/99/99;1; ", " 12 31 21", "12/31/21|"},
               {"00:00", "1 2", "12:|_|_"}};
  for (const auto& c : cases)
    for (const bool isPasted : {false, true}) {
      SetMask(emkStandard, c.mask);
      SetClipboardText(c.typed);
      EXPECT_EQ(After(std::string("<^a><del>") + (isPasted ? "<^v>" : c.typed)), c.shown)
          << c.mask << " " << c.typed;
    }
}

TEST_F(MaskEditTest, CodeEmptiesItWhoeverHasTheKeyboard) {
  SetMask(emkStandard, "000-000");
  for (const bool isFocused : {true, false}) {
    edit->SetText("123-456");
    if (!isFocused) edit->SetVisible(false);
    edit->SetText("");
    EXPECT_EQ(edit->EditValue(), Variant(""));
  }
}

// Two that show the same number never came to an end.
TEST_F(MaskEditTest, TheDigitsThatItHasAreNoOtherText) {
  static int told;
  told = 0;
  edit->Properties()->OnEditValueChanged = {edit, [](TObject*, TObject*) { ++told; }};
  for (const char* mask : {"000-0000", "000-0000;0;_"}) {
    SetMask(emkStandard, mask);
    for (const char* text : {"12", "12", "1234567", "1234567", "123-4567", "1234567"})
      edit->SetText(text);
    Press("<enter>");
    edit->SetText("1234567");
    EXPECT_EQ(std::exchange(told, 0), 2) << mask;
    edit->SetText("");
    told = 0;
  }
}

// A shorter number kept the last digits of the former record.
TEST_F(MaskEditTest, ARecordThatComesWhileHeIsAwayIsTypedOver) {
  SetMask(emkStandard, "99999");
  Press("12345");
  MakeForm(100, 50)->SetFocus();
  edit->SetText("54321");
  form->SetFocus();
  EXPECT_EQ(After("678"), "678|_|_");
  edit->SetEnabled(false);
  edit->SetText("54321");
  edit->SetEnabled(true);
  edit->SetFocus();
  EXPECT_EQ(After("678"), "678|_|_");
}

TEST_F(MaskEditTest, WhereNothingIsEnteredThereIsNoText) {
  edit->Properties()->IgnoreMaskBlank = true;
  for (const char* mask : {"000-000", "000-000;0;_"}) {
    SetMask(emkStandard, mask);
    EXPECT_EQ(edit->Text(), "");
    Press("1<back>");
    EXPECT_EQ(edit->Text(), "");
    Press("123456<tab>");
    EXPECT_NE(edit->Text(), "");
    edit->SetFocus();
    Press("<^a><del><tab>");
    EXPECT_EQ(edit->Text(), "");
    EXPECT_EQ(edit->EditValue(), Variant(""));
  }
}

TEST_F(MaskEditTest, LettersTakeTheCaseOfTheSettings) {
  edit->Properties()->SetCharCase(ecUpperCase);
  SetMask(emkStandard, "LL-aa");
  EXPECT_EQ(After("ab-c1"), "AB-C1|");
  SetMask(emkRegExpr, R"(\w+)");
  EXPECT_EQ(After("<^a>ab"), "AB|");
}

TEST_F(MaskEditTest, UndoBringsBackNoTextOfAnotherMask) {
  SetMask(emkRegExpr, "x*");
  EXPECT_EQ(After("x<back>"), "|");
  SetMask(emkRegExpr, R"(\d*)");
  EXPECT_EQ(After("<^z>"), "|");
}

TEST_F(MaskEditTest, RegularExpressionRefusesAndCuts) {
  SetMask(emkRegExpr, R"(\d{3})");
  EXPECT_EQ(After("1x23"), "123|");
  EXPECT_EQ(After("<left><left>5"), "15|");
  edit->Properties()->SetEditMask(R"(\d+)");
  EXPECT_EQ(After("<left>23"), "123|5");
  EXPECT_EQ(After("<+left><+left><del>"), "1|5");
  EXPECT_EQ(After("<^z>"), "1|23|5");
}

TEST_F(MaskEditTest, ExtendedExpressionWritesSeparators) {
  SetMask(emkRegExprEx, R"(\d\d:\d\d)");
  EXPECT_EQ(After("12"), "12:|");
  EXPECT_EQ(After("<back>"), "1|");
  EXPECT_EQ(After("23"), "12:3|");
  EXPECT_EQ(After("<left><left>"), "1|2:3");
  EXPECT_EQ(After("<right>"), "12:|3");
}

TEST_F(MaskEditTest, ValueHasLiteralsOnlyWhenTheMaskKeepsThem) {
  SetMask(emkStandard, "00:00;0");
  Press("1234");
  next->SetFocus();
  EXPECT_EQ(edit->EditValue().ToText(), "1234");
  EXPECT_EQ(edit->GetDisplayText(), "1234");
  EXPECT_EQ(edit->Text(), "1234");
  edit->Properties()->SetAlwaysShowBlanksAndLiterals(true);
  EXPECT_EQ(edit->GetDisplayText(), "12:34");
  EXPECT_EQ(edit->EditValue().ToText(), "1234");
  edit->SetText("5678");
  EXPECT_EQ(edit->GetDisplayText(), "56:78");
}

TEST_F(MaskEditTest, AnEmptyValueShowsItsMaskOnlyWhileItIsEdited) {
  SetMask(emkStandard, "00/00");
  edit->Properties()->IgnoreMaskBlank = true;
  for (int visit = 0; visit < 2; ++visit) {
    edit->SetFocus();
    EXPECT_EQ(edit->GetDisplayText(), "__/__");
    next->SetFocus();
    EXPECT_EQ(edit->GetDisplayText(), "");
    // So does a cell.
    Variant value = edit->EditValue();
    EXPECT_EQ(edit->Properties()->GetDisplayText(value, false, true), "");
  }
}

TEST_F(MaskEditTest, TakesLettersAlsoWhereTheHandlerOfItsEntryRaises) {
  SetMask(emkStandard, "00:00");
  next->SetFocus();
  edit->OnEnter = {form, [](TObject*, TObject*) { throw Exception("No connection"); }};
  expectErrors = true;
  Press("<+tab>1234");
  EXPECT_EQ(errors, std::vector<std::string>{"No connection"});
  EXPECT_EQ(edit->Text(), "12:34");
}

TEST_F(MaskEditTest, AClickBehindAnEmptyFieldStartsAtItsFirstPlace) {
  SetMask(emkStandard, "!(00) 00");
  next->SetFocus();
  edit->Properties()->SetAutoSelect(false);
  ClickAt(edit, 140, 12);
  EXPECT_EQ(Shown(), "(|_|_) __");
  EXPECT_EQ(After("12"), "(12) |_|_");
  display().Advance(1000);
  ClickAt(edit, 140, 12);
  EXPECT_EQ(Shown(), "(12) __|");
}

TEST_F(MaskEditTest, AClickAmongBlanksStartsAtTheFirstPlace) {
  SetMask(emkStandard, "(999) 999-9999");
  next->SetFocus();
  ClickAt(edit, 50, 12);
  EXPECT_EQ(After("1234567890"), "(123) 456-7890|");
  display().Advance(1000);
  ClickAt(edit, 50, 12);
  EXPECT_GT(edit->SelStart(), 5);
  Press("<^a><del>");
  display().Advance(1000);
  ClickAt(edit, 50, 12);
  EXPECT_EQ(Shown(), "(|_|__) ___-____");
  edit->SetSelStart(6);
  EXPECT_EQ(Shown(), "(___) |_|__-____");  // the program means it
}

TEST_F(MaskEditTest, ARefusedKeyChangesNothing) {
  SetMask(emkStandard, "00:00");
  Press("x<back><tab>");
  EXPECT_TRUE(next->Focused());
}

TEST_F(MaskEditTest, AnUnfinishedTextKeepsTheFocus) {
  SetMask(emkStandard, "00:00");
  Press("1");
  expectErrors = true;
  Press("<tab>");
  EXPECT_EQ(errors, std::vector<std::string>{"The edit value is invalid"});
  EXPECT_TRUE(edit->Focused());
  Press("1234<tab>");  // over the whole text
  EXPECT_TRUE(next->Focused());

  edit->Properties()->IgnoreMaskBlank = true;
  EXPECT_TRUE(edit->Mode()->IsTextValid("__:__"));
  EXPECT_TRUE(edit->Mode()->IsTextValid(""));  // a program has cleared the field
  EXPECT_FALSE(edit->Mode()->IsTextValid("1_:__"));
}

TEST_F(MaskEditTest, PastesIntoItsPlaces) {
  SetMask(emkStandard, "00:00");
  SetClipboardText("\r\n12:3");
  EXPECT_EQ(After("<^v>"), "12:3|_|");
  EXPECT_EQ(After("<home><+end><^x>"), "|_|_:__");
  EXPECT_EQ(GetClipboardText(), "12:3_");
}

TEST_F(MaskEditTest, PastedTextsAreTyped) {
  struct Case {
    TcxEditMaskKind kind;
    const char* mask;
    const char* before;  // typed into the empty field
    const char* pasted;  // at its start
    const char* after;
  };
  for (const Case& c : {
           Case{emkStandard, "00/00/0000", "12312024", "0102", "01/02/|2|024"},
           Case{emkStandard, "00/00/0000", "12312024", "01/02", "01/02/|2|024"},
           Case{emkStandard, "00:00", "1234", "abc", "|1|2:34"},
           Case{emkStandard, "00:00", "1234", "5", "5|2|:34"},
           Case{emkStandard, "90:00", "", "1:30", "1_:30|"},
           Case{emkStandard, "00:00", "", "1_:30", "1_:30|"},
           Case{emkStandard, "(000) 000", "", "(123) 456", "(123) 456|"},
           Case{emkStandard, ">LL-00", "", "ab-12", "AB-12|"},
           Case{emkRegExpr, R"(\d{3})", "", "1x23", "123|"},
           Case{emkRegExpr, R"(\d+)", "99", "12\r\n3", "12|99"},
           Case{emkRegExprEx, R"(\d\d:\d\d)", "", "12:34", "12:34|"},
           Case{emkRegExprEx, R"('+7 '\d+)", "", "+7 123", "+7 123|"},
       }) {
    SCOPED_TRACE(std::string(c.mask) + " " + c.pasted);
    edit->SetEditValue("");
    SetMask(c.kind, c.mask);
    Press("<^a><del><home>");
    Press(c.before);
    const std::string before = After("<home>");
    SetClipboardText(c.pasted);
    EXPECT_EQ(After("<^v>"), c.after);
    if (Shown() != before) EXPECT_EQ(After("<^z><home>"), before);
  }
}

TEST_F(MaskEditTest, ARefusedPasteChangesNothing) {
  SetMask(emkStandard, "00:00");
  SetClipboardText("abc");
  Press("<^v><tab>");
  EXPECT_TRUE(next->Focused());
}

// The next record may have the same.
TEST_F(MaskEditTest, WhatIsSetAfterEnterIsTypedOver) {
  SetMask(emkStandard, "00:00");
  Press("1234<enter>");
  edit->SetText("12:34");
  EXPECT_EQ(After("5"), "5|_|:__");
}

// By code, where nobody edits.
TEST_F(MaskEditTest, PastesAndClearsWithoutTheFocus) {
  SetMask(emkStandard, "00:00;0");
  Press("1234");
  next->SetFocus();
  EXPECT_EQ(edit->GetDisplayText(), "1234");
  SetClipboardText("5678");
  edit->PasteFromClipboard();
  EXPECT_EQ(edit->EditValue().ToText(), "5678");
  EXPECT_EQ(edit->GetDisplayText(), "5678");
  edit->Properties()->SetAlwaysShowBlanksAndLiterals(true);
  edit->SetSelection(3, 2);
  edit->ClearSelection();
  EXPECT_EQ(edit->GetDisplayText(), "56:__");
}

TEST_F(MaskEditTest, FollowsItsProperties) {
  TcxMaskEditProperties* properties = edit->Properties();
  properties->SetMaxLength(10);
  properties->SetEditMask("00");
  EXPECT_EQ(properties->MaxLength(), 0);
  properties->SetMaxLength(5);
  EXPECT_EQ(properties->MaxLength(), 0);

  properties->SetMaskKind(emkRegExpr);
  EXPECT_EQ(properties->EditMask(), "");
  properties->SetEditMask(R"(\d+)");
  properties->SetMaskKind(emkRegExprEx);
  EXPECT_EQ(properties->EditMask(), R"(\d+)");
  try {
    properties->SetEditMask("(a");
    FAIL();
  } catch (const EcxMaskEditError& error) {
    EXPECT_EQ(error.Message(), "Regular expression errors:\r\nMissing ')'");
  }
  EXPECT_EQ(properties->EditMask(), R"(\d+)");

  properties->SetCharCase(ecUpperCase);
  properties->SetCaseInsensitive(false);
  EXPECT_TRUE(properties->CaseInsensitive());
}

class TListener : public TObject {
  CLASS(TListener, TObject)
 public:
  std::string heard;
  void AfterKey(TObject*, std::uint16_t& key, TShiftState) { heard += std::to_string(key) + ' '; }
  void Button(TObject* sender, int index) {
    heard += std::to_string(index) + As<TcxButtonEdit>(sender)->EditValue().ToText() + ' ';
  }
};

TEST_F(MaskEditTest, HandsOnWhatItHasNoUseFor) {
  const auto listener = MakeOwned<TListener>();
  SetMask(emkStandard, "00:00");
  edit->OnAfterKeyDown = TKeyEvent::Of<&TListener::AfterKey>(listener.get());
  Press("<down><left><right>");
  EXPECT_EQ(listener->heard, "40 37 ");
}

TEST_F(MaskEditTest, BlankMaskIsNone) {
  SetMask(emkStandard, "00:00");
  EXPECT_EQ(edit->Properties()->GetEmptyMaskText(), "  :  ");
  SetMask(emkStandard, "   ");
  EXPECT_EQ(edit->Properties()->GetEmptyMaskText(), "");
  EXPECT_EQ(After("ab"), "ab|");
}

TEST_F(MaskEditTest, ButtonEditHasAnEllipsis) {
  const auto listener = MakeOwned<TListener>();
  auto* button = Add<TcxButtonEdit>(100);
  TcxButtonEditProperties* properties = button->Properties();
  properties->OnButtonClick = TcxEditButtonClickEvent::Of<&TListener::Button>(listener.get());
  button->SetFocus();
  Press("ab<^enter>");
  ClickAt(button, 140, 12);
  EXPECT_EQ(listener->heard, "0ab 0ab ") << "by its key, then by the mouse";

  properties->SetViewStyle(vsHideCursor);
  EXPECT_EQ(properties->ViewStyle(), vsHideCursor);
  Press("c");
  EXPECT_EQ(button->GetDisplayText(), "ab");
  properties->SetViewStyle(vsNormal);
  Press("<end>c");
  EXPECT_EQ(button->GetDisplayText(), "abc");
}

}  // namespace
