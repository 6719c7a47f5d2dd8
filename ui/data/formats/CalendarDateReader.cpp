#include "CalendarDateReader.h"

#include <algorithm>
#include <string>

#include "CalendarText.h"
#include "DateText.h"
#include "IndexIn.h"
#include "LocaleFacts.h"
#include "LocaleInfo.h"
#include "Numbers.h"
#include "TcxCustomCalendarTable.h"
#include "Text.h"

namespace {

constexpr int kNoNumber = -1;
constexpr int kNoEra = -1;
constexpr int kUnknownEra = -2;

constexpr std::string_view kDigits = "0123456789";

// Hebrew letters are numbers: their values add up.
int HebrewNumber(std::string_view text) {
  constexpr int values[] = {1,  2,  3,  4,  5,  6,  7,  8,  9,  10,  20,  20,  30, 40,
                            40, 50, 50, 60, 70, 80, 80, 90, 90, 100, 200, 300, 400};
  constexpr int alef = 0xE0;
  int sum = 0;
  for (const char c : text)
    if (c >= alef && c < alef + std::ssize(values)) sum += values[c - alef];
  return sum;
}

class CalendarDateReader {
 public:
  explicit CalendarDateReader(std::string_view text) : rest_(text) {}

  TDateTime Read() {
    TcxCalendarDate date;
    if (facts_.shortDate.starts_with('g')) date.Era = TakeEra();
    std::string_view fields[] = {TakeField(facts_.dateSeparator), TakeField(facts_.dateSeparator),
                                 TakeField(' ')};
    // The letters of the date's picture tell the order.
    const std::size_t first = facts_.shortDate.find_first_of("dMy");
    const char order = first == std::string::npos ? 'M' : facts_.shortDate[first];
    if (order == 'M') std::swap(fields[0], fields[1]);
    if (order == 'y') std::swap(fields[0], fields[2]);
    date.Year = ReadYear(fields[2]);
    date.Month = ReadMonth(date, fields[1]);
    date.Day = ReadNumber(fields[0]);
    const std::string_view time = Trim(rest_);
    if (date.Era == kUnknownEra || !table_.IsDayValid(date) ||
        (!time.empty() && !TryStrToTime(time, date.Time)))
      return NullDate;
    return table_.CalendarToDate(date);
  }

 private:
  int TakeEra() {
    const std::size_t digit = std::min(rest_.find_first_of(kDigits), rest_.size());
    const std::string_view name = Trim(rest_.substr(0, digit));
    rest_.remove_prefix(digit);
    if (name.empty()) return kNoEra;
    const int era = IndexWhere(ErasOf(table_.CalendarIdentifier()), [&](const CalendarEra& known) {
      return std::string_view(known.name).find(name) != name.npos;
    });
    return era < 0 ? kUnknownEra : era;
  }

  std::string_view TakeField(char end) {
    rest_ = Trim(rest_);
    // A month between blanks may have two words.
    const bool isName = end == ' ' && !rest_.empty() && kDigits.find(rest_[0]) == kDigits.npos;
    const std::size_t length =
        std::min(isName ? rest_.find_first_of(kDigits) : rest_.find(end), rest_.size());
    std::string_view field = rest_.substr(0, length);
    rest_.remove_prefix(length);
    if (rest_.starts_with(end)) rest_.remove_prefix(1);
    // "2024. 2. 29."
    if (field.ends_with(facts_.dateSeparator)) field.remove_suffix(1);
    return Trim(field);
  }

  int ReadNumber(std::string_view text) const {
    const int letters = IsHebrew() ? HebrewNumber(text) : 0;
    return letters != 0 ? letters : StrToIntDef(text, kNoNumber);
  }

  int ReadYear(std::string_view text) const {
    if (IsHebrew() && HebrewNumber(text) != 0) return HebrewNumber(text) + 5000;
    const int year = StrToIntDef(text, kNoNumber);
    return text.size() > 2 || year < 0 ? year : FullYear(year);
  }

  // The last year that two digits mean tells the century.
  int FullYear(int year) const {
    const auto text = GetCalendarInfoA(table_.CalendarIdentifier(), CAL_ITWODIGITYEARMAX);
    const int last = text ? StrToInt(*text) : table_.YearOfDate(EncodeDate(2049, 12, 31));
    return year + last / 100 * 100 - (last % 100 < year ? 100 : 0);
  }

  int ReadMonth(TcxCalendarDate date, std::string_view text) const {
    const int number = ReadNumber(text);
    if (number != kNoNumber || !table_.IsYearValid(date.Year)) return number;
    date.Day = 1;
    for (date.Month = 1; date.Month <= table_.MonthCount(date.Year, date.Era); ++date.Month)
      for (const char* picture : {"MMMM", "MMM"}) {
        const auto name = FormatLocaleDate(picture, table_.CalendarToDate(date));
        if (name && AnsiSameText(*name, text)) return date.Month;
      }
    return kNoNumber;
  }

  bool IsHebrew() const { return table_.CalendarKind() == TcxCustomCalendarTable::Kind::Both; }

  std::string_view rest_;
  const LocaleFacts& facts_ = UserLocaleFacts();
  const TcxCustomCalendarTable& table_ = GetLocaleCalendarTable();
};

bool HasFourDigitYear(std::string_view text) {
  int digits = 0;
  for (const char c : text)
    if (digits = kDigits.find(c) == kDigits.npos ? 0 : digits + 1; digits == 4) return true;
  return false;
}

}  // namespace

TDateTime CalendarTextToDate(std::string_view text) {
  // A date before the calendar began is written in the common one: "0850/3/5".
  TDateTime common = NullDate;
  if (HasFourDigitYear(text) && TryStrToDateTime(text, common) &&
      common < GetLocaleCalendarTable().FirstSupportedDate())
    return common;
  return CalendarDateReader(text).Read();
}
