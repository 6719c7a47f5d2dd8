#pragma once

#include <algorithm>
#include <exception>
#include <ranges>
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
    TellPlaces(tell, std::views::iota(std::size_t{0}, all_.size()));
  }
  template <class F>
  void TellLastFirst(F tell) {
    TellPlaces(tell, std::views::iota(std::size_t{0}, all_.size()) | std::views::reverse);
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
  template <class F, class Places>
  void TellPlaces(F& tell, Places places) {
    const ScopeExit closing([this] { Close(); });
    const ScopedCount telling(telling_);
    std::exception_ptr error;
    for (const std::size_t place : places) TellOne(tell, all_[place], error);
    if (error) std::rethrow_exception(error);
  }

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
