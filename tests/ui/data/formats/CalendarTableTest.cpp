#include <gtest/gtest.h>

#include "DateText.h"
#include "SystemInfo.h"
#include "TcxCustomCalendarTable.h"

namespace {

std::string Text(const TcxCalendarDate& date) {
  return std::to_string(date.Era) + ":" + std::to_string(date.Year) + "/" +
         std::to_string(date.Month) + "/" + std::to_string(date.Day);
}

TEST(CalendarTable, EveryMonthThereAndBack) {
  const TTime noon = 0.5;
  for (int identifier = 1; identifier <= 12; ++identifier) {
    const TcxCustomCalendarTable& table = GetCalendarTable(identifier);
    EXPECT_EQ(table.CalendarIdentifier(), identifier);
    EXPECT_FALSE(table.IsDateValid(table.FirstSupportedDate() - 1));
    EXPECT_FALSE(table.IsDateValid(table.LastSupportedDate() + 1));
    // From the end of each month to the first day of the next, and some days between.
    for (TDateTime day = table.FirstSupportedDate(); day <= table.LastSupportedDate();) {
      const TDateTime moment = JoinDateTime(day, noon);
      const TcxCalendarDate date = table.DecodeToCalendar(moment);
      ASSERT_TRUE(table.IsDateValid(moment) && table.IsDayValid(date)) << Text(date);
      ASSERT_EQ(table.CalendarToDate(date), moment) << Text(date);
      const int left = table.MonthLength(date.Year, date.Month, date.Era) - date.Day;
      day += left > 10 ? 10 : left > 0 ? left : 1;
    }
  }
}

TEST(CalendarTable, DatesOfEachCalendar) {
  struct Case {
    int identifier;
    TDateTime date;
    const char* text;
  };
  const TDateTime leapDay = EncodeDate(2024, 2, 29);
  for (const Case& c :
       {Case{0, leapDay, "-1:2024/2/29"}, Case{13, leapDay, "-1:2024/2/29"},
        Case{3, EncodeDate(1868, 9, 8), "0:1/9/8"}, Case{3, EncodeDate(1912, 7, 29), "0:45/7/29"},
        Case{3, EncodeDate(1912, 7, 30), "1:1/7/30"}, Case{3, EncodeDate(1989, 1, 7), "2:64/1/7"},
        Case{3, EncodeDate(1989, 1, 8), "3:1/1/8"}, Case{4, leapDay, "0:113/2/29"},
        Case{5, leapDay, "0:4357/2/29"}, Case{6, leapDay, "-1:1445/8/20"},
        Case{7, leapDay, "0:2567/2/29"}, Case{8, leapDay, "-1:5784/6/20"}})
    EXPECT_EQ(Text(GetCalendarTable(c.identifier).DecodeToCalendar(c.date)), c.text);

  // What is no date becomes the first one.
  const TcxCustomCalendarTable& hebrew = GetCalendarTable(8);
  EXPECT_EQ(hebrew.CalendarToDate({-1, 5785, 13, 1}), EncodeDate(1583, 1, 1));
  EXPECT_EQ(hebrew.CalendarToDate({-1, 6000, 1, 1}), EncodeDate(1583, 1, 1));
  EXPECT_EQ(GetCalendarTable(1).CalendarToDate({-1, 2023, 2, 29}), MinDateTime);
  EXPECT_EQ(Text(GetCalendarTable(1).DecodeToCalendar(NullDate)), "-1:100/1/1");
  // The Hijri year 9666 lasts longer than the common calendar.
  EXPECT_EQ(GetCalendarTable(6).CalendarToDate({-1, 9666, 12, 1}), EncodeDate(9999, 12, 31));
}

TEST(CalendarTable, Steps) {
  enum Step { Days, Weeks, Months, Years };
  struct Case {
    int identifier;
    DateParts from;
    Step step;
    int count;
    DateParts to;
  };
  for (const Case& c : {
           Case{1, {2024, 1, 31}, Months, 1, {2024, 2, 29}},
           Case{1, {2024, 3, 31}, Months, -13, {2023, 2, 28}},
           Case{1, {2024, 2, 29}, Years, 1, {2025, 2, 28}},
           Case{1, {2024, 2, 29}, Weeks, -1, {2024, 2, 22}},
           Case{1, {1899, 12, 29}, Days, 2, {1899, 12, 31}},
           // Beyond the end it stays there.
           Case{1, {9999, 12, 5}, Months, 1, {9999, 12, 31}},
           Case{1, {2024, 1, 1}, Years, 2000000000, {9999, 12, 31}},
           Case{1, {2024, 1, 1}, Months, -2147483647, {100, 1, 1}},
           Case{1, {2024, 1, 1}, Weeks, 2147483647, {9999, 12, 31}},
           Case{8, {2239, 9, 20}, Months, 1, {2239, 9, 29}},
           // From one era into another.
           Case{3, {1989, 1, 5}, Months, 1, {1989, 2, 5}},
           Case{3, {1989, 1, 9}, Months, -1, {1988, 12, 9}},
           Case{3, {1990, 5, 5}, Years, -2, {1988, 5, 5}},
           Case{3, {1868, 10, 1}, Months, -1, {1868, 9, 8}},
           Case{4, {2024, 2, 29}, Months, 12, {2025, 2, 28}},
           // 30 Adar I of a long year, the last of Ramadan.
           Case{8, {2024, 3, 10}, Years, 1, {2025, 3, 29}},
           Case{8, {2024, 10, 2}, Years, 1, {2025, 9, 22}},
           Case{6, {2024, 4, 9}, Months, 1, {2024, 5, 8}},
       }) {
    const TcxCustomCalendarTable& table = GetCalendarTable(c.identifier);
    const auto shift = std::array{
        &TcxCustomCalendarTable::ShiftDays, &TcxCustomCalendarTable::ShiftWeeks,
        &TcxCustomCalendarTable::ShiftMonths, &TcxCustomCalendarTable::ShiftYears}[c.step];
    const TDateTime from = EncodeDate(c.from.year, c.from.month, c.from.day);
    const TDateTime to = (table.*shift)(table.DecodeToCalendar(from), c.count);
    EXPECT_EQ(to, EncodeDate(c.to.year, c.to.month, c.to.day))
        << c.identifier << ": " << FormatDateTime("yyyy-mm-dd", from) << " to "
        << FormatDateTime("yyyy-mm-dd", to);
  }
}

TEST(CalendarTable, WeekNumbers) {
  constexpr int sunday = 0;
  constexpr int monday = 1;
  struct Case {
    int identifier;
    DateParts date;
    int startDay;
    int rule;
    int week;
  };
  for (const Case& c : {
           Case{1, {2026, 12, 25}, monday, 3, 52},
           Case{1, {2026, 12, 31}, monday, 3, 53},
           Case{1, {2027, 1, 3}, monday, 3, 53},
           Case{1, {2027, 1, 4}, monday, 3, 1},
           Case{1, {2024, 12, 30}, monday, 3, 1},
           Case{1, {2023, 1, 1}, monday, 2, 52},
           Case{1, {2024, 12, 31}, sunday, 1, 1},
           Case{1, {2022, 12, 31}, sunday, 1, 53},
           Case{1, {9999, 12, 31}, monday, 3, 52},
           Case{1, {100, 1, 1}, monday, 3, 53},
           // Weeks from Saturday; the year 1446 begins on Monday, 8 July 2024.
           Case{6, {2024, 7, 6}, monday, 1, 1},
           Case{6, {2024, 7, 13}, monday, 1, 2},
           Case{6, {2024, 7, 8}, monday, 2, 51},
           Case{6, {2024, 7, 13}, monday, 2, 1},
           Case{8, {2024, 10, 3}, monday, 1, 1},
       })
    EXPECT_EQ(
        GetCalendarTable(c.identifier)
            .WeekNumberOf(EncodeDate(c.date.year, c.date.month, c.date.day), c.startDay, c.rule),
        c.week)
        << c.identifier << ": " << c.date.year << "-" << c.date.month << "-" << c.date.day;

  const ScopedSystem german("de_DE");
  EXPECT_EQ(GetCalendarTable(1).WeekNumberOf(EncodeDate(2027, 1, 3), monday, 0), 53);
  EXPECT_EQ(GetCalendarTable(1).WeekStartOfDate(EncodeDate(2026, 12, 25)),
            EncodeDate(2026, 12, 20));
  EXPECT_EQ(GetCalendarTable(9).WeekStartOfDate(EncodeDate(2026, 12, 25)),
            EncodeDate(2026, 12, 21));
}

TEST(CalendarTable, LongYears) {
  const TcxCustomCalendarTable& hebrew = GetCalendarTable(8);
  EXPECT_EQ(hebrew.MonthCount(5784), 13);
  EXPECT_TRUE(hebrew.IsExtraDay(5784, 7, 1));
  EXPECT_FALSE(hebrew.IsExtraDay(5784, 7, 30));
  EXPECT_FALSE(hebrew.IsExtraMonth(5785, 7));
  const TcxCustomCalendarTable& hijri = GetCalendarTable(6);
  EXPECT_TRUE(hijri.IsLongYear(2) && hijri.IsLongYear(15) && !hijri.IsLongYear(16));
  EXPECT_TRUE(hijri.IsExtraDay(2, 12, 30));
  EXPECT_FALSE(hijri.IsDayValid(1, 12, 30));
  // The years of a past era are long where the common ones were: 1924 and 1988.
  EXPECT_TRUE(GetCalendarTable(3).IsExtraDay(13, 2, 29, 1));
  EXPECT_TRUE(GetCalendarTable(3).IsExtraDay(63, 2, 29, 2));
  EXPECT_FALSE(GetCalendarTable(3).IsLongYear(13));
  EXPECT_EQ(GetCalendarTable(1).WeeksInYear(2022), 53);
  EXPECT_EQ(hijri.WeeksInYear(1446), 50);
}

}  // namespace
