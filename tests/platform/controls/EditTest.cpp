#include "Clipboard.h"
#include "ControlsTest.h"
#include "EditMessages.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "ScrollBars.h"
#include "TButton.h"
#include "TComboBox.h"
#include "TFont.h"
#include "TMemo.h"
#include "TPanel.h"
#include "TStrings.h"
#include "Text.h"
#include "WindowPainting.h"

namespace {

class ChangeCounter : public TObject {
  CLASS(ChangeCounter, TObject)
 public:
  int count = 0;
  void Count(TObject*) { ++count; }
};

class EditTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(400, 300);
    counter = MakeOwned<ChangeCounter>();
  }

  template <class T>
  T* Make(const std::string& text, const TRect& bounds) {
    auto* edit = New<T>(form);
    edit->SetBoundsRect(bounds);
    edit->SetParent(form);
    edit->SetText(text);
    edit->OnChange = TNotifyEvent::Of<&ChangeCounter::Count>(counter.get());
    edit->SetFocus();
    edit->SetSelStart(0);
    return edit;
  }
  TEdit* MakeEdit(const std::string& text) { return Make<TEdit>(text, {10, 10, 160, 31}); }
  TMemo* MakeMemo(const std::string& text) { return Make<TMemo>(text, {10, 40, 210, 140}); }

  // The text with the selection in brackets, or the caret as a bar.
  static std::string Show(TCustomEdit* edit) {
    std::string text = edit->Text();
    const int start = edit->SelStart();
    const int length = edit->SelLength();
    if (length == 0) return text.insert(static_cast<std::size_t>(start), "|");
    text.insert(static_cast<std::size_t>(start + length), "]");
    return text.insert(static_cast<std::size_t>(start), "[");
  }

  TPoint PlaceOf(TCustomEdit* edit, int position) {
    const LRESULT at = edit->Perform(EM_POSFROMCHAR, static_cast<WPARAM>(position));
    TPoint point = ParamToPoint(at);
    return edit->ClientToScreen({point.X + 1, point.Y + 5});
  }

  TForm* form = nullptr;
  Owned<ChangeCounter> counter;
};

TEST_F(EditTest, KeysEditASingleLine) {
  const struct {
    const char* keys;
    const char* result;
  } cases[] = {
      {"ab", "ab|one two, three"},
      {"<right><right><back>X<del>", "oX| two, three"},
      {"<^right>", "one |two, three"},
      {"<^right><^right><^right><^left>", "one two|, three"},
      {"<+end>", "[one two, three]"},
      {"<+end><left>", "|one two, three"},
      {"<+end><right>", "one two, three|"},
      {"<end><+left><+left>x", "one two, thrx|"},
      {"<^A><del>", "|"},
      {"<^del>", "|two, three"},
      {"<end><^back>", "one two, |"},
      {"<^+right><^X><end><^V>", "two, threeone |"},
      {"<^+right><+del><end><+ins>", "two, threeone |"},
      {"<^+right><^ins><end><^V>", "one two, threeone |"},
      {"<up><down>", "|one two, three"},
  };
  for (const auto& c : cases) {
    TEdit* edit = MakeEdit("one two, three");
    Press(c.keys);
    EXPECT_EQ(Show(edit), c.result) << c.keys;
    Free(edit);
  }
  TEdit* edit = MakeEdit(Tr("Großes Haus").c_str());
  Press("<^+right><del>");
  EXPECT_EQ(Show(edit), "|Haus") << "a letter without capital";
}

// Ctrl+H and its like mean commands, which may be grey.
TEST_F(EditTest, LettersWithCtrlChangeNoText) {
  TMemo* memo = MakeMemo("abc");
  Press("<^end><^h><^i><^j><^m>");
  EXPECT_EQ(Show(memo), "abc|");
  Press("<back><^enter>d<enter>e");
  EXPECT_EQ(memo->Text(), "ab\r\nd\r\ne");
}

TEST_F(EditTest, ADoubleClickSelectsAWordOrANumber) {
  const struct {
    const char* text;
    int place;
    const char* selected;
  } cases[] = {
      {"for $1,233.25 only", 6, "1,233.25"},
      {"33.25", 4, "33.25"},
      {"12,5", 2, "12,5"},
      {"29.12.2026", 4, "12"},
      {"9.", 0, "9"},
      {"v2.5b", 1, "v2"},
      {"one, two", 6, "two"},
      {"12/31/2026", 3, "31"},
      {"Hot Bird 13E", 11, "13E"},
      {"v2.5b", 3, "5b"},
  };
  for (const auto& c : cases) {
    TEdit* edit = MakeEdit(c.text);
    display().DoubleClick(PlaceOf(edit, c.place));
    Application()->ProcessMessages();
    EXPECT_EQ(edit->SelText(), c.selected) << c.text;
    Free(edit);
  }
}

TEST_F(EditTest, ALargeFontShowsWholeWhateverComesFirst) {
  for (const bool parentFirst : {true, false})
    for (const bool fontFirst : {true, false}) {
      auto* edit = New<TEdit>(form);
      if (parentFirst) edit->SetParent(form);
      if (fontFirst) edit->Font()->SetHeight(-24);
      edit->SetBounds(10, 10, 160, 21);
      if (!fontFirst) edit->Font()->SetHeight(-24);
      edit->SetParent(form);
      EXPECT_GE(edit->ClientHeight(), 24) << parentFirst << fontFirst;
    }
}

TEST_F(EditTest, UndoTakesBackWhatWasTypedAndBringsItAgain) {
  TEdit* edit = MakeEdit("one");
  Press("<end>abc<back>d");
  EXPECT_EQ(edit->Text(), "oneabd");
  Press("<^Z>");
  EXPECT_EQ(edit->Text(), "one");
  Press("<^Z>");
  EXPECT_EQ(edit->Text(), "oneabd");
  edit->SetText("new");
  Press("<^Z>");
  EXPECT_EQ(edit->Text(), "new");
}

