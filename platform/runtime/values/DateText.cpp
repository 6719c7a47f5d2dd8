#include "DateText.h"

#include <algorithm>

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

namespace {

bool TryRead(std::string_view text, DateTextKind kind, TDateTime& value) {
  const auto read = ReadDateText(text, kind, FormatSettings());
  if (read) value = *read;
  return read.has_value();
}

}  // namespace

bool TryStrToTime(std::string_view text, TDateTime& value) {
  return TryRead(text, DateTextKind::Time, value);
}

bool TryStrToDateTime(std::string_view text, TDateTime& value) {
  return TryRead(text, DateTextKind::Any, value);
}

TDateTime StrToDateTime(std::string_view text) {
  TDateTime value = 0;
  if (TryStrToDateTime(text, value)) return value;
  throw EConvertError("'" + std::string(text) + "' is not a valid date and time");
}
