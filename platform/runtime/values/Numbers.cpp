#include "Numbers.h"

#include <chrono>
#include <random>
#include <vector>

#include "Decimal.h"
#include "Exception.h"
#include "FormatSettings.h"
#include "FromChars.h"
#include "Quotes.h"
#include "Text.h"

namespace {

// from_chars takes no plus sign.
std::string_view WithoutPlus(std::string_view text) {
  const bool plus = text.size() > 1 && text[0] == '+' && text[1] != '-';
  return plus ? text.substr(1) : text;
}

template <class T>
bool ParseWhole(std::string_view text, T& value) {
  return FromChars(WithoutPlus(Trim(text)), value);
}

template <class T>
bool ParseFloat(std::string_view text, T& value) {
  std::string number(WithoutPlus(Trim(text)));
  // from_chars would also take "inf", "nan" and, where it is not the separator, a point.
  for (char& c : number) {
    if (c == FormatSettings().DecimalSeparator)
      c = '.';
    else if (!(c >= '0' && c <= '9') && c != '+' && c != '-' && c != 'e' && c != 'E')
      return false;
  }
  return FromChars(number, value);
}

template <class T, class Parse>
T Converted(std::string_view text, Parse parse, const char* kind) {
  T value{};
  if (parse(text, value)) return value;
  throw EConvertError("'" + std::string(text) + "' is not a valid " + kind + " value");
}

std::mt19937& Generator() {
  static std::mt19937 generator(
      static_cast<std::uint32_t>(std::chrono::system_clock::now().time_since_epoch().count()));
  return generator;
}

// One section of a number pattern, split into what it writes.
class NumberSection {
 public:
  explicit NumberSection(std::string_view text) {
    const auto isPlace = [&](std::size_t i) {
      return i < text.size() && (text[i] == '0' || text[i] == '#');
    };
    char quote = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
      const char c = text[i];
      if (quote || c == '\'' || c == '"') {
        if (c == quote)
          quote = 0;
        else if (quote)
          tokens_.push_back({Literal, c});
        else
          quote = c;
      } else if (c == '0' || c == '#') {
        AddDigit(c == '0');
      } else if (c == '.' && (isPlace(i - 1) || isPlace(i + 1))) {
        if (!point_) tokens_.push_back({Point, c});
        point_ = true;
      } else if (c == ',') {
        thousands_ = true;
      } else if ((c == 'E' || c == 'e') && i + 1 < text.size() &&
                 (text[i + 1] == '+' || text[i + 1] == '-')) {
        tokens_.push_back({Exponent, c});
        hasExponent_ = true;
        showsPlus_ = text[++i] == '+';
        for (; i + 1 < text.size() && text[i + 1] == '0'; ++i) ++exponentDigits_;
      } else {
        tokens_.push_back({Literal, c});
      }
    }
  }

  // Rounds to what is shown. With an exponent the number first gets as many whole digits as the
  // pattern has; answers the power of ten that it lacks then.
  int Fit(Decimal& value) const {
    int power = 0;
    const auto shift = [&] {
      if (!hasExponent_ || value.IsZero()) return;
      power += value.exponent - whole_;
      value.exponent = whole_;
    };
    shift();
    value.RoundToPlaces(decimals_);
    shift();  // 9.96 has become 10.0
    return power;
  }

  std::string Write(const Decimal& value, int power) const {
    std::string text;
    const int decimals = std::max(forcedDecimals_, value.DecimalPlaces());
    int place = std::max({value.exponent, forcedWhole_, 0}) - 1;  // of the next digit
    int left = whole_;                                            // whole digits of the pattern
    for (const Token& token : tokens_) {
      if (token.kind == Literal) {
        text += token.c;
      } else if (token.kind == Exponent) {
        text += token.c;
        if (showsPlus_ && power >= 0) text += '+';
        text += IntToStr(power, exponentDigits_);
      } else if (token.kind == Point) {
        for (; place >= 0; --place) WriteWhole(text, value, place);
        if (decimals > 0) text += FormatSettings().DecimalSeparator;
      } else if (left > 0) {
        // The first place writes all the digits that have none of their own.
        --left;
        for (; place >= left; --place) WriteWhole(text, value, place);
      } else {
        if (-place <= decimals) text += value.DigitAt(place);
        --place;
      }
    }
    return text;
  }

 private:
  enum Kind : std::uint8_t { Literal, Digit, Point, Exponent };
  struct Token {
    Kind kind;
    char c;
  };