TEST_F(EditTest, UndoTakesBackTheLastStep) {
  const struct {
    const char* keys;
    const char* result;
  } cases[] = {
      {"abc<^v>", "one twoabc"},             // a paste
      {"abc<^v>d", "one twoabc"},            // and what was typed behind it
      {"abc def<^back>", "one twoabc def"},  // a deleted word
      {"abc<^back><^back>", "one "},         // the second one
      {"<home>abc<^del>", "abcone two"},     // one behind the caret
      {"a<^a>b", "one twoa"},                // a letter over a selection
      {"abc<back><back>d", "one two"},       // letters are one step
  };
  SetClipboardText("pasted");
  for (const auto& c : cases) {
    TEdit* edit = MakeEdit("one two");
    Press("<end>");
    Press(c.keys);
    const std::string typed = edit->Text();
    Press("<^z>");
    EXPECT_EQ(edit->Text(), c.result) << c.keys;
    Press("<^z>");
    EXPECT_EQ(edit->Text(), typed) << c.keys;
    Free(edit);
  }
}

// It is selected only if they had selected it, and deleted it by a key.
TEST_F(EditTest, WhoTypesOnAfterUndoKeepsWhatCameBack) {
  const struct {
    const char* keys;
    const char* result;
  } cases[] = {
      {"abc<^z><^z>d", "one twoabcd"},
      {"<^back><^z>d", "one twod"},
      {"<+home><del><^z>d", "d"},
      {"<+home>x<^z><^z><^z>d", "d"},
  };
  for (const auto& c : cases) {
    TEdit* edit = MakeEdit("one two");
    Press("<end>");
    Press(c.keys);
    EXPECT_EQ(edit->Text(), c.result) << c.keys;
    Free(edit);
  }
  for (const bool replaces : {false, true}) {
    TEdit* edit = MakeEdit("one two");
    edit->SelectAll();
    replaces ? edit->SetSelText("ONE TWO") : edit->ClearSelection();
    Press("<^z>d");
    EXPECT_EQ(edit->Text(), "one twod");
    Free(edit);
  }
}

TEST_F(EditTest, UndoLeavesWhatACommandInsertedBeforeTheLetters) {
  TMemo* memo = MakeMemo("");
  memo->SetSelText("Dear all, ");
  Press("hi<^z>");
  EXPECT_EQ(memo->Text(), "Dear all, ");
}

// One that is pasted, or that a command inserts, is a step of its own.
TEST_F(EditTest, UndoTakesBackAnInsertedLetterAlone) {
  for (const std::string inserted : {"x", "\r\n"})
    for (const bool byCommand : {false, true}) {
      TMemo* memo = MakeMemo("");
      SetClipboardText(inserted);
      Press("abc");
      byCommand ? memo->SetSelText(inserted) : Press("<^v>");
      EXPECT_EQ(memo->Text(), "abc" + inserted);
      Press("<^z>");
      EXPECT_EQ(memo->Text(), "abc");
      Free(memo);
    }
}

TEST_F(EditTest, UpAndDownKeepToTheColumnOfTheLatestPlace) {
  TMemo* memo = MakeMemo("aaaaaaaaaa\r\na\r\naaaaaaaaaa\r\naaaaaaaaaa");
  memo->SetSelStart(8);
  Press("<down><down>");
  EXPECT_EQ(memo->CaretPos(), (TPoint{8, 2}));
  // A search, a click and a change lead to another one.
  memo->SetSelStart(3);
  Press("<down><down>");
  EXPECT_EQ(memo->CaretPos(), (TPoint{3, 2}));
  ClickAt(PlaceOf(memo, 5));
  Press("<down><down>");
  EXPECT_EQ(memo->CaretPos(), (TPoint{5, 2}));
  Press("<up><up>");
  memo->SetSelText("aa");
  Press("<down><down>");
  EXPECT_EQ(memo->CaretPos(), (TPoint{7, 2}));
}

TEST_F(EditTest, WhatIsSeenIsWhatIsThere) {
  std::string lines;
  for (int i = 0; i < 20; ++i) lines += "line " + std::to_string(i) + "\r\n";
  TMemo* memo = MakeMemo(lines + "a long last line, which needs more room than there is");
  memo->SetScrollBars(ssVertical);
  for (const bool wraps : {true, false}) {
    memo->SetWordWrap(wraps);
    for (const char* keys : {"<^end><enter>", "<back>", "<home><back>", "<^back><^back>", "<^z>",
                             "<^end><up><^+end><del>", "<^end><back><back>"}) {
      Press(keys);
      const PixelImage seen = Picture(memo);
      memo->Invalidate();
      EXPECT_EQ(seen.pixels, Picture(memo).pixels) << wraps << keys;
    }
  }
}

TEST_F(EditTest, AWordInAWrappedLineIsMarkedThereAlone) {
  TMemo* memo = MakeMemo("many words of one long paragraph that wraps");
  const auto second = static_cast<int>(memo->Perform(EM_LINEINDEX, 1));
  const TRect first{0, 0, memo->ClientWidth(), memo->ScreenToClient(PlaceOf(memo, second)).Y - 6};
  const auto marks = [&] {
    const PixelImage picture = Picture(memo);
    return std::vector(picture.pixels.begin(),
                       picture.pixels.begin() + first.Bottom * picture.width);
  };
  memo->SetSelStart(second);
  const auto before = marks();
  display().Advance(1000);
  display().DoubleClick(PlaceOf(memo, second + 1));
  Application()->ProcessMessages();
  EXPECT_EQ(memo->SelStart(), second);
  EXPECT_GT(memo->SelLength(), 0);
  EXPECT_EQ(marks(), before);
}

TEST_F(EditTest, EveryChangeIsToldOnce) {
  TEdit* edit = MakeEdit("one two");
  counter->count = 0;
  const auto expect = [&](int count, const char* what) {
    EXPECT_EQ(std::exchange(counter->count, 0), count) << what;
  };
  Press("a");
  expect(1, "typing");
  Press("<left><^A><^C>");
  expect(0, "moving, copying");
  Press("<^V>");
  expect(1, "pasting over a selection");
  edit->Undo();
  expect(1, "undo");
  edit->SetText("other");
  expect(1, "setting");
  edit->SetText("other");
  expect(0, "setting the same");
  edit->SelectAll();
  edit->ClearSelection();
  expect(1, "clearing");
  edit->RecreateWnd();
  expect(0, "a new window");
}

