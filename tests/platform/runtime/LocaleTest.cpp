#include <gtest/gtest.h>

#include "CodePages.h"
#include "DateText.h"
#include "FormatSettings.h"
#include "LocaleFacts.h"
#include "LocaleInfo.h"
#include "SystemInfo.h"
#include "Text.h"

namespace {

TEST(LocaleFacts, TurkishAndEnglish) {
  const auto facts = [](const char* name) {
    const ScopedSystem locale(name);
    const LocaleFacts& is = UserLocaleFacts();
    return AnsiToUtf8(is.shortDate + "|" + is.longTime + "|" + is.dateSeparator + "|" +
                      is.shortDayNames[1] + "|" + is.shortestDayNames[2] + "|" + is.monthNames[7]) +
           std::to_string(is.firstDayOfWeek) + std::to_string(is.firstWeekOfYear) +
           std::to_string(is.calendar);
  };
  EXPECT_EQ(facts("tr_TR"), "d.MM.yyyy|HH:mm:ss|.|Pzt|Sa|Ağustos001");
  EXPECT_EQ(facts("en_US"), "M/d/yyyy|h:mm:ss tt|/|Mon|Tu|August601");
}

TEST(LocaleFacts, TimesWithWordsInThemHaveAColonElsewhere) {
  const ScopedSystem locale("fr_CA");
  const TDateTime time = EncodeTime(15, 7, 9, 0);
  EXPECT_EQ(TimeToStr(time), "15 h 07 min 09 s");
  EXPECT_EQ(FormatDateTime("hh:nn:ss", time), "15:07:09");
  EXPECT_EQ(StrToDateTime("15:07:09"), time);
  EXPECT_EQ(StrToDateTime(TimeToStr(time)), time);
}

TEST(LocaleInfo, DatesInEveryCalendar) {
  struct Case {
    const char* locale;
    int calendar;
    TDateTime date;
    const char* picture;
    const char* text;
  };
  const TDateTime leapDay = EncodeDate(2024, 2, 29);
  for (const Case& c :
       {Case{"tr_TR", 1, leapDay, nullptr, "29.02.2024"},
        Case{"tr_TR", 1, leapDay, "d MMMM yyyy dddd", "29 Şubat 2024 Perşembe"},
        Case{"en_US", 1, leapDay, "ddd, 'the' d. MMM yy", "Thu, the 29. Feb 24"},
        Case{"ja_JP@calendar=japanese", 3, leapDay, nullptr, "Heisei 36/2/29"},
        Case{"ja_JP@calendar=japanese", 3, EncodeDate(1926, 12, 24), nullptr, "Taisho 15/12/24"},
        Case{"zh_TW@calendar=roc", 4, leapDay, "yyyy/M/d", "113/2/29"},
        Case{"ko_KR@calendar=dangi", 5, leapDay, "yyyy/M/d", "4357/2/29"},
        Case{"ar_SA", 6, EncodeDate(622, 7, 18), "d MMMM yyyy", "1 Muharram 1"},
        Case{"ar_SA", 6, leapDay, "d/M/yyyy", "20/8/1445"},
        Case{"th_TH", 7, leapDay, "d/M/yyyy", "29/2/2567"},
        Case{"he_IL@calendar=hebrew", 8, leapDay, "d/M/yyyy MMMM", "20/6/5784 Adar I"},
        Case{"he_IL@calendar=hebrew", 8, EncodeDate(2024, 3, 24), "d/M/yyyy MMMM",
             "14/7/5784 Adar II"},
        Case{"he_IL@calendar=hebrew", 8, EncodeDate(2025, 3, 14), "d/M/yyyy MMMM",
             "14/6/5785 Adar"}}) {
    const ScopedSystem locale(c.locale);
    EXPECT_EQ(UserLocaleFacts().calendar, c.calendar) << c.locale;
    EXPECT_EQ(AnsiToUtf8(GetDateFormatA(c.picture ? c.picture : UserLocaleFacts().shortDate, c.date)
                             .value_or("")),
              c.text)
        << c.locale;
  }
  const ScopedSystem japanese("ja_JP@calendar=japanese");
  EXPECT_FALSE(GetDateFormatA("d", EncodeDate(1800, 1, 1)));
  EXPECT_EQ(FormatSettings().ShortDateFormat, "yyyy/M/d");
}

TEST(LocaleInfo, TimesAndCalendarFacts) {
  SystemInfo system = System();
  system.locale = "en_US";
  {
    const ScopedSystem scope(system);
    EXPECT_EQ(GetTimeFormatA(0.5), "12:00:00 PM");
    EXPECT_EQ(GetCalendarInfoA(1, CAL_SYEARMONTH), "MMMM yyyy");
    EXPECT_EQ(GetCalendarInfoA(1, CAL_ITWODIGITYEARMAX), "2049");
    EXPECT_EQ(GetCalendarInfoA(7, CAL_ITWODIGITYEARMAX), "2592");
  }
  system.hasCalendarInfo = false;
  const ScopedSystem scope(system);
  EXPECT_FALSE(GetCalendarInfoA(1, CAL_SYEARMONTH));
}

TEST(CodePages, ThereAndBack) {
  struct Case {
    int page;
    const char* utf8;
    const char* bytes;
  };
  for (const Case& c :
       {Case{0, "ığ", "\xFD\xF0"}, Case{1254, "€", "\x80"}, Case{1251, "Да", "\xC4\xE0"},
        Case{1253, "Ω", "\xD9"}, Case{1255, "א", "\xE0"}, Case{932, "日", "\x93\xFA"},
        Case{936, "中", "\xD6\xD0"}, Case{949, "가", "\xB0\xA1"}, Case{950, "中", "\xA4\xA4"},
        Case{874, "ก", "\xA1"}, Case{65001, "日ı", "日ı"}}) {
    EXPECT_EQ(WideCharToMultiByte(c.page, Utf8ToWide(c.utf8)), c.bytes) << c.page;
    EXPECT_EQ(WideToUtf8(MultiByteToWideChar(c.page, c.bytes)), c.utf8) << c.page;
  }
  EXPECT_EQ(WideCharToMultiByte(1251, u"日a"), "?a");
  EXPECT_EQ(WideCharToMultiByte(12345, u"a"), "");
  // Every byte of the system's page survives.
  std::string all;
  for (int i = 0; i < 256; ++i) all += static_cast<char>(i);
  EXPECT_EQ(ToAnsi(ToWide(all)), all);
  EXPECT_EQ(Utf8ToAnsi("a\xFF\xC3"), "a??");
  // As a Mac names its files.
  EXPECT_EQ(Utf8ToAnsi("U\u0308ber x\u0301.txt"), Tr("Über x?.txt"));
}

TEST(SystemInfo, ComesBackAfterATest) {
  const SystemInfo before = System();
  FormatSettings().ShortDateFormat = "changed";
  {
    const ScopedSystem scope(before.locale == "de_DE" ? "fr_FR" : "de_DE");
    EXPECT_NE(FormatSettings().ShortDateFormat, "changed");
  }
  EXPECT_EQ(FormatSettings().ShortDateFormat, "changed");
  EXPECT_EQ(System().locale, before.locale);
  FormatSettings() = LocaleFormatSettings();
}

}  // namespace
