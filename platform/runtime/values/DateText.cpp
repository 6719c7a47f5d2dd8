#include "DateText.h"

#include <algorithm>
#include <optional>

#include "Exception.h"
#include "FormatSettings.h"
#include "Identifier.h"
#include "Numbers.h"
#include "Quotes.h"
#include "Text.h"

namespace {

// Writes one date by one pattern.
class DateWriter {
 public:
  explicit DateWriter(TDateTime value)
      : date_(DecodeDate(value)), time_(DecodeTime(value)), weekday_(DayOfWeek(value)) {}

  void Write(std::string_view pattern, int depth = 0) {
    const bool halves = HasHalves(pattern);
    char previous = 0;  // the field before this one
    for (std::size_t i = 0; i < pattern.size();) {
      const char c = AsciiLower(pattern[i]);
      if (c == '\'' || c == '"') {
        const std::size_t end = std::min(pattern.find(c, i + 1), pattern.size());
        text_ += pattern.substr(i + 1, end - i - 1);
        i = end + 1;
        continue;
      }
      if (const std::size_t length = HalfLength(pattern.substr(i))) {
        WriteHalf(pattern.substr(i, length));
        i += length;
        continue;
      }
      std::size_t run = 1;
      while (i + run < pattern.size() && AsciiLower(pattern[i + run]) == c) ++run;
      const bool minutes = c == 'm' && previous == 'h';
      if (!WriteField(minutes ? 'n' : c, static_cast<int>(run), halves, depth)) {
        run = 1;
        WriteOther(pattern[i]);
      } else {
        previous = c;
      }
      i += run;
    }
  }

  std::string Text() && { return std::move(text_); }

 private:
  static std::size_t HalfLength(std::string_view rest) {
    for (std::string_view half : {"am/pm", "a/p", "ampm"})
      if (SameIdentifier(rest.substr(0, half.size()), half)) return half.size();
    return 0;
  }

  static bool HasHalves(std::string_view pattern) {
    Quotes quotes;
    for (std::size_t i = 0; i < pattern.size(); ++i)
      if (!quotes.Cover(pattern[i]) && HalfLength(pattern.substr(i))) return true;
    return false;
  }

  void WriteHalf(std::string_view half) {
    const bool morning = time_.hour < 12;
    if (half.size() == 4)
      text_ += morning ? FormatSettings().TimeAMString : FormatSettings().TimePMString;
    else if (half.size() == 5)
      text_ += half.substr(morning ? 0 : 3, 2);
    else
      text_ += half[morning ? 0 : 2];
  }

  void WriteOther(char c) {
    if (c == '/')
      WriteSeparator(FormatSettings().DateSeparator);
    else if (c == ':')
      WriteSeparator(FormatSettings().TimeSeparator);
    else
      text_ += c;
  }

  void WriteSeparator(char c) {
    if (c) text_ += c;
  }

  void WriteNumber(int number, int digits) { text_ += IntToStr(number, digits); }

  void WriteNested(std::string_view pattern, int depth) {
    // A format that names itself ends here.
    if (depth < 2) Write(pattern, depth + 1);
  }

  bool WriteField(char field, int run, bool halves, int depth) {
    const TFormatSettings& settings = FormatSettings();
    switch (field) {
      case 'y':
        run > 2 ? WriteNumber(date_.year, 4) : WriteNumber(date_.year % 100, 2);
        return true;
      case 'm':
        WriteMonth(run);
        return true;
      case 'd':
        WriteDay(run, depth);
        return true;
      case 'h':
        WriteNumber(halves ? (time_.hour + 11) % 12 + 1 : time_.hour, std::min(run, 2));
        return true;
      case 'n':
        WriteNumber(time_.minute, std::min(run, 2));
        return true;
      case 's':
        WriteNumber(time_.second, std::min(run, 2));
        return true;
      case 'z':
        WriteNumber(time_.millisecond, std::min(run, 3));
        return true;
      case 't':
        WriteNested(run > 1 ? settings.LongTimeFormat : settings.ShortTimeFormat, depth);
        return true;
      case 'c':
        WriteNested(settings.ShortDateFormat, depth);
        if (time_.hour || time_.minute || time_.second || time_.millisecond) {
          text_ += ' ';
          WriteNested(settings.LongTimeFormat, depth);
        }
        return true;
      default:
        return false;
    }
  }

  void WriteMonth(int run) {
    if (run < 3) return WriteNumber(date_.month, run);
    if (date_.month == 0) return;
    const auto index = static_cast<std::size_t>(date_.month - 1);
    text_ +=
        run == 3 ? FormatSettings().ShortMonthNames[index] : FormatSettings().LongMonthNames[index];
  }

