#include "TypedPlace.h"

#include <algorithm>

#include "Text.h"

namespace {

bool IsSameLetter(char a, char b) {
  return a == b || AnsiSimilarText({&a, 1}, {&b, 1});
}

bool IsLetter(char c) {
  return (c >= '0' && c <= '9') || AnsiLowerCase(c) != AnsiUpperCase(c);
}

// One text became the other by putting `by` in place of `replaced`. Capitals count for nothing.
struct Change {
  TextRange replaced;
  std::string_view by;
};

Change ChangeBetween(std::string_view text, std::string_view next) {
  const std::size_t shorter = std::min(text.size(), next.size());
  std::size_t start = 0;
  while (start < shorter && IsSameLetter(text[start], next[start])) ++start;
  std::size_t end = 0;
  while (end < shorter - start &&
         IsSameLetter(text[text.size() - 1 - end], next[next.size() - 1 - end]))
    ++end;
  return {{static_cast<int>(start), static_cast<int>(text.size() - end)},
          next.substr(start, next.size() - end - start)};
}

// Signs may come and go, as in 1,234.
bool HasLettersOf(std::string_view text, std::string_view part) {
  const auto letters = [](std::string_view all) {
    std::string found = AnsiLowerCase(all);
    std::erase_if(found, [](char c) { return !IsLetter(c); });
    return found;
  };
  return letters(text).find(letters(part)) != std::string::npos;
}

std::string DigitsOf(std::string_view text) {
  std::string digits(text);
  std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
  return digits;
}

bool HasWhatIsTyped(std::string_view text, bool isSelected, std::string_view next,
                    const Change& change) {
  const auto [replaced, by] = change;
  if (text.empty()) return false;
  // What is selected is typed over, unless a remark was put beside it: 10 is no longer a 1.
  if (isSelected) return replaced.IsEmpty() && by.find(' ') != by.npos;
  // 215 is no 15 that somebody has gone on with.
  if (const std::string number = DigitsOf(text); number == text)
    return DigitsOf(next).starts_with(number);
  const auto part = text.substr(static_cast<std::size_t>(replaced.start),
                                static_cast<std::size_t>(replaced.Length()));
  // A command may take something away or put a spelling right; another number is another record's.
  return ((DigitsOf(part) == DigitsOf(by) || DigitsOf(next).empty()) &&
          (by.empty() || std::ranges::is_permutation(part, by))) ||
         (HasLettersOf(by, part) && (part != text || std::ranges::any_of(text, IsLetter)));
}

}  // namespace

std::optional<TextRange> TypedPlace(std::string_view text, TextRange selection,
                                    std::string_view next, bool isAnswer) {
  const Change change = ChangeBetween(text, next);
  const bool isSelected = selection.Length() == static_cast<int>(text.size());
  if ((isSelected || !isAnswer) && !HasWhatIsTyped(text, isSelected, next, change)) return {};
  const TextRange& replaced = change.replaced;
  const int behind = replaced.start + static_cast<int>(change.by.size());
  const auto follow = [&](int place) {
    if (place >= replaced.end) return behind + place - replaced.end;
    return place > replaced.start ? behind : place;
  };
  const int caret = follow(selection.end);
  return TextRange{isSelected ? caret : follow(selection.start), caret};
}
