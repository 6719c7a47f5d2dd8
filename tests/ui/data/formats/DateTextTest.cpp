#include "CalendarText.h"
#include "CodePages.h"
#include "DateArithmetic.h"
#include "FormatsTest.h"
#include "Guards.h"
#include "LocaleDateText.h"
#include "Numbers.h"

namespace {

using DateTextTest = FormatsTest;

TDateTime Moment(int year, int month, int day, int hour = 0, int minute = 0) {
  return JoinDateTime(EncodeDate(year, month, day), EncodeTime(hour, minute, 0, 0));
}

// What is shown can be typed again, whatever the calendar.
TEST_F(DateTextTest, ThereAndBackInEveryLocale) {
  struct Case {
    const char* locale;
    const char* text;  // of 29 February 2024, 10:30
  };
  for (const Case& c :
       {Case{"tr_TR", "29.02.2024 10:30:00"}, Case{"en_US", "2/29/2024 10:30:00 AM"},
        Case{"fi_FI", "29.2.2024 10.30.00"}, Case{"hu_HU", "2024. 02. 29. 10:30:00"},
        Case{"ja_JP@calendar=japanese", "Heisei 36/2/29 10:30:00"},
        Case{"zh_TW@calendar=roc", "113/2/29 AM10:30:00"},
        Case{"ko_KR@calendar=dangi", "4357. 2. 29. AM 10:30:00"},
        Case{"ar_SA", "20/8/1445 10:30:00 AM"}, Case{"th_TH", "29/2/2567 10:30:00"},
        Case{"he_IL@calendar=hebrew", "5784-06-20 10:30:00"},
        Case{"en_US@calendar=hebrew", "20 Adar I 5784 10:30:00 AM"}}) {
    SetLocale(c.locale);
    EXPECT_EQ(DateTimeToDisplayText(Moment(2024, 2, 29, 10, 30)), c.text);
    for (const bool useFormatSettings : {true, false}) {
      GetFormatController()->SetUseFormatSettings(useFormatSettings);
      for (const TDateTime date :
           {Moment(2024, 2, 29, 10, 30), Moment(2024, 2, 29, 22, 30), Moment(2024, 3, 1),
            Moment(1989, 1, 7), Moment(1926, 12, 24), Moment(1912, 9, 3), Moment(2025, 9, 22)}) {
        const std::string text = DateTimeToDisplayText(date);
        EXPECT_EQ(TextToDate(" " + text + " "), date) << c.locale << ": " << text;
        TDateTime read = 0;
        EXPECT_TRUE(TryTextToDateTime(text, read)) << text;
        EXPECT_EQ(read, date) << c.locale << ": " << text;
        if (!UsesGregorianCalendar()) continue;
        EXPECT_EQ(TextToDate(DateTimeToDisplayText(date, {.asEdited = true})), date) << text;
      }
    }
  }
}

TEST_F(DateTextTest, WhatCanBeTyped) {
  struct Case {
    const char* locale;
    const char* text;
    TDateTime date;
  };
  for (const Case& c : {
           Case{"tr_TR", "", NullDate},
           Case{"tr_TR", "5 aralık 2024", Moment(2024, 12, 5)},
           Case{"tr_TR", "5.12.24", Moment(2024, 12, 5)},
           Case{"tr_TR", "5   12\t2024", Moment(2024, 12, 5)},
           Case{"tr_TR", "30.2.2024", NullDate},
           Case{"tr_TR", "5.12.12024", NullDate},
           Case{"tr_TR", "5.12.0050", Moment(50, 12, 5)},
           Case{"tr_TR", "9:15", NullDate},
           Case{"tr_TR", "today+9999999", NullDate},
           Case{"tr_TR", "abc", NullDate},
           Case{"en_US", "12/5/2024 9:15 pm", Moment(2024, 12, 5, 21, 15)},
           Case{"th_TH", "5/12/67", Moment(2024, 12, 5)},
           Case{"th_TH", "31/2/2567", NullDate},
           Case{"th_TH", "5/12/2567 25:00", NullDate},
           Case{"th_TH", "5/12", NullDate},
           Case{"th_TH", "", NullDate},
           Case{"ar_SA", "20/sha'ban/1445", Moment(2024, 2, 29)},
           Case{"ja_JP@calendar=japanese", "S 60/5/1", Moment(1985, 5, 1)},
           Case{"ja_JP@calendar=japanese", "6/5/1", Moment(1994, 5, 1)},
           Case{"ja_JP@calendar=japanese", "Reiwa 6/5/1", NullDate},
           Case{"he_IL@calendar=hebrew", "84-6-20", Moment(2024, 2, 29)},
           Case{"he_IL@calendar=hebrew", "5785-13-1", NullDate},
       }) {
    SetLocale(c.locale);
    EXPECT_EQ(TextToDate(Tr(c.text)), c.date) << c.locale << ": " << c.text;
  }
  // Hebrew letters count.
  const std::string year = WideCharToMultiByte(1255, u"\u05EA\u05E9\u05E4\u05D3");
  const std::string day = WideCharToMultiByte(1255, u"\u05DB");
  EXPECT_EQ(TextToDate(year + "-6-" + day), Moment(2024, 2, 29));
}

TEST_F(DateTextTest, TheFirstYearsHaveFourDigits) {
  for (const char* locale : {"tr_TR", "en_US", "fr_CA", "hu_HU", "ja_JP"}) {
    SetLocale(locale);
    for (const TDateTime date : {Moment(1, 1, 1), Moment(99, 12, 31, 9, 15)})
      EXPECT_EQ(TextToDate(DateTimeToDisplayText(date)), date) << DateTimeToDisplayText(date);
  }
}

TEST_F(DateTextTest, NoTextDoesHarm) {
  Randomize(1);
  const std::string_view pieces[] = {"1",  "29",   "0",      "2024",        "-",     "/",
                                     ".",  ":",    " ",      "99999999999", "today", "+",
                                     "AM", "\xE0", "Heisei", "Adar ",       "Mart ", "\t"};
  for (const char* locale :
       {"tr_TR", "en_US", "ja_JP@calendar=japanese", "ar_SA", "en_US@calendar=hebrew"}) {
    SetLocale(locale);
    for (int i = 0; i < 2000; ++i) {
      std::string text;
      for (int length = Random(10); length >= 0; --length)
        text += pieces[Random(static_cast<int>(std::size(pieces)))];
      ASSERT_TRUE(IsValidDateValue(TextToDate(text))) << locale << ": " << text;
    }
  }
}

TEST_F(DateTextTest, TwoDigitYearsNeedNoCalendarInfo) {
  SystemInfo system = System();
  system.locale = "th_TH";
  system.hasCalendarInfo = false;
  const ScopedSystem scope(system);
  EXPECT_EQ(TextToDate("5/12/67"), Moment(2024, 12, 5));
}

TEST_F(DateTextTest, ProgramFormatsGoBeforeTheLocales) {
  SetLocale("tr_TR");
  FormatSettings().ShortDateFormat = "yy-MM-dd 'of' mmm";
  FormatSettings().DateSeparator = '-';
  FormatSettings().LongMonthNames[1] = "Second";
  const TDateTime date = Moment(2024, 2, 29);
  EXPECT_EQ(DateTimeToDisplayText(date), Tr("24-02-29 of Şub"));
  EXPECT_EQ(TextToDate("24-2-29"), date);
  EXPECT_EQ(GetCalendarMonthName(GetLocaleCalendarTable(), date), Tr("Şubat"));
  GetFormatController()->SetUseFormatSettings(true);
  EXPECT_EQ(DateTimeToDisplayText(date, {.fourDigitYear = true}), Tr("2024-02-29 of Şub"));
  EXPECT_EQ(TextToDate("24-2-29"), date);
  EXPECT_EQ(GetCalendarMonthYearText(GetLocaleCalendarTable(), date), "Second 2024");
  EXPECT_EQ(GetWeekDayName(2, DefaultCharSet), "S");
}

TEST_F(DateTextTest, CalendarCaptions) {
  struct Case {
    const char* locale;
    TDateTime date;
    const char* month;
    const char* year;
    const char* both;
  };
  for (const Case& c : {
           Case{"tr_TR", Moment(2024, 2, 29), "Şubat", "2024", "Şubat 2024"},
           Case{"hu_HU", Moment(2024, 2, 29), "február", "2024", "2024. február"},
           Case{"ar_SA", Moment(2024, 2, 29), "Sha'ban", "1445", "Sha'ban 1445"},
           Case{"ja_JP@calendar=japanese", Moment(1868, 9, 9), "September", "1", "September 1"},
           Case{"he_IL@calendar=hebrew", Moment(2024, 3, 24), "Adar II", "5784", "Adar II 5784"},
       }) {
    SetLocale(c.locale);
    const TcxCustomCalendarTable& table = GetLocaleCalendarTable();
    EXPECT_EQ(AnsiToUtf8(GetCalendarMonthName(table, c.date)), c.month);
    EXPECT_EQ(GetCalendarYearText(table, c.date), c.year);
    EXPECT_EQ(AnsiToUtf8(GetCalendarMonthYearText(table, c.date)), c.both);
  }
  EXPECT_EQ(GetCalendarMonthNameOf(5784, 13, GetLocaleCalendarTable()), "Elul");
  EXPECT_EQ(GetCalendarMonthNameOf(5785, 13, GetLocaleCalendarTable()), "");
  EXPECT_EQ(GetLocaleDayText(Moment(2024, 2, 29)), "20");
}

TEST_F(DateTextTest, DayNames) {
  SetLocale("tr_TR");
  std::string letters;
  for (int day = 0; day <= 8; ++day) letters += GetWeekDayName(day, DefaultCharSet);
  EXPECT_EQ(AnsiToUtf8(letters), "PSÇPCCP");
  EXPECT_EQ(GetWeekDayName(3, 136), "r");
  const ScopedValue whole(UseOneLetterDayNames, false);
  EXPECT_EQ(AnsiToUtf8(GetWeekDayName(3, DefaultCharSet)), "Çar");
  const ScopedValue shortest(UseShortestDayNames, true);
  EXPECT_EQ(AnsiToUtf8(GetWeekDayName(3, DefaultCharSet)), "Ça");
}

}  // namespace