  void AddDigit(bool forced) {
    tokens_.push_back({Digit, 0});
    if (point_) {
      ++decimals_;
      if (forced) forcedDecimals_ = decimals_;
    } else {
      ++whole_;
      if (forced || forcedWhole_ > 0) ++forcedWhole_;
    }
  }

  void WriteWhole(std::string& text, const Decimal& value, int place) const {
    text += value.DigitAt(place);
    if (thousands_ && place > 0 && place % 3 == 0 && ThousandMark()) text += ThousandMark();
  }

  std::vector<Token> tokens_;
  bool point_ = false;
  bool thousands_ = false;
  bool hasExponent_ = false;
  bool showsPlus_ = false;
  int exponentDigits_ = 0;
  int whole_ = 0;
  int forcedWhole_ = 0;
  int decimals_ = 0;
  int forcedDecimals_ = 0;
};

std::vector<std::string_view> Sections(std::string_view pattern) {
  std::vector<std::string_view> sections;
  Quotes quotes;
  std::size_t start = 0;
  for (std::size_t i = 0; i < pattern.size(); ++i) {
    if (quotes.Cover(pattern[i]) || pattern[i] != ';') continue;
    sections.push_back(pattern.substr(start, i - start));
    start = i + 1;
  }
  sections.push_back(pattern.substr(start));
  sections.resize(3);
  return sections;
}

}  // namespace

std::string IntToStr(std::int64_t value) {
  return std::to_string(value);
}

std::string IntToStr(std::int64_t value, int digits) {
  std::string text = std::to_string(value);
  const std::size_t sign = value < 0;
  const auto length = static_cast<std::size_t>(std::max(digits, 0)) + sign;
  if (text.size() < length) text.insert(sign, length - text.size(), '0');
  return text;
}

bool TryStrToInt(std::string_view text, int& value) {
  return ParseWhole(text, value);
}

bool TryStrToInt64(std::string_view text, std::int64_t& value) {
  return ParseWhole(text, value);
}

int StrToInt(std::string_view text) {
  return Converted<int>(text, TryStrToInt, "integer");
}

int StrToIntDef(std::string_view text, int fallback) {
  TryStrToInt(text, fallback);
  return fallback;
}

bool TryStrToFloat(std::string_view text, double& value) {
  return ParseFloat(text, value);
}

bool TryStrToFloat(std::string_view text, long double& value) {
  return ParseFloat(text, value);
}

double StrToFloat(std::string_view text) {
  return Converted<double>(text, ParseFloat<double>, "floating point");
}

std::int64_t StrToCurrDef(std::string_view text, std::int64_t fallback) {
  long double value = 0;
  if (!TryStrToFloat(text, value)) return fallback;
  const std::int64_t scaled = Round64(value * 10000);
  return scaled == std::numeric_limits<std::int64_t>::min() ? fallback : scaled;
}

std::string FloatToStr(double value) {
  return FloatToStr(value, 15);
}

std::string FloatToStr(double value, int precision) {
  if (value != value) return "NAN";
  if (std::isinf(value)) return value < 0 ? "-INF" : "INF";
  // Most numbers are whole and short.
  constexpr int kShort = 9;
  if (precision >= kShort && std::abs(value) < 1e9 && value == std::trunc(value))
    return std::to_string(static_cast<int>(value));
  return Decimal::Of(value, precision).General(precision);
}

std::string FloatToExponentStr(double value, int digits) {
  if (!std::isfinite(value)) return FloatToStr(value);
  return Decimal::Of(value, digits).Exponential(digits);
}

std::string CurrToStr(std::int64_t scaled) {
  return Decimal::OfScaled(scaled, 4).General(19);
}

std::string FormatFloat(std::string_view pattern, double value) {
  if (pattern.empty() || !(std::abs(value) < 1e18)) return FloatToStr(value);
  // 15 digits are what the number means to people: 1.005 is 1.005, not 1.00499999999999989.
  const Decimal exact = Decimal::Of(value, std::abs(value) < 1e15 ? 15 : 18);
  const std::vector<std::string_view> sections = Sections(pattern);
  const bool ownNegative = exact.negative && !sections[1].empty();
  NumberSection section(sections[ownNegative ? 1 : 0]);
  Decimal shown = exact;
  const int power = section.Fit(shown);
  if (shown.IsZero()) section = NumberSection(sections[sections[2].empty() ? 0 : 2]);
  return (shown.negative && !ownNegative ? "-" : "") + section.Write(shown, power);
}

int Random(int n) {
  return n <= 0 ? 0 : static_cast<int>(Generator()() % static_cast<std::uint32_t>(n));
}

void Randomize(std::uint32_t seed) {
  Generator().seed(seed);
}
