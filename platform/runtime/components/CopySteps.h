#pragma once

#include "MessageScope.h"

// For an Assign that calls many setters: handlers may end both objects on the way, and then the
// rest is left out.
//   const CopySteps copy(this, other);
//   copy(&TdxBar::Row, &TdxBar::SetRow);
template <class T>
class [[nodiscard]] CopySteps {
 public:
  CopySteps(T* to, T* from) : to_(to), from_(from) {}
  template <class Getter, class Setter>
  void operator()(Getter get, Setter set) const {
    if (!IsOver()) (to_->*set)((from_->*get)());
  }
  bool IsOver() const { return to_->IsDying() || from_->IsDying(); }

 private:
  const MessageScope memory_;
  T* const to_;
  T* const from_;
};
