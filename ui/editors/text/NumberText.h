#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

// Numbers as people write them, typed or pasted, with the marks of their own country or of another.
// The last mark is the decimal separator, whichever it is, until three digits behind it show that
// it parts thousands as the marks before it do, or as the user's locale does.

// The number in the user's locale without thousands: "1234.50" for "€ 1.234,50", "1,234.50" and
// "1 234,50". Nothing for what is no number.
std::optional<std::string> PlainNumber(std::string_view text);

// The same where a format puts words beside the number: "12.5 km" for "0.00 km".
std::optional<std::string> PlainNumber(std::string_view text, const std::string& format);

bool IsNumberMark(char c);

// The thousands that a field parts while a number is typed in it. Its marks are no part of what is
// typed; once people write marks of their own, the field shows exactly these.
class PartedThousands {
 public:
  // The field shows this text, which nobody has typed.
  void Begin(const std::string& text, bool isParted);
  bool IsParted() const { return isParted_; }
  bool IsOwnMark(std::size_t at) const;

  struct Shown {
    std::string text;
    std::size_t caret;
  };
  // What the field is to show after a change of its text.
  Shown After(const std::string& text, std::size_t caret);

 private:
  std::string shown_;
  bool isParted_ = false;
  bool isOwn_ = false;  // the marks in it are the field's
};
