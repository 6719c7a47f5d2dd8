#pragma once

#include <charconv>
#include <string_view>

// std::from_chars for a text that is a number and nothing else; the value changes only then.
template <class T>
bool FromChars(std::string_view text, T& value) {
  T number{};
  const char* const last = text.data() + text.size();
  const auto [end, error] = std::from_chars(text.data(), last, number);
  if (error != std::errc() || end != last) return false;
  value = number;
  return true;
}
