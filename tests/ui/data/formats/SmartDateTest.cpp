#include "DateArithmetic.h"
#include "FormatsTest.h"
#include "Guards.h"
#include "LibraryStrings.h"
#include "SmartDate.h"

namespace {

using SmartDateTest = FormatsTest;

// The date as days from today, or "none".
std::string DaysFromToday(const char* text) {
  TDateTime date = 0;
  if (!SmartTextToDate(Tr(text), date)) return "none";
  return std::to_string(static_cast<int>(date - Date()));
}

TEST_F(SmartDateTest, WordsWithDays) {
  const TDateTime today = Date();
  for (const char* locale : {"tr_TR", "en_US"}) {
    SetLocale(locale);
    for (const auto& [text, days] : {std::pair{"today", "0"},
                                     {"TODAY", "0"},
                                     {"Yesterday", "-1"},
                                     {"tomorrow", "1"},
                                     {"today+1", "1"},
                                     {"today - 2", "-2"},
                                     {"tomorrow + 10", "11"},
                                     {"now+1", "1"},
                                     {"today+x", "none"},
                                     {"today 3", "none"},
                                     {"today+", "none"},
                                     {"today--2147483648", "none"},
                                     {"todays", "none"},
                                     {"someday", "none"},
                                     {"", "none"}})
      EXPECT_EQ(DaysFromToday(text), days) << text;

    const auto date = [](const char* text) {
      TDateTime found = 0;
      return SmartTextToDate(text, found) ? found : NullDate;
    };
    const char* weekDays[] = {"SUNDAY",   "Monday", "Tuesday", "Wednesday",
                              "Thursday", "FRIDAY", "Saturday"};
    for (int i = 0; i < 7; ++i) {
      EXPECT_EQ(DayOfWeek(date(weekDays[i])), i + 1);
      EXPECT_GE(date(weekDays[i]), today);
      EXPECT_LT(date(weekDays[i]), today + 7);
    }
    EXPECT_EQ(DayOfWeek(date("first")), *locale == 't' ? 2 : 1);
    EXPECT_LE(date("first"), today);
    EXPECT_GE(date("seventh"), today);
    EXPECT_EQ(date("seventh"), date("first+6"));
    EXPECT_EQ(DecodeDate(date("bom")).day, 1);
    EXPECT_EQ(DecodeDate(date("eom+1")).day, 1);
  }
}

TEST_F(SmartDateTest, TranslatedWordsAndTheHook) {
  ResourceStringOverrides& overrides = CurrentResourceStringOverrides();
  overrides.key = ResourceStringOverrides::Key::Record;
  overrides.records = {&cxSDateToday, &cxSDateYesterday, &cxSDateTomorrow};
  overrides.replacements = {Tr("BUGÜN"), Tr("bugünden önce"), ""};
  SetLocale("tr_TR");
  EXPECT_EQ(DaysFromToday("bugün+2"), "2");
  EXPECT_EQ(DaysFromToday("bugünden önce"), "-1");
  EXPECT_EQ(AppendSmartDateWords("x", false).find("||"), std::string::npos);

  const ScopedValue hook(SmartTextHook, [](const std::string& text, TDateTime& date) {
    date += 100;
    return text.ends_with("x");
  });
  EXPECT_EQ(DaysFromToday("bugün+x"), "100");
  EXPECT_EQ(DaysFromToday("bugün+y"), "none");
}

TEST(DateArithmetic, MonthsAndWeeks) {
  struct Case {
    int year, month, delta, newYear, newMonth, years;
  };
  for (const Case& c : {Case{2020, 1, -1, 2019, 12, 0}, Case{2020, 1, -13, 2018, 12, -1},
                        Case{2020, 12, 1, 2021, 1, 0}, Case{2020, 6, 30, 2022, 12, 2}}) {
    int year = c.year;
    int month = c.month;
    EXPECT_EQ(ShiftYearMonth(year, month, c.delta), c.years);
    EXPECT_EQ(year, c.newYear);
    EXPECT_EQ(month, c.newMonth);
  }
  EXPECT_EQ(ClampDayToMonth(2023, 2, 31), 28);
  EXPECT_EQ(ClampDayToMonth(2023, 2, -1), 1);

  const TDateTime leapDay = EncodeDate(2024, 2, 29);
  EXPECT_EQ(FirstDayOfMonthOf(leapDay + 0.5), leapDay - 28);
  EXPECT_EQ(LastDayOfMonthOf(leapDay - 10.5, true), leapDay);
  EXPECT_EQ(DecodeTime(LastDayOfYearOf(leapDay, false)).millisecond, 999);
  // A day before 1900 keeps its time on the way over.
  const TDateTime morning = EncodeTime(6, 0, 0, 0);
  EXPECT_EQ(ShiftDate(JoinDateTime(-1, morning), 2), 1 + morning);

  for (const auto& [date, isValid] : {std::pair{NullDate, true},
                                      {EncodeDate(1, 1, 1), true},
                                      {EncodeDate(1, 1, 1) - 0.25, true},
                                      {EncodeDate(1, 1, 1) - 1, false},
                                      {MaxDateTime, true},
                                      {MaxDateTime + 1, false}})
    EXPECT_EQ(IsValidDateValue(date), isValid) << date;
}

}  // namespace
