#pragma once

#include <ranges>
#include <vector>

#include "TObject.h"

// The objects of a list, one after the other, for a loop whose body may call handlers:
//   for (TControl* child : Living(panel)) child->Update();
// The list, who owns it and what stands in it may change and end meanwhile. Who has died by then is
// passed over; who has come is not visited. Objects that only hold data are not for this.
template <class T>
class [[nodiscard]] LivingObjects {
 public:
  explicit LivingObjects(std::vector<T*> all) : all_(std::move(all)) {}

  class Iterator {
   public:
    Iterator(T* const* at, T* const* end) : at_(at), end_(end) { PassDead(); }
    T* operator*() const { return *at_; }
    Iterator& operator++() {
      ++at_;
      PassDead();
      return *this;
    }
    bool operator==(std::default_sentinel_t) const { return at_ == end_; }

   private:
    void PassDead() {
      while (at_ != end_ && (!*at_ || (*at_)->IsDying())) ++at_;
    }
    T* const* at_;
    T* const* end_;
  };
  Iterator begin() const { return {all_.data(), all_.data() + all_.size()}; }
  std::default_sentinel_t end() const { return {}; }

 private:
  const MessageScope memory_;
  const std::vector<T*> all_;
};

namespace living_detail {

template <class At>
auto Collect(int count, At at) {
  std::vector<decltype(at(0))> all;
  all.reserve(static_cast<std::size_t>(count));
  for (int i = 0; i < count; ++i) all.push_back(at(i));
  return LivingObjects(std::move(all));
}

inline auto* PointerOf(auto* object) { return object; }
template <class T>
T* PointerOf(const ObjectLink<T>& link) {
  return link.Get();
}

}  // namespace living_detail

// A list may be a standard container, a collection, or what has its objects as Items or Controls;
// nil is empty.
template <std::ranges::range List>
auto Living(const List& list) {
  std::vector<decltype(living_detail::PointerOf(*std::ranges::begin(list)))> all;
  all.reserve(std::ranges::size(list));
  for (const auto& object : list) all.push_back(living_detail::PointerOf(object));
  return LivingObjects(std::move(all));
}
template <class List>
auto Living(List* list) {
  using living_detail::Collect;
  if constexpr (requires { list->Controls(0); })
    return Collect(list ? list->ControlCount() : 0, [&](int i) { return list->Controls(i); });
  else if constexpr (requires { list->ItemCount(); })
    return Collect(list ? list->ItemCount() : 0, [&](int i) { return list->Item(i); });
  else
    return Collect(list ? list->Count() : 0, [&](int i) { return list->Item(i); });
}
