#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

// A decimal number: how many digits, how many of them behind the point, the sign, two digits a
// byte.
struct TBcd {
  std::uint8_t Precision = 0;
  std::uint8_t SignSpecialPlaces = 0;  // bit 7: negative; the low 6 bits: decimals
  std::array<std::uint8_t, 32> Fraction{};
  bool operator==(const TBcd&) const = default;
};
static_assert(sizeof(TBcd) == 34);

int BcdCompare(const TBcd& a, const TBcd& b);  // by value: 1.5 is 1.50
bool TryStrToBcd(std::string_view text, TBcd& value);
std::string BcdToStr(const TBcd& value);                // up to 15 significant digits
std::string BcdToStr(const TBcd& value, int decimals);  // exactly so many decimals
double BcdToDouble(const TBcd& value);
TBcd DoubleToBcd(double value);

// A date and time in its parts, as databases keep it.
struct TSQLTimeStamp {
  std::int16_t Year = 0;
  std::uint16_t Month = 0;
  std::uint16_t Day = 0;
  std::uint16_t Hour = 0;
  std::uint16_t Minute = 0;
  std::uint16_t Second = 0;
  std::uint32_t Fractions = 0;  // milliseconds
  bool operator==(const TSQLTimeStamp&) const = default;
};
static_assert(sizeof(TSQLTimeStamp) == 16);

double SQLTimeStampToDateTime(const TSQLTimeStamp& value);  // EConvertError when it is no date
TSQLTimeStamp DateTimeToSQLTimeStamp(double value);
