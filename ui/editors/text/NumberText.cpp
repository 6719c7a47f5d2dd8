#include "NumberText.h"

#include <algorithm>

#include "EditTexts.h"
#include "FormatSettings.h"
#include "Identifier.h"
#include "Numbers.h"
#include "Text.h"

namespace {

// Marks that look alike are one.
char MarkKind(char c) {
  constexpr char kHardBlank = '\xA0';
  constexpr char kCurlyApostrophe = '\x92';
  return c == kHardBlank ? ' ' : c == kCurlyApostrophe ? '\'' : c;
}

constexpr std::string_view kDigits = "0123456789";

std::size_t CountDigits(std::string_view text) {
  return std::min(text.find_first_not_of(kDigits), text.size());
}

// "e-12", or nothing.
bool IsExponent(std::string_view text) {
  if (text.empty()) return true;
  text.remove_prefix(1);
  if (text.starts_with('+') || text.starts_with('-')) text.remove_prefix(1);
  return !text.empty() && CountDigits(text) == text.size();
}

// The groups between marks of one kind. The first has up to three digits, the last three, and those
// between them two where people count in lakhs.
bool ArePartedThousands(std::string_view whole) {
  std::size_t digits = CountDigits(whole);
  const char kind = MarkKind(whole[digits]);
  if (digits < 1 || digits > 3) return false;
  while (digits < whole.size()) {
    if (MarkKind(whole[digits]) != kind) return false;
    whole.remove_prefix(digits + 1);
    digits = CountDigits(whole);
    const bool isLakh = kind == ',' && digits == 2 && digits < whole.size();
    if (digits != 3 && !isLakh) return false;
  }
  return true;
}

// Whether the last mark of a number parts it from its decimals. Some never do.
bool IsDecimalMark(std::string_view number, std::size_t last) {
  const TFormatSettings& settings = FormatSettings();
  const char kind = MarkKind(number[last]);
  if (kind != '.' && kind != ',' && kind != settings.DecimalSeparator) return false;
  if (number.size() - last != 4) return true;
  const std::size_t first = CountDigits(number);
  if (first < last) return MarkKind(number[first]) != kind;
  return kind != MarkKind(ThousandMark()) || first < 1 || first > 3 || number.starts_with('0');
}

struct Written {
  std::string digits;  // of the whole part, with its sign
  std::string fraction;
  std::string exponent;
  bool hasDecimalMark = false;
};

// "49,-" and "49.--": dashes in the place of the cents are no sign.
std::string_view WithoutDashedCents(std::string_view text) {
  constexpr std::string_view kDashes = "-\x96\x97";
  const std::size_t last = text.find_last_not_of(kDashes);
  const bool isMark = last != text.npos && (text[last] == ',' || text[last] == '.');
  return isMark ? text.substr(0, last + 1) : text;
}

// Before the number, behind it, or brackets, as books have it.
std::string TakeSign(std::string_view& text) {
  if (text.starts_with('(') && text.ends_with(')')) {
    text = text.substr(1, text.size() - 2);
    return "-";
  }
  std::string sign;
  if (text.starts_with('-') || text.starts_with('+')) {
    sign = text.front();
    text = Trim(text.substr(1));
  } else if (text.ends_with('-')) {
    sign = '-';
    text = Trim(text.substr(0, text.size() - 1));
  }
  return sign;
}

std::optional<Written> Read(std::string_view text) {
  Written written;
  text = WithoutDashedCents(text);
  written.digits = TakeSign(text);
  const std::size_t end = std::min(text.find_first_of("eE"), text.size());
  written.exponent = text.substr(end);
  std::string_view number = text.substr(0, end);
  const auto isKnown = [](char c) { return IsAsciiDigit(c) || IsNumberMark(c); };
  if (!IsExponent(written.exponent) || !std::ranges::all_of(number, isKnown) ||
      std::ranges::none_of(number, IsAsciiDigit))
    return std::nullopt;
  const std::size_t last = number.find_last_not_of(kDigits);
  if (last != number.npos && IsDecimalMark(number, last)) {
    written.hasDecimalMark = true;
    written.fraction = number.substr(last + 1);
    number = number.substr(0, last);
  }
  if (CountDigits(number) < number.size() && !ArePartedThousands(number)) return std::nullopt;
  std::ranges::copy_if(number, std::back_inserter(written.digits), IsAsciiDigit);
  return written;
}

std::string Plain(const Written& number) {
  std::string text = number.digits;
  if (number.hasDecimalMark) text += FormatSettings().DecimalSeparator;
  return text + number.fraction + number.exponent;
}

}  // namespace

