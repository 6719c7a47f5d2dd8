#include "LocaleFacts.h"

#include <unicode/ucal.h>
#include <unicode/udat.h>
#include <unicode/unorm2.h>
#include <unicode/unum.h>

#include <algorithm>
#include <iterator>
#include <string_view>

#include "SystemInfo.h"
#include "Text.h"

namespace {

// ICU functions that fill a buffer, as one that answers a text.
template <class Fill>
std::u16string IcuText(Fill fill) {
  char16_t buffer[256];
  UErrorCode status = U_ZERO_ERROR;
  const int length = fill(buffer, static_cast<int>(std::size(buffer)), &status);
  return U_SUCCESS(status) ? std::u16string(buffer, static_cast<std::size_t>(length))
                           : std::u16string();
}

// The letter without the accent that the code page lacks: "ő" as "o".
char16_t WritableLetter(char16_t c) {
  if (ToAnsi(std::u16string(1, c)) != "?") return c;
  UErrorCode status = U_ZERO_ERROR;
  const UNormalizer2* normalizer = unorm2_getNFDInstance(&status);
  char16_t parts[8];
  const int count = unorm2_getDecomposition(normalizer, c, parts, 8, &status);
  return U_SUCCESS(status) && count > 0 ? parts[0] : c;
}

// The code page has one kind of wide blank; the locale's narrow ones come out as plain blanks.
std::string FromIcu(std::u16string text) {
  for (char16_t& c : text) {
    if (c == 0x202F || c == 0x2009) c = ' ';
    if (c == 0x2212) c = '-';
    c = WritableLetter(c);
  }
  std::erase_if(text, [](char16_t c) { return c == 0x200E || c == 0x200F || c == 0x061C; });
  return ToAnsi(text);
}

bool IsWritable(const std::string& text) {
  return text.find('?') == text.npos;
}

int CalendarIdentifier(const std::string& type) {
  if (type == "japanese") return 3;
  if (type == "roc") return 4;
  if (type == "dangi") return 5;
  if (type.starts_with("islamic")) return 6;
  if (type == "buddhist") return 7;
  if (type == "hebrew") return 8;
  return 1;
}

std::string Picture(UDateFormatStyle time, UDateFormatStyle date, const char* locale) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::LocalUDateFormatPointer format(
      udat_open(time, date, locale, nullptr, 0, nullptr, 0, &status));
  if (U_FAILURE(status)) return {};
  const std::string pattern = FromIcu(IcuText([&](char16_t* buffer, int size, UErrorCode* error) {
    return udat_toPattern(format.getAlias(), false, buffer, size, error);
  }));
  std::string picture;
  bool quoted = false;
  for (std::size_t i = 0; i < pattern.size();) {
    const char c = pattern[i];
    std::size_t run = pattern.find_first_not_of(c, i);
    run = std::min(run, pattern.size()) - i;
    if (c == '\'') quoted = quoted != (run % 2 == 1);
    if (quoted || c == '\'') {
      picture.append(run, c);
    } else if (c == 'y' || c == 'u' || c == 'r') {
      picture += "yyyy";
    } else if (c == 'M' || c == 'L') {
      picture.append(std::min<std::size_t>(run, 4), 'M');
    } else if (c == 'E' || c == 'c') {
      picture += run >= 4 ? "dddd" : "ddd";
    } else if (c == 'a' || c == 'b' || c == 'B') {
      picture += "tt";
    } else if (c != 'G') {
      picture.append(run, c);
    }
    i += run;
  }
  return std::string(Trim(picture));
}

char SeparatorAfterField(const std::string& picture, char fallback) {
  const std::size_t field = picture.find_first_not_of("dMyHhg");
  return field == picture.npos || field == 0 || picture[field] == '\'' ? fallback : picture[field];
}

