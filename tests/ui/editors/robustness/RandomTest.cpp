#include "Clipboard.h"
#include "EditorsTest.h"
#include "RandomEditsTest.h"
#include "Seeds.h"
#include "TStrings.h"
#include "TcxComboBox.h"
#include "TcxCustomEditListBox.h"
#include "TcxMaskEdit.h"
#include "TcxMaskEditCustomMode.h"
#include "TcxSpinEdit.h"
#include "Text.h"

namespace {

constexpr int kRounds = 50;

// What a text field holds, and where its selection stands.
struct PlainText {
  std::string text;
  int start = 0;
  int end = 0;  // the caret may be on either side
  int caret = 0;

  void Replace(const std::string& by) {
    text.replace(start, end - start, by);
    start = end = caret = start + static_cast<int>(by.size());
  }
  void Move(int to, bool selects) {
    to = std::clamp(to, 0, static_cast<int>(text.size()));
    const int anchor = caret == start ? end : start;
    caret = to;
    start = selects ? std::min(anchor, to) : to;
    end = selects ? std::max(anchor, to) : to;
  }
  void Erase(int by) {
    if (start == end)
      (by < 0 ? start : end) = std::clamp(caret + by, 0, static_cast<int>(text.size()));
    Replace("");
  }
};

using RandomTest = RandomEditsTest<EditorsTest>;

TEST_P(RandomTest, ATextIsWhatWasDoneToIt) {
  auto* edit = Add<TcxTextEdit>();
  for (int round = 0; round < kRounds; ++round) {
    PlainText plain;
    const int longest = random(3) == 0 ? 5 : 0;
    edit->Properties()->SetMaxLength(longest);
    edit->Clear();
    edit->SetFocus();
    std::string log;
    std::string before;
    for (int step = 0; step < 60; ++step) {
      const bool selects = random(3) == 0;
      const std::string shift = selects ? "+" : "";
      const int size = static_cast<int>(plain.text.size());
      std::string keys;
      switch (random(12)) {
        case 0:
          keys = "<" + shift + "left>";
          if (!selects && plain.start != plain.end)
            plain.Move(plain.start, false);
          else
            plain.Move(plain.caret - 1, selects);
          break;
        case 1:
          keys = "<" + shift + "right>";
          if (!selects && plain.start != plain.end)
            plain.Move(plain.end, false);
          else
            plain.Move(plain.caret + 1, selects);
          break;
        case 2:
          keys = "<" + shift + "home>";
          plain.Move(0, selects);
          break;
        case 3:
          keys = "<" + shift + "end>";
          plain.Move(size, selects);
          break;
        case 4:
          keys = "<back>";
          plain.Erase(-1);
          break;
        case 5:
          keys = "<del>";
          plain.Erase(1);
          break;
        case 6:
          keys = "<^a>";
          plain.start = 0;
          plain.end = plain.caret = size;
          break;
        case 7: {
          keys = "<^v>";
          std::string clip = random(2) ? "xyz" : "q\r\nrest";
          SetClipboardText(clip);
          if (clip[0] == 'q') clip = "q";
          const int room = longest ? longest - (size - (plain.end - plain.start)) : 1000;
          clip.resize(std::min<std::size_t>(clip.size(), std::max(room, 0)));
          if (!clip.empty()) plain.Replace(clip);
          break;
        }
        case 8:
          keys = "<^x>";
          if (plain.start != plain.end) plain.Replace("");
          break;
        default: {
          keys = std::string(1, static_cast<char>('a' + random(26)));
          if (!longest || size - (plain.end - plain.start) < longest) plain.Replace(keys);
        }
      }
      log += keys;
      Press(keys);
      ASSERT_EQ(edit->Text(), plain.text) << log;
      ASSERT_EQ(edit->SelStart(), plain.start) << log;
      ASSERT_EQ(edit->SelLength(), plain.end - plain.start) << log;
    }
    const std::string old = edit->EditValue().ToText();
    diary->Taken();
    const bool reverts = random(3) == 0;
    if (reverts) Press("<esc>");
    other->SetFocus();
    EXPECT_EQ(edit->EditValue().ToText(), reverts ? old : plain.text) << log;
    EXPECT_EQ(edit->Text(), edit->EditValue().ToText()) << log;
    EXPECT_FALSE(edit->ModifiedAfterEnter());
  }
}

TEST_P(RandomTest, AListShowsAnItemOrWhatWasTyped) {
  expectErrors = true;
  auto* edit = Add<TcxComboBox>();
  TcxComboBoxProperties* properties = edit->Properties();
  for (const char* item : {"alfa", "Alto", "beta", "bravo", "Beta 2", "c"})
    properties->Items()->Add(item);
  std::string told;
  diary->then = [&](const std::string& event) {
    if (event == "value") told = edit->EditValue().ToText();
  };
  // What begins an item is that item's.
  const auto begins = [&](int index, const std::string& text) {
    return !text.empty() &&
           AnsiSameText(properties->Items()->Get(index).substr(0, text.size()), text);
  };
  for (int round = 0; round < kRounds; ++round) {
    const auto style = static_cast<TcxEditDropDownListStyle>(random(3));
    properties->SetDropDownListStyle(style);
    properties->ImmediateDropDown = random(2);
    properties->ImmediatePost = random(2);
    properties->ImmediateUpdateText = random(2);
    properties->SetIncrementalSearch(random(4) != 0);
    properties->PostPopupValueOnTab = random(2);
    std::string log = std::to_string(style) + " from '" + edit->Text() + "' ";
    edit->SetFocus();
    const std::string former = edit->EditValue().ToText();
    const int steps = 1 + random(14);
    for (int step = 0; step < steps; ++step) {
      const std::string keys = AnyOf(
          {"a",      "l",    "b",    "e",       "2",     "c",      "x",     "<back>", "<del>",
           "<down>", "<up>", "<f4>", "<enter>", "<esc>", "<left>", "<end>", "<home>", "<pgdn>",
           "<^a>",   "<^v>", "<^x>", "<%down>", "wheel", "item",   "arrow"});
      log += keys;
      if (keys == "<^v>") SetClipboardText(random(2) ? "Bravo" : "other");
      display().Advance(1000);
      if (keys == "wheel") {
        display().MoveMouse(Middle(edit));
        display().Wheel(random(2) ? 120 : -120);
        Application()->ProcessMessages();
      } else if (keys == "item") {
        if (edit->DroppedDown()) {
          auto* list = edit->LookupData()->List();
          ClickAt(list, 5, 5 + random(5) * 12);
        }
      } else if (keys == "arrow") {
        ClickAt(edit, 112, 10);
      } else {
        Press(keys);
      }
      const std::string text = edit->Text();
      const int index = edit->ItemIndex();
      const int item = properties->FindLookupItem(text);
      ASSERT_TRUE(style != lsFixedList || text.empty() || text == former || item >= 0)
          << log << " gives '" << text << "'";
      ASSERT_TRUE(index < 0 || edit->DroppedDown() || begins(index, text))
          << log << " gives '" << text << "' with item " << index;
    }
    const bool isTakenFromList = edit->DroppedDown() && properties->PostPopupValueOnTab &&
                                 edit->LookupData()->List()->ItemIndex() >= 0;
    const bool isRefused = style == lsEditFixedList && edit->ModifiedAfterEnter() &&
                           !isTakenFromList && !edit->Text().empty() &&
                           !properties->IsLookupItem(edit->Text());
    Press(random(2) ? "<tab>" : "<+tab>");
    ASSERT_EQ(!other->Focused(), isRefused) << log;
    if (isRefused) Press("<esc><esc><tab>");
    ASSERT_TRUE(other->Focused()) << log;
    ASSERT_FALSE(edit->DroppedDown()) << log;
    const std::string text = edit->Text();
    // The letters are the item's, whatever the value had.
    ASSERT_TRUE(AnsiSameText(edit->EditValue().ToText(), text)) << log;
    ASSERT_EQ(told, edit->EditValue().ToText()) << log;
    const int index = edit->ItemIndex();
    ASSERT_TRUE(index >= 0 ? begins(index, text) : properties->FindLookupItem(text) < 0)
        << log << " gives '" << text << "' with item " << index;
    // In such a list a beginning is no entry.
    ASSERT_TRUE(style != lsEditFixedList || index < 0 || properties->IsLookupItem(text))
        << log << " keeps '" << text << "'";
  }
}

TEST_P(RandomTest, ANumberStaysWithinItsBounds) {
  auto* edit = Add<TcxSpinEdit>();
  expectErrors = true;
  edit->Properties()->SetMinValue(-5);
  edit->Properties()->SetMaxValue(20);
  edit->Properties()->SetValueType(vtInt);
  for (int round = 0; round < kRounds; ++round) {
    edit->Properties()->Circular = random(2);
    edit->Properties()->ImmediatePost = random(2);
    std::string log = "from " + edit->Text() + " ";
    edit->SetFocus();
    for (int step = random(12); step >= 0; --step) {
      const std::string keys =
          AnyOf({"1", "9", "0", "-", "e", "x", "<up>", "<down>", "<pgup>", "<pgdn>", "<back>",
                 "<del>", "<home>", "<^a>", "<^v>", "<esc>", "<enter>"});
      if (keys == "<^v>") SetClipboardText(random(2) ? "7" : "abc");
      log += keys;
      Press(keys);
    }
    Press("<tab>");
    if (edit->Focused()) Press("<esc><tab>");
    const Variant value = edit->Value();
    ASSERT_GE(value.ToInt64(), -5) << log;
    ASSERT_LE(value.ToInt64(), 20) << log;
    ASSERT_EQ(edit->Text(), value.ToText()) << log;
    ASSERT_EQ(edit->EditValue().ToText(), value.ToText()) << log;
  }
}

TEST_P(RandomTest, AMaskIsAlwaysKept) {
  expectErrors = true;
  auto* edit = Add<TcxMaskEdit>();
  const struct {
    TcxEditMaskKind kind;
    const char* mask;
    const char* shown;  // 0 a digit or blank, L a letter or blank; empty: any length
  } masks[] = {{emkStandard, "00:00;1;_", "00:00"},  {emkStandard, ">LL-99;0;_", "LL-00"},
               {emkStandard, "!99.99;1; ", "00.00"}, {emkRegExpr, "\\d\\d:\\d\\d", ""},
               {emkRegExprEx, "'+7 '\\d+", ""},      {emkRegExprEx, "(\\d\\d\\d?\\.)*'x'?", ""}};
  for (int round = 0; round < kRounds; ++round) {
    const auto& mask = masks[random(std::size(masks))];
    edit->Properties()->SetEditMask("");
    edit->Properties()->SetMaskKind(mask.kind);
    edit->Properties()->SetEditMask(mask.mask);
    edit->Properties()->IgnoreMaskBlank = random(2);
    edit->Clear();
    edit->SetFocus();
    std::string log = std::string(mask.mask) + " ";
    for (int step = random(25); step >= 0; --step) {
      const std::string keys =
          AnyOf({"1",      "2",       "a",       "x",        "-",      ":",       ".",     " ",
                 "<left>", "<right>", "<+left>", "<+right>", "<back>", "<^back>", "<del>", "<home>",
                 "<end>",  "<+home>", "<+end>",  "<^a>",     "<^v>",   "<^x>",    "<^z>",  "<up>"});
      if (keys == "<^v>") SetClipboardText(AnyOf({"7", "abc", "12:34", "123456789"}));
      log += keys;
      Press(keys);
      const std::string text = edit->GetDisplayText();
      const std::string_view shown = mask.shown;
      if (shown.empty()) {
        ASSERT_EQ(edit->Mode()->FormatTextForEditing(text, true), text) << log;
        continue;
      }
      ASSERT_EQ(text.size(), shown.size()) << log << " gives '" << text << "'";
      for (std::size_t i = 0; i < text.size(); ++i) {
        const bool blank = text[i] == '_' || text[i] == ' ';
        const bool fits = shown[i] == '0'   ? blank || isdigit(text[i])
                          : shown[i] == 'L' ? blank || isupper(text[i])
                                            : text[i] == shown[i];
        ASSERT_TRUE(fits) << log << " gives '" << text << "'";
      }
    }
    const std::string text = edit->GetDisplayText();
    const bool good = edit->Mode()->IsTextValid(text) || !edit->ModifiedAfterEnter();
    Press("<tab>");
    ASSERT_EQ(other->Focused(), good) << log << " gives '" << text << "'";
    if (!good) Press("<esc><tab>");
    ASSERT_TRUE(other->Focused()) << log;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomTest, Seeds(1));

}  // namespace
