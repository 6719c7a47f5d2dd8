#include "Meaning.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <optional>

namespace {

using Texts = std::vector<std::string>;

const Texts kEnglishMonths = {"january",   "february", "march",    "april",
                              "may",       "june",     "july",     "august",
                              "september", "october",  "november", "december"};
const Texts kEnglishDays = {"sun", "mon", "tue", "wed", "thu", "fri", "sat"};

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

// Of these languages the letters beyond ASCII that matter here.
std::string Lower(std::string text) {
  for (char& c : text)
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
  constexpr std::pair<const char*, const char*> kLetters[] = {
      {"Ä", "ä"}, {"Ö", "ö"}, {"Ü", "ü"}, {"Á", "á"}, {"É", "é"}, {"İ", "i"},
      {"Ş", "ş"}, {"Ç", "ç"}, {"Ğ", "ğ"}, {"ı", "i"}, {"Û", "û"}};
  for (const auto& [upper, lower] : kLetters)
    for (std::size_t at; (at = text.find(upper)) != text.npos;)
      text.replace(at, std::string(upper).size(), lower);
  return text;
}

std::string Trimmed(std::string text) {
  for (std::size_t at; (at = text.find("\u00A0")) != text.npos;) text.replace(at, 2, " ");
  text.erase(0, std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  text.erase(text.find_last_not_of(" \t\r\n") + 1);
  return text;
}

std::string Upper(const Country& country, std::string text) {
  const bool isTurkish = std::string(country.locale) == "tr_TR";
  std::string upper;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    if (c >= 'a' && c <= 'z') {
      upper += c == 'i' && isTurkish ? "İ" : std::string(1, static_cast<char>(c - 32));
      continue;
    }
    constexpr std::pair<const char*, const char*> kLetters[] = {
        {"é", "É"}, {"ı", "I"}, {"ğ", "Ğ"}, {"ü", "Ü"}, {"ş", "Ş"}, {"ö", "Ö"}, {"ç", "Ç"}};
    const std::string letter = text.substr(i, 2);
    const auto found = std::find_if(std::begin(kLetters), std::end(kLetters),
                                    [&](const auto& pair) { return letter == pair.first; });
    if (found == std::end(kLetters)) {
      upper += c;
      continue;
    }
    upper += found->second;
    ++i;
  }
  return upper;
}

// The entry itself, or the first that begins so.
Texts EntriesOf(const std::string& typed) {
  std::string text = Lower(typed);
  // Leads on from one to the next.
  if (text.find_first_not_of(text[0]) == text.npos) text.resize(1);
  for (const std::string& entry : kEntries)
    if (Lower(entry) == text) return {entry};
  for (const std::string& entry : kEntries)
    if (!text.empty() && Lower(entry).starts_with(text)) return {entry};
  return {};
}

Texts CodesOf(std::string typed) {
  if (typed.size() > 3 && typed[3] == '-') typed.erase(3, 1);
  const bool isCode = typed.size() == 6 && std::all_of(typed.begin(), typed.end(), IsDigit);
  return isCode ? Texts{typed.insert(3, "-")} : Texts{};
}

// --- Numbers ---

std::optional<double> Plain(const std::string& text) {
  return text.empty() ? std::nullopt : std::optional(std::strtod(text.c_str(), nullptr));
}

bool HasThreesBehind(const std::string& number, char mark) {
  const std::size_t first = number.find(mark);
  if (first == 0 || first > 3) return false;
  std::size_t digits = 0;
  for (std::size_t i = first + 1; i <= number.size(); ++i) {
    if (i < number.size() && number[i] != mark) {
      ++digits;
      continue;
    }
    if (digits != 3) return false;
    digits = 0;
  }
  return true;
}

std::string Without(std::string text, char mark) {
  std::erase(text, mark);
  return text;
}

std::vector<double> Numbers(const Country& country, std::string text) {
  for (const std::string& sign : country.currency) {
    const std::size_t at = Lower(text).find(Lower(sign));
    if (at == text.npos) continue;
    text.erase(at, sign.size());
    break;
  }
  text = Trimmed(text);
  double sign = 1;
  // As books have it.
  if (text.starts_with('(') && text.ends_with(')')) {
    sign = -1;
    text = text.substr(1, text.size() - 2);
  } else if (text.ends_with('-')) {
    sign = -1;
    text.pop_back();
  } else if (text.starts_with('-') || text.starts_with('+')) {
    sign = text[0] == '-' ? -1 : 1;
    text.erase(0, 1);
  }
  double factor = sign;
  if (const std::size_t at = text.find_first_of("eE"); at != text.npos) {
    const std::string power = text.substr(at + 1);
    const std::size_t digits = power.find_first_of("0123456789");
    if (digits == power.npos || digits > 1 || (digits == 1 && power[0] != '-' && power[0] != '+') ||
        power.find_first_not_of("0123456789", digits) != power.npos)
      return {};
    factor *= std::pow(10.0, std::atoi(power.c_str()));
    text.resize(at);
  }
  std::string marks;  // each kind once, in order
  int counts[2] = {0, 0};
  for (const char c : text) {
    if (IsDigit(c)) continue;
    if (std::string(".,' ").find(c) == std::string::npos) return {};
    if (marks.find(c) == marks.npos) marks += c;
    if (marks.size() > 2) return {};
    ++counts[marks.find(c)];
  }
  if (text.find_first_of("0123456789") == text.npos) return {};
  const auto all = [&](std::initializer_list<std::optional<double>> values) {
    std::vector<double> numbers;
    for (const auto& value : values)
      if (value) numbers.push_back(*value * factor);
    return numbers;
  };
  const auto decimal = [](std::string number, char mark) {
    std::replace(number.begin(), number.end(), mark, '.');
    return Plain(number);
  };
  if (marks.empty()) return all({Plain(text)});
  const char last = marks.back();
  if (marks.size() == 2) {
    const std::size_t end = text.find(last);
    const std::string whole = text.substr(0, end);
    if (counts[1] != 1 || (last != '.' && last != ',') || !HasThreesBehind(whole, marks[0]))
      return {};
    return all({decimal(Without(text, marks[0]), last)});
  }
  const std::size_t at = text.find(last);
  const bool isThousands = HasThreesBehind(text, last);
  if (counts[0] > 1) return isThousands ? all({Plain(Without(text, last))}) : all({});
  const std::optional<double> thousands = Plain(Without(text, last));
  if (last == ' ' || last == '\'') return isThousands ? all({thousands}) : all({});
  const std::optional<double> fraction = decimal(text, last);
  if (!isThousands || text[0] == '0' || at == 0 || last == country.decimalMark)
    return all({fraction});
  if (std::string(country.thousandsMarks).find(last) != std::string::npos) return all({thousands});
  return all({fraction, thousands});  // a mark from abroad
}

// --- Dates ---

bool IsDate(int year, int month, int day) {
  if (month < 1 || month > 12 || day < 1 || year < 1) return false;
  constexpr int kDays[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  const bool isLeap = year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
  return day <= kDays[month - 1] + (month == 2 && isLeap ? 1 : 0);
}

int ThisYear() {
  const std::time_t now = std::time(nullptr);
  return std::localtime(&now)->tm_year + 1900;
}

struct Part {
  std::string text;
  bool isNumber;
  int value() const { return std::atoi(text.c_str()); }
};

// Numbers and words; what stands between them says nothing but for the colon.
std::vector<Part> PartsOf(const std::string& text) {
  std::vector<Part> parts;
  for (std::size_t i = 0; i < text.size();) {
    const bool isNumber = IsDigit(text[i]);
    const auto belongs = [&](char c) {
      return isNumber ? IsDigit(c) : (c >= 'a' && c <= 'z') || static_cast<unsigned char>(c) > 127;
    };
    std::size_t end = i;
    while (end < text.size() && belongs(text[end])) ++end;
    if (end > i)
      parts.push_back({text.substr(i, end - i), isNumber});
    else
      ++end;
    i = end;
  }
  return parts;
}

int IndexIn(const Texts& names, const std::string& word, std::size_t least) {
  for (std::size_t i = 0; i < names.size(); ++i)
    if (word.size() >= std::min(least, names[i].size()) && Lower(names[i]).starts_with(word))
      return static_cast<int>(i);
  return -1;
}

bool Holds(const Texts& names, const std::string& word) {
  return std::any_of(names.begin(), names.end(),
                     [&](const std::string& name) { return Lower(name) == word; });
}

// Years of two digits lie within 50 years of this one.
std::vector<int> Years(const Part& part) {
  const int year = part.value();
  if (part.text.size() == 4) return {year};
  if (part.text.size() > 2) return {};
  const int century = ThisYear() / 100 * 100;
  const int distance = century + year - ThisYear();
  if (distance >= 49)
    return distance <= 51 ? std::vector{century + year, century + year - 100}
                          : std::vector{century + year - 100};
  return distance <= -49 ? std::vector{century + year, century + year + 100}
                         : std::vector{century + year};
}

void AddDates(Texts& dates, const Part& year, int month, int day) {
  for (const int each : Years(year))
    if (IsDate(each, month, day)) dates.push_back(DateValue(each, month, day));
}

Texts DatesOf(const Country& country, std::vector<Part> parts) {
  int month = 0;
  // "Sze 2021. 03. 10." is a Wednesday, though September begins so, too.
  const bool hasMonth = std::ranges::count(parts, true, &Part::isNumber) > 2;
  for (auto part = parts.begin(); part != parts.end();) {
    if (part->isNumber) {
      ++part;
      continue;
    }
    const int named =
        std::max(IndexIn(country.months, part->text, 3), IndexIn(kEnglishMonths, part->text, 3));
    const bool isDay = IndexIn(country.weekDays, part->text, 1) >= 0 ||
                       IndexIn(kEnglishDays, part->text.substr(0, 3), 3) >= 0;
    if (named >= 0 && month == 0 && !hasMonth)
      month = named + 1;
    else if (!isDay)
      return {};
    part = parts.erase(part);
  }
  Texts dates;
  if (month > 0) {
    if (parts.size() == 1 && parts[0].text.size() <= 2)
      AddDates(dates, {std::to_string(ThisYear()), true}, month, parts[0].value());
    if (parts.size() != 2) return dates;
    const bool startsWithYear = parts[0].text.size() == 4;
    AddDates(dates, parts[startsWithYear ? 0 : 1], month, parts[startsWithYear ? 1 : 0].value());
    return dates;
  }
  const std::string order = country.dateOrder;
  const bool isDayFirst = order.find('d') < order.find('m');
  if (parts.size() == 1 && parts[0].text.size() == 8) {
    const std::string all = parts[0].text;
    AddDates(dates, {all.substr(0, 4), true}, std::atoi(all.substr(4, 2).c_str()),
             std::atoi(all.substr(6).c_str()));
    return dates;
  }
  if (parts.size() == 2 && parts[0].text.size() <= 2 && parts[1].text.size() <= 2) {
    AddDates(dates, {std::to_string(ThisYear()), true}, parts[isDayFirst ? 1 : 0].value(),
             parts[isDayFirst ? 0 : 1].value());
    return dates;
  }
  if (parts.size() != 3 || parts[1].text.size() > 2) return {};
  if (parts[0].text.size() == 4) {
    AddDates(dates, parts[0], parts[1].value(), parts[2].value());
    return dates;
  }
  if (parts[0].text.size() > 2) return {};
  const int first = parts[0].value(), second = parts[1].value();
  if (order == "ymd" && parts[2].text.size() <= 2) {
    AddDates(dates, parts[0], second, parts[2].value());
    return dates;
  }
  // The year comes last. Where it is written first, people differ on the others.
  if (order == "ymd" || !isDayFirst) AddDates(dates, parts[2], first, second);
  if (order == "ymd" || isDayFirst || dates.empty()) AddDates(dates, parts[2], second, first);
  if (dates.empty()) AddDates(dates, parts[2], first, second);
  return dates;
}

// --- Times ---

std::optional<std::string> TimeOf(const Country& country, const std::vector<Part>& parts) {
  int numbers[3] = {0, 0, 0};
  int count = 0;
  int half = 0;
  for (const Part& part : parts) {
    if (part.isNumber) {
      std::string digits = part.text;
      if (parts.size() - (half ? 1 : 0) == 1 && digits.size() > 2 && digits.size() <= 4) {
        numbers[0] = std::atoi(digits.substr(0, digits.size() - 2).c_str());
        numbers[1] = std::atoi(digits.substr(digits.size() - 2).c_str());
        count = 2;
        continue;
      }
      if (count == 3 || digits.size() > 2) return std::nullopt;
      numbers[count++] = part.value();
      continue;
    }
    const bool isMorning =
        part.text == "am" || part.text == "a" || Holds(country.morning, part.text);
    const bool isAfternoon =
        part.text == "pm" || part.text == "p" || Holds(country.afternoon, part.text);
    static const Texts kWords = {"h", "min", "s", "uhr", "m"};
    if (isMorning || isAfternoon)
      half = isMorning ? 1 : 2;
    else if (!Holds(kWords, part.text))
      return std::nullopt;
  }
  auto [hour, minute, second] = numbers;
  if (count == 0 || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  if (half && hour > 12)
    return half == 2 ? std::optional(TimeValue(hour, minute, second)) : std::nullopt;
  if (half && hour == 0) return std::nullopt;
  if (half == 1 && hour == 12) hour = 0;
  if (half == 2 && hour < 12) hour += 12;
  return TimeValue(hour, minute, second);
}

Texts DatesWithTime(const Country& country, const std::string& text) {
  const std::size_t colon = std::min(text.find(':'), text.find(" h "));
  if (colon == text.npos) return {};
  std::size_t begin = colon;
  while (begin > 0 && IsDigit(text[begin - 1])) --begin;
  const std::string before = Trimmed(text.substr(0, begin));
  const std::string date =
      before.ends_with('t') && before.size() > 1 && IsDigit(before[before.size() - 2])
          ? before.substr(0, before.size() - 1)
          : before;
  const auto time = TimeOf(country, PartsOf(text.substr(begin)));
  Texts values;
  if (time)
    for (const std::string& each : DatesOf(country, PartsOf(date)))
      values.push_back(*time == TimeValue(0, 0, 0) ? each : each + " " + *time);
  return values;
}

}  // namespace

const std::vector<Country>& Countries() {
  static const std::vector<Country> countries = {
      {"en_US", '.', ",", "mdy", kEnglishMonths, kEnglishDays, {}, {}, {"$", "USD"}},
      {"de_DE",
       ',',
       ".s",
       "dmy",
       {"Januar", "Februar", "März", "April", "Mai", "Juni", "Juli", "August", "September",
        "Oktober", "November", "Dezember"},
       {"Sonntag", "Montag", "Dienstag", "Mittwoch", "Donnerstag", "Freitag", "Samstag"},
       {},
       {},
       {"€", "EUR"}},
      {"tr_TR",
       ',',
       ".",
       "dmy",
       {"Ocak", "Şubat", "Mart", "Nisan", "Mayıs", "Haziran", "Temmuz", "Ağustos", "Eylül", "Ekim",
        "Kasım", "Aralık"},
       {"Pazar", "Pazartesi", "Salı", "Çarşamba", "Perşembe", "Cuma", "Cumartesi", "Pzt", "Cmt"},
       {"öö"},
       {"ös"},
       {"TL", "TRY"}},
      {"fr_CA",
       ',',
       "s",
       "ymd",
       {"janvier", "février", "mars", "avril", "mai", "juin", "juillet", "août", "septembre",
        "octobre", "novembre", "décembre"},
       {"dimanche", "lundi", "mardi", "mercredi", "jeudi", "vendredi", "samedi"},
       {},
       {},
       {"$", "CAD"}},
      {"hu_HU",
       ',',
       "s",
       "ymd",
       {"január", "február", "március", "április", "május", "június", "július", "augusztus",
        "szeptember", "október", "november", "december"},
       {"vasárnap", "hétfő", "kedd", "szerda", "csütörtök", "péntek", "szombat"},
       {"de"},
       {"du"},
       {"Ft", "HUF"}},
      {"ja_JP", '.', ",", "ymd", kEnglishMonths, kEnglishDays, {}, {}, {"¥", "JPY"}}};
  return countries;
}

std::string NumberValue(double number) {
  char text[64];
  std::snprintf(text, sizeof text, "%.12g", number == 0 ? 0 : number);
  return text;
}

std::string DateValue(int year, int month, int day) {
  char text[64];
  std::snprintf(text, sizeof text, "%04d-%02d-%02d", year, month, day);
  return text;
}

std::string TimeValue(int hour, int minute, int second) {
  char text[64];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", hour, minute, second);
  return text;
}

std::vector<std::string> Meant(const Country& country, Kind kind, std::string_view typed) {
  if (kind == Kind::Text) return {std::string(typed)};
  if (kind == Kind::UpperCase) return {Upper(country, std::string(typed))};
  if (kind == Kind::Code) return CodesOf(std::string(typed));
  if (kind == Kind::Completed) {
    Texts all = EntriesOf(std::string(typed));
    all.emplace_back(typed);
    return all;
  }
  if (kind == Kind::Entry) {
    const Texts entries = EntriesOf(std::string(typed));
    if (!entries.empty()) return entries;
    // What follows a whole name changes nothing.
    const auto isNamed = [&](const std::string& entry) {
      return Lower(std::string(typed)).starts_with(Lower(entry));
    };
    const auto named = std::ranges::find_if(kEntries, isNamed);
    return named == kEntries.end() ? Texts{} : Texts{*named};
  }
  const std::string text = Lower(Trimmed(std::string(typed)));
  Texts values;
  if (kind == Kind::Number || kind == Kind::WholeNumber) {
    for (const double number : Numbers(country, text))
      if (kind == Kind::Number || number == std::floor(number))
        values.push_back(NumberValue(number));
    return values;
  }
  if (kind == Kind::Time) {
    if (const auto time = TimeOf(country, PartsOf(text))) values.push_back(*time);
    return values;
  }
  values = DatesWithTime(country, text);
  // A field of dates alone can leave the time out.
  if (kind == Kind::Date)
    for (std::size_t i = 0, count = values.size(); i < count; ++i)
      values.push_back(values[i].substr(0, 10));
  for (const std::string& date : DatesOf(country, PartsOf(text))) values.push_back(date);
  return values;
}
