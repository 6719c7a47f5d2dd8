#include "LocaleDateText.h"

#include <algorithm>

#include "CalendarDateReader.h"
#include "DateArithmetic.h"
#include "DateText.h"
#include "FormatSettings.h"
#include "LocaleFacts.h"
#include "LocaleInfo.h"
#include "SmartDate.h"
#include "TcxCustomCalendarTable.h"
#include "TcxFormatController.h"
#include "Text.h"

namespace {

// "dd/MM/yy" as "dd/MM/yyyy".
std::string WithFourDigitYear(std::string format) {
  const std::size_t year = format.find_first_of("yY");
  const std::size_t end = std::min(format.find_first_not_of("yY", year), format.size());
  if (year != format.npos && end - year == 2) format.insert(year, 2, format[year]);
  return format;
}

std::string DateText(TDateTime date, bool fourDigitYear) {
  const bool hasTime = TimePartOf(date) != 0;
  const bool byProgram = UsesGregorianCalendar();
  std::string format = byProgram ? FormatSettings().ShortDateFormat : UserLocaleFacts().shortDate;
  if (fourDigitYear) format = WithFourDigitYear(format);
  if (byProgram)
    return FormatDateTime(hasTime ? format + " " + FormatSettings().LongTimeFormat : format, date);
  const auto text = GetDateFormatA(format, date);
  if (!text) return DateTimeToStr(date);
  return hasTime ? *text + " " + GetTimeFormatA(date) : *text;
}

TDateTime ReadDate(std::string_view text, bool takesWords) {
  text = Trim(text);
  if (text.empty()) return NullDate;
  TDateTime date = NullDate;
  if (!UsesGregorianCalendar())
    date = CalendarTextToDate(text);
  else if (!takesWords || !SmartTextToDate(text, date))
    date = ReadDateText(text, DateTextKind::Date, FormatSettings()).value_or(NullDate);
  return IsValidDateValue(date) ? date : NullDate;
}

}  // namespace

bool DatesFollowFormatSettings() {
  return GetFormatController()->UseFormatSettings() && UsesGregorianCalendar();
}

std::string DateTimeToDisplayText(TDateTime date, DateDisplay display) {
  if (date == NullDate) return {};
  if (!display.asEdited || !UsesGregorianCalendar()) return DateText(date, display.fourDigitYear);
  const TcxFormatController& formats = *GetFormatController();
  return display.withTime ? FormatDateTime(formats.MaskedDateTimeDisplayFormat(), date)
                          : FormatDateTime(formats.MaskedDateDisplayFormat(), DatePartOf(date));
}

TDateTime TextToDate(std::string_view text) {
  return ReadDate(text, true);
}

bool TryTextToDate(std::string_view text, TDateTime& date) {
  date = ReadDate(text, true);
  return date != NullDate;
}

bool TryTextToDateTime(std::string_view text, TDateTime& date) {
  date = ReadDate(text, false);
  return date != NullDate;
}
