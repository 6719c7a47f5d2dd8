#include "Clipboard.h"
#include "EditMessages.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "SystemMetrics.h"
#include "TButton.h"
#include "TEditDiary.h"
#include "TStrings.h"
#include "TcxInplaceEditList.h"
#include "TcxMemo.h"
#include "TcxTextEdit.h"

namespace {

class TKeyListener : public TObject {
  CLASS(TKeyListener, TObject)
 public:
  std::string keys;
  void AfterKeyDown(TObject*, std::uint16_t& key, TShiftState) {
    keys += std::to_string(key) + " ";
  }
};

class MemoTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(400, 200);
    memo = Add();
    memo->SetFocus();
  }
  TcxMemo* Add() {
    auto* result = New<TcxMemo>(form);
    result->SetBounds(20, 20, 160, 90);
    result->SetParent(form);
    auto* next = New<TcxTextEdit>(form);
    next->SetBounds(20, 130, 100, 21);
    next->SetParent(form);
    return result;
  }
  std::string Value() { return memo->EditValue().IsNull() ? "" : memo->EditValue().ToText(); }

  TForm* form = nullptr;
  TcxMemo* memo = nullptr;
};

// The context menu's Delete.
TEST_F(MemoTest, WhatAMenuDeletesComesBackByUndo) {
  memo->SetText("a long text");
  memo->SetSelStart(2);
  memo->SetSelLength(5);
  memo->ClearByUserCommand();
  EXPECT_EQ(memo->Text(), "a text");
  Press("<^z>");
  EXPECT_EQ(memo->Text(), "a long text");
  EXPECT_LE(memo->SelLength(), 5);  // the next letter must not replace it all
  Press("er ");
  EXPECT_EQ(memo->Text(), "a long er text");
}

// Who compares it with the text lights "Save" by that.
TEST_F(MemoTest, OnChangeHasTheFormerValueAlsoAfterANewLine) {
  memo->Properties()->OnChange = {memo, [](TObject* object, TObject*) {
                                    EXPECT_EQ(static_cast<TcxMemo*>(object)->EditValue().ToText(),
                                              "");
                                  }};
  Press("one<enter>");
  EXPECT_EQ(memo->Text(), "one\r\n");
}

TEST_F(MemoTest, LinesAreTypedAndBecomeTheValue) {
  // Enter ends nothing here, also where a handler hears it.
  const auto listener = MakeOwned<TKeyListener>();
  memo->OnKeyDown = TKeyEvent::Of<&TKeyListener::AfterKeyDown>(listener.get());
  Press("one<enter>two<up><end>!<down><home>+");
  EXPECT_EQ(memo->Lines()->Count(), 2);
  EXPECT_EQ(Value(), "");
  Press("<tab>");
  EXPECT_FALSE(memo->Focused());
  EXPECT_EQ(Value(), "one!\r\n+two");
  memo->SetFocus();
  Press("<^a>x<esc>");
  EXPECT_EQ(memo->GetDisplayText(), "one!\r\n+two");

  memo->Properties()->SetWantTabs(true);
  Press("<^home><tab>a");
  EXPECT_EQ(memo->GetDisplayText(), "\taone!\r\n+two");
  memo->Properties()->SetWantReturns(false);
  Press("<enter>");
  EXPECT_EQ(memo->Lines()->Count(), 2);
  memo->Properties()->SetReadOnly(true);
  Press("b<enter><del>");
  EXPECT_EQ(memo->GetDisplayText(), "\taone!\r\n+two");
  Press("<tab>");
  EXPECT_FALSE(memo->Focused());
}

TEST_F(MemoTest, WhatTheProgramDoesToTheLinesIsTheValue) {
  memo->Lines()->Add("one");
  EXPECT_EQ(Value(), "one\r\n");
  memo->Lines()->SetText("a\r\nb");
  EXPECT_EQ(Value(), "a\r\nb");
  EXPECT_FALSE(memo->EditModified());
  memo->SetText("c");
  EXPECT_EQ(Value(), "c");
  memo->SelectAllText();
  memo->InnerMemo()->SetSelText("d\n\re\r\nf");
  EXPECT_EQ(Value(), "d\r\n\r\ne\r\nf");
  memo->Properties()->SetMaxLength(6);
  memo->SetEditValue("12345");
  memo->SetSelection(2, 1);
  SetClipboardText("abcdef");
  Press("<^v>");
  EXPECT_EQ(memo->GetDisplayText(), "12ab45");
}

