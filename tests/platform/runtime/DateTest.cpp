#include <gtest/gtest.h>

#include <sstream>

#include "Calendars.h"
#include "DateText.h"
#include "Exception.h"
#include "FormatSettings.h"
#include "Guards.h"
#include "SystemInfo.h"
#include "Text.h"

namespace {

TEST(Dates, EveryDayComesBack) {
  TDateTime day = EncodeDate(1, 1, 1);
  EXPECT_EQ(day, 1 - DateDelta);
  int year = 1;
  int month = 1;
  int number = 1;
  for (; day <= MaxDateTime; ++day) {
    const DateParts parts = DecodeDate(day);
    ASSERT_TRUE(parts.year == year && parts.month == month && parts.day == number) << day;
    ASSERT_EQ(EncodeDate(year, month, number), day);
    if (++number > DaysInMonth(year, month)) {
      number = 1;
      if (++month > 12) {
        month = 1;
        ++year;
      }
    }
  }
  EXPECT_EQ(year, 10000);
  EXPECT_EQ(EncodeDate(100, 1, 1), MinDateTime);
  EXPECT_EQ(EncodeDate(1899, 12, 30), 0);
  EXPECT_EQ(DayOfWeek(EncodeDate(2026, 12, 25)), 6);
  EXPECT_EQ(DayOfWeek(EncodeDate(100, 1, 1)), 6);
}

TEST(Dates, EverySecondComesBack) {
  for (TDateTime date : {-100000.0, -1.0, 0.0, 1.0, 46381.0, 2958465.0})
    for (int second = 0; second < 86400; ++second) {
      const TDateTime value = JoinDateTime(date, second * 1000.0 / 86400000);
      const TimeParts time = DecodeTime(value);
      ASSERT_EQ((time.hour * 60 + time.minute) * 60 + time.second, second);
      ASSERT_EQ(time.millisecond, 0);
      ASSERT_EQ(DateTimeToTimeStamp(value).Date, date + DateDelta);
    }
  const TTimeStamp stamp = DateTimeToTimeStamp(-1.25);
  EXPECT_EQ(stamp.Time, 6 * 3600000);
  EXPECT_EQ(TimeStampToDateTime(stamp), -1.25);
}

struct DayCase {
  const CalendarSystem& calendar;
  DateParts common;
  CalendarDay day;
  int yearLength;
};

TEST(Calendars, KnownDays) {
  const CalendarSystem& hijri = HijriCalendar();
  const CalendarSystem& hebrew = HebrewCalendar();
  for (const DayCase& c : {DayCase{GregorianCalendar(), {2024, 12, 31}, {2024, 12, 31}, 366},
                           DayCase{GregorianCalendar(), {1900, 3, 1}, {1900, 3, 1}, 365},
                           DayCase{hijri, {622, 7, 18}, {1, 1, 1}, 354},
                           DayCase{hijri, {2024, 2, 29}, {1445, 8, 20}, 355},
                           DayCase{hijri, {9999, 12, 31}, {9666, 4, 3}, 354},
                           DayCase{hebrew, {1583, 1, 1}, {5343, 4, 7}, 355},
                           DayCase{hebrew, {1584, 1, 1}, {5344, 4, 17}, 355},
                           DayCase{hebrew, {1585, 1, 1}, {5345, 5, 1}, 383},
                           DayCase{hebrew, {1586, 1, 1}, {5346, 4, 11}, 354},
                           DayCase{hebrew, {1587, 1, 1}, {5347, 4, 21}, 385},
                           DayCase{hebrew, {2024, 3, 24}, {5784, 7, 14}, 383},
                           DayCase{hebrew, {2046, 10, 1}, {5807, 1, 1}, 355},
                           DayCase{hebrew, {2239, 1, 1}, {5999, 4, 24}, 385},
                           DayCase{hebrew, {2239, 9, 29}, {5999, 13, 29}, 385}}) {
    const int number =
        static_cast<int>(EncodeDate(c.common.year, c.common.month, c.common.day)) + DateDelta;
    const CalendarDay day = c.calendar.DayOf(number);
    EXPECT_TRUE(day.year == c.day.year && day.month == c.day.month && day.day == c.day.day)
        << c.common.year << ": " << day.year << "/" << day.month << "/" << day.day;
    EXPECT_EQ(c.calendar.DayNumber(c.day), number);
    EXPECT_EQ(c.calendar.YearLength(c.day.year), c.yearLength) << c.day.year;
  }
}

// Month follows month without a gap, and each day between belongs to the one it lies in.
TEST(Calendars, EveryMonthFollowsTheLast) {
  for (const CalendarSystem* calendar :
       {&GregorianCalendar(), &HijriCalendar(), &HebrewCalendar()}) {
    int number = calendar->NewYear(1);
    for (int year = 1; year < 9999; ++year) {
      ASSERT_EQ(number, calendar->NewYear(year));
      for (int month = 1; month <= calendar->MonthCount(year); ++month) {
        const int length = calendar->MonthLength(year, month);
        for (const int day : {1, length}) {
          const CalendarDay back = calendar->DayOf(number + day - 1);
          ASSERT_TRUE(back.year == year && back.month == month && back.day == day)
              << year << "/" << month << "/" << day;
        }
        number += length;
      }
    }
  }
}

TEST(Dates, ImpossibleOnesRaise) {
  const DateParts bad[] = {{2023, 2, 29}, {1900, 2, 29}, {2024, 13, 1}, {2024, 0, 1},
                           {2024, 4, 31}, {0, 1, 1},     {10000, 1, 1}, {2024, 1, 0}};
  for (const DateParts& date : bad)
    EXPECT_THROW(EncodeDate(date.year, date.month, date.day), EConvertError);
  EXPECT_THROW(EncodeTime(24, 0, 0, 0), EConvertError);
  EXPECT_THROW(EncodeTime(0, 0, 0, 1000), EConvertError);
  EXPECT_EQ(DecodeDate(NullDate).year, 0);
  EXPECT_EQ(DecodeDate(1e300).year, 0);
}

TEST(DateText, Patterns) {
  const ScopedSystem english("en_US");
  const TDateTime noon = EncodeDate(2024, 3, 5) + EncodeTime(15, 4, 9, 7);
  const TDateTime midnight = EncodeDate(2024, 3, 5) + EncodeTime(0, 30, 0, 0);
  struct Case {
    const char* pattern;
    TDateTime value;
    const char* text;
  };
  for (const Case& c :
       {Case{"d dd ddd dddd", noon, "5 05 Tue Tuesday"},
        Case{"m mm mmm MMMM yy yyyy", noon, "3 03 Mar March 24 2024"},
        Case{"hh:nn:ss ampm", noon, "03:04:09 PM"}, Case{"hh:mm:ss AMPM", midnight, "12:30:00 AM"},
        Case{"h 'h' m", noon, "15 h 4"}, Case{"mm hh mm", noon, "03 15 04"},
        Case{"h:n a/p", noon, "3:4 p"}, Case{"h:n AM/PM", noon, "3:4 PM"},
        Case{"ss.zzz", noon, "09.007"}, Case{"\"day\" d/m", noon, "day 5/3"},
        Case{"", noon, "3/5/2024 3:04:09 PM"}, Case{"ddd ", noon, "Tue "},
        Case{"ddddd t", noon, "3/5/2024 3:04 PM"}})
    EXPECT_EQ(FormatDateTime(c.pattern, c.value), c.text) << c.pattern;

  EXPECT_EQ(DateTimeToStr(EncodeDate(2024, 3, 5)), "3/5/2024");
  const ScopedValue format(FormatSettings().ShortDateFormat, "c");
  EXPECT_LT(DateToStr(noon).size(), 100u) << "a format that names itself must come to an end";
}

TEST(DateText, ReadsWhatPeopleType) {
  const ScopedSystem turkish("tr_TR");
  const int thisYear = DecodeDate(Date()).year;
  const TDateTime date = EncodeDate(2024, 3, 5);
  struct Case {
    const char* text;
    TDateTime value;
  };
  for (const Case& c :
       {Case{"5.3.2024", date}, Case{"05.03.24", date}, Case{"5 3 2024", date},
        Case{"5 Mart 2024", date}, Case{"5/3/2024", date}, Case{"2024-03-05", date},
        Case{"2024/3/5 13:30", date + 0.5625}, Case{"5-3-24", date},
        Case{"5.3.49", EncodeDate(2049, 3, 5)}, Case{"5.3.50", EncodeDate(1950, 3, 5)},
        Case{"5.3", EncodeDate(thisYear, 3, 5)}, Case{" 5.3.2024  13:30 ", date + 0.5625},
        Case{"5.3 13:30", EncodeDate(thisYear, 3, 5) + 0.5625}, Case{"13:30", 0.5625},
        Case{"1:30 pm", 0.5625}, Case{"30.12.1899 6:00", 0.25}, Case{"29.12.1899 6:00", -1.25}})
    EXPECT_EQ(StrToDateTime(Tr(c.text)), c.value) << c.text;
  for (const char* text : {"", "5", "31.4.2024", "5.3.2024x", "5.3.2024 25:00", "13:60", "13:30 pm",
                           "1.2.3.4", "99999.1.1", "x", "13:05:", "13:05:09:", "2024-13-05"})
    EXPECT_THROW(StrToDateTime(text), EConvertError) << text;
  TDateTime time = 0;
  EXPECT_FALSE(TryStrToTime("13", time));
  EXPECT_TRUE(TryStrToTime("13:05:09", time));
  EXPECT_EQ(time, EncodeTime(13, 5, 9, 0));
}

// What people in each country mean. "-" is no date, or one that might be another.
TEST(DateText, TextsMeanWhatPeopleThereMean) {
  struct Case {
    const char* locales;
    const char* text;
    const char* value;
  };
  constexpr auto everywhere = "en_US de_DE tr_TR fr_CA hu_HU ja_JP fi_FI es_ES";
  constexpr auto yearFirst = "fr_CA hu_HU ja_JP";
  const std::string thisYear = FormatDateTime("yyyy", Date());
  const std::string march = thisYear + "-03-10 00:00:00";
  for (const Case& c : {
           Case{"en_US", "3/10/21 9:15", "2021-03-10 09:15:00"},
           Case{"en_US", "3/10/2021 9:15 PM", "2021-03-10 21:15:00"},
           Case{"en_US", "Wed 3/10/2021", "2021-03-10 00:00:00"},
           Case{"en_US", "3.10.21", "2021-03-10 00:00:00"},
           Case{"en_US", "10 3 2021", "2021-10-03 00:00:00"},
           Case{"en_US", "03102021", "2021-03-10 00:00:00"},
           Case{"en_US", "031020212115", "2021-03-10 21:15:00"},
           Case{"en_US", "031020210915 PM", "2021-03-10 21:15:00"},
           Case{"en_US", "031020212515", "-"},
           Case{"en_US", "3/10", march.c_str()},
           Case{"en_US", "1/32/2026", "-"},
           Case{"en_US", "12/35/2026", "-"},
           Case{"en_US", "31/12/2027", "-"},
           Case{"de_DE tr_TR fi_FI es_ES", "10.3.21", "2021-03-10 00:00:00"},
           Case{"de_DE tr_TR fi_FI es_ES", "10 3 2021 21.15", "2021-03-10 21:15:00"},
           Case{"de_DE", "Mi., 10. März 2021", "2021-03-10 00:00:00"},
           Case{"tr_TR", "10 MART 2021 Çarşamba", "2021-03-10 00:00:00"},
           Case{"tr_TR", "10 mart 2021 9:15 ÖS", "2021-03-10 21:15:00"},
           Case{"es_ES", "mar 9 mar 2021", "2021-03-09 00:00:00"},
           Case{"es_ES", "10 de marzo de 2021", "2021-03-10 00:00:00"},
           Case{"fr_CA", "21-3-10 18 h 05 min 07 s", "2021-03-10 18:05:07"},
           Case{"hu_HU", "2021. március 10. 9:15", "2021-03-10 09:15:00"},
           Case{yearFirst, "21/3/10", "2021-03-10 00:00:00"},
           Case{yearFirst, "3/10/2021", "-"},
           Case{everywhere, "2021-03-10", "2021-03-10 00:00:00"},
           Case{everywhere, "2021-03-10T09:15:00", "2021-03-10 09:15:00"},
           Case{everywhere, "20210310", "2021-03-10 00:00:00"},
           Case{everywhere, "20210310211507", "2021-03-10 21:15:07"},
           Case{everywhere, "March 10, 2021", "2021-03-10 00:00:00"},
           Case{everywhere, "10-Mar-2021", "2021-03-10 00:00:00"},
           Case{everywhere, "10th of March 2021", "2021-03-10 00:00:00"},
           Case{everywhere, "March 10", march.c_str()},
           Case{everywhere, "0050-03-10", "0050-03-10 00:00:00"},
           Case{everywhere, "2021-03-10 24:00", "-"},
           Case{everywhere, "2021-02-29", "-"},
           Case{everywhere, "2021-03", "-"},
           Case{everywhere, "March 2021", "-"},
           Case{everywhere, "3 10 202", "-"},
           Case{everywhere, "9:15", "-"},
           Case{everywhere, "5", "-"},
       }) {
    std::istringstream names(c.locales);
    for (std::string name; names >> name;) {
      const ScopedSystem locale(name.c_str());
      const auto date = ReadDateText(Tr(c.text), DateTextKind::Date, FormatSettings());
      EXPECT_EQ(date ? FormatDateTime("yyyy'-'mm'-'dd hh':'nn':'ss", *date) : "-", c.value)
          << name << ": " << c.text;
    }
  }
}

TEST(DateText, WhereOnlyATimeStands) {
  const ScopedSystem turkish("tr_TR");
  for (const auto& [text, time] : {std::pair{"9", "09:00:00.000"},
                                   {"21:15", "21:15:00.000"},
                                   {"9.10", "09:10:00.000"},
                                   {"8:5", "08:05:00.000"},
                                   {"915", "09:15:00.000"},
                                   {"211507", "21:15:07.000"},
                                   {"9:15 ÖS", "21:15:00.000"},
                                   {"9:15 pm", "21:15:00.000"},
                                   {"9:15 p", "21:15:00.000"},
                                   {"12:30 a.m.", "00:30:00.000"},
                                   {"0:30PM", "12:30:00.000"},
                                   {"18h30", "18:30:00.000"},
                                   {"14:05 Uhr", "14:05:00.000"},
                                   {"14,05", "14:05:00.000"},
                                   {"1,5", "-"},
                                   {"9:15:07,25", "09:15:07.250"},
                                   {"24:00", "-"},
                                   {"9:60", "-"},
                                   {"25", "-"},
                                   {"21:15 PM", "-"},
                                   {"9/15", "-"},
                                   {"9:15x", "-"},
                                   {"2021-03-10 9:15", "-"}}) {
    const auto read = ReadDateText(Tr(text), DateTextKind::TimeAlone, FormatSettings());
    EXPECT_EQ(read ? FormatDateTime("hh':'nn':'ss'.'zzz", *read) : "-", time) << text;
  }
}

// A time may be written with the same marks.
TEST(DateText, WhereADateOrATimeMayStandADateIsOne) {
  for (const char* name : {"fi_FI", "da_DK"}) {
    const ScopedSystem locale(name);
    EXPECT_EQ(StrToDateTime("11.10.25"), EncodeDate(2025, 10, 11)) << name;
    EXPECT_EQ(StrToDateTime("11.40"), EncodeTime(11, 40, 0, 0)) << name;
  }
}

// What one locale writes, it must read again.
TEST(DateText, EveryLocaleReadsItsOwnDates) {
  for (const char* name :
       {"tr_TR", "en_US", "en_GB", "de_DE", "fr_FR", "es_ES", "it_IT", "nl_NL", "pt_BR", "pl_PL",
        "cs_CZ", "hu_HU", "fi_FI", "sv_SE", "da_DK", "nb_NO", "hr_HR", "ru_RU", "el_GR", "ar_EG",
        "he_IL", "ja_JP", "zh_CN", "ko_KR", "lt_LT", "az_AZ", "th_TH", "fa_IR", "fr_CA", "root"}) {
    const ScopedSystem locale(name);
    for (const TDateTime value : {EncodeDate(2024, 11, 5) + EncodeTime(15, 4, 9, 0),
                                  EncodeDate(1987, 1, 23), EncodeDate(2001, 10, 31) + 0.5}) {
      const std::string text = DateTimeToStr(value);
      TDateTime back = 0;
      EXPECT_TRUE(TryStrToDateTime(text, back)) << name << ": " << AnsiToUtf8(text);
      EXPECT_EQ(back, value) << name << ": " << AnsiToUtf8(text);
    }
    const TDateTime evening = EncodeTime(20, 11, 44, 0);
    TDateTime back = 0;
    EXPECT_TRUE(TryStrToTime(TimeToStr(evening), back)) << name;
    EXPECT_EQ(back, evening) << name;
    for (const std::string& month : FormatSettings().LongMonthNames)
      EXPECT_TRUE(!month.empty() && month.find('?') == month.npos) << name;
  }
}

TEST(FormatSettings, FollowTheLocale) {
  struct Case {
    const char* locale;
    char decimal, thousand, date;
    const char* shortDate;
    const char* longDate;
    const char* time;
    const char* currency;
    int currencyFormat, negative;
    const char* march;
    const char* sunday;
  };
  for (const Case& c : {Case{"tr_TR", ',', '.', '.', "d.MM.yyyy", "d MMMM yyyy dddd", "HH:mm:ss",
                             "TL", 0, 1, "Mart", "Pazar"},
                        Case{"en_US", '.', ',', '/', "M/d/yyyy", "dddd, MMMM d, yyyy",
                             "h:mm:ss AMPM", "$", 0, 1, "March", "Sunday"},
                        Case{"de_DE", ',', '.', '.', "dd.MM.yyyy", "dddd, d. MMMM yyyy", "HH:mm:ss",
                             "€", 3, 8, "März", "Sonntag"}}) {
    const ScopedSystem locale(c.locale);
    const TFormatSettings& settings = FormatSettings();
    EXPECT_EQ(settings.DecimalSeparator, c.decimal) << c.locale;
    EXPECT_EQ(settings.ThousandSeparator, c.thousand) << c.locale;
    EXPECT_EQ(settings.DateSeparator, c.date) << c.locale;
    EXPECT_EQ(settings.ShortDateFormat, c.shortDate);
    EXPECT_EQ(settings.LongDateFormat, c.longDate);
    EXPECT_EQ(settings.LongTimeFormat, c.time);
    EXPECT_EQ(AnsiToUtf8(settings.CurrencyString), c.currency);
    EXPECT_EQ(settings.CurrencyFormat, c.currencyFormat) << c.locale;
    EXPECT_EQ(settings.NegCurrFormat, c.negative) << c.locale;
    EXPECT_EQ(AnsiToUtf8(settings.LongMonthNames[2]), c.march);
    EXPECT_EQ(settings.LongDayNames[0], c.sunday);
    EXPECT_FALSE(settings.TimeAMString.empty());
  }
}

}  // namespace
