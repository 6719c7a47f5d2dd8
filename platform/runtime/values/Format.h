#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

// A text or a whole number on its way into a message.
class FormatArgument {
 public:
  FormatArgument(std::integral auto number) : number_(number), isNumber_(true) {}
  FormatArgument(std::string_view text) : text_(text) {}
  FormatArgument(const std::string& text) : text_(text) {}
  FormatArgument(const char* text) : text_(text) {}

  bool IsNumber() const { return isNumber_; }
  std::string Text() const { return isNumber_ ? std::to_string(number_) : std::string(text_); }

 private:
  std::int64_t number_ = 0;
  std::string_view text_;
  bool isNumber_ = false;
};

std::string FormatArguments(std::string_view pattern,
                            std::initializer_list<FormatArgument> arguments);

// Format("%s of %d", name, count): %s takes a text, %d a whole number, %% is a percent sign. A
// pattern that asks for something else raises EConvertError.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments) {
  return FormatArguments(pattern, {FormatArgument(arguments)...});
}
