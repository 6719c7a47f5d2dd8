#include "EnumNames.h"

#include <algorithm>

std::span<const std::string_view> SplitNames(std::string_view list) {
  const auto count = static_cast<std::size_t>(std::count(list.begin(), list.end(), ',')) + 1;
  const std::span names(new std::string_view[count], count);
  for (std::string_view& name : names) {
    const std::size_t end = std::min(list.find(','), list.size());
    name = list.substr(0, end);
    list.remove_prefix(std::min(end + 1, list.size()));
    while (name.starts_with(' ')) name.remove_prefix(1);
    while (name.ends_with(' ')) name.remove_suffix(1);
  }
  return names;
}