TEST_F(EditTest, OnlyWhatFitsIsTypedAndPasted) {
  TEdit* edit = MakeEdit("abcd");
  edit->SetMaxLength(5);
  SetClipboardText("xyz");
  Press("<end><^V>");
  EXPECT_EQ(Show(edit), "abcdx|");
  Press("q<^V>");
  EXPECT_EQ(Show(edit), "abcdx|");
  EXPECT_EQ(display().Beeps(), 3);
  edit->SetText("longer than that");
  EXPECT_EQ(edit->Text(), "longer than that");
}

// Pages and documents give empty lines along with a cell: they would only delete what is selected.
TEST_F(EditTest, AFieldTakesTheFirstLineThatHasSomething) {
  TEdit* edit = MakeEdit("");
  for (const auto& [copied, pasted] :
       {std::pair{"new\nand more", "new"}, {"\n\r\nnew\n", "new"}, {"\n\n", "old"}}) {
    edit->SetText("old");
    SetClipboardText(copied);
    Press("<^A><^V>");
    EXPECT_EQ(edit->Text(), pasted) << copied;
  }
}

TEST_F(EditTest, PropertiesRuleWhatIsTyped) {
  TEdit* edit = MakeEdit("ab");
  edit->SetReadOnly(true);
  Press("x<del><^V>");
  EXPECT_EQ(edit->Text(), "ab");
  edit->SetReadOnly(false);
  edit->SetCharCase(ecUpperCase);
  Press("x");
  EXPECT_EQ(edit->Text(), "Xab");

  edit->SetPasswordChar('*');
  SetClipboardText("before");
  Press("<^A><^C><^X>");
  EXPECT_EQ(GetClipboardText(), "before");
  EXPECT_EQ(edit->Text(), "Xab");
  // A password tells nothing of its words.
  edit->SetText("two words");
  Press("<end><^left>");
  EXPECT_EQ(edit->SelStart(), 0);
  Press("<^del>");
  EXPECT_EQ(edit->Text(), "");
}

TEST_F(EditTest, AMemoThatOnlyShowsLeavesEnterAndTabToTheForm) {
  auto* memo = Make<TMemo>("", {10, 100, 160, 160});
  auto* button = New<TButton>(form);
  button->SetDefault(true);
  button->SetModalResult(mrOk);
  button->SetParent(form);
  memo->SetWantTabs(true);
  memo->SetFocus();
  Press("a<enter><tab>b");
  EXPECT_EQ(memo->Text(), "a\r\n\tb");
  EXPECT_EQ(form->ModalResult(), mrNone);
  memo->SetReadOnly(true);
  Press("<enter>");
  EXPECT_EQ(form->ModalResult(), mrOk);
  Press("<tab>");
  EXPECT_FALSE(memo->Focused());
}

TEST_F(EditTest, TheMouseSelectsCharactersWordsAndAll) {
  TEdit* edit = MakeEdit("one two three");
  display().MoveMouse(PlaceOf(edit, 2));
  display().PressButton();
  display().MoveMouse(PlaceOf(edit, 6));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(Show(edit), "on[e tw]o three");

  const auto press = [&](int position, int times) {
    display().Advance(1000);
    display().MoveMouse(PlaceOf(edit, position));
    for (int i = 0; i < times; ++i) {
      if (i > 0) display().ReleaseButton();
      display().PressButton();
    }
  };
  const auto release = [&] {
    display().ReleaseButton();
    Application()->ProcessMessages();
  };
  press(5, 2);
  release();
  EXPECT_EQ(Show(edit), "one [two] three");
  press(5, 3);
  release();
  EXPECT_EQ(Show(edit), "[one two three]");
  // A double click that goes on as a drag takes whole words, to either side.
  press(5, 2);
  display().MoveMouse(PlaceOf(edit, 1));
  release();
  EXPECT_EQ(Show(edit), "[one two] three");
}

// What is selected is pasted by the middle button, beside the clipboard.
TEST_F(EditTest, TheMiddleButtonPastesWhatIsSelected) {
  SetClipboardText("copied");
  TEdit* edit = MakeEdit("one two three");
  TEdit* other = Make<TEdit>("ab", {10, 100, 160, 121});
  edit->SetFocus();
  Press("<home>");
  // It is copied once it has grown.
  display().HoldKeys({.shift = true});
  display().PressKey(VK_SHIFT);
  for (int i = 0; i < 4; ++i) display().TypeKey(VK_RIGHT);
  Application()->ProcessMessages();
  EXPECT_EQ(display().SelectedText(), "");
  display().ReleaseKey(VK_SHIFT);
  display().HoldKeys({});
  Application()->ProcessMessages();
  EXPECT_EQ(display().SelectedText(), "one ");
  const auto paste = [&](TEdit* into, int position) {
    display().Click(PlaceOf(into, position), 3);
    Application()->ProcessMessages();
  };
  paste(other, 1);
  EXPECT_EQ(other->Text(), "aone b");
  EXPECT_TRUE(other->Focused());
  EXPECT_EQ(GetClipboardText(), "copied");
  // A password tells nobody, and what can't be changed takes nothing.
  other->SetPasswordChar('*');
  other->SetFocus();
  Press("<^A>");
  EXPECT_EQ(display().SelectedText(), "one ");
  // Nor does a field whose text is selected for typing over as one enters it.
  TEdit* entered = Make<TEdit>("Smith", {10, 130, 160, 151});
  other->SetFocus();
  Press("<tab>");
  EXPECT_EQ(Show(entered), "[Smith]");
  Press("jones");
  EXPECT_EQ(entered->Text(), "jones");
  EXPECT_EQ(display().SelectedText(), "one ");
  Press("<^A>");
  EXPECT_EQ(display().SelectedText(), "jones");
  edit->SetReadOnly(true);
  paste(edit, 2);
  EXPECT_EQ(edit->Text(), "one two three");
}

TEST_F(EditTest, ADragBeginsBehindATremorAndThenFollowsExactly) {
  TEdit* edit = MakeEdit("willing");
  const auto edge = [&](int place) { return PlaceOf(edit, place) - TPoint{1, 0}; };
  const TPoint middle{(edge(0).X + edge(1).X) / 2, edge(0).Y};
  const struct {
    std::vector<TPoint> way;
    const char* result;
  } cases[] = {
      {{{middle.X - 1, middle.Y}, {middle.X + 1, middle.Y}}, "|willing"},
      {{edge(1), edge(2)}, "w[i]lling"},
      {{edge(2), edge(1)}, "w[i]lling"},
      {{edge(4), edge(6)}, "will[in]g"},
      {{edge(4), edge(6), edge(5), edge(4)}, "will|ing"},
  };
  for (const auto& c : cases) {
    display().Advance(1000);
    display().MoveMouse(c.way[0]);
    display().PressButton();
    for (const TPoint& point : c.way) {
      display().MoveMouse(point);
      Application()->ProcessMessages();
    }
    display().ReleaseButton();
    Application()->ProcessMessages();
    EXPECT_EQ(Show(edit), c.result);
  }
}

