#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>

// An enumeration whose values stored forms write by name. Values count from 0.
//   NAMED_ENUM(TAlignment, taLeftJustify, taRightJustify, taCenter)
#define NAMED_ENUM(Type, ...)                                                         \
  enum Type : std::uint8_t { __VA_ARGS__ };                                           \
  inline std::span<const std::string_view> EnumNames(Type) {                          \
    static constexpr auto names = SplitNames<CountNames(#__VA_ARGS__)>(#__VA_ARGS__); \
    return names;                                                                     \
  }

template <class E>
concept NamedEnum = requires(E value) {
  EnumNames(value);
};

constexpr std::size_t CountNames(std::string_view list) {
  std::size_t count = 1;
  for (char c : list) count += c == ',';
  return count;
}

// The preprocessor has made each run of white space and comments one blank.
template <std::size_t Count>
constexpr std::array<std::string_view, Count> SplitNames(std::string_view list) {
  std::array<std::string_view, Count> names;
  for (std::string_view& name : names) {
    const std::size_t end = std::min(list.find(','), list.size());
    name = list.substr(0, end);
    list.remove_prefix(std::min(end + 1, list.size()));
    while (name.starts_with(' ')) name.remove_prefix(1);
    while (name.ends_with(' ')) name.remove_suffix(1);
  }
  return names;
}
