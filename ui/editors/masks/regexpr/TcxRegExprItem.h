#pragma once

#include <cstdint>
#include <optional>
#include <vector>

// What a pattern skips between its characters and means by \s.
constexpr bool IsRegExprSpace(char c) {
  return c == ' ' || c == '\0' || c == '\t' || c == '\n' || c == '\f' || c == '\r';
}

// What one character of a text may be.
struct TcxRegExprItem {
  enum class Kind : std::uint8_t {
    Symbol,  // low
    TimeSeparator,
    DateSeparator,
    Subrange,  // low to high
    Digit,
    IdLetter,
    Space,
    All,
    Enumeration,  // one of the members
  };

  Kind kind = Kind::All;
  bool isNegated = false;
  char low = 0;
  char high = 0;
  std::vector<TcxRegExprItem> members{};

  static TcxRegExprItem Symbol(char c) { return {.kind = Kind::Symbol, .low = c}; }

  // The character as the pattern writes it, or nothing when it does not fit. Only symbols change
  // case.
  std::optional<char> Match(char c, bool ignoreCase) const;
  // The only character that fits, if there is just one. Separators are the user's of the moment.
  std::optional<char> OnlyChar() const;

 private:
  std::optional<char> MatchPlain(char c, bool ignoreCase) const;
};