TEST_F(EditTest, TheLastLineStaysBelowTheMouseWhereItIsHalfInView) {
  TMemo* memo = MakeMemo("one\r\ntwo\r\nthree\r\nfour\r\nfive\r\nsix\r\nseven\r\neight");
  for (int height = 60; height < 75; height += 3) {
    memo->SetHeight(height);
    const TPoint last = memo->ClientToScreen({8, memo->ClientHeight() - 2});
    display().Click(last);
    Application()->ProcessMessages();
    const std::string line = memo->Lines()->Get(memo->CaretPos().Y);
    display().DoubleClick(last);
    Application()->ProcessMessages();
    EXPECT_EQ(memo->SelText(), line);
  }
}

TEST_F(EditTest, ADragBeyondTheEdgeScrollsOn) {
  TEdit* edit = MakeEdit(std::string(200, 'm'));
  display().MoveMouse(PlaceOf(edit, 2));
  display().PressButton();
  display().MoveMouse(edit->ClientToScreen({edit->Width() + 30, 5}));
  Application()->ProcessMessages();
  const int before = edit->SelLength();
  for (int i = 0; i < 5; ++i) {
    display().Advance(50);
    Application()->ProcessMessages();
  }
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_GT(edit->SelLength(), before + 3);
}

TEST_F(EditTest, TheFocusSelectsAllUnlessItComesByMouse) {
  TEdit* other = MakeEdit("other");
  TEdit* edit = Make<TEdit>("text", {10, 100, 160, 121});
  other->SetFocus();
  Press("<tab>");
  EXPECT_EQ(Show(edit), "[text]");
  other->SetFocus();
  Click(edit);
  EXPECT_TRUE(edit->Focused());
  EXPECT_EQ(edit->SelLength(), 0);
}

// Editors find out by it at which end of the selection the caret stands.
TEST_F(EditTest, TheCaretStandsExactlyAtItsCharacter) {
  for (const TAlignment alignment : {taLeftJustify, taRightJustify, taCenter}) {
    TEdit* edit = MakeEdit("0123 four");
    edit->SetAlignment(alignment);
    edit->SetFocus();
    const auto x = [&](int i) {
      return ParamToPoint(edit->Perform(EM_POSFROMCHAR, static_cast<WPARAM>(i))).X;
    };
    edit->SetSelStart(5);
    EXPECT_EQ(GetCaretPos().X, x(5));
    Press("<+left><+left>");
    EXPECT_EQ(GetCaretPos().X, x(3));
    edit->Perform(EM_SETSEL, 3, 5);
    EXPECT_EQ(GetCaretPos().X, x(5));
    EXPECT_EQ(edit->Perform(EM_POSFROMCHAR, 9), -1);
    Free(edit);
  }
}

TEST_F(EditTest, LongTextsScrollWithTheCaret) {
  TEdit* edit = MakeEdit("The quick brown fox jumps over the lazy dog");
  const auto first = [&] { return LoWord(static_cast<WPARAM>(edit->Perform(EM_CHARFROMPOS))); };
  EXPECT_EQ(first(), 0);
  Press("<end>");
  EXPECT_GT(first(), 5);
  EXPECT_LT(GetCaretPos().X, edit->ClientWidth());
  Press("<home>");
  EXPECT_EQ(first(), 0);
}

TEST_F(EditTest, AMemoKnowsItsLines) {
  TMemo* memo = MakeMemo("one\r\ntwo\r\n\r\nfour");
  EXPECT_EQ(memo->Lines()->Count(), 4);
  Press("<down><end>");
  EXPECT_EQ(memo->CaretPos(), (TPoint{3, 1}));
  Press("<right><down><enter>5<up><up>");
  EXPECT_EQ(memo->Text(), "one\r\ntwo\r\n\r\n\r\n5four");
  EXPECT_EQ(memo->CaretPos().Y, 2);
  Press("<back>");
  EXPECT_EQ(Show(memo), "one\r\ntwo|\r\n\r\n5four");
  memo->Lines()->Delete(1);
  memo->Lines()->Add("last");
  EXPECT_EQ(memo->Text(), "one\r\n\r\n5four\r\nlast");
  for (const char* line : {"", "Ann"}) memo->Lines()->Add(line);
  EXPECT_EQ(memo->Text(), "one\r\n\r\n5four\r\nlast\r\n\r\nAnn\r\n");
  memo->Lines()->SetText("a\nb\rc");
  EXPECT_EQ(memo->Text(), "a\r\nb\r\nc");
}

// Whether or not it has a window, or the keyboard.
TEST_F(EditTest, WhatCodeDoesIsTheSameEverywhere) {
  const std::pair<std::function<void(TMemo*)>, const char*> cases[] = {
      {[](TMemo* edit) { edit->SetText("abc"); }, "abc 1"},
      {[](TMemo* edit) { edit->Clear(); }, " 0"},
      {[](TMemo* edit) { edit->SetText("abc"), edit->Clear(); }, " 2"},
      {[](TMemo* edit) { edit->SetText("abc"), edit->SetText("abc"); }, "abc 1"},
      {[](TMemo* edit) { edit->SetText("abc"), edit->SetSelText("x"); }, "xabc 2"},
      {[](TMemo* edit) { edit->Lines()->Add("a"), edit->Lines()->Add("b"); }, "a\r\nb\r\n 2"},
      {[](TMemo* edit) { edit->Lines()->Add("a"), edit->Lines()->Delete(0); }, " 2"},
      {[](TMemo* edit) {
         const auto lines = MakeOwned<TStringList>();
         lines->SetText("a\nb");
         edit->SetLines(lines.get());
       },
       "a\r\nb\r\n 1"},
  };
  for (const auto& [run, result] : cases)
    for (const char* place : {"no window", "shown", "focused"}) {
      auto* const page = New<TForm>(form);
      auto* const memo = New<TMemo>(page);
      memo->SetParent(page);
      if (place != std::string_view("no window")) page->Show();
      if (place == std::string_view("focused")) memo->SetFocus();
      counter->count = 0;
      memo->OnChange = TNotifyEvent::Of<&ChangeCounter::Count>(counter.get());
      run(memo);
      const int told = counter->count;
      EXPECT_EQ(memo->Text() + " " + std::to_string(told), result) << place;
      Free(page);
    }
  TEdit* const edit = MakeEdit("");
  edit->SetText("abc");
  edit->SetSelText("x");
  EXPECT_EQ(Show(edit), "x|abc");
}