TEST_F(MemoTest, UndoBringsBackWhatEscHasTaken) {
  memo->SetEditValue("old");
  Press("<^end> and new<enter>lines");
  Press("<esc>");
  EXPECT_EQ(memo->GetDisplayText(), "old");
  Press("<^z>");
  EXPECT_EQ(memo->GetDisplayText(), "old and new\r\nlines");
  Press("<tab>");
  EXPECT_EQ(Value(), "old and new\r\nlines");
}

// The next letter took the place of all that stood there.
TEST_F(MemoTest, WhatIsRefusedOrTakenBackIsNotTypedOver) {
  memo->OwnProperties()->OnValidate = {
      memo, [](TObject*, TObject*, Variant& text, std::string&, bool& isWrong) {
        isWrong = !text.ToText().ends_with('.');
      }};
  expectErrors = true;
  Press("one<enter>two<tab>.<tab>");
  EXPECT_EQ(Value(), "one\r\ntwo.");
  memo->SetFocus();
  Press("<^end>x<esc><^end><back>!.<tab>");
  EXPECT_EQ(Value(), "one\r\ntwo!.");
  memo->SetFocus();
  Press("x<esc>y");
  EXPECT_EQ(memo->GetDisplayText().size(), Value().size() + 1);
}

TEST_F(MemoTest, ALogGoesOnWhileItHasTheFocus) {
  memo->Properties()->SetReadOnly(true);
  memo->SetFocus();
  memo->Lines()->Add("one");
  memo->Lines()->Add("two");
  EXPECT_EQ(memo->GetDisplayText(), "one\r\ntwo\r\n");
  EXPECT_EQ(Value(), "one\r\ntwo\r\n");
}

TEST_F(MemoTest, ItsScrollBarGoesAlongWithTheSelection) {
  memo->Properties()->SetScrollBars(ssVertical);
  std::string lines;
  for (int i = 0; i < 50; ++i) lines += "line\r\n";
  memo->SetEditValue(lines);
  memo->SetSelStart(static_cast<int>(lines.size()));
  EXPECT_GT(memo->InnerMemo()->VScrollBar()->Position(), 40);
  memo->SetSelStart(0);
  EXPECT_EQ(memo->InnerMemo()->VScrollBar()->Position(), 0);
}

TEST_F(MemoTest, LinesThatComeBeforeItsWindowStay) {
  auto* log = New<TcxMemo>(form);
  log->Lines()->Add("one");
  log->Lines()->Add("two");
  log->SetParent(form);
  EXPECT_EQ(log->GetDisplayText(), "one\r\ntwo\r\n");
  EXPECT_EQ(log->EditValue().ToText(), "one\r\ntwo\r\n");
}

TEST_F(MemoTest, TheValueIsWhatTheProgramHasWritten) {
  auto* log = New<TcxMemo>(form);
  log->SetParent(form);
  const auto diary = MakeOwned<TEditDiary>();
  log->Properties()->OnEditValueChanged = TNotifyEvent::Of<&TEditDiary::Click>(diary.get());
  log->Lines()->Add("one");
  log->Lines()->Add("two");
  EXPECT_EQ(diary->Taken(), "click click ");
  EXPECT_EQ(log->EditValue().ToText(), "one\r\ntwo\r\n");
  log->Lines()->Delete(0);
  log->SetEditValue("two\r\n");  // as it is
  EXPECT_EQ(diary->Taken(), "click ");
  log->Lines()->Add("three");
  log->SetText("two\r\n");
  EXPECT_EQ(diary->Taken(), "click click ");
  // Esc takes back what is typed behind it, and no more.
  log->Lines()->Add("three");
  log->SetFocus();
  Press("<^end>x<esc>");
  EXPECT_EQ(log->EditValue().ToText(), "two\r\nthree\r\n");
  EXPECT_EQ(log->GetDisplayText(), "two\r\nthree\r\n");
}

TEST_F(MemoTest, ItsScrollBarGoesAlongWithUndo) {
  memo->Properties()->SetScrollBars(ssVertical);
  std::string lines;
  for (int i = 0; i < 50; ++i) lines += "line\r\n";
  memo->SetEditValue(lines);
  memo->SetFocus();
  Press("<^end><^a><del>");
  EXPECT_FALSE(memo->InnerMemo()->VScrollBar()->Visible());
  Press("<^z>");
  EXPECT_TRUE(memo->InnerMemo()->VScrollBar()->Visible());
  EXPECT_EQ(memo->InnerMemo()->VScrollBar()->Position(),
            memo->InnerMemo()->Perform(EM_GETFIRSTVISIBLELINE));
}

