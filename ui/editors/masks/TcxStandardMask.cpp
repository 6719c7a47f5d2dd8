#include "TcxStandardMask.h"

#include <algorithm>

#include "FormatSettings.h"
#include "Identifier.h"

namespace {

using Kind = TcxStandardMaskItem::Kind;
using Case = TcxStandardMaskItem::Case;

constexpr bool IsLetter(char c) {
  return AsciiLower(c) >= 'a' && AsciiLower(c) <= 'z';
}

std::optional<TcxStandardMaskItem> ClassItem(char maskChar, Case letterCase) {
  const auto item = [&](Kind kind, bool isOptional) {
    return TcxStandardMaskItem{kind, letterCase, isOptional};
  };
  switch (maskChar) {
    case 'L':
    case 'l':
      return item(Kind::Alpha, maskChar == 'l');
    case 'A':
    case 'a':
      return item(Kind::AlphaNumeric, maskChar == 'a');
    case 'C':
    case 'c':
      return item(Kind::Any, maskChar == 'c');
    case '0':
    case '9':
      return item(Kind::Digit, maskChar == '9');
    case '#':
      return item(Kind::DigitOrSign, true);
    default:
      return std::nullopt;
  }
}

bool Fits(const TcxStandardMaskItem& item, char c) {
  switch (item.kind) {
    case Kind::Literal:
      return c == item.literal;
    case Kind::Alpha:
      return IsLetter(c);
    case Kind::AlphaNumeric:
      return IsLetter(c) || IsAsciiDigit(c);
    case Kind::Any:
      return true;
    case Kind::Digit:
      return IsAsciiDigit(c);
    case Kind::DigitOrSign:
      return IsAsciiDigit(c) || c == '+' || c == '-';
  }
  return false;
}

}  // namespace

std::optional<char> TcxStandardMaskItem::Accept(char c) const {
  if (!Fits(*this, c)) return std::nullopt;
  if (letterCase == Case::Upper) return AsciiUpper(c);
  if (letterCase == Case::Lower) return AsciiLower(c);
  return c;
}

void TcxStandardMask::SetMaskText(std::string_view mask) {
  *this = TcxStandardMask();
  if (mask.starts_with('!')) {
    fillsFromEnd_ = true;
    mask.remove_prefix(1);
  }
  AddItems(mask);
}

void TcxStandardMask::AddItems(std::string_view mask) {
  Case letterCase = Case::AsTyped;
  for (std::size_t i = 0; i < mask.size(); ++i) {
    const char c = mask[i];
    if (const auto item = ClassItem(c, letterCase)) {
      items_.push_back(*item);
    } else if (c == '\\') {
      if (++i < mask.size()) AddLiteral(mask[i]);
    } else if (c == '>') {
      letterCase = Case::Upper;
    } else if (c == '<') {
      const bool ends = mask.substr(i + 1).starts_with('>');
      letterCase = ends ? Case::AsTyped : Case::Lower;
      if (ends) ++i;
    } else if (c == ';' && ReadOptions(mask.substr(i + 1))) {
      return;
    } else {
      AddLiteral(c == ':'   ? FormatSettings().TimeSeparator
                 : c == '/' ? FormatSettings().DateSeparator
                            : c);
    }
  }
}

void TcxStandardMask::AddLiteral(char c) {
  items_.push_back({.literal = c});
}

// "1;_" or "1": whether the value has the literals, and the blank. Anything else is no option.
bool TcxStandardMask::ReadOptions(std::string_view options) {
  const bool hasBlank = options.size() == 3 && options[1] == ';';
  if (!hasBlank && options.size() != 1) return false;
  if (options[0] != '0' && options[0] != '1') return false;
  keepsLiterals_ = options[0] == '1';
  if (hasBlank) blankChar_ = options[2];
  return true;
}

std::string TcxStandardMask::BlankText() const {
  std::string text;
  for (const auto& item : items_) text += item.IsLiteral() ? item.literal : blankChar_;
  return text;
}

std::string TcxStandardMask::EmptyValueText() const {
  return ExtractValueText(BlankText());
}

std::string TcxStandardMask::FitText(std::string_view text, bool useItemCase,
                                     bool withLiterals) const {
  std::string result = BlankText();
  const bool textHasLiterals = keepsLiterals_ || withLiterals;
  const std::size_t count = items_.size();
  std::size_t next = 0;  // the first position that is still free, counted in the walk's direction
  for (std::size_t i = 0; i < text.size() && next < count; ++i) {
    const char c = fillsFromEnd_ ? text[text.size() - 1 - i] : text[i];
    for (std::size_t place = next; place < count; ++place) {
      const std::size_t position = fillsFromEnd_ ? count - 1 - place : place;
      const TcxStandardMaskItem& item = items_[position];
      if (item.IsLiteral() && !textHasLiterals) continue;
      const std::optional<char> accepted = item.Accept(c);
      if (!accepted && (item.IsLiteral() || !IsBlank(c))) continue;
      if (accepted) result[position] = useItemCase ? *accepted : c;
      next = place + 1;
      break;
    }
  }
  return result;
}

std::string TcxStandardMask::ExtractValueText(std::string_view text) const {
  std::string value;
  for (std::size_t i = 0; i < std::min(text.size(), items_.size()); ++i) {
    if (!items_[i].IsLiteral())
      value += text[i] == blankChar_ ? ' ' : text[i];
    else if (keepsLiterals_)
      value += text[i];
  }
  return value;
}

bool TcxStandardMask::IsTextComplete(std::string_view text) const {
  return std::equal(text.begin(), text.end(), items_.begin(), items_.end(),
                    [this](char c, const TcxStandardMaskItem& item) {
                      return item.Accept(c) || (item.isOptional && IsBlank(c));
                    });
}
