#pragma once

#include <cstdint>
#include <type_traits>
#include <vector>

// A number that stands for something of the layer: a window, a device context, a font. A handle
// whose thing is gone is recognised, so a stale one is an answer (False, nil) and never a crash.
template <class Tag>
class Handle {
 public:
  constexpr Handle() = default;
  constexpr Handle(std::nullptr_t) {}
  constexpr explicit Handle(std::uintptr_t value) : value_(static_cast<std::uint32_t>(value)) {}
  // Any handle fits where only "a handle" is asked for.
  template <class Other>
  requires(std::is_void_v<Tag> && !std::is_void_v<Other>) constexpr Handle(Handle<Other> other)
      : value_(other.Value()) {}

  constexpr std::uint32_t Value() const { return value_; }
  constexpr explicit operator bool() const { return value_ != 0; }
  constexpr bool operator==(const Handle&) const = default;

 private:
  std::uint32_t value_ = 0;
};

// Finds the thing of a handle; does not own it.
template <class T>
class HandleTable {
 public:
  std::uint32_t Add(T* thing) {
    std::uint32_t index;
    if (freeCount_ < kLeastFree) {
      index = static_cast<std::uint32_t>(slots_.size());
      slots_.push_back({});
    } else {
      index = oldestFree_;
      oldestFree_ = slots_[index].nextFree;
      --freeCount_;
    }
    Slot& slot = slots_[index];
    slot.thing = thing;
    return slot.generation << kIndexBits | (index + 1);
  }
  T* Find(std::uint32_t value) const {
    const std::uint32_t index = (value & kIndexMask) - 1;
    if (index >= slots_.size() || slots_[index].generation != value >> kIndexBits) return nullptr;
    return slots_[index].thing;
  }
  void Remove(std::uint32_t value) {
    if (!Find(value)) return;
    const std::uint32_t index = (value & kIndexMask) - 1;
    slots_[index].thing = nullptr;
    slots_[index].generation = (slots_[index].generation + 1) & (0xFFFFFFFF >> kIndexBits);
    if (freeCount_++ == 0)
      oldestFree_ = index;
    else
      slots_[newestFree_].nextFree = index;
    newestFree_ = index;
  }

 private:
  static constexpr int kIndexBits = 20;
  static constexpr std::uint32_t kIndexMask = (1u << kIndexBits) - 1;
  struct Slot {
    T* thing = nullptr;
    std::uint32_t generation = 0;
    std::uint32_t nextFree = 0;
  };
  // A slot rests while so many others are freed, or its numbers would soon come round again.
  static constexpr std::uint32_t kLeastFree = 1024;
  std::vector<Slot> slots_;
  std::uint32_t freeCount_ = 0;
  std::uint32_t oldestFree_ = 0;
  std::uint32_t newestFree_ = 0;
};
