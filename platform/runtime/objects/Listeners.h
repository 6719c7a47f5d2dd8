#pragma once

#include <algorithm>
#include <exception>
#include <vector>

#include "Guards.h"

// Who wants to hear of something: pointers or events, each once, in the order in which they came.
// While they are told, all may change, and the list's owner may die. Who has gone by then is not
// told; who comes is told the next time. All are told, also when some of them raise.
template <class T>
class Listeners {
 public:
  void Add(const T& listener) {
    if (std::find(all_.begin(), all_.end(), listener) == all_.end()) all_.push_back(listener);
  }
  // False when it was not there. The last ones are found first: they mostly go first, too.
  bool Remove(const T& listener) {
    std::size_t end = all_.size();
    while (end > 0 && !(all_[end - 1] == listener)) --end;
    if (end == 0) return false;
    all_[end - 1] = T();
    ++gaps_;
    Close();
    return true;
  }
  int Count() const { return static_cast<int>(all_.size()) - gaps_; }
  bool IsEmpty() const { return Count() == 0; }

  template <class F>
  void Tell(F tell) {
    const ScopeExit closing([this] { Close(); });
    const ScopedCount telling(telling_);
    std::exception_ptr error;
    const std::size_t end = all_.size();
    for (std::size_t i = 0; i < end; ++i) TellOne(tell, all_[i], error);
    if (error) std::rethrow_exception(error);
  }
  template <class F>
  void TellLastFirst(F tell) {
    const ScopeExit closing([this] { Close(); });
    const ScopedCount telling(telling_);
    std::exception_ptr error;
    for (std::size_t i = all_.size(); i-- > 0;) TellOne(tell, all_[i], error);
    if (error) std::rethrow_exception(error);
  }
  // The end of the list: tells each, the last one first, and lets it go.
  template <class F>
  void Dismiss(F tell) {
    std::exception_ptr error;
    while (!IsEmpty()) {
      const T last =
          *std::find_if(all_.rbegin(), all_.rend(), [](const T& at) { return at != T(); });
      TellOne(tell, last, error);
      Remove(last);
    }
    if (error) std::rethrow_exception(error);
  }

 private:
  template <class F>
  static void TellOne(F& tell, T listener, std::exception_ptr& error) {
    if (listener == T()) return;
    try {
      tell(listener);
    } catch (...) {
      error = std::current_exception();
    }
  }
  // Places stay as they are while somebody counts them.
  void Close() {
    if (telling_ > 0 || gaps_ == 0) return;
    std::erase(all_, T());
    gaps_ = 0;
  }

  std::vector<T> all_;  // T() where one has gone
  int gaps_ = 0;
  int telling_ = 0;
};
