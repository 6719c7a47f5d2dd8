#pragma once

#include "TPersistent.h"

// A part that is made when it is first read. Assigning nothing frees it.
template <class T>
class OnDemand {
 public:
  // Makes it with these arguments when there is none.
  template <class... Args>
  T* Get(const Args&... args) {
    if (!part_) part_ = MakeOwned<T>(args...);
    return part_.get();
  }
  // Nil when nobody has asked for it yet.
  T* Existing() const { return part_.get(); }
  explicit operator bool() const { return part_ != nullptr; }
  // Answers whether there was one.
  bool Free() { return std::exchange(part_, nullptr) != nullptr; }

  // The part reports its own changes; this one answers whether it was freed.
  template <class... Args>
  bool Assign(TPersistent* source, const Args&... args) {
    if (source) {
      Get(args...)->Assign(source);
      return false;
    }
    return Free();
  }

 private:
  Owned<T> part_;
};
