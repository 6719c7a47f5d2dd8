#pragma once

#include <concepts>
#include <utility>

// A field that most objects leave empty, such as one event of many: it takes the room of a pointer
// until it gets a value, and otherwise is used like the value.
template <class T>
class Rare {
 public:
  using Value = T;

  Rare() = default;
  ~Rare() { delete value_; }
  Rare(const Rare& other) { *this = other.Get(); }
  Rare& operator=(const Rare& other) { return *this = other.Get(); }
  template <class V = T>
  requires(std::convertible_to<V, T> && !std::same_as<std::remove_cvref_t<V>, Rare>) Rare&
  operator=(V&& value) {
    T copy = std::forward<V>(value);
    if (copy == kEmpty)
      delete std::exchange(value_, nullptr);
    else
      Make() = std::move(copy);
    return *this;
  }

  const T& Get() const { return value_ ? *value_ : kEmpty; }
  operator const T&() const { return Get(); }
  // To be changed in place.
  T& Make() {
    if (!value_) value_ = new T();
    return *value_;
  }

  explicit operator bool() const { return static_cast<bool>(Get()); }
  bool operator==(const T& other) const { return Get() == other; }

  template <class... Args>
  requires std::invocable<const T&, Args...>
  void operator()(Args&&... args) const { Get()(std::forward<Args>(args)...); }

 private:
  static inline const T kEmpty{};
  T* value_ = nullptr;
};
