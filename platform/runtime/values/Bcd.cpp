#include "Bcd.h"

#include "Dates.h"
#include "Decimal.h"
#include "Text.h"

namespace {

constexpr int kMostDigits = 64;

Decimal ToDecimal(const TBcd& value) {
  Decimal result;
  const int count = std::min<int>(value.Precision, kMostDigits);
  for (int i = 0; i < count; ++i) {
    const int pair = value.Fraction[static_cast<std::size_t>(i / 2)];
    result.digits += static_cast<char>('0' + (i % 2 == 0 ? pair >> 4 : pair & 15));
  }
  result.negative = value.SignSpecialPlaces & 0x80;
  result.exponent = count - (value.SignSpecialPlaces & 0x3F);
  result.Trim();
  return result;
}

bool ToBcd(Decimal number, TBcd& value) {
  if (number.exponent > kMostDigits) return false;
  number.RoundToPlaces(std::min(kMostDigits - 1, kMostDigits - std::max(number.exponent, 1)));
  const int places = number.DecimalPlaces();
  const int count = std::max(number.exponent, 1) + places;
  value = {};
  value.Precision = static_cast<std::uint8_t>(count);
  value.SignSpecialPlaces = static_cast<std::uint8_t>((number.negative ? 0x80 : 0) | places);
  for (int i = 0; i < count; ++i) {
    const int digit = number.DigitAt(count - places - 1 - i) - '0';
    value.Fraction[static_cast<std::size_t>(i / 2)] |=
        static_cast<std::uint8_t>(i % 2 == 0 ? digit << 4 : digit);
  }
  return true;
}

}  // namespace

int BcdCompare(const TBcd& a, const TBcd& b) {
  return Decimal::Compare(ToDecimal(a), ToDecimal(b));
}

bool TryStrToBcd(std::string_view text, TBcd& value) {
  Decimal number;
  return Decimal::Parse(Trim(text), number) && ToBcd(std::move(number), value);
}

std::string BcdToStr(const TBcd& value) {
  return ToDecimal(value).General(15);
}

std::string BcdToStr(const TBcd& value, int decimals) {
  return ToDecimal(value).Fixed(decimals);
}

double BcdToDouble(const TBcd& value) {
  return ToDecimal(value).ToDouble();
}

TBcd DoubleToBcd(double value) {
  TBcd result;
  if (std::abs(value) < 1e64) ToBcd(Decimal::Of(value, 15), result);
  return result;
}

double SQLTimeStampToDateTime(const TSQLTimeStamp& value) {
  return JoinDateTime(EncodeDate(value.Year, value.Month, value.Day),
                      EncodeTime(value.Hour, value.Minute, value.Second,
                                 static_cast<int>(std::min(value.Fractions, 1000u))));
}

TSQLTimeStamp DateTimeToSQLTimeStamp(double value) {
  const DateParts date = DecodeDate(value);
  const TimeParts time = DecodeTime(value);
  return {static_cast<std::int16_t>(date.year),        static_cast<std::uint16_t>(date.month),
          static_cast<std::uint16_t>(date.day),        static_cast<std::uint16_t>(time.hour),
          static_cast<std::uint16_t>(time.minute),     static_cast<std::uint16_t>(time.second),
          static_cast<std::uint32_t>(time.millisecond)};
}
