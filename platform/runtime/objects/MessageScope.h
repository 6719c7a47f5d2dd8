#pragma once

// While one is open, a freed object's memory stays: somebody up the stack may still hold a guard on
// one of its fields. The outermost one gives it back. Window procedures and timer ticks open one,
// and so do Alive and the guards themselves.
class [[nodiscard]] MessageScope {
 public:
  MessageScope() { ++open_; }
  ~MessageScope() {
    if (--open_ == 0 && hasBuried_) GiveBack();
  }
  MessageScope(const MessageScope&) = delete;
  MessageScope& operator=(const MessageScope&) = delete;

 private:
  friend class ObjectLife;
  static void GiveBack();

  static inline int open_ = 0;
  static inline bool hasBuried_ = false;
};
