#include "LocaleFacts.h"

#include <unicode/ucal.h>
#include <unicode/udat.h>
#include <unicode/udatpg.h>
#include <unicode/unum.h>

#include <algorithm>
#include <iterator>
#include <string_view>

#include "FormatSettings.h"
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

// The code page has one kind of wide blank; the locale's narrow ones come out as plain blanks.
std::string FromIcu(std::u16string text) {
  for (char16_t& c : text) {
    if (c == 0x202F || c == 0x2009) c = ' ';
    if (c == 0x2212) c = '-';
    if (c == 0x02BB || c == 0x02BC) c = '\'';  // "Sha'ban"
    c = WritableLetter(c);
  }
  std::erase_if(text, [](char16_t c) { return c == 0x200E || c == 0x200F || c == 0x061C; });
  return ToAnsi(text);
}

bool IsWritable(const std::string& text) {
  return text.find('?') == text.npos;
}

std::string Written(const std::string& text, const char* fallback) {
  return text.empty() || !IsWritable(text) ? fallback : text;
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

std::string Picture(const std::string& pattern) {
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

std::string Picture(UDateFormatStyle time, UDateFormatStyle date, const std::string& locale) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::LocalUDateFormatPointer format(
      udat_open(time, date, locale.c_str(), nullptr, 0, nullptr, 0, &status));
  if (U_FAILURE(status)) return {};
  return Picture(FromIcu(IcuText([&](char16_t* buffer, int size, UErrorCode* error) {
    return udat_toPattern(format.getAlias(), false, buffer, size, error);
  })));
}

std::string YearMonthPicture(const std::string& locale) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::LocalUDateTimePatternGeneratorPointer generator(udatpg_open(locale.c_str(), &status));
  if (U_FAILURE(status)) return {};
  return Picture(FromIcu(IcuText([&](char16_t* buffer, int size, UErrorCode* error) {
    return udatpg_getBestPattern(generator.getAlias(), u"yMMMM", 5, buffer, size, error);
  })));
}

// Some have words in the place of signs: "HH 'h' mm 'min'".
char SignOf(const std::string& picture, char fallback) {
  const std::size_t sign = picture.find_first_of("/.:-");
  return sign == picture.npos ? fallback : picture[sign];
}

using FormatSymbols = icu::LocalUDateFormatPointer;

FormatSymbols OpenSymbols(const std::string& locale, const char* calendar) {
  UErrorCode status = U_ZERO_ERROR;
  const std::string name = locale.substr(0, locale.find('@')) + "@calendar=" + calendar;
  return FormatSymbols(
      udat_open(UDAT_SHORT, UDAT_SHORT, name.c_str(), nullptr, 0, nullptr, 0, &status));
}

template <class Names>
void ReadNames(const FormatSymbols& symbols, UDateFormatSymbolType type, int first, Names& names) {
  for (std::size_t i = 0; i < names.size(); ++i)
    names[i] = FromIcu(IcuText([&](char16_t* buffer, int size, UErrorCode* error) {
      return udat_getSymbols(symbols.getAlias(), type, first + static_cast<int>(i), buffer, size,
                             error);
    }));
}

template <class Names>
bool AreWritable(const Names& names) {
  return std::all_of(names.begin(), names.end(), IsWritable);
}

// False when the code page cannot write the locale's names.
bool ReadNames(LocaleFacts& facts, const std::string& locale) {
  const FormatSymbols symbols = OpenSymbols(locale, "gregorian");
  if (symbols.isNull()) return false;
  ReadNames(symbols, UDAT_STANDALONE_MONTHS, 0, facts.monthNames);
  ReadNames(symbols, UDAT_STANDALONE_SHORT_MONTHS, 0, facts.shortMonthNames);
  ReadNames(symbols, UDAT_STANDALONE_WEEKDAYS, 1, facts.dayNames);
  ReadNames(symbols, UDAT_STANDALONE_SHORT_WEEKDAYS, 1, facts.shortDayNames);
  ReadNames(symbols, UDAT_STANDALONE_SHORTER_WEEKDAYS, 1, facts.shortestDayNames);
  std::array<std::string, 2> halves;
  ReadNames(symbols, UDAT_AM_PMS, 0, halves);
  facts.am = Written(halves[0], "AM");
  facts.pm = Written(halves[1], "PM");
  return AreWritable(facts.monthNames) && AreWritable(facts.dayNames);
}

bool ReadCalendarNames(LocaleFacts& facts, const std::string& locale) {
  const bool hebrew = facts.calendar == 8;
  if (!hebrew && facts.calendar != 6) {
    facts.calendarMonthNames.assign(facts.monthNames.begin(), facts.monthNames.end());
    facts.shortCalendarMonthNames.assign(facts.shortMonthNames.begin(),
                                         facts.shortMonthNames.end());
    return true;
  }
  const FormatSymbols symbols = OpenSymbols(locale, hebrew ? "hebrew" : "islamic");
  if (symbols.isNull()) return false;
  facts.calendarMonthNames.resize(hebrew ? 14 : 12);
  facts.shortCalendarMonthNames.resize(hebrew ? 14 : 12);
  ReadNames(symbols, UDAT_STANDALONE_MONTHS, 0, facts.calendarMonthNames);
  ReadNames(symbols, UDAT_STANDALONE_SHORT_MONTHS, 0, facts.shortCalendarMonthNames);
  return AreWritable(facts.calendarMonthNames);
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
int IndexOfLayout(const std::array<std::string_view, N>& layouts, const std::string& layout,
                  int fallback) {
  const auto found = std::find(layouts.begin(), layouts.end(), layout);
  return found == layouts.end() ? fallback : static_cast<int>(found - layouts.begin());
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
  facts.currencyFormat = IndexOfLayout(CurrencyLayouts, positive, 0);
  facts.negativeCurrencyFormat = IndexOfLayout(NegativeCurrencyLayouts, negative, 1);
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
  facts.shortDate = Written(Picture(UDAT_NONE, UDAT_SHORT, locale), "yyyy-MM-dd");
  facts.longDate = Written(Picture(UDAT_NONE, UDAT_FULL, locale), "d MMMM yyyy");
  facts.yearMonth = Written(YearMonthPicture(locale), "MMMM yyyy");
  facts.shortTime = Written(Picture(UDAT_SHORT, UDAT_NONE, locale), "HH:mm");
  facts.longTime = Written(Picture(UDAT_MEDIUM, UDAT_NONE, locale), "HH:mm:ss");
  // A locale whose letters the code page lacks gets the English pictures and names.
  if (!ReadNames(facts, locale)) ReadNames(facts, "en_US");
  if (!ReadCalendarNames(facts, locale)) ReadCalendarNames(facts, "en_US");
  facts.dateSeparator = SignOf(facts.shortDate, ' ');
  facts.timeSeparator = SignOf(facts.longTime, ':');
  // Only there the year means nothing without its era.
  if (facts.calendar == 3) {
    facts.shortDate = "g " + facts.shortDate;
    facts.longDate = "g " + facts.longDate;
  }
  ReadNumbers(facts);
  return facts;
}

}  // namespace

const LocaleFacts& UserLocaleFacts() {
  static LocaleFacts facts = ReadFacts(System().locale);
  if (facts.locale != System().locale) facts = ReadFacts(System().locale);
  return facts;
}