bool IsNumberMark(char c) {
  constexpr std::string_view kMarks = "., '";
  const TFormatSettings& settings = FormatSettings();
  return kMarks.find(MarkKind(c)) != kMarks.npos ||
         (c && (c == ThousandMark() || c == settings.DecimalSeparator));
}

std::optional<std::string> PlainNumber(std::string_view text) {
  std::string number(text);
  const std::string& currency = FormatSettings().CurrencyString;
  if (const std::size_t at = number.find(currency); !currency.empty() && at != number.npos) {
    const std::string_view behind = std::string_view(number).substr(at + currency.size());
    // "12€50"; before other digits it is one that was shown, and they were typed beside it.
    const std::size_t cents = CountDigits(behind);
    const bool isDecimalMark = at > 0 && IsAsciiDigit(number[at - 1]) && cents > 0 &&
                               static_cast<int>(cents) == FormatSettings().CurrencyDecimals &&
                               behind.find_last_of(kDigits) < cents;
    number.replace(at, currency.size(), isDecimalMark, FormatSettings().DecimalSeparator);
  }
  const auto isBlank = [](char c) {
    return MarkKind(c) == ' ' || static_cast<unsigned char>(c) < ' ';
  };
  number.erase(number.begin(), std::ranges::find_if_not(number, isBlank));
  while (!number.empty() && isBlank(number.back())) number.pop_back();
  const std::optional<Written> written = Read(number);
  return written ? std::optional(Plain(*written)) : std::nullopt;
}

std::optional<std::string> PlainNumber(std::string_view text, const std::string& format) {
  const auto number = PlainNumber(text);
  if (number || format.empty()) return number;
  const std::string sample = FormatFloat(format, 1);
  const std::size_t first = sample.find_first_of(kDigits);
  if (first == sample.npos) return std::nullopt;
  const std::string_view all = sample;
  const std::string_view before = Trim(all.substr(0, first));
  const std::string_view behind = Trim(all.substr(sample.find_last_of(kDigits) + 1));
  text = Trim(text);
  if (text.ends_with(behind)) text.remove_suffix(behind.size());
  // Behind a sign.
  std::string rest(text);
  if (const std::size_t at = rest.find(before); at <= 1) rest.erase(at, before.size());
  return PlainNumber(rest);
}

// --- Thousands ---

void PartedThousands::Begin(const std::string& text, bool isParted) {
  shown_ = text;
  isOwn_ = true;
  isParted_ = isParted;
  for (std::size_t i = 0; i < text.size(); ++i) isParted_ |= IsOwnMark(i);
}

bool PartedThousands::IsOwnMark(std::size_t at) const {
  return isOwn_ && shown_[at] == ThousandMark() && at > 0 && at + 1 < shown_.size() &&
         IsAsciiDigit(shown_[at - 1]) && IsAsciiDigit(shown_[at + 1]);
}

PartedThousands::Shown PartedThousands::After(const std::string& text, std::size_t caret) {
  if (!isParted_ || text == shown_) return {text, caret};
  // What is common to both was there before.
  const std::size_t common = std::min(text.size(), shown_.size());
  std::size_t begin = 0;
  while (begin < common && text[begin] == shown_[begin]) ++begin;
  begin = std::min(begin, caret);
  std::size_t behind = 0;
  while (behind < common - begin &&
         text[text.size() - 1 - behind] == shown_[shown_.size() - 1 - behind])
    ++behind;
  std::string typed;
  std::size_t typedCaret = 0;
  for (std::size_t i = 0; i <= text.size(); ++i) {
    if (i == caret) typedCaret = typed.size();
    if (i == text.size()) break;
    const bool wasThere = i < begin || i >= text.size() - behind;
    if (!wasThere || !IsOwnMark(i < begin ? i : i + shown_.size() - text.size())) typed += text[i];
  }
  const char decimal = FormatSettings().DecimalSeparator;
  isOwn_ = std::ranges::count(typed, decimal) <= 1 &&
           std::ranges::none_of(typed, [&](char c) { return IsNumberMark(c) && c != decimal; });
  shown_ = isOwn_ ? InsertThousandSeparators(typed) : typed;
  std::size_t position = 0;
  for (std::size_t left = typedCaret; left > 0; ++position) left -= !IsOwnMark(position);
  return {shown_, position};
}
