#include "TextChange.h"

#include <algorithm>
#include <iterator>

#include "NameOf.h"
#include "Text.h"

namespace {

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

bool IsOfWordOrDigit(char c) {
  return IsDigit(c) || IsOfWord(c);
}

// Signs may come and go, as in 1,234.
std::string WithoutSigns(std::string_view text) {
  std::string letters(text);
  std::erase_if(letters, [](char c) { return !IsOfWordOrDigit(c); });
  return letters;
}

// Capitals count for nothing, nor does what ı becomes by them.
std::string SmallOf(std::string_view text) {
  std::string small = AnsiLowerCase(text);
  std::ranges::replace(small, '\xFD', 'i');
  return small;
}

std::string DigitsOf(std::string_view text) {
  std::string digits(text);
  std::erase_if(digits, [](char c) { return !IsDigit(c); });
  return digits;
}

}  // namespace

TextChange ChangeBetween(std::string_view text, std::string_view next) {
  const auto start = std::ranges::mismatch(text, next);
  const auto end = std::mismatch(text.rbegin(), std::make_reverse_iterator(start.in1),
                                 next.rbegin(), std::make_reverse_iterator(start.in2));
  return {{static_cast<int>(start.in1 - text.begin()),
           static_cast<int>(end.first.base() - text.begin())},
          {start.in2, end.second.base()}};
}

int PlaceBehind(std::string_view typed, std::string_view next) {
  std::size_t place = 0;
  for (const char c : typed) {
    if (IsOfWordOrDigit(c))
      while (place < next.size() && !IsOfWordOrDigit(next[place])) ++place;
    if (place < next.size() && (IsOfWordOrDigit(c) || next[place] == c)) ++place;
  }
  return static_cast<int>(place);
}

bool HasWhatIsTyped(std::string_view text, bool isSelected, std::string_view next) {
  if (text.empty()) return false;
  const TextChange change = ChangeBetween(text, next);
  const auto start = static_cast<std::size_t>(change.replaced.start);
  const std::string before =
      SmallOf(text.substr(start, static_cast<std::size_t>(change.replaced.Length())));
  const std::string after = SmallOf(change.by);
  const auto [replaced, by] = ChangeBetween(before, after);
  // What is selected is typed over, unless a remark was put beside it: 10 is no longer a 1.
  if (isSelected) return replaced.IsEmpty() && by.find(' ') != by.npos;
  // 215 is no 15 that somebody has gone on with.
  if (std::ranges::all_of(text, IsDigit)) return DigitsOf(next).starts_with(text);
  const std::string part = before.substr(static_cast<std::size_t>(replaced.start),
                                         static_cast<std::size_t>(replaced.Length()));
  // A command may take something away or put a spelling right; another number is another record's.
  if ((DigitsOf(part) == DigitsOf(by) || std::ranges::none_of(next, IsDigit)) &&
      (by.empty() || std::ranges::is_permutation(part, by)))
    return true;
  const std::string letters = WithoutSigns(part);
  const bool isOnlySigns = letters.empty() && part.size() == text.size();
  return !isOnlySigns && WithoutSigns(by).find(letters) != std::string::npos;
}
