#include "Resources.h"

#include <algorithm>
#include <vector>

#include "Exception.h"
#include "Identifier.h"

namespace {
std::vector<std::span<const Resource>>& Registered() {
  static std::vector<std::span<const Resource>> lists;
  return lists;
}
}  // namespace

void RegisterResources(std::span<const Resource> resources) {
  auto& lists = Registered();
  const bool known = std::any_of(lists.begin(), lists.end(),
                                 [&](auto list) { return list.data() == resources.data(); });
  if (!known) lists.push_back(resources);
}

std::string_view FindResource(std::string_view name) {
  for (auto list : Registered())
    for (const Resource& resource : list)
      if (SameIdentifier(resource.name, name)) return resource.bytes;
  return {};
}

std::string_view LoadResource(std::string_view name) {
  const std::string_view bytes = FindResource(name);
  if (bytes.data()) return bytes;
  throw EResNotFound("Resource " + std::string(name) + " not found");
}
