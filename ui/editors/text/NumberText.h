#pragma once

#include <optional>
#include <string>
#include <string_view>

// Numbers as people write them, typed or pasted, with the marks of their own country or of another.
// The last mark is the decimal separator, whichever it is, until three digits behind it show that
// it parts thousands as the marks before it do, or as the user's locale does.

// The number in the user's locale without thousands: "1234.50" for "€ 1.234,50", "1,234.50" and
// "1 234,50". Nothing for what is no number.
std::optional<std::string> PlainNumber(std::string_view text);

// What numbers are typed with, "1e5" among them. Any mark: which one it is shows later.
bool IsNumberKey(char key);
bool IsNumberMark(char c);

// A number in the making. The field shows each mark as it would be read now, so "1,234.50" is seen
// as "1.", "1.2", "1.23", "1234", "1234." and "1234.50".
class TypedNumber {
 public:
  // The field shows this text, which nobody has typed.
  void Begin(const std::string& text, bool groupsThousands);
  // The text that the field is to show in place of this one.
  std::string Show(const std::string& text, bool groupsThousands);

 private:
  std::string KeysOf(const std::string& text, bool groupsThousands) const;

  std::string keys_;   // the number as it was typed
  std::string shown_;  // and the text that was shown for it
};
