#include "LocaleInfo.h"

#include <algorithm>

#include "CalendarFields.h"
#include "LocaleFacts.h"
#include "Numbers.h"
#include "SystemInfo.h"

namespace {

// Writes a picture: `field` answers for a run of one letter, nothing where it stands for itself.
template <class Field>
std::string WritePicture(std::string_view picture, Field field) {
  std::string text;
  for (std::size_t i = 0; i < picture.size();) {
    const char c = picture[i];
    if (c == '\'') {
      const std::size_t end = std::min(picture.find(c, i + 1), picture.size());
      text += picture.substr(i + 1, end - i - 1);
      i = end + 1;
      continue;
    }
    const std::size_t run = std::min(picture.find_first_not_of(c, i), picture.size()) - i;
    const std::optional<std::string> written = field(c, static_cast<int>(run));
    text += written ? *written : std::string(run, c);
    i += run;
  }
  return text;
}

std::string WriteDate(std::string_view picture, TDateTime date, const CalendarFields& fields) {
  const LocaleFacts& facts = UserLocaleFacts();
  const auto weekday = static_cast<std::size_t>(DayOfWeek(date) - 1);
  return WritePicture(picture, [&](char c, int run) -> std::optional<std::string> {
    switch (c) {
      case 'd':
        if (run > 3) return facts.dayNames[weekday];
        if (run == 3) return facts.shortDayNames[weekday];
        return IntToStr(fields.day, run);
      case 'M':
        if (run > 3) return fields.monthName;
        if (run == 3) return fields.shortMonthName;
        return IntToStr(fields.month, run);
      case 'y':
        // Only the common calendar's years are filled up to four digits.
        if (run > 2) return IntToStr(fields.year, facts.calendar == 1 ? 4 : 1);
        return IntToStr(fields.year % 100, run);
      case 'g':
        return fields.era;
      default:
        return {};
    }
  });
}

}  // namespace

std::optional<std::string> GetDateFormatA(const std::string& picture, TDateTime date) {
  const CalendarFields fields = CalendarFieldsOf(UserLocaleFacts().calendar, date);
  if (fields.year == 0) return {};
  return WriteDate(picture, date, fields);
}

std::string GetTimeFormatA(TDateTime time) {
  const LocaleFacts& facts = UserLocaleFacts();
  const TimeParts parts = DecodeTime(time);
  return WritePicture(facts.longTime, [&](char c, int run) -> std::optional<std::string> {
    if (c == 'H') return IntToStr(parts.hour, run);
    if (c == 'h') return IntToStr((parts.hour + 11) % 12 + 1, run);
    if (c == 'm') return IntToStr(parts.minute, run);
    if (c == 's') return IntToStr(parts.second, run);
    if (c == 't') return parts.hour < 12 ? facts.am : facts.pm;
    return {};
  });
}

std::optional<std::string> GetCalendarInfoA(int calendar, CalendarItem item) {
  if (!System().hasCalendarInfo) return {};
  if (item == CAL_SYEARMONTH) return UserLocaleFacts().yearMonth;
  // Two digits of a common year mean 1950 to 2049. Years that count from an era need no century.
  constexpr int lastYear = 2049;
  if (calendar == 3 || calendar == 4) return "99";
  const CalendarFields fields = CalendarFieldsOf(calendar, EncodeDate(lastYear, 12, 31));
  return IntToStr(fields.year);
}
