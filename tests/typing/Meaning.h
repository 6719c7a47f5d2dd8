#pragma once

#include <string>
#include <string_view>
#include <vector>

// What a typed text means to a person in a country, said without any of the system's code. Texts
// are UTF-8.

struct Country {
  const char* locale;
  char decimalMark;
  const char* thousandsMarks;  // "s" stands for a blank
  const char* dateOrder;       // "dmy"
  std::vector<std::string> months;
  std::vector<std::string> weekDays;  // or their beginnings
  std::vector<std::string> morning;
  std::vector<std::string> afternoon;
  std::vector<std::string> currency;
};

const std::vector<Country>& Countries();

// A completed text may be an entry of a list, or any other; a code has six digits, "123-456".
enum class Kind {
  Text,
  UpperCase,
  Code,
  Completed,
  Entry,
  Number,
  WholeNumber,
  Date,
  DateTime,
  Time
};

// Of all lists.
inline const std::vector<std::string> kEntries = {"Astra",   "Eutel", "Hotbird", "İntelsat",
                                                  "Telstar", "Tempo", "Türksat", "Zeta"};

// Values are texts, too: "1234.5", "2021-03-10 09:15:00" (a date alone has no time), "09:15:00".
// There are several where people of one country differ, and none for nonsense.
std::vector<std::string> Meant(const Country& country, Kind kind, std::string_view text);

std::string NumberValue(double number);
std::string DateValue(int year, int month, int day);
std::string TimeValue(int hour, int minute, int second);
