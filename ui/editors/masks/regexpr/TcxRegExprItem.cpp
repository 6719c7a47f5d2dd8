#include "TcxRegExprItem.h"

#include "FormatSettings.h"
#include "Text.h"

std::optional<char> TcxRegExprItem::Match(char c, bool ignoreCase) const {
  const std::optional<char> match = MatchPlain(c, ignoreCase);
  if (!isNegated) return match;
  return match ? std::nullopt : std::optional(c);
}

std::optional<char> TcxRegExprItem::MatchPlain(char c, bool ignoreCase) const {
  const auto when = [c](bool fits) { return fits ? std::optional(c) : std::nullopt; };
  const bool isDigit = c >= '0' && c <= '9';
  switch (kind) {
    case Kind::Symbol:
      if (ignoreCase && AnsiUpperCase(c) == AnsiUpperCase(low)) return low;
      return when(c == low);
    case Kind::TimeSeparator:
    case Kind::DateSeparator:
      return when(c == OnlyChar());
    case Kind::Subrange:
      return when(low <= c && c <= high);
    case Kind::Digit:
      return when(isDigit);
    case Kind::IdLetter:
      return when(isDigit || c == '_' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'));
    case Kind::Space:
      return when(IsRegExprSpace(c));
    case Kind::All:
      return c;
    case Kind::Enumeration:
      for (const TcxRegExprItem& member : members)
        if (const auto match = member.Match(c, ignoreCase)) return match;
      return std::nullopt;
  }
  return std::nullopt;
}

std::optional<char> TcxRegExprItem::OnlyChar() const {
  if (kind == Kind::Symbol) return low;
  if (kind == Kind::TimeSeparator) return FormatSettings().TimeSeparator;
  if (kind == Kind::DateSeparator) return FormatSettings().DateSeparator;
  return std::nullopt;
}
