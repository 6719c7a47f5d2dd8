#include "NumberText.h"

#include <algorithm>

#include "EditTexts.h"
#include "FormatSettings.h"
#include "Identifier.h"
#include "InputRoutines.h"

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
  return kind != MarkKind(settings.ThousandSeparator) || first < 1 || first > 3 ||
         number.starts_with('0');
}

struct Written {
  std::string digits;  // of the whole part, with its sign
  std::string fraction;
  std::string exponent;
  bool hasDecimalMark = false;
};

std::optional<Written> Read(std::string_view text) {
  Written written;
  if (text.starts_with('-') || text.starts_with('+')) {
    written.digits = text.front();
    text.remove_prefix(1);
  }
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
         (c && (c == settings.ThousandSeparator || c == settings.DecimalSeparator));
}

bool IsNumberKey(char key) {
  const char kind = MarkKind(key);
  return IsNumberChar(key, nkExponent) || key == '.' || key == ',' ||
         (key && kind == MarkKind(FormatSettings().ThousandSeparator));
}

std::optional<std::string> PlainNumber(std::string_view text) {
  std::string number(text);
  const std::string& currency = FormatSettings().CurrencyString;
  if (const std::size_t at = number.find(currency); !currency.empty() && at != number.npos)
    number.erase(at, currency.size());
  const auto isBlank = [](char c) {
    return MarkKind(c) == ' ' || static_cast<unsigned char>(c) < ' ';
  };
  number.erase(number.begin(), std::ranges::find_if_not(number, isBlank));
  while (!number.empty() && isBlank(number.back())) number.pop_back();
  const std::optional<Written> written = Read(number);
  return written ? std::optional(Plain(*written)) : std::nullopt;
}

void TypedNumber::Begin(const std::string& text, bool groupsThousands) {
  keys_ = groupsThousands ? RemoveThousandSeparators(text) : text;
  shown_ = text;
}

// At its end the number goes on with the key, or without its last one. Any other change makes the
// text the typed one, without the thousands that were parted here.
std::string TypedNumber::KeysOf(const std::string& text, bool groupsThousands) const {
  const bool hasDecimals = shown_.find(FormatSettings().DecimalSeparator) != shown_.npos;
  if (text.size() == shown_.size() + 1 && text.starts_with(shown_)) return keys_ + text.back();
  if (text.size() + 1 == shown_.size() && shown_.starts_with(text) && hasDecimals)
    return keys_.substr(0, keys_.size() - 1);
  if (!groupsThousands) return text;
  const auto changed = std::ranges::mismatch(text, shown_).in1;
  const auto at = static_cast<std::size_t>(changed - text.begin());
  const bool isKey = text.size() == shown_.size() + 1 && text.substr(at + 1) == shown_.substr(at);
  const std::size_t end = at + (isKey ? 1 : 0);
  return RemoveThousandSeparators(text.substr(0, at)) + text.substr(at, end - at) +
         RemoveThousandSeparators(text.substr(end));
}

std::string TypedNumber::Show(const std::string& text, bool groupsThousands) {
  if (text == shown_) return text;
  keys_ = KeysOf(text, groupsThousands);
  const std::optional<Written> number = Read(keys_);
  shown_ = number ? Plain(*number) : text;
  if (number && groupsThousands) shown_ = InsertThousandSeparators(shown_);
  return shown_;
}
