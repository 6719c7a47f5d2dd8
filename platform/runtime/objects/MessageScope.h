#pragma once

// While one is open, a freed object's memory stays: somebody up the stack may still hold a guard on
// one of its fields. Window procedures, timer ticks and events open one, and so do Alive and the
// guards themselves. The next outermost one gives the memory back, so who called can ask IsDying()
// also where a program calls it without a message.
class [[nodiscard]] MessageScope {
 public:
  MessageScope() {
    GiveBack();
    ++open_;
  }
  ~MessageScope() { --open_; }
  MessageScope(const MessageScope&) = delete;
  MessageScope& operator=(const MessageScope&) = delete;

  // What waits, unless one is open.
  static void GiveBack() {
    if (open_ == 0 && hasBuried_) DeleteBuried();
  }

 private:
  friend class ObjectLife;
  static void DeleteBuried();

  static inline int open_ = 0;
  static inline bool hasBuried_ = false;
};
