#pragma once

#include <cstdint>
#include <span>
#include <string_view>

// An enumeration whose values stored forms write by name. Values count from 0.
//   NAMED_ENUM(TAlignment, taLeftJustify, taRightJustify, taCenter)
#define NAMED_ENUM(Type, ...)                                \
  enum Type : std::uint8_t { __VA_ARGS__ };                  \
  inline std::span<const std::string_view> EnumNames(Type) { \
    static const auto names = SplitNames(#__VA_ARGS__);      \
    return names;                                            \
  }

template <class E>
concept NamedEnum = requires(E value) {
  EnumNames(value);
};

// The names stay for good. The preprocessor has made each run of white space and comments one
// blank.
std::span<const std::string_view> SplitNames(std::string_view list);
