#include "TypedText.h"

#include <algorithm>
#include <vector>

#include "Identifier.h"
#include "TcxMaskEditCustomMode.h"

namespace {

std::vector<std::string_view> NumbersIn(std::string_view text) {
  std::vector<std::string_view> numbers;
  for (auto at = text.begin(); at != text.end();) {
    const auto end = std::find_if_not(at, text.end(), &IsAsciiDigit);
    if (end != at) numbers.emplace_back(at, end);
    at = std::find_if(end, text.end(), &IsAsciiDigit);
  }
  return numbers;
}

std::string_view WithoutZeros(std::string_view number) {
  return number.substr(std::min(number.find_first_not_of('0'), number.size()));
}

// Digits typed in one go may stand as several numbers; "745" as "07:45", since none begins with 7.
bool ArePartsOf(std::string_view typed, const std::vector<std::string_view>& shown) {
  constexpr char kGreatestTens = '2';
  for (const std::string_view number : shown) {
    const std::string_view digits = WithoutZeros(number);
    const bool isWhole = digits.size() == 1 && digits[0] > kGreatestTens;
    const std::string_view part = isWhole && !typed.starts_with(number) ? digits : number;
    if (!typed.starts_with(part)) return false;
    typed.remove_prefix(part.size());
  }
  return typed.empty();
}

// "03/10/21" shows "3/10/21"; "02:1" does not show "21".
bool IsShownAsTyped(std::string_view shownText, std::string_view typedText) {
  const auto typed = NumbersIn(typedText);
  const auto shown = NumbersIn(shownText);
  const auto same = [](auto a, auto b) { return WithoutZeros(a) == WithoutZeros(b); };
  return std::ranges::equal(typed, shown, same) ||
         (typed.size() == 1 && ArePartsOf(typed[0], shown));
}

}  // namespace

void TypedText::Begin(const TcxMaskText& from, bool replacesAll) {
  from_ = from;
  replacesAll_ = replacesAll;
  keys_.clear();
}

TcxMaskText TypedText::Type(std::string_view text, TcxMaskEditCustomMode& mode) {
  keys_ += text;
  return Show(mode);
}

// Each step takes back one key. The mask would show a separator that was typed again at once.
TcxMaskText TypedText::Backspace(TcxMaskEditCustomMode& mode) {
  const TcxMaskText before = shown_;
  const char erased = keys_.back();
  keys_.pop_back();
  if (keys_.empty()) return from_;
  const int last = before.start - 1;
  const bool isShownLast = last >= 0 && before.text.substr(last) == std::string(1, erased);
  if (Show(mode) == before && isShownLast && IsAsciiDigit(keys_.back()))
    shown_ = {before.text.substr(0, last), last, last};
  return shown_;
}

TcxMaskText TypedText::Show(TcxMaskEditCustomMode& mode) {
  const auto masked = mode.TypeText(from_, keys_, true);
  if (masked && IsShownAsTyped(std::string_view(masked->text).substr(0, masked->start), keys_))
    return shown_ = *masked;
  const auto end = static_cast<int>(keys_.size());
  return shown_ = {keys_, end, end};
}

TcxMaskText TypedText::ShowAs(const std::string& text) {
  const auto caret = text.begin() + std::min(shown_.start, static_cast<int>(text.size()));
  const auto end =
      static_cast<int>(std::find_if_not(caret, text.end(), &IsAsciiDigit) - text.begin());
  return shown_ = {text, end, end};
}

std::string TypedText::Of(const std::string& shown) const {
  if (keys_.empty() || shown != shown_.text) return shown;
  if (replacesAll_) return keys_;
  if (std::ranges::all_of(keys_, &IsAsciiDigit)) return shown;
  auto behind = shown.begin() + shown_.start;
  if (IsAsciiDigit(keys_.back())) {
    // The number that was typed last has taken the place of a whole one.
    while (behind != shown.begin() && !IsAsciiDigit(behind[-1])) --behind;
    if (behind == shown.begin() + shown_.start)
      behind = std::find_if_not(behind, shown.end(), &IsAsciiDigit);
  }
  return keys_ + std::string(behind, shown.end());
}
