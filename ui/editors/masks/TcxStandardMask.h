#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What one position of a mask takes.
struct TcxStandardMaskItem {
  enum class Kind : std::uint8_t { Literal, Alpha, AlphaNumeric, Any, Digit, DigitOrSign };
  enum class Case : std::uint8_t { AsTyped, Upper, Lower };

  Kind kind = Kind::Literal;
  Case letterCase = Case::AsTyped;
  bool isOptional = false;
  char literal = 0;

  bool IsLiteral() const { return kind == Kind::Literal; }
  // The character in the item's case, or nothing when it does not fit here.
  std::optional<char> Accept(char c) const;
};

// A mask of fixed width: "00:00;1;_" has two digits, the time separator and two digits, keeps the
// separator in the value and shows "_" where nothing is typed yet.
//
// L A C 0 need a letter, a letter or digit, any character, a digit; l a c 9 take one or none, # a
// digit or sign or none. : and / are the user's separators; > < <> set the case of what follows; !
// at the start fills from the end; \ takes the next character as it is.
class TcxStandardMask {
 public:
  void SetMaskText(std::string_view mask);

  const std::vector<TcxStandardMaskItem>& Items() const { return items_; }
  int ItemCount() const { return static_cast<int>(items_.size()); }
  bool KeepsLiterals() const { return keepsLiterals_; }  // the value has them too
  char BlankChar() const { return blankChar_; }

  // What an empty value shows while it is edited, and the value itself.
  std::string BlankText() const;
  std::string EmptyValueText() const;

  // A text of any form laid into the positions; what fits nowhere is left out.
  std::string FitText(std::string_view text, bool useItemCase, bool withLiterals) const;
  // The value of a text that fills the positions.
  std::string ExtractValueText(std::string_view text) const;
  bool IsTextComplete(std::string_view text) const;

 private:
  void AddItems(std::string_view mask);
  void AddLiteral(char c);
  bool ReadOptions(std::string_view options);
  bool IsBlank(char c) const { return c == blankChar_ || c == ' '; }

  std::vector<TcxStandardMaskItem> items_;
  bool fillsFromEnd_ = false;
  bool keepsLiterals_ = true;
  char blankChar_ = '_';
};