  void WriteDay(int run, int depth) {
    const auto index = static_cast<std::size_t>(weekday_ - 1);
    if (run < 3) return WriteNumber(date_.day, run);
    if (run == 3) text_ += FormatSettings().ShortDayNames[index];
    if (run == 4) text_ += FormatSettings().LongDayNames[index];
    if (run == 5) WriteNested(FormatSettings().ShortDateFormat, depth);
    if (run > 5) WriteNested(FormatSettings().LongDateFormat, depth);
  }

  DateParts date_;
  TimeParts time_;
  int weekday_;
  std::string text_;
};

// Reads a text from its front.
class DateReader {
 public:
  explicit DateReader(std::string_view text) : rest_(Trim(text)) {}

  bool AtEnd() const { return rest_.empty(); }

  std::optional<int> Number() {
    SkipBlanks();
    int value = 0;
    std::size_t digits = 0;
    for (; digits < rest_.size() && IsAsciiDigit(rest_[digits]); ++digits) {
      if (digits == 4) return {};
      value = value * 10 + (rest_[digits] - '0');
    }
    if (digits == 0) return {};
    rest_.remove_prefix(digits);
    lastDigits_ = digits;
    return value;
  }
  // Of the number read last.
  std::size_t LastDigits() const { return lastDigits_; }

  // Blanks before it do not count.
  bool Take(char c) {
    const std::size_t at = c == ' ' ? 0 : rest_.find_first_not_of(' ');
    if (!c || at >= rest_.size() || rest_[at] != c) return false;
    rest_.remove_prefix(at + 1);
    return true;
  }

  bool IsAtNumber() {
    SkipBlanks();
    return !rest_.empty() && IsAsciiDigit(rest_[0]);
  }

  // Four digits, as no day and no month has.
  bool IsAtYear() {
    SkipBlanks();
    return rest_.size() > 4 && std::ranges::all_of(rest_.substr(0, 4), IsAsciiDigit) &&
           !IsAsciiDigit(rest_[4]);
  }

  bool TakeWord(std::string_view word) {
    SkipBlanks();
    if (word.empty() || !AnsiSameText(rest_.substr(0, word.size()), word)) return false;
    rest_.remove_prefix(word.size());
    return true;
  }

  void SkipBlanks() {
    while (!rest_.empty() && rest_[0] == ' ') rest_.remove_prefix(1);
  }

