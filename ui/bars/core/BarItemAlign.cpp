#include "BarTypes.h"

std::span<const std::string_view> EnumNames(TdxBarItemAlign) {
  static constexpr std::string_view names[] = {"iaLeft", "iaCenter", "iaRight", "iaClient"};
  return names;
}
