#include "RegExprLexer.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "EditorStrings.h"
#include "Format.h"
#include "FormatSettings.h"

namespace {

using Kind = TcxRegExprItem::Kind;

constexpr std::string_view kQuote = " ' ";

class Lexer {
 public:
  Lexer(std::string_view pattern, TcxRegExprErrors& errors) : rest_(pattern), errors_(errors) {}

  std::vector<TcxLexem> Read() {
    int depth = 0;
    while (NextVisible()) {
      switch (char_) {
        case '(':
        case ')':
          depth += char_ == '(' ? 1 : -1;
          AddSpecial();
          break;
        case '*':
        case '+':
        case '?':
        case '|':
          AddSpecial();
          break;
        case '[':
          AddSpecial();
          ReadEnumeration();
          break;
        case '{':
          AddSpecial();
          ReadParameters();
          break;
        case '.':
          AddItem({.kind = Kind::All});
          break;
        default:
          ReadCharacter(false);
      }
    }
    if (depth > 0) AddError({}, scxRegExprMissing, ")");
    if (depth < 0) AddError({}, scxRegExprUnnecessary, ")");
    return std::move(lexems_);
  }

 private:
  bool Next() {
    if (rest_.empty()) return false;
    char_ = rest_.front();
    rest_.remove_prefix(1);
    if (char_ == '\r') ++place_.line;
    place_.column = char_ == '\n' ? 0 : place_.column + 1;
    return true;
  }
  bool NextVisible() {
    while (Next())
      if (!IsRegExprSpace(char_)) return true;
    return false;
  }
  char PeekVisible() const {
    for (char c : rest_)
      if (!IsRegExprSpace(c)) return c;
    return 0;
  }
  RegExprPlace EndPlace() const { return {place_.line, place_.column + 1}; }

  void AddError(RegExprPlace place, const ResString& text, std::string_view argument) {
    errors_.push_back({place, Format(ResourceStringText(text), argument)});
  }
  void AddError(RegExprPlace place, const ResString& text) {
    errors_.push_back({place, ResourceStringText(text)});
  }
  void AddSpecial() {
    lexems_.push_back({.kind = TcxLexem::Kind::Special, .place = place_, .special = char_});
  }
  void AddItem(TcxRegExprItem item) { AddItem(std::move(item), place_); }
  void AddItem(TcxRegExprItem item, RegExprPlace place) {
    lexems_.push_back({.place = place, .item = std::move(item)});
  }

  // What means the same inside brackets and outside.
  void ReadCharacter(bool inEnumeration) {
    if (char_ == '\'')
      ReadQuotes();
    else if (char_ == '\\')
      ReadEscape(inEnumeration);
    else if (char_ == '/')
      AddItem({.kind = Kind::DateSeparator});
    else if (char_ == ':')
      AddItem({.kind = Kind::TimeSeparator});
    else
      AddItem(TcxRegExprItem::Symbol(char_));
  }

  void ReadQuotes() {
    while (Next()) {
      if (char_ == '\'') {
        if (!rest_.starts_with('\'')) return;
        Next();
      }
      AddItem(TcxRegExprItem::Symbol(char_));
    }
    AddError(EndPlace(), scxRegExprMissing, kQuote);
  }

  void ReadEscape(bool inEnumeration) {
    const RegExprPlace start = place_;
    if (!Next()) return;
    const auto add = [&](TcxRegExprItem item) { AddItem(std::move(item), start); };
    const auto symbol = [&](char c) { add(TcxRegExprItem::Symbol(c)); };
    if (IsRegExprSpace(char_)) return AddError(start, scxRegExprIncorrectSpace);
    if (char_ >= '1' && char_ <= '9' && !inEnumeration) {
      lexems_.push_back({.kind = TcxLexem::Kind::Reference, .place = start, .number = char_ - '0'});
      return;
    }
    switch (char_) {
      case 'd':
      case 'D':
        return add({.kind = Kind::Digit, .isNegated = char_ == 'D'});
      case 'w':
      case 'W':
        return add({.kind = Kind::IdLetter, .isNegated = char_ == 'W'});
      case 's':
      case 'S':
        return add({.kind = Kind::Space, .isNegated = char_ == 'S'});
      case 'a':
        return symbol('\a');
      case 'e':
        return symbol('\x1B');
      case 'f':
        return symbol('\f');
      case 'n':
        return symbol('\n');
      case 'r':
        return symbol('\r');
      case 't':
        return symbol('\t');
      case 'p':
        return symbol(FormatSettings().DecimalSeparator);
      case 'x':
        return ReadHexCode(start);
      default:
        return symbol(char_);
    }
  }

  void ReadHexCode(RegExprPlace start) {
    unsigned code = 0;
    for (int i = 0; i < 2; ++i) {
      if (!Next()) return AddError(EndPlace(), scxRegExprHexNumberExpected0);
      unsigned digit;
      if (std::from_chars(&char_, &char_ + 1, digit, 16).ec != std::errc())
        return AddError(place_, scxRegExprHexNumberExpected, std::string_view(&char_, 1));
      code = code * 16 + digit;
    }
    AddItem(TcxRegExprItem::Symbol(static_cast<char>(code)), start);
  }

  void ReadEnumeration() {
    for (bool isFirst = true; NextVisible(); isFirst = false) {
      if (char_ == ']') return AddSpecial();
      if ((char_ == '^' && isFirst) || (char_ == '-' && PeekVisible() != ']'))
        AddSpecial();
      else if (char_ == '.')
        AddItem({.kind = Kind::All});
      else
        ReadCharacter(true);
    }
    AddError(EndPlace(), scxRegExprMissing, "]");
  }

  void ReadParameters() {
    while (NextVisible()) {
      if (char_ >= '0' && char_ <= '9') {
        ReadInteger();
      } else if (char_ == ',') {
        AddSpecial();
      } else if (char_ == '}') {
        return AddSpecial();
      } else {
        AddError(place_, scxRegExprIllegalSymbol,
                 char_ == '\'' ? kQuote : std::string_view(&char_, 1));
      }
    }
    AddError(EndPlace(), scxRegExprMissing, "}");
  }

  void ReadInteger() {
    constexpr int kMost = std::numeric_limits<int>::max();  // far too many for any pattern
    const RegExprPlace start = place_;
    std::int64_t number = char_ - '0';
    while (!rest_.empty() && rest_.front() >= '0' && rest_.front() <= '9') {
      Next();
      number = std::min<std::int64_t>(number * 10 + (char_ - '0'), kMost);
    }
    lexems_.push_back(
        {.kind = TcxLexem::Kind::Integer, .place = start, .number = static_cast<int>(number)});
  }

  std::string_view rest_;
  TcxRegExprErrors& errors_;
  std::vector<TcxLexem> lexems_;
  RegExprPlace place_{1, 0};  // of the character read last
  char char_ = 0;
};

}  // namespace

std::vector<TcxLexem> ReadRegExprLexems(std::string_view pattern, TcxRegExprErrors& errors) {
  return Lexer(pattern, errors).Read();
}