TEST_F(EditTest, ALogLeavesWhoReadsAndMarksInItAlone) {
  TMemo* memo = MakeMemo("");
  const auto first = [&] { return memo->Perform(EM_GETFIRSTVISIBLELINE); };
  const auto atEnd = [&] {
    const LRESULT last = memo->Perform(EM_GETLINECOUNT) - 1;
    return PlaceOf(memo, static_cast<int>(memo->Perform(EM_LINEINDEX, last - 1))).Y <
           memo->ClientToScreen({0, memo->ClientHeight()}).Y;
  };
  TStrings* lines = memo->Lines();
  for (int i = 0; i < 30; ++i) lines->Add("line " + std::to_string(i));
  EXPECT_GT(first(), 10);
  EXPECT_TRUE(atEnd());
  // He reads further up.
  memo->SetSelStart(static_cast<int>(memo->Perform(EM_LINEINDEX, 12)));
  memo->SetSelLength(7);
  memo->Perform(EM_LINESCROLL, 0, -100);
  memo->Perform(EM_LINESCROLL, 0, 10);
  for (int i = 0; i < 5; ++i) {
    lines->Add("more");
    lines->Delete(0);
  }
  EXPECT_EQ(memo->SelText(), "line 12");
  EXPECT_EQ(first(), 5);
  memo->SetText(memo->Text() + "more");
  EXPECT_EQ(memo->SelText(), "line 12");
  EXPECT_EQ(first(), 5);
  memo->Perform(EM_LINESCROLL, 0, 100);
  for (int i = 0; i < 5; ++i) lines->Add("more");
  EXPECT_TRUE(atEnd());
  memo->SetText(memo->Text() + "more\r\n");
  EXPECT_TRUE(atEnd());
  // Who writes below it goes on there, and who has begun a line in that.
  memo->SetSelStart(static_cast<int>(memo->Text().size()));
  lines->Add("more");
  Press("ab");
  lines->Add("more");
  Press("c");
  EXPECT_TRUE(memo->Text().ends_with("more\r\nabc\r\nmore"));
  // The newest may stand above.
  memo->Perform(EM_LINESCROLL, 0, -100);
  lines->Insert(0, "newest");
  EXPECT_EQ(first(), 0);
  // A long line further up brings another scroll bar.
  memo->SetWordWrap(false);
  memo->SetScrollBars(ssBoth);
  memo->Perform(EM_LINESCROLL, 0, 100);
  lines->Put(lines->Count() - 2, std::string(99, 'x'));
  lines->Add("more");
  EXPECT_TRUE(atEnd());
}

// Its window is made lower and narrower, or a splitter beside it is moved.
TEST_F(EditTest, AMemoOfAnotherSizeStaysAtItsEnd) {
  const auto add = [](TMemo* memo, int count) {
    for (int i = 0; i < count; ++i) memo->Lines()->Add("some words");
  };
  const std::string text = "1\r\n2\r\n3\r\n4\r\n5\r\n6";
  const std::tuple<const char*, std::function<void(TMemo*)>, int> cases[] = {
      {"a log", [&](TMemo* memo) { add(memo, 30); }, 58},
      {"that has just begun", [&](TMemo* memo) { add(memo, 3); }, 4},
      {"in which he reads",
       [&](TMemo* memo) { add(memo, 30), memo->Perform(EM_LINESCROLL, 0, -20); }, 8},
      {"whose newest line is the first",
       [](TMemo* memo) {
         memo->SetReadOnly(true);
         for (int i = 0; i < 6; ++i) memo->Lines()->Insert(0, "new");
       },
       0},
      {"and that gets a scroll bar",
       [](TMemo* memo) {
         memo->SetScrollBars(ssVertical);
         for (int i = 0; i < 30; ++i) memo->Lines()->Insert(0, "new");
       },
       0},
      {"and one of them is long",
       [](TMemo* memo) {
         memo->SetWordWrap(false);
         memo->SetScrollBars(ssBoth);
         for (int i = 0; i < 30; ++i)
           memo->Lines()->Insert(0, i == 5 ? std::string(99, 'n') : "new");
       },
       0},
      {"a text", [&](TMemo* memo) { memo->SetText(text); }, 0},
      {"at its end",
       [&](TMemo* memo) { memo->SetText(text + text + text), memo->Perform(EM_LINESCROLL, 0, 99); },
       13},
      {"in which he writes", [&](TMemo* memo) { memo->SetText(text), Press("<^end>"); }, 3},
      {"further up",
       [&](TMemo* memo) { memo->SetText(text + text), Press("<^end><up><up><up><up>"); }, 6},
  };
  for (const auto& [what, fill, first] : cases) {
    TMemo* memo = MakeMemo("");
    fill(memo);
    memo->SetClientHeight(3 * 13);
    memo->SetWidth(60);
    EXPECT_EQ(memo->Perform(EM_GETFIRSTVISIBLELINE), first) << what;
    Free(memo);
  }
  // A page that is opened later.
  auto* page = New<TPanel>(form);
  page->Hide();
  page->SetParent(form);
  auto* log = New<TMemo>(form);
  log->SetParent(page);
  add(log, 30);
  page->Show();
  EXPECT_GT(log->Perform(EM_GETFIRSTVISIBLELINE), 20);
}

