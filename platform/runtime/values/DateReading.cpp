#include <algorithm>
#include <charconv>
#include <span>
#include <vector>

#include "DateText.h"
#include "FormatSettings.h"
#include "Identifier.h"
#include "Text.h"

namespace {

template <std::size_t Count>
using Names = std::array<std::string, Count>;

const Names<12> kEnglishMonths = {"January",   "February", "March",    "April",
                                  "May",       "June",     "July",     "August",
                                  "September", "October",  "November", "December"};
const Names<7> kEnglishDays = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                               "Thursday", "Friday", "Saturday"};

template <std::size_t Count>
Names<Count> ShortEnglish(Names<Count> names) {
  for (std::string& name : names) name.resize(3);
  return names;
}

bool IsLetter(char c) {
  return AnsiUpperCase(c) != AnsiLowerCase(c);
}

std::string WithPlainBlanks(std::string_view text) {
  constexpr char kHardBlank = '\xA0';
  std::string plain(text);
  std::ranges::replace_if(
      plain, [](char c) { return c < ' ' || c == kHardBlank; }, ' ');
  return plain;
}

// What a format puts between the numbers ("de", "h", "min"), and these.
std::vector<std::string> WordsOf(const std::string& format, std::vector<std::string> words) {
  for (std::size_t start = format.find('\''); start < format.size();) {
    const std::size_t end = std::min(format.find('\'', start + 1), format.size());
    words.emplace_back(Trim(std::string_view(format).substr(start + 1, end - start - 1)));
    start = format.find('\'', end + 1);
  }
  return words;
}

// The fields of a date format in their order: "dmy". The names of days are none.
std::string OrderOf(std::string_view format) {
  std::string order;
  for (std::size_t i = 0, end = 0; i < format.size(); i = end) {
    const char c = AsciiLower(format[i]);
    while (end < format.size() && AsciiLower(format[end]) == c) ++end;
    const bool isField = (c == 'd' && end - i <= 2) || c == 'm' || c == 'y';
    if (isField && order.find(c) == order.npos) order += c;
  }
  return order.size() == 3 ? order : "mdy";
}

struct Number {
  int value = 0;
  std::size_t digits = 0;
};

Number ToNumber(std::string_view digits) {
  Number number{.digits = digits.size()};
  std::from_chars(digits.data(), digits.data() + digits.size(), number.value);
  return number;
}

// Each letter of the order says what the number at its place is.
std::optional<TDateTime> DateOf(std::string_view order, std::span<const Number> fields) {
  DateParts parts{.year = DecodeDate(Date()).year};
  for (std::size_t i = 0; i < fields.size(); ++i) {
    const auto [value, digits] = fields[i];
    // One or three digits are a year that nobody has finished; two mean 1950 to 2049.
    if (order[i] == 'y' ? digits != 2 && digits != 4 : digits > 2) return {};
    if (order[i] == 'y') parts.year = digits == 4 ? value : value + (value < 50 ? 2000 : 1900);
    if (order[i] == 'm') parts.month = value;
    if (order[i] == 'd') parts.day = value;
  }
  TDateTime date = 0;
  if (!TryEncodeDate(parts.year, parts.month, parts.day, date)) return {};
  return date;
}

// Reads a text from its front.
class DateReader {
 public:
  DateReader(std::string_view text, const TFormatSettings& settings)
      : settings_(settings), order_(OrderOf(settings.ShortDateFormat)), text_(text), rest_(text) {}

  bool IsAtEnd() {
    SkipBlanks();
    return rest_.empty();
  }

  // Behind a date: " 09:15", "T09:15".
  bool IsAtTime() {
    const std::string_view read = text_.substr(0, text_.size() - rest_.size());
    if (rest_.starts_with(' ') || read.ends_with(' ')) return true;
    if (!rest_.starts_with('T')) return false;
    rest_.remove_prefix(1);
    return true;
  }

  void TakeDayName() {
    if (TakeName(settings_.LongDayNames, settings_.ShortDayNames, kEnglishDays)) TakeDateBreak();
  }

  // By that many fields. Without a year it is this one.
  std::optional<TDateTime> Date(std::size_t count) {
    std::vector<Number> fields;
    std::size_t monthAt = count;  // where it has its name
    for (; fields.size() < count; TakeDateBreak()) {
      const int month =
          TakeName(settings_.LongMonthNames, settings_.ShortMonthNames, kEnglishMonths);
      if (month && monthAt < count) return {};
      if (month) monthAt = fields.size();
      fields.push_back(month ? Number{month, 2} : ToNumber(TakeDigits()));
      if (fields.back().digits == 0) return {};
    }
    return DateOf(OrderFor(fields, monthAt), fields);
  }

