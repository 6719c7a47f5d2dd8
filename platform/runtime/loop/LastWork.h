#pragma once

// While one stands, the program finishes something that must not be cut short, also when its
// desktop has gone meanwhile.
class [[nodiscard]] LastWork {
 public:
  LastWork() { ++count_; }
  ~LastWork() { --count_; }
  LastWork(const LastWork&) = delete;
  LastWork& operator=(const LastWork&) = delete;
  static bool IsUnderWay() { return count_ > 0; }

 private:
  static int count_;
};