TEST_F(EditTest, WhoWritesInAMemoStaysInHisLine) {
  const std::tuple<const char*, std::function<void(TStrings*)>, const char*> cases[] = {
      {"<left>", [](TStrings* lines) { lines->Put(1, "CD"); }, "ab\r\nCxD"},
      {"", [](TStrings* lines) { lines->Put(1, "CDE"); }, "ab\r\nCDEx"},
      {"<home>", [](TStrings* lines) { lines->Insert(1, "new"); }, "ab\r\nnew\r\nxcd"},
      {"", [](TStrings* lines) { lines->Insert(1, "new"); }, "ab\r\nnew\r\ncdx"},
      {"", [](TStrings* lines) { lines->Add("new"); }, "ab\r\ncdx\r\nnew"},
  };
  for (const auto& [keys, change, text] : cases) {
    TMemo* memo = MakeMemo("ab\r\ncd");
    Press("<^end>");
    Press(keys);
    change(memo->Lines());
    Press("x");
    EXPECT_EQ(memo->Text(), text);
    Free(memo);
  }
}

// A memo follows its own changes; a new one takes the same text apart.
TEST_F(EditTest, LinesAreKnownAfterEachChange) {
  TMemo* memo = MakeMemo("");
  auto* hidden = New<TMemo>(form);  // without a window
  unsigned seed = 3;
  const auto random = [&](int below) {
    seed = seed * 1103515245 + 12345;
    return static_cast<int>(seed >> 16 & 0x7FFF) % below;
  };
  const char* texts[] = {"", "a", "some words", "two\r\nlines", "end\r"};
  for (int i = 0; i < 400; ++i) {
    const int kind = random(5);
    const char* text = texts[random(i % 7 == 0 ? 5 : 3)];
    const int place = random(std::max(memo->Lines()->Count(), 1));
    for (TMemo* each : {memo, hidden}) {
      TStrings* lines = each->Lines();
      if (lines->Count() == 0 || kind == 0)
        lines->Add(text);
      else if (kind == 1)
        lines->Insert(place, text);
      else if (kind == 2)
        lines->Delete(place);
      else if (kind == 3)
        lines->Put(place, text);
      else
        each->SetText(each->Text() + "x");
    }
    ASSERT_EQ(memo->Text(), hidden->Text()) << i;
    const auto other = MakeOwned<TMemo>(nullptr);
    other->SetText(memo->Text());
    ASSERT_EQ(memo->Lines()->Count(), other->Lines()->Count()) << i;
    for (int k = 0; k < other->Lines()->Count(); ++k) {
      ASSERT_EQ(memo->Lines()->Get(k), other->Lines()->Get(k)) << i;
      ASSERT_EQ(hidden->Lines()->Get(k), other->Lines()->Get(k)) << i;
    }
  }
}

TEST_F(EditTest, LettersThatTheCodePageLacksAreNotTyped) {
  TEdit* edit = MakeEdit("");
  Type(u"Спутник ş?");
  EXPECT_EQ(edit->Text(), Tr(" ş?"));
}

TEST_F(EditTest, NorAreTheyPasted) {
  TEdit* edit = MakeEdit("");
  SetClipboardData({{"text/plain;charset=utf-8", "\u0414a? \u4E2D\u22125\u202F000 \U0001F600!"}});
  Press("<^v>");
  EXPECT_EQ(edit->Text(), "a? -5 000 !");
}

TEST_F(EditTest, ATextThatIsCopiedBesideAnotherFormIsPasted) {
  TEdit* edit = MakeEdit("");
  SetClipboardData({{"text/html", "<b>5</b>"}, {"text/plain", "5"}});
  Press("<^v>");
  EXPECT_EQ(edit->Text(), "5");
}

// No letter of a name gets lost, and "not equal" becomes no "equal".
TEST_F(EditTest, TheNearestLetterStandsForOneThatTheCodePageLacks) {
  TEdit* edit = MakeEdit("");
  Type(u"Győr ");
  SetClipboardData({{"text/plain;charset=utf-8", "Żółć Đorđe Nguyễn Dvořák a≠b"}});
  Press("<^v>");
  EXPECT_EQ(edit->Text(), Tr("Gyor Zólc Dorde Nguyên Dvorák ab"));
}

// As other programs write them, and a German keyboard with Caps Lock.
TEST_F(EditTest, LettersThatLookTheSameAreTypedAndPasted) {
  TEdit* edit = MakeEdit("");
  Type(u"STRA\u1E9EE ");
  SetClipboardData(
      {{"text/plain;charset=utf-8", "Mu\u0308ller \uFB01ndet E\u2011Mail\u2003\u00B2"}});
  Press("<^v>");
  EXPECT_EQ(AnsiToUtf8(edit->Text()), "STRAßE Müller findet E-Mail ²");
}

// "ř" as two characters is an "r" at least, and no number becomes another one.
TEST_F(EditTest, PastedLettersAndNumbersKeepWhatTheCodePageHas) {
  TEdit* edit = MakeEdit("");
  SetClipboardData({{"text/plain;charset=utf-8",
                     "Dvor\u030Ca\u0301k Nguye\u0302\u0303n 5\u2153 10\u2074 CO\u2082"}});
  Press("<^v>");
  EXPECT_EQ(AnsiToUtf8(edit->Text()), "Dvorák Nguyên 5 10 CO2");
}

// Whatever is typed where, the lines are those of a text laid out anew.
TEST_F(EditTest, ChangedLinesAreAsIfLaidOutAnew) {
  TMemo* memo = MakeMemo("");
  TMemo* anew = MakeMemo("");
  std::string text;
  const char* pieces[] = {"word ", "\r\n", "a long phrase that has to wrap ", "x", "\r",
                          "\n",    "\t"};
  unsigned seed = 7;
  const auto random = [&](int below) {
    seed = seed * 1103515245 + 12345;
    return static_cast<int>(seed >> 16 & 0x7FFF) % below;
  };
  const auto linesOf = [](TMemo* memo) {
    std::vector<LRESULT> starts;
    for (LRESULT i = 0; i < memo->Perform(EM_GETLINECOUNT); ++i)
      starts.push_back(memo->Perform(EM_LINEINDEX, static_cast<WPARAM>(i)));
    return starts;
  };
  for (int step = 0; step < 300; ++step) {
    const int length = static_cast<int>(text.size());
    const int start = random(length + 1);
    const int end = random(3) ? start : std::min(start + random(40), length);
    memo->Perform(EM_SETSEL, static_cast<WPARAM>(start), end);
    const char* piece = random(4) ? pieces[random(std::size(pieces))] : "";
    memo->SetSelText(piece);
    text.replace(static_cast<std::size_t>(start), static_cast<std::size_t>(end - start), piece);
    anew->SetText(text);
    ASSERT_EQ(linesOf(memo), linesOf(anew)) << step;
    if (random(8) == 0) {
      ASSERT_EQ(memo->Text(), text) << step;
    }
  }
}

