#include "TimeTyping.h"

#include <gtest/gtest.h>

namespace {

struct Case {
  const char* text;
  int position;
  char typed;
  const char* result;  // with "|" where the caret is; null: refused
};

// As a mask does it, which writes what is accepted.
std::string Type(const TimePlace& place, const Case& c) {
  std::string text = c.text;
  char typed = c.typed;
  int caret = c.position;
  switch (TypeIntoTime(place, c.position, typed, text, caret)) {
    case TypedIntoTime::Refused:
      return "refused";
    case TypedIntoTime::Accepted:
      text[static_cast<std::size_t>(c.position - 1)] = typed;
      break;
    case TypedIntoTime::Done:
      break;
  }
  return text.insert(static_cast<std::size_t>(caret), "|");
}

void ExpectTyped(const TimePlace& place, std::initializer_list<Case> cases) {
  for (const Case& c : cases)
    EXPECT_EQ(Type(place, c), c.result ? c.result : "refused") << c.text << " " << c.typed;
}

TEST(TimeTyping, DigitsStandWhereTheyAreTyped) {
  ExpectTyped({.is24Hour = true}, {{"09:00", 1, '2', "2|9:00"},
                                   {"20:00", 2, '3', "23|:00"},
                                   {"20:00", 2, '5', nullptr},
                                   {"09:00", 1, '7', "07|:00"},
                                   {"  :  ", 1, '1', "1| :  "}});
  ExpectTyped(
      {.is24Hour = false},
      {{"12:00", 1, '2', "2|2:00"}, {"22:00", 2, '1', nullptr}, {"12:00", 2, '3', nullptr}});
  ExpectTyped({.part = TimePart::Minute, .start = 4},
              {{"10:30", 4, '6', "10:06|"}, {"10:30", 5, '9', "10:39|"}});
}

TEST(TimeTyping, ALetterChoosesTheHalfOfTheDay) {
  const TimePlace place{.part = TimePart::HalfDay, .start = 7};
  ExpectTyped(place, {{"10:00 AM", 7, 'p', "10:00 PM|"},
                      {"10:00 PM", 8, 'm', "10:00 PM|"},
                      {"10:00 PM", 7, 'x', nullptr}});
  // Texts of two lengths that begin alike.
  const TimePlace other{
      .part = TimePart::HalfDay, .start = 4, .length = 3, .morning = "OO", .afternoon = "OSx"};
  ExpectTyped(other, {{"10 OO ", 4, 'o', "10 O|O "},
                      {"10 OO ", 5, 's', "10 OSx|"},
                      {"10 OSx", 5, 'o', "10 OO |"}});
}

TEST(TimeTyping, ATextThatIsTooShortTakesNothing) {
  ExpectTyped({.part = TimePart::Second, .start = 7}, {{"10:00", 7, '1', nullptr}});
}

}  // namespace