TEST_F(MemoTest, SettingsKeepTheText) {
  memo->SetEditValue("a\r\nb\r\nc");
  memo->Properties()->SetScrollBars(ssBoth);
  memo->Properties()->SetWordWrap(false);
  EXPECT_EQ(memo->GetDisplayText(), "a\r\nb\r\nc");
  memo->Properties()->SetVisibleLineCount(3);
  const int three = memo->Height();
  memo->Properties()->SetVisibleLineCount(6);
  EXPECT_GT(memo->Height(), three + 20);
  // A bar below them hides none.
  const int six = memo->Height();
  memo->Properties()->SetScrollBars(ssVertical);
  EXPECT_EQ(memo->Height(), six - GetSystemMetrics(SM_CYHSCROLL));
}

TEST_F(MemoTest, TheFormGetsEsc) {
  auto* cancel = New<TButton>(form);
  cancel->SetParent(form);
  cancel->SetCancel(true);
  const auto diary = MakeOwned<TEditDiary>();
  cancel->OnClick = TNotifyEvent::Of<&TEditDiary::Click>(diary.get());
  Press("<esc>");
  EXPECT_EQ(diary->Taken(), "click ");
}

TEST_F(MemoTest, CellsAreMeasuredByTheirLines) {
  const auto properties = MakeOwned<TcxMemoProperties>();
  const auto height = [&](const char* text, int width) {
    return properties
        ->GetEditSize(memo->GetActiveCanvas(), memo->Style(), true, text, {.Width = width})
        .cy;
  };
  const int one = height("a", -1);
  const int line = height("a\r\nb", -1) - one;
  EXPECT_GT(line, 8);
  EXPECT_EQ(height("a\r\nb\r\n", -1), one + 2 * line);
  EXPECT_EQ(height("", -1), one);
  EXPECT_GT(height("several words that wrap", 60), one + line);
  properties->SetVisibleLineCount(3);
  EXPECT_EQ(height("a", -1), one + 2 * line);
}

TEST_F(MemoTest, EditsCells) {
  TcxCustomEditProperties* settings = memo->Properties();
  EXPECT_EQ(settings->GetDisplayText("first\r\nsecond"), "first");
  EXPECT_EQ(settings->GetDisplayText("first\r\nsecond", true), "first\r\nsecond");
  EXPECT_EQ(settings->GetDisplayText(std::string(300, 'x')).size(), 250u);

  const auto list = MakeOwned<TcxInplaceEditList>(form);
  const auto column = MakeOwned<TcxMemoProperties>();
  const auto listener = MakeOwned<TKeyListener>();
  auto* cell = static_cast<TcxMemo*>(list->GetEditFor(column.get()));
  cell->OnAfterKeyDown = TKeyEvent::Of<&TKeyListener::AfterKeyDown>(listener.get());
  cell->SetParent(form);
  cell->SetBounds(200, 20, 150, 60);
  TcxCustomEditData* data = nullptr;
  cell->ActivateByKey('1', data);
  Press("<enter>2<up><up><down><down>");
  EXPECT_EQ(listener->keys, "50 ");  // the 2: no arrow, no Enter
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_EQ(cell->EditValue().ToText(), "1\r\n2");
}

TEST_F(MemoTest, HandlersMayDoAnything) {
  expectErrors = true;
  const auto diary = MakeOwned<TEditDiary>();
  for (const std::string name : {"editing", "change", "value"})
    for (const std::string act : {"free", "form", "raise", "set"}) {
      SCOPED_TRACE(name + " " + act);
      form = MakeForm(300, 200);
      memo = Add();
      memo->SetFocus();
      diary->Follow(memo);
      diary->TryHandler(
          name, act, memo, [&] { memo->SetEditValue("5"); }, [&] { Press("a<enter><tab>"); });
    }
}

TEST_F(MemoTest, MayGoWhileTheProgramSetsItsLines) {
  const auto diary = MakeOwned<TEditDiary>();
  diary->Follow(memo);
  diary->then = [&](const std::string&) { Free(memo); };
  const ObjectLink alive(memo);
  SendMessage(memo->InnerControl()->Handle(), WM_SETTEXT, 0, reinterpret_cast<LPARAM>("new"));
  EXPECT_FALSE(alive);
}

TEST_F(MemoTest, StoredFormsKeepIt) {
  auto* page = New<TForm>(nullptr);
  ReadForm(R"(Page: TForm {
  Visible = True
  Notes: TcxMemo { Lines.Strings = ( "one" "two" )  Properties.Alignment = taRightJustify  Properties.ScrollBars = ssVertical }
})",
           page);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(page), copy);
  for (TForm* each : {page, copy}) {
    memo = static_cast<TcxMemo*>(each->FindComponent("Notes"));
    EXPECT_EQ(memo->Lines()->Count(), 2);
    EXPECT_EQ(memo->Properties()->HorzAlignment(), taRightJustify);
    EXPECT_EQ(Value().substr(0, 8), "one\r\ntwo");
  }
}

}  // namespace
