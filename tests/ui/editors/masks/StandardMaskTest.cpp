#include "TcxStandardMask.h"

#include <gtest/gtest.h>

#include "FormatSettings.h"
#include "Guards.h"

namespace {

TcxStandardMask Mask(std::string_view text) {
  TcxStandardMask mask;
  mask.SetMaskText(text);
  return mask;
}

TEST(StandardMaskTest, ShowsBlanksAndLiterals) {
  const ScopedValue time(FormatSettings().TimeSeparator, '.');
  const ScopedValue date(FormatSettings().DateSeparator, '-');
  const struct {
    std::string mask, blank, empty;
  } cases[] = {
      {"000;1;_", "___", "   "},   {"000;1;", "___;1;", "   ;1;"},
      {"00:00", "__.__", "  .  "}, {"00/00;0;*", "**-**", "    "},
      {"0;0", "_", " "},           {"0;2", "_;2", " ;2"},
      {R"(\0x\)", "0x", "0x"},     {R"(\)", "", ""},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(Mask(c.mask).BlankText(), c.blank) << c.mask;
    EXPECT_EQ(Mask(c.mask).EmptyValueText(), c.empty) << c.mask;
  }
}

TEST(StandardMaskTest, LaysTextsIntoItsPositions) {
  const struct {
    std::string mask, text;
    bool useItemCase, withLiterals;
    std::string fitted;
  } cases[] = {
      {"!999", "5", true, false, "__5"},
      {"!90:00", "130", true, false, "_1:30"},
      {"00/00", "1234", true, false, "12/34"},
      {"00/00", "12/34", true, true, "12/34"},
      {"00/00;0", "12/34", true, false, "12/34"},
      {"00/00", "x1y2z3", true, false, "12/3_"},
      {"00/00", "1 34", true, false, "1_/34"},
      {">LL", "ab", true, false, "AB"},
      {">LL", "ab", false, false, "ab"},
      {">L<L<>L", "aBc", true, false, "Abc"},
      {"(+\\9\\0) 00;0", "12", true, false, "(+90) 12"},
      // Only a text with literals may fill a literal's place.
      {"(9) 0;0", "9", true, false, "(9) _"},
      {"\\90;0", "9", true, false, "99"},
      {"\\90;0", "9", true, true, "9_"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(Mask(c.mask).FitText(c.text, c.useItemCase, c.withLiterals), c.fitted) << c.mask;
}

TEST(StandardMaskTest, TakesTheValueOutOfAText) {
  EXPECT_EQ(Mask("00:00;0").ExtractValueText("12:3_"), "123 ");
  EXPECT_EQ(Mask("00:00;1").ExtractValueText("12:3_"), "12:3 ");
  EXPECT_EQ(Mask("00:00;1").ExtractValueText("12"), "12");
}

TEST(StandardMaskTest, KnowsWhenATextIsComplete) {
  EXPECT_TRUE(Mask("99").IsTextComplete("1 "));
  EXPECT_TRUE(Mask("99").IsTextComplete("1_"));
  EXPECT_FALSE(Mask("00").IsTextComplete("1 "));
  EXPECT_FALSE(Mask("99").IsTextComplete("1"));
  EXPECT_FALSE(Mask("99").IsTextComplete("123"));
  EXPECT_TRUE(Mask(">L-#").IsTextComplete("a-+"));
  EXPECT_FALSE(Mask(">L-#").IsTextComplete("a_+"));
}

}  // namespace
