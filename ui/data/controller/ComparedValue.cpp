#include "ComparedValue.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "NameOf.h"
#include "VariantTexts.h"
#include "cxVariants.h"

namespace {

constexpr double kLetter = 4.7;  // one of 26
constexpr double kDigit = 3.3;   // one of 10
constexpr double kLongest = 16;  // the rest follows from the beginning
constexpr double kRenamed = 3;

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

double WordOf(std::string_view text) {
  double word = 1;
  for (std::size_t i = 0; i < text.size() && word < kLongest; ++i)
    word += IsDigit(text[i]) ? kDigit : IsOfWord(text[i]) ? kLetter : 1;
  return std::min(word, kLongest);
}

std::string TextOf(const Variant& value) {
  if (value.IsDate()) return std::to_string(value.ToDouble());  // its text has no milliseconds
  if (value.Code() != (varArray | varVariant)) return VariantToAnsiString(value);
  std::string text;
  for (int i = value.ArrayLow(); i <= value.ArrayHigh(); ++i)
    text += TextOf(value.Element(i)) + '\n';
  return text;
}

// Whatever stands around its digits, as in "12:30" or "5 min".
double NumberOf(const Variant& value, std::string_view text) {
  if (value.IsNumeric()) return value.ToDouble();
  double number = 0;
  for (const char c : text)
    if (IsDigit(c)) number = 10 * number + (c - '0');
  return text.starts_with('-') ? -number : number;
}

// Somebody types one letter after another.
double LettersBetween(std::string_view a, std::string_view b) {
  const auto front = std::ranges::mismatch(a, b);
  a.remove_prefix(front.in1 - a.begin());
  b.remove_prefix(front.in2 - b.begin());
  const auto back = std::mismatch(a.rbegin(), a.rend(), b.rbegin(), b.rend());
  return kLetter * std::max(a.rend() - back.first, b.rend() - back.second);
}

}  // namespace

double ComparedValue::ChangeFrom(const ComparedValue& former) const {
  if (this == &former) return 0;
  if (text.empty() || former.text.empty()) return 1 + news;  // what fills an empty row is new
  if (isNumber && former.isNumber)
    return std::min(news, 1 + 2 * std::log2(1 + std::abs(number - former.number)));
  constexpr double kOfState = 7;  // what several rows have is a state, and soon another one
  if (former.were > 1) return 1 + std::min(word, kOfState);
  if (!isName || !former.isName) return news;
  if (were > 0) return kRenamed + news;
  constexpr std::size_t kName = 80;  // the rest of a long text names nothing
  const std::string_view is = std::string_view(text).substr(0, kName);
  const std::string_view was = std::string_view(former.text).substr(0, kName);
  if (NameOf(is) == NameOf(was)) return 1;  // with a mark, or another count
  constexpr double kNever = 28;             // "Channel 3" is no "Channel 2"
  if (LettersOf(is) == LettersOf(was)) return kNever;
  return kRenamed + std::min(word, LettersBetween(former.text, text));
}

ComparedValue* ComparedColumn::Add(const Variant& value) {
  std::string text = TextOf(value);
  const auto [place, isNew] = values_.try_emplace(text);
  ComparedValue& added = place->second;
  if (!isNew) return &added;
  added.isBlank = VarEqualsOrBlank(value, {});
  added.isName = IsName(text);
  added.isNumber = !added.isName && !text.empty();
  if (added.isNumber) added.number = NumberOf(value, text);
  added.text = std::move(text);
  return &added;
}

// What is there twice may come again. In a short table nobody knows whether values do.
void ComparedColumn::Weigh() {
  constexpr double kByChance = .03;  // two rows may be alike though none are
  constexpr double kOneOfMany = .5;  // that it is one of those that are there
  double were = 0, are = 0, stay = 0, alike = kByChance;
  for (const auto& [text, value] : values_) {
    were += value.were;
    if (value.were > 0) highest_ = std::max(highest_, value.number);
    are += value.are;
    stay += std::min(value.were, value.are);
    if (!text.empty()) alike += value.were * (value.were - 1.0) + value.are * (value.are - 1.0);
  }
  isKept_ = 4 * stay > std::min(were, are);
  const double again = -std::log2(alike / (were * (were - 1) + are * (are - 1) + 2));
  for (auto& [text, value] : values_) {
    value.word = WordOf(text);
    const int count = std::max(value.were, value.are);
    if (count > 1)
      value.word = std::min(value.word, kOneOfMany + std::log2(std::max(were, are) / count));
    value.news = std::min(value.word, again);
  }
}
