#pragma once

#include <concepts>
#include <cstdint>
#include <deque>
#include <utility>
#include <vector>

// A field that most objects leave empty, such as one event of many: it takes four bytes until it
// gets a value, and otherwise is used like the value.
template <class T>
class Rare {
 public:
  using Value = T;

  Rare() = default;
  ~Rare() { Clear(); }
  Rare(const Rare& other) { *this = other.Get(); }
  Rare& operator=(const Rare& other) { return *this = other.Get(); }
  template <class V = T>
  requires(std::convertible_to<V, T> && !std::same_as<std::remove_cvref_t<V>, Rare>) Rare&
  operator=(V&& value) {
    T copy = std::forward<V>(value);
    if (copy == kEmpty)
      Clear();
    else
      Make() = std::move(copy);
    return *this;
  }

  const T& Get() const { return place_ ? All().values[place_ - 1] : kEmpty; }
  operator const T&() const { return Get(); }
  // To be changed in place.
  T& Make() {
    if (!place_) place_ = All().Add();
    return All().values[place_ - 1];
  }

  explicit operator bool() const { return static_cast<bool>(Get()); }
  bool operator==(const T& other) const { return Get() == other; }

  template <class... Args>
  requires std::invocable<const T&, Args...>
  void operator()(Args&&... args) const { Get()(std::forward<Args>(args)...); }

 private:
  // The values of all objects, which stay where they are.
  struct Store {
    std::uint32_t Add() {
      if (free.empty()) {
        values.emplace_back();
        return static_cast<std::uint32_t>(values.size());
      }
      const std::uint32_t place = free.back();
      free.pop_back();
      return place;
    }

    std::deque<T> values;
    std::vector<std::uint32_t> free;
  };
  static Store& All() {
    static auto* const all = new Store;
    return *all;
  }
  void Clear() {
    if (!place_) return;
    Store& all = All();
    const std::uint32_t place = std::exchange(place_, 0);
    all.values[place - 1] = T();
    all.free.push_back(place);
  }

  static inline const T kEmpty{};
  std::uint32_t place_ = 0;  // from 1
};
