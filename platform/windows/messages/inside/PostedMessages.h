#pragma once

#include <deque>

#include "MessageLoop.h"

// Which messages a caller wants; nil and 0 are all.
struct MessageFilter {
  HWND window;
  std::uint32_t first = 0;
  std::uint32_t last = 0;
  bool leavesKeys = false;  // see KeysInOrder.h

  bool IsOpen() const { return !window && first == 0 && last == 0; }
  bool Accepts(std::uint32_t message) const {
    return (first == 0 && last == 0) || (message >= first && message <= last);
  }
  bool Accepts(HWND target, std::uint32_t message) const;
};

// What one look for a message came to. Worked: something was handled that is none.
enum class Step { Taken, Worked, Nothing };

// What was posted, in order. A window's messages die with it. Letters wait while a dialog that
// their key has opened disables their window.
class PostedMessages {
 public:
  static PostedMessages& Instance();

  void Add(const TMsg& message) { messages_.push_back(message); }
  bool Take(TMsg& message, const MessageFilter& filter, bool remove);
  void Forget(HWND window);
  void ForgetLetters();

 private:
  std::deque<TMsg> messages_;
};