template <std::size_t N>
void ReadNames(const UDateFormat* format, UDateFormatSymbolType type, int first,
               std::array<std::string, N>& names) {
  for (std::size_t i = 0; i < N; ++i)
    names[i] = FromIcu(IcuText([&](char16_t* buffer, int size, UErrorCode* error) {
      return udat_getSymbols(format, type, first + static_cast<int>(i), buffer, size, error);
    }));
}

// Names are those of the Gregorian calendar; false when the code page cannot write them.
bool ReadNames(LocaleFacts& facts, const std::string& locale) {
  UErrorCode status = U_ZERO_ERROR;
  const std::string gregorian = locale.substr(0, locale.find('@')) + "@calendar=gregorian";
  const icu::LocalUDateFormatPointer format(
      udat_open(UDAT_SHORT, UDAT_SHORT, gregorian.c_str(), nullptr, 0, nullptr, 0, &status));
  if (U_FAILURE(status)) return false;
  ReadNames(format.getAlias(), UDAT_STANDALONE_MONTHS, 0, facts.monthNames);
  ReadNames(format.getAlias(), UDAT_STANDALONE_SHORT_MONTHS, 0, facts.shortMonthNames);
  ReadNames(format.getAlias(), UDAT_STANDALONE_WEEKDAYS, 1, facts.dayNames);
  ReadNames(format.getAlias(), UDAT_STANDALONE_SHORT_WEEKDAYS, 1, facts.shortDayNames);
  ReadNames(format.getAlias(), UDAT_STANDALONE_SHORTER_WEEKDAYS, 1, facts.shortestDayNames);
  std::array<std::string, 2> halves;
  ReadNames(format.getAlias(), UDAT_AM_PMS, 0, halves);
  facts.am = halves[0].empty() || !IsWritable(halves[0]) ? "AM" : halves[0];
  facts.pm = halves[1].empty() || !IsWritable(halves[1]) ? "PM" : halves[1];
  return std::all_of(facts.monthNames.begin(), facts.monthNames.end(), IsWritable) &&
         std::all_of(facts.dayNames.begin(), facts.dayNames.end(), IsWritable);
}

// "¤#,##0.00" as "Sn", "-#,##0.00 ¤" as "-n S".
std::string MoneyLayout(std::u16string_view pattern) {
  std::string layout;
  for (char16_t c : pattern) {
    char token = 0;
    if (c == 0xA4) token = 'S';
    if (c == '#' || c == '0') token = 'n';
    if (c == '-' || c == '(' || c == ')') token = static_cast<char>(c);
    if (c == ' ' || c == 0xA0 || c == 0x202F) token = ' ';
    if (token && (layout.empty() || layout.back() != token)) layout += token;
  }
  return layout;
}

template <std::size_t N>
int IndexOfLayout(const std::string_view (&layouts)[N], const std::string& layout, int fallback) {
  const auto found = std::find(std::begin(layouts), std::end(layouts), layout);
  return found == std::end(layouts) ? fallback : static_cast<int>(found - std::begin(layouts));
}

