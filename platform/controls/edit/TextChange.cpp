#include "TextChange.h"

#include <algorithm>
#include <iterator>

#include "Text.h"

namespace {

bool IsLetter(char c) {
  return (c >= '0' && c <= '9') || AnsiLowerCase(c) != AnsiUpperCase(c);
}

// Signs may come and go, as in 1,234.
std::string LettersOf(std::string_view text) {
  std::string letters(text);
  std::erase_if(letters, [](char c) { return !IsLetter(c); });
  return letters;
}

std::string DigitsOf(std::string_view text) {
  std::string digits(text);
  std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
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

bool HasWhatIsTyped(std::string_view text, bool isSelected, std::string_view next) {
  // Capitals count for nothing.
  const std::string typed = AnsiLowerCase(text);
  const std::string shown = AnsiLowerCase(next);
  const auto [replaced, by] = ChangeBetween(typed, shown);
  if (typed.empty()) return false;
  // What is selected is typed over, unless a remark was put beside it: 10 is no longer a 1.
  if (isSelected) return replaced.IsEmpty() && by.find(' ') != by.npos;
  // 215 is no 15 that somebody has gone on with.
  const std::string digits = DigitsOf(shown);
  if (DigitsOf(typed) == typed) return digits.starts_with(typed);
  const std::string part = typed.substr(static_cast<std::size_t>(replaced.start),
                                        static_cast<std::size_t>(replaced.Length()));
  const bool isOnlySigns = part == typed && LettersOf(part).empty();
  if (!isOnlySigns && LettersOf(by).find(LettersOf(part)) != by.npos) return true;
  // A command may take something away or put a spelling right; another number is another record's.
  return (DigitsOf(part) == DigitsOf(by) || digits.empty()) &&
         (by.empty() || std::ranges::is_permutation(part, by));
}