  bool IsAtDigit() const { return !rest_.empty() && IsAsciiDigit(rest_[0]); }

  // "05032024", "050324"; or the year first, as in the names of files. The time may follow at once:
  // "050320241425".
  std::optional<TDateTime> DateOfDigits() {
    std::string_view digits = TakeDigits();
    constexpr std::size_t kWholeDate = 8;
    if (digits.size() == kWholeDate + 4 || digits.size() == kWholeDate + 6) {
      rest_ = {digits.begin() + kWholeDate, rest_.end()};
      digits = digits.substr(0, kWholeDate);
    }
    if (digits.size() != 6 && digits.size() != 8) return {};
    const auto read = [digits](std::string_view order) {
      std::vector<Number> fields;
      std::size_t start = 0;
      for (const char field : order) {
        fields.push_back(ToNumber(digits.substr(start, field == 'y' ? digits.size() - 4 : 2)));
        start += fields.back().digits;
      }
      return DateOf(order, fields);
    };
    constexpr TDateTime kOldest = -328716;  // 1 January 1000
    const auto date = read(order_);
    return digits.size() == 8 && (!date || *date < kOldest) ? read("ymd") : date;
  }

  // An hour alone, or all digits ("0915"), only where nothing but a time can stand.
  std::optional<TDateTime> Time(bool standsAlone) {
    const bool isBehindDate = rest_.size() < text_.size();
    std::optional<int> half = TakeHalf();
    std::string digits(TakeDigits());
    if (digits.size() % 2) digits.insert(0, 1, '0');
    if (digits.empty() || digits.size() > (standsAlone ? 6 : 2)) return {};
    std::vector<int> parts;
    for (std::size_t i = 0; i < digits.size(); i += 2)
      parts.push_back(ToNumber(digits.substr(i, 2)).value);
    while (parts.size() < 3 && (TakeTimeBreak(standsAlone || isBehindDate) ||
                                (standsAlone && TakeCommaOfNumberPad()))) {
      const Number part = ToNumber(TakeDigits());
      if (part.digits > 2) return {};
      parts.push_back(part.value);
    }
    const int millisecond = parts.size() == 3 ? TakeMilliseconds() : 0;
    TakeWord(timeWords_);
    if (!half) half = TakeHalf();
    if (parts.size() == 1 && !half && !standsAlone) return {};
    parts.resize(3);
    constexpr int kNoon = 12;
    if (half && parts[0] > kNoon) return {};
    if (half) parts[0] = parts[0] % kNoon + kNoon * *half;
    TDateTime time = 0;
    if (!TryEncodeTime(parts[0], parts[1], parts[2], millisecond, time)) return {};
    return time;
  }

 private:
  // --- Parts of a text ---

  void SkipBlanks() { rest_.remove_prefix(std::min(rest_.find_first_not_of(' '), rest_.size())); }

  bool IsAtNumber() {
    SkipBlanks();
    return rest_.empty() || IsAsciiDigit(rest_[0]);
  }

  template <class Is>
  std::string_view Front(Is is) const {
    return {rest_.begin(), std::ranges::find_if_not(rest_, is)};
  }

  std::string_view TakeDigits() {
    SkipBlanks();
    const std::string_view digits = Front(&IsAsciiDigit);
    rest_.remove_prefix(digits.size());
    return digits;
  }

  bool TakeMark(const std::string& marks) {
    SkipBlanks();
    if (rest_.empty() || marks.find(rest_[0]) == marks.npos) return false;
    rest_.remove_prefix(1);
    return true;
  }

  bool TakeWord(std::string_view word) {
    if (word.empty() || IsAtNumber()) return false;
    const std::string_view behind = rest_.substr(std::min(word.size(), rest_.size()));
    if (!AnsiSimilarText(rest_.substr(0, word.size()), word) ||
        (!behind.empty() && IsLetter(word.back()) && IsLetter(behind[0])))
      return false;
    rest_ = behind;
    return true;
  }
  bool TakeWord(const std::vector<std::string>& words) {
    return std::ranges::any_of(words, [this](const auto& word) { return TakeWord(word); });
  }

  // The number of a name, from 1; 0 for none. Its beginning will do if no other begins so: "Sept".
  template <std::size_t Count>
  int TakeName(const Names<Count>& names, const Names<Count>& shortNames,
               const Names<Count>& english) {
    if (IsAtNumber()) return 0;
    for (const Names<Count>& each : {names, shortNames, english, ShortEnglish(english)})
      for (std::size_t i = 0; i < Count; ++i)
        if (TakeWord(each[i])) return TakeMark("."), static_cast<int>(i) + 1;
    constexpr std::size_t kLeast = 3;
    const std::string_view word = Front(&IsLetter);
    const auto begins = [word](const std::string& name) {
      return AnsiSimilarText(std::string_view(name).substr(0, word.size()), word);
    };
    if (word.size() < kLeast || std::ranges::count_if(names, begins) != 1) return 0;
    rest_.remove_prefix(word.size());
    return static_cast<int>(std::ranges::find_if(names, begins) - names.begin()) + 1;
  }

