#include "SmartDate.h"

#include <limits>

#include "DateArithmetic.h"
#include "DateTimeMasks.h"
#include "Identifier.h"
#include "LibraryStrings.h"
#include "Numbers.h"
#include "Text.h"

namespace {

struct SmartWord {
  const ResString& text;
  TDateTime (*date)(TDateTime today);
};

// The next one; today counts.
template <int Day>
TDateTime WeekDay(TDateTime today) {
  return today + (Day + 8 - DayOfWeek(today)) % 7;
}

template <int Index>
TDateTime DayOfThisWeek(TDateTime today) {
  return FirstDayOfWeekOf(today) + Index;
}

const SmartWord kSmartWords[] = {
    {cxSDateToday, [](TDateTime today) { return today; }},
    {cxSDateYesterday, [](TDateTime today) { return today - 1; }},
    {cxSDateTomorrow, [](TDateTime today) { return today + 1; }},
    {cxSDateSunday, &WeekDay<0>},
    {cxSDateMonday, &WeekDay<1>},
    {cxSDateTuesday, &WeekDay<2>},
    {cxSDateWednesday, &WeekDay<3>},
    {cxSDateThursday, &WeekDay<4>},
    {cxSDateFriday, &WeekDay<5>},
    {cxSDateSaturday, &WeekDay<6>},
    {cxSDateFirst, &DayOfThisWeek<0>},
    {cxSDateSecond, &DayOfThisWeek<1>},
    {cxSDateThird, &DayOfThisWeek<2>},
    {cxSDateFourth, &DayOfThisWeek<3>},
    {cxSDateFifth, &DayOfThisWeek<4>},
    {cxSDateSixth, &DayOfThisWeek<5>},
    {cxSDateSeventh, &DayOfThisWeek<6>},
    {cxSDateBOM, &FirstDayOfMonthOf},
    {cxSDateEOM, [](TDateTime today) { return LastDayOfMonthOf(today, true); }},
    {cxSDateNow, [](TDateTime) { return Now(); }},
};

// English words match in every locale, translated ones by the locale's rules.
bool BeginsWith(std::string_view text, std::string_view word) {
  const std::string_view start = text.substr(0, word.size());
  return !word.empty() && (SameIdentifier(start, word) || AnsiSameText(start, word));
}

struct FoundWord {
  const SmartWord* word = nullptr;
  std::size_t length = 0;
};

// The longest, so that a word may begin with another one.
FoundWord FindSmartWord(std::string_view text) {
  FoundWord found;
  for (const SmartWord& word : kSmartWords) {
    const std::string name = ResourceStringText(word.text);
    if (name.size() > found.length && BeginsWith(text, name)) found = {&word, name.size()};
  }
  return found;
}

// Nothing, or a sign and a number of days.
bool ReadOffset(std::string_view text, int& days) {
  days = 0;
  if (text.empty()) return true;
  if (text[0] != '+' && text[0] != '-') return false;
  if (!TryStrToInt(Trim(text.substr(1)), days) || days == std::numeric_limits<int>::min())
    return false;
  if (text[0] == '-') days = -days;
  return true;
}

}  // namespace

bool SmartTextToDate(std::string_view text, TDateTime& date) {
  if (const FoundWord found = FindSmartWord(text); found.word) {
    date = found.word->date(Date());
    int days = 0;
    if (ReadOffset(Trim(text.substr(found.length)), days)) {
      if (days != 0) date = ShiftDate(date, days);
      return true;
    }
  }
  return SmartTextHook && SmartTextHook(std::string(text), date);
}

std::string AppendSmartDateWords(const std::string& mask, bool withTime) {
  if (mask.empty()) return {};
  std::string words;
  for (const SmartWord& word : kSmartWords) {
    const std::string name = ResourceStringText(word.text);
    if (name.empty() || (!withTime && &word.text == &cxSDateNow)) continue;
    if (!words.empty()) words += '|';
    words += RegExprLiteral(name);
  }
  return "(" + mask + ")|(" + words + ")((\\+|-)\\d(\\d(\\d\\d?)?)?)?";
}