void ReadNumbers(LocaleFacts& facts) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::LocalUNumberFormatPointer format(
      unum_open(UNUM_CURRENCY, nullptr, 0, facts.locale.c_str(), nullptr, &status));
  if (U_FAILURE(status)) return;
  const auto symbol = [&](UNumberFormatSymbol which) {
    return FromIcu(IcuText([&](char16_t* buffer, int size, UErrorCode* error) {
      return unum_getSymbol(format.getAlias(), which, buffer, size, error);
    }));
  };
  const auto separator = [&](UNumberFormatSymbol which, char fallback) {
    const std::string text = symbol(which);
    return text.size() == 1 && text != "?" ? text[0] : fallback;
  };
  facts.decimalSeparator = separator(UNUM_DECIMAL_SEPARATOR_SYMBOL, '.');
  facts.thousandSeparator =
      separator(UNUM_GROUPING_SEPARATOR_SYMBOL, facts.decimalSeparator == ',' ? '.' : ',');
  facts.currency = symbol(UNUM_CURRENCY_SYMBOL);
  if (!IsWritable(facts.currency)) {
    const std::string code = symbol(UNUM_INTL_CURRENCY_SYMBOL);
    facts.currency = code == "TRY" ? "TL" : code;
  }
  facts.currencyDecimals = unum_getAttribute(format.getAlias(), UNUM_FRACTION_DIGITS);

  const std::u16string pattern = IcuText([&](char16_t* buffer, int size, UErrorCode* error) {
    return unum_toPattern(format.getAlias(), false, buffer, size, error);
  });
  const std::size_t split = pattern.find(u';');
  const std::string positive = MoneyLayout(std::u16string_view(pattern).substr(0, split));
  const std::string negative = split == pattern.npos
                                   ? "-" + positive
                                   : MoneyLayout(std::u16string_view(pattern).substr(split));
  static constexpr std::string_view positives[] = {"Sn", "nS", "S n", "n S"};
  static constexpr std::string_view negatives[] = {"(Sn)", "-Sn",  "S-n",   "Sn-",  "(nS)", "-nS",
                                                   "n-S",  "nS-",  "-n S",  "-S n", "n S-", "S n-",
                                                   "S -n", "n- S", "(S n)", "(n S)"};
  facts.currencyFormat = IndexOfLayout(positives, positive, 0);
  facts.negativeCurrencyFormat = IndexOfLayout(negatives, negative, 1);
}

void ReadCalendar(LocaleFacts& facts) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::LocalUCalendarPointer calendar(
      ucal_open(nullptr, 0, facts.locale.c_str(), UCAL_DEFAULT, &status));
  if (U_FAILURE(status)) return;
  facts.calendar = CalendarIdentifier(ucal_getType(calendar.getAlias(), &status));
  facts.firstDayOfWeek = (ucal_getAttribute(calendar.getAlias(), UCAL_FIRST_DAY_OF_WEEK) + 5) % 7;
  const int days = ucal_getAttribute(calendar.getAlias(), UCAL_MINIMAL_DAYS_IN_FIRST_WEEK);
  facts.firstWeekOfYear = days >= 7 ? 1 : days >= 4 ? 2 : 0;
}

LocaleFacts ReadFacts(const std::string& locale) {
  LocaleFacts facts;
  facts.locale = locale;
  ReadCalendar(facts);
  facts.shortDate = Picture(UDAT_NONE, UDAT_SHORT, locale.c_str());
  facts.longDate = Picture(UDAT_NONE, UDAT_FULL, locale.c_str());
  facts.shortTime = Picture(UDAT_SHORT, UDAT_NONE, locale.c_str());
  facts.longTime = Picture(UDAT_MEDIUM, UDAT_NONE, locale.c_str());
  // A locale whose letters the code page lacks gets the English pictures and names.
  if (!ReadNames(facts, locale)) ReadNames(facts, "en_US");
  if (facts.shortDate.empty() || !IsWritable(facts.shortDate)) facts.shortDate = "yyyy-MM-dd";
  if (facts.longDate.empty() || !IsWritable(facts.longDate)) facts.longDate = "d MMMM yyyy";
  if (facts.shortTime.empty() || !IsWritable(facts.shortTime)) facts.shortTime = "HH:mm";
  if (facts.longTime.empty() || !IsWritable(facts.longTime)) facts.longTime = "HH:mm:ss";
  facts.dateSeparator = SeparatorAfterField(facts.shortDate, '/');
  facts.timeSeparator = SeparatorAfterField(facts.longTime, ':');
  // Only there the year means nothing without its era.
  if (facts.calendar == 3) {
    facts.shortDate = "g" + facts.shortDate;
    facts.longDate = "g" + facts.longDate;
  }
  ReadNumbers(facts);
  return facts;
}

}  // namespace

const LocaleFacts& UserLocaleFacts() {
  static LocaleFacts facts;
  if (facts.locale != System().locale) facts = ReadFacts(System().locale);
  return facts;
}
