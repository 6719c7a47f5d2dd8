#pragma once

#include <utility>

#include "MessageScope.h"

// Runs `end` on every way out of `body`. For end steps that call handlers and so may throw: their
// exception then replaces the one of the body. Everything else is a scope guard.
template <class Body, class End>
void Finally(Body&& body, End&& end) {
  try {
    body();
  } catch (...) {
    end();
    throw;
  }
  end();
}

// The guards keep the memory of freed objects, so they may stand on a field of one that a handler
// frees.

// Gives a variable another value until the scope ends.
template <class T>
class [[nodiscard]] ScopedValue {
 public:
  template <class V>
  ScopedValue(T& variable, V&& value)
      : variable_(variable), old_(std::exchange(variable, std::forward<V>(value))) {}
  ~ScopedValue() { variable_ = std::move(old_); }
  ScopedValue(const ScopedValue&) = delete;
  ScopedValue& operator=(const ScopedValue&) = delete;

 private:
  const MessageScope memory_;
  T& variable_;
  T old_;
};

// Counts a nesting level up until the scope ends.
template <class T>
class [[nodiscard]] ScopedCount {
 public:
  explicit ScopedCount(T& counter) : counter_(counter) { ++counter_; }
  ~ScopedCount() { --counter_; }
  ScopedCount(const ScopedCount&) = delete;
  ScopedCount& operator=(const ScopedCount&) = delete;

 private:
  const MessageScope memory_;
  T& counter_;
};

// Calls a function that cannot throw when the scope ends.
template <class F>
class [[nodiscard]] ScopeExit {
 public:
  explicit ScopeExit(F end) : end_(std::move(end)) {}
  ~ScopeExit() { end_(); }
  ScopeExit(const ScopeExit&) = delete;
  ScopeExit& operator=(const ScopeExit&) = delete;

 private:
  const MessageScope memory_;
  F end_;
};
