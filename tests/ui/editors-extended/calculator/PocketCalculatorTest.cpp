#include "PocketCalculator.h"

#include <gtest/gtest.h>

#include <map>
#include <sstream>

#include "ExtendedEditorsTest.h"
#include "FormatSettings.h"
#include "Guards.h"
#include "Seeds.h"

namespace {

using PocketCalculatorTest = ExtendedEditorsTest;

// "1.5 + 2 =": numbers are typed digit by digit.
std::string Shown(const std::string& keys, int precision = 15) {
  static const std::map<std::string, TcxCalcButton> names = {{"back", TcxCalcButton::Back},
                                                             {"ce", TcxCalcButton::CE},
                                                             {"c", TcxCalcButton::C},
                                                             {"mc", TcxCalcButton::MC},
                                                             {"mr", TcxCalcButton::MR},
                                                             {"ms", TcxCalcButton::MS},
                                                             {"m+", TcxCalcButton::MPlus},
                                                             {"+/-", TcxCalcButton::Sign},
                                                             {"/", TcxCalcButton::Divide},
                                                             {"*", TcxCalcButton::Multiply},
                                                             {"-", TcxCalcButton::Subtract},
                                                             {"+", TcxCalcButton::Add},
                                                             {"sqrt", TcxCalcButton::Sqrt},
                                                             {"%", TcxCalcButton::Percent},
                                                             {"1/x", TcxCalcButton::Reciprocal},
                                                             {"=", TcxCalcButton::Equals}};
  PocketCalculator calculator;
  calculator.Precision = precision;
  std::string display;
  std::istringstream words(keys);
  for (std::string word; words >> word;) {
    if (const auto named = names.find(word); named != names.end()) {
      calculator.Press(named->second, display);
      continue;
    }
    for (const char c : word)
      calculator.Press(
          c == '.' ? TcxCalcButton::Separator
                   : static_cast<TcxCalcButton>(static_cast<int>(TcxCalcButton::Digit0) + c - '0'),
          display);
  }
  return display;
}

TEST_F(PocketCalculatorTest, Reckons) {
  struct Case {
    const char* keys;
    const char* display;
  };
  for (const Case& c : {
           Case{"2 + 3 * 4 =", "20"},  // from left to right
           Case{"50 + 10 %", "55"},
           Case{"50 - 10 %", "45"},
           Case{"50 * 10 %", "5"},
           Case{"50 / 10 %", "500"},
           Case{"4 + 9 sqrt =", "7"},
           Case{"8 1/x", "0.125"},
           Case{"1000000.1 - 1000000 =", "0.1"},
           Case{"2 / 3 * 3 =", "2"},
           Case{"5 + * 3 =", "15"},  // another operation instead
           Case{"5 + 3 = =", "8"},   // repeats nothing
           Case{"5 +/- + 3 =", "-2"},
           Case{"0 +/-", "0"},
           Case{"12 + 5 ce 7", "7"},  // clears all of it
           Case{"12 + 5 ce 7 =", "7"},
           // typing
           Case{"007.5.2", "7.52"},
           Case{".", "0."},
           Case{"123 back", "12"},
           Case{"5 +/- back", "0"},
           Case{"5 + back", "0"},
           Case{"1234567890123456789", "123456789012345"},
           Case{"1 +/- 234", "-1234"},
           // memory
           Case{"5 ms 7 m+ c mr", "12"},
           Case{"5 ms mr 3", "53"},
           Case{"5 ms mc 3 mr", "0"},
           Case{"100000000000 * = * 100000000000 = ms mr 5", "5"},  // behind an exponent
           Case{"2 + 5 m+ =", "7"},
           Case{"2 + 5 ms = + mr =", "12"},
           // signs and results among what is typed
           Case{"1.0 +/- 5", "-1.05"},
           Case{"0. +/- 5", "-0.5"},
           Case{"7 +/- +/- 1", "71"},
           Case{"5 + +/- =", "0"},
           Case{"5 + 3 = +/- + 10 =", "2"},
           Case{"4 + 9 sqrt 7 =", "11"},
           Case{".5 +/- back back 7", "-7"},
           // errors
           Case{"1 / 0 =", "Error"},
           Case{"0 / 0 =", "Error"},
           Case{"1 +/- sqrt", "Error"},
           Case{"0 1/x", "Error"},
           Case{"1 / 0 = 5 + 3 =", "Error"},
           Case{"1 / 0 = c 5 + 3 =", "8"},
       })
    EXPECT_EQ(Shown(c.keys), c.display) << c.keys;
  EXPECT_EQ(Shown("2 / 3 =", 4), "0.6667");
  EXPECT_EQ(Shown("123456", 0), "12");
}

class RandomSumsTest : public PocketCalculatorTest, public testing::WithParamInterface<unsigned> {};

// Storing a number between two keys changes no sum, and the display always has one number.
TEST_P(RandomSumsTest, MemoryKeepsOutOfSums) {
  Dice random(GetParam());
  const char* const between[] = {"+ ", "- ", "* ", "/ ", "% ", "= "};
  for (int i = 0; i < 3000; ++i) {
    std::string plain;
    std::string stored;
    for (int length = random(6); length >= 0; --length) {
      const std::string number = std::to_string(random(50)) + (random(3) == 0 ? ".5 " : " ");
      const std::string key = between[random(std::size(between))];
      plain += number + key;
      stored += number + (random(2) == 0 ? "m+ " : "ms ") + key;
    }
    const std::string shown = Shown(plain);
    ASSERT_EQ(Shown(stored), shown) << stored;
    const std::string digits = shown.substr(shown.starts_with('-'));
    ASSERT_TRUE(shown == "Error" || digits == "0" || digits[0] != '0' || digits[1] == '.')
        << plain << shown;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomSumsTest, Seeds(1));

TEST_F(PocketCalculatorTest, WhatIsTooLargeIsAnError) {
  PocketCalculator calculator;
  std::string display = "1E300";
  calculator.Press(TcxCalcButton::Multiply, display);
  calculator.Paste("1E300", display);
  EXPECT_FALSE(calculator.Press(TcxCalcButton::Equals, display));
  EXPECT_EQ(display, "Error");
}

TEST_F(PocketCalculatorTest, ReadsWhatPeopleWrite) {
  const ScopedValue decimal(FormatSettings().DecimalSeparator, ',');
  const ScopedValue thousand(FormatSettings().ThousandSeparator, '.');
  const ScopedValue currency(FormatSettings().CurrencyString, std::string("TL"));
  PocketCalculator calculator;
  std::string display;
  for (const auto& [text, shown] : std::map<std::string, std::string>{
           {"TL 1.234,50", "1234,5"}, {"  -7 ", "-7"}, {"seven", "0"}, {"", "0"}}) {
    calculator.Paste(text, display);
    EXPECT_EQ(display, shown) << text;
  }
  display = "-";  // typed before
  calculator.Press(TcxCalcButton::Add, display);
  EXPECT_EQ(calculator.ValueOf(display), 0);
}

}  // namespace
