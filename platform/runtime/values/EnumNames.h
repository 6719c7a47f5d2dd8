#pragma once

#include <span>
#include <string_view>

// The names of an enumeration's values, from value 0 on, as stored forms write them. They are
// listed once, right after the enumeration:
//   enum TAlignment : std::uint8_t { taLeftJustify, taRightJustify, taCenter };
//   ENUM_NAMES(TAlignment, "taLeftJustify", "taRightJustify", "taCenter")
#define ENUM_NAMES(Type, ...)                                  \
  inline std::span<const std::string_view> EnumNames(Type) {   \
    static constexpr std::string_view names[] = {__VA_ARGS__}; \
    return names;                                              \
  }

template <class E>
concept NamedEnum = requires(E value) {
  EnumNames(value);
};