  // --- Dates ---

  // "/", ", ", " de ", "th of ".
  void TakeDateBreak() {
    TakeMark({settings_.DateSeparator, '.', '/', '-', ','});
    while (TakeWord(dateWords_)) TakeMark(".");
  }

  // What each field is: as people have it here, but for a year of four digits and a month's name.
  std::string OrderFor(std::span<const Number> fields, std::size_t monthAt) const {
    const bool hasName = monthAt < fields.size();
    std::string order = fields.front().digits == 4             ? "ymd"
                        : hasName && fields.back().digits == 4 ? "dmy"
                                                               : order_;
    if (fields.size() == 2) std::erase(order, 'y');
    if (hasName) {
      std::erase(order, 'm');
      order.insert(monthAt, 1, 'm');
    }
    return order;
  }

  // --- Times ---

  // Morning 0, afternoon 1.
  std::optional<int> TakeHalf() {
    const std::vector<std::string> halves[] = {
        {WithPlainBlanks(settings_.TimeAMString), "AM", "a.m.", "a"},
        {WithPlainBlanks(settings_.TimePMString), "PM", "p.m.", "p"}};
    for (const int half : {0, 1})
      if (TakeWord(halves[half])) return half;
    return {};
  }

  // ":", " h ", and "." where nobody can take it for a date's.
  bool TakeTimeBreak(bool mayBePoint) {
    if (TakeWord(timeWords_)) return true;
    const bool isBeforeDigit = rest_.size() > 1 && IsAsciiDigit(rest_[1]);
    return isBeforeDigit && TakeMark({settings_.TimeSeparator, mayBePoint ? '.' : ':', ':'});
  }

  // The number pads of many countries have no other mark. "1,5" is an hour and a half.
  bool TakeCommaOfNumberPad() {
    const bool isMark = rest_.starts_with(',') && rest_.size() > 2 && IsAsciiDigit(rest_[1]) &&
                        IsAsciiDigit(rest_[2]);
    if (isMark) rest_.remove_prefix(1);
    return isMark;
  }

  int TakeMilliseconds() {
    if (!TakeMark({settings_.DecimalSeparator, '.', ','})) return 0;
    std::string digits(TakeDigits());
    digits.resize(3, '0');
    return ToNumber(digits).value;
  }

  const TFormatSettings& settings_;
  const std::string order_;
  const std::vector<std::string> dateWords_ =
      WordsOf(settings_.ShortDateFormat + settings_.LongDateFormat, {"st", "nd", "rd", "th", "of"});
  const std::vector<std::string> timeWords_ = WordsOf(settings_.LongTimeFormat, {"h", "Uhr"});
  const std::string_view text_;
  std::string_view rest_;
};

}  // namespace

std::optional<TDateTime> ReadDateText(std::string_view text, DateTextKind kind,
                                      const TFormatSettings& settings) {
  const std::string plain = WithPlainBlanks(text);
  const auto readTime = [](DateReader reader, bool standsAlone) {
    const auto time = reader.Time(standsAlone);
    return reader.IsAtEnd() ? time : std::nullopt;
  };
  const auto readDate = [&](int fields, bool hasDayName) -> std::optional<TDateTime> {
    DateReader reader(plain, settings);
    if (hasDayName) reader.TakeDayName();
    const auto date = fields == 1 ? reader.DateOfDigits() : reader.Date(fields);
    if (!date) return {};
    const bool goesOn = fields == 1 && reader.IsAtDigit();
    reader.TakeDayName();
    if (reader.IsAtEnd()) return date;
    const auto time = goesOn || reader.IsAtTime() ? readTime(reader, goesOn) : std::nullopt;
    return time ? std::optional(JoinDateTime(*date, *time)) : std::nullopt;
  };
  const bool mayBeDate = kind == DateTextKind::Date || kind == DateTextKind::Any;
  for (int fields = 3; mayBeDate && fields > (kind == DateTextKind::Date ? 0 : 1); --fields)
    for (const bool hasDayName : {false, true})
      if (const auto date = readDate(fields, hasDayName)) return date;
  if (kind == DateTextKind::Date) return {};
  return readTime(DateReader(plain, settings), kind == DateTextKind::TimeAlone);
}