TEST_F(EditTest, AMemosBarsComeWhenTheyAreNeeded) {
  TMemo* memo = MakeMemo("short");
  memo->SetScrollBars(ssVertical);
  const auto bar = [&] { return (GetWindowStyle(memo->Handle()) & WS_VSCROLL) != 0; };
  EXPECT_FALSE(bar());
  std::string text;
  for (int i = 0; i < 40; ++i) text += "line\r\n";
  memo->SetText(text);
  EXPECT_TRUE(bar());
  memo->Perform(WM_VSCROLL, ScrollParam(SB_THUMBTRACK, 12));
  EXPECT_EQ(GetScrollPos(memo->Handle(), SB_VERT), 12);
  EXPECT_EQ(memo->Perform(EM_GETFIRSTVISIBLELINE), 12);
  display().MoveMouse(Middle(memo));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(memo->Perform(EM_GETFIRSTVISIBLELINE), 15);
  memo->SetText("short");
  EXPECT_FALSE(bar());
}

TEST_F(EditTest, TheMenuSendsWhatAnEditorCanTakeOver) {
  TEdit* edit = MakeEdit("text");
  edit->SelectAll();
  display().WhenIdle([&] { display().TypeText(u"t"); });
  Click(edit, 2);
  EXPECT_EQ(edit->Text(), "");
  EXPECT_EQ(GetClipboardText(), "text");
  // Nobody could close it where nothing is seen.
  edit->Hide();
  SendMessage(edit->Handle(), WM_CONTEXTMENU, 0, -1);
}

TEST_F(EditTest, TheMenuOpensWhereItIsSeen) {
  TMemo* memo = MakeMemo("");
  for (int i = 0; i < 200; ++i) memo->Lines()->Add("line");
  Press("<^end>");
  memo->Perform(EM_LINESCROLL, 0, -200);
  const TPoint below = memo->ClientToScreen({8, memo->ClientHeight() + 8});
  const DeviceWindow before = display().WindowAt(below);
  DeviceWindow menu = before;
  display().WhenIdle([&] {
    menu = display().WindowAt(below);
    display().TypeKey(VK_ESCAPE);
  });
  display().TypeKey(VK_APPS);
  Application()->ProcessMessages();
  EXPECT_NE(menu, before);
}

// Bars make one by its class name, in a window of their own.
TEST_F(EditTest, TheNativeWindowWorksAlone) {
  static int changes;
  changes = 0;
  TWindowClass holder;
  holder.Procedure = {nullptr, [](TObject*, HWND window, TMessage& message) {
                        changes += message.Msg == WM_COMMAND && HiWord(message.WParam) == EN_CHANGE;
                        DefaultWindowProc(window, message);
                      }};
  const HWND parent = CreateWindowEx({.Style = WS_POPUP | WS_VISIBLE,
                                      .X = 600,
                                      .Y = 100,
                                      .Width = 200,
                                      .Height = 50,
                                      .WindowClass = holder});
  const HWND edit = CreateWindowEx({.Style = WS_CHILD | WS_VISIBLE | ES_AUTOHSCROLL | ES_MULTILINE,
                                    .X = 5,
                                    .Y = 5,
                                    .Width = 150,
                                    .Height = 20,
                                    .WndParent = parent,
                                    .WinClassName = "Edit"});
  const TRect text{10, 2, 140, 18};
  SendMessage(edit, EM_SETRECTNP, 0, reinterpret_cast<LPARAM>(&text));
  SetFocus(edit);
  Press("ab<left>c");
  EXPECT_EQ(GetWindowText(edit), "acb");
  EXPECT_EQ(changes, 3);
  EXPECT_EQ(ParamToPoint(SendMessage(edit, EM_POSFROMCHAR, 0)), (TPoint{10, 2}));
  DestroyWindow(parent);
}

TEST_F(EditTest, TheRestOfADamagedFileIsThere) {
  const std::string damaged("monday\r\n\0\0tuesday\0", 19);
  TMemo* memo = MakeMemo(damaged);
  EXPECT_EQ(memo->Text(), "monday\r\n  tuesday");
  memo->SetText("");
  memo->SetSelText(damaged);
  EXPECT_EQ(memo->Text(), "monday\r\n  tuesday");
}

TEST_F(EditTest, TheFrameLeavesTheTextWhereOnlyAPartIsPaintedAnew) {
  TEdit* edit = MakeEdit("A text up to the end");
  const PixelImage before = Picture(form);
  const TRect part{0, 0, 20, 5};
  RedrawWindow(edit->Handle(), &part, {}, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_UPDATENOW);
  EXPECT_EQ(Picture(form).pixels, before.pixels);
}

class Framed : public TEdit {
  CLASS(Framed, TEdit)
 public:
  int frames = 0;

 protected:
  void Dispatch(TMessage& message) override {
    frames += message.Msg == WM_NCPAINT;
    Inherited::Dispatch(message);
  }
};

TEST_F(EditTest, AClockBesideItLeavesItsFrameAlone) {
  auto* panel = New<TPanel>(form);
  panel->SetParent(form);
  auto* edit = New<Framed>(form);
  edit->SetParent(panel);
  Application()->ProcessMessages();
  const int before = edit->frames;
  EXPECT_GT(before, 0);
  panel->SetCaption("12:00");
  Application()->ProcessMessages();
  EXPECT_EQ(edit->frames, before);
}

