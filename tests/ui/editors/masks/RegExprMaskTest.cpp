#include "Seeds.h"
#include "TcxRegExprMask.h"

#include <gtest/gtest.h>

namespace {

// Texts have a "|" for the caret, or two around the selection. Keys are typed in order: "<" is
// Backspace, ">" Delete. A "!" in the result stands for each refusal.
class RegExprMaskTest : public testing::Test {
 protected:
  std::string Press(std::string_view mask, std::string_view start, std::string_view keys,
                    bool completes) {
    const auto typing = MakeOwned<TcxRegExprMask>(completes);
    typing->SetIgnoreCase(true);
    typing->Compile(mask);
    std::string text(start);
    TcxRegExprMask::Range selection;
    selection.start = static_cast<int>(text.find('|'));
    text.erase(selection.start, 1);
    const auto second = text.find('|');
    selection.end = second == text.npos ? selection.start : static_cast<int>(second);
    if (second != text.npos) text.erase(second, 1);
    std::string refusals;
    for (char key : keys) {
      const auto change = key == '<'   ? typing->Backspace(text, selection)
                          : key == '>' ? typing->Delete(text, selection)
                                       : typing->Type(text, selection, key);
      if (!change) {
        refusals += '!';
        continue;
      }
      text = change->text;
      selection = {change->caret, change->caret};
    }
    if (selection.start != selection.end) text.insert(selection.end, "|");
    return text.insert(selection.start, "|") + refusals;
  }
};

struct Case {
  const char *mask, *start, *keys, *result;
};

TEST_F(RegExprMaskTest, KeepsToTheMask) {
  for (const auto& [mask, start, keys, result] : {
           Case{R"(\d+)", "12|", "x3", "123|!"},
           Case{R"(\d{3})", "1|23", "5", "15|"},
           Case{R"(\d+)", "1|23", "5", "15|23"},
           Case{R"(\d{3})", "1|2|3", "5", "15|3"},
           Case{R"(\d{3})", "1|2|3", "x", "1|2|3!"},
           Case{R"(a\d)", "|a5", ">", "|"},
           Case{R"(a\d)", "|a|5", "<", "|"},
           Case{R"(\d\d:\d\d)", "12|", "3:3", "12:3|!"},
           Case{R"('ab'\d)", "|", "AB1", "ab1|"},
           Case{R"(\d+)", "12|3", "<<", "|3"},
       })
    EXPECT_EQ(Press(mask, start, keys, false), result) << mask << ' ' << start << ' ' << keys;
}

TEST_F(RegExprMaskTest, CompletesWhatCanOnlyFollow) {
  for (const auto& [mask, start, keys, result] : {
           Case{R"(\d\d:\d\d)", "|", "12", "12:|"},
           Case{R"(\d\d:\d\d)", "|", "12<", "1|"},
           Case{R"(\d\d:\d\d)", "12:3|", "<", "12:|"},
           Case{R"(\d\d:\d\d)", "12:34|", "<<<", "1|"},
           Case{R"(\d\d:\d\d)", "1|2|:34", "5", "15:|34"},
           Case{R"(\d\d:\d\d)", "12|:34", ":", "12:|34"},
           Case{R"(\d\d:\d\d)", "12|:34|", "<", "12:|"},
           Case{R"(\d+:\d+)", "1|2:34", ">", "1|:34"},
           Case{R"('+7 '\d+)", "+7 |", "<", "+7 |!"},
           Case{R"('+7 '\d+)", "|+7 5", ">", "|+7 5!"},
           Case{R"('+7 '\d+)", "|+7 56|", "<", "+7 |"},
           Case{R"('+7 '\d+)", "|+7 |56", "<", "|+7 |56!"},
           Case{R"('+7 '\d+)", "|+7 56|", "9", "+7 9|"},
           Case{R"('('\d\d') '\d\d)", "(|", "1234", "(12) 34|"},
           Case{R"('('\d\d') '\d\d)", "(12) 34|", "<<<<", "(|"},
       })
    EXPECT_EQ(Press(mask, start, keys, true), result) << mask << ' ' << start << ' ' << keys;
}

class RandomTypingTest : public RegExprMaskTest, public testing::WithParamInterface<unsigned> {};

// Whatever is pressed, the text begins as the mask says.
TEST_P(RandomTypingTest, StaysInItsMask) {
  Dice random(GetParam());
  constexpr std::string_view kKeys = "0123aB:-+ (<>";
  for (const char* mask :
       {R"(\d\d:\d\d)", R"('+7 '\d+)", R"('('\d{2}') '\d\d?-\d*)", R"((ab|a:)+\d)",
        "a{2}:?b*:", R"([a-c]+(:\d{1,2}){0,2})", R"((-?\d)+(' b'|:b))"}) {
    for (const bool completes : {false, true}) {
      const auto typing = MakeOwned<TcxRegExprMask>(completes);
      typing->SetIgnoreCase(true);
      typing->Compile(mask);
      std::string text = typing->EmptyText();
      for (int i = 0; i < 5000; ++i) {
        const int start = random(text.size() + 1);
        const int end = random(3) ? start : start + random(text.size() - start + 1);
        const char key = kKeys[random(kKeys.size())];
        const auto change = key == '<'   ? typing->Backspace(text, {start, end})
                            : key == '>' ? typing->Delete(text, {start, end})
                                         : typing->Type(text, {start, end}, key);
        if (!change) continue;
        ASSERT_TRUE(typing->IsTextValid(change->text, true))
            << mask << ": " << text << " " << start << "-" << end << key << change->text;
        ASSERT_GE(change->caret, 0);
        ASSERT_LE(change->caret, static_cast<int>(change->text.size()));
        text = change->text;
      }
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomTypingTest, Seeds(1));

TEST_F(RegExprMaskTest, TheCaretPassesWhatCameByItself) {
  const auto typing = MakeOwned<TcxRegExprMask>(true);
  typing->Compile(R"(\d\d':-'\d\d)");
  EXPECT_EQ(typing->CaretRight("12:-34", 0), 1);
  EXPECT_EQ(typing->CaretRight("12:-34", 1), 4);
  EXPECT_EQ(typing->CaretRight("12:-34", 6), 6);
  EXPECT_EQ(typing->CaretLeft("12:-34", 4), 1);
  EXPECT_EQ(typing->CaretLeft("12:-34", 2), 1);
  EXPECT_EQ(typing->CaretLeft("12:-34", 0), 0);
}

TEST_F(RegExprMaskTest, JudgesWholeTexts) {
  const auto typing = MakeOwned<TcxRegExprMask>(true);
  typing->Compile(R"('+7 '\d\d-\d)");
  EXPECT_EQ(typing->EmptyText(), "+7 ");
  EXPECT_EQ(typing->Format("+7 x12"), "+7 12-");
  for (const char* text : {"", "+7 ", "+7 12-3"}) EXPECT_TRUE(typing->IsTextValid(text, false));
  EXPECT_FALSE(typing->IsTextValid("+7 12", false));
  EXPECT_TRUE(typing->IsTextValid("+7 12", true));
  EXPECT_FALSE(typing->IsTextValid("12", true));
}

}  // namespace
