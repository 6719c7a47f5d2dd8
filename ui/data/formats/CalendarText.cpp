#include "CalendarText.h"

#include "CodePages.h"
#include "DateText.h"
#include "FormatSettings.h"
#include "LocaleDateText.h"
#include "LocaleFacts.h"
#include "LocaleInfo.h"
#include "Numbers.h"

namespace {

TDateTime FirstOfMonth(const TcxCustomCalendarTable& table, TDateTime date) {
  TcxCalendarDate first = table.DecodeToCalendar(date);
  first.Day = 1;
  first.Time = 0;
  return table.CalendarToDate(first);
}

std::string WholeDayName(int day) {
  const auto index = static_cast<std::size_t>(day % 7);
  if (DatesFollowFormatSettings()) return FormatSettings().ShortDayNames[index];
  const LocaleFacts& facts = UserLocaleFacts();
  return UseShortestDayNames ? facts.shortestDayNames[index] : facts.shortDayNames[index];
}

}  // namespace

std::string GetWeekDayName(int day, int charset) {
  if (day < 1 || day > 7) return {};
  const std::string name = WholeDayName(day);
  if (!UseOneLetterDayNames || name.empty()) return name;
  if (charset == DefaultCharSet) charset = GetDefFontCharSet();
  constexpr int simplifiedChinese = 134;
  constexpr int traditionalChinese = 136;
  constexpr int arabic = 178;
  const bool takesLast =
      charset == simplifiedChinese || charset == traditionalChinese || charset == arabic;
  return std::string(1, takesLast && name[0] >= 128 ? name.back() : name[0]);
}

std::optional<std::string> FormatLocaleDate(const std::string& picture, TDateTime date) {
  return DatesFollowFormatSettings() ? FormatDateTime(picture, date)
                                     : GetDateFormatA(picture, date);
}

std::string GetCalendarMonthName(const TcxCustomCalendarTable& table, TDateTime date) {
  if (const auto name = FormatLocaleDate("MMMM", FirstOfMonth(table, date))) return *name;
  const int month = table.DecodeToCalendar(date).Month;
  const auto& names = FormatSettings().LongMonthNames;
  return month > std::ssize(names) ? IntToStr(month) : names[month - 1];
}

std::string GetCalendarYearText(const TcxCustomCalendarTable& table, TDateTime date) {
  const auto text = FormatLocaleDate("yyyy", FirstOfMonth(table, date));
  return text ? *text : IntToStr(table.YearOfDate(date));
}

std::string GetCalendarMonthYearText(const TcxCustomCalendarTable& table, TDateTime date) {
  const std::string picture =
      DatesFollowFormatSettings()
          ? "MMMM yyyy"
          : GetCalendarInfoA(table.CalendarIdentifier(), CAL_SYEARMONTH).value_or("MMMM yyyy");
  if (const auto text = FormatLocaleDate(picture, FirstOfMonth(table, date))) return *text;
  return GetCalendarMonthName(table, date) + " " + GetCalendarYearText(table, date);
}

std::string GetCalendarMonthNameOf(int year, int month, const TcxCustomCalendarTable& table) {
  if (!table.IsMonthValid(year, month)) return {};
  return GetCalendarMonthName(table, table.CalendarToDate({-1, year, month, 1}));
}

std::string GetLocaleDayText(TDateTime date) {
  return FormatLocaleDate("d", date).value_or(FormatDateTime("d", date));
}