TEST_F(EditTest, TheRoundCornersShowTheNewGround) {
  auto* panel = New<TPanel>(form);
  panel->SetParent(form);
  panel->SetParentBackground(true);
  MakeEdit("On the form")->SetTop(70);
  MakeEdit("On a panel")->SetParent(panel);
  auto* combo = New<TComboBox>(form);
  combo->SetTop(20);
  combo->SetParent(panel);
  combo->SetColor(clYellow);
  Picture(form);
  const auto expectWhole = [&](const char* step) {
    const PixelImage changed = Picture(form);
    RedrawWindow(form->Handle(), nullptr, {},
                 RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
    EXPECT_EQ(Picture(form).pixels, changed.pixels) << step;
  };
  form->SetColor(clRed);
  expectWhole("the form's colour");
  panel->SetParentBackground(false);
  expectWhole("a ground of its own");
}

TEST_F(EditTest, WhatWasTypedWaitsToBeSavedWhateverHappensToItsField) {
  auto* panel = New<TPanel>(form);
  panel->SetParent(form);
  const struct {
    const char* name;
    std::function<void(TMemo*)> change;
    bool isStill;
  } cases[] = {
      {"wraps no longer", [](TMemo* memo) { memo->SetWordWrap(false); }, true},
      {"scrolls", [](TMemo* memo) { memo->SetScrollBars(ssBoth); }, true},
      {"on another panel", [&](TMemo* memo) { memo->SetParent(panel); }, true},
      {"capitals", [](TMemo* memo) { memo->SetText(AnsiUpperCase(memo->Text())); }, true},
      {"a remark", [](TMemo* memo) { memo->SetText(memo->Text() + " 3:15"); }, true},
      {"the same again", [](TMemo* memo) { memo->SetText(memo->Text()); }, true},
      {"all replaced", [](TMemo* memo) { memo->SetText("Dear Anna"); }, true},
      {"saved", [](TMemo* memo) { memo->SetModified(false); }, false},
  };
  for (const auto& c : cases) {
    TMemo* memo = MakeMemo("");
    Type(u"ırmak");
    c.change(memo);
    EXPECT_EQ(memo->Modified(), c.isStill) << c.name;
    Free(memo);
  }
  TMemo* memo = MakeMemo("");
  memo->OnChange = {form, [](TObject*, TObject* sender) {
                      auto* edit = static_cast<TMemo*>(sender);
                      edit->SetText(AnsiUpperCase(edit->Text()));
                    }};
  Press("abc");
  EXPECT_EQ(memo->Text(), "ABC");
  EXPECT_TRUE(memo->Modified()) << "its own handler tidies it";
}

// Such as a log's lines. What a command writes at the caret is part of people's text.
TEST_F(EditTest, WhatAProgramWritesIsModifiedAtTheCaretAlone) {
  const std::pair<const char*, void (*)(TMemo*)> cases[] = {
      {"Add", [](TMemo* memo) { memo->Lines()->Add("new"); }},
      {"Insert", [](TMemo* memo) { memo->Lines()->Insert(0, "new"); }},
      {"Put", [](TMemo* memo) { memo->Lines()->Put(0, "new"); }},
      {"Delete", [](TMemo* memo) { memo->Lines()->Delete(0); }},
      {"Exchange", [](TMemo* memo) { memo->Lines()->Exchange(0, 1); }},
      {"SetText", [](TMemo* memo) { memo->SetText("new"); }},
  };
  for (const auto& [name, write] : cases)
    for (const bool isShown : {false, true})
      for (const bool isTyped : {false, true}) {
        TMemo* memo = MakeMemo("one\r\ntwo");
        memo->SetVisible(isShown);
        memo->SetModified(isTyped);
        const std::string before = memo->Text();
        write(memo);
        EXPECT_NE(memo->Text(), before) << name;
        EXPECT_EQ(memo->Modified(), isTyped) << name << isShown;
        memo->SetSelText("2027-01-01");
        EXPECT_TRUE(memo->Modified()) << name << isShown;
        Free(memo);
      }
}

// A table beside it is filled anew with each letter, and its row chosen again.
TEST_F(EditTest, WhoTypesGoesOnThoughTheProgramShowsHisRecordAgain) {
  const auto showAgain = [](TObject*, TObject* sender) {
    auto* edit = As<TCustomEdit>(sender);
    const std::string text = edit->Text();
    const auto change = std::exchange(edit->OnChange, {});
    edit->SetText("");
    edit->SetText(AnsiUpperCase(text));
    edit->OnChange = change;
  };
  TCustomEdit* const edits[] = {MakeEdit("one"), MakeMemo("one")};
  for (TCustomEdit* edit : edits) {
    edit->SetFocus();
    edit->SetSelStart(1);
    edit->OnChange = {form, showAgain};
    Press("xy");
    EXPECT_EQ(Show(edit), "OXY|NE");
    edit->OnChange = {};
    // A command leads to the next record, though that has the same.
    const std::string text = edit->Text();
    edit->SetText("");
    edit->SetText(text);
    EXPECT_EQ(Show(edit), Is<TMemo>(edit) ? "|OXYNE" : "[OXYNE]");
  }
}

TEST_F(EditTest, LooksAsItShould) {
  form->SetClientHeight(260);
  const auto label = [&](int i) { return TRect{10, 10 + i * 30, 190, 31 + i * 30}; };
  MakeEdit("Normal")->SetBoundsRect(label(0));
  TEdit* disabled = Make<TEdit>("Disabled", label(1));
  TEdit* readOnly = Make<TEdit>("Read only", label(2));
  readOnly->SetReadOnly(true);
  TEdit* password = Make<TEdit>("password", label(3));
  password->SetPasswordChar('\x95');
  TEdit* colored = Make<TEdit>("In colour, centred", label(4));
  colored->SetColor(0xB0F0FF);
  colored->SetAlignment(taCenter);
  TMemo* memo = Make<TMemo>(
      "A memo wraps its words, and\r\n\r\n\tknows tabs. It goes on for some more lines than there "
      "is room for, so that its scroll bar shows at the right.",
      {200, 10, 390, 91});
  memo->SetScrollBars(ssVertical);
  TMemo* wide = Make<TMemo>(
      "This one does not wrap its lines\r\nand scrolls to both sides\r\n3\r\n"
      "4\r\n5\r\n6\r\n7",
      {200, 100, 390, 181});
  wide->SetWordWrap(false);
  wide->SetScrollBars(ssBoth);
  wide->SetSelStart(5);
  wide->SetSelLength(40);
  TEdit* focused = Make<TEdit>("With a selection", label(5));
  focused->SetSelStart(5);
  focused->SetSelLength(1);
  disabled->SetEnabled(false);
  wide->SetHideSelection(false);
  EXPECT_TRUE(MatchesPicture(Picture(form), "platform/controls/edits.png"));
}

}  // namespace