 private:
  std::string_view rest_;
  std::size_t lastDigits_ = 0;
};

// Morning 0, afternoon 1. The user's own words, and the English ones everywhere.
std::optional<int> TakeHalf(DateReader& reader) {
  const TFormatSettings& settings = FormatSettings();
  if (reader.TakeWord(settings.TimeAMString) || reader.TakeWord("AM")) return 0;
  if (reader.TakeWord(settings.TimePMString) || reader.TakeWord("PM")) return 1;
  return {};
}

// A word of the user's own format: some write "18 h 00 min".
bool TakeTimeWord(DateReader& reader) {
  const std::string& format = FormatSettings().LongTimeFormat;
  for (std::size_t start = format.find('\''); start < format.size();) {
    const std::size_t end = std::min(format.find('\'', start + 1), format.size());
    const std::string_view word = Trim(std::string_view(format).substr(start + 1, end - start - 1));
    if (reader.TakeWord(word)) return true;
    start = format.find('\'', end + 1);
  }
  return false;
}

// The rest of the text as a time.
bool ReadTime(DateReader reader, TDateTime& time) {
  std::optional<int> half = TakeHalf(reader);
  const char separator = FormatSettings().TimeSeparator;
  std::optional<int> hour = reader.Number();
  if (!hour || !(TakeTimeWord(reader) || reader.Take(separator))) return false;
  const std::optional<int> minute = reader.Number();
  if (!minute) return false;
  std::optional<int> second = 0;
  std::optional<int> millisecond = 0;
  if (TakeTimeWord(reader) ? reader.IsAtNumber() : reader.Take(separator)) {
    second = reader.Number();
    if (second && reader.Take(FormatSettings().DecimalSeparator)) millisecond = reader.Number();
    TakeTimeWord(reader);
  }
  if (!half) half = TakeHalf(reader);
  reader.SkipBlanks();
  if (!second || !millisecond || !reader.AtEnd()) return false;
  if (half) {
    if (*hour < 1 || *hour > 12) return false;
    hour = *hour % 12 + 12 * *half;
  }
  return TryEncodeTime(*hour, *minute, *second, *millisecond, time);
}

std::optional<int> ReadMonth(DateReader& reader) {
  const TFormatSettings& settings = FormatSettings();
  for (const auto* names : {&settings.LongMonthNames, &settings.ShortMonthNames})
    for (std::size_t i = 0; i < names->size(); ++i)
      if (reader.TakeWord((*names)[i])) return static_cast<int>(i) + 1;
  return reader.Number();
}

// "Fri 5/3/2024": the numbers tell the date.
void SkipDayName(DateReader& reader) {
  const TFormatSettings& settings = FormatSettings();
  for (const auto* names : {&settings.LongDayNames, &settings.ShortDayNames})
    for (const std::string& name : *names) {
      DateReader behind = reader;
      if (!behind.TakeWord(name) || (!behind.Take(',') && !behind.Take('.') && !behind.Take(' ')))
        continue;
      reader = behind;
      return;
    }
}

// The fields of the short date format in their order: "dmy". The names of days are none.
std::string DateOrder() {
  const std::string& format = FormatSettings().ShortDateFormat;
  std::string order;
  for (std::size_t i = 0, end = 0; i < format.size(); i = end) {
    const char c = AsciiLower(format[i]);
    while (end < format.size() && AsciiLower(format[end]) == c) ++end;
    const bool isField = (c == 'd' && end - i <= 2) || c == 'm' || c == 'y';
    if (isField && order.find(c) == order.npos) order += c;
  }
  return order.size() == 3 ? order : "mdy";
}

// Two digits mean the years 1950 to 2049.
int FullYear(int year, std::size_t digits) {
  if (digits > 2) return year;
  return year + (year < 50 ? 2000 : 1900);
}

// The user's own separator and the common ones; but "10.30" is a time where people write it so.
bool TakeDateBreak(DateReader& reader) {
  const TFormatSettings& settings = FormatSettings();
  if (reader.Take(settings.DateSeparator)) return true;
  for (const char c : {'.', '/', '-'})
    if (c != settings.TimeSeparator && reader.Take(c)) return true;
  return false;
}

// A date at the front of the text, by that many fields; without a year it is this one.
bool ReadDate(DateReader& reader, int fields, TDateTime& date) {
  std::string order = DateOrder();
  SkipDayName(reader);
  if (order[0] != 'y' && reader.IsAtYear()) order = "ymd";
  DateParts parts;
  if (fields == 2) {
    std::erase(order, 'y');
    parts.year = DecodeDate(Date()).year;
  }
  for (char field : order) {
    if (field != order[0] && !TakeDateBreak(reader) && !reader.Take(' ')) return false;
    const std::optional<int> value = field == 'm' ? ReadMonth(reader) : reader.Number();
    if (!value) return false;
    if (field == 'd') parts.day = *value;
    if (field == 'm') parts.month = *value;
    if (field == 'y') parts.year = FullYear(*value, reader.LastDigits());
  }
  TakeDateBreak(reader);
  return TryEncodeDate(parts.year, parts.month, parts.day, date);
}

TDateTime Converted(std::string_view text, bool (*parse)(std::string_view, TDateTime&),
                    const char* kind) {
  TDateTime value = 0;
  if (parse(text, value)) return value;
  throw EConvertError("'" + std::string(text) + "' is not a valid " + kind);
}

}  // namespace

std::string FormatDateTime(std::string_view pattern, TDateTime value) {
  DateWriter writer(value);
  writer.Write(pattern.empty() ? "c" : pattern);
  return std::move(writer).Text();
}

std::string DateToStr(TDateTime value) {
  return FormatDateTime(FormatSettings().ShortDateFormat, value);
}

std::string TimeToStr(TDateTime value) {
  return FormatDateTime(FormatSettings().LongTimeFormat, value);
}

std::string DateTimeToStr(TDateTime value) {
  return FormatDateTime("c", value);
}

bool TryStrToTime(std::string_view text, TDateTime& value) {
  return ReadTime(DateReader(text), value);
}

bool TryStrToDateTime(std::string_view text, TDateTime& value) {
  for (int fields : {3, 2}) {
    DateReader reader(text);
    TDateTime date = 0;
    TDateTime time = 0;
    if (!ReadDate(reader, fields, date)) continue;
    if (!reader.AtEnd() && !ReadTime(reader, time)) continue;
    value = JoinDateTime(date, time);
    return true;
  }
  return TryStrToTime(text, value);
}

TDateTime StrToDateTime(std::string_view text) {
  return Converted(text, TryStrToDateTime, "date and time");
}
