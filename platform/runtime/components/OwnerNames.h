#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

class TComponent;

// The names of one owner's components. A large form looks each name up that it gives; one after the
// other would take longer than all the rest of reading it.
class OwnerNames {
 public:
  bool IsOf(const TComponent* owner) const { return owner && owner == owner_; }
  // Somebody searches this owner. One who does so again soon has a turn.
  bool HasTurn(const TComponent* owner);
  void Begin(const TComponent* owner);  // without any yet
  void Put(const std::string& name, TComponent* component);
  void Remove(const std::string& name);
  TComponent* Find(std::string_view name) const;

 private:
  const TComponent* owner_ = nullptr;
  const TComponent* searched_ = nullptr;  // last
  std::unordered_map<std::string, TComponent*> components_;  // by names in small letters
};
