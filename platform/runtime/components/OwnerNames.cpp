#include "OwnerNames.h"

#include <algorithm>
#include <utility>

#include "Identifier.h"

namespace {

std::string InSmallLetters(std::string_view name) {
  std::string small(name);
  std::ranges::transform(small, small.begin(), AsciiLower);
  return small;
}

}  // namespace

bool OwnerNames::HasTurn(const TComponent* owner) {
  return std::exchange(searched_, owner) == owner || IsOf(owner);
}

void OwnerNames::Begin(const TComponent* owner) {
  owner_ = owner;
  components_.clear();
}

void OwnerNames::Put(const std::string& name, TComponent* component) {
  if (!name.empty()) components_[InSmallLetters(name)] = component;
}

void OwnerNames::Remove(const std::string& name) {
  if (!name.empty()) components_.erase(InSmallLetters(name));
}

TComponent* OwnerNames::Find(std::string_view name) const {
  const auto found = components_.find(InSmallLetters(name));
  return found == components_.end() ? nullptr : found->second;
}
