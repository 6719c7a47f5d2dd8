#include "EnumNames.h"

#include <algorithm>

#include "Text.h"

std::span<const std::string_view> SplitNames(std::string_view list) {
  const auto count = static_cast<std::size_t>(std::count(list.begin(), list.end(), ',')) + 1;
  const std::span names(new std::string_view[count], count);
  for (std::string_view& name : names) {
    const std::size_t end = std::min(list.find(','), list.size());
    name = Trim(list.substr(0, end));
    list.remove_prefix(std::min(end + 1, list.size()));
  }
  return names;
}
